#!/usr/bin/env python3
"""Writes every drawing of the game into assets/, from the piece shapes.

    /usr/bin/python3 tools/art/make_art.py            (needs python3-shapely)

Units: 100 per board cell, x right, y down, origin at the top-left corner of a
piece's grid.  Only paths, basic shapes, groups, gradients, strokes and opacity
are written, so that small rasterisers draw the same picture as large ones.
"""
import colorsys
import json
import math
import os
from shapely.geometry import LineString, Point, Polygon, box
from shapely.ops import unary_union
from shapely import affinity

ASSETS = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../assets'))
U = 100            # units per cell
MARGIN = 2         # free space between a cat and its cell border
LINE = 5           # outline width
INSET = MARGIN + LINE / 2
R_OUT, R_IN = 27, 13   # corner radii of the body: outer, inner

# --------------------------------------------------------------------------
# Shapes
# --------------------------------------------------------------------------
BASE = [
    (0, 'smallVerticalBlock', 'X/X', 'small = the only piece of two cells'),
    (1, 'tBlock', 'XXX/.X.', 'an upright T of four cells'),
    (2, 'horizontalBlock', 'XXX', 'three in a row, so that no piece is wider than three cells'),
    (3, 'squareBlock', 'XX/XX', 'two by two, the only shape that no turn changes'),
    (4, 'largeUpsidedownTBlock', '.X./.X./XXX', 'large = five cells, stem two cells high'),
    (5, 'thinReverseLBlock', '.X/XX', 'mirror image of thinLBlock'),
    (6, 'thinLBlock', 'X./XX', 'thin = three cells; with the 180 turns and the mirror image all four corners exist'),
    (7, 'sBlock', '.XX/XX.', 'four cells, lying'),
    (8, 'reverseSBlock', 'XX./.XX', 'mirror image of sBlock'),
    (9, 'largeLBlock', 'X./X./XX', 'large = four cells, one more than the thin L'),
    (10, 'reverseLargeLBlock', '.X/.X/XX', 'mirror image of largeLBlock'),
    (11, 'largeUpsidedownUBlock', 'XXX/X.X', 'five cells, the opening points down'),
]
VARIANTS = [(100, 0, 90), (101, 1, 90), (102, 1, 180), (103, 1, 270), (104, 2, 90),
            (105, 4, 90), (106, 4, 180), (107, 4, 270), (108, 5, 180), (109, 6, 180),
            (110, 7, 90), (111, 8, 90), (112, 9, 90), (113, 9, 180), (114, 9, 270),
            (115, 10, 90), (116, 10, 180), (117, 10, 270), (118, 11, 90), (119, 11, 180),
            (120, 11, 270)]


def turn(rows):
    """The grid turned clockwise by 90 degrees."""
    return [''.join(r[x] for r in reversed(rows)) for x in range(len(rows[0]))]


def pieces():
    """number -> (name, base number, degrees, rows)"""
    out = {n: (name, n, 0, grid.split('/')) for n, name, grid, _ in BASE}
    for n, base, deg in VARIANTS:
        rows = out[base][3]
        for _ in range(deg // 90):
            rows = turn(rows)
        out[n] = ('%s_%d' % (out[base][0], deg), base, deg, rows)
    return out


PIECES = pieces()


def cells(rows):
    return [(x, y) for y, r in enumerate(rows) for x, c in enumerate(r) if c == 'X']


# --------------------------------------------------------------------------
# Small tools
# --------------------------------------------------------------------------
def rgb(h):
    return tuple(int(h[i:i + 2], 16) / 255 for i in (1, 3, 5))


def hexa(c):
    return '#' + ''.join('%02X' % round(max(0, min(1, v)) * 255) for v in c)


def mix(a, b, t):
    return hexa(tuple(x + (y - x) * t for x, y in zip(rgb(a), rgb(b))))


def n(v):
    s = '%.1f' % v
    s = s[:-2] if s.endswith('.0') else s
    return '0' if s == '-0' else s


def geom_path(g):
    """A shapely area as path data."""
    if g.is_empty:
        return ''
    polys = [p for p in getattr(g, 'geoms', [g]) if p.geom_type == 'Polygon']
    d = []
    for p in polys:
        if p.area < 1:
            continue
        for ring in [p.exterior] + list(p.interiors):
            pts = list(ring.simplify(0.03).coords)[:-1]
            d.append('M' + 'L'.join('%s %s' % (n(x), n(y)) for x, y in pts) + 'Z')
    return ''.join(d)


def bez(p0, p1, p2, p3, k=16):
    return [tuple((1 - t) ** 3 * a + 3 * (1 - t) ** 2 * t * b + 3 * (1 - t) * t * t * c + t ** 3 * d
                  for a, b, c, d in zip(p0, p1, p2, p3)) for t in [i / k for i in range(1, k + 1)]]


def flat(d):
    """Points of path data that uses only absolute M, C, L and Z."""
    tok, cur = [], ''
    for ch in d.replace(',', ' '):
        if ch in 'MCLZ':
            tok += cur.split() + [ch]
            cur = ''
        else:
            cur += ch
    tok += cur.split()
    pts, i, cmd = [], 0, 'M'
    while i < len(tok):
        if tok[i] in 'MCLZ':
            cmd = tok[i]
            i += 1
            continue
        if cmd == 'C':
            v = list(map(float, tok[i:i + 6]))
            pts += bez(pts[-1], v[0:2], v[2:4], v[4:6])
            i += 6
        else:
            pts.append((float(tok[i]), float(tok[i + 1])))
            i += 2
    return pts


def area(d):
    return Polygon(flat(d)).buffer(0)


def blob(x, y, rx, ry, a=0):
    return affinity.translate(affinity.rotate(affinity.scale(Point(0, 0).buffer(1, 24), rx, ry), a, origin=(0, 0)), x, y)


def taper(pts, w):
    """A stripe along a polyline: thick in the middle, pointed at its end."""
    line = LineString(pts)
    k, left, right = 12, [], []
    for i in range(k + 1):
        t = i / k
        p = line.interpolate(t, normalized=True)
        q = line.interpolate(min(1, t + .02), normalized=True)
        o = line.interpolate(max(0, t - .02), normalized=True)
        dx, dy = q.x - o.x, q.y - o.y
        m = math.hypot(dx, dy) or 1
        h = w / 2 * (1 - t ** 2.2)
        left.append((p.x - dy / m * h, p.y + dx / m * h))
        right.append((p.x + dy / m * h, p.y - dx / m * h))
    return Polygon(left + right[::-1]).buffer(0).buffer(w * .12)


def P(d, fill='none', **kw):
    a = ''.join(' %s="%s"' % (k.replace('_', '-'), v if isinstance(v, str) else n(v) if k != 'opacity' else '%.2f' % v)
                for k, v in kw.items())
    return '<path d="%s" fill="%s"%s/>' % (d, fill, a) if d else ''


def S(d, col, w, **kw):
    return P(d, 'none', stroke=col, stroke_width=w, stroke_linecap='round', stroke_linejoin='round', **kw)


def E(x, y, rx, ry, fill, **kw):
    a = ''.join(' %s="%s"' % (k.replace('_', '-'), v) for k, v in kw.items())
    return '<ellipse cx="%s" cy="%s" rx="%s" ry="%s" fill="%s"%s/>' % (n(x), n(y), n(rx), n(ry), fill, a)


def G(body, **kw):
    return '<g%s>%s</g>' % (''.join(' %s="%s"' % (k, v) for k, v in kw.items()), body)


def lin(i, x1, y1, x2, y2, *stops):
    return '<linearGradient id="%s" gradientUnits="userSpaceOnUse" x1="%s" y1="%s" x2="%s" y2="%s">%s</linearGradient>' % (
        i, n(x1), n(y1), n(x2), n(y2), _stops(stops))


def rad(i, cx, cy, r, *stops):
    return '<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="%s" cy="%s" r="%s">%s</radialGradient>' % (
        i, n(cx), n(cy), n(r), _stops(stops))


def _stops(stops):
    return ''.join('<stop offset="%g" stop-color="%s"%s/>' % (s[0], s[1], ' stop-opacity="%g"' % s[2] if len(s) > 2 else '')
                   for s in stops)


def svg(w, h, body, defs='', x=0, y=0, scale=1):
    return ('<svg xmlns="http://www.w3.org/2000/svg" version="1.1" width="%s" height="%s" viewBox="%s %s %s %s">%s%s</svg>\n'
            % (n(w * scale), n(h * scale), n(x), n(y), n(w), n(h), '<defs>%s</defs>' % defs if defs else '', body))


def save(path, text):
    path = os.path.join(ASSETS, path)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, 'w') as f:
        f.write(text)


