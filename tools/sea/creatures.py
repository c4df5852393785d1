"""What swims and is no plain fish. Each has draw(pen, beat, wild): beat from 0 to 1, wild is 1 when it dies."""
import math

from sea.pen import curve, darker, down, lighter, mix, round_about
from sea.side_fish import draw_eye

TURN = 2 * math.pi


class Jelly:
    """Upright; the bell closes and opens, the tentacles follow."""

    def __init__(self, size, color, glow="ffffff", arms=7):
        self.size, self.color, self.glow, self.arms = size, color, glow, arms

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.color, 0.45)
        squeeze = math.sin(TURN * beat)
        wide, high = size * (0.44 - 0.05 * squeeze), size * (0.36 + 0.05 * squeeze)
        top = -size * 0.42 - size * 0.03 * squeeze
        rim = top + high
        for i in range(self.arms):
            x = wide * 1.5 * (i / (self.arms - 1) - 0.5)
            reach = size * (0.5 + 0.16 * math.cos(i * 2.4))
            wave = lambda part, i=i: size * 0.05 * (1
                                                    + wild) * math.sin(TURN * (beat - part * 0.8) + i) * (0.3 + part)
            arm = [(x * (1 - 0.25 * part) + wave(part), rim - size * 0.03 + reach * part)
                   for part in (0, 0.2, 0.4, 0.6, 0.8, 1)]
            pen.line(arm, self.color if i % 2 else lighter(self.color, 0.4), size * (0.045 if i % 2 else 0.03), 0.75)
        bell = [(-wide, rim), (-wide * 0.97, top + high * 0.42), (-wide * 0.55, top + high * 0.06), (0, top),
                (wide * 0.55, top + high * 0.06), (wide * 0.97, top + high * 0.42), (wide, rim)]
        hem = [(wide * (1 - i / 4), rim + size * (0.045 if i % 2 else -0.03)) for i in range(1, 8)]
        pen.soft(bell + hem)
        pen.paint_in(down(top, rim, (0, lighter(self.color, 0.45), 0.95), (0.6, self.color, 0.85),
                          (1, darker(self.color, 0.12), 0.9)))
        pen.outline(edge, 1.1 + size / 200, 0.9)
        pen.save()
        pen.clip()
        pen.glow(0, rim - high * 0.2, wide * 0.75, self.glow, 0.55)
        for i in (-2, -1, 0, 1, 2):
            pen.line([(i * wide * 0.1, top), (i * wide * 0.33, top + high * 0.5), (i * wide * 0.42, rim)], "ffffff",
                     size * 0.012, 0.4)
        pen.ellipse(-wide * 0.42, top + high * 0.35, wide * 0.2, high * 0.13, -32)
        pen.paint_in("ffffff", 0.55)
        pen.restore()
        for side in (-1, 1):
            draw_eye(pen, side * wide * 0.3 - wide * 0.08, rim - high * 0.3, size * 0.045, edge, wild)


