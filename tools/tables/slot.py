"""The slot machine: nine icons told apart by outline and colour, nine lines, the ring of the bonus game."""
import math

from sea import lights, signs, words
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page, picture, save
from tables import buttons
from tables.buttons import plate

icons = Page("ShzRes/shz_icons")
page = Page("ShzRes/shz_machine", all_colors=True)

INK = "14202c"
WIDTH, HEIGHT = 152, 137

# Icons, as high and wide as 2 * size: the treasures of a sunken ship.


def wild(pen, size):
    lights.burst(pen, size * 1.3, "ffc03a", .4, rays=10)
    pen.dot(0, 0, size * .8, INK)
    pen.ellipse(0, 0, size * .74, size * .74)
    pen.paint_in(round_about(-size * .2, -size * .2, size * 1.1, (0, "fff8c0"), (.5, "ffb41e"), (1, "b84a08")))
    pen.new_path()
    pen.words("WILD", 0, 0, size * .52, "ffffff", "8a1a08", size * .1)


def diamond(pen, size):
    points = [(0, size * .9), (-size * .95, -size * .2), (-size * .5, -size * .75), (size * .5, -size * .75), (size * .95, -size * .2)]
    pen.shape(points)
    pen.paint_in(down(-size, size, (0, "e8fbff"), (.5, "4ac0f8"), (1, "0a5ab0")))
    pen.outline(INK, 3)
    for x in (-.5, 0, .5):
        pen.line([(size * x, -size * .75 if x else -size * .2), (0, size * .9)], "ffffff", 2, .5)
    pen.line([(-size * .95, -size * .2), (size * .95, -size * .2)], "ffffff", 2, .7)


def crown(pen, size):
    pen.shape([(-size * .9, size * .65), (-size, -size * .5), (-size * .4, 0), (0, -size * .85), (size * .4, 0),
               (size, -size * .5), (size * .9, size * .65)])
    pen.paint_in(down(-size, size, (0, "fff6a8"), (.5, "ffc01e"), (1, "b86a08")))
    pen.outline(INK, 3)
    for x, y in ((-1, -.5), (0, -.85), (1, -.5)):
        pen.dot(size * x, size * y, size * .13, "e0203a")
    for x in (-.5, 0, .5):
        pen.dot(size * x, size * .38, size * .11, "2a8af0")
    pen.new_path()


def anchor(pen, size):
    for ink, grown in ((INK, 5), ("c8d4e0", 0)):
        pen.line([(0, -size * .6), (0, size * .8)], ink, size * .2 + grown)
        pen.line([(-size * .45, -size * .3), (size * .45, -size * .3)], ink, size * .18 + grown)
        pen.new_path()
        pen.arc(0, size * .05, size * .75, .35, math.pi - .35)
        pen.outline(ink, size * .2 + grown)
        pen.new_path()
        pen.arc(0, -size * .78, size * .17, 0, 7)
        pen.outline(ink, size * .12 + grown)
        pen.new_path()


def chest(pen, size):
    pen.box(-size * .9, -size * .15, size * 1.8, size * .95, size * .08)
    pen.paint_in(down(0, size, (0, "b8702a"), (1, "6a3a12")))
    pen.outline(INK, 3)
    pen.soft([(-size * .9, -size * .15), (-size * .8, -size * .75), (0, -size * .9), (size * .8, -size * .75), (size * .9, -size * .15)])
    pen.paint_in(down(-size, 0, (0, "d8944a"), (1, "8a5018")))
    pen.outline(INK, 3)
    for x in (-.6, .6):
        pen.line([(size * x, -size * .8), (size * x, size * .8)], "e8b84a", size * .12)
    pen.box(-size * .16, -size * .28, size * .32, size * .4, size * .05)
    pen.paint_in("ffd86a")
    pen.outline(INK, 2)
    pen.new_path()


