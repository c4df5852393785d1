"""The sea floor seen from above through clear water, paler and softer than any fish, and the light that moves on it."""
import math
import random

import cairo
import numpy
from PIL import Image, ImageFilter

from sea.pen import darker, lighter, mix, round_about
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


def places():
    """Of each pixel, in the room's measure."""
    y, x = numpy.mgrid[0:int(HEIGHT * FINE), 0:int(WIDTH * FINE)] / FINE
    return x, y


def inked(shade, color):
    color = numpy.array([int(color[i:i + 2], 16) for i in (0, 2, 4)])
    return numpy.clip(shade[..., None] * color, 0, 255)


def sand(floor):
    """Ripples and dunes, lit from the upper left."""
    x, y = places()
    height, width = x.shape
    bend, dunes, grain = (noise(width, height, floor.seed + i, rough) for i, rough in ((0, 2.2), (1, 2.0), (2, 0.35)))
    way = x * math.sin(floor.lean) + y * math.cos(floor.lean) + 26 * bend
    ripples = numpy.sin(way * 2 * math.pi / floor.ripple) * (0.6
                                                             + 0.4 * numpy.tanh(noise(width, height, floor.seed + 3,
                                                                                      2.0)))
    relief = ripples * floor.relief + dunes * 9
    light = -(numpy.gradient(relief, axis=1) + numpy.gradient(relief, axis=0)) * 0.05
    depth = numpy.hypot((x - WIDTH * 0.42) / WIDTH, (y - HEIGHT * 0.42) / HEIGHT)
    shade = 1 + light + 0.012 * grain + 0.03 * dunes - 0.34 * depth ** 1.7
    return inked(shade, floor.color)


def cracked(x, y, size, seed):
    """Rock in pieces about that large. Of each place: how far the next crack is, how the piece leans there, and its
    own tone from -1 to 1."""
    dice = numpy.random.default_rng(seed)
    nearest, second = numpy.full_like(x, 1e9), numpy.full_like(x, 1e9)
    lean, tone = numpy.zeros_like(x), numpy.zeros_like(x)
    for row in range(-1, int(HEIGHT / size) + 2):
        for column in range(-1, int(WIDTH / size) + 2):
            left, top = (numpy.array([column + row % 2 / 2, row]) + dice.uniform(-.1, 1.1, 2)) * size
            across, along, own = dice.uniform(-1, 1, 3)
            far = numpy.hypot(x - left, (y - top) * 1.2)
            is_nearest = far < nearest
            second = numpy.where(is_nearest, nearest, numpy.minimum(second, far))
            nearest = numpy.where(is_nearest, far, nearest)
            lean = numpy.where(is_nearest, (x - left) * across + (y - top) * along, lean)
            tone = numpy.where(is_nearest, own, tone)
    return second - nearest, lean, tone


def lit(relief, strength):
    """Light from the upper left."""
    return -(numpy.gradient(relief, axis=1) + numpy.gradient(relief, axis=0)) * strength


def slabs(floor):
    """Old rock; its cracks are worn in the middle, where the light falls."""
    x, y = places()
    height, width = x.shape
    bend, more, grain, clouds = (noise(width, height, floor.seed + i, rough)
                                 for i, rough in ((0, 1.9), (1, 1.9), (2, 1.15), (3, 1.9)))
    gap, lean, tone = cracked(x + 17 * bend, y + 17 * more, floor.ripple, floor.seed)
    depth = numpy.hypot((x - WIDTH * .48) / WIDTH, (y - HEIGHT * .46) / HEIGHT)
    worn = numpy.clip(.25 + 1.7 * depth, 0, 1)
    slope = numpy.clip(gap / 20, 0, 1)
    edge = slope * slope * (3 - 2 * slope)
    light = lit(edge * floor.relief * worn + lean * .045 + grain * 1.2 + clouds * 5, .15)
    return inked((1 - .3 * worn * (1 - edge) + light + .05 * tone + .05 * clouds) * (1.08 - .8 * depth ** 1.6),
                 floor.color)


