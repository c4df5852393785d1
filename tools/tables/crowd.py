"""Who watches the dogs or stands around a table: people of the harbour, and some who came out of the water for it."""
import random

from sea.pen import darker, down, lighter

INK = "2a1a14"
SKINS = "ffdcc0", "f0c098", "c88a5c", "8a5636", "ffe6d0", "dca878"
HAIR = "3a2418", "6a3a1c", "c8762a", "e8c46a", "1c1a22", "b8b4b0"
SHIRTS = "e05a4a", "3a8ac8", "f0c040", "4aa870", "f4f0e8", "8a6ac8", "f08a4a", "2a4a78"


def inked(pen, color, width=1.8):
    pen.paint_in(color)
    pen.outline(INK, width)
    pen.new_path()


def arm(pen, sleeve, skin, shoulder, elbow, hand):
    for color, width in ((INK, 11.4), (sleeve, 8)):
        pen.line([shoulder, elbow], color, width)
    for color, width in ((INK, 9), (skin, 5.6)):
        pen.line([elbow, hand], color, width)
    pen.dot(*hand, 5.4, INK)
    pen.dot(*hand, 3.8, skin)


def flag(pen, x, y, side, color):
    """Held at its foot."""
    tip = x + side * 4, y - 30
    pen.line([(x, y + 4), tip], INK, 3)
    pen.soft([(tip[0] + side * u, tip[1] + v) for u, v in ((0, 0), (12, 1), (25, 8), (11, 13), (-2, 16))])
    inked(pen, color, 1.6)


# Hats, from the middle of the head.


def sailor(pen, color):
    pen.box(-12, -16, 24, 6, 2)
    inked(pen, "ffffff")
    pen.soft([(-13, -16), (-11, -23), (0, -25), (11, -23), (13, -16)])
    inked(pen, "ffffff")
    pen.line([(-11, -13), (11, -13)], "2a5a9a", 2)


def captain(pen, color):
    pen.soft([(-15, -15), (-17, -22), (0, -28), (17, -22), (15, -15), (0, -13)])
    inked(pen, "f8f8f4")
    pen.soft([(-13, -12), (0, -15), (15, -12), (18, -8), (4, -9)])
    inked(pen, "1c2a44")
    pen.dot(0, -19, 3, "f0b830")


def straw(pen, color):
    pen.soft([(-10, -12), (-9, -23), (0, -25), (9, -23), (10, -12)])
    inked(pen, "f0d080")
    pen.ellipse(0, -11, 21, 4.6)
    inked(pen, "f0d080")
    pen.line([(-9, -15), (0, -13.6), (9, -15)], color, 3)


def rain(pen, color):
    pen.soft([(-11, -10), (-10, -22), (0, -26), (10, -22), (12, -10)])
    inked(pen, "f6c22e")
    pen.soft([(-22, -4), (-12, -12), (0, -13), (12, -12), (18, -7), (4, -9), (-10, -8)])
    inked(pen, "f6c22e")


def cap(pen, color):
    pen.soft([(-14, -8), (-12, -20), (0, -23), (12, -20), (14, -8), (0, -11)])
    inked(pen, color)
    pen.soft([(2, -12), (16, -11), (23, -7), (12, -7)])
    inked(pen, darker(color, .25))


def woolly(pen, color):
    pen.soft([(-14, -8), (-13, -20), (0, -25), (13, -20), (14, -8)])
    inked(pen, color)
    pen.dot(0, -26, 5, INK)
    pen.dot(0, -26, 3.6, "ffffff")
    pen.line([(-13, -9), (0, -11), (13, -9)], lighter(color, .6), 4)


def scarf(pen, color):
    pen.soft([(-14, -5), (-13, -19), (0, -22), (13, -19), (14, -5), (0, -10)])
    inked(pen, color)
    for x, y in ((-7, -15), (1, -17), (8, -14)):
        pen.dot(x, y, 1.5, "ffffff")


HATS = sailor, None, straw, cap, None, captain, woolly, None, rain, scarf, None, cap


SHOUTS, WONDERS, SMILES = range(3)


def mouth(pen, mood):
    if mood == SHOUTS:
        pen.soft([(-6, 3.5), (0, 4.6), (6, 3.5), (4, 9.6), (0, 11), (-4, 9.6)])
        inked(pen, "8a1e24", 1.2)
        pen.line([(-2.4, 9), (2.4, 9)], "ff8a8a", 2.4)
    elif mood == WONDERS:
        pen.ellipse(0, 7, 3.2, 4)
        inked(pen, "8a1e24", 1.2)
    else:
        pen.line([(-5.5, 4.5), (0, 7.8), (5.5, 4.5)], INK, 1.8)


