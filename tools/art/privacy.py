"""The pictures of the consent and data-rights screens: 240 x 170 units around 0,0, like those of messages."""
from shapely.geometry import Polygon

from cats import CATS, paw
from drawing import ellipse, geom_path, heart, mix, path, paw_print, save, soften, stroke, svg
from interface import WHITE
from menus import NUMBER, at, head, paws, rounded, shape
from playfield import ROOM

SAND, SAND_LINE = '#E9CFA0', '#9A6B3C'


def waiting():
    """A cat that waits in its box."""
    cat, defs = head('minty')
    flaps = ''.join(shape(soften(Polygon([(s * 60, 22), (s * 92, 44), (s * 82, 58), (s * 52, 40)]), 3, 0), mix(SAND, WHITE, .3), SAND_LINE) for s in (-1, 1))
    box = shape(rounded(-64, 20, 64, 80, 9), SAND, SAND_LINE) + paw_print(0, 56, 14, -10, mix(SAND, SAND_LINE, .4))
    dots = ''.join(ellipse(x, -46, 5, 5, ROOM['second']) for x in (66, 82, 98))
    return flaps + at(0, -22, cat, 1.08) + box + at(0, 24, paws('minty', 34)) + dots, defs


def letter():
    cat, defs = head('sky', 'happy', 'happy')
    cover = shape(rounded(-62, -36, 62, 36, 9), WHITE, ROOM['trim']) + stroke('M-56,-29 L0,8 L56,-29', ROOM['trim'], 4)
    seal = shape(heart(0, 8, 15), ROOM['accent'], ROOM['frame_line'], 3)
    return at(0, -30, cat, 1.05) + at(0, 44, cover + seal + at(0, -33, paws('sky', 40)), 1, -4), defs


def shield():
    cat, defs = head('patches')
    outline = Polygon([(0, -60), (50, -44), (50, 12), (32, 44), (0, 64), (-32, 44), (-50, 12), (-50, -44)])
    plate = soften(outline, 16, 0)
    emblem = shape(plate, ROOM['second'], ROOM['trim'], 5)
    emblem += path(geom_path(plate.buffer(-10)), 'none', stroke=WHITE, stroke_width=2.5, stroke_dasharray='6 6', opacity=.7)
    emblem += paw_print(0, 2, 22, 0, WHITE)
    return at(-42, -2, cat, 1.05, -12) + at(42, 10, emblem, 1, 6) + at(-6, 30, paw(CATS[NUMBER['patches']], 'mitt'), 1.15, -70), defs


def farewell():
    """A cat that waves."""
    lilac = CATS[NUMBER['lilac']]
    cat, defs = head('lilac', 'happy')
    arm = shape(rounded(-15, -6, 15, 52, 14), lilac['fur'], lilac['line']) + at(0, 0, paw(lilac, 'bean'), 1.45, 180)
    waves = stroke('M66,-44 Q84,-48 96,-34 M68,-58 Q92,-62 108,-44', ROOM['second'], 4)
    return at(70, -8, arm, 1, 22) + waves + at(-16, 8, cat, 1.25, -6) + shape(heart(-94, -26, 11), '#FF6F86', lilac['line'], 3), defs


def welcome():
    """A cat that looks over a pillow, 180 x 150 units."""
    cat, defs = head('pip', 'open', 'happy')
    shadow = ellipse(0, 68, 80, 7, '#16394D', fill_opacity='.16')
    pillow = shape(rounded(-82, 18, 82, 68, 22), ROOM['paper'], SAND_LINE)
    seam = path(geom_path(rounded(-72, 27, 72, 59, 15)), 'none', stroke=ROOM['frame'], stroke_width=2.5, stroke_dasharray='6 6', stroke_linecap='round')
    return shadow + at(0, -20, cat, 1.05) + pillow + seam + at(0, 24, paws('pip', 32)), defs


def write_privacy():
    save('ui/privacy/welcome.svg', svg(180, 150, *welcome(), -90, -74))
    glow = ellipse(0, 2, 112, 80, mix(ROOM['paper'], ROOM['seam'], .4))
    for draw in (waiting, letter, shield, farewell):
        picture, defs = draw()
        save('ui/privacy/%s.svg' % draw.__name__, svg(240, 170, glow + picture, defs, -120, -85))
    save('ui/field.svg', svg(120, 120, shape(rounded(4, 4, 116, 116, 44), WHITE, '#D9A86C', 7)))
