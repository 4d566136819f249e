"""Rusty: head at 150,50, a long chest down to 150,300 and a haunch out to 0,300."""
import math

from drawing import area, blob
from painting import DARK_GOLD, GOLD, RED, SOOT, WHITE, bands, bone, both, cord, disc, dots, joined, poly, put, rect
from wardrobe import Dress


class Pirate(Dress):
    cloth, shoes, fits, tail_fur = '#D13F3F', SOOT, .86, '#DB4A42'
    tall_ears = True

    def coat(self, p):
        p.line(p.inside.buffer(-10), GOLD, 3)
        shirt = poly((122, 60), (178, 60), (178, 110), (150, 176), (122, 110))
        p.patterned(shirt, '#FFF0E4', (bands(112, 17, 7), '#B23A44'))
        p.fill(dots([(x, y) for x in (121, 179) for y in (142, 164)], 4), GOLD)
        p.shape(rect(100, 184, 200, 195), '#8E2F38')
        p.shape(rect(138, 177, 162, 202, 5).difference(rect(145, 184, 155, 195)), GOLD)
        p.shape(put('M0,-6 L52,-7 C66,-8 76,-14 84,-22 C82,-2 68,8 50,8 L0,6 Z', 122, 250, 186), '#E3EBF8')
        p.shape(joined(cord('M124,237 L121,264', 7), cord('M124,250 L146,253', 8), disc(149, 253, 6)), GOLD)
        p.shape(p.neck(57), WHITE)

    def glasses(self, p):
        p.line('M-36,-13 L42,15', SOOT, 3.6)
        p.shape(joined(blob(20.5, 11, 13.5, 12.5), rect(8, -2, 33, 10, 4)), SOOT, 2, SOOT)

    def hat(self, p):
        hat = area('M-52,-16 C-50,-30 -40,-32 -32,-36 C-24,-52 -14,-59 0,-59 C14,-59 24,-52 32,-36 C40,-32 50,-30 52,-16 C30,-10 20,-16 0,-16 C-20,-16 -30,-10 -52,-16 Z')
        p.patterned(hat, GOLD, (hat.buffer(-5.2), SOOT))
        p.fill(joined(bone(-14, -26, 14, -36, 3), bone(-14, -36, 14, -26, 3)), WHITE)
        skull = joined(blob(0, -38, 9.5, 8), rect(-5, -34, 5, -27, 2), both(poly((9, -39), (9, -49), (2, -45))))
        p.shape(skull, WHITE, 1.6, SOOT)
        p.fill(both(disc(4, -38, 2.5)), SOOT)


class Ladybird(Dress):
    cloth, fits = '#EE3F3F', .9
    hood = shoes = tail_fur = SOOT
    ear_tip, line = SOOT, '#4A1622'

    def coat(self, p):
        p.line('M150,100 L150,206 C150,236 134,250 104,250 L0,250', '#8A2433', 3.4)
        for x, y, r in ((125, 142, 13), (176, 150, 14), (124, 190, 11), (179, 200, 12), (170, 250, 15), (112, 226, 10), (66, 225, 13),
                        (112, 274, 12), (50, 268, 10), (26, 218, 7)):
            p.fill(disc(x, y, r), SOOT)
        p.fill(p.neck(72), SOOT)
        p.fill(both(blob(124, 104, 10, 7, 25), 150), WHITE)
        p.gleam('M188,168 L188,180 M86,213 L98,213')

    def hat(self, p):
        p.line('M-7,-28 C-7,-38 -10,-45 -15,-48 M7,-28 C7,-38 10,-45 15,-48', SOOT, 4.6)
        for x in (-16, 16):
            p.button(x, -49, 6.5, '#EE3F3F')


class Firefighter(Dress):
    cloth, shoes, fits = '#C9353A', SOOT, .86
    tail_fur, tail_rings, tip = '#F2E6CF', ['#CFC0A3'], GOLD
    tall_ears = True

    def coat(self, p):
        for y in (152, 222):
            p.fill(rect(0, y, 200, y + 10), '#FFD95A')
        p.line('M150,100 L150,274')
        for y in (128, 182, 204):
            p.shape(rect(140, y - 3.5, 160, y + 3.5, 3), '#DDE3EB')
        p.shape(disc(52, 241, 26), '#F2E6CF')
        p.line([(52 + t * .3 * math.cos(t / 5), 241 + t * .3 * math.sin(t / 5)) for t in range(10, 84)], width=2.4)
        p.shape(p.neck(60), SOOT)

    def hat(self, p):
        p.patterned(area('M-33,-18 C-34,-42 -20,-54 0,-54 C20,-54 34,-42 33,-18 Z'), '#FFD23F', (both(rect(17, -60, 20, 0)), DARK_GOLD), width=4)
        p.shape('M-51,-7 C-44,-22 -22,-23 0,-23 C22,-23 44,-22 51,-7 C32,-12 18,-12 0,-12 C-18,-12 -32,-12 -51,-7 Z', '#FFC21F', 4)
        p.shape('M0,-59 L14,-52 C15,-36 10,-27 0,-22 C-10,-27 -15,-36 -14,-52 Z', RED)
        p.fill('M0,-51 C2,-45 8,-42 7,-36 C6,-29 -6,-29 -7,-36 C-7,-39 -5,-42 -4,-43 L-2,-40 Z', '#FFF3B8')
