"""The icons of the maker's other games, all invented, which the stand-in server hands out as PNG.

Each is drawn around 0,0 on a tile of 200 units. Its scenery goes on to both sides, for the wide picture of a burst.
"""
import ctypes
import os

from drawing import ASSETS, blob, heart, mix, svg
from painting import WHITE, Canvas, both, cord, disc, dots, joined, moon, poly, put, rect, sparkle, wave

PLUM, BLUSH = '#3B2238', '#FF8F8F'


def face(c, x, y, apart, size=1, smile=True):
    for eye in (x - apart, x + apart):
        c.fill(blob(eye + (eye - x) * .42, y + 13 * size, 8 * size, 5 * size), BLUSH, .6)
        c.fill(blob(eye, y, 6.2 * size, 7.4 * size), PLUM)
        c.fill(disc(eye + 2 * size, y - 2.8 * size, 2.4 * size), WHITE)
    if smile:
        c.line('M%g,%g C%g,%g %g,%g %g,%g' % (x - 7 * size, y + 9 * size, x - 4 * size, y + 16 * size,
                                              x + 4 * size, y + 16 * size, x + 7 * size, y + 9 * size), PLUM, 3.2 * size)


def below(top, swing=4, count=8):
    """Water or ground, from a wavy line down."""
    return poly(*wave(-160, top, 160, top, count, swing), (160, 120), (-160, 120))


def leaf(x, y, degrees, scale=1):
    return put('M0,0 C16,-12 14,-34 0,-46 C-14,-34 -16,-12 0,0Z', x, y, degrees, scale)


def acorn(c):
    c.fill(disc(0, 0, 82), '#FFDFA0')
    for x, y, degrees, colour in ((-58, 84, -40, '#E8743B'), (58, 86, 44, '#D9562F'), (-112, -10, -30, '#D9562F'),
                                  (108, -26, 36, '#E8743B'), (116, 70, -20, '#F29A3F'), (-104, 84, 20, '#F29A3F')):
        c.shape(leaf(x, y, degrees), colour, ink='#8E3B1E')
    c.shape(cord('M0,-54 C0,-66 4,-74 13,-78', 10), '#8A5230', 4)
    c.shape('M-50,-16 C-56,38 -30,68 -8,75 C-4,83 4,83 8,75 C30,68 56,38 50,-16Z', '#E3A05C', 4.5)
    cap = joined('M-62,-14 C-64,-46 -32,-60 0,-60 C32,-60 64,-46 62,-14 C40,0 -40,0 -62,-14Z').buffer(3)
    c.shape(cap, '#9A5C36', 4.5)
    c.fill(dots([(-38, -24), (-13, -19), (13, -19), (38, -24), (-25, -40), (0, -39), (25, -40)], 5), '#BD7C4C')
    face(c, 0, 24, 21)


def otter(c):
    c.fill(dots([(-72, -62), (74, -48), (-118, -20), (120, -64), (112, 4)], 8), WHITE, .5)
    c.shape(rect(-44, 10, 44, 120, 34), '#A5714B', 4.5)
    c.shape(both(disc(50, -46, 14)), '#8B5A3A', 4.5)
    c.shape(blob(0, -14, 62, 52), '#A5714B', 4.5)
    c.fill(joined(blob(-17, 8, 29, 21), blob(17, 8, 29, 21)), '#FBE9CF')
    face(c, 0, -22, 27, smile=False)
    c.fill(poly((-7, -10), (7, -10), (0, -4), r=4), PLUM)
    c.line('M-15,7 C-11,15 -2,14 0,2 C2,14 11,15 15,7', PLUM, 3.2)
    c.line('M-38,4 L-70,0 M-38,12 L-67,18 M38,4 L70,0 M38,12 L67,18', WHITE, 2.6)
    c.shape(below(64), '#3D9BD6', 4, '#D6F1FF')
    c.shape(both(blob(27, 60, 16, 12, -20)), '#8B5A3A', 4)


def kelp(c):
    for x, top in ((-124, -30), (-68, -76), (70, -56), (122, -80)):
        c.shape(cord(wave(x, 116, x, top, 3, 7), 17), '#3FB58A', 3.5, '#12504F')
    c.shape(poly((-22, 4), (-58, -22), (-50, 4), (-58, 30), r=6), '#FF8E5E', 4.5)
    c.shape(leaf(16, -22, -38, .95), '#FF8E5E', 4.5)
    c.patterned(blob(16, 6, 50, 40), '#FFC95E', (disc(50, 6, 64).difference(disc(62, 6, 64)), '#FFF3DC'), width=4.5)
    c.fill(blob(40, 16, 8, 5), BLUSH, .7)
    c.fill(blob(36, -2, 6.5, 7.6), PLUM)
    c.fill(disc(38, -5, 2.5), WHITE)
    c.line('M52,14 C55,18 60,17 62,12', PLUM, 3)
    for x, y, r in ((38, -58, 8), (22, -78, 5), (-96, -70, 6)):
        c.line(disc(x, y, r), '#C9F3F0', 3)
    c.fill(below(84, 3, 4), '#F1D9A4')


