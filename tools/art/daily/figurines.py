"""The twelve cats on the trophies. Each stands on 0,0; in its month's size it may reach 136 units to the sides and 270 up."""
import math

from shapely.geometry import LineString, Point

from drawing import area, blob, flat, soften, star as star_area, taper
from painting import bands, both, cord, disc, dots, joined, poly, put, rect

from . import motifs
from .pens import (BLUE, CREAM, DARK, DEEP, GREEN, ICE, LEAF, LIGHT, METAL, ORANGE, PINK, PLUM, RED, ROSE, SHINE, SKY,
                   VIOLET, YELLOW)

FACE = area('M0,-31 C28,-31 50,-16 50,11 C50,33 29,42 0,42 C-29,42 -50,33 -50,11 C-50,-16 -28,-31 0,-31 Z')
EAR = area('M46,2 C47,-8 48,-29 44,-41 C42.5,-46 38,-47 34,-44.5 C25,-39 17,-34 8,-28 Z')
INNER_EAR = area('M39,-13 C40,-22 40,-30 38,-36 C31,-32 26,-29 21,-25 C29,-22 35,-18 39,-13 Z')
PADS = joined(blob(0, 5.5, 7.5, 6), dots(((-8.5, -4.5), (0, -9), (8.5, -4.5)), 3.3))
RESTING_ARM = 'M-26,-80 C-42,-78 -56,-70 -64,-60'
BODY = both(area('M0,-104 L28,-104 C42,-82 54,-48 52,-22 C51,-6 42,0 28,0 L-1,0 Z'))


def thing(pen, motif, x, y, scale=1, turn=0, **more):
    with pen.at(x, y, turn, scale):
        motif(pen, **more)


def eye(pen, mood):
    if mood == 'open':
        pen.flat(blob(0, 0, 9, 10.6), PLUM)
        pen.flat(joined(disc(3, -4.2, 3.7), disc(-3.2, 4.2, 1.9)), SHINE)
    else:
        pen.line('M-9,4 C-6,-7 6,-7 9,4' if mood == 'happy' else 'M-9,-1 C-6,7 6,7 9,-1', PLUM, 5.2)


def head(pen, eyes='open', mouth='w', look=(0, 0)):
    """Around 0,0, 100 units wide. `look` moves the features."""
    x, y = look
    stripes = joined(*[taper([(side * 11 + x, -34), (side * 9 + x, -34 + length)], 7) for side, length in ((0, 19), (-1, 14), (1, 14))])
    pen.solid(soften(joined(FACE, both(EAR)), 0, 6), METAL, (stripes, DARK), (blob(x, 27 + y, 19, 13), LIGHT), gleam=False)
    pen.flat(both(INNER_EAR), PINK)
    pen.line('M36,-9 C40,-4 43,2 43.5,9', SHINE, 4.6)
    with pen.at(x, y):
        pen.flat(both(blob(32, 22, 7.5, 5)), PINK)
        for side in (-1, 1):
            with pen.at(side * 21, 8):
                eye(pen, eyes)
        if mouth == 'laugh':
            pen.solid('M-9,21.5 C-4,24 4,24 9,21.5 C10,30 6,35 0,35 C-6,35 -10,30 -9,21.5 Z', '#A8324F', (blob(0, 33, 6, 4.5), PINK), outline=3, gleam=False)
        else:
            pen.line('M-9,22 C-8,27.5 -1.5,27.5 0,21.5 C1.5,27.5 8,27.5 9,22', PLUM, 3.4)
        pen.flat('M-4.8,14.5 C-4.8,12.4 4.8,12.4 4.8,14.5 C4.8,17 1.6,19.6 0,19.6 C-1.6,19.6 -4.8,17 -4.8,14.5 Z', RED)


def tail(pen, way):
    line = LineString(flat(way))
    rings = [line.interpolate(share, normalized=True) for share in (.98, .76, .56)]
    tip = rings[0].coords[0]
    marks = joined(disc(*tip, 13), *[Point(tip).buffer(Point(tip).distance(ring) + 9).difference(Point(tip).buffer(Point(tip).distance(ring) + 2))
                                     .intersection(ring.buffer(22)) for ring in rings[1:]])
    pen.solid(cord(way, 21), METAL, (marks, DARK), gleam=False)


