"""Buttons, icons, panels and rewards."""
from shapely import affinity
from shapely.geometry import Point, box
from shapely.ops import unary_union

from cats import EAR_FILL, EAR_IN, FACE, mirror
from drawing import area, blob, ellipse, geom_path, group, linear_gradient, mix, path, paw_print, save, stroke, svg, taper
from playfield import ROOM

WHITE = '#FFFFFF'


def icon(name, c=WHITE, hole=None):
    """An icon in a box of 100 units around 0,0."""
    h = hole or ROOM['second']
    if name == 'settings':
        teeth = unary_union([affinity.rotate(box(-8.5, -39, 8.5, 39), a, origin=(0, 0)) for a in range(0, 180, 45)]).buffer(-2).buffer(4).buffer(-2)
        g = teeth.union(Point(0, 0).buffer(28, 24)).buffer(3).buffer(-3).difference(Point(0, 0).buffer(12.5, 24))
        return path(geom_path(g), c, fill_rule='evenodd')
    if name == 'calendar':
        s = '<rect x="-33" y="-28" width="66" height="62" rx="11" fill="%s"/>' % c
        s += '<rect x="-26" y="-10" width="52" height="37" rx="5" fill="%s"/>' % h
        s += stroke('M-16,-35 L-16,-22 M16,-35 L16,-22', c, 9) + paw_print(0, 9, 14, 0, c)
        return s
    if name == 'play':
        return path('M-15,-27 C-15,-32 -10,-34.5 -6,-32 L27,-7.5 C32,-4 32,4 27,7.5 L-6,32 C-10,34.5 -15,32 -15,27 Z', c, stroke=c, stroke_width=6,
                    stroke_linejoin='round')
    if name == 'hint':
        s = path('M0,-38 C17,-38 28,-26 28,-11 C28,1 19,7 15,16 L-15,16 C-19,7 -28,1 -28,-11 C-28,-26 -17,-38 0,-38 Z', c)
        s += stroke('M-12,24 L12,24 M-7,34 L7,34', c, 7) + stroke('M-10,-6 L-4,2 L4,2 L10,-6', h, 4.5)
        return s
    if name == 'clear':
        s = stroke('M25,-30 L6,-4', c, 9)
        s += path('M-5,-12 C2,-14 14,-6 17,1 L11,9 L-14,-7 Z', c)
        s += path('M-17,-2 L8,14 C6,24 0,33 -8,37 C-20,35 -31,28 -37,18 C-28,16 -20,8 -17,-2 Z', c)
        return s + stroke('M-22,19 L-27,25 M-9,23 L-13,31', h, 4) + ellipse(24, 20, 5, 5, c) + ellipse(32, 33, 3.6, 3.6, c)
    if name == 'themes':
        s = path('M2,-35 C24,-35 38,-21 38,-4 C38,9 28,13 18,12 C9,11 5,16 9,23 C12,30 6,36 -2,35 C-23,34 -37,19 -37,0 C-37,-20 -20,-35 2,-35 Z', c)
        for x, y, r in ((-19, -7, 6.4), (-5, -21, 6.4), (14, -19, 6.4), (-19, 12, 6.4)):
            s += ellipse(x, y, r, r, h)
        return s
    if name == 'games':
        s = path('M-20,-20 L20,-20 C34,-20 40,4 40,18 C40,29 29,31 23,22 C20,17 17,13 12,13 L-12,13 C-17,13 -20,17 -23,22 C-29,31 -40,29 -40,18 C-40,4 -34,-20 -20,-20 Z', c)
        return s + stroke('M-19,-11 L-19,5 M-27,-3 L-11,-3', h, 5.5) + ellipse(14, 1, 4, 4, h) + ellipse(24, -7, 4, 4, h)
    if name == 'goals':
        return ellipse(0, 0, 37, 37, c) + ellipse(0, 0, 27, 27, h) + stroke('M-14,1 L-3.5,12 L15,-12', c, 9)
    if name == 'menu':
        return stroke('M-24,-18 L24,-18 M-24,0 L24,0 M-24,18 L24,18', c, 10)
    raise KeyError(name)


BUTTONS = dict(settings='second', calendar='second', play='accent', hint='second', clear='second', themes='second', games='second',
               goals='second')


