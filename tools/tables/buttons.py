"""Plates, buttons and round menu signs of the tables."""
from sea.pen import darker, down, lighter


def plate(width, height, color="0e2c22", rim="e0b060", alpha=.85, radius=12):
    def draw(pen):
        pen.box(-width / 2 + 2, -height / 2 + 2, width - 4, height - 4, radius)
        pen.paint_in(down(-height / 2, height / 2, (0, lighter(color, .14), alpha), (1, color, alpha)))
        pen.outline(rim, 2.4, .9)
        pen.new_path()
    return draw


def disk(page, name, color, sign, size=17):
    def draw(pen):
        pen.dot(0, 0, 28, darker(color, .4))
        pen.dot(0, -1, 25, color)
        sign(pen, size)
    page.still(name, 60)(draw)


def button(width, height, color, text="", size=30):
    def draw(pen):
        pen.box(-width / 2 + 2, -height / 2 + 4, width - 4, height - 6, height * .3)
        pen.paint_in(darker(color, .45))
        pen.box(-width / 2 + 2, -height / 2 + 2, width - 4, height - 8, height * .3)
        pen.paint_in(down(-height / 2, height / 2, (0, lighter(color, .35)), (1, color)))
        pen.outline(lighter(color, .6), 2)
        pen.new_path()
        pen.words(text, 0, -1, size, "ffffff", darker(color, .6), size * .08)
    return draw


def add_button(page, name, width, height, color, text="", size=30):
    page.still(name, width, height)(button(width, height, color, text, size))


def chevron(pen, size):
    """Points right, to the left when the size is below 0."""
    ends = [(-size * .45, -abs(size)), (size * .55, 0), (-size * .45, abs(size))]
    for color, width in (("0a2440", 11), ("ffffff", 6)):
        pen.shape([(x, y - 1) for x, y in ends], closed=False)
        pen.outline(color, width)
        pen.new_path()


def speaker(pen, size):
    pen.shape([(-size, -size * .35), (-size * .5, -size * .35), (size * .1, -size * .9), (size * .1, size * .9),
               (-size * .5, size * .35), (-size, size * .35)])
    pen.paint_in("ffffff")
    pen.new_path()


def loud(pen, size):
    speaker(pen, size)
    for reach in (.5, .95):
        pen.line([(size * reach, -size * reach * .7), (size * (reach + .22), 0), (size * reach, size * reach * .7)],
                 "ffffff", 3)


def mute(pen, size):
    speaker(pen, size)
    pen.line([(size * .4, -size * .4), (size, size * .4)], "ff8a6a", 4)
    pen.line([(size * .4, size * .4), (size, -size * .4)], "ff8a6a", 4)
