"""What the effects are made of: bubbles, rings, sparks, whirls, bolts. All around 0, 0; `part` runs from 0 to 1."""
import math
import random

from sea.pen import darker, down, lighter, round_about

TURN = 2 * math.pi


def on_circle(radius, turn, flat=1.0):
    return radius * math.cos(turn * TURN), radius * math.sin(turn * TURN) * flat


def sway(turn):
    return math.sin(turn * TURN)


def bubble(pen, radius, color, turn=0.0, alpha=1.0):
    """A shell of light; its gleam wanders with the turn."""
    pen.dot(0, 0, radius, round_about(0, 0, radius, (0, color, .04 * alpha), (.72, color, .12 * alpha),
                                      (.93, lighter(color, .4), .5 * alpha),
                                      (1, color, .1 * alpha)))
    pen.ellipse(0, 0, radius * .97)
    pen.outline(lighter(color, .6), radius * .03, .7 * alpha)
    pen.new_path()
    for start, reach, width in ((turn - .14, .11, .07), (turn + .44, .05, .045)):
        arc = [on_circle(radius * .84, start + reach * i / 4) for i in range(-4, 5)]
        pen.line(arc, "ffffff", radius * width, .8 * alpha)


def wave(pen, radius, color, part, width=.12, flat=1.0):
    """A ring that runs outwards and pales."""
    reach = radius * (.15 + .8 * part ** .6)
    pen.ellipse(0, 0, reach, reach * flat)
    pen.outline(color, radius * width * (1.2 - part), (1 - part) ** .8)
    pen.outline("ffffff", radius * width * .35 * (1.2 - part), (1 - part) ** .8)
    pen.new_path()


def sparks(pen, radius, color, part, count=10, seed=1, size=.07, flat=1.0):
    dice = random.Random(seed)
    for i in range(count):
        way, far, grown = dice.random(), dice.uniform(.45, 1), dice.uniform(.5, 1.2)
        x, y = on_circle(radius * far * (.1 + .85 * part ** .7), way, flat)
        star(pen, x, y, radius * size * grown * (1.15 - part), color, min(1, 1.5 - 1.4 * part))


def star(pen, x, y, size, color, alpha=1.0):
    """A glint with four rays."""
    pen.glow(x, y, size * 1.6, color, .6 * alpha)
    points = [(x + (size * 1.9 if i % 2 == 0 else size * .38) * math.cos(i * math.pi / 4),
               y + (size * 1.9 if i % 2 == 0 else size * .38) * math.sin(i * math.pi / 4)) for i in range(8)]
    pen.shape(points)
    pen.paint_in(lighter(color, .7), alpha)
    pen.new_path()


def rays(pen, radius, color, strength=1.0):
    """Long and short ones; the same again after an eighth of a turn."""
    for i in range(16):
        reach, wide, light = (radius, .027, .11 * strength) if i % 2 == 0 else (radius * .76, .017, .09 * strength)
        for part in range(1, 9):  # soft edges
            pen.shape([(0, 0), *(on_circle(reach, i / 16 + side * wide * part / 8) for side in (-1, 1))])
            pen.paint_in(round_about(0, 0, reach, (0, color, light), (.5, color, light * .6), (.85, color, light * .1),
                                     (1, color, 0)))
            pen.new_path()


def burst(pen, radius, color, part, rays=12, seed=2):
    """A blast: puffs around jagged fire around a bright core; the core goes first."""
    dice = random.Random(seed)
    reach = radius * (.3 + .62 * part ** .5)
    fade = 1 - max(part - .45, 0) / .6
    for i in range(10):
        x, y = on_circle(reach * .74, i / 10 + dice.uniform(-.03, .03))
        pen.dot(x, y, radius * (.16 + .1 * part), darker(color, .42), .5 * fade)
    for size, ink, shown in ((.95, darker(color, .12), fade), (.76, lighter(color, .12), fade),
                             (.56, lighter(color, .55), 1 - part), (.34, "ffffff", 1 - part * 1.3)):
        dice.seed(seed)
        points = [on_circle(reach * size * (dice.uniform(.86, 1.04) if i % 2 == 0 else dice.uniform(.6, .72)),
                            i / rays / 2) for i in range(rays * 2)]
        pen.soft(points)
        pen.paint_in(ink, max(shown, 0))
        pen.new_path()


def whirl(pen, radius, color, turn, arms=3, flat=1.0, alpha=1.0):
    """Arms that narrow outwards."""
    for arm in range(arms):
        start = turn + arm / arms
        for wide, ink, shown in ((.05, color, .55), (.03, lighter(color, .35), .7), (.012, "ffffff", .9)):
            sides = []
            for side in (-1, 1):
                edge = [on_circle(radius * (.08 + .9 * i / 10), start + .045 * i
                                  + side * wide * (1 - i / 10) * (1.6 - i / 10), flat)
                        for i in range(11)]
                sides += edge if side < 0 else edge[::-1]
            pen.soft(sides)
            pen.paint_in(ink, alpha * shown)
            pen.new_path()


