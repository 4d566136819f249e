"""Duchess, who sits tall: her neck runs down to 150,200, her skirts spread from 0,200 to 300,300."""
from drawing import area, blob, taper
from painting import DARK_GOLD, GOLD, RED, SOOT, WHITE, bands, both, cord, disc, dots, joined, poly, put, rect, sparkle
from wardrobe import Dress


class Queen(Dress):
    cloth, shoes = '#A82F62', GOLD
    fits = .86

    def coat(self, p):
        p.fill(joined(*[sparkle(x, y, 8) for x, y in ((58, 228), (92, 252), (110, 222), (190, 222), (208, 252), (242, 228), (272, 252))]), GOLD)
        p.line(p.inside.buffer(-10), GOLD, 3.2)
        fur = joined(p.neck(76), dots(p.round_neck(72, 22), 12))
        p.shape(fur, WHITE)
        p.fill(both(joined(taper([(116, 117), (116, 105)], 5), taper([(136, 126), (136, 114)], 5)), 150), SOOT)
        for x, y in p.round_neck(54, 32):
            p.shape(disc(x, y, 5), GOLD, 2)
        p.button(150, 116, 9, '#3FA9E0')
        for y in (156, 184, 212, 240):
            p.button(150, y, 5, GOLD)

    def hat(self, p):
        p.shape(blob(0, -34, 22, 17), '#A82F62')
        points = [(-28, -48), (0, -54), (28, -48)]
        p.patterned(poly((-23, -19), points[0], (-13, -35), points[1], (13, -35), points[2], (23, -19), r=1), GOLD, (rect(-40, -26, 40, 0), DARK_GOLD))
        for x, y in points:
            p.shape(disc(x, y - 1, 4.6), WHITE, 2.6)
        p.button(0, -31, 5.5, '#3FA9E0')


class Pharaoh(Dress):
    cloth, shoes, tail_rings, tip = '#CFA066', GOLD, [GOLD], GOLD
    fits, sinks, ear_fur, ear = .82, 5, '#94695A', '#FFB9A8'
    _LAPIS, _TURQUOISE = '#2F63C4', '#3CCBC0'

    def coat(self, p):
        p.line(''.join('M%d,212 L%d,300' % (150 + i * 16, 150 + i * 29) for i in range(-5, 6)), '#B58A50', 2.6)
        p.line(p.inside.buffer(-10), GOLD, 3.2)
        p.patterned(poly((140, 206), (160, 206), (174, 270), (126, 270)), GOLD, (bands(222, 16, 7), self._TURQUOISE))
        for r, colour in ((92, GOLD), (84, self._TURQUOISE), (73, self._LAPIS), (62, GOLD)):
            p.shape(p.neck(r), colour, 2)
        p.fill(dots(p.round_neck(78.5, 40), 2.4), WHITE)
        p.shape(both(poly((150, 172), (184, 164), (176, 180), (150, 188)), 150), GOLD)
        p.button(150, 178, 11, self._TURQUOISE)
        for x in (76, 232):
            p.fill(joined(blob(x, 238, 7, 9), rect(x - 11, 246, x + 11, 252), rect(x - 3, 246, x + 3, 268)).difference(blob(x, 238, 2.6, 4)), GOLD)

    def behind(self, p):
        cloth = poly((-24, -52), (24, -52), (44, -32), (49, 26), (42, 45), (-42, 45), (-49, 26), (-44, -32), r=5)
        p.patterned(cloth, GOLD, (bands(-50, 16, 8), self._LAPIS), width=5)

    def hat(self, p):
        p.shape(cord('M-38,-13 C-20,-25 20,-25 38,-13', 9), GOLD)
        p.shape(joined(blob(0, -36, 8, 11), rect(-3.5, -34, 3.5, -15, 3)), GOLD)
        p.fill(blob(0, -36, 3.6, 6), RED)


class Detective(Dress):
    cloth, shoes = '#DDBE86', '#7D5344'
    fits = .88
    tall_ears = True

    def _tweed(self, p, g, colour):
        p.patterned(g, colour, (joined(bands(-60, 22, 3), bands(-320, 22, 3, 90)), '#C29A62'))

    def coat(self, p):
        self._tweed(p, p.inside, self.cloth)
        p.line('M150,150 L150,226')
        p.line(p.neck(124).difference(poly((150, 110), (164, 180), (136, 180))), width=2.4)
        p.fill(rect(0, 226, 300, 236), '#B98F59')
        p.shape(rect(139, 219, 161, 243, 4).difference(rect(146, 226, 154, 236)), GOLD)
        for x, y in ((134, 190), (166, 190), (134, 208), (166, 208)):
            p.button(x, y, 4.6, '#8A5F3C')
        p.shape(p.neck(60), '#3F8F6B')
        p.shape(put(rect(-8, 0, 8, 36, 3), 170, 102, -10), '#3F8F6B')
        p.shape(cord('M243,252 L268,274', 10), '#57332F')
        p.shape(disc(226, 238, 26), GOLD)
        p.shape(disc(226, 238, 19), '#D4F3FF')
        p.fill(joined(blob(226, 243, 7, 5.5), dots([(217, 236), (223, 231), (230, 231), (235, 236)], 2.8)), '#7D5344')

    def glasses(self, p):
        p.line('M33,17 C40,26 38,34 31,39', GOLD, 2)
        p.shape(disc(20.5, 9, 15.5).difference(disc(20.5, 9, 12)), GOLD, 1.4)

    def hat(self, p):
        p.shape(both(blob(7, -51, 7, 4, -20)), '#8A5F3C', 2.6)
        self._tweed(p, area('M-35,-17 C-35,-40 -20,-49 0,-49 C20,-49 35,-40 35,-17 Z'), '#D2AC70')
        p.shape('M-48,-9 C-40,-22 -20,-23 0,-23 C20,-23 40,-22 48,-9 C30,-14 16,-11 0,-11 C-16,-11 -30,-14 -48,-9 Z', '#A97F4C')
