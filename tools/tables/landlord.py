"""The Landlord table: its cards, the people around it, buttons, notices, and the shows of great plays."""
import math

from sea import lights, signs, words
from sea.pen import down, round_about
from sea.sheet import Page, picture, save
from tables import buttons, cards, players
from tables.buttons import plate

hand = Page("landlord/ddz_cards")
table = Page("landlord/ddz_table", all_colors=True)
shows = Page("landlord/ddz_shows")
boom = Page("landlord/building_boom")

GREEN, BLUE, GOLD = "2a8a3a", "2a6ac0", "e09a1e"

# Cards. Black suits are drawn red and made grey by the game.

hand.still("ddz_card_bg", cards.WIDTH, cards.HEIGHT)(cards.blank)
hand.still("ddz_card_back_bg", cards.WIDTH, cards.HEIGHT)(cards.back)
hand.still("ddz_shuffle_card_effect", 70, 95)(lambda pen: cards.back(pen, 70, 95))
hand.still("ddz_card_value_king", cards.WIDTH, cards.HEIGHT)(cards.joker)
for text in ("3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2"):
    hand.still("ddz_card_value_" + text, 50, 46)(
        lambda pen, text=text: pen.words(text, *((-4, 0, 46) if len(text) == 1 else (-7, 0, 28)), cards.RED))
for name, suit in (("spade", cards.spade), ("heart", cards.heart), ("plum", cards.club), ("square", cards.diamond)):
    hand.still("ddz_card_type_" + name, 70)(lambda pen, suit=suit: suit(pen, 33))
hand.still("ddz_card_type_start", 70)(lambda pen: lights.star(pen, 0, 0, 16, GOLD))
for rank in "JQK":
    hand.still("ddz_card_type_hua" + rank, 84, 116)(lambda pen, rank=rank: cards.figure(pen, rank))


@hand.still("ddz_card_select", cards.WIDTH, cards.HEIGHT)
def shade(pen):
    pen.box(-cards.WIDTH / 2 + 1, -cards.HEIGHT / 2 + 1, cards.WIDTH - 2, cards.HEIGHT - 2, 9)
    pen.paint_in("06182a", .42)
    pen.new_path()


@hand.still("ddz_card_frame", cards.WIDTH, cards.HEIGHT)
def frame(pen):
    pen.box(-cards.WIDTH / 2 + 3, -cards.HEIGHT / 2 + 3, cards.WIDTH - 6, cards.HEIGHT - 6, 8)
    pen.outline(GOLD, 5)
    pen.new_path()


def crown(pen, size):
    pen.shape([(-size, size * .6), (-size * 1.1, -size * .5), (-size * .45, size * .05), (0, -size * .8),
               (size * .45, size * .05), (size * 1.1, -size * .5), (size, size * .6)])
    pen.paint_in(down(-size, size, (0, "fff0a0"), (1, GOLD)))
    pen.outline("6a3a04", size * .12)
    pen.new_path()


@hand.still("ddz_card_landlord_mark", 52)
def mark(pen):
    pen.shape([(-25, -25), (25, -25), (25, 25)])
    pen.paint_in("c8322a")
    pen.new_path()
    pen.translate(9, -9)
    crown(pen, 10)


# The table.


def felt(pen):
    """The whole background."""
    pen.box(0, 0, 1136, 640)
    pen.paint_in(down(0, 640, (0, "5a3418"), (1, "38200e")))
    for i in range(24):
        y = i * 28
        pen.line([(0, y), (300, y + 5 * math.sin(i)), (700, y - 4), (1136, y + 3)], "2a1608", 1.4, .35)
    pen.ellipse(568, 350, 600, 300)
    pen.paint_in(down(50, 650, (0, "7a4a20"), (1, "4a2810")))
    pen.outline("c08a3a", 4)
    pen.ellipse(568, 350, 572, 276)
    pen.paint_in(round_about(568, 300, 620, (0, "2f9a6a"), (.6, "1c7450"), (1, "0e4a34")))
    pen.outline("0a3424", 5)
    pen.new_path()
    pen.ellipse(568, 350, 520, 236)
    pen.outline("f0d890", 2, .35)
    pen.new_path()


save(picture(1136, 640, felt), "landlord/ddz_beijing.png")


@table.still("ddz_paizhuo", 1136, 64)
def edge(pen):
    pen.box(-568, -20, 1136, 60)
    pen.paint_in(down(-32, 32, (0, "7a4a20", .95), (1, "38200e")))
    pen.line([(-568, -20), (568, -20)], "e0b060", 3)


