"""The cards of the rooms in the hall: a view into each water, in a frame, with room for a title above; and who lives
there, to swim before it."""
import math
import random

from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page
from sea.underwater import (BAND, FINE, HEIGHT, WIDTH, blurred, branches, bubbles, card, coin, crystals, fan, grass,
                            ground, rays, rock, swims, tubes, water)

page = Page("Image/hall_rooms")
views = Page("")  # a file each: together they would share too few colours


def framed(name):
    def keep(draw):
        views.add(name, WIDTH, HEIGHT, lambda pen: card(pen, draw), FINE)
        return draw
    return keep


@framed("room_shallows")
def shallows(pen):
    water(pen, (0, "b8f4f6"), (.3, "5fd6e6"), (.75, "2fb0d4"), (1, "1c8fbc"))
    blurred(pen, WIDTH, 5, lambda pen: [rock(pen, x, 214, w, h, "5cc0d2", x)
                                        for x, w, h in ((40, 130, 70), (262, 150, 92), (160, 110, 34))])
    ground(pen, [(-20, 214), (60, 204), (150, 212), (230, 202), (320, 210)], "f4e6b0", "d8b878")
    ground(pen, [(-20, 236), (70, 226), (160, 236), (250, 224), (320, 232)], "ffeeb8", "d0a25c", "fffbe0")
    for y, x in (248, 60), (256, 150), (246, 214), (262, 90), (260, 240):
        pen.line([(x - 22, y), (x, y - 3), (x + 22, y)], "c79a54", 1.8, .5)
    rays(pen, 176, "fffbe0", .5, 4)
    grass(pen, 26, 240, 66, "3fae6a", 1, 6)
    grass(pen, 276, 236, 50, "52b86a", 2)
    rock(pen, 252, 246, 44, 22, "a8a08c", 6)
    tubes(pen, 60, 246, 26, "f08a6a", 5)
    pen.soft([(196 + (15 if i % 2 == 0 else 5) * math.sin(i * math.pi / 5),
               250 - (9 if i % 2 == 0 else 3) * math.cos(i * math.pi / 5)) for i in range(10)])
    pen.paint_in("f8784a")
    pen.outline("a83a1c", 1.6)
    pen.new_path()
    for x, y, length in (40, 92, 26), (66, 104, 24), (52, 118, 22), (86, 92, 22):
        swims(pen, "Sardine", x, y, length, x / 40, "8fe6ee", .35)
    bubbles(pen, 262, 190, 7, 3)


@framed("room_reef")
def reef(pen):
    water(pen, (0, "7fe0ea"), (.35, "2aa6cf"), (.8, "17659f"), (1, "0d4478"))
    blurred(pen, WIDTH, 4, lambda pen: [rock(pen, x, 226, w, h, "2f86b4", x)
                                        for x, w, h in ((20, 150, 120), (286, 150, 138), (150, 150, 50))])
    rays(pen, 150, "dffcff", .42, 9)
    blurred(pen, WIDTH, 1.5, lambda pen: (branches(pen, 92, 224, 70, "5a8fc8", 3), fan(pen, 206, 222, 48, "6a78c0", 4)))
    ground(pen, [(-20, 204), (40, 212), (110, 234), (180, 236), (250, 214), (320, 200)], "3a7f9c", "163a5c", "7fd0d8")
    branches(pen, 26, 232, 112, "f2664e", 7, -.05)
    fan(pen, 270, 230, 74, "d85ab0", 8)
    tubes(pen, 222, 246, 44, "f6b23a", 3)
    branches(pen, 74, 252, 56, "ffb84a", 12, .1)
    rock(pen, 150, 266, 90, 26, "4a7f8c", 5)
    fan(pen, 118, 260, 26, "7f6ae0", 2)
    tubes(pen, 184, 262, 24, "58c8a0", 6)
    for x, y, length in (214, 92, 26), (236, 106, 24), (254, 90, 22), (226, 122, 20):
        swims(pen, "Butterflyfish", x, y, length, x / 50, "7fe0ea", .25)
    bubbles(pen, 48, 130, 4, 2)


@framed("room_deep")
def deep(pen):
    water(pen, (0, "3a92cc"), (.35, "175a96"), (.75, "0a2f5c"), (1, "051a38"))
    blurred(pen, WIDTH, 5, lambda pen: [rock(pen, x, 262, w, h, "15487c", x)
                                        for x, w, h in ((16, 130, 150), (292, 130, 176), (214, 90, 70))])
    rays(pen, 170, "a8e4ff", .55, 21, .9)
    ground(pen, [(-20, 226), (50, 240), (150, 250), (250, 238), (320, 222)], "123a62", "04132a", "2f78a8")
    for x, y, h in (20, 250, 74), (286, 246, 84), (262, 256, 44):
        grass(pen, x, y, h, "14566c", x, 5)
    for x, y in (52, 216), (246, 206), (222, 226), (84, 232):
        pen.glow(x, y, 15, "5ff0e0", .6)
        pen.dot(x, y, 2.4, "d8fff8")
    bubbles(pen, 40, 150, 5, 8)


