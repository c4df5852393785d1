"""The buttons of the skills: a medal in the colour of what it does, with a sign that reads on moving water."""
import math

from sea import lights
from sea.pen import darker, down, lighter

SIZE = 74


def medal(color, sign, rim="f6d27a"):
    def draw(pen):
        pen.dot(0, 1, 36, "04141e", .75)
        pen.dot(0, 0, 34, rim)
        pen.dot(0, 0, 30.5, darker(color, .72))
        pen.dot(0, 0, 29, down(-29, 29, (0, lighter(color, .3)), (.5, color), (1, darker(color, .45))))
        sign(pen)
        pen.new_path()
        pen.ellipse(0, -18, 19, 8)
        pen.paint_in("ffffff", .16)
        pen.new_path()
    return draw


def stroke(pen, points, width, color="ffffff", edge="0a2030"):
    for ink, wide in ((edge, width + 4), (color, width)):
        pen.shape(points, closed=False)
        pen.outline(ink, wide)
        pen.new_path()


def snowflake(pen):
    for ink, width in (("0a3a5a", 8), ("ffffff", 4)):
        for i in range(6):
            pen.line([(0, 0), lights.on_circle(23, i / 6 + .25)], ink, width)
            for side in (-.035, .035):
                pen.line([lights.on_circle(13, i / 6 + .25), lights.on_circle(20, i / 6 + .25 + side)], ink, width * .8)


def frozen_fish(pen):
    snowflake(pen)
    pen.soft([(-22, 2), (-8, -9), (10, 0), (-8, 11)])
    pen.paint_in("8ae8ff")
    pen.outline("0a3a5a", 3)
    pen.shape([(8, 1), (21, -9), (21, 11)])
    pen.paint_in("8ae8ff")
    pen.outline("0a3a5a", 3)
    pen.dot(-13, -1, 2.4, "0a3a5a")


def crosshair(color):
    def draw(pen):
        for ink, width in (("1a0a10", 8), (color, 4.2)):
            pen.ellipse(0, 0, 16)
            pen.outline(ink, width)
            pen.new_path()
            for i in range(4):
                pen.line([lights.on_circle(10, i / 4), lights.on_circle(24, i / 4)], ink, width)
        pen.dot(0, 0, 3.4, color)
    return draw


def fire(color):
    def draw(pen):
        for size, ink in ((1, color), (.68, "ffc23a"), (.38, "fff8c8")):
            pen.save()
            pen.translate(0, 22)
            pen.scale(size, size)
            pen.soft([(0, 0), (-17, -8), (-17, -22), (-9, -30), (-8, -22), (0, -48), (8, -30), (14, -32), (18, -18),
                      (14, -5)])
            pen.paint_in(ink)
            if size == 1:
                pen.outline(darker(color, .7), 3)
            pen.restore()
            pen.new_path()
    return draw


def bomb(pen):
    pen.line([(8, -14), (13, -22), (20, -21)], "f0d8a0", 4)
    lights.star(pen, 21, -21, 5, "ffb03a")
    pen.dot(-2, 4, 19, "0c1016")
    pen.dot(-2, 4, 17, down(-14, 22, (0, "6a7684"), (1, "1a222c")))
    pen.ellipse(-9, -4, 5, 3, -40)
    pen.paint_in("ffffff", .8)


def torpedo(light, body, edge):
    def draw(pen):
        pen.rotate(math.radians(-42))
        for side in (-1, 1):
            pen.shape([(12, side * 5), (25, side * 14), (25, side * 4)])
            pen.paint_in(edge)
        pen.soft([(-27, 0), (-20, -8), (0, -10), (18, -7), (23, 0), (18, 7), (0, 10), (-20, 8)])
        pen.paint_in(down(-10, 10, (0, light), (.5, body), (1, darker(body, .35))))
        pen.outline(darker(edge, .4), 2.6)
        pen.new_path()
        pen.box(-9, -9.6, 6, 19.2)
        pen.paint_in("e8402a")
        pen.new_path()
        pen.dot(9, 0, 3.2, edge)
        pen.rotate(math.radians(42))
    return draw


