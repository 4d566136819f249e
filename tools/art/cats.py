"""The twelve cats, part by part."""
import math

from shapely import affinity
from shapely.geometry import LineString, Polygon, box
from shapely.ops import substring, unary_union

from drawing import area, blob, ellipse, flat, geom_path, group, linear_gradient, mix, number, path, radial_gradient, soften, star, stroke, taper
from models import Part
from painting import Canvas
from pieces import INSET, LINE, PIECES, R_IN, R_OUT, U, cells

# head   cell of the head (its centre is the head's pivot), size = head scale
# fur, dark (pattern), light (belly, muzzle), line (outline), ear (inner ear)
# pace   how quickly it moves and blinks
# tail   centre line in cat units, unless it is a plume; paws: x, y, angle, kind ('mitt' or 'bean')
def corner_tail(x, y, s, r=27):
    """A tail that hugs the body's outline in the lower corner x, y (s 1: right, -1: left)."""
    q = [(46, 13.5), (4.5 + r, 13.5), (13.5 + (r - 9) * .45, 13.5), (13.5, 13.5 + (r - 9) * .45), (13.5, 4.5 + r),
         (13.5, 48), (15, 58), (25, 67)]
    q = ['%g,%g' % (x - s * a, y - b) for a, b in q]
    return 'M%s L%s C%s %s %s C%s %s %s' % tuple(q)


