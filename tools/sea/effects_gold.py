"""Coins and diamonds, what a big catch is announced with, the great shows, and the clown's presents."""
import math

from sea import lights
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page

gold = Page("Fish/gold_effects")
shows = Page("Fish/fish_shows")

SCORE = ("c8f4ff", "3a9af0", "0f3f8a")
gold.film("gold_100_%02d", 4, 42, loops=True)(lambda pen, part: lights.coin(pen, 17, part))
gold.film("score_100_%02d", 4, 42, loops=True)(lambda pen, part: lights.coin(pen, 17, part, SCORE, "star"))
gold.still("coins", 8)(lambda pen: None)  # of which the holders of coins are cut
gold.still("prop_diamond", 62)(lambda pen: (pen.translate(0, -5), lights.gem(pen, 25, "3ab8ff")))


@gold.still("prop_diamond_bg", 120)
def behind_diamond(pen):
    pen.glow(0, 0, 58, "8ad8ff", .8)
    for i in range(5):
        lights.star(pen, *lights.on_circle(44, i / 5), 6, "d8f4ff")


@gold.still("yuanpan_01", 200)
def disk(pen):
    pen.dot(0, 0, 97, "7a4208")
    pen.dot(0, 0, 94, down(-94, 94, (0, "ffe48a"), (1, "c87a14")))
    pen.dot(0, 0, 84, round_about(0, 0, 84, (0, "ff8a3a"), (1, "b8321e")))
    for i in range(12):
        pen.shape([(0, 0), lights.on_circle(84, i / 12 - .02), lights.on_circle(84, i / 12 + .02)])
        pen.paint_in("ffd86a", .35)
        pen.dot(*lights.on_circle(89, i / 12), 3.4, "fff6d0")
    pen.dot(0, 0, 58, "8a1e14", .55)


@gold.still("yuanpan_02", 220)
def ring(pen):
    pen.glow(0, 0, 108, "ffc84a", .35, .6)
    pen.ellipse(0, 0, 98)
    pen.outline("ffe9a0", 6, .9)
    pen.new_path()


@gold.still("yuanpan_03", 210, 200)
def ribbon(pen):
    """Lies low: the game puts a name on it, 70 above the lower edge."""
    for side in (-1, 1):
        pen.shape([(side * 101, 18), (side * 65, 18), (side * 65, 68), (side * 101, 68), (side * 89, 43)])
        pen.paint_in("a8261a")
        pen.outline("4a0a08", 2)
    pen.box(-85, 4, 170, 52, 8)
    pen.paint_in(down(4, 68, (0, "ff7a4a"), (1, "c4301e")))
    pen.outline("ffd86a", 2.5)
    pen.new_path()


# The shows.


@shows.still("show_rays", 460)
def rays(pen):
    for i in range(18):
        pen.shape([(0, 0), lights.on_circle(228, i / 18 - .013), lights.on_circle(228, i / 18 + .013)])
        pen.paint_in(round_about(0, 0, 228, (0, "fff6c0", .9), (.5, "ffe07a", .5), (1, "ffc84a", 0)))
    pen.new_path()
    pen.glow(0, 0, 150, "fff0b0", .7)


def wheel(radius, hole, marks, colors, size):
    """The n-th mark stands n tenths clockwise from above."""
    def draw(pen):
        pen.dot(0, 0, radius, "5a2a08")
        pen.dot(0, 0, radius - 3, "f6cf6a")
        for i, mark in enumerate(marks, 1):
            middle, color = i / 10 - .25, colors[i % 2]
            pen.new_path()
            pen.move_to(0, 0)
            pen.arc(0, 0, radius - 9, (middle - .05) * lights.TURN, (middle + .05) * lights.TURN)
            pen.close_path()
            pen.paint_in(round_about(0, 0, radius, (hole / radius, lighter(color, .35)), (1, darker(color, .15))))
            pen.outline("f6cf6a", 2)
            pen.save()
            pen.rotate(i / 10 * lights.TURN)
            pen.words(mark, 0, 4 - (radius + hole) / 2 - (radius - hole) * .12, size, "ffffff", "3a1408", 2.5)
            pen.restore()
        pen.new_path()
        pen.dot(0, 0, hole, "5a2a08")
        pen.dot(0, 0, hole - 3, down(-hole, hole, (0, "ffe9a0"), (1, "c07a1a")))
    return draw