def soften(g, r_out, r_in):
    """Rounds outer corners with r_out and inner corners with r_in."""
    g = g.buffer(r_in, 16, join_style=2).buffer(-r_in, 16) if r_in else g
    return g.buffer(-r_out, 16, join_style=2).buffer(r_out, 16)


def outline(rows, inset=INSET, r_out=R_OUT, r_in=R_IN):
    """Centre line of the outline around all cells of a piece."""
    g = unary_union([box(x * U, y * U, x * U + U, y * U + U) for x, y in cells(rows)])
    return soften(g.buffer(-inset, join_style=2), r_out, r_in)


# --------------------------------------------------------------------------
# The twelve cats
# --------------------------------------------------------------------------
# head   cell of the head (its centre is the head's pivot), size = head scale
# fur, dark (pattern), light (belly, muzzle), line (outline), ear (inner ear)
# pace   how quickly it moves and blinks
# tail   centre line in cat units; paws: x, y, angle, kind ('mitt' or 'bean')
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
    1: dict(nick='Minty', pace=1.05, head=(150, 50), fur='#5FD0B5', dark='#2FA893', light='#E6FBF3', line='#1F5F5E', ear='#FFA9A4',
            eyes='button', tail=corner_tail(200, 200, 1), smile='open',
            paws=[(22, 50, 90, 'bean'), (278, 50, -90, 'bean'), (122, 180, 0, 'bean'), (159, 180, 0, 'bean')],
            belly=[(142, 130, 27, 34)]),
    2: dict(nick='Marmalade', pace=.9, head=(250, 50), fur='#FF9A3D', dark='#E8691C', light='#FFEBCB', line='#7E3216', ear='#FF8F7E',
            eyes='lazy', tail='M56,86.5 L31.5,86.5 C21.5,86.5 13.5,78.5 13.5,68.5 C13.5,42 24,28 46,32', thigh=[(66, 74, 32, 1)],
            paws=[(72, 84, 0, 'mitt'), (164, 84, 0, 'mitt'), (190, 84, 0, 'mitt')]),
    3: dict(nick='Dumpling', pace=.8, head=(100, 90), size=1.9, feat=.82, smile='frown', fur='#8FA6C8', dark='#6C83AA', light='#E3EBF8', line='#35476B', ear='#F3A6B4',
            eyes='copper', tail=corner_tail(200, 200, 1, 36), paws=[(78, 183, 0, 'mitt'), (112, 183, 0, 'mitt')]),
    4: dict(nick='Duchess', pace=.88, head=(150, 50), fur='#F8E6C8', dark='#7D5344', light='#FFFAEF', line='#57332F', ink='#2E1512', ear='#D98C82',
            eyes='blue', tail='M140,286.5 L31.5,286.5 C21.5,286.5 13.5,278.5 13.5,268.5 C13.5,246 20,232 40,236', tail_fur='#7D5344', tip='#7D5344', thigh=[(128, 268, 38, -1)],
            paws=[(146, 284, 0, 'sock'), (244, 283, 0, 'sock'), (272, 283, 0, 'sock')], ear_fur='#7D5344',
            bib=(150, 100, 30, 70), collar='#3FA9E0'),
    5: dict(nick='Peach', pace=1.1, head=(50, 150), fur='#FF9FB4', dark='#EC6F92', light='#FFE3E7', line='#8C2F55', ear='#FFD3CC',
            eyes='button', tail='M150,4.5 C150,30 152,54 173,59', smile='blep', bow='#E8315F', thigh=[(150, 146, 36, -1)],
            paws=[(122, 184, 0, 'mitt'), (166, 184, 0, 'mitt')]),
    6: dict(nick='Patches', pace=1, head=(50, 50), fur='#FFF9F0', dark='#F5923E', light='#FFFFFF', line='#5B3B47', ear='#FFA8A6',
            eyes='big', ear_l='#5B4A55', ear_r='#F5923E', tail=corner_tail(200, 200, 1), paws=[(30, 184, 0, 'mitt'), (57, 184, 0, 'mitt'), (124, 184, 0, 'mitt')],
            thigh=[(132, 166, 32, 1)], collar='#3DB8A5'),
    7: dict(nick='Rumba', pace=1.08, head=(250, 50), fur='#CC8D57', dark='#7B452B', light='#FDE8CB', line='#4F2819', ear='#EE9C86',
            eyes='green', tail=corner_tail(0, 200, -1), smile='fang', thigh=[(72, 164, 32, -1)],
            paws=[(78, 184, 0, 'mitt'), (142, 184, 0, 'mitt'), (170, 184, 0, 'mitt')]),
    8: dict(nick='Sky', pace=1.02, head=(50, 50), fur='#6FC3F5', dark='#3C93D6', light='#ECF9FF', line='#1D4C84', ear='#FFB3BE',
            eyes='button', tail=corner_tail(300, 200, 1), smile='open', thigh=[(228, 164, 32, 1)],
            paws=[(130, 184, 0, 'mitt'), (158, 184, 0, 'mitt'), (222, 184, 0, 'mitt')], collar='#FFC845'),
    9: dict(nick='Lilac', pace=.85, head=(50, 50), fur='#BC9CF0', dark='#9370D6', light='#F6EFFF', line='#4D3390', ear='#FFB2CF',
            eyes='sleepy', tail=corner_tail(200, 300, 1), thigh=[(132, 266, 32, 1)],
            paws=[(30, 284, 0, 'mitt'), (57, 284, 0, 'mitt'), (124, 284, 0, 'mitt')], bib=(47, 100, 30, 74)),
    10: dict(nick='Rusty', pace=1.12, head=(150, 50), fur='#EE6352', dark='#8E2F38', light='#FFF0E4', line='#6B1F2C', ear='#FFB19E',
             eyes='button', tail=corner_tail(0, 300, -1), smile='smirk', tip='#FFF0E4', thigh=[(68, 266, 32, -1)],
             paws=[(76, 284, 0, 'sock'), (143, 284, 0, 'sock'), (170, 284, 0, 'sock')], bib=(153, 100, 30, 74), ear_tip='#8E2F38'),
    11: dict(nick='Midnight', pace=.95, head=(250, 50), fur='#5F5385', dark='#443A63', light='#A79BD0', line='#2A2142', ink='#170F29', ear='#D88BB0',
             eyes='yellow', smile='frown', tail='M46,4.5 C46,30 48,54 70,59', thigh=[(52, 112, 34, 1)],
             paws=[(34, 184, 0, 'mitt'), (64, 184, 0, 'mitt'), (236, 184, 0, 'mitt'), (266, 184, 0, 'mitt')], collar='#FF8A3C'),
}

FACE = 'M0,-31 C27,-31 45,-18 45,9 C45,33 27,44.5 0,44.5 C-27,44.5 -45,33 -45,9 C-45,-18 -27,-31 0,-31 Z'
EAR = 'M-45,9 C-45,-4 -46.4,-29 -43,-40 C-41.5,-45 -37.5,-46 -33.5,-43.5 C-25,-38.5 -17,-33.5 -10,-30.8'
EAR_FILL = EAR + ' L-8,-22 L-36,8 Z'
EAR_IN = 'M-38.5,-12 C-39.5,-22 -39,-30 -37.5,-35 C-31,-31.5 -26,-28 -21.5,-25 C-29,-22 -34.5,-18 -38.5,-12 Z'
INK = '#3B2238'


