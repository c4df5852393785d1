"""Texts as pictures: digit strips, names of fish, banners, tips."""
from sea.pen import darker, down, lighter
from sea.sheet import Page
from sea.species import KINDS

GOLD = ("fff6b8", "ffb41e", "7a3206")
SILVER = ("ffffff", "b8cfe4", "2a4460")
BRONZE = ("ffe8cc", "f0a468", "5a2404")
RED = ("ffb0a0", "f0301e", "5a0a08")
GREEN = ("d8ffb0", "3fc23a", "0c4a14")
BLUE = ("d8f4ff", "2f9af0", "0a2a6a")
PURPLE = ("f6dcff", "a04af0", "3a0a6a")
ON_GOLD = ("ffffff", "ffffff", "7a2f0c")  # what stands on a gold button
ON_BLUE = ("ffffff", "ffffff", "06192b")
ON_TITLE_BAR = ("ffe8a3", "ffe8a3", "7a2f0c")

DIGITS = "0123456789"
STRIPS = {  # characters, size of a cell, colours
    "num_compete_reward": (DIGITS, 14, 19, SILVER),
    "num_pao_level": (DIGITS, 15, 20, GOLD),
    "num_shop": (DIGITS, 13, 18, GOLD),
    "num_immune": (".-" + DIGITS, 36, 46, BLUE),
    "num_bleed": ("-" + DIGITS, 36, 46, RED),
    "num_heal": ("+-" + DIGITS, 36, 46, GREEN),
    "gold_self_num": ("+" + DIGITS, 23, 38, GOLD),
    "gold_other_num": ("+" + DIGITS, 23, 38, SILVER),
    "num_fish_add_sub": ("+-" + DIGITS, 18, 22, RED),
    "num_baoji": (DIGITS, 67, 77, GOLD),
    "num_zp_notice1": (DIGITS, 41, 44, GOLD),
    "num_notice": (DIGITS, 48, 64, GOLD),
    "num_boss": (DIGITS, 34, 48, GOLD),
    "num_reel": (DIGITS, 70, 76, RED),
    "num_tip": (DIGITS, 20, 32, GOLD),
}
BANNERS = {
    "word_immune": ("Immune", 30, BLUE),
    "word_buff_doubleAD": ("Double damage", 26, RED),
    "word_buff_speedup": ("Frenzy", 28, RED),
    "opencard_word_buff_speedup": ("Rapid fire", 28, BLUE),
    "word_buff_lightig": ("Silenced", 28, PURPLE),
    "word_buff_stone": ("Petrified", 28, SILVER),
    "word_give_caijin": ("Shares the jackpot", 30, GOLD),
    "word_give_fee": ("Brings tickets", 30, GREEN),
    "word_give_fee_ios": ("Brings gifts", 30, GREEN),
    "word_give_gold": ("Brings heaps of gold", 30, GOLD),
    "word_give_map": ("Hides a map piece", 30, BLUE),
    "word_give_diamond": ("Brings diamonds", 30, BLUE),
    "tide_coming_word": ("A school is coming!", 60, BLUE),
    "clown_perfect": ("Perfect!", 54, GOLD),
    "clown_great": ("Great!", 54, GREEN),
    "clown_good": ("Good!", 54, BLUE),
    "clown_joker": ("Mixed!", 54, PURPLE),
    "clown_coming_3": ("The Clown King joins in!", 40, GOLD),
    "clown_coming_3_1": ("The Clown King is coming!", 40, GOLD),
    "rich_ani_01_02": ("Nice catch!", 58, GOLD),
    "rich_ani_01_03": ("Splendid!", 58, GOLD),
    "comp_cannon_levelup": ("Level up!", 30, GOLD),
    "rage_word": ("Rage!", 40, RED),
    "word_boss": ("Boss!", 58, RED),
}
TIPS = {
    "tips_frozen": ("Frozen!", 20),
    "tips_aimat": ("Tap a fish to aim at it", 20),
    "tips_nbomb": ("Tap where to drop the bomb", 20),
    "tips_obskill": ("Tap your rival's cannon to silence it", 20),
    "tips_bullet": ("Tap a marked fish to fire", 20),
    "tips_buff_db": ("Double points", 20),
    "tips_buff_ob": ("Silence!", 20),
    "tips_my_position": ("You are here", 24),
    "word_tips_unlock": ("Unlock this cannon", 22),
    "tips_join_comp": ("Join the contest here", 22),
    "tips_use_fiahlock": ("Use a skill to catch more", 22),
    "tips_click_add_paolevel": ("Tap + for a stronger cannon", 22),
    "opencard_w_tip_2": ("Cards!", 20),
}
ASIDE = {"tips_buff_db": 205}  # of the disk of the catch that it comes with
WIDER = {"tips_join_comp": 68}  # for the arrow, which swings at either end
OTHER_NAMES = {201: "Sardine School", 202: "Clownfish Family"}

