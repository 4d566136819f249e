"""Lilac, the sleepy one: head at 50,50, a long chest down to 50,300 and a haunch out to 200,300."""
from drawing import area, blob, mix, star
from painting import GOLD, WHITE, bands, both, cord, disc, dots, flower, joined, moon, poly, put, rect, sparkle
from wardrobe import Dress


class Nightcap(Dress):
    cloth, shoes, fits = '#B08BEE', '#FFB2CF', .86
    tall_ears = True

    def coat(self, p):
        p.fill(bands(-190, 24, 9, 90), '#9C74E2')
        p.line(p.inside.buffer(-10), '#EFE4FF', 2.4, stroke_dasharray='7 6')
        for y in (140, 168, 196):
            p.button(50, y, 5.4, GOLD)
        p.shape(both(blob(29, 102, 24, 15, 20), 50), WHITE)
        p.fill(joined(moon(106, 246, 20), star(36, 236, 7), star(146, 230, 7), star(70, 256, 5)), '#FFE76B')

    def hat(self, p):
        cap = area('M-37,-18 C-36,-46 -14,-61 10,-59 C32,-57 46,-42 47,-22 L37,-22 C36,-27 34,-31 31,-33 L35,-18 Z')
        p.patterned(cap, '#5F46B0', (bands(-70, 17, 7, 24), '#EFE4FF'), width=4)
        p.shape(cord('M-36,-14 C-18,-22 16,-22 33,-15', 13), WHITE, 4)
        p.shape(flower(43, -13, 10, 7), '#FFE76B')


class Wizard(Dress):
    cloth, shoes, fits = '#7652CC', GOLD, .8

    def coat(self, p):
        p.fill(joined(star(30, 226, 7), star(66, 246, 7), star(26, 180, 6), star(72, 204, 6), moon(100, 236, 13)), '#FFE76B')
        p.line(p.inside.buffer(-10), '#FFD97A', 3)
        p.shape('M14,70 C4,120 24,140 34,158 L39,150 C42,168 50,180 58,188 C58,176 62,166 66,152 L71,158 C82,136 96,116 86,70 Z', '#FAF6FF')
        p.line('M34,110 C34,122 37,130 41,137 M52,112 L53,156 M68,110 C68,120 66,128 64,134', '#CFC2EB', 2.6)
        p.shape(poly((126, 268), (132, 254), (152, 254), (158, 268), r=1), GOLD)
        p.button(142, 238, 20, '#8FE8F0')
        p.fill(sparkle(137, 242, 10), WHITE)

    def glasses(self, p):
        p.shape(joined(both(disc(20.5, 10, 15).difference(disc(20.5, 10, 12))), rect(-7, 6, 7, 9)), GOLD, 1.2)

    def hat(self, p):
        cone = area('M-29,-22 C-20,-38 -16,-58 2,-67 C12,-71 26,-66 34,-54 C26,-57 20,-57 16,-54 C18,-42 24,-32 29,-22 Z')
        p.patterned(cone, '#5F3FB8', (rect(-40, -33, 40, -20), GOLD), (star(1, -47, 8), '#FFE76B'), width=4.4)
        p.shape(blob(0, -18, 54, 9), '#5F3FB8', 4.4)


class Mermaid(Dress):
    cloth, shoes, tail_fur, tip = '#B48FF0', '#F6EFFF', '#9C8CEC', '#FF9FCB'
    paws = [(26, 160, 0, 'mitt'), (74, 160, 0, 'mitt')]
    tail = 'M70,286.5 L31.5,286.5 C21.5,286.5 13.5,278.5 13.5,268.5 C13.5,258 15,250 22,243'

    def coat(self, p):
        for row in range(9, -1, -1):
            colour = mix('#B48FF0', '#8E86E8', row / 9)
            p.shape(dots([(x + row % 2 * 12, 160 + row * 15) for x in range(2, 200, 24)], 12.5), colour, 2, '#CDB8FA')
        p.fill(rect(0, 0, 100, 160), self.cloth)
        fin = 'M118,250 C134,222 160,204 200,200 L200,300 C160,296 134,278 118,250 Z'
        p.shape(fin, '#C9A6F7', 2.4, '#E6D5FF')
        p.line('M130,250 L190,218 M130,250 L192,240 M130,250 L192,262 M130,250 L188,284', '#E6D5FF', 2.8)
        p.shape(joined(*[put(cord([(0, 0), (0, -19)], 10), 50, 138, a) for a in (-44, -15, 15, 44)]), '#FF9FCB')
        for x, y in p.round_neck(55, 30):
            p.shape(disc(x, y, 5.4), WHITE, 2)

    def hat(self, p):
        for x, y in ((-27, -19), (-18, -23), (-8, -25), (2, -25)):
            p.shape(disc(x, y, 4.6), WHITE, 2)
        p.shape(put(star(0, 0, 16), 21, -25, 16), '#FF9A5C')
        p.fill(dots([(21, -25), (23, -33), (29, -25), (14, -28)], 1.5), '#FFF0CF')
