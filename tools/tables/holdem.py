"""Hold'em: the table from above, the people around it, cards of which 50 points are seen, chips, buttons, words."""
import os

from PIL import Image
from sea import lights, signs, words
from sea.pen import darker, down, lighter, round_about
from sea.sheet import PACK, Page, picture
from tables import bull, buttons, cards
from tables.buttons import plate

page = Page("DeZhouPuke/dz_table", all_colors=True)
people = Page("DeZhouPuke/dz_people")

RED, BLUE, GREEN, GOLD = "b8341e", "2a6ac0", "2a8a3a", "d08a14"
WIDTH, HEIGHT = 68, 92

# Cards.

RANKS = ("", "A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K")


def card(pen, suit, rank):
    cards.blank(pen, WIDTH, HEIGHT)
    ink = cards.RED if suit in (cards.heart, cards.diamond) else cards.BLACK
    pen.words(rank, *((-18, -28, 30) if len(rank) == 1 else (-14, -28, 23)), ink)
    for x, y, size in ((-18, -4, 10), (-3, 24, 17)):
        pen.save()
        pen.translate(x, y)
        suit(pen, size)
        pen.restore()


for letter, suit in (("b", cards.spade), ("r", cards.heart), ("m", cards.club), ("f", cards.diamond)):
    for number in range(1, 14):
        page.still("%s%d" % (letter, number), WIDTH, HEIGHT)(
            lambda pen, suit=suit, number=number: card(pen, suit, RANKS[number]))
page.still("poker_back", WIDTH, HEIGHT)(lambda pen: cards.back(pen, WIDTH, HEIGHT, "a8321e"))


@page.still("0", WIDTH, HEIGHT)
def empty(pen):
    pen.box(-WIDTH / 2 + 2, -HEIGHT / 2 + 2, WIDTH - 4, HEIGHT - 4, 8)
    pen.paint_in("06182a", .35)
    pen.outline("ffffff", 1.4, .4)
    pen.new_path()


# People, seen from above; they look up the picture. Every second picture of a gesture is drawn, and each gesture
# ends where it began.

REST = ((-40, -34), (40, -34), 0, None)
GESTURES = {
    1: ((-40, -34), (40, -34), 5, None), 3: ((-40, -34), (40, -34), -3, None),
    7: ((-40, -34), (26, -60), -2, "card"), 9: ((-40, -34), (44, -66), -3, None),
    13: ((-22, -62), (22, -62), -4, None), 15: ((-16, -40), (16, -40), 0, "chips"),
    19: ((-16, -58), (16, -58), -3, "cards"), 21: ((-34, -62), (34, -62), -3, None),
    25: ((-40, -34), (18, -46), 0, "chips"), 27: ((-40, -34), (14, -64), -3, "chips"),
}
FACES = ((0, "6a2a14", "c83a6a"), (0, "e8b84a", "2a9a8a"), (0, "24180e", "8a4ac0"), (0, "b8562a", "3a7ac8"),
         (0, "4a2c14", "d89a2a"), (1, "24180e", "2a4a8a"), (1, "8a5a2a", "3a7a3a"), (1, "b8b0a4", "7a2a2a"))


def small_card(pen, scale):
    """Drawn whole first: its corners and frame shrink with it."""
    pen.save()
    pen.scale(scale, scale)
    cards.back(pen, WIDTH, HEIGHT, "a8321e")
    pen.restore()


def held(pen, what, x, y):
    if what == "chips":
        for i in range(3):
            pen.dot(x, y - 8 - i * 3, 8, ("c81e3a", "ffffff", "c81e3a")[i])
    elif what:
        for side in (-1, 1) if what == "cards" else (0,):
            pen.save()
            pen.translate(x + side * 9, y - 12)
            pen.rotate(side * .2)
            small_card(pen, .26)
            pen.restore()


def chair(pen, way=1):
    pen.ellipse(0, 30 * way, 62, 26)
    pen.paint_in("5a1c14")
    pen.outline("2a0a06", 3)


def arms(pen, left, right, coat, skin, way=1):
    for side, hand in ((-1, left), (1, right)):
        pen.line([(side * 42, 14 * way), (side * 50, -14 * way), hand], darker(coat, .7), 21)
        pen.line([(side * 42, 14 * way), (side * 50, -14 * way), hand], coat, 17)
        pen.dot(*hand, 9.5, darker(skin, .5))
        pen.dot(*hand, 8, skin)


