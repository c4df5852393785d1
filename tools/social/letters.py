"""Letters: the two backgrounds of their rows, and the seal."""
from sea.pen import darker, down, lighter
from sea.sheet import Page

page = Page("Image/letters")
save = page.save


def paper(name, color, rim):
    def row(pen):
        pen.box(2, 2, 56, 56, 12)
        pen.paint_in(down(2, 58, (0, lighter(color, .2)), (1, darker(color, .2))))
        pen.outline(rim, 2.5)
    page.add(name, 60, 60, row)


paper("mail_nrd_itembg", "215279", "8ed0f0")
paper("mail_hrd_itembg", "223e54", "4f7590")


@page.still("mail_seal", 48, 40)
def seal(pen):
    """An envelope."""
    pen.box(-20, -14, 40, 28, 4)
    pen.paint_in(down(-14, 14, (0, "fff4dc"), (1, "e8cf9a")))
    pen.outline("6a4218", 2)
    pen.new_path()
    pen.line([(-18, -12), (0, 4), (18, -12)], "6a4218", 2)
    pen.dot(0, 5, 6, "c8321e")