def mirror(s):
    return G(s, transform='scale(-1 1)')


IRIS = dict(copper='#FFAE3B', blue='#59C7FF', green='#9BE04E', yellow='#FFE14A', lazy='#7ED957')


def ink(c):
    """Lines of the face; a dark face has light ones."""
    return c.get('ink', INK)


def ball(kind, lid=None):
    """An eyeball around 0,0, cut off above the lid when there is one."""
    def part(rx, ry, col, x=0, y=0, **kw):
        return E(x, y, rx, ry, col, **kw) if lid is None else P(geom_path(blob(x, y, rx, ry).intersection(lid)), col, **kw)
    if kind in IRIS:
        return part(10.4, 10.6, INK) + part(8, 8.2, IRIS[kind]) + part(4.8, 7.2, INK)
    return part(10, 11.6, INK) if kind == 'big' else part(8.4, 10, INK)


def eye(c):
    """One open eye, the right one, around 0,0."""
    kind = c['eyes']
    if kind == 'sleepy':
        return S('M-9.5,-1 C-6,6.5 6,6.5 9.5,-1', INK, 4.2) + S('M9,0 L13,-2.5', INK, 3)
    if kind in ('lazy', 'copper'):
        return ball(kind, box(-20, -1.5, 20, 20)) + E(2.6, 1.6, 2, 2, '#FFFFFF') + S('M-11,-1.5 L11,-1.5', INK, 3.8)
    if kind == 'big':
        return ball(kind) + E(3.4, -4.6, 4, 4, '#FFFFFF') + E(-3.4, 4.6, 2.2, 2.2, '#FFFFFF', opacity='0.85')
    if kind == 'button':
        return ball(kind) + E(2.8, -4, 3.4, 3.4, '#FFFFFF') + E(-3, 3.8, 1.7, 1.7, '#FFFFFF', opacity='0.8')
    return ball(kind) + E(2.8, -3.6, 3, 3, '#FFFFFF') + (S('M7.5,-8 L13,-11 M10,-4 L14.6,-5.4', INK, 2.8) if kind == 'blue' else '')


def angry_eye(c):
    """The left eye under a heavy brow that falls towards the nose."""
    below = Polygon([(-20, -10.5), (20, 1), (20, 30), (-20, 30)])
    return ball(c['eyes'], below) + E(-1.6, 2.8, 2.5, 2.5, '#FFFFFF') + S('M-12.5,-10 L11.5,-2.6', ink(c), 5.4)


def eyes(c, mood):
    dx, y = 20.5, 9
    if mood == 'open':
        right = left = eye(c)
        if c['eyes'] in ('sleepy', 'blue'):   # lashes point outwards; elsewhere the light falls from one side into both eyes
            left = mirror(right)
    elif mood == 'happy':
        right = left = S('M-9.5,4.5 C-6,-7.5 6,-7.5 9.5,4.5', ink(c), 5.2)
    elif mood == 'closed':
        right = left = S('M-9,-1 C-6,6 6,6 9,-1', ink(c), 4.4)
    else:
        left = angry_eye(c)
        right = mirror(left)
    return G(right, transform='translate(%g %g)' % (dx, y)) + G(left, transform='translate(%g %g)' % (-dx, y))


def mouth(c, mood):
    nose = P('M-4.6,15.2 C-4.6,13.2 4.6,13.2 4.6,15.2 C4.6,17.6 1.6,20 0,20 C-1.6,20 -4.6,17.6 -4.6,15.2 Z', c.get('nose', '#F0708A'))
    kind, line = c.get('smile', 'w'), ink(c)
    if mood == 'neutral' and kind == 'frown':
        return S('M-8,27 C-5,22.8 5,22.8 8,27', line, 3.2) + nose
    if mood == 'neutral' and kind == 'smirk':
        return S('M-7,24 C-3,27.5 5,27 9.5,21.5', line, 3.2) + nose
    if mood == 'neutral' and kind == 'open':
        return P('M-7,22.5 C-3,24 3,24 7,22.5 C7.5,28.5 4,32.5 0,32.5 C-4,32.5 -7.5,28.5 -7,22.5 Z', '#A8324F',
                 stroke=INK, stroke_width=2.8, stroke_linejoin='round') + nose
    if mood == 'neutral':
        extra = ''
        if kind == 'blep':
            extra = P('M-4.2,26 L4.2,26 C4.6,31 3,34 0,34 C-3,34 -4.6,31 -4.2,26 Z', '#FF5C7C', stroke=INK, stroke_width=2.2)
        if kind == 'fang':
            extra = P('M3.2,26 L8,25.4 L6,31 Z', '#FFFFFF', stroke=INK, stroke_width=1.4, stroke_linejoin='round')
        return extra + S('M-9,23 C-8,28.5 -1.5,28.5 0,22.5 C1.5,28.5 8,28.5 9,23', line, 3) + nose
    if mood == 'happy':
        return P('M-11,21.5 C-5.5,24.5 5.5,24.5 11,21.5 C12.5,31 7,38 0,38 C-7,38 -12.5,31 -11,21.5 Z', '#8E2A46',
                 stroke=INK, stroke_width=3, stroke_linejoin='round') + E(0, 33, 5.8, 3.4, '#FF8FA0') + nose
    # angry: a pout with one tooth
    return P('M4.6,24.6 L10.6,27.6 L6.4,32.4 Z', '#FFFFFF', stroke=INK, stroke_width=1.6, stroke_linejoin='round') \
        + S('M-11.5,31.5 C-8,22 8,22 11.5,31.5', line, 4.4) + nose


FLUSH = 'M-42.5,9 C-42.5,-16.5 -25.5,-28.5 0,-28.5 C25.5,-28.5 42.5,-16.5 42.5,9 C42.5,15 41,20 38.5,24 L-38.5,24 C-41,20 -42.5,15 -42.5,9 Z'


def flush():
    """The red that rises into an angry face."""
    return P(FLUSH, 'url(#rage)') + E(-32, 23, 10, 7, '#F5344F', opacity='0.55') + E(32, 23, 10, 7, '#F5344F', opacity='0.55'), \
        rad('rage', 0, -9, 41, (0, '#FF2A3C', .72), (.4, '#FF2A3C', .5), (.75, '#FF2A3C', .17), (1, '#FF2A3C', 0))


def head_marks(k, c):
    """Fur pattern of the face, cut to the face."""
    f, d, l = area(FACE), c['dark'], c['light']
    out = []

    def add(g, col, op=1):
        out.append(P(geom_path(f.intersection(g)), col, **({} if op == 1 else {'opacity': op})))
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
        add(blob(0, 22, 31, 27).union(blob(0, 2, 15, 18)), d, .95)
    elif k == 6:
        add(blob(27, -8, 25, 29, -20), d)
    elif k == 7:
        for x, y in ((0, -22), (-12, -17), (12, -17)):
            add(blob(x, y, 4, 5), d)
        add(muzzle.union(blob(-20, 0, 1, 1)), l)
    elif k == 8:
        add(Polygon([(-9, -40), (9, -40), (3, 6), (-3, 6)]).buffer(3).union(blob(0, 30, 24, 18)), l)
    elif k == 9:
        add(muzzle, l)
    elif k == 10:
        add(unary_union([blob(s * 26, 36, 27, 22, s * -18) for s in (-1, 1)] + [blob(0, 36, 12, 14)]), l)
    elif k == 11:
        pass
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
    return soften(unary_union([full] + neck), R_OUT, R_IN)