def body(pen):
    stripes = both(joined(*[taper([(58, y), (37 - shift, y + 4)], 10) for y, shift in ((-62, 6), (-44, 0))]))
    pen.solid(BODY, METAL, (blob(0, -42, 27, 36), LIGHT), (stripes, DARK), gleam=False)


def sole(pen, x, y, turn=0):
    """A hind paw that shows its pads."""
    with pen.at(x, y, turn):
        pen.solid(blob(0, 0, 17, 18.5), LIGHT, gleam=False)
        pen.flat(PADS, PINK)


def sitting(pen):
    body(pen)
    sole(pen, -38, -17, -18)
    sole(pen, 38, -17, 18)


def arm(pen, way, waves=False):
    """From the shoulder, which the body then covers, to the paw. One that waves shows its pads."""
    points = flat(way)
    (x0, y0), (x, y) = points[-2:]
    pen.solid(soften(cord(way, 23).union(disc(x, y, 14.5)), 0, 8), METAL, (disc(x, y, 15), LIGHT), gleam=False)
    with pen.at(x, y, math.degrees(math.atan2(x - x0, y0 - y))):
        if waves:
            pen.flat(put(PADS, 0, 0, 0, .82), PINK)
        else:
            pen.line('M-4.5,-8 L-4.5,-13 M4.5,-8 L4.5,-13', width=2.8)


def mitt(pen, x, y, turn=0):
    """A paw over an edge."""
    with pen.at(x, y, turn):
        pen.solid(blob(0, 0, 16, 12.5), LIGHT, gleam=False)
        pen.line('M-5,4 L-5,10 M5,4 L5,10', width=2.8)


def waves(pen, colour, top, shift=0, reach=112):
    crests = dots([(x + shift, top - 8) for x in range(-160, 161, 40)], 21)
    pen.solid(soften(rect(-reach, top, reach, 0, 12).difference(crests), 2.5, 0), colour, gleam=False)
    pen.line(''.join('M%d,%g L%d,%g ' % (x + shift, top * .24, x + shift + 16, top * .24) for x in (-88, -28, 52)), ICE, 3)


def january(pen):
    """Downhill on a sledge."""
    pen.solid(soften(area('M-108,0 C-112,-34 -84,-44 -50,-36 C0,-26 60,-8 104,-14 C112,-12 112,0 104,0 Z'), 4, 0), ICE)
    with pen.at(-2, -24, 9):
        pen.solid(cord('M-50,-26 L-54,-4 M36,-26 L40,-4', 10), DARK, gleam=False)
        pen.solid(cord('M-88,-4 L72,-4 C106,-4 112,-48 88,-50 C78,-50 74,-42 78,-36', 11), LIGHT, gleam=False)
        pen.solid(rect(-82, -38, 68, -22, 8), METAL)
        with pen.at(-8, -36, 0, .88):
            tail(pen, 'M-40,-18 C-74,-14 -94,-28 -92,-58')
            pen.solid('M-20,-98 C-50,-108 -70,-96 -104,-118 L-114,-94 C-80,-72 -50,-86 -20,-78 Z', RED,
                      (joined(cord('M-88,-120 L-100,-76', 7), cord('M-70,-116 L-78,-70', 7)), CREAM), gleam=False)
            arm(pen, 'M32,-72 C52,-74 68,-86 78,-104', waves=True)
            arm(pen, RESTING_ARM)
            body(pen)
            sole(pen, -20, -17, 6)
            sole(pen, 48, -20, 30)
            pen.solid(cord('M-36,-86 C-14,-70 14,-70 36,-86', 19), RED, gleam=False)
            with pen.at(0, -136, -8, 1.32):
                head(pen, 'happy', 'laugh', (3, 0))
                pen.solid(blob(0, -26, 25, 25).intersection(rect(-40, -60, 40, -24)), RED, (bands(-44, 30, 5), CREAM), gleam=False)
                pen.solid(cord('M-23,-23 C-10,-28 10,-28 23,-23', 11), ICE, gleam=False)
                pen.solid(put(motifs.around(disc(0, -5.5, 4.6), 7).union(disc(0, 0, 6)), 0, -57), ICE, gleam=False)


