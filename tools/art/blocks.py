"""The twelve blocks: the outline of a piece as a cushion, or of another material, with a small cat emblem."""
from cats import CATS
from drawing import blob, ellipse, geom_path, group, mix, path, soften, stroke
from models import Part
from painting import Canvas
from pieces import INSET, LINE, PIECES, U, cells, outline

CORNER = 16  # hard materials are less round than a cushion
EMBLEM = ('M-22,2 C-23,-8 -23,-16 -21.5,-21 C-20.5,-24 -18,-24.5 -15.5,-23 C-12,-21 -9,-18.5 -6,-16.5 C-2,-17.5 2,-17.5 6,-16.5 '
          'C9,-18.5 12,-21 15.5,-23 C18,-24.5 20.5,-24 21.5,-21 C23,-16 23,-8 22,2 C22,14 13,20 0,20 C-13,20 -22,14 -22,2 Z')


def cushion(k):
    """The block that a player begins with: (drawing, colour of its emblem, colour of the emblem's face)."""
    c, rows = CATS[k], PIECES[k][3]
    fur = c['dark'] if k == 4 else c['fur']
    dark, line = mix(fur, c['line'], .35), c['line']
    g = outline(rows)
    s = path(geom_path(g), dark)
    for t, a in ((2.5, .35), (5, .35), (8, .4), (12, .45), (17, .5)):
        s += path(geom_path(g.buffer(-t, 12)), fur, opacity=a)
    for t in range(20, 41, 4):
        s += path(geom_path(soften(outline(rows, INSET + t, 1, 1), min(24, 43 - t), 12)), '#FFFFFF', opacity=.07)
    if k == 6:  # all white, it would pass for free cells
        for patch, colour in ((blob(40, 36, 76, 62, -15), c['dark']), (blob(176, 140, 62, 72, 15), c['dark']), (blob(34, 170, 68, 58, 20), c['tip'])):
            s += path(geom_path(g.intersection(patch)), colour)
    s += path(geom_path(g.buffer(-11.5, 12)), 'none', stroke=mix(fur, '#FFFFFF', .62), stroke_width=3, stroke_linecap='round',
              stroke_dasharray='8 8.5')
    s += path(geom_path(g), 'none', stroke=line, stroke_width=LINE, stroke_linejoin='round')
    return s, mix(c['dark'] if k == 6 else fur, line, .42), mix(fur, '#FFFFFF', .75)


def made_of(k, material):
    """Like `cushion`. A material paints the outline and answers with the colours of its line, its emblem and that one's face."""
    canvas = Canvas(CATS[k]['line'], outline(PIECES[k][3], r_out=CORNER, r_in=CORNER / 2))
    line, stamp, face = material(canvas, cells(PIECES[k][3]))
    return canvas.drawing + path(geom_path(canvas.inside), stroke=line, stroke_width=LINE, stroke_linejoin='round'), stamp, face


def block_parts(k, material):
    rows = PIECES[k][3]
    s, stamp, face = made_of(k, material) if material else cushion(k)
    x, y = emblem_at(k)
    e = path(EMBLEM, stamp) + ellipse(-8, 3, 3.4, 4, face) + ellipse(8, 3, 3.4, 4, face) + stroke('M-4,10 C-3,13 -.5,13 0,10 C.5,13 3,13 4,10', face, 2.4)
    return [Part('body', None, s, '', outline(rows).buffer(LINE / 2).bounds, (len(rows[0]) * U / 2, len(rows) * U / 2)),
            Part('emblem', None, group(e, transform='translate(%g %g)' % (x, y)), '', (x - 23, y - 24.5, x + 23, y + 20), (x, y), upright=(x, y))]


def emblem_at(k):
    return (100, 100) if k == 3 else CATS[k]['head']
