"""Drawing helpers on top of cairo. Angles in degrees, y down, colours as "rrggbb" or (red, green, blue)."""
import math

import cairo

from sea import face

face.use()


def rgb(color):
    if isinstance(color, str):
        return tuple(int(color[i:i + 2], 16) / 255 for i in (0, 2, 4))
    return color


def mix(a, b, part):
    return tuple(x + (y - x) * part for x, y in zip(rgb(a), rgb(b)))


def darker(color, part=0.5):
    return mix(color, "000000", part)


def lighter(color, part=0.5):
    return mix(color, "ffffff", part)


def down(top, bottom, *stops):
    """A gradient from above to below; stops are (part of the way, colour[, opacity])."""
    gradient = cairo.LinearGradient(0, top, 0, bottom)
    return stopped(gradient, stops)


def across(left, right, *stops):
    return stopped(cairo.LinearGradient(left, 0, right, 0), stops)


def round_about(x, y, radius, *stops):
    return stopped(cairo.RadialGradient(x, y, 0, x, y, radius), stops)


def stopped(gradient, stops):
    for part, color, *alpha in stops:
        gradient.add_color_stop_rgba(part, *rgb(color), *(alpha or [1]))
    return gradient


def curve(keys):
    """A smooth function through points (x, y) that never swings past them."""
    xs, ys = zip(*keys)
    rises = [(ys[i + 1] - ys[i]) / (xs[i + 1] - xs[i]) for i in range(len(xs) - 1)]
    slopes = [rises[0]] + [0 if a * b <= 0 else 2 * a * b / (a + b) for a, b in zip(rises, rises[1:])] + [rises[-1]]

    def value(x):
        if x <= xs[0]:
            return ys[0]
        if x >= xs[-1]:
            return ys[-1]
        i = max(k for k in range(len(xs) - 1) if xs[k] <= x)
        width = xs[i + 1] - xs[i]
        t = (x - xs[i]) / width
        return (ys[i] * (1 + 2 * t) * (1 - t) ** 2 + slopes[i] * width * t * (1 - t) ** 2
                + ys[i + 1] * t * t * (3 - 2 * t) + slopes[i + 1] * width * t * t * (t - 1))
    return value


def smooth(points, closed=True, steps=6):
    """Many points on the rounded line through these, which may have more than two numbers each."""
    count = len(points)
    at = (lambda i: points[i % count]) if closed else (lambda i: points[min(max(i, 0), count - 1)])
    line = []
    for i in range(count if closed else count - 1):
        for t in (k / steps for k in range(steps)):
            line.append(tuple(b + .5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))
                              for a, b, c, d in zip(at(i - 1), at(i), at(i + 1), at(i + 2))))
    return line if closed else line + [points[-1]]


class Pen(cairo.Context):
    """A cairo context with the strokes that the pictures are made of."""

    def shape(self, points, closed=True):
        self.new_path()
        for point in points:
            self.line_to(*point)
        if closed:
            self.close_path()

    def soft(self, points, closed=True):
        """A rounded line through the points."""
        count = len(points)
        at = (lambda i: points[i % count]) if closed else (lambda i: points[min(max(i, 0), count - 1)])
        self.new_path()
        self.move_to(*points[0])
        for i in range(count if closed else count - 1):
            a, b, c, d = at(i - 1), at(i), at(i + 1), at(i + 2)
            self.curve_to(b[0] + (c[0] - a[0]) / 6, b[1] + (c[1] - a[1]) / 6,
                          c[0] - (d[0] - b[0]) / 6, c[1] - (d[1] - b[1]) / 6, *c)
        if closed:
            self.close_path()

    def ellipse(self, x, y, width, height=None, angle=0):
        self.new_path()
        self.save()
        self.translate(x, y)
        self.rotate(math.radians(angle))
        self.scale(width, height or width)
        self.arc(0, 0, 1, 0, 2 * math.pi)
        self.restore()

    def box(self, x, y, width, height, radius=0):
        self.new_path()
        corners = [(x + width - radius, y + radius, -90), (x + width - radius, y + height - radius, 0),
                   (x + radius, y + height - radius, 90), (x + radius, y + radius, 180)]
        for cx, cy, start in corners:
            self.arc(cx, cy, radius, math.radians(start), math.radians(start + 90))
        self.close_path()

    def ink(self, color, alpha=1):
        if isinstance(color, cairo.Pattern):
            self.set_source(color)
        else:
            self.set_source_rgba(*rgb(color), alpha)

    def paint_in(self, color, alpha=1):
        self.ink(color, alpha)
        self.fill_preserve()

    def outline(self, color, width, alpha=1):
        self.ink(color, alpha)
        self.set_line_width(width)
        self.set_line_join(cairo.LINE_JOIN_ROUND)
        self.set_line_cap(cairo.LINE_CAP_ROUND)
        self.stroke_preserve()

    def line(self, points, color, width, alpha=1):
        self.soft(points, closed=False)
        self.outline(color, width, alpha)
        self.new_path()

    def dot(self, x, y, radius, color, alpha=1):
        self.ellipse(x, y, radius)
        self.paint_in(color, alpha)
        self.new_path()

    def glow(self, x, y, radius, color, alpha=1, core=0.0):
        """Light that fades outwards; `core` is the part that stays full."""
        fall = [(core + (1 - core) * i / 8, color, alpha * (1 - i / 8) ** 2) for i in range(9)]
        self.dot(x, y, radius, round_about(x, y, radius, (0, color, alpha), *fall))

    def words(self, text, x, y, size, fill, edge=None, width=0, align=0.5):
        """Bold text with its middle line at y; the edge lies around the letters."""
        self.select_font_face(face.NAME, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
        self.set_font_size(size * face.AS_LARGE)
        letters = self.get_scaled_font().text_to_glyphs(0, 0, text, False)
        assert all(letter.index for letter in letters), text + " has a letter that the face lacks"
        box = self.text_extents(text)
        left = x - box.x_advance * align
        ends = [self.user_to_device(end, y)[0] for end in (left, left + box.x_advance)]
        assert -3 <= min(ends) and max(ends) <= self.get_target().get_width() + 3, text + " doesn't fit"
        self.new_path()
        self.move_to(left, y + size * 0.36)
        self.text_path(text)
        if edge:
            self.outline(edge, width * 2)
        self.paint_in(fill)
        self.new_path()
        return box.x_advance
