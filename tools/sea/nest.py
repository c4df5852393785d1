"""The dragon nest: the skills of the team, what frames a fight, and the chests of a victory."""
import math
import random

from sea import lights, skill_icons, words
from sea.pen import across, darker, down, lighter, round_about
from sea.sheet import Page
from sea.skill_icons import ICONS, SIZE, medal

page = Page("Fish/nest", all_colors=True)  # some are shown four times as large
chests = Page("Fish/dn_dragonboxui")

# Grounds of the counters: calm water between the fights, embers in them.


def ground(color, light, rim):
    def draw(pen):
        pen.box(-105, -32, 210, 64, 14)
        pen.paint_in(down(-32, 32, (0, light), (1, color)), .82)
        pen.outline(rim, 2.4, .9)
        pen.new_path()
    return draw


page.still("nor_userinfo_bg", 214, 68)(ground("0a2438", "123c58", "f0c860"))
page.still("dn_userinfo_bg", 214, 68)(ground("2a0a10", "7a2418", "f0a860"))

# Skills.


def shield(pen):
    pen.shape([(0, -21), (18, -14), (16, 6), (0, 21), (-16, 6), (-18, -14)])
    pen.paint_in(down(-21, 21, (0, "f4fbff"), (1, "6ab0e8")))
    pen.outline("0a2040", 3)
    pen.new_path()
    pen.shape([(0, -14), (0, 13), (-10, 3), (-11, -9)])
    pen.paint_in("2a6ac8", .55)
    pen.new_path()


def cleansing(pen):
    """A drop with a glint."""
    pen.soft([(0, -23), (14, 3), (0, 19), (-14, 3)])
    pen.paint_in(down(-20, 20, (0, "ffffff"), (1, "6af0d8")))
    pen.outline("04322a", 3)
    pen.new_path()
    lights.star(pen, 12, -12, 5, "ffffff")
    lights.star(pen, -15, 12, 3.4, "ffffff")


def healing(pen):
    for ink, wide in (("3a0a10", 16), ("ffffff", 10)):
        pen.line([(0, -16), (0, 16)], ink, wide)
        pen.line([(-16, 0), (16, 0)], ink, wide)


TEAM = {"skill_shield": ("2a6ac8", shield), "skill_cleanse": ("1fa88a", cleansing), "skill_heal": ("d8303a", healing)}
for name, (color, sign) in TEAM.items():
    page.still(name, SIZE)(medal(color, sign))

    def moving(pen, color=color, sign=sign):
        """Under the finger: larger, and it shines."""
        pen.glow(0, 0, 66, lighter(color, .5), .95)
        pen.scale(1.25, 1.25)
        medal(color, sign, "ffffff")(pen)
    page.still(name + "_move", 136)(moving)
for name in ("skill_aim", "skill_hunter", "skill_rage", "skill_fury"):
    page.still("dn_" + name, SIZE)(medal(*ICONS[name], "ff9a5a"))


@page.still("dn_skill_bg", 116)
def socket(pen):
    """Arrows all around: it wants to be drawn out."""
    pen.dot(0, 0, 45, "1a0608", .8)
    pen.ellipse(0, 0, 45)
    pen.outline("f0a860", 3)
    pen.new_path()
    for i in range(4):
        pen.save()
        pen.rotate(i * math.pi / 2 + math.pi / 4)
        pen.shape([(44, -9), (57, 0), (44, 9)])
        pen.paint_in("ffe08a")
        pen.outline("5a1808", 2)
        pen.restore()
        pen.new_path()


@page.still("dn_frozen", SIZE + 4)
def frozen(pen):
    """A silenced cannon: chains of light."""
    pen.dot(0, 0, 35, "2a1048", .72)
    for ink, width in (("1a0630", 10), ("d8a0ff", 5)):
        pen.line([(-22, -22), (22, 22)], ink, width)
        pen.line([(-22, 22), (22, -22)], ink, width)
    pen.ellipse(0, 0, 34)
    pen.outline("d8a0ff", 3)
    pen.new_path()


