"""Who plays Landlord: round portraits of three people, with a straw hat as farmers and with a crown as the landlord."""
import math

from sea.pen import darker, down, lighter, round_about
from tables.banker import INK, both, inked

MIDDLE, INNER, OUTER = 16, 48, 57  # of the frame; hats stand out above it


def frame(pen, rim, ground):
    pen.dot(0, MIDDLE + 2, OUTER, "06120c", .4)
    pen.dot(0, MIDDLE, OUTER, INK)
    pen.dot(0, MIDDLE, OUTER - 2, down(MIDDLE - OUTER, MIDDLE + OUTER, *rim))
    pen.ellipse(0, MIDDLE, INNER + 4)
    pen.outline("ffffff", 1.4, .4)
    pen.dot(0, MIDDLE, INNER + 1.6, INK)
    pen.dot(0, MIDDLE, INNER, round_about(-14, -3, 74, *ground))


def hold_inside(pen):
    """What hangs down ends at the frame, what rises may leave it."""
    pen.new_path()
    pen.arc(0, MIDDLE, INNER, 0, math.pi)
    pen.line_to(-90, -90)
    pen.line_to(90, -90)
    pen.clip()


# Faces look a little to the right, around the bridge of the nose.


def look(pen, apart, iris, size=1.0, lid=0.0):
    """`lid`: how far the upper ones hang down."""
    for side in (-1, 1):
        pen.save()
        pen.translate(side * apart, 0)
        pen.ellipse(0, 0, 5.6 * size, 6.4 * size)
        pen.save()
        pen.clip_preserve()
        pen.paint_in("fffdf6")
        pen.dot(1.2, .6, 4.4 * size, iris)
        pen.dot(1.4, .8, 2.5 * size, INK)
        pen.dot(-.2, -1.6, 1.5 * size, "ffffff")
        pen.restore()
        pen.line([(-6.4 * size, -1 + lid), (-3 * size, -5.8 * size + lid), (3 * size, -5.8 * size + lid),
                  (6.6 * size, -1.4 + lid)], INK, 2.3)
        pen.restore()


def face(pen, points, skin):
    """Lit from the left."""
    pen.soft(points)
    pen.paint_in(round_about(-10, -8, 52, (0, lighter(skin, .28)), (.5, skin), (1, darker(skin, .3))))
    pen.outline(INK, 2.4)
    pen.new_path()


def ear(pen, x, y, skin):
    pen.ellipse(x, y, 5.4, 7)
    inked(pen, skin, 2.2)


# A young fisher with freckles.

GINGER = "e2742a"


def fisher_body(pen):
    pen.box(-10, 20, 20, 28, 4)
    inked(pen, "e8a878", 2.4)
    pen.soft([(-50, 74), (-38, 47), (-14, 39), (14, 39), (38, 47), (50, 74)])
    inked(pen, "fbf6ea", 2.4)
    for y in (49, 58):
        pen.line([(-42, y + 3), (0, y), (42, y + 3)], "2f78b8", 4)
    pen.soft([(-21, 36), (0, 40), (21, 36), (17, 45), (0, 50), (-17, 45)])
    inked(pen, "e8403a", 2)
    for side, reach in ((-1, 58), (1, 62)):
        pen.soft([(0, 45), (side * 7, 44), (side * 11, reach), (side * 2, reach - 6)])
        inked(pen, "d8302e", 2)
    pen.ellipse(0, 46, 5, 4.4)
    inked(pen, "f05a4a", 2)


def fisher_back(pen):
    pen.soft([(-29, -14), (0, -26), (29, -14), (34, 4), (29, 17), (24, 10), (-24, 10), (-29, 18), (-35, 4)])
    inked(pen, darker(GINGER, .28), 2.4)


def fisher_head(pen):
    skin = "ffd2a8"
    for x in (-27, 26):
        ear(pen, x, 6, skin)
    face(pen, [(0, -26), (22, -18), (27, 2), (20, 22), (3, 33), (-3, 33), (-20, 22), (-27, 2), (-22, -18)], skin)
    for x, y in ((-17, 11), (-12, 14), (-18, 16), (15, 11), (20, 13), (15, 16)):
        pen.dot(x, y, 1.3, "c8703a", .8)
    look(pen, 11, "3a9a5a", 1.06)
    for side in (-1, 1):
        pen.line([(side * 6 + 1, -10.6), (side * 12 + 1, -13), (side * 18 + 1, -9.4)], darker(GINGER, .3), 2.8)
    pen.line([(0, 5), (4, 9), (0, 10.6)], "b8602e", 2)
    pen.soft([(-11, 16), (0, 18.5), (13, 15), (9, 24), (1, 27), (-7, 24)])
    inked(pen, "8a1e24", 2)
    pen.soft([(-8.6, 17.6), (0, 19.4), (10.6, 16.8), (8, 20.6), (0, 22), (-6, 21)])
    pen.paint_in("ffffff")
    pen.new_path()
    pen.soft([(-29, 0), (-28, -20), (0, -31), (28, -20), (29, 1), (23, -9), (15, -7), (9, -13), (0, -6), (-6, -13),
              (-15, -5), (-22, -10)])
    inked(pen, down(-30, 0, (0, lighter(GINGER, .2)), (1, GINGER)), 2.2)


