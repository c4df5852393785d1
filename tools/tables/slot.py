"""The slot machine: nine icons told apart by outline and colour, nine lines, the ring of the bonus game."""
import math

import numpy

from sea import lights, signs, words
from sea.pen import across, darker, down, round_about
from sea.sheet import Page, picture, save
from tables import buttons
from tables.buttons import plate

icons = Page("ShzRes/shz_icons")
page = Page("ShzRes/shz_machine", all_colors=True)

INK = "14202c"
WIDTH, HEIGHT = 152, 137


def inked(pen, color, width=3.2):
    pen.paint_in(color)
    pen.outline(INK, width)
    pen.new_path()


def sized(draw):
    """For an icon that is drawn within 50 around the middle."""
    def icon(pen, size):
        pen.save()
        pen.scale(size / 50, size / 50)
        draw(pen)
        pen.restore()
    return icon


# Icons, as high and wide as 2 * size: the treasures of a sunken ship, lit from the left.


@sized
def wild(pen):
    pen.soft([lights.on_circle(50 if i % 2 else 39, i / 24) for i in range(24)])
    inked(pen, round_about(-14, -16, 66, (0, "ff9a4a"), (.5, "e8382a"), (1, "8a1020")))
    pen.ellipse(0, 0, 37)
    inked(pen, round_about(-13, -16, 56, (0, "fffbd0"), (.5, "ffc62e"), (1, "c8640a")), 2.6)
    pen.ellipse(0, 0, 31)
    pen.outline("b86408", 2, .7)
    pen.new_path()
    pen.line([lights.on_circle(31, i / 40 + .55) for i in range(9)], "ffffff", 3.4, .9)
    pen.words("WILD", 0, 0, 30, "ffffff", "7a1018", 6.6)


@sized
def diamond(pen):
    left, right, top, belt, foot = -49, 49, -38, -10, 46
    for points, color in (
            (((left, belt), (-27, top), (-18, belt)), "c8f2ff"), (((-27, top), (0, top), (-18, belt)), "ecfbff"),
            (((0, top), (18, belt), (-18, belt)), "a8e8ff"), (((0, top), (27, top), (18, belt)), "7cd6fc"),
            (((27, top), (right, belt), (18, belt)), "3fb0f0"), (((left, belt), (-18, belt), (0, foot)), "8ce0ff"),
            (((-18, belt), (18, belt), (0, foot)), "46bcf8"), (((18, belt), (right, belt), (0, foot)), "1a7cd4")):
        pen.shape(points)
        pen.paint_in(color)
        pen.outline(color, .6)
    for points in (((left, belt), (right, belt)), ((-27, top), (-18, belt), (0, foot), (18, belt), (27, top)),
                   ((-18, belt), (0, top), (18, belt))):
        pen.shape(points, closed=False)
        pen.outline("ffffff", 1.4, .8)
    pen.shape([(left, belt), (-27, top), (27, top), (right, belt), (0, foot)])
    pen.outline(INK, 3.2)
    pen.new_path()
    lights.star(pen, -28, -34, 8, "ffffff")


@sized
def crown(pen):
    pen.soft([(-36, 20), (-33, -14), (0, -26), (33, -14), (36, 20)])
    inked(pen, down(-26, 20, (0, "d8304a"), (1, "7a1028")), 2.6)
    points = [(-46, -24), (-27, 2), (-20, -31), (-10, 0), (0, -38), (10, 0), (20, -31), (27, 2), (46, -24)]
    pen.shape([*points, *((x, 41 - x * x * .0035) for x in range(38, -39, -4))])
    inked(pen, across(-46, 46, (0, "fff6a8"), (.35, "ffd23e"), (1, "d07a12")))
    for x, y in points[::2]:
        pen.dot(x, y, 7, INK)
        pen.dot(x, y, 4.6, "fff2a0")
        pen.dot(x - 1.4, y - 1.4, 1.8, "ffffff")
    for y in (14, 33):
        pen.line([(-38 - (14 - y) * .2, y - 3), (0, y + 1), (38 + (14 - y) * .2, y - 3)], "a85a0a", 2.2)
    for x, color in ((-23, "2a9af0"), (0, "f0304a"), (23, "2a9af0")):
        pen.ellipse(x, 23.5 - abs(x) * .08, 6.4, 6.8)
        inked(pen, color, 2)
        pen.dot(x - 2, 21 - abs(x) * .08, 2, "ffffff")


