"""What lies over the water in a room: plates, counters, buttons, and what they announce."""
import configparser
import os

from sea import lights, signs, skill_icons, words
from sea.effects_cannon import button
from sea.pen import darker, down, lighter
from sea.sheet import PACK, Page

hud = Page("Fish/hud", all_colors=True)
shows = Page("Fish/hud_shows")  # what is seen now and then
skill_icons.add_to(hud)
shows.film("skillactive_%02d", 10, 94, loops=True)(skill_icons.working)
shows.film("cdcomplete_%02d", 7, 94)(skill_icons.ready)

# Counters.

WHITE = ("ffffff", "e4f2fc", "06182a")
SKY = ("ffffff", "8adcff", "06284a")
for name, characters, width, height, colors in (("hud_gold", words.DIGITS, 26, 34, words.GOLD),
                                                ("hud_diamonds", words.DIGITS, 22, 29, SKY),
                                                ("hud_count", "/" + words.DIGITS, 14, 20, WHITE),
                                                ("hud_times", "×" + words.DIGITS, 14, 20, words.GOLD),
                                                ("hud_clock", ":" + words.DIGITS, 14, 20, WHITE),
                                                ("num_paoup_googs", "/" + words.DIGITS, 18, 22, words.GOLD)):
    words.add_strip(name, characters, width, height, colors, hud)
hud.still("hud_coin", 26)(lambda pen: lights.coin(pen, 12, 0))
hud.still("hud_diamond", 28)(lambda pen: (pen.translate(0, -2), lights.gem(pen, 12, "3ab8ff")))


# Plates: stretched between their corners, so their middle has one colour.


def plate(size, radius, color, rim, alpha):
    def draw(pen):
        pen.box(1 - size / 2, 1 - size / 2, size - 2, size - 2, radius)
        pen.paint_in(color, alpha)
        pen.outline(rim, 2, .85)
        pen.new_path()
    return draw


hud.still("hud_plate", 42)(plate(42, 12, "0a2c44", "5fb4dc", .78))
hud.still("hud_gold_plate", 42)(plate(42, 12, "0e3048", "f0c860", .88))
hud.still("hud_bubble", 42)(plate(42, 12, "f0f8fd", "3a86b0", .95))
hud.still("hud_red_plate", 42)(plate(42, 12, "7a2016", "ffc86a", .9))
hud.still("hud_pill", 24)(plate(24, 11, "06182a", "8ac8e8", .85))


@hud.still("hud_bubble_tail", 34, 26)
def tail(pen):
    """Its upper edge lies on the bubble and hides the rim there."""
    pen.shape([(-14, -12), (14, -12), (-6, 11)])
    pen.paint_in("e6f4fc")
    pen.shape([(-14, -10), (-6, 11), (14, -10)], closed=False)
    pen.outline("3a86b0", 2)
    pen.new_path()


hud.still("hud_bar_back", 30, 14)(lambda pen: (pen.box(-15, -7, 30, 14, 7), pen.paint_in("04141e"), pen.new_path()))


@hud.still("hud_bar", 30, 14)
def bar(pen):
    pen.box(-14, -6, 28, 12, 6)
    pen.paint_in(down(-6, 6, (0, "fff0a0"), (.5, "ffbe3a"), (1, "e07a14")))
    pen.new_path()


# Buttons.

for name, size, color, sign in (("hud_shop", 25, "d88a1e", signs.stack), ("hud_book", 25, "1f7fb8", signs.book),
                                ("hud_settings", 25, "5a6a7a", signs.gear), ("hud_exit", 25, "c8402a", signs.door),
                                ("hud_buy_gold", 31, "2f9a3a", signs.stack), ("hud_contests", 31, "7a3ac8", signs.cup),
                                ("hud_clown", 31, "1f9aa8", signs.clown), ("hud_seven", 31, "a03ac8", signs.seven),
                                ("hud_time_gift", 31, "1f7fb8", signs.hourglass),
                                ("hud_tasks", 31, "1f9a5a", signs.ticks),
                                ("hud_sea_map", 31, "2a6ac8", signs.chart),
                                ("hud_pool", 36, "b8321e", lambda pen, size: None),
                                ("hud_cannon", 36, "1f7fb8", lambda pen, size: None)):
    hud.still(name, size * 2 + 4)(button(size, color, sign))


@hud.still("hud_shine", 96)
def shine(pen):
    for i in range(10):
        pen.shape([(0, 0), lights.on_circle(47, i / 10 - .022), lights.on_circle(47, i / 10 + .022)])
        pen.paint_in("fff0a0", .55)
    pen.new_path()
    pen.glow(0, 0, 44, "ffe07a", .6)