def walled(ground, color, seed, thickness=.1):
    """Ground that lies open to the light from above, between two ledges of rock."""
    def draw(floor):
        x, y = places()
        height, width = x.shape
        bays, bend, more, grain = (noise(width, height, seed + i, rough)
                                   for i, rough in ((0, 1.8), (1, 1.6), (2, 1.6), (3, 1.1)))
        across, along = x / WIDTH * 2 - 1, y / HEIGHT * 2 - 1
        gap, lean, tone = cracked(x + 9 * bend, y + 9 * more, 74, seed)
        edge = numpy.clip(gap / 13, 0, 1) ** .6
        rock = .56 + .44 * edge + .1 * tone + lit(edge * 13 + lean * .16 + grain * 1.4, .13)
        rim = (abs(across) ** 3.4 + abs(along) ** 3.4) ** (1 / 3.4) - 1 + thickness + .06 * bays + .014 * more
        pool = numpy.exp(-((across + .08) ** 2 * 1.5 + (along + .1) ** 2 * 1.3))
        whole = ground(floor) * (.64 + .4 * pool)[..., None]
        for inside, bright, turned in (.085 + .025 * bend, .95, (97, 211)), (0, .74, (0, 0)):
            ledge = rim + inside
            whole *= (1 - .6 * numpy.exp(-numpy.clip(-ledge, 0, 1) / .06))[..., None]  # in its shadow
            lip = numpy.exp(-numpy.clip(ledge, 0, 1) / .014)
            light = numpy.roll(rock, turned, (0, 1)) * bright * (1 - 1.6 * numpy.clip(ledge, 0, .45)) + .3 * lip
            part = numpy.clip(ledge / .007, 0, 1)[..., None]
            whole = whole * (1 - part) + inked(light, color) * part
        return numpy.clip(whole, 0, 255)
    return draw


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


def bone(pen, x, y, size, color, dice):
    turn = dice.uniform(0, 3.1)
    reach = size * math.cos(turn), size * math.sin(turn)
    side = -reach[1] * .17, reach[0] * .17
    for ink, shift, more, alpha in ("06141c", 5, 3, .35), (darker(color, .55), 0, 3, 1), (color, 0, 0, 1):
        ends = [(x + way * reach[0] + shift, y + way * reach[1] + shift) for way in (-1, 1)]
        pen.line(ends, ink, size * .24 + more, alpha)
        for a, b in ends:
            for way in (-1, 1):
                pen.dot(a + way * side[0], b + way * side[1], size * .2 + more / 2, ink, alpha)


def ribs(pen, x, y, size, color, dice):
    """What is left of something large."""
    turn = dice.uniform(-.5, .5)

    def place(a, b):
        return (x + size * (a * math.cos(turn) - b * math.sin(turn)),
                y + size * (a * math.sin(turn) + b * math.cos(turn)))
    for ink, shift, more, alpha in ("06141c", 6, 3, .35), (darker(color, .55), 0, 3, 1), (color, 0, 0, 1):
        for i in range(6):
            along, reach = -.8 + i * .3, .55 * math.sin(.7 + i * .36)
            for side in (-1, 1):
                rib = [place(along, 0), place(along + .1, side * reach * .6), place(along + .3, side * reach)]
                pen.line([(a + shift, b + shift) for a, b in rib], ink, size * .07 + more, alpha)
        pen.line([(a + shift, b + shift) for a, b in (place(-1, 0), place(0, .03), place(1.1, 0))], ink,
                 size * .1 + more, alpha)


def hoard(pen, x, y, size, color, dice):
    """Old gold in a heap, too small and dull to be taken for coins that fly."""
    pen.ellipse(x + size * .1, y + size * .14, size * 1.12, size * .8)
    pen.paint_in("06141c", .35)
    pen.ellipse(x, y, size * .98, size * .7)
    pen.paint_in(darker(color, .55))
    pen.new_path()
    places = [(dice.uniform(0, 6.28), size * dice.uniform(0, 1) ** .55) for _ in range(int(size * 3.2))]
    for way, far in sorted(places, key=lambda place: -place[1]):
        a, b = x + far * math.cos(way), y + far * .7 * math.sin(way)
        pen.ellipse(a, b, 5.5, 5.5 * dice.uniform(.45, .95), dice.uniform(0, 180))
        pen.paint_in(mix(darker(color, .25), lighter(color, .5), dice.uniform(0, .4) + .6 * (1 - far / size)))
        pen.outline(darker(color, .65), 1.1, .8)
        pen.new_path()