def short_hair(pen, y, color):
    pen.ellipse(0, y, 25, 25)
    pen.paint_in(round_about(-6, y - 10, 34, (0, lighter(color, .3)), (1, color)))
    pen.outline("1c1208", 2)
    pen.new_path()


def person(pen, gesture, is_man, hair, coat):
    left, right, nod, what = gesture
    skin = "ffdcc0"
    pen.translate(0, 14)
    chair(pen)
    held(pen, what, (left[0] + right[0]) / 2 if what == "cards" else right[0], right[1])
    arms(pen, left, right, coat, skin)
    pen.soft([(-56, 22), (-40, -6), (0, -14), (40, -6), (56, 22), (30, 38), (-30, 38)])
    pen.paint_in(down(-14, 40, (0, lighter(coat, .2)), (1, darker(coat, .2))))
    pen.outline("1c1208", 2.2)
    pen.new_path()
    pen.translate(0, nod)
    pen.ellipse(0, -10, 13, 20)
    pen.paint_in(skin)
    if is_man:
        short_hair(pen, 4, hair)
    else:
        pen.soft([(-30, 10), (-24, -14), (0, -22), (24, -14), (30, 10), (20, 42), (0, 48), (-20, 42)])
        pen.paint_in(round_about(-6, -6, 46, (0, lighter(hair, .35)), (1, hair)))
        pen.outline("1c1208", 2)
        pen.line([(-24, 12), (0, 18), (24, 12)], coat, 6)
    pen.new_path()


for number, (is_man, hair, coat) in enumerate(FACES, 1):
    for frame in range(30):
        name = "%d%04d" % (number, frame)
        if frame in GESTURES or frame == 0:
            people.still(name, 180, 150)(
                lambda pen, frame=frame, look=(is_man, hair, coat): person(pen, GESTURES.get(frame, REST), *look))
        else:
            people.again(name, "%d%04d" % (number, frame - 1 if frame - 1 in GESTURES else 0))

# The banker sits across from the player and looks down the picture. He turns to whom he deals, and the pack with him.

AT_EASE = ((-36, 40), (17, 58), 0)
TAKES, DEALS, LAYS = ((-10, 62), (17, 58), 0), ((-17, 82), (17, 58), 3), ((-8, 86), (17, 58), 5)
REACHES, OPENS = ((-28, 83), (28, 83), 6), ((-68, 70), (68, 70), 2)
SPREADS, GATHERS, SQUARES = ((-50, 70), (50, 70), 3), ((-30, 76), (30, 76), 4), ((-17, 60), (17, 60), 0)
FILM = (
    AT_EASE, TAKES, DEALS, DEALS, TAKES, TAKES, DEALS,  # two cards for somebody
    AT_EASE, TAKES, LAYS, LAYS,  # one for all
    AT_EASE, REACHES, REACHES, OPENS, OPENS, AT_EASE,  # his own hand
    AT_EASE, AT_EASE, SPREADS, SPREADS, GATHERS, GATHERS, SQUARES, SQUARES, AT_EASE,  # all back into the pack
)


def banker(pen, left, right, nod):
    """Smaller than the players, so that little of his arms leaves the screen when he turns at its edge."""
    shirt, red, skin = "f8f4ea", "d8202e", "ffe2c8"
    pen.translate(0, -6)
    pen.scale(.86, .86)
    chair(pen, -1)
    for i in range(4):
        pen.save()
        pen.translate(0, 66 - i * 1.5)
        small_card(pen, .33)
        pen.restore()
    arms(pen, left, right, shirt, skin, -1)
    for side in (-1, 1):
        pen.line([(side * 41, 6), (side * 59, 7)], red, 4)
    pen.soft([(-56, -24), (-42, 8), (-16, 32), (16, 32), (42, 8), (56, -24), (30, -38), (-30, -38)])
    pen.paint_in(down(-38, 32, (0, "ffffff"), (1, "d8d0c4")))
    pen.outline("1c1208", 2.2)
    pen.soft([(-33, -37), (-37, -6), (-29, 20), (-14, 32), (14, 32), (29, 20), (37, -6), (33, -37)])
    pen.paint_in("24303c")
    pen.shape([(-12, 12), (12, 12), (2, 33), (-2, 33)])
    pen.paint_in(shirt)
    pen.shape([(-12, 19), (12, 30), (12, 19), (-12, 30)])
    pen.paint_in(red)
    pen.dot(0, 24.5, 3.4, red)
    pen.translate(0, nod - 10)
    pen.ellipse(0, 10, 13, 19)
    pen.paint_in(skin)
    short_hair(pen, -4, "3a2010")


