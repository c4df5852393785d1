"""The tavern in which bull poker is played: its people, its table, and the banker with his chest."""
import random

import cairo

from sea.pen import across, down, round_about
from sea.sheet import Page, picture, save
from tables import banker, crowd

page = Page("BRNN/brnn_people", all_colors=True)

WIDE = 1136
TABLE, BAR = 126, 558  # where they begin
SHADE = "2a0a08"


def stand(pen, row, places, size, high):
    """People of the harbour; `places` are numbered."""
    for i, x in places:
        dice = random.Random(row * 100 + i)
        pen.save()
        pen.translate(x + dice.uniform(-7, 7), high + dice.uniform(-6, 6))
        pen.scale(size, size)
        crowd.person(pen, dice, i * 5 + row * 3, cheers=False)
        pen.restore()


def room(pen):
    pen.box(0, 0, WIDE, 150)
    pen.paint_in(down(0, 150, (0, "5a2414"), (1, "38140c")))
    pen.new_path()
    for x in range(0, WIDE, 71):
        pen.line([(x, 0), (x, 150)], "1c0804", 3, .6)
    stand(pen, 0, [(i, 34 + i * 71) for i in range(16)], 1.16, 44)
    pen.box(0, 0, WIDE, 150)
    pen.paint_in(SHADE, .5)
    pen.soft([(492, -30), (474, 60), (466, 170), (670, 170), (662, 60), (644, -30)])  # a curtain behind the banker
    pen.paint_in(across(466, 670, *((i / 8, "c8302a" if i % 2 else "7a1418") for i in range(9))))
    pen.outline(SHADE, 4)
    pen.new_path()
    pen.glow(568, 50, 130, "ffb85a", .5)


def desk(pen):
    """Red cloth in a wooden rim, and before it the bar with what the player needs."""
    wood, cloth = down(0, 40, (0, "c88a4a"), (1, "8a5426")), round_about(568, 270, 640, (0, "b02a22"), (.6, "86191a"),
                                                                         (1, "4c0c10"))
    for top, side, radius, color in ((0, -30, 96, "1c0a04"), (2, -28, 94, wood), (20, -12, 78, "3a1a0a"),
                                     (24, -8, 74, cloth)):
        pen.box(side, top, WIDE - 2 * side, 700, radius)
        pen.paint_in(color)
        pen.new_path()
    for inset, width, color, alpha in ((-27, 2, "ffd89a", .5), (10, 2.4, "f0b850", .55)):
        pen.box(inset, 32 + inset, WIDE - 2 * inset, 700, 66 - inset)
        pen.outline(color, width, alpha)
        pen.new_path()
    bar = BAR - TABLE
    pen.box(0, bar, WIDE, 90)
    pen.paint_in(down(bar, bar + 82, (0, "4a1a0e"), (1, "240a04")))
    pen.line([(0, bar), (WIDE, bar)], "e0a84a", 3)


save(picture(WIDE, 150, room), "BRNN/brnn_beijing.png")
save(picture(WIDE, 640 - TABLE, desk), "BRNN/nn_desk.png")

for group in range(3):  # each moves by itself

    @page.still("nn_people_%d" % group, WIDE, 130)
    def front(pen, group=group):
        pen.push_group()
        pen.translate(-WIDE / 2, -65)
        places = (24, 110, 190, 268, 338, 792, 868, 946, 1026, 1112)
        stand(pen, 1, [(i, x) for i, x in enumerate(places) if i % 3 == group], 1.36, 78)
        pen.pop_group_to_source()
        pen.paint()
        pen.set_operator(cairo.OPERATOR_ATOP)
        pen.box(-WIDE / 2, -65, WIDE, 130)
        pen.paint_in(down(-35, 65, (0, SHADE, .1), (1, SHADE, .55)))
        pen.new_path()


def add_part(name, width, height, *parts, size=.73, up=0):
    """Of the banker; `up`: how far above its middle his head is."""
    page.still("nn_banker_" + name, width, height)(
        lambda pen: (pen.translate(0, -up), pen.scale(size, size), [part(pen) for part in parts]))


add_part("head", 130, 110, banker.head, banker.eyes)
add_part("lids", 60, 40, banker.lids)
add_part("body", 130, 110, banker.body, up=55)
add_part("arms", 190, 110, banker.arms, up=55)
page.still("nn_chest", 110, 180)(lambda pen: (pen.scale(.94, .94), banker.chest(pen)))
page.still("nn_lantern", 70, 120)(banker.lantern)
page.still("nn_lantern_light", 220)(lambda pen: pen.glow(0, 0, 108, "ffc050", .75))