def february(pen):
    """A hug for a big heart."""
    tail(pen, 'M40,-16 C80,-12 100,-34 90,-64 C86,-78 90,-88 100,-92')
    body(pen)
    with pen.at(-4, -152, -10, 1.3):
        head(pen, 'happy')
    with pen.at(0, -58, 5):
        pen.solid(motifs.plump_heart(55), RED)
        pen.line(motifs.plump_heart(55).buffer(-9).boundary, ROSE, 2.4, stroke_dasharray='6 6')
    mitt(pen, -50, -68, -70)
    mitt(pen, 51, -60, 80)
    sole(pen, -42, -17, -22)
    sole(pen, 42, -17, 22)
    thing(pen, motifs.heart, 86, -172, .85, 18, colour=PINK)
    thing(pen, motifs.heart, 62, -214, .58, 8)
    thing(pen, motifs.heart, -92, -104, .62, -18, colour=PINK)


def march(pen):
    """The first wind carries a kite."""
    pen.line('M40,-96 C62,-112 72,-140 72,-176', width=3)
    pen.line('M58,-152 C72,-128 108,-136 100,-108 C96,-92 92,-84 104,-68', width=2.6)
    for x, y, turn, colour in ((92, -129, -50, SKY), (98, -100, 10, YELLOW), (103, -70, -35, PINK)):
        pen.solid(put(both(poly((0, 0), (10, -6), (10, 6), r=1.2)), x, y, turn), colour, outline=2.8, gleam=False)
    thing(pen, motifs.kite, 72, -194, 2.1, 20)
    with pen.at(-28, 0, 0, .94):
        tail(pen, 'M-36,-16 C-76,-10 -96,-30 -92,-66')
        arm(pen, 'M30,-70 C50,-70 66,-82 74,-100')
        arm(pen, RESTING_ARM)
        sitting(pen)
        pen.solid(poly((-34, -94), (34, -94), (4, -62), r=3), LEAF, (dots(((-10, -80), (12, -82), (3, -70)), 2.8), CREAM), gleam=False)
        with pen.at(-4, -140, -9, 1.28):
            head(pen, 'open', 'laugh', (5, -3))


def april(pen):
    """Dry under an umbrella, with both boots in a puddle."""
    pen.solid(soften(joined(rect(-96, -15, 96, 0, 7), blob(0, -12, 70, 10)), 0, 4), SKY, gleam=False)
    with pen.at(14, -176, 12):
        pen.solid(cord('M0,-70 L0,-84', 9), LIGHT, gleam=False)
        panels = blob(0, 6, 50, 84).difference(blob(0, 6, 17, 84)).union(rect(-100, -100, 100, 20).difference(blob(0, 6, 100, 110)))
        pen.solid(motifs.canopy(92, 5), BLUE, (panels, ICE))
    with pen.at(-12, -8, 0, .86):
        tail(pen, 'M-34,-40 C-70,-30 -92,-48 -86,-80')
        for side in (-1, 1):
            with pen.at(side * 22, 0, mirrored=side < 0):
                pen.solid(joined(rect(-14, -40, 14, 0, 5), rect(-10, -19, 27, 0, 9)), RED, gleam=False)
        pen.solid(cord('M60,-190 L60,-62 C60,-44 80,-44 80,-60', 8), LIGHT, gleam=False, outline=3.4)
        arm(pen, 'M-30,-84 C-46,-80 -56,-72 -64,-62')
        arm(pen, 'M30,-70 C42,-68 54,-72 61,-80')
        coat = soften(both(area('M-1,-110 L28,-110 C42,-84 52,-56 56,-34 C36,-26 14,-26 -1,-26 Z')), 5, 0)
        pen.solid(coat, METAL, gleam=False)
        pen.line('M0,-90 L0,-28', width=3)
        pen.flat(dots(((9, -66), (9, -46)), 4), RED)
        with pen.at(-6, -142, -5, 1.3):
            head(pen, 'open', 'w', (0, -1))
    for x, y, scale in ((-104, -150, .6), (104, -106, .6), (92, -56, .48), (-88, -206, .45)):
        thing(pen, motifs.drop, x, y, scale)


