"""Every kind of fish: how it looks, what it is worth, how it moves."""
import math

from sea.creatures import Crab, Jelly, Nautilus, Octopus, Queen, Ray, Seahorse, Serpent, Turtle, dragon_head, eel_head
from sea.pen import darker, down, lighter
from sea.side_fish import SideFish, bands, several, spots, stripe
from tables import cards

SLIM = [(0, .02), (.18, .11), (.4, .15), (.75, .085), (1, .03)]
OVAL = [(0, .04), (.15, .19), (.42, .27), (.75, .17), (1, .07)]
DISC = [(0, .04), (.14, .2), (.45, .4), (.78, .24), (1, .07)]
BALL = [(0, .1), (.12, .26), (.42, .37), (.75, .25), (1, .07)]
SHARK = [(0, .01), (.12, .075), (.35, .13), (.7, .075), (1, .022)]
GOLD = ("c97a10", "ffc93a", "fff0b0")


def spikes(color):
    def draw(fish, pen):
        for t, v in [(0.12 + 0.13 * i, v) for i in range(7) for v in (-1, 1)]:
            (x, y), (ahead, tip) = fish.at(t, v * 0.98), fish.at(t + 0.04, v * 1.22)
            pen.shape([(x - 2, y), (ahead, tip), (x + 4, y)])
            pen.paint_in(color)
            pen.outline(fish.edge, 0.8)
    return draw


def bill(length, color):
    def draw(fish, pen):
        x, y = fish.at(0.03)
        pen.shape([(x + 3, y - fish.length * 0.02), (x - length * fish.length, y - fish.length * 0.004),
                   (x + 3, y + fish.length * 0.016)])
        pen.paint_in(color)
        pen.outline(fish.edge, 1.1)
    return draw


def teeth(fish, pen):
    """A wide jaw that bites with the beat."""
    size = fish.length
    x, y = fish.at(0.02, 0.1)
    gape = size * (0.035 + 0.025 * math.sin(2 * math.pi * fish.beat) + 0.03 * fish.wild)
    pen.soft([(x - size * .005, y), (x + size * .08, y + gape * 1.5), (x + size * .17, y + size * .03),
              (x + size * .08, y - size * .005)])
    pen.paint_in("5a1420")
    pen.outline(fish.edge, 1.2)
    for i in range(5):
        at = x + size * (.015 + .03 * i)
        pen.shape([(at, y - size * .004), (at + size * .013, y + size * .03), (at + size * .026, y)])
        pen.paint_in("ffffff")


def lantern(fish, pen):
    x, y = fish.at(0.1, -0.95)
    sway = fish.length * 0.02 * math.sin(2 * math.pi * fish.beat)
    tip = (x - fish.length * 0.2 + sway, y - fish.length * 0.08)
    pen.line([(x, y), (x - fish.length * .06, y - fish.length * .2), tip], fish.edge, 2)
    pen.glow(*tip, fish.length * 0.17, "fff6a0", 0.8)
    pen.dot(*tip, fish.length * 0.045, "fffbd8")


def gills(fish, pen):
    for i in range(4):
        t = 0.25 + 0.02 * i
        pen.line([fish.at(t, -.25), fish.at(t + .012, .05), fish.at(t, .35)], fish.edge, fish.ink_width(), .6)


def grooves(fish, pen):
    for i in range(6):
        pen.line(fish.along(0.03, 0.5 - 0.03 * i, 0.4 + 0.1 * i), fish.edge, fish.ink_width(), 0.3)


def hammer(fish, pen):
    x, y = fish.at(0.035)
    size = fish.length
    half = [(.05, .05), (0, .115), (-.04, .1)]
    pen.soft([(x + size * a, y - size * b) for a, b in half] + [(x - size * .03, y)]
             + [(x + size * a, y + size * b) for a, b in half[::-1]])
    pen.paint_in(down(y - size * .1, y + size * .1, (0, fish.back), (1, fish.side)))
    pen.outline(fish.edge, 1.6)
    for side in (-1, 1):
        pen.dot(x - size * .012, y + side * size * .093, size * .014, "ffffff")
        pen.dot(x - size * .016, y + side * size * .093, size * .009, "1a2130")


def fuse(fish, pen):
    x, y = fish.at(0.45, -1)
    pen.line([(x, y), (x + 4, y - fish.length * .14), (x + 12, y - fish.length * .18)], "6b4a2a", 3)
    flicker = .13 + .05 * math.sin(4 * math.pi * fish.beat)
    pen.glow(x + 12, y - fish.length * .18, fish.length * flicker, "ffb030", 1, .2)


