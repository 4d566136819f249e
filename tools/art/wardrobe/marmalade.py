"""Marmalade, who lies from 0,0 to 200,100 with his head to the right."""
from drawing import blob, taper
from painting import RED, SOOT, WHITE, bands, both, cord, disc, joined, poly, put, rect, wave
from wardrobe import Dress


class Tiger(Dress):
    fur, shoes, tip, tail_rings, ear_tip, ear = '#FF8F24', WHITE, SOOT, [SOOT], SOOT, '#FFF3E0'
    eyes, smile = 'yellow', 'fang'

    def coat(self, p):
        p.fill(poly(*wave(0, 76, 240, 76, 8, 5), (240, 100), (0, 100)), '#FFF6E8')
        for x, reach in ((58, 34), (84, 58), (110, 42), (136, 62), (162, 44), (188, 60)):
            p.fill(taper([(x, 0), (x + 2, reach * .5), (x - 7, reach)], 14), SOOT)
        for x in (104, 148):
            p.fill(taper([(x + 6, 100), (x + 8, 80), (x + 4, 62)], 11), SOOT)

    def mask(self, p):
        p.fill(joined(both(blob(26, 36, 27, 19, -18)), blob(0, 30, 18, 16), both(blob(19, -3, 9, 6))), '#FFF6E8')
        p.fill(joined(taper([(0, -34), (0, -4)], 6), both(taper([(0, -25), (16, -23)], 5.5)), both(taper([(0, -16), (12, -14)], 5))), SOOT)
        p.fill(both(joined(taper([(48, 14), (33, 18)], 7), taper([(46, 30), (28, 30)], 7))), SOOT)


class Loaf(Dress):
    cloth, shoes, tail_fur, tip = '#E8A04A', '#FFEBCB', '#D9822F', '#B8621F'
    fits, sinks = .76, 4

    def coat(self, p):
        p.fill(blob(110, 4, 150, 62), '#D98A35')
        p.fill(poly(*wave(0, 80, 240, 80, 8, 5), (240, 100), (0, 100)), '#F5C27A')
        for x in (76, 120, 164):
            slash = put('M0,-30 C13,-14 13,14 0,30 C-13,14 -13,-14 0,-30 Z', x, 40, 32)
            p.shape(slash, '#FFE0A6', 2.4, '#C4742A')
        p.fill(joined(*[blob(x, y, 3.2, 1.8, x * 9) for x, y in ((52, 16), (66, 20), (106, 16), (98, 40), (88, 64), (142, 38), (150, 15), (134, 63),
                                                                 (184, 48), (176, 66), (194, 22))]), '#FFF6E0')

    def behind(self, p):
        crust = joined(rect(-54, -30, 54, 54, 12), both(blob(25, -38, 35, 27))).buffer(4).buffer(-4)
        p.shape(crust, '#C9742A', 5.5)
        p.fill(crust.buffer(-7), '#FADB9F')


class Sushi(Dress):
    cloth, shoes, tail_fur, tip = '#FF8B52', '#FF9A3D', '#FF8B52', '#FFEBCB'

    def coat(self, p):
        p.fill(bands(-200, 21, 5, -58), '#FFC3A6')
        p.fill(poly(*wave(0, 76, 240, 76, 8, 5), (240, 100), (0, 100)), '#FFF6E8')
        for x in range(14, 200, 17):
            p.line([(x - 3, 87 + x % 5), (x + 3, 90 - x % 4)], '#E3D8C4', 3)
        p.shape(joined(disc(116, 36, 10), disc(128, 38, 9), poly((112, 28), (124, 19), (132, 34))), '#A8DB5C')
        p.shape(p.neck(64), '#47695A')

    def hat(self, p):
        p.shape(joined(blob(36, -27, 5, 10, 20), blob(39, -8, 5, 9, -25)), WHITE)
        p.shape(cord('M-41,-10 C-20,-21 20,-21 39,-15', 12), WHITE)
        p.fill(disc(0, -18, 4.8), RED)
