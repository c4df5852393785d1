"""The cards in the hall of duels: a water of its own for each contest, and who lives there, to move before it."""
import math

import cairo

from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page
from sea.underwater import (FINE, WIDTH, anemone, blurred, branches, bubbles, card, fan, grass, ground, kelp, rays,
                            rocks, swims, tentacle, tubes, water)
from tables import cards

HEIGHT = 484  # of a card
FOOT = 128  # of this the dark part below, for words
VIEW = HEIGHT - FOOT
SHOWN = 248 / WIDTH  # as large as the card is in the hall

views = Page("")


def framed(name):
    def keep(draw):
        views.add(name, WIDTH, HEIGHT, lambda pen: card(pen, draw, HEIGHT, FOOT), SHOWN * FINE)
        return draw
    return keep


def life(name, width, height):
    """What moves before a view, drawn around its middle, as large as on the card."""
    def keep(draw):
        views.middle(name, width, height, draw, SHOWN * FINE)
        return draw
    return keep


def far(pen, blur, draw):
    blurred(pen, WIDTH, blur, draw, height=HEIGHT)


@framed("duel_pk")
def duel(pen):
    """Evening; who meets here has come to fight."""
    water(pen, (0, "ffb860"), (.25, "f07a58"), (.55, "b8406e"), (.85, "622a74"), (1, "3a1c56"), height=VIEW)
    pen.glow(150, 60, 130, "ffe9a0", .9, .1)
    far(pen, 5, lambda pen: rocks(pen, "8a3a72", (10, 360, 130, 200), (292, 360, 130, 230), (90, 360, 90, 90),
                                  (220, 360, 90, 74)))
    rays(pen, 150, "ffd890", .42, 12, 1.1, VIEW)
    rocks(pen, "6a2f66", (-4, 340, 90, 150), (306, 340, 90, 120))
    ground(pen, [(-20, 296), (50, 302), (150, 318), (250, 304), (320, 292)], "9a4a78", "3a1c50", "ffc09a", VIEW)
    branches(pen, 34, 330, 84, "f0504e", 4, -.1)
    fan(pen, 266, 334, 60, "f58a3a", 8)
    tubes(pen, 90, 344, 28, "ffb84a", 5)
    branches(pen, 212, 346, 40, "e070c0", 9, .1)
    bubbles(pen, 40, 170, 5, 3)
    bubbles(pen, 264, 150, 5, 6)


@life("duel_swordfish", 270, 110)
def swordfish(pen):
    swims(pen, "Swordfish", 18, 0, 178, .1)


@life("duel_sailfish", 270, 130)
def sailfish(pen):
    swims(pen, "Sailfish", -16, 16, 178, .6, right=True)


def playing_card(pen, x, y, width, turn, suit, rank="A"):
    pen.save()
    pen.translate(x, y)
    pen.rotate(turn)
    pen.scale(width / cards.WIDTH, width / cards.WIDTH)
    pen.box(-75, -91, 140, 190, 9)
    pen.paint_in("04281c", .35)
    cards.blank(pen)
    pen.words(rank, -40, -60, 54, cards.RED if suit in (cards.heart, cards.diamond) else cards.BLACK)
    for x, y, size in (-42, -14, 21), (26, 34, 38):
        pen.save()
        pen.translate(x, y)
        suit(pen, size)
        pen.restore()
    pen.restore()
    pen.new_path()


def chips(pen, x, y, count, color):
    """A stack of them on y."""
    for i in range(count):
        high = y - i * 6.4
        pen.box(x - 17, high - 12, 34, 13, 5)
        pen.paint_in(darker(color, .2))
        pen.outline(darker(color, .65), 1.6)
        pen.new_path()
        for side in -9, 2, 12:
            pen.rectangle(x + side - 2, high - 7, 5, 6.6)
            pen.paint_in("ffffff", .9)
            pen.new_path()
    pen.ellipse(x, y - count * 6.4 - 5, 17, 6.4)
    pen.paint_in(lighter(color, .25))
    pen.outline(darker(color, .65), 1.6)
    pen.ellipse(x, y - count * 6.4 - 5, 10, 3.4)
    pen.outline("ffffff", 1.8, .9)
    pen.new_path()


