"""The dog race: six hounds told apart by coat, build and jacket, the track, and the room where bets are taken."""
import random

import cairo

from sea import lights, signs, words
from sea.pen import down, lighter
from sea.sheet import Page, picture, save
from tables import buttons, crowd, hound
from tables.buttons import plate
from tables.hound import Hound, blush, patch

runners = Page("uiSaiGou/sg_dogs")
page = Page("uiSaiGou/sg_room")
people = Page("uiSaiGou/sg_crowd")

INK = "1c1208"
JACKETS = ("e0303a", "2a6ac0", "f4f0e8", "24303c", "f08a1e", "8a3ac0")


def white_chest(color):
    def marks(dog, pen, pose):
        pen.push_group()
        patch(pen, dog.face(pose, ((-2, 13), (6, 13)))
              + dog.trunk(pose, ((58, -88), (62, -70), (50, -54), (47, -58), (49, -72))), color)
        dog.fore(pose.legs[1][1]).trace(pen)  # a leg that reaches forwards hides it
        pen.set_operator(cairo.OPERATOR_DEST_OUT)
        pen.fill()
        pen.pop_group_to_source()
        pen.paint()
    return marks


def dark_muzzle(dog, pen, pose):
    blush(pen, dog.face(pose, ((18, 4), (28, 4), (40, 4))), dog.ink, 20, .8)


# With how each of them waits.
DOGS = (
    (Hound(1, JACKETS[0], ("23242e", "3a3c4a", "5a5c6c"), "0c0c14", "e8e4dc", marks=white_chest("f0ece4")),
     {"tail": "still"}),
    (Hound(2, JACKETS[1], ("66728a", "98a4b4", "c8d0da"), "262c38", ears="small", rough=13, plume=13, size=1.04),
     {"head": (74, -109), "nod": 12}),
    (Hound(3, JACKETS[2], ("c8842e", "e8b060", "fbe6b8"), "4a2408", "fbe6b8", ears="long", plume=14), {"gape": 12}),
    (Hound(4, JACKETS[3], ("e4e4e0", "fbf9f4", "ffffff"), "3a3e4c", plume=20, size=1.02),
     {"tail": "high", "head": (69, -119), "nod": 0}),
    (Hound(5, JACKETS[4], ("5a2a14", "8a4a28", "b87a4c"), "260e06", "fff4e4", ears="small", skull=1.25, size=.84,
           marks=white_chest("fff4e4")), {"gape": 12}),
    (Hound(6, JACKETS[5], ("9a6428", "c48a44", "e8c890"), "2e1808", striped=True, bulk=1.13, skull=1.18,
           marks=dark_muzzle), {"head": (73, -111), "nod": 9}),
)


def dog(pen, number, time, runs):
    """Its feet stand a little above the lower edge, in its shadow."""
    who, waits = DOGS[number]
    pen.translate(0, 62)
    pen.scale(.8 * who.size, .8 * who.size)
    pen.ellipse(0, 1, 62 if runs else 58, 6)
    pen.paint_in("0a2010", .3)
    pen.new_path()
    who.draw(pen, hound.gallop(time) if runs else hound.stand(time, **waits))


def badge(pen, number, size):
    """In the colour of the jacket."""
    color = JACKETS[number - 1]
    pen.dot(0, 0, size, INK)
    pen.dot(0, 0, size * .91, color)
    pen.words(str(number), 0, 0, size * 1.14, hound.ink_on(color))


for number in range(6):
    late = number * .37  # no two of them keep step
    runners.film("dog%d/stand/dog%d_idle_%%d" % (number + 1, number + 1), 5, 200, 140, loops=True)(
        lambda pen, part, number=number, late=late: dog(pen, number, part + late, False))
    runners.film("dog%d/run/dog%d_run_%%d" % (number + 1, number + 1), 9, 240, 140, loops=True)(
        lambda pen, part, number=number, late=late: dog(pen, number, part + late, True))

    @runners.still("icon_dog_0%d" % (number + 1), 164, 150)
    def icon(pen, number=number):
        """Head and jacket."""
        plate(160, 146, "2a6a8a", "ffe08a", 1, 18)(pen)
        pen.box(-76, -69, 152, 138, 15)
        pen.clip()
        pen.translate(-62, 128)
        pen.scale(1.2, 1.2)
        DOGS[number][0].draw(pen, hound.stand(0, (64, -126), 8, 12))

    page.still("img_sequence_0%d" % (number + 1), 46)(lambda pen, number=number: badge(pen, number + 1, 22))