def skull(pen, x, y, size, color, dice):
    """Of a dragon, with its horns; it looks down."""
    turn = dice.uniform(-.6, .6)
    half = [(.0, -.62), (.3, -.56), (.42, -.3), (.36, -.02), (.2, .2), (.24, .5), (.15, .78), (0, .84)]
    outline = half + [(-a, b) for a, b in half[-2:0:-1]]

    def place(a, b, shift=0):
        return (x + size * (a * math.cos(turn) - b * math.sin(turn)) + shift,
                y + size * (a * math.sin(turn) + b * math.cos(turn)) + shift)
    for ink, shift, more, alpha in ("06141c", 6, 3, .35), (darker(color, .6), 0, 3.5, 1), (color, 0, 0, 1):
        for side in (-1, 1):
            horn = [(side * .3, -.42), (side * .62, -.66), (side * .72, -1.02), (side * .56, -1.3)]
            for i, (start, end) in enumerate(zip(horn, horn[1:])):
                pen.line([place(*start, shift), place(*end, shift)], ink, size * (.2 - .055 * i) + more, alpha)
        pen.soft([place(a, b, shift) for a, b in outline])
        pen.paint_in(ink, alpha)
        if more:
            pen.outline(ink, more, alpha)
        pen.new_path()
    pen.line([place(0, -.5), place(.02, .1), place(0, .6)], lighter(color, .5), size * .09, .5)
    for side in (-1, 1):
        pen.soft([place(side * a, b) for a, b in ((.1, -.2), (.3, -.34), (.32, -.12), (.16, -.04))])
        pen.paint_in(darker(color, .8))
        pen.new_path()
        pen.dot(*place(side * .09, .62), size * .04, darker(color, .7))


def crystals(pen, x, y, size, color, dice):
    """They grow from the wall towards the light."""
    pen.glow(x, y, size * 1.6, color, .5)
    start = math.atan2(HEIGHT / 2 - y, WIDTH / 2 - x)
    for i, long, wide in (-2, .62, .13), (2, .5, .11), (-1, .8, .16), (1, 1.02, .17), (0, 1.3, .21):
        way = start + i * .36 + dice.uniform(-.12, .12)
        along = numpy.array([math.cos(way), math.sin(way)])
        side = numpy.array([-along[1], along[0]]) * size * wide
        foot = numpy.array([x, y]) + side * i * .9
        neck, tip = foot + along * size * long * .68, foot + along * size * long
        for edge, ink in (-side, lighter(color, .55)), (side, darker(color, .3)):
            pen.shape([foot, foot + edge, neck + edge, tip, neck])
            pen.paint_in(ink)
            pen.new_path()
        pen.shape([foot - side, neck - side, tip, neck + side, foot + side])
        pen.outline(darker(color, .6), 1.5, .85)
        pen.new_path()


class Floor:
    """`things` are (what, x, y, size, colour); most lie near the edges, where the sea stays clear for the fish."""

    def __init__(self, seed, color, water, veil, things, ripple=34, relief=7.0, lean=0.5, ground=sand):
        self.seed, self.color, self.water, self.veil, self.things = seed, color, water, veil, things
        self.ripple, self.relief, self.lean, self.ground = ripple, relief, lean, ground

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
        whole = Image.fromarray(self.ground(self).astype(numpy.uint8))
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
    # The dragon's nest, and the caves.
    "fish_bg_6": Floor(67, "cfa480", "3a7078", .2,
                       [(hoard, 1052, 268, 40, "eca022"), (skull, 1000, 262, 46, "c8b898"),
                        (hoard, 84, 236, 50, "eca022"), (bone, 132, 290, 22, "c8b898"),
                        (hoard, 1046, 452, 42, "eca022"), (bone, 986, 470, 24, "c8b898"),
                        (ribs, 96, 410, 50, "c8b898"), (hoard, 396, 40, 36, "eca022"),
                        (bone, 460, 50, 19, "c8b898"), (bone, 752, 44, 22, "c8b898"),
                        (hoard, 786, 606, 34, "eca022"), (bone, 372, 602, 22, "c8b898")],
                       ripple=105, relief=11, ground=walled(slabs, "7a5c50", 72, .07)),
    "fish_bg_7": Floor(83, "c4e4e0", "2a9ac8", .24,
                       [(crystals, 70, 250, 50, "58e0d0"), (crystals, 112, 308, 32, "a888f0"),
                        (crystals, 1066, 350, 54, "a888f0"), (crystals, 1030, 290, 30, "58e0d0"),
                        (crystals, 372, 36, 40, "a888f0"), (crystals, 424, 26, 24, "58e0d0"),
                        (crystals, 800, 606, 42, "58e0d0"), (crystals, 744, 616, 26, "a888f0")],
                       ripple=46, relief=6, lean=.9, ground=walled(sand, "94789c", 90, .08)),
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
