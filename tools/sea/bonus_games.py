"""The games that a room grants: the pool's prizes, the board of cards and the lucky wheel."""
import math

from sea import lights, skill_icons
from sea.hud import card
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page
from sea.words import BLUE, DIGITS, GOLD, ON_BLUE, ON_GOLD, PURPLE, SILVER, add_strip, add_word, shaded

page = Page("Fish/bonus_games")

# The award pool.

add_word("word_awardfish_btn_c", "Draw", 28, ON_GOLD, page=page)
add_word("word_awardfish_btn_f", "Which fish?", 22, ON_GOLD, page=page)
add_word("word_awardfish_btn_grey", "Draw", 28, ("f4f4f4", "c4ccd2", "4a555c"), page=page)
add_word("word_awardfish_tips1", "Your pool is worth more than these", 22, SILVER, page=page)
add_word("word_awardfish_tips2", "Prize fish to catch before you draw", 20, SILVER, page=page)
add_word("word_awardfish_tips3", "Gold in the pool for", 20, SILVER, page=page)
add_word("word_pop_award_exit_fish", "Prize fish bring prizes!", 25, GOLD, page=page)
add_word("word_pop_award_exit_pool", "Your pool is filling!", 30, GOLD, page=page)
for number, (name, colors) in enumerate((("Silver", SILVER), ("Gold", GOLD), ("Platinum", BLUE), ("Diamond", BLUE),
                                         ("Crown", PURPLE)), 2):
    add_word("word_awardfish_title%d" % number, name, 22, colors, page=page)

for name, top, bottom, rim in (("awardfish_normal", "2f6f9c", "174668", "6fb0d6"),
                               ("awardfish_select", "e8901e", "a04a0a", "ffe08a")):
    def tab(pen, top=top, bottom=bottom, rim=rim):
        pen.box(2, 2, 134, 46, 13)
        pen.paint_in(down(2, 48, (0, top), (1, bottom)))
        pen.outline(rim, 2.5)
        pen.new_path()
    page.add(name, 138, 50, tab)


@page.still("awardfish_card_light", 230, 290)
def card_light(pen):
    """Around a card, and behind what it holds."""
    for i in range(36):
        pen.box(-74 - i, -104 - i, 148 + i * 2, 208 + i * 2, 16 + i)
        pen.outline("ffd23a", 2, .6 * (1 - i / 36) ** 1.5)
        pen.new_path()
    pen.glow(0, 0, 66, "ffc02a", .8)


# The board of cards.

add_strip("num_opencard_award", DIGITS, 21, 33, GOLD, page=page)


def pile(coins, radius):
    def draw(pen):
        for x, y in coins:
            pen.save()
            pen.translate(x, y)
            lights.coin(pen, radius, 0)
            pen.restore()
    return draw


FEW = pile([(-17, -16), (17, -16), (0, -30)], 23)
MANY = pile([(-30, -34), (30, -34), (0, -40), (-38, -10), (38, -10), (-14, -16), (14, -12)], 19)


def face(inside, top, bottom, rim):
    return card(inside, top, bottom, rim, 138, 138)


def shining(inside):
    return lambda pen: (pen.glow(0, -20, 62, "fff0a0", .95), inside(pen))


def exploding(pen):
    pen.glow(0, 0, 62, "ff6a1e", .8)
    pen.scale(1.7, 1.7)
    skill_icons.bomb(pen)


def unknown(pen):
    pen.glow(0, 0, 60, "8ad8ff", .55)
    for i in range(12):
        pen.line([lights.on_circle(32, i / 12), lights.on_circle(54, i / 12)], "a8e0ff", 3, .35)
    pen.words("?", 0, 0, 74, shaded(GOLD, -34, 30), "5a2a04", 4)


page.still("opencard_reward_small", 142)(face(FEW, "fffaf0", "f0d49a", "e8a83a"))
page.still("opencard_reward_big", 142)(face(shining(MANY), "fff0b0", "f2a93a", "fffbe0"))
page.still("opencard_reward_bomb", 142)(face(exploding, "7a3a4a", "2a1020", "ff8a5a"))
page.still("opencard_closed", 142)(face(unknown, "2a7ac0", "0c3464", "f0c860"))


