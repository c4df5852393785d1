"""The faces that players choose from. Heads are drawn around the bridge of the nose, as those in `players`."""
import math

from sea import sheet
from sea.pen import darker, down, lighter, mix
from tables import players
from tables.banker import INK, both, inked
from tables.players import ear, face, look

SIZE, LARGE = 116, 1.2
SLIM = ((0, -27), (20, -20), (25, -2), (21, 15), (11, 28), (0, 32), (-11, 28), (-21, 15), (-25, -2), (-20, -20))


def shoulders(pen, skin, cloth):
    pen.soft([(-10, 20), (10, 20), (12, 33), (30, 40), (50, 76), (-50, 76), (-30, 40), (-12, 33)])
    inked(pen, mix(skin, "a04a28", .3), 2.4)
    pen.soft([(-60, 76), (-46, 40), (-25, 33), (-14, 41), (0, 44), (14, 41), (25, 33), (46, 40), (60, 76)])
    inked(pen, down(30, 48, (0, lighter(cloth, .3)), (1, cloth)), 2.4)


def cheeks(pen):
    for x in (-15, 17):
        pen.glow(x, 11, 8, "f0483a", .5, .3)


def nose(pen, color):
    pen.line([(0, 5), (3.8, 9.2), (0, 10.8)], color, 2)


def brows(pen, color, width):
    for side in (-1, 1):
        pen.line([(side * 6 + 1, -13.6), (side * 12 + 1, -15), (side * 18 + 1, -11)], color, width)


def lashes(pen):
    for side in (-1, 1):
        pen.line([(side * 15.6, -3.6), (side * 20, -7)], INK, 2.2)


def laugh(pen):
    pen.soft([(-10, 16), (0, 18.4), (12, 15), (8.4, 23), (1, 25.6), (-6.4, 23.4)])
    inked(pen, "8a1e24", 2)
    pen.soft([(-7.8, 17.6), (0, 19.4), (9.8, 16.8), (7.4, 20.4), (0, 21.8), (-5.4, 20.8)])
    pen.paint_in("ffffff")
    pen.new_path()


def smile(pen, lips):
    pen.soft([(-11, 14.4), (-4, 17), (1, 17.8), (6, 16.6), (13, 13.2), (9, 20.6), (1.4, 23.8), (-6, 21.4)])
    inked(pen, lips, 1.6)
    pen.line([(-10.4, 15), (-5, 18.6), (1.4, 20), (8, 18.2), (12.6, 13.8)], darker(lips, .55), 1.6)


def womans_face(pen, skin, iris, eyes, brow, lines):
    face(pen, SLIM, skin)
    cheeks(pen)
    look(pen, 10.6, iris, eyes)
    lashes(pen)
    brows(pen, brow, 2.4)
    nose(pen, lines)


def landlords_guest(pen, number, up):
    """One of those at his table, with higher shoulders."""
    back, body, head, *_ = players.PEOPLE[number]
    back(pen)
    pen.translate(0, -up)
    body(pen)
    pen.translate(0, up)
    head(pen)


# A lad whom no comb ever tamed.


def lad(pen):
    landlords_guest(pen, 0, 9)
    tuft = [(-24, -23), (-27, -32), (-16, -31), (-13, -39), (-4, -34), (5, -41), (10, -33), (21, -36), (19, -28),
            (26, -21)]
    pen.soft([*tuft, (10, -20), (-10, -20)])
    pen.paint_in(down(-30, 0, (0, lighter(players.GINGER, .2)), (1, players.GINGER)))
    pen.line(tuft, INK, 2.2)


# A woman with long hair and a flower in it.

BROWN = "8e4c26"


