"""Rumba, head at 250,50; her chest fills 100,0 to 200,200 and her haunch 0,100 to 100,200."""
from drawing import area, blob, heart, star
from painting import GOLD, RED, WHITE, both, cord, disc, dots, joined, poly, put, rect, sparkle, wave, zigzag
from wardrobe import Dress


class Cowboy(Dress):
    shoes, fits = '#8A4A2B', .86
    tall_ears = True

    def coat(self, p):
        p.patterned(rect(100, 0, 240, 112), '#F7E3BC', (joined(blob(108, 20, 24, 20), blob(150, 2, 18, 14), blob(116, 84, 20, 16, 30),
                                                               blob(180, 100, 22, 16)), '#7B452B'))
        p.shape(rect(0, 104, 92, 200), '#4F7FB8')
        p.shape(poly((20, 120), (60, 120), (60, 144), (44, 154), (20, 144)), 'none', 2.4, '#B8D4F2')
        p.line(''.join('M%d,126 L%d,146' % (x, x - 2) for x in range(112, 196, 11)), '#7B452B', 4)
        p.shape(rect(100, 110, 200, 128), '#8A4A2B')
        p.shape(rect(86, 100, 102, 200), '#5E3320')
        p.button(94, 150, 13, GOLD)
        p.shape(joined(star(148, 56, 21), *[put(disc(0, -23, 4), 148, 56, 72 * i) for i in range(5)]), GOLD, 2.8)
        p.patterned(joined(p.neck(62), poly((200, 22), (172, 62), (204, 86))), RED, (dots(p.round_neck(55, 20) + [(184, 60)], 2.8), WHITE))

    def hat(self, p):
        crown = area('M-25,-22 C-27,-42 -22,-59 -12,-59 C-6,-59 -5,-54 0,-54 C5,-54 6,-59 12,-59 C22,-59 27,-42 25,-22 Z')
        p.patterned(crown, '#F2D7A6', (rect(-40, -35, 40, -20), '#8A4A2B'), width=4)
        p.shape('M-52,-32 C-40,-22 -20,-25 0,-25 C20,-25 40,-22 52,-32 C54,-14 30,-9 0,-9 C-30,-9 -54,-14 -52,-32 Z', '#F2D7A6', 4)


class Gingerbread(Dress):
    fur, shoes, tail_rings, tail_fur, tip, ear = '#C27A3A', WHITE, [RED], WHITE, RED, WHITE
    nose, eyes = RED, 'button'

    def coat(self, p):
        p.line(p.inside.buffer(-10), WHITE, 4.6)
        p.line(wave(190, 16, 190, 86, 3, 10), WHITE, 4.6)
        p.line(wave(100, 116, 100, 184, 3, 10), WHITE, 4.6)
        for y, colour in ((48, RED), (92, '#5DC46B'), (136, GOLD)):
            p.fill(disc(148, y, 17), WHITE)
            p.button(148, y, 12.5, colour)
        p.shape(heart(60, 145, 15), '#FF8FA8', 4, WHITE)

    def mask(self, p):
        p.line(wave(-28, -15, 28, -15, 3, 8), WHITE, 4.4)
        p.fill(blob(0, 28, 19, 13), '#F2CC94')


class Reindeer(Dress):
    fur, shoes, tip, fits = '#B97A4A', '#4F3428', WHITE, .84

    def coat(self, p):
        p.fill(dots([(44, 120), (66, 132), (84, 118), (58, 152), (92, 146), (120, 24), (146, 18), (132, 44), (160, 38)], 5.5), '#FFF3DC')
        blanket = rect(90, 66, 210, 150)
        p.patterned(blanket, '#2F9463', (joined(cord(zigzag(100, 82, 200, 82, 6, 8), 3.4), cord(zigzag(100, 134, 200, 134, 6, 8), 3.4)), WHITE))
        for x in (126, 174):
            p.fill(heart(x, 107, 9), '#FF8F8F')
        p.fill(sparkle(150, 108, 13), WHITE)
        p.shape(joined(p.neck(62), dots(p.round_neck(62, 22), 8)), '#FFF3DC')
        p.shape(p.neck(60, 44), RED)
        for x, y in p.round_neck(56, 12):
            p.button(x, y, 7.5, GOLD)

    def mask(self, p):
        p.fill(blob(0, 27, 24, 18), '#FDE8CB')
        p.fill(dots([(0, -18), (-10, -12), (10, -12)], 3.2), '#FFF3DC')

    def glasses(self, p):
        p.button(0, 15.5, 7.6, '#FF3B3B')

    def hat(self, p):
        p.shape(both(cord('M11,-26 C12,-40 20,-50 34,-58 M15,-41 L7,-55 M23,-50 L21,-60 M20,-46 L33,-45', 7)), '#F7E0B5')
