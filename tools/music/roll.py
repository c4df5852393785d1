"""Draws a piece, so that arches, gaps and layers can be seen: time runs to the right, a row for each section."""
from PIL import Image, ImageDraw

from music import arrange
from music.notation import SECTION

COLORS = {"lead": "#d02020", "second": "#e89020", "chords": "#3070d0", "pad": "#c8d8f0", "bass": "#208040",
          "drums": "#888888"}
LOWEST, HIGHEST, HEIGHT, DRUMS = 34, 86, 5, 30


def draw(piece, path):
    row, wide = (HIGHEST - LOWEST) * HEIGHT + DRUMS + 16, 1536 / (SECTION * piece.bar)
    picture = Image.new("RGB", (1536, row * len(piece.form)), "white")
    pen = ImageDraw.Draw(picture)
    for i, ((name, _), section) in enumerate(zip(piece.form, arrange.sections(piece))):
        floor = (i + 1) * row - DRUMS - 8
        for bar in range(SECTION):
            pen.line([(bar * piece.bar * wide, i * row), (bar * piece.bar * wide, (i + 1) * row - 8)], "#bbbbbb")
        for note in sorted(section.notes, key=lambda note: -arrange.PLAYERS.index(note.player)):
            top = floor + 4 + note.pitch % 6 * 4 if note.player == "drums" else floor - (note.pitch - LOWEST) * HEIGHT
            pen.rectangle([note.start * wide, top, note.end * wide - 2, top + 3], COLORS[note.player])
        pen.text((4, i * row + 2), name, "black")
    picture.save(path)