table.still("ddz_top_bg", 760, 76)(plate(760, 76, radius=18))
table.still("ddz_gold_label_bg", 150, 26)(plate(150, 26, radius=12))
table.still("ddz_gold_icon", 34)(lambda pen: lights.coin(pen, 15, 0))
table.still("ddz_text_bg", 48)(plate(48, 48, "06182a", "8ac8e8"))
table.still("ddz_special_zhong_kuang", 90)(plate(90, 90, "1c3a2e", "c8a050", .8))


@table.still("ddz_num_bg", 220, 56)
def stake(pen):
    """Its number stands in the middle."""
    plate(220, 56, "06221a")(pen)
    pen.translate(-78, 0)
    lights.coin(pen, 16, 0)


@table.still("ddz_base_label", 126, 48)
def stake_and_multiple(pen):
    plate(126, 48, radius=10)(pen)
    pen.words("Stake", -56, -11, 12, "f0d890", align=0)
    pen.words("Times", -56, 12, 12, "f0d890", align=0)


@table.still("ddz_remindcard_bg", 526, 64)
def unseen(pen):
    """Low, so that a notice has room above it."""
    plate(526, 64, "f4efe0", "8a5a20", .97)(pen)
    for i, text in enumerate(("3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2", "jo", "JO")):
        pen.words(text, -263 + 28 + 33.5 * i, -20, 15, cards.RED if i > 12 else "5a3a14")
    pen.line([(-250, -10), (250, -10)], "8a5a20", 1.4, .5)


for number in range(3):
    for is_landlord in range(2):
        table.still("ddz_comm_role_%d_%d" % (is_landlord, number + 1), 130, 150)(
            lambda pen, number=number, is_landlord=is_landlord: players.portrait(pen, number, is_landlord))

for i in range(6):

    @table.still("ddz_card_num_bg_%d" % i, 66, 50)
    def stack(pen, i=i):
        for k in range(i + 1):
            pen.save()
            pen.translate((k - i / 2) * 6, 0)
            cards.back(pen, 32, 44)
            pen.restore()


STRIP = "+,-./" + words.DIGITS
words.add_strip("ddz_card_num", words.DIGITS, 13, 20, words.GOLD, table)
words.add_strip("ddz_clock_num", words.DIGITS, 22, 25, ("ffffff", "ffffff", "1c1208"), table)
words.add_strip("ddz_addscore", STRIP, 40, 50, words.GOLD, table)
words.add_strip("ddz_delscore", STRIP, 40, 50, words.SILVER, table)


@table.still("ddz_clock_bg", 76, 64)
def clock(pen):
    """Flat, so that it leaves room for the card counts above it."""
    for side in (-1, 1):
        pen.dot(side * 19, -18, 8, GOLD)
        pen.outline("6a3a04", 1.6)
        pen.line([(side * 20, 18), (side * 25, 25)], "8a1e12", 5)
    pen.box(-34, -23, 68, 46, 21)
    pen.paint_in(down(-23, 23, (0, "e8603e"), (1, "a8281a")))
    pen.outline("3a0a04", 1.6)
    pen.box(-28.5, -17.5, 57, 35, 16)
    pen.paint_in("24303c")
    pen.new_path()


def alarm(pen, tilt):
    """A siren that sends its light to both sides."""
    for side in (-1, 1):
        for lean in (-.07, 0, .07):
            way = lean if side > 0 else .5 - lean
            pen.line([lights.on_circle(29, way), lights.on_circle(40, way)], "ffe07a", 4.5)
    pen.scale(.74, .86)
    pen.rotate(math.radians(tilt))
    pen.soft([(0, -30), (22, -10), (26, 18), (-26, 18), (-22, -10)])
    pen.paint_in(down(-30, 20, (0, "ff9a7a"), (1, "c81e14")))
    pen.outline("3a0a04", 3)
    pen.box(-32, 18, 64, 12, 4)
    pen.paint_in("5a5a64")
    pen.new_path()


table.still("ddz_alarm_0", 86)(lambda pen: alarm(pen, -9))
table.still("ddz_alarm_1", 86)(lambda pen: (pen.glow(0, -6, 42, "ffd060", .9, .4), alarm(pen, 9)))

# Buttons.


def robot(pen, size):
    pen.box(-size * .8, -size * .5, size * 1.6, size * 1.3, 4)
    pen.paint_in("ffffff")
    pen.line([(0, -size * .5), (0, -size)], "ffffff", 3)
    pen.dot(0, -size, 3.6, "ffe07a")
    for side in (-1, 1):
        pen.dot(side * size * .36, 0, 3.4, "1a3a5a")
    pen.line([(-size * .36, size * .45), (size * .36, size * .45)], "1a3a5a", 2.6)


