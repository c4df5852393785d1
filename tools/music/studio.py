"""Plays a piece on sampled instruments, mixes it by measuring each player, writes it as a loop without a seam."""
import io
import os
import struct
import subprocess
import tempfile
import wave

import numpy

from music import arrange
from music.instruments import INSTRUMENTS, KITS
from music.notation import SECTION

FONT = os.environ.get("SOUNDFONT", "/usr/share/sounds/sf2/FluidR3_GM.sf2")
RATE = 44100  # the game's own: converted while it plays, music is rough in its high tones
LOUDNESS = -23  # LUFS
MIX = {"lead": 0, "bass": -5, "chords": -7, "second": -8, "drums": -10, "pad": -11}  # dB against the tune
ROOM = {"lead": 50, "second": 60, "chords": 45, "pad": 70, "bass": 12, "drums": 30}  # how much of it is heard
SILENT = -60  # LUFS
DRUM_CHANNEL = 9


def instrument(piece, band, player):
    if player == "drums":
        return KITS[piece.kit]
    part = getattr(band, player)
    return INSTRUMENTS[part if isinstance(part, str) else part[0]]


def midi(piece, notes, player):
    """One track, 480 ticks a quarter. Ahead of the piece comes its last section, which rings on into the first."""
    ahead, length = SECTION * piece.bar, piece.eighths()
    channel = DRUM_CHANNEL if player == "drums" else 0
    tick = lambda eighth: round(eighth * 240)
    events = [(0, 0, bytes([0xff, 0x51, 3]) + struct.pack(">I", round(6e7 / piece.beats))[1:]),
              (0, 1, bytes([0xb0 + channel, 91, ROOM[player]]))]
    for i, (_, band) in enumerate(piece.form[-1:] + piece.form):
        if getattr(band, player):
            events.append((tick(i * ahead), 2, bytes([0xc0 + channel, instrument(piece, band, player)])))
    for shift in (ahead - length, ahead):
        for note in notes:
            if note.player == player and note.start + shift >= 0:
                events += [(tick(note.start + shift), 3, bytes([0x90 + channel, note.pitch, note.loud])),
                           (tick(note.end + shift) - 1, 1, bytes([0x80 + channel, note.pitch, 0]))]
    track, now = b"", 0
    for at, _, event in sorted(events, key=lambda event: event[:2]):
        wait, now = at - now, at
        track += bytes([wait >> shift & 127 | 128 for shift in (21, 14, 7) if wait >> shift] + [wait & 127]) + event
    track += b"\x87\x40\xff\x2f\0"  # two quarters later the last tones have faded
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, 480) + b"MTrk" + struct.pack(">I", len(track)) + track


def loop(piece, notes, player):
    """One player alone, as a loop."""
    with tempfile.TemporaryDirectory() as folder:
        score, sound = os.path.join(folder, "score.mid"), os.path.join(folder, "sound.raw")
        with open(score, "wb") as out:
            out.write(midi(piece, notes, player))
        subprocess.run(["fluidsynth", "-ni", "-q", "-o", "synth.dynamic-sample-loading=1",
                        "-o", "synth.default-soundfont=",  # rather silence than another font
                        "-r", str(RATE), "-g0.5", "-C0", "-R1", "-Os16", "-Traw", "-F", sound, FONT, score],
                       check=True, stdout=subprocess.DEVNULL)
        heard = numpy.fromfile(sound, "<i2").reshape(-1, 2).mean(1) / 32768
    length, start = (round(eighths * 30 / piece.beats * RATE) for eighths in (piece.eighths(), SECTION * piece.bar))
    heard = numpy.pad(heard, (0, max(start + length - len(heard), 0)))
    # Its end is led over into what came before its start.
    found, blend = heard[start:start + length].copy(), RATE // 50
    way = numpy.linspace(0, 1, blend)
    found[-blend:] = found[-blend:] * (1 - way) + heard[start - blend:start] * way
    return found


def filtered(sound):
    """As the ear weighs it (ITU-R BS.1770): high tones a little more, the lowest hardly."""
    turn = numpy.exp(-2j * numpy.pi * numpy.fft.rfftfreq(len(sound)))
    heard = numpy.fft.rfft(sound)
    for pitch, q, high, band, low in (1681.97, 0.70718, 1.58489, 1.25872, 1), (38.135, 0.50033, 1, 0, 0):
        k = numpy.tan(numpy.pi * pitch / RATE)
        heard *= (high + band * k / q + low * k * k) + 2 * (low * k * k - high) * turn + \
            (high - band * k / q + low * k * k) * turn ** 2
        heard /= (1 + k / q + k * k) + 2 * (k * k - 1) * turn + (1 - k / q + k * k) * turn ** 2
    return numpy.fft.irfft(heard, len(sound))


