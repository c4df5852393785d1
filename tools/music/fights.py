"""Bosses and the dragon nest's fight: minor keys that drive."""
from dataclasses import replace

from music.notation import Band, Piece

# A boss comes: strings that saw without rest, a trumpet that climbs over them.
SURGE = Band(
    lead="trumpet",
    chords=("strings", "x.xx.xx."),
    bass=("low strings", "RRRRRRR>"),
    drums={"kick": "7..57...", "floor tom": "6..5..5.", "snare": "..6...6."})
SURGE_FULL = replace(SURGE, lead="brass", second=("trombone", "octave"),
                     drums={**SURGE.drums, "snare": "..7..374", "tambourine": "43434343"})
SURGE_OPEN = Band(
    lead="horn",
    pad="choir",
    chords=("plucked strings", "02132132"),
    bass=("low strings", "R..R..R."),
    drums={"floor tom": "7..6..5.", "kick": "7.......", "closed hat": "4.4.4.4."})

# The Piranha King: two snaps and a hold, guitars at a gallop.
SNAP = Band(
    lead="overdriven guitar",
    chords=("distorted guitar", "p.ppp.pp p.ppp.pp"),
    bass=("picked bass", "R.RRR.RR R.RRR.RR"),
    drums={"kick": "8.....5. 8.8.....", "snare": "....8... ....8...", "closed hat": "5.4.5.4. 5.4.5.4."})
SNAP_FULL = replace(SNAP, second=("saw", "under"), pad="strings",
                    drums={**SNAP.drums, "kick": "8.558.55 8.558.55", "open hat": "5...5... 5...5..."})
SNAP_OPEN = Band(
    lead="rock organ",
    pad="choir",
    chords=("distorted guitar", "P....... P...P..."),
    bass=("picked bass", "R...R... R...F.>."),
    drums={"kick": "8....... ..8.....", "snare": "........ 8.......", "ride": "5...4... 5...4..."})

# The dragon is awake: the fifth that opened in its cave, now at a run over drums in twelve.
CLAW = Band(
    lead="bamboo flute",
    chords=("plucked strings", "0.12.10.12.1"),
    bass=("low strings", "R..R..R..R.>"),
    drums={"floor tom": "8..5.58..6.6", "middle tom": "...6.....6..", "high block": "4.44.44.44.4"})
CLAW_FULL = replace(CLAW, lead="brass", second=("horn", "octave"), pad="choir", chords=("strings", "x..x.xx..x.x"),
                    drums={**CLAW.drums, "snare": "......6...45"})
CLAW_OPEN = Band(
    lead="trumpet",
    second=("harp", "answer"),
    pad="choir",
    chords=("tremolo", "X.....X....."),
    bass=("low strings", "R.....R..F.>"),
    drums={"floor tom": "8.....6..5..", "maracas": "4.34.34.34.3"})

