"""What a view into the water is painted with: light, land, what grows there, who swims by, and a frame around it."""
import math
import random

import cairo
import numpy
from PIL import Image, ImageFilter

from sea.pen import darker, down, lighter, mix, round_about, smooth
from sea.sheet import picture
from sea.species import KINDS

WIDTH, HEIGHT = 300, 270  # of a card in the hall; others are as wide
FINE = 1.5
RIM = 6
BAND = 50  # the dark one behind the title
LOOKS = {kind.name: kind.look for kind in KINDS}


def blurred(pen, width, radius, draw, operator=cairo.OPERATOR_OVER, height=HEIGHT):
    """What draw(pen) puts on an area of this size, out of focus."""
    surface = picture(width, height, draw, FINE)
    surface.flush()
    size = surface.get_width(), surface.get_height()
    soft = Image.frombuffer("RGBA", size, bytes(surface.get_data()), "raw", "RGBA", surface.get_stride(), 1)
    data = bytearray(numpy.asarray(soft.filter(ImageFilter.GaussianBlur(radius * FINE))).tobytes())
    pen.save()
    pen.scale(1 / FINE, 1 / FINE)
    pen.set_source_surface(cairo.ImageSurface.create_for_data(data, cairo.FORMAT_ARGB32, *size))
    pen.set_operator(operator)
    pen.paint()
    pen.restore()


def rays(pen, x, color, alpha, seed, spread=1.0, reach=HEIGHT, width=WIDTH):
    """Light that falls from above, from about x."""
    dice = random.Random(seed)

    def draw(pen):
        for i in range(7):
            top = x + (i - 3) * 17 * spread + dice.uniform(-5, 5)
            foot = x + (i - 3) * 62 * spread - 46 + dice.uniform(-14, 14)
            wide = dice.uniform(5, 13)
            pen.shape([(top - wide, -6), (top + wide, -6), (foot + wide * 3, reach), (foot - wide * 3, reach)])
            pen.paint_in(down(0, reach, (0, color, alpha * dice.uniform(.6, 1)), (.55, color, alpha * .4),
                              (1, color, 0)))
            pen.new_path()
    blurred(pen, width, 3.5, draw, cairo.OPERATOR_ADD, reach)


def ground(pen, points, top, bottom, rim=None, height=HEIGHT, width=WIDTH):
    """Land from a line of points down to the lower edge."""
    pen.soft(points, closed=False)
    pen.line_to(width + 20, height + 20)
    pen.line_to(-20, height + 20)
    pen.close_path()
    pen.paint_in(down(min(y for _, y in points), height, (0, top), (1, bottom)))
    pen.new_path()
    if rim:
        pen.line(points, rim, 2.5, .7)


def rock(pen, x, y, width, height, color, seed):
    """It stands on y; the light comes from above."""
    dice = random.Random(seed)
    points = [(x - width / 2, y + 6)]
    points += [(x + width * (i / 6 - .5), y - height * math.sin(math.pi * i / 6) ** .7 * dice.uniform(.75, 1.05))
               for i in range(1, 6)]
    points.append((x + width / 2, y + 6))
    pen.soft(points)
    pen.paint_in(down(y - height, y, (0, lighter(color, .32)), (.35, color), (1, darker(color, .5))))
    pen.new_path()
    for i in 2, 3, 4:
        a, b = points[i], (points[i][0] + dice.uniform(-8, 8), points[i][1] + height * dice.uniform(.3, .6))
        pen.line([a, ((a[0] + b[0]) / 2 + 3, (a[1] + b[1]) / 2), b], darker(color, .45), 1.6, .5)


def rocks(pen, color, *places):
    for x, y, width, height in places:
        rock(pen, x, y, width, height, color, x)


def branches(pen, x, y, height, color, seed, lean=0.0):
    """A coral like a small tree."""
    dice = random.Random(seed)
    twigs = []

    def grow(x, y, way, length, width):
        end = x + length * math.sin(way), y - length * math.cos(way)
        bend = (x + end[0]) / 2 + dice.uniform(-2, 2), (y + end[1]) / 2
        twigs.append(([(x, y), bend, end], width))
        if length > height * .13:
            for side in (-1, 1):
                grow(*end, way + side * dice.uniform(.28, .62), length * dice.uniform(.62, .8), width * .74)
    grow(x, y, lean, height * .36, height * .13)
    for ink, more, shift in (darker(color, .5), 3, 0), (color, 0, 0), (lighter(color, .45), None, -1):
        for line, width in twigs:
            if more is None:
                pen.line([(a + shift * width * .22, b) for a, b in line], ink, width * .28, .8)
            else:
                pen.line(line, ink, width + more)


