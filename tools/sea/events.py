"""The pages of the hall's events: a wide water for each, and what is to be won or met there."""
import math
import os
import random

from PIL import Image

from sea import skill_icons
from sea.pen import darker, down, lighter
from sea.sheet import PACK, Page, picture
from sea.underwater import (blurred, branches, bubbles, coin, crystals, fan, grass, ground, rays, rock, rocks, swims,
                            tubes, water)

WIDTH, HEIGHT = 920, 420  # its lower third lies behind words
AREA = {"width": WIDTH, "height": HEIGHT}

scenes = {}  # they have no clear places
things = Page("")


def scene(name):
    def keep(draw):
        scenes[name] = picture(WIDTH, HEIGHT, draw)
        return draw
    return keep


def save_scenes():
    for name, surface in scenes.items():
        surface.flush()
        size = surface.get_width(), surface.get_height()
        colors = Image.frombuffer("RGB", size, bytes(surface.get_data()), "raw", "BGRX", surface.get_stride(), 1)
        colors.save(os.path.join(PACK, "Image", name + ".jpg"), quality=86)


def far(pen, blur, draw):
    blurred(pen, WIDTH, blur, draw, height=HEIGHT)


def for_words(pen):
    """Darkens the lower third."""
    pen.rectangle(0, 240, WIDTH, HEIGHT)
    pen.paint_in(down(240, HEIGHT, (0, "0b3a60", 0), (.3, "0b3a60", .86), (1, "06223c", .96)))
    pen.new_path()


@scene("event_mall")
def mall(pen):
    """A sunny bay."""
    water(pen, (0, "c8f8f4"), (.25, "6adcea"), (.6, "2fa8d0"), (1, "1c7ab0"), **AREA)
    far(pen, 7, lambda pen: rocks(pen, "58bcd0", (90, 300, 300, 150), (420, 300, 260, 60), (830, 300, 320, 180)))
    for x, seed in (270, 4), (640, 11):
        rays(pen, x, "fffbe0", .4, seed, 1.8, HEIGHT, WIDTH)
    ground(pen, [(-20, 236), (150, 222), (330, 238), (520, 244), (720, 226), (940, 238)], "fff0c0", "c89a58", "fffbe0",
           HEIGHT, WIDTH)
    grass(pen, 60, 262, 130, "3fae6a", 1, 8)
    grass(pen, 858, 258, 110, "52b86a", 2, 7)
    tubes(pen, 130, 268, 52, "f08a6a", 5)
    branches(pen, 790, 268, 96, "f2664e", 7, .05)
    rock(pen, 206, 270, 70, 34, "a8a08c", 6)
    for x, y, length in (150, 70, 44), (196, 92, 40), (168, 118, 38):
        swims(pen, "Butterflyfish", x, y, length, x / 60, "9aeaf0", .3, True)
    bubbles(pen, 726, 190, 9, 3)
    for_words(pen)


@scene("event_deep")
def deep(pen):
    """A gorge in which large ones hunt."""
    water(pen, (0, "48a8dc"), (.3, "1a64a4"), (.7, "0c3566"), (1, "061c3c"), **AREA)
    far(pen, 7, lambda pen: rocks(pen, "1d5a92", (60, 330, 240, 210), (300, 330, 220, 110), (620, 330, 260, 130),
                                  (880, 330, 260, 240)))
    for x, seed in (250, 21), (620, 5):
        rays(pen, x, "b8ecff", .3, seed, 1.8, HEIGHT, WIDTH)
    ground(pen, [(-20, 250), (120, 242), (300, 268), (480, 274), (660, 266), (820, 240), (940, 248)], "1c5280",
           "04142a", "4aa0cc", HEIGHT, WIDTH)
    branches(pen, 60, 276, 150, "d8506a", 7, -.05)
    branches(pen, 122, 284, 84, "f09a4a", 12, .1)
    fan(pen, 862, 280, 92, "a04ac0", 8)
    tubes(pen, 778, 284, 52, "e8a83a", 3)
    tubes(pen, 196, 290, 36, "48b8a0", 6)
    for x, y, length in (560, 40, 40), (600, 62, 36), (632, 36, 34), (578, 84, 32), (664, 70, 30):
        swims(pen, "Sardine", x, y, length, x / 60, "2f7ab4", .4, True)
    bubbles(pen, 560, 220, 9, 4)
    bubbles(pen, 236, 240, 5, 9)
    for_words(pen)


