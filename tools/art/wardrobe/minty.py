"""Minty, arms spread from 0,0 to 300,100 with the head between them; the rest hangs down to 150,200."""
from drawing import area, blob
from painting import GOLD, RED, WHITE, bands, both, disc, dots, flower, joined, poly, put, rect
from wardrobe import Dress


class Cactus(Dress):
    fur, cloth, dark, shoes = '#4DB85F', '#3AA551', '#237F3E', '#DDF7D8'
    tail_fur, tip = '#3AA551', '#FF7FA8'
    fits = .94

    def coat(self, p):
        p.line('M14,28 L286,28 M14,72 L286,72 M44,50 L256,50 M127,80 L127,186 M150,80 L150,186 M173,80 L173,186', self.dark, 3)
        for x, y in ((50, 28), (84, 28), (66, 50), (46, 72), (86, 72), (127, 112), (127, 146)):
            for side in (x, 300 - x):
                p.line([(side - 6, y - 8), (side, y), (side + 6, y - 8), (side, y), (side, y - 10)], '#FFFBE0', 2.6)
        for x, y, colour in ((236, 70, GOLD), (150, 130, '#FF9FBE')):
            p.shape(flower(x, y, 15), colour)
            p.fill(disc(x, y, 4.5), '#F08F55')

    def mask(self, p):
        p.fill(blob(0, 28, 19, 13), '#E6FBF3')
        p.line('M-14,-30 C-16,-22 -17,-16 -17,-10 M14,-30 C16,-22 17,-16 17,-10 M0,-30 L0,-8', self.dark, 3)

    def hat(self, p):
        p.shape(flower(3, -31, 19, 6), '#FF7FA8')
        p.button(3, -31, 6.5, GOLD)


class Dragon(Dress):
    cloth, shoes, tail_rings, tip = '#1C9A74', '#FFE9A8', ['#FFB347'], '#FF7A45'
    paws = [(125, 178.5, 0, 'bean'), (161, 178.5, 0, 'bean')]
    fits = .92

    def coat(self, p):
        tips = [(8, 74), (44, 86), (80, 88), (116, 80)]
        gaps = joined(*[blob((a + c) / 2, (b + d) / 2 + 6, (c - a) / 2, 19) for (a, b), (c, d) in zip(tips, tips[1:])])
        wing = area('M120,48 L58,17 C34,22 16,40 11,70 L8,74 L44,86 L80,88 L116,80 Z')
        p.shape(both(wing.difference(gaps), 150), '#55C79C')
        for x, y in tips[1:3]:
            p.line('M58,16 L%d,%d M242,16 L%d,%d' % (x, y - 3, 300 - x, y - 3), '#FFC46B', 3.6)
        p.line('M120,48 L58,17 C34,22 16,40 11,70 M180,48 L242,17 C266,22 284,40 289,70', '#FFC46B', 5)
        p.patterned(blob(144, 128, 28, 48), '#FFE9A8', (bands(108, 15, 3), '#E8B85C'))

    def mask(self, p):
        p.fill(blob(0, 28, 21, 14), '#FFE9A8')
        p.fill(dots([(-10, -12), (0, -8), (10, -12)], 3.6), '#12805F')

    def hat(self, p):
        p.shape(poly((-7, -22), (0, -42), (7, -22), r=1.5), '#FF7A45')
        horns = both('M12,-24 C10,-36 14,-46 23,-52 C22,-43 25,-34 28,-24 C24,-20 16,-20 12,-24 Z')
        p.patterned(horns, '#FFF3CF', (bands(-41, 9, 2.5), '#E8B85C'))


class Pilot(Dress):
    shoes = '#FFF3DC'

    def coat(self, p):
        p.fill(both(joined(rect(36, 0, 41, 100), rect(46, 0, 49, 100)), 150), WHITE)
        p.line('M54,82 L104,82 M196,82 L246,82', '#8FE0C2', 2.6, stroke_dasharray='7 6')
        for x in (78, 222):
            p.shape(disc(x, 46, 19), WHITE)
            p.fill(joined(blob(x, 51.5, 8, 6.4), dots([(x - 10, 43), (x - 3.7, 37), (x + 3.7, 37), (x + 10, 43)], 3.4)), RED)
        p.line('M150,104 L150,178', GOLD, 3.4)
        p.shape(joined(both(blob(164, 143, 13, 5, -14), 150), disc(150, 146, 7)), GOLD)
        p.shape(p.neck(62).intersection(rect(104, 70, 196, 200)), '#FFF3DC')
        p.patterned(put(rect(-8, 0, 8, 36, 3), 122, 102, 8), '#FFF3DC', (bands(126, 8, 4), RED))

    def hat(self, p):
        cap = area('M-45,22 C-50,-16 -30,-38 0,-38 C30,-38 50,-16 45,22 C42,26 37,24 36,18 C36,-2 26,-7 0,-7 C-26,-7 -36,-2 -36,18 C-37,24 -42,26 -45,22 Z')
        p.patterned(cap, '#A9693F', (rect(-50, -26, 50, -16), '#5E3A28'))
        p.shape(both(rect(2, -35, 31, -10, 11)), GOLD)
        p.shape(both(rect(7, -30, 26, -15, 7)), '#B8ECFF', 2)
        p.line('M-19,-19 L-13,-26 M14,-19 L20,-26', WHITE, 2.6)