def bib(x, y, w, h):
    """A fluffy chest that hangs down from x, y and ends in three tufts."""
    p = [(x - w, y - 14), (x - w * 1.05, y + h * .45), (x - w * .62, y + h * .62), (x - w * .5, y + h * .86), (x - w * .2, y + h * .78),
         (x, y + h), (x + w * .2, y + h * .78), (x + w * .5, y + h * .86), (x + w * .62, y + h * .62), (x + w * 1.05, y + h * .45), (x + w, y - 14)]
    return Polygon(p).buffer(-2).buffer(4, 8).buffer(-2, 8)


def body_marks(k, c, g):
    d, l = c['dark'], c['light']
    out = []

    def add(a, col, op=1):
        out.append(P(geom_path(g.intersection(a)), col, **({} if op == 1 else {'opacity': op})))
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
        for x, y, r in ((136, 86, 10), (120, 108, 6), (170, 92, 7)):
            add(heart(x, y, r), d, .7)
    elif k == 6:
        add(blob(150, 98, 46, 34, 12), '#5B4A55')
        add(blob(0, 142, 26, 24), d)
        add(blob(92, 200, 22, 20), '#5B4A55')
        add(blob(200, 190, 30, 34), d)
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
        pts = [(x + s * r * math.cos(t), y + r * math.sin(t)) for t in [math.radians(-192 + 160 * i / 20) for i in range(21)]]
        out.append(S('M' + 'L'.join('%s %s' % (n(px), n(py)) for px, py in pts), crease, 3.4))
    if 'collar' in c:
        hx, hy = c['head']
        ring = blob(hx, hy, 61, 61).difference(blob(hx, hy, 40, 40)).intersection(g)
        out.append(P(geom_path(ring), c['collar'], stroke=c['line'], stroke_width=3, stroke_linejoin='round'))
    return ''.join(out)


def star(x, y, r):
    return Polygon([(x + (r if i % 2 == 0 else r * .45) * math.sin(i * math.pi / 5), y - (r if i % 2 == 0 else r * .45) * math.cos(i * math.pi / 5))
                    for i in range(10)]).buffer(r * .18, 4)


def heart(x, y, r):
    return unary_union([blob(x - r * .5, y - r * .3, r * .62, r * .62), blob(x + r * .5, y - r * .3, r * .62, r * .62),
                        Polygon([(x - r * 1.02, y), (x + r * 1.02, y), (x, y + r * 1.1)]).buffer(.6)])


def paw(c, kind):
    """A paw around 0,0; its toes point down."""
    f = mix(c['dark'], '#FFFFFF', .14) if kind == 'sock' else c['light']
    if kind == 'bean':
        s = E(0, 0, 16, 14.5, f, stroke=c['line'], stroke_width='4')
        s += P('M-6.5,-2 C-6.5,-7.5 6.5,-7.5 6.5,-2 C6.5,2.5 3,2.5 0,1.5 C-3,2.5 -6.5,2.5 -6.5,-2 Z', c['ear'])
        return s + ''.join(E(x, y, 2.9, 3.1, c['ear']) for x, y in ((-8.5, 4.5), (0, 8), (8.5, 4.5)))
    s = E(0, 0, 14.5, 11, f, stroke=c['line'], stroke_width='4')
    return s + S('M-4.5,3.5 L-4.5,8.5 M4.5,3.5 L4.5,8.5', c['line'], 2.8)


class Part:
    """A piece of a cat that moves by itself, drawn where it rests.

    `box` is the area that the drawing needs. A part turns about its `pivot`; an ear also bends over its `hinge`, the
    line that joins it to the head, from its outer to its inner end; a tail bends along its `spine`, from root to tip.
    While a part is shown that `replaces` another one, that one is hidden."""

    def __init__(self, name, group, drawing, defs, area, pivot, **more):
        self.name, self.group, self.drawing, self.defs, self.pivot, self.more = name, group, drawing, defs, pivot, more
        self.box = (area[0] - 2, area[1] - 2, area[2] + 2, area[3] + 2)


def tail_part(c):
    """Tails tuck under the body, or hang over its upper edge: then the line of the body runs on above them."""
    pts = flat(c['tail'])
    line, tip = LineString(pts), LineString(pts[-5:])
    col, end = c.get('tail_fur', c['fur']), c.get('tip', c['dark'])
    hangs = pts[0][1] < 5
    if hangs:
        cap = Point(pts[-1])
        edge = line.buffer(11.5, 12, cap_style=2).union(cap.buffer(11.5, 12))
        s = P(geom_path(edge), c['line'])
        fur = LineString([(pts[0][0], pts[0][1] + 2)] + pts[1:])
        s += P(geom_path(fur.buffer(7.25, 12, cap_style=2).union(cap.buffer(7.25, 12))), col)
    else:
        edge = line.buffer(11.5, 12)
        s = P(geom_path(edge), c['line']) + P(geom_path(line.buffer(7.25, 12)), col)
    s += P(geom_path(tip.buffer(7.25, 12)), end)
    return Part('tail', None, s, '', edge.bounds, pts[0], spine=pts)


def parts(k):
    """The parts of a cat, back to front."""
    c = CATS[k]
    fur, line, i = c['fur'], c['line'], 'c%d' % k
    rows = PIECES[k][3]
    g = body_area(k)
    s = P(geom_path(g), mix(fur, c['dark'], .28))
    for t, a in ((3, .25), (6, .25), (10, .25), (15, .3), (21, .3)):
        s += P(geom_path(g.buffer(-t, 12)), fur, opacity=a + .1)
    s += body_marks(k, c, g)
    s += P(geom_path(g), 'none', stroke=line, stroke_width=LINE, stroke_linejoin='round')
    out = [Part('body', None, s, '', g.buffer(LINE / 2).bounds, (len(rows[0]) * U / 2, len(rows) * U / 2)), tail_part(c)]
    for j, (x, y, a, kind) in enumerate(c['paws']):
        s = G(paw(c, kind), transform='translate(%g %g)' % (x, y) + (' rotate(%g)' % a if a else ''))
        out.append(Part('paw%d' % (j + 1), None, s, '', blob(x, y, 18, 16.5 if kind == 'bean' else 13, a).bounds, (x, y)))
    return out + face_parts(k, c)


