"""Small things of the seasons, for wreaths, wallpapers and the paws of cats. Each stands upright around 0,0, 40 units across."""
from drawing import area, blob, soften, star as star_area
from painting import both, cord, disc, dots, flower, joined, moon as moon_area, poly, put, rect, sparkle as sparkle_area

from .pens import BLUE, BROWN, CREAM, GREEN, ICE, LEAF, LIGHT, LILAC, ORANGE, PINK, RED, ROSE, SKY, VIOLET, YELLOW

THIN = 3


def around(g, count):
    return joined(*[put(g, 0, 0, 360 * i / count) for i in range(count)])


def paw_area():
    pad = area('M0,-2 C8,-2 16,7 14,14 C13,20 6,18 0,17 C-6,18 -13,20 -14,14 C-16,7 -8,-2 0,-2 Z')
    return joined(pad, both(blob(16, -3, 5, 7, 24)), both(blob(6.4, -13.5, 5, 7, 8)))


def plump_heart(r):
    return put(both(area('M0,-9 C4,-22 22,-19 21,-4 C20,6 9,13 0,19 L-1,5 Z')).buffer(-2).buffer(2), 0, 0, 0, r / 21)


def paw(pen):
    pen.solid(paw_area(), LIGHT, outline=THIN)


def cat(pen):
    pen.solid(soften(joined(blob(0, 4, 20, 15.5), both(poly((20, 2), (19, -20), (3, -10)))), 2, 1), LIGHT, outline=THIN)
    pen.line('M-12,3 C-11.5,-1 -6.5,-1 -6,3 M12,3 C11.5,-1 6.5,-1 6,3 M-5.5,9 C-5,13 -1,13 0,9 C1,13 5,13 5.5,9', width=2.1)


def sparkle(pen, colour=LIGHT):
    pen.solid(sparkle_area(0, 0, 18).buffer(1.5), colour, outline=THIN, gleam=False)


def star(pen, colour=YELLOW):
    pen.solid(star_area(0, 1, 17), colour, outline=THIN)


def snowflake(pen):
    pen.solid(around(joined(cord('M0,0 L0,-14', 6.4), poly((0, -22), (4.6, -15), (0, -9), (-4.6, -15), r=1.2)), 6), ICE, outline=2.4, gleam=False)
    pen.flat(disc(0, 0, 3.4), SKY)


def mitten(pen):
    pen.solid(joined(rect(-11, -19, 12, 12, 11), cord('M-5,5 L-16,-4', 10)), RED, outline=THIN)
    pen.solid(rect(-12, 9, 13, 20, 4), ICE, outline=THIN, gleam=False)


def heart(pen, colour=RED):
    pen.solid(plump_heart(19), colour, outline=THIN)


def letter(pen):
    pen.solid(rect(-20, -14, 20, 14, 4), CREAM, outline=THIN)
    pen.line('M-18,-12 L0,3 L18,-12', width=2.4)
    pen.solid(put(plump_heart(7), 0, 3), RED, outline=2)


def clover(pen):
    pen.solid(around(put(plump_heart(10.5), 0, -10.5), 4).union(disc(0, 0, 4)), LEAF, outline=THIN)
    pen.line('M-7,-7 L7,7 M7,-7 L-7,7', width=1.8)


def kite(pen):
    halves = poly((0, -22), (0, -5), (18, -5)).union(poly((0, 22), (0, -5), (-18, -5)))
    pen.solid(poly((0, -20), (15, -5), (0, 20), (-15, -5), r=1), RED, (halves, CREAM), outline=THIN + .6, gleam=False)
    pen.line('M0,-20 L0,20 M-15,-5 L15,-5', width=2.2)


def cloud(pen):
    pen.solid(joined(rect(-22, -1, 22, 13, 7), disc(-7, -3, 10), disc(7, -4, 9), disc(0, -7, 9)), ICE, outline=THIN)


def drop(pen):
    pen.solid(joined(disc(0, 6, 12.5), disc(0, -17, 1.5)).convex_hull, SKY, outline=THIN)


def canopy(r, scallops=4):
    step = 2 * r / scallops
    dome = blob(0, 0, r, r * .82).intersection(rect(-r, -r, r, 0))
    return soften(dome.difference(joined(*[blob(-r + step * (i + .5), r * .04, step / 2, r * .17) for i in range(scallops)])), r * .025, 0)


