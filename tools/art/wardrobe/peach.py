"""Peach, head at 50,150, who lies from there to 200,200; her plume of a tail fills the cell above."""
from drawing import blob, taper
from painting import DARK_GOLD, GOLD, WHITE, bands, cord, disc, dots, flower, joined, poly, put, rect, wave
from wardrobe import Dress


class Strawberry(Dress):
    cloth, shoes, tail_fur, tip = '#FF6F8E', '#FFF3F0', '#FF6F8E', '#8FD67F'

    def coat(self, p):
        p.fill(joined(*[put(taper([(0, 5), (0, -6)], 6), x, y) for x, y in p.scatter(25, 7)]), '#FFF0A8')
        p.shape(joined(p.neck(54), dots(p.round_neck(54, 18), 11)), '#FFF8F0')
        p.shape(flower(134, 140, 16), WHITE, 2.6)
        p.fill(disc(134, 140, 5.5), GOLD)

    def mask(self, p):
        p.fill(blob(0, 28, 19, 13), '#FFE3E7')

    def hat(self, p):
        p.shape(cord('M0,-32 C0,-38 2,-41 6,-43', 6), '#3F9A45')
        p.shape(joined(*[put('M0,-3 C10,6 9,18 0,28 C-9,18 -10,6 0,-3 Z', 0, -32, a) for a in (-80, -40, 0, 40, 80)]), '#5DBB56')


class Unicorn(Dress):
    _RAINBOW = ['#FF6F91', '#FFB054', '#FFE76B', '#7FE0A8', '#6FC3F5', '#B48CF2']
    fur, shoes, tail_fur, tail_rings, tip = '#FFD3E4', GOLD, '#FFB3D0', _RAINBOW[1:], WHITE
    fits = .86

    def coat(self, p):
        for i, colour in enumerate(self._RAINBOW):
            p.fill(disc(132, 176, 62 - 7 * i).difference(disc(132, 176, 54.5 - 7 * i)).intersection(rect(0, 0, 200, 170)), colour)
        p.shape(joined(dots([(108, 170), (146, 168)], 11), disc(127, 164, 14), rect(90, 168, 170, 200)), WHITE, 2.6)

    def mask(self, p):
        p.fill(blob(0, 28, 19, 13), WHITE)

    def hat(self, p):
        for x, y, a, colour in ((20, -24, -50, 4), (-24, -19, 40, 5), (-9, -19, 22, 0)):
            p.shape(put('M0,-13 C13,-10 12,8 -2,15 C0,8 -13,4 -10,-6 C-8,-11 -4,-13 0,-13 Z', x, y, a), self._RAINBOW[colour], 2.8)
        p.patterned(poly((-8, -24), (1, -59), (10, -24), (1, -21), r=1.2), '#FFE76B', (bands(-56, 9, 2.6, -20), DARK_GOLD))


class Doughnut(Dress):
    cloth, shoes, tail_fur, tip = '#FF8FB8', '#FFF3DC', '#FF8FB8', '#FFFAF0'
    tail_rings = ['#FFB7D1'] * 4
    fits = .88

    def coat(self, p):
        p.fill(poly(*wave(60, 163, 200, 163, 4, 10), (200, 200), (60, 200)), '#F7CB8E')
        colours = [WHITE, '#FFE76B', '#6FC3F5', '#7FE0A8']
        places = [(104, 118), (122, 116), (139, 121), (108, 137), (126, 133), (145, 138), (122, 151), (147, 153)]
        for i, (x, y) in enumerate(places):
            p.fill(put(rect(-7, -2.6, 7, 2.6, 2.5), x, y, i * 67), colours[i % 4])

    def mask(self, p):
        p.fill(blob(0, 28, 19, 13), '#FFE3E7')

    def hat(self, p):
        p.shape(joined(dots([(-18, -24), (-6, -21), (6, -21), (18, -24)], 9)), '#FFFAF0')
        p.shape(blob(0, -33, 18, 8), '#FFFAF0')
        p.line('M2,-50 C4,-55 8,-57 12,-57', '#3F9A45')
        p.button(1, -45, 9, '#E8315F')
