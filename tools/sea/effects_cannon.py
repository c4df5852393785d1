"""What belongs to a cannon: its number and buttons, its modes, what helps and what hurts it."""
import math

from sea import lights
from sea.pen import darker, down, lighter
from sea.sheet import Page

cannon = Page("Fish/cannon_effects")


@cannon.film("cannon_change_%02d", 3, 130, 60)
def new_level(pen, part):
    pen.glow(0, 0, 30, "ffe48a", .9 - .5 * part)
    lights.sparks(pen, 58, "fff0a0", .2 + part * .7, 12, size=.12, flat=.45)


@cannon.film("babette_effects_1_%02d", 8, 152, 70, loops=True)
def glints_on_mount(pen, part):
    for i in range(4):
        x, y = lights.on_circle(58, (i + part) / 4, .38)
        lights.star(pen, x, y, 4 + 2 * math.sin(lights.TURN * part + i), "aef0ff", .8)


@cannon.film("gun_effects_1_%02d", 8, 92, 128, loops=True)
def glint_on_barrel(pen, part):
    pen.glow(0, 5, 24, "d8f8ff", .3 + .2 * math.sin(lights.TURN * part))
    lights.star(pen, 14 * math.sin(lights.TURN * part), -55 + 60 * part, 4, "ffffff", .8)


@cannon.film("gun_effects_2_%02d", 8, 92, 128, loops=True)
def fire_on_barrel(pen, part):
    pen.translate(0, 6)
    lights.flame(pen, 44, 44, part)


def round_net(color):
    def draw(pen, part):
        lights.wave(pen, 74, color, part, .08)
        lights.sparks(pen, 70, color, part, 9)
    return draw


cannon.film("net_effect_1_%d", 5, 150)(round_net("8ae0ff"))
cannon.film("net_effect_2_%d", 5, 150)(round_net("ff8a2a"))
cannon.still("shot_net", 4)(lambda pen: None)  # of which invisible bullets are cut


def plate(width, height, color, rim):
    """A long dark plate with round ends."""
    def draw(pen):
        pen.box(2 - width / 2, 2 - height / 2, width - 4, height - 4, height / 2 - 3)
        pen.paint_in(down(-height / 2, height / 2, (0, lighter(color, .2)), (1, color)))
        pen.outline(rim, 2.2)
        pen.new_path()
    return draw


cannon.still("mulitbg", 96, 28)(plate(96, 28, "06202f", "f0c860"))
cannon.still("dn_cannon_numbg", 88, 30)(plate(88, 30, "3a1420", "f0a860"))
cannon.still("dn_hpbg", 126, 18)(plate(126, 18, "1a0a10", "e8c88a"))


@cannon.still("dn_hp", 120, 12)
def hit_points(pen):
    pen.box(-60, -6, 120, 12, 6)
    pen.paint_in(down(-6, 6, (0, "ff9a8a"), (.5, "e8322a"), (1, "9a1414")))
    pen.new_path()


@cannon.still("wait_player", 190, 44)
def empty_seat(pen):
    pen.box(-92, -19, 184, 38, 19)
    pen.paint_in("08304a", .5)
    pen.outline("b8e8f4", 1.5, .6)
    pen.words("Waiting…", 0, -1, 20, "d8f4ff")


# Buttons.


def button(size, color, sign):
    def draw(pen):
        pen.dot(0, 1.5, size, darker(color, .7))
        pen.dot(0, 0, size - 1.5, "f6d27a")
        pen.dot(0, 0, size - 4.5, down(-size, size, (0, lighter(color, .4)), (.5, color), (1, darker(color, .35))))
        pen.ellipse(0, -size * .45, size * .56, size * .26)
        pen.paint_in("ffffff", .25)
        pen.new_path()
        sign(pen, size * .43)
    return draw


def person(pen, size):
    pen.dot(0, -size * .45, size * .45, "ffffff")
    pen.soft([(-size * .8, size * .85), (-size * .6, size * .2), (0, size * .05), (size * .6, size * .2),
              (size * .8, size * .85)])
    pen.paint_in("ffffff")
    pen.new_path()


def two_barrels(pen, size):
    for x in (-.4, .4):
        pen.box(size * (x - .22), -size, size * .44, size * 1.3, 3)
        pen.paint_in("ffffff")
    pen.dot(0, size * .45, size * .58, "ffffff")
    pen.dot(0, size * .45, size * .26, "1f6fa8")


def speech(pen, size):
    pen.box(-size, -size * .8, size * 2, size * 1.3, size * .4)
    pen.paint_in("ffffff")
    pen.shape([(-size * .4, size * .4), (-size * .5, size), (size * .2, size * .4)])
    pen.paint_in("ffffff")
    for i in (-1, 0, 1):
        pen.dot(i * size * .48, -size * .15, size * .15, "1f6fa8")


def again_and_again(pen, size):
    for start in (0, .5):
        pen.line([lights.on_circle(size * .75, start + .03 + i * .06) for i in range(6)], "ffffff", size * .26)
        pen.save()
        pen.translate(*lights.on_circle(size * .75, start + .4))
        pen.rotate((start + .4) * lights.TURN)
        pen.shape([(-size * .42, -size * .05), (size * .42, -size * .05), (0, size * .5)])
        pen.paint_in("ffffff")
        pen.restore()
    pen.new_path()


def cross(pen, size, bars=2):
    """Plus; with one bar minus."""
    for ink, width in (("5a2a04", .8), ("fff6d8", .48)):
        for x, y in ((.85, 0), (0, .85))[:bars]:
            pen.line([(-size * x, -size * y), (size * x, size * y)], ink, size * width)


def dash(pen, size):
    cross(pen, size, 1)


