"""What blocks can be made of. Each keeps the hue of its cat.

A material paints on a canvas that is cut to the piece, knowing the piece's cells. It answers with the colours of the
outline, of the emblem and of the emblem's face.
"""
import math

from shapely import affinity

from drawing import blob, heart
from painting import WHITE, bands, cord, disc, dots, joined, moon, poly, put, rect, sparkle
from pieces import U


def bevel(p, colour, edge, width=9):
    """The ground: a face within a darker rim, lit evenly so that it may be turned."""
    p.fill(p.inside, edge)
    p.fill(p.inside.buffer(-width, 6), colour)


def middles(cells):
    return [(x * U + U / 2, y * U + U / 2) for x, y in cells]


def cheese(p, cells):
    bevel(p, '#FFD95A', '#F5B52E')
    for x, y, r in ((16, 16, 8), (98, 84, 14), (28, 104, 13), (68, 136, 18), (2, 148, 13), (36, 174, 10), (78, 180, 6), (62, 94, 5), (82, 18, 5)):
        p.fill(disc(x, y, r), '#DB921C')
        p.fill(disc(x, y, r).intersection(disc(x - r * .2, y + r * .25, r * .9)), '#F2B233')
    return '#8A4B1F', '#DB921C', '#FFEDA8'


def glass(p, cells):
    """Stained glass: panes in lead."""
    shades = ['#5FD0B5', '#A8F0DA', '#35B5A3', '#7FE3B0', '#4FC4CF']
    lead = '#3FA596'
    for i, (x, y) in enumerate(middles(cells)):
        for turn in range(4):
            p.shape(put(poly((0, 0), (-50, -50), (50, -50)), x, y, 90 * turn), shades[(2 * i + turn) % 5], 2.4, lead)
        middle = disc(x, y - 1, 35) if i == 1 else put(rect(-20, -20, 20, 20, 3), x, y, 45)
        p.shape(middle, '#D9FFF2' if i == 1 else '#FFE58A', 2.4, lead)
    p.fill(joined(bands(60, 96, 15, -35), bands(82, 96, 5, -35)), WHITE, .3)
    return '#1F5F5E', '#2FA893', '#E6FBF3'


def biscuit(p, cells):
    p.fill(p.inside, '#D98A32')
    rim = p.inside.buffer(-13).exterior
    count = round(rim.length / 19)
    p.fill(joined(p.inside.buffer(-13), *[rim.interpolate(i / count, normalized=True).buffer(9, 6) for i in range(count)]), '#F7BE66')
    for x, y in middles(cells)[:-1]:
        p.shape(heart(x, y - 1, 23), '#FF7F1F', 4, '#C9601C')
        p.gleam([(x + 10, y - 15), (x + 17, y - 9)], 4)
    p.fill(dots([(x, y) for x in (100, 200) for y in (30, 50, 70)], 3.6), '#B8691F')
    return '#7E3216', '#C9752A', '#FFE3B0'


