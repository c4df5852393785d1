"""The dog race: six dogs of their own outline, coat and numbered vest, the track, and the room where bets are taken."""
import math

from sea import lights, signs, words
from sea.pen import darker, down, lighter
from sea.sheet import Page, picture, save
from tables import buttons
from tables.buttons import plate

runners = Page("uiSaiGou/sg_dogs")
page = Page("uiSaiGou/sg_room")

INK = "1c1208"
VESTS = ("e0303a", "2a6ac0", "f0f0f0", "24303c", "f08a1e", "2a8a3a")


class Breed:
    """Lengths in parts of the dog's size: body, its thickness, legs, neck, head, ears, tail."""

    def __init__(self, coat, belly, body, thick, legs, neck, head, snout, ears, tail, fur=0):
        self.coat, self.belly = coat, belly
        self.body, self.thick, self.legs, self.neck = body, thick, legs, neck
        self.head, self.snout, self.ears, self.tail, self.fur = head, snout, ears, tail, fur


BREEDS = (
    Breed("3a2a24", "c87a3a", .92, .27, .62, .42, .21, .30, "up", "short"),           # Doberman
    Breed("c8ccd4", "ffffff", .86, .40, .52, .30, .26, .22, "down", "bushy", .06),     # sheepdog
    Breed("e0a850", "f4d08a", .90, .33, .54, .34, .24, .24, "down", "bushy", .03),     # retriever
    Breed("ffffff", "f4f0e4", .82, .39, .48, .30, .27, .18, "up", "curl", .06),        # samoyed
    Breed("8a4a20", "c87a3a", 1.12, .25, .25, .28, .20, .28, "long", "thin"),          # dachshund
    Breed("d8a878", "ffffff", .78, .42, .36, .16, .33, .10, "fold", "stump"),          # bulldog
)


def fuzzy(pen, points, fur):
    """An outline with tufts."""
    if not fur:
        return pen.soft(points)
    tufts = []
    for i, point in enumerate(points):
        after = points[(i + 1) % len(points)]
        tufts.append(point)
        for part in (.33, .66):
            x, y = point[0] + (after[0] - point[0]) * part, point[1] + (after[1] - point[1]) * part
            away = fur * (1 if part < .5 else -.2)
            tufts.append((x * (1 + away), y + (fur * 20 if part < .5 else 0)))
    pen.soft(tufts)


def leg(pen, x, y, length, angle, bend, color, width):
    knee = x + length * .5 * math.sin(angle), y + length * .5 * math.cos(angle)
    foot = knee[0] + length * .5 * math.sin(angle + bend), knee[1] + length * .5 * math.cos(angle + bend)
    for ink, grown in ((INK, 3.4), (color, 0)):
        pen.line([(x, y), knee, foot], ink, width + grown)
        pen.line([foot, (foot[0] + width * .7, foot[1])], ink, width * .8 + grown)


