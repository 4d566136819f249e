"""The twelve blocks: the outline of a piece as a cushion with a small cat emblem."""
from cats import CATS
from drawing import E, G, P, S, geom_path, mix, soften
from models import Part
from pieces import INSET, LINE, PIECES, U, outline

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