def fan(pen, x, y, size, color, seed):
    """A coral like an open hand."""
    dice = random.Random(seed)
    edge = [(x + size * math.sin(way) * dice.uniform(.92, 1.05), y - size * math.cos(way) * dice.uniform(.92, 1.05))
            for way in [(i - 5) * .26 for i in range(11)]]
    pen.soft([(x, y)] + edge)
    pen.paint_in(round_about(x, y, size, (0, darker(color, .4)), (1, lighter(color, .1))))
    pen.outline(darker(color, .5), 1.8)
    pen.new_path()
    for end in edge:
        pen.line([(x, y), ((x + end[0]) / 2 + 2, (y + end[1]) / 2), end], lighter(color, .4), 1.4, .75)


def tubes(pen, x, y, size, color, seed):
    """Sponges like organ pipes."""
    dice = random.Random(seed)
    for i in 0, 3, 1, 2:
        left, high, wide = x + (i - 1.5) * size * .3, size * dice.uniform(.55, 1), size * .17
        pen.shape([(left - wide * .75, y), (left - wide, y - high), (left + wide, y - high), (left + wide * .75, y)])
        pen.paint_in(down(y - high, y, (0, lighter(color, .25)), (1, darker(color, .35))))
        pen.outline(darker(color, .5), 1.6)
        pen.ellipse(left, y - high, wide, wide * .42)
        pen.paint_in(darker(color, .55))
        pen.outline(lighter(color, .45), 1.8)
        pen.new_path()


def grass(pen, x, y, height, color, seed, count=5):
    dice = random.Random(seed)
    for _ in range(count):
        foot, high = x + dice.uniform(-height * .22, height * .22), height * dice.uniform(.6, 1)
        sway = dice.uniform(-9, 9)
        pen.soft([(foot - 3.5, y), (foot - 4 + sway, y - high * .5), (foot - sway * .5, y - high),
                  (foot + 4 + sway, y - high * .5), (foot + 3.5, y)])
        pen.paint_in(down(y - high, y, (0, lighter(color, .3)), (1, darker(color, .4))))
        pen.new_path()


def tentacle(pen, points, color, root, tip, end=None):
    """Wide at its root, with an edge like that of the creatures; `end` is the colour of its tip."""
    line = smooth(points, closed=False, steps=8)
    for is_edge in True, False:
        for i, (a, b) in enumerate(zip(line, line[1:])):
            part = i / len(line)
            ink = mix(color, end or color, part)
            pen.new_path()
            pen.move_to(*a)
            pen.line_to(*b)
            pen.outline(darker(ink, .5) if is_edge else ink, root + (tip - root) * part + 3.4 * is_edge)
    pen.new_path()
    return line


def kelp(pen, x, y, height, color, seed):
    """A long stem with leaves."""
    dice = random.Random(seed)
    sway = dice.uniform(8, 14) * dice.choice((-1, 1))
    stem = [(x + sway * math.sin(i / 5 + seed), y - height * i / 24) for i in range(25)]
    pen.line(stem, darker(color, .35), 3)
    for i, (a, b) in enumerate(stem[1:], 1):
        for side in (-1, 1):
            reach = 24 * (1.1 - i / 25) + 6
            tip = a + side * reach, b - reach * .55 + dice.uniform(-4, 4)
            pen.soft([(a, b), ((a + tip[0]) / 2, b - reach * .55), tip, ((a + tip[0]) / 2 + side * 3, b - reach * .1)])
            pen.paint_in(down(b - reach * .6, b, (0, lighter(color, .3)), (1, darker(color, .2))))
            pen.outline(darker(color, .45), .8, .6)
            pen.new_path()


def anemone(pen, x, y, size, colors, seed, count):
    """It stands on y; the arms at its sides lie behind those in the middle."""
    dice = random.Random(seed)
    for i in sorted(range(count), key=lambda i: -abs(i - count / 2 + dice.uniform(-2, 2))):
        lean = (i / (count - 1) - .5) * 2.5
        reach = size * dice.uniform(.74, 1.02) * (1 - .2 * abs(lean))
        foot = x + lean * size * .26, y
        end = x + math.sin(lean) * reach + lean * size * .3, y - math.cos(lean * .92) * reach
        bend = dice.uniform(-.16, .16) * size
        way = [(foot[0] + (end[0] - foot[0]) * part + bend * math.sin(part * 2 * math.pi) * .5,
                foot[1] + (end[1] - foot[1]) * part ** .9) for part in (0, .3, .6, 1)]
        line = tentacle(pen, way, colors[0], size * .11, size * .075, colors[1])
        pen.line([(a - size * .014, b) for a, b in line[6:-3:4]], "ffffff", size * .016, .5)
        pen.dot(*end, size * .062, darker(colors[1], .5))
        pen.dot(*end, size * .05, round_about(end[0] - 1.5, end[1] - 1.5, size * .06, (0, "ffffff"), (1, colors[2])))