# The track by the sea. The crowd hops behind its boards, so it has pictures of its own.

HIGH = 112  # what lies above the grass


def far(draw):
    """Paler than the dogs, in the shade of their stand."""
    def whole(pen):
        pen.push_group()
        pen.translate(-640, -55)
        draw(pen)
        pen.pop_group_to_source()
        pen.paint()
        pen.set_operator(cairo.OPERATOR_ATOP)
        pen.box(-640, -60, 1280, 120)
        pen.paint_in("6a9ab8", .45)
    return whole


people.still("crowd_back", 1280, 110)(far(crowd.row(1, 30, 1280, 40, {4: crowd.seal})))
people.still("crowd_front", 1280, 110)(far(crowd.row(5, 27, 1280, 52, {11: crowd.octopus, 21: crowd.seal})))


@people.still("sea_view", 1280, HIGH)
def sea_view(pen):
    pen.translate(-640, -HIGH / 2)
    pen.box(0, 0, 1280, HIGH)
    pen.paint_in(down(0, HIGH, (0, "6ac0ee"), (.3, "c8ecf8"), (.301, "2a92c0"), (1, "1c6a9a")))
    pen.new_path()


def boards(pen):
    """Between the crowd and the grass."""
    for i in range(8):
        pen.box(i * 160, HIGH - 28, 160, 26)
        pen.paint_in(("1f5a8a", "e8e8e0", "1f7a80", "e8e8e0")[i % 4])
        pen.new_path()
        pen.save()
        pen.translate(i * 160 + 80, HIGH - 15)
        (paw if i % 2 else fish)(pen, "1f5a8a" if i % 2 else "ffffff")
        pen.restore()
    for y in (HIGH - 29, HIGH - 2):
        pen.box(0, y - 2, 1280, 4)
        pen.paint_in("fffdf4")
        pen.new_path()


def paw(pen, color):
    for x in (-30, 0, 30):
        pen.ellipse(x, 3, 5, 4)
        pen.paint_in(color)
        pen.new_path()
        for side in (-6, -2, 2, 6):
            pen.dot(x + side, -3 - 2.4 * (abs(side) < 3), 1.9, color)


def fish(pen, color):
    for x in (-34, 0, 34):
        pen.soft([(x + u, v) for u, v in ((-11, 0), (-3, -6), (6, -1), (12, -6), (11, 0), (12, 6), (6, 1), (-3, 6))])
        pen.paint_in(color)
        pen.new_path()


def lawn(pen, top, bottom, lanes=()):
    pen.box(0, top, 1280, bottom - top)
    pen.paint_in(down(top, bottom, (0, "5eae52"), (1, "4a9a48")))
    pen.new_path()
    for i in range(8):  # as it was mown
        pen.box(i * 160, top, 80, bottom - top)
        pen.paint_in("eaffb0", .1)
        pen.new_path()
    dice = random.Random(3)
    for _ in range(150):
        x, y = dice.uniform(10, 1270), dice.uniform(top + 10, bottom)
        pen.line([(x - 3, y - 5), (x, y), (x + 3, y - 6)], "2f7a38", 1.4, .5)
    pen.box(0, top, 1280, 7)
    pen.paint_in("1c5a30", .35)
    pen.new_path()
    for y in lanes:
        pen.box(0, y - 1.5, 1280, 3)
        pen.paint_in("ffffff", .75)
        pen.new_path()


def room(pen):
    boards(pen)
    lawn(pen, HIGH, 720)
    pen.box(-20, 196, 1320, 560)
    pen.paint_in("0c3a24", .62)
    pen.outline("ffe08a", 3, .6)
    pen.new_path()


def track(pen):
    boards(pen)
    lawn(pen, HIGH, 720, [HIGH + 2 + i * 90 for i in range(1, 7)])


save(picture(1280, 720, room), "uiSaiGou/bg_room_01.png")
save(picture(1280, 720, track), "uiSaiGou/xiabu.png")

# Start and finish reach from the boards to the last lane.


@page.still("kaishi", 340, 582)
def start_line(pen):
    """In front of the dogs, who stand in the middle."""
    pen.box(152, -291, 12, 540)
    pen.paint_in("ffffff")
    pen.new_path()


@page.still("zhonfdian", 60, 582)
def finish(pen):
    for i in range(36):
        for k in range(4):
            pen.box(-30 + k * 15, -291 + i * 15, 15, 15)
            pen.paint_in("ffffff" if (i + k) % 2 else "141414")
    pen.new_path()


