"""Where players choose what to play."""
from dataclasses import replace

from music.notation import Band, Piece

# A harbour in the morning: the rhythm 3 + 3 + 2, rising thirds that sink back by a step.
HARBOUR = Band(
    lead="marimba",
    chords=("guitar", "..x.x..x"),
    bass=("double bass", "R..F..R>"),
    drums={"maracas": "53535353", "high conga": "...5..46", "kick": "6...4..."})
HARBOUR_FULL = replace(HARBOUR, second=("flute", "under"), drums={**HARBOUR.drums, "stick": "..5...5."})
HARBOUR_OPEN = Band(
    lead="flute",
    pad="slow strings",
    chords=("guitar", "01232123"),
    bass=("double bass", "R...F.R>"),
    drums={"maracas": "4.3.4.3.", "kick": "5......."})

# Competitors arrive: a strut over a bass that never sits down.
STRUT = Band(
    lead="brass",
    chords=("clavinet", "..x..x.. ...x..x."),
    bass=("slapped bass", "R..R.O.. R..F.R.>"),
    drums={"kick": "7...7... 7...7...", "closed hat": "4.2.4.2. 4.2.4.2.", "open hat": "..4...4. ..4...4.",
           "clap": "....6... ....6..."})
STRUT_FULL = replace(STRUT, second=("tenor saxophone", "octave"),
                     drums={**STRUT.drums, "tambourine": "3.4.3.4. 3.4.3.4."})
STRUT_OPEN = Band(
    lead="organ",
    pad="soft strings",
    chords=("muted guitar", "0.2.1.2. 3.2.1.2."),
    bass=("slapped bass", "R.....R. ..F...>."),
    drums={"kick": "7.....5. ..7.....", "closed hat": "4.3.4.3. 4.3.4.3.", "stick": "....5... ....5..."})

# The contests' page: a parade, snares under a trumpet that calls and is answered.
PARADE = Band(
    lead="trumpet",
    pad="horn",
    chords=("strings", "x..xx.x."),
    bass=("tuba", "R.F.R.F>"),
    drums={"snare": "5..34.3. 5.343434", "kick": "6...5...", "tambourine": "..3...3."})
PARADE_FULL = replace(PARADE, second=("horn", "under"), drums={**PARADE.drums, "triangle": "..4...4."})
PARADE_OPEN = Band(
    lead="clarinet",
    second=("flute", "answer"),
    chords=("plucked strings", "0.2.1.2."),
    bass=("double bass", "R...F..."),
    drums={"snare": "3...3.3.", "triangle": "4......."})

# The dragon sleeps: a fifth that opens slowly and sinks back, harp and voices in a cave.
CAVE = Band(
    lead="bamboo flute",
    pad="choir",
    chords=("harp", "0.1.2.3. 2.1.2.1."),
    bass=("low strings", "R......."),
    drums={"kick": "5.....3.", "triangle": "....2..."})
CAVE_FULL = replace(CAVE, lead="oboe", second=("harp", "answer"), bass=("low strings", "R...F..."))
CAVE_OPEN = Band(
    lead="cello",
    pad="slow strings",
    chords=("vibraphone", "3...2..."),
    bass=("low strings", "R.....F."),
    drums={"kick": "4.......", "maracas": "2...2.2."})