def may(pen):
    """The tulips get their water."""
    for x, y, turn, colour in ((68, -80, -12, PINK), (100, -72, 14, RED)):
        pen.solid(cord([(82, -36), (x, y)], 6), LEAF, outline=3, gleam=False)
        thing(pen, motifs.tulip, x, y, .92, turn, colour=colour)
    pen.solid(poly((60, -34), (104, -34), (98, -3), (66, -3), r=3), DARK)
    pen.solid(rect(53, -48, 111, -32, 5), METAL, gleam=False)
    with pen.at(56, -150, 38):
        pen.solid(blob(-20, -2, 19, 20).difference(blob(-20, -2, 11, 12)), SKY, gleam=False)
        pen.solid(joined(cord('M14,10 L42,-14', 10), put(poly((-4, 0), (6, -9), (6, 9), r=2), 44, -16, -38)), SKY, gleam=False)
        pen.solid(poly((-14, -20), (14, -20), (18, 20), (-18, 20), r=4), SKY)
        pen.flat(put(motifs.paw_area(), 0, 1, 0, .46), BLUE)
    arm(pen, 'M-12,-66 C20,-66 37,-90 39,-122')
    with pen.at(-38, 0, 0, .94):
        tail(pen, 'M-34,-16 C-74,-8 -92,-30 -88,-66')
        arm(pen, RESTING_ARM)
        sitting(pen)
        with pen.at(-10, -142, -6, 1.26):
            head(pen, 'happy', 'w', (3, 1))
            for x, y, scale, colour in ((-27, -25, .56, ROSE), (27, -25, .56, ROSE), (0, -32, .66, CREAM)):
                thing(pen, motifs.blossom, x, y, scale, x, colour=colour)
    for x, y in ((112, -118), (99, -112), (117, -103)):
        thing(pen, motifs.drop, x, y, .3)
    thing(pen, motifs.butterfly, 26, -214, 1, 18)


def june(pen):
    """An ice cream as tall as its cat."""
    with pen.at(68, -108, 7):
        cone = poly((-25, 0), (25, 0), (0, 72), r=3)
        pen.solid(cone, LIGHT, (bands(-60, 15, 3, 40).union(bands(-60, 15, 3, -40)), DARK), gleam=False)
        for y, r, colour in ((-12, 31, PINK), (-46, 28, '#8FE3C4'), (-77, 25, CREAM)):
            frill = dots([(r * share, y + 9) for share in (-.8, -.27, .27, .8)], r * .33)
            pen.solid(soften(joined(blob(0, y + 4, r, r * 1.05).intersection(rect(-40, -200, 40, y + 9)), frill), 0, 1.5), colour)
        thing(pen, motifs.strawberry, 1, -108, .72, 8)
    arm(pen, 'M8,-70 C26,-58 44,-60 60,-70')
    with pen.at(-24, 0):
        tail(pen, 'M-36,-16 C-76,-10 -94,-32 -90,-68')
        arm(pen, RESTING_ARM)
        sitting(pen)
        with pen.at(-10, -142, -5, 1.24):
            head(pen, 'open', 'laugh', (5, -2))


def july(pen):
    """Afloat in a ring, in sunglasses."""
    ring = rect(-94, -92, 94, -14, 39)
    stripes = both(area('M22,-70 C32,-54 34,-30 26,-10 L66,-10 C78,-34 68,-62 46,-76 Z'))
    tail(pen, 'M56,-70 C88,-78 104,-100 94,-128')
    waves(pen, BLUE, -46, 20, 106)
    pen.solid(ring, CREAM, (stripes, RED))
    pen.solid(blob(0, -78, 54, 12), DEEP, gleam=False)
    arm(pen, 'M-32,-96 C-58,-98 -78,-112 -88,-134', waves=True)
    with pen.at(0, -22):
        pen.solid(BODY.intersection(joined(blob(0, -56, 54, 12), rect(-60, -120, 60, -56))), METAL, (blob(0, -56, 26, 30), LIGHT), gleam=False)
    mitt(pen, 40, -72, -14)
    with pen.at(2, -156, 6, 1.3):
        head(pen, 'happy', 'laugh')
        pen.line('M-46,0 L-34,3 M-8,3 C-4,0 4,0 8,3 M34,3 L46,0', RED, 5)
        for side in (-1, 1):
            with pen.at(side * 21, 6):
                lens = area('M-15,-9 L15,-9 C17,6 11,12 0,12 C-11,12 -17,6 -15,-9 Z').buffer(1)
                pen.solid(lens, RED, (lens.buffer(-3.4), PLUM), outline=3, gleam=False)
                pen.line('M1,5 L7,-2 M-5,3 L-1,-2', SKY, 2.6)
    waves(pen, SKY, -28)
    thing(pen, motifs.starfish, 92, -176, .75, 15)