def count(pen, size):
    pen.save()
    pen.rotate(-.2)
    cards.blank(pen, size * 1.2, size * 1.7)
    pen.words("?", 0, 0, size * 1.3, cards.RED)
    pen.restore()


buttons.disk(table, "ddz_tuichu", "c8402a", signs.door, 15)
buttons.disk(table, "ddz_tuoguan", BLUE, robot, 16)
buttons.disk(table, "ddz_laba", GREEN, buttons.loud, 14)
buttons.disk(table, "ddz_jingyin", "6a7480", buttons.mute, 14)
buttons.disk(table, "ddz_jipaiqianniu", "7a3ac8", count, 17)


buttons.add_button(table, "ddz_btn_bg_blue", 150, 62, BLUE)
buttons.add_button(table, "ddz_btn_bg_green1", 150, 62, GREEN)
buttons.add_button(table, "ddz_btn_bg_yellow1", 150, 62, GOLD)


@table.still("ddz_startgame_btn", 230, 74)
def start(pen):  # left of its middle, which lies right of that of the board
    pen.translate(-10, 0)
    buttons.button(210, 74, GREEN, "Play")(pen)


buttons.add_button(table, "ddz_btn_game_rule", 120, 54, BLUE, "Rules", 24)
buttons.add_button(table, "ddz_btn_charge", 130, 56, GOLD, "Shop", 24)
for name, ahead in (("add", 1), ("del", -1)):
    table.still("ddz_%s_btn" % name, 64, 64)(
        lambda pen, ahead=ahead: (buttons.button(64, 64, BLUE)(pen), buttons.chevron(pen, 10 * ahead)))
buttons.add_button(table, "ddz_gameendcancel_btn", 62, 62, "c8322a", "×", 40)

for name, text in (("call1", "Call"), ("nocall1", "Don't call"), ("grab1", "Grab"), ("nograb1", "Don't grab"),
                   ("notout1", "Pass"), ("prompt1", "Hint"), ("out1", "Play")):
    size = 30 if len(text) < 6 else 22
    table.still("ddz_btn_label_" + name, 140, 44)(
        lambda pen, text=text, size=size: pen.words(text, 0, 0, size, "ffffff", "0a1c2a", size * .08))


@table.still("ddz_auto_btn1", 332, 62)
def play_myself(pen):  # left of its middle, where the player sits: his cards are beside it
    pen.translate(-98, 0)
    buttons.button(136, 62, GREEN, "Play myself", 18)(pen)


# Notices.

table.still("ddz_auto_pnotice1", 164, 40)(
    lambda pen: (plate(164, 40, "0c3a52", "8ac8e8")(pen), pen.words("Playing for you", 0, 0, 16, "ffffff", "06182a", 1.5)))
words.add_tip("ddz_not_follow", "You have nothing that beats this", 22, "5a1c14", page=table)
words.add_tip("ddz_recarddeal", "Nobody called: new cards", 24, page=table)
for name, text in (("pre_call", "The player before you is to call"), ("pre_gard", "The player before you decides"),
                   ("next_call", "The next player is to call"), ("next_gard", "The next player decides")):
    words.add_tip("ddz_wait_" + name, text, 21, page=table)
for name, text, colors in (("call", "I call!", words.GOLD), ("nocall", "I don't call", words.SILVER),
                           ("gard", "I grab!", words.GOLD), ("nogard", "I don't grab", words.SILVER),
                           ("noout", "Pass", words.SILVER)):
    words.add_word("ddz_play_notice_" + name, text, 38 if len(text) < 8 else 30, colors, table)


@table.still("wait_match", 586, 108)
def wait_match(pen):
    """Low in its picture, as the three dots behind the words light up below the middle of the screen."""
    pen.translate(0, 23.5)
    plate(580, 60, "0c3a52", "8ac8e8")(pen)
    pen.words("Looking for two others", -45, 0, 33, "ffffff", "06182a", 1.5)


table.still("match_loading", 14)(lambda pen: pen.dot(0, 0, 6, "ffffff"))

# Choosing the stakes, and the result.


def board(width, height):
    def draw(pen):
        pen.box(-width / 2 + 2, -height / 2 + 2, width - 4, height - 4, 26)
        pen.paint_in(down(-height / 2, height / 2, (0, "a86a30"), (1, "6a3c16")))
        pen.outline("f0c870", 4)
        pen.box(-width / 2 + 16, -height / 2 + 16, width - 32, height - 32, 18)
        pen.paint_in(down(-height / 2, height / 2, (0, "2f8a62"), (1, "1a5c40")))
        pen.outline("3a2008", 3)
        pen.new_path()
    return draw