def shell(pen, size):
    points = [(0, size * .8)] + [(size * .98 * math.cos(a), -size * .05 + size * .8 * math.sin(a) * 1.0)
                                 for a in (math.pi, math.pi * 1.2, math.pi * 1.4, math.pi * 1.6, math.pi * 1.8, math.pi * 2)]
    pen.soft(points)
    pen.paint_in(round_about(0, size * .7, size * 1.7, (0, "fff0f6"), (.5, "ff9ac8"), (1, "c83a8a")))
    pen.outline(INK, 3)
    for x in (-.7, -.35, 0, .35, .7):
        pen.line([(0, size * .75), (size * x, -size * .6 + abs(x) * size * .35)], "ffffff", 3, .7)


def bottle(pen, size):
    pen.save()
    pen.rotate(.5)
    pen.box(-size * .15, -size * 1.0, size * .3, size * .3, 3)
    pen.paint_in("8a5a2a")
    pen.outline(INK, 2)
    pen.soft([(-size * .16, -size * .72), (size * .16, -size * .72), (size * .45, -size * .1), (size * .42, size * .85),
              (-size * .42, size * .85), (-size * .45, -size * .1)])
    pen.paint_in(down(-size, size, (0, "c8ffd8"), (1, "2a9a5a")))
    pen.outline(INK, 3)
    pen.box(-size * .22, -size * .05, size * .44, size * .66, 3)
    pen.paint_in("fff0c8")
    pen.new_path()
    pen.restore()


def starfish(pen, size):
    points = []
    for i in range(10):
        x, y = lights.on_circle(size * (1 if i % 2 == 0 else .46), i / 10 - .25)
        points.append((x, y))
    pen.soft(points)
    pen.paint_in(round_about(0, 0, size, (0, "ffd08a"), (1, "f0641e")))
    pen.outline(INK, 3)
    for i in range(5):
        x, y = lights.on_circle(size * .45, i / 5 - .25)
        pen.dot(x, y, size * .08, "ffe8c0")
    pen.new_path()


def crab(pen, size):
    for side in (-1, 1):
        pen.line([(side * size * .5, 0), (side * size * .9, -size * .5)], "b8201a", size * .16)
        pen.dot(side * size * .85, -size * .62, size * .24, INK)
        pen.dot(side * size * .85, -size * .62, size * .2, "f0402e")
        for y in (.3, .55):
            pen.line([(side * size * .5, size * .25), (side * size * .95, size * (y + .1))], "b8201a", size * .1)
    pen.ellipse(0, size * .15, size * .72, size * .5)
    pen.paint_in(round_about(-size * .2, 0, size, (0, "ff9a7a"), (1, "d82a1e")))
    pen.outline(INK, 3)
    pen.new_path()
    for side in (-1, 1):
        pen.dot(side * size * .22, -size * .28, size * .14, "ffffff")
        pen.dot(side * size * .22, -size * .28, size * .07, INK)


ICONS = (wild, diamond, crown, anchor, chest, shell, bottle, starfish, crab)
SEEN = 44


for number, draw in enumerate(ICONS):
    icons.still("icon_%d" % number, WIDTH, HEIGHT)(lambda pen, draw=draw: draw(pen, SEEN))

    @icons.film("icon_action_%d_%%d" % number, 9, WIDTH, HEIGHT, loops=True)
    def action(pen, part, draw=draw):
        pen.glow(0, 0, 66, "ffe07a", .5 + .3 * math.sin(part * 2 * math.pi))
        pen.rotate(.08 * math.sin(part * 2 * math.pi))
        draw(pen, SEEN * (1.06 + .1 * math.sin(part * 2 * math.pi)))


@page.still("icon_bg", WIDTH, HEIGHT)
def background(pen):
    pen.box(-74, -66, 148, 132, 10)
    pen.paint_in(down(-66, 66, (0, "f4fbff"), (1, "b8dcf0")))
    pen.new_path()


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
    pen.words("Match the lit icon to win!", 592, 138, 27, "ffffff", INK, 2)
    pen.words("Games left", 520, 181, 20, "ffe08a")
    pen.words("Gold", 318, 540, 18, "ffe08a")
    pen.words("Won", 562, 540, 18, "ffe08a")
    pen.words("Bet", 772, 540, 18, "ffe08a")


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
for number, text in enumerate(("Three in a row: +20", "Three in a row: +20", "Four of a kind: +500"), 1):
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