VALUES = [str(200 + 200 * i) for i in range(1, 11)]
FACTORS = ["×%g" % (.5 + .5 * i) for i in range(1, 11)]
shows.still("linglong_1", 424)(wheel(208, 132, VALUES, ("c4302a", "f0a83a"), 26))
shows.still("linglong_2", 268)(wheel(130, 34, FACTORS, ("2a5fc4", "3ac4d8"), 21))


@shows.still("linglong_arrow", 44, 110)
def arrow(pen):
    pen.shape([(-16, -50), (16, -50), (0, 50)])
    pen.paint_in(down(-50, 50, (0, "fff6c0"), (1, "e0861a")))
    pen.outline("6a3208", 3)
    pen.new_path()
    pen.dot(0, -36, 10, "e8322a")
    pen.dot(-3, -39, 4, "ffb0a0")


@shows.still("linglong_lights", 470)
def lamps(pen):
    for i in range(20):
        pen.glow(*lights.on_circle(222, i / 20), 12, ("fff6a0", "ff9a5a")[i % 2], 1, .35)


@shows.still("jubaopen_bowl", 430, 210)
def bowl(pen):
    for i in range(26):
        row, column = i // 9, i % 9 - 4
        pen.save()
        pen.translate(column * (40 - row * 5) + row * 7, -38 - row * 17 + abs(column) * 3)
        lights.coin(pen, 21, .12 + (i * 7 % 5) * .06)
        pen.restore()
    pen.soft([(-208, -46), (-180, -30), (0, -22), (180, -30), (208, -46), (178, 40), (96, 88), (-96, 88), (-178, 40)])
    pen.paint_in(down(-46, 90, (0, "ffe48a"), (.4, "e09a22"), (1, "8a4a0a")))
    pen.outline("5a2a04", 4)
    pen.line([(-196, -26), (-100, -8), (0, -3), (100, -8), (196, -26)], "fff4c0", 5, .8)
    for x in (-110, 0, 110):
        y = 34 - abs(x) * .06
        pen.dot(x, y, 19, "7a3a08")
        pen.dot(x, y, 15, "e8322a")
        pen.dot(x - 4, y - 5, 5, "ffc0b0")


@shows.still("reels", 360, 164)
def reels(pen):
    pen.box(-179, -81, 358, 162, 16)
    pen.paint_in(down(-81, 81, (0, "e8b04a"), (1, "8a4a0e")))
    for i in range(4):
        pen.box(-170 + 85.5 * i, -74, 82, 148, 8)
        pen.paint_in(down(-74, 74, (0, "c8b89a"), (.3, "fffaf0"), (.7, "fffaf0"), (1, "b8a686")))
    pen.new_path()


@shows.still("band", 64, 150)
def band(pen):
    """Behind great words; may be drawn out to the sides."""
    pen.rectangle(-32, -70, 64, 140)
    pen.paint_in(down(-70, 70, (0, "0a2a4a", 0), (.15, "0a2a4a", .85), (.85, "0a2a4a", .85), (1, "0a2a4a", 0)))
    pen.new_path()
    pen.rectangle(-32, -60, 64, 3)
    pen.rectangle(-32, 57, 64, 3)
    pen.paint_in("f0c860", .9)
    pen.new_path()


@shows.still("lucky_card", 84, 112)
def card(pen):
    pen.box(-40, -54, 80, 108, 10)
    pen.paint_in(down(-54, 54, (0, "7a4ae0"), (1, "3a1a9a")))
    pen.outline("ffe08a", 4)
    pen.box(-30, -44, 60, 88, 6)
    pen.outline("ffe08a", 1.5, .7)
    pen.new_path()
    pen.words("?", 0, -2, 52, "ffe9a0", "2a0a6a", 3)


