"""Pip, the kitten: head above, body from 0,95 to 100,200."""
from drawing import area, blob
from painting import GOLD, RED, SOOT, both, cord, disc, dots, joined, poly, put, rect, zigzag
from wardrobe import Dress


class Bee(Dress):
    shoes = tail_fur = tip = SOOT
    tail_rings = [GOLD]
    fits = .9

    def coat(self, p):
        for y in (122, 156):
            p.fill(cord('M-5,%d C25,%d 75,%d 105,%d' % (y, y + 12, y + 12, y), 17), SOOT)
        p.shape(both(blob(21, 124, 14, 25, 24), 50), '#E4F6FF')
        p.line('M29,106 L16,135 M71,106 L84,135', '#9CCFEF', 2.6)
        p.shape(joined(p.neck(52), dots(p.round_neck(51, 22), 9.5)), '#FFF6D6')

    def hat(self, p):
        p.line('M-7,-27 C-7,-36 -9,-42 -14,-47 M7,-27 C7,-36 9,-42 14,-47', SOOT, 4.6)
        p.shape(both(disc(15, -49, 6.5)), SOOT, ink=SOOT)
        p.fill(dots([(-13, -51), (17, -51)], 2.2), GOLD)


class Chick(Dress):
    fur, shoes, tail_fur, tip = '#FFDF5E', '#FF9A3D', '#FFDF5E', '#FFDF5E'
    fits = .88

    def coat(self, p):
        p.shape(both('M4,100 C24,100 34,116 30,134 L23,130 L21,140 L14,134 L4,142 Z', 50), '#FFCB47')
        p.shape(poly(*zigzag(0, 158, 100, 158, 4, 13), (100, 200), (0, 200)), '#FFF1BD')
        p.fill(dots([(18, 176), (44, 170), (62, 173)], 2.8), '#F0CF7C')

    def mask(self, p):
        p.fill(blob(0, 28, 19, 13), '#FFF6D6')

    def glasses(self, p):
        p.shape(poly((-8, 15), (0, 11), (8, 15), (0, 22), r=1.5), '#FF8A2B', 2.4)

    def hat(self, p):
        shell = blob(0, 4, 29, 35).intersection(poly(*zigzag(-32, 0, 32, 0, 4, 11), (32, -50), (-32, -50)))
        p.patterned(put(shell, -2, -24, -9), '#FFFCF2', (dots([(-13, -40), (2, -45), (10, -36)], 2.8), '#E8D2A8'), width=4)


class Raincoat(Dress):
    fur, cloth, shoes, tail_fur = '#FFE6A6', '#FFC61F', RED, '#FFE6A6'
    fits = .86
    tall_ears = True

    def coat(self, p):
        p.line(p.inside.buffer(-10), '#FFE88F', 3)
        p.line('M44,100 L44,176')
        for y in (126, 148):
            p.shape(rect(34, y - 4, 54, y + 4, 3.5), '#3F8FD0')
        p.shape(rect(11, 136, 27, 156, 4), '#FFDB63')
        p.shape(both(poly((4, 84), (46, 96), (30, 120), (4, 104), r=1), 48), '#FFDB63')

    def hat(self, p):
        p.patterned(area('M-29,-20 C-30,-46 -18,-58 0,-58 C18,-58 30,-46 29,-20 Z'), '#FFC61F', (rect(-40, -34, 40, -20), '#3F8FD0'), width=4)
        p.shape('M-51,-1 C-48,-20 -28,-27 0,-27 C28,-27 48,-20 51,-1 C36,-10 20,-12 0,-12 C-20,-12 -36,-10 -51,-1 Z', '#FFD23F', 4)
        p.gleam('M6,-51 C13,-50 18,-46 20,-41')