def crown(pen, size, color):
    pen.shape([(-size, size * .6), (-size * 1.1, -size * .5), (-size * .45, size * .05), (0, -size * .8), (size * .45, size * .05),
               (size * 1.1, -size * .5), (size, size * .6)])
    pen.paint_in(down(-size, size, (0, lighter(color, .6)), (1, color)))
    pen.outline(INK, 2.4)
    pen.new_path()
    for x, y in ((-1.1, -.5), (0, -.8), (1.1, -.5)):
        pen.dot(size * x, size * y, size * .14, "e0303a")


page.still("img_king", 74, 60)(lambda pen: crown(pen, 28, "ffb41e"))
page.still("img_queen", 74, 60)(lambda pen: crown(pen, 23, "b8c8e0"))
for name, text, color in (("img_first", "1st", "e09a14"), ("img_first2", "2nd", "7a8aa0")):
    page.still(name, 90, 64)(
        lambda pen, text=text, color=color: (pen.shape([(-40, -26), (40, -26), (40, 14), (-22, 14), (-40, 30)]),
                                             pen.paint_in(color), pen.outline("ffffff", 2.4), pen.new_path(),
                                             pen.words(text, 0, -6, 25, "ffffff", INK, 2)))
for number, text, colors in ((3, "3", words.RED), (2, "2", words.GOLD), (1, "1", words.GREEN), (0, "Go!", words.GREEN)):
    words.add_word("img_go_0%d" % number, text, 190 if number else 150, colors, page)
page.still("xiakuang", 1280, 50)(plate(1280, 50, "142434", "ffe08a", .92, 6))
for first in range(1, 7):
    for second in range(first + 1, 7):
        @page.still("%d-%d" % (first, second), 74, 26)
        def pair(pen, dogs=(first, second)):
            for number, x in zip(dogs, (-13, 13)):
                pen.translate(x, 0)
                badge(pen, number, 12)
                pen.translate(-x, 0)
page.still("img_no", 176, 32)(plate(176, 32, "142434", "ffe08a", 1, 14))
page.still("ddz_text_bg", 48)(plate(48, 48, "0c2230", "8ac8e8", 1))
page.still("txt_prompt", 240, 64)(lambda pen: (pen.words("Which two dogs", 0, -15, 23, "ffe08a"),
                                               pen.words("come in first?", 0, 15, 23, "ffe08a")))
for name, color in (("01", "2a6a8a"), ("03", "c8641e")):
    buttons.add_button(page, "bt_combination_" + name, 236, 88, color)
for name, color, rim in (("01", "2a6ac0", "ffffff"), ("03", "e0303a", "ffe07a")):
    page.still("bt_bet_" + name, 96)(
        lambda pen, color=color, rim=rim: (pen.dot(0, 0, 46, rim), pen.dot(0, 0, 40, color),
                                           [pen.line([lights.on_circle(41, i / 8), lights.on_circle(46, i / 8)], INK, 9) for i in range(8)],
                                           pen.dot(0, 0, 31, lighter(color, .2))))
page.still("caokongtai", 500, 152)(
    lambda pen: (pen.translate(-7, 0), plate(486, 152, "142434", "ffe08a", .85, 18)(pen)))  # chips stand left of it
page.still("renwu", 228, 180)(plate(228, 180, "f4e8d0", "b8864a", .97, 16))


@page.still("yazhu", 236, 100)
def totals(pen):
    plate(236, 100, "142434", "ffe08a", .9, 14)(pen)
    pen.words("All bets", -108, -18, 18, "ffe08a", align=0)
    pen.words("Yours", -108, 17, 18, "ffe08a", align=0)


@page.still("biao", 116, 116)
def clock(pen):
    pen.dot(0, 0, 56, "b8864a")
    pen.dot(0, 0, 48, "ffffff")
    for i in range(12):
        pen.line([lights.on_circle(41, i / 12), lights.on_circle(46, i / 12)], INK, 3)


buttons.add_button(page, "bt_repeat", 210, 43, "2a8a3a", "Same bets", 25)
buttons.add_button(page, "bt_map", 190, 72, "8a3ac0", "Last races", 26)
buttons.add_button(page, "bt_gold", 150, 50, "d08a14", "Shop", 25)
buttons.disk(page, "bt_back", "c8402a", signs.door, 14)
page.still("voice", 60)(lambda pen: pen.dot(0, 0, 28, "2a6ac0"))
page.still("voice_on", 60)(lambda pen: buttons.loud(pen, 14))
page.still("voice_off", 60)(lambda pen: buttons.mute(pen, 14))