class Turtle:
    """From above, looking left."""

    def __init__(self, size, shell, skin, rim="e8d79a"):
        self.size, self.shell, self.skin, self.rim = size, shell, skin, rim

    def flipper(self, pen, x, y, angle, length, width):
        edge = darker(self.skin, 0.55)
        pen.save()
        pen.translate(x, y)
        pen.rotate(math.radians(angle))
        pen.soft([(0, -width * 0.4), (length * 0.5, -width * 0.55), (length, -width * 0.05),
                  (length * 0.6, width * 0.45),
                  (0, width * 0.45)])
        pen.paint_in(down(-width, width, (0, lighter(self.skin, 0.2)), (1, darker(self.skin, 0.15))))
        pen.outline(edge, 1.2)
        for part in (0.3, 0.5, 0.7):
            pen.dot(length * part, -width * 0.1, width * 0.13, edge, 0.3)
        pen.restore()

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.shell, 0.6)
        sweep = math.sin(TURN * beat) * (1 + 0.4 * wild)
        for side in (-1, 1):
            self.flipper(pen, -size * 0.2, side * size * 0.2, side * (62 + 24 * sweep), size * 0.4, size * 0.16)
            self.flipper(pen, size * 0.22, side * size * 0.16, side * (38 - 16 * sweep), size * 0.22, size * 0.12)
        pen.shape([(size * 0.3, -size * 0.04), (size * 0.42, 0), (size * 0.3, size * 0.04)])
        pen.paint_in(self.skin)
        pen.outline(edge, 1.2)
        head = -size * (0.42 + 0.012 * sweep)
        pen.soft([(-size * 0.26, -size * 0.07), (head, -size * 0.09), (head - size * 0.1, 0), (head, size * 0.09),
                  (-size * 0.26, size * 0.07)])
        pen.paint_in(down(-size * 0.1, size * 0.1, (0, lighter(self.skin, 0.3)), (1, self.skin)))
        pen.outline(edge, 1.2)
        for side in (-1, 1):
            draw_eye(pen, head - size * 0.015, side * size * 0.058, size * 0.022, edge, wild)
        pen.ellipse(0, 0, size * 0.335, size * 0.265)
        pen.paint_in(self.rim)
        pen.outline(edge, 1.5)
        pen.ellipse(0, 0, size * 0.3, size * 0.23)
        pen.paint_in(round_about(-size * 0.08, -size * 0.09, size * 0.42, (0, lighter(self.shell, 0.4)),
                                 (0.6, self.shell), (1, darker(self.shell, 0.35))))
        pen.save()
        pen.clip()
        cell = size * 0.115
        for row in range(-2, 3):
            for column in range(-3, 4):
                x, y = (column + row % 2 / 2) * cell * 1.75, row * cell * 1.5
                pen.shape([(x + cell * math.sin(math.radians(60 * i)), y + cell * math.cos(math.radians(60 * i)))
                           for i in range(6)])
                pen.outline(edge, 1.6, 0.6)
                pen.new_path()
        pen.ellipse(-size * 0.1, -size * 0.12, size * 0.13, size * 0.05, -24)
        pen.paint_in("ffffff", 0.3)
        pen.restore()


class Ray:
    """From above, looking left; the wings carry a wave."""

    def __init__(self, size, back, light, spots=True):
        self.size, self.back, self.light, self.spots = size, back, light, spots

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.back, 0.5)
        lift = math.sin(TURN * beat)
        span = size * (0.47 - 0.07 * lift * (1 + 0.5 * wild))
        tail = [(size * (0.2 + 0.08 * i), size * 0.025 * i * 0.4 * math.sin(TURN * beat - i * 0.7)) for i in range(8)]
        pen.line(tail, edge, size * 0.03)
        pen.line(tail, self.back, size * 0.018)
        wing = [(-0.36, 0.06), (-0.24, 0.2), (-0.02, 0.62), (0.06 + 0.05 * lift, 1.0), (0.12, 0.62), (0.22, 0.22),
                (0.28, 0.05)]
        right = [(size * x, span * y) for x, y in wing]
        outline = [(x, -y) for x, y in right] + right[::-1]
        pen.soft(outline)
        pen.paint_in(down(-span, span, (0, mix(self.back, self.light, 0.5)), (0.3, self.back),
                          (0.5, lighter(self.back, 0.2)),
                          (0.7, self.back), (1, mix(self.back, self.light, 0.5))))
        pen.outline(edge, 1.6)
        pen.save()
        pen.clip()
        for side in (-1, 1):
            pen.soft([(-size * 0.3, side * span * 0.12), (0, side * span * 0.62), (size * 0.1, side * span * 0.98),
                      (size * 0.06, side * span * 0.5)])
            pen.paint_in("ffffff", 0.16)
            if self.spots:
                for i, (x, y) in enumerate(((-.16, .2), (-.05, .3), (.05, .2), (.0, .46), (.1, .36), (.07, .6),
                                            (.15, .15))):
                    pen.dot(size * x, side * span * y, size * (0.013 + i % 3 * 0.006), self.light, 0.8)
        pen.restore()
        pen.new_path()
        for side in (-1, 1):
            pen.soft([(-size * 0.33, side * size * 0.03), (-size * 0.44, side * size * 0.05),
                      (-size * 0.43, side * size * 0.09),
                      (-size * 0.3, side * size * 0.1)])
            pen.paint_in(self.back)
            pen.outline(edge, 1.3)
            draw_eye(pen, -size * 0.27, side * size * 0.095, size * 0.02, edge, wild)