def woman(pen):
    skin = "ffd8b8"
    pen.soft([(0, -36), (25, -30), (35, -8), (37, 14), (43, 40), (30, 60), (-30, 60), (-43, 40), (-37, 14), (-35, -8),
              (-25, -30)])
    inked(pen, darker(BROWN, .35), 2.4)
    shoulders(pen, skin, "12a4b4")
    womans_face(pen, skin, "6a8a2a", 1.08, darker(BROWN, .25), "c8784a")
    smile(pen, "e04a5e")
    shine = down(-36, 40, (0, lighter(BROWN, .3)), (.5, BROWN), (1, darker(BROWN, .15)))
    pen.soft([(-8, -36), (-26, -29), (-35, -8), (-36, 12), (-42, 30), (-36, 41), (-26, 32), (-26, 14), (-26, 0),
              (-18, -12), (-8, -24)])
    inked(pen, shine, 2.2)
    pen.soft([(-9, -36), (8, -38), (27, -29), (35, -8), (36, 12), (42, 30), (36, 41), (26, 32), (26, 14), (27, 0),
              (22, -13), (7, -20), (-9, -28)])
    inked(pen, shine, 2.2)
    for grown, color in ((2, INK), (0, "fffaf0")):
        for i in range(5):
            angle = math.radians(72 * i - 90)
            pen.dot(26 + 6 * math.cos(angle), -19 + 6 * math.sin(angle), 4.4 + grown, color)
    pen.dot(26, -19, 3.6, "ffb020")


# A young man, as most players are until they choose.

DARK = "2e1e20"


def young_man(pen):
    skin = "f4c090"
    shoulders(pen, skin, "f6b81e")
    both(pen, lambda pen: (pen.soft([(0, 48), (11, 32), (21, 30), (21, 39), (10, 52)]), inked(pen, "ffe88a", 2.2)))
    for x in (-27, 27):
        ear(pen, x, 5, skin)
    face(pen, [(0, -27), (21, -20), (27, -2), (24, 16), (13, 30), (0, 33), (-13, 30), (-24, 16), (-27, -2), (-21, -20)],
         skin)
    look(pen, 11, "8a4e1a", 1.06)
    brows(pen, DARK, 3.6)
    nose(pen, "b06a3a")
    laugh(pen)
    pen.soft([(-27, 4), (-31, -10), (-30, -24), (-21, -32), (-11, -39), (6, -41), (24, -41), (37, -34), (32, -26),
              (32, -10), (27, 4), (25, -7), (22, -18), (9, -17), (-4, -21), (-17, -15), (-24, -8)])
    inked(pen, down(-42, 0, (0, "5a4038"), (1, DARK)), 2.2)
    for strand in ([(-19, -20), (-14, -29), (-2, -34)], [(-4, -25), (6, -31), (22, -34)]):
        pen.line(strand, "8e6a58", 2.2)


# An old sailor in a woollen cap.


def old_sailor(pen):
    landlords_guest(pen, 1, 5)
    wool = players.WOOL
    pen.soft([(-30, -16), (-28, -31), (-14, -39), (14, -39), (28, -31), (30, -16)])
    inked(pen, down(-42, -16, (0, lighter(wool, .25)), (1, wool)), 2.4)
    pen.soft([(-34, -10), (-35, -20), (-20, -26), (0, -28), (20, -26), (35, -20), (34, -10), (18, -15), (0, -17),
              (-18, -15)])
    inked(pen, lighter(wool, .3), 2.4)
    for x in range(-24, 25, 8):
        pen.line([(x, -24 + x * x * .004), (x * 1.04, -18 + x * x * .005)], darker(wool, .1), 1.8)


# A girl with two puffs of curls.

CURLS = "4e2834"