@page.still("dn_guide_arrow", 38)
def arrow(pen):
    pen.shape([(-14, -8), (0, -8), (0, -16), (16, 0), (0, 16), (0, 8), (-14, 8)])
    pen.paint_in(down(-14, 14, (0, "fff6b8"), (1, "ffae1e")))
    pen.outline("5a2006", 3)
    pen.new_path()


@page.still("dn_guide_circle", 132)
def circle(pen):
    for i in range(8):
        points = [lights.on_circle(58, i / 8 + part * .012) for part in range(7)]
        for ink, width in (("5a2006", 9), ("ffe08a", 5)):
            pen.shape(points, closed=False)
            pen.outline(ink, width)
            pen.new_path()


@page.still("dn_low", 84, 78)
def low(pen):
    """A heart that breaks: this cannon wants help."""
    pen.glow(0, 0, 40, "ff3a2a", .9)
    pen.soft([(0, 25), (-24, 2), (-24, -14), (-12, -21), (0, -10), (12, -21), (24, -14), (24, 2)])
    pen.paint_in(down(-20, 24, (0, "ff9a8a"), (1, "c81414")))
    pen.outline("ffffff", 3.4)
    pen.new_path()
    pen.shape([(2, -11), (-6, -1), (5, 4), (-2, 20)], closed=False)
    pen.outline("4a0408", 4)
    pen.new_path()


# What frames a fight.


def banner(pen, color, text, note, colors):
    """Torn at both ends, with embers behind."""
    dice = random.Random(len(text))
    for _ in range(34):
        pen.glow(dice.uniform(-330, 330), dice.uniform(-74, 74), dice.uniform(10, 34), "ff8a2a", .3)
    edge = [(-336 + 24 * (i % 2), -52 + i * 13) for i in range(9)]
    pen.shape([(-316, -56), (316, -56)] + [(-x, y) for x, y in edge] + [(316, 56), (-316, 56)] + edge[::-1])
    pen.paint_in(down(-56, 56, (0, lighter(color, .16)), (.5, color), (1, darker(color, .55))), .94)
    pen.outline("ffc86a", 3)
    pen.new_path()
    pen.words(text, 0, -12, 43, words.shaded(colors, -30, 10), colors[2], 5)
    pen.words(note, 0, 33, 20, "ffe8c0", "1a0608", 3)


page.still("dragon_will_start_tip", 730, 160)(lambda pen: banner(
    pen, "8a2418", "The dragons are coming!", "The cannons rest until they are here", words.GOLD))
page.still("dragon_will_end_tip", 730, 160)(lambda pen: banner(
    pen, "2a4a78", "The fight is ending", "Then the scores are counted", words.SILVER))


@page.still("dragon_desc", 640, 214)
def description(pen):
    """The three skills and what they do for whom."""
    pen.box(-318, -105, 636, 210, 20)
    pen.paint_in(down(-105, 105, (0, "4a1420"), (1, "1a060c")), .92)
    pen.outline("f0a860", 3)
    pen.new_path()
    pen.words("Drag a skill onto a cannon", 0, -78, 27, words.shaded(words.GOLD, -92, -66), words.GOLD[2], 3)
    for x, (color, sign), text in zip((-205, 0, 205), TEAM.values(),
                                      ("Shield: takes the next blows", "Cleanse: ends poison and stone",
                                       "Heal: mends a cannon")):
        pen.save()
        pen.translate(x, -8)
        pen.scale(1.15, 1.15)
        medal(color, sign)(pen)
        pen.restore()
        pen.new_path()
        head, tail = text.split(": ")
        pen.words(head, x, 56, 22, "ffffff", "1a060c", 3)
        pen.words(tail, x, 82, 14.5, "ffdcb0", "1a060c", 2.4)


DRAGON_EDGE, DRAGON_SKIN = "1e0306", ("a8301c", "5a0e10")


def beside(pen, points, fill, edge=1.1):
    """On both sides of the head."""
    for side in (-1, 1):
        pen.soft([(side * x, y) for x, y in points])
        pen.paint_in(fill)
        pen.outline(DRAGON_EDGE, edge)
        pen.new_path()


