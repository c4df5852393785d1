"""What buttons show: signs around 0, 0, as large as `size` in each direction."""
from sea import lights


def gear(pen, size):
    for ink, grown in (("3a1c04", 2.4), ("ffffff", 0)):
        for i in range(4):
            x, y = lights.on_circle(size, i / 8)
            pen.line([(-x, -y), (x, y)], ink, size * .42 + grown)
        pen.dot(0, 0, size * .74 + grown / 2, ink)
    pen.dot(0, 0, size * .32, "3a1c04")


def book(pen, size):
    for side in (-1, 1):
        pen.soft([(0, -size * .6), (side * size * .6, -size * .85), (side * size * 1.1, -size * .65),
                  (side * size * 1.1, size * .65), (side * size * .6, size * .5), (0, size * .8)])
        pen.paint_in("ffffff")
        pen.outline("0a3050", 2)
    pen.soft([(size * .3, 0), (size * .6, -size * .22), (size * .85, 0), (size * .6, size * .22)])
    pen.paint_in("2a8ac8")
    pen.new_path()


def door(pen, size):
    pen.box(-size * .95, -size * .95, size * 1.1, size * 1.9, 2)
    pen.outline("ffffff", size * .26)
    pen.new_path()
    pen.line([(-size * .3, 0), (size * .8, 0)], "ffffff", size * .3)
    pen.shape([(size * .55, -size * .55), (size * 1.2, 0), (size * .55, size * .55)])
    pen.paint_in("ffffff")
    pen.new_path()


def stack(pen, size):
    for x, y in ((-.45, .55), (.5, .55), (0, -.35)):
        pen.save()
        pen.translate(size * x, size * y)
        lights.coin(pen, size * .6, 0)
        pen.restore()


def cup(pen, size):
    pen.ellipse(0, -size * .35, size * .95, size * .42)
    pen.outline("ffffff", size * .2)
    pen.soft([(-size * .62, -size * .9), (size * .62, -size * .9), (size * .45, 0), (0, size * .35), (-size * .45, 0)])
    pen.paint_in("fff0a0")
    pen.outline("6a3a04", 1.6)
    pen.box(-size * .14, size * .2, size * .28, size * .5)
    pen.paint_in("fff0a0")
    pen.box(-size * .55, size * .62, size * 1.1, size * .3, 2)
    pen.paint_in("fff0a0")
    pen.outline("6a3a04", 1.6)
    pen.new_path()


def clown(pen, size):
    for side in (-1, 1):
        pen.dot(side * size * .75, -size * .3, size * .42, "ff6a2a")
    pen.dot(0, 0, size * .85, "fff0e0")
    pen.dot(0, size * .08, size * .24, "e8202a")
    for side in (-1, 1):
        pen.dot(side * size * .34, -size * .26, size * .12, "1a2a3a")
    pen.line([(-size * .4, size * .4), (0, size * .6), (size * .4, size * .4)], "e8202a", size * .16)


def present(pen, size):
    pen.box(-size * .85, -size * .3, size * 1.7, size * 1.15, 2)
    pen.paint_in("ff5a4a")
    pen.outline("5a0a0a", 1.6)
    pen.box(-size, -size * .6, size * 2, size * .42, 2)
    pen.paint_in("ff8a6a")
    pen.outline("5a0a0a", 1.6)
    pen.box(-size * .17, -size * .6, size * .34, size * 1.45)
    pen.paint_in("ffe07a")
    for side in (-1, 1):
        pen.ellipse(side * size * .32, -size * .78, size * .34, size * .2, side * 24)
        pen.outline("ffe07a", size * .16)
    pen.new_path()


def seven(pen, size):
    pen.words("7", 0, 0, size * 2.2, "ffffff", "3a1058", 2)


def hourglass(pen, size):
    present(pen, size * .9)
    pen.dot(size * .6, size * .6, size * .5, "ffffff")
    pen.line([(size * .6, size * .3), (size * .6, size * .6), (size * .85, size * .6)], "1a3a5a", 2)


def ticks(pen, size):
    for y in (-.6, 0.05, .7):
        pen.dot(-size * .75, size * y, size * .17, "ffe07a")
        pen.line([(-size * .35, size * y), (size * .9, size * y)], "ffffff", size * .22)


def chart(pen, size):
    """A treasure map, unrolled, with its way to the cross."""
    pen.soft([(-size, -size * .7), (-size * .35, -size * .85), (size * .35, -size * .65), (size, -size * .8),
              (size * .95, size * .7), (size * .35, size * .85), (-size * .35, size * .65), (-size, size * .8)])
    pen.paint_in("f6e2ae")
    pen.outline("5a3808", 2)
    pen.new_path()
    for x, y in ((-.66, .34), (-.42, .1), (-.12, .16), (.1, -.06)):
        pen.dot(size * x, size * y, size * .09, "8a5a1e")
    for turn in (-1, 1):
        pen.line([(size * .3, -size * .28 * turn - size * .12), (size * .72, size * .28 * turn - size * .12)], "d8282e",
                 size * .2)


def dragon(pen, size):
    """Its head from the side, in one outline."""
    horn = (-.05, -.45), (-.5, -.78), (-1.1, -.92), (-.78, -.55), (-.35, -.2)
    mane = ((-.4, -.3), (-1.05, -.3), (-.72, .02), (-1.1, .3), (-.7, .46), (-.92, .92), (-.36, .76), (.12, .98),
            (0, .3))
    jaw = (0, .2), (.45, .34), (.95, .32), (.74, .62), (.3, .72), (-.1, .6)
    skull = ((-.55, .3), (-.5, -.3), (-.1, -.56), (.26, -.36), (.62, -.36), (.9, -.5), (1.12, -.2), (1.05, .1),
             (.5, .12), (.1, .42))
    edge, fill = "5a1a08", "ffe08a"
    for color in edge, fill:
        for draw, points in (pen.soft, horn), (pen.shape, mane), (pen.soft, jaw), (pen.soft, skull):
            draw([(size * x, size * y) for x, y in points])
            pen.paint_in(color)
            if color == edge:
                pen.outline(edge, size * .24)
            pen.new_path()
    pen.line([(size * .98, size * .16), (size * .5, size * .2), (size * .12, size * .3)], edge, size * .1)
    pen.line([(-size * .02, -size * .3), (size * .28, -size * .14)], edge, size * .12)
    pen.dot(size * .16, -size * .08, size * .1, edge)
    pen.dot(size * .9, -size * .22, size * .07, edge)