for frame, pose in enumerate(FILM):
    first = FILM.index(pose)
    if first == frame:
        people.still("%05d" % frame, 180, 160)(lambda pen, pose=pose: banker(pen, *pose))
    else:
        people.again("%05d" % frame, "%05d" % first)

# The table.


def desk(pen):
    pen.box(0, 0, 1136, 640)
    pen.paint_in(round_about(568, 300, 720, (0, "3a2a5a"), (1, "140c24")))
    for i in range(-4, 24):
        pen.line([(i * 60, 0), (i * 60 + 160, 640)], "ffffff", 1, .025)
        pen.line([(i * 60 + 160, 0), (i * 60, 640)], "ffffff", 1, .025)
    for grown, fill in ((34, down(80, 560, (0, "8a5a2a"), (1, "4a2c10"))), (8, "2a1406"),
                        (0, round_about(565, 270, 460, (0, "2a7ac0"), (.6, "1a5490"), (1, "0e3460")))):
        pen.ellipse(565, 294, 404 + grown, 196 + grown)
        pen.paint_in(fill)
    pen.ellipse(565, 294, 424, 216)
    pen.outline("e0b060", 3, .7)
    pen.ellipse(565, 294, 368, 162)
    pen.outline("ffffff", 2, .25)
    pen.new_path()
    for i in range(5):
        pen.box(464 + 50 * i - 24, 270 - 45, 48, 90, 6)
        pen.outline("ffffff", 1.4, .2)
    pen.new_path()


surface = picture(1136, 640, desk)
Image.frombuffer("RGB", (1136, 640), bytes(surface.get_data()), "raw", "BGRX", surface.get_stride(), 1).save(
    os.path.join(PACK, "DeZhouPuke", "dz_desk_bg.jpg"), quality=88)

page.still("dz_info_bg", 1136, 50)(  # its right end is free for a button
    lambda pen: (pen.translate(-45, 0), plate(1046, 50, "140c24", "e0b060", .92, 6)(pen)))
page.still("dz_wager_bg", 72, 72)(plate(72, 48, "140c24", "e0b060", 1))  # clear above and below
page.still("nine_broadcast_bg-2", 60, 40)(plate(60, 40, "140c24", "ffffff", .7))
page.still("dz_userinfo_bg", 184, 84)(plate(184, 84, "140c24", "e0b060", .94))
page.still("dz_wager", 40)(lambda pen: lights.coin(pen, 16, 0))
page.still("dz_bet_label", 160, 30)(  # the chip stands behind it, and the table takes two of them
    lambda pen: pen.words("First bet   2 ×", 62, 0, 18, "f0d890", "140c24", 1.5, align=1))


@page.still("dz_icon_user", 38)
def user(pen):
    pen.dot(0, -6, 8, "f0d890")
    pen.soft([(-15, 17), (-10, 4), (0, 2), (10, 4), (15, 17)])
    pen.paint_in("f0d890")
    pen.new_path()


@page.still("dz_clock_bg", 60)
def clock(pen):
    pen.dot(0, 0, 28, "e0a84a")
    pen.dot(0, 0, 23, "ffffff")
    for i in range(12):
        pen.line([lights.on_circle(19, i / 12), lights.on_circle(22, i / 12)], "8a5208", 2)


@page.still("dz_chat_poptips", 194, 86)
def speech(pen):
    """Its words are written 10 above the middle."""
    for grown, color in ((2, "b8dcff"), (0, "2a4a8a")):
        pen.shape([(-12 - grown, 16), (12 + grown, 16), (0, 38 + grown)])
        pen.paint_in(color)
        pen.box(-94 - grown, -39 - grown, 188 + 2 * grown, 58 + 2 * grown, 14 + grown)
        pen.paint_in(color)
    pen.new_path()


@page.still("dz_look_on", 84, 150)
def out(pen):
    """Nearer to its player than the middle, where the chips lie that another one chooses from."""
    pen.translate(0, 46)
    plate(76, 40, "4a3a6a", "c8b8e8", .93, 16)(pen)
    pen.words("Out", 0, 0, 18, "ffffff", "1c1430", 1.5)


words.add_tip("dz_ready_icon", "Ready", 17, "1c6a2a", page)

TYPES = ("High card", "Pair", "Two pairs", "Three of a kind", "Straight", "Flush", "Full house", "Four of a kind",
         "Straight flush", "Royal flush")
