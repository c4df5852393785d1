"""What a listener would mind in a score, as far as a program can tell."""
from dataclasses import replace

from music import arrange
from music.instruments import BOWED, DRUMS, KETTLEDRUMS
from music.notation import SECTION, bars, chords, melody, tone

LOWEST, HIGHEST, WIDEST = 62, 84, 17  # what can be sung: d4 to c6, an octave and a half
THIRD, SIXTH = 4, 9
HELD = 3  # seconds that the music of a race goes on at least when it is won, and at most twice as long


def faults(piece):
    try:
        found = of_the_form(piece)
        for name, (harmony, tune) in piece.tunes.items():
            harmony, tune = chords(harmony, piece.bar), melody(tune, piece.bar)
            of_tune = [*of_key(piece, harmony, tune), *of_line(piece, tune), *of_harmony(piece, harmony, tune)]
            found += ["%s, bar %d: %s" % (name, at // piece.bar + 1, what) for at, what in of_tune]
        return found or of_the_bands(piece)
    except ValueError as error:  # it cannot be read
        return [str(error)]


def of_the_form(piece):
    theme, last = piece.form[0][0], piece.form[-1][0]
    found = of_a_race(piece) if piece.finish else of_a_song(piece)
    if not 2 <= len(melody(piece.tunes[theme][1], piece.bar)) / SECTION <= 5:
        found.append("a theme has two to five notes a bar")
    if any(one == two for one, two in zip(piece.form, piece.form[1:] + piece.form[:1])):
        found.append("a section is followed by itself")
    begins, ends = (chords(piece.tunes[name][0], piece.bar) for name in (theme, last))
    if (ends[-1].bass - begins[0].bass) % 12 not in (5, 7):
        found.append("the last chord doesn't lead back to the first")
    return found


def of_a_song(piece):
    """A theme that returns with variation, and another thought between."""
    found, names, (theme, first) = [], [name for name, _ in piece.form], piece.form[0]
    if piece.seconds() < piece.shortest:
        found.append("lasts %.1f s instead of %d" % (piece.seconds(), piece.shortest))
    words = {name: [[bar.split() for bar in bars(text)] for text in piece.tunes[name]] for name in names}
    alike = lambda name, part: sum(a == b for a, b in zip(words[theme][part], words[name][part]))
    if not any(2 <= alike(name, 1) < SECTION for name in names):
        found.append("the theme never returns with variation")
    if not any(alike(name, 0) <= 3 and alike(name, 1) <= 1 and band.lead != first.lead for name, band in piece.form):
        found.append("no section has other chords, another tune and another instrument")
    return found


def of_a_race(piece):
    """Every four bars it climbs higher, and never rests, until its highest note tells that the race is won."""
    found, section = [], SECTION * piece.bar
    tune = [replace(note, start=note.start + i * section)
            for i, (name, _) in enumerate(piece.form) for note in melody(piece.tunes[name][1], piece.bar)]
    won = max(tune, key=lambda note: note.pitch)  # the first of several
    seconds = won.start * 30 / piece.beats
    if abs(seconds - piece.finish) > 0.05:
        found.append("the highest note comes after %.2f s, the finish after %.2f" % (seconds, piece.finish))
    running = [note for note in tune if note.start <= won.start]
    tops = {}  # of every four bars
    for note in running:
        four = note.start // (section // 2)
        tops[four] = max(tops.get(four, 0), note.pitch)
    if any(two <= one for one, two in zip(tops.values(), list(tops.values())[1:])):
        found.append("the tune doesn't climb with every four bars")
    if any(one.end < two.start for one, two in zip(running, running[1:])):
        found.append("the tune rests while they run")
    if any(note.length >= piece.bar and note.pitch % 12 == tone(piece.key[0]) for note in running[:-1]):
        found.append("the tune comes home while they run")
    if not HELD <= piece.seconds() - piece.finish <= 2 * HELD:
        found.append("ends %.1f s after the race" % (piece.seconds() - piece.finish))
    return found


def of_key(piece, harmony, tune):
    leading = piece.leading_note()
    over_dominant = lambda chord: leading is not None and chord.tones[0] == (tone(piece.key[0]) + 7) % 12
    allowed = lambda chord: piece.scale() | ({leading} if over_dominant(chord) else set())
    for chord in harmony:
        if not set(chord.tones) <= allowed(chord):
            yield chord.start, "a chord outside the key"
    for note in tune:
        if note.pitch % 12 not in allowed(arrange.under(harmony, note.start)):
            yield note.start, "a note outside the key"


def of_line(piece, tune):
    """Can it be sung?"""
    pitches = [note.pitch for note in tune]
    if max(pitches) - min(pitches) > WIDEST or min(pitches) < LOWEST or max(pitches) > HIGHEST:
        yield 0, "the tune leaves what can be sung"
    moves = [abs(two - one) for one, two in zip(pitches, pitches[1:])]
    for note, move in zip(tune[1:], moves):
        if move > SIXTH:
            yield note.start, "a leap of more than a sixth"
    if sum(move <= THIRD for move in moves) < 0.65 * len(moves):
        yield 0, "too many leaps: two of three moves are steps or thirds"
    for half in 0, SECTION // 2 * piece.bar:
        if not any(note.length >= 4 for note in tune if half <= note.start < half + SECTION // 2 * piece.bar):
            yield half, "no long note to breathe on in four bars"
    for one, two in zip(tune, tune[1:] + [None]):
        until = two.start if two else SECTION * piece.bar
        if until - one.end > 1.5 * piece.bar:
            yield one.end, "the tune is silent for more than a bar"


def of_harmony(piece, harmony, tune):
    """Do tune and chords fit?"""
    for note, later in zip(tune, tune[1:] + tune[:1]):
        steps = note.length <= 3 and 0 < abs(later.pitch - note.pitch) <= 2 and \
            later.pitch % 12 in arrange.under(harmony, later.start).tones
        heard = note.start % piece.pulse == 0 or note.length > 2
        if heard and note.pitch % 12 not in arrange.under(harmony, note.start).tones and not steps:
            yield note.start, "a dissonance on the beat, or a long one, that no step resolves"
    for one, two in zip(harmony, harmony[1:]):
        above = [next((n.pitch for n in tune if n.start <= chord.start < n.end), None) for chord in (one, two)]
        if None not in above and above[0] != above[1] and one.bass != two.bass and \
                (above[0] - one.bass) % 12 == (above[1] - two.bass) % 12 in (0, 7):
            yield two.start, "tune and bass run in parallel octaves or fifths"


def of_the_bands(piece):
    """Does everybody play where he is heard?"""
    found = []
    struck = {*piece.start, *piece.fill}.union(*(band.drums for _, band in piece.form))
    if piece.kit == "orchestra" and any(DRUMS[drum] in KETTLEDRUMS for drum in struck):
        found.append("kettledrums with a pitch of their own")
    for (name, band), section in zip(piece.form, arrange.sections(piece)):
        for player in arrange.PLAYERS:
            notes = [note for note in section.notes if note.player == player]
            if getattr(band, player) and not notes:
                found.append("%s: %s has nothing to play" % (name, player))
            if player == "bass" and min(note.pitch for note in notes) < arrange.LOWEST_BASS:
                found.append("%s: the bass lies deeper than small loudspeakers play" % name)
        lengths = [note.length * 30 / piece.beats for note in section.tune]
        if band.lead in BOWED and sum(length < 0.3 for length in lengths) > len(lengths) / 2:
            found.append("%s: the tune is too quick for a %s" % (name, band.lead))
        for bar in range(SECTION):
            playing = {note.player for note in section.notes
                       if note.start < (bar + 1) * piece.bar and bar * piece.bar < note.end}
            if len(playing - {"drums"}) < 2:
                found.append("%s, bar %d is all but empty" % (name, bar + 1))
    return found