def clover(c):
    c.fill(below(72, 5, 3), '#B5DE7B')
    c.shape(cord('M0,0 C2,44 10,66 30,84', 10), '#4DB35E', 4)
    for degrees in (45, 135, 225, 315):
        c.shape(put(heart(0, -40, 35), 0, -8, degrees), '#5FC96E', 4.5)
        c.fill(put(heart(0, -42, 16), 0, -8, degrees), '#9AE39A')
    c.shape(disc(54, 30, 11), PLUM, 3, PLUM)
    c.shape(blob(60, 50, 21, 22), '#F0564F', 4, PLUM)
    c.line([(55, 30), (65, 71)], PLUM, 3)
    c.fill(dots([(49, 48), (69, 42), (53, 61), (72, 56)], 3.8), PLUM)
    c.fill(joined(sparkle(-74, -72, 12), sparkle(76, -70, 9)), WHITE)


def ember(c):
    c.fill(moon(-64, -62, 19), '#FFF0B8')
    c.fill(joined(sparkle(68, -66, 11), sparkle(-76, 6, 7), sparkle(78, -8, 6)), '#FFF0B8')
    c.fill(disc(0, 14, 70), '#FFB65C', .18)
    for degrees in (-14, 14):
        c.shape(put(rect(-60, -11, 60, 11, 11), 0, 68, degrees), '#A5714B', 4)
    c.shape('M4,-78 C14,-48 52,-28 52,16 C52,48 26,62 0,62 C-26,62 -52,48 -52,16 C-52,-4 -44,-18 -32,-32 '
            'C-29,-23 -25,-19 -21,-17 C-22,-42 -12,-64 4,-78Z', '#FF7F45', 4.5, '#9B2F2A')
    c.fill('M4,-30 C12,-10 37,0 37,26 C37,46 19,54 0,54 C-19,54 -37,46 -37,26 C-37,2 -6,-4 4,-30Z', '#FFD466')
    face(c, 0, 24, 16, .85)


def heron(c):
    c.fill(disc(46, 22, 40), '#FFF1C9')
    c.fill(below(56, 2), '#7FB7C9')
    for x, top in ((-80, -14), (78, 14)):
        c.line([(x, 100), (x, top)], '#4E8A63', 4)
        c.shape(rect(x - 6, top - 14, x + 6, top + 18, 5.9), '#9A5C36', 3)
    c.shape(leaf(-16, -54, -104, 1), '#5B6C93', 3.5)
    c.shape(poly((24, -55), (74, -41), (24, -33), r=2), '#FFC95E', 4, '#A8661F')
    neck = cord('M2,-44 C-22,-20 22,6 10,44', 27)
    c.shape(joined(neck, blob(6, -46, 27, 23), blob(-14, 52, 46, 29)), '#F4F7FC', 4.5)
    c.shape('M10,46 C0,26 -40,28 -66,62 C-36,76 4,72 10,46Z', '#A9B9D9', 4)
    c.fill(blob(8, -35, 7, 4.4), BLUSH, .6)
    c.fill(blob(13, -49, 5.2, 6.2), PLUM)
    c.fill(disc(14.6, -51.4, 2), WHITE)
    c.shape(below(80, 3), '#5F9FB8', 3, '#D6F1FF')


# name: drawing, ground, outlines
GAMES = {
    'acorn': (acorn, '#FFC768', '#5E3320'),
    'otter': (otter, '#9ADCF5', '#4E2F22'),
    'kelp': (kelp, '#1F7F8C', '#8E3B1E'),
    'clover': (clover, '#FFF0A8', '#23683A'),
    'ember': (ember, '#4B3F86', '#4E2F22'),
    'heron': (heron, '#FFC2B4', '#44507A'),
}
IN_BURSTS = ('otter', 'acorn')


def tile(name, width, pixels_a_unit):
    draw, ground, ink = GAMES[name]
    edge = rect(-width / 2 + 3, -97, width / 2 - 3, 97, 42)
    picture, frame = Canvas(ink, inside=edge), Canvas(mix(ground, PLUM, .55))
    picture.fill(edge, ground)
    draw(picture)
    frame.shape(edge, 'none', 5.5)
    return svg(width, 200, picture.drawing + frame.drawing, x=-width / 2, y=-100, scale=pixels_a_unit)


def save_png(name, drawing):
    """With the rasteriser that the game itself uses."""
    sdl, image = ctypes.CDLL('libSDL2-2.0.so.0'), ctypes.CDLL('libSDL2_image-2.0.so.0')
    sdl.SDL_RWFromConstMem.restype = image.IMG_Load_RW.restype = ctypes.c_void_p
    text, path = drawing.encode(), os.path.join(ASSETS, 'server/promotions/pictures', name + '.png')
    surface = ctypes.c_void_p(image.IMG_Load_RW(ctypes.c_void_p(sdl.SDL_RWFromConstMem(text, len(text))), 1))
    if not surface or image.IMG_SavePNG(surface, path.encode()) != 0:
        raise OSError("Can't write " + path)
    sdl.SDL_FreeSurface(surface)


def write_promotions():
    for name in GAMES:
        save_png(name, tile(name, 200, 1.2))
    for name in IN_BURSTS:
        save_png(name + '-wide', tile(name, 280, 2))