def face_parts(k, c):
    fur, line, i = c['fur'], c['line'], 'c%d' % k
    hx, hy = c['head']
    size = c.get('size', 1)
    hg = lin(i + 'h', 0, -45, 0, 45, (0, mix(fur, '#FFFFFF', .22)), (.45, mix(fur, '#FFFFFF', .1)), (1, fur))
    lw = LINE / size ** .8

    def at(x, y):
        return hx + size * x, hy + size * y

    def part(name, group, s, defs, x0, y0, x1, y1, pivot=(0, 0), **more):
        s = G(s, transform='translate(%g %g)' % (hx, hy) + (' scale(%g)' % size if size != 1 else ''))
        return Part(name, group, s, defs, at(x0, y0) + at(x1, y1), at(*pivot), **more)

    def ear(side):
        e = P(EAR_FILL, c.get('ear_fur', c.get(side, 'url(#%sh)' % i)))
        if 'ear_tip' in c:
            e += P(geom_path(area(EAR_FILL).intersection(box(-60, -60, 0, -30))), c['ear_tip'])
        return e + S(EAR, line, lw) + P(EAR_IN, c['ear'])
    f = P(FACE, 'url(#%sh)' % i) + head_marks(k, c)
    f += P(FACE, 'none', stroke=line, stroke_width=lw)
    f += E(-34, 23, 7.5, 5, '#FF6F86', opacity='0.45') + E(34, 23, 7.5, 5, '#FF6F86', opacity='0.45')
    left, right = ear('ear_l'), mirror(ear('ear_r'))
    if 'bow' in c:
        b = c['bow']
        right += G(P('M0,0 C-5,-10 -15,-11 -16,-7 C-17,-2 -17,3 -16,7 C-15,11 -5,9 0,0 C5,-10 15,-11 16,-7 C17,-2 17,3 16,7 C15,11 5,9 0,0 Z', b,
                     stroke=line, stroke_width=3.4, stroke_linejoin='round') + E(0, 0, 5, 5.4, mix(b, '#FFFFFF', .25), stroke=line, stroke_width='3'),
                   transform='translate(24 -27) rotate(24)')
    out = [part('head', 'face', f, hg, -48, -34, 48, 47.5),
           part('ear_l', 'face', left, hg, -49, -47.5, -5, 12, (-27.5, -11), hinge=(at(-45, 9), at(-10, -30.8))),
           part('ear_r', 'face', right, hg, 4, -47.5, 49, 12, (27.5, -11), hinge=(at(45, 9), at(10, -30.8)))]

    def feature(t):
        z = c.get('feat', 1)
        return t if z == 1 else G(t, transform='translate(0 %g) scale(%g)' % (14 * (1 - z), z))
    red, red_defs = flush()
    for m in ('open', 'happy', 'angry', 'closed'):
        angry = m == 'angry'
        out.append(part('eyes_' + m, 'look', (red if angry else '') + feature(eyes(c, m)), red_defs if angry else '',
                        *((-44, -30, 44, 31) if angry else (-36.5, -6, 36.5, 22)), (0, 9), **({} if m == 'open' else {'replaces': 'eyes_open'})))
    for m in ('neutral', 'happy', 'angry'):
        out.append(part('mouth_' + m, 'look', feature(mouth(c, m)), '', -15, 12, 15, 40, (0, 22), **({} if m == 'neutral' else {'replaces': 'mouth_neutral'})))
    return out


FACES = {'neutral': ('open', 'neutral'), 'happy': ('happy', 'happy'), 'angry': ('angry', 'angry'), 'asleep': ('closed', 'neutral')}


def draw_cat(k, face='neutral'):
    """A whole cat at rest: (svg body, defs)."""
    eyes_on, mouth_on = FACES[face]
    shown = [p for p in parts(k) if p.group != 'look' or p.name in ('eyes_' + eyes_on, 'mouth_' + mouth_on)]
    return ''.join(p.drawing for p in shown), ''.join(sorted({p.defs for p in shown}))


# --------------------------------------------------------------------------
# Models: all parts of a cat side by side on one sheet, and the rig that puts them together
# --------------------------------------------------------------------------
def sheet(drawn):
    """Finds every part a free place on the sheet: [(part, cells to the right, cells down)], columns, rows.

    A part moves by whole cells from where it rests. So its pixels fall on the screen's pixels when the sheet is
    drawn for the board's cell size, and a resting cat is as crisp as its drawing."""
    widest = math.ceil(max(p.box[2] for p in drawn) / U)
    return min((packed(drawn, columns) for columns in range(widest, 7)), key=lambda s: (s[1] * s[2], abs(s[1] - s[2])))


def packed(drawn, columns):
    taken, out = [], []
    for p in sorted(drawn, key=lambda p: (p.box[0] - p.box[2]) * (p.box[3] - p.box[1])):
        x0, y0, x1, y1 = p.box
        places = ((column - math.floor(x0 / U), row - math.floor(y0 / U)) for row in range(100) for column in range(columns))
        for dx, dy in places:
            b = (x0 + dx * U, y0 + dy * U, x1 + dx * U, y1 + dy * U)
            if b[2] <= columns * U and not any(b[0] < t[2] and t[0] < b[2] and b[1] < t[3] and t[1] < b[3] for t in taken):
                break
        taken.append(b)
        out.append((p, dx, dy))
    return out, columns, math.ceil(max(t[3] for t in taken) / U)


MOODS = ['animations/Cat_%s.json' % mood for mood in ('Neutral', 'Idle', 'Happy', 'Angry', 'Moving', 'Placed')]


def save_model(folder, drawn, groups, **more):
    """Groups have no drawing of their own: they carry others, and come before them."""
    placed, columns, rows = sheet(drawn)
    at = {p.name: [dx * U, dy * U] for p, dx, dy in placed}
    body = ''.join(G(p.drawing, transform='translate(%d %d)' % tuple(at[p.name])) for p, _, _ in placed)
    save(folder + '/sheet.svg', svg(columns * U, rows * U, body, ''.join(sorted({p.defs for p in drawn}))))
    lines = [dict(name=p.name, **({'group': p.group} if p.group else {}), pivot=p.pivot, box=p.box, sheet=at[p.name], **p.more) for p in drawn]
    head = ''.join('%s: %s, ' % (json.dumps(k), json.dumps(v)) for k, v in more.items())
    save(folder + '/rig.json', '{%s"parts": [\n  %s\n]}\n' % (head, ',\n  '.join(json.dumps(rounded(v)) for v in groups + lines)))


def save_template(folder, rows, skin, model):
    """The model as a tree of objects, with a collider for every cell."""
    colliders = ''.join('            <BoxCollider center="%g %g 0" size="1 1 1"/>\n' % (x + .5, -y - .5) for x, y in cells(rows))
    save(folder + '/skin_model.xml', """<object name="skin">
    %s
    <object name="offset">
        <object name="model" layer="Cats">
            <MeshRenderer/>
            <RigPlayer rig="%s/rig.json"/>
%s%s        </object>
    </object>
</object>
""" % (skin, folder, model, colliders))


def save_cat(folder, k):
    """The head turns about the neck, and the features a little further than the head: so a flat face looks around."""
    (x, y), size = CATS[k]['head'], CATS[k].get('size', 1)
    groups = [dict(name='face', pivot=(x, y + 30 * size), upright=(x, y), size=size), dict(name='look', group='face', pivot=(x, y))]
    save_model(folder, parts(k), groups, pace=CATS[k]['pace'], animations=MOODS)


def rounded(v):
    if isinstance(v, dict):
        return {k: rounded(w) for k, w in v.items()}
    if isinstance(v, (list, tuple)):
        return [rounded(w) for w in v]
    return v if isinstance(v, (str, int)) else int(v) if v == int(v) else round(v, 1)


# --------------------------------------------------------------------------
# The twelve blocks: the same outline as a cushion with a small cat emblem
# --------------------------------------------------------------------------
EMBLEM = ('M-22,2 C-23,-8 -23,-16 -21.5,-21 C-20.5,-24 -18,-24.5 -15.5,-23 C-12,-21 -9,-18.5 -6,-16.5 C-2,-17.5 2,-17.5 6,-16.5 '
          'C9,-18.5 12,-21 15.5,-23 C18,-24.5 20.5,-24 21.5,-21 C23,-16 23,-8 22,2 C22,14 13,20 0,20 C-13,20 -22,14 -22,2 Z')


def block_parts(k):
    c, rows = CATS[k], PIECES[k][3]
    fur = c['dark'] if k == 4 else c['fur']
    dark, line = mix(fur, c['line'], .35), c['line']
    g = outline(rows)
    s = P(geom_path(g), dark)
    for t, a in ((2.5, .35), (5, .35), (8, .4), (12, .45), (17, .5)):
        s += P(geom_path(g.buffer(-t, 12)), fur, opacity=a)
    for t in range(20, 41, 4):
        s += P(geom_path(soften(outline(rows, INSET + t, 1, 1), min(24, 43 - t), 12)), '#FFFFFF', opacity=.07)
    s += P(geom_path(g.buffer(-11.5, 12)), 'none', stroke=c['dark'] if k == 6 else mix(fur, '#FFFFFF', .62), stroke_width=3, stroke_linecap='round',
           stroke_dasharray='8 8.5')
    s += P(geom_path(g), 'none', stroke=line, stroke_width=LINE, stroke_linejoin='round')
    x, y = emblem_at(k)
    e = P(EMBLEM, mix(fur, line, .42)) + E(-8, 3, 3.4, 4, mix(fur, '#FFFFFF', .75)) + E(8, 3, 3.4, 4, mix(fur, '#FFFFFF', .75)) \
        + S('M-4,10 C-3,13 -.5,13 0,10 C.5,13 3,13 4,10', mix(fur, '#FFFFFF', .75), 2.4)
    return [Part('body', None, s, '', g.buffer(LINE / 2).bounds, (len(rows[0]) * U / 2, len(rows) * U / 2)),
            Part('emblem', None, G(e, transform='translate(%g %g)' % (x, y)), '', (x - 23, y - 24.5, x + 23, y + 20), (x, y), upright=(x, y))]


