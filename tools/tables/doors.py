"""The doors to the side games, as they hang in the hall, and the games' logos."""
from sea.pen import darker, down, lighter
from sea.sheet import Page, picture, save
from tables import banker, cards, dogs, fruit

page = Page("Image/side_games")


def save_logo(name, title, draw):
    """Shown while the game is loaded; letters as in the logo of the whole."""
    def whole(pen):
        pen.save()
        pen.translate(320, 120)
        pen.scale(1.6, 1.6)
        draw(pen)
        pen.restore()
        size = min(96, 900 / len(title))
        for edge, width in (("0a3a62", 17), ("7a2f0c", 10)):
            pen.words(title, 320, 258, size, edge, edge, width)
        pen.words(title, 320, 258, size, down(258 - size / 2, 258 + size / 2, (0, "fffbd8"), (.45, "ffdc6a"),
                                              (1, "ff9d1e")))
    save(picture(640, 340, whole), "Image/extend_%s_logo.png" % name)


def door(name, title, color, logo):
    """`logo` is the name of its picture, and what it says."""
    def hang(draw):
        save_logo(*logo, draw)

        def whole(pen):
            pen.box(-86, -96, 172, 192, 22)
            pen.paint_in(down(-96, 96, (0, lighter(color, .35)), (1, darker(color, .35))))
            pen.outline("ffe08a", 4)
            pen.new_path()
            pen.glow(0, -16, 78, "ffffff", .3)
            pen.save()
            pen.translate(0, -18)
            draw(pen)
            pen.restore()
            pen.words(title, 0, 74, 23 if len(title) < 11 else 19, "ffffff", darker(color, .7), 2.4)
        page.still("ico_mini_game_" + name, 180, 200)(whole)
    return hang


def fan(pen, faces, size=.5):
    """As a hand holds them: rank, its colour, and what the card shows."""
    for i, (rank, ink, draw) in enumerate(faces):
        pen.save()
        pen.translate(0, 62)
        pen.rotate((i - (len(faces) - 1) / 2) * .42)
        pen.translate(0, -64)
        pen.scale(size, size)
        cards.blank(pen)
        pen.words(rank, -48, -66, 44, ink)
        pen.translate(12, 16)
        draw(pen)
        pen.restore()


@door("ddz", "Landlord", "2a8a5a", ("doudizhu", "Landlord"))
def landlord(pen):
    fan(pen, [(rank, ink, lambda pen, rank=rank: cards.figure(pen, rank))
              for rank, ink in (("J", cards.BLACK), ("K", cards.RED), ("Q", cards.BLACK))])


@door("hldz", "Hold'em", "1f5aa8", ("dezhou", "Hold'em"))
def holdem(pen):
    fan(pen, (("A", cards.BLACK, lambda pen: cards.spade(pen, 40)), ("A", cards.RED, lambda pen: cards.heart(pen, 40))),
        .56)


@door("wzp", "Bull poker", "a8321e", ("niuniu", "Bull Poker"))
def bull(pen):
    pen.translate(0, 6)
    pen.scale(.92, .92)
    banker.head(pen)
    banker.eyes(pen)


@door("shz", "Slots", "8a2ac0", ("shz", "Slot Machine"))
def slots(pen):
    for i, text in enumerate("777"):
        pen.box(-72 + i * 49, -38, 46, 78, 6)
        pen.paint_in("ffffff")
        pen.outline("3a1058", 3)
        pen.new_path()
        pen.words(text, -49 + i * 49, 0, 48, "e0203a", "5a0a14", 1.6)


@door("sgj", "Fruits", "d87a1e", ("sgj", "Fruit Machine"))
def fruits(pen):
    for draw, x, y in ((fruit.bell, 0, -34), (fruit.apple, -34, 16), (fruit.orange, 34, 18)):
        pen.save()
        pen.translate(x, y)
        draw(pen, 32)
        pen.restore()


@door("sg", "Dog race", "2f7a3a", ("saigou", "Dog Race"))
def race(pen):
    pen.rotate(-.1)
    pen.scale(.8, .8)
    dogs.dog(pen, 2, .33, True)


@door("lzp", "Draw poker", "b8861e", ("sixcards", "Draw Poker"))
def draw_poker(pen):
    fan(pen, (("7", cards.RED, lambda pen: cards.diamond(pen, 40)), ("7", cards.BLACK, lambda pen: cards.club(pen, 40)),
              ("", cards.RED, lambda pen: (pen.translate(-12, -16), cards.joker(pen)))))


@page.still("ico_mini_game_band", 180, 48)
def band(pen):
    pen.box(-84, -20, 168, 40, 8)
    pen.paint_in("14202c", .86)
    pen.new_path()


for number, text in ((1, "K"), (2, "0K")):
    page.still("ico_mini_game_limit_%d" % number, 50, 34)(
        lambda pen, text=text: pen.words(text, -22, 0, 27, "ffe08a", "3a1c04", 2, align=0))
