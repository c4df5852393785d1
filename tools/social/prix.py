"""The grand prix: the champion's prizes, medals, buttons; and the doors to all contests, as they hang in the hall."""
import math

from sea import contests, lights
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.words import DIGITS, GOLD, SILVER, add_strip

page = Page("Image/compete")
save = page.save

# The doors.


def door(name, top, bottom):
    def hang(draw):
        def whole(pen):
            pen.box(0, 0, 200, 150, 14)
            pen.paint_in(down(0, 150, (0, top), (1, bottom)))
            pen.clip()
            draw(pen)
        page.add("comp_" + name, 200, 150, whole)
    return hang


@door("challenge", "2f78b8", "0a2748")
def challenge(pen):
    """Lightning on a shield."""
    pen.move_to(100, 20)
    for point in (118, 34), (146, 34), (146, 64):
        pen.line_to(*point)
    pen.curve_to(146, 96, 118, 112, 100, 120)
    pen.curve_to(82, 112, 54, 96, 54, 64)
    for point in (54, 34), (82, 34):
        pen.line_to(*point)
    pen.close_path()
    pen.paint_in("e0472f")
    pen.outline("ffe38a", 5)
    pen.shape([(104, 34), (76, 74), (98, 74), (92, 104), (126, 62), (104, 62)])
    pen.paint_in("ffe38a")


@door("prix", "ffe79a", "e88a1a")
def prix(pen):
    pen.translate(100, 74)
    pen.scale(.68, .68)
    contests.trophy(pen)


@door("duel", "f58a5a", "6a2a78")
def duel(pen):
    """Crossed swords."""
    ink = "5a2408"
    for side in (-1, 1):
        pen.save()
        pen.translate(100, 70)
        pen.rotate(side * math.pi / 4)
        pen.shape([(-8, 28), (-8, -54), (0, -68), (8, -54), (8, 28)])
        pen.outline(ink, 6)
        pen.paint_in("b4c8dc")
        pen.shape([(0, 28), (0, -68), (8, -54), (8, 28)])
        pen.paint_in("f4faff")
        pen.new_path()
        for x, y, width, height, color in (-5, 34, 10, 24, "8a3a2a"), (-20, 27, 40, 10, "ffcf4a"):
            pen.box(x, y, width, height, 4)
            pen.outline(ink, 6)
            pen.paint_in(down(y, y + height, (0, lighter(color, .35)), (1, color)))
            pen.new_path()
        pen.dot(0, 62, 11, ink)
        pen.dot(0, 62, 8, "ffcf4a")
        pen.restore()


# Prizes of champions, with room for the amount: in the middle, or on a plate below.


def plate(pen, y, color):
    pen.box(-50, y - 16, 100, 32, 9)
    pen.paint_in(down(y - 16, y + 16, (0, darker(color, .35)), (1, darker(color, .7))))
    pen.outline("ffe08a", 2.4)
    pen.new_path()


@page.still("champion_reward_001", 120, 106)
def wreath(pen):
    """Laurel around a medal."""
    for side in (-1, 1):
        for i in range(8):
            x, y = lights.on_circle(46, .25 + side * (.035 + i * .052))
            pen.ellipse(x, y - 1, 13, 6, 90 + side * (20 - i * 19) + (0 if side > 0 else 180))
            pen.paint_in(down(y - 12, y + 12, (0, "b8f08a"), (1, "2f8a2a")))
            pen.outline("0e3a10", 1.6)
            pen.new_path()
    pen.dot(0, 0, 37, "7a3206")
    pen.dot(0, 0, 34, down(-34, 34, (0, "ffeaa0"), (1, "d8821a")))
    pen.dot(0, 0, 27, "8a4a10", .55)


@page.still("champion_reward_002", 110, 102)
def chest(pen):
    """Full of coins."""
    for i in range(7):
        pen.save()
        pen.translate(-33 + i * 11, -16 - (i % 3) * 7)
        lights.coin(pen, 13, i * .13)
        pen.restore()
    pen.box(-46, -12, 92, 50, 7)
    pen.paint_in(down(-12, 38, (0, "c8743a"), (1, "6a3010")))
    pen.outline("3a1404", 3)
    pen.new_path()
    for x in (-40, 28):
        pen.box(x, -12, 12, 50)
        pen.paint_in("ffd24a")
        pen.outline("3a1404", 1.6)
        pen.new_path()
    plate(pen, 51 - 15, "a8321e")


@page.still("champion_reward_003", 110, 114)
def cup(pen):
    pen.save()
    pen.translate(0, -10)
    pen.scale(.54, .54)
    contests.trophy(pen)
    pen.restore()
    plate(pen, 57 - 18, "5a3a8a")


add_strip("num_champion_reward", DIGITS, 25, 31, GOLD, page)
add_strip("num_prix_range", "–" + DIGITS, 15, 21, SILVER, page)  # begins with "/"

# Medals; the number is written on them.
for place, color in ((1, "f0b01e"), (2, "a8bccc"), (3, "c8783a")):
    def medal(pen, color=color):
        for side in (-1, 1):
            pen.shape([(side * 3, 4), (side * 17, 4), (side * 20, 24), (side * 12, 19), (side * 6, 26)])
            pen.paint_in("c8302a")
            pen.outline("4a0a08", 1.6)
            pen.new_path()
        pen.dot(0, -4, 20, darker(color, .6))
        pen.dot(0, -4, 18, down(-22, 14, (0, lighter(color, .6)), (1, color)))
        pen.dot(0, -4, 13, darker(color, .25), .6)
    page.still("compete_ranktag_%02d" % place, 46, 54)(medal)

# Buttons that choose a kind of ranking, and how they look when it is chosen.
for name, text in ("dayrank", "By day"), ("weakrank", "By week"):
    for ending, color, ink in ("", "2a6a9a", "cfe8f8"), ("_s", "e08a1e", "ffffff"):
        def choice(pen, text=text, color=color, ink=ink):
            pen.box(-84, -23, 168, 46, 14)
            pen.paint_in(down(-23, 23, (0, lighter(color, .3)), (1, darker(color, .25))))
            pen.outline(lighter(color, .55), 2.4)
            pen.new_path()
            pen.words(text, 0, 0, 21, ink, darker(color, .7), 2)
        page.still("prix_btn_" + name + ending, 174, 52)(choice)

page.still("compete_rays", 300)(contests.rays)


@page.still("compete_light", 290, 96)
def light(pen):
    """Around the button while an entry is free."""
    for grown, alpha in (14, .25), (8, .5), (3, 1):
        pen.box(-130, -34, 260, 68, 18)
        pen.outline("ffe98a", grown, alpha)
        pen.new_path()