@shows.still("hud_halo", 150)
def halo(pen):
    pen.glow(0, 0, 74, "ffe07a", .95, .35)


hud.still("hud_gift", 30, 32)(lambda pen: (pen.translate(0, 3), signs.present(pen, 11)))


@hud.still("hud_menu_handle", 44, 78)
def handle(pen):
    """The grip beside the arrow."""
    for i in (-1, 0, 1):
        pen.dot(16, i * 9, 2.4, "f0c860", .8)


@hud.still("hud_menu_arrow", 26, 34)
def arrow(pen):
    for ink, width in (("3a1c04", 9), ("ffe9a0", 5)):
        pen.shape([(6, -11), (-6, 0), (6, 11)], closed=False)
        pen.outline(ink, width)
        pen.new_path()


@hud.still("hud_up", 40, 44)
def upwards(pen):
    pen.shape([(0, -19), (17, 1), (8, 1), (8, 18), (-8, 18), (-8, 1), (-17, 1)])
    pen.paint_in(down(-19, 18, (0, "e8ffb0"), (1, "3fc23a")))
    pen.outline("0c4a14", 3)
    pen.new_path()


@hud.still("ftop_newtask_ico2", 30, 40)
def barrel(pen):
    """Between the upper rim of its plate and the line of the reward."""
    pen.scale(.68, .68)
    pen.box(-12, -24, 24, 40, 4)
    pen.paint_in(down(-24, 16, (0, "dfe9f2"), (1, "7a90a4")))
    pen.outline("1a2a3a", 2.4)
    pen.box(-15, -26, 30, 10, 4)
    pen.paint_in("f0c860")
    pen.outline("5a3808", 2.2)
    pen.new_path()
    pen.dot(0, 12, 15, "f0c860")
    pen.dot(0, 12, 11, "2a6a9a")


@hud.still("nor_skill_cancel_ico", 44)
def cancel(pen):
    pen.rotate(lights.TURN / 8)
    for ink, width in (("ffffff", 15), ("e8302a", 9)):
        for x, y in ((15, 0), (0, 15)):
            pen.line([(-x, -y), (x, y)], ink, width)


@hud.still("tip_trangle_frame", 88)
def frame(pen):
    pen.glow(0, 0, 43, "ffe07a", .5, .6)
    pen.ellipse(0, 0, 38)
    pen.outline("fff6c0", 5)
    pen.new_path()


@hud.still("fsmelt_gou_bg", 42)
def check_box(pen):
    pen.box(-18, -18, 36, 36, 8)
    pen.paint_in("fff8e8")
    pen.outline("b8782a", 3)
    pen.new_path()


@hud.still("fsmelt_gou", 42)
def check_mark(pen):
    for ink, width in (("0c4a14", 10), ("4ad84a", 6)):
        pen.shape([(-11, 0), (-3, 9), (13, -11)], closed=False)
        pen.outline(ink, width)
        pen.new_path()


@shows.film("click_effect_%d", 8, 92)
def touch(pen, part):
    lights.wave(pen, 44, "c8f8ff", part, .1)
    if part > .3:
        lights.wave(pen, 30, "8ae0ff", part - .3, .1)
    pen.glow(0, 0, 16, "ffffff", .7 * (1 - part))


@shows.film("ray_%02d", 19, 130, loops=True)
def rays(pen, part):
    for i in range(9):
        for wide, alpha in ((.035, .35), (.016, .6)):
            way = (i + part) / 9
            reach = 62 if i % 2 else 52
            pen.shape([(0, 0), lights.on_circle(reach, way - wide), lights.on_circle(reach, way + wide)])
            pen.paint_in("ffe48a", alpha)
    pen.new_path()


# What is going on.

for name, text, color in (("ftop_newtask_w_bh", "Catch", "ffe07a"), ("ftop_newtask_w_use", "Use", "8ae8ff"),
                          ("ftop_newtask_w_js", "Reach", "b0ff8a")):
    hud.still(name, 66, 26)(lambda pen, text=text, color=color: pen.words(text, 0, 0, 15, color, "06182a", 2))


@hud.still("new_task_useico_1", 46, 36)
def any_fish(pen):
    pen.soft([(-20, 0), (-6, -12), (10, 0), (-6, 12)])
    pen.paint_in(down(-12, 12, (0, "ffc86a"), (1, "f0781e")))
    pen.outline("5a2404", 2.2)
    pen.shape([(8, 0), (20, -10), (20, 10)])
    pen.paint_in("f0781e")
    pen.outline("5a2404", 2.2)
    pen.new_path()
    pen.dot(-12, -2, 2.4, "2a1004")