for number, name in enumerate(TYPES):
    words.add_word("card_group_type_%d" % number, name, 46,
                   words.SILVER if number == 0 else words.BLUE if number < 3 else words.GOLD, page)


@page.still("dz_card_type_small", 190, 222)
def chart(pen):
    plate(190, 222, "140c24", "e0b060", .72)(pen)
    pen.words("Bonus", 82, -96, 13, "c8d8e8", align=1)
    for i, name in enumerate(reversed(TYPES)):
        y = -76 + i * 18.6
        pen.words(name, -82, y, 14, "ffe08a" if i < 7 else "c8d8e8", align=0)
        rate = ("× 100", "× 50", "× 20", "× 8", "× 6", "× 4", "× 3")[i] if i < 7 else ""
        pen.words(rate, 82, y, 13, "ffffff", align=1)


# Chips, smallest first.

CHIPS = ("1K", "2K", "5K", "10K", "20K", "50K", "100K", "200K", "500K")
COLORS = ("1c9aa8", "2f8a5a", "2a6ac0", "d0701e", "8a3ac0", "c81e3a", "24303c", "b8861e", "c83a8a")
for number, (text, color) in enumerate(zip(CHIPS, COLORS)):
    for letter, grey in (("", False), ("F", True)):
        page.still("wager_%s%d" % (letter, number), 88)(
            lambda pen, text=text, color=color, grey=grey: bull.chip(pen, 40, color, text, grey))

# Buttons.

buttons.add_button(page, "dz_btn_bg_red", 150, 62, RED)
buttons.add_button(page, "dz_btn_bg_yellow", 150, 62, GOLD)
for name, text in (("detail", "Details"), ("lock_on", "Sit out"), ("wager1", "Raise ×1"), ("wager2", "Raise ×2"),
                   ("wager3", "Raise ×3"), ("wager4", "Raise ×4"), ("get_up", "Fold"), ("pass", "Pass"),
                   ("continue", "Go on"), ("switch_desk", "New table")):
    page.still("dz_btn_label_" + name, 140, 44)(
        lambda pen, text=text: pen.words(text, 0, 0, 29 if len(text) < 6 else 23, "ffffff", "1c0c08", 2))


buttons.disk(page, "dz_btn_charge", GREEN, signs.stack, 15)
buttons.disk(page, "dz_btn_menu_open", BLUE, bull.bars, 14)
buttons.disk(page, "dz_btn_menu_close", BLUE, bull.up, 16)
buttons.disk(page, "dz_btn_music_1", GREEN, buttons.loud, 14)
buttons.disk(page, "dz_btn_music_0", "6a7480", buttons.mute, 14)
buttons.disk(page, "dz_btn_card_type", "7a3ac8",
             lambda pen, size: (pen.scale(.19, .19), cards.blank(pen), cards.heart(pen, 50)))
buttons.disk(page, "dz_btn_help", GOLD, lambda pen, size: pen.words("?", 0, 0, 34, "ffffff"))
buttons.disk(page, "dz_btn_quit_game", RED, signs.door, 14)


def talk(pen, size):
    pen.box(-size, -size * .8, size * 2, size * 1.3, 6)
    pen.paint_in("ffffff")
    pen.shape([(-size * .5, size * .4), (0, size * .4), (-size * .5, size)])
    pen.paint_in("ffffff")
    pen.new_path()


page.still("dz_chat_0", 56, 46)(lambda pen: (plate(56, 46, BLUE, "b8dcff", 1)(pen), talk(pen, 12)))
page.still("dz_chat_1", 56, 46)(lambda pen: (plate(56, 46, "5a6470", "9aa4b0", 1)(pen), talk(pen, 12)))

# Banners.

words.add_word("dz_start", "Place your bets!", 56, words.GOLD, page)
words.add_word("dz_stop", "No more bets!", 56, words.SILVER, page)
words.add_word("dz_BankerAllWin", "The banker takes it all", 44, words.SILVER, page)
words.add_word("dz_BankerAllLose", "The banker pays everybody!", 44, words.GOLD, page)


@page.still("caijin_rays", 260)
def rays(pen):
    lights.rays(pen, 128, "ffe07a", 1.6)
    pen.glow(0, 0, 90, "ffe07a", .6)


words.add_word("caijin_word", "Bonus!", 60, words.GOLD, page)
words.add_word("dz_result_won", "You have won!", 44, words.GOLD, page)
words.add_word("dz_result_lost", "You have lost", 44, words.SILVER, page)