def steel(p, cells):
    bevel(p, '#A3B5D1', '#7288AD')
    treads = [blob(x, y, 9, 2.8, 45 if (x + y) // 20 % 2 else -45) for x in range(40, 180, 20) for y in range(40, 180, 20)]
    p.fill(affinity.translate(joined(*treads), 0, 2), '#7288AD')
    p.fill(joined(*treads), '#DCE6F5')
    p.shape(disc(100, 99, 40), '#C9D6EA', 4, '#55698F')
    for x, y in ((23, 23), (177, 23), (23, 177), (177, 177)):
        p.shape(disc(x, y, 9), '#DCE6F5')
        p.line([(x - 5, y + 3), (x + 5, y - 3)])
    p.fill(bands(70, 300, 26, -40), WHITE, .2)
    return '#35476B', '#55698F', '#E3EBF8'


def chocolate(p, cells):
    p.fill(p.inside, '#70412D')
    for x, y in middles(cells):
        p.fill(rect(x - 42, y - 42, x + 42, y + 42, 7), '#663825')
        p.fill(poly((x - 40, y - 40), (x + 40, y - 40), (x + 40, y + 40), r=2), '#9E6647')
        p.fill(rect(x - 31, y - 31, x + 31, y + 31, 4), '#814B33')
    for x, y in middles(cells)[1:]:
        p.fill(heart(x, y - 1, 15), '#9E6647')
    return '#3A1E18', '#5A3123', '#C9946B'


def candy(p, cells):
    p.fill(p.inside, '#FFF3F5')
    p.fill(bands(-200, 44, 22, 40), '#FF7FA3')
    p.fill(bands(-169, 44, 4, 40), '#FFB8CB')
    p.fill(p.inside.difference(p.inside.buffer(-9)), '#C9356B', .2)
    p.gleam('M182,26 L182,96 M182,110 L182,118', 6)
    p.shape(disc(50, 149, 34), '#FFF3F5', 4, '#E8557F')
    return '#8C2F55', '#E8557F', '#FFF3F5'


def quilt(p, cells):
    cloths = ['#8A7684', '#F9B067', '#F58F8F', '#5CC4B0', '#F9D9BF', '#F5923E', '#8A7684']
    patches = [(x * U + dx, y * U + dy) for x, y in cells for dx in (0, 50) for dy in (0, 50)]
    for i, (x, y) in enumerate(patches):
        colour, patch = cloths[(3 * i + 1) % 7], rect(x, y, x + 50, y + 50)
        prints = [dots([(x + a, y + b) for a, b in ((14, 14), (36, 14), (25, 25), (14, 36), (36, 36))], 3.6), heart(x + 25, y + 24, 11),
                  bands(y + 6, 12, 4, end=y + 50)]
        p.fill(patch, colour)
        p.fill(patch.intersection(prints[i % 3]), '#F58F8F' if colour == cloths[4] else WHITE)
    p.line(''.join('M%d,%d L%d,%d L%d,%d' % (x, y + 50, x, y, x + 50, y) for x, y in patches), '#A8828A', 2.4, stroke_dasharray='5 5')
    p.shape(rect(18, 17, 82, 81, 10), cloths[0], 2.4, '#FFEFD6')
    return '#5B3B47', '#F5923E', '#FFF9F0'


def wood(p, cells):
    bevel(p, '#D9A066', '#B5763F', 8)
    knots = [(150, 62), (62, 148)]

    def flow(x, y):
        return y + 2.5 * math.sin(x / 31 + y) + sum(math.copysign(15, y - b) * math.exp(-((x - a) / 30) ** 2 - ((y - b) / 26) ** 2) for a, b in knots)

    def grain():
        for y in range(19, 200, 17):
            p.line([(x, flow(x, y)) for x in range(0, 301, 6)], '#B5763F', 2.8)
    p.clipped(p.inside.buffer(-8), grain)
    for x, y in knots:
        p.shape(blob(x, y, 15, 9), '#C4854A', 2.8, '#8F5529')
        p.fill(blob(x, y, 6, 3.4), '#7B452B')
    return '#4F2819', '#7B452B', '#F2CC94'


def ice(p, cells):
    bevel(p, '#9FDCFA', '#62B5EB')
    p.fill(p.inside.buffer(-22, 6), '#BDE9FD')
    p.fill(joined(bands(70, 110, 20, -35), bands(97, 110, 6, -35)), WHITE, .35)
    p.line('M196,20 L172,36 L176,54 L158,62 M172,36 L154,30 M104,176 L126,164 L138,176 M126,164 L128,146', WHITE, 2.6)
    p.fill(put(joined(blob(-6, 0, 22, 12), poly((10, 0), (30, -13), (30, 13), r=1)).difference(disc(-17, -3, 2.8)), 154, 108, 50), '#FF9A6B', .85)
    for turn in range(6):
        p.fill(put(cord('M0,0 L0,-27 M-7,-23 L0,-16 L7,-23', 3.8), 248, 150, 60 * turn), WHITE)
    return '#1D4C84', '#3C93D6', '#ECF9FF'


def gem(p, cells):
    rim = [(0, 0), (100, 0), (100, 100), (100, 200), (200, 200), (200, 300), (100, 300), (0, 300), (0, 200), (0, 100)]
    table = [(24, 24), (76, 24), (76, 140), (76, 224), (176, 224), (176, 276), (70, 276), (24, 276), (24, 170), (24, 70)]
    shades = ['#C9A8FA', '#8F62DB', '#DCC4FF', '#A57AEB', '#7549C4', '#B891F5', '#8557D1']
    p.fill(p.inside, '#B48CF2')
    for i, (a, b, c, d) in enumerate(zip(rim, rim[1:] + rim[:1], table[1:] + table[:1], table)):
        p.fill(poly(a, b, c), shades[2 * i % 7])
        p.fill(poly(a, c, d), shades[(2 * i + 1) % 7])
    p.fill(poly(*table).intersection(joined(bands(110, 120, 30, -35), bands(148, 120, 8, -35))), WHITE, .3)
    p.line(poly(*table), '#F0E4FF', 2.4)
    p.fill(joined(sparkle(76, 140, 17), sparkle(168, 226, 13), sparkle(26, 262, 10)), WHITE)
    return '#4D3390', '#7549C4', '#F6EFFF'


def brick(p, cells):
    shades = ['#D9503F', '#C44236', '#E8664C', '#CF4A42', '#B83C36']
    p.fill(p.inside, '#F2D9C4')
    for row in range(9):
        for column in range(-1, 4):
            x, y = column * 66.7 + row % 2 * 33.3, row * 33.33
            p.fill(rect(x + 2.4, y + 2.4, x + 64.3, y + 31, 4), shades[(row * 2 + column * 3) % 5])
            p.line([(x + 11, y + 9), (x + 32, y + 9)], WHITE, 2.6, opacity=.25)
    p.line('M4,290 C30,280 30,250 56,244 C70,240 76,232 78,222', '#3F7F35')
    for x, y, a in ((22, 276, -50), (30, 264, 110), (40, 252, -30), (58, 243, 140), (68, 238, -40), (78, 226, 20)):
        p.shape(put(blob(0, -9, 6.5, 9), x, y, a), '#6DC44A', 2, '#3F7F35')
    return '#6B1F2C', '#FFF0E4', '#8E2F38'


def stars(p, cells):
    bevel(p, '#352C70', '#5A4BA8', 7)
    for width in (56, 36, 18):
        p.fill(cord('M30,200 C40,60 120,20 190,56 C230,80 260,130 256,200', width), '#A86FE0', .16)
    p.fill(joined(*[disc(x + x * y % 13 - 6, y + x * 7 % 11 - 5, 1.2 + x * y % 3 * .4) for x, y in p.scatter(27, 14)]), WHITE, .8)
    figure = [(96, 62), (122, 34), (152, 44), (184, 28), (178, 68), (152, 44)]
    p.line(figure, '#B9AEE6', 2)
    p.fill(joined(moon(48, 50, 24), sparkle(40, 150, 13), sparkle(68, 118, 7), *[sparkle(x, y, 8) for x, y in figure]), '#FFE76B')
    p.fill(disc(250, 148, 16), '#FF9A6B')
    p.line('M236,146 C212,162 228,164 254,155 C278,146 286,134 264,139', '#FFE9C4')
    return '#1F1838', '#FFE76B', '#352C70'


# By the number of the piece
MATERIALS = [cheese, glass, biscuit, steel, chocolate, candy, quilt, wood, ice, gem, brick, stars]