CATS = {
    0: dict(nick='Pip', pace=1.15, head=(50, 50), fur='#FFD04F', dark='#F2A02E', light='#FFF6D6', line='#8A4B1F', ear='#FF9F8A',
            eyes='big', tail=corner_tail(100, 200, 1), paws=[(30, 184, 0, 'mitt'), (57, 184, 0, 'mitt')],
            bib=(44, 100, 24, 52), collar='#F0506E'),
    1: dict(nick='Minty', pace=1.05, head=(150, 50), fur='#27AF83', dark='#12805F', light='#E6FBF3', line='#124A44', ear='#FFA9A4',
            eyes='button', tail=corner_tail(200, 200, 1), smile='open',
            paws=[(22, 50, 90, 'bean'), (278, 50, -90, 'bean'), (125, 178.5, 0, 'bean'), (161, 178.5, 0, 'bean')],
            belly=[(142, 130, 27, 34)]),
    2: dict(nick='Marmalade', pace=.9, head=(250, 50), fur='#FF9A3D', dark='#E8691C', light='#FFEBCB', line='#7E3216', ear='#FF8F7E',
            eyes='lazy', tail='M56,86.5 L31.5,86.5 C21.5,86.5 13.5,78.5 13.5,68.5 C13.5,42 24,28 46,32', thigh=[(66, 74, 32, 1)],
            paws=[(72, 84, 0, 'mitt'), (164, 84, 0, 'mitt'), (190, 84, 0, 'mitt')]),
    3: dict(nick='Dumpling', pace=.8, head=(100, 90), size=1.9, feat=.82, smile='frown', fur='#8FA6C8', dark='#6C83AA', light='#E3EBF8', line='#35476B',
            ear='#F3A6B4',
            eyes='copper', tail=corner_tail(200, 200, 1, 36), paws=[(78, 183, 0, 'mitt'), (112, 183, 0, 'mitt')]),
    4: dict(nick='Duchess', pace=.88, head=(150, 50), fur='#D3B291', dark='#7D5344', light='#FFF3E0', line='#57332F', ink='#2E1512', ear='#D98C82',
            eyes='blue', tail='M140,286.5 L31.5,286.5 C21.5,286.5 13.5,278.5 13.5,268.5 C13.5,246 20,232 40,236', tail_fur='#7D5344', tip='#7D5344',
            thigh=[(128, 268, 38, -1)],
            paws=[(146, 284, 0, 'sock'), (244, 283, 0, 'sock'), (272, 283, 0, 'sock')], ear_fur='#7D5344',
            bib=(150, 100, 30, 70), collar='#3FA9E0'),
    5: dict(nick='Peach', pace=1.1, head=(50, 150), fur='#FF9FB4', dark='#EC6F92', light='#FFFAF8', line='#8C2F55', ear='#FFD3CC',
            eyes='button', plume=True, tip='#FFFFFF', smile='blep', belly=[(112, 186, 40, 46)],
            body=soften(box(68, 100 + INSET, 200 - INSET, 200 - INSET), R_OUT, 0), paws=[(112, 184, 0, 'mitt'), (140, 184, 0, 'mitt')]),
    6: dict(nick='Patches', pace=1, head=(50, 50), fur='#FFF9F0', dark='#F5923E', light='#FFFFFF', line='#5B3B47', ear='#FFA8A6',
            eyes='big', ear_l='#5B4A55', ear_r='#F5923E', tail=corner_tail(200, 200, 1), tip='#5B4A55',
            paws=[(30, 184, 0, 'mitt'), (57, 184, 0, 'mitt'), (124, 184, 0, 'mitt')],
            collar='#3DB8A5'),
    7: dict(nick='Rumba', pace=1.08, head=(250, 50), fur='#CC8D57', dark='#7B452B', light='#FDE8CB', line='#4F2819', ear='#EE9C86',
            eyes='green', tail=corner_tail(0, 200, -1), smile='fang', thigh=[(72, 164, 32, -1)],
            paws=[(78, 184, 0, 'mitt'), (142, 184, 0, 'mitt'), (170, 184, 0, 'mitt')]),
    8: dict(nick='Sky', pace=1.02, head=(50, 50), fur='#6FC3F5', dark='#3C93D6', light='#ECF9FF', line='#1D4C84', ear='#FFB3BE',
            eyes='button', tail=corner_tail(300, 200, 1), smile='open', thigh=[(228, 164, 32, 1)],
            paws=[(130, 184, 0, 'mitt'), (158, 184, 0, 'mitt'), (222, 184, 0, 'mitt')], collar='#FFC845'),
    9: dict(nick='Lilac', pace=.85, head=(50, 50), fur='#AC84EC', dark='#8560CF', light='#F6EFFF', line='#4D3390', ear='#FFB2CF',
            eyes='sleepy', tail=corner_tail(200, 300, 1), thigh=[(132, 266, 32, 1)],
            paws=[(30, 284, 0, 'mitt'), (57, 284, 0, 'mitt'), (124, 284, 0, 'mitt')], bib=(47, 100, 30, 74)),
    10: dict(nick='Rusty', pace=1.12, head=(150, 50), fur='#DB4A42', dark='#7E2733', light='#FFF0E4', line='#6B1F2C', ear='#FFB19E',
             eyes='button', tail=corner_tail(0, 300, -1), smile='smirk', tip='#FFF0E4', thigh=[(68, 266, 32, -1)],
             paws=[(76, 284, 0, 'sock'), (143, 284, 0, 'sock'), (170, 284, 0, 'sock')], bib=(153, 100, 30, 74), ear_tip='#8E2F38'),
    11: dict(nick='Midnight', pace=.95, head=(250, 50), fur='#4A3F7A', dark='#362C61', light='#B9AEE6', line='#1F1838', ink='#F4EEFF', ear='#D88BB0',
             eyes='yellow', smile='frown', tail='M24,104 C16,98 13.5,90 13.5,78 L13.5,31.5 C13.5,21.5 21.5,13.5 31.5,13.5 C50,13.5 60,22 58,42',
             tail_fur='#62559C', tip='#B9AEE6', thigh=[(52, 112, 34, 1)],
             paws=[(34, 184, 0, 'mitt'), (64, 184, 0, 'mitt'), (236, 184, 0, 'mitt'), (266, 184, 0, 'mitt')], collar='#FF8A3C'),
}

FACE = 'M0,-31 C27,-31 45,-18 45,9 C45,33 27,44.5 0,44.5 C-27,44.5 -45,33 -45,9 C-45,-18 -27,-31 0,-31 Z'
EAR = 'M-45,9 C-45,-4 -46.4,-29 -43,-40 C-41.5,-45 -37.5,-46 -33.5,-43.5 C-26,-39.2 -18,-29.2 -10,-30.35'
EAR_FILL = EAR + ' L-11,-27 C-22,-24 -38,-14 -42.5,9 Z'
EAR_IN = 'M-38.5,-12 C-39.5,-22 -39,-30 -37.5,-35 C-31,-31.5 -26,-28 -21.5,-25 C-29,-22 -34.5,-18 -38.5,-12 Z'
INK = '#3B2238'
HOOD_OPENING = blob(0, 18, 39.5, 30)