def crown(t, v, size, color="ffd24a"):
    def draw(fish, pen):
        x, y = fish.at(t, v)
        pen.shape([(x - size, y), (x - size * 1.15, y - size), (x - size * .5, y - size * .5), (x, y - size * 1.25),
                   (x + size * .5, y - size * .5), (x + size * 1.15, y - size), (x + size, y)])
        pen.paint_in(color)
        pen.outline("7a4a08", 1.5)
        pen.dot(x, y - size * .3, size * .17, "e23b4e")
    return draw


def collar(fish, pen):
    """What a clown wears."""
    for i in range(9):
        color = ("ffffff", "ff5b6e", "ffd447", "55b8ff")[i % 4]
        pen.dot(*fish.at(0.3 + 0.015 * (i % 2), i * 0.26 - 1.05), fish.length * 0.045, color)
    pen.dot(*fish.at(0.005, -0.05), fish.length * 0.045, "e8263c")
    x, y = fish.at(0.2, -0.95)
    size = fish.length * 0.1
    pen.shape([(x - size * .8, y + size * .2), (x + size * .4, y - size * 1.9), (x + size * .9, y)])
    pen.paint_in("7a4fe0")
    pen.outline(fish.edge, 1.4)
    pen.dot(x + size * .4, y - size * 1.9, size * .32, "ffd447")


