"""Sky, head at 50,50; his chest fills 100,0 to 200,200 and his haunch 200,100 to 300,200."""
import math

from drawing import area, blob, star
from painting import GOLD, RED, WHITE, bands, both, cord, disc, dots, joined, poly, put, rect, sparkle
from wardrobe import Dress


class Astronaut(Dress):
    cloth, shoes, tail_fur, tail_rings, tip = '#D3E9FC', '#FF8A3C', '#D3E9FC', ['#3C93D6'], '#FF8A3C'
    fits, sinks = .72, 3

    def coat(self, p):
        p.shape(joined(rect(100, 108, 200, 124), rect(206, 100, 220, 200)), '#3C93D6')
        p.shape(rect(122, 28, 182, 88, 9), '#3C6FB8')
        p.shape(rect(130, 36, 174, 58, 4), '#173A6B', 2)
        p.line('M134,48 L142,48 L146,41 L152,54 L156,48 L170,48', '#7FF0C0', 2.6)
        for x, colour in ((136, RED), (152, GOLD), (168, '#7FE0A8')):
            p.button(x, 73, 5.6, colour)
        p.shape(cord('M152,90 C152,140 170,150 204,148', 9), WHITE, 2.6)
        p.line('M112,140 L138,140 M112,152 L138,152 M112,164 L138,164', '#8FB8E0')
        p.shape(disc(248, 140, 20), '#173A6B')
        p.fill(disc(248, 140, 9), GOLD)
        p.line('M240,139 C228,148 236,149 250,144 C262,139 268,131 256,135', WHITE, 2.4)
        p.shape(p.neck(60), '#FF8A3C')

    def behind(self, p):
        p.shape(disc(0, -4, 62), '#23508F', 5)
        p.fill(joined(sparkle(2, -44, 7), sparkle(-14, -50, 3.5), sparkle(16, -52, 3.5)), WHITE)

    def hat(self, p):
        p.shape(disc(0, -4, 63.5).difference(disc(0, -4, 55)), WHITE, 4.6)
        p.line('M26,-44 C35,-38 42,-29 45,-20', WHITE, 5, opacity=.7)


class Shark(Dress):
    hood = cloth = tail_fur = '#4F97D6'
    fur, shoes, tip, ear, smile, fits = '#A8DEFA', WHITE, '#356FAD', '#356FAD', 'fang', .9

    def coat(self, p):
        p.fill(area('M60,66 C110,60 132,80 134,116 C136,160 190,166 300,160 L300,200 L60,200 Z'), '#F2FAFF')
        p.line('M114,26 C120,34 120,44 114,52 M127,26 C133,34 133,44 127,52 M140,26 C146,34 146,44 140,52', width=3.6)
        p.shape('M156,84 C160,54 174,32 190,22 C185,44 186,66 192,86 C180,91 168,90 156,84 Z', '#356FAD')
        p.shape('M142,112 C162,110 184,126 192,152 C170,150 150,140 142,112 Z', '#356FAD')
        fish = joined(blob(0, 0, 14, 9), poly((10, 0), (24, -9), (24, 9), r=1))
        p.shape(put(fish, 232, 130, -10), GOLD, 2.6)
        p.fill(disc(225, 129, 2.2), p.ink)
        p.line(dots([(212, 116), (205, 128)], 3.4), WHITE, 1.8)

    def hat(self, p):
        p.shape('M-13,-28 C-10,-42 0,-52 13,-55 C9,-46 10,-37 13,-28 C5,-26 -5,-26 -13,-28 Z', '#356FAD', 4)
        for a in range(-60, 61, 20):
            x, y = 39.5 * math.sin(math.radians(a)), 18 - 30 * math.cos(math.radians(a))
            p.shape(put(poly((-5.5, -1), (5.5, -1), (0, 8)), x, y, a * .7), WHITE, 2)
        p.fill(both(disc(21, -19, 3.6)), '#173A6B')


class Sailor(Dress):
    cloth, fits = '#F4FAFF', .88
    tall_ears = True

    def coat(self, p):
        p.fill(bands(14, 24, 13), '#3C93D6')
        p.shape(rect(196, 100, 300, 200), '#27559C')
        p.fill(joined(disc(243, 120, 6).difference(disc(243, 120, 2.6)), cord('M243,126 L243,160 M234,133 L252,133', 4.4),
                      cord('M227,146 C229,164 257,164 259,146', 4.4)), GOLD)
        p.patterned(p.neck(80), '#27559C', (p.neck(73, 69.5), WHITE))
        p.shape(joined(disc(122, 52, 7), blob(137, 44, 13, 6, -26), blob(137, 61, 13, 6, 28)), RED, 2.6)
        quarters = put(joined(rect(-9, -40, 9, 40), rect(-40, -9, 40, 9)), 150, 128, 45)
        p.patterned(disc(150, 128, 32).difference(disc(150, 128, 15)), WHITE, (quarters, RED))

    def hat(self, p):
        p.button(0, -50, 6.5, RED)
        p.shape(blob(0, -35, 33, 13), WHITE, 4)
        p.shape(rect(-26, -29, 26, -16, 4), '#27559C')
        p.fill(star(0, -22.5, 4.6), GOLD)