def bolt(pen, length, high, color, seed):
    """Lightning from 0, 0 to the right."""
    dice = random.Random(seed)
    for branch, (ink, width, alpha) in enumerate(((color, .32, .25), (color, .15, .7), ("ffffff", .055, 1))):
        dice.seed(seed)
        for strand in range(2):
            points = [(length * i / 12, 0 if i in (0, 12) else dice.uniform(-.3, .3) * high) for i in range(13)]
            pen.shape(points, closed=False)
            pen.outline(ink, high * width * (1 - .45 * strand), alpha)
            pen.new_path()


def flame(pen, width, high, part, color="ff7a1e", seed=1):
    """Stands on 0, 0 and licks upwards."""
    for i in range(7):
        x = (i / 6 - .5) * width * .8
        tall = high * (.55 + .45 * math.sin(TURN * (part + i * .37 + seed * .2)) ** 2) * (1 - .5 * abs(i / 3 - 1))
        lean = width * .06 * math.sin(TURN * (part * 2 + i * .21))
        for size, ink, alpha in ((1, color, .6), (.66, "ffc23a", .8), (.36, "fff6b0", .9)):
            pen.soft([(x - width * .12 * size, 0), (x - width * .09 * size, -tall * .45 * size),
                      (x + lean, -tall * size),
                      (x + width * .1 * size, -tall * .4 * size), (x + width * .12 * size, 0)])
            pen.paint_in(ink, alpha)
            pen.new_path()


def aim(pen, radius, color, turn=0.0, marks=4):
    """Two rings and marks that point inwards."""
    for ink, width, alpha in ((darker(color, .6), .085, .5), (color, .05, 1)):
        for part in range(marks):
            arc = [on_circle(radius * .8, turn + part / marks + .032 * i) for i in range(-3, 4)]
            pen.line(arc, ink, radius * width, alpha)
        pen.ellipse(0, 0, radius * .5)
        pen.outline(ink, radius * width * .6, alpha)
        pen.new_path()
    for part in range(marks):
        way = turn + (part + .5) / marks
        pen.shape([on_circle(radius * .56, way), on_circle(radius * .95, way - .035),
                   on_circle(radius * .95, way + .035)])
        pen.paint_in(color)
        pen.outline(darker(color, .6), radius * .02)
        pen.new_path()


def coin(pen, radius, turn, colors=("ffe98a", "f0a21d", "8a4f08"), mark="fish"):
    """Turns about its upright axis."""
    light, body, edge = colors
    width = max(abs(math.cos(turn * TURN / 2)), .16)
    thick = radius * .16 * (1 - width)
    pen.ellipse(thick, 0, radius * width, radius)
    pen.paint_in(darker(body, .25))
    pen.outline(edge, 1.5)
    pen.ellipse(0, 0, radius * width, radius)
    pen.paint_in(down(-radius, radius, (0, light), (1, body)))
    pen.outline(edge, 1.5)
    pen.ellipse(0, 0, radius * width * .72, radius * .72)
    pen.paint_in(down(-radius * .7, radius * .7, (0, darker(body, .05)), (1, light)))
    pen.outline(darker(body, .3), 1)
    pen.new_path()
    if width < .4:
        return
    pen.save()
    pen.scale(width, 1)
    if mark == "fish":
        pen.soft([(-radius * .45, 0), (-radius * .1, -radius * .25), (radius * .25, 0), (-radius * .1, radius * .25)])
        pen.paint_in(darker(body, .25))
        pen.shape([(radius * .15, 0), (radius * .48, -radius * .22), (radius * .48, radius * .22)])
        pen.paint_in(darker(body, .25))
    else:
        points = [on_circle(radius * (.5 if i % 2 == 0 else .22), i / 10 - .25) for i in range(10)]
        pen.shape(points)
        pen.paint_in("ffffff", .9)
    pen.restore()
    pen.new_path()
    pen.ellipse(-radius * width * .35, -radius * .45, radius * width * .3, radius * .14, -35)
    pen.paint_in("ffffff", .65)
    pen.new_path()


def gem(pen, size, color):
    edge = darker(color, .55)
    top = [(-.62, -.42), (.62, -.42), (1, 0), (0, .95), (-1, 0)]
    pen.shape([(size * x, size * y) for x, y in top])
    pen.paint_in(down(-size * .5, size, (0, lighter(color, .55)), (.45, color), (1, darker(color, .25))))
    pen.outline(edge, size * .07)
    pen.shape([(-size * .38, 0), (size * .38, 0), (0, size * .9)])
    pen.paint_in("ffffff", .35)
    pen.shape([(-size * .6, -size * .4), (size * .1, -size * .4), (-size * .36, -size * .02), (-size * .95, 0)])
    pen.paint_in("ffffff", .5)
    pen.shape([(-size, 0), (size, 0)], closed=False)
    pen.outline(edge, size * .045, .6)
    pen.new_path()