@page.film("opencard_eff_%d", 8, 200)
def flash(pen, part):
    """Where a card has turned away."""
    pen.glow(0, 0, 96 * math.sin(math.pi * min(part + .15, 1)), "fff2a8", .9 * (1 - part))
    lights.wave(pen, 96, "ffd24a", part, .09)
    lights.sparks(pen, 96, "ffe98a", part, 14, 5, .08)


# The wheel: fourteen segments clockwise from the top, each of a kind.

SEGMENTS = 2, 3, 4, 1, 2, 0, 1, 2, 3, 4, 1, 2, 0, 3
KINDS = {  # what it does to the gold in the middle
    0: ("×2", "ffd24a", "c8501a"), 1: ("+25%", "6fd07a", "1f7a4a"), 2: ("±0", "7fb4d8", "2f5f86"),
    3: ("+50%", "6ac8ff", "1f62b0"), 4: ("−50%", "e87a8a", "8a2040")}
INNER, OUTER, MIDDLE = 180, 282, 232

add_word("turntable_word_spin", "Spin", 27, ON_GOLD, page=page)
add_word("turntable_word_take", "Take the gold", 20, ON_BLUE, page=page)


def segment(pen, grown=0.0):
    """The one at the top."""
    half = math.radians(180 / len(SEGMENTS)) + grown / OUTER
    pen.new_path()
    pen.arc(0, 0, OUTER + grown, -math.pi / 2 - half, -math.pi / 2 + half)
    pen.arc_negative(0, 0, INNER - grown, -math.pi / 2 + half, -math.pi / 2 - half)
    pen.close_path()


@page.still("turntable_board", 600)
def board(pen):
    pen.dot(0, 0, 297, "3a1404")
    pen.dot(0, 0, 294, down(-294, 294, (0, "ffe08a"), (.5, "e08a1e"), (1, "a04a0a")))
    pen.dot(0, 0, OUTER + 2, "3a1404")
    for i, kind in enumerate(SEGMENTS):
        word, top, bottom = KINDS[kind]
        pen.save()
        pen.rotate(2 * math.pi * i / len(SEGMENTS))
        segment(pen)
        pen.paint_in(down(-OUTER, -INNER, (0, top), (1, bottom)))
        pen.outline("3a1404", 2.5)
        pen.new_path()
        pen.restore()
        x, y = lights.on_circle(MIDDLE, i / len(SEGMENTS) - .25)
        size = 40 if kind == 0 else 25
        pen.words(word, x, y, size, "ffffff", darker(bottom, .6), 3)
    pen.dot(0, 0, INNER, "3a1404")
    pen.dot(0, 0, INNER - 3, "f0b84a")
    pen.dot(0, 0, INNER - 8, round_about(0, -40, INNER + 40, (0, "2a7aa8"), (.6, "14486e"), (1, "0a2a44")))


@page.still("turntable_light", 160, 130)
def light(pen):
    """Covers the segment at the top."""
    pen.translate(0, MIDDLE)
    for grown, alpha in (9, .18), (6, .3), (3, .5):
        segment(pen, grown)
        pen.outline("fff2a0", 5, alpha)
        pen.new_path()
    segment(pen, -2)
    pen.paint_in("fff8c8", .2)
    pen.outline("ffffff", 5)
    pen.new_path()


for kind, (word, top, bottom) in KINDS.items():
    def result(pen, word=word, top=top, bottom=bottom):
        pen.glow(0, 0, 72, lighter(top, .5), .9)
        pen.dot(0, 0, 54, darker(bottom, .5))
        pen.dot(0, 0, 50, down(-50, 50, (0, top), (1, bottom)))
        pen.ellipse(0, 0, 45)
        pen.outline(lighter(top, .6), 2.5, .8)
        pen.new_path()
        size = 44 if len(word) < 3 else 26
        pen.words(word, 0, 0, size, "ffffff", darker(bottom, .6), 3.5)
    page.still("fish_turntable_ret_%d_1" % kind, 150)(result)
