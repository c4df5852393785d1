"""A racing hound from the side, looking right: bones that gallop or stand, and one skin around them."""
import math

from sea.pen import curve, darker, down, lighter, mix, rgb, round_about, smooth

TURN = 2 * math.pi

# Lengths in parts of a hundred of its height at the withers; x forwards, y down, the ground at 0.
BACK = -14, -95  # where the spine bends
HIP, SHOULDER, TAIL = (-35, -82), (39, -74), (-50, -89)
TRUNK = ((-51, -88), (-44, -97), (-30, -102), (-12, -103), (4, -101), (20, -99), (34, -100), (45, -93), (53, -81),
         (54, -69), (47, -57), (34, -48), (18, -46), (4, -51), (-10, -60), (-22, -67), (-34, -66), (-46, -68),
         (-53, -78))
JACKET = ((28, -101), (16, -101.5), (4, -102.6), (-12, -104.6), (-14, -90), (-14, -74), (-11, -58.5), (2, -51),
          (20, -44.5), (25, -54), (27, -70), (29, -86))
GLOSS = (-45, -90), (-28, -97), (-10, -98.5), (10, -96.5), (30, -95), (28, -90), (10, -91), (-10, -93), (-28, -91)
# From the middle of the skull.
HEAD = ((-11, 0), (-8, -8), (0, -11.5), (8, -10.5), (15, -6.5), (26, -3), (36, -.5), (39.5, 3), (37, 7.5), (27, 9.5),
        (14, 10.5), (2, 12), (-7, 9))
JAW = ((0, 5), (12, 7), (24, 8), (32, 8.6), (34, 10.6), (30, 13), (18, 14), (6, 14), (-4, 11))
EARS = {"folded": ((4, 2), (1, -5), (-7, -7), (-16, -5), (-25, 1.5), (-15, 2), (-6, 5)),
        "long": ((5, 1), (0, -6), (-10, -8), (-22, -7), (-33, -3), (-41, 4), (-30, 6), (-18, 7.5), (-7, 5)),
        "small": ((4, 2), (2, -6), (-5, -9), (-13, -7), (-18, 0), (-10, 3), (-4, 4))}
DROOPS = {"folded": 14, "long": -74, "small": 30}
# Of long hair: how far along a line, and how long.
LOCKS = (.08, .2), (.3, .8), (.5, 1), (.48, .74), (.72, .66), (.7, .46), (.95, .08)


def turned(point, about, angle):
    x, y = point[0] - about[0], point[1] - about[1]
    sine, cosine = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    return about[0] + x * cosine - y * sine, about[1] + x * sine + y * cosine


def ink_on(cloth):
    return "1c1208" if sum(rgb(cloth)) > 2.4 else "ffffff"


def between(a, b, part):
    return tuple(x + (y - x) * part for x, y in zip(a, b))


def rounds(*keys):
    """A smooth way through (time, values...) that returns to its beginning after 1."""
    keys = sorted((time % 1, *values) for time, *values in keys)
    wide = [(time + turn, *values) for turn in (-1, 0, 1) for time, *values in keys]
    parts = [curve([(key[0], key[i]) for key in wide]) for i in range(1, len(keys[0]))]
    return lambda time: [part(time % 1) for part in parts]


def bent(start, end, upper, lower, side):
    """Where a knee lies between two joints, and the end as far as the bones reach."""
    far = math.dist(start, end)
    reach = min(max(far, abs(upper - lower) + .1), (upper + lower) * .998)
    end = between(start, end, reach / far)
    along = (upper * upper - lower * lower + reach * reach) / (2 * reach)
    away = math.sqrt(max(0, upper * upper - along * along)) * side
    x, y = (end[0] - start[0]) / reach, (end[1] - start[1]) / reach
    return (start[0] + x * along - y * away, start[1] + y * along + x * away), end


# The gallop. Both pairs of legs leave the ground twice in a round: stretched out, and gathered under the belly.
# When, where the paw is, how far the bone above it leans forwards, and how far the toes hang.
HIND = rounds((.02, 32, 0, -40, 0), (.11, -14, 0, 4, 0), (.19, -66, -2, 50, 20), (.30, -112, -27, 70, 70),
              (.46, -114, -40, 66, 80), (.60, -84, -38, 34, 70), (.73, -34, -30, 0, 50), (.86, 14, -22, -38, 10))
FORE = rounds((.57, 86, 0, -36, 0), (.66, 42, 0, -2, 0), (.75, -6, -2, 36, 30), (.86, -30, -22, 60, 80),
              (.98, 12, -28, 62, 100), (.12, 64, -40, 26, 85), (.25, 98, -46, -14, 45), (.37, 118, -46, -60, 10),
              (.47, 112, -30, -52, 0))