def mirror(s):
    return group(s, transform='scale(-1 1)')


IRIS = dict(copper='#FFAE3B', blue='#59C7FF', green='#9BE04E', yellow='#FFE14A', lazy='#7ED957')


def ink(c):
    """Lines of the face; a dark face has light ones."""
    return c.get('ink', INK)


def ball(kind, lid=None):
    """An eyeball around 0,0, cut off above the lid when there is one."""
    def part(rx, ry, col, x=0, y=0, **kw):
        return ellipse(x, y, rx, ry, col, **kw) if lid is None else path(geom_path(blob(x, y, rx, ry).intersection(lid), fine=True), col, **kw)
    if kind in IRIS:
        return part(10.4, 10.6, INK) + part(8, 8.2, IRIS[kind]) + part(4.8, 7.2, INK)
    return part(10, 11.6, INK) if kind == 'big' else part(8.4, 10, INK)


def eye(c):
    """One open eye, the right one, around 0,0."""
    kind = c['eyes']
    if kind == 'sleepy':
        return stroke('M-9.5,-1 C-6,6.5 6,6.5 9.5,-1', INK, 4.2) + stroke('M9,0 L13,-2.5', INK, 3)
    if kind in ('lazy', 'copper'):
        return ball(kind, box(-20, -1.5, 20, 20)) + ellipse(2.6, 1.6, 2, 2, '#FFFFFF') + stroke('M-11,-1.5 L11,-1.5', INK, 3.8)
    if kind == 'big':
        return ball(kind) + ellipse(3.4, -4.6, 4, 4, '#FFFFFF') + ellipse(-3.4, 4.6, 2.2, 2.2, '#FFFFFF', opacity='0.85')
    if kind == 'button':
        return ball(kind) + ellipse(2.8, -4, 3.4, 3.4, '#FFFFFF') + ellipse(-3, 3.8, 1.7, 1.7, '#FFFFFF', opacity='0.8')
    return ball(kind) + ellipse(2.8, -3.6, 3, 3, '#FFFFFF') + (stroke('M7.5,-8 L13,-11 M10,-4 L14.6,-5.4', INK, 2.8) if kind == 'blue' else '')


def angry_eye(c):
    """The left eye under a heavy brow that falls towards the nose."""
    below = Polygon([(-20, -10.5), (20, 1), (20, 30), (-20, 30)])
    return ball(c['eyes'], below) + ellipse(-1.6, 2.8, 2.5, 2.5, '#FFFFFF') + stroke('M-12.5,-10 L11.5,-2.6', INK, 5.4)


def eyes(c, mood):
    dx, y = 20.5, 9
    if mood == 'open':
        right = left = eye(c)
        if c['eyes'] in ('sleepy', 'blue'):   # lashes point outwards; elsewhere the light falls from one side into both eyes
            left = mirror(right)
    elif mood == 'happy':
        right = left = stroke('M-9.5,4.5 C-6,-7.5 6,-7.5 9.5,4.5', c.get('lids', ink(c)), 5.2)
    elif mood == 'closed':
        right = left = stroke('M-9,-1 C-6,6 6,6 9,-1', c.get('lids', ink(c)), 4.4)
    else:
        left = angry_eye(c)
        right = mirror(left)
    return group(right, transform='translate(%g %g)' % (dx, y)) + group(left, transform='translate(%g %g)' % (-dx, y))