PIECES = {
    "bgm_lobby.ogg": Piece(
        key="G", beats=104,
        tunes={
            "A": ("G | Em7 | Am7 | D7 | G | C | Am7 D7 | G",
                  "b4.3 d5.3 g5.2 | f#5.3 e5 b4.4 | c5.3 e5.3 a5.2 | g5.3 f#5 d5.4 |"
                  "b4.3 d5.3 g5.2 | a5 g5 e5.2 g5.4 | e5.2 c5.2 d5 c5 a4.2 | b4.5 r g4 a4"),
            "A2": ("G | Em7 | Am7 | D7 | G | C | Am7 D7 | G",
                   "b4.3 d5.3 g5 a5 | b5.3 g5 e5.4 | c5.3 e5.3 a5 b5 | c6.3 a5 f#5.4 |"
                   "b5.3 g5.3 d5.2 | e5.3 g5.3 a5.2 | b5 a5 e5.2 f#5 g5 a5.2 | g5.6 r.2"),
            "B": ("Em | Bm | C | G | Am | G/B | C | D7",
                  "g5.6 f#5 e5 | f#5.4 d5.4 | e5.6 d5 c5 | d5.4 b4.3 r |"
                  "c5.3 b4 a4.4 | d5.3 c5 b4.4 | e5.3 f#5 g5.2 e5.2 | f#5.2 a5.2 d5.3 r"),
            "A3": ("G | Em7 | Am7 | D7 | G | C | Am7 D7 | G D7",
                   "b4.3 d5.3 g5.2 | f#5.3 e5 b4.4 | c5.3 e5.3 a5.2 | g5.3 f#5 d5.4 |"
                   "b5.3 a5 g5.2 d5.2 | e5.3 g5.3 c6.2 | b5 a5 e5.2 f#5 e5 d5.2 | g5.4 r.2 c5 a4"),
        },
        form=[("A", HARBOUR), ("A2", HARBOUR_FULL), ("B", HARBOUR_OPEN),
              ("A3", replace(HARBOUR_FULL, second=("vibraphone", "under"), pad="slow strings"))],
        fill={"high conga": ".....4.5", "low conga": "......5."}),

    "bgm_gdh.ogg": Piece(
        key="Em", beats=112, fill={"snare": "........ 4..45.56"},
        tunes={
            "A": ("Em7 | Em7 | Am7 | C D | Em7 | Em7 | Am7 Bm7 | Em7",
                  "g5 r f#5 d5 e5.2 b4.2 | r.2 d5 e5.5 | e5 r d5 b4 c5.2 a4.2 | c5.2 e5.2 f#5.4 |"
                  "g5 r f#5 d5 e5.2 b4.2 | r.2 d5 g5.5 | e5.2 c5.2 d5 b4 a4.2 | b4.6 r.2"),
            "A2": ("Em7 | Em7 | Am7 | C D | Em7 | G | Am7 Bm7 | Em7",
                   "g5 r a5 f#5 g5.2 e5.2 | r.2 f#5 g5.5 | e5 r d5 b4 c5.2 e5.2 | c5.2 e5.2 f#5.4 |"
                   "b5 r a5 f#5 g5.2 e5.2 | r.2 e5 d5.5 | c5.2 e5.2 f#5 e5 d5.2 | e5.6 r.2"),
            "B": ("C | D | Bm7 | Em | C | D | G | Bm",
                  "e5.3 d5 c5.2 g4.2 | a4.3 b4 d5.4 | d5.3 e5 f#5.2 a5.2 | g5.6 r.2 |"
                  "e5.3 f#5 g5.2 e5.2 | f#5.3 e5 d5.4 | b5.2 a5 g5.3 d5.2 | f#5.5 r.3"),
            "A3": ("Em7 | Em7 | Am7 | C D | C | D | Am7 | Bm7",
                   "g5 r f#5 d5 e5.2 b4.2 | r.2 d5 e5.5 | e5 r d5 b4 c5.2 a4.2 | c5.2 e5.2 f#5.4 |"
                   "e5 r f#5 d5 e5.2 g5.2 | r.2 a5 f#5.5 | c5 r e5 g5 a5.2 g5.2 | f#5.4 d5 r.3"),
        },
        form=[("A", STRUT), ("A2", STRUT_FULL), ("B", STRUT_OPEN), ("A3", replace(STRUT_FULL, pad="soft strings"))]),

    "bgm_cpt.ogg": Piece(
        key="C", beats=120, kit="orchestra", start={"cymbal": "5......."},
        fill={"snare": "3.343434", "cymbal": ".......5"},
        tunes={
            "A": ("C | F | G7 | C | Am | F | Dm G | C",
                  "e5.2 g5 e5 c6.2 g5.2 | a5.3 g5 f5.4 | d5.2 f5 d5 b5.2 g5.2 | e5.6 r.2 |"
                  "c5.2 e5 c5 a5.2 e5.2 | a5.3 c6 a5.4 | f5.2 a5.2 b5.2 g5.2 | c6.5 r.3"),
            "A2": ("C | F | G | Am | F | C/E | Dm G | C",
                   "e5.2 g5 e5 c6.2 g5.2 | a5.3 g5 f5.4 | b5.3 a5 g5.2 d5.2 | e5.6 r.2 |"
                   "a5.3 b5 c6.2 a5.2 | g5.3 f5 e5.4 | f5.2 a5.2 g5 f5 d5.2 | e5.5 r.3"),
            "B": ("Am | Em | F | C | Dm | Am | F | G",
                  "c5.2 b4 a4.5 | b4.2 a4 g4.5 | a4.2 c5.2 f5.2 e5.2 | e5.3 d5 c5.3 r |"
                  "d5.2 e5 f5.5 | e5.2 d5 c5.5 | a4.2 c5.2 f5.2 a5.2 | g5.3 f5 d5.3 r"),
            "A3": ("C | F | G7 | C | F | Em | Dm F | G",
                   "e5.2 g5 e5 c6.2 g5.2 | a5.3 g5 f5.4 | d5.2 f5 d5 b5.2 g5.2 | e5.6 r.2 |"
                   "c5.3 d5 f5.2 a5.2 | g5.3 f5 e5.4 | d5.2 f5.2 a5.2 c6.2 | b5.5 r.3"),
        },
        form=[("A", PARADE), ("A2", PARADE_FULL), ("B", PARADE_OPEN),
              ("A3", replace(PARADE_FULL, second=("brass", "octave")))]),

    "den_ui_bgm.ogg": Piece(
        key="Am", beats=84, kit="orchestra",
        tunes={
            "A": ("Am | Am | F | Em7 | Am | C | Dm Em | Am",
                  "a4.2 e5.5 d5 | c5.3 b4 a4.4 | a4.2 f5.5 e5 | d5 c5 b4.6 |"
                  "a4.2 e5.5 g5 | e5.3 d5 c5.4 | f5.3 d5 b4.2 g4.2 | a4.6 r.2"),
            "A2": ("Am | Am | F | Em | Am | C | Dm Em | Am",
                   "a4.2 e5.4 g5 e5 | c5.3 d5 e5.4 | a4.2 f5.4 a5 f5 | g5.2 d5 e5.5 |"
                   "a5.2 e5.5 c5 | g5.3 e5 c5.4 | f5.3 d5 b4.2 d5.2 | c5.2 b4 a4.5"),
            "B": ("F | G | Em | Am | F | G | C | E",
                  "c5.6 a4.2 | b4.4 d5.4 | g4.5 a4 b4.2 | c5.6 r.2 |"
                  "f5.6 e5 c5 | d5.4 b4.4 | e5.5 d5 c5.2 | b4.4 g#4.3 r"),
            "A3": ("Am | Am | F | Em7 | F | C | Dm | Em",
                   "a4.2 e5.5 d5 | c5.3 b4 a4.4 | a4.2 f5.5 e5 | d5 c5 b4.6 |"
                   "a4.2 c5.2 f5.4 | e5.3 d5 c5.4 | f5.3 e5 d5.2 a4.2 | b4.6 r.2"),
        },
        form=[("A", CAVE), ("A2", CAVE_FULL), ("B", CAVE_OPEN), ("A3", replace(CAVE, second=("harp", "answer")))]),
}
