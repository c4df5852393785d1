"""What happens to fish and what they do: shields, marks, arrivals, lightning, attacks."""
import math

from sea import lights
from sea.pen import darker, down, lighter, round_about
from sea.sheet import Page

fish = Page("Fish/fish_effects")
skills = Page("Fish/skill_effects")


def shards(pen, radius, part, color):
    """Splinters that fly apart."""
    for i in range(12):
        x, y = lights.on_circle(radius * (.5 + .45 * part), i / 12)
        pen.save()
        pen.translate(x, y)
        pen.rotate(i * 1.7 + part * 4)
        pen.shape([(-radius * .1, 0), (0, -radius * .12), (radius * .09, radius * .06)])
        pen.paint_in(color, 1 - part ** 2)
        pen.restore()


@fish.film("fish_shield_%d", 15, 170, loops=True)
def shield(pen, part):
    lights.bubble(pen, 62, "7ad8ff", part)


@fish.film("fish_shield_destroy_%d", 8, 170)
def broken_shield(pen, part):
    lights.bubble(pen, 62 + 8 * part, "7ad8ff", 0, 1 - part)
    shards(pen, 80, part, "c8f2ff")


@fish.still("fish_shield_icon", 22, 24)
def shield_icon(pen):
    pen.soft([(0, -9), (7.2, -6.1), (6.1, 2.7), (0, 9), (-6.1, 2.7), (-7.2, -6.1)])
    pen.paint_in(down(-9, 9, (0, "b6e1f9"), (1, "4ab4f0")))
    pen.outline("1e4860", 1.3)
    pen.line([(-2.7, 0), (-.5, 2.5), (3.2, -2.7)], "ffffff", 1.8)


@fish.film("shield_net_%d", 6, 130)
def net_on_shield(pen, part):
    lights.wave(pen, 64, "7ad8ff", part, .16)
    lights.sparks(pen, 60, "c8f2ff", part, 9)


@fish.film("shield_hit_%d", 6, 130)
def hit_on_shield(pen, part):
    lights.wave(pen, 60, "9ae0ff", part, .2)
    lights.burst(pen, 34, "7ad8ff", part)


@fish.still("fish_saman_power", 66)
def power(pen):
    pen.glow(0, 0, 33, "ff5a3a", .8)
    lights.whirl(pen, 28, "ff7a3a", .1, 4)
    pen.dot(0, 0, 8, "fff0b0")


def disk(size, color, arms):
    """Turns behind fish that come together."""
    def draw(pen):
        pen.glow(0, 0, size * .48, color, .3)
        lights.whirl(pen, size * .46, color, 0, arms, alpha=.6)
        pen.ellipse(0, 0, size * .42)
        pen.outline(lighter(color, .5), 2.4, .6)
        pen.new_path()
    return draw


fish.still("fish_com1", 250)(disk(250, "a8f0ff", 5))
fish.still("fish_com2", 92)(disk(92, "ffe48a", 4))
fish.still("fish_com3", 70)(disk(70, "9affd0", 3))


@fish.film("halo_%02d", 4, 330, loops=True)
def halo(pen, part):
    pen.glow(0, 0, 160, "ffe48a", .5)
    for i in range(16):
        way = (i + part) / 16
        tip = lights.on_circle(160 if i % 2 else 130, way)
        pen.shape([lights.on_circle(30, way - .02), tip, lights.on_circle(30, way + .02)])
        pen.paint_in(round_about(0, 0, 160, (0, "fff6c0", .5), (1, "ffd24a", 0)))
    pen.new_path()


fish.still("torpedo_active_lockfish", 190)(lambda pen: lights.aim(pen, 90, "ff4a3a"))
fish.still("display_fish_aimat", 104)(lambda pen: lights.aim(pen, 49, "ffd23a"))
fish.still("display_dot", 16)(lambda pen: pen.glow(0, 0, 8, "ffe07a", 1, .4))


@fish.film("fish304_%d", 8, 260)
def piranha_boss(pen, part):
    lights.whirl(pen, 120, "e03a5a", part * .9, 5, alpha=1 - part ** 3)
    lights.wave(pen, 125, "ff7a5a", part)
    lights.sparks(pen, 125, "ffb07a", part, 14)


@fish.film("boss_naga_call_%d", 8, 260)
def naga_call(pen, part):
    lights.wave(pen, 128, "b06aff", part, .1, .5)
    lights.wave(pen, 128, "e0a0ff", max(part - .25, 0), .1, .5)
    lights.whirl(pen, 105, "a050ff", part, 4, .5, 1 - part ** 3)
    lights.sparks(pen, 120, "f0c0ff", part, 16)


@fish.film("aladin_ani_%02d", 9, 90, loops=True)
def out_of_the_lamp(pen, part):
    lights.whirl(pen, 38, "ffd86a", part, 4)
    lights.sparks(pen, 42, "fff0b0", part, 9)


def beam(page, name, count, draw):
    """Stretched to its target, which lies to the right."""
    for i in range(count):
        page.add(name % i, 200, 60, lambda pen: (pen.translate(0, 30), draw(pen, i)))


beam(fish, "lightning_%02d", 3, lambda pen, i: lights.bolt(pen, 200, 58, "5ab8ff", 7 + i))
beam(fish, "lightning_red_%02d", 3, lambda pen, i: lights.bolt(pen, 200, 58, "ff4a3a", 7 + i))


