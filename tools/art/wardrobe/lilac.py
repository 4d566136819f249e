"""Lilac, the sleepy one: head at 50,50, a long chest down to 50,300 and a haunch out to 200,300."""
from drawing import area, blob, mix, star
from painting import GOLD, WHITE, bands, both, cord, disc, dots, flower, joined, moon, poly, put, rect, sparkle, wave
from wardrobe import Dress


class Nightcap(Dress):
    cloth, shoes, fits = '#EFE4FF', '#FFB2CF', .86
    tall_ears = True

    def coat(self, p):
        p.fill(bands(-200, 24, 12, 90), '#A57FE8')
        p.shape(rect(42, 90, 58, 214), '#EFE4FF', 2.6)
        for y in (134, 162, 190):
            p.button(50, y, 5.4, GOLD)
        p.shape(both(blob(29, 102, 24, 15, 20), 50), WHITE)
        blanket = poly(*wave(0, 218, 104, 218, 2, 6), (104, 200), (200, 200), (200, 300), (0, 300))
        p.shape(blanket, '#5F46B0')
        p.fill(joined(moon(92, 250, 19), star(34, 246, 8), star(132, 226, 7), star(146, 258, 9), star(58, 262, 4.5)), '#FFE76B')

    def hat(self, p):
        cap = area('M-37,-18 C-36,-46 -14,-61 10,-59 C32,-57 46,-42 47,-22 L37,-22 C36,-27 34,-31 31,-33 L35,-18 Z')
        p.patterned(cap, '#5F46B0', (bands(-70, 17, 7, 24), '#EFE4FF'), width=4)
        p.shape(cord('M-36,-14 C-18,-22 16,-22 33,-15', 13), WHITE, 4)
        p.shape(flower(43, -13, 10, 7), '#FFE76B')


class Wizard(Dress):
    cloth, shoes, fits = '#7652CC', GOLD, .8

    def coat(self, p):
        p.fill(joined(star(22, 238, 9), star(64, 250, 6), star(22, 176, 6), star(80, 170, 7), moon(98, 252, 12), star(168, 218, 5)), '#FFE76B')
        p.shape(rect(0, 274, 200, 300), GOLD)
        p.shape(rect(0, 198, 98, 210), GOLD)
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
    shoes, tail_fur, tip = '#F6EFFF', '#4FD0D0', '#FF9FCB'
    paws = [(26, 160, 0, 'mitt'), (74, 160, 0, 'mitt')]
    tail = 'M70,286.5 L31.5,286.5 C21.5,286.5 13.5,278.5 13.5,268.5 C13.5,258 15,250 22,243'

    def coat(self, p):
        scales = rect(0, 172, 200, 300)
        p.shape(scales, '#5B6FD6')
        for row in range(8, -1, -1):
            colour = mix('#6FE3D8', '#8F7FF0', min(1, row / 7))
            p.shape(dots([(x + row % 2 * 12, 176 + row * 15) for x in range(2, 150, 24)], 12.5).intersection(scales), colour, 2, '#4D56A8')
        p.shape('M122,250 C136,222 160,204 200,200 L200,300 C160,296 136,278 122,250 Z', '#FF9FCB')
        p.line('M128,250 L190,218 M128,250 L192,240 M128,250 L192,262 M128,250 L188,284', '#E06FA8', 2.8)
        p.shape(joined(*[put(cord([(0, 0), (0, -19)], 10), 50, 138, a) for a in (-44, -15, 15, 44)]), '#FF9FCB', 2.6)
        for x, y in p.round_neck(55, 30):
            p.shape(disc(x, y, 5.4), WHITE, 2)

    def hat(self, p):
        for x, y in ((-27, -19), (-18, -23), (-8, -25), (2, -25)):
            p.shape(disc(x, y, 4.6), WHITE, 2)
        p.shape(put(star(0, 0, 16), 21, -25, 16), '#FF9A5C')
        p.fill(dots([(21, -25), (23, -33), (29, -25), (14, -28)], 1.5), '#FFF0CF')
