"""The banker of bull poker: a bull in shirt and waistcoat, who sits behind the table."""
import random

from sea import lights
from sea.pen import down, lighter, round_about

INK = "2a1408"
COAT, LIGHT, DEEP = "9a5226", "c67a3e", "6e3414"
CURLS = (-13, -38, 9), (13, -38, 9), (0, -42, 11), (-7, -31, 8), (7, -31, 8), (0, -27, 7)


def inked(pen, color, width=2.6):
    pen.paint_in(color)
    pen.outline(INK, width)
    pen.new_path()


def both(pen, draw):
    """The same on either side."""
    for side in (-1, 1):
        pen.save()
        pen.scale(side, 1)
        draw(pen)
        pen.restore()


def horn(pen):
    pen.soft([(20, -34), (44, -38), (62, -50), (66, -74), (78, -54), (70, -30), (46, -20), (24, -18)])
    inked(pen, down(-74, -18, (0, "b08a5a"), (.35, "fff0d0"), (1, "e8cfa0")))
    for x, y in ((33, -36), (43, -37)):
        pen.line([(x, y), (x + 3, y + 8), (x + 2, y + 14)], "b8935e", 1.6, .8)


def ear(pen):
    pen.soft([(26, -16), (44, -22), (62, -12), (54, 0), (36, 2)])
    inked(pen, COAT)
    pen.soft([(34, -13), (46, -16), (55, -10), (48, -4), (38, -4)])
    pen.paint_in("e8a088")
    pen.new_path()


def head(pen):
    """Around its middle, without its eyes."""
    both(pen, horn)
    both(pen, ear)
    pen.soft([(0, -42), (26, -36), (36, -16), (32, 8), (30, 30), (20, 44), (-20, 44), (-30, 30), (-32, 8), (-36, -16),
              (-26, -36)])
    inked(pen, down(-44, 40, (0, LIGHT), (.6, COAT), (1, DEEP)))
    pen.soft([(0, -8), (9, 6), (13, 22), (-13, 22), (-9, 6)])  # the light ridge of his nose
    pen.paint_in(lighter(LIGHT, .25), .6)
    pen.new_path()
    pen.soft([(0, 12), (24, 15), (34, 28), (28, 43), (0, 50), (-28, 43), (-34, 28), (-24, 15)])
    inked(pen, down(12, 50, (0, "ffdcb8"), (1, "e8a878")))
    both(pen, lambda pen: (pen.ellipse(12, 24, 5, 3.6, -24), pen.paint_in("5a2410"), pen.new_path()))
    pen.line([(-15, 37), (-6, 41), (0, 39), (6, 41), (15, 37)], INK, 2.4)
    pen.ellipse(0, 35, 7, 7.4)  # the ring
    pen.outline(INK, 5.4)
    pen.outline("ffcc3a", 3)
    pen.new_path()
    pen.box(-9, 24, 18, 7, 3)
    pen.paint_in("ffd4ac")
    pen.new_path()
    for x, y, size in CURLS:
        pen.dot(x, y, size + 1.3, INK)
    for x, y, size in CURLS:
        pen.dot(x, y, size - .6, "4a2410")
        pen.line([(x - size * .4, y + 1), (x, y - size * .45), (x + size * .4, y)], "8a4a24", 1.6)


def eyes(pen):
    for side in (-1, 1):
        pen.ellipse(side * 15, -6, 8, 9)
        inked(pen, "ffffff", 2)
        pen.dot(side * 15, -4.4, 4.6, INK)
        pen.dot(side * 15 - 1.4, -6.4, 1.6, "ffffff")
        pen.line([(side * 7, -18), (side * 16, -20), (side * 25, -14)], INK, 3.4)


def lids(pen):
    """Over the open eyes."""
    for side in (-1, 1):
        pen.ellipse(side * 15, -6, 8, 9)
        inked(pen, COAT, 2)
        pen.line([(side * 15 - 7, -3), (side * 15, .6), (side * 15 + 7, -3)], INK, 2.2)