class Nautilus:
    """Looking left; its shell is a wheel that turns. As many colours as divide a turn."""

    def __init__(self, size, skin, colors, rounds=3):
        self.size, self.skin, self.colors, self.rounds = size, skin, colors, rounds

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.skin, 0.6)
        bob = size * 0.02 * math.sin(TURN * beat)
        for i in range(7):
            reach = size * (0.3 + 0.05 * math.sin(i * 2.1))
            arm = [(-size * 0.26 - reach * part, size * (0.06 + 0.045 * (i - 3) * (0.6 + part)) + bob
                    + size * 0.045 * (1 + wild) * part * math.sin(TURN * (beat - part * 0.7) + i))
                   for part in (0, 0.25, 0.5, 0.75, 1)]
            for color, width in ((edge, 0.052), (lighter(self.skin, 0.15 * (i % 2)), 0.034)):
                pen.line(arm, color, size * width)
        pen.soft([(size * x, size * y + bob) for x, y in (
            (0.05, -0.3), (-0.16, -0.29), (-0.32, -0.18), (-0.38, 0), (-0.3, 0.2), (0, 0.26))])
        pen.paint_in(down(-size * 0.3, size * 0.26, (0, lighter(self.skin, 0.4)), (0.5, self.skin),
                          (1, darker(self.skin, 0.2))))
        pen.outline(edge, 1.7)
        draw_eye(pen, -size * 0.25, -size * 0.07 + bob, size * 0.056, edge, wild)
        pen.save()
        pen.translate(size * 0.15, -size * 0.04 + bob)
        self.wheel(pen, size * 0.3, beat, edge)
        pen.restore()

    def wheel(self, pen, radius, beat, edge):
        pen.dot(0, 0, radius * 1.06, edge)
        pen.dot(0, 0, radius * 1.02, down(-radius, radius, (0, "fff0a8"), (0.5, "f0b030"), (1, "a8620c")))
        pen.save()
        pen.rotate(TURN * beat / self.rounds)
        count = len(self.colors) * self.rounds
        for i in range(count):
            pen.new_path()
            pen.move_to(0, 0)
            pen.arc(0, 0, radius * 0.88, TURN * i / count, TURN * (i + 1) / count)
            pen.close_path()
            pen.paint_in(self.colors[i % len(self.colors)])
            pen.outline(edge, 1.3)
        pen.restore()
        pen.new_path()
        pen.dot(0, 0, radius * 0.26, edge)
        pen.dot(0, 0, radius * 0.21, round_about(-radius * 0.06, -radius * 0.08, radius * 0.3, (0, "fffbe0"),
                                                 (1, "f0b030")))
        pen.ellipse(-radius * 0.32, -radius * 0.52, radius * 0.42, radius * 0.17, -32)
        pen.paint_in("ffffff", 0.35)
        pen.new_path()