def dog(pen, number, part, runs):
    """It looks right; its feet stand at the lower edge."""
    breed, size = BREEDS[number], 68
    turn = part * 2 * math.pi
    body, thick, legs = breed.body * size, breed.thick * size, breed.legs * size
    lift = abs(math.sin(turn)) * 7 if runs else math.sin(turn) * 1.2
    pen.translate(-size * .1, 62 - legs - lift)
    stretch = math.sin(turn) if runs else 0
    coat, far = breed.coat, darker(breed.coat, .25)
    swing = .85 * stretch
    width = max(6, thick * .3)
    for side, color in ((-1, far), (1, coat)):
        shift = .22 * side
        fore = swing + shift if runs else shift * .3
        hind = -swing + shift if runs else shift * .3
        if side < 0:
            leg(pen, body * .38, thick * .25, legs, fore, -.35 if runs else 0, color, width)
            leg(pen, -body * .4, thick * .2, legs, hind, .4 if runs else 0, color, width)
    wag = math.sin(turn * 2) * .25
    tail = {"short": .22, "bushy": .55, "curl": .5, "thin": .5, "stump": .12}[breed.tail] * size
    if breed.tail == "curl":
        for ink, wide in ((INK, 17), (coat, 13)):
            pen.line([(-body * .48, -thick * .2), (-body * .62, -thick * .9), (-body * .36, -thick * 1.05), (-body * .34, -thick * .7)], ink, wide)
    else:
        end = -body * .5 - tail * math.cos(.6 + wag), -thick * .2 - tail * math.sin(.6 + wag)
        for ink, grown in ((INK, 3), (coat, 0)):
            pen.line([(-body * .48, -thick * .2), end], ink, (13 if breed.tail == "bushy" else 7) + grown)
    fuzzy(pen, [(-body * .5, -thick * .3), (-body * .2, -thick * .55), (body * .25, -thick * .55), (body * .5, -thick * .3),
                (body * .48, thick * .35), (0, thick * .5), (-body * .48, thick * .35)], breed.fur)
    pen.paint_in(down(-thick, thick, (0, lighter(coat, .15)), (.6, coat), (1, breed.belly)))
    pen.outline(INK, 2.4)
    for side, color in ((1, coat),):
        fore, hind = (swing + .22, -swing + .22) if runs else (.06, .06)
        leg(pen, body * .34, thick * .25, legs, fore, -.35 if runs else 0, color, width)
        leg(pen, -body * .36, thick * .2, legs, hind, .4 if runs else 0, color, width)
    vest = VESTS[number]
    pen.soft([(-body * .12, -thick * .58), (body * .28, -thick * .58), (body * .3, thick * .42), (-body * .14, thick * .46)])
    pen.paint_in(vest)
    pen.outline(INK, 2)
    pen.new_path()
    pen.words(str(number + 1), body * .08, -thick * .04, thick * .8, INK if vest == "f0f0f0" else "ffffff")
    neck = breed.neck * size
    hx, hy = body * .5 + neck * .55, -thick * .25 - neck * .75 + (math.sin(turn) * 2 if runs else 0)
    for ink, grown in ((INK, 4), (coat, 0)):
        pen.line([(body * .4, -thick * .15), (hx, hy)], ink, thick * .62 + grown)
    head, snout = breed.head * size, breed.snout * size
    pen.soft([(hx - head, hy), (hx - head * .3, hy - head), (hx + head * .6, hy - head * .7), (hx + head * .7 + snout, hy - head * .05),
              (hx + head * .6 + snout, hy + head * .5), (hx + head * .3, hy + head * .8), (hx - head * .6, hy + head * .7)])
    pen.paint_in(down(hy - head, hy + head, (0, lighter(coat, .15)), (1, coat)))
    pen.outline(INK, 2.2)
    pen.dot(hx + head * .7 + snout, hy, 4.4, INK)
    pen.dot(hx + head * .3, hy - head * .2, 3.2, INK)
    if breed.ears == "up":
        pen.shape([(hx - head * .7, hy - head * .5), (hx - head * .5, hy - head * 1.8), (hx + head * .1, hy - head * .8)])
    else:
        long = {"down": 1.2, "long": 1.7, "fold": .7}[breed.ears]
        pen.soft([(hx - head * .5, hy - head * .7), (hx - head * .05, hy - head * .5), (hx - head * .2, hy + head * long * .7), (hx - head * .8, hy + head * long * .6)])
    pen.paint_in(darker(coat, .2))
    pen.outline(INK, 2)
    pen.new_path()
    if number == 4 or number == 2:
        pen.soft([(hx + head * .6, hy + head * .5), (hx + head * .9, hy + head * .5), (hx + head * .8, hy + head * 1.1)])
        pen.paint_in("ff7a8a")
        pen.new_path()