def lamp(pen):
    """An oil lamp: a handle, a lid, and a long spout that shines."""
    pen.glow(24, -13, 11, "fff0a0")
    for ink, wide in (("5a3004", 8), ("f0b83a", 3.6)):
        pen.ellipse(-17, 1, 7, 8)
        pen.outline(ink, wide)
        pen.new_path()
    pen.soft([(-17, -3), (-8, -5), (8, -5), (17, -8), (25, -14), (26, -8), (19, 3), (9, 11), (-8, 11), (-16, 5)])
    pen.paint_in(down(-12, 12, (0, "fff2a8"), (1, "e09a1e")))
    pen.outline("5a3004", 2.6)
    pen.soft([(-10, -4), (-5, -12), (5, -12), (10, -4)])
    pen.paint_in("ffd24a")
    pen.outline("5a3004", 2.6)
    pen.box(-10, 11, 20, 6, 2.5)
    pen.paint_in("e09a1e")
    pen.outline("5a3004", 2.2)
    pen.new_path()
    pen.dot(0, -15, 3.8, "5a3004")
    pen.dot(0, -15, 2.4, "ff5a3a")


def hook(pen):
    stroke(pen, [(2, -25), (2, -6)], 3)
    for ink, width in (("0a2030", 8.5), ("e8f4ff", 4.5)):
        pen.line([(2, -8), (2, 10), (-6, 18), (-15, 11), (-14, 3)], ink, width)
    for ink, width in (("5a140a", 11), ("ff7a5a", 7)):
        pen.line([(11, 17), (4, 11), (-3, 15), (-9, 9), (-17, 14)], ink, width)


def shell_horn(pen):
    """Its spire points up to the left; the mouth is open and pink."""
    edge = "5a2a14"
    pen.save()
    pen.rotate(math.radians(36))
    for x, high in ((-24, 3.6), (-19.5, 6.4), (-13.5, 9.4), (-6.5, 12.6)):  # the turns, each over the smaller one
        pen.ellipse(x, 0, high * .62, high)
        pen.paint_in(down(-high, high, (0, "fffaf0"), (.5, "ffd9a0"), (1, "e08a4a")))
        pen.outline(edge, 2.2)
    pen.soft([(-6, -13), (4, -17), (15, -14), (23, -5), (27, 7), (20, 9), (12, 17), (1, 17), (-7, 11)])
    pen.paint_in(down(-17, 17, (0, "fffaf0"), (.5, "ffd9a0"), (1, "e08a4a")))
    pen.outline(edge, 2.6)
    pen.soft([(0, 6), (6, -4), (15, -6), (22, 0), (25, 6), (17, 7), (10, 13), (3, 13)])
    pen.paint_in("ff9ab4")
    pen.outline(edge, 1.6)
    pen.soft([(4, 7), (9, 0), (15, -1), (19, 3), (13, 6), (8, 10)])
    pen.paint_in("a82a56")
    pen.new_path()
    pen.line([(0, -12), (7, -13), (14, -10)], "ffffff", 2, .9)
    pen.restore()


def arsenal(pen):
    pen.save()
    pen.translate(-4, 3)
    pen.scale(.86, .86)
    bomb(pen)
    pen.restore()
    pen.save()
    pen.translate(5, -3)
    pen.scale(.8, .8)
    torpedo("ffe89a", "e8a01e", "7a4408")(pen)
    pen.restore()


METALS = {14: ("f0b88a", "b8683a", "5a2a10"), 15: ("ffffff", "a8bccc", "44586a"), 16: ("fff0a0", "f0a81e", "7a4808"),
          17: ("f4f0ff", "b09af8", "4a3a9a")}
