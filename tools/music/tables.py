"""Side games: light at the card tables, quick at the dog race."""
from dataclasses import replace

from music.notation import Band, Piece

SWING = 1 / 3  # triplets

# Bull poker: a clarinet that starts after the beat, guitars that tick along.
JAUNT = Band(
    lead="clarinet",
    chords=("jazz guitar", "xxxx"),
    bass=("double bass", "RFRF"),
    drums={"closed hat": "..4...4.", "stick": "..3...4."})
JAUNT_FULL = replace(JAUNT, second=("violin", "under"), bass=("double bass", "RTF>"),
                     drums={"ride": "4.434.43", "stick": "..3...4."})
JAUNT_OPEN = Band(
    lead="violin",
    second=("jazz guitar", "answer"),
    chords=("guitar", "x.x."),
    bass=("double bass", "RFRF"),
    drums={"closed hat": "..4...4.", "kick": "4......."})

# Hold'em: late at the bar, a muted trumpet that waits before it speaks.
LOUNGE = Band(
    lead="muted trumpet",
    chords=("electric piano", "..x....x"),
    bass=("double bass", "RTF>"),
    drums={"ride": "3.323.32", "pedal hat": "..2...2.", "kick": "5.4.5.4."})
LOUNGE_FULL = replace(LOUNGE, second=("vibraphone", "answer"), pad="warm pad",
                      drums={**LOUNGE.drums, "snare": "...4..5."})
LOUNGE_OPEN = Band(
    lead="tenor saxophone",
    pad="slow strings",
    chords=("piano", "X..x...."),
    bass=("double bass", "R.F."),
    drums={"ride": "4...4...", "snare": "3.3.3.3."})

# Landlord: five tones, as they are sung where the game comes from.
TEAHOUSE = Band(
    lead="koto",
    chords=("dulcimer", "0.2.1.2."),
    bass=("double bass", "R...F..."),
    drums={"high block": "4...4.4.", "low block": "..4....3"})
TEAHOUSE_FULL = replace(TEAHOUSE, lead="flute", second=("koto", "under"), chords=("dulcimer", "0.213.21"),
                        drums={**TEAHOUSE.drums, "tambourine": "..3...3."})
TEAHOUSE_OPEN = Band(
    lead="fiddle",
    second=("koto", "answer"),
    pad="slow strings",
    chords=("harp", "01232123"),
    bass=("double bass", "R......."),
    drums={"low block": "4.....3.", "triangle": "3......."})

# Draw poker: a saloon piano that limps on purpose, over tuba and banjo.
SALOON = Band(
    lead="saloon piano",
    chords=("banjo", "..x...x."),
    bass=("tuba", "R...F..."),
    drums={"snare": "..3...3.", "kick": "5...5..."})
SALOON_FULL = replace(SALOON, second=("clarinet", "octave"), drums={**SALOON.drums, "high block": "4..4..4."})
SALOON_OPEN = Band(
    lead="accordion",
    second=("saloon piano", "answer"),
    chords=("banjo", "..x.x.x."),
    bass=("tuba", "R...F.>."),
    drums={"closed hat": "4.3.4.3.", "kick": "5......."})
SALOON_FAR = Band(
    lead="ocarina",
    chords=("saloon piano", "..x...x."),
    bass=("double bass", "R...F..."),
    drums={"clap": "..4...4.", "low block": "4..3..3."})

# The dogs are shown and bets are laid: a harmonica at the fence, a banjo that rolls.
FENCE = Band(
    lead="harmonica",
    chords=("banjo", "02130213 02130213"),
    bass=("double bass", "R.F."),
    drums={"snare": "3.4.3.4. 3.4.3.45", "kick": "5...5..."})
FENCE_FULL = replace(FENCE, second=("fiddle", "under"), drums={**FENCE.drums, "tambourine": "..4...4."})
FENCE_OPEN = Band(
    lead="accordion",
    second=("banjo", "answer"),
    chords=("steel guitar", "x.xxx.xx"),
    bass=("double bass", "R.F."),
    drums={"kick": "5.......", "clap": "..4...4."})

# They run: a trumpet calls, clarinet and xylophone chase it upwards, and all the brass stands at the finish.
CHASE = Band(
    lead="trumpet",
    second=("horn", "under"),
    chords=("accordion", ".x.x"),
    bass=("tuba", "R.F."),
    drums={"snare": "5.345.34", "kick": "6..."})
