"""Dumpling, who is nearly all head, and the only cat that is never turned."""
from drawing import area, blob
from painting import GOLD, RED, bands, both, disc, dots, joined, poly, put, rect, zigzag
from wardrobe import Dress


class Pumpkin(Dress):
    head, size, feat, cloth = (100, 106), 1.22, .95, '#FF8F24'
    line = '#5E3320'
    body = joined(rect(4.5, 22, 195.5, 195.5, 52), both(blob(60, 60, 50, 50), 100)).buffer(6).buffer(-6)
    paws = [(72, 166, 0, 'mitt'), (128, 166, 0, 'mitt')]
    tail, tail_fur, tip, tail_rings = 'M128,26 C146,12 176,16 178,40 C179,52 170,58 160,54', '#6DB84A', '#8FD15E', ['#4E9A3A']

    def coat(self, p):
        p.fill(rect(0, 0, 200, 200).difference(blob(100, 108, 76, 100)), '#EE7418')
        p.line(blob(100, 108, 76, 96), '#C9550F', 4)
        p.line(blob(100, 108, 34, 96), '#C9550F', 4)
        hole = joined(blob(100, 110, 64, 55), *[put(poly((-11, -52), (0, -68), (11, -52)), 100, 110, a) for a in range(0, 360, 30)])
        p.shape(hole, '#FFD36B', ink='#A8440C')
        p.fill(blob(100, 110, 60, 52), '#7A2F10')

    def front(self, p):
        p.shape('M86,34 C92,24 92,14 89,7 C96,3 106,3 113,7 C109,16 110,26 116,34 C106,40 96,40 86,34 Z', '#6B8F35', 4)
        p.shape('M88,28 C78,8 56,8 42,22 C56,40 76,42 88,28 Z', '#6DB84A', 4)
        p.line('M84,27 L56,23', '#3F7F2E')


class Viking(Dress):
    cloth, shoes, shows_ears = '#7F98BF', '#E3EBF8', False
    paws = [(58, 183, 0, 'mitt'), (140, 183, 0, 'mitt')]

    def coat(self, p):
        p.shape(poly((0, 90), (200, 90), *zigzag(200, 160, 0, 160, 9, 12)), '#DCE6F5')

    def mask(self, p):
        p.fill(blob(0, 26, 17, 12), '#E3EBF8')

    def hat(self, p):
        beard = poly((-45, 4), (-38, 20), (-24, 24), (-15, 22), (-15, 34), (-9, 39), (9, 39), (15, 34), (15, 22), (24, 24), (38, 20), (45, 4), (47, 28),
                     (40, 30), (38, 42), (29, 41), (24, 51), (14, 48), (0, 54), (-14, 48), (-24, 51), (-29, 41), (-38, 42), (-40, 30), (-47, 28))
        p.shape(beard.buffer(2).buffer(-2.6).buffer(1), '#F08A3A', 2.4)
        p.line('M-32,27 L-31,36 M-22,30 L-21,42 M32,27 L31,36 M22,30 L21,42 M-6,43 L-4,48 M6,43 L4,48', '#C9601C', 1.8)
        horns = both('M30,-12 C46,-12 52,-28 44,-44 C42,-33 37,-29 27,-29 Z')
        p.patterned(horns, '#FFF6DF', (put(bands(-6, 8, 1.6, end=8), 0, -26), '#DCC49A'), width=2.6)
        dome = area('M-41,-6 C-41,-28 -22,-42 0,-42 C22,-42 41,-28 41,-6 Z')
        p.patterned(dome, '#C3CCD9', (blob(-34, -8, 22, 40), '#A5B0C2'), (rect(-4.5, -50, 4.5, 0), GOLD), width=2.6)
        p.shape(joined(rect(-45, -13, 45, -2, 4), rect(-4, -6, 4, 9, 3)), GOLD, 2.6)
        p.fill(dots([(x, -7.5) for x in range(-36, 37, 12)], 1.8), '#B8741F')
        p.gleam('M13,-35 C21,-32 27,-27 30,-21', 2.6)

    def front(self, p):
        p.shape(disc(30, 170, 25), '#A5B0C2', 4)
        quarters = joined(rect(30, 130, 70, 170), rect(0, 170, 30, 200))
        p.patterned(disc(30, 170, 19), '#FFF6DF', (quarters, RED), width=2.6)
        p.button(30, 170, 7, GOLD)


class Box(Dress):
    head, size, feat, cloth = (100, 69), 1.4, .88, '#8A5A32'
    line = '#4A3A45'
    body = rect(4.5, 34, 195.5, 195.5, 10)
    paws = [(62, 124, 0, 'mitt'), (138, 124, 0, 'mitt')]
    tail = 'M180,120 C187,132 186,146 180,158 C177,164 172,168 166,169'

    def coat(self, p):
        p.shape(rect(0, 30, 200, 62), '#C9955C')
        p.shape(both(poly((0, 34), (26, 62), (26, 124), (0, 124)), 100), '#B57F48')

    def front(self, p):
        p.fill(rect(6.5, 121, 193.5, 193.5, 8), '#DDAA6B')
        p.fill(rect(6.5, 121, 193.5, 141), '#EBC088')
        p.fill(rect(88, 121, 112, 152), '#F7E3BC')
        p.line('M7,121 L193,121', '#8A5A32')
        p.line('M5,141 L88,141 M112,141 L195,141', '#A8743F', 2.6)
        for x in (27, 47):
            p.fill(poly((x, 153), (x + 8, 165), (x + 3, 165), (x + 3, 178), (x - 3, 178), (x - 3, 165), (x - 8, 165)), '#7A4A28')
        p.line('M19,184 L55,184', '#7A4A28')
        p.shape(put(rect(-30, -14, 30, 14, 4), 116, 173, -4), '#FFF8EA', 2.6)
        p.fill(put(joined(blob(-4, 0, 15, 8), poly((8, 0), (20, -8), (20, 8))).difference(disc(-11, -2, 2)), 116, 173, -4), RED)
