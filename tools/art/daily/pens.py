"""Two ways to draw the same areas: cast in metal, or printed on a wall.

A trophy is drawn in greys, which the game turns into bronze, silver or gold. What has a colour is enamel and keeps it.
"""
from contextlib import contextmanager

from shapely import affinity
from shapely.ops import unary_union

from drawing import geom_path, hex_colour, linear_gradient, mix, number, path, rgb, stroke
from painting import joined, lines, put

LINE, DEEP, DARK, METAL, LIGHT, SHINE = (hex_colour((share,) * 3) for share in (.16, .42, .56, .72, .89, 1))
# Enamel. None is close to a grey, or it would be taken for metal.
RED, PINK, ROSE, ORANGE, YELLOW = '#F0506E', '#FF9FB4', '#FFC9D2', '#FF8A3C', '#FFE14A'
GREEN, LEAF, BLUE, SKY, ICE = '#2FA07F', '#7ED06B', '#3F9BDC', '#8FD6FA', '#E0F3FF'
VIOLET, LILAC, CREAM, BROWN, PLUM = '#7A5AC8', '#BFA0F5', '#FFF4D8', '#96583A', '#3F1F3A'


def is_metal(colour):
    return len(set(rgb(colour))) == 1


def shaded(colour):
    if is_metal(colour):
        return mix(colour, '#000000', .19)
    red, _, blue = rgb(colour)
    return mix(colour, '#B8482F' if red > blue else '#2F4FA8', .22)


def lit(colour, share):
    return mix(colour, '#FFFFFF', share) if is_metal(colour) or min(rgb(colour)) < .75 else colour


class Pen:
    """Draws areas and lines, given as geometry or path data, at a place. Line widths and light don't turn or scale with it."""

    def __init__(self):
        self.drawing, self.defs, self.places = '', '', []

    @contextmanager
    def at(self, x=0, y=0, turn=0, scale=1, mirrored=False):
        self.places.append((x, y, turn, scale, mirrored))
        yield
        self.places.pop()

    def placed(self, g):
        g = joined(g)
        for x, y, turn, scale, mirrored in reversed(self.places):
            g = put(affinity.scale(g, -1, 1, origin=(0, 0)) if mirrored else g, x, y, turn, scale)
        return g

    def _fill(self, g, colour, **more):
        self.drawing += path(geom_path(g.simplify(.12)), colour, fill_rule='evenodd', **more)

    def _stroke(self, g, colour, width, **more):
        runs = [run.simplify(.12) for run in getattr(g, 'geoms', [g]) if run.length > 0]
        self.drawing += stroke(''.join('M' + 'L'.join('%s %s' % (number(x), number(y)) for x, y in run.coords) for run in runs), colour, width, **more)

    def _way(self, way):
        return self.placed(way if hasattr(way, 'boundary') else unary_union(lines(way)))


class Caster(Pen):
    """Plump shapes with an outline, a shadow at the lower left and a gleam at the upper right."""

    def __init__(self, outline=4.2, ink=LINE):
        super().__init__()
        self.outline, self.ink = outline, ink

    def solid(self, g, colour=METAL, *patches, gleam=True, outline=None):
        """`patches` are (area, colour) on it."""
        g = self.placed(g)
        x0, y0, x1, y1 = g.bounds
        depth = min(9, .6 * g.area / g.length)
        shadow = g.difference(affinity.translate(g, depth * .8, -depth))
        gradient = 'g%d' % self.defs.count('<linearGradient')
        self.defs += linear_gradient(gradient, x1, y0, (x0 + x1) / 2, y1, (0, lit(colour, .42)), (.7, colour))
        self._fill(g, 'url(#%s)' % gradient)
        self._fill(shadow, shaded(colour))
        for patch, patch_colour in patches:
            patch = self.placed(patch).intersection(g)
            self._fill(patch, patch_colour)
            self._fill(patch.intersection(shadow), shaded(patch_colour))
        if gleam:
            self._gleam(g, depth, SHINE if is_metal(colour) else lit(colour, .65))
        self._stroke(g.boundary, self.ink, outline or self.outline)

    def _gleam(self, g, depth, colour):
        inner = g.buffer(-(self.outline / 2 + depth * .45))
        if inner.is_empty:
            return
        sliver = inner.difference(affinity.translate(inner, -depth * .42, depth * .5)).buffer(-depth * .17).buffer(depth * .17)
        pieces = sorted(getattr(sliver, 'geoms', [sliver]), key=lambda piece: -piece.area)
        self._fill(unary_union(pieces[:1]), colour)

    def flat(self, g, colour):
        self._fill(self.placed(g), colour)

    def line(self, way, colour=None, width=3.2, **more):
        self._stroke(self._way(way), colour or self.ink, width, **more)


class Printer(Pen):
    """Tone on tone: every colour becomes a lighter shade of the wall."""

    def __init__(self, wall):
        super().__init__()
        self.wall = wall

    def tone(self, colour):
        return mix(self.wall, '#FFFFFF', .1 + .3 * (sum(rgb(colour)) / 3) ** 1.5)

    def solid(self, g, colour=METAL, *patches, **_):
        g = self.placed(g)
        self._stroke(g.boundary, self.wall, 2.4)
        self._fill(g, self.tone(colour))
        for patch, patch_colour in patches:
            self._fill(self.placed(patch).intersection(g), self.tone(patch_colour))

    def flat(self, g, colour):
        self._fill(self.placed(g), self.wall)

    def line(self, way, colour=None, width=3.2, **more):
        self._stroke(self._way(way), self.wall, width * .8)