def eyes(pen, mood, apart=5, y=-1.5):
    for side in (-1, 1):
        if mood == SMILES:
            pen.line([(side * apart - 2.4, y + 1), (side * apart, y - 1.4), (side * apart + 2.4, y + 1)], INK, 1.8)
        else:
            pen.ellipse(side * apart, y, 1.9, 2.5)
            pen.paint_in(INK)
            pen.new_path()


def person(pen, dice, number, cheers=True):
    skin, hair, shirt, color = (dice.choice(colors) for colors in (SKINS, HAIR, SHIRTS, SHIRTS))
    mood, hat = dice.choice((SHOUTS, SHOUTS, SHOUTS, WONDERS, SMILES)), HATS[number % len(HATS)]
    waves = dice.choice(((-1, 1), (-1,), (1,), (), (-1, 1)))
    if not cheers:
        mood, waves = (SMILES, WONDERS, SMILES)[number % 3], ()
    is_woman = dice.random() < .5
    if is_woman:
        pen.soft([(-15, -8), (0, -18), (15, -8), (17, 10), (12, 18), (-12, 18), (-17, 10)])
        inked(pen, hair)
    for side in waves:
        high = dice.uniform(-20, -8)
        hand = side * dice.uniform(20, 25), high
        if dice.random() < .4:
            flag(pen, *hand, side, color)
        arm(pen, shirt, skin, (side * 13, 25), (side * 23, 16), hand)
    pen.soft([(-20, 60), (-19, 26), (-9, 16), (9, 16), (19, 26), (20, 60)])
    inked(pen, shirt)
    if number % 3 == 0:
        for y in (25, 32, 39):
            pen.line([(-17, y), (0, y + 1.5), (17, y)], darker(shirt, .35) if shirt != "f4f0e8" else "2a5a9a", 2.6)
    pen.ellipse(0, 0, 13, 14.5)
    inked(pen, skin)
    for side in (-1, 1):
        pen.dot(side * 8.4, 4, 2.8, "ff7a5a", .35)
    eyes(pen, mood)
    mouth(pen, mood)
    if hat:
        hat(pen, color)
    else:
        pen.soft([(-14, -1), (-14, -12), (-4, -18), (8, -17), (14.5, -9), (14, -1), (9, -8), (-2, -9), (-9, -7)])
        inked(pen, hair)


def octopus(pen, dice, number):
    for side in (-1, 1):
        for reach, high in ((24, -16), (30, 6)):
            for color, width in ((INK, 9.4), ("d86a9a", 6)):
                way = (8, 18), (reach - 4, 20), (reach, high + 10), (reach - 5, high)
                pen.line([(side * x, y) for x, y in way], color, width)
    pen.soft([(-15, 40), (-13, 14), (-18, -6), (-10, -22), (0, -25), (10, -22), (18, -6), (13, 14), (15, 40)])
    inked(pen, down(-25, 30, (0, "f09aba"), (1, "c8507e")))
    eyes(pen, SHOUTS, 6, -1)
    mouth(pen, SHOUTS)


def seal(pen, dice, number):
    for side in (-1, 1):
        pen.soft([(side * 10, 24), (side * 24, 8), (side * 27, -2), (side * 18, 4), (side * 8, 16)])
        inked(pen, "5a6a7c")
    pen.soft([(-19, 60), (-16, 20), (-14, -6), (-8, -17), (0, -19), (8, -17), (14, -6), (16, 20), (19, 60)])
    inked(pen, down(-19, 40, (0, "9aaabc"), (1, "6a7c90")))
    eyes(pen, SHOUTS, 6.5, -4)
    pen.ellipse(0, 5, 8.6, 5.6)
    inked(pen, "d8e0e8", 1.4)
    pen.ellipse(0, 1.4, 3, 2)
    inked(pen, INK, 1)
    for side in (-1, 1):
        pen.line([(side * 5, 5), (side * 15, 3)], INK, 1)
        pen.line([(side * 5, 7), (side * 14, 8)], INK, 1)


def row(seed, count, width, y, guests):
    """All along the width, whose end goes on at its beginning. `guests` are no people: by their seats."""
    def draw(pen):
        dice = random.Random(seed)
        seats = [((i + .5) * width / count + dice.uniform(-4, 4), y + dice.uniform(-3, 4), dice.random())
                 for i in range(count)]
        for i in sorted(range(count), key=lambda i: i * 7 % count):  # who stands in front of whom
            for again in (-width, 0, width):
                pen.save()
                pen.translate(seats[i][0] + again, seats[i][1])
                guests.get(i, person)(pen, random.Random(seats[i][2]), i + seed)
                pen.restore()
    return draw