def coins_on(pen, size):
    """A bowl of gold that a crab carries."""
    pen.soft([(-size * .3, -size * .3), (-size * .2, -size * .12), (size * .2, -size * .12), (size * .3, -size * .3)])
    pen.paint_in(down(-size * .3, -size * .1, (0, "ffdf7a"), (1, "b86a12")))
    pen.outline("6b3a08", 1.6)
    for i in range(9):
        x, y = (i % 5 - 2) * size * .1 + (i // 5) * size * .05, -size * (.31 + .06 * (i // 5))
        pen.ellipse(x, y, size * .07, size * .05)
        pen.paint_in("ffd84f")
        pen.outline("a8620c", 1.2)
    pen.new_path()


def hand_of_cards(fish, pen):
    """Stands on its back in place of a fin."""
    for i, suit in enumerate(cards.SUITS):
        pen.save()
        pen.translate(*fish.at(.5, -.3))
        pen.rotate(.42 * (i - 1.5) + .05 * math.sin(2 * math.pi * fish.beat - i * .7) * (1 + 2 * fish.wild))
        pen.scale(fish.length / 430, fish.length / 430)
        pen.translate(0, -160)
        cards.blank(pen)
        pen.box(-70, -95, 140, 190, 10)
        pen.outline(fish.edge, 4)
        pen.new_path()
        pen.translate(-30, -48)
        suit(pen, 34)
        pen.restore()


def sardine(length, colors=("3f79a8", "a9d3e8", "f4fbff"), **more):
    dots = spots("23527c", [(.3 + .1 * i, -.5, .014) for i in range(6)])
    return SideFish(length, SLIM, SLIM, colors, (.24, .17, .55), **{
        "swing": .045, "eye": (.13, -.2, .042), "fins": [(.42, .6, .1, .04, -1), (.62, .78, .06, .04, 1)],
        "marks": several(stripe(-.35, -.12, "2d5f8f", .2, 1, .6), dots), **more})


def clownfish(length, **more):
    white = [(.2, .31, "ffffff", .05), (.54, .68, "ffffff", .04), (.9, .98, "ffffff", 0)]
    return SideFish(length, OVAL, OVAL, ("e2521a", "ff8a2a", "ffb347"), (.26, .17, .05), **{
        "fin": "ff8a2a", "eye": (.12, -.22, .05), "fins": [(.3, .9, .12, .03, -1), (.58, .86, .11, .03, 1)],
        "marks": bands(white, "3a2320"), **more})


def puffer(length, colors=("b58a2e", "f2cf5b", "fffbe6"), **more):
    places = [(.3, -.7, .03), (.42, -.55, .024), (.52, -.75, .032), (.62, -.5, .026), (.72, -.7, .024),
              (.4, -.85, .024)]
    return SideFish(length, BALL, BALL, colors, (.2, .13, .05), **{
        "swing": .02, "eye": (.17, -.3, .075), "mouth": .07, "breast": (.4, .05, .2),
        "fins": [(.72, .88, .12, .08, -1), (.74, .88, .1, .08, 1)],
        "behind": spikes(lighter(colors[1], .5)), "marks": spots(colors[0], places, .8), **more})


def shark(length, colors, **more):
    return SideFish(length, SHARK, SHARK, colors, (.2, .16, .42), **{
        "eye": (.11, -.2, .014), "mouth": 0, "breast": (.33, .55, .19),
        "fins": [(.4, .56, .13, .07, -1), (.8, .88, .04, .03, -1), (.7, .8, .045, .03, 1)],
        "marks": gills, "front": teeth, **more})


def whale(length, colors):
    back = [(0, .09), (.12, .16), (.35, .2), (.7, .1), (1, .022)]
    belly = [(0, .07), (.12, .15), (.35, .17), (.7, .07), (1, .02)]
    return SideFish(length, back, belly, colors, (.17, .15, .5), swing=.03, eye=(.2, .12, .016), mouth=.13,
                    breast=(.34, .6, .2), fins=[(.66, .76, .05, .05, -1)], marks=grooves)


def piranha(length, colors, front=teeth):
    back = [(0, .07), (.15, .24), (.42, .32), (.75, .18), (1, .06)]
    belly = [(0, .09), (.15, .24), (.42, .3), (.75, .17), (1, .06)]
    return SideFish(length, back, belly, colors, (.24, .2, .35), eye=(.15, -.3, .045), mouth=0, scales=.07,
                    fins=[(.35, .78, .12, .06, -1), (.55, .85, .1, .05, 1)], front=front)


BLUE_TANG = SideFish(
    76, OVAL, OVAL, ("1f3fae", "2f74ea", "4a97ff"), (.24, .18, .15), fin="ffd23a", eye=(.12, -.2, .04),
    fins=[(.2, .92, .09, .02, -1), (.45, .92, .08, .02, 1)], marks=stripe(-.75, -.15, "14225e", .22, .95, .8))
BUTTERFLYFISH = SideFish(
    74, DISC, DISC, ("f2b21c", "ffe04a", "fff6b8"), (.17, .13, .05), fin="ffc933", eye=(.13, -.2, .04),
    fins=[(.3, .95, .14, .05, -1), (.42, .95, .13, .05, 1)],
    marks=bands([(.1, .17, "2b2b35", .02), (.5, .54, "e88a1a", .04), (.64, .68, "e88a1a", .04),
                 (.9, .97, "2b2b35", 0)]))
ANGELFISH = SideFish(
    80, DISC, DISC, ("4a5a78", "dfe9f4", "ffffff"), (.24, .17, .1), fin="c2d2e6", eye=(.12, -.15, .04),
    fins=[(.36, .9, .42, .38, -1), (.4, .9, .42, .38, 1)],
    marks=bands([(.12, .19, "27324a", .03), (.4, .53, "27324a", .05), (.78, .88, "27324a", .02)]))
LIONFISH = SideFish(
    112, OVAL, OVAL, ("8c2f24", "d9603f", "f6d9b8"), (.22, .17, .05), fin="e58a5e", eye=(.12, -.25, .035),
    breast=(.3, .3, .38), fins=[(.18, .72, .26, .12, -1), (.72, .92, .13, .08, -1), (.6, .9, .17, .12, 1)],
    marks=bands([(.08 + .11 * i, .12 + .11 * i, "fff1dc", .03) for i in range(9)]))
LANTERNFISH = SideFish(
    118, BALL, BALL, ("2c3358", "4f5f9a", "8fa6d8"), (.2, .15, .1), fin="5f74b8", eye=(.2, -.35, .045), mouth=0,
    fins=[(.5, .85, .12, .08, -1), (.6, .85, .1, .06, 1)], front=several(teeth, lantern))
SWORDFISH = SideFish(
    232, SLIM, SLIM, ("1f3f78", "6f9fd6", "eaf5ff"), (.16, .17, .6), eye=(.09, -.15, .016), mouth=.04,
    fins=[(.24, .42, .15, .08, -1), (.72, .8, .05, .05, 1)], front=bill(.3, "51749f"),
    marks=stripe(-.25, -.12, "cfe6ff", .12, 1, .6))
SAILFISH = SideFish(
    220, SLIM, SLIM, ("43307a", "8a74d6", "efeaff"), (.17, .19, .6), fin="5b46a8", eye=(.1, -.15, .018),
    fins=[(.2, .78, .26, .05, -1), (.7, .8, .06, .05, 1)], front=bill(.26, "6a5a9f"))
AROWANA = SideFish(
    250, SLIM, SLIM, GOLD, (.18, .15, .12), scales=.05, eye=(.1, -.3, .022), mouth=.07,
    fins=[(.68, .96, .09, .04, -1), (.6, .95, .1, .04, 1)])
CARD_FISH = SideFish(
    190, OVAL, OVAL, ("8a1f5c", "e0508f", "ffe0ee"), (.25, .19, .12), fin="ffc93a", eye=(.13, -.22, .042),
    scales=.075, fins=[(.5, .86, .14, .05, 1)], behind=hand_of_cards, marks=bands([(.3, .325, "ffd86a", .05)]))
WHEEL_FISH = Nautilus(190, "f28a6a", ("e8404a", "ffd24a", "3aa8f0", "5ac86a"))
PLATES = several(gills, bands([(.3, .32, "5d646f", 0), (.62, .64, "5d646f", 0)]),
                 spots("3a3f48", [(.35 + .05 * i, -.6, .005) for i in range(9)]))


def eel(length, width, colors, dots):
    return Serpent(length, width, colors, head=eel_head(colors[0]), spots=dots)


def dragon(length, width, colors, legs=()):
    """The head is a little lighter than the back."""
    return Serpent(length, width, colors, head=dragon_head(lighter(colors[0], .1), colors[1], colors[2]), legs=legs)


QUEEN = Queen(330, 54, ("6a2f9a", "ffd8f0", "ffb53a"), shape=[(0, .7), (.2, .95), (.5, 1), (.8, .55), (1, .1)],
              head=dragon_head("7b469f", "ffd8f0", "ffb53a"))


class Kind:
    """`worth` is the multiple of a shot that it pays, `beat` how long a picture is shown (1/20 s), `frames` how many
    make a beat; `lock` tells how it turns. What stands behind goes into "fish.conf"."""

    def __init__(self, number, name, worth, look, lock=3, beat=1, frames=10, halo=False, **rows):
        self.number, self.name, self.worth, self.look = number, name, worth, look
        self.lock, self.beat, self.frames, self.halo, self.rows = lock, beat, frames, halo, rows

    @property
    def resource(self):
        return "fish%02d" % self.number


ALL_ROUND, MIRRORED = 0, 2  # else it turns, but never swims on its back
SLOW = {"beat": 2, "frames": 12}
PREY = {"DEAD_TRIGGER": 5}  # torpedoes fly at nothing else, so one of these has to be in sight nearly always
SHOWN = {"GOLD_NOTICE": 0}  # the show that a catch starts ends with the sum itself
GAME = {"GOLD_NOTICE": 0, "GOLD_DROP_NUM": 0}  # what it is worth comes from the game that it brings
KINDS = [
    Kind(1, "Sardine", 2, sardine(62)),
    Kind(2, "Clownfish", 3, clownfish(62)),
    Kind(3, "Blue Tang", 4, BLUE_TANG),
    Kind(4, "Butterflyfish", 5, BUTTERFLYFISH),
    Kind(5, "Angelfish", 6, ANGELFISH),
    Kind(6, "Seahorse", 7, Seahorse(104, "f2a93a"), MIRRORED, 2),
    Kind(7, "Puffer", 8, puffer(80)),
    Kind(8, "Jellyfish", 10, Jelly(112, "b074e8", "ffd9ff"), MIRRORED, **SLOW),
    Kind(9, "Crab", 12, Crab(116, "ea5236"), MIRRORED),
    Kind(10, "Lionfish", 15, LIONFISH),
    Kind(11, "Lanternfish", 18, LANTERNFISH, beat=2),
    Kind(12, "Turtle", 20, Turtle(156, "3f9455", "a2cf72"), ALL_ROUND, **SLOW),
    Kind(13, "Octopus", 25, Octopus(150, "e0609a"), MIRRORED, **SLOW),
    Kind(14, "Moray Eel", 30, eel(250, 30, ("a87a24", "f5e2a0", None), "5e3f12"), frames=12, **PREY),
    Kind(15, "Ray", 40, Ray(200, "46639c", "d6e8fa"), ALL_ROUND, **SLOW, **PREY),
    Kind(16, "Swordfish", 50, SWORDFISH, frames=12, **PREY),
    Kind(17, "Hammerhead", 60, shark(250, ("5b6b7a", "93a8b8", "eff5f8"), front=hammer), **SLOW, **PREY),
    Kind(18, "Shark", 80, shark(290, ("3c5870", "7c9db8", "f2f8fb")), **SLOW, **PREY),

    # Something happens when they are caught.
    Kind(306, "Thunder Eel", 60, eel(270, 34, ("2b4fc4", "bfe4ff", "ffe14a"), "ffe95a"), frames=12, **SHOWN,
         DEAD_TRIGGER=1),
    Kind(307, "Whirl Jelly", 50, Jelly(150, "27b7b0", "eaffb0", 9), MIRRORED, **SLOW, **SHOWN, DEAD_TRIGGER=2),
    Kind(308, "Bomb Puffer", 45, puffer(118, ("7a2323", "df4a3a", "ffd9c2"), front=fuse), **SHOWN, DEAD_TRIGGER=3),
    Kind(309, "Flying Fish", 35, sardine(130, ("245fb8", "7fd0ff", "ffffff"), breast=(.3, -.2, .5)), DEAD_TRIGGER=4),
    Kind(310, "Iron Shark", 100, shark(300, ("4b4f58", "8f97a3", "c9d1da"), marks=PLATES), **SLOW, **PREY),
    Kind(311, "Sailfish", 70, SAILFISH, frames=12, DEAD_TRIGGER=18),
    Kind(314, "Treasure Crab", 120, Crab(200, "d98a1f", coins_on), MIRRORED, 2, **SHOWN, DEAD_TRIGGER=17),
    Kind(323, "Pagoda Turtle", 150, Turtle(230, "7a4fc4", "d8b8f2", "ffd86a"), ALL_ROUND, **SLOW, **SHOWN),
    Kind(324, "Golden Arowana", 150, AROWANA, **SLOW, **SHOWN),
    Kind(325, "Lucky Card", 120, CARD_FISH, **SLOW, **GAME),
    Kind(326, "Wheel Fish", 120, WHEEL_FISH, MIRRORED, **SLOW, **GAME),

    # Bosses and who swims with them.
    Kind(203, "Lucky Puffer", 100, puffer(170, ("c4302c", "ff6a4a", "fff0d0"), front=crown(.42, -1, 17)), beat=2,
         DEAD_TRIGGER=7),
    Kind(301, "Golden Whale", 300, whale(400, GOLD), **SLOW, halo=True, DEAD_TRIGGER=6),
    Kind(302, "Golden Shark", 200, shark(370, GOLD), **SLOW, halo=True, DEAD_TRIGGER=6),
    Kind(303, "Jade Turtle", 150, Turtle(270, "15a07a", "b8f0cf", "fff0a8"), ALL_ROUND, **SLOW, DEAD_TRIGGER=7),
    Kind(304, "Piranha King", 500, piranha(300, ("4a1030", "c22a4a", "ffb060"), several(teeth, crown(.36, -1, 30))),
         **SLOW, halo=True, DEAD_TRIGGER=12),
    Kind(305, "Piranha", 15, piranha(96, ("6b2d3d", "c94a4a", "ffb28a"))),
    Kind(315, "Map Whale", 180, whale(360, ("3d5ea8", "8fb8ee", "f4faff")), **SLOW, DEAD_TRIGGER=7),
    Kind(316, "Clown King", 400, clownfish(280, eye=(.14, -.3, .04), front=collar, marks=bands(
        [(.5, .64, "ffffff", .04), (.88, .97, "ffffff", 0)], "3a2320")), **SLOW, halo=True, DEAD_TRIGGER=9),

    # In the dragon nest they attack.
    Kind(401, "Nest Piranha", 10, piranha(90, ("2a4a3a", "4f9a6a", "d8f0a0")), FISH_SKILL="2"),
    Kind(402, "Spitter", 15, puffer(100, ("4a2f6a", "9a5fc4", "f0d8ff")), FISH_SKILL="3"),
    Kind(403, "Shell Guard", 20, Turtle(150, "5a6b78", "aab8a0"), ALL_ROUND, 2, FISH_SKILL="8"),
    Kind(405, "Shaman Squid", 30, Octopus(160, "4a8f5a"), MIRRORED, **SLOW, FISH_SKILL="7"),
    Kind(404, "Young Naga", 150, dragon(340, 44, ("1f7a8c", "d8f2d0", "f26a4a")), **SLOW, DEAD_TRIGGER=6,
         FISH_SKILL="1|4"),
    Kind(407, "Stone Crab", 200, Crab(270, "8a8070"), MIRRORED, **SLOW, DEAD_TRIGGER=6, FISH_SKILL="6|5"),
    Kind(409, "Naga Queen", 400, QUEEN, MIRRORED, **SLOW, halo=True, DEAD_TRIGGER=9, FISH_SKILL="1|4"),
    Kind(410, "Nest Dragon", 500, dragon(460, 58, ("b8322a", "ffe0a0", "ffb53a"), ((.25, 34), (.6, 28))), **SLOW,
         halo=True, DEAD_TRIGGER=9, FISH_SKILL="5|6"),
]
