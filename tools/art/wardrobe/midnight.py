"""Midnight, back arched from 0,0 to the head at 250,50, on two legs down to 50,200 and 250,200."""
from drawing import blob
from painting import GOLD, RED, SOOT, WHITE, bands, bone, both, cord, disc, dots, joined, moon, poly, put, rect
from wardrobe import Dress


class Skeleton(Dress):
    _BONE = '#F7F3E6'
    fur, shoes, tail_fur, tail_rings, tip, ink, nose = '#3D3468', _BONE, '#3D3468', [_BONE], _BONE, '#2A2142', '#2A2142'
    lids, smile = _BONE, 'w'

    def coat(self, p):
        p.fill(joined(*[rect(x, 19, x + 13, 32, 4) for x in range(70, 210, 17)]), self._BONE)
        for x, y in ((112, 66), (134, 76), (156, 80), (178, 78)):
            p.line('M%d,38 C%d,46 %d,%d %d,%d' % (x, x - 8, x - 8, y - 8, x + 1, y), self._BONE, 8.5)
        p.fill(joined(blob(34, 84, 15, 12, 30), blob(62, 84, 15, 12, -30)).difference(dots([(34, 84), (62, 84)], 4.6)), self._BONE)
        for x in (34, 64, 236, 266):
            p.fill(bone(x, 112, x, 158, 9), self._BONE)

    def mask(self, p):
        p.fill(joined(blob(0, 4, 38, 29), rect(-21, 16, 21, 41, 9)).buffer(3).buffer(-3), self._BONE)
        p.fill(both(blob(20.5, 9, 14, 14.5)), '#3D3468')
        p.line('M6,-24 L2,-17 L8,-13 L5,-8 M-12,34 L-12,40 M-4,35 L-4,41 M4,35 L4,41 M12,34 L12,40', '#8F86A8', 2)


class Vampire(Dress):
    _LINING = '#D42A4F'
    fur, cloth, ear_fur, ink, shoes, tail_fur, tip = '#C9C2E8', '#3D3270', '#3D3270', '#2A2142', WHITE, '#6A5CAB', _LINING
    smile, fits, sinks = 'w', .8, 3

    def coat(self, p):
        bat = both('M0,-5 L3,-10 L5,-4 C12,-10 20,-10 27,-4 C22,-3 20,0 20,4 C16,1 12,2 10,7 C6,4 3,6 0,10 Z')
        p.line(p.inside.buffer(-10), self._LINING, 3.2)
        p.fill(moon(166, 48, 25), '#FFE9A0')
        p.fill(joined(put(bat, 116, 34, -14, .85), put(bat, 116, 72, 10, .6), put(bat, 50, 118, 12, 1)), '#B9AEE6')
        p.shape(poly((230, 80), (270, 80), (250, 158)), self._LINING)
        p.fill(poly((238, 80), (262, 80), (250, 142)), WHITE)
        p.button(250, 114, 10, GOLD)
        p.fill(disc(250, 114, 4.6), self._LINING)

    def behind(self, p):
        p.shape(both('M0,50 C30,52 50,46 52,28 L57,-56 C40,-46 20,-42 0,-42 Z'), self._LINING, 4)

    def mask(self, p):
        p.fill(both('M0,-40 L50,-40 L50,8 C40,-6 34,-16 22,-16 C12,-16 5,-10 0,-2 Z'), self.ear_fur)

    def glasses(self, p):
        p.shape(both(poly((4, 26), (10.5, 25), (7.6, 34))), WHITE, 1.6)


class Ninja(Dress):
    hood = cloth = '#3F3A6B'
    tail_fur = '#6B629E'
    fur, shoes, ear, tip = '#C9C2E8', '#D9D4EB', '#6B629E', RED
    opening, lids, nose = rect(-38, -5, 38, 21.5, 12), '#2A2142', '#8F86C4'

    def coat(self, p):
        p.shape(put(poly((-62, -5), (40, -5), (40, 5), (-48, 5)), 136, 62.5, -22), '#DDE6F2')
        p.patterned(put(rect(40, -6, 68, 6, 3), 136, 62.5, -22), RED, (bands(-300, 8, 3, 50), SOOT))
        p.shape(put(rect(36, -13, 43, 13, 3), 136, 62.5, -22), GOLD)
        for x in (0, 200):
            p.line(''.join('M%d,%d L%d,%d' % (x, y, x + 100, y - 12) for y in (150, 162, 174)), '#7A71B0', 3)
        p.shape(p.neck(60), RED)
        p.shape(joined(blob(240, 126, 6, 14, 24), blob(258, 126, 6, 14, -24), disc(249, 111, 8)), RED)
        blades = joined(*[put(poly((0, -25), (8, -5), (-6, -6)), 48, 112, a) for a in range(15, 375, 90)], disc(48, 112, 9))
        p.shape(blades.difference(disc(48, 112, 4)), '#DDE6F2')

    def hat(self, p):
        p.shape(joined(blob(38, -24, 4.6, 10, 30), blob(41, -5, 4.4, 9, -14)), RED, 2.6)
        p.shape(cord('M-40,-11 C-20,-19 20,-19 39,-13', 10), RED, 2.8)
        p.shape(disc(0, -17, 6), GOLD, 2.4)