def umbrella(pen):
    pen.solid(cord('M0,-4 L0,15 C0,22 -8,22 -8,15', 3.6), LIGHT, outline=2)
    pen.solid(canopy(21), BLUE, outline=THIN)


def blossom(pen, colour=ROSE):
    pen.solid(flower(0, 0, 19), colour, outline=THIN, gleam=False)
    pen.solid(disc(0, 0, 5.5), YELLOW, outline=2.2, gleam=False)


def tulip(pen, colour=RED):
    pen.solid(soften(area('M-16,-17 L-7,-8 L0,-20 L7,-8 L16,-17 C20,6 12,17 0,17 C-12,17 -20,6 -16,-17 Z'), 1.5, 1), colour, outline=THIN)


def butterfly(pen):
    pen.solid(both(blob(8, 9, 8, 9, -30)), PINK, outline=THIN, gleam=False)
    pen.solid(both(blob(11, -6, 9.5, 12.5, 35)), LILAC, (both(disc(12, -8, 3.6)), CREAM), outline=THIN, gleam=False)
    pen.solid(cord('M0,-8 L0,11', 5), VIOLET, outline=2, gleam=False)


def strawberry(pen):
    pen.solid('M0,-13 C12,-17 20,-9 16,3 C13,13 5,20 0,20 C-5,20 -13,13 -16,3 C-20,-9 -12,-17 0,-13 Z', RED, outline=THIN)
    pen.flat(joined(*[blob(x, y, 1.3, 2) for x, y in ((-9, 0), (0, 1), (9, 0), (-4.5, 8), (4.5, 8), (0, 14))]), CREAM)
    pen.solid(poly((0, -21), (3, -16), (12, -16), (7, -12), (8, -8), (0, -10), (-8, -8), (-7, -12), (-12, -16), (-3, -16), r=1.2), LEAF,
              outline=2.4, gleam=False)


def cherries(pen):
    pen.solid(cord('M-9,6 C-7,-6 -2,-13 4,-18 C8,-10 10,-2 10,8', 3), LEAF, outline=1.8, gleam=False)
    for x, y in ((-10, 9), (10, 11)):
        pen.solid(disc(x, y, 9.5), RED, outline=THIN)


def shell(pen):
    pen.solid(rect(-8, 9, 8, 18, 3), PINK, outline=THIN, gleam=False)
    pen.solid(joined(*[put(joined(disc(0, -24, 6.5), disc(0, 0, 2)).convex_hull, 0, 13, turn) for turn in (-44, -22, 0, 22, 44)]), ROSE, outline=THIN)
    pen.line('M-2,6 L-4,-7 M2,6 L4,-7 M-5,7 L-12,-3 M5,7 L12,-3', width=1.7)


def starfish(pen):
    pen.solid(soften(around(joined(disc(0, -17, 3.6), disc(0, 0, 8)).convex_hull, 5), 0, 2), ORANGE, outline=THIN, gleam=False)
    pen.flat(around(disc(0, -9, 1.6), 5).union(disc(0, 0, 2)), CREAM)


def fish(pen):
    pen.solid(joined(blob(-4, 0, 16, 11), poly((8, 0), (20, -9), (20, 9), r=1.5)), SKY, outline=THIN)
    pen.flat(disc(-11, -2, 2.1), '#3F1F3A')


def sunflower(pen):
    pen.solid(around(blob(0, -13, 4.8, 8), 10).union(disc(0, 0, 9)), YELLOW, outline=THIN, gleam=False)
    pen.solid(disc(0, 0, 8.5), BROWN, outline=2.4)


def sailboat(pen):
    pen.solid(poly((2, -21), (17, 4), (2, 4), r=1), CREAM, outline=THIN)
    pen.solid(poly((-3, -13), (-3, 4), (-14, 4), r=1), CREAM, outline=THIN)
    pen.solid(poly((-18, 10), (18, 10), (11, 19), (-11, 19), r=1.5), RED, outline=THIN)


def apple(pen):
    pen.solid(cord('M0,-8 L-2,-19', 3.4), BROWN, outline=2, gleam=False)
    pen.solid(both(blob(6, 3, 12.5, 15.5, 10)), RED, outline=THIN)
    pen.solid(blob(8, -16, 7.5, 4, -25), LEAF, outline=2.4, gleam=False)


def book(pen):
    pen.solid(rect(-15, -19, 15, 19, 4), BLUE, (rect(-11, 11, 16, 16, 2), CREAM), outline=THIN)
    pen.flat(put(paw_area(), 0, -5, 0, .4), CREAM)


