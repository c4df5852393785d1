"""Cannons, their bullets and nets. Barrels and bullets look up; a barrel turns about the middle of its picture."""
import math

from sea.pen import darker, down, lighter, mix, round_about, stopped
import cairo

TURN = 2 * math.pi
FIRE = ("d8341e", "ffb52e", "fff3a0")  # of every cannon in a rage


class Look:
    """A row of "cannon.conf" with its pictures. `barrels` 1 to 3, `grade` 0 to 9: the higher, the richer."""

    def __init__(self, number, base, barrels, colors, grade, hot=False):
        self.number, self.base, self.barrels, self.grade, self.hot = number, base, barrels, grade, hot
        self.metal, self.trim, self.gem = colors


def skins():
    yield Look(1, 1, 1, ("6f7f8f", "c98d3a", "ff6a4a"), 0)
    yield Look(2, 2, 2, ("5f7f9f", "e0a83a", "4ad0ff"), 2)
    yield Look(3, 3, 2, ("4a8f7a", "e8c25a", "9affc0"), 2)
    yield Look(4, 4, 3, ("7a5fae", "f0c860", "ffb0f0"), 3)
    colors = [("d8e4ec", "f2b8c8", "ffe6f4"), ("ff8a6a", "ffd9a0", "fff0d0"), ("3fae8a", "f7dc7a", "c8ffdf"),
              ("3a8fd8", "d8f0ff", "a0e8ff"),
              ("2f6fc0", "ffd24a", "7affff"), ("4a4f8f", "cfd8ff",
                                               "ffee6a"), ("1f9aa0", "ffe08a",
                                                           "ff7ad0"), ("7a2f6a", "ffb84a", "8aff7a"),
              ("e0a020", "fff4c0", "5ad8ff")]
    for i, trio in enumerate(colors):
        yield Look(31 + i, 5 + i, 2 + i // 5, trio, 3 + i * 6 // 8)


def looks():
    """Each skin's cannon and the same one in a rage, under 100 more; 13 is that of the second harbour cannon."""
    for look in skins():
        yield look
        yield Look(13 if look.number == 2 else look.number + 100, look.base, look.barrels, FIRE, look.grade, hot=True)
    for number, barrels in ((23, 2), (24, 3)):  # the dragon nest has a picture of its own
        yield Look(number, 2, barrels, ("6a5a8a", "d8a84a", "ff5a4a"), 3, hot=number == 24)


def metal(x, width, color):
    """A round bar that stands upright."""
    return stopped(cairo.LinearGradient(x - width / 2, 0, x + width / 2, 0),
                   ((0, darker(color, .45)), (.28, lighter(color, .45)), (.5, color), (1, darker(color, .55))))


def tube(pen, x, top, bottom, width, color, edge, flare=1.25):
    pen.soft([(x - width / 2, bottom), (x - width * .46, (top + bottom) / 2), (x - width * .42, top + 12),
              (x - width * flare / 2, top + 3),
              (x - width * flare / 2, top), (x + width * flare / 2,
                                             top), (x + width * flare / 2, top + 3), (x + width * .42, top + 12),
              (x + width * .46, (top + bottom) / 2), (x + width / 2, bottom)])
    pen.paint_in(metal(x, width * 1.2, color))
    pen.outline(edge, 1.6)
    pen.ellipse(x, top + 1.5, width * flare * .42, 3)
    pen.paint_in(darker(color, .8))
    pen.new_path()


def ring(pen, x, y, width, high, color, edge):
    pen.box(x - width / 2, y - high / 2, width, high, high * .45)
    pen.paint_in(metal(x, width, color))
    pen.outline(edge, 1.2)
    pen.new_path()


def gun(pen, look):
    """Around 0, 0; the muzzle is 62 above."""
    edge = darker(look.metal, .7)
    spread = {1: [0], 2: [-11, 11], 3: [-17, 17, 0]}[look.barrels]
    width = {1: 27, 2: 19, 3: 17}[look.barrels]
    if look.grade >= 4:  # wings
        for side in (-1, 1):
            for i in range(3):
                tip = (side * (30 + look.grade + i * 3), -26 + i * 13)
                pen.soft([(side * 12, 4 + i * 7), (side * 24, -12 + i * 9), tip, (side * 20, 12 + i * 8)])
                pen.paint_in(down(-30, 25, (0, lighter(look.trim, .3)), (1, darker(look.trim, .25))))
                pen.outline(edge, 1.2)
    for x in spread:
        top = -62 if x == 0 or look.barrels == 2 else -52
        tube(pen, x, top, 6, width, look.metal, edge)
        ring(pen, x, top + 15, width * 1.02, 5, look.trim, edge)
        ring(pen, x, top + 32, width * 1.1, 5, look.trim, edge)
    pen.soft([(-24, -6), (-17, -17), (17, -17), (24, -6), (22, 16), (10, 27), (-10, 27), (-22, 16)])
    pen.paint_in(round_about(-8, -8, 42, (0, lighter(look.metal, .5)), (.5, look.metal), (1, darker(look.metal, .5))))
    pen.outline(edge, 1.8)
    ring(pen, 0, -11, 42, 7, look.trim, edge)
    pen.dot(0, 5, 10.5, edge)
    pen.dot(0, 5, 9, look.trim)
    pen.dot(0, 5, 6.5, round_about(-2, 3, 8, (0, "ffffff"), (.45, look.gem), (1, darker(look.gem, .4))))
    if look.grade >= 6:
        pen.glow(0, 5, 22, look.gem, .6)
    if look.hot:
        pen.glow(0, -40, 30, "ffdf5a", .5)
        pen.glow(0, 4, 26, "ffb030", .7)


def mount(pen, width, height, metal_color, trim, cracked=False):
    """What the barrel turns on; stands on the lower edge."""
    edge, middle = darker(metal_color, .65), width / 2
    pen.soft([(6, height + 6), (10, height * .62), (32, height * .4), (middle - 26, height * .2),
              (middle + 26, height * .2),
              (width - 32, height * .4), (width - 10, height * .62), (width - 6, height + 6)])
    pen.paint_in(down(height * .15, height, (0, lighter(metal_color, .4)), (.45, metal_color),
                      (1, darker(metal_color, .45))))
    pen.outline(edge, 2)
    pen.new_path()
    pen.ellipse(middle, height * .5, 38, 24)
    pen.paint_in(down(height * .2, height * .85, (0, darker(metal_color, .55)), (1, darker(metal_color, .2))))
    pen.outline(trim, 3)
    pen.outline(edge, 1)
    for side in (-1, 1):
        for i in range(2):
            pen.dot(middle + side * (48 + i * 13), height * (.66 + .1 * i), 3.4, edge)
            pen.dot(middle + side * (48 + i * 13) - .6, height * (.66 + .1 * i) - .6, 2.2, lighter(trim, .4))
    if cracked:
        for x in (.2, .42, .7):
            pen.line([(width * x, height * .3), (width * (x + .05), height * .55), (width * (x - .02), height * .8)],
                     edge, 1.6, .7)


def bullet(pen, color, beat=0):
    """Its tip is at 0, 0; it hangs below."""
    pen.glow(0, 13, 14, color, .75, .1)
    pen.soft([(0, 0), (5.5, 8), (6, 16), (2.5 + beat, 30), (0, 42 + 3 * beat), (-2.5 - beat, 30), (-6, 16),
              (-5.5, 8)])
    pen.paint_in(down(0, 44, (0, "ffffff"), (.35, lighter(color, .35)), (.7, color, .8), (1, color, 0)))
    pen.new_path()
    pen.ellipse(0, 10, 3, 6.5)
    pen.paint_in("ffffff", .95)
    pen.new_path()


def torpedo(pen, color):
    edge = darker(color, .6)
    pen.glow(0, 66, 15, "ffb030", .9, .2)
    for side in (-1, 1):
        pen.shape([(side * 7, 44), (side * 17, 60), (side * 7, 58)])
        pen.paint_in(darker(color, .3))
        pen.outline(edge, 1.3)
    pen.soft([(0, 1), (8, 9), (9.5, 28), (7.5, 56), (0, 61), (-7.5, 56), (-9.5, 28), (-8, 9)])
    pen.paint_in(metal(0, 20, color))
    pen.outline(edge, 1.5)
    pen.new_path()
    ring(pen, 0, 20, 19, 4.5, "e8e0c8", edge)
    ring(pen, 0, 46, 17, 4.5, "d8433a", edge)


def net(pen, radius, color):
    """A cast net that bulges in the middle: meshes, a rope around them, weights. The fish in it are seen through."""
    def bulge(x, y):
        away = min(math.hypot(x, y) / radius, 1)
        grown = 1.18 - .18 * away ** 2
        return x * grown, y * grown

    def thread(shift, lean):
        half = math.sqrt(max(radius ** 2 - shift ** 2, 0))
        ends = [half * (i / 8 - 1) for i in range(17)]
        return [bulge(*((shift + along, lean * (along - shift)))) for along in ends]

    pen.push_group()
    pen.save()
    pen.ellipse(0, 0, radius * .95)
    pen.clip()
    pen.glow(0, 0, radius, color, .3, .3)
    for ink, width, alpha in ((darker(color, .5), 3, .35), (lighter(color, .6), 1.5, .9)):
        for i in range(-5, 6):
            for lean in (-1, 1):
                pen.line([(x * .7071, y * .7071) for x, y in thread(i * radius * .19, lean)], ink, width, alpha)
    pen.restore()
    for ink, width in ((darker(color, .5), 5), (lighter(color, .45), 2.6)):
        pen.ellipse(0, 0, radius * .94)
        pen.outline(ink, width, .9)
        pen.new_path()
    for i in range(14):
        x, y = radius * .94 * math.cos(TURN * i / 14), radius * .94 * math.sin(TURN * i / 14)
        pen.dot(x, y, 4.8, darker(color, .55))
        pen.dot(x - .8, y - .8, 3, lighter(color, .7))
    pen.pop_group_to_source()
    pen.paint_with_alpha(.6)


def flash(pen, size, part, color):
    """Fire at the muzzle, from its first moment (0) to its last (1)."""
    fade = 1 - part * .75
    pen.glow(0, 0, size * (.35 + .15 * part), color, fade, .1)
    for i in range(7):
        way = math.radians(-90 + (i - 3) * 24)
        reach = size * (.22 + .28 * part) * (1.1 if i % 2 else .75)
        pen.shape([(size * .07 * math.sin(way), -size * .07 * math.cos(way)),
                   (reach * math.cos(way), reach * math.sin(way)),
                   (-size * .07 * math.sin(way), size * .07 * math.cos(way))])
        pen.paint_in(lighter(color, .5), fade)
    pen.new_path()
    pen.glow(0, 0, size * .2, "ffffff", fade, .3)


BULLETS = {1: "ffd24a", 2: "5ad0ff", 3: "7aff9a", 4: "ff8af0", 5: "ffffff", 6: "ff9a5a", 7: "7affe0", 8: "6aa8ff",
           9: "ffee5a", 10: "c08aff", 11: "ff6ab0",
           12: "9aff5a", 17: "ffd86a", 18: "ff5a2a", 19: "b890ff"}
TORPEDOES = {13: "5f7f8f", 14: "c8d4dc", 15: "f0b830", 16: "bfe8f0"}
NETS = {1: "8fd8e8", 2: "ffd86a", 3: "9affb0", 4: "f0a0ff", 5: "ff9a5a", 6: "b0a0ff"}
FLASHES = {"cannon_effect_1": "ffc24a", "cannon_effect_2": "7ad8ff", "cannon_effect_3": "f08aff",
           "rage_effect2": "ff6a2a"}
NEST = Look(12, 2, 2, ("6a5a8a", "d8a84a", "ff5a4a"), 3)
STONE = Look(12, 2, 2, ("8f8a80", "a8a295", "c8c2b5"), 2)
