"""The sea floor seen from above through clear water, paler and softer than any fish, and the light that moves on it."""
import math
import random

import cairo
import numpy
from PIL import Image, ImageFilter

from sea.pen import darker, lighter, round_about
from sea.sheet import picture

WIDTH, HEIGHT = 1136, 640
FINE = 1.5


def noise(width, height, seed, roughness):
    """Cloudy values about 0 that go on at the other side; smoother with a higher roughness."""
    dice = numpy.random.default_rng(seed)
    across, along = numpy.fft.fftfreq(height)[:, None] * height, numpy.fft.fftfreq(width)[None, :] * width
    strength = 1 / numpy.maximum(numpy.hypot(across, along), 1) ** roughness
    field = numpy.fft.ifft2(numpy.fft.fft2(dice.normal(size=(height, width))) * strength).real
    return field / field.std()


def sand(floor):
    """Ripples and dunes, lit from the upper left."""
    width, height = int(WIDTH * FINE), int(HEIGHT * FINE)
    y, x = numpy.mgrid[0:height, 0:width] / FINE
    bend, dunes, grain = (noise(width, height, floor.seed + i, rough) for i, rough in ((0, 2.2), (1, 2.0), (2, 0.35)))
    way = x * math.sin(floor.lean) + y * math.cos(floor.lean) + 26 * bend
    ripples = numpy.sin(way * 2 * math.pi / floor.ripple) * (0.6
                                                             + 0.4 * numpy.tanh(noise(width, height, floor.seed + 3,
                                                                                      2.0)))
    relief = ripples * floor.relief + dunes * 9
    light = -(numpy.gradient(relief, axis=1) + numpy.gradient(relief, axis=0)) * 0.05
    depth = numpy.hypot((x - WIDTH * 0.42) / WIDTH, (y - HEIGHT * 0.42) / HEIGHT)
    shade = 1 + light + 0.012 * grain + 0.03 * dunes - 0.34 * depth ** 1.7
    color = numpy.array([int(floor.color[i:i + 2], 16) for i in (0, 2, 4)])
    return Image.fromarray(numpy.clip(shade[..., None] * color, 0, 255).astype(numpy.uint8))


def stone(pen, x, y, size, color, dice):
    points = [(x + size * dice.uniform(.75, 1.05) * math.cos(i * .785),
               y + size * .75 * dice.uniform(.75, 1.05) * math.sin(i * .785))
              for i in range(8)]
    pen.soft([(a + size * .16, b + size * .2) for a, b in points])
    pen.paint_in("06303a", 0.28)
    pen.soft(points)
    pen.paint_in(round_about(x - size * .35, y - size * .35, size * 1.5, (0, lighter(color, .35)), (.5, color),
                             (1, darker(color, .35))))
    pen.new_path()


def coral(pen, x, y, size, color, dice):
    """A round bush of branches."""
    twigs = []
    for i in range(13):
        way, reach = i * 2 * math.pi / 13 + dice.uniform(-.15, .15), size * dice.uniform(.75, 1.05)
        middle = (x + reach * .5 * math.cos(way + .12), y + reach * .5 * math.sin(way + .12))
        twigs.append([(x, y), middle, (x + reach * math.cos(way), y + reach * math.sin(way))])
        twigs.append([middle, (x + reach * .85 * math.cos(way + .3), y + reach * .85 * math.sin(way + .3))])
    for shift, ink, width, alpha in ((size * .13, "06303a", .2, .22), (0, darker(color, .3), .2, 1),
                                     (-size * .02, color, .13, 1),
                                     (-size * .04, lighter(color, .4), .04, .8)):
        for twig in twigs:
            pen.line([(a + shift, b + shift) for a, b in twig], ink, size * width, alpha)
    for twig in twigs:
        pen.dot(*twig[-1], size * .07, lighter(color, .45))


def brain(pen, x, y, size, color, dice):
    stone(pen, x, y, size, color, dice)
    for i in range(7):
        way = dice.uniform(0, 6.28)
        line = [(x + size * (.12 + .1 * i) * math.cos(way + k * .5),
                 y + size * .75 * (.12 + .1 * i) * math.sin(way + k * .5)) for k in range(6)]
        pen.line(line, darker(color, .3), size * .045, .6)


def weed(pen, x, y, size, color, dice):
    for i in range(9):
        way, bend = i * .7 + dice.uniform(-.2, .2), dice.uniform(-.5, .5)
        blade = [(x + size * part * math.cos(way + bend * part), y + size * part * math.sin(way + bend * part))
                 for part in (0, .35, .7, 1)]
        pen.line([(a + 5, b + 6) for a, b in blade], "06303a", size * .09, .2)
        pen.line(blade, darker(color, .25), size * .11)
        pen.line(blade, color, size * .07)


def starfish(pen, x, y, size, color, dice):
    turn = dice.uniform(0, 6)
    points = [(x + size * (1 if i % 2 == 0 else .42) * math.cos(turn + i * .628),
               y + size * (1 if i % 2 == 0 else .42) * math.sin(turn + i * .628))
              for i in range(10)]
    pen.soft([(a + 4, b + 5) for a, b in points])
    pen.paint_in("06303a", .25)
    pen.soft(points)
    pen.paint_in(color)
    pen.outline(darker(color, .3), 1.5, .7)
    pen.new_path()
    for i in range(0, 10, 2):
        pen.line([(x, y), points[i]], lighter(color, .5), size * .07, .7)