# An old sailor with a beard like a brush.

WOOL, BEARD = "2a5078", "a4aeb6"


def sailor_body(pen):
    pen.soft([(-58, 76), (-46, 48), (-20, 38), (20, 38), (46, 48), (58, 76)])
    inked(pen, down(36, 70, (0, lighter(WOOL, .2)), (1, WOOL)), 2.4)
    pen.soft([(-24, 30), (24, 30), (27, 46), (0, 52), (-27, 46)])
    inked(pen, lighter(WOOL, .16), 2.4)
    for x in range(-20, 21, 8):
        pen.line([(x, 38), (x * 1.1, 50 - abs(x) * .16)], darker(WOOL, .35), 1.8)


def sailor_back(pen):
    pen.soft([(-31, -16), (0, -26), (31, -16), (35, 2), (32, 14), (-32, 14), (-35, 2)])
    inked(pen, darker(BEARD, .2), 2.4)


def sailor_head(pen):
    skin = "dc9060"
    for x in (-31, 31):
        ear(pen, x, 4, skin)
    pen.ellipse(-33, 13, 3.4, 4)
    pen.outline(INK, 4.4)
    pen.outline("ffd24a", 2.2)
    face(pen, [(0, -26), (24, -20), (31, 0), (29, 20), (14, 32), (-14, 32), (-29, 20), (-31, 0), (-24, -20)], skin)
    for x in (-20, 21):
        pen.dot(x, 9, 6, "d84a2a", .4)
        pen.line([(x * 1.16, -2), (x * 1.34, -4)], "8a4a28", 1.6)
        pen.line([(x * 1.16, 1), (x * 1.34, 1)], "8a4a28", 1.6)
    look(pen, 11, "2a8ad8", .88, .6)
    both(pen, lambda pen: (pen.soft([(3, -10), (10, -14), (19, -13), (26, -5), (15, -8)]),
                           inked(pen, lighter(BEARD, .45), 1.8)))
    pen.soft([(-32, 4), (-24, 11), (-14, 16), (0, 13), (14, 16), (24, 11), (32, 4), (34, 20), (29, 34), (17, 42), (0, 44),
              (-17, 42), (-29, 34), (-34, 20)])
    inked(pen, round_about(-12, 14, 46, (0, lighter(BEARD, .5)), (.6, BEARD), (1, darker(BEARD, .3))), 2.4)
    for x in (-22, -13, -5, 5, 13, 22):
        pen.line([(x, 30 - abs(x) * .15), (x * 1.04, 38 - abs(x) * .2)], darker(BEARD, .35), 1.8)
    pen.soft([(-10, 22), (0, 24), (11, 21.6), (7, 28.4), (0, 30), (-5, 28.6)])
    inked(pen, "8a1e24", 1.8)
    pen.line([(-6, 23.8), (0, 24.8), (7, 23.4)], "ffffff", 2.2)
    both(pen, lambda pen: (pen.soft([(0, 13), (10, 12), (19, 17), (26, 23), (17, 25.4), (8, 23), (0, 20)]),
                           inked(pen, lighter(BEARD, .5), 2)))
    pen.ellipse(1.5, 8.6, 7.6, 6.6)
    inked(pen, round_about(-1, 5, 11, (0, "ffb890"), (1, "d0603a")), 2)


# A lady with pearls, who lets nobody read her cards.

CURLS, SILK = "42222c", "0e9a92"


def lady_body(pen):
    pen.soft([(-9, 20), (9, 20), (11, 42), (40, 50), (50, 76), (-50, 76), (-40, 50), (-11, 42)])
    inked(pen, "9a5a34", 2.4)
    pen.soft([(-56, 80), (-44, 48), (-25, 42), (-14, 54), (0, 59), (14, 54), (25, 42), (44, 48), (56, 80)])
    inked(pen, down(46, 70, (0, lighter(SILK, .3)), (1, SILK)), 2.4)
    for grown, color in ((1.2, INK), (0, "fff6e8")):
        for i in range(-3, 4):
            pen.dot(i * 4.7, 48 - i * i * .95, 2.5 + grown, color)


def lady_back(pen):
    locks = (19, -15, 14), (29, -3, 11), (32, 11, 11), (30, 25, 10.4), (25, 36, 8)
    for grown, color in ((2.4, INK), (0, CURLS)):
        for x, y, size in locks:
            both(pen, lambda pen: pen.dot(x, y, size + grown, color))
    for start in 26, 33:
        both(pen, lambda pen: pen.line([(start - 4, -9), (start + 2, -3), (start, 4), (start + 4, 11), (start, 18),
                                        (start + 1, 25), (start - 4, 32)], "94604e", 2.6))