@scene("event_chest")
def hoard(pen):
    """A cave that glows with gold."""
    water(pen, (0, "3a2a78"), (1, "1c1450"), **AREA)
    pen.glow(460, 190, 460, "ff6a8a", .8)
    pen.glow(460, 190, 300, "ffd86a", 1)
    far(pen, 6, lambda pen: rocks(pen, "6a4a9a", (110, 320, 300, 220), (810, 320, 300, 240)))
    dice = random.Random(5)
    for row, color in enumerate(("6a4aa8", "3f2c7a")):
        for x in range(-10 + row * 30, 950, 62):
            length = (abs(x - 460) / 460) ** 1.2 * 90 + dice.uniform(4, 54) - row * 8
            wide = 14 + length * .16
            pen.shape([(x - wide, -10), (x - wide * .4, length * .5), (x + wide * .1, length),
                       (x + wide * .5, length * .5), (x + wide, -10)])
            pen.paint_in(down(0, length, (0, darker(color, .5)), (1, color)))
            pen.new_path()
    ground(pen, [(-20, 220), (140, 240), (320, 262), (460, 266), (600, 260), (780, 238), (940, 222)], "6a4a8a",
           "140c2c", "ffd08a", HEIGHT, WIDTH)
    for x, y, size, color in (96, 256, 84, "6af0d8"), (150, 266, 54, "b08aff"), (826, 258, 74, "ff8ac8"), \
            (772, 268, 46, "6ac8ff"):
        crystals(pen, x, y, size, color)
    for_words(pen)
    heap = [(dice.gauss(460, 140), dice.uniform(0, 1)) for _ in range(150)]
    for x, part in sorted(heap, key=lambda place: place[1]):
        coin(pen, x, 248 + 24 * part - 14 * math.exp(-((x - 460) / 120) ** 2), 11, dice.uniform(.4, 1))


def thing(name, width, height):
    def keep(draw):
        things.middle(name, width, height, draw)
        return draw
    return keep


thing("event_shark", 450, 190)(lambda pen: swims(pen, "Shark", -12, 0, 350, .1, right=True))
thing("event_lionfish", 290, 200)(lambda pen: swims(pen, "Lionfish", -12, 10, 190, .15))


@thing("event_torpedo", 150, 150)
def torpedo(pen):
    pen.scale(1.9, 1.9)
    skill_icons.medal("8a2ad0", skill_icons.torpedo("fff6c8", "f0b030", "6a3a04"))(pen)


@thing("event_gift", 210, 200)
def gift(pen):
    """Red, with a golden bow."""
    red, edge = "e0382e", "5a0c10"
    gold = down(-90, 80, (0, "fff4b8"), (.45, "ffc83a"), (1, "d8860c"))
    pen.ellipse(0, 84, 92, 10)
    pen.paint_in("04141e", .35)
    pen.box(-74, -14, 148, 98, 9)
    pen.paint_in(down(-14, 84, (0, lighter(red, .1)), (1, darker(red, .4))))
    pen.outline(edge, 4)
    pen.new_path()
    pen.rectangle(-16, -14, 32, 98)
    pen.paint_in(gold)
    pen.outline("8a4a08", 2.4)
    pen.new_path()
    for side in (-1, 1):
        for size, ink in (1, gold), (.56, "b8700a"):
            pen.soft([(side * 4, -46), (side * 24 * size, -46 - 40 * size), (side * 66 * size, -48 - 34 * size),
                      (side * 70 * size, -48 + 4 * size), (side * 34 * size, -44 + 4 * size)])
            pen.paint_in(ink)
            pen.outline("7a3e06", 3)
            pen.new_path()
    pen.box(-86, -44, 172, 36, 8)
    pen.paint_in(down(-44, -8, (0, lighter(red, .4)), (.5, red), (1, darker(red, .2))))
    pen.outline(edge, 4)
    pen.new_path()
    pen.rectangle(-18, -44, 36, 36)
    pen.paint_in(gold)
    pen.outline("8a4a08", 2.4)
    pen.box(-16, -62, 32, 26, 9)
    pen.paint_in(gold)
    pen.outline("7a3e06", 3)
    pen.box(-76, -38, 50, 7, 3.5)
    pen.paint_in("ffffff", .45)
    pen.new_path()


@thing("event_ticket", 170, 110)
def ticket(pen):
    pink, edge = "f0608e", "6a1238"
    pen.new_path()
    pen.arc(-76, 0, 13, -1.57, 1.57)
    pen.line_to(-76, 44)
    pen.line_to(76, 44)
    pen.arc(76, 0, 13, 1.57, 4.71)
    pen.line_to(76, -44)
    pen.line_to(-76, -44)
    pen.close_path()
    pen.paint_in(down(-44, 44, (0, lighter(pink, .45)), (.5, pink), (1, darker(pink, .25))))
    pen.outline(edge, 4)
    pen.new_path()
    for y in range(-34, 40, 14):
        pen.line([(-36, y), (-36, y + 6)], "ffffff", 3.4, .85)
    pen.shape([(20 + (27 if i % 2 == 0 else 12) * math.sin(i * math.pi / 5),
                2 - (27 if i % 2 == 0 else 12) * math.cos(i * math.pi / 5)) for i in range(10)])
    pen.paint_in(down(-26, 28, (0, "fffbe0"), (1, "ffd24a")))
    pen.outline("9a3a10", 2.6)
    pen.new_path()
