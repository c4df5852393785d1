"""The map to the Treasure Cave, torn into eight pieces, and the landmarks that stand on it."""
import math
import random

import cairo

from sea import lights
from sea.pen import across, darker, down, lighter, round_about
from sea.sheet import picture
from tables.banker import INK, inked

# It is one painting in two rows of pieces, measured from the upper left corner of the first. The game shows what a
# player lacks in grey, so it has light colours; its lines are finer than those of the landmarks that stand on it.

ACROSS, WIDE, HIGH = 4, 212, 164  # pieces in a row, and how far they lie apart
WIDTH, HEIGHT = ACROSS * WIDE, 2 * HIGH
AROUND = 24  # for the edge of the paper
PIECE = WIDE + 64, HIGH + 48  # with its tears; a taller one would reach what is written above the map
TOP = 5  # of the sea
COMPASS = 424, 168
LINE, SAND, GREEN, CREAM = "7a4c24", "ffe9ae", "a6dc6c", "fffbe6"


def torn(start, end, swing):
    """Points on a ragged way."""
    dice = random.Random(str((start, end)))
    points = [start, end]
    while len(points) < 60:
        longer = [start]
        for (ax, ay), (bx, by) in zip(points, points[1:]):
            off = swing * dice.choice((-1, 1)) * dice.uniform(.4, 1) / math.dist((ax, ay), (bx, by))
            longer += [((ax + bx) / 2 - (by - ay) * off, (ay + by) / 2 + (bx - ax) * off), (bx, by)]
        points = longer
        swing *= .52
    return points


# Where pieces meet, row by row; the outer corners lie far off the paper.
CORNERS = [list(zip((-60, 219, 437, 631, WIDTH + 60), row))
           for row in ((-60,) * 5, (166, 161, 157, 164, 162), (HEIGHT + 60,) * 5)]
# The edges of the pieces, from each corner to the next.
TO_RIGHT = [[torn(*ends, 13) for ends in zip(row, row[1:])] for row in CORNERS]
TO_BELOW = [[torn(*ends, 13) for ends in zip(*rows)] for rows in zip(CORNERS, CORNERS[1:])]


def paper(pen):
    corners = (-14, -7), (WIDTH + 14, -7), (WIDTH + 14, HEIGHT + 13), (-14, HEIGHT + 13)
    edge = [point for i in range(4) for point in torn(corners[i - 1], corners[i], 2.5)[1:]]
    pen.translate(0, 3)
    pen.shape(edge)
    pen.outline("04101c", 5, .3)
    pen.translate(0, -3)
    pen.shape(edge)
    pen.paint_in(down(0, HEIGHT, (0, CREAM), (1, "fbe6b4")))
    pen.outline(LINE, 2.4)
    pen.clip()


