"""The shop: the lottery's wheels, the furnace where cannons are smelted, VIP cards, gift packs."""
import math

from sea import cannons, lights
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page
from sea.skill_icons import GOODS
from sea.words import GOLD, ON_BLUE, ON_GOLD, ON_TITLE_BAR, SILVER, add_strip, add_word, shaded

files = Page("Image")  # each picture a file of its own
furnace = Page("Image/fsmelt")

# The lottery. Segment 0 is at the top, the others follow clockwise.
SEGMENTS = 8
WHEELS = {"lottery_board_gold": ("ffe9b0", "f7b84a", "a8540a"), "lottery_board_bill": ("d8f0ff", "6ab8f0", "1a4a8a")}


def wedge(pen, radius, turn):
    pen.new_path()
    pen.move_to(0, 0)
    start = math.radians(360 * (turn - .5 / SEGMENTS) - 90)
    pen.arc(0, 0, radius, start, start + math.radians(360 / SEGMENTS))
    pen.close_path()


def board(pale, strong, dark):
    def draw(pen):
        pen.dot(0, 0, 214, darker(dark, .3))
        pen.dot(0, 0, 210, dark)
        for i in range(SEGMENTS):
            color = (pale, strong)[i % 2]
            wedge(pen, 204, i / SEGMENTS)
            pen.paint_in(round_about(0, 0, 204, (0, lighter(color, .35)), (.6, color), (1, darker(color, .12))))
            pen.outline(dark, 2.5, .8)
            pen.new_path()
        pen.ellipse(0, 0, 204)
        pen.outline(lighter(strong, .3), 3)
        pen.new_path()
    return draw


for name, colors in WHEELS.items():
    files.middle(name, 430, 430, board(*colors))


@files.still("lottery_select", 176, 216)
def won_segment(pen):
    pen.translate(0, 104)
    wedge(pen, 204, 0)
    pen.paint_in("fff8c0", .55)
    pen.outline("ffffff", 6, .95)
    pen.new_path()


@files.still("lottery_rim", 490)
def rim(pen):
    pen.ellipse(0, 0, 226)
    pen.outline("4a1c04", 34)
    pen.outline(down(-230, 230, (0, "ffe08a"), (.5, "e08a1e"), (1, "a04a0a")), 28)
    pen.outline("fff0b0", 2, .7)
    pen.new_path()


def lamps(lit, unlit):
    """Every other one of sixteen shines."""
    def draw(pen):
        for i in range(16):
            x, y = lights.on_circle(226, i / 16)
            if i % 2:
                pen.dot(x, y, 8, unlit)
                continue
            pen.glow(x, y, 20, lit, .9)
            pen.dot(x, y, 8, lighter(lit, .5))
    return draw


files.middle("lottery_light_red", 490, 490, lamps("ff5a3a", "7a2a10"))


@files.still("lottery_light_yellow", 490)
def other_lamps(pen):
    pen.rotate(2 * math.pi / 16)
    lamps("ffe04a", "7a5a10")(pen)


@files.still("lottery_start", 150, 176)
def start(pen):
    """Points up, at what is won."""
    pen.translate(0, 13)
    pen.shape([(-22, -56), (22, -56), (0, -98)])
    pen.paint_in("ffd24a")
    pen.outline("6a2a04", 3)
    pen.new_path()
    pen.dot(0, 2, 72, "04141e", .4)
    pen.dot(0, 0, 70, "6a2a04")
    pen.dot(0, 0, 67, down(-67, 67, (0, "ffe98a"), (1, "d07a14")))
    pen.dot(0, 0, 57, down(-57, 57, (0, "ff8a4a"), (.5, "e8401e"), (1, "9a1a08")))
    pen.ellipse(0, -30, 40, 18)
    pen.paint_in("ffffff", .2)
    pen.new_path()


files.add("fsmelt_gou_bg", 40, 40, lambda pen: (pen.box(3, 3, 34, 34, 8), pen.paint_in("fff6dc"),
                                                pen.outline("b0641a", 3)))


@files.still("fsmelt_gou", 40)
def tick(pen):
    for color, width in (("0a4a14", 10), ("3fc23a", 6)):
        pen.shape([(-10, 0), (-3, 8), (11, -9)], closed=False)
        pen.outline(color, width)
        pen.new_path()


add_strip("digits_times", "/0123456789".replace("/", "×"), 20, 28, GOLD, page=files)
add_strip("digits_price", "0123456789", 16, 22, SILVER, page=files)

# The furnace.


@files.still("fsmelt_bg", 830, 250)
def hearth(pen):
    pen.box(-411, -121, 822, 242, 22)
    pen.paint_in(down(-121, 121, (0, "1a1420"), (.6, "3a1a1c"), (1, "8a2f10")))
    pen.outline("c98d3a", 4)
    pen.new_path()
    pen.glow(0, 108, 250, "ff7a1e", .75)
    pen.box(-409, -119, 818, 238, 20)
    pen.clip()
    for i in range(-7, 8):
        pen.dot(i * 56, 112 + abs(i) % 2 * 4, 34, darker("8a3a18", .25 + abs(i) % 3 * .12))
        pen.dot(i * 56 - 6, 106 + abs(i) % 2 * 4, 12, "ffb04a", .35)