@framed("duel_sr")
def poker(pen):
    """As green as the cloth of a card table."""
    water(pen, (0, "d8ffc8"), (.25, "5fd89a"), (.6, "17875f"), (1, "06402f"), height=VIEW)
    far(pen, 4, lambda pen: (rocks(pen, "2a9a6e", (20, 360, 150, 150), (290, 360, 150, 190)),
                             [kelp(pen, x, 360, 280, "2f9a64", x) for x in (70, 118, 196, 240)]))
    rays(pen, 170, "f0ffd0", .34, 5, 1, VIEW)
    kelp(pen, 18, 350, 260, "1f8a4e", 3)
    kelp(pen, 284, 350, 226, "2aa05a", 8)
    ground(pen, [(-20, 306), (60, 300), (150, 304), (250, 298), (320, 306)], "3aa878", "0b4a38", "c8ffc0", VIEW)
    bubbles(pen, 256, 130, 5, 3)
    for x, y, count, color in (36, 338, 3, "e8424a"), (262, 336, 4, "8a4ae0"), (232, 346, 2, "f0a82a"), \
            (66, 348, 1, "3a9ae8"):
        chips(pen, x, y, count, color)


@life("duel_octopus", 230, 270)
def octopus(pen):
    """Four aces, and not a muscle moves in its face."""
    swims(pen, "Octopus", 0, -24, 200, .15)
    for i, suit in enumerate((cards.club, cards.diamond, cards.spade, cards.heart)):
        turn = (i - 1.5) * .27
        playing_card(pen, 110 * math.sin(turn), 150 - 100 * math.cos(turn), 54, turn, suit)
    skin = "e0609a"
    for side in (-1, 1):
        arm = tentacle(pen, [(side * 36, 6), (side * 78, 12), (side * 98, 52), (side * 82, 92), (side * 52, 98),
                             (side * 34, 84)], skin, 17, 7)
        for x, y in arm[6:-8:5]:
            pen.dot(x, y, 2.4, lighter(skin, .6), .9)


def post(pen, x, y, height):
    """A corner of the ring."""
    pen.box(x - 8, y - height, 16, height + 8, 5)
    pen.paint_in(down(y - height, y, (0, "fff0b0"), (.3, "f0b030"), (1, "8a4a10")))
    pen.outline("3a1c08", 2.2)
    pen.dot(x, y - height, 11, "3a1c08")
    pen.dot(x, y - height, 9, round_about(x - 3, y - height - 3, 12, (0, "fffbe0"), (1, "f0a02a")))


@framed("duel_tt")
def knockout(pen):
    """A ring in the deep; who is still to fight looks on."""
    water(pen, (0, "5a7ad8"), (.3, "3a3a9a"), (.7, "2a1c5a"), (1, "1a1038"), height=VIEW)
    far(pen, 5, lambda pen: rocks(pen, "3a3488", (10, 330, 150, 190), (292, 330, 150, 170), (150, 330, 160, 70)))
    for x, lean in (62, 66), (238, -66):
        blurred(pen, WIDTH, 6, lambda pen: (
            pen.shape([(x - 6, 30), (x + 6, 30), (x + lean + 66, 330), (x + lean - 66, 330)]),
            pen.paint_in(down(30, 330, (0, "ffe9b0", .75), (1, "ffd890", .1)))), cairo.OPERATOR_ADD, HEIGHT)
    for kind, x, y, size, right in (
            ("Lanternfish", 150, 84, 40, False), ("Blue Tang", 88, 100, 42, True), ("Lionfish", 212, 100, 44, False),
            ("Butterflyfish", 36, 128, 42, True), ("Puffer", 264, 126, 40, False), ("Angelfish", 34, 186, 38, True),
            ("Clownfish", 268, 184, 40, False)):
        swims(pen, kind, x, y, size, x / 70, "3a3a9a", .3, right)
    pen.ellipse(150, 316, 176, 34)
    pen.paint_in(down(284, 350, (0, "ffe9b0"), (1, "c8862e")))
    pen.outline("5a3210", 3)
    pen.new_path()
    for y, color in (226, "f2f6fa"), (252, "e8323c"), (278, "3a8af0"):
        for ink, width in ((darker(color, .6), 6.4), (color, 3.8)):
            pen.line([(22, y), (150, y + 7), (278, y)], ink, width)
    for x in 20, 280:
        post(pen, x, 316, 112)


