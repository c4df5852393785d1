"""The guild: its crest, signs of its rooms, and the red packet."""
from sea import lights, signs
from sea.pen import darker, down, lighter
from sea.sheet import Page

page = Page("Image/guild")
save = page.save


@page.still("guild_crest", 110)
def crest(pen):
    pen.shape([(0, -50), (44, -36), (40, 14), (0, 50), (-40, 14), (-44, -36)])
    pen.paint_in(down(-50, 50, (0, "4aa0e0"), (1, "123a6a")))
    pen.outline("ffe08a", 5)
    pen.new_path()
    pen.soft([(-26, 2), (0, -18), (22, 0), (0, 18)])
    pen.paint_in("ffe8a0")
    pen.new_path()
    pen.shape([(20, 0), (34, -14), (32, 14)])
    pen.paint_in("ffe8a0")
    pen.new_path()
    pen.dot(-12, -2, 3.4, "123a6a")


@page.still("guild_pen", 40)
def feather(pen):
    pen.line([(-12, 14), (10, -10)], "ffe08a", 7)
    pen.line([(-16, 17), (-12, 14)], "ffffff", 4)


@page.still("guild_question", 32)
def question(pen):
    pen.dot(0, 0, 15, "5fa8cc")
    pen.words("?", 0, 0, 22, "ffffff", "123a6a", 2)


@page.still("guild_vip", 50, 34)
def plate(pen):
    pen.box(-23, -15, 46, 30, 8)
    pen.paint_in(down(-15, 15, (0, "e8a41e"), (1, "8a4a0e")))
    pen.outline("ffe8a0", 2)
    pen.new_path()


def sign(top, bottom, draw):
    def card(pen):
        pen.box(-56, -34, 112, 68, 10)
        pen.paint_in(down(-34, 34, (0, top), (1, bottom)))
        pen.outline("ffe08a", 3)
        pen.new_path()
        draw(pen)
    return card


def waves(pen):
    for y in -10, 4, 18:
        pen.line([(-40, y), (-24, y - 8), (-8, y), (8, y - 8), (24, y), (40, y - 8)], "ffffff", 4)


page.still("guild_pannel_yrbz", 120, 76)(sign("3fa8d8", "12507a", waves))
page.still("guild_pannel_yrcx", 120, 76)(sign("c8541e", "5a1208", lambda pen: signs.dragon(pen, 26)))


@page.still("guild_packet", 200, 240)
def packet(pen):
    pen.box(-84, -108, 168, 216, 20)
    pen.paint_in(down(-108, 108, (0, lighter("e0321e", .15)), (1, darker("c8241a", .3))))
    pen.outline("ffe08a", 5)
    pen.new_path()
    pen.shape([(-84, -92), (0, -20), (84, -92)], closed=False)
    pen.outline("8a140e", 5)
    pen.new_path()
    pen.save()
    pen.translate(0, -16)
    lights.coin(pen, 34, 0)
    pen.restore()
