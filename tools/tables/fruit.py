"""The fruit machine: eight fruits, large or small as they pay, a ring of 24 lamps, and its buttons."""
from sea import lights, signs, words
from sea.pen import down, lighter, round_about
from sea.sheet import Page, picture, save
from tables import buttons
from tables.buttons import plate

page = Page("FruitMachine/fm_machine", all_colors=True)
INK = "2a1008"

# Fruits, as high and wide as 2 * size.


def leaf(pen, x, y, size, way=1):
    pen.soft([(x, y), (x + way * size * .5, y - size * .35), (x + way * size, y - size * .1), (x + way * size * .5, y + size * .12)])
    pen.paint_in("3fa83a")
    pen.outline(INK, 1.6)
    pen.new_path()


def apple(pen, size):
    pen.line([(0, -size * .6), (size * .12, -size * 1.0)], "6a3a14", size * .12)
    pen.soft([(0, -size * .62), (size * .55, -size * .78), (size * .92, -size * .2), (size * .6, size * .75), (0, size * .82),
              (-size * .6, size * .75), (-size * .92, -size * .2), (-size * .55, -size * .78)])
    pen.paint_in(round_about(-size * .3, -size * .3, size * 1.5, (0, "ff8a7a"), (.5, "e0202a"), (1, "8a0a14")))
    pen.outline(INK, 2)
    leaf(pen, size * .1, -size * .8, size * .6)


def orange(pen, size):
    pen.dot(0, size * .06, size * .88, INK)
    pen.ellipse(0, size * .06, size * .83, size * .83)
    pen.paint_in(round_about(-size * .3, -size * .3, size * 1.4, (0, "ffd48a"), (.5, "ff9a1e"), (1, "c85a08")))
    pen.new_path()
    for x, y in ((.2, .3), (.45, -.1), (-.1, .55), (-.4, .25), (.1, -.2)):
        pen.dot(size * x, size * y, size * .05, "c86a10", .7)
    leaf(pen, 0, -size * .72, size * .6)


def mango(pen, size):
    pen.soft([(-size * .2, -size * .85), (size * .6, -size * .6), (size * .92, size * .15), (size * .45, size * .8),
              (-size * .4, size * .75), (-size * .85, size * .1), (-size * .65, -size * .5)])
    pen.paint_in(round_about(size * .3, size * .2, size * 1.4, (0, "ffe86a"), (.55, "ffc01e"), (1, "e04a2a")))
    pen.outline(INK, 2)
    leaf(pen, -size * .2, -size * .8, size * .55)


def bell(pen, size):
    pen.dot(0, size * .78, size * .2, "a86a08")
    pen.soft([(0, -size * .9), (size * .4, -size * .7), (size * .5, -size * .1), (size * .9, size * .55), (-size * .9, size * .55),
              (-size * .5, -size * .1), (-size * .4, -size * .7)])
    pen.paint_in(round_about(-size * .2, -size * .3, size * 1.4, (0, "fff6a8"), (.5, "ffc81e"), (1, "b86a08")))
    pen.outline(INK, 2)
    pen.box(-size * .95, size * .48, size * 1.9, size * .2, size * .1)
    pen.paint_in("e09a14")
    pen.outline(INK, 1.6)
    pen.new_path()


def melon(pen, size):
    pen.move_to(-size, -size * .35)
    pen.arc(0, -size * .35, size, 0, 3.1416)
    pen.close_path()
    pen.paint_in("2a8a3a")
    pen.outline(INK, 2)
    for radius, color in ((.86, "d8f0a8"), (.76, "f0303a")):
        pen.new_path()
        pen.arc(0, -size * .35, size * radius, 0, 3.1416)
        pen.close_path()
        pen.paint_in(color)
    pen.new_path()
    for x, y in ((-.4, -.1), (0, -.12), (.4, -.1), (-.2, .15), (.2, .15)):
        pen.ellipse(size * x, size * y, size * .05, size * .09)
        pen.paint_in(INK)
    pen.new_path()


