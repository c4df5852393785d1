"""The choice of rooms: how full they are, and the pieces of the map to the Treasure Cave."""

from sea import lights
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.words import GOLD, SILVER, add_word

page = Page("Image/room_choice")
save = page.save

for name, color, rim in ("selectroom_bg", "1f5f8a", "5fa8cc"), ("selectroom_bg_s", "d87a1e", "ffe08a"):
    def card(pen, color=color, rim=rim):
        pen.box(-114, -56, 228, 112, 16)
        pen.paint_in(down(-56, 56, (0, lighter(color, .3)), (1, darker(color, .35))))
        pen.outline(rim, 3)
        pen.new_path()
    page.still(name, 232, 116)(card)

for number, name in (1, "Gold Bay"), (2, "Calm Bay"), (3, "Wide Bay"):
    for ending, colors in ("", SILVER), ("_s", GOLD):
        add_word("selectroom_room_name_%d%s" % (number, ending), name, 24, colors, page=page)
for load, name, color in (("flow", "Quiet", "3fc23a"), ("busy", "Busy", "e8c21e"), ("crowd", "Crowded", "f0862a"),
                          ("full", "Full", "e0321e")):
    def flag(pen, name=name, color=color):
        pen.dot(-44, 0, 8, darker(color, .5))
        pen.dot(-44, 0, 6, color)
        pen.words(name, -28, 0, 19, "ffffff", "0c2a42", 2, align=0)
    for ending in "", "_s":
        page.still("selectroom_%s%s" % (load, ending), 130, 30)(flag)


@page.still("sea_map_paper", 190, 140)
def paper(pen):
    pen.soft([(-88, -60), (-40, -66), (10, -61), (60, -66), (88, -58), (84, -10), (90, 40), (82, 64), (30, 60),
              (-20, 66), (-70, 60), (-90, 62), (-84, 10)])
    pen.paint_in(down(-66, 66, (0, "fff0c4"), (1, "d8a860")))
    pen.outline("6a4218", 3)
    pen.new_path()


INK = "7a4a1e"


def reef(pen):
    for x, high in (-30, 22), (-10, 36), (12, 28), (30, 18):
        pen.line([(x, 18), (x - 3, 18 - high / 2), (x + 4, 18 - high)], INK, 7)


def wreck(pen):
    pen.shape([(-40, 0), (36, -6), (26, 18), (-28, 20)])
    pen.paint_in(INK)
    pen.new_path()
    pen.line([(-6, 0), (-14, -34)], INK, 4)
    pen.line([(-22, -22), (0, -26)], INK, 3)


def trench(pen):
    for i in range(3):
        pen.line([(-36 + i * 8, -20 + i * 14), (0, -8 + i * 14), (36 - i * 8, -20 + i * 14)], INK, 5)


def kelp(pen):
    for x in -24, 0, 24:
        pen.line([(x, 20), (x + 8, 4), (x - 6, -10), (x + 6, -28)], INK, 5)


def atoll(pen):
    for i in range(9):
        x, y = lights.on_circle(28, i / 10 + .05)
        pen.dot(x, y * .7, 7, INK)


def geyser(pen):
    for x in -14, 0, 14:
        pen.line([(x / 3, 20), (x / 2, -6), (x * 1.6, -26)], INK, 5)
    pen.line([(-30, 20), (30, 20)], INK, 5)


def pearls(pen):
    for x, y in (-20, 8), (4, 12), (22, 2), (-6, -10), (14, -18):
        pen.ellipse(x, y, 9)
        pen.outline(INK, 4)
        pen.new_path()


def gate(pen):
    pen.line([(-26, 20), (-26, -10), (0, -30), (26, -10), (26, 20)], INK, 7)
    lights.star(pen, 0, 2, 12, INK)


for number, (draw, name) in enumerate(((reef, "Reef"), (wreck, "Wreck"), (trench, "Trench"), (kelp, "Kelp"),
                                       (atoll, "Atoll"), (geyser, "Geyser"), (pearls, "Pearls"), (gate, "Gate")), 1):
    page.still("sea_map_%d" % number, 100, 80)(draw)
    page.still("sea_map_name_%d" % number, 120, 26)(
        lambda pen, name=name: pen.words(name, 0, 0, 17, "5a2a08", "fff0c4", 2))