def girl(pen):
    skin = "a8683c"
    shoulders(pen, skin, "f0702e")
    for grown, color in ((2.4, INK), (0, CURLS)):
        for i in range(7):
            angle = 2 * math.pi * i / 7
            both(pen, lambda pen: pen.dot(29 + 7 * math.cos(angle), -25 + 7 * math.sin(angle), 5 + grown, color))
    both(pen, lambda pen: (pen.dot(29, -25, 7, CURLS),
                           pen.line([(24, -29), (27, -33), (31, -32)], "9a6270", 2.2),
                           pen.line([(31, -23), (34, -27), (38, -25)], "9a6270", 2.2)))
    for x in (-25, 25):
        ear(pen, x, 5, skin)
    womans_face(pen, skin, "7a421a", 1.14, INK, "6e3414")
    laugh(pen)
    pen.soft([(-27, 0), (-27, -18), (-14, -30), (0, -32), (14, -30), (27, -18), (27, 0), (21, -12), (0, -22),
              (-21, -12)])
    inked(pen, down(-30, 0, (0, lighter(CURLS, .2)), (1, CURLS)), 2.2)
    both(pen, lambda pen: (pen.ellipse(21, -22, 3.6, 6, 45), inked(pen, "ffd23a", 2)))


# A blonde woman with a scarf around her hair.

BLONDE, SCARF = "f8ca44", "e23a4e"


def blonde(pen):
    skin = "ffdfc6"
    pen.soft([(0, -34), (26, -28), (36, -8), (36, 12), (43, 24), (34, 60), (-34, 60), (-43, 24), (-36, 12), (-36, -8),
              (-26, -28)])
    inked(pen, "d08a24", 2.4)
    shoulders(pen, skin, SCARF)
    womans_face(pen, skin, "2a8ad8", 1.08, "a8701e", "d08a5a")
    laugh(pen)
    both(pen, lambda pen: (pen.soft([(2, -28), (24, -24), (35, -8), (35, 10), (43, 22), (36, 31), (25, 24), (25, 8),
                                     (23, -6), (14, -13)]),
                           inked(pen, down(-28, 30, (0, lighter(BLONDE, .3)), (1, BLONDE)), 2.2)))
    for tip in -12, 14:
        pen.soft([(1, -36), (tip * .6, -44), (tip * 1.2, -43), (tip, -36)])
        inked(pen, SCARF, 2.2)
    pen.soft([(-35, -10), (-31, -27), (-14, -37), (14, -37), (31, -27), (35, -10), (25, -19), (9, -26), (-9, -26),
              (-25, -19)])
    inked(pen, SCARF, 2.2)
    for x, y in ((-24, -24), (-12, -31), (12, -31), (24, -24)):
        pen.dot(x, y, 2, "ffffff")


PEOPLE = (  # who, how far down, the ground from above to below
    (lad, 56, "7fd8ff", "2c7fd0"),
    (woman, 55, "ffd0dd", "d8598a"),
    (young_man, 58, "bdf0c4", "2f9150"),
    (old_sailor, 57, "ffe79a", "e88a1a"),
    (girl, 58, "d9c4ff", "6d45b8"),
    (blonde, 61, "a8f0e6", "1d8a8a"),
)


def portrait(who, y, top, bottom):
    def draw(pen):
        pen.box(4, 4, SIZE - 8, SIZE - 8, 20)
        pen.paint_in(down(4, SIZE - 4, (0, top), (1, bottom)))
        pen.save()
        pen.clip()
        pen.glow(SIZE / 2, SIZE / 2, 60, "ffffff", .5)
        pen.translate(SIZE / 2, y)
        pen.scale(LARGE, LARGE)
        who(pen)
        pen.restore()
        pen.box(4, 4, SIZE - 8, SIZE - 8, 20)
        pen.outline(INK, 7)
        pen.box(3, 3, SIZE - 6, SIZE - 6, 21)
        pen.outline(down(0, SIZE, (0, "fff0b0"), (.5, "f4c650"), (1, "d8963a")), 5.2)
        pen.new_path()
    return draw


def save():
    for number, person in enumerate(PEOPLE, 1):
        sheet.save(sheet.picture(SIZE, SIZE, portrait(*person)), "Image/select_head_icon_%d.png" % number)
