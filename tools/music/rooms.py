"""Over the water: calm, and with room for shots and coins. Each fishing room plays one of the three."""
from dataclasses import replace

from music.notation import Band, Piece

# A buoy that bobs: after the beat it dips, and comes up by a step.
BUOY = Band(
    lead="steel guitar",
    pad="warm pad",
    chords=("harp", "0.2.3.2."),
    bass=("fretless bass", "R....FR>"),
    drums={"closed hat": "43434343", "kick": "6....4..", "stick": "....5..."})
BUOY_FULL = replace(BUOY, second=("harp", "under"), chords=("guitar", "0.213.2."),
                    drums={**BUOY.drums, "stick": "..4.5...", "maracas": ".3.3.3.3"})
BUOY_OPEN = Band(
    lead="pan flute",
    pad="slow strings",
    chords=("harp", "01232123"),
    bass=("fretless bass", "R.....F>"),
    drums={"closed hat": "4.3.4.3.", "kick": "5......."})
BUOY_FAR = Band(
    lead="guitar",
    pad="warm pad",
    chords=("marimba", "0.3.2.3."),
    bass=("fretless bass", "R..R..F>"),
    drums={"closed hat": "43434343", "kick": "6..5..4.", "low conga": "...4..5.", "high conga": ".....3.4"})

# A boat at anchor: the tune sinks with one wave and rises with the next.
SWELL = Band(
    lead="ocarina",
    chords=("guitar", "012321"),
    bass=("double bass", "R..F.."),
    drums={"maracas": "4.23.2", "kick": "5....."})
SWELL_FULL = replace(SWELL, second=("clarinet", "under"), pad="slow strings",
                     drums={**SWELL.drums, "stick": "...4..", "triangle": "3....."})
SWELL_OPEN = Band(
    lead="cello",
    second=("harp", "answer"),
    pad="warm pad",
    chords=("harp", "021321"),
    bass=("double bass", "R....."),
    drums={"maracas": "3.23.2"})

# Evening on the reef: a guitar that leans over the beat, an electric piano that takes its time.
REEF = Band(
    lead="electric piano",
    chords=("guitar", "x..x..x. ..x..x.."),
    bass=("electric bass", "R..FR..F"),
    drums={"cabasa": "43434343 43434343", "kick": "6..46..4", "stick": "5..5..5. ..5..5.."})
REEF_FULL = replace(REEF, second=("vibraphone", "answer"), pad="warm pad")
REEF_OPEN = Band(
    lead="flute",
    pad="slow strings",
    chords=("guitar", "x..x..x. ..x..x.."),
    bass=("electric bass", "R...F..>"),
    drums={"cabasa": "4.3.4.3.", "kick": "6..46..4", "low conga": "......45"})

