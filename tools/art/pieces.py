"""The 33 pieces: their cells and their outline. A cell has 100 units; the origin is the upper left corner of the grid."""
from shapely.geometry import box
from shapely.ops import unary_union

from drawing import soften

U = 100            # units per cell
MARGIN = 2         # free space between a cat and its cell border
LINE = 5           # outline width
INSET = MARGIN + LINE / 2
R_OUT, R_IN = 27, 13   # corner radii of the body: outer, inner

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


def outline(rows, inset=INSET, r_out=R_OUT, r_in=R_IN):
    """Centre line of the outline around all cells of a piece."""
    g = unary_union([box(x * U, y * U, x * U + U, y * U + U) for x, y in cells(rows)])
    return soften(g.buffer(-inset, join_style=2), r_out, r_in)