@files.still("fsmelt_slot", 96)
def slot(pen):
    pen.box(-44, -44, 88, 88, 16)
    pen.paint_in(down(-44, 44, (0, "24405a"), (1, "10202e")))
    pen.outline("f2c15a", 3)
    pen.new_path()


@furnace.film("fsmelt_0_%02d", 12, 220, 60, loops=True)
def shine(pen, part):
    """Runs over the button."""
    x = -150 + part * 300
    pen.box(-100, -26, 200, 52, 14)
    pen.clip()
    pen.shape([(x - 18, -30), (x + 14, -30), (x - 6, 30), (x - 38, 30)])
    pen.paint_in("ffffff", .45)
    pen.new_path()


@furnace.film("fsmelt_1_%02d", 6, 460, 150, loops=True)
def fire(pen, part):
    """On both sides of the cannon."""
    pen.translate(0, 70)
    for i, (x, width, high) in enumerate(((-178, 44, 62), (-126, 60, 104), (126, 60, 104), (178, 44, 62))):
        lean = 7 * lights.sway(part + i * .3)
        high *= .9 + .1 * lights.sway(part * 2 + i * .4)
        for size, color, alpha in ((1, "ff6a1e", .75), (.66, "ffb02e", .9), (.34, "fff3b0", .95)):
            half, top = width * size / 2, high * size
            pen.soft([(x - half * .7, 0), (x - half, -top * .3), (x - half * .35, -top * .62), (x + lean, -top),
                      (x + half * .4, -top * .58), (x + half, -top * .28), (x + half * .7, 0)])
            pen.paint_in(color, alpha)
            pen.new_path()


@furnace.film("fsmelt_3_%02d", 12, 150, 150, loops=True)
def embers(pen, part):
    for i in range(9):
        way = (part + i * .37) % 1
        x = -60 + (i * 47) % 120 + 8 * math.sin(way * 9 + i)
        pen.glow(x, 66 - way * 130, 7 - 4 * way, "ffb04a", 1 - way)


@furnace.film("fsmelt_4_%02d", 6, 120, 120, loops=True)
def ring(pen, part):
    light = .35 + .3 * math.sin(part * 2 * math.pi)
    pen.box(-46, -46, 92, 92, 17)
    pen.outline("ffd86a", 9, light * .5)
    pen.outline("fff6c8", 3, light)
    pen.new_path()


furnace.middle("fsmelt_6_00", 180, 180, lambda pen: (pen.glow(0, 0, 88, "ffb04a"), pen.glow(0, 0, 50, "ffffff")))
furnace.middle("fsmelt_6_01", 24, 24, lambda pen: pen.glow(0, 0, 12, "fff0b0"))


@files.still("fsmelt_success_light", 420)
def rays(pen):
    lights.rays(pen, 208, "ffdc80", 1.9)
    pen.glow(0, 0, 130, "ffe08a", .7)


# VIP levels and their cannons.
CANNONS = "Pearl", "Coral", "Reef", "Wave", "Tide", "Storm", "Trident", "Kraken", "Poseidon"
for level, name in enumerate(CANNONS, 1):
    add_word("vip_cannon_%d" % level, name + " Cannon", 17, GOLD, page=files)


@files.still("vip_crown", 64, 52)
def crown(pen):
    pen.shape([(-26, 18), (-29, -12), (-13, 2), (0, -21), (13, 2), (29, -12), (26, 18)])
    pen.paint_in(down(-21, 18, (0, "fff0a0"), (1, "f09a1e")))
    pen.outline("7a3206", 3)
    pen.new_path()
    for x, y, color in ((-28, -14, "ff6a5a"), (0, -22, "5ac8ff"), (28, -14, "ff6a5a"), (0, 9, "ff6a5a")):
        pen.dot(x, y, 5, "7a3206")
        pen.dot(x, y, 3.5, color)


@files.still("page_dot", 18)
def dot(pen):
    pen.dot(0, 0, 7, "0c2638")
    pen.dot(0, 0, 5, "3a6a8a")


@files.still("page_dot_on", 18)
def chosen_dot(pen):
    pen.dot(0, 0, 8, "7a3206")
    pen.dot(0, 0, 6, "ffd24a")


@files.still("month_card", 300, 190)
def month_card(pen):
    pen.box(-146, -91, 292, 182, 20)
    pen.paint_in(down(-91, 91, (0, "ffe9a0"), (.5, "f2ac3a"), (1, "b8621a")))
    pen.outline("7a3206", 4)
    pen.new_path()
    pen.box(-136, -81, 272, 162, 14)
    pen.outline("fff6d0", 2, .8)
    pen.new_path()
    pen.dot(0, -32, 42, "8a3a10", .45)
    pen.save()
    pen.translate(0, -32)
    crown(pen)
    pen.restore()
    pen.words("Month card", 0, 18, 30, shaded(SILVER, 2, 34), "7a3206", 3)
    pen.words("30 days", 0, 56, 22, "ffffff", "7a3206", 2.5)