def august(pen):
    """Captain of a small boat."""
    pen.solid(cord('M40,-60 L40,-246', 8), LIGHT, gleam=False, outline=3.6)
    pen.solid(poly((44, -250), (76, -240), (44, -229), r=1.5), SKY, outline=3.4, gleam=False)
    pen.solid(soften(area('M48,-220 C88,-190 112,-140 114,-92 C92,-98 68,-96 48,-88 Z'), 2, 0), CREAM, (bands(-180, 40, 17, -4, -80), RED), gleam=False)
    with pen.at(-30, -28, 0, .88):
        tail(pen, 'M-40,-50 C-74,-50 -88,-72 -80,-102')
        body(pen)
        pen.solid(both(poly((0, -70), (38, -96), (42, -76), (18, -66), r=2)), BLUE, gleam=False)
        pen.solid(disc(0, -68, 7), RED, outline=3, gleam=False)
        with pen.at(0, -140, -7, 1.32):
            head(pen, 'open', 'laugh', (2, 0))
            pen.solid(blob(0, -41, 28, 12), ICE)
            pen.solid(cord('M-19,-29 C-8,-32 8,-32 19,-29', 10), BLUE, gleam=False)
            pen.solid(disc(0, -56, 6), RED, outline=3.2, gleam=False)
    pen.solid(soften(area('M-108,-70 C-40,-60 50,-60 114,-76 C106,-36 84,-12 56,-8 L-56,-8 C-84,-12 -102,-36 -108,-70 Z'), 4, 0), METAL,
              (cord('M-112,-68 C-40,-56 50,-56 118,-74', 20), LIGHT))
    for x in (-4, 30, 64):
        pen.solid(disc(x, -37 - x * .04, 7.5), SKY, outline=3.2, gleam=False)
    mitt(pen, -58, -64, 4)
    mitt(pen, -6, -62)
    waves(pen, SKY, -28, 20, 106)


def september(pen):
    """Back to the books."""
    for left, right, top, colour in ((-92, 84, -27, BLUE), (-76, 92, -52, RED)):
        cover = rect(left, top, right, top + 27, 7)
        pen.solid(cover, colour, (rect(left + 22, top + 6.5, right + 9, top + 20.5, 6), CREAM), gleam=False)
        pen.line([(left + 40, top + 13.5), (right - 10, top + 13.5)], '#D9B37C', 2)
    thing(pen, motifs.apple, 72, -70, .95, 8)
    with pen.at(-8, -52, 0, .9):
        tail(pen, 'M-36,-14 C-72,-8 -92,-26 -86,-58')
        body(pen)
        with pen.at(0, -144, 4, 1.34):
            head(pen, 'open', 'w', (0, 2))
            pen.line(both(disc(21, 9.5, 15.5)).boundary, RED, 4.2)
            pen.line('M-6,7 C-3,4 3,4 6,7 M-37,6 L-46,2 M37,6 L46,2', RED, 4)
        sole(pen, -40, -15, -20)
        sole(pen, 40, -15, 20)
        pen.solid(both(area('M-1,-70 C10,-86 28,-90 44,-88 L44,-60 L-1,-50 Z')), CREAM, gleam=False, outline=3.4)
        pen.solid(both(poly((0, -68), (49, -79), (47, -36), (0, -25), r=2)), VIOLET)
        pen.line('M0,-69 L0,-24', width=3.2)
        pen.flat(put(motifs.paw_area(), 22, -52, -10, .52), CREAM)
        mitt(pen, -51, -56, -80)
        mitt(pen, 51, -56, 80)


def october(pen):
    """Who lives in the pumpkin?"""
    tail(pen, 'M56,-70 C92,-78 106,-104 94,-132')
    pen.solid(blob(0, -82, 56, 12), DEEP, gleam=False)
    with pen.at(0, -126, -5, 1.26):
        head(pen, 'open', 'w')
        with pen.at(2, -28, 7):
            pen.solid(soften(area('M-23,-2 C-18,-26 -10,-52 6,-64 C18,-68 30,-58 34,-46 C26,-50 20,-50 16,-46 C18,-30 22,-14 24,-2 Z'), 1.5, 0), VIOLET,
                      (rect(-40, -17, 40, -4), ORANGE))
            pen.solid(cord('M-31,-1 C-12,-5 12,-5 31,-1', 9), VIOLET, gleam=False)
            pen.flat(star_area(1, -32, 6), YELLOW)
    rind = soften(both(joined(blob(48, -42, 42, 41), blob(0, -42, 40, 42))).difference(blob(0, -92, 66, 16)), 3, 2)
    pen.solid(rind, METAL, (both(blob(0, -42, 78, 60).difference(blob(0, -42, 62, 60))), DARK))
    pen.line('M-46,-80 C-66,-62 -66,-22 -44,-3 M46,-80 C66,-62 66,-22 44,-3', width=3)
    grin = area('M-36,-36 C-18,-29 18,-29 36,-36 C31,-18 17,-11 0,-11 C-17,-11 -31,-18 -36,-36 Z').difference(rect(6, -36, 18, -24, 2))
    for hole in (both(poly((13, -45), (33, -45), (23, -60), r=2)), soften(grin, 1.5, 0)):
        pen.flat(hole, PLUM)
    mitt(pen, -44, -80, 10)
    mitt(pen, 44, -80, -10)
    thing(pen, motifs.moon, -88, -178, 1, -10)
    thing(pen, motifs.star, 84, -190, .55, 12)