@shows.still("hand", 62, 70)
def hand(pen):
    pen.soft([(-9, -30), (-3, -34), (3, -30), (5, -6), (17, -6), (24, 2), (22, 20), (14, 32), (-8, 32), (-22, 12),
              (-18, 4), (-9, 8)])
    pen.paint_in("ffffff")
    pen.outline("2a3a4a", 3)
    pen.new_path()


def launcher(color):
    """Holds a torpedo."""
    def draw(pen):
        edge = darker(color, .65)
        for side in (-1, 1):
            pen.box(side * 17 - 5, -46, 10, 78, 4)
            pen.paint_in(down(-46, 32, (0, lighter(color, .5)), (1, darker(color, .3))))
            pen.outline(edge, 1.8)
        pen.new_path()
        pen.dot(0, 20, 25, edge)
        pen.dot(0, 20, 23, round_about(-7, 12, 32, (0, lighter(color, .6)), (.6, color), (1, darker(color, .4))))
        pen.dot(0, 20, 9, "d8322a")
    return draw


for number, color in enumerate(("5f7f8f", "c8d4dc", "f0b830", "bfe8f0"), 1):
    shows.still("launcher_%d" % number, 84, 96)(launcher(color))


# The clown's presents.


def nose(pen, size):
    pen.dot(0, 0, size, round_about(-5, -5, size * 1.4, (0, "ffb0b0"), (.4, "f0303a"), (1, "9a0a1a")))


def ball(pen, size):
    for i in range(6):
        pen.new_path()
        pen.move_to(0, 0)
        pen.arc(0, 0, size, i * math.pi / 3, (i + 1) * math.pi / 3)
        pen.paint_in(("f0483a", "ffffff", "3a8ae0")[i % 3])
    pen.ellipse(0, 0, size)
    pen.outline("2a2440", 2)
    pen.new_path()


def hat(pen, size):
    pen.shape([(-size * .8, size * .7), (0, -size), (size * .8, size * .7)])
    pen.paint_in("7a4ae0")
    pen.outline("2a1060", 2)
    pen.dot(0, -size, size * .28, "ffd23a")
    for x, y in ((-.3, .35), (.25, .2), (0, -.3)):
        pen.dot(size * x, size * y, size * .14, "ffffff")


def horn(pen, size):
    pen.shape([(-size, -size * .12), (size * .4, -size * .45), (size * .9, -size * .75), (size * .9, size * .75),
               (size * .4, size * .45), (-size, size * .12)])
    pen.paint_in(down(-size, size, (0, "fff0a0"), (1, "e09a1e")))
    pen.outline("6a3a08", 2)
    pen.new_path()
    pen.dot(-size * .95, 0, size * .32, "d8322a")


def on_button(color, present):
    def draw(pen):
        pen.dot(0, 1, 31, darker(color, .6))
        pen.dot(0, 0, 29, "fff4dc")
        pen.dot(0, 0, 25, round_about(-6, -8, 34, (0, lighter(color, .6)), (1, color)))
        present(pen, 15)
    return draw


for number, (color, present) in enumerate((("ff4a5a", nose), ("ffd23a", ball), ("4ab8ff", hat), ("8ae04a", horn)), 1):
    gold.still("clown_rw_%d" % number, 66)(on_button(color, present))
    gold.still("clown_rw_eff_%d" % number, 66)(lambda pen: (pen.glow(0, 0, 32, color, .8), present(pen, 17)))


@gold.still("clown_bullet", 80)
def cannonball(pen):
    pen.dot(0, 0, 34, "2a3040")
    pen.glow(-10, -12, 16, "ffffff", .6)
    pen.line([(20, -26), (28, -36)], "ffb04a", 5)
