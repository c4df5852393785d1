"""Draw poker: large cards, two lists of what hands pay, and the buttons of a golden machine."""
from sea import lights, signs, words
from sea.pen import down, lighter, round_about
from sea.sheet import Page, picture, save
from tables import buttons, cards
from tables.buttons import plate

page = Page("HappySix/sc_table", all_colors=True)

WIDTH, HEIGHT = 165, 225
SUITS = (cards.spade, cards.heart, cards.club, cards.diamond)

page.still("sc_card_back", WIDTH, HEIGHT)(lambda pen: cards.back(pen, WIDTH, HEIGHT, "8a2a9a"))
page.still("sc_card", WIDTH, HEIGHT)(lambda pen: cards.blank(pen, WIDTH, HEIGHT))
for color, ink in enumerate((cards.BLACK, cards.RED)):
    for number, text in enumerate(("2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"), 2):
        page.still("img_card_%d_%d" % (color, number), 66, 62)(
            lambda pen, text=text, ink=ink: pen.words(text, 0, 0, 60 if len(text) == 1 else 47, ink))
for suit, draw in enumerate(SUITS, 1):
    page.still("img_card_type_s_%d" % suit, 44)(lambda pen, draw=draw: draw(pen, 20))
    page.still("img_card_type_%d" % suit, 100, 106)(lambda pen, draw=draw: draw(pen, 46))


def special(name, color, text):
    @page.still(name, WIDTH, HEIGHT)
    def draw(pen):
        cards.blank(pen, WIDTH, HEIGHT)
        pen.box(-WIDTH / 2 + 8, -HEIGHT / 2 + 8, WIDTH - 16, HEIGHT - 16, 8)
        pen.paint_in(round_about(0, 0, 130, (0, lighter(color, .6)), (1, color)))
        pen.new_path()
        return text(pen)


@page.still("img_card_14", WIDTH, HEIGHT)
def joker(pen):
    cards.blank(pen, WIDTH, HEIGHT)
    pen.scale(WIDTH / cards.WIDTH, HEIGHT / cards.HEIGHT)
    cards.joker(pen)


special("img_card_gold", "e0a01e", lambda pen: lights.coin(pen, 44, 0))
special("img_card_white", "c8d4e0", lambda pen: None)


@page.still("img_card_buy", WIDTH, HEIGHT)
def for_sale(pen):
    cards.back(pen, WIDTH, HEIGHT, "8a2a9a")
    plate(WIDTH - 22, 150, "3a0e42", "ffe08a", .95)(pen)
    pen.words("Sixth card", 0, -48, 21, "ffe08a")
    lights.coin(pen, 21, 0)
    pen.words("Tap: it costs", 0, 42, 15.5, "ffffff")
    pen.words("your bet again", 0, 60, 15.5, "ffffff")


words.add_tip("sc_keep", "Keep", 20, "1c6a2a", page)
words.add_tip("img_card_add", "Bought", 18, "1c6a2a", page)
words.add_tip("img_card_no_add", "Not bought", 18, "5a6470", page)

# The machine.