def november(pen):
    """A nap in a warm cup."""
    pen.solid(blob(84, -68, 31, 29).difference(blob(84, -68, 16, 15)), METAL, gleam=False)
    pen.solid(blob(-6, -104, 84, 15), DEEP, gleam=False)
    tail(pen, 'M56,-106 C88,-112 100,-132 90,-154')
    pen.solid(blob(24, -108, 50, 40), METAL, (joined(*[taper([(x + 10, -152), (x, -124)], 10) for x in (38, 56)]), DARK))
    with pen.at(-24, -138, -12, 1.24):
        head(pen, 'closed')
    pen.solid(soften(blob(0, -16, 104, 17).intersection(rect(-110, -17, 110, 0)), 3, 0), LIGHT, gleam=False)
    bowl = joined(blob(-6, -104, 84, 94).intersection(rect(-100, -104, 100, -16)).difference(blob(-6, -106, 84, 15)), rect(-44, -24, 32, -14, 4))
    pen.solid(soften(bowl, 1.5, 2), METAL, (cord('M-96,-84 C-50,-62 38,-62 84,-84', 13), RED))
    pen.flat(dots([(-6 + x, -67.5 - (x / 23) ** 2) for x in range(-66, 67, 22)], 2.6), CREAM)
    thing(pen, motifs.maple, -6, -40, .8)
    mitt(pen, -54, -92, 10)
    mitt(pen, -2, -89)
    for x, y, size in ((46, -176, .75), (70, -204, 1.05)):
        pen.solid(put(cord('M-9,-10 L9,-10 L-9,10 L9,10', 7.5), x, y, 10, size), ICE, outline=3, gleam=False)


def december(pen):
    """The star goes on the tree."""
    with pen.at(58, 0):
        pen.solid(rect(-11, -30, 11, 0, 3), DARK, gleam=False)
        for top, foot, reach in ((-96, -26, 54), (-128, -64, 44), (-160, -102, 32)):
            hem = dots([(reach * share, foot - 6) for share in (-.75, -.25, .25, .75)], reach * .27)
            pen.solid(soften(joined(poly((0, top), (reach, foot - 8), (-reach, foot - 8)), hem), 3, 1), GREEN)
        for x, y, colour in ((-24, -42, RED), (26, -40, SKY), (2, -50, LIGHT), (-12, -80, LIGHT), (20, -78, RED), (2, -118, PINK)):
            pen.solid(disc(x, y, 6.5), colour, outline=2.8, gleam=False)
        thing(pen, motifs.star, 0, -176, 1.5, 10, colour=LIGHT)
    with pen.at(-36, 0, 0, .92):
        tail(pen, 'M-34,-16 C-72,-10 -88,-30 -86,-66')
        arm(pen, 'M30,-72 C52,-76 66,-96 74,-124', waves=True)
        arm(pen, RESTING_ARM)
        sitting(pen)
        pen.solid(both(poly((0, -80), (21, -90), (21, -68), r=3)), RED, outline=3.4, gleam=False)
        pen.solid(disc(0, -80, 6), RED, outline=3, gleam=False)
        with pen.at(-4, -144, -6, 1.3):
            head(pen, 'open', 'laugh', (4, -2))
            pen.solid('M24,-27 C22,-54 2,-72 -20,-70 C-32,-68 -40,-62 -44,-56 C-34,-58 -26,-56 -22,-52 C-24,-44 -24,-34 -24,-27 Z', RED)
            pen.solid(cord('M-22,-25 C-10,-29 10,-29 22,-25', 12), ICE, gleam=False)
            pen.solid(disc(-45, -57, 8), ICE, gleam=False)
