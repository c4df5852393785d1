"""What contests show: points and bullets, places, and who has won."""
from sea import hud, lights, signs, words
from sea.pen import darker, down, lighter
from sea.sheet import Page

page = Page("Fish/contests")


def points(pen, size=14):
    """A star on a medal."""
    pen.dot(0, 0, size * 1.08, "5a3808")
    pen.dot(0, 0, size, down(-size, size, (0, "ffd24a"), (1, "c8781e")))
    pen.dot(0, 0, size * .8, "7a3ac8")
    pen.shape([lights.on_circle(size * (.74 if i % 2 else .33), i / 10 + .05) for i in range(10)])
    pen.paint_in("fff6c0")
    pen.new_path()


def bullets(pen, size=14):
    """Two shells side by side."""
    for x, y, turn in ((-size * .45, size * .1, -.16), (size * .42, size * .02, .16)):
        pen.save()
        pen.translate(x, y)
        pen.rotate(turn)
        pen.soft([(-size * .36, size * .8), (-size * .36, -size * .2), (0, -size), (size * .36, -size * .2),
                  (size * .36, size * .8)])
        pen.paint_in(down(-size, size, (0, "fff0a0"), (.45, "f0a21e"), (1, "b8601a")))
        pen.outline("3a1c04", 1.8)
        pen.box(-size * .42, size * .52, size * .84, size * .32, 1)
        pen.paint_in("8ab0cc")
        pen.outline("1a2a3a", 1.4)
        pen.restore()
        pen.new_path()


for contest in ("comp", "pk"):
    hud.hud.still(contest + "_score_icon", 34)(points)
    hud.hud.still(contest + "_bullet_icon", 34)(bullets)


def row(color, rim, alpha):
    def draw(pen):
        pen.box(-76, -15, 152, 30, 9)
        pen.paint_in(color, alpha)
        pen.outline(rim, 2, .85)
        pen.new_path()
    return draw


hud.hud.still("score_rank_item_bg", 156, 34)(row("0a2c44", "5fb4dc", .78))
hud.hud.still("score_rank_item_mybg", 156, 34)(row("a8641a", "ffe08a", .95))


@hud.hud.still("hud_stopwatch", 34, 38)
def stopwatch(pen):
    pen.box(-3.5, -18, 7, 7, 1)
    pen.paint_in("dfe9f2")
    pen.outline("0a2030", 1.8)
    pen.dot(0, 3, 14.6, "0a2030")
    pen.dot(0, 3, 12.8, down(-10, 16, (0, "dfe9f2"), (1, "7a90a4")))
    pen.dot(0, 3, 9.8, "ffffff")
    pen.line([(0, 3), (0, -3.5)], "e8302a", 2.6)
    pen.line([(0, 3), (4.5, 5)], "0a2030", 2.2)


def ribbon(pen, width, height, color):
    """Its ends hang back."""
    for side in (-1, 1):
        edge = side * width / 2
        pen.shape([(edge - side * 46, -height * .28), (edge, -height * .28), (edge - side * 16, height * .16),
                   (edge, height * .6), (edge - side * 46, height * .6)])
        pen.paint_in(darker(color, .4))
        pen.outline(darker(color, .75), 2)
        pen.new_path()
    pen.box(-width / 2 + 28, -height / 2, width - 56, height, 8)
    pen.paint_in(down(-height / 2, height / 2, (0, lighter(color, .3)), (.5, color), (1, darker(color, .3))))
    pen.outline("ffe08a", 2.4)
    pen.new_path()


def title(text, color, colors, sign):
    def draw(pen):
        pen.translate(0, -4)
        ribbon(pen, 300, 46, color)
        for side in (-1, 1):
            pen.save()
            pen.translate(side * 104, 0)
            sign(pen)
            pen.restore()
        pen.words(text, 0, -1, 23, words.shaded(colors, -14, 12), darker(color, .75), 2.6)
    return draw


page.still("comp_prix_title", 304, 66)(title("Grand Prix", "a8321e", words.GOLD, lambda pen: signs.cup(pen, 12)))
page.still("comp_quick_title", 304, 66)(title("Quick Match", "1f6fb8", words.SILVER,
                                                   lambda pen: points(pen, 12)))
for name, text, size, colors in (("task_reward_score_suc", "The race has a winner!", 34, words.GOLD),
                                 ("task_reward_score_fail", "Time is up. Nobody has won.", 26, words.SILVER),
                                 ("word_start_in", "Ready?", 52, words.GOLD),
                                 ("word_challeng_end", "The contest is over", 44, words.GOLD)):
    words.add_word(name, text, size, colors, page)


@page.still("comp_rays", 300)
def rays(pen):
    lights.rays(pen, 148, "ffe48a", 1.6)
    pen.glow(0, 0, 146, "ffe07a", .75)


@page.still("comp_trophy", 170, 180)
def trophy(pen):
    """Gold, with handles and a star."""
    gold = down(-80, 80, (0, "fff6b0"), (.4, "ffca3a"), (.75, "e8921a"), (1, "a85a10"))
    for side in (-1, 1):
        pen.soft([(side * 40, -56), (side * 76, -58), (side * 70, -8), (side * 30, 8)], closed=False)
        for ink, width in (("6a3408", 15), ("ffc23a", 9)):
            pen.outline(ink, width)
        pen.new_path()
    pen.soft([(-54, -74), (54, -74), (48, -20), (22, 16), (0, 24), (-22, 16), (-48, -20)])
    pen.paint_in(gold)
    pen.outline("6a3408", 4)
    pen.new_path()
    pen.ellipse(0, -74, 54, 10)
    pen.paint_in("c87a14")
    pen.outline("6a3408", 3)
    pen.new_path()
    pen.shape([(-9, 20), (9, 20), (16, 50), (-16, 50)])
    pen.paint_in("e8921a")
    pen.outline("6a3408", 3)
    pen.box(-40, 48, 80, 28, 6)
    pen.paint_in(down(48, 76, (0, "5a3a8a"), (1, "2a1a4a")))
    pen.outline("6a3408", 3)
    pen.new_path()
    pen.translate(0, -30)
    pen.shape([lights.on_circle(26 if i % 2 else 11, i / 10 + .05) for i in range(10)])
    pen.paint_in("ffffff", .9)
    pen.outline("c87a14", 2.4)
    pen.new_path()
    pen.soft([(-40, -32), (-30, -32), (-26, 14), (-32, 4)])
    pen.paint_in("ffffff", .35)
    pen.new_path()


@page.still("comp_day_best", 150)
def day_best(pen):
    """A seal, a little askew."""
    pen.rotate(-.22)
    pen.shape([lights.on_circle(66 if i % 2 else 57, i / 48) for i in range(48)])
    pen.paint_in(down(-64, 64, (0, "ff8a6a"), (1, "c8201e")))
    pen.outline("5a0a08", 3)
    pen.new_path()
    pen.ellipse(0, 0, 49)
    pen.outline("ffe08a", 2.6)
    pen.new_path()
    for text, y in (("Best", -13), ("today!", 13)):
        pen.words(text, 0, y, 25, "ffffff", "5a0a08", 2.4)


for place, color in ((1, "f0b01e"), (2, "a8bccc"), (3, "c8783a")):
    def medal(pen, place=place, color=color):
        pen.dot(0, 0, 21, darker(color, .6))
        pen.dot(0, 0, 19, down(-19, 19, (0, lighter(color, .6)), (1, color)))
        pen.words(str(place), 0, 0, 25, "ffffff", darker(color, .6), 2.4)
    page.still("comp_place_%d" % place, 44)(medal)