@sized
def anchor(pen):
    steel = across(-40, 40, (0, "f4f9ff"), (.45, "b8c8d8"), (1, "6e8298"))
    for ink, grown in ((INK, 6.4), (steel, 0)):
        pen.ellipse(0, -36, 10)
        pen.outline(ink, 5 + grown)
        pen.line([(0, -21), (0, 38)], ink, 10 + grown)
        pen.new_path()
        pen.arc(0, 2, 37, .3, math.pi - .3)
        pen.outline(ink, 10 + grown)
        for side in (-1, 1):
            pen.shape([(side * 42, -6), (side * 46, 20), (side * 25, 13)])
            pen.paint_in(ink)
            pen.outline(ink, 1 + grown)
    pen.new_path()
    pen.line([(-2, 0), (-2, 32)], "ffffff", 2.4, .75)
    pen.box(-29, -21, 58, 13, 5)
    inked(pen, across(-29, 29, (0, "f0b46a"), (.5, "c07a34"), (1, "7e4618")))
    for x in (-18, 18):
        pen.box(x - 3.5, -22, 7, 15, 1)
        inked(pen, "ffd75a", 2)


@sized
def chest(pen):
    pen.box(-44, -42, 88, 50, 15)
    inked(pen, across(-44, 44, (0, "f0a658"), (.5, "bc6c2c"), (1, "7a3e14")))
    for y in (-31, -21):
        pen.line([(-40, y), (40, y)], "6a3410", 1.8, .7)
    pen.box(-44, -4, 88, 46, 4)
    inked(pen, across(-44, 44, (0, "d08040"), (.5, "9a5420"), (1, "62300e")))
    for y in (15, 28):
        pen.line([(-41, y), (41, y)], "4e260a", 1.8, .7)
    for x, gold in ((-25, "ffdc64"), (25, "e8a42c")):
        pen.box(x - 6, -42, 12, 84, 2)
        inked(pen, gold, 2.4)
    pen.box(-47, -13, 94, 11, 3)
    inked(pen, across(-47, 47, (0, "fff0a0"), (.4, "ffc83a"), (1, "c87c14")), 2.6)
    pen.box(-11, -17, 22, 26, 6)
    inked(pen, down(-17, 9, (0, "fff4b8"), (1, "f0b02e")), 2.6)
    pen.dot(0, -6, 4, INK)
    pen.line([(0, -5), (0, 3)], INK, 3.2)


@sized
def shell(pen):
    def on_fan(reach, part):
        x, y = lights.on_circle(reach, (part - .5) * .43 - .25)
        return x * .72, 30 + y

    for side in (-1, 1):
        pen.soft([(0, 26), (side * 20, 24), (side * 24, 42), (0, 43)])
        inked(pen, "f078b0")
    edge = [on_fan(68 + 6 * abs(math.sin(i / 4 * math.pi)) ** .6, i / 28) for i in range(29)]
    pen.soft([(-13, 34), *edge, (13, 34), (0, 41)])
    inked(pen, round_about(-12, -6, 64, (0, "ffe4f2"), (.5, "ff92c6"), (1, "c03488")))
    for i in range(1, 7):
        pen.line([on_fan(15, i / 7), on_fan(65, i / 7)], "a82a74", 2.6, .8)


@sized
def bottle(pen):
    pen.rotate(.5)
    pen.box(-7, -52, 14, 15, 3)
    inked(pen, across(-7, 7, (0, "e0a468"), (1, "8a5424")), 2.6)
    pen.soft([(-8, -36), (8, -36), (9, -24), (22, -8), (23, 20), (21, 44), (0, 47), (-21, 44), (-23, 20), (-22, -8),
              (-9, -24)])
    inked(pen, across(-23, 23, (0, "b8ffd0"), (.5, "46c880"), (1, "14784a")))
    pen.box(-13, -4, 26, 42, 4)
    inked(pen, across(-13, 13, (0, "fffbe6"), (1, "f0cf90")), 2.2)
    for y in (6, 14, 22):
        pen.line([(-7, y), (7, y)], "b07a3a", 2.2)
    pen.box(-11, -39, 22, 8, 3)
    inked(pen, "7ae8a8", 2.6)
    pen.line([(-17, -4), (-18, 12), (-17, 34)], "ffffff", 3.6, .75)


