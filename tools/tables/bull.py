"""Bull poker: small cards of which 30 points are seen when they overlap, chips that bear their value, the table."""
import random

import cairo

from sea import lights, signs, words
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page
from tables import cards, fruit

page = Page("BRNN/brnn_table", all_colors=True)
chips = Page("BRNN/brnn_chips")

WIDTH, HEIGHT = 70, 95
RANKS = ("A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K")

# Cards.

page.still("brnn_card", WIDTH, HEIGHT)(lambda pen: cards.blank(pen, WIDTH, HEIGHT))
page.still("brnn_card_back", WIDTH, HEIGHT)(lambda pen: cards.back(pen, WIDTH, HEIGHT, "a8321e"))
for color, ink in enumerate((cards.BLACK, cards.RED)):
    for rank, text in enumerate(RANKS):
        page.still("brnn_new_card_num_%d_%d" % (color, rank), 28, 26)(
            lambda pen, text=text, ink=ink: pen.words(text, 0, 0, 26 if len(text) == 1 else 20, ink))
for suit, draw in enumerate(cards.SUITS):
    page.still("brnn_new_card_type_s_%d" % suit, 18)(lambda pen, draw=draw: draw(pen, 8))
    page.still("brnn_new_card_type_%d" % suit, 40)(lambda pen, draw=draw: draw(pen, 18))
for rank in (10, 11, 12):
    page.still("brnn_new_card_type_%d" % rank, 44, 60)(
        lambda pen, rank=rank: (pen.scale(.5, .5), cards.figure(pen, RANKS[rank])))
for rank in (13, 14):

    @page.still("brnn_new_card_type_%d" % rank, 66, 90)
    def joker(pen, rank=rank):
        pen.scale(.46, .46)
        pen.push_group()
        cards.joker(pen)
        figure = pen.pop_group()
        pen.set_source(figure)
        pen.paint()
        if rank == 13:  # the small one has no colours
            pen.set_operator(cairo.OPERATOR_HSL_SATURATION)
            pen.set_source_rgb(.5, .5, .5)
            pen.mask(figure)

TYPES = ("No bull", "Bull 1", "Bull 2", "Bull 3", "Bull 4", "Bull 5", "Bull 6", "Bull 7", "Bull 8", "Bull 9",
         "Double bull")
for worth, name in enumerate(TYPES):
    words.add_word("nn_card_type_word_%d" % worth, name, 26,
                   words.SILVER if worth == 0 else words.BLUE if worth < 7 else words.GOLD, page)
words.add_word("brnn_word_win", "Won", 24, words.GOLD, page)
words.add_word("brnn_word_lose", "Lost", 24, words.SILVER, page)
for name, text in (("wait", "Please wait"), ("paytime", "Place your bets"), ("cardtime", "The cards are dealt"),
                   ("result", "The bets are settled")):
    words.add_tip("brnn_word_" + name, text, 19, "3a1008", page=page)

# Numbers: "/" stands before what is won or lost.

GAINS, LOSSES = "-.+" + words.DIGITS, "-. " + words.DIGITS
words.add_strip("nn_gain", GAINS, 17, 25, words.GOLD, page)
words.add_strip("nn_loss", LOSSES, 17, 25, words.SILVER, page)
words.add_strip("nn_bet", words.DIGITS, 14, 20, words.GOLD, page)

# Chips.

CHIPS = ((200, "200", "2f8a5a"), (1000, "1K", "2a6ac0"), (5000, "5K", "8a3ac0"), (10000, "10K", "d0701e"),
         (100000, "100K", "c81e3a"))


def chip(pen, radius, color, text="", grey=False):
    color = "7a828a" if grey else color
    pen.dot(0, 2, radius, darker(color, .6))
    pen.dot(0, 0, radius, color)
    for i in range(8):
        a, b = lights.on_circle(radius * .74, i / 8), lights.on_circle(radius * .97, i / 8)
        pen.line([a, b], "ffffff", radius * .24, .5 if grey else .9)
    pen.dot(0, 0, radius * .68, lighter(color, .15))
    pen.ellipse(0, 0, radius * .68)
    pen.outline("ffffff", 1.6, .8)
    pen.new_path()
    if text:
        pen.words(text, 0, 0, radius * (.62 if len(text) < 4 else .48), "ffffff", darker(color, .6), 1.6)


for value, text, color in CHIPS:
    chips.still("nn_chip_%d" % value, 84)(lambda pen, text=text, color=color: chip(pen, 35, color, text))
    chips.still("nn_chip_%d_off" % value, 84)(lambda pen, text=text, color=color: chip(pen, 35, color, text, True))