def shell(pen, x, y, size, color, dice):
    turn = dice.uniform(0, 6)
    fan = [(x, y)] + [(x + size * math.cos(turn + i * .3), y + size * math.sin(turn + i * .3)) for i in range(-3, 4)]
    pen.soft(fan)
    pen.paint_in(color)
    pen.outline(darker(color, .4), 1.2, .7)
    pen.new_path()
    for end in fan[1:]:
        pen.line([(x, y), end], darker(color, .3), 1, .5)


class Floor:
    """`things` are (what, x, y, size, colour); most lie near the edges, where the sea stays clear for the fish."""

    def __init__(self, seed, color, water, veil, things, ripple=34, relief=7.0, lean=0.5):
        self.seed, self.color, self.water, self.veil, self.things = seed, color, water, veil, things
        self.ripple, self.relief, self.lean = ripple, relief, lean

    def draw(self):
        dice = random.Random(self.seed)

        def draw_things(pen):
            for what, x, y, size, color in self.things:
                what(pen, x, y, size, color, dice)
        things = picture(WIDTH, HEIGHT, draw_things, FINE)
        data = numpy.frombuffer(things.get_data(), numpy.uint8).reshape(things.get_height(), -1, 4)[..., [2, 1, 0, 3]]
        alpha = numpy.maximum(data[..., 3:], 1)
        plain = numpy.dstack([numpy.clip(data[..., :3].astype(int) * 255 // alpha, 0, 255),
                              data[..., 3]]).astype(numpy.uint8)
        whole = sand(self)
        layer = Image.fromarray(plain, "RGBA")
        whole.paste(layer, (0, 0), layer)
        whole = whole.filter(ImageFilter.GaussianBlur(1.6))
        return Image.blend(whole, Image.new("RGB", whole.size, "#" + self.water), self.veil)


def scattered(seed, count, kinds, colors, size, far=0.3):
    """Things in the corners and along the edges."""
    dice = random.Random(seed)
    things = []
    while len(things) < count:
        x, y = dice.uniform(0, WIDTH), dice.uniform(0, HEIGHT)
        away = min(x, WIDTH - x) / WIDTH + min(y, HEIGHT - y) / HEIGHT
        if away < far and all(math.hypot(x - b, y - c) > (size[1] + d) * .72 for a, b, c, d, e in things):
            things.append((dice.choice(kinds), x, y, dice.uniform(*size), dice.choice(colors)))
    return things


FLOORS = {
    "fish_bg_1": Floor(3, "ece4cc", "2cb8e4", .47,
                       scattered(5, 12, [stone, stone, weed], ["8fa39a", "7f968f", "a8a78c", "6faf7c"], (20, 52))
                       + [(starfish, 250, 470, 20, "ee9a6a"), (starfish, 905, 150, 16, "e88a8a"),
                          (shell, 760, 530, 17, "f7e3cf"),
                          (shell, 400, 120, 14, "f3d3c4")]),
    "fish_bg_2": Floor(11, "e2e0cc", "3aa6d0", .44,
                       scattered(21, 26, [coral, coral, brain, stone],
                                 ["ee8f8f", "f0b27a", "b99ad8", "e7d27c", "86b8a6"], (30, 66), .4)
                       + [(starfish, 520, 300, 15, "f0a46a")], ripple=44, relief=5, lean=-.4),
    "fish_bg_3": Floor(29, "d2dab8", "34a8b0", .44,
                       scattered(33, 34, [weed, weed, weed, stone], ["5fae6c", "7cc46f", "4c9a74", "8fa08a"],
                                 (28, 62), .36)
                       + [(shell, 640, 220, 15, "f2ead0"),
                          (starfish, 430, 420, 17, "e9c06a")], ripple=60, relief=8, lean=1.1),
    "fish_bg_4": Floor(41, "b4c0c8", "2a78b8", .5,
                       scattered(47, 20, [stone, brain, coral], ["7d8fa8", "6f86b4", "a58fc0", "6fa3b8"], (34, 74),
                                 .36), ripple=80, relief=9, lean=.2),
    "fish_bg_5": Floor(53, "6a5f74", "1d2146", .52,
                       scattered(59, 24, [stone, stone, brain, coral], ["5a4a68", "7a4a52", "4a4f78", "8a4a3a"],
                                 (36, 84), .38), ripple=52, relief=12, lean=.8),
}


def caustics(width, height, count, seed):
    """Light gathered by small waves: pictures that go on at every side and, in `count` steps, at the end."""
    dice = random.Random(seed)
    waves = []
    for i in range(40):
        across, along = dice.randint(-13, 13), dice.randint(-8, 8)
        length = math.hypot(across / width, along / height) * height
        if length > 2:
            waves.append((across, along, dice.choice((-1, 1)), dice.uniform(0, 6.28), 1 / length ** 1.5))
    fine = 3
    y, x = numpy.mgrid[0:height * fine, 0:width * fine] / fine
    for step in range(count):
        shift_x, shift_y = numpy.zeros_like(x), numpy.zeros_like(x)
        for across, along, pace, start, high in waves:
            swing = numpy.cos(2 * math.pi * (across * x / width + along * y / height + pace * step / count)
                              + start) * high
            shift_x += swing * across / width
            shift_y += swing * along / height
        reach = height ** 2 / 40  # the part of the picture stays the same
        hits, *_ = numpy.histogram2d(((y + shift_y * reach) % height).ravel(),
                                     ((x + shift_x * reach) % width).ravel(),
                                     (height, width), ((0, height), (0, width)))
        light = numpy.clip(hits / fine ** 2 - 0.8, 0, 4) / 4
        image = Image.fromarray((light ** 0.8 * 255).astype(numpy.uint8))
        yield Image.fromarray(numpy.asarray(image.filter(ImageFilter.GaussianBlur(0.7))))