@framed("room_cave")
def cave(pen):
    water(pen, (0, "123a5c"), (1, "0a2036"))
    blurred(pen, WIDTH, 9, lambda pen: (pen.ellipse(216, 128, 92, 116), pen.paint_in(
        round_about(216, 90, 124, (0, "d8fff0"), (.35, "5fe0d8"), (1, "1a7aa0")))))
    blurred(pen, WIDTH, 3, lambda pen: [rock(pen, x, 226, w, h, "2a7f9c", x)
                                        for x, w, h in ((150, 60, 44), (276, 60, 66))])
    rays(pen, 236, "e8fff0", .6, 5, .62)
    walls = "2b2350"
    for side in (-1, 1):
        edge = [(216 + side * x, y) for x, y in
                ((44, 40), (70, 66), (84, 92), (82, 120), (100, 150), (96, 184), (112, 222), (104, 280))]
        pen.soft(edge, closed=False)
        pen.line_to(216 + side * 250, 280)
        pen.line_to(216 + side * 250, 20)
        pen.close_path()
        pen.paint_in(round_about(216, 120, 210, (0, lighter(walls, .3)), (.5, "3f3474"), (.75, walls), (1, "120d28")))
        pen.new_path()
        pen.line(edge, "7fe8e0", 2.2, .5)
    for x, length in (118, 22), (142, 40), (166, 24), (262, 26), (280, 38):
        pen.shape([(x - 9, 0), (x - 9, BAND), (x + 1, BAND + length), (x + 9, BAND), (x + 9, 0)])
        pen.paint_in(down(BAND, BAND + length, (0, "1a1438"), (1, "55489a")))
        pen.new_path()
    ground(pen, [(-20, 216), (60, 222), (150, 232), (240, 222), (320, 212)], "4a3f80", "130e2a", "8fe0e0")
    for x, y, size, color in (36, 218, 46, "6af0d8"), (70, 226, 30, "b08aff"), \
            (280, 216, 34, "b08aff"):
        crystals(pen, x, y, size, color)


@framed("room_prix")
def prix(pen):
    pen.rectangle(0, 0, WIDTH, HEIGHT)
    pen.paint_in(round_about(150, 140, 190, (0, "ffe27a"), (.35, "f79a2a"), (.75, "c2431c"), (1, "6a1a1a")))
    pen.new_path()

    def beams(pen):
        for i in range(14):
            way = i * math.pi / 7 + .1
            pen.shape([(150, 140), (150 + 300 * math.cos(way), 140 + 300 * math.sin(way)),
                       (150 + 300 * math.cos(way + .2), 140 + 300 * math.sin(way + .2))])
            pen.paint_in(round_about(150, 140, 200, (0, "fff6c8", .75), (1, "ffd86a", .05)))
            pen.new_path()
    blurred(pen, WIDTH, 1, beams)
    pen.glow(150, 140, 110, "fffbe0", .85)
    dice = random.Random(3)
    for _ in range(26):
        x, y = dice.uniform(12, 288), dice.uniform(60, 220)
        if abs(x - 150) > 66:
            pen.save()
            pen.translate(x, y)
            pen.rotate(dice.uniform(0, 3))
            pen.box(-4, -2, 8, 4, 1)
            pen.paint_in(dice.choice(["ffffff", "5fd0ff", "ff6a8a", "ffe14a", "7fe07a"]), .9)
            pen.restore()
            pen.new_path()
    heap = [(dice.uniform(4, 296), dice.uniform(0, 1)) for _ in range(110)]
    for x, part in sorted(heap, key=lambda place: place[1]):
        coin(pen, x, 222 + 44 * part + 14 * math.cos((x - 150) / 48), 10, dice.uniform(.45, 1))


def figure(name, width, height):
    """What moves before a view, drawn around its middle."""
    def keep(draw):
        page.middle(name, width, height, draw, FINE)
        return draw
    return keep


def life(name, fish, length, width, height, beat=.2, right=False):
    figure(name, width, height)(lambda pen: swims(pen, fish, 0, 0, length, beat, right=right))


life("card_clownfish", "Clownfish", 128, 220, 140, .15)
life("card_seahorse", "Seahorse", 84, 120, 120)
life("card_lionfish", "Lionfish", 138, 260, 180, .15)
life("card_tang", "Blue Tang", 62, 120, 80, .4, right=True)
life("card_shark", "Shark", 212, 360, 180, .1)
life("card_lanternfish", "Lanternfish", 66, 120, 90, .2, right=True)


