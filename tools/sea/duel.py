"""The duel: its three skills, the time of double points, and how it ends."""
import math

from sea import lights, skill_icons, words
from sea.pen import darker, down
from sea.sheet import Page

page = Page("Fish/gdhpk")


def silence(pen):
    """A cannon that is crossed out."""
    pen.box(-6, -20, 12, 26, 3)
    pen.paint_in("dfe9f2")
    pen.outline("1a2a3a", 2.4)
    pen.box(-9, -22, 18, 7, 2)
    pen.paint_in("f0c860")
    pen.outline("5a3808", 2)
    pen.new_path()
    pen.dot(0, 10, 12, "1a2a3a")
    pen.dot(0, 10, 9.6, "7a90a4")
    for ink, width in (("3a0a08", 9), ("ff4a3a", 5)):
        pen.line([(-19, -17), (19, 19)], ink, width)


for name, color, draw in (("skill_duel_rage", "b8321e", skill_icons.fire("ffb01e")),
                          ("skill_silence", "6a3ac8", silence),
                          ("skill_duel_torpedo", "1f8a6a", skill_icons.torpedo("d8ffb0", "3fc23a", "0c4a14"))):
    page.still(name, skill_icons.SIZE)(skill_icons.medal(color, draw))


@page.film("pk_dbsc_eff_%d", 8, 150, 64, loops=True)
def double(pen, part):
    """Light that runs around the badge."""
    for i in range(10):
        x, y = lights.on_circle(1, part / 2 - i * .022)
        for side in (-1, 1):
            pen.glow(side * x * 64, side * y * 24, 11 - i * .7, "ffe88a", .9 - i * .08)


@page.still("pk_double", 64, 44)
def twice(pen):
    pen.words("×2", 0, 0, 34, words.shaded(words.GOLD, -17, 15), words.RED[2], 3.4)


@page.still("pk_versus", 64, 44)
def versus(pen):
    pen.words("VS", 0, 0, 26, words.shaded(words.GOLD, -13, 11), words.GOLD[2], 2.6)


def wreath(pen, color):
    """Two branches of laurel that meet below, open above."""
    for side in (-1, 1):
        pen.save()
        pen.scale(side, 1)
        turns = [.235 - i * .04 for i in range(10)]
        pen.line([lights.on_circle(96, turn) for turn in turns], darker(color, .6), 4)
        for turn in turns:
            for lean in (-34, 34):
                pen.save()
                pen.translate(*lights.on_circle(96, turn))
                pen.rotate(turn * lights.TURN + math.radians(lean))  # up along the branch
                pen.soft([(0, 0), (-6.5, -13), (0, -29), (6.5, -13)])
                pen.paint_in(down(-29, 0, (0, "fff0a0"), (.5, color), (1, darker(color, .35))))
                pen.outline(darker(color, .65), 1.8)
                pen.restore()
                pen.new_path()
        pen.restore()


page.still("pk_wreath", 250, 240)(lambda pen: wreath(pen, "f0c84a"))
words.add_word("pk_word_win", "Victory!", 62, words.GOLD, page)
words.add_word("pk_word_lose", "Defeat", 62, words.SILVER, page)
