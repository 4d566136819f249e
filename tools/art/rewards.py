"""What cheers a win: ribbon, rays, sparkles, confetti and the present."""
import math

from drawing import ellipse, geom_path, heart, linear_gradient, path, paw_print, radial_gradient, save, soft, stroke, svg
from interface import WHITE
from playfield import ROOM

GOLD = '#FFC93F'


def ribbon():
    """The cloth of the bed's frame, 400 x 112 units."""
    s = path('M4,15 C130,0 270,0 396,15 L396,108 C270,93 130,93 4,108 Z', 'url(#cloth)', stroke=ROOM['frame_line'], stroke_width=4.5,
             stroke_linejoin='round')
    for seam in ('M14,23 C135,9.5 265,9.5 386,23', 'M14,98 C135,84.5 265,84.5 386,98'):
        s += stroke(seam, '#FFDCC8', 2.2, stroke_dasharray='8 7')
    return svg(400, 112, s, linear_gradient('cloth', 0, 0, 0, 108, (0, '#FF9A84'), (1, '#F2705F')))


def ribbon_end():
    """The left one, with the fold that leads up to the ribbon."""
    line = dict(stroke=ROOM['frame_line'], stroke_width=4.5, stroke_linejoin='round')
    s = path('M4,10 L82,4 L82,84 L4,90 L24,49 Z', '#D2544B', **line) + path('M48,66 L82,62 L82,84 Z', '#8E3236', **line)
    return svg(86, 94, s)


def shine(rays=16):
    s = ellipse(0, 0, 100, 100, 'url(#light)')
    for ray in range(rays):
        edges = [(ray + side * .24) * 2 * math.pi / rays for side in (-1, 1)]
        s += path('M0,0 ' + ' '.join('L%.1f,%.1f' % (100 * math.cos(a), 100 * math.sin(a)) for a in edges) + ' Z', 'url(#light)')
    light = radial_gradient('light', 0, 0, 100, (0, '#FFF3B8', .6), (.4, '#FFF3B8', .27), (.75, '#FFF3B8', .07), (1, '#FFF3B8', 0))
    return svg(200, 200, s, light, -100, -100)


def glow():
    light = radial_gradient('light', 0, 0, 100, (0, '#FFF8DC', .8), (.35, '#FFF8DC', .5), (.7, '#FFF8DC', .13), (1, '#FFF8DC', 0))
    return svg(200, 200, ellipse(0, 0, 100, 100, 'url(#light)'), light, -100, -100)


def speech():
    """A bubble that stretches, and its tail, which may hang anywhere on the lower edge."""
    paper, ink = ROOM['paper'], ROOM['ink']
    bubble = '<rect x="4" y="4" width="152" height="152" rx="52" fill="%s" stroke="%s" stroke-width="6"/>' % (paper, ink)
    tail = 'M22,10 C30,10 34,14 34,22 C34,42 28,58 16,69 C50,66 72,46 80,22 C82,14 86,10 94,10'
    return svg(160, 160, bubble), svg(100, 75, path(tail + ' L94,0 L22,0 Z', paper) + stroke(tail, ink, 6))


def sparkle():
    d = 'M0,-45 C4,-14 14,-4 45,0 C14,4 4,14 0,45 C-4,14 -14,4 -45,0 C-14,-4 -4,-14 0,-45 Z'
    return path(d, WHITE, stroke=GOLD, stroke_width=5, stroke_linejoin='round')


def present():
    """A new look, still wrapped; the box has ears."""
    line = dict(stroke='#4D3390', stroke_width=4.5, stroke_linejoin='round')
    s = path('M-33,-16 L-31,-44 L-8,-24 Z M33,-16 L31,-44 L8,-24 Z', '#AC84EC', **line)
    s += path('M-28,-22 L-27.5,-35 L-15,-23 Z M28,-22 L27.5,-35 L15,-23 Z', '#FFB2CF')
    s += path('M-35,-6 L35,-6 L35,37 C35,42 32,45 27,45 L-27,45 C-32,45 -35,42 -35,37 Z', '#AC84EC', **line)
    s += path('M-8,-6 L8,-6 L8,45 L-8,45 Z', GOLD, **line)
    s += path('M-36,-23 L36,-23 C40,-23 42,-21 42,-17 L42,-6 C42,-2 40,0 36,0 L-36,0 C-40,0 -42,-2 -42,-6 L-42,-17 C-42,-21 -40,-23 -36,-23 Z',
              '#C7A9F7', **line)
    return s + path('M0,-11 L-21,-22 L-21,1 Z M0,-11 L21,-22 L21,1 Z', GOLD, **line) + ellipse(0, -11, 6.5, 6.5, GOLD, stroke='#4D3390', stroke_width='4')


def write_rewards():
    save('ui/win/ribbon.svg', ribbon())
    save('ui/win/ribbon_end.svg', ribbon_end())
    save('ui/win/shine.svg', soft(shine(), 512))
    save('ui/win/glow.svg', soft(glow(), 256))
    for name, drawing in zip(('speech', 'speech_tail'), speech()):
        save('ui/win/%s.svg' % name, drawing)
    small = dict(sparkle=sparkle(), present=present(), heart=path(geom_path(heart(0, -3, 40)), WHITE), paw=paw_print(0, 2, 44, 0, WHITE),
                 strip='<rect x="-36" y="-19" width="72" height="38" rx="11" fill="%s"/>' % WHITE)
    for name, drawing in small.items():
        save('ui/win/%s.svg' % name, svg(100, 100, drawing, '', -50, -50))