class Crab:
    """From the front, walking sideways."""

    def __init__(self, size, color, extra=None):
        self.size, self.color, self.extra = size, color, extra

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.color, 0.55)
        step = math.sin(TURN * beat)
        for side in (-1, 1):
            for i in range(3):
                lift = math.sin(TURN * beat + i * 2 + side)
                knee = (side * size * (0.36 + 0.03 * i), size * (-0.02 + 0.1 * i) - size * 0.03 * lift)
                foot = (side * size * (0.4 + 0.02 * i), size * (0.16 + 0.09 * i) + size * 0.02 * lift)
                for color, width in ((edge, 0.065), (self.color, 0.04)):
                    pen.line([(side * size * 0.18, size * 0.06 * i), knee, foot], color, size * width)
            claw = (side * size * 0.38, -size * (0.24 + 0.03 * step * side))
            for color, width in ((edge, 0.085), (self.color, 0.058)):
                pen.line([(side * size * 0.2, -size * 0.02), (side * size * 0.36, -size * 0.06), claw], color,
                         size * width)
            self.claw(pen, *claw, side, 0.2 + 0.3 * abs(step) + 0.3 * wild, edge)
        pen.soft([(-size * 0.3, -size * 0.02), (-size * 0.2, -size * 0.15), (0, -size * 0.18),
                  (size * 0.2, -size * 0.15),
                  (size * 0.3, -size * 0.02), (size * 0.2, size * 0.16), (0, size * 0.2), (-size * 0.2, size * 0.16)])
        pen.paint_in(down(-size * 0.2, size * 0.2, (0, lighter(self.color, 0.4)), (0.45, self.color),
                          (1, darker(self.color, 0.25))))
        pen.outline(edge, 1.6)
        pen.ellipse(-size * 0.09, -size * 0.1, size * 0.1, size * 0.03, -10)
        pen.paint_in("ffffff", 0.4)
        pen.line([(-size * 0.07, size * 0.09), (0, size * 0.115), (size * 0.07, size * 0.09)], edge, 1.6)
        for side in (-1, 1):
            pen.line([(side * size * 0.07, -size * 0.13), (side * size * 0.085, -size * 0.22)], edge, size * 0.03)
            draw_eye(pen, side * size * 0.085, -size * 0.24, size * 0.042, edge, wild)
        if self.extra:
            self.extra(pen, size)

    def claw(self, pen, x, y, side, gape, edge):
        size = self.size * 0.15
        for part in (-1, 1):
            pen.save()
            pen.translate(x, y)
            pen.rotate(part * gape - side * 0.3)
            pen.soft([(part * size * 0.05, size * 0.2), (part * size * 0.62, -size * 0.2),
                      (part * size * 0.28, -size * 1.05),
                      (part * size * 0.1, -size * 0.45)])
            pen.paint_in(down(-size, size * 0.3, (0, lighter(self.color, 0.25)), (1, self.color)))
            pen.outline(edge, 1.4)
            pen.restore()


class Octopus:
    """Upright; eight arms curl."""

    def __init__(self, size, color):
        self.size, self.color = size, color

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.color, 0.5)
        pulse = math.sin(TURN * beat)
        for i in (0, 7, 1, 6, 2, 5, 3, 4):
            spread = (i - 3.5) / 3.5
            arm = []
            for step in range(7):
                part = step / 6
                curl = math.sin(TURN * (beat - part * 0.7) + i * 1.3) * size * 0.05 * (1 + wild)
                arm.append((spread * size * (0.1 + (0.34 + 0.05 * pulse) * part) + curl * part,
                            size * (0.02 + 0.42 * part * (1 - 0.28 * abs(spread) * part))))
            for color, width in ((edge, 0.088), (self.color, 0.062)):
                for start in range(5):
                    pen.line(arm[start:start + 3], color, size * width * (1 - start * 0.13))
            for x, y in arm[1:5]:
                pen.dot(x, y, size * 0.012, lighter(self.color, 0.6), 0.9)
        high = 1 + 0.05 * pulse
        pen.soft([(-size * 0.16, size * 0.08), (-size * 0.25, -size * 0.14 * high),
                  (-size * 0.17, -size * 0.38 * high),
                  (0, -size * 0.46 * high), (size * 0.17, -size * 0.38 * high), (size * 0.25, -size * 0.14 * high),
                  (size * 0.16, size * 0.08)])
        pen.paint_in(round_about(-size * 0.08, -size * 0.28, size * 0.5, (0, lighter(self.color, 0.45)),
                                 (0.5, self.color),
                                 (1, darker(self.color, 0.3))))
        pen.outline(edge, 1.6)
        for x, y, spot in ((0.1, -0.35, 0.03), (0.15, -0.26, 0.02), (0.02, -0.39, 0.022), (-0.15, -0.2, 0.018)):
            pen.dot(size * x, size * y * high, size * spot, darker(self.color, 0.25), 0.5)
        for side in (-1, 1):
            draw_eye(pen, side * size * 0.095, -size * 0.06, size * 0.058, edge, wild)
        pen.line([(-size * 0.04, size * 0.04), (0, size * 0.055), (size * 0.04, size * 0.04)], edge, 1.5)