# The hips' turn, the chest's, the height of the body.
SPINE = rounds((.0, -32, 8, 2), (.12, -15, 0, 2), (.28, 11, -7, -3), (.42, 14, -3, -5), (.56, 6, 5, 1), (.72, -8, 8, 2),
               (.88, -30, 10, -4))


class Pose:
    """Where the bones are."""

    def __init__(self, hips=0, chest=0, lift=0):
        self.hips, self.chest, self.lift = hips, chest, lift
        self.legs = []  # the far ones first: hind and fore, each from the hip or shoulder to the toes
        self.head, self.nod, self.gape = (71, -116), 6, 0  # the middle of the skull, how far nose and jaw sink
        self.tail, self.ears, self.runs = [], 0, False

    def skin(self, point):
        """Where a point of the standing trunk has gone."""
        part = min(1, max(0, (point[0] + 40) / 46))
        part = part * part * (3 - 2 * part)
        x, y = between(turned(point, BACK, self.hips), turned(point, BACK, self.chest), part)
        return x, y + self.lift

    def stand_on(self, hind, fore):
        self.legs.append((self.leg(HIP, (34, 38, 26), -1, *hind), self.leg(SHOULDER, (27, 32, 18), 1, *fore)))

    def leg(self, root, bones, side, x, y, lean, hang):
        heel, root = (x - 4, y - 4), self.skin(root)
        ankle = turned((heel[0], heel[1] - bones[2]), heel, lean)
        knee, ankle = bent(root, ankle, *bones[:2], side)
        return [root, knee, ankle, heel, turned((heel[0] + 7, heel[1] + .4), heel, hang)]


def gallop(time):
    pose = Pose(*SPINE(time))
    pose.runs = True
    pose.stand_on(HIND(time - .07), FORE(time + .07))
    pose.stand_on(HIND(time), FORE(time))
    sway = math.sin(TURN * (time - .1))
    pose.head, pose.nod, pose.gape = (84 + sway, -112 - sway), 10 + 2 * sway, 13
    pose.tail = [(x, y - wide * math.sin(TURN * (time - late)))
                 for x, y, wide, late in ((-17, 8, 3, .1), (-36, 12, 7, .2), (-55, 9, 11, .32), (-72, 1, 13, .44))]
    pose.ears = 10 * math.sin(TURN * (time - .25))
    return pose


def stand(time, head=(71, -116), nod=6, gape=0, tail="low"):
    breath, wag = math.sin(TURN * time), math.sin(TURN * time + 1)
    pose = Pose(0, -.6 * breath, -.5 * breath)
    pose.stand_on((-36, -1.5, 2, 0), (45, -1.5, -2, 0))
    pose.stand_on((-54, 0, 4, 0), (33, 0, 0, 0))
    pose.head, pose.nod, pose.gape = (head[0], head[1] - .9 * breath), nod + .8 * breath, gape * (1 + .4 * breath)
    ways = {"still": ((-9, 13, 0, 0), (-15, 30, -1, 0), (-17, 46, -3, 0), (-24, 58, -6, -2)),
            "low": ((-13, 13, 0, 0), (-21, 31, -1, 0), (-28, 47, -4, -1), (-41, 56, -9, -5)),
            "high": ((-15, 0, 0, -1), (-29, -9, -1, -2), (-37, -24, -5, -1), (-36, -43, -11, 2))}
    pose.tail = [(x + u * wag, y + v * wag) for x, y, u, v in ways[tail]]
    pose.ears = 3 * breath
    return pose


class Skin:
    """Many shapes that are painted as one."""

    def __init__(self, *shapes):
        self.shapes = []
        for shape in shapes:
            self.add(shape)

    def add(self, points):
        area = sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(points, points[1:] + points[:1]))
        self.shapes.append(points if area > 0 else points[::-1])

    def limb(self, joints, radii):
        line = smooth([(*joint, radius) for joint, radius in zip(joints, radii)], closed=False)
        for (x, y, r), (u, v, s) in zip(line, line[1:]):
            far, way = math.hypot(u - x, v - y), math.atan2(v - y, u - x)
            if far <= abs(r - s):
                continue
            lean = math.acos((r - s) / far)
            ends = [(x, y, r, way + lean + i * (TURN - 2 * lean) / 8) for i in range(9)]
            ends += [(u, v, s, way - lean + i * 2 * lean / 8) for i in range(9)]
            self.add([(x + r * math.cos(turn), y + r * math.sin(turn)) for x, y, r, turn in ends])
        return self

    def trace(self, pen):
        pen.new_path()
        for shape in self.shapes:
            pen.move_to(*shape[0])
            for point in shape[1:]:
                pen.line_to(*point)
            pen.close_path()


