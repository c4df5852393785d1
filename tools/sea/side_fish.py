"""A fish seen from the side, looking left: half-heights along a spine that a wave runs down."""
import math

from sea.pen import curve, darker, down, lighter, mix


class SideFish:
    """Lengths are parts of the body's length, which reaches from the nose (t = 0) to the root of the tail (1)."""

    def __init__(self, length, up, low, colors, tail, **more):
        self.length = length
        self.up, self.low = curve(up), curve(low)
        self.back, self.side, self.belly = colors
        self.tail = tail  # length, spread, notch
        self.swing = more.get("swing", 0.035)
        self.fins = more.get("fins", [])  # along the edge: start, end, height, lean, v (−1 back, 1 belly)
        self.fin_color = more.get("fin", mix(self.side, self.back, 0.4))
        self.breast = more.get("breast", (0.34, 0.35, 0.17))  # t, v, length
        self.eye = more.get("eye", (0.12, -0.25, 0.035))
        self.mouth = more.get("mouth", 0.05)
        self.marks = more.get("marks")  # draws on the body, which clips it
        self.front = more.get("front")  # draws above everything
        self.behind = more.get("behind")
        self.scales = more.get("scales", 0)
        self.edge = darker(self.back, 0.55)
        self.beat, self.wild = 0, 0

    def at(self, t, v=0.0):
        """The place of a point of the body: v from −1 on the back to 1 on the belly."""
        way = 2 * math.pi * self.beat - 3.4 * t
        swing = self.swing * (1 + 1.3 * self.wild)
        lift = swing * (0.15 + t * t) * math.sin(way)
        height = self.up(t) if v < 0 else self.low(t)
        x = t - 0.5 - 0.03 * t * t * (1 - math.cos(2 * way)) / 2
        return x * self.length, (v * height + lift) * self.length

    def along(self, start, end, v, steps=12):
        return [self.at(start + (end - start) * i / steps, v) for i in range(steps + 1)]

    def draw(self, pen, beat, wild=0):
        self.beat, self.wild = beat, wild
        if self.behind:
            self.behind(self, pen)
        self.draw_tail(pen)
        for fin in self.fins:
            self.draw_fin(pen, *fin)
        self.draw_body(pen)
        self.draw_breast_fin(pen)
        self.draw_face(pen)
        if self.front:
            self.front(self, pen)

    def fin_ink(self, top, bottom):
        return down(top, bottom, (0, lighter(self.fin_color, 0.15)), (1, darker(self.fin_color, 0.15)))

    def draw_tail(self, pen):
        size, spread, notch = self.tail
        way = 2 * math.pi * self.beat - 4.2
        turn = math.cos(way)  # it narrows as it turns away
        wide = self.length * size * (0.68 + 0.32 * turn * turn)
        root, top, low = self.at(0.99), self.at(0.97, -1), self.at(0.97, 1)
        lift = self.length * self.swing * (0.9 + self.wild) * math.sin(way)
        reach = self.length * spread
        tips = [(root[0] + wide, root[1] - reach + lift), (root[0] + wide, root[1] + reach + lift)]
        middle = (root[0] + wide * (1 - notch), root[1] + lift * 0.8)
        pen.new_path()
        pen.move_to(*top)
        pen.curve_to(top[0] + wide * 0.35, top[1], tips[0][0] - wide * 0.4, tips[0][1] + reach * 0.15, *tips[0])
        pen.curve_to(tips[0][0] - wide * 0.05, tips[0][1] + reach * 0.5, middle[0], middle[1] - reach * 0.4, *middle)
        pen.curve_to(middle[0], middle[1] + reach * 0.4, tips[1][0] - wide * 0.05, tips[1][1] - reach * 0.5, *tips[1])
        pen.curve_to(tips[1][0] - wide * 0.4, tips[1][1] - reach * 0.15, low[0] + wide * 0.35, low[1], *low)
        pen.close_path()
        pen.paint_in(self.fin_ink(tips[0][1], tips[1][1]))
        pen.outline(self.edge, self.ink_width())
        for i in range(-3, 4):
            end = (root[0] + wide * (0.86 - notch * (1 - abs(i) / 4)), root[1] + lift * 0.9 + reach * i / 4.2)
            pen.line([root, end], self.edge, self.ink_width() * 0.6, 0.35)

    def draw_fin(self, pen, start, end, height, lean, v):
        base = self.along(start, end, v * 0.9)
        sway = 0.03 * math.sin(2 * math.pi * self.beat - 3 * start)
        rim = []
        for i, (x, y) in enumerate(base):
            part = i / (len(base) - 1)
            rise = height * math.sin(math.pi * min(0.14 + 0.86 * part, 0.999) ** 0.75) ** 0.75
            rim.append((x + (lean + sway) * rise / max(height, 0.01) * self.length, y + v * rise * self.length))
        pen.soft(base + rim[::-1])
        ys = [y for x, y in rim]
        pen.paint_in(self.fin_ink(min(ys), max(ys)))
        pen.outline(self.edge, self.ink_width())
        for i in range(2, len(base) - 1, 2):
            pen.line([base[i], rim[i]], self.edge, self.ink_width() * 0.6, 0.35)

    def draw_body(self, pen):
        outline = self.along(0, 1, -1, 28) + self.along(0, 1, 1, 28)[::-1]
        ys = [y for x, y in outline]
        top, bottom = min(ys), max(ys)
        pen.soft(outline)
        pen.paint_in(down(top, bottom, (0, darker(self.back, 0.12)), (0.22, self.back), (0.52, self.side),
                          (0.8, self.belly), (1, darker(self.belly, 0.18))))
        pen.save()
        pen.clip()
        if self.scales:
            self.draw_scales(pen)
        if self.marks:
            self.marks(self, pen)
        gloss = self.along(0.1, 0.82, -0.55) + self.along(0.1, 0.82, -0.3)[::-1]
        pen.soft(gloss)
        pen.paint_in("ffffff", 0.22)
        shade = self.along(0, 1, 0.72) + self.along(0, 1, 1.3)[::-1]
        pen.soft(shade)
        pen.paint_in(self.back, 0.16)
        pen.restore()
        pen.soft(outline)
        pen.outline(self.edge, self.ink_width() * 1.25)
        pen.new_path()

    def draw_scales(self, pen):
        step = self.scales
        for row in range(-5, 6):
            for column in range(int(0.58 / step)):
                t = 0.3 + (column + row % 2 / 2) * step
                x, y = self.at(t, row / 6)
                radius = step * self.length * 0.55
                pen.new_path()
                pen.arc(x, y, radius, -1.2, 1.2)
                pen.outline(self.edge, self.ink_width() * 0.6, 0.16)

    def draw_breast_fin(self, pen):
        t, v, size = self.breast
        if not size:
            return
        x, y = self.at(t, v)
        size *= self.length
        pen.save()
        pen.translate(x, y)
        pen.rotate(math.radians(28 + 24 * math.sin(2 * math.pi * self.beat * (1 + self.wild)) + 14 * self.wild))
        leaf = [(0, -size * 0.16), (size * 0.55, -size * 0.34), (size, -size * 0.05), (size * 0.75, size * 0.22),
                (0, size * 0.16)]
        pen.soft(leaf)
        pen.paint_in(self.fin_ink(-size * 0.3, size * 0.3))
        pen.outline(self.edge, self.ink_width() * 0.9)
        for end in (-0.16, 0, 0.14):
            pen.line([(size * 0.1, 0), (size * 0.8, size * end)], self.edge, self.ink_width() * 0.5, 0.35)
        pen.restore()

    def draw_face(self, pen):
        t, v, size = self.eye
        x, y = self.at(t, v)
        size *= self.length
        gill = [self.at(t + size / self.length * 1.9 + 0.05 + 0.025 * math.cos(i), i * 0.5) for i in (-1, 0, 1)]
        pen.line(gill, self.edge, self.ink_width(), 0.45)
        if self.mouth:
            gape = self.wild * 0.03
            lip = [self.at(0.004, 0.25), self.at(self.mouth * 0.6, 0.3 + gape * 8), self.at(self.mouth, 0.24)]
            pen.line(lip, self.edge, self.ink_width() * 1.1, 0.8)
        draw_eye(pen, x, y, size, self.edge, self.wild)

    def ink_width(self):
        return 0.7 + self.length / 260