def cloth(pen):
    """The suits, woven into the green, and a seam. No sign looks out above or below a card."""
    apart = 31
    pen.push_group()
    for row in range(-3, 4):
        for column in range(-16 - row % 2, 18, 2):
            pen.save()
            pen.translate(568 + column * apart, 386 + row * apart)
            SUITS[row % 2 * 2 + (column + row) // 2 % 2](pen, 11)
            pen.restore()
    signs = pen.pop_group()
    pen.ink("c8ffd8", .08)
    pen.mask(signs)
    pen.box(16, 266, 1104, 240, 15)
    pen.outline("f0d890", 1.5, .3)
    pen.new_path()


def body(pen):
    pen.box(0, 0, 1136, 640)
    pen.paint_in(down(0, 640, (0, "5a0e2a"), (.5, "8a1a34"), (1, "2c0612")))
    for i in range(18):
        pen.shape([(568, 330), lights.on_circle(1300, i / 18 - .01), lights.on_circle(1300, i / 18 + .01)])
        pen.paint_in("ffffff", .03)
    pen.new_path()
    pen.box(10, 8, 1116, 244, 20)
    pen.paint_in("1c0a10", .75)
    pen.outline("e8b84a", 3)
    pen.box(10, 260, 1116, 252, 20)
    pen.paint_in(down(260, 512, (0, "1a6a4a"), (1, "0c3a28")))
    pen.outline("e8b84a", 3)
    pen.new_path()
    cloth(pen)


save(picture(1136, 640, body), "HappySix/sc_body.png")

FIVE = (("Royal flush", 800), ("Royal with joker", 200), ("Five of a kind", 100), ("Straight flush", 50), ("Four of a kind", 12),
        ("Full house", 7), ("Flush", 5), ("Straight", 3), ("Three of a kind", 2), ("Two pairs", 1), ("Kings or aces", 1))
SIX = (("Royal flush of six", 400), ("Straight flush of six", 150), ("Four and a pair", 25), ("Flush of six", 12),
       ("Three and three", 10), ("Straight of six", 8), ("Three pairs", 4))


def prizes(name, width, row, rows, size, up=0.0):
    """`up`: how far the letters stand above the middle, so that their tails stay within a low row."""

    @page.still(name, width, row * len(rows))
    def draw(pen):
        for i, (text, pays) in enumerate(rows):
            y = (i - len(rows) / 2 + .5) * row
            pen.box(-width / 2, y - row / 2 + .5, width, row - 1, 3)
            pen.paint_in("3a1420" if i % 2 else "4a1c2a")
            pen.new_path()
            pen.words(text, -width / 2 + 10, y - up, size, "ffe08a" if i < 4 else "ffffff", align=0)
            pen.words("× %d" % pays, width / 2 - 10, y - up, size, "ffe08a", align=1)


prizes("sc_five", 286, 21, FIVE, 17, .6)
prizes("sc_six", 296, 27, SIX, 18.5)


@page.still("img_win_item_bg_blink", 60, 21)
def row(pen):
    pen.box(-29, -9.5, 58, 19, 4)
    pen.paint_in("ffe07a", .2)
    pen.outline("fff6c0", 1.6)
    pen.new_path()


page.still("sc_plate", 60, 60)(plate(60, 60, "1c0a10", "e8b84a", .95))
words.add_strip("sc_num", words.DIGITS, 20, 28, words.GOLD, page)


@page.still("sc_rule", 360, 80)
def rule(pen):
    pen.words("Guess right: your stake is doubled.", 0, -16, 17.5, "ffe08a")
    pen.words("Guess wrong: it is lost.", 0, 14, 17.5, "ffffff")


# Bulbs beside the lists of prizes. Every second one is lit, in the other picture the others.
for lit in range(2):
    @page.still("img_light_%d" % lit, 26, 226)
    def bulbs(pen, lit=lit):
        for i in range(9):
            y = (i - 4) * 25
            if i % 2 == lit:
                pen.dot(0, y, 12, "ffd24a", .35)
            pen.dot(0, y, 7, "fff0a8" if i % 2 == lit else "7a3a1e")


for name, color, text in (("img_start_btn_0", "2a8a3a", "Deal"), ("img_change_btn_0", "2a6ac0", "Change"),
                          ("img_no_add_btn_0", "8a3a6a", "No, thanks"), ("img_get_btn_0", "d08a14", "Collect")):
    buttons.add_button(page, name, 200, 76, color, text, 33 if len(text) < 8 else 26)
buttons.add_button(page, "sc_compare", 170, 70, "8a3ac0", "Double", 29)
buttons.add_button(page, "sc_auto", 130, 60, "2a6ac0", "Auto", 25)
buttons.add_button(page, "sc_bet", 170, 60, "8a3a1e", "", 25)
buttons.add_button(page, "sc_bet_item", 150, 46, "b8601e", "", 22)
buttons.add_button(page, "sc_small", 150, 80, "2a6ac0", "Small", 30)
buttons.add_button(page, "sc_large", 150, 80, "c83a5a", "Big", 30)
buttons.add_button(page, "sc_more", 70, 70, "2a8a3a", "+", 40)
buttons.add_button(page, "sc_less", 70, 70, "2a8a3a", "–", 40)
buttons.disk(page, "sc_exit", "c8402a", signs.door, 14)
buttons.disk(page, "sc_shop", "2a8a3a", signs.stack, 15)
buttons.disk(page, "sc_sound_on", "2a6ac0", buttons.loud, 14)
buttons.disk(page, "sc_sound_off", "6a7480", buttons.mute, 14)
page.still("sc_on", 30)(lambda pen: pen.line([(-8, 0), (-2, 7), (10, -9)], "7aff8a", 5))
words.add_word("sc_title", "Draw Poker", 66, words.GOLD, page)