def pumpkin(pen):
    pen.solid(cord('M0,-10 L2,-18', 6), GREEN, outline=2.4, gleam=False)
    pen.solid(both(blob(8, 3, 12.5, 15)), ORANGE, outline=THIN)
    pen.solid(blob(0, 3, 8, 15.5), ORANGE, outline=2.2, gleam=False)


def moon(pen):
    pen.solid(moon_area(0, 0, 18), YELLOW, outline=THIN)


def maple(pen, colour=ORANGE):
    half = poly((0, -22), (5, -12), (9, -14), (8, -3), (15, -10), (16, -6), (21, -6), (17, 3), (19, 6), (8, 13), (0, 12), r=1)
    pen.solid(joined(both(half), cord('M0,10 L0,20', 3.4)), colour, outline=THIN, gleam=False)
    pen.line('M0,11 L0,-9 M-10,1 L0,9 L10,1', width=1.7)


def acorn(pen):
    pen.solid(joined(rect(-11, -6, 11, 8), blob(0, 8, 11, 13)), '#E8B36A', outline=THIN)
    pen.solid(joined(blob(0, -2, 14, 12).intersection(rect(-17, -20, 17, -2)).buffer(1.5), cord('M0,-14 L2,-20', 4)), BROWN, outline=THIN)


def toadstool(pen):
    pen.solid(rect(-7, -2, 7, 19, 5), CREAM, outline=THIN, gleam=False)
    pen.solid(blob(0, 2, 18, 18).intersection(rect(-20, -20, 20, 2)).buffer(2.5), RED, outline=THIN, gleam=False)
    pen.flat(dots(((-10, -3), (1, -10), (10, -2)), 3.3), CREAM)


def cup(pen):
    pen.solid(disc(15, 0, 8.5).difference(disc(15, 0, 3.6)), CREAM, outline=THIN)
    pen.solid(blob(-3, -8, 17, 23).intersection(rect(-30, -11, 30, 14)).buffer(1), CREAM, outline=THIN)
    pen.flat(put(plump_heart(6), -3, 0), RED)


def berries(pen):
    for x, y in ((0, -8), (-9, 6), (9, 6)):
        pen.solid(disc(x, y, 9), RED, outline=THIN)


def bauble(pen, colour=BLUE):
    pen.solid(rect(-5, -20, 5, -10, 2), LIGHT, outline=2.4, gleam=False)
    pen.solid(disc(0, 3, 16), colour, (cord('M-17,1 C-8,8 8,8 17,1', 5), CREAM), outline=THIN)


def fir(pen):
    pen.solid(rect(-4, 12, 4, 21, 1), BROWN, outline=THIN)
    pen.solid(both(poly((0, -21), (10, -8), (5, -8), (14, 3), (8, 3), (18, 14), (0, 14), r=1.4)), GREEN, outline=THIN)


def present(pen):
    pen.solid(both(blob(7, -14, 7, 4.6, -28)), YELLOW, outline=2.4, gleam=False)
    pen.solid(rect(-16, -10, 16, 19, 4), RED, (rect(-3.5, -12, 3.5, 20), YELLOW), outline=THIN)


# The leaves of wreaths: each grows upwards from 0,0 and is 44 units long.
def laurel():
    return soften(both(area('M0,0 C13,-10 15,-28 0,-46 L-1,-20 Z')), 1.2, 0)


def round_leaf():
    return joined(blob(0, -26, 13.5, 16), disc(0, -2, 2)).convex_hull


def fir_twig():
    return both(poly((0, -47), (8, -33), (4, -33), (12, -20), (6, -20), (14, -7), (0, -1), r=1.5))


def holly():
    bites = both(dots(((19, -7), (21, -24), (16, -42)), 10))
    return soften(blob(0, -23, 17, 26).difference(bites), 1, 0)


def oak():
    return soften(joined(both(blob(6, -14, 8, 5.5, -35)), both(blob(7, -26, 9, 6, -35)), blob(0, -36, 7, 9), cord('M0,0 L0,-30', 6)), 0, 1)


def wheat():
    return joined(*[both(blob(5.5, y, 5, 9.5, 32)) for y in (-11, -26)], blob(0, -39, 5.5, 10), cord('M0,0 L0,-30', 6))


def willow():
    return soften(both(area('M0,0 C9,-12 11,-32 0,-50 L-1,-20 Z')), 1.2, 0)
