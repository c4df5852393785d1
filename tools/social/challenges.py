"""The challenges: an emblem and a name for each room, and the medals of their rankings."""
from sea import lights
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.words import GOLD, add_strip, add_word

page = Page("Image/challenges")
save = page.save

FIRST = 48
NAMES = ("All day", "Sprint", "Marathon", "Sharpshooter", "Quickfire", "Dolphin", "Marlin", "Orca", "Swordfish",
         "Whale", "Coral", "Kelp", "Reef", "Trench", "Wreck", "Lagoon", "Squall", "Gale", "Typhoon", "Calm")
COLORS = ("2f78b8", "1fa88a", "a8541e", "7a3ab8")


def emblem(pen, number):
    color = COLORS[number // 5]
    pen.dot(0, 2, 42, "04141e", .6)
    pen.dot(0, 0, 40, "ffe08a")
    pen.dot(0, 0, 36, down(-36, 36, (0, lighter(color, .35)), (1, darker(color, .4))))
    for i in range(number % 5 + 1):
        x, y = lights.on_circle(18 if number % 5 else 0, i / (number % 5 + 1))
        lights.star(pen, x, y, 11, "fff0b0")


for number, name in enumerate(NAMES):
    page.still("tzs_info_item_ico_room%d" % (FIRST + number), 88)(lambda pen, number=number: emblem(pen, number))
    add_word("tzs_info_item_w_room%d" % (FIRST + number), name, 24, GOLD, page=page)
for place, color in enumerate(("ffc83a", "cfdce8", "d8904a"), 1):
    def medal(pen, place=place, color=color):
        pen.dot(0, 0, 27, darker(color, .5))
        pen.dot(0, 0, 24, down(-24, 24, (0, lighter(color, .6)), (1, color)))
        pen.words(str(place), 0, 0, 28, "ffffff", darker(color, .6), 2.6)
    page.still("tzs_rank_no_%d" % place, 58)(medal)
# A stretch of places is written "4.10", and read "4-10".
add_strip("tzs_rank_digits", "- 0123456789", 16, 22, GOLD, page=page)
