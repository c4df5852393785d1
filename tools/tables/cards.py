"""Playing cards, read by their upper left corner when they overlap: rank and suit stand there, large, red or black."""
from sea.pen import down

RED, BLACK = "d01c24", "1c2430"
WIDTH, HEIGHT = 140, 190


def spade(pen, size):
    pen.shape([(-size * .1, size * .2), (size * .1, size * .2), (size * .34, size * .95), (-size * .34, size * .95)])
    pen.paint_in(BLACK)
    pen.soft([(0, -size), (size * .42, -size * .4), (size * .86, size * .1), (size * .66, size * .62),
              (size * .1, size * .44), (0, size * .36), (-size * .1, size * .44), (-size * .66, size * .62),
              (-size * .86, size * .1), (-size * .42, -size * .4)])
    pen.paint_in(BLACK)
    pen.new_path()


def heart(pen, size):
    pen.soft([(0, size * .95), (-size * .66, size * .2), (-size * .88, -size * .4), (-size * .5, -size * .82),
              (-size * .1, -size * .62), (0, -size * .38), (size * .1, -size * .62), (size * .5, -size * .82),
              (size * .88, -size * .4), (size * .66, size * .2)])
    pen.paint_in(RED)
    pen.new_path()


def club(pen, size):
    pen.shape([(-size * .12, size * .1), (size * .12, size * .1), (size * .36, size * .95), (-size * .36, size * .95)])
    pen.paint_in(BLACK)
    for x, y in ((0, -.5), (-.48, .18), (.48, .18)):
        pen.dot(size * x, size * y, size * .46, BLACK)
    pen.new_path()


def diamond(pen, size):
    pen.soft([(0, -size), (size * .72, 0), (0, size), (-size * .72, 0)])
    pen.shape([(0, -size), (size * .74, 0), (0, size), (-size * .74, 0)])
    pen.paint_in(RED)
    pen.new_path()


SUITS = (spade, heart, club, diamond)


def blank(pen, width=WIDTH, height=HEIGHT):
    """Around 0, 0."""
    pen.box(-width / 2 + 1, -height / 2 + 1, width - 2, height - 2, 9)
    pen.paint_in(down(-height / 2, height / 2, (0, "ffffff"), (1, "eef2f6")))
    pen.outline("8a98a8", 1.6)
    pen.new_path()


def back(pen, width=WIDTH, height=HEIGHT, color="1f6aa8"):
    pen.box(-width / 2 + 1, -height / 2 + 1, width - 2, height - 2, 9)
    pen.paint_in("f4f8fb")
    pen.outline("8a98a8", 1.6)
    pen.box(-width / 2 + 7, -height / 2 + 7, width - 14, height - 14, 6)
    pen.paint_in(down(-height / 2, height / 2, (0, color), (1, "0d3f6c")))
    pen.save()
    pen.clip()
    step = width / 7
    for i in range(-12, 13):
        for way in (-1, 1):
            pen.line([(i * step, -height), (i * step + way * height, height)], "ffffff", 1.4, .3)
    pen.restore()
    pen.dot(0, 0, width * .2, "f4f8fb")
    pen.dot(0, 0, width * .16, color)
    pen.words("F", 0, 0, width * .22, "ffffff")


FIGURES = {  # hair, coat, hat
    "J": ("8a4f1e", "2f7fc8", "cap"),
    "Q": ("e0a83a", "c83a8a", "tiara"),
    "K": ("c8ccd4", "c8322a", "crown"),
}


def figure(pen, rank):
    """A head with shoulders, as wide as 80 and as high as 110."""
    hair, coat, hat = FIGURES[rank]
    pen.soft([(-38, 54), (-30, 22), (0, 12), (30, 22), (38, 54)])
    pen.paint_in(coat)
    pen.outline("24303c", 1.6)
    pen.shape([(-12, 16), (0, 40), (12, 16)])
    pen.paint_in("fff2c8")
    pen.ellipse(0, -12, 27, 31)
    pen.paint_in(hair)
    pen.ellipse(0, -8, 18, 22)
    pen.paint_in("ffdcc0")
    pen.outline("24303c", 1.2)
    pen.new_path()
    for side in (-1, 1):
        pen.dot(side * 7, -10, 2.4, "24303c")
    pen.line([(-6, 2), (0, 5), (6, 2)], "b8402e", 2)
    if hat == "cap":
        pen.soft([(-26, -26), (-20, -46), (8, -50), (26, -28), (0, -32)])
        pen.paint_in("2f7fc8")
        pen.line([(18, -44), (30, -56)], "ffe07a", 4)
    else:
        high = -56 if hat == "crown" else -48
        pen.shape([(-24, -26), (-28, high + 8), (-12, -40), (0, high), (12, -40), (28, high + 8), (24, -26)])
        pen.paint_in("ffc83a")
        pen.outline("8a5208", 1.6)
        for x in (-28, 0, 28):
            pen.dot(x, high + (0 if x == 0 else 8), 3.4, "e8303a")
    pen.new_path()


def joker(pen):
    """The big one; the small one is the same in grey."""
    for i, letter in enumerate("JOKER"):
        pen.words(letter, -WIDTH / 2 + 20, -HEIGHT / 2 + 22 + i * 21, 21, "c81e5a")
    pen.translate(14, 12)
    for side, color in ((-1, "8a3ac8"), (1, "1fa05a")):
        pen.soft([(0, -20), (side * 22, -52), (side * 50, -30), (side * 44, -6), (side * 24, -14)])
        pen.paint_in(color)
        pen.outline("24303c", 1.6)
        pen.dot(side * 46, -4, 6, "ffc83a")
    pen.ellipse(0, 6, 25, 29)
    pen.paint_in("fff0e0")
    pen.outline("24303c", 1.6)
    pen.new_path()
    for side in (-1, 1):
        pen.dot(side * 9, 0, 3, "24303c")
        pen.dot(side * 15, 11, 5, "ff9a8a", .7)
    pen.dot(0, 9, 5.5, "e8202a")
    pen.line([(-12, 17), (0, 25), (12, 17)], "c81e2a", 3)