def crystals(pen, x, y, size, color):
    """Three, which shine."""
    pen.glow(x, y - size * .5, size * 1.3, color, .5)
    for lean, part in (-.5, .7), (.5, .75), (0, 1):
        tip = x + lean * size * .9, y - size * part
        pen.shape([(x + lean * 8 - 5, y + 4), (tip[0] - 3, tip[1] + 7), tip, (tip[0] + 4, tip[1] + 8),
                   (x + lean * 8 + 5, y + 4)])
        pen.paint_in(down(y - size, y, (0, lighter(color, .6)), (1, darker(color, .35))))
        pen.outline(darker(color, .6), 1.1, .8)
        pen.new_path()


def bubbles(pen, x, y, count, seed):
    dice = random.Random(seed)
    for i in range(count):
        size = dice.uniform(1.5, 4.5)
        a, b = x + dice.uniform(-9, 9), y - i * dice.uniform(10, 15)
        pen.dot(a, b, size, "ffffff", .16)
        pen.ellipse(a, b, size)
        pen.outline("ffffff", 1, .65)
        pen.new_path()
        pen.dot(a - size * .3, b - size * .35, size * .25, "ffffff", .9)


def swims(pen, name, x, y, length, beat=.2, haze=None, part=0.0, right=False):
    """A fish of the rooms, paler with distance."""
    def draw(pen):
        pen.translate(x, y)
        look = LOOKS[name]
        size = length / (getattr(look, "length", None) or look.size)
        pen.scale(-size if right else size, size)
        look.draw(pen, beat)
    pen.push_group()
    pen.save()
    draw(pen)
    pen.restore()
    if haze:
        pen.set_operator(cairo.OPERATOR_ATOP)
        pen.set_source_rgba(*(int(haze[i:i + 2], 16) / 255 for i in (0, 2, 4)), part)
        pen.paint()
        pen.set_operator(cairo.OPERATOR_OVER)
    pen.pop_group_to_source()
    pen.paint()


def coin(pen, x, y, size, turn=1.0):
    pen.ellipse(x, y, size * turn, size)
    pen.paint_in(down(y - size, y + size, (0, "fff2a8"), (.5, "ffc83a"), (1, "d8860c")))
    pen.outline("7a4206", 1.4)
    pen.ellipse(x, y, size * .62 * turn, size * .62)
    pen.outline("b8700a", 1.2, .8)
    pen.new_path()


def water(pen, *stops, height=HEIGHT, width=WIDTH):
    pen.rectangle(0, 0, width, height)
    pen.paint_in(down(BAND, height, *stops))
    pen.new_path()


def card(pen, draw, height=HEIGHT, foot=0):
    """What draw(pen) shows, behind a golden frame and, above, a dark band; another below, if it has a height."""
    view = height - foot
    pen.box(RIM / 2, RIM / 2, WIDTH - RIM, height - RIM, 17)
    pen.save()
    pen.clip()
    draw(pen)
    pen.save()
    pen.scale(1, view / HEIGHT)
    pen.rectangle(0, 0, WIDTH, HEIGHT)
    pen.paint_in(round_about(WIDTH / 2, HEIGHT * .48, WIDTH * .66, (0, "03101e", 0), (.62, "03101e", 0),
                             (1, "03101e", .55)))
    pen.restore()
    pen.new_path()
    pen.rectangle(0, 0, WIDTH, BAND)
    pen.paint_in(down(0, BAND, (0, "051626", .96), (1, "0b2b47", .88)))
    pen.new_path()
    pen.rectangle(0, BAND, WIDTH, 12)
    pen.paint_in(down(BAND, BAND + 12, (0, "03101e", .45), (1, "03101e", 0)))
    pen.new_path()
    if foot:
        pen.rectangle(0, view, WIDTH, foot)
        pen.paint_in(down(view, height, (0, "0b2b47", .92), (1, "051626", .97)))
        pen.new_path()
    for y in (BAND, view) if foot else (BAND,):
        pen.rectangle(0, y - 1, WIDTH, 2)
        pen.paint_in("ffd97a", .9)
        pen.new_path()
    pen.restore()
    pen.new_path()
    for width, color in ((RIM, "5a3208"), (RIM - 1.6, down(0, height, (0, "fff3c0"), (.3, "f2bf4a"),
                                                          (.7, "c98a1e"), (1, "ffdf8a")))):
        pen.box(RIM / 2, RIM / 2, WIDTH - RIM, height - RIM, 17)
        pen.outline(color, width)
        pen.new_path()
