"""The daily tasks, the calendar of the month and a new player's first week; and every item by its number."""
import os
import re

import cairo

from sea import lights
from sea.pen import darker, down, lighter
from sea.sheet import PACK, Page
from sea.words import ON_GOLD, ON_TITLE_BAR, SILVER, add_word

files = Page("Image")  # each picture a file of its own
goods = Page("Image/goods")

ICON = 60


def icon(name):
    """An item's picture, as large as fits."""
    picture = cairo.ImageSurface.create_from_png(os.path.join(PACK, "Image", name + ".png"))
    width, height = picture.get_width(), picture.get_height()

    def draw(pen):
        scale = min(ICON / width, ICON / height, 1.4)
        pen.scale(scale, scale)
        pen.set_source_surface(picture, -width / 2, -height / 2)
        pen.paint()
    return draw


FIRST_PACK = 101  # gift packs are never given as a reward
with open(os.path.join(PACK, "config", "items.conf")) as table:
    for number, name in re.findall(r"^\[(\d+)\][^\[]*?^icon_res = (\w+)", table.read(), re.M):
        if int(number) < FIRST_PACK:
            goods.middle("goods_%03d" % int(number), ICON, ICON, icon(name))

# Rows of the task list; they are stretched.
for name, color, rim in ("liveness_item_bg_b", "d3e9f8", "8ec3e6"), ("liveness_item_bg_y", "fbe7b4", "d9a94e"):
    def card(pen, color=color, rim=rim):
        pen.box(2, 2, 56, 56, 14)
        pen.paint_in(down(2, 58, (0, lighter(color, .5)), (1, color)))
        pen.outline(rim, 2.5)
    files.add(name, 60, 60, card)


def chest(pen, wood, metal, is_open=False):
    lid = -34 if is_open else -18
    if is_open:
        pen.box(-30, -18, 60, 16, 4)
        pen.paint_in("1c0d06")
        pen.outline("3a1404", 2.5)
        pen.new_path()
    pen.box(-32, lid, 64, 20, 9)
    pen.paint_in(down(lid, lid + 20, (0, lighter(wood, .3)), (1, wood)))
    pen.outline("3a1404", 2.5)
    pen.new_path()
    pen.box(-30, -1, 60, 30, 5)
    pen.paint_in(down(-1, 29, (0, wood), (1, darker(wood, .4))))
    pen.outline("3a1404", 2.5)
    pen.new_path()
    for x in (-24, 15):
        pen.box(x, -1, 9, 30)
        pen.paint_in(metal)
        pen.outline("3a1404", 1.5)
        pen.new_path()
    pen.box(-7, -7, 14, 15, 4)
    pen.paint_in(lighter(metal, .35))
    pen.outline("3a1404", 2)
    pen.new_path()


def tick(pen, x, y, size):
    for color, width in (("0a4a14", .62), ("7be35a", .36)):
        pen.shape([(x - size, y), (x - size * .3, y + size * .75), (x + size, y - size * .8)], closed=False)
        pen.outline(color, size * width)
        pen.new_path()


@files.still("liveness_box_0", 84, 84)
def locked_box(pen):
    chest(pen, "5f7f96", "a9bfcc")


@files.still("liveness_box_1", 84, 84)
def ready_box(pen):
    pen.glow(0, 0, 42, "fff0a0", .95)
    chest(pen, "c8642a", "ffd24a")


@files.still("liveness_box_2", 84, 84)
def claimed_box(pen):
    chest(pen, "8a5a3a", "c9a45a", is_open=True)
    tick(pen, 14, 12, 15)


# What a VIP level adds to a sign-in.
PILES = [(0, 0)], [(-11, 5), (9, -4)], [(-15, 8), (13, 6), (-2, -9)]
for number, pile in enumerate(PILES, 1):
    def coins(pen, pile=pile):
        for x, y in pile:
            pen.save()
            pen.translate(x, y)
            lights.coin(pen, 17, 0)
            pen.restore()
    files.middle("monsign_b_gold_ico%d" % number, 68, 56, coins)

# A day of the calendar.
for name, top, bottom, rim in (("monsign_day", "3d83b5", "225a86", "8fcbee"),
                               ("monsign_day_best", "f2b24a", "b8621a", "ffe9a0")):
    def day(pen, top=top, bottom=bottom, rim=rim):
        pen.box(2, 2, 84, 100, 12)
        pen.paint_in(down(0, 104, (0, top), (1, bottom)))
        pen.outline(rim, 2.5)
    files.add(name, 88, 104, day)


@files.still("monsign_got", 56, 50)
def got(pen):
    tick(pen, 0, 0, 18)


@files.still("monsign_ring", 112, 128)
def ring(pen):
    """Around the day that can be signed."""
    for grown, alpha in (8, .25), (5, .45), (2, 1):
        pen.box(-44, -52, 88, 104, 13)
        pen.outline("ffe98a", grown * 1.6, alpha)
        pen.new_path()


@files.still("monsign_double", 64, 24)
def double(pen):
    """With room for the VIP level from which the reward doubles."""
    pen.shape([(-30, -10), (30, -10), (30, 10), (-30, 10), (-25, 0)])
    pen.paint_in(down(-11, 11, (0, "f0503a"), (1, "a81a14")))
    pen.outline("ffe0b0", 1.5)
    pen.new_path()
    pen.words("V", -15, 0, 14, "ffffff", "5a0a08", 1)
    pen.words("×2", 16, 0, 14, "fff0a0", "5a0a08", 1)


files.add("monsign_shade", 88, 104, lambda pen: (pen.box(1, 1, 86, 102, 12), pen.paint_in("04121e", .62)))
files.middle("monsign_coin", 24, 24, lambda pen: lights.coin(pen, 10, 0))


@files.still("panel_frame", 48)
def frame(pen):
    """Covers the corners of what is shown in it."""
    pen.box(-21, -21, 42, 42, 10)
    pen.outline("1b4f7c", 6)
    pen.outline("7fc4ea", 2.5)
    pen.new_path()


add_word("monsign_none", "No extra gold", 17, SILVER, page=files)
add_word("monsign_word_sign", "Sign in", 26, ON_GOLD, page=files)
for number in range(1, 11):
    add_word("new7_btn_w%d" % number, "Day %d" % number, 22, SILVER, page=files)
for name, text in {"act": "Events", "exc_shop": "Exchange shop", "service": "Customer service", "reser_pwd": "Forgotten password",
                   "dragon_act": "Dragon nest events"}.items():
    add_word("word_webview_" + name, text, 26, ON_TITLE_BAR, page=files)