@fish.film("nbomb_effect_%02d", 33, 88)
def bomb(pen, part):
    """Shown eight times as large, so it is soft."""
    if part < .7:
        lights.burst(pen, 43, "ff8a2a", part / .7, 11)
    lights.wave(pen, 43, "ffd89a", part, .12)
    for i in range(7):
        x, y = lights.on_circle(26 * part ** .5, i / 7 + .1)
        pen.glow(x, y, 13 + 5 * part, "4a4a58", .55 * math.sin(math.pi * min(part * 1.1, 1)))


@fish.film("fishbait_eff_%d", 6, 120, loops=True)
def ripples(pen, part):
    lights.wave(pen, 58, "ffd88a", part, .07)
    lights.wave(pen, 58, "ffe8b0", (part + .5) % 1, .07)
    pen.glow(0, 0, 26, "ffb84a", .5)


@fish.still("skill6_ani", 84)
def lamp(pen):
    pen.glow(0, 0, 41, "ffe07a", .7)
    pen.soft([(-30, -6), (-12, 8), (14, 8), (20, -4), (34, -14), (24, 10), (8, 20), (-8, 20), (-20, 8)])
    pen.paint_in(down(-14, 20, (0, "fff0a0"), (1, "d8901e")))
    pen.outline("7a4208", 2)
    pen.ellipse(2, -8, 13, 7)
    pen.paint_in("ffd24a")
    pen.outline("7a4208", 2)
    pen.dot(2, -18, 4, "ff5a4a")
    pen.box(-10, 20, 22, 6, 3)
    pen.paint_in("d8901e")
    pen.outline("7a4208", 2)
    pen.new_path()


@fish.still("skill7_ani", 84)
def bait(pen):
    pen.line([(0, -40), (0, -14)], "e8f4ff", 2)
    for i, color in enumerate(("e8483a", "ffffff", "e8483a")):
        pen.ellipse(0, -8 + i * 10, 15 - abs(i - 1) * 2, 8)
        pen.paint_in(color)
        pen.outline("4a1410", 1.6)
    pen.line([(0, 18), (2, 30), (12, 30), (12, 22)], "4a5a6a", 3.5)


# What "skill_fish.conf" names.


@skills.film("skill_cast_%d", 6, 130)
def cast(pen, part):
    lights.whirl(pen, 56, "8affc0", part, 4, alpha=1 - part ** 3)
    lights.sparks(pen, 60, "d8ffe8", part)


def comet(color):
    """Flies to the left."""
    def draw(pen, part):
        sway = 3 * math.sin(lights.TURN * part)
        for wide, ink, alpha in ((1, color, .45), (.7, lighter(color, .3), .7), (.4, "ffffff", .9)):
            pen.soft([(-20 - 18 * wide, 0), (-18, -16 * wide), (9, -9 * wide + sway), (44 * wide, sway * 2),
                      (9, 9 * wide + sway), (-18, 16 * wide)])
            pen.paint_in(ink, alpha)
            pen.new_path()
    return draw


skills.film("skill_jet_%d", 4, 92, 44, loops=True)(comet("5ac8ff"))
skills.film("skill_spit_%d", 4, 92, 44, loops=True)(comet("b0f03a"))


@skills.film("skill_rock_%d", 4, 66, loops=True)
def rock(pen, part):
    pen.rotate(part * math.pi / 2)
    pen.soft([lights.on_circle(26 * (.85 + .15 * math.sin(i * 2.3)), i / 8) for i in range(8)])
    pen.paint_in(round_about(-8, -8, 34, (0, "d8ccb8"), (.6, "9a8a78"), (1, "5a4e44")))
    pen.outline("3a302a", 2)
    pen.new_path()


@skills.film("skill_splash_%d", 7, 150)
def splash(pen, part):
    lights.burst(pen, 62, "5ac8ff", part)
    lights.wave(pen, 72, "c8f0ff", part)


@skills.film("skill_poison_%d", 7, 150)
def poison(pen, part):
    lights.burst(pen, 62, "9ae02a", part)
    lights.sparks(pen, 72, "d8ff8a", part)


@skills.film("skill_crush_%d", 7, 150)
def crush(pen, part):
    lights.burst(pen, 66, "c8a070", part)
    shards(pen, 72, part, "8a7a68")


@skills.film("skill_boom_%d", 8, 190)
def boom(pen, part):
    lights.burst(pen, 90, "ff7a2a", part)
    lights.wave(pen, 92, "ffd89a", part)


def fire_ray(pen, i):
    """Swells and goes."""
    part = (i + 1) / 13
    for width, color, alpha in ((34, "ff5a2a", .35), (22, "ff9a3a", .7), (10, "fff6d0", 1)):
        high = width * math.sin(math.pi * part) ** .6 * (1 + .12 * math.sin(40 * part))
        pen.box(0, -high / 2, 200, high, high * .2)
        pen.paint_in(color, alpha)
    pen.new_path()


beam(skills, "skill_link_%d", 4, lambda pen, i: lights.bolt(pen, 200, 58, "b070ff", 20 + i))
beam(skills, "skill_ray_%d", 12, fire_ray)
skills.still("fish_skill", 8)(lambda pen: None)  # of which the holders of links are cut
