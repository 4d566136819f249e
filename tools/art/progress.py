"""The XP bar, the rewards of a level and the cards of the collection."""
import math

from shapely.geometry import Polygon
from shapely.ops import unary_union

from drawing import blob, ellipse, geom_path, linear_gradient, mix, path, paw_print, radial_gradient, save, soften, star, stroke, svg
from playfield import ROOM

WHITE = '#FFFFFF'
GOLD_LINE, GOLD_DARK = '#8A4B1F', '#F08A2C'
GOLD = (0, '#FFE98A'), (.6, '#FFC93F'), (1, '#FFB02E')
GREEN = '#3DB58F'


def box(x, y, w, h, r, fill, more=''):
    return '<rect x="%g" y="%g" width="%g" height="%g" rx="%g" fill="%s"%s/>' % (x, y, w, h, r, fill, more)


def outlined(shape, fill, line, width):
    return path(geom_path(shape), fill, stroke=line, stroke_width=width, stroke_linejoin='round')


def on_circle(r, degrees):
    return r * math.sin(math.radians(degrees)), -r * math.cos(math.radians(degrees))


def plate():
    """The paper of the menus as a strip, 300 x 100 units."""
    s = box(1, 5, 298, 94, 34, mix(ROOM['frame_line'], ROOM['ink'], .3)) + box(1, 1, 298, 93, 34, ROOM['frame'])
    return s + box(3.5, 3, 293, 88, 32, ROOM['frame_hi']) + box(7, 7, 286, 80.5, 28, ROOM['paper'])


def coin():
    """A golden cat's head with a paw on it: what XP are counted in."""
    ears = [Polygon([(side * 39, -8), (side * 39, -48), (side * 6, -28)]) for side in (-1, 1)]
    head = soften(unary_union([blob(0, 6, 42, 39)] + ears), 4, 3)
    s = outlined(head, 'url(#gold)', GOLD_LINE, 5)
    s += ''.join(path('M%g,-22 L%g,-34 L%g,-27 Z' % (side * 32, side * 32, side * 21), GOLD_DARK, stroke=GOLD_DARK,
                      stroke_width=3, stroke_linejoin='round') for side in (-1, 1))
    s += ellipse(0, 8, 29, 27, 'none', stroke=GOLD_DARK, stroke_width='3') + paw_print(0, 8, 18, 0, GOLD_DARK)
    return s + stroke('M34,-4 C32,-10 29,-14 25,-17', WHITE, 3.5, opacity=.7), linear_gradient('gold', 0, -44, 0, 44, *GOLD)


def gauge():
    s = box(0, 0, 300, 100, 50, 'url(#gold)') + stroke('M46,24 L254,24', WHITE, 13, opacity=.55)
    return s, linear_gradient('gold', 0, 0, 0, 100, (0, '#FFDD66'), (1, '#FFB02E'))


def medal():
    """A rosette with ears and two tails, 200 x 230 units; its number goes into the middle, at 0,0."""
    s = ''
    for side in (-1, 1):
        tail = Polygon([(side * x, y) for x, y in ((4, 50), (46, 36), (76, 112), (50, 106), (34, 128))])
        s += outlined(soften(tail, 2, 0), ROOM['second'], mix(ROOM['second'], ROOM['ink'], .55), 5)
        s += stroke('M%g,78 L%g,98' % (side * 38, side * 46), '#BFE6F0', 2.5, opacity=.8)
        ear = Polygon([(side * 70, -36), (side * 72, -100), (side * 16, -68)])
        s += outlined(soften(ear, 6, 0), ROOM['frame'], ROOM['frame_line'], 5)
        s += path(geom_path(soften(ear.buffer(-10), 3, 0)), '#FFC2C0')
    frill = unary_union([blob(*on_circle(64, a), 15, 15) for a in range(0, 360, 20)] + [blob(0, 0, 64, 64)])
    s += outlined(frill, ROOM['frame'], ROOM['frame_line'], 5)
    s += ''.join(ellipse(*on_circle(67, a), 2.6, 2.6, '#FFD9C7') for a in range(0, 360, 20))
    s += ellipse(0, 0, 56, 56, 'url(#gold)', stroke=GOLD_LINE, stroke_width='5')
    s += ellipse(0, 0, 47, 47, 'none', stroke=GOLD_DARK, stroke_width='2.5')
    return s + stroke('M38,-34 C32,-41 24,-46 15,-49', WHITE, 3.5, opacity=.8), linear_gradient('gold', 0, -56, 0, 56, *GOLD)


def sunburst():
    """Rays that show on paper."""
    rays = ''.join('M0,0 L%.1f,%.1f L%.1f,%.1f Z' % (*on_circle(100, a - 7), *on_circle(100, a + 7)) for a in range(0, 360, 30))
    fades = radial_gradient('glow', 0, 0, 80, (0, '#FFE48F', 1), (1, '#FFE48F', 0))
    fades += radial_gradient('rays', 0, 0, 98, (0, '#FFC247', .9), (.55, '#FFCB5C', .6), (1, '#FFD673', 0))
    return ellipse(0, 0, 80, 80, 'url(#glow)') + path(rays, 'url(#rays)'), fades


def card():
    return box(1, 7, 118, 112, 26, '#DDB983') + box(1, 1, 118, 112, 26, '#EBCFA3') + box(4, 4, 112, 106, 23, '#FFFDF6')


def disc(col, sign):
    return ellipse(0, 3, 46, 46, mix(col, ROOM['ink'], .42)) + ellipse(0, -1, 46, 46, WHITE) + ellipse(0, -1, 39, 39, col) + sign


def lock(col, hole):
    s = stroke('M-12,-4 L-12,-13 C-12,-29 12,-29 12,-13 L12,-4', col, 7) + box(-20, -7, 40, 30, 7, col)
    return s + ellipse(0, 5, 4.2, 4.2, hole) + stroke('M0,6 L0,14', hole, 4)


def locked_title():
    """The medal of a title that is still to come."""
    body, defs = medal()
    return body + '<g transform="scale(1.7)">%s</g>' % lock('#8A4B1F', '#FFD769'), defs


def write_progress():
    def centred(name, body, defs=''):
        save('ui/progress/%s.svg' % name, svg(100, 100, body, defs, -50, -50))

    centred('coin', *coin())
    centred('spark', outlined(star(0, 3, 37), WHITE, '#A98F86', 6))
    centred('check', disc(GREEN, stroke('M-18,0 L-5,13 L19,-14', WHITE, 11)))
    centred('lock', disc('#B9966B', lock(WHITE, '#B9966B')))
    centred('more', disc(ROOM['second'], stroke('M-17,-7 L0,11 L17,-7', WHITE, 11)))
    centred('new', outlined(star(0, 3, 37), ROOM['accent'], WHITE, 7))
    save('ui/progress/plate.svg', svg(300, 100, plate()))
    save('ui/progress/gauge.svg', svg(300, 100, *gauge()))
    save('ui/progress/stripes.svg', svg(100, 100, path('M0,100 L50,0 L100,0 L50,100 Z', WHITE)))
    save('ui/progress/medal.svg', svg(200, 240, *medal(), -100, -104))
    save('AssetBundles/Android/locked_images/img_locked_title.vessa3d/img_locked_title.svg', svg(200, 240, *locked_title(), -100, -104))
    save('ui/progress/sunburst.svg', svg(200, 200, *sunburst(), -100, -100))
    save('ui/progress/card.svg', svg(120, 120, card()))
    save('ui/progress/card_frame.svg', svg(120, 120, box(3, 3, 114, 109, 24, 'none', ' stroke="%s" stroke-width="6"' % GREEN)))
