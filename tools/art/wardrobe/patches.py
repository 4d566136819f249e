"""Patches, head at 50,50 above a body from 0,100 to 200,200."""
from drawing import blob
from painting import DARK_GOLD, GOLD, RED, WHITE, bands, both, cord, disc, dots, joined, poly, put, rect
from wardrobe import Dress


class Panda(Dress):
    _BLACK = '#474053'
    ear_fur = shoes = cloth = _BLACK
    tail_fur = tip = '#FFF9F0'
    ear, line, eyes, nose, lids = '#7D7390', '#2E2838', 'green', '#2E2838', WHITE

    def coat(self, p):
        p.fill(blob(42, 142, 26, 34), '#FFF9F0')
        for x, y, a in ((112, 134, 10), (120, 130, 75), (142, 122, 100)):
            p.shape(put('M0,0 C8,-6 7,-17 0,-25 C-7,-17 -8,-6 0,0 Z', x, y + 4, a), '#8FDB5E')
        p.patterned(cord('M62,168 L146,120', 11), '#6DC44A', (bands(-420, 26, 3, 61), '#3F8F35'))

    def mask(self, p):
        p.fill(both(blob(21.5, 10, 15.5, 18.5, -28)), '#5E566E')


class Chef(Dress):
    cloth, fits, shoes, tail_fur, tip = '#E3ECF8', .84, '#FFF9F0', '#F5923E', '#F5923E'

    def coat(self, p):
        p.line(''.join('M%d,90 L%d,200' % (x, x) for x in range(-2, 200, 13)), '#C4D3EA', 2.6)
        for x, y in ((32, 136), (32, 160), (64, 136), (64, 160)):
            p.button(x, y, 5.4, GOLD)
        p.shape(p.neck(58), RED)
        p.shape(joined(both(blob(59, 116, 11, 6, 40), 48), disc(48, 108, 6)), RED)
        p.shape(joined(blob(129, 142, 19, 12), poly((142, 142), (160, 131), (160, 153), r=1)), '#FF9A6B')
        p.fill(disc(119, 139.5, 2.4), p.ink)

    def hat(self, p):
        p.shape(joined(disc(-20, -45, 14), disc(0, -47, 16), disc(20, -45, 14), rect(-23, -42, 23, -24)), WHITE, 4)
        p.line('M-10,-43 L-8,-33 M10,-43 L8,-33', '#CFC6D4')
        p.shape(rect(-25, -30, 25, -16, 4), WHITE, 4)


class Lucky(Dress):
    ear, ear_l, ear_r, tip, smile, tail_rings = RED, '#FFFBF5', '#FFFBF5', RED, 'open', [GOLD]
    paws = [(30, 184, 0, 'mitt'), (57, 184, 0, 'mitt'), (23, 132, 180, 'bean')]

    def coat(self, p):
        p.fill(rect(0, 90, 200, 200), RED)
        p.fill(dots([(98, 116), (160, 116), (88, 160), (86, 186), (164, 164)], 4.4), GOLD)
        p.shape(p.neck(84).intersection(rect(0, 0, 96, 200)), '#3DB8A5')
        p.fill(dots(p.round_neck(74, 26), 2.6), WHITE)
        p.shape(p.neck(61), RED)
        p.button(58, 118, 12, GOLD)
        p.line('M48,116 L68,116 M58,122 L58,129', width=2.4)
        p.shape(cord('M23,140 L25,160', 27), '#FFF9F0')
        coin = put(rect(-26, -37, 26, 37, 24), 126, 152, 10)
        p.shape(coin, GOLD)
        p.line(coin.buffer(-6), DARK_GOLD, 2.6)
        p.fill(put(joined(blob(0, -4, 10, 15), poly((0, 6), (10, 22), (-10, 22))).difference(disc(3, -10, 2.4)), 126, 150, 10), '#C9741C')

    def mask(self, p):
        p.fill(blob(0, -30, 15, 17), GOLD)
        p.fill(blob(0, -30, 9, 11), '#5B4A55')
        p.line('M-44,22 L-31,24 M-41,32 L-30,29 M44,22 L31,24 M41,32 L30,29', RED, 2.6)