CHASE_FULL = Band(
    lead="clarinet",
    second=("xylophone", "octave"),
    pad="horn",
    chords=("strings", "xxxx"),
    bass=("tuba", "R.R."),
    drums={"snare": "6.456.45", "kick": "7.5.", "tambourine": ".4.4"})
CHASE_WON = Band(
    lead="brass",
    second=("trumpet", "under"),
    pad="strings",
    chords=("horn", "x.xx"),
    bass=("tuba", "R.R."),
    drums={"snare": "65556555", "kick": "7.6.", "tambourine": "4444"})

PIECES = {
    "brnn_bg.ogg": Piece(
        key="C", beats=126, swing=SWING, fill={"snare": ".....456"},
        tunes={
            "A": ("C6 | C6 | Dm7 | G7 | Em7 | Am7 | Dm7 G7 | C6",
                  "r g4 a4 c5 e5.3 c5 | a4.2 g4 a4 g4.4 | r a4 c5 d5 f5.3 d5 | b4.2 a4 b4 g4.4 |"
                  "r g4 b4 d5 g5.3 e5 | c5.2 b4 c5 a4.4 | a4.2 c5.2 b4.2 d5.2 | c5.5 r.3"),
            "A2": ("C6 | C6 | Dm7 | G7 | Em7 | Am7 | Dm7 G7 | C6",
                   "r g4 a4 c5 e5 g5 e5 c5 | a4.2 g4 a4 g4.4 | r a4 c5 d5 f5 a5 f5 d5 | b4.2 d5 f5 d5.4 |"
                   "g5.3 e5 d5.4 | a5.3 e5 c5.4 | f5 e5 d5.2 f5 d5 b4.2 | c5.5 r.3"),
            "B": ("F | C | Dm7 | Am7 | F | Em7 | Dm7 | G7",
                  "a4.4 c5.4 | e5.3 d5 c5.4 | d5.3 c5 a4.4 | c5.6 r.2 |"
                  "f5.3 e5 c5.4 | g5.3 e5 d5.4 | f5 e5 d5.2 a4.2 c5.2 | b4.5 r.3"),
            "A3": ("C6 | C6 | Dm7 | G7 | F | Em7 | Dm7 | G7",
                   "r g4 a4 c5 e5.3 c5 | a4.2 g4 a4 g4.4 | r a4 c5 d5 f5.3 d5 | b4.2 a4 b4 g4.4 |"
                   "r a4 c5 f5 a5.3 f5 | g5.2 e5 g5 b4.4 | r a4 c5 d5 f5.2 a5.2 | g5.5 r.3"),
        },
        form=[("A", JAUNT), ("A2", JAUNT_FULL), ("B", JAUNT_OPEN),
              ("A3", replace(JAUNT_FULL, second=("alto saxophone", "under")))]),

    "lob_bg.ogg": Piece(
        key="Am", beats=92, swing=SWING, kit="brushes", fill={"snare": ".....3.4"},
        tunes={
            "A": ("Am7 | Fmaj7 | Dm7 | Em7 | Am7 | Cmaj7 | Dm7 E7 | Am7",
                  "r.2 e5 g5 a5.3 g5 | e5.6 r.2 | r.2 d5 f5 g5.3 f5 | d5.6 r.2 |"
                  "r.2 g5 a5 c6.3 a5 | g5.5 e5.2 r | f5.2 e5 d5 b4.2 g#4.2 | a4.6 r.2"),
            "A2": ("Am7 | Fmaj7 | Dm7 | Em7 | Am7 | Cmaj7 | Dm7 E7 | Am7",
                   "r.2 e5 g5 a5 c6 a5 g5 | e5.3 c5 a4.4 | r.2 d5 f5 g5 a5 g5 f5 | e5.3 d5 b4.4 |"
                   "r c5 e5 g5 a5.2 c6.2 | b5.3 g5 e5.4 | f5 e5 d5.2 g#4.2 b4.2 | a4.6 r.2"),
            "B": ("Fmaj7 | Cmaj7 | Dm7 | Am7 | Fmaj7 | G | Bm7b5 | E7",
                  "a4.3 c5 e5.4 | g5.3 e5 d5.2 c5.2 | f5.3 e5 d5.2 c5.2 | e5.6 r.2 |"
                  "r e5 f5 a5 c6.2 a5.2 | g5.3 d5 b4.4 | a4.3 b4 d5.2 f5.2 | e5.4 g#4.2 r.2"),
            "A3": ("Am7 | Fmaj7 | Dm7 | Em7 | Fmaj7 | Em7 | Dm7 | E7",
                   "r.2 e5 g5 a5.3 g5 | e5.6 r.2 | r.2 d5 f5 g5.3 f5 | d5.6 r.2 |"
                   "r.2 c5 e5 f5.3 e5 | d5.6 r.2 | r.2 d5 f5 a5.3 c6 | b5.3 g#5 e5.4"),
        },
        form=[("A", LOUNGE), ("A2", LOUNGE_FULL), ("B", LOUNGE_OPEN),
              ("A3", replace(LOUNGE_FULL, second=("tenor saxophone", "under")))]),

    "ddz_background.ogg": Piece(
        key="G", beats=108, fill={"high block": "....4.45", "low block": ".....5.."},
        tunes={
            "A": ("G | Em | C | D | G | Em | Am D | G",
                  "g5.2 e5 d5 b4.2 d5.2 | b4.2 d5 e5 g5.4 | e5.2 d5 e5 g5.2 e5.2 | a4.2 b4 d5 a4.4 |"
                  "b4.2 d5 e5 g5.2 d5.2 | b5.2 a5 g5 e5.4 | a5.2 g5 e5 a4.2 b4.2 | g4.6 r.2"),
            "A2": ("G | Em | C | D | G | Em | Am D | G",
                   "g5 a5 g5 e5 d5.2 b4.2 | b4.2 d5 e5 g5.4 | e5 g5 e5 d5 e5.2 g5.2 | a5.2 b5 a5 d5.4 |"
                   "b5.2 a5 g5 d5.2 g5.2 | b5.2 a5 g5 e5.4 | a5 g5 e5.2 a4.2 d5.2 | b4.6 r.2"),
            "B": ("Em | Bm | C | G | Em | C | Am | D",
                  "e5.6 d5 e5 | d5.3 b4 d5.4 | e5.3 g5 e5.4 | d5.3 e5 b4.3 r |"
                  "g5.6 a5 g5 | e5.3 d5 e5.2 g5.2 | e5.3 g5 a5.4 | d5.3 e5 d5 b4 a4.2"),
            "A3": ("G | Em | C | D | Em | C | Am | D",
                   "g5.2 e5 d5 b4.2 d5.2 | b4.2 d5 e5 g5.4 | e5.2 d5 e5 g5.2 e5.2 | a4.2 b4 d5 a4.4 |"
                   "g4.2 b4 d5 e5.2 b4.2 | e5.2 g5 a5 g5.4 | e5.2 d5 e5 a5.2 e5.2 | d5.6 r.2"),
        },
        form=[("A", TEAHOUSE), ("A2", TEAHOUSE_FULL), ("B", TEAHOUSE_OPEN),
              ("A3", replace(TEAHOUSE_FULL, second=("fiddle", "under")))]),

    "cjdh_bgm0.ogg": Piece(
        key="C", beats=168, fill={"snare": "....4.56"},
        tunes={
            "A": ("C | Am | Dm | G7 | C | F | Dm G7 | C",
                  "e5 f5 g5.2 a5 g5.2 e5 | c5.2 d5 e5.5 | d5 e5 f5.2 g5 f5.2 d5 | b4.2 c5 d5.5 |"
                  "e5 f5 g5.2 a5 g5.2 e5 | a5.2 b5 c6.5 | a5 f5 d5.2 f5 d5 b4.2 | c5.5 r.3"),
            "A2": ("C | Am | Dm | G7 | C | F | Dm G7 | C",
                   "e5 f5 g5.2 a5 g5.2 e5 | c5.2 e5 a5.5 | f5 g5 a5.2 g5 f5.2 d5 | b4.2 d5 g5.5 |"
                   "e5 g5 c6.2 b5 c6.2 g5 | a5.2 g5 f5.5 | a5 f5 d5.2 b4 d5 f5.2 | e5.5 r.3"),
            "B": ("Am | G | F | C | Dm | Am | F | G",
                  "a4.4 b4.2 c5.2 | b4.6 c5 d5 | c5.4 f5.2 g5.2 | e5.6 r.2 |"
                  "f5.4 e5.2 d5.2 | c5.6 d5 e5 | a5.4 g5.2 f5.2 | d5.6 r.2"),
            "C": ("F | C | G7 | C | F | Em | Dm | G7",
                  "a4.3 c5 d5.2 c5.2 | g4.3 a4 c5.4 | b4.3 c5 d5.2 f5.2 | e5.2 c5.2 g5.4 |"
                  "a5.3 g5 f5.2 c5.2 | b4.3 d5 e5.4 | f5.3 e5 d5.2 a4.2 | b4.2 d5.2 g5.4"),
            "A3": ("C | Am | Dm | G7 | F | Em | Dm | G7",
                   "e5 f5 g5.2 a5 g5.2 e5 | c5.2 d5 e5.5 | d5 e5 f5.2 g5 f5.2 d5 | b4.2 c5 d5.5 |"
                   "a5 g5 f5.2 g5 a5.2 f5 | g5 f5 e5.2 f5 g5.2 e5 | f5 e5 d5.2 e5 f5.2 d5 | b4.2 d5 f5.5"),
        },
        form=[("A", SALOON), ("A2", SALOON_FULL), ("B", SALOON_OPEN), ("A", SALOON_FULL), ("C", SALOON_FAR),
              ("A3", replace(SALOON_FULL, second=("accordion", "octave")))]),

    "sound_bg_01.mp3": Piece(
        key="G", beats=124, fill={"snare": "....5.5. 55556666"},
        tunes={
            "A": ("G | C | G | D | Em | C | Am D | G",
                  "g5 e5 d5.2 g5 b5.3 | a5 g5.2 e5 c5.4 | g5 e5 d5.2 g5 b5.3 | a5 b5.2 a5 f#5.4 |"
                  "g5 a5 b5.2 g5 e5.3 | e5 g5.2 a5 g5.4 | c5 d5 e5.2 f#5.2 a5.2 | g5.6 r.2"),
            "A2": ("G | C | G | D | Em | C | Am D | G",
                   "g5 e5 d5.2 g5 b5.3 | a5 g5 c6.2 a5 g5.3 | b5 g5 d5.2 g5 b5.3 | a5 b5.2 a5 f#5.4 |"
                   "g5 f#5 e5.2 g5 b5.3 | c6 a5.2 g5 e5.4 | c5 e5 a5.2 f#5 a5 d5.2 | g5.6 r.2"),
            "B": ("C | G | Am | Em | C | G | Am | D",
                  "e5.4 g5.3 e5 | d5.6 b4 d5 | c5.4 e5.3 c5 | b4.6 r.2 |"
                  "e5.4 g5.3 a5 | b5.4 g5.4 | a5.3 g5 e5.4 | f#5.4 d5.3 r"),
            "A3": ("G | C | G | D | C | G | Am | D",
                   "g5 e5 d5.2 g5 b5.3 | a5 g5.2 e5 c5.4 | g5 e5 d5.2 g5 b5.3 | a5 b5.2 a5 f#5.4 |"
                   "e5 g5 c6.2 a5 g5.3 | d5 g5.2 a5 b5.4 | c6 b5 a5.2 e5 a5.3 | f#5 a5.2 f#5 d5.4"),
        },
        form=[("A", FENCE), ("A2", FENCE_FULL), ("B", FENCE_OPEN),
              ("A3", replace(FENCE_FULL, chords=("banjo", "02310231 02310231")))]),

    # It begins with the shot, and at its highest note the dogs are at the finish. Then it is held there, for a slow phone.
    "sound_bg_02.mp3": Piece(
        key="C", beats=198, bar=4, finish=9.7, start={"crash": "8..."}, fill={"snare": "55667788"},
        tunes={
            "off": ("C | C | G7 | G7 | C | C | Dm | G",
                    "g4.2 c5.2 | e5.2 c5.2 | g4 d5 c5 d5 | f5.4 |"
                    "c5 e5 d5 e5 | g5.2 e5 g5 | f5 d5 e5 f5 | g5.4"),
            "on": ("F/A | F | Dm | Dm | C | Dm | Em | G7",
                   "c5 f5 e5 f5 | a5.2 f5 e5 | d5 f5 e5 f5 | a5.4 |"
                   "e5 f5 g5 e5 | f5 g5 a5 f5 | g5 a5 b5 g5 | b5.4"),
            "won": ("C/G | C/G | F/G | G7 | C/G | F/G | G7 | G7",
                    "c6.4 | g5 c6 b5 c6 | c6.2 a5.2 | b5.4 |"
                    "c6.4 | a5 c6 b5 a5 | b5.2 g5 f5 | d5 f5 d5 b4"),
        },
        form=[("off", CHASE), ("on", CHASE_FULL), ("won", CHASE_WON)]),
}