def mouth(c, mood):
    nose = path('M-4.6,15.2 C-4.6,13.2 4.6,13.2 4.6,15.2 C4.6,17.6 1.6,20 0,20 C-1.6,20 -4.6,17.6 -4.6,15.2 Z', c.get('nose', '#F0708A'))
    kind, line = c.get('smile', 'w'), ink(c)
    if mood == 'asleep':
        return stroke('M-7,23.5 C-6,27.5 -1.2,27.5 0,22.5 C1.2,27.5 6,27.5 7,23.5', line, 2.8) + nose
    if mood == 'neutral' and kind == 'frown':
        return stroke('M-8,27 C-5,22.8 5,22.8 8,27', line, 3.2) + nose
    if mood == 'neutral' and kind == 'smirk':
        return stroke('M-7,24 C-3,27.5 5,27 9.5,21.5', line, 3.2) + nose
    if mood == 'neutral' and kind == 'open':
        return path('M-7,22.5 C-3,24 3,24 7,22.5 C7.5,28.5 4,32.5 0,32.5 C-4,32.5 -7.5,28.5 -7,22.5 Z', '#A8324F',
                    stroke=INK, stroke_width=2.8, stroke_linejoin='round') + nose
    if mood == 'neutral':
        extra = ''
        if kind == 'blep':
            extra = path('M-4.2,26 L4.2,26 C4.6,31 3,34 0,34 C-3,34 -4.6,31 -4.2,26 Z', '#FF5C7C', stroke=INK, stroke_width=2.2)
        if kind == 'fang':
            extra = path('M3.2,26 L8,25.4 L6,31 Z', '#FFFFFF', stroke=INK, stroke_width=1.4, stroke_linejoin='round')
        return extra + stroke('M-9,23 C-8,28.5 -1.5,28.5 0,22.5 C1.5,28.5 8,28.5 9,23', line, 3) + nose
    if mood == 'happy':
        return path('M-11,21.5 C-5.5,24.5 5.5,24.5 11,21.5 C12.5,31 7,38 0,38 C-7,38 -12.5,31 -11,21.5 Z', '#8E2A46',
                    stroke=INK, stroke_width=3, stroke_linejoin='round') + ellipse(0, 33, 5.8, 3.4, '#FF8FA0') + nose
    return stroke('M-11.5,31.5 C-8,22 8,22 11.5,31.5', line, 4.4) + nose


def flush(c):
    """The red that rises into an angry face; under a hat it stays lower, where it is seen."""
    return path(geom_path(area(FACE).buffer(-2.5).simplify(.2)), 'url(#rage)') + ellipse(-32, 23, 10, 7, '#F5344F', opacity='0.55') \
        + ellipse(32, 23, 10, 7, '#F5344F', opacity='0.55'), \
        radial_gradient('rage', 0, 3 if 'hat' in c else -9, 41, (0, '#FF2A3C', .72), (.4, '#FF2A3C', .5), (.75, '#FF2A3C', .17), (1, '#FF2A3C', 0))


def snore(c):
    """The "z" of a cat that drops off."""
    z = 'M24,-34 L38,-34 L24,-18 L38,-18'
    return stroke(z, c['line'], 11) + stroke(z, '#FFFFFF', 5.5)


def painted(c, layer, inside=None, head=None):
    """The canvas on which a dress has painted one of its layers."""
    canvas = Canvas(c['line'], inside, head)
    if layer == 'coat':  # no seam may pass for the cat's outline
        canvas.ink, canvas.seam = mix(c.get('cloth', c['fur']), c['line'], .6), 2.4
    if layer in c:
        c[layer](canvas)
    return canvas


def bare_face(c):
    return area(FACE).intersection(c.get('opening', HOOD_OPENING)) if 'hood' in c else area(FACE)


def head_marks(k, c):
    """Fur pattern of the face, cut to what a hood leaves of it."""
    f, d, l = bare_face(c), c['dark'], c['light']
    if 'mask' in c:
        return painted(c, 'mask', f).drawing
    out = []

    def add(g, col, op=1):
        out.append(path(geom_path(f.intersection(g), fine=True), col, **({} if op == 1 else {'opacity': op})))
    muzzle = blob(0, 28, 19, 13)
    if k == 0:
        for x, a, w in ((0, 0, 17), (-10, 8, 13), (10, -8, 13)):
            add(taper([(x, -34), (x * .8, -34 + w)], 7), d)
        add(muzzle, l)
    elif k == 1:
        add(muzzle, l)
        add(affinity.scale(blob(0, -30, 14, 14), 1, 1), l)
    elif k == 2:
        for x, w in ((0, 20), (-12, 15), (12, 15)):
            add(taper([(x, -36), (x * .8, -36 + w)], 8), d)
        for s in (-1, 1):
            add(taper([(s * 48, 14), (s * 34, 17)], 7), d)
            add(taper([(s * 48, 26), (s * 33, 26)], 7), d)
        add(muzzle, l)
    elif k == 3:
        add(blob(0, 28, 17, 11), l, .85)
    elif k == 4:
        add(blob(0, 22, 31, 27).union(blob(0, 2, 15, 18)), '#94695A')
    elif k == 5:
        add(muzzle, l)
        for x, w in ((0, 17), (-11, 12), (11, 12)):
            add(taper([(x, -34), (x * .8, -34 + w)], 7), d)
    elif k == 6:
        add(blob(29, -2, 28, 36, -20), d)
        add(blob(-31, -25, 24, 19, -30), '#5B4A55')
    elif k == 7:
        for x, y in ((0, -22), (-12, -17), (12, -17)):
            add(blob(x, y, 4, 5), d)
        add(muzzle, l)
    elif k == 8:
        add(Polygon([(-6, -40), (6, -40), (3, 6), (-3, 6)]).buffer(3).union(blob(0, 30, 24, 18)), l)
    elif k == 9:
        add(muzzle, l)
    elif k == 10:
        add(unary_union([blob(s * 26, 36, 27, 22, s * -18) for s in (-1, 1)] + [blob(0, 36, 12, 14)]), l)
    return ''.join(out)