@life("duel_glove", 84, 84)
def glove(pen):
    """Of its right hand, with the thumb towards its face."""
    red, edge = "e0222e", "4a060c"
    pen.rotate(.12)
    pen.translate(-4, -2)
    pen.box(-15, 18, 30, 16, 3.6)
    pen.paint_in(down(18, 34, (0, "ffffff"), (1, "b8c4d4")))
    pen.outline(edge, 2.2)
    pen.soft([(-18, 20), (-28, 0), (-22, -22), (0, -31), (22, -21), (27, 0), (18, 20)])
    pen.paint_in(round_about(-9, -14, 47, (0, "ff7a70"), (.45, red), (1, darker(red, .45))))
    pen.outline(edge, 2.6)
    pen.soft([(11, 11), (15, -12), (28, -18), (37, -6), (31, 11), (18, 18)])
    pen.paint_in(round_about(22, -11, 29, (0, "ff6a62"), (.5, red), (1, darker(red, .4))))
    pen.outline(edge, 2.2)
    pen.ellipse(-11, -17, 9.4, 4.7, -28)
    pen.paint_in("ffffff", .6)
    pen.new_path()


life("duel_crab", 214, 170)(lambda pen: swims(pen, "Crab", 0, 8, 200, 0))


@framed("duel_dz")
def private(pen):
    """At home, with friends."""
    water(pen, (0, "e8fff0"), (.25, "a0e8dc"), (.6, "62b4e0"), (1, "5a6ac8"), height=VIEW)
    far(pen, 5, lambda pen: rocks(pen, "7aa8dc", (20, 360, 150, 170), (290, 360, 150, 210)))
    rays(pen, 150, "ffffff", .35, 8, 1, VIEW)
    grass(pen, 30, 318, 90, "4ac8a0", 3, 7)
    ground(pen, [(-20, 300), (60, 292), (150, 296), (250, 290), (320, 300)], "e0b8f0", "6a58b0", "fff0ff", VIEW)
    branches(pen, 268, 316, 88, "ff9ab0", 6, -.08)
    tubes(pen, 38, 340, 34, "ffd07a", 4)
    fan(pen, 276, 346, 34, "8a7af0", 5)
    anemone(pen, 150, 326, 120, ("3a2080", "8a5ad0", "c8a0f0"), 7, 21)
    bubbles(pen, 42, 190, 5, 7)


@life("duel_anemone", 260, 120)
def home(pen):
    anemone(pen, 0, 42, 82, ("8a2ab0", "f07ae0", "ffd8f8"), 4, 21)
    pen.soft([(-58, 56), (-40, 42), (-16, 36), (14, 37), (42, 42), (60, 56)])
    pen.paint_in(down(36, 58, (0, "b07ad0"), (1, "5a3a90")))
    pen.outline("3a1c60", 2)
    pen.new_path()


@life("duel_sign", 140, 88)
def sign(pen):
    """Driftwood on two ropes, which end at its upper edge, with the number of a room."""
    for side in (-1, 1):
        for color, width in ("5a3412", 3.4), ("e8c88a", 1.6):
            pen.line([(side * 44, -44), (side * 44, 10)], color, width)
    pen.soft([(-62, 2), (0, -1), (60, 2), (65, 20), (60, 39), (0, 37), (-61, 40), (-58, 22)])
    pen.paint_in(down(0, 40, (0, "f0bc72"), (1, "a8662a")))
    pen.outline("4a2408", 2.6)
    pen.new_path()
    for line in [(-54, 11), (-10, 9), (54, 12)], [(-50, 32), (10, 30), (56, 32)]:
        pen.line(line, "7a4214", 1.4, .5)
    pen.words("2407", 0, 20, 30, "fff6d8", "4a2408", 2.4)


@life("duel_clownfish", 130, 90)
def clown(pen):
    swims(pen, "Clownfish", -4, 0, 88, .15)


# What a card throws on the sea behind it; shown four times as large.
views.add("duel_shade", 82, 120, lambda pen: blurred(pen, 82, 5, lambda pen: (
    pen.box(13, 13, 56, 94, 6), pen.paint_in("020c18", .75)), height=120))
