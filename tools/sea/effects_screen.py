"""Large pictures that cover much of the screen."""
import cairo

from sea import lights


def tide(pen):
    """A wall of foam that moves to the left; the water behind it clears."""
    pen.push_group()
    for i in range(5):
        x = 20 + i * 32
        edge = [(x + 14 * lights.sway(y / 270 + i * .27), y) for y in range(-40, 700, 20)]
        pen.soft(edge + [(340, 680), (340, -40)])
        pen.paint_in(("e8fcff", "b0ecf8", "7ad4ee", "4ab4e0", "2a94cc")[i], .55)
    for i in range(90):
        pen.dot(18 + (i * 37) % 60 + 14 * lights.sway(i / 6.3), (i * 71) % 640, 3 + i % 6, "ffffff", .75)
    pen.pop_group_to_source()
    clears = cairo.LinearGradient(90, 0, 300, 0)
    for i in range(9):
        clears.add_color_stop_rgba(i / 8, 0, 0, 0, (1 - i / 8) ** 1.6)
    pen.mask(clears)


def ice(pen):
    """Frost that is thick at the edges."""
    width, height = 482, 320
    pen.rectangle(0, 0, width, height)
    pen.paint_in("c8f0ff", .3)
    for i in range(46):
        side, along, long, wide = i % 4, (i * 67 % 100) / 100, 34 + i * 29 % 60, 9 + i % 8
        lean = (i % 7 - 3) * 7
        if side < 2:  # from above or below
            x, y, inward = along * width, side * height, 1 - 2 * side
            spike = [(x - wide, y), (x + lean, y + inward * long), (x + wide, y)]
        else:
            x, y, inward = (side - 2) * width, along * height, 5 - 2 * side
            spike = [(x, y - wide), (x + inward * long, y + lean), (x, y + wide)]
        pen.shape(spike)
        pen.paint_in("eafaff", .45)
        pen.outline("ffffff", .8, .6)
    for i in range(16):
        x, y = i * 97 % width, i * 61 % height
        for arm in range(3):
            dx, dy = lights.on_circle(7 + i % 5 * 3, arm / 6)
            pen.line([(x - dx, y - dy), (x + dx, y + dy)], "ffffff", 1.3, .65)


def warning(pen):
    """Red light from the edges, in rings that touch."""
    rings = 70
    pen.set_fill_rule(cairo.FILL_RULE_EVEN_ODD)
    pen.set_antialias(cairo.ANTIALIAS_NONE)
    for i in range(rings):
        for inset in (i, i + 1):
            pen.new_sub_path()
            pen.rectangle(inset * 2, inset, 582 - inset * 4, 328 - inset * 2)
        pen.ink("ff1414", .42 * (1 - i / rings) ** 2)
        pen.fill()


PICTURES = {"tide_effect": (300, 640, tide), "frozen_09": (482, 320, ice), "boss_coming_light": (582, 328, warning)}