add_word("word_com_buy", "Buy", 26, ON_GOLD, page=files)
add_word("word_month_buy", "Buy card", 26, ON_GOLD, page=files)
add_word("word_webview_exc_record", "My exchanges", 26, ON_TITLE_BAR, page=files)

# What a gift pack can hold, by goods id and by skin.
PACKED = {3: ("Freeze", "item_freeze"), 4: ("Aim", "item_aim"), 5: ("Bomb", "item_bomb"), 16: ("Rage", "item_rage"),
          20: ("Lamp", "item_lamp"), 21: ("Bait", "item_bait"), 22: ("Call", "item_call")}
SKINS = {2: (3, "Twin Barrel"), 3: (4, "Triple Barrel"), **{11 + i: (31 + i, name) for i, name in enumerate(CANNONS)}}
ICON = 120


def packed(draw, scale):
    def framed(pen):
        pen.scale(scale, scale)
        draw(pen)
    return framed


for number, (name, icon) in PACKED.items():
    size, draw = GOODS[icon]
    files.middle("time_gift_ico_goods_%d" % number, ICON, ICON, packed(draw, ICON / size * .9))
    add_word("time_gift_name_goods_%d" % number, name, 20, ON_BLUE, page=files)
files.middle("time_gift_ico_goods_2", ICON, ICON, lambda pen: lights.gem(pen, 50, "4ac8ff"))
add_word("time_gift_name_goods_2", "Diamonds", 20, ON_BLUE, page=files)
looks = {look.number: look for look in cannons.skins()}
for skin, (look, name) in SKINS.items():
    files.middle("time_gift_ico_gun_%d" % skin, ICON, 136, packed(lambda pen: cannons.gun(pen, looks[look]), 1))
    add_word("time_gift_name_gun_%d" % skin, name, 20, ON_BLUE, page=files)


@files.still("gift_chest", 330, 220)
def chest(pen):
    """Full of gold."""
    pen.glow(0, -26, 82, "ffe08a", .9)
    for i in range(13):
        pen.save()
        pen.translate(-108 + i * 18, -26 - 16 * math.sin(i / 12 * math.pi) - i % 3 * 5)
        lights.coin(pen, 22, 0)
        pen.restore()
    pen.box(-140, -20, 280, 118, 16)
    pen.paint_in(down(-20, 98, (0, "c8642a"), (1, "6a2a0c")))
    pen.outline("3a1404", 4)
    pen.new_path()
    for x in (-112, 84):
        pen.box(x, -20, 28, 118)
        pen.paint_in(down(-20, 98, (0, "ffe08a"), (1, "c07a1a")))
        pen.outline("3a1404", 3)
        pen.new_path()
    pen.box(-24, 4, 48, 48, 10)
    pen.paint_in("ffd24a")
    pen.outline("3a1404", 3)
    pen.new_path()
    pen.dot(0, 24, 8, "3a1404")


@files.still("item_map", 64)
def map_piece(pen):
    """Torn paper with a dotted way to a cross."""
    pen.shape([(-26, -20), (-8, -26), (10, -21), (27, -25), (23, -4), (28, 12), (24, 25), (4, 20), (-14, 26), (-25, 18), (-21, 0)])
    pen.paint_in(down(-26, 26, (0, "fff0c4"), (1, "d8a860")))
    pen.outline("6a4218", 2.5)
    pen.new_path()
    for x, y in (-16, 12), (-8, 5), (0, 6), (7, 0):
        pen.dot(x, y, 2.2, "8a5a2a")
    for side in (-1, 1):
        pen.line([(15 - 6 * side, -14), (15 + 6 * side, -4)], "c8321e", 4)


@files.still("item_time", 56)
def hourglass(pen):
    """Half of the sand has run."""
    glass = [(-15, -21), (15, -21), (14, -11), (3, 0), (14, 11), (15, 21), (-15, 21), (-14, 11), (-3, 0), (-14, -11)]
    pen.shape(glass)
    pen.paint_in(down(-21, 21, (0, "e8f8ff"), (1, "8fd0f0")), .9)
    pen.shape([(-11, -11), (11, -11), (2, 0), (2, 12), (13, 20), (-13, 20), (-2, 12), (-2, 0)])
    pen.paint_in(down(-11, 20, (0, "ffe08a"), (1, "e8961e")))
    pen.line([(-9, -17), (-8, -13)], "ffffff", 2.5, .9)
    pen.shape(glass)
    pen.outline("14456b", 2.5)
    pen.new_path()
    for y in -26, 19:
        pen.box(-20, y, 40, 7, 3)
        pen.paint_in(down(y, y + 7, (0, "e89a4a"), (1, "a0521a")))
        pen.outline("4a1c04", 2)
        pen.new_path()
