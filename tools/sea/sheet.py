"""Pictures, and sheets of many: a PNG beside the property list that tells where each lies."""
import os
import subprocess

import cairo
import numpy

from sea.pen import Pen

PACK = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "pack")


def picture(width, height, draw, density=1):
    """What draw(pen) puts on an area of this size, drawn `density` times as large."""
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, round(width * density), round(height * density))
    pen = Pen(surface)
    pen.scale(density, density)
    draw(pen)
    return surface


def opacity(surface):
    """Of each pixel, row by row."""
    surface.flush()
    shape = surface.get_height(), surface.get_stride() // 4, 4
    return numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(shape)[:, :surface.get_width(), 3]


def seen(surface):
    """Left, top, width and height of what is not clear; of a clear picture all."""
    rows, columns = numpy.nonzero(opacity(surface) > 2)
    if not len(rows):
        return 0, 0, surface.get_width(), surface.get_height()
    return columns.min(), rows.min(), columns.max() - columns.min() + 1, rows.max() - rows.min() + 1


def save(surface, name, all_colors=False):
    """With few colours, unless told otherwise: what is stretched shows each grain."""
    path = os.path.join(PACK, name)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    surface.write_to_png(path)
    if all_colors:
        return
    subprocess.run(["pngquant", "--force", "--skip-if-larger", "--strip", "--speed", "1", "--output", path, path],
                   check=False)  # answers with an error when there is nothing to save


class Sheet:
    WIDTH = 2048
    GAP = 2

    def __init__(self, name, all_colors=False):
        self.name = name  # folder and name, without ending
        self.all_colors = all_colors
        self.frames = {}

    def add(self, name, width, height, draw, density=1):
        self.frames[name + ".png"] = picture(width, height, draw, density)

    def again(self, name, other):
        """The same picture by another name."""
        self.frames[name + ".png"] = self.frames[other + ".png"]

    def places(self, areas):
        """Rows of pictures, the tallest first."""
        x = y = row = right = 0
        places = {}
        for name, (_, _, width, height) in sorted(areas.items(), key=lambda entry: (-entry[1][3], entry[0])):
            if x + width > self.WIDTH:
                x, y, row = 0, y + row + self.GAP, 0
            places[name] = (x, y)
            row = max(row, height)
            x += width + self.GAP
            right = max(right, x - self.GAP)
        return places, right, y + row

    def save(self):
        """Clear edges are left out, and what has several names lies there once."""
        first = {id(frame): name for name, frame in reversed(self.frames.items())}
        areas = {name: seen(self.frames[name]) for name in self.frames if first[id(self.frames[name])] == name}
        places, width, height = self.places(areas)
        whole = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
        pen = cairo.Context(whole)
        entries = []
        for name, frame in sorted(self.frames.items()):
            (x, y), (left, top, wide, high) = places[first[id(frame)]], areas[first[id(frame)]]
            if name in areas:
                pen.set_source_surface(frame, x - left, y - top)
                pen.rectangle(x, y, wide, high)
                pen.fill()
            full = frame.get_width(), frame.get_height()
            offset = left + wide / 2 - full[0] / 2, full[1] / 2 - top - high / 2
            entries.append(ENTRY % (name, x, y, wide, high, *offset, *full))
        save(whole, self.name + ".png", self.all_colors)
        with open(os.path.join(PACK, self.name + ".plist"), "w") as out:
            out.write(PLIST % ("\n".join(entries), os.path.basename(self.name)))


class Page(Sheet):
    """A sheet whose pictures are functions that draw around the middle:

    @page.still(NAME, WIDTH, HEIGHT)
    def draw(pen): ...

    @page.film(PATTERN, COUNT, WIDTH, HEIGHT)
    def draw(pen, part): ...     the part of the time that has passed
    """

    def middle(self, name, width, height, draw, density=1):
        self.add(name, width, height, lambda pen: (pen.translate(width / 2, height / 2), draw(pen)), density)

    def still(self, name, width, height=None):
        def keep(draw):
            self.middle(name, width, height or width, draw)
            return draw
        return keep

    def film(self, pattern, count, width, height=None, loops=False):
        def keep(draw):
            for i in range(count):
                part = i / count if loops else (i + .5) / count
                self.middle(pattern % i, width, height or width, lambda pen: draw(pen, part))
            return draw
        return keep


ENTRY = """    <key>%s</key><dict><key>frame</key><string>{{%d,%d},{%d,%d}}</string>
      <key>offset</key><string>{%g,%g}</string><key>sourceSize</key><string>{%d,%d}</string></dict>"""
PLIST = """<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0">
  <dict>
    <key>frames</key><dict>
%s
    </dict>
    <key>metadata</key>
    <dict><key>format</key><integer>2</integer><key>textureFileName</key><string>%s.png</string></dict>
  </dict>
</plist>
"""