def lady_head(pen):
    skin = "b4703e"
    face(pen, [(0, -27), (19, -20), (24, -2), (20, 15), (10, 28), (0, 32), (-10, 28), (-20, 15), (-24, -2), (-19, -20)],
         skin)
    for x in (-15, 17):
        pen.dot(x, 11, 5, "f0583a", .35)
    look(pen, 10.4, "8a4e1a", 1.06, .9)
    for side in (-1, 1):
        pen.line([(side * 16, -3.4), (side * 20, -7)], INK, 2.2)
    pen.line([(-18, -9.4), (-11, -12.4), (-5, -11)], INK, 2.6)
    pen.line([(6, -13), (12, -16), (19, -11.4)], INK, 2.6)
    pen.line([(0, 5), (3.6, 9.4), (0, 10.8)], "6e3414", 2)
    pen.soft([(-9, 16.4), (-1, 17), (2, 18), (5, 16.6), (13, 14.4), (8, 21.6), (1, 23.6), (-5, 21.4)])
    inked(pen, "e0304a", 1.6)
    pen.line([(-8, 17), (1, 20), (12, 15.4)], "7a1020", 1.5)
    for x in (-25, 25):
        pen.dot(x, 14, 4.8, INK)
        pen.dot(x, 14, 3.4, "fff6e8")
    pen.soft([(-25, 3), (-29, -12), (-20, -28), (0, -33), (20, -28), (29, -12), (25, 3), (20, -11), (6, -20), (-10, -17),
              (-20, -10)])
    inked(pen, down(-30, 0, (0, lighter(CURLS, .2)), (1, CURLS)), 2.2)


# Hats, from the middle of their lower edge.


def straw(pen, ribbon):
    pen.soft([(-47, 1), (-28, -9), (0, -12), (28, -9), (47, 1), (30, 7), (0, 4), (-30, 7)])
    inked(pen, down(-12, 8, (0, "ffe9a0"), (1, "d89a3c")), 2.4)
    for part in (.55, .8):
        pen.line([(-47 * part, 1 + 3 * part), (0, 4 - 7 * (1 - part)), (47 * part, 1 + 3 * part)], "b87a2a", 1.3, .7)
    pen.soft([(-26, -4), (-23, -24), (-13, -33), (0, -31), (13, -33), (23, -24), (26, -4), (0, -1)])
    inked(pen, round_about(-9, -24, 44, (0, "fff2b8"), (.5, "f6cf72"), (1, "c8842e")), 2.4)
    for x in (-14, -5, 5, 14):
        pen.line([(x, -28), (x * 1.25, -14)], "c08a38", 1.3, .7)
    pen.soft([(-26.4, -4), (-25, -12), (0, -9), (25, -12), (26.4, -4), (0, -.6)])
    inked(pen, ribbon, 2)


def crown(pen):
    pen.soft([(-22, -6), (-20, -26), (0, -33), (20, -26), (22, -6)])
    inked(pen, "b81e34", 2)
    points = [(-31, -28), (-21, -13), (-15.5, -33), (-7, -13), (0, -37), (7, -13), (15.5, -33), (21, -13), (31, -28)]
    pen.shape([*points, (25, 3), (12, 5.6), (0, 6.4), (-12, 5.6), (-25, 3)])
    inked(pen, down(-36, 4, (0, "fff4a8"), (.5, "ffcf3e"), (1, "d8861a")), 2.4)
    for x, y in points[::2]:
        pen.dot(x, y, 4.6, INK)
        pen.dot(x, y, 3, "fff4a8")
    pen.line([(-25, -4), (0, -1), (25, -4)], "b8701a", 1.6)
    for x, color in ((-15, "2a9ae0"), (0, "e8283e"), (15, "2a9ae0")):
        pen.ellipse(x, -5 if x else -4, 4, 4.6)
        inked(pen, color, 1.6)
        pen.dot(x - 1.2, -7 if x else -6, 1.3, "ffffff")


PEOPLE = (  # what lies behind the head, the rest, how far the head leans, where its hat sits, the ribbon of straw
    (fisher_back, fisher_body, fisher_head, -5, -16, "e8403a"),
    (sailor_back, sailor_body, sailor_head, -2, -16, "2a5078"),
    (lady_back, lady_body, lady_head, 5, -18, "0e9a92"),
)
FARMER = (((0, "e8b878"), (.5, "b87a42"), (1, "744420")),
          ((0, "fffbe0"), (.4, "ffe8a8"), (.75, "9ad4c8"), (1, "3a90b0")))
LANDLORD = (((0, "fff2a0"), (.5, "ffc23a"), (1, "b8661a")),
            ((0, "ff9a5a"), (.45, "d83a34"), (1, "6a0e24")))


def portrait(pen, number, is_landlord):
    back, body, head, lean, brim, ribbon = PEOPLE[number]
    frame(pen, *(LANDLORD if is_landlord else FARMER))
    hold_inside(pen)
    pen.translate(0, 8)
    pen.rotate(math.radians(lean))
    back(pen)
    pen.rotate(-math.radians(lean))
    body(pen)
    pen.rotate(math.radians(lean))
    head(pen)
    pen.translate(0, brim)
    pen.ellipse(0, 3, 24, 9)
    pen.paint_in(INK, .22)
    if is_landlord:
        crown(pen)
    else:
        straw(pen, ribbon)