@hud.still("new_task_useico_2", 46, 36)
def golden_fish(pen):
    any_fish(pen)
    lights.star(pen, 14, -9, 5, "fff0a0")


@hud.still("hud_trophy", 56)
def trophy(pen):
    signs.cup(pen, 24)


for place, color in ((1, "f0b01e"), (2, "a8bccc"), (3, "c8783a")):
    def badge(pen, place=place, color=color):
        for side in (-1, 1):
            pen.shape([(side * 2, 6), (side * 17, 2), (side * 14, 29), (side * 7, 23)])
            pen.paint_in("d8402a")
            pen.outline("5a0a08", 1.6)
            pen.new_path()
        pen.dot(0, -4, 22, darker(color, .6))
        pen.dot(0, -4, 20, down(-24, 16, (0, lighter(color, .6)), (1, color)))
        pen.words(str(place), 0, -4, 27, "ffffff", darker(color, .6), 2.6)
    shows.still("task_reward_rank_%d" % place, 50, 62)(badge)

for i, (name, colors) in enumerate((("Bronze", words.BRONZE), ("Silver", words.SILVER), ("Gold", words.GOLD),
                                    ("Platinum", words.BLUE), ("Diamond", words.BLUE), ("Crown", words.PURPLE))):
    words.add_word("tips_lottery_w_%d" % i, name, 15, colors, hud)
words.add_word("tips_lottery_w_fee", "Prizes", 15, words.GOLD, hud)
for name, text, colors in (("fishboss_leave", "The Piranha King has left", words.BLUE),
                           ("clown_leave_tips", "The Clown King has left", words.PURPLE)):
    words.add_word(name, text, 40, colors, shows)
for level, name in enumerate(("Small cannons", "Strong cannons", "The strongest cannons"), 1):
    words.add_word("clown_lv_title_%d" % level, name, 32, words.GOLD, shows)


@hud.still("tips_roleshow_bill", 36, 28)
def ticket(pen):
    pen.rotate(-.14)
    pen.box(-15, -9, 30, 18, 3)
    pen.paint_in(down(-9, 9, (0, "ffb0c8"), (1, "e8486a")))
    pen.outline(darker("e8486a", .55), 1.8)
    pen.new_path()
    lights.star(pen, 3, 0, 3.4, "ffffff")
    pen.line([(-7, -6), (-7, 6)], "ffffff", 1.4, .8)
    pen.rotate(.14)


hud.again("tips_roleshow_bill_ios", "tips_roleshow_bill")

# Cards that others draw.


def card(draw_inside, top, bottom, rim, width=146, height=206):
    def draw(pen):
        pen.box(-width / 2, -height / 2, width, height, 16)
        pen.paint_in(down(-height / 2, height / 2, (0, top), (1, bottom)))
        pen.outline("3a1c04", 4)
        pen.box(5 - width / 2, 5 - height / 2, width - 10, height - 10, 12)
        pen.outline(rim, 4)
        pen.new_path()
        draw_inside(pen)
    return draw


def back_of_card(pen):
    for i in range(12):
        pen.line([lights.on_circle(20, i / 12), lights.on_circle(58, i / 12)], "8ad0f0", 3, .3)
    lights.coin(pen, 34, 0)


shows.still("awardfish_card", 150, 210)(card(lambda pen: pen.glow(0, 0, 60, "ffd87a", .8), "fffaf0", "f4dcae",
                                             "e8a83a"))
shows.still("awardfish_card_bg", 150, 210)(card(back_of_card, "2a7ac0", "0c3464", "f0c860"))

items = configparser.ConfigParser(comment_prefixes="#", interpolation=None)
items.read(os.path.join(PACK, "config", "items.conf"))
for item in items.sections():
    if int(item) < 30:
        name = items[item]["name"]
        add, size = (words.add_lines, 17) if len(name) > 10 else (words.add_word, 19)
        add("awardfish_goods_%03d" % int(item), name, min(size, 150 / len(name.split(" ")[0])), words.GOLD, shows)

SKINS = {1: "Harbour Cannon", 3: "Twin Barrel", 4: "Triple Barrel"}
for number, name in SKINS.items():
    words.add_word("shop_cannon_name_%d" % number, name, 15, words.GOLD, shows)