PIECES = {
    "bgm_boss1.ogg": Piece(
        key="Em", beats=150, shortest=40, kit="room", start={"crash": "7......."},
        fill={"floor tom": "5.5.5656", "low tom": ".5.5...."},
        tunes={
            "A": ("Em | D | C | Bm | Em | Am | C B | Em",
                  "e5.3 b4 e5 f#5 g5.2 | f#5.3 d5 a4.4 | e5.3 c5 e5 f#5 g5.2 | f#5.6 r.2 |"
                  "g5.3 e5 g5 a5 b5.2 | c6.3 b5 a5.4 | g5.2 e5.2 d#5.2 f#5.2 | e5.6 r.2"),
            "A2": ("Em | D | C | Bm | Em | Am | C B | Em",
                   "e5.3 b4 e5 f#5 g5.2 | a5.3 f#5 d5.4 | e5.3 c5 e5 f#5 g5.2 | b5.6 r.2 |"
                   "b5.3 g5 b5 a5 g5.2 | c6.3 a5 e5.4 | e5 f#5 g5.2 d#5 e5 f#5.2 | e5.6 r.2"),
            "B": ("C | D | Em | G | Am | Em | Am | B",
                  "e5.6 d5 c5 | d5.4 f#5.4 | g5.6 f#5 e5 | b5.6 r.2 |"
                  "c6.6 b5 a5 | b5.4 g5.4 | a5.3 g5 e5.2 g5.2 | f#5.4 d#5.4"),
            "A3": ("Em | D | C | Bm | C | D | Em | B7",
                   "e5.3 b4 e5 f#5 g5.2 | f#5.3 d5 a4.4 | e5.3 c5 e5 f#5 g5.2 | f#5.6 r.2 |"
                   "e5.3 c5 e5 f#5 g5.2 | f#5.3 d5 f#5 g5 a5.2 | g5.3 e5 g5 a5 b5.2 | a5.2 f#5.2 d#5.4"),
        },
        form=[("A", SURGE), ("A2", SURGE_FULL), ("B", SURGE_OPEN), ("A3", replace(SURGE_FULL, pad="choir"))]),

    "bgm_boss2.ogg": Piece(
        key="Am", beats=170, shortest=40, kit="power", start={"crash": "8......."},
        fill={"snare": "....6.66 7.777.88", "middle tom": "7.7..... ........", "low tom": "..7....."},
        tunes={
            "A": ("Am | Em | F | G | Am | F | Dm E | Am",
                  "a4 a4 c5.2 e5.2 e5 f5 | g5 g5 e5.2 b4.4 | a4 a4 c5.2 f5.2 f5 e5 | d5 d5 b4.2 g4.4 |"
                  "a4 a4 c5.2 e5.2 f5 g5 | a5 a5 f5.2 c5.4 | f5 e5 d5.2 b4.2 e5.2 | a4.6 r.2"),
            "A2": ("Am | Em | F | G | Am | F | Dm E | Am",
                   "a4 a4 c5 d5 e5.2 e5 f5 | g5 g5 f5 e5 b4.4 | a4 a4 c5 e5 f5.2 e5 f5 | g5 g5 f5 d5 g5.4 |"
                   "c5 c5 e5.2 a5.2 a5 b5 | c6 c6 a5.2 f5.4 | f5 e5 f5.2 g#5.2 b5.2 | a5.6 r.2"),
            "B": ("F | G | Am | Am | F | G | Em | E",
                  "c5.6 d5 c5 | b4.4 d5.4 | e5.6 d5 c5 | e5.6 r.2 |"
                  "f5.6 e5 c5 | d5.4 g5.4 | g5.5 f5 e5.2 | g#5.4 e5.3 r"),
            "A3": ("Am | Em | F | G | F | G | Dm | Em",
                   "a4 a4 c5.2 e5.2 e5 f5 | g5 g5 e5.2 b4.4 | a4 a4 c5.2 f5.2 f5 e5 | d5 d5 b4.2 g4.4 |"
                   "a4 a4 c5.2 f5.2 d5 c5 | b4 b4 d5.2 g5.4 | f5 f5 d5.2 a4.2 g4 a4 | b4 b4 g4.2 b4.4"),
        },
        form=[("A", SNAP), ("A2", SNAP_FULL), ("B", SNAP_OPEN), ("A3", replace(SNAP_FULL, pad=""))]),

    "den_fight_bgm.ogg": Piece(
        key="Am", beats=176, bar=12, pulse=6, kit="room", start={"crash": "6..........."},
        fill={"floor tom": "......5.56.6", "low tom": "......6..5.."},
        tunes={
            "A": ("Am | F | G | Em | Am | F | Dm Em | Am",
                  "a4.3 e5.6 d5.2 e5 | c5.3 a4.6 r.3 | b4.3 d5.6 c5.2 d5 | b4.3 g4.6 r.3 |"
                  "a4.3 e5.6 g5.2 e5 | c5.3 f5.6 r.3 | f5.3 d5.3 b4.3 g4.3 | a4.9 r.3"),
            "A2": ("Am | F | G | Em | Am | C | Dm Em | Am",
                   "a4.3 e5.3 d5.2 e5 g5.2 e5 | c5.3 f5.6 r.3 | b4.3 d5.3 c5.2 d5 f5.2 d5 | g5.3 e5.6 r.3 |"
                   "a5.3 e5.6 g5.2 a5 | g5.3 e5.6 r.3 | f5.2 e5 d5.3 g5.2 f5 e5.3 | a5.9 r.3"),
            "B": ("F | C | G | Am | F | C | Dm | E",
                  "c5.6 a4.3 c5.3 | e5.9 c5.3 | d5.6 b4.3 d5.3 | c5.9 r.3 |"
                  "f5.6 c5.3 f5.3 | g5.9 e5.3 | f5.6 e5.3 d5.3 | e5.6 g#4.3 b4.3"),
            "A3": ("Am | F | G | Em | F | G | Dm | Em",
                   "a4.3 e5.6 d5.2 e5 | c5.3 a4.6 r.3 | b4.3 d5.6 c5.2 d5 | b4.3 g4.6 r.3 |"
                   "a4.3 c5.6 e5.2 f5 | g5.3 d5.6 r.3 | f5.3 d5.3 a5.3 f5.3 | g5.6 e5.3 r.3"),
        },
        form=[("A", CLAW), ("A2", CLAW_FULL), ("B", CLAW_OPEN), ("A3", replace(CLAW_FULL, lead="bamboo flute"))]),
}
