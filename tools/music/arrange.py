"""Gives every player of a band his notes."""
import random
from dataclasses import dataclass, replace

from music.instruments import DRUMS
from music.notation import SECTION, chords, melody, signs

PLAYERS = ("lead", "second", "chords", "pad", "bass", "drums")
LOWEST_BASS = 36
LOWEST_VOICE, HIGHEST_VOICE = 48, 66


@dataclass(frozen=True)
class Played:
    """A note as it is played; `loud` is MIDI's, 1 to 127."""
    player: str
    start: float
    end: float
    pitch: int
    loud: int


def voices(chord, before, highest):
    """Of all ways to lay the chord the one whose voices move least. Low ones keep a third apart: closer, they blur."""
    above = lambda way: way[-1] + (3 if way[-1] < 55 else 2) if way else LOWEST_VOICE
    for count in (4, 3):
        ways = [[]]
        for _ in range(count):
            ways = [[*way, note] for way in ways for note in range(above(way), highest + 1)
                    if note % 12 in chord.tones]
        full = [way for way in ways if len({note % 12 for note in way}) >= min(len(chord.tones), count)]
        if full:
            return min(full, key=lambda way: sum(abs(a - b) for a, b in zip(way, before)))
    raise ValueError("no room for a chord under the tune")


def under(harmony, at):
    """The chord of a moment."""
    return next(chord for chord in harmony if chord.start <= at < chord.end)


def below(chord, pitch):
    """Its next tone from there downwards."""
    return next(note for note in range(pitch, 0, -1) if note % 12 in chord.tones)


class Section:
    """Times within it start at 0."""

    def __init__(self, piece, name, band, following, before, dice):
        """`following` is the bass tone of the next section, `before` the voices of the last chord."""
        harmony, tune = piece.tunes[name]
        self.piece, self.band, self.dice, self.following = piece, band, dice, following
        self.harmony, self.tune = chords(harmony, piece.bar), melody(tune, piece.bar)
        self.voices, self.notes = [], []
        for chord in self.harmony:
            over = [note.pitch for note in self.tune if note.start < chord.end and chord.start < note.end]
            before = voices(chord, before, min([HIGHEST_VOICE] + [pitch - 1 for pitch in over]))
            self.voices.append(before)
        for player in PLAYERS:
            if getattr(band, player):
                getattr(self, "play_" + player)()

    def add(self, player, start, length, pitch, loud):
        loud = min(max(round(loud) + self.dice.randint(-4, 4), 1), 127)
        self.notes.append(Played(player, start, start + length, pitch, loud))

    def play_lead(self):
        for note in self.tune:
            accent = 8 if note.start % self.piece.bar == 0 else -8 if note.start % 2 else 0
            self.add("lead", note.start, note.length * 0.95, note.pitch, 96 + accent)

    def play_second(self):
        manner = self.band.second[1]
        for note in self.tune:
            chord = under(self.harmony, note.start)
            if manner == "octave":
                self.add("second", note.start, note.length * 0.95, note.pitch - 12, 84)
            elif manner == "under" and note.length > 1:
                self.add("second", note.start, note.length * 0.95, below(chord, note.pitch - 3), 80)
            elif manner == "answer" and note.length >= 4:
                self.answer(note)

    def answer(self, held):
        """Three tones that rise towards the held one while it fades."""
        pitch = held.pitch
        for at in (held.end - 1, held.end - 2, held.end - 3):
            pitch = below(under(self.harmony, at), pitch - 1)
            self.add("second", at, 0.9, pitch, 80)

    def rubs(self, pitch, start, end):
        """The tune hangs a semitone above it, before it sinks to it."""
        return any(start < note.end and note.start < end and (note.pitch - pitch) % 12 == 1 for note in self.tune)

    def play_chords(self):
        pattern = signs(self.band.chords[1], self.piece.bar)
        ends = [at for at, _, _ in pattern[1:]] + [SECTION * self.piece.bar]
        for (at, long, sign), following in zip(pattern, ends):
            chord, laid = next(pair for pair in zip(self.harmony, self.voices) if pair[0].start <= at < pair[0].end)
            root = LOWEST_VOICE + (chord.tones[0] - LOWEST_VOICE) % 12
            chosen = {"x": laid, "p": [root, root + 7]}.get(sign.lower()) or [laid[min(int(sign), len(laid) - 1)]]
            if sign.isdigit():
                rings = min(2 * long, chord.end - at)
            else:
                rings = long * 0.8 if sign.islower() else min(following, chord.end) - at - 0.1
            for i, pitch in enumerate(chosen):
                if not self.rubs(pitch, at, at + 1):
                    self.add("chords", at + 0.03 * i, rings, pitch, 76 - 6 * (at % 2))

    def play_pad(self):
        for chord, laid in zip(self.harmony, self.voices):
            for pitch in laid:
                if not self.rubs(pitch, chord.start, chord.end):
                    self.add("pad", chord.start, chord.length, pitch, 70)

    def play_bass(self):
        pattern = signs(self.band.bass[1], self.piece.bar)
        for i, chord in enumerate(self.harmony):
            following = self.harmony[i + 1].bass if i + 1 < len(self.harmony) else self.following
            mine = {at: sign for at, long, sign in pattern
                    if chord.start <= at < chord.end and (sign != ">" or at + long >= chord.end)}
            mine[chord.start] = "R"  # whatever the pattern wants: it tells the chord
            starts = sorted(mine) + [chord.end]
            for at, until in zip(starts, starts[1:]):
                self.add("bass", at, (until - at) * 0.9, self.bass_note(chord, following, mine[at]),
                         92 - 14 * (mine[at] == ">"))

    def bass_note(self, chord, following, sign):
        octave = lambda note: LOWEST_BASS + (note - LOWEST_BASS) % 12
        low = octave(chord.bass)
        if sign == ">":
            goal = octave(following)
            ways = (goal - 1, goal - 2) if low <= goal and goal > LOWEST_BASS + 1 else (goal + 1, goal + 2)
            return next(note for note in ways if note % 12 in self.piece.scale())
        if sign in "TF":
            third, fifth = chord.tones[1], chord.tones[2]
            note = octave(third if sign == "T" else fifth)
            return note if note > low or sign == "F" else note + 12
        return low + 12 * (sign == "O")

    def play_drums(self):
        first, last = [0], [SECTION - 1]
        for patterns, bars in (self.band.drums, range(SECTION)), (self.piece.start, first), (self.piece.fill, last):
            for drum, pattern in patterns.items():
                for at, _, sign in signs(pattern, self.piece.bar):
                    if at // self.piece.bar in bars:
                        self.add("drums", at, 0.5, DRUMS[drum], int(sign) * 13)


def sections(piece):
    """As they follow each other; the last one leads to the first."""
    dice, before, found = random.Random(1), [53, 57, 60, 65], []
    first_bass = [chords(piece.tunes[name][0], piece.bar)[0].bass for name, _ in piece.form]
    for i, (name, band) in enumerate(piece.form):
        found.append(Section(piece, name, band, first_bass[(i + 1) % len(first_bass)], before, dice))
        before = found[-1].voices[-1]
    return found


def swung(piece, at):
    """Where a moment lies when the second of two eighths comes late."""
    pair, within = at // 2 * 2, at % 2
    late = 1 + piece.swing
    return pair + (within * late if within < 1 else late + (within - 1) * (2 - late))


def play(piece):
    """Every note of the piece."""
    length = SECTION * piece.bar
    return [replace(note, start=swung(piece, note.start + i * length), end=swung(piece, note.end + i * length))
            for i, section in enumerate(sections(piece)) for note in section.notes]