@sized
def starfish(pen):
    points = [lights.on_circle(51 if i % 2 == 0 else 25, i / 10 - .25) for i in range(10)]
    pen.soft([(x, y + 4) for x, y in points])
    inked(pen, round_about(-12, -10, 60, (0, "ffd88a"), (.5, "ff9a3e"), (1, "e0481a")))
    for arm in range(5):
        for far, wide in ((14, 3.6), (23, 3), (31, 2.4), (38, 1.8)):
            x, y = lights.on_circle(far, arm / 5 - .25)
            pen.dot(x, y + 4, wide, "fff0c0")


@sized
def crab(pen):
    for side in (-1, 1):
        for y in (14, 22, 30):
            leg = [(side * 26, y - 4), (side * 40, y - 4), (side * 46, y + 7)]
            pen.line(leg, INK, 9)
            pen.line(leg, "d8301e", 4)
        arm = [(side * 26, 2), (side * 38, -4), (side * 37, -18)]
        pen.line(arm, INK, 12)
        pen.line(arm, "e0382a", 6)
        pen.save()
        pen.translate(side * 36, -28)
        pen.scale(side, 1)
        pen.soft([(-12, -6), (-8, -15), (0, -19), (-1, -6), (9, -16), (14, -5), (9, 9), (-4, 11)])
        inked(pen, "ff5a3e")
        pen.restore()
    for side in (-1, 1):
        pen.line([(side * 10, -4), (side * 11, -18)], INK, 8)
    pen.soft([(0, -12), (22, -9), (34, 6), (28, 26), (0, 34), (-28, 26), (-34, 6), (-22, -9)])
    inked(pen, round_about(-12, -2, 48, (0, "ffa484"), (.5, "f4503a"), (1, "b81c1c")))
    for side in (-1, 1):
        pen.ellipse(side * 11, -18, 8, 9)
        inked(pen, "ffffff", 2.6)
        pen.dot(side * 11 + 1, -16.5, 4.4, INK)
        pen.dot(side * 11 - .6, -18.6, 1.6, "ffffff")
    pen.line([(-10, 14), (0, 19), (10, 14)], INK, 3)


ICONS = (wild, diamond, crown, anchor, chest, shell, bottle, starfish, crab)
SEEN = 54


def faded(surface):
    """With a third of its colour left, and a little darker."""
    surface.flush()
    pixels = numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(surface.get_height(), surface.get_width(), 4)
    colors = pixels[..., :3]
    light = colors @ (.11, .59, .3)
    colors[:] = .85 * (light[..., None] * 2 + colors) / 3
    surface.mark_dirty()


@page.still("icon_bg", WIDTH, HEIGHT)
def background(pen):
    pen.box(-74, -66, 148, 132, 10)
    pen.paint_in(down(-66, 66, (0, "2f78b0"), (1, "123f70")))
    pen.outline("8ad0f0", 2)
    pen.new_path()


def light_up(pen, part):
    """Light on the tile, behind an icon that has won."""
    beams = 12
    pen.save()
    pen.box(-73, -65, 146, 130, 9)
    pen.clip_preserve()
    pen.paint_in("4a9fd6")
    for i in range(beams):
        pen.shape([(0, 0), *(lights.on_circle(110, (i + part + side / 4) / beams) for side in (-1, 1))])
        pen.paint_in("8ccbee")
    pen.new_path()
    pen.restore()


for number, draw in enumerate(ICONS):
    icons.still("icon_%d" % number, WIDTH, HEIGHT)(lambda pen, draw=draw: draw(pen, SEEN))
    icons.still("icon_gray_%d" % number, WIDTH, HEIGHT)(
        lambda pen, draw=draw: (draw(pen, SEEN), faded(pen.get_target())))

    @icons.film("icon_action_%d_%%d" % number, 9, WIDTH, HEIGHT, loops=True)
    def action(pen, part, draw=draw):
        light_up(pen, part)
        pen.rotate(.08 * lights.sway(part))
        draw(pen, SEEN * (1.07 - .07 * math.cos(part * 2 * math.pi)))


for number in range(4):

    @page.still("select_frame_%d" % number, 164, 149)
    def frame(pen, number=number):
        pen.box(-78, -70, 156, 140, 13)
        pen.outline(("ffe07a", "ffffff", "ffb41e", "ffffff")[number], 6)
        pen.new_path()
        for i in range(16):
            if i % 4 == number:
                x, y = lights.on_circle(1, i / 16)
                lights.star(pen, x * 76, y * 68, 6, "fff6c0")


# Lines, from mark to mark through the middles of the cells; each in a colour of its own.