def body(pen):
    """What is seen of him behind the table; all around the middle of his head."""
    pen.soft([(-44, 50), (0, 38), (44, 50), (74, 62), (80, 116), (-80, 116), (-74, 62)])
    inked(pen, "f8f4ea")
    both(pen, lambda pen: (pen.soft([(20, 44), (46, 50), (60, 80), (58, 126), (0, 126), (9, 84)]),
                           inked(pen, down(44, 116, (0, "2f8a6a"), (1, "145040")))))
    both(pen, lambda pen: (pen.soft([(0, 56), (17, 46), (21, 56), (17, 66)]), inked(pen, "e0303a")))
    pen.dot(0, 56, 5, INK)
    pen.dot(0, 56, 3.2, "ff8a7a")


def arms(pen):
    """They lie on the table."""
    def arm(pen):
        pen.soft([(52, 54), (76, 52), (98, 70), (112, 100), (100, 116), (80, 108), (66, 84)])
        inked(pen, down(44, 112, (0, "ffffff"), (1, "d8cdb8")))
        pen.line([(75, 70), (86, 70), (97, 75)], "2f8a6a", 6)  # a garter
        pen.soft([(82, 102), (98, 98), (116, 104), (114, 119), (82, 119)])
        inked(pen, "4a2812")
        pen.line([(98, 104), (98, 117)], INK, 2.4)
    both(pen, arm)


def chest(pen):
    """Of the house; what it wins falls into the middle, and what it pays comes from there."""
    pen.soft([(-46, -8), (-44, -34), (-30, -44), (30, -44), (44, -34), (46, -8)])  # the lid, open
    inked(pen, down(-44, -8, (0, "8a4a1e"), (1, "4a2410")))
    for x in (-28, 28):
        pen.line([(x, -42), (x * 1.08, -10)], "e8b040", 6)
    pen.box(-46, -12, 92, 20, 3)
    inked(pen, "2a1006")
    dice = random.Random(6)
    for i in range(17):
        pen.save()
        pen.translate((i % 9 - 4) * 9.4 + dice.uniform(-3, 3), 3 - i // 9 * 8 + abs(i % 9 - 4) * .8)
        lights.coin(pen, 8.6, 0)
        pen.restore()
    pen.box(-50, 4, 100, 82, 5)
    inked(pen, down(4, 86, (0, "b8682e"), (1, "6a3414")))
    for y in (27, 46, 65):
        pen.line([(-47, y), (47, y)], "4a2410", 1.8, .7)
    for x in (-30, 30):
        pen.box(x - 5, 4, 10, 82)
        inked(pen, "f0b840", 1.8)
    pen.box(-50, 3, 100, 8, 3)
    inked(pen, "f0b840", 1.8)
    pen.box(-10, 8, 20, 20, 5)
    inked(pen, "ffd86a", 1.8)
    pen.dot(0, 16, 3.2, INK)
    pen.line([(0, 16), (0, 22)], INK, 2.4)


def lantern(pen):
    """Its light is a picture of its own."""
    pen.ellipse(0, -44, 9, 9)
    pen.outline(INK, 6)
    pen.outline("f0b840", 3)
    pen.new_path()
    pen.soft([(-20, -24), (-12, -38), (12, -38), (20, -24)])
    inked(pen, "f0b840")
    pen.soft([(-18, -24), (18, -24), (24, 4), (18, 34), (-18, 34), (-24, 4)])
    inked(pen, round_about(0, 8, 32, (0, "fffbd0"), (.5, "ffd050"), (1, "d8701e")))
    for x in (-10, 10):
        pen.line([(x, -24), (x * 1.35, 5), (x, 34)], "8a4a1e", 2.6)
    for y in (-24, 34):
        pen.box(-24, y - 4, 48, 9, 3)
        inked(pen, "f0b840")
    pen.box(-30, 39, 60, 13, 4)
    inked(pen, "c8862a")
