"""The rankings of the hall: medals, tabs, and the words on them."""
from sea import lights
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.words import GOLD, SILVER, add_word

page = Page("Image/ranks")
save = page.save

for place, color in enumerate(("ffc83a", "cfdce8", "d8904a"), 1):
    def medal(pen, place=place, color=color):
        for side in (-1, 1):
            pen.shape([(0, -4), (side * 16, 20), (side * 8, 19), (side * 4, 26)])
            pen.paint_in("c8321e")
            pen.outline("5a1208", 1.6)
            pen.new_path()
        pen.dot(0, -4, 18, darker(color, .5))
        pen.dot(0, -4, 16, down(-20, 12, (0, lighter(color, .6)), (1, color)))
        pen.words(str(place), 0, -4, 20, "ffffff", darker(color, .6), 2)
    page.still("bydss_rank_%d" % place, 52, 56)(medal)

for name, color, rim in ("rank_tab", "1c4a6e", "3f7aa0"), ("rank_tab_s", "d87a1e", "ffe08a"):
    def tab(pen, color=color, rim=rim):
        pen.box(2, 2, 56, 40, 10)
        pen.paint_in(down(2, 42, (0, lighter(color, .25)), (1, darker(color, .1))))
        pen.outline(rim, 2)
    page.add(name, 60, 44, tab)


@page.still("rank_score", 40)
def score(pen):
    pen.glow(0, 0, 19, "ffe08a", .6)
    lights.star(pen, 0, 0, 15, "ffd24a")


NOW = {"day": "Today", "weak": "This week", "month": "This month"}
BEFORE = {"day": "Yesterday", "weak": "Last week", "month": "Last month"}
for time, words in ("cur", NOW), ("last", BEFORE):
    for board, word in words.items():
        for ending, colors in ("", SILVER), ("_s", GOLD):
            add_word("bydss_title_%s%sscore_word%s" % (time, board, ending), word, 21, colors, page=page)
add_word("famous_word_bjyl_s", "Masters of the silver torpedo", 22, SILVER, page=page)
add_word("famous_word_hjyl_s", "Masters of the gold torpedo", 22, GOLD, page=page)
