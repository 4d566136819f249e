"""Painting with areas: what dresses and the materials of blocks are made of."""
import math

from shapely import affinity
from shapely.geometry import LineString, Point, Polygon, box
from shapely.ops import unary_union

from drawing import area, blob, flat, geom_path, mix, number, path, stroke

WHITE, GOLD, DARK_GOLD, RED, SOOT = '#FFFFFF', '#FFCB45', '#E8992A', '#E8434F', '#3A3145'


class Canvas:
    """Collects a drawing. With an area to stay `inside`, all is cut to it; `ink` is the colour of outlines, `seam` their width."""

    def __init__(self, ink, inside=None, head=None, seam=3.2):
        self.ink, self.inside, self.head, self.seam = ink, inside, head, seam
        self.drawing, self.painted = '', []

    def fill(self, g, colour, opacity=1):
        self._add(g, colour, 0, **({} if opacity == 1 else {'opacity': opacity}))

    def shape(self, g, colour, width=None, ink=None):
        """Filled and outlined."""
        width = width or self.seam
        self._add(g, colour, width, stroke=ink or self.ink, stroke_width=width, stroke_linejoin='round')

    def line(self, way, colour=None, width=3, **more):
        """Along path data, points or the edge of an area."""
        g = way.boundary if hasattr(way, 'boundary') else unary_union(lines(way))
        g = g if self.inside is None else g.intersection(self.inside.buffer(min(0, 2.5 - width / 2)))
        runs = [run.simplify(.1) for run in getattr(g, 'geoms', [g]) if run.length > 0]
        self.painted += [run.buffer(width / 2) for run in runs]
        d = ''.join('M' + 'L'.join('%s %s' % (number(x), number(y)) for x, y in run.coords) for run in runs)
        self.drawing += stroke(d, colour or self.ink, width, **more)

    def gleam(self, way, width=3.5):
        self.line(way, WHITE, width, opacity=.65)

    def button(self, x, y, r, colour):
        self.shape(disc(x, y, r), colour, 2.6)
        self.fill(disc(x + r * .28, y - r * .3, r * .28), WHITE, .8)

    def clipped(self, g, paint):
        """Lets `paint` draw within that area only."""
        outer, self.inside = self.inside, g if self.inside is None else g.intersection(self.inside)
        paint()
        self.inside = outer

    def patterned(self, g, colour, *patches, width=None):
        """A shape with patches (area, colour) under its outline."""
        self.fill(g, colour)
        for patch, patch_colour in patches:
            self.fill(g.intersection(patch), patch_colour)
        self.shape(g, 'none', width)

    def neck(self, outer, inner=0):
        """A ring round the head, which looks right however the body lies."""
        ring = disc(*self.head, outer)
        return ring.difference(disc(*self.head, inner)) if inner else ring

    def round_neck(self, r, count):
        x, y = self.head
        places = [(x + r * math.sin(2 * math.pi * i / count), y + r * math.cos(2 * math.pi * i / count)) for i in range(count)]
        return [place for place in places if self.inside.buffer(8).contains(Point(place))]

    def scatter(self, step, margin=10):
        """Staggered places all over the area."""
        x0, y0, x1, y1 = self.inside.bounds
        places = [(x0 + margin + 4 + step * (i + j % 2 / 2), y0 + margin + 4 + step * .85 * j)
                  for j in range(int((y1 - y0) / step / .85) + 1) for i in range(int((x1 - x0) / step) + 1)]
        room = self.inside.buffer(-margin)
        return [place for place in places if room.contains(Point(place))]

    def bounds(self):
        return unary_union(self.painted).bounds

    def _add(self, g, colour, width, **more):
        g = area(g) if isinstance(g, str) else g
        g = g if self.inside is None else g.intersection(self.inside)
        if not g.is_empty:
            self.painted.append(g.buffer(width / 2))
            self.drawing += path(geom_path(g.simplify(.1)), colour, **more, **({'fill_rule': 'evenodd'} if has_holes(g) else {}))


def has_holes(g):
    return any(getattr(part, 'interiors', None) for part in getattr(g, 'geoms', [g]))


def lines(way):
    return [LineString(flat('M' + run)) for run in way.split('M')[1:]] if isinstance(way, str) else [LineString(way)]


def disc(x, y, r):
    return blob(x, y, r, r)


def rect(x0, y0, x1, y1, r=0):
    return box(x0 + r, y0 + r, x1 - r, y1 - r).buffer(r, 8) if r else box(x0, y0, x1, y1)


def poly(*points, r=0):
    """Its tips are rounded by r, and stand out that much."""
    return Polygon(points).buffer(r, 6)


def cord(way, width):
    """The area of a thick line."""
    return unary_union(lines(way)).buffer(width / 2, 8)


def joined(*areas):
    return unary_union([area(g) if isinstance(g, str) else g for g in areas])


def both(g, x=0):
    """With its mirror image."""
    g = joined(g)
    return g.union(affinity.scale(g, -1, 1, origin=(x, 0)))


def put(g, x, y, degrees=0, scale=1):
    """An area that was drawn around 0,0."""
    return affinity.translate(affinity.rotate(affinity.scale(joined(g), scale, scale, origin=(0, 0)), degrees, origin=(0, 0)), x, y)


def dots(places, r):
    return joined(*[disc(x, y, r) for x, y in places])


def bands(start, step, width, degrees=0, end=420):
    """Level stripes from y = start down, turned about the origin."""
    return affinity.rotate(joined(*[box(-450, y, 450, y + width) for y in range(start, end, step)]), degrees, origin=(0, 0))


def zigzag(x0, y0, x1, y1, teeth, height):
    """Points from one place to another that swing to both sides."""
    length = math.hypot(x1 - x0, y1 - y0)
    across, along = (y0 - y1) / length * height / 2, (x1 - x0) / length * height / 2
    return [(x0 + (x1 - x0) * i / teeth / 2 + across * (-1) ** i, y0 + (y1 - y0) * i / teeth / 2 + along * (-1) ** i)
            for i in range(2 * teeth + 1)]


def wave(x0, y0, x1, y1, count, height):
    """Like a zigzag, but round."""
    length, steps = math.hypot(x1 - x0, y1 - y0), 12 * count
    swings = [(i / steps, math.sin(2 * math.pi * i / 12) * height / 2 / length) for i in range(steps + 1)]
    return [(x0 + (x1 - x0) * t + (y0 - y1) * s, y0 + (y1 - y0) * t + (x1 - x0) * s) for t, s in swings]


def flower(x, y, r, petals=5):
    return joined(disc(x, y, r * .5), *[put(blob(0, -r * .58, r * .42, r * .44), x, y, 360 * i / petals) for i in range(petals)])


def sparkle(x, y, r):
    return put(poly((0, -1), (.24, -.24), (1, 0), (.24, .24), (0, 1), (-.24, .24), (-1, 0), (-.24, -.24)), x, y, 0, r).buffer(.5, 2)


def moon(x, y, r):
    return disc(x, y, r).difference(disc(x + r * .5, y - r * .3, r * .82)).buffer(.6, 2)


def bone(x0, y0, x1, y1, width):
    length = math.hypot(x1 - x0, y1 - y0)
    dx, dy = (y0 - y1) / length * width * .5, (x1 - x0) / length * width * .5
    knobs = [(x + s * dx, y + s * dy) for x, y in ((x0, y0), (x1, y1)) for s in (-1, 1)]
    return joined(cord([(x0, y0), (x1, y1)], width), dots(knobs, width * .66))


def lighter(colour, share=.3):
    return mix(colour, WHITE, share)