def emblem_at(k):
    return (100, 100) if k == 3 else CATS[k]['head']


# --------------------------------------------------------------------------
# Board, tray and screen
# --------------------------------------------------------------------------
ENV = dict(screen='#7CC7BE', screen2='#8BD0C7', cell='#FFF3DC', cell2='#F6E2C0', seam='#EBCFA3',
           frame='#F7836F', frame_hi='#FFB49C', frame_lo='#A83C3A', frame_line='#8E3236',
           tray='#3F6E87', tray2='#487A94', trim='#2F566D', ink='#3B2238', paper='#FFF8EA', accent='#FF7A59', second='#3F8FA8')
FRAME = 20          # thickness of the frame in cell units


def paw_print(x, y, r, a, col, op=1):
    s = P('M0,-1.5 C4.5,-1.5 9.5,4 8.5,8.5 C7.7,12 3.5,11 0,10.4 C-3.5,11 -7.7,12 -8.5,8.5 C-9.5,4 -4.5,-1.5 0,-1.5 Z', col)
    for px, py, t in ((-9.5, -2, -24), (-3.8, -8, -8), (3.8, -8, 8), (9.5, -2, 24)):
        s += '<ellipse cx="0" cy="0" rx="3" ry="4.2" fill="%s" transform="translate(%g %g) rotate(%g)"/>' % (col, px, py, t)
    return G(s, transform='translate(%g %g) rotate(%g) scale(%g)' % (x, y, a, r / 12), **({} if op == 1 else {'opacity': '%g' % op}))


def board_cell():
    e = ENV
    s = '<rect x="0" y="0" width="100" height="100" fill="%s"/>' % e['cell2']
    for i, (t, a) in enumerate(((2, .4), (5, .4), (9, .4), (14, .5))):
        s += '<rect x="%g" y="%g" width="%g" height="%g" rx="%g" fill="%s" opacity="%g"/>' % (t, t, 100 - 2 * t, 100 - 2 * t, 16 - t * .3, e['cell'], a)
    for x, y in ((0, 0), (100, 0), (0, 100), (100, 100)):
        s += E(x, y, 5, 5, e['seam'])
    return s


# The profile is the same from both edges: one corner drawing then serves outer and, turned by 180 degrees, inner corners.
TUBE = ((0, 'frame_line'), (.15, 'frame_line'), (.16, 'frame_lo'), (.36, 'frame'), (.5, 'frame_hi'), (.64, 'frame'), (.84, 'frame_lo'),
        (.85, 'frame_line'), (1, 'frame_line'))


def board_straight():
    """A piece of frame, one cell long; its lower side touches the board."""
    return '<rect x="0" y="0" width="100" height="%d" fill="url(#fs)"/>' % FRAME, \
        lin('fs', 0, 0, 0, FRAME, *[(o, ENV[c]) for o, c in TUBE])


def board_corner(steps=44):
    """The upper right corner of a frame; the board's corner is at the lower left.  The bend is a
    squircle, so that in an inner corner the straight pieces below show nothing but their dark edge."""
    s, q = '', 4
    for i in range(steps, 0, -1):
        u = (i - .5) / steps
        (a, ca), (b, cb) = [(x, y) for x, y in zip(TUBE, TUBE[1:]) if x[0] <= u <= y[0]][0]
        col = mix(ENV[ca], ENV[cb], (u - a) / (b - a))
        r = FRAME * i / steps
        pts = [(0, 0)] + [(r * math.sin(t) ** (2 / q), r * math.cos(t) ** (2 / q)) for t in [math.pi / 2 * j / 24 for j in range(25)]]
        if i == steps or col != last:
            s += '<path d="M%sZ" fill="%s"/>' % ('L'.join('%.2f %.2f' % (x, FRAME - y) for x, y in pts), col)
        last = col
    return s


def screen_tile():
    e, s = ENV, '<rect x="0" y="0" width="360" height="360" fill="%s"/>' % ENV['screen']
    c = e['screen2']
    s += paw_print(60, 66, 26, -18, c) + paw_print(240, 246, 26, 16, c)
    s += G(P('M-26,0 C-14,-17 10,-17 22,0 C10,17 -14,17 -26,0 Z M16,0 L36,-13 L36,13 Z', c) + E(-12, -3, 3, 3, e['screen']), transform='translate(236 72) rotate(-14)')
    s += G(E(0, 0, 23, 23, c) + S('M-17,-10 C-6,-16 8,-14 17,-6 M-21,3 C-8,-5 8,-4 20,6 M-14,15 C-4,8 6,8 12,16', e['screen'], 3.4)
           + S('M18,15 C30,26 38,14 46,22', c, 4.5), transform='translate(62 246)')
    for x, y in ((150, 156), (330, 336), (330, 156), (150, 336)):
        s += P(geom_path(heart(x, y, 9)), c)
    return s


def tray_tile():
    s = '<rect x="0" y="0" width="160" height="160" fill="%s"/>' % ENV['tray']
    for x, y in ((40, 40), (120, 120)):
        s += E(x, y, 5, 5, ENV['tray2'])
    for x, y in ((120, 40), (40, 120)):
        s += E(x, y, 3, 3, ENV['tray2'])
    return s


def trim_tile():
    """A row of cats peeks over the edge of the tray (up is the board); 128 x 60 units."""
    e = ENV
    top = ('M0,46 C7,46 9,42 10,36 C11,26 13,14 16,8 C17.5,5 20.5,5 23,7 C29,12 35,17 40,21 C46,19 54,18 64,18 C74,18 82,19 88,21 '
           'C93,17 99,12 105,7 C107.5,5 110.5,5 112,8 C115,14 117,26 118,36 C119,42 121,46 128,46')
    s = P(top + ' L128,60 L0,60 Z', e['tray'])
    for m in (1, -1):
        s += G(P('M-45.5,28 C-45,20 -44,15 -43,12.5 C-38,16 -34,19.5 -30,23 C-36,24 -41,26 -45.5,28 Z', e['tray2'])
               + E(-20, 38, 4.6, 5.4, e['cell']) + E(-20, 39, 2, 3.6, e['trim']), transform='translate(64 0) scale(%d 1)' % m)
    s += P('M-4.5,46 L4.5,46 L0,50.5 Z', e['tray2'], transform='translate(64 0)')
    return s + S(top.replace('M0,46', 'M-6,46 L0,46') + ' L134,46', e['trim'], 5)


# --------------------------------------------------------------------------
# Interface
# --------------------------------------------------------------------------
WHITE = '#FFFFFF'