LINES = ("11111", "00000", "22222", "01210", "21012", "00100", "22122", "12221", "10001")
MARKS = (0, -155, 155, -201, 201, -109, 109, -46, 46)  # below the middle
COLORS = ("ff3a4a", "ffb41e", "3ac83a", "2a9af0", "c84af0", "ff7ac0", "1ed0c0", "f0f04a", "ff8a3a")
for number, (rows, mark, color) in enumerate(zip(LINES, MARKS, COLORS), 1):

    @page.still("line_%d" % number, 950, 480)
    def line(pen, rows=rows, mark=mark, color=color):
        points = [((i - 2) * 170 + 2, (int(row) - 1) * 155) for i, row in enumerate(rows)]
        points = [(-448, mark)] + points + [(448, mark)]
        pen.line(points, INK, 13, .5)
        pen.line(points, color, 9)
        pen.line(points, "ffffff", 3, .7)

    for name, ink in (("_gray", "5a6a7a"), ("", color)):
        page.still("line_light%s_%d" % (name, number), 52, 40)(
            lambda pen, number=number, ink=ink: (plate(50, 38, darker(ink, .35), ink, 1, 8)(pen),
                                                 pen.words(str(number), 0, 0, 23, "ffffff")))


def body(pen):
    pen.box(0, 0, 1184, 666)
    pen.paint_in(down(0, 666, (0, "0e3a6a"), (.6, "0a5a8a"), (1, "06283a")))
    for i in range(22):
        pen.dot(37 + i * 53, 40 + i * 97 % 600, 4 + i % 5, "8ae0ff", .12)
    pen.box(84, 76, 1016, 518, 30)
    pen.paint_in(down(76, 594, (0, "e8b84a"), (.5, "a8701e"), (1, "6a3a0a")))
    pen.outline(INK, 3)
    pen.box(156, 92, 872, 486, 16)
    pen.paint_in("0a2436")
    pen.outline("fff0b0", 3)
    pen.new_path()
    for column in range(5):
        for row in range(3):
            pen.box(176 + 170 * column, 103 + 155 * row, 152, 137, 8)
            pen.paint_in("ffffff", .08)
    pen.new_path()


save(picture(1184, 666, body), "ShzRes/main_bg.png")


def bonus_body(pen):
    pen.box(0, 0, 1184, 666)
    pen.paint_in(round_about(592, 333, 760, (0, "6a2a9a"), (.6, "3a1266"), (1, "140628")))
    for i in range(20):
        pen.shape([(592, 333), (592 + 900 * math.cos(i * .314 - .04), 333 + 900 * math.sin(i * .314 - .04)),
                   (592 + 900 * math.cos(i * .314 + .04), 333 + 900 * math.sin(i * .314 + .04))])
        pen.paint_in("ffffff", .035)
    pen.new_path()
    for place in range(24):
        side, along = divmod(place, 6)
        x = (along, 6, 6 - along, 0)[side]
        y = (0, along, 6, 6 - along)[side]
        pen.save()
        pen.translate(215 + 126 * x, 56 + 93 * y)
        pen.box(-56, -42, 112, 84, 12)
        pen.paint_in("20083a", .85)
        pen.outline("c89aff", 2)
        pen.new_path()
        ring_icon(pen, RING[place], 27)
        pen.restore()
    pen.box(276, 360, 636, 152, 14)
    pen.paint_in("0a2436", .9)
    pen.outline("ffe08a", 3)
    pen.new_path()
    for icon in range(1, 9):
        pen.save()
        pen.translate(324 + 76.5 * (icon - 1), 300)
        ICONS[icon](pen, 17)
        pen.restore()
        pen.words("×%d" % PAYS[icon - 1], 324 + 76.5 * (icon - 1), 330, 15, "ffffff")
    pen.words("Match the lit icon: × your line bet", 592, 138, 27, "ffffff", INK, 2)
    pen.words("Games left", 520, 181, 20, "ffe08a")
    pen.words("Gold", 318, 540, 18, "ffe08a")
    pen.words("Won", 562, 540, 18, "ffe08a")
    pen.words("9 lines", 772, 540, 18, "ffe08a")


RING = (0, 5, 7, 1, 8, 6, 0, 3, 5, 7, 8, 2, 0, 4, 6, 8, 5, 3, 0, 4, 7, 8, 6, 2)
PAYS = (200, 100, 70, 50, 20, 10, 5, 2)


def ring_icon(pen, icon, size):
    if icon:
        ICONS[icon](pen, size)
    else:
        pen.words("END", 0, 0, size * .8, "ff9a8a", INK, 2)