table.still("ddz_select_bg", 620, 370)(board(620, 370))
words.add_word("ddz_basenum", "What do you play for?", 32, words.GOLD, table)
table.still("ddz_texiaogameend_bg", 666, 500)(board(666, 500))
for name, text in (("rocket", "Rocket"), ("bomb", "Bomb"), ("spring", "Spring"), ("grab", "Grabs"),
                   ("total", "Total"), ("dizhu", "Landlord")):
    table.still("ddz_%s_zi" % name, 130, 34)(
        lambda pen, text=text: pen.words(text, -60, 0, 22, "f0d890", "1c1208", 1.5, align=0))
table.still("ddz_base_zi", 360, 34)(lambda pen: pen.words("on the stake", 46, 0, 18, "c8e0d0", align=0))
words.add_word("ddz_title_fail", "You lose", 54, words.SILVER, table)
table.still("ddz_title_success_bg", 400, 70)(lambda pen: pen.glow(0, 0, 34, "fff0a0", .2))
words.add_word("ddz_title_success_word", "You win!", 64, words.GOLD, shows)


@shows.still("ddz_title_success_light", 300)
def shine(pen):
    lights.rays(pen, 148, "ffe07a", 1.6)
    pen.glow(0, 0, 110, "ffe07a", .6)


# Great plays.

for name, text, colors in (("3with1", "Three and one", words.BLUE), ("3with2", "Full house", words.BLUE),
                           ("4with2", "Four and two", words.PURPLE), ("pair", "Pairs in a row", words.GREEN),
                           ("progression", "Straight!", words.GREEN), ("plane_text", "Plane!", words.GOLD),
                           ("plane_wings_text", "Plane with wings!", words.GOLD), ("spring", "Spring!", words.GREEN)):
    words.add_word("ddz_img_" + name, text, 76, colors, shows)


@shows.still("ddz_img_comm_star", 90)
def star(pen):
    lights.star(pen, 0, 0, 18, "ffe07a")


@shows.still("ddz_img_flower", 74)
def flower(pen):
    for i in range(5):
        x, y = lights.on_circle(18, i / 5 - .25)
        pen.dot(x, y, 15, "ff9ac0")
    pen.dot(0, 0, 10, "ffe07a")


@shows.still("ddz_img_rocket", 130, 260)
def rocket(pen):
    for side in (-1, 1):
        pen.shape([(side * 30, 40), (side * 58, 110), (side * 26, 96)])
        pen.paint_in("c8322a")
        pen.outline("3a0a04", 3)
    pen.soft([(0, -124), (34, -60), (34, 60), (22, 104), (-22, 104), (-34, 60), (-34, -60)])
    pen.paint_in(down(-120, 100, (0, "ffffff"), (1, "b8c8d8")))
    pen.outline("24303c", 3)
    pen.dot(0, -36, 18, "24303c")
    pen.dot(0, -36, 13, "6ac8ff")


@shows.still("ddz_img_rocket_fire", 110, 180)
def rocket_fire(pen):
    pen.rotate(math.pi)
    pen.translate(0, 70)
    lights.flame(pen, 46, 150, .3)


@shows.still("ddz_bomb", 150, 160)
def bomb(pen):
    pen.dot(0, 16, 58, "24303c")
    pen.dot(-18, -4, 16, "8a9ab0", .7)
    pen.line([(20, -40), (40, -62), (58, -58)], "8a5a20", 7)
    lights.star(pen, 60, -58, 9, "ffc03a")


@shows.still("ddz_img_plane", 340, 170)
def plane(pen):
    """It flies left."""
    pen.soft([(-160, 4), (-120, -34), (60, -34), (150, -12), (150, 16), (40, 36), (-120, 34)])
    pen.paint_in(down(-40, 40, (0, "ffffff"), (1, "a8bcd0")))
    pen.outline("24303c", 3)
    for points in ([(-20, 8), (70, 78), (104, 78), (50, 8)], [(96, -20), (128, -74), (156, -74), (144, -10)]):
        pen.shape(points)
        pen.paint_in("2f7fc8")
        pen.outline("24303c", 3)
    for i in range(5):
        pen.dot(-90 + i * 34, -10, 9, "2a4a6a")


@shows.still("ddz_img_plane_fire", 130, 60)
def plane_fire(pen):
    pen.soft([(-62, 0), (-30, -24), (62, 0), (-30, 24)])
    pen.paint_in(down(-24, 24, (0, "ffe07a"), (1, "ff7a1e")))
    pen.new_path()


boom.film("building_boom_%d", 13, 300)(lambda pen, part: lights.burst(pen, 146, "ff9a3a", part))