class Seahorse:
    """Upright, its back fin hums."""

    def __init__(self, size, color):
        self.size, self.color = size, color

    def draw(self, pen, beat, wild=0):
        size, edge = self.size, darker(self.color, 0.5)
        bob = math.sin(TURN * beat) * 0.02 * (1 + wild)
        spine = [(-0.04, -0.3), (0.04, -0.22), (0.07, -0.1), (0.04, 0.03), (0.02, 0.15), (0.03, 0.27), (-0.02, 0.38),
                 (-0.11, 0.4), (-0.14, 0.33), (-0.09, 0.3)]
        spine = [(size * (x + bob * i / 5), size * y) for i, (x, y) in enumerate(spine)]
        widths = [0.13, 0.15, 0.19, 0.19, 0.13, 0.085, 0.06, 0.045, 0.035, 0.025]
        fin = math.sin(TURN * beat * 3) * 0.03
        pen.soft([(size * 0.12, -size * 0.12), (size * (0.25 + fin), -size * 0.1), (size * (0.24 - fin), size * 0.04),
                  (size * 0.1, size * 0.05)])
        pen.paint_in(lighter(self.color, 0.5), 0.85)
        pen.outline(edge, 1.1)
        for grown, color in ((0.022, edge), (0, self.color)):
            for i in range(len(spine) - 1):
                pen.line(spine[i:i + 2], color, size * (widths[i] + grown))
        for i in range(1, 7):
            x, y = spine[i]
            pen.line([(x - size * widths[i] * 0.4, y), (x, y + size * 0.012), (x + size * widths[i] * 0.4, y)],
                     lighter(self.color, 0.5), size * 0.012, 0.8)
        head = [(-0.27, -0.29), (-0.15, -0.345), (-0.09, -0.42), (0.02, -0.42), (0.07, -0.33), (0.01, -0.25),
                (-0.12, -0.28),
                (-0.27, -0.255)]
        pen.soft([(size * x, size * y) for x, y in head])
        pen.paint_in(down(-size * 0.42, -size * 0.25, (0, lighter(self.color, 0.3)), (1, self.color)))
        pen.outline(edge, 1.3)
        for i in range(3):
            x = size * (-0.05 + i * 0.05)
            pen.line([(x, -size * 0.42), (x + size * 0.02, -size * 0.475)], edge, size * 0.02)
        draw_eye(pen, -size * 0.055, -size * 0.345, size * 0.03, edge, wild)


class Serpent:
    """A long body that winds, with a crest; `head` draws what looks left at its front."""

    def __init__(self, length, width, colors, **more):
        self.length, self.width = length, width
        self.back, self.belly, self.crest = colors
        self.wave = more.get("wave", 0.075)
        self.winds = more.get("winds", 1.25)
        self.shape = curve(more.get("shape", [(0, 0.8), (0.12, 1), (0.6, 0.75), (1, 0.12)]))
        self.head = more.get("head")
        self.legs = more.get("legs", ())
        self.spots = more.get("spots")

    def spine(self, t):
        return ((t - 0.5) * self.length, self.length * self.wave * (0.25 + 0.75 * t)
                * math.sin(TURN * (self.beat - self.winds * t)) * (1 + 0.3 * self.wild))

    def at(self, t, v=0.0):
        (x, y), (ahead, beside) = self.spine(t), self.spine(t + 0.01)
        long = math.hypot(ahead - x, beside - y)
        reach = v * self.width / 2 * self.shape(t)
        return x - (beside - y) / long * reach, y + (ahead - x) / long * reach

    def draw(self, pen, beat, wild=0):
        self.beat, self.wild = beat, wild
        edge = darker(self.back, 0.55)
        steps = [i / 40 for i in range(41)]
        for t, size in self.legs:
            for side in (0.8, 1.1):
                x, y = self.at(t + side * 0.04, 0.8)
                swing = size * 0.3 * math.sin(TURN * beat + t * 9 + side * 3)
                for color, width in ((edge, 0.34), (self.back, 0.22)):
                    pen.line([(x, y), (x + swing, y + size * 0.5), (x - size * 0.3 + swing, y + size)], color,
                             size * width)
                for toe in (-0.5, -0.2, 0.1):
                    pen.line([(x - size * 0.3 + swing, y + size), (x + size * toe + swing, y + size * 1.2)],
                             self.belly, size * 0.1)
        if self.crest:
            for t in steps[2:-1]:
                (x, y), tip = self.at(t, -0.8), self.at(t + 0.035, -1.75 - 0.25 * math.sin(TURN * (beat + t * 3)))
                pen.shape([(x, y), tip, self.at(t + 0.03, -0.8)])
                pen.paint_in(self.crest)
                pen.outline(edge, 0.9)
        outline = [self.at(t, -1) for t in steps] + [self.at(t, 1) for t in reversed(steps)]
        pen.soft(outline)
        pen.paint_in(self.back)
        pen.save()
        pen.clip()
        for start, end, color, alpha in ((0.25, 1.2, self.belly, 1), (-0.7, -0.3, "ffffff", 0.25),
                                         (0.75, 1.2, edge, 0.15)):
            pen.soft([self.at(t, start) for t in steps] + [self.at(t, end) for t in reversed(steps)])
            pen.paint_in(color, alpha)
        for i in range(1, 34):
            t = i / 35
            pen.line([self.at(t, 0.3), self.at(t + 0.008, 0.7), self.at(t, 1)], edge, 0.8, 0.35)
            if self.spots and i % 3 == 0:
                pen.dot(*self.at(t, -0.3), self.width * 0.12 * self.shape(t), self.spots)
        pen.restore()
        pen.soft(outline)
        pen.outline(edge, 1 + self.width / 40)
        pen.new_path()
        if self.head:
            pen.save()
            pen.translate(*self.at(0.01))
            self.head(pen, self.width, edge, beat, wild)
            pen.restore()