def icon(name, c=WHITE, hole=None):
    """An icon in a box of 100 units around 0,0."""
    h = hole or ENV['second']
    if name == 'settings':
        teeth = unary_union([affinity.rotate(box(-8.5, -39, 8.5, 39), a, origin=(0, 0)) for a in range(0, 180, 45)]).buffer(-2).buffer(4).buffer(-2)
        g = teeth.union(Point(0, 0).buffer(28, 24)).buffer(3).buffer(-3).difference(Point(0, 0).buffer(12.5, 24))
        return P(geom_path(g), c, fill_rule='evenodd')
    if name == 'calendar':
        s = '<rect x="-33" y="-28" width="66" height="62" rx="11" fill="%s"/>' % c
        s += '<rect x="-26" y="-10" width="52" height="37" rx="5" fill="%s"/>' % h
        s += S('M-16,-35 L-16,-22 M16,-35 L16,-22', c, 9) + paw_print(0, 9, 14, 0, c)
        return s
    if name == 'play':
        return P('M-15,-27 C-15,-32 -10,-34.5 -6,-32 L27,-7.5 C32,-4 32,4 27,7.5 L-6,32 C-10,34.5 -15,32 -15,27 Z', c, stroke=c, stroke_width=6,
                 stroke_linejoin='round')
    if name == 'hint':
        s = P('M0,-38 C17,-38 28,-26 28,-11 C28,1 19,7 15,16 L-15,16 C-19,7 -28,1 -28,-11 C-28,-26 -17,-38 0,-38 Z', c)
        s += S('M-12,24 L12,24 M-7,34 L7,34', c, 7) + S('M-10,-6 L-4,2 L4,2 L10,-6', h, 4.5)
        return s
    if name == 'clear':
        s = S('M25,-30 L6,-4', c, 9)
        s += P('M-5,-12 C2,-14 14,-6 17,1 L11,9 L-14,-7 Z', c)
        s += P('M-17,-2 L8,14 C6,24 0,33 -8,37 C-20,35 -31,28 -37,18 C-28,16 -20,8 -17,-2 Z', c)
        return s + S('M-22,19 L-27,25 M-9,23 L-13,31', h, 4) + E(24, 20, 5, 5, c) + E(32, 33, 3.6, 3.6, c)
    if name == 'themes':
        s = P('M2,-35 C24,-35 38,-21 38,-4 C38,9 28,13 18,12 C9,11 5,16 9,23 C12,30 6,36 -2,35 C-23,34 -37,19 -37,0 C-37,-20 -20,-35 2,-35 Z', c)
        for x, y, r in ((-19, -7, 6.4), (-5, -21, 6.4), (14, -19, 6.4), (-19, 12, 6.4)):
            s += E(x, y, r, r, h)
        return s
    if name == 'games':
        s = P('M-20,-20 L20,-20 C34,-20 40,4 40,18 C40,29 29,31 23,22 C20,17 17,13 12,13 L-12,13 C-17,13 -20,17 -23,22 C-29,31 -40,29 -40,18 C-40,4 -34,-20 -20,-20 Z', c)
        return s + S('M-19,-11 L-19,5 M-27,-3 L-11,-3', h, 5.5) + E(14, 1, 4, 4, h) + E(24, -7, 4, 4, h)
    if name == 'menu':
        return S('M-24,-18 L24,-18 M-24,0 L24,0 M-24,18 L24,18', c, 10)
    raise KeyError(name)


BUTTONS = dict(settings='second', calendar='second', play='accent', hint='second', clear='second', themes='second', games='second')


def round_button(col, i):
    """A round button of 100 units around 0,0 with a lip below."""
    d = mix(col, ENV['ink'], .42)
    s = E(0, 4, 46, 45, d) + E(0, -2, 46, 45, d) + E(0, -2.5, 42.5, 41.5, 'url(#%s)' % i)
    s += S('M30,-22 C22,-34 8,-38 -4,-37.5', '#FFFFFF', 4.5, opacity=.45)
    return s, lin(i, 0, -44, 0, 40, (0, mix(col, '#FFFFFF', .28)), (1, col))


def button(name):
    col = ENV[BUTTONS[name]]
    s, d = round_button(col, 'b' + name)
    return s + G(icon(name, WHITE, mix(col, '#FFFFFF', .06)), transform='translate(0 -2.5) scale(.62)'), d


def panel(w=240, h=240, r=44):
    e = ENV
    s = '<rect x="3" y="9" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 6, h - 12, r, mix(e['frame_line'], e['ink'], .3))
    s += '<rect x="3" y="3" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 6, h - 14, r, e['frame'])
    s += '<rect x="7" y="6" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 14, h - 23, r - 3, e['frame_hi'])
    s += '<rect x="13" y="13" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 26, h - 34, r - 10, e['cell2'])
    s += '<rect x="13" y="17" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 26, h - 38, r - 10, e['paper'])
    return s


def pill(col, i, w=300, h=100):
    d = mix(col, ENV['ink'], .42)
    s = '<rect x="2" y="8" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 4, h - 10, h / 2 - 5, d)
    s += '<rect x="2" y="2" width="%g" height="%g" rx="%g" fill="%s"/>' % (w - 4, h - 12, h / 2 - 6, d)
    s += '<rect x="6" y="6" width="%g" height="%g" rx="%g" fill="url(#%s)"/>' % (w - 12, h - 20, h / 2 - 10, i)
    s += S('M%g,15 L%g,15' % (h * .45, w - h * .45), '#FFFFFF', 4.5, opacity=.4)
    return s, lin(i, 0, 4, 0, h - 12, (0, mix(col, '#FFFFFF', .28)), (1, col))


def crown():
    """A crown in a box of 120 x 100 units."""
    line = '#8A4B1F'
    d = 'M14,84 L8,34 C7,28 13,26 17,30 L36,48 L54,14 C57,9 63,9 66,14 L84,48 L103,30 C107,26 113,28 112,34 L106,84 C92,91 28,91 14,84 Z'
    s = P(d, 'url(#cr)', stroke=line, stroke_width=5, stroke_linejoin='round')
    s += P('M15.5,72 C40,80 80,80 104.5,72 L103.5,81 C88,87 32,87 16.5,81 Z', '#F08A2C')
    for x, y, r, col in ((9, 28, 7, '#FF6F86'), (60, 10, 8, '#59C7FF'), (111, 28, 7, '#FF6F86')):
        s += E(x, y, r, r, col, stroke=line, stroke_width='4') + E(x + r * .25, y - r * .3, r * .25, r * .25, '#FFFFFF', opacity='0.9')
    s += paw_print(60, 58, 15, 0, '#F08A2C')
    return s, lin('cr', 0, 12, 0, 88, (0, '#FFE98A'), (.6, '#FFC93F'), (1, '#FFB02E'))


def big_paw():
    """The reward paw: a raised paw that shows its pads, 200 x 260 units."""
    fur, line, pad = '#FF9A3D', '#7E3216', '#FF8FA0'
    arm = 'M38,262 L42,150 C8,136 4,92 26,70 C28,40 62,30 76,44 C92,16 128,20 134,46 C160,34 186,60 178,88 C196,116 186,142 158,152 L162,262 Z'
    s = P(arm, 'url(#pw)', stroke=line, stroke_width=8, stroke_linejoin='round')
    s += P('M40,206 L74,212 L41,222 Z M160,196 L126,202 L160,212 Z M40,234 L70,240 L39,250 Z M161,226 L132,232 L161,242 Z', '#E8691C')
    s += P('M100,84 C126,84 146,104 142,124 C138,142 118,136 100,133 C82,136 62,142 58,124 C54,104 74,84 100,84 Z', pad)
    for x, y, a in ((42, 86, -28), (78, 60, -8), (120, 60, 8), (158, 86, 28)):
        s += '<ellipse cx="0" cy="0" rx="12" ry="15" fill="%s" transform="translate(%g %g) rotate(%g)"/>' % (pad, x, y, a)
    return s + S('M122,100 C116,94 108,92 102,92', '#FFFFFF', 5, opacity=.6), lin('pw', 0, 20, 0, 260, (0, '#FFB469'), (.5, fur), (1, fur))


