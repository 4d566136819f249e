"""What each month has of its own, and what a trophy is put together from: figurine, stand, wreath, crown and backdrop."""
import math
from dataclasses import dataclass

from shapely.geometry import LineString

from drawing import blob, ellipse, geom_path, path, radial_gradient, save, soften, svg
from painting import both, cord, disc, joined, poly, put, rect

from . import figurines, motifs as m
from .figurines import thing
from .pens import DARK, DEEP, LIGHT, METAL, RED, Caster, Printer

TROPHIES = 'AssetBundles/Android/daily/trophies.vessa3d/'
WALLPAPERS = 'AssetBundles/Android/daily/wallpapers.vessa3d/'


@dataclass
class Month:
    figurine: object
    leaf: object
    ornaments: tuple    # on the wreath, in turns
    prints: tuple       # on the wall, in turns
    wall: str
    backdrop: str
    stand: str
    size: float         # of the figurine


MONTHS = [
    Month(figurines.january, m.fir_twig, (m.snowflake,), (m.snowflake, m.mitten, m.fir), '#8FC1E6', '#6DB6F2', 'Short', 1.04),
    Month(figurines.february, m.laurel, (m.heart,), (m.heart, m.letter, m.paw), '#F2A2B8', '#FFA3C2', 'Normal', 1.08),
    Month(figurines.march, m.willow, (m.clover,), (m.kite, m.cloud, m.clover), '#8CCDA4', '#6FD9C0', 'Normal', 1.02),
    Month(figurines.april, m.round_leaf, (m.drop,), (m.umbrella, m.drop, m.cloud), '#9DAEE8', '#93A3F5', 'Short', 1.02),
    Month(figurines.may, m.laurel, (m.blossom,), (m.blossom, m.butterfly, m.tulip), '#C7A8E6', '#C9A0F5', 'Normal', 1.02),
    Month(figurines.june, m.round_leaf, (m.strawberry, m.cherries), (m.strawberry, m.blossom, m.cherries), '#F8AC98', '#A9E08A', 'Normal', 1.04),
    Month(figurines.july, m.willow, (m.shell, m.starfish), (m.shell, m.fish, m.starfish), '#66C4D4', '#3CCBE0', 'Normal', 1.06),
    Month(figurines.august, m.wheat, (m.sunflower,), (m.sunflower, m.sailboat, m.cloud), '#EFBB68', '#559CF0', 'Short', 1.03),
    Month(figurines.september, m.laurel, (m.apple,), (m.apple, m.book, m.paw), '#A9C478', '#4FB596', 'Short', 1.1),
    Month(figurines.october, m.oak, (m.pumpkin, m.maple), (m.pumpkin, m.moon, m.maple), '#9480C4', '#7159C2', 'Short', 1.09),
    Month(figurines.november, m.oak, (m.acorn, m.toadstool), (m.toadstool, m.cup, m.acorn), '#D99E7C', '#CC6480', 'Normal', 1.08),
    Month(figurines.december, m.holly, (m.berries,), (m.fir, m.present, m.bauble), '#7C9CCB', '#3F66B0', 'Normal', 1.03),
]
STAND_HEIGHTS = dict(Normal=70, Short=52)
WREATH_RADIUS = 166


def figurine(month):
    pen = Caster()
    with pen.at(scale=month.size):
        month.figurine(pen)
    return svg(280, 280, pen.drawing, pen.defs, -140, -274)


def stand(height):
    """Its top lies at 0."""
    pen = Caster()
    pen.solid(poly((-92, 12), (92, 12), (100, height - 12), (-100, height - 12)), DARK,
              (poly((58, 0), (76, 0), (52, height), (34, height)).union(poly((82, 0), (88, 0), (64, height), (58, height))), METAL), gleam=False)
    pen.solid(rect(-114, 0, 114, 15, 7), METAL)
    pen.solid(rect(-118, height - 16, 118, height, 8), METAL)
    with pen.at(0, height / 2 + 1, 0, height / 70):
        pen.solid(soften(joined(blob(0, 2, 27, 22), both(poly((26, -2), (25, -28), (6, -18)))), 2.5, 1), LIGHT, gleam=False, outline=3.6)
        pen.flat(put(m.paw_area(), 0, 2, 0, .66), DEEP)
    return svg(250, 80, pen.drawing, pen.defs, -125, -4)