class Queen(Serpent):
    """A serpent that stands upright and holds a staff. Her lightning begins at its tip, in every picture."""

    TIP = -40, -113
    SPINE = ((0, -64), (34, -42), (68, -10), (66, 32), (26, 62), (-12, 102), (18, 148), (84, 154), (146, 122),
             (190, 70), (222, 12))  # from before the head to behind the tail

    def spine(self, t):
        i = min(int(t * 8), 7)
        part, points = t * 8 - i, self.SPINE[i:i + 4]
        weights = ((-part + 2 * part ** 2 - part ** 3) / 2, 1 + (3 * part ** 3 - 5 * part ** 2) / 2,
                   (part + 4 * part ** 2 - 3 * part ** 3) / 2, (part ** 3 - part ** 2) / 2)
        x, y = (sum(weight * point[n] for weight, point in zip(weights, points)) for n in (0, 1))
        sway = math.sin(TURN * (self.beat - t)) * (1 + 0.5 * self.wild)
        return x + 3 * sway, y + 24 * t ** 3 * sway

    def draw(self, pen, beat, wild=0):
        self.beat, self.wild = beat, wild
        edge = darker(self.back, 0.55)
        shoulder, hand = self.at(0.26, 0.3), (-55, 22)
        super().draw(pen, beat, wild)
        self.crown(pen, edge)
        self.staff(pen, edge, 0.75 + 0.25 * math.sin(TURN * beat) + wild)
        self.arm(pen, [shoulder, ((shoulder[0] + hand[0]) / 2, 44), hand], edge)
        for i in range(3):
            pen.line([(hand[0] - 9, hand[1] - 6 + 6 * i), (hand[0] + 6, hand[1] - 5 + 6 * i)], edge, 7.5)
            pen.line([(hand[0] - 9, hand[1] - 6 + 6 * i), (hand[0] + 6, hand[1] - 5 + 6 * i)], self.belly, 4.5)

    def arm(self, pen, joints, edge):
        for color, width in ((edge, 20), (lighter(self.back, 0.12), 15)):
            pen.line(joints, color, width)

    def crown(self, pen, edge):
        x, y = self.at(0.01)
        pen.save()
        pen.translate(x - 4, y - 31)
        pen.rotate(0.12)
        pen.shape([(-17, 4), (-21, -17), (-9, -7), (0, -24), (9, -7), (21, -17), (17, 4)])
        pen.paint_in(down(-24, 4, (0, "fff0a0"), (1, "f0a01e")))
        pen.outline(edge, 2)
        pen.dot(0, -4, 3.6, "e23b6e")
        pen.restore()

    def staff(self, pen, edge, light):
        x, y = self.TIP
        foot = (x - 24, 118)
        for color, width in ((edge, 9), ("e0a030", 5.5), ("fff0b0", 1.6)):
            pen.line([(x, y + 14), foot], color, width)
        for side in (-1, 1):
            pen.soft([(x, y + 20), (x + side * 15, y + 8), (x + side * 13, y - 12), (x + side * 8, y + 4)])
            pen.paint_in("ffc83a")
            pen.outline(edge, 1.8)
        pen.new_path()
        pen.glow(x, y, 34, "ffe86a", min(light, 1) * 0.9)
        pen.dot(x, y, 11, edge)
        pen.dot(x, y, 9.2, round_about(x - 3, y - 3, 13, (0, "ffffff"), (0.45, "fff08a"), (1, "ffa81e")))