@figure("card_chest", 150, 124)
def chest(pen):
    """Open, full of gold."""
    pen.glow(0, -6, 66, "ffe27a", .8)
    wood, edge = "a8622a", "3a1c08"
    pen.soft([(-50, -18), (-46, -50), (0, -58), (46, -50), (50, -18)], closed=False)
    pen.close_path()
    pen.paint_in(down(-58, -18, (0, "6a3812"), (1, "3a1c08")))
    pen.outline(edge, 3)
    pen.new_path()
    dice = random.Random(7)
    for row in range(4):
        for i in range(9 - row * 2):
            coin(pen, (i - (8 - row * 2) / 2) * 10.5 + dice.uniform(-2, 2), -8 - row * 8, 8.5, dice.uniform(.75, 1))
    for x, y, color in (-20, -26, "ff5a6a"), (22, -22, "5ae0ff"):
        pen.shape([(x - 8, y - 2), (x - 4, y - 8), (x + 4, y - 8), (x + 8, y - 2), (x, y + 8)])
        pen.paint_in(down(y - 8, y + 8, (0, lighter(color, .6)), (1, darker(color, .2))))
        pen.outline(darker(color, .6), 1.4)
        pen.new_path()
    pen.box(-52, -6, 104, 50, 7)
    pen.paint_in(down(-6, 44, (0, lighter(wood, .2)), (.5, wood), (1, darker(wood, .45))))
    pen.outline(edge, 3)
    pen.new_path()
    for y in 10, 27:
        pen.line([(-50, y), (0, y), (50, y)], edge, 1.6, .6)
    for x in -38, 38:
        pen.rectangle(x - 6, -6, 12, 50)
        pen.paint_in(down(-6, 44, (0, "ffe48a"), (.5, "f0b030"), (1, "a8620c")))
        pen.outline(edge, 1.6)
        pen.new_path()
    pen.box(-11, -10, 22, 24, 5)
    pen.paint_in(down(-10, 14, (0, "fff0a8"), (1, "d8900c")))
    pen.outline(edge, 2.4)
    pen.dot(0, 0, 3.4, edge)
    pen.rectangle(-1.5, 0, 3, 8)
    pen.paint_in(edge)
    pen.new_path()


@figure("card_trophy", 170, 150)
def trophy(pen):
    gold = down(-64, 40, (0, "fff8d0"), (.4, "ffd24a"), (1, "c8780c"))
    edge = "6a3206"
    for side in (-1, 1):
        for color, width in (edge, 13), ("ffd24a", 7.5):
            pen.line([(side * 36, -46), (side * 64, -46), (side * 62, -16), (side * 30, -4)], color, width)
    pen.soft([(-42, -62), (42, -62), (40, -26), (22, 8), (0, 16), (-22, 8), (-40, -26)])
    pen.paint_in(gold)
    pen.outline(edge, 3.4)
    pen.new_path()
    pen.shape([(-9, 12), (9, 12), (12, 38), (-12, 38)])
    pen.paint_in(gold)
    pen.outline(edge, 3)
    pen.new_path()
    pen.ellipse(0, -61, 42, 7)
    pen.paint_in(down(-68, -54, (0, "b8700a"), (1, "ffe48a")))
    pen.outline(edge, 2.6)
    pen.new_path()
    pen.box(-34, 36, 68, 24, 6)
    pen.paint_in(down(36, 60, (0, "5a86e0"), (1, "23408a")))
    pen.outline("101c44", 3)
    pen.new_path()
    pen.shape([(20 * (1 if i % 2 == 0 else .45) * math.sin(i * math.pi / 5),
                -26 - 20 * (1 if i % 2 == 0 else .45) * math.cos(i * math.pi / 5)) for i in range(10)])
    pen.paint_in(down(-46, -6, (0, "ff8a6a"), (1, "d8342a")))
    pen.outline("7a1410", 2.2)
    pen.new_path()
    pen.ellipse(-28, -34, 4.5, 17, 10)
    pen.paint_in("ffffff", .6)
    pen.new_path()


@figure("card_locked", 56, 56)
def locked(pen):
    """Behind the lock of a room that asks for a stronger cannon."""
    pen.dot(1, 3, 25, "020c18", .4)
    pen.dot(0, 0, 24, down(-24, 24, (0, "24527c"), (1, "0a2038")))
    pen.ellipse(0, 0, 23)
    pen.outline(down(-24, 24, (0, "fff3c0"), (1, "c98a1e")), 2.6)
    pen.new_path()


# What a card throws on the sea behind it; shown four times as large.
page.add("card_shade", 100, 92, lambda pen: blurred(pen, 100, 5, lambda pen: (
    pen.box(14, 13, 72, 66, 7), pen.paint_in("020c18", .75)), height=92))
# Behind the buttons along the lower edge, and turned over along the upper one.
views.add("hall_shade", 16, 64, lambda pen: (pen.rectangle(0, 0, 16, 64), pen.paint_in(down(
    0, 64, (0, "06192b", 0), (.3, "06192b", .4), (1, "06192b", .72)))))