ICONS = {
    "skill_freeze": ("2a9ae8", snowflake),
    "skill_deep_freeze": ("2a5ad8", frozen_fish),
    "skill_aim": ("d8402a", crosshair("ffffff")),
    "skill_hunter": ("1f9a5a", crosshair("e8ff6a")),
    "skill_rage": ("8a1a14", fire("ff5a1e")),
    "skill_fury": ("4a1a8a", fire("e84af0")),
    "skill_bomb": ("f08a1e", bomb),
    "skill_lamp": ("7a3ac8", lamp),
    "skill_bait": ("1fa8a0", hook),
    "skill_call": ("2a6ac8", shell_horn),
    "skill_arsenal": ("3a5068", arsenal),
    **{"skill_torpedo_%d" % (skill - 13): ("1f5a8a", torpedo(*metal)) for skill, metal in METALS.items()},
}


def add_to(page):
    for name, (color, sign) in ICONS.items():
        page.still(name, SIZE)(medal(color, sign))


def working(pen, part):
    """Light that runs around a button."""
    for i in range(14):
        x, y = lights.on_circle(36, part / 2 - i * .024)
        pen.glow(x, y, 10 - i * .5, "ffe88a", .9 - i * .06)
        pen.glow(-x, -y, 10 - i * .5, "ffe88a", .9 - i * .06)
    pen.ellipse(0, 0, 35)
    pen.outline("fff4c0", 2.5, .8)
    pen.new_path()


def ready(pen, part):
    pen.glow(0, 0, 36 + 10 * part, "ffffff", .9 * (1 - part))
    pen.ellipse(0, 0, 26 + 20 * part)
    pen.outline("fff0a0", 7 * (1 - part), 1 - part * .6)
    pen.new_path()
    lights.sparks(pen, 46, "fff0a0", part, 10)


def crystal(color):
    def draw(pen):
        for x, y, size, lean in ((-10, 6, .62, -24), (11, 7, .56, 26), (0, -2, 1, 0)):
            pen.save()
            pen.translate(x, y)
            pen.rotate(math.radians(lean))
            pen.shape([(0, -20 * size), (9 * size, -8 * size), (7 * size, 18 * size), (-7 * size, 18 * size),
                       (-9 * size, -8 * size)])
            pen.paint_in(down(-20, 18, (0, lighter(color, .6)), (1, darker(color, .2))))
            pen.outline(darker(color, .65), 1.8)
            pen.shape([(0, -20 * size), (-9 * size, -8 * size), (-7 * size, 18 * size), (-1 * size, 18 * size)])
            pen.paint_in("ffffff", .35)
            pen.restore()
            pen.new_path()
    return draw


def flask(pen):
    pen.glow(0, 4, 23, "c88aff", .6)
    pen.soft([(-4, -16), (4, -16), (5, -5), (16, 12), (10, 20), (-10, 20), (-16, 12), (-5, -5)])
    pen.paint_in(down(-16, 20, (0, "f4e8ff"), (.45, "d8a0ff"), (1, "8a2ae0")))
    pen.outline("3a1058", 2.2)
    pen.box(-6, -21, 12, 6, 2)
    pen.paint_in("c8843a")
    pen.outline("3a1c04", 1.8)
    pen.new_path()
    lights.star(pen, 3, 8, 4, "ffffff")


# As goods, in the bag and on their way to a player.
ONLY_SKILLS = "skill_arsenal", "skill_deep_freeze", "skill_hunter", "skill_fury"  # use the goods of others
GOODS = {"item" + name[5:]: (SIZE, medal(*icon)) for name, icon in ICONS.items() if name not in ONLY_SKILLS}
GOODS.update({"item_crystal_" + name: (46, crystal(color)) for name, color in
              (("green", "2ac85a"), ("yellow", "f0c01e"), ("red", "e8383a"), ("purple", "a04af0"))})
GOODS["item_essence"] = 46, flask