def round_button(col, i):
    """A round button of 100 units around 0,0 with a lip below."""
    d = mix(col, ROOM['ink'], .42)
    s = ellipse(0, 4, 46, 45, d) + ellipse(0, -2, 46, 45, d) + ellipse(0, -2.5, 42.5, 41.5, 'url(#%s)' % i)
    s += stroke('M30,-22 C22,-34 8,-38 -4,-37.5', '#FFFFFF', 4.5, opacity=.45)
    return s, linear_gradient(i, 0, -44, 0, 40, (0, mix(col, '#FFFFFF', .28)), (1, col))


def button(name):
    col = ROOM[BUTTONS[name]]
    s, d = round_button(col, 'b' + name)
    return s + group(icon(name, WHITE, mix(col, '#FFFFFF', .06)), transform='translate(0 -2.5) scale(.62)'), d


def panel(w=240, h=240, r=44):
    e = ROOM
    s = '<rect x="3" y="9" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 6, h - 12, r, mix(e['frame_line'], e['ink'], .3))
    s += '<rect x="3" y="3" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 6, h - 14, r, e['frame'])
    s += '<rect x="7" y="6" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 14, h - 23, r - 3, e['frame_hi'])
    s += '<rect x="13" y="13" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 26, h - 34, r - 10, e['cell2'])
    s += '<rect x="13" y="17" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 26, h - 38, r - 10, e['paper'])
    return s


def pill(col, i, w=300, h=100):
    d = mix(col, ROOM['ink'], .42)
    s = '<rect x="2" y="8" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 4, h - 10, h / 2 - 5, d)
    s += '<rect x="2" y="2" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 4, h - 12, h / 2 - 6, d)
    s += '<rect x="6" y="6" width="%g" height="%g" rx="%g" fill="url(#%s)"/>' % (w - 12, h - 20, h / 2 - 10, i)
    s += stroke('M%g,15 L%g,15' % (h * .45, w - h * .45), '#FFFFFF', 4.5, opacity=.4)
    return s, linear_gradient(i, 0, 4, 0, h - 12, (0, mix(col, '#FFFFFF', .28)), (1, col))


def crown():
    """A crown in a box of 120 x 100 units."""
    line = '#8A4B1F'
    d = 'M14,84 L8,34 C7,28 13,26 17,30 L36,48 L54,14 C57,9 63,9 66,14 L84,48 L103,30 C107,26 113,28 112,34 L106,84 C92,91 28,91 14,84 Z'
    s = path(d, 'url(#cr)', stroke=line, stroke_width=5, stroke_linejoin='round')
    s += path('M15.5,72 C40,80 80,80 104.5,72 L103.5,81 C88,87 32,87 16.5,81 Z', '#F08A2C')
    for x, y, r, col in ((9, 28, 7, '#FF6F86'), (60, 10, 8, '#59C7FF'), (111, 28, 7, '#FF6F86')):
        s += ellipse(x, y, r, r, col, stroke=line, stroke_width='4') + ellipse(x + r * .25, y - r * .3, r * .25, r * .25, '#FFFFFF', opacity='0.9')
    s += paw_print(60, 58, 15, 0, '#F08A2C')
    return s, linear_gradient('cr', 0, 12, 0, 88, (0, '#FFE98A'), (.6, '#FFC93F'), (1, '#FFB02E'))


def big_paw():
    """The reward paw: a raised paw that shows its pads, 200 x 340 units."""
    fur, line, pad = '#FF9A3D', '#7E3216', '#FF8FA0'
    toes = ((35, 84, -30), (75, 46, -10), (125, 46, 10), (165, 84, 30))
    hand = unary_union([blob(100, 108, 74, 56)] + [blob(x, y, 27, 32, a) for x, y, a in toes]).buffer(2).buffer(-2)
    arm = hand.union(area('M33,350 L42,140 L158,140 L167,350 Z'))
    s = path(geom_path(arm), 'url(#pw)', stroke=line, stroke_width=8, stroke_linejoin='round')
    s += ''.join(path(geom_path(taper([(x, y), (x + way, y + 7)], 17).intersection(arm.buffer(-3.9))), '#E8691C')
                 for x, y, way in ((30, 186, 52), (30, 220, 46), (30, 254, 52), (170, 176, -52), (170, 210, -46), (170, 244, -52)))
    s += path(geom_path(hand.buffer(-10)), '#FFEBCB')
    s += path('M100,88 C124,88 143,108 139,127 C135,144 117,139 100,136 C83,139 65,144 61,127 C57,108 76,88 100,88 Z', pad)
    s += ''.join(path(geom_path(blob(x + (100 - x) * .03, y + 1, 12.5, 16.5, a)), pad) for x, y, a in toes)
    return s + stroke('M121,104 C115,98 108,96 102,96', '#FFFFFF', 5, opacity=.6), linear_gradient('pw', 0, 20, 0, 260, (0, '#FFB469'), (.5, fur), (1, fur))


