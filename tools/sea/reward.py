"""What celebrates goods that a player receives: light behind each of them, and what frames them all."""
from sea import lights
from sea.pen import across, darker, down, lighter, round_about
from sea.sheet import Page

files = Page("Image")


@files.still("reward_rays", 440)
def rays(pen):
    """To be tinted."""
    lights.rays(pen, 216, "ffffff")


@files.still("reward_medal", 148)
def medal(pen):
    """A porthole: bright water in a golden ring with pearls on it."""
    pen.dot(0, 3, 71, "04101c", .5)
    pen.dot(0, 0, 69, "5a2a04")
    pen.dot(0, 0, 67, down(-67, 67, (0, "fff3b4"), (.45, "f5b030"), (.55, "d88a1a"), (1, "ffd873")))
    pen.dot(0, 0, 57, "6a3406")
    pen.dot(0, 0, 55, round_about(0, 10, 60, (0, "3fb4e6"), (.55, "17699f"), (1, "0a3358")))
    for i in range(12):
        x, y = lights.on_circle(62, (i + .5) / 12)
        pen.dot(x, y, 3.6, "8a4a08")
        pen.dot(x, y - .4, 2.9, "fffbe6")
    pen.soft([(-41, -20), (-22, -44), (0, -49), (22, -44), (41, -20), (20, -30), (0, -33), (-20, -30)])
    pen.paint_in("ffffff", .2)
    pen.new_path()


@files.still("reward_label", 132, 36)
def label(pen):
    """Under the number."""
    pen.box(-64, -16, 128, 32, 15)
    pen.paint_in("5a2a04")
    pen.box(-62.5, -14.5, 125, 29, 14)
    pen.paint_in(down(-15, 15, (0, "ffe594"), (1, "d88a1a")))
    pen.box(-60, -12, 120, 24, 12)
    pen.paint_in(down(-12, 12, (0, "0a2a46"), (1, "123f66")))
    pen.new_path()


@files.still("reward_spark", 48)
def spark(pen):
    lights.star(pen, 0, 0, 11, "ffe28a")


@files.still("reward_band", 568, 200)
def band(pen):
    """Behind the whole row, stretched to the width of the screen; its ends fade."""
    pen.push_group()
    pen.box(-284, -90, 568, 180)
    pen.paint_in(down(-90, 90, (0, "1f7fb8", .75), (.16, "0e4a78", .7), (.5, "0a3358", .62), (.84, "0e4a78", .7),
                      (1, "1f7fb8", .75)))
    for y in (-90, 90):
        pen.box(-284, y - 2, 568, 4)
        pen.paint_in("ffd873")
    pen.new_path()
    pen.pop_group_to_source()
    pen.mask(across(-284, 284, (0, "000000", 0), (.3, "000000", 1), (.7, "000000", 1), (1, "000000", 0)))


@files.still("reward_ribbon", 560, 104)
def ribbon(pen):
    """Lies over the row with folded ends."""
    red, edge, thread = "d23a22", "5a1206", "ffd873"
    for side in (-1, 1):
        pen.shape([(side * 176, -14), (side * 274, -14), (side * 250, 15), (side * 274, 44), (side * 176, 44)])
        pen.paint_in(down(-14, 44, (0, darker(red, .15)), (1, darker(red, .45))))
        pen.outline(edge, 3)
        for y in (-8, 38):
            pen.line([(side * 222, y), (side * (264 if y < 0 else 265), y)], thread, 2, .8)
        pen.shape([(side * 216, 30), (side * 176, 30), (side * 176, 44)])
        pen.paint_in(edge)
        pen.new_path()
    pen.box(-218, -42, 436, 72, 8)
    pen.paint_in(down(-42, 30, (0, lighter(red, .25)), (.5, red), (1, darker(red, .25))))
    pen.outline(edge, 3)
    pen.new_path()
    for y in (-35, 23):
        pen.line([(-211, y), (211, y)], thread, 2.6)