BLUE, RED = "1f7fb8", "8a3a4a"
for name, size, color, sign in (("paoself_info", 30, BLUE, person), ("paoself_changegun", 30, BLUE, two_barrels),
                                ("paosel_liaotian", 30, BLUE, speech), ("paoself_autoshoot", 30, BLUE, again_and_again),
                                ("dn_btn_chat", 27, RED, speech), ("dn_btn_auto_s", 27, RED, again_and_again),
                                ("dn_btn_cannon_sub", 23, RED, dash), ("dn_btn_cannon_add", 23, RED, cross),
                                ("pao_bg", 23, "d88a1e", lambda pen, size: None)):
    cannon.still(name, size * 2 + 4)(button(size, color, sign))
cannon.still("pao_flag_add", 30)(lambda pen: cross(pen, 10))
cannon.still("pao_flag_mul", 30)(lambda pen: dash(pen, 10))


@cannon.still("unlock_lock", 76, 84)
def padlock(pen):
    for ink, width in (("3a4a58", 11), ("c8d8e4", 6.5)):
        pen.line([(-14, -2), (-15, -22), (0, -34), (15, -22), (14, -2)], ink, width)
    pen.box(-25, -6, 50, 42, 9)
    pen.paint_in(down(-6, 36, (0, "ffe48a"), (1, "d8861a")))
    pen.outline("6a3808", 2.6)
    pen.new_path()
    pen.dot(0, 12, 6, "5a2e04")
    pen.line([(0, 14), (0, 24)], "5a2e04", 5)


# Modes and buffs.


@cannon.film("display_pao_aimatbg_%02d", 8, 170, loops=True)
def locking(pen, part):
    pen.glow(0, 0, 78, "ffd24a", .25)
    lights.whirl(pen, 72, "ffd24a", part / 4, 4, alpha=.45)


cannon.film("display_pao_aimat_0_%02d", 8, 170, loops=True)(lambda pen, part: lights.aim(pen, 74, "ffd23a", part / 4))
cannon.still("torpedo_active_rotate", 170)(lambda pen: lights.aim(pen, 80, "ff6a3a", 0, 6))


def speed(color):
    """Streaks that rise."""
    def draw(pen, part):
        for i in range(8):
            x, lift = (i - 3.5) * 19, (part + i * .37) % 1
            y, alpha = 32 - 62 * lift, math.sin(math.pi * lift)
            pen.line([(x, y), (x, y + 19)], color, 7, alpha)
            pen.line([(x, y), (x, y + 11)], "ffffff", 3, alpha)
    return draw


cannon.film("player_speedup2_%d", 6, 160, 90, loops=True)(speed("5ac8ff"))
cannon.film("player_speedup_%d", 6, 160, 90, loops=True)(speed("ff5a4a"))


@cannon.film("player_silent_%d", 8, 90, 70, loops=True)
def silent(pen, part):
    pen.glow(0, 0, 34, "a060ff", .6)
    pen.soft([(-24, -14), (24, -14), (24, 12), (4, 12), (-8, 24), (-6, 12), (-24, 12)])
    pen.paint_in("f4ecff")
    pen.outline("4a1a8a", 2.5)
    pen.new_path()
    for i in range(3):
        pen.dot((i - 1) * 12, -1, 3 + 1.4 * math.sin(lights.TURN * part - i), "7a3ad8")
    pen.line([(-26, 18), (26, -18)], "e8322a", 5)


@cannon.film("player_med_poison_%d", 8, 80, 64, loops=True)
def poisoned(pen, part):
    for i in range(7):
        lift = (part + i * .29) % 1
        x, y = (i - 3) * 10 + 4 * math.sin(lights.TURN * part + i), 22 - 46 * lift
        alpha, size = math.sin(math.pi * lift), 1 - .4 * lift
        pen.glow(x, y, 9 * size, "8ae02a", .8 * alpha, .3)
        pen.ellipse(x, y, 5 * size)
        pen.outline("d8ff9a", 1, alpha)
        pen.new_path()


@cannon.film("player_shield_%d", 15, 92, loops=True)
def shield(pen, part):
    lights.bubble(pen, 43, "ffe08a", part)


@cannon.film("player_heal_%d", 8, 160, 110)
def heal(pen, part):
    lights.wave(pen, 76, "7aff9a", part, .08, .45)
    lights.sparks(pen, 70, "c8ffd0", part, 12, flat=.6)


@cannon.still("player_cast_0", 190)
def cast(pen):
    pen.glow(0, 0, 92, "ffd86a", .35)
    lights.whirl(pen, 88, "ffd86a", 0, 6, alpha=.6)


@cannon.film("player_cast_1_%d", 8, 170, 130)
def cast_sparks(pen, part):
    lights.wave(pen, 82, "ffe08a", part, .1, .5)
    lights.sparks(pen, 78, "fff4c0", part, 14, flat=.7)


@cannon.still("dn_dead", 130, 120)
def skull(pen):
    pen.glow(0, 0, 58, "2a0a1a", .8, .4)
    pen.soft([(-28, -5), (-23, -30), (0, -39), (23, -30), (28, -5), (17, 10), (16, 25), (-16, 25), (-17, 10)])
    pen.paint_in(down(-46, 28, (0, "ffffff"), (1, "f4f0e0")))
    pen.outline("3a2a30", 2.8)
    for side in (-1, 1):
        pen.ellipse(side * 11.5, -7, 7.4, 8.7)
        pen.paint_in("2a1a24")
        pen.new_path()
    for x in (-5.5, 0, 5.5):
        pen.line([(x, 14), (x, 24)], "3a2a30", 2.3)
    pen.shape([(0, 1), (3, 7), (-3, 7)])
    pen.paint_in("2a1a24")
    pen.new_path()