PIECES = {
    "bgm_1.ogg": Piece(
        key="C", beats=112, fill={"high conga": ".....4.5", "low conga": "......5."},
        tunes={
            "A": ("C | Am7 | F | G | C | Em | F G | C",
                  "r g5 e5 d5.3 e5.2 | c5.4 a4.2 c5.2 | r a5 f5 e5.3 f5.2 | d5.4 b4.3 r |"
                  "r g5 e5 d5.3 e5.2 | g5.4 b5.2 g5.2 | a5.2 f5.2 d5.2 b4.2 | c5.6 r.2"),
            "A2": ("C | Am7 | F | G | Am | F | Dm7 G7 | C",
                   "r g5 e5 d5 e5.2 g5.2 | a5.3 g5 e5.4 | r a5 f5 e5 f5.2 a5.2 | g5.4 d5.3 r |"
                   "c5.3 d5 e5.2 g5.2 | a5.4 f5.4 | f5 e5 d5.2 b4 c5 d5.2 | c5.6 r.2"),
            "B": ("Am | F | C | G7 | Dm | Am | F | Gsus G",
                  "a4.2 e5.6 | d5.2 c5.5 r | c5.2 g5.6 | f5.2 d5.5 r |"
                  "f4.2 d5.4 f5.2 | e5.2 c5.4 a4.2 | a4.2 c5.2 f5.4 | d5.4 b4.3 r"),
            "C": ("F | G | Em | Am | F | G | C | C",
                  "r c5 a4 g4 a4.4 | r.2 b4.2 d5.4 | r b4 g4 e4 g4.4 | r.2 a4.2 c5.4 |"
                  "r c5 a4 g4 a4.2 c5.2 | d5.4 b4.4 | c5.6 r.2 | r.8"),
            "A3": ("C | Am7 | F | G | C | Em | F G | C G7",
                   "r g5 e5 d5.3 e5.2 | c5.4 a4.2 c5.2 | r a5 f5 e5.3 f5.2 | d5.4 b4.3 r |"
                   "r g5 e5 d5.3 e5.2 | g5.4 e5.2 b4.2 | c5.2 a4.2 b4.2 d5.2 | c5.4 d5.2 f5.2"),
        },
        form=[("A", BUOY), ("A2", BUOY_FULL), ("B", BUOY_OPEN), ("C", BUOY_FAR),
              ("A3", replace(BUOY_FULL, second=("pan flute", "under"), chords=("harp", "0.213.2.")))]),

    "bgm_2.ogg": Piece(
        key="G", beats=90, bar=6, pulse=3, fill={"low conga": "...4.4", "high conga": "....4."},
        tunes={
            "A": ("G | Em | C | D | G | Bm | C D | G",
                  "g5.3 d5.2 b4 | b4.2 d5 e5.3 | e5.2 d5 c5.2 e5 | f#5.4 r d5 |"
                  "g5.3 d5.2 b4 | d5 e5 d5 f#5.3 | g5.2 e5 f#5.2 a5 | g5.4 r d5"),
            "A2": ("G | Em | C | D | G | Bm | Am D | G",
                   "g5.3 d5 e5 g5 | b5.2 a5 g5.3 | e5.2 g5 c6.2 b5 | a5.4 g5 a5 |"
                   "b5.3 g5.2 d5 | d5.2 e5 f#5 e5 d5 | c5.2 e5 f#5.2 a5 | g5.5 r"),
            "B": ("Em | Am | D | G | C | Am | Em | D",
                  "g4 a4 b4 e5.3 | e5.2 d5 c5 b4 a4 | f#4 g4 a4 d5.2 c5 | b4.4 r b4 |"
                  "c5 d5 e5 g5.3 | e5.2 d5 c5.2 b4 | g4.2 b4 e5 d5 b4 | a4.5 r"),
            "A3": ("G | Em | C | D | Em | C | G | D",
                   "g5.3 d5.2 b4 | b4.2 d5 e5.3 | e5.2 d5 c5.2 e5 | f#5.4 r d5 |"
                   "g5.3 e5 d5 b4 | c5 d5 e5 g5.3 | d5.2 e5 d5.2 b4 | d5.4 e5 f#5"),
        },
        form=[("A", SWELL), ("A2", SWELL_FULL), ("B", SWELL_OPEN),
              ("A3", replace(SWELL_FULL, second=("oboe", "under")))]),

    "bgm_3.ogg": Piece(
        key="Em", beats=98, fill={"low conga": "....4.5.", "high conga": ".....5.4"},
        tunes={
            "A": ("Em7 | Cmaj7 | Em7 | Bm7 | Am7 | Bm7 | Cmaj7 D | Em7",
                  "r g4 b4 e5.3 d5.2 | b4.6 r.2 | r g4 b4 e5.3 f#5.2 | d5.6 r.2 |"
                  "r c5 e5 g5.3 e5.2 | f#5.4 d5.4 | e5.2 g5.2 f#5.2 d5.2 | e5.6 r.2"),
            "A2": ("Em7 | Cmaj7 | Em7 | Bm7 | Am7 | Bm7 | Cmaj7 D | Em7",
                   "r g4 b4 e5.2 g5 f#5.2 | e5.3 d5 b4.4 | r g4 b4 e5.3 g5.2 | a5.3 f#5 d5.4 |"
                   "r c5 e5 a5.3 g5.2 | f#5.3 e5 d5.4 | e5.2 g5.2 a5.2 f#5.2 | g5.6 r.2"),
            "B": ("Cmaj7 | D | Bm7 | Em7 | Cmaj7 | D | Am7 | B7",
                  "b4.3 c5 e5.4 | d5.3 c5 a4.4 | a4.3 b4 d5.4 | b4.6 r.2 |"
                  "e5.3 f#5 g5.4 | f#5.3 e5 d5.4 | c5.3 d5 e5.2 g5.2 | f#5.4 d#5.3 r"),
            "A3": ("Em7 | Cmaj7 | Em7 | Bm7 | Am7 | G | Cmaj7 | Bm7",
                   "r g4 b4 e5.3 d5.2 | b4.6 r.2 | r g4 b4 e5.3 f#5.2 | d5.6 r.2 |"
                   "r a4 c5 e5.3 c5.2 | d5.3 c5 b4.4 | r g4 b4 c5.3 e5.2 | d5.5 r.3"),
        },
        form=[("A", REEF), ("A2", REEF_FULL), ("B", REEF_OPEN),
              ("A3", replace(REEF_FULL, second=("flute", "answer")))]),
}
