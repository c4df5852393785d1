"""The dragon's windows: boxes of five kinds, closed and open, what raises its skills, and the wheel of waiting. The
boxes also as goods."""
from sea import lights, nest, sheet, signs
from sea.pen import across, darker, down, lighter
from sea.sheet import Page
from sea.skill_icons import medal
from sea.words import GOLD, ON_BLUE, ON_GOLD, add_strip, add_word

page = Page("Image/dragon_windows", all_colors=True)  # a chest that opens is shown almost twice as large

KINDS = ("a8642a", "e0b070"), ("6a7a8a", "cfd8e0"), ("b8c8d8", "ffffff"), ("e8a41e", "fff0a0"), ("a8241e", "ffc83a")


def chest(pen, wood, metal, is_open):
    if is_open:
        pen.translate(0, -8)
        nest.open_lid(pen, wood, metal)
        pen.translate(0, 8)
    else:
        pen.soft([(-44, -8), (-40, -34), (0, -42), (40, -34), (44, -8)])
        pen.paint_in(down(-42, -8, (0, lighter(wood, .4)), (1, darker(wood, .1))))
        pen.outline("1c0d06", 3)
        pen.new_path()
    pen.box(-42, -8, 84, 44, 7)
    pen.paint_in(down(-8, 36, (0, wood), (1, darker(wood, .45))))
    pen.outline("1c0d06", 3)
    pen.new_path()
    for x in (-30, 30):
        pen.box(x - 6, -8, 12, 44)
        pen.paint_in(metal)
        pen.outline("1c0d06", 2)
        pen.new_path()
    if not is_open:
        pen.dot(0, 2, 11, "1c0d06")
        pen.dot(0, 2, 8, metal)
        pen.dot(0, 2, 3, "1c0d06")


for number, (wood, metal) in enumerate(KINDS, 1):
    for is_open in (0, 1):
        page.still("dn_dragon_box_type_%d_%d" % (is_open, number), 112, 140)(
            lambda pen, wood=wood, metal=metal, is_open=is_open: chest(pen, wood, metal, is_open))
page.still("dn_box_glow", 150)(lambda pen: pen.glow(0, 0, 74, "ffe48a", .8))


def goods(number):
    def draw(pen):
        pen.translate(28, 29)
        pen.scale(.56, .56)
        chest(pen, *KINDS[number - 1], False)
    return sheet.picture(56, 52, draw)


def dragon(pen):
    signs.dragon(pen, 19)


def closed_book(color, sign):
    """On its cover what it raises."""
    def draw(pen):
        pen.translate(28, 26)
        pen.box(-19, -21, 40, 44, 4)
        pen.paint_in("e0c890")
        pen.outline("1c0d06", 2.5)
        pen.new_path()
        pen.box(-21, -23, 40, 42, 4)
        pen.paint_in(down(-23, 19, (0, lighter(color, .35)), (1, darker(color, .2))))
        pen.outline("1c0d06", 2.5)
        pen.new_path()
        pen.box(-17, -23, 4, 42)
        pen.paint_in(darker(color, .4))
        pen.new_path()
        pen.translate(3, -2)
        pen.scale(.52, .52)
        sign(pen)
    return sheet.picture(56, 52, draw)


def save():
    page.save()
    for number in range(1, len(KINDS) + 1):
        sheet.save(goods(number), "Image/item_chest_%d.png" % number)
    for number, (color, sign) in enumerate([("c8541e", dragon), *nest.TEAM.values()], 1):
        sheet.save(closed_book(color, sign), "Image/item_book_%d.png" % number)


@page.still("dn_book", 56, 48)
def book(pen):
    for side in (-1, 1):
        pen.shape([(0, -12), (side * 24, -18), (side * 24, 14), (0, 20)])
        pen.paint_in(down(-18, 20, (0, "fff8e0"), (1, "e0c890")))
        pen.outline("5a2a08", 2.5)
        pen.new_path()
        for y in (-8, 0, 8):
            pen.line([(side * 5, y - 2), (side * 19, y - 6)], "b89a62", 1.6)


for number, (color, sign) in enumerate(nest.TEAM.values()):
    page.still("dn_skill_%d_move" % number, 120)(
        lambda pen, color=color, sign=sign: (pen.glow(0, 0, 58, lighter(color, .5), .9), pen.scale(1.1, 1.1),
                                             medal(color, sign, "ffffff")(pen)))


@page.still("dn_dragon_head", 120)
def head(pen):
    pen.glow(0, 0, 58, "ffb060", .9)
    medal("c8541e", dragon, "ffffff")(pen)


page.again("head_icon_1", "dn_dragon_head")
for gain in range(1, 11):
    add_word("dn_lvup_%d" % gain, "+%d" % (gain * 10), 34, GOLD, page=page)
add_word("dn_up_word", "Raise", 22, ON_GOLD, page=page)
add_word("dn_up_full_word", "Full", 22, ON_GOLD, page=page)
for line, effect in enumerate(("Life", "Protects", "Spells", "Heals"), 1):
    add_word("dn_ssj_lv_%d" % line, "Level", 24, ON_BLUE, page=page)
    add_word("dn_ssj_val_%d" % line, effect, 24, ON_BLUE, page=page)
add_strip("dn_clock", ":0123456789", 16, 26, GOLD, page=page)


@page.film("sh_loading_%d", 10, 84, loops=True)
def wheel(pen, part):
    for i in range(10):
        x, y = lights.on_circle(30, i / 10)
        pen.dot(x, y, 6, "ffffff", .15 + .85 * ((i / 10 - part) % 1))


@page.still("dn_line", 700, 8)
def line(pen):
    """Above each question."""
    pen.box(-350, -1.5, 700, 3)
    pen.paint_in(across(-350, 350, (0, "ffe08a", 0), (.5, "ffe08a"), (1, "ffe08a", 0)))
    pen.new_path()