def sea(pen):
    """With the winds of the compass across it, and shallows where the landmarks are."""
    pen.ink(down(0, HEIGHT, (0, "a8eeee"), (1, "80d8f2")))
    pen.paint()
    for i in range(16):
        x, y = lights.on_circle(900, (i + .5) / 16)
        pen.line([COMPASS, (COMPASS[0] + x, COMPASS[1] + y)], "ffffff", 1.2, .5)
    for i in range(8):
        pen.save()
        pen.translate((i % ACROSS + .5) * WIDE, (i // ACROSS + .5) * HIGH + 4)
        pen.scale(1, .7)
        pen.glow(0, 0, 112, "e4fff4", .85, .3)
        pen.restore()


def islands(pen, *lands):
    for width, alpha in (34, .5), (18, .8):
        for land in lands:
            pen.soft(land)
            pen.outline("d8fff4", width, alpha)
    for land in lands:
        pen.soft(land)
        pen.save()
        pen.clip_preserve()
        left, top = map(min, zip(*land))
        pen.paint_in(round_about(left, top, 200, (0, lighter(GREEN, .4)), (1, GREEN)))
        pen.outline(SAND, 13)
        pen.restore()
        pen.outline(LINE, 1.8)
        pen.new_path()


def hill(pen, x, y, size):
    pen.soft([(x - size, y - 1), (x - size * .66, y - size * .68), (x, y - size), (x + size * .66, y - size * .68),
              (x + size, y - 1), (x, y + 2)])
    pen.paint_in(round_about(x - size * .5, y - size, size * 2, (0, "dcfaa8"), (1, "74bc4c")))
    pen.outline(LINE, 1.8)
    pen.new_path()


def mountain(pen, x, y, size):
    pen.shape([(x - size, y), (x, y - size * 1.3), (x + size, y)])
    pen.paint_in(across(x - size, x + size, (0, "fff0d0"), (.5, "f0c898"), (1, "c89468")))
    pen.outline(LINE, 1.8)
    pen.shape([(x - size * .36, y - size * .83), (x, y - size * 1.3), (x + size * .36, y - size * .83),
               (x + size * .12, y - size * .94), (x - size * .08, y - size * .74)])
    pen.paint_in("ffffff")
    pen.outline(LINE, 1.5)
    pen.new_path()


def palm(pen, x, y, size, ink=LINE, width=1.3):
    trunk = [(x, y), (x + size * .03, y - size * .5), (x + size * .15, y - size)]
    pen.line(trunk, ink, size * .12 + width * 2)
    pen.line(trunk, "e8ac68", size * .12)
    x, y = trunk[-1]
    for reach, rise, fall in (-.3, .42, .1), (.34, .4, .06), (-.56, .26, -.2), (.56, .24, -.22), (-.46, .02, -.46), \
            (.44, 0, -.48):
        pen.soft([(x, y), (x + size * reach * .5, y - size * (rise + .04)), (x + size * reach, y - size * fall),
                  (x + size * reach * .55, y - size * (rise - .2))])
        pen.paint_in("6ccc4e" if reach < 0 else "48a83e")
        pen.outline(ink, width)
        pen.new_path()


def waves(pen, *places):
    for x, y in places:
        pen.line([(x - 11, y), (x - 5.5, y - 4), (x, y), (x + 5.5, y - 4), (x + 11, y)], "3aa4cc", 2, .8)


def compass(pen, size):
    pen.save()
    pen.translate(*COMPASS)
    pen.dot(0, 0, size * .76, LINE)
    pen.dot(0, 0, size * .71, "ffc84a")
    pen.dot(0, 0, size * .58, CREAM)
    for turn in (45, 135, 225, 315, 90, 180, 270, 0):
        pen.save()
        pen.rotate(math.radians(turn))
        for side, color in (-1, "ffffff"), (1, "3a9ae0" if turn % 90 else "e8483e"):
            pen.shape([(0, 0), (side * size * .17, -size * .2), (0, -size * (.6 if turn % 90 else 1.08))])
            pen.paint_in(color)
            pen.outline(LINE, 1.5)
        pen.restore()
    pen.restore()
    pen.new_path()


def ship(pen, x, y):
    pen.save()
    pen.translate(x, y)
    pen.line([(0, 4), (0, -26)], LINE, 2.6)
    for sail, color in ([(2, -22), (16, -12), (2, -2)], "ffffff"), ([(-3, -19), (-14, -9), (-3, -1)], "ff6a5a"):
        pen.soft(sail)
        pen.paint_in(color)
        pen.outline(LINE, 1.8)
    pen.soft([(-18, 2), (0, 5), (19, 1), (12, 13), (-11, 13)])
    pen.paint_in(down(2, 13, (0, "f8bc70"), (1, "c87a3a")))
    pen.outline(LINE, 1.8)
    pen.line([(-21, 14), (-13, 11), (-4, 14), (4, 11), (13, 14), (21, 11)], "ffffff", 2.6)
    pen.restore()


def ripples(pen, x, y, wide):
    pen.line([(x + i * 6, y + i % 2 * 3) for i in range(-wide, wide + 1)], "ffffff", 2.6)


def serpent(pen, x, y):
    """Its back rises from the water again and again."""
    skin = "6cd070"
    for points, width in (
            ([(48, 8), (51, -6), (62, -12)], 6), ([(10, 8), (14, -8), (25, -14), (36, -8), (39, 8)], 9),
            ([(-32, 8), (-27, -12), (-13, -20), (1, -12), (5, 8)], 11), ([(-54, 8), (-51, -10), (-55, -24)], 11)):
        points = [(x + a, y + b) for a, b in points]
        pen.line(points, LINE, width + 3.6)
        pen.line(points, skin, width)
        pen.line([(a - 1.5, b - 2) for a, b in points], "d0ffc0", width * .25)
    pen.soft([(x - 50, y - 38), (x - 44, y - 28), (x - 52, y - 19), (x - 70, y - 18), (x - 75, y - 25),
              (x - 62, y - 36)])
    pen.paint_in(down(y - 38, y - 18, (0, lighter(skin, .5)), (1, skin)))
    pen.outline(LINE, 1.8)
    pen.dot(x - 57, y - 29, 3.6, "ffffff")
    pen.dot(x - 58, y - 29, 2, INK)
    pen.line([(x - 73, y - 23), (x - 64, y - 22), (x - 57, y - 24)], LINE, 1.6)
    for a in -53, -14, 24, 49:
        ripples(pen, x + a, y + 7, 2)


def whale(pen, x, y):
    pen.soft([(x - 32, y + 8), (x - 31, y - 8), (x - 12, y - 16), (x + 10, y - 8), (x + 24, y - 4), (x + 27, y - 15),
              (x + 20, y - 24), (x + 31, y - 22), (x + 42, y - 25), (x + 37, y - 14), (x + 34, y + 2), (x + 18, y + 8)])
    pen.paint_in(round_about(x - 20, y - 14, 60, (0, "c4e0ff"), (1, "6498e8")))
    pen.outline(LINE, 1.8)
    pen.dot(x - 20, y - 2, 2.2, INK)
    for side in (-1, 1):
        pen.line([(x - 13, y - 19), (x - 13 + side * 3, y - 28), (x - 13 + side * 9, y - 27)], "ffffff", 3)
    ripples(pen, x - 2, y + 7, 6)


# From the ship past all landmarks to the cross. Where it runs behind one, the landmark has no gap that would show it.
ROUTE = [(34, 278), (22, 254), (20, 222), (28, 180), (20, 136), (40, 106), (106, 104), (166, 102), (212, 84), (270, 92),
         (350, 100), (384, 112), (374, 150), (345, 182), (320, 215), (320, 250), (370, 266), (424, 258), (480, 250),
         (500, 210), (478, 170), (472, 120), (496, 86), (570, 80), (636, 76), (686, 102), (742, 104), (792, 102),
         (812, 130), (804, 170), (818, 214), (818, 256), (806, 288)]


def route(pen):
    x, y = ROUTE[-1]
    for color, width in (CREAM, 7.4), ("e8382e", 4):
        pen.set_dash([9, 9])
        pen.line(ROUTE[:-1], color, width)
        pen.set_dash([])
        for side in (-1, 1):
            pen.line([(x - 9, y - side * 8 + 6), (x + 9, y + side * 8 + 6)], color, width + 2)


def frame(pen):
    """Of bars in turn, with a coloured one at either end of each side."""
    corners = [(0, TOP), (WIDTH, TOP), (WIDTH, HEIGHT), (0, HEIGHT)]
    pen.shape(corners)
    pen.outline(LINE, 8)
    pen.outline(CREAM, 5)
    for start, end, bars in zip(corners, corners[1:] + corners[:1], (33, 13, 33, 13)):
        size = (math.dist(start, end) + 5) / bars
        pen.set_dash([size - 5, size + 5])  # as long as they look: each end adds half the width
        pen.shape((start, end), closed=False)
        pen.ink("f08c34")
        pen.set_line_cap(cairo.LINE_CAP_SQUARE)
        pen.stroke()
    pen.set_dash([])


def painting(pen):
    pen.translate(AROUND, AROUND)
    paper(pen)
    pen.save()
    pen.rectangle(0, TOP, WIDTH, HEIGHT - TOP)
    pen.clip()
    sea(pen)
    waves(pen, (150, 146), (258, 136), (296, 158), (410, 70), (446, 110), (592, 104), (598, 32), (822, 40), (720, 152),
          (566, 186), (590, 262), (270, 196), (150, 176), (128, 312), (282, 314), (392, 214), (536, 312), (574, 300))
    islands(pen,
            [(-20, -20), (50, -20), (44, 14), (30, 26), (22, 46), (-20, 56)],
            [(150, -20), (166, 14), (186, 30), (212, 26), (236, 38), (260, 18), (270, -20)],
            [(388, -20), (398, 16), (424, 30), (452, 18), (462, -20)],
            [(172, 168), (184, 150), (212, 142), (240, 152), (252, 168), (236, 186), (206, 190), (184, 184)],
            [(372, 350), (384, 308), (406, 296), (430, 302), (452, 294), (474, 312), (484, 350)],
            [(600, 350), (614, 306), (640, 282), (664, 264), (700, 252), (790, 236), (830, 232), (870, 200),
             (880, 350)])
    for place in (196, 26, 10), (238, 27, 12), (424, 23, 12), (222, 180, 18), (676, 320, 18), (834, 322, 16):
        hill(pen, *place)
    for place in (414, 328, 20), (440, 332, 18), (644, 322, 24):
        mountain(pen, *place)
    for place in (194, 180, 28), (17, 47, 26), (700, 322, 26):
        palm(pen, *place)
    compass(pen, 38)
    serpent(pen, 648, 160)
    whale(pen, 208, 300)
    route(pen)
    ship(pen, 42, 298)
    pen.restore()
    frame(pen)
    for line in TO_RIGHT[1] + [line for row in TO_BELOW for line in row[1:-1]]:
        pen.shape([(x - 1, y - 1) for x, y in line], closed=False)
        pen.outline("fffdf0", 3.4)
        pen.shape(line, closed=False)
        pen.outline("9a6a3a", 1.3)
    pen.new_path()


whole = picture(WIDTH + 2 * AROUND, HEIGHT + 2 * AROUND, painting)


def piece(pen, column, row):
    """Cut a little wide, so that nothing shines through between two."""
    pen.translate(-(column + .5) * WIDE, -(row + .5) * HIGH)
    pen.shape(TO_RIGHT[row][column] + TO_BELOW[row][column + 1] +
              TO_RIGHT[row + 1][column][::-1] + TO_BELOW[row][column][::-1])
    pen.set_source_surface(whole, -AROUND, -AROUND)
    pen.fill_preserve()
    pen.set_line_width(1)
    pen.stroke()


# The landmarks.


def twigs(pen, lines, color, width):
    """One body with one outline, lit from the left."""
    for line in lines:
        pen.line(line, INK, width + 4.8)
    for line in lines:
        pen.line(line, color, width)
    for line in lines:
        pen.line([(x - width * .2, y - width * .1) for x, y in line], lighter(color, .5), width * .3)


def beach(pen, wide):
    pen.soft([(-wide, 42), (10 - wide, 33), (-20, 35), (4, 32), (wide - 24, 35), (wide - 2, 34), (wide, 43), (30, 47),
              (-34, 47)])
    inked(pen, down(32, 47, (0, "ffefbc"), (1, "e4b46c")))


def foam(pen, wide, y):
    """The sea before what stands in it."""
    crest = [(x, y + (-4 if i % 2 else 3)) for i, x in enumerate(range(-wide, wide + 1, wide // 5))]
    pen.soft([*crest, (wide - 6, y + 9), (0, y + 12), (6 - wide, y + 9)])
    pen.paint_in(down(y - 4, y + 12, (0, "ffffff"), (.4, "e4fbff"), (1, "a0e4f4")))
    pen.line(crest, INK, 2.4)


def reef(pen):
    pen.soft([(24, 34), (4, 10), (6, -16), (20, -34), (40, -36), (55, -20), (56, 4), (44, 26)])
    inked(pen, round_about(10, -20, 70, (0, "ffc0ea"), (.5, "f478c6"), (1, "b83c98")))
    for end in (12, -10), (22, -26), (37, -29), (48, -14), (49, 6):
        pen.line([(28, 34), ((28 + end[0]) / 2 + 2, (34 + end[1]) / 2), end], "ffdcf4", 2.2)
    twigs(pen, [[(-30, 36), (-31, 14), (-28, -10), (-33, -36)], [(-31, 14), (-46, 2), (-49, -20)],
                [(-29, 2), (-13, -10), (-12, -34)], [(-30, 20), (-14, 12), (-4, 2)]], "ff6a4a", 8)
    for x, top in (36, 6), (49, 14):
        pen.box(x - 7, top, 14, 30, 4)
        inked(pen, across(x - 7, x + 7, (0, "9af8dc"), (1, "26a888")))
        pen.ellipse(x, top + 1, 7, 3.6)
        inked(pen, "1a6a5c", 2)
    pen.soft([(-20, 38), (-18, 18), (2, 8), (22, 18), (24, 38)])
    inked(pen, round_about(-8, 14, 36, (0, "fff4a0"), (.5, "ffce3a"), (1, "e0901a")))
    for line in [(-11, 34), (-9, 22), (0, 15)], [(-1, 35), (1, 25), (9, 19)], [(9, 35), (11, 28), (17, 25)]:
        pen.line(line, "b8701a", 2.2)
    beach(pen, 60)


def wreck(pen):
    for spar, width in ([(4, 8), (0, -18), (-6, -44)], 4.4), ([(-30, -27), (-2, -33), (26, -40)], 3):
        pen.line(spar, INK, width + 4.6)
        pen.line(spar, "d89a58", width)
    pen.shape([(-27, -26), (24, -38), (29, -18), (24, -8), (19, -14), (13, -3), (6, -9), (-2, 2), (-9, -6), (-17, 0),
               (-22, -10)])
    inked(pen, round_about(-16, -24, 58, (0, "ffffff"), (.6, "fff0cc"), (1, "e0bc88")))
    pen.line([(-8, -26), (-6, -16), (-8, -11)], "c89a64", 1.8)
    pen.ellipse(9, -22, 5, 6.4, 16)
    inked(pen, "a8ecf0", 2)
    pen.shape([(-58, -20), (-30, -12), (-27, 2), (8, 8), (18, 4), (20, 13), (30, 8), (33, 17), (48, 9), (58, 12),
               (46, 44), (-42, 44), (-54, 20)])
    inked(pen, down(-16, 44, (0, "f8b068"), (.5, "d0803e"), (1, "9a5428")))
    for line in [(-55, -3), (-34, 4), (8, 18), (52, 24)], [(-50, 14), (-30, 20), (10, 31), (48, 36)]:
        pen.line(line, "74401c", 2)
    for x, y in (-47, -7), (-36, -4):
        pen.ellipse(x, y, 3.6, 4.4)
        inked(pen, "ffe27a", 1.8)
    pen.shape([(-12, 18), (-4, 22), (2, 17), (8, 25), (17, 24), (12, 34), (4, 32), (-3, 38), (-8, 31), (-17, 29)])
    inked(pen, "3a1a10", 2)
    foam(pen, 60, 39)


def trench(pen):
    """Its dweller looks out."""
    rim = [(-62, 28), (-46, 12), (-34, 14), (-20, -2), (4, 2), (22, -9), (40, 0), (62, -6), (52, 12), (54, 22),
           (36, 28), (22, 40), (0, 34), (-22, 42), (-38, 34)]
    pen.shape(rim)
    pen.outline(INK, 14)
    pen.outline(across(-60, 60, (0, "fff0c0"), (1, "d89c64")), 9)
    pen.outline(INK, 4)
    pen.save()
    pen.clip()
    for deep, color in (0, "8adcfa"), (7, "4a9ce4"), (14, "2c5cb8"), (22, "1c3480"):
        pen.shape([(x, y + deep) for x, y in rim])
        pen.paint_in(color)
    pen.restore()
    pen.save()
    pen.shape([(-70, -60), (70, -60), *rim[8:], (-70, 28)])
    pen.clip()
    pen.translate(1, 4)
    pen.scale(.9, .9)
    angler(pen)
    pen.restore()


def angler(pen):
    lamp = [(4, -14), (2, -34), (-12, -44), (-24, -36)]
    pen.line(lamp, INK, 6.4)
    pen.line(lamp, "a48af0", 2.6)
    pen.glow(-25, -32, 18, "fff6a0", .9)
    pen.dot(-25, -32, 7.4, INK)
    pen.dot(-25, -32, 5, "fff27a")
    pen.soft([(22, 6), (40, -10), (38, 4), (44, 16)])
    inked(pen, "8a66e4", 2.4)
    pen.soft([(-27, 2), (-14, -17), (10, -18), (27, 0), (24, 18), (6, 28), (-16, 26), (-27, 16)])
    inked(pen, round_about(-10, -10, 46, (0, "dcc8ff"), (.5, "a484f4"), (1, "6a48c0")))
    pen.soft([(-27, 4), (-12, 9), (8, 2), (6, 14), (-10, 21), (-24, 16)])
    inked(pen, "5a1848", 2.2)
    for x, y, high in (-21, 6.6, 6), (-13, 9, 6), (-4, 7, 6), (-17, 18, -5), (-8, 19, -5), (0, 16, -5):
        pen.shape([(x - 3.2, y), (x + 3.2, y), (x, y + high)])
        pen.paint_in("ffffff")
        pen.new_path()
    pen.dot(-6, -7, 7, INK)
    pen.dot(-6, -7, 5, "ffffff")
    pen.dot(-7.4, -6.6, 2.8, INK)


def kelp(pen):
    for x, high, sway, color in (-36, 60, 6, "5abf4a"), (36, 64, -6, "5abf4a"), (-14, 79, -7, "8ad84a"), \
            (14, 72, 7, "8ad84a"):
        stem = [(x + sway * math.sin(i * 1.1), 38 - high * i / 6) for i in range(7)]
        pen.line(stem, INK, 7)
        for i, (a, b) in enumerate(stem[1:], 1):
            reach = 17 - i * 1.1
            for side in (-1, 1):
                pen.soft([(a, b + 2), (a + side * reach * .4, b - reach * .66), (a + side * reach, b - reach * .62),
                          (a + side * reach * .66, b + reach * .1)])
                inked(pen, lighter(color, .3) if side < 0 else darker(color, .12), 2)
        pen.line(stem, color, 3)
    pen.soft([(6, 8), (18, 0), (15, 8), (18, 17)])
    inked(pen, "f0801e", 2.2)
    pen.soft([(-14, 9), (-5, -1), (5, 1), (11, 8), (5, 15), (-5, 17)])
    inked(pen, down(0, 16, (0, "ffc46a"), (1, "ff8a1e")), 2.2)
    pen.line([(1, 2), (3, 8), (1, 14)], "ffffff", 3.6)
    pen.dot(-6, 6.4, 2.8, "ffffff")
    pen.dot(-6.8, 6.4, 1.6, INK)
    beach(pen, 54)


def atoll(pen):
    pen.ellipse(0, 21, 60, 25)
    inked(pen, down(-4, 46, (0, "fff6cc"), (1, "f0c070")))
    pen.ellipse(0, 18, 49, 18)
    inked(pen, "96e05e", 2)
    pen.ellipse(2, 22, 35, 11.6)
    inked(pen, round_about(-10, 16, 44, (0, "e4fff8"), (1, "22bcd0")), 2.2)
    for place in (-40, 22, 36), (-22, 12, 46), (38, 18, 40):
        palm(pen, *place, INK, 2)


def geyser(pen):
    for x, y, size in (-46, 12, 3.6), (47, 8, 4), (-22, 6, 3), (22, 4, 3):
        pen.soft([(x, y - size * 1.7), (x + size, y), (x, y + size), (x - size, y)])
        inked(pen, "d4f8ff", 2)
    jets = [[(side * 2, 24), (side * 3, -8), (side * (3 + far * .4), -high), (side * far, 2 - high),
             (side * (far + 7), 24 - high)] for far, high in ((32, 24), (17, 36)) for side in (-1, 1)]
    twigs(pen, [*jets, [(0, 24), (0, -10), (0, -40)]], "c4f2ff", 9)
    pen.soft([(-44, 45), (-30, 28), (-15, 19), (15, 19), (30, 28), (46, 45)])
    inked(pen, round_about(-18, 20, 66, (0, "ffe0b4"), (.5, "e09a62"), (1, "9a583c")))
    pen.ellipse(0, 20, 13, 4)
    inked(pen, "ecfdff", 2.2)
    foam(pen, 55, 40)


def pearls(pen):
    pen.soft([(-20, 22), (-50, 4), (-54, -14), (-44, -30), (-26, -40), (0, -44), (26, -40), (44, -30), (54, -14),
              (50, 4), (20, 22)])
    inked(pen, round_about(-20, -24, 84, (0, "fff0f4"), (.45, "ffb0c4"), (1, "e0608c")))
    for x in (-40, -21, 0, 21, 40):
        pen.line([(x * .3, 16), (x * .8, -10), (x, -34 + abs(x) * .2)], "d8588a", 2.4)
    pen.soft([(-56, 16), (-30, 12), (0, 8), (30, 12), (56, 16), (44, 36), (18, 45), (-18, 45), (-44, 36)])
    inked(pen, down(8, 45, (0, "ffd0dc"), (1, "e87aa0")))
    pen.soft([(-48, 17), (0, 11), (48, 17), (20, 26), (-20, 26)])
    inked(pen, "b8386a", 2)
    for x, y, size in (-26, 14, 7), (26, 14, 8), (0, 4, 18):
        pen.dot(x, y, size + 2.4, INK)
        pen.dot(x, y, size, round_about(x - size * .35, y - size * .4, size * 1.5,
                                        (0, "ffffff"), (.5, "f4f0ff"), (1, "a8b0e0")))
        pen.dot(x - size * .36, y - size * .4, size * .24, "ffffff")
    for x in (-30, -10, 10, 30):
        pen.line([(x, 28 - abs(x) * .05), (x * .8, 41 - abs(x) * .16)], "c8487a", 2.2)


def gate(pen):
    pen.soft([(-58, 44), (-56, 14), (-46, -6), (-44, -26), (-24, -34), (-10, -46), (14, -44), (28, -32), (46, -24),
              (48, -2), (58, 16), (60, 44)])
    inked(pen, round_about(-30, -30, 110, (0, "f4e8ff"), (.45, "bea2e8"), (1, "7a58b4")))
    for line in [(-44, -22), (-34, -14), (-38, -2)], [(-54, 14), (-44, 20), (-45, 32)], \
            [(44, -18), (38, -8), (42, 4)], [(54, 18), (46, 26)]:
        pen.line(line, "6a4898", 2.2)
    pen.soft([(-28, 38), (-28, 8), (-18, -12), (0, -19), (18, -12), (28, 8), (28, 38)], closed=False)
    pen.outline(INK, 12)
    pen.outline("ffc83a", 7)
    pen.paint_in(round_about(0, 16, 46, (0, "ffffe8"), (.45, "ffe870"), (1, "f8a02a")))
    pen.new_path()
    for x, y in (-18, 32), (18, 32), (-6, 32), (7, 32), (-12, 22), (12, 22), (0, 21), (-5, 11), (7, 12):
        pen.ellipse(x, y, 7)
        inked(pen, down(y - 7, y + 7, (0, "fff08a"), (1, "ffb81e")), 2)
        pen.ellipse(x, y, 3.6)
        pen.outline("d88a0c", 1.6)
    pen.shape([(0, -38), (10, -28), (0, -12), (-10, -28)])
    inked(pen, down(-38, -12, (0, "ffb0a0"), (1, "e02a3e")))
    beach(pen, 62)


LANDMARKS = (reef, "Reef"), (wreck, "Wreck"), (trench, "Trench"), (kelp, "Kelp"), (atoll, "Atoll"), \
    (geyser, "Geyser"), (pearls, "Pearls"), (gate, "Gate")


def add_to(page):
    for number, (draw, name) in enumerate(LANDMARKS):
        page.still("sea_map_paper_%d" % (number + 1), *PIECE)(
            lambda pen, number=number: piece(pen, number % ACROSS, number // ACROSS))
        page.still("sea_map_%d" % (number + 1), 140, 112)(draw)
        page.still("sea_map_name_%d" % (number + 1), 120, 26)(
            lambda pen, name=name: pen.words(name, 0, 0, 17, "5a2a08", "fff0c4", 2))