def draw_eye(pen, x, y, size, edge, wild=0):
    pen.dot(x, y, size * 1.12, edge)
    pen.dot(x, y, size * 0.95, "ffffff")
    if wild >= 1:
        for side in (-1, 1):
            pen.line([(x - size * 0.5, y - side * size * 0.5), (x + size * 0.5, y + side * size * 0.5)],
                     "22262e", size * 0.34)
        return
    pen.dot(x - size * 0.16, y, size * 0.62, "1a2130")
    pen.dot(x - size * 0.34, y - size * 0.26, size * 0.24, "ffffff")


def bands(colors, edge=None):
    """Bands across the body: (t from, t to, colour, bend)."""
    def marks(fish, pen):
        for start, end, color, bend in colors:
            front = [fish.at(start + bend * (1 - v * v), v * 1.1) for v in (-1, -0.5, 0, 0.5, 1)]
            rear = [fish.at(end + bend * (1 - v * v), v * 1.1) for v in (1, 0.5, 0, -0.5, -1)]
            pen.soft(front + rear)
            pen.paint_in(color)
            if edge:
                pen.outline(edge, fish.length * 0.014)
            pen.new_path()
    return marks


def stripe(v_from, v_to, color, start=0.1, end=1, alpha=1):
    """Along the body."""
    def marks(fish, pen):
        pen.soft(fish.along(start, end, v_from) + fish.along(start, end, v_to)[::-1])
        pen.paint_in(color, alpha)
        pen.new_path()
    return marks


def spots(color, places, alpha=1):
    def marks(fish, pen):
        for t, v, size in places:
            pen.dot(*fish.at(t, v), size * fish.length, color, alpha)
    return marks


def several(*all_marks):
    def marks(fish, pen):
        for one in all_marks:
            one(fish, pen)
    return marks