@page.still("call_boss_dragon", 600)
def dragon(pen):
    """From the front, before the fire; as large as it gets there."""
    pen.scale(6.4, 6.4)
    for x, y in ((34, 18), (40, 8), (45, -4)):  # fins behind the cheeks
        beside(pen, [(14, y - 6), (x - 14, y - 6), (x, y - 10), (x - 7, y + 2), (14, y + 8)],
               across(-44, 44, (0, "e8782a"), (.3, "6a1410"), (.7, "6a1410"), (1, "e8782a")))
    beside(pen, [(7, -20), (15, -31), (27, -37), (38, -45.5), (35, -31), (26, -21), (17, -14)],
           down(-45, -14, (0, "fff0b8"), (.45, "d88a3a"), (1, "5a1c10")))  # horns
    for side in (-1, 1):
        for x, y, width in ((14, -24, 5), (20, -29, 4.4), (26, -33, 3.6)):
            pen.line([(side * (x - width * .3), y - width * .9), (side * (x + width * .5), y),
                      (side * (x + width * .8), y + width)], "5a1c10", .9, .7)
    pen.soft([(0, -31), (6, -25), (15, -22), (23, -13), (26, 0), (22, 11), (15, 19), (14.5, 31), (9, 40), (0, 43),
              (-9, 40), (-14.5, 31), (-15, 19), (-22, 11), (-26, 0), (-23, -13), (-15, -22), (-6, -25)])
    pen.paint_in(down(-30, 43, (0, DRAGON_SKIN[0]), (1, DRAGON_SKIN[1])))
    pen.outline(DRAGON_EDGE, 1.6)
    pen.new_path()
    pen.soft([(0, -27), (5, -14), (4.5, 2), (8, 18), (9.5, 29), (0, 33), (-9.5, 29), (-8, 18), (-4.5, 2), (-5, -14)])
    pen.paint_in(down(-27, 33, (0, "e8782a"), (1, "b83c1e")))  # the ridge of the nose
    pen.new_path()
    for y, width in ((-18, 3), (-11, 4), (-4, 3.6), (3, 3.8), (10, 5), (17, 6.4)):
        pen.line([(-width, y - 1.6), (0, y + 1.6), (width, y - 1.6)], DRAGON_SKIN[1], 1, .8)
    for side in (-1, 1):
        pen.glow(side * 14.5, -2, 13, "ffd24a", .6)
        pen.soft([(side * x, y) for x, y in ((6.5, 2.5), (12, -4.5), (22, -8), (19.5, 0), (13, 4))])
        pen.paint_in(down(-8, 4, (0, "ffb01e"), (1, "fff6a0")))
        pen.outline(DRAGON_EDGE, 1.2)
        pen.new_path()
        pen.ellipse(side * 14.2, -1.4, 1.2, 4)
        pen.paint_in(DRAGON_EDGE)
        pen.new_path()
        pen.glow(side * 5.4, 26, 5, "ffb02e", .7)
        pen.ellipse(side * 5.4, 26, 2.7, 1.7, side * -28)
        pen.paint_in(DRAGON_EDGE)
        pen.new_path()
    beside(pen, [(5, 1), (11, -7), (24, -13), (29, -19), (26, -8), (13, -3.4)], "7a1a14")  # brows
    pen.line([(-14, 29), (-9, 35), (0, 36.6), (9, 35), (14, 29)], DRAGON_EDGE, 1.6)
    for side in (-1, 1):
        for x, y, long in ((11, 33, 6.5), (5.4, 36, 3.6)):
            pen.shape([(side * (x - 1.7), y), (side * (x + 1.7), y - .8), (side * x, y + long)])
            pen.paint_in("fff6dc")
            pen.outline(DRAGON_EDGE, .7)
            pen.new_path()


def summoning_shell(pen):
    """Shown large, in other rooms too: it has a file of its own."""
    pen.glow(0, 0, 92, "ffe07a", .7)
    pen.scale(3.6, 3.6)
    skill_icons.shell_horn(pen)