def loudness(sound):
    """In LUFS: blocks of 0.4 s that overlap by three quarters; those much softer than the rest don't count."""
    step = RATE // 10
    quarters = (filtered(sound) ** 2)[:len(sound) // step * step].reshape(-1, step).mean(1)
    blocks = numpy.convolve(quarters, numpy.ones(4) / 4, "valid") + 1e-12
    return -0.691 + 10 * numpy.log10(blocks[blocks > blocks.mean() / 10].mean())


def mix(piece):
    """Sets everybody as loud in each section as MIX wants him there."""
    notes, count, whole = arrange.play(piece), len(piece.form), 0
    for player in arrange.PLAYERS:
        plays = [bool(getattr(band, player)) for _, band in piece.form]
        if not any(plays):
            continue
        sound = loop(piece, notes, player)
        loud = [loudness(part) for part in numpy.array_split(sound, count)]
        assert all(level > SILENT for level, is_on in zip(loud, plays) if is_on), player + " plays without a sound"
        gains = [0.0] * count
        for i in [*range(count)] * 2:  # who pauses rings on as loud as he was
            gains[i] = 10 ** ((MIX[player] - loud[i]) / 20) if plays[i] else gains[i - 1]
        part, turn = len(sound) / count, RATE / 40
        edges = [edge for i in range(count) for edge in (i * part + turn, (i + 1) * part - turn)]
        whole += sound * numpy.interp(numpy.arange(len(sound)), edges, numpy.repeat(gains, 2), period=len(sound))
    return whole * 10 ** ((LOUDNESS - loudness(whole)) / 20)


def with_soft_seam(sound):
    """It lies just ahead of the first beat and fades out and in, for lame takes silence for what is around a file."""
    fade = numpy.linspace(0, 1, RATE // 500)
    sound = numpy.roll(sound, RATE // 100)
    sound[:len(fade)] *= fade
    sound[-len(fade):] *= fade[::-1]
    return sound


def write(sound, path):
    if path.endswith(".mp3"):
        sound = with_soft_seam(sound)
    with io.BytesIO() as file:
        with wave.open(file, "wb") as out:
            out.setnchannels(1)
            out.setsampwidth(2)
            out.setframerate(RATE)
            out.writeframes((numpy.clip(sound, -1, 1) * 32767).astype("<i2").tobytes())
        samples = file.getvalue()
    encoder = ["lame", "--quiet", "-V6", "-", path] if path.endswith(".mp3") else \
        ["oggenc", "-Q", "-q1", "--serial", "1", "-", "-o", path]
    subprocess.run(encoder, input=samples, check=True)


def read(path):
    """As the game hears it."""
    decoder = ["lame", "--quiet", "--decode", "-t", path, "-"] if path.endswith(".mp3") else \
        ["oggdec", "-Q", "-R", "-b", "16", "-e", "0", "-s", "1", "-o", "-", path]
    return numpy.frombuffer(subprocess.run(decoder, check=True, capture_output=True).stdout, "<i2") / 32768


def drowned(piece, sound):
    """Sections whose tune is lost: while it sounds, other tones around it are louder."""
    heard = [[] for _ in piece.form]
    for note in arrange.play(piece):
        if note.player != "lead":
            continue
        start, end = (round(at * 30 / piece.beats * RATE) for at in (note.start, note.end))
        part = sound[start:min(end, start + RATE // 3)]
        tones = abs(numpy.fft.rfft(part * numpy.hanning(len(part)), RATE))  # by hertz
        loud = {}
        for pitch in range(60, 86):
            hertz = 440 * 2 ** ((pitch - 69) / 12)
            loud[pitch] = sum(tones[round(k * hertz) - 3:round(k * hertz) + 4].max() / k ** 0.5 for k in (1, 2, 3))
        louder = sum(other > loud[note.pitch] and (pitch - note.pitch) % 12 != 0 for pitch, other in loud.items())
        heard[int(note.start // (SECTION * piece.bar))].append(louder <= 1)
    return [name for (name, _), notes in zip(piece.form, heard) if sum(notes) < 0.75 * len(notes)]


def faults(piece, path):
    """What a listener would mind in the written file."""
    sound, found = read(path), []
    if abs(len(sound) / RATE - piece.seconds()) > 0.001:
        found.append("lasts %.3f s instead of %.3f" % (len(sound) / RATE, piece.seconds()))
    if abs(loudness(sound) - LOUDNESS) > 0.3:
        found.append("%.1f LUFS" % loudness(sound))
    if abs(sound).max() > 0.95:
        found.append("clips")
    found += ["%s: the tune is drowned" % name for name in drowned(piece, sound)]
    heard = filtered(sound) ** 2
    bars = [bar.mean() for bar in numpy.array_split(heard, len(piece.form) * SECTION)]
    found += ["bar %d is all but silent" % (i + 1) for i, loud in enumerate(bars) if loud < heard.mean() / 20]
    # A click is what jumps more than the music does where other bars begin, a gap is softer than there.
    begins = numpy.linspace(0, len(sound), len(bars), endpoint=False).round().astype(int)
    around = [numpy.take(sound, range(at - RATE // 100, at + RATE // 100), mode="wrap") for at in begins]
    jumps = [abs(numpy.diff(part, 3)[RATE // 100 - 32:RATE // 100 + 32]).max() for part in around]
    if jumps[0] > 1.2 * max(jumps[1:]):
        found.append("the seam clicks")
    softness = [(part ** 2).mean() for part in around]
    if softness[0] < 0.5 * min(softness[1:]):
        found.append("the seam gapes")
    return found