def wreath(month):
    """The left half, around 0,0; mirrored it is the right one."""
    def on_ring(degrees):
        return WREATH_RADIUS * math.sin(math.radians(degrees)), -WREATH_RADIUS * math.cos(math.radians(degrees))

    pen = Caster(outline=3.4)
    pen.solid(LineString([on_ring(-degrees) for degrees in range(36, 138, 2)]).buffer(3.5), DARK, gleam=False)
    leaves = [(38, 0, .85, LIGHT)]
    for degrees in range(44, 140, 13):
        size = .72 + .22 * (degrees - 44) / 100
        leaves += [(degrees, -36, size, METAL), (degrees + 5, 34, size * .92, LIGHT)]
    for degrees, spread, size, colour in leaves:
        with pen.at(*on_ring(-degrees), 90 - degrees + spread, size):
            pen.solid(month.leaf(), colour, gleam=False)
            pen.line('M0,-8 L0,-22', DEEP, 2)
    for index, degrees in enumerate((56, 86, 116)):
        thing(pen, month.ornaments[index % len(month.ornaments)], *on_ring(-degrees), .88 + .08 * index, (-14, 10, -8)[index])
    return svg(200, 400, pen.drawing, pen.defs, -200, -200)


def top_crown():
    pen = Caster(outline=3.8)
    pen.solid(soften(both(poly((-1, 22), (31, 22), (39, -16), (17, -2), (0, -24), (-1, -24))), 2, 2), METAL)
    pen.solid(cord('M-30,22 C-12,26 12,26 30,22', 11), LIGHT, gleam=False)
    for x, y in ((-38, -17), (0, -25), (38, -17)):
        pen.solid(disc(x, y, 6), LIGHT, outline=3.2, gleam=False)
    thing(pen, m.heart, 0, 4, .46, colour=RED)
    return svg(100, 72, pen.drawing, pen.defs, -50, -36)


def backdrop():
    """Pale, for the month's colour to be multiplied with."""
    plate = disc(0, 0, WREATH_RADIUS)
    rays = plate.intersection(m.around(poly((0, 0), (-25, -190), (25, -190)), 12))
    s = path(geom_path(plate), 'url(#plate)') + path(geom_path(rays), 'url(#rays)')
    s += ellipse(0, 0, WREATH_RADIUS, WREATH_RADIUS, 'none', stroke='#8C8C98', stroke_width='5')
    light = radial_gradient('plate', 0, 0, WREATH_RADIUS, (.1, '#FFFFFF'), (1, '#D4D4DC'))
    light += radial_gradient('rays', 0, 0, WREATH_RADIUS, (.25, '#FFFFFF'), (1, '#F0F0F2'))
    return svg(400, 400, s, light, -200, -200)


def wallpaper(month):
    """A tile of 180 units that joins itself on all sides. It is small, so that a month turns without a wait."""
    pen = Printer(month.wall)
    for motif, (x, y, turn) in zip(month.prints + (m.cat,), ((23, 34, -14), (113, 58, 10), (66, 122, 12), (157, 147, -10))):
        thing(pen, motif, x, y, .98, turn)
        thing(pen, m.sparkle, x + 4, (y + 46) % 180, .24)
    return svg(180, 180, path('M-1,-1 H181 V181 H-1 Z', month.wall) + pen.drawing)


def template(number, month):
    return ('<include file="screens/trophies/trophy.xml">\n'
            '    <VYKTrophyMonthView month="%s" standType="%s" bgTint="%s"/>\n'
            '    <change object="parts/stand" top="%d"/>\n'
            '    <change object="parts/figurine" top="%d"/>\n'
            '</include>\n' % (month.figurine.__name__.title(), month.stand, month.backdrop,
                              392 - STAND_HEIGHTS[month.stand], 123 - STAND_HEIGHTS[month.stand]))


def write_months():
    for number, month in enumerate(MONTHS, 1):
        save(TROPHIES + 'figurine_%d.svg' % number, figurine(month))
        save(TROPHIES + 'wreath_%d.svg' % number, wreath(month))
        save(TROPHIES + 'trophy_%d.xml' % number, template(number, month))
        save(WALLPAPERS + 'wallpaper_%d.svg' % number, wallpaper(month))
    for name, height in STAND_HEIGHTS.items():
        save(TROPHIES + 'stand_%s.svg' % name.lower(), stand(height))
    save(TROPHIES + 'crown.svg', top_crown())
    save(TROPHIES + 'backdrop.svg', backdrop())
