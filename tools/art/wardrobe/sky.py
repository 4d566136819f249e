"""Sky, head at 50,50; his chest fills 100,0 to 200,200 and his haunch 200,100 to 300,200."""
import math

from drawing import area, blob, star
from painting import GOLD, RED, WHITE, bands, both, cord, disc, dots, joined, poly, put, rect, sparkle
from wardrobe import Dress


class Astronaut(Dress):
    cloth, shoes, tail_fur, tail_rings, tip = '#D3E9FC', '#FF8A3C', '#D3E9FC', ['#3C93D6'], '#FF8A3C'
    fits, sinks = .72, 3

    def coat(self, p):
        p.line(p.inside.buffer(-10), '#8FB8E0', 2.6, stroke_dasharray='7 6')
        p.shape(rect(122, 28, 182, 88, 9), '#6E9FD6')
        p.shape(rect(130, 36, 174, 58, 4), '#173A6B')
        p.line('M134,48 L142,48 L146,41 L152,54 L156,48 L170,48', '#7FF0C0', 2.6)
        for x, colour in ((136, RED), (152, GOLD), (168, '#7FE0A8')):
            p.button(x, 73, 5.6, colour)
        p.shape(cord('M152,90 C152,140 170,150 224,146', 9), WHITE)
        p.line('M118,132 L140,132 M118,144 L140,144 M118,156 L140,156', '#8FB8E0')
        p.shape(disc(244, 142, 20), '#3C6FB8')
        p.fill(disc(244, 142, 9), GOLD)
        p.line('M236,141 C224,150 232,151 246,146 C258,141 264,133 252,137', WHITE, 2.4)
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
        p.fill(area('M60,66 C104,66 112,104 116,130 C120,164 160,176 300,172 L300,200 L60,200 Z'), '#D3EEFC')
        p.line('M114,26 C120,34 120,44 114,52 M127,26 C133,34 133,44 127,52 M140,26 C146,34 146,44 140,52', '#2F68A6')
        p.shape('M156,84 C160,54 174,32 190,22 C185,44 186,66 192,86 C180,91 168,90 156,84 Z', '#3F83C2')
        p.shape('M142,112 C162,110 184,126 192,152 C170,150 150,140 142,112 Z', '#3F83C2')
        fish = joined(blob(0, 0, 14, 9), poly((10, 0), (24, -9), (24, 9), r=1))
        p.shape(put(fish, 232, 130, -10), GOLD)
        p.fill(disc(225, 129, 2.2), p.ink)
        p.line(dots([(212, 116), (205, 128)], 3.4), WHITE, 1.8)

    def hat(self, p):
        p.shape('M-13,-28 C-10,-42 0,-52 13,-55 C9,-46 10,-37 13,-28 C5,-26 -5,-26 -13,-28 Z', '#356FAD', 4)
        for a in range(-60, 61, 20):
            x, y = 39.5 * math.sin(math.radians(a)), 18 - 30 * math.cos(math.radians(a))
            p.shape(put(poly((-5.5, -1), (5.5, -1), (0, 8)), x, y, a * .7), WHITE, 2)
        p.fill(both(disc(21, -19, 3.6)), '#173A6B')


class Sailor(Dress):
    cloth, fits = '#CBE8FB', .88
    tall_ears = True

    def coat(self, p):
        p.fill(bands(14, 24, 9), '#4FA3E0')
        p.fill(joined(disc(243, 116, 6).difference(disc(243, 116, 2.6)), cord('M243,122 L243,156 M234,129 L252,129', 4.8),
                      cord('M227,142 C229,160 257,160 259,142', 4.8)), '#27559C')
        p.patterned(p.neck(80), '#27559C', (p.neck(73, 69.5), WHITE))
        p.shape(joined(disc(122, 52, 7), blob(137, 44, 13, 6, -26), blob(137, 61, 13, 6, 28)), RED)
        quarters = put(joined(rect(-9, -40, 9, 40), rect(-40, -9, 40, 9)), 150, 128, 45)
        p.patterned(disc(150, 128, 30).difference(disc(150, 128, 14)), WHITE, (quarters, RED))

    def hat(self, p):
        p.button(0, -50, 6.5, RED)
        p.shape(blob(0, -35, 33, 13), WHITE, 4)
        p.shape(rect(-26, -29, 26, -16, 4), '#27559C')
        p.fill(star(0, -22.5, 4.6), GOLD)