def star_of(pen, x, y, size):
    points = []
    for i in range(10):
        px, py = lights.on_circle(size * (1 if i % 2 == 0 else .45), i / 10 - .25)
        points.append((x + px, y + py))
    pen.shape(points)
    pen.paint_in(round_about(x, y - size * .3, size * 1.3, (0, "fff8c0"), (1, "ff9a1e")))
    pen.outline(INK, 2)
    pen.new_path()


def stars(pen, size):
    star_of(pen, -size * .3, -size * .25, size * .66)
    star_of(pen, size * .35, size * .35, size * .6)


def sevens(pen, size):
    for x, y in ((-.42, -.08), (.42, .12)):
        pen.words("7", size * x, size * y, size * 1.55, down(-size * .6, size * .7, (0, "ff9a8a"), (1, "d8141e")), INK, size * .14)


def bar(pen, size):
    for y, color in ((-.55, "2a6ac0"), (0, "c81e3a"), (.55, "2a8a3a")):
        pen.box(-size, size * (y - .25), size * 2, size * .5, size * .1)
        pen.paint_in(color)
        pen.outline(INK, 1.6)
        pen.new_path()
        pen.words("BAR", 0, size * y, size * .46, "ffffff")


FRUITS = (apple, orange, mango, bell, melon, stars, sevens, bar)
PAYS = ("5", "10", "15", "20", "20", "30", "40", "100")


def luck(pen, size):
    pen.words("LUCK", 0, 0, size * .62, words.shaded(words.GOLD, -size * .3, size * .4), INK, size * .08)
    for i in range(6):
        x, y = lights.on_circle(size * .95, i / 6)
        lights.star(pen, x, y, size * .1, "fff0a0")


def cell(color):
    def draw(pen):
        pen.box(-35, -35, 70, 70, 10)
        pen.paint_in(down(-35, 35, (0, lighter(color, .3)), (1, color)))
        pen.outline("ffe08a", 2)
        pen.new_path()
    return draw


for number, fruit in enumerate(FRUITS):
    for letter, size in (("l", 25), ("s", 15)):
        page.still("fm_cell_%d%s" % (number, letter), 74)(
            lambda pen, fruit=fruit, size=size: (cell("5a2a7a" if size > 20 else "3a2a6a")(pen), fruit(pen, size)))
    page.still("fm_fruit_%d" % number, 70)(lambda pen, fruit=fruit: fruit(pen, 27))
page.still("fm_cell_luck", 74)(lambda pen: (cell("b8201e")(pen), luck(pen, 27)))


@page.still("fm_lamp", 96)
def lamp(pen):
    pen.glow(0, 0, 47, "fff0a0", .6, .5)


@page.still("fm_mark", 82)
def mark(pen):
    for width, alpha in ((9, .35), (4, 1)):
        pen.box(-36, -36, 72, 72, 11)
        pen.outline("ffffff" if width < 5 else "ff4ac0", width, alpha)
        pen.new_path()


# The machine.


def body(pen):
    pen.box(0, 0, 1136, 640)
    pen.paint_in(down(0, 640, (0, "3a0e5a"), (.5, "6a1a6a"), (1, "2a0a3a")))
    for i in range(16):
        pen.shape([(300, 300), lights.on_circle(1200, i / 16 - .012), lights.on_circle(1200, i / 16 + .012)])
        pen.paint_in("ffffff", .03)
    pen.new_path()
    pen.box(12, 6, 542, 532, 26)
    pen.paint_in(down(0, 540, (0, "ffd86a"), (.5, "d0801e"), (1, "8a4a08")))
    pen.outline(INK, 3)
    pen.box(20, 14, 526, 516, 20)
    pen.paint_in("1c0a2c")
    pen.box(100, 94, 366, 356, 16)
    pen.paint_in(round_about(283, 270, 260, (0, "8a2a9a"), (1, "2c0c40")))
    pen.outline("ffe08a", 3)
    pen.new_path()