save(picture(1184, 666, bonus_body), "ShzRes/bonus_game_bg.png")
for icon in range(9):

    @page.still("bonus_roll_%d" % icon, 122, 92)
    def lit(pen, icon=icon):
        pen.box(-58, -44, 116, 88, 12)
        pen.paint_in("fff0a0")
        pen.outline("ff6a1e", 5)
        pen.new_path()
        ring_icon(pen, icon, 29)

    if icon:
        page.still("bonus_mul_%d" % icon, 78, 74)(
            lambda pen, icon=icon: (plate(76, 70, "ff8a1e", "fff0a0", .95, 10)(pen), ICONS[icon](pen, 18),
                                    pen.words("×%d" % PAYS[icon - 1], 0, 26, 15, "ffffff", INK, 1.5)))
for number, text in enumerate(("Three: × 20", "Three: × 20", "Four: × 500"), 1):
    words.add_word("bonus_line_%d" % number, text, 25, words.GOLD, page)


@page.still("bonus_flag", 130, 420)
def flag(pen):
    pen.soft([(-56, -200), (56, -180), (56, 190), (0, 150), (-56, 200)])
    pen.paint_in(down(-200, 200, (0, "ff6a3a"), (1, "a81e1e")))
    pen.outline("ffe08a", 4)
    pen.save()
    pen.translate(0, -20)
    crown(pen, 40)  # the same from both sides: the other flag is its mirror image
    pen.restore()




@page.still("extend_shz_logo", 700, 190)
def bonus(pen):
    """Covers the sum just won, over which it appears."""
    pen.shape([(-348, 0), (-300, -84), (300, -84), (348, 0), (300, 84), (-300, 84)])
    pen.paint_in(down(-84, 84, (0, "a84af0"), (.5, "6a2fb0"), (1, "32105c")))
    pen.outline("ffe08a", 6)
    pen.new_path()
    pen.words("Bonus game!", 0, -4, 84, words.shaded(words.GOLD, -44, 36), words.GOLD[2], 8)


words.add_word("sh_bkd_font", "You have won", 50, words.GOLD, page)
words.add_strip("sh_pkd_num", words.DIGITS, 90, 92, words.GOLD, page)
words.add_strip("num_paoup", "/" + words.DIGITS, 14, 18, words.GOLD, page)
words.add_strip("shz_gold", words.DIGITS, 20, 28, words.GOLD, page)
words.add_strip("shz_bet", " " + words.DIGITS, 18, 26, words.BLUE, page)

# Buttons.

for name, color, text in (("sh_btn_start", "2a8a3a", "Spin"), ("sh_btn_score", "d08a14", "Collect"),
                          ("sh_btn_quick_score", "d08a14", "Skip"), ("sh_btn_stop", "5a6470", "Spin"),
                          ("sh_btn_stop2", "5a6470", "Spin")):
    buttons.add_button(page, name, 190, 70, color, text, 32)
buttons.add_button(page, "shz_auto", 120, 60, "2a6ac0", "Auto", 25)
buttons.add_button(page, "shz_bet_button", 130, 60, "8a3ac0", "Bet", 25)
for bet in (100, 200, 500, 1000, 2000, 5000, 10000):
    buttons.add_button(page, "shz_bet_%d" % bet, 130, 48, "8a3ac0", str(bet), 23)
buttons.disk(page, "shz_hall", "c8402a", signs.door, 14)
buttons.disk(page, "shz_shop", "2a8a3a", signs.stack, 15)
buttons.disk(page, "shz_rules", "8a5ac0", lambda pen, size: pen.words("?", 0, 0, 34, "ffffff"))
buttons.disk(page, "shz_loud", "2a6ac0", buttons.loud, 14)
buttons.disk(page, "shz_mute", "6a7480", buttons.mute, 14)
buttons.disk(page, "shz_list", "2a6ac0", signs.ticks, 14)
page.still("shz_plate", 60, 60)(plate(60, 60, "0a2436", "e8b84a", .92))
words.add_tip("shz_wait", "Press Spin!", 19, page=page)
words.add_tip("shz_ready", "Ready for you!", 19, page=page)
words.add_tip("shz_spins", "Good luck!", 19, "5a3a0a", page)
words.add_tip("shz_won", "You have won!", 19, "1c6a2a", page)
page.still("shz_auto_flag", 30)(lambda pen: pen.line([(-8, 0), (-2, 7), (10, -9)], "7aff8a", 5))
