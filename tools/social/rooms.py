"""The choice of rooms: how full they are, and the pieces of the map to the Treasure Cave."""

from sea import treasure_map
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.words import GOLD, SILVER, add_word

page = Page("Image/room_choice", all_colors=True)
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

treasure_map.add_to(page)