chips.still("nn_money_flag", 34)(lambda pen: lights.coin(pen, 14, 0))


@chips.still("nn_money_icon_more", 52, 44)
def stack(pen):
    for x, y in ((-10, 8), (10, 8), (0, 0), (0, -7)):
        pen.save()
        pen.translate(x, y)
        lights.coin(pen, 12, 0)
        pen.restore()


@chips.film("nn_bet_btn_anim_%d", 18, 100, loops=True)
def chosen(pen, part):
    for i in range(14):
        x, y = lights.on_circle(42, i / 14 + part / 7)
        lights.star(pen, x, y, 3.4, "ffe07a", .9)


# The table: four fields, each with a place for cards above, one for bets below, and between them what is bet.


def places(pen, top, color):
    """Of five cards."""
    for i in range(5):
        pen.box(-94 + i * 30, top, 68, 93, 9)
        pen.paint_in(color)
        pen.outline("ffffff", 1.6, .24)
    pen.new_path()


FIELDS = (("1", "2f7a4a"), ("2", "2a5aa8"), ("3", "8a3a9a"), ("4", "b06a1e"))
for number, color in FIELDS:

    @page.still("nn_field_" + number, 230, 280)
    def field(pen, number=number, color=color):
        pen.box(-113, -138, 226, 276, 16)
        pen.paint_in(down(-138, 138, (0, darker(color, .45)), (1, darker(color, .25))))
        pen.outline(lighter(color, .45), 3)
        pen.box(-108, -5, 216, 138, 13)
        pen.paint_in(round_about(0, 64, 130, (0, lighter(color, .22)), (1, darker(color, .08))))
        pen.new_path()
        places(pen, -131, darker(color, .5))
        pen.words(number, 0, 66, 100, cairo.SolidPattern(1, 1, 1, .2))


@page.still("nn_field_light", 246, 296)
def light(pen):
    for width, alpha in ((14, .25), (8, .5), (4, 1)):
        pen.box(-113, -138, 226, 276, 16)
        pen.outline("ffe07a", width, alpha)
        pen.new_path()


page.still("nn_places", 200, 100)(lambda pen: places(pen, -46, "5e1013"))  # the banker's


@page.still("nn_tray", 92, 102)
def tray(pen):
    """From which the cards come."""
    pen.box(-44, -44, 88, 94, 9)
    pen.paint_in("2a1006")
    pen.box(-44, -49, 88, 94, 9)
    pen.paint_in(down(-49, 45, (0, "b8743a"), (1, "7a4420")))
    pen.outline("2a1408", 2.4)
    pen.box(-36, -42, 72, 82, 6)
    pen.paint_in("3a1a0a")
    pen.new_path()
    pen.scale(.84, .84)
    for i in range(4):
        pen.translate(0, -1.6)
        cards.back(pen, WIDTH, HEIGHT - 8, "a8321e")


@page.still("nn_heap", 80, 60)
def heap(pen):
    """What the others have with them."""
    dice = random.Random(2)
    for row, count in enumerate((7, 6, 4, 2)):
        for i in range(count):
            pen.save()
            pen.translate((i - (count - 1) / 2) * 9.6 + dice.uniform(-2, 2), 16 - row * 9 + dice.uniform(-2, 2))
            lights.coin(pen, 9, 0)
            pen.restore()


def plate(name, width, height, color="2c0a06", rim="e0a84a", alpha=.88, radius=10):
    @page.still(name, width, height)
    def draw(pen):
        pen.box(-width / 2 + 2, -height / 2 + 2, width - 4, height - 4, radius)
        pen.paint_in(down(-height / 2, height / 2, (0, lighter(color, .12), alpha), (1, color, alpha)))
        pen.outline(rim, 2)
        pen.new_path()


plate("nn_plate", 48, 48)
plate("nn_sudoku_bg_3", 48, 36, "101820", "ffffff")
plate("nn_own_bet", 112, 26, "10240c", "ffe07a")
plate("nn_rate", 36, 26, "ffe07a", "ffe07a", .22, 8)


@page.still("nn_clock_face", 72)
def clock(pen):
    pen.dot(0, 0, 34, "e0a84a")
    pen.dot(0, 0, 29, "24100a")
    for i in range(12):
        pen.line([lights.on_circle(24, i / 12), lights.on_circle(27, i / 12)], "ffe07a", 2)


def button(name, color, sign, size=17):
    @page.still(name, 60)
    def draw(pen):
        pen.dot(0, 0, 28, darker(color, .45))
        pen.dot(0, -1, 25, color)
        sign(pen, size)


