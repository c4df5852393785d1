"""Windows of the fishing room: the dictionary of fish, and the captain who shows new players around."""
import os
import re

from sea.pen import darker, down, lighter
from sea.sheet import PACK, Page
from sea.species import KINDS
from sea.words import DIGITS, GOLD, SILVER, add_strip, add_word

page = Page("Fish/fish_dict")

add_word("fish_dict_title_1", "Special fish", 24, GOLD, page=page)
add_word("fish_dict_title_4", "Fish of these waters", 24, GOLD, page=page)
add_strip("num_fish_dict", DIGITS, 16, 22, GOLD, page=page)

# The special ones lie edge to edge.
for kind, (width, height), (x, y), color in (
        (1, (198, 69), (6, 5), "8a4a1c"), (2, (109, 62), (3, 2), "5a3a8a"), (3, (109, 62), (3, 2), "1f6a5a"),
        (4, (109, 62), (3, 2), "1f5f8a")):
    def cell(pen, width=width, height=height, x=x, y=y, color=color):
        pen.box(x, y, width - 2 * x, height - 2 * y, 10)
        pen.paint_in(down(0, height, (0, lighter(color, .22)), (1, darker(color, .25))))
        pen.outline(lighter(color, .55), 2)
        pen.new_path()
    page.add("fish_dict_item_%d" % kind, width, height, cell)


def name_plate(name):
    """A word below the other."""
    words = name.split(" ")

    def draw(pen):
        for i, word in enumerate(words):
            pen.words(word, 0, (i - (len(words) - 1) / 2) * 17 - 6, 16, "ffffff", SILVER[2], 2)
    return draw


with open(os.path.join(PACK, "config", "fishdict.conf")) as table:
    special = {int(number) for number in re.findall(r"TYPE = 1\nFISH_ID = (\d+)", table.read())}
for kind in KINDS:
    if kind.number in special:
        page.middle("fish_dict_name%d" % kind.number, 118, 52, name_plate(kind.name))


@page.still("guide_captain", 150, 170)
def captain(pen):
    """From the chest up."""
    pen.soft([(-62, 84), (-54, 34), (-20, 20), (20, 20), (54, 34), (62, 84)], closed=False)
    pen.line_to(-62, 84)
    pen.paint_in(down(20, 84, (0, "2f6ab0"), (1, "173a6a")))
    pen.outline("0c1e38", 4)
    pen.new_path()
    pen.shape([(-14, 24), (0, 52), (14, 24)])
    pen.paint_in("f4f8fc")
    pen.outline("0c1e38", 2.5)
    pen.new_path()
    for y in 58, 74:
        pen.dot(0, y, 4.5, "ffd24a")
    pen.ellipse(0, -10, 40, 42)  # head
    pen.paint_in(down(-50, 32, (0, "ffd9b0"), (1, "f0ae7c")))
    pen.outline("5a2a10", 3.5)
    pen.new_path()
    pen.soft([(-41, -14), (-30, 4), (-14, -2), (0, 4), (14, -2), (30, 4), (41, -14), (36, 26), (0, 46), (-36, 26)])
    pen.paint_in(down(-14, 46, (0, "ffffff"), (1, "c8d6e2")))  # beard
    pen.outline("5a6a7a", 3)
    pen.new_path()
    pen.soft([(-10, 14), (0, 20), (10, 14)], closed=False)
    pen.outline("a8402a", 4)
    pen.new_path()
    pen.dot(0, -2, 8, "f09a7a")
    for x in -15, 15:
        pen.dot(x, -16, 7, "ffffff")
        pen.dot(x + 1, -15, 4.5, "1c2a38")
        pen.dot(x + 2.5, -17, 1.6, "ffffff")
        pen.line([(x - 9, -27), (x, -30), (x + 9, -27)], "e8eef4", 5)
    pen.soft([(-50, -36), (-44, -62), (0, -78), (44, -62), (50, -36), (0, -46)])  # cap
    pen.paint_in(down(-78, -36, (0, "ffffff"), (1, "d4e2ee")))
    pen.outline("0c1e38", 3.5)
    pen.new_path()
    pen.soft([(-46, -34), (0, -46), (46, -34), (42, -25), (0, -36), (-42, -25)])
    pen.paint_in("173a6a")
    pen.outline("0c1e38", 3)
    pen.new_path()
    pen.dot(0, -56, 8, "ffd24a")
    pen.dot(0, -56, 4, "c87a14")
