"""The poker room: its cards, what hands are called, and the places where cards go. A card is a face in the colour
of its suit and a sign that lies on it, so that a cannon's small cards and the player's large ones share both."""
from sea import lights, words
from sea.pen import down, lighter
from sea.sheet import Page

page = Page("Fish/poker_drop")

SUITS = {1: "2a3a58", 2: "d8282e", 3: "1f8a44", 4: "1f6fd0"}  # spades, hearts, clubs, diamonds: told apart from afar
VALUES = {**{value: str(value) for value in range(2, 11)}, 11: "J", 12: "Q", 13: "K", 14: "A"}
WIDTH, HEIGHT = 42, 54


def spade(pen):
    pen.soft([(0, -10), (4, -4), (9, 1), (7, 7), (1, 5), (0, 4), (-1, 5), (-7, 7), (-9, 1), (-4, -4)])


def heart(pen):
    pen.soft([(0, 9), (-7, 2), (-9, -4), (-5, -8), (-1, -6), (0, -4), (1, -6), (5, -8), (9, -4), (7, 2)])


def diamond(pen):
    pen.shape([(0, -10), (8, 0), (0, 10), (-8, 0)])


def sign(pen, suit, size):
    """Around 0, 0."""
    pen.save()
    pen.scale(size, size)
    if suit in (1, 3):
        pen.shape([(-1.4, 3), (1.4, 3), (4, 10), (-4, 10)])
        pen.paint_in(SUITS[suit])
        pen.new_path()
    if suit == 3:
        for x, y in ((0, -5), (-4.8, 2.4), (4.8, 2.4)):
            pen.dot(x, y, 4.9, SUITS[suit])
    else:
        {1: spade, 2: heart, 4: diamond}[suit](pen)
        pen.paint_in(SUITS[suit])
    pen.restore()
    pen.new_path()


def face(pen, suit):
    pen.box(-WIDTH / 2 + 1.5, -HEIGHT / 2 + 1.5, WIDTH - 3, HEIGHT - 3, 6)
    pen.paint_in(down(-HEIGHT / 2, HEIGHT / 2, (0, "ffffff"), (1, lighter(SUITS[suit], .84))))
    pen.outline(SUITS[suit], 3)
    pen.new_path()


def bubble(pen, suit):
    """A card that wants to be taken."""
    pen.glow(0, 0, 35, "fff6c0", .85, .55)
    face(pen, suit)
    lights.bubble(pen, 34, lighter(SUITS[suit], .6), .1)


for suit in SUITS:
    page.still("poker_drop_%d" % suit, 72)(lambda pen, suit=suit: bubble(pen, suit))
    page.still("poker_show_%d" % suit, WIDTH, HEIGHT)(lambda pen, suit=suit: face(pen, suit))
    for value, text in VALUES.items():
        def card(pen, suit=suit, text=text):
            pen.words(text, 0, -11, 25 if len(text) == 1 else 21, SUITS[suit])
            pen.translate(0, 12)
            sign(pen, suit, 1)
        page.still("poker_%d_value_%d" % (suit, value), WIDTH, HEIGHT)(card)


@page.still("poker_place", WIDTH, HEIGHT)
def place(pen):
    """Where a card of a hand will lie."""
    pen.box(-WIDTH / 2 + 2, -HEIGHT / 2 + 2, WIDTH - 4, HEIGHT - 4, 6)
    pen.paint_in("04141e", .55)
    pen.set_dash([5, 4])
    pen.outline("8ac8e8", 1.8, .7)
    pen.set_dash([])
    pen.new_path()


HANDS = ("No hand", "High card", "One pair", "Two pairs", "Three of a kind", "Straight", "Flush", "Full house",
         "Four of a kind", "Straight flush")
for rank, name in enumerate(HANDS):
    colors = words.SILVER if rank < 2 else words.BLUE if rank < 5 else words.PURPLE if rank < 7 else words.GOLD
    words.add_word("pokers_type_%d" % rank, name, 26, colors, page)
    words.add_word("poker_result_type_%d" % rank, name, 19, colors, page)


@page.still("poker_sc_drop_tip", 460, 260)
def tip(pen):
    """Stands over the first card's place, which lies a little to the left of the middle, and points at it."""
    pen.box(-222, -124, 444, 52, 15)
    pen.paint_in(down(-124, -72, (0, "2a5a74", .94), (1, "0c3a52", .94)))
    pen.outline("b0d8ec", 2.4)
    pen.new_path()
    pen.words("A card! Tap it before it fades.", 0, -98, 23, "ffffff", "062032", 1.6)
    pen.shape([(-114, -64), (-74, -64), (-94, -34)])
    pen.paint_in(down(-64, -34, (0, "fff0a0"), (1, "ff9a1e")))
    pen.outline("7a3206", 3)
    pen.new_path()