def bubble(w=620, h=300):
    """Speech bubble; its tail points down and to the left."""
    d = 'M50,6 L%g,6 C%g,6 %g,26 %g,50 L%g,%g C%g,%g %g,%g %g,%g L150,%g C140,%g 116,%g 84,%g C100,%g 102,%g 100,%g L50,%g C26,%g 6,%g 6,%g L6,50 C6,26 26,6 50,6 Z' % (
        w - 50, w - 26, w - 6, w - 6, w - 6, h - 90, w - 6, h - 66, w - 26, h - 46, w - 50, h - 46, h - 46, h - 24, h - 10, h - 6,
        h - 18, h - 32, h - 46, h - 46, h - 46, h - 66, h - 90)
    return path(d, ROOM['paper'], stroke=ROOM['ink'], stroke_width=6, stroke_linejoin='round')


def switch_track(col, line):
    """A groove, 170 x 96 units."""
    return ('<rect x="2.5" y="2.5" width="165" height="91" rx="45.5" fill="%s" stroke="%s" stroke-width="5"/>' % (mix(col, line, .4), line)
            + '<rect x="5" y="11" width="160" height="80" rx="40" fill="%s"/>' % col)


def switch_knob(is_awake):
    """A cat's head, 100 units around 0,0; its face is bolder than a cat's, since it is shown small."""
    line, ink = '#6B4A52', ROOM['ink']
    ear = area(EAR_FILL)
    head = unary_union([area(FACE), ear, affinity.scale(ear, -1, 1, origin=(0, 0))])
    s = path(geom_path(head), WHITE if is_awake else ROOM['paper'], stroke=line, stroke_width=5.5, stroke_linejoin='round')
    half = path(EAR_IN, '#FFA8A6') + ellipse(-32, 24, 7.5, 5, '#FFB9BD')
    half += ellipse(-19, 9, 7, 8.6, ink) if is_awake else stroke('M-28,8 C-25,15 -13,15 -10,8', line, 5)
    half += stroke('M-10,24 C-9,30 -1.5,30 0,23.5', ink if is_awake else line, 3.6)
    return s + half + mirror(half)


def write_interface():
    save('ui/switch/off.svg', svg(170, 96, switch_track('#E9CFA0', '#B08A58')))
    tick = stroke('M25,51 L37,63 L59,37', WHITE, 11)
    save('ui/switch/on.svg', svg(170, 96, switch_track('#3A88A1', '#2F566D') + tick))
    for name, is_awake in (('awake', True), ('asleep', False)):
        save('ui/switch/%s.svg' % name, svg(100, 100, switch_knob(is_awake), '', -50, -50))
    for b in BUTTONS:
        s, d = button(b)
        save('ui/button_%s.svg' % b, svg(100, 100, s, d, -50, -50))
    for col in ('accent', 'second'):
        s, d = round_button(ROOM[col], 'b')
        save('ui/round_%s.svg' % col, svg(100, 100, s, d, -50, -50))
        save('ui/pill_%s.svg' % col, svg(300, 100, *pill(ROOM[col], 'p')))
    for i in ('hint', 'menu', 'settings'):
        save('ui/icon_%s.svg' % i, svg(100, 100, icon(i), '', -50, -50))
    save('ui/panel.svg', svg(240, 240, panel()))
    save('ui/bubble.svg', svg(620, 300, bubble()))
    save('ui/crown.svg', svg(120, 100, *crown()))
    save('ui/paw.svg', svg(200, 340, *big_paw()))
    save('cats/paw/sheet.svg', svg(200, 340, *big_paw()))
    save('ui/paw_print.svg', svg(100, 100, paw_print(0, 4, 44, 0, ROOM['accent']), '', -50, -50))
