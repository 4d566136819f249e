"""The daily calendar's furniture: the cloth at its top, the patches of its days, the trophy meter, and its icons."""
from shapely.geometry import Polygon, box
from shapely.ops import unary_union

from cats import draw_cat
from drawing import blob, ellipse, geom_path, linear_gradient, mix, path, paw_print, radial_gradient, save, soft, soften, stroke, svg
from interface import WHITE, round_button
from menus import NUMBER, at, king, rounded, shape
from playfield import ROOM

SAND, SAND_LINE, GOLD = '#E9CFA0', '#D9B478', '#FFC93F'


def stitches(area, colour, width, dash):
    """A seam along the area's edge that ends where it began."""
    step = area.exterior.length / round(area.exterior.length / dash)
    return stroke(geom_path(area), colour, width, stroke_dasharray='%.2f %.2f' % (step * .5, step * .5))


def patch(top, bottom, line, thread):
    """One day: a padded patch of 84 units around 0,0."""
    cloth = rounded(-41, -42, 41, 37, 20)
    s = path(geom_path(rounded(-42.5, -36, 42.5, 43, 21)), line) + shape(cloth, 'url(#cloth)', line, 3)
    return s + stitches(cloth.buffer(-6.5), thread, 1.8, 9.5), linear_gradient('cloth', 0, -42, 0, 37, (0, top), (1, bottom))


def today():
    """Lies behind a patch and makes a cat of it; 130 units around 0,0."""
    ears = [Polygon([(side * 47, -26), (side * 47, -66), (side * 12, -44)]) for side in (-1, 1)]
    tail = 'M42,36 C54,40 60,30 56,20 C54,14 56,8 60,7'
    s = stroke(tail, ROOM['frame_line'], 10) + stroke(tail, ROOM['frame'], 5.5)
    s += shape(soften(unary_union([rounded(-48, -48, 48, 48, 26)] + ears), 3.5, 3), ROOM['frame'], ROOM['frame_line'], 2.5)
    return s + ''.join(path(geom_path(soften(Polygon([(side * 42, -40), (side * 42, -58), (side * 25, -47)]), 1.5, 0)), '#FFD0C4')
                       for side in (-1, 1))


def valance():
    """The scalloped cloth that carries the month's name, 440 x 84 units."""
    scallops = [blob(2 + 436 / 14 * (k + .5), 65, 436 / 28, 13) for k in range(14)]
    cloth = soften(unary_union([rounded(2, 2, 438, 50, 15), box(2, 30, 438, 65)] + scallops), 0, 1.5)
    s = at(0, 3.5, path(geom_path(cloth), ROOM['seam'])) + shape(cloth, 'url(#cloth)', ROOM['frame_line'], 2.4)
    s += stitches(rounded(8, 8, 432, 63, 10), '#FFDCC8', 1.5, 10)
    s += ''.join(ellipse(2 + 436 / 14 * (k + .5), 70.5, 1.9, 1.9, '#FFDCC8') for k in range(14))
    return s, linear_gradient('cloth', 0, 0, 0, 78, (0, '#FF9A84'), (1, '#F2705F'))


def napper():
    """Marmalade asleep beside a ball of wool, 300 x 130 units."""
    cat, defs = draw_cat(NUMBER['marmalade'], 'asleep')
    wool, line = '#BC9CF0', '#6B4BAA'
    s = ellipse(170, 122, 122, 6, ROOM['seam'], fill_opacity='.7') + stroke('M34,116 C48,128 58,112 74,120', line, 3)
    s += ellipse(28, 102, 20, 20, wool, stroke=line, stroke_width='3.5')
    s += stroke('M14,90 C28,92 38,102 40,116 M10,101 C20,103 28,110 30,120 M27,84 C36,88 44,96 46,106', line, 2.2)
    snores = ''.join(at(x, y, stroke('M-8,-8 L8,-8 L-8,8 L8,8', ROOM['second'], 4.5), size, 10) for x, y, size in ((270, 36, .55), (287, 16, .8)))
    return s + at(72, 50, cat, .72) + snores, defs