def body_area(k):
    """Centre line of the body's outline; the head covers its own cell."""
    rows, c = PIECES[k][3], CATS[k]
    if k == 3:
        return soften(box(INSET, 98, 200 - INSET, 200 - INSET), 38, 0)
    hx, hy = int(c['head'][0] // U), int(c['head'][1] // U)
    full = unary_union([box(x * U, y * U, x * U + U, y * U + U) for x, y in cells(rows) if (x, y) != (hx, hy)])
    full = full.buffer(-INSET, join_style=2)
    cx, cy = c['head']
    h = U / 2 - INSET
    neck = []
    for dx, dy in ((1, 0), (-1, 0), (0, 1), (0, -1)):
        if (hx + dx, hy + dy) in cells(rows):
            a, b = (cx + dx * 18, cy + dy * 18), (cx + dx * 60, cy + dy * 60)
            neck.append(box(min(a[0], b[0]) - (h if dy else 0), min(a[1], b[1]) - (h if dx else 0),
                            max(a[0], b[0]) + (h if dy else 0), max(a[1], b[1]) + (h if dx else 0)))
    for dx, dy in ((1, 1), (1, -1), (-1, 1), (-1, -1)):
        if {(hx + dx, hy), (hx, hy + dy)} <= set(cells(rows)):  # two necks need a bend between them
            neck.append(box(min(cx, cx + dx * h), min(cy, cy + dy * h), max(cx, cx + dx * h), max(cy, cy + dy * h)))
    return soften(unary_union([full] + neck), R_OUT, R_IN)


def bib(x, y, w, h):
    """A fluffy chest that hangs down from x, y and ends in three tufts."""
    p = [(x - w, y - 14), (x - w * 1.05, y + h * .45), (x - w * .62, y + h * .62), (x - w * .5, y + h * .86), (x - w * .2, y + h * .78),
         (x, y + h), (x + w * .2, y + h * .78), (x + w * .5, y + h * .86), (x + w * .62, y + h * .62), (x + w * 1.05, y + h * .45), (x + w, y - 14)]
    return Polygon(p).buffer(-2).buffer(4, 8).buffer(-2, 8)


def body_marks(k, c, g):
    if 'coat' in c:
        return painted(c, 'coat', g, CATS[k]['head']).drawing
    d, l = c['dark'], c['light']
    out = []

    def add(a, col, op=1):
        out.append(path(geom_path(g.intersection(a)), col, **({} if op == 1 else {'opacity': op})))
    for x, y, rx, ry in c.get('belly', []):
        add(blob(x, y, rx, ry), l)
    if k == 0:
        for y in (122, 143):
            add(taper([(100, y), (76, y + 4)], 11), d)
            add(taper([(0, y), (18, y + 4)], 11), d)
    elif k == 1:
        for s in (-1, 1):
            for x in (72, 92):
                add(taper([(150 + s * x, 0), (150 + s * (x + 2), 30)], 12), d, .8)
    elif k == 2:
        for x in (92, 118, 144, 170, 196):
            add(taper([(x, 0), (x - 3, 30), (x - 9, 50)], 14), d)
    elif k == 3:
        for y in (92, 116):
            add(taper([(0, y), (24, y + 3)], 12), d, .8)
            add(taper([(200, y), (176, y + 3)], 12), d, .8)
    elif k == 4:
        p = [(300, 196), (232, 196), (236, 214), (226, 224), (236, 240), (226, 254), (236, 268), (228, 282), (236, 304), (300, 304)]
        add(Polygon(p).buffer(3, 8), d)
    elif k == 5:
        for x in (112, 132):
            add(taper([(x, 100), (x + 1, 116), (x + 4, 130)], 12), d, .8)
    elif k == 6:
        add(blob(6, 132, 46, 40, -20).union(blob(170, 184, 58, 44, -15)), d)
        add(blob(136, 108, 66, 42, 8).union(blob(86, 196, 28, 34)), '#5B4A55')
    elif k == 7:
        for x, y in ((116, 22), (146, 40), (176, 20), (122, 58), (156, 74), (188, 56), (116, 92), (184, 96), (150, 112), (184, 134),
                     (118, 128), (122, 160), (46, 118), (80, 120), (100, 186)):
            add(blob(x, y, 9.5, 7.5, x * 7 % 90).difference(blob(x + 2, y + 1, 3.6, 2.8)), d)
    elif k == 8:
        for x in (112, 138, 164):
            add(taper([(x, 0), (x + 2, 28), (x + 7, 46)], 14), d)
        for x in (214, 240):
            add(taper([(x, 100), (x + 1, 116), (x + 4, 128)], 13), d)
        add(taper([(200, 62), (176, 66)], 12), d)
        add(taper([(100, 142), (122, 146)], 12), d)
    elif k == 9:
        for x, y, r in ((92, 226, 8), (80, 246, 5), (152, 216, 6)):
            add(star(x, y, r), l, .9)
    elif k == 11:
        for x, y, r in ((110, 38, 8), (138, 66, 5.5), (164, 32, 7), (112, 76, 5)):
            add(star(x, y, r), '#FFE14A', .85)
    if 'bib' in c:
        add(bib(*c['bib']), l)
    crease = mix(c['fur'], c['line'], .5)
    for x, y, r, s in c.get('thigh', []):
        pts = [(x + s * r * math.cos(t), y + r * math.sin(t)) for t in [math.radians(-192 + 5 * i) for i in range(33)]]
        out.append(stroke('M' + 'L'.join('%s %s' % (number(px, 2), number(py, 2)) for px, py in pts), crease, 3.4))
    if 'collar' in c:
        hx, hy = c['head']
        ring = blob(hx, hy, 61, 61).difference(blob(hx, hy, 40, 40)).intersection(g)
        out.append(path(geom_path(ring), c['collar'], stroke=c['line'], stroke_width=3, stroke_linejoin='round'))
    return ''.join(out)


def paw(c, kind):
    """A paw around 0,0; its toes point down."""
    f = mix(c['dark'], '#FFFFFF', .14) if kind == 'sock' else c['light']
    f = c.get('shoes', f)
    if kind == 'bean':
        s = ellipse(0, 0, 16, 14.5, f, stroke=c['line'], stroke_width='4')
        s += path('M-6.5,-2 C-6.5,-7.5 6.5,-7.5 6.5,-2 C6.5,2.5 3,2.5 0,1.5 C-3,2.5 -6.5,2.5 -6.5,-2 Z', c['ear'])
        return s + ''.join(ellipse(x, y, 2.9, 3.1, c['ear']) for x, y in ((-8.5, 4.5), (0, 8), (8.5, 4.5)))
    s = ellipse(0, 0, 14.5, 11, f, stroke=c['line'], stroke_width='4')
    return s + stroke('M-4.5,3.5 L-4.5,8.5 M4.5,3.5 L4.5,8.5', c['line'], 2.8)


def tail_part(c, body):
    """A tail lies along the body's outline, so that it stays within the cat's cells."""
    if c.get('plume'):
        return plume_part(c)
    pts = flat(c['tail'])
    line, tip = LineString(pts), LineString(pts[-5:])
    edge = line.buffer(11.5, 12).intersection(body.buffer(LINE / 2 - 1))  # the body's outline alone makes the outer edge
    s = path(geom_path(edge, fine=True), c['line']) + path(geom_path(line.buffer(7.25, 12), fine=True), c.get('tail_fur', c['fur']))
    if 'tail_rings' in c:
        for i, start in enumerate(range(10, int(line.length) - 12, 16)):
            ring = substring(line, start, start + 8).buffer(7.25, 4, cap_style=2)
            s += path(geom_path(ring), c['tail_rings'][i % len(c['tail_rings'])])
    s += path(geom_path(tip.buffer(7.7, 12), fine=True), c.get('tip', c['dark']))
    return Part('tail', None, s, '', edge.bounds, pts[0], spine=pts)


PLUME = ('M160,195.5 C184,195.5 195.5,184 195.5,160 L195.5,124 L191,128 C195.5,114 196,98 195.5,80 L191,85 C195,74 196,60 195.5,48 '
         'C194,28 184,14 170,8 L171,13 C162,5 148,3 136,5.5 L140,9 C126,9 114,17 107,30 L113,28 C105,38 103,52 105,66 L109,60 '
         'C108,78 118,92 138,99 C134,93 133,88 134,82 L140,86 C138,76 140,64 147,56 C150,68 149,80 144,92 L151,88 '
         'C151,100 151,110 148,120 L155,116 C157,128 159,138 157,149 L163,144 C168,158 168,170 158,175 C148,180 150,195.5 160,195.5 Z')
PLUME_TIP = 'M100,0 L124,14 L124,27 L136,23 L133,38 L146,36 L141,48 L148,56 L142,102 L100,102 Z'


def plume_part(c):
    """A bushy tail that rises along the right edge and curls over, so that it fills a cell of its own."""
    g = area(PLUME)
    fur = c.get('tail_fur', mix(c['fur'], c['dark'], .45))
    s = path(geom_path(g), fur)
    for i, colour in enumerate(c.get('tail_rings', [])):
        y = 50 + 26 * i
        ring = Polygon([(146, y + 6), (172, y + 14), (200, y), (200, y + 14), (172, y + 28), (146, y + 20)])
        s += path(geom_path(g.intersection(ring).difference(area(PLUME_TIP))), colour)
    s += path(geom_path(g.intersection(area(PLUME_TIP))), c['tip'])
    if 'tail_rings' not in c:
        s += stroke('M160,30 C172,38 177,50 177,62 M166,78 C168,88 168,96 166,104 M181,104 C183,114 183,124 181,134', mix(fur, '#FFFFFF', .45), 3.4)
    s += path(geom_path(g), 'none', stroke=c['line'], stroke_width=4.4, stroke_linejoin='round')
    return Part('plume', None, s, '', g.buffer(2.2).bounds, (176, 190))


def parts(k, c):
    """The parts of a cat, back to front."""
    rows = PIECES[k][3]
    g = c.get('body', body_area(k))
    cloth = c.get('cloth', c['fur'])
    s = path(geom_path(g), mix(cloth, c['line'], .16) if 'cloth' in c else mix(cloth, c['dark'], .28))
    for t, a in ((3, .25), (6, .25), (10, .25), (15, .3), (21, .3)):
        s += path(geom_path(g.buffer(-t, 12).simplify(.3)), cloth, opacity=a + .1)
    s += body_marks(k, c, g)
    s += path(geom_path(g, fine=True), 'none', stroke=c['line'], stroke_width=LINE, stroke_linejoin='round')
    body = Part('body', None, s, '', g.buffer(LINE / 2).bounds, (len(rows[0]) * U / 2, len(rows) * U / 2))
    paws = []
    for j, (x, y, a, kind) in enumerate(c['paws']):
        s = group(paw(c, kind), transform='translate(%g %g)' % (x, y) + (' rotate(%g)' % a if a else ''))
        paws.append(Part('paw%d' % (j + 1), None, s, '', blob(x, y, 18, 16.5 if kind == 'bean' else 13, a).bounds, (x, y)))
    if 'front' not in c:
        return [body, tail_part(c, g)] + paws + face_parts(k, c)
    front = painted(c, 'front')
    return [body] + face_parts(k, c) + [Part('front', None, front.drawing, '', front.bounds(), body.pivot), tail_part(c, g)] + paws


def head_place(c):
    """Middle and size of the head. One that `fits` into a share of its cell keeps its chin down, to make room for a hat."""
    (x, y), size, share = c['head'], c.get('size', 1), c.get('fits', 1)
    return x, y + c.get('sinks', 47 * size * (1 - share)), size * share


def face_parts(k, c):
    line, i = c['line'], 'c%d' % k
    hx, hy, size = head_place(c)
    lw = LINE / size ** .8

    top = c.get('hood', c['fur'])
    hg = linear_gradient(i + 'h', 0, -45, 0, 45, (0, mix(top, '#FFFFFF', .22)), (.45, mix(top, '#FFFFFF', .1)), (1, top))

    def at(x, y):
        return hx + size * x, hy + size * y

    def part(name, rig_group, s, defs, x0, y0, x1, y1, pivot=(0, 0), **more):
        s = group(s, transform='translate(%g %g)' % (hx, hy) + (' scale(%g)' % size if size != 1 else ''))
        return Part(name, rig_group, s, defs, at(x0, y0) + at(x1, y1), at(*pivot), **more)

    def worn(layer, rig_group):
        canvas = painted(c, layer)
        return [part(layer, rig_group, canvas.drawing, '', *canvas.bounds())] if canvas.drawing else []

    def ear(side):
        e = path(EAR_FILL, c.get('ear_fur', c.get(side, 'url(#%sh)' % i)))
        if 'ear_tip' in c:
            e += path(geom_path(area(EAR_FILL).intersection(box(-60, -60, 0, -30))), c['ear_tip'])
        e += stroke(EAR, line, lw) + path(EAR_IN, c['ear'])
        return e if tall == 1 else group(e, transform='translate(0 %g) scale(1 %g)' % (9 - 9 * tall, tall))
    tall = 1.24 if c.get('tall_ears') else 1
    ear_top = 9 - 56.5 * tall
    f = path(FACE, 'url(#%sh)' % i)
    if 'hood' in c:
        opening = geom_path(bare_face(c))
        f += path(opening, mix(c['fur'], '#FFFFFF', .08)) + head_marks(k, c) + path(opening, stroke=line, stroke_width=3)
    else:
        f += head_marks(k, c)
    cheek = 29 if 'hood' in c else 34
    f += ellipse(-cheek, 23, 7.5, 5, '#FF6F86', opacity='0.45') + ellipse(cheek, 23, 7.5, 5, '#FF6F86', opacity='0.45')
    f += path(FACE, 'none', stroke=line, stroke_width=lw)
    left, right = ear('ear_l'), mirror(ear('ear_r'))
    out = worn('behind', 'face') + [part('head', 'face', f, hg, -48, -34, 48, 47.5)]
    if c.get('shows_ears', True):
        out += [part('ear_l', 'face', left, hg, -49, ear_top, -5, 12, (-27.5, -11), hinge=(at(-45, 9), at(-10, -30.35))),
                part('ear_r', 'face', right, hg, 4, ear_top, 49, 12, (27.5, -11), hinge=(at(45, 9), at(10, -30.35)))]

    def feature(t):
        z = c.get('feat', 1)
        return t if z == 1 else group(t, transform='translate(0 %g) scale(%g)' % (14 * (1 - z), z))
    red, red_defs = flush(c)
    for m in ('open', 'happy', 'angry', 'closed'):
        angry = m == 'angry'
        out.append(part('eyes_' + m, 'look', (red if angry else '') + feature(eyes(c, m)), red_defs if angry else '',
                        *((-44, -30, 44, 43) if angry else (-36.5, -6, 36.5, 22)), (0, 9), **({} if m == 'open' else {'replaces': 'eyes_open'})))
    for m in ('neutral', 'happy', 'angry', 'asleep'):
        out.append(part('mouth_' + m, 'look', feature(mouth(c, m)), '', -15, 12, 15, 40, (0, 22), **({} if m == 'neutral' else {'replaces': 'mouth_neutral'})))
    out += worn('glasses', 'look') + worn('hat', 'face')
    out.append(part('snore', 'look', snore(c), '', 17, -41, 45, -11, (31, -26), hidden=True))
    return out


FACES = {'neutral': ('open', 'neutral'), 'happy': ('happy', 'happy'), 'angry': ('angry', 'angry'), 'asleep': ('closed', 'asleep')}


def draw_cat(k, face='neutral'):
    """A whole cat at rest: (svg body, defs)."""
    return draw_parts(parts(k, CATS[k]), face)


def draw_parts(drawn, face='neutral'):
    eyes_on, mouth_on = FACES[face]
    shown = [p for p in drawn if p.name in ('eyes_' + eyes_on, 'mouth_' + mouth_on)
             or not (p.name.startswith(('eyes_', 'mouth_')) or p.more.get('hidden'))]
    return ''.join(p.drawing for p in shown), ''.join(sorted({p.defs for p in shown}))