page = Page("Fish/fish_words")


def shaded(colors, top, bottom):
    return down(top, bottom, (.15, colors[0]), (.85, colors[1]))


def add_strip(name, characters, width, height, colors, page=page):
    """Cells of one size; digits are drawn out to fill them."""
    size = height * .95
    wide = min(1.45, 1.3 * width / size)

    def draw(pen):
        fill = shaded(colors, height * .2, height * .85)
        pen.scale(wide, 1)
        for i, character in enumerate(characters):
            pen.words(character, width * (i + .5) / wide, height / 2, size, fill, colors[2], size * .07)
    page.add(name, width * len(characters), height, draw)


def add_word(name, text, size, colors, page=page):
    edge = max(2, size * .09)
    width = round(len(text) * size * .78 + edge * 4)

    def draw(pen):
        pen.words(text, width / 2 + size * .03, size * .78, size, "00101a", "00101a", edge)
        pen.words(text, width / 2, size * .72, size, shaded(colors, size * .25, size * 1.15), colors[2], edge)
    page.add(name, width, round(size * 1.45), draw)


def add_lines(name, text, size, colors, page=page):
    """Each word on a line of its own."""
    lines = text.split(" ")
    edge, high = max(2, size * .09), size * 1.1
    width = round(max(map(len, lines)) * size * .78 + edge * 4)

    def draw(pen):
        for i, line in enumerate(lines):
            y = size * .72 + i * high
            pen.words(line, width / 2, y, size, shaded(colors, y - size * .47, y + size * .43), colors[2], edge)
    page.add(name, width, round(size * 1.45 + (len(lines) - 1) * high), draw)


def add_tip(name, text, size, back="0c3a52", page=page, aside=0, wider=0):
    """On a dark plate with a light rim, so far to the right of its place, and so much wider than its words."""
    width, height = round(len(text) * size * .66 + 44) + wider, round(size * 1.3 + 20)

    def draw(pen):
        pen.translate(2 * aside, 0)
        pen.box(2, 2, width - 4, height - 4, min(16, height / 2 - 3))
        pen.paint_in(down(0, height, (0, lighter(back, .16), .93), (1, back, .93)))
        pen.outline(lighter(back, .62), 2)
        pen.new_path()
        pen.words(text, width / 2, height / 2, size, "ffffff", darker(back, .5), 1.5)
    page.add(name, width + 2 * aside, height, draw)


for name, entry in STRIPS.items():
    add_strip(name, *entry)
for name, entry in BANNERS.items():
    add_word(name, *entry)
for name, entry in TIPS.items():
    add_tip(name, *entry, aside=ASIDE.get(name, 0), wider=WIDER.get(name, 0))
for number, name in {**{kind.number: kind.name for kind in KINDS}, **OTHER_NAMES}.items():
    add_word("fishname_%d" % number, name, min(26, 230 / len(name)), GOLD)


@page.still("bankrupt_ico", 172, 50)
def bankrupt(pen):
    pen.box(-84, -23, 168, 46, 8)
    pen.paint_in("2a0a10", .8)
    pen.outline("ff6a4a", 3)
    pen.new_path()
    pen.words("Bankrupt", 0, -1, 26, shaded(RED, -14, 14), RED[2], 2.5)


@page.still("baoji_label", 300, 68)
def critical(pen):
    """Leaves room for the number, which begins at 140."""
    pen.soft([(-148, 0), (-120, -28), (0, -22), (120, -30), (148, -4), (122, 28), (0, 22), (-124, 30)])
    pen.paint_in(down(-30, 30, (0, "ff8a3a", .9), (1, "b01a1a", .9)))
    pen.outline("ffe08a", 3)
    pen.new_path()
    pen.words("Crit ×", -74, -1, 34, shaded(GOLD, -18, 16), RED[2], 3.5)


def pointer(pen):
    """Under a tip."""
    pen.shape([(-18, -14), (18, -14), (0, 15)])
    pen.paint_in(down(-14, 15, (0, "fff0a0"), (1, "ff9a1e")))
    pen.outline("7a3206", 3)
    pen.new_path()


page.still("tip_trangle", 46, 40)(pointer)
page.still("tip_trangle_skill", 46, 40)(pointer)