save(picture(1136, 640, body), "FruitMachine/fm_body.png")
page.still("fm_plate", 60, 60)(plate(60, 60, "1c0a2c", "ffe08a", .9))
page.still("image_board", 60, 40)(plate(60, 40, "101820", "ffffff", .8))


@page.still("fm_center", 330)
def center(pen):
    pen.glow(0, 0, 160, "ff6ae0", .45, .2)
    for i in range(12):
        pen.shape([(0, 0), lights.on_circle(150, i / 12 - .02), lights.on_circle(150, i / 12 + .02)])
        pen.paint_in("ffe07a", .22)
    pen.new_path()


words.add_strip("fm_num", words.DIGITS, 22, 30, ("ffb0a0", "ff3a2a", "3a0804"), page)
words.add_strip("fm_units", words.DIGITS, 15, 21, words.GOLD, page)

for number, fruit in enumerate(FRUITS):

    @page.still("fm_bet_%d" % number, 128, 104)
    def bet(pen, number=number, fruit=fruit):
        pen.box(-62, -46, 124, 96, 14)
        pen.paint_in("2a0c1a")
        pen.box(-62, -50, 124, 94, 14)
        pen.paint_in(down(-50, 44, (0, "ff9a6a"), (1, "b8301e")))
        pen.outline("ffe0a0", 2)
        pen.new_path()
        pen.save()
        pen.translate(-24, -4)
        fruit(pen, 24)
        pen.restore()
        pen.words("×" + PAYS[number], 34, 26, 18 if len(PAYS[number]) < 3 else 15, "ffffff", INK, 1.6)


for name, picked in (("", False), ("_select", True)):
    buttons.add_button(page, "fm_multiple_btn_bg" + name, 92, 54, "d08a14" if picked else "5a4a6a")
    buttons.add_button(page, "fm_wager_btn_bg" + name, 110, 54, "2a8a3a" if picked else "5a4a6a")
for number, text in enumerate(("100", "500", "1000"), 1):
    for name, ink in (("", "c8b8d8"), ("_select", "ffffff")):
        page.still("fm_multiple%s_%d" % (name, number), 80, 40)(
            lambda pen, text=text, ink=ink: pen.words(text, 0, 0, 23, ink, INK, 1.6))
for letter in "ns":
    page.still("fm_btn_word_anto_" + letter, 90, 40)(lambda pen: pen.words("Auto", 0, 0, 23, "ffffff", INK, 1.6))
buttons.add_button(page, "fm_start", 180, 82, "2a8a3a", "Start", 36)
buttons.add_button(page, "fm_get", 180, 82, "d08a14", "Collect", 32)
buttons.add_button(page, "fm_all", 110, 54, "2a6ac0", "All +1", 22)
buttons.add_button(page, "fm_reset", 110, 54, "8a3a6a", "Clear", 22)
buttons.add_button(page, "fm_double", 74, 54, "2a6ac0", "× 2", 24)
buttons.add_button(page, "fm_halve", 74, 54, "2a6ac0", "÷ 2", 24)
buttons.add_button(page, "fm_small", 116, 54, "8a3ac0", "1 – 6", 23)
buttons.add_button(page, "fm_big", 116, 54, "c83a5a", "8 – 14", 23)
buttons.disk(page, "fm_exit", "c8402a", signs.door, 14)
buttons.disk(page, "fm_help", "8a5ac0", lambda pen, size: pen.words("?", 0, 0, 34, "ffffff"))
buttons.disk(page, "fm_shop", "2a8a3a", signs.stack, 15)
buttons.disk(page, "fm_loud", "2a6ac0", buttons.loud, 14)
buttons.disk(page, "fm_mute", "6a7480", buttons.mute, 14)