def patch(pen, points, color, alpha=1):
    pen.shape(smooth(points))
    pen.paint_in(color, alpha)
    pen.new_path()


def blush(pen, points, color, width, alpha):
    """Colour that fades to both sides of a line."""
    for i in range(1, 17):
        pen.line(points, color, width * i / 16, 1 - (1 - alpha) ** (1 / 16))


def locks(line, depth):
    """Long hair that falls from a line and points to its end."""
    line = smooth(line, closed=False, steps=8)
    edge = []
    for part, long in LOCKS:
        i = min(round(part * len(line)), len(line) - 2)
        (x, y), (u, v) = line[i], line[i + 1]
        far = math.dist((x, y), (u, v)) or 1
        u, v = (u - x) / far, (v - y) / far
        edge.append((x + depth * long * (v * .8 + u * .3), y + depth * long * (.25 - u * .8 + v * .3)))
    return line + smooth(edge[::-1], closed=False)


class Hound:
    """Its coat's colours are those of back, side and belly."""
    INK = 1.9

    def __init__(self, number, jacket, coat, ink, feet=None, **more):
        self.number, self.cloth, self.ink = number, jacket, ink
        self.back, self.side, self.belly = coat
        self.feet = feet or self.side
        self.size = more.get("size", 1)
        self.bulk = more.get("bulk", 1)
        self.skull = more.get("skull", 1.1)
        self.ears = more.get("ears", "folded")
        self.plume, self.rough = more.get("plume", 0), more.get("rough", 0)  # long hair on the tail, and elsewhere
        self.striped = more.get("striped", False)
        self.marks = more.get("marks")  # draws on the coat

    def trunk(self, pose, points):
        return [pose.skin((x, -95 + (y + 95) * self.bulk)) for x, y in points]

    def face(self, pose, points, gape=0):
        places = [turned(point, (0, 8), gape) for point in points]
        places = [(pose.head[0] + x * self.skull, pose.head[1] + y * self.skull) for x, y in places]
        return [turned(place, pose.head, pose.nod) for place in places]

    def hind(self, leg):
        hip, knee, hock, heel, toes = leg
        joints = [hip, between(hip, knee, .55), knee, between(knee, hock, .35), between(knee, hock, .75), hock,
                  between(hock, heel, .5), heel]
        radii = [r * self.bulk for r in (17, 15.5, 11, 8, 4.6, 4.6, 3.7, 4.2)]
        return Skin().limb(joints, radii).limb([heel, toes], (4.3, 4))

    def fore(self, leg):
        shoulder, elbow, wrist, heel, toes = leg
        joints = [shoulder, between(shoulder, elbow, .6), elbow, between(elbow, wrist, .4), wrist,
                  between(wrist, heel, .5), heel]
        radii = [r * self.bulk for r in (14, 11, 7.6, 5.8, 4.3, 3.8, 4.1)]
        return Skin().limb(joints, radii).limb([heel, toes], (4.2, 4))

    def draw(self, pen, pose):
        for leg, limb in zip(pose.legs[0][::-1], (self.fore, self.hind)):
            self.paint_leg(pen, leg, limb(leg), .42)
        self.mouth(pen, pose)
        root = pose.skin(TAIL)
        tail = [(root[0] + x, root[1] + y) for x, y in pose.tail]
        limbs = [(leg, limb(leg)) for leg, limb in zip(pose.legs[1][::-1], (self.fore, self.hind))]
        skin = Skin(smooth(self.trunk(pose, TRUNK)), smooth(self.face(pose, HEAD)),
                    smooth(self.face(pose, JAW, pose.gape)), self.neck(pose), *self.hair(pose, [root] + tail),
                    *(shape for _, limb in limbs for shape in limb.shapes))
        skin.limb([(root[0] + 5, root[1] + 3)] + tail, [r * self.bulk for r in (6, 4.2, 3.2, 2.4, 1.3)])
        skin.trace(pen)
        pen.outline(self.ink, 2 * self.INK)
        pen.paint_in(self.side)
        pen.save()
        pen.clip()
        self.shade(pen, pose)
        pen.restore()
        for (leg, limb), reach in zip(limbs, (27, 34)):  # they grow out of the trunk
            pen.push_group()
            self.paint_leg(pen, leg, limb)
            pen.pop_group_to_source()
            pen.mask(round_about(*leg[0], reach * self.bulk, (.6, self.ink, 0), (1, self.ink, 1)))
            pen.glow(*between(leg[0], leg[1], .3), reach * .55, mix(self.side, self.belly, .7), .9)
        self.jacket(pen, pose)
        pen.save()
        pen.translate(*pose.head)
        pen.rotate(math.radians(pose.nod))
        pen.scale(self.skull, self.skull)
        self.look(pen, pose)
        pen.restore()

    def paint_leg(self, pen, leg, skin, dim=0):
        skin.trace(pen)
        pen.outline(self.ink, 2 * self.INK)
        pen.paint_in(mix(self.side, self.ink, dim))
        pen.save()
        pen.clip()
        _, _, ankle, heel, toes = leg
        pen.line([between(ankle, heel, .5), heel, toes], mix(self.feet, self.ink, dim), 14)
        if self.striped:
            for (x, y), (u, v) in zip(leg[:2], leg[1:3]):
                for part in (.35, .6, .85):
                    middle, across = between((x, y), (u, v), part), ((v - y) * .16, (x - u) * .16)
                    pen.line([(middle[0] - across[0], middle[1] - across[1]), middle], self.ink, 2.4, .7)
        pen.restore()
        pen.new_path()

    def shade(self, pen, pose):
        spine = self.trunk(pose, TRUNK[:7]) + self.face(pose, HEAD[1:7])
        keel = [*self.face(pose, HEAD[-3:-1]), self.throat(pose)] + self.trunk(pose, TRUNK[9:14])
        blush(pen, keel, self.belly, 34, .95)
        blush(pen, spine, self.back, 30, .95)
        blush(pen, keel, self.ink, 9, .25)
        if self.striped:
            for x in range(-54, 60, 8):
                stripe = (x + 6, -108), (x + 2, -96), (x, -84), (x - 4, -72 + x % 3 * 4)
                pen.line(self.trunk(pose, stripe), self.ink, 2.6, .7)
        if self.marks:
            self.marks(self, pen, pose)
        patch(pen, self.trunk(pose, GLOSS), "ffffff", .26)

    def throat(self, pose):
        return between(self.face(pose, ((0, 12),))[0], pose.skin((53, -80)), .55)

    def neck(self, pose):
        nape, middle, chin = self.face(pose, ((-8, -7), (4, 0), (0, 12)))
        return smooth([pose.skin((18, -98)), between(pose.skin((32, -99)), nape, .5), nape, middle, chin,
                       self.throat(pose), pose.skin((54, -76)), pose.skin((48, -62)), pose.skin((24, -70))])

    def hair(self, pose, tail):
        shapes = [locks(tail, self.plume)] if self.plume else []
        if self.rough:
            lines = (self.face(pose, ((28, 8), (14, 9), (-2, 8))), self.trunk(pose, ((54, -90), (54, -74), (44, -56))),
                     self.trunk(pose, ((-36, -98), (-48, -92), (-54, -76))))
            shapes += [locks(line, self.rough) for line in lines]
        return shapes

    def jacket(self, pen, pose):
        pen.shape(smooth(self.trunk(pose, JACKET)))
        pen.outline(self.ink, 2 * self.INK)
        pen.paint_in(down(-105, -45, (0, lighter(self.cloth, .25)), (.5, self.cloth), (1, darker(self.cloth, .25))))
        pen.new_path()
        (x, y), (u, v) = self.trunk(pose, ((7, -77), (27, -77)))
        pen.save()
        pen.translate(x, y)
        pen.rotate(math.atan2(v - y, u - x) * .8)
        ink = ink_on(self.cloth)
        pen.words(str(self.number), 0, 0, 40, ink, darker(self.cloth, .6) if ink == "ffffff" else None, 1.6)
        pen.restore()

    def mouth(self, pen, pose):
        if pose.gape < 3:
            return
        pen.shape(self.face(pose, ((0, 6), (31, 8))) + self.face(pose, ((27, 11), (0, 11)), pose.gape))
        pen.paint_in("6a1420")
        patch(pen, self.face(pose, ((8, 7), (20, 5.5), (30, 6), (36, 11), (30, 12), (18, 11)), pose.gape), "ff8a94")

    def look(self, pen, pose):
        pen.save()
        pen.translate(-4, -6)
        pen.rotate(math.radians(pose.ears + (0 if pose.runs else DROOPS[self.ears])))
        pen.shape(smooth(EARS[self.ears]))
        pen.paint_in(mix(self.back, self.ink, .15))
        pen.outline(self.ink, 1.7)
        pen.restore()
        pen.new_path()
        pen.ellipse(37.2, 1.8, 4, 3.4, 14)
        pen.paint_in("14100e")
        pen.new_path()
        pen.dot(36.4, .4, 1.2, "ffffff", .8)
        pen.line([(35, 7), (27, 9), (14, 9), (8, 6)], self.ink, 1.4)
        pen.dot(9.5, -2.5, 5.2, self.ink)
        pen.dot(9.7, -2.5, 4.3, "ffffff")
        pen.dot(10.9, -2.3, 3.3, "1c120c")
        pen.dot(11.8, -3.6, 1.2, "ffffff")