@page.film("call_boss_%d", 13, 288, 164)
def call(pen, part):
    """Fire runs over the screen. Shown four times as large."""
    covered = math.sin(math.pi * min(1, part * 1.04)) ** .55
    pen.box(-144, -82, 288, 164)
    pen.paint_in(round_about(0, 0, 170, (0, "fff0a0", covered), (.35, "ff9a2a", covered), (1, "8a1408", covered)))
    pen.new_path()
    dice = random.Random(5)
    for _ in range(26):
        x, y, size = dice.uniform(-150, 150), dice.uniform(-86, 86), dice.uniform(14, 34)
        pen.glow(x * (.8 + .3 * part), y - 30 * part, size, "ffd24a", .55 * covered)


for name, text, size, colors in (("dn_next_wave", "Next wave begins in", 44, words.GOLD),
                                 ("dn_word_won", "You have held out!", 52, words.GOLD),
                                 ("dn_word_lost", "The dragons have won", 44, words.SILVER)):
    words.add_word(name, text, size, colors, page)
words.add_strip("num_level_up_w", ".×" + words.DIGITS, 22, 30, words.GOLD, page)

# Chests.


def body(pen):
    pen.box(-40, -4, 80, 40, 6)
    pen.paint_in(down(-4, 36, (0, "c8782a"), (1, "6a340e")))
    pen.outline("2a1204", 3)
    pen.new_path()
    for x in (-30, 30):
        pen.box(x - 6, -4, 12, 40)
        pen.paint_in(down(-4, 36, (0, "ffe08a"), (1, "b8781e")))
        pen.outline("2a1204", 2)
        pen.new_path()


def lid(pen):
    pen.soft([(-42, 0), (-38, -26), (0, -32.24), (38, -26), (42, 0)])
    pen.paint_in(down(-31.2, 0, (0, "f0a84a"), (1, "8a4a14")))
    pen.outline("2a1204", 3)
    pen.new_path()
    pen.line([(-42, -2), (42, -2)], "2a1204", 7)
    pen.line([(-41, -2), (41, -2)], "ffd24a", 4)


def open_lid(pen, wood, metal):
    """Upright behind a box whose upper edge lies at 0, and the gold in it."""
    pen.glow(0, -14, 52, "fff0a0", 1)
    pen.soft([(-30, 12), (-38, 0), (-41, -22), (-35, -41), (0, -48), (35, -41), (41, -22), (38, 0), (30, 12)])
    pen.paint_in(down(-48, 4, (0, lighter(wood, .45)), (1, wood)))
    pen.outline("1c0d06", 3)
    pen.soft([(-28, 12), (-33, 0), (-35, -20), (-30, -35), (0, -41), (30, -35), (35, -20), (33, 0), (28, 12)])
    pen.paint_in(down(-41, 0, (0, darker(wood, .72)), (1, darker(wood, .45))))
    pen.save()
    pen.clip_preserve()
    for x in (-27, 27):
        for color, width in (("1c0d06", 10), (darker(metal, .25), 6)):
            pen.line([(x * .84, -48), (x, 8)], color, width)
    pen.glow(0, -6, 36, "ffd860", .8)
    pen.restore()
    for x, y in ((-12, -17), (9, -18), (-24, -9), (-1, -12), (21, -10), (-31, -1), (-14, -3), (3, -2), (17, -3), (31, -1)):
        pen.save()
        pen.translate(x, y)
        lights.coin(pen, 9.5, 0)
        pen.restore()


@chests.still("dn_chest", 104, 92)
def closed(pen):
    body(pen)
    lid(pen)
    pen.dot(0, 4, 10, "2a1204")
    pen.dot(0, 4, 7.6, "fff0a0")
    pen.dot(0, 4, 2.6, "5a2a08")


@chests.still("dn_chest_open", 104, 112)
def opened(pen):
    pen.translate(0, -4)
    open_lid(pen, "c8782a", "ffe08a")
    pen.translate(0, 4)
    body(pen)


@chests.still("dn_chest_rays", 200)
def rays(pen):
    lights.rays(pen, 98, "ffe48a", 1.6)
    pen.glow(0, 0, 90, "fff0a0", .8)
