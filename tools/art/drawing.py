"""Colours, areas and the few kinds of SVG that all drawings are made of.

Only paths, basic shapes, groups, gradients, strokes and opacity are written, so that small rasterisers draw the same
picture as large ones. An area is a shapely geometry; x goes right, y down.
"""
import math
import os

from shapely import affinity
from shapely.geometry import LineString, Point, Polygon
from shapely.ops import unary_union

ASSETS = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../assets'))


def rgb(h):
    return tuple(int(h[i:i + 2], 16) / 255 for i in (1, 3, 5))


def hex_colour(c):
    return '#' + ''.join('%02X' % round(max(0, min(1, v)) * 255) for v in c)


def mix(a, b, t):
    return hex_colour(tuple(x + (y - x) * t for x, y in zip(rgb(a), rgb(b))))


def number(v, decimals=1):
    """As short as it can be written with that many decimals."""
    s = ('%.*f' % (decimals, v)).rstrip('0').rstrip('.')
    return '0' if s == '-0' else s


def geom_path(g, fine=False):
    """A shapely area as path data. A fine one shows no corners in its curves, however large it is drawn."""
    if g.is_empty:
        return ''
    polys = [p for p in getattr(g, 'geoms', [g]) if p.geom_type == 'Polygon']
    d = []
    for p in polys:
        if p.area < 1:
            continue
        for ring in [p.exterior] + list(p.interiors):
            pts = list(ring.simplify(0.003 if fine else 0.03).coords)[:-1]
            d.append('M' + 'L'.join('%s %s' % (number(x, 1 + fine), number(y, 1 + fine)) for x, y in pts) + 'Z')
    return ''.join(d)


def bezier(p0, p1, p2, p3, k=16):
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
            pts += bezier(pts[-1], v[0:2], v[2:4], v[4:6])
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


def path(d, fill='none', **kw):
    """Path data as an element; the rest are its attributes, such as stroke_width."""
    a = ''.join(' %s="%s"' % (k.replace('_', '-'), v if isinstance(v, str) else number(v) if k != 'opacity' else '%.2f' % v)
                for k, v in kw.items())
    return '<path d="%s" fill="%s"%s/>' % (d, fill, a) if d else ''


def stroke(d, col, w, **kw):
    """A line with round ends along path data."""
    return path(d, 'none', stroke=col, stroke_width=w, stroke_linecap='round', stroke_linejoin='round', **kw)


def ellipse(x, y, rx, ry, fill, **kw):
    a = ''.join(' %s="%s"' % (k.replace('_', '-'), v) for k, v in kw.items())
    return '<ellipse cx="%s" cy="%s" rx="%s" ry="%s" fill="%s"%s/>' % (number(x), number(y), number(rx), number(ry), fill, a)


def group(body, **kw):
    return '<g%s>%s</g>' % (''.join(' %s="%s"' % (k, v) for k, v in kw.items()), body)


def linear_gradient(i, x1, y1, x2, y2, *stops):
    return '<linearGradient id="%s" gradientUnits="userSpaceOnUse" x1="%s" y1="%s" x2="%s" y2="%s">%s</linearGradient>' % (
        i, number(x1), number(y1), number(x2), number(y2), _stops(stops))


def radial_gradient(i, cx, cy, r, *stops):
    return '<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="%s" cy="%s" r="%s">%s</radialGradient>' % (
        i, number(cx), number(cy), number(r), _stops(stops))


def _stops(stops):
    return ''.join('<stop offset="%g" stop-color="%s"%s/>' % (s[0], s[1], ' stop-opacity="%g"' % s[2] if len(s) > 2 else '')
                   for s in stops)


def svg(w, h, body, defs='', x=0, y=0, scale=1):
    return ('<svg xmlns="http://www.w3.org/2000/svg" version="1.1" width="%s" height="%s" viewBox="%s %s %s %s">%s%s</svg>\n'
            % (number(w * scale), number(h * scale), number(x), number(y), number(w), number(h), '<defs>%s</defs>' % defs if defs else '', body))


def soft(picture, most_pixels):
    """An SVG without sharp edges: however large it is shown, the game spends no more pixels on a side."""
    return picture.replace('<svg ', '<svg data-most-pixels="%d" ' % most_pixels, 1)


def save(name, text):
    file = os.path.join(ASSETS, name)
    os.makedirs(os.path.dirname(file), exist_ok=True)
    with open(file, 'w') as f:
        f.write(text)


def soften(g, r_out, r_in):
    """Rounds outer corners with r_out and inner corners with r_in."""
    g = g.buffer(r_in, 16, join_style=2).buffer(-r_in, 16) if r_in else g
    return g.buffer(-r_out, 16, join_style=2).buffer(r_out, 16)


def star(x, y, r):
    return Polygon([(x + (r if i % 2 == 0 else r * .45) * math.sin(i * math.pi / 5), y - (r if i % 2 == 0 else r * .45) * math.cos(i * math.pi / 5))
                    for i in range(10)]).buffer(r * .18, 4)


def heart(x, y, r):
    return unary_union([blob(x - r * .5, y - r * .3, r * .62, r * .62), blob(x + r * .5, y - r * .3, r * .62, r * .62),
                        Polygon([(x - r * 1.02, y), (x + r * 1.02, y), (x, y + r * 1.1)]).buffer(.6)])


def paw_print(x, y, r, a, col, op=1):
    s = path('M0,-1.5 C4.5,-1.5 9.5,4 8.5,8.5 C7.7,12 3.5,11 0,10.4 C-3.5,11 -7.7,12 -8.5,8.5 C-9.5,4 -4.5,-1.5 0,-1.5 Z', col)
    for px, py, t in ((-9.5, -2, -24), (-3.8, -8, -8), (3.8, -8, 8), (9.5, -2, 24)):
        s += '<ellipse cx="0" cy="0" rx="3" ry="4.2" fill="%s" transform="translate(%g %g) rotate(%g)"/>' % (col, px, py, t)
    return group(s, transform='translate(%g %g) rotate(%g) scale(%g)' % (x, y, a, r / 12), **({} if op == 1 else {'opacity': '%g' % op}))
