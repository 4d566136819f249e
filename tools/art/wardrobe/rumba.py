"""Rumba, head at 250,50; her chest fills 100,0 to 200,200 and her haunch 0,100 to 100,200."""
from drawing import area, blob, heart, star
from painting import GOLD, RED, WHITE, both, cord, disc, dots, joined, poly, put, rect, wave, zigzag
from wardrobe import Dress


class Cowboy(Dress):
    cloth, shoes, fits = '#B97845', '#8A4A2B', .86
    tall_ears = True

    def coat(self, p):
        p.line(p.inside.buffer(-11), '#F0CDA0', 2.6, stroke_dasharray='7 6')
        p.line(''.join('M%d,%g L%d,%g' % (x, 101 + abs(x - 150) * -.2, x, 123 + abs(x - 150) * -.2) for x in range(114, 190, 9)), '#F0CDA0', 3.4)
        p.line('M110,92 L150,100 L190,92', '#F0CDA0', 3.4)
        p.line('M32,126 L68,126 L68,148 L50,157 L32,148 Z', '#F0CDA0', 2.6)
        p.shape(joined(star(146, 56, 20), *[put(disc(0, -22, 4), 146, 56, 72 * i) for i in range(5)]), GOLD)
        p.patterned(joined(p.neck(62), poly((200, 22), (176, 62), (204, 86))), RED, (dots(p.round_neck(55, 20) + [(186, 60)], 2.8), WHITE))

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
        p.fill(dots([(44, 122), (72, 130), (58, 154), (88, 150), (118, 20), (146, 14), (132, 36), (112, 52), (160, 34)], 5), '#FFF3DC')
        p.line(zigzag(114, 74, 186, 74, 5, 9), '#FFF3DC', 3.4)
        p.line(zigzag(114, 146, 186, 146, 5, 9), '#FFF3DC', 3.4)
        for turn in range(6):
            p.fill(put(cord('M0,0 L0,-24 M-7,-21 L0,-14 L7,-21', 3.8), 150, 110, 60 * turn), '#FFF3DC')
        p.fill(joined(heart(116, 109, 6), heart(184, 109, 6)), '#FFB9A8')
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