def bars(pen, size):
    for y in (-.6, 0, .6):
        pen.line([(-size * .8, y * size), (size * .8, y * size)], "ffffff", 4)


def up(pen, size):
    pen.line([(-size * .7, size * .35), (0, -size * .4), (size * .7, size * .35)], "ffffff", 5)


def note(pen, size, on=True):
    pen.line([(-size * .35, size * .6), (-size * .35, -size * .6), (size * .55, -size * .8), (size * .55, size * .4)],
             "ffffff", 3.4)
    for x, y in ((-.55, .62), (.35, .42)):
        pen.ellipse(size * x, size * y, size * .26, size * .2)
        pen.paint_in("ffffff")
    pen.new_path()
    if not on:
        pen.line([(-size, size * .9), (size, -size * .9)], "ff7a5a", 5)


button("nn_menu", "8a3a1e", bars)
button("nn_menu_close", "8a3a1e", up)
button("niuniu_music_1", "2a8a3a", note)
button("niuniu_music_0", "6a7480", lambda pen, size: note(pen, size, False))
button("nn_menu_cards", "2a6ac0", lambda pen, size: (pen.scale(.19, .19), cards.blank(pen), cards.heart(pen, 50)))
button("nn_menu_rules", "8a5ac0", lambda pen, size: pen.words("?", 0, 0, 34, "ffffff"))
button("nn_menu_quit", "c8402a", signs.door, 14)
button("nn_history", "b8861e", signs.ticks, 14)
button("nn_shop", "2a8a3a", signs.stack, 15)


@page.still("nn_auto", 124, 50)
def auto(pen):
    pen.box(-60, -23, 120, 46, 14)
    pen.paint_in(down(-23, 23, (0, "4a8ad0"), (1, "1f4f90")))
    pen.outline("b8dcff", 2)
    pen.new_path()
    pen.words("Same bets", 14, 0, 13, "ffffff")
    pen.box(-52, -10, 20, 20, 4)
    pen.paint_in("102a48")
    pen.new_path()


@page.still("nn_auto_on", 30)
def tick(pen):
    pen.line([(-8, 0), (-2, 7), (10, -9)], "7aff8a", 5)


@page.still("nn_banner", 620, 86)
def banner(pen):
    """Between the banker's cards and what is bet."""
    pen.shape([(-306, 0), (-272, -40), (272, -40), (306, 0), (272, 40), (-272, 40)])
    pen.paint_in(down(-40, 40, (0, "ffb84a"), (.5, "c8501a"), (1, "7a1a0a")))
    pen.outline("fff0a0", 4)
    pen.new_path()


words.add_word("nn_start", "Place your bets!", 46, words.GOLD, page)
words.add_word("nn_stop", "No more bets!", 46, words.SILVER, page)
words.add_tip("nn_wait_next", "You can bet in the next round", 17, "3a1008", page=page)
words.add_tip("nn_guide", "Pick a chip below, then tap a field", 17, "1c4a2a", page=page)
page.still("nn_dot", 14)(lambda pen: pen.dot(0, 0, 6, "ffe07a"))
page.still("nn_star", 44)(lambda pen: fruit.star_of(pen, 0, 1, 19))


@page.still("weak_net_icon", 60, 50)
def weak(pen):
    pen.box(-30, -25, 60, 50, 9)
    pen.paint_in("140604", .8)
    pen.new_path()
    for i in range(4):
        pen.box(-24 + i * 13, 19 - (i + 1) * 9, 9, (i + 1) * 9, 2)
        pen.paint_in("ff6a4a" if i < 1 else "c8c0b8")
    pen.new_path()


# The result.

for name, text, colors in (("all_won", "The banker pays everybody!", words.GOLD), ("won", "You have won!", words.GOLD),
                           ("even", "Neither won nor lost", words.BLUE), ("lost", "You have lost", words.SILVER),
                           ("all_lost", "The banker takes it all", words.SILVER)):
    words.add_word("nn_result_" + name, text, 40, colors, page)


@page.still("nn_rays", 320)
def rays(pen):
    lights.rays(pen, 158, "ffe07a", 1.6)
    pen.glow(0, 0, 120, "ffe07a", .4)


@page.still("nn_won", 52)
def bull(pen):
    pen.dot(0, 0, 24, "c81e2a")
    pen.shape([(-11, 1), (-3, 9), (11, -9)], closed=False)
    pen.outline("ffffff", 6.5)
    pen.new_path()


@page.still("nn_lost", 52)
def gone(pen):
    pen.dot(0, 0, 24, "4a5a6a")
    pen.words("–", 0, 0, 34, "ffffff")