def dragon_head(color, horn, mane):
    def draw(pen, width, edge, beat, wild):
        size = width * 0.95
        for i in range(6):
            sway = math.sin(TURN * beat + i) * 0.08
            y = (i - 2.2) * 0.26
            pen.shape([(size * 0.2, size * (y - 0.16)), (size * (1.25 - 0.08 * abs(i - 2)), size * (y * 1.3 + sway)),
                       (size * 0.2, size * (y + 0.2))])
            pen.paint_in(mane)
            pen.outline(edge, 1.1)
        for lift in (0, 0.16):
            pen.line([(size * 0.1, -size * 0.5), (size * 0.5, -size * (0.95 + lift)),
                      (size * 1.05, -size * (1.05 + lift))], edge, size * 0.17)
            pen.line([(size * 0.1, -size * 0.5), (size * 0.5, -size * (0.95 + lift)),
                      (size * 1.05, -size * (1.05 + lift))], horn, size * 0.1)
        gape = 0.12 + 0.05 * math.sin(TURN * beat) + 0.15 * wild
        pen.soft([(size * 0.25, size * 0.1), (-size * 0.95, size * (0.18 + gape)),
                  (-size * 0.85, size * (0.36 + gape)), (size * 0.2, size * 0.58)])
        pen.paint_in(darker(color, 0.15))
        pen.outline(edge, 1.5)
        for i in range(4):
            x = -size * (0.85 - 0.2 * i)
            pen.shape([(x, size * 0.12), (x + size * 0.07, size * (0.28 + gape * 0.4)),
                       (x + size * 0.14, size * 0.12)])
            pen.paint_in("ffffff")
        pen.soft([(size * 0.42, size * 0.3), (size * 0.5, -size * 0.35), (0, -size * 0.6),
                  (-size * 0.45, -size * 0.38), (-size * 0.82, -size * 0.34),
                  (-size * 1.08, -size * 0.1), (-size * 0.95, size * 0.14), (-size * 0.3, size * 0.16)])
        pen.paint_in(down(-size * 0.6, size * 0.3, (0, lighter(color, 0.35)), (1, color)))
        pen.outline(edge, 1.6)
        pen.dot(-size * 0.92, -size * 0.12, size * 0.05, edge)
        sway = size * 0.12 * math.sin(TURN * beat)
        for side in (-1, 1):
            pen.line([(-size * 0.95, size * 0.03), (-size * 1.3, size * 0.2 * side + sway),
                      (-size * 1.1, size * 0.62 * side + sway)], horn, size * 0.05)
        draw_eye(pen, -size * 0.22, -size * 0.2, size * 0.15, edge, wild)
        pen.line([(-size * 0.45, -size * 0.46), (-size * 0.05, -size * 0.34)], edge, size * 0.1)
    return draw


def eel_head(color):
    def draw(pen, width, edge, beat, wild):
        size = width * 0.62
        gape = 0.2 + 0.1 * math.sin(TURN * beat) + 0.2 * wild
        pen.soft([(size * 0.6, size * 0.2), (-size * 1.0, size * (0.2 + gape)), (-size * 0.8, size * (0.45 + gape)),
                  (size * 0.5, size * 0.78)])
        pen.paint_in(darker(color, 0.1))
        pen.outline(edge, 1.2)
        pen.soft([(size * 0.75, size * 0.45), (size * 0.6, -size * 0.7), (-size * 0.3, -size * 0.62),
                  (-size * 1.15, -size * 0.2), (-size * 1.1, size * 0.1),
                  (-size * 0.1, size * 0.22)])
        pen.paint_in(down(-size * 0.7, size * 0.4, (0, lighter(color, 0.3)), (1, color)))
        pen.outline(edge, 1.3)
        draw_eye(pen, -size * 0.35, -size * 0.22, size * 0.17, edge, wild)
    return draw