for number in range(6):
    runners.film("dog%d/stand/dog%d_idle_%%d" % (number + 1, number + 1), 5, 190, 130, loops=True)(
        lambda pen, part, number=number: dog(pen, number, part, False))
    runners.film("dog%d/run/dog%d_run_%%d" % (number + 1, number + 1), 9, 190, 130, loops=True)(
        lambda pen, part, number=number: dog(pen, number, part, True))

    @page.still("icon_dog_0%d" % (number + 1), 130, 120)
    def icon(pen, number=number):
        plate(126, 116, "2a6a8a", "ffe08a", 1, 16)(pen)
        pen.scale(.66, .66)
        pen.translate(-6, 0)
        dog(pen, number, 0, False)

    page.still("img_sequence_0%d" % (number + 1), 46)(
        lambda pen, number=number: (pen.dot(0, 0, 22, INK), pen.dot(0, 0, 20, VESTS[number]),
                                    pen.words(str(number + 1), 0, 0, 25, INK if number == 2 else "ffffff")))

# The room where bets are taken.


def room(pen):
    pen.box(0, 0, 1280, 720)
    pen.paint_in(down(0, 720, (0, "6ac0e8"), (.22, "a8dcf0"), (.23, "3a8a4a"), (1, "1c5a34")))
    for i in range(26):  # the crowd
        for row in range(2):
            pen.dot(20 + i * 50 + row * 25, 36 + row * 26, 15, ("e8a0a0", "a0c0e8", "f0d890", "b8e0a8", "d8b0e0")[(i * 3 + row) % 5])
            pen.dot(20 + i * 50 + row * 25, 24 + row * 26, 8, "ffdcc0")
    pen.box(0, 76, 1280, 10)
    pen.paint_in("ffffff")
    pen.box(0, 150, 1280, 34)
    pen.paint_in("b8864a")
    pen.box(-20, 196, 1320, 560)
    pen.paint_in("0c3a24", .55)
    pen.outline("ffe08a", 3, .6)
    pen.new_path()


def grass(pen):
    pen.box(0, 0, 1280, 720)
    pen.paint_in(down(0, 720, (0, "6ac0e8"), (.12, "a8dcf0"), (.121, "3a8a4a"), (1, "2a7a3e")))
    for i in range(32):
        pen.dot(20 + i * 40, 58, 17, ("e8a0a0", "a0c0e8", "f0d890", "b8e0a8", "d8b0e0")[i * 3 % 5])
        pen.dot(20 + i * 40, 44, 9, "ffdcc0")
    for i in range(16):  # posts fly past
        pen.box(30 + i * 80, 74, 8, 34)
        pen.paint_in("ffffff")
    pen.box(0, 84, 1280, 8)
    pen.paint_in("ffffff")
    pen.new_path()
    for lane in range(6):
        pen.box(0, 114 + lane * 90, 1280, 84)
        pen.paint_in(("c89a62", "bc8c54")[lane % 2])
        pen.new_path()
        for i in range(20):
            pen.line([(i * 64 + lane * 17, 150 + lane * 90 + i * 13 % 30), (i * 64 + 24 + lane * 17, 150 + lane * 90 + i * 13 % 30)], "a87840", 2, .6)


save(picture(1280, 720, room), "uiSaiGou/bg_room_01.png")
save(picture(1280, 720, grass), "uiSaiGou/xiabu.png")


@page.still("kaishi", 30, 540)
def start_line(pen):
    pen.box(-6, -270, 12, 540)
    pen.paint_in("ffffff")
    pen.new_path()


@page.still("zhonfdian", 60, 540)
def finish(pen):
    for i in range(36):
        for k in range(4):
            pen.box(-30 + k * 15, -270 + i * 15, 15, 15)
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
        page.still("%d-%d" % (first, second), 74, 24)(
            lambda pen, text="%d - %d" % (first, second): pen.words(text, 0, 0, 17, "ffe08a"))
page.still("img_no", 176, 32)(plate(176, 32, "142434", "ffe08a", .9, 14))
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
