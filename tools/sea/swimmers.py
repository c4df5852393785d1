"""The fish that swim through the login and the halls and along the loading bar: those of the rooms."""
from sea.sheet import Page
from sea.underwater import FINE, swims

BEAT = 12  # pictures
FISH = {"fish": ("Clownfish", 78), "fish_blue": ("Blue Tang", 76)}
ROOM = 104, 66

page = Page("Image/loadingfish")  # which the loading layer looks for
views = Page("")  # how each beat begins, also before that sheet is there

for name, (kind, length) in FISH.items():
    def draw(pen, beat):
        pen.translate(ROOM[0] / 2 - 8, ROOM[1] / 2)
        swims(pen, kind, 0, 0, length, beat)
    views.add(name, *ROOM, lambda pen: draw(pen, 0), FINE)
    for i in range(1, BEAT):
        page.add("%s_%02d" % (name, i), *ROOM, lambda pen: draw(pen, i / BEAT), FINE)