def track():
    return path(geom_path(rounded(0, 0, 300, 100, 49.9)), SAND_LINE) + path(geom_path(rounded(5, 14, 295, 96, 40.9)), SAND)


def stud():
    """The button that a trophy stands on; its number goes into the middle."""
    return ellipse(0, 3, 46, 45, SAND_LINE) + ellipse(0, -2, 44, 43, '#FFFDF6', stroke=SAND_LINE, stroke_width='5')


def ring():
    """Spreads where a crown has landed."""
    return ellipse(0, 0, 50, 50, 'url(#light)'), radial_gradient('light', 0, 0, 50, (.55, GOLD, 0), (.84, '#FFE98A', .95), (.9, GOLD, .9), (1, GOLD, 0))


def sparkle():
    """One that shows on paper."""
    d = 'M0,-45 C5,-16 16,-5 45,0 C16,5 5,16 0,45 C-5,16 -16,5 -45,0 C-16,-5 -5,-16 0,-45 Z'
    return path(d, GOLD, stroke='#F08A2C', stroke_width=6, stroke_linejoin='round') + at(0, 0, path(d, '#FFF8DC'), .45)


def icon(name, colour=WHITE, hole=ROOM['second']):
    """In a box of 100 units around 0,0."""
    if name == 'help':
        return stroke('M-18,-18 C-18,-42 19,-42 19,-19 C19,-4 0,-5 0,8', colour, 13) + paw_print(0, 31, 13, 0, colour)
    if name == 'trophy':
        s = path('M-22,-37 L-9,-27 L9,-27 L22,-37 L23,-8 C23,20 -23,20 -23,-8 Z', colour, stroke=colour, stroke_width=5, stroke_linejoin='round')
        s += stroke('M-24,-19 C-44,-22 -41,4 -20,4 M24,-19 C44,-22 41,4 20,4', colour, 6) + stroke('M0,12 L0,30 M-16,33 L16,33', colour, 10)
        return s + paw_print(0, -8, 12.5, 0, hole)
    if name == 'bell':
        s = path('M0,-34 C18,-34 25,-20 25,-4 C25,10 30,16 34,22 L-34,22 C-30,16 -25,10 -25,-4 C-25,-20 -18,-34 0,-34 Z', colour,
                 stroke=colour, stroke_width=6, stroke_linejoin='round')
        return s + ellipse(0, -38, 6, 6, colour) + path('M-11,30 L11,30 C11,44 -11,44 -11,30 Z', colour) + paw_print(0, -2, 14, 0, hole)
    raise KeyError(name)


def write_calendar():
    def centred(name, body, defs='', size=100):
        save('ui/calendar/%s.svg' % name, svg(size, size, body, defs, -size / 2, -size / 2))

    centred('day', *patch('#FFF6E0', '#FBE7C0', '#E3C28C', '#E8CB9A'), size=90)
    centred('day_selected', *patch('#75AEC0', ROOM['second'], mix(ROOM['second'], ROOM['ink'], .42), '#CDEBF3'), size=90)
    centred('today', today(), size=136)
    centred('sparkle', sparkle())
    centred('stud', stud())
    centred('bell', icon('bell', ROOM['second'], ROOM['paper']))
    for name in ('help', 'trophy'):
        disc, defs = round_button(ROOM['second'], 'disc')
        centred('button_' + name, disc + at(0, -2.5, icon(name), .66), defs)
    save('ui/calendar/ring.svg', soft(svg(100, 100, *ring(), -50, -50), 256))
    save('ui/calendar/valance.svg', svg(440, 84, *valance()))
    save('ui/calendar/napper.svg', svg(300, 130, *napper()))
    save('ui/calendar/king.svg', svg(240, 170, *king(), -120, -85))
    save('ui/calendar/track.svg', svg(300, 100, track()))
