"""How scores are written: pieces, bands, tunes, chords and patterns. Time is counted in eighths."""
import re
from dataclasses import dataclass, field

TONES = dict(zip("c d e f g a b".split(), (0, 2, 4, 5, 7, 9, 11)))
KINDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
         "6": (0, 4, 7, 9), "sus": (0, 5, 7, 10), "m7b5": (0, 3, 6, 10)}
# Each with the major key whose tones it has. In no other do the coins of the effects ring along: g, b, c, e.
KEYS = {"C": "c", "Am": "c", "G": "g", "Em": "g"}
SECTION = 8  # bars


@dataclass(frozen=True)
class Band:
    """Who plays what in a section: instruments by their names, and patterns.

    The signs of a pattern share a bar, however many they are; `.` lets the last one sound on."""
    lead: str
    chords: tuple  # instrument and pattern: x all voices, p root and fifth, X and P held; 0 to 3 a voice from below
    bass: tuple  # instrument and pattern: R root, T third, F fifth, O octave, > a step to the next root
    drums: dict  # for each its pattern: 1 to 9, as loud as it is struck
    second: tuple = ()  # instrument and manner: "under" the tune, an "octave" below it, or in "answer" to long notes
    pad: str = ""  # holds the chords


@dataclass(frozen=True)
class Piece:
    """`tunes` has chords and melody of each section: `|` parts bars, a5.3 lasts three eighths, r is a rest."""
    key: str
    beats: int  # quarters a minute
    tunes: dict
    form: list  # tune and band of each section
    bar: int = 8
    pulse: int = 4  # from one strong beat to the next
    swing: float = 0  # how much of an eighth the second of two comes late
    shortest: int = 60  # seconds
    finish: float = 0  # seconds until the race that it runs along with is won
    kit: str = "standard"
    fill: dict = field(default_factory=dict)  # drums that lead into the next section
    start: dict = field(default_factory=dict)  # and those that begin one

    def eighths(self):
        return len(self.form) * SECTION * self.bar

    def seconds(self):
        return self.eighths() * 30 / self.beats

    def scale(self):
        return {(tone(KEYS[self.key]) + step) % 12 for step in (0, 2, 4, 5, 7, 9, 11)}

    def leading_note(self):
        """It stands outside the scale of a minor key, and over its dominant alone."""
        return (tone(self.key[0]) - 1) % 12 if self.key.endswith("m") else None


@dataclass(frozen=True)
class Note:
    start: float
    length: float
    pitch: int

    @property
    def end(self):
        return self.start + self.length


@dataclass(frozen=True)
class Chord:
    start: int
    length: int
    tones: tuple
    bass: int

    @property
    def end(self):
        return self.start + self.length


def tone(name):
    return (TONES[name[0].lower()] + name.count("#") - name[1:].count("b")) % 12


def bars(text):
    """Of a whole section: a shorter one would be filled with silence."""
    found = text.split("|")
    if len(found) != SECTION:
        raise ValueError("%d bars instead of %d: %s" % (len(found), SECTION, text))
    return found


def melody(text, bar):
    found = []
    for number, words in enumerate(bars(text)):
        at = number * bar
        for word in words.split():
            name, _, length = word.partition(".")
            if name != "r":
                found.append(Note(at, int(length or 1), tone(name[:-1]) + 12 * int(name[-1]) + 12))
            at += int(length or 1)
        if at != (number + 1) * bar:
            raise ValueError("%d eighths instead of %d: %s" % (at - number * bar, bar, words))
    return found


def chords(text, bar):
    """Those of a bar share it evenly."""
    found = []
    for number, words in enumerate(bars(text)):
        names = words.split()
        for i, name in enumerate(names):
            root, kind, below = re.fullmatch(r"([A-G][b#]?)([a-z0-9]*)(?:/(.+))?", name).groups()
            found.append(Chord(number * bar + i * bar // len(names), bar // len(names),
                               tuple((tone(root) + step) % 12 for step in KINDS[kind]), tone(below or root)))
    return found


def signs(pattern, bar):
    """Start, length and sign of whatever a pattern does in a section."""
    row = pattern.replace(" ", "")
    if 2 * bar % len(row):
        raise ValueError("no even parts of a bar: " + pattern)
    return [((number + i / len(row)) * bar, bar / len(row), sign)
            for number in range(SECTION) for i, sign in enumerate(row) if sign != "."]