def bubble(w=620, h=300):
    """Speech bubble; its tail points down and to the left."""
    d = 'M50,6 L%g,6 C%g,6 %g,26 %g,50 L%g,%g C%g,%g %g,%g %g,%g L150,%g C140,%g 116,%g 84,%g C100,%g 102,%g 100,%g L50,%g C26,%g 6,%g 6,%g L6,50 C6,26 26,6 50,6 Z' % (
        w - 50, w - 26, w - 6, w - 6, w - 6, h - 90, w - 6, h - 66, w - 26, h - 46, w - 50, h - 46, h - 46, h - 24, h - 10, h - 6,
        h - 18, h - 32, h - 46, h - 46, h - 46, h - 66, h - 90)
    return P(d, ENV['paper'], stroke=ENV['ink'], stroke_width=6, stroke_linejoin='round')


def locked(k, family):
    """Picture of a skin that is still locked: the shape of the cat or block, and a padlock."""
    x, y = emblem_at(k)
    if family == 'block':
        g = outline(PIECES[k][3])
        s = P(geom_path(g), ENV['tray2'], stroke=ENV['trim'], stroke_width=LINE)
        s += P(geom_path(g.buffer(-11.5, 12)), 'none', stroke=ENV['trim'], stroke_width=3, stroke_linecap='round', stroke_dasharray='8 8.5')
    else:
        x, y = CATS[k]['head']
        size = CATS[k].get('size', 1)
        left = area(EAR_FILL)
        head = unary_union([area(FACE), left, affinity.scale(left, -1, 1, origin=(0, 0))])
        head = affinity.translate(affinity.scale(head, size, size, origin=(0, 0)), x, y)
        s = ''.join(P(geom_path(g), ENV['tray2'], stroke=ENV['trim'], stroke_width=LINE, stroke_linejoin='round') for g in (body_area(k), head))
        y += 6 * size
    s += S('M-10,-4 L-10,-13 C-10,-27 10,-27 10,-13 L10,-4', ENV['cell'], 6, transform='translate(%g %g)' % (x, y))
    return s + '<rect x="%g" y="%g" width="36" height="28" rx="7" fill="%s"/>' % (x - 18, y - 5, ENV['cell']) + E(x, y + 8, 4.5, 4.5, ENV['trim'])


def bundle(k, family, name):
    return 'AssetBundles/Android/skins/%s_%s/%s.vessa3d' % (family, CATS[k]['nick'].lower(), name)


NAME_TEXTS = ['CAT_%s_BLOCK_NAME' % name for name in (
    'SMALL_VERTICAL', 'T', 'HORIZONTAL', 'SQUARE', 'LARGE_UPSIDE_DOWN_T', 'THIN_REVERSE_L', 'THIN_L', 'S', 'REVERSE_S',
    'LARGE_L', 'LARGE_REVERSE_L', 'LARGE_UPSIDE_DOWN_U')]


SKINS_OF = ['smallVerticalBlock', 'tBlockBlock', 'horizontalBlock', 'squareBlock', 'largeUpsideDownTBlock', 'thinReverseLBlock', 'thinLBlock',
            'sBlockBlock', 'reverseSBlockBlock', 'largeLBlock', 'reverseLargeLBlock', 'largeUpsideDownUBlock']


def glimmer():
    """A small star of light, 100 units around 0,0."""
    ray = 'M0,-48 C4,-14 14,-4 48,0 C14,4 4,14 0,48 C-4,14 -14,4 -48,0 C-14,-4 -4,-14 0,-48 Z'
    return P(ray, '#FFE9A0', stroke='#FFC93F', stroke_width=3, stroke_linejoin='round') + E(0, 0, 9, 9, '#FFFFFF')


def write_records(path, records):
    """One record a line."""
    lines = ',\n'.join('  %s: %s' % (json.dumps(k), json.dumps(v)) for k, v in records.items())
    save(path, '{\n%s\n}\n' % lines)


def write_catalogue():
    """All skins, and where a turned model must sit to cover its cells."""
    skins = {}
    for k, _, _, _ in BASE:
        w, h = len(PIECES[k][3][0]), len(PIECES[k][3])
        offsets = dict(rotation90Offset=dict(x=h), rotation180Offset=dict(x=w, y=-h), rotation270Offset=dict(y=-w))
        entry = skins[SKINS_OF[k] + 'Skins'] = {}
        for family in ('cat', 'block'):
            skin = 'skins/%s_%s' % (family, CATS[k]['nick'].lower())
            entry[family + 'LockedImageFile'] = skin + '/skin_locked'
            entry[family + 'Skins'] = [dict(isDefaultSkin=True, id=skin[6:], assetBundlePath=skin, modelRotationOffset=offsets)]
    write_records('cats/skins.json', skins)


def write_quips():
    """Which facts a cat tells on the results screen."""
    write_records('cats/quips.json', {SKINS_OF[k] + 'Quips': [NAME_TEXTS[k].replace('NAME', 'FACT_%03d' % i) for i in range(1, 9)]
                                      for k, _, _, _ in BASE})


def write_all():
    write_catalogue()
    write_quips()
    with open(os.path.join(ASSETS, 'cats/shapes.txt'), 'w') as f:
        f.write('# Every cat: its type and the text id of its name, then its cells. Row 0 is on top.\n')
        for k, name, grid, why in BASE:
            f.write('# %s: %s\n' % (name, why))
        for name, base, deg, rows in PIECES.values():
            f.write('\n%s %s\n%s\n' % (name, NAME_TEXTS[base], '\n'.join(rows)))
    for k, name, _, _ in BASE:
        w, h = len(PIECES[k][3][0]) * U, len(PIECES[k][3]) * U
        save('cats/%02d_%s.svg' % (k, name), svg(w, h, *draw_cat(k)))
        save_cat(bundle(k, 'cat', 'skin_model'), k)
        save_model(bundle(k, 'block', 'skin_model'), block_parts(k), [])
        save_template(bundle(k, 'cat', 'skin_model'), PIECES[k][3], '<NimbrelSpineSkinInterface/>', '            <VYKSpineSkeletonAnimationController/>\n')
        save_template(bundle(k, 'block', 'skin_model'), PIECES[k][3], '<AnimationPlayer/>\n    <NimbrelBlockSkinInterface/>', '')
        save(bundle(k, 'cat', 'skin_preview') + '/skin_preview.svg', svg(w, h, *draw_cat(k)))
        save(bundle(k, 'block', 'skin_preview') + '/skin_preview.svg', svg(w, h, ''.join(p.drawing for p in block_parts(k))))
        for family in ('cat', 'block'):
            save(bundle(k, family, 'skin_locked') + '/skin_locked.svg', svg(w, h, locked(k, family)))
    save('cats/glimmer.svg', svg(100, 100, glimmer(), '', -50, -50))
    save('board/cell.svg', svg(100, 100, board_cell()))
    save('board/straight.svg', svg(100, FRAME, *board_straight()))
    save('board/corner.svg', svg(FRAME, FRAME, board_corner()))
    save('board/screen.svg', svg(360, 360, screen_tile()))
    save('board/tray.svg', svg(160, 160, tray_tile()))
    save('board/trim.svg', svg(128, 60, trim_tile()))
    for b in BUTTONS:
        s, d = button(b)
        save('ui/button_%s.svg' % b, svg(100, 100, s, d, -50, -50))
    for col in ('accent', 'second'):
        s, d = round_button(ENV[col], 'b')
        save('ui/round_%s.svg' % col, svg(100, 100, s, d, -50, -50))
        save('ui/pill_%s.svg' % col, svg(300, 100, *pill(ENV[col], 'p')))
    for i in list(BUTTONS) + ['menu']:
        save('ui/icon_%s.svg' % i, svg(100, 100, icon(i), '', -50, -50))
    save('ui/panel.svg', svg(240, 240, panel()))
    save('ui/bubble.svg', svg(620, 300, bubble()))
    save('ui/crown.svg', svg(120, 100, *crown()))
    save('ui/paw.svg', svg(200, 260, *big_paw()))
    save('ui/paw_print.svg', svg(100, 100, paw_print(0, 4, 44, 0, ENV['accent']), '', -50, -50))


if __name__ == '__main__':
    write_all()
