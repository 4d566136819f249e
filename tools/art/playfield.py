"""Board, tray and room."""
import math

from shapely.geometry import box

from drawing import ellipse, geom_path, group, heart, mix, path, paw_print, save, stroke, svg

ROOM = dict(screen='#7CC7BE', screen2='#8BD0C7', cell='#FFF3DC', cell2='#F6E2C0', seam='#E3C48F', stitch='#FFF0DC',
            frame='#F7836F', frame_hi='#FFB49C', frame_lo='#E96A5B', frame_line='#8E3236',
            tray='#3F6E87', tray2='#487A94', trim='#2F566D', ink='#3B2238', paper='#FFF8EA', accent='#FF7A59', second='#3F8FA8')
FRAME = 25          # thickness of the frame in cell units


def board_cell():
    return '<rect x="-2" y="-2" width="104" height="104" fill="%s"/>' % ROOM['seam'] + cell_puff()


def cell_puff():
    """One square of the quilt; four of them share each button."""
    e, s = ROOM, ''
    for inset, radius, colour in ((1.7, 13, e['cell2']), (4.5, 17, mix(e['cell2'], e['cell'], .4)), (8, 20, mix(e['cell2'], e['cell'], .75)),
                                  (13, 22, e['cell'])):
        s += '<rect x="%g" y="%g" width="%g" height="%g" rx="%g" fill="%s"/>' % (inset, inset, 100 - 2 * inset, 100 - 2 * inset, radius, colour)
    for x, y in ((0, 0), (100, 0), (0, 100), (100, 100)):
        s += ellipse(x, y, 7.5, 7.5, '#C4955A') + ellipse(x, y, 5.2, 5.2, '#EBCB94')
    return s


# The bolster from its edges to its middle: how far in each colour begins.
BOLSTER = ((0, ROOM['frame_line']), (3.2, ROOM['frame_lo']), (5.2, mix(ROOM['frame_lo'], ROOM['frame'], .6)), (7, ROOM['frame']))
STITCH_WIDTH = 2.8
# The rest of the frame's thickness is the shade around it: at these distances from the board it ends, thinner and thinner.
THICK = 21.5
SHADE = (25, 24, 23)


def shade(d):
    return path(d, '#3B2228', opacity=.08)


def board_straight():
    """A piece of frame, one cell long; its lower side touches the board. An inner corner hides exactly one stitch."""
    s = ''.join(shade('M-2,%g H102 V%g H-2 Z' % (FRAME - r, FRAME)) for r in SHADE)
    s += ''.join('<rect x="-2" y="%g" width="104" height="%g" fill="%s"/>' % (FRAME - THICK + inset, THICK - 2 * inset, colour)
                 for inset, colour in BOLSTER)
    return s + stroke(''.join('M%g,%g h12' % (x + FRAME / 2 - 6, FRAME - THICK / 2) for x in range(0, 100, FRAME)), ROOM['stitch'], STITCH_WIDTH)


def board_corner(is_inner=False):
    """The upper right corner of a frame; the board's corner is at the lower left. Turned by 180 degrees, the inner one
    stands where the board bends the other way. Two straight pieces cross below it there, so its edge is square."""
    power = .2 if is_inner else .45

    def bend(r, power=.45):  # a squircle
        return [(r * math.sin(t) ** power, FRAME - r * abs(math.cos(t)) ** power) for t in [math.pi / 2 * j / 24 for j in range(25)]]

    def polyline(points):
        return 'M' + 'L'.join('%.2f %.2f' % point for point in points)

    def beyond(r, power=.45):
        return [(-2, FRAME - r)] + bend(r, power) + [(r, FRAME + 2)]
    near, far = (FRAME - THICK, FRAME) if is_inner else (0, THICK)
    edge = [(-2, -2), (FRAME + 2, -2), (FRAME + 2, FRAME + 2)] if is_inner else beyond(far)
    s = '' if is_inner else ''.join(shade(polyline(beyond(r) + [(-2, FRAME + 2)]) + 'Z') for r in SHADE)
    s += path(polyline(edge + beyond(near)[::-1]) + 'Z', ROOM['frame_line'])
    s += ''.join(path(polyline(beyond(far - inset, power) + beyond(near + inset)[::-1]) + 'Z', colour) for inset, colour in BOLSTER[1:])
    return s + stroke(polyline(bend((near + far) / 2)[5:-5]), ROOM['stitch'], STITCH_WIDTH)


def screen_tile():
    """Like every tile, its ground reaches beyond its edges: at some sizes the rasteriser adds a column, which would show as a seam."""
    e, s = ROOM, '<rect x="-4" y="-4" width="368" height="368" fill="%s"/>' % ROOM['screen']
    c = e['screen2']
    s += paw_print(60, 66, 26, -18, c) + paw_print(240, 246, 26, 16, c)
    s += group(path('M-26,0 C-14,-17 10,-17 22,0 C10,17 -14,17 -26,0 Z M16,0 L36,-13 L36,13 Z', c) + ellipse(-12, -3, 3, 3, e['screen']),
               transform='translate(236 72) rotate(-14)')
    s += group(ellipse(0, 0, 23, 23, c) + stroke('M-17,-10 C-6,-16 8,-14 17,-6 M-21,3 C-8,-5 8,-4 20,6 M-14,15 C-4,8 6,8 12,16', e['screen'], 3.4)
               + stroke('M18,15 C30,26 38,14 46,22', c, 4.5), transform='translate(62 246)')
    for x, y in ((150, 156), (330, 336), (330, 156), (150, 336)):
        s += path(geom_path(heart(x, y, 9)), c)
    return s


def tray_tile():
    s = '<rect x="-4" y="-4" width="168" height="168" fill="%s"/>' % ROOM['tray']
    for x, y in ((40, 40), (120, 120)):
        s += ellipse(x, y, 5, 5, ROOM['tray2'])
    for x, y in ((120, 40), (40, 120)):
        s += ellipse(x, y, 3, 3, ROOM['tray2'])
    return s


def trim_tile():
    """A row of cats peeks over the edge of the tray (up is the board); 128 x 60 units."""
    e = ROOM
    top = ('M0,46 C7,46 9,42 10,36 C11,26 13,14 16,8 C17.5,5 20.5,5 23,7 C29,12 35,17 40,21 C46,19 54,18 64,18 C74,18 82,19 88,21 '
           'C93,17 99,12 105,7 C107.5,5 110.5,5 112,8 C115,14 117,26 118,36 C119,42 121,46 128,46')
    s = path(top + ' L132,46 L132,64 L-4,64 L-4,46 Z', e['tray'])
    for m in (1, -1):
        s += group(path('M-45.5,28 C-45,20 -44,15 -43,12.5 C-38,16 -34,19.5 -30,23 C-36,24 -41,26 -45.5,28 Z', e['tray2'])
                   + ellipse(-20, 38, 4.6, 5.4, e['cell']) + ellipse(-20, 39, 2, 3.6, e['trim']), transform='translate(64 0) scale(%d 1)' % m)
    s += path('M-4.5,46 L4.5,46 L0,50.5 Z', e['tray2'], transform='translate(64 0)')
    return s + stroke(top.replace('M0,46', 'M-6,46 L0,46') + ' L134,46', e['trim'], 5)


def trim_sideways_tile():
    """Upright cats look round the left edge of the tray, one ear, one eye and a paw each; 180 x 72 units.

    It is drawn as the player sees it and then laid down, since the game turns it by a quarter."""
    e = ROOM
    edge = box(60, -20, 110, 200)
    s = stroke('M20,98 L3,95 M21,106 L5,111', e['trim'], 3)
    s += path('M66,56 L52,57 L29,35 C26,32.5 23,34 22.5,37.5 L20,72 C9,96 20,128 66,128 Z', e['tray'], stroke=e['trim'], stroke_width=5,
              stroke_linejoin='round')
    s += path('M29,46 L42,59 L28,66 Z', e['tray2']) + ellipse(40, 89, 8, 9.5, e['cell']) + ellipse(37.5, 90, 3.8, 6.6, e['trim'])
    s += path('M50,101 L60,101 L56,107 Z', e['cell2']) + stroke('M56,107 C55,115 47,115 45,110', e['trim'], 2.6)
    s += path(geom_path(edge), e['tray'], stroke=e['trim'], stroke_width=5)
    s += ellipse(56, 143, 13.5, 12, e['tray2'], stroke=e['trim'], stroke_width='4') + stroke('M62,139 L67,139 M62,147 L67,147', e['trim'], 2.8)
    return group(s, transform='translate(180 0) rotate(90)')


def write_playfield():
    save('board/cell.svg', svg(100, 100, board_cell()))
    save('board/straight.svg', svg(100, FRAME, board_straight()))
    save('board/corner.svg', svg(FRAME, FRAME, board_corner()))
    save('board/corner_inner.svg', svg(FRAME, FRAME, board_corner(is_inner=True)))
    save('board/screen.svg', svg(360, 360, screen_tile()))
    save('board/tray.svg', svg(160, 160, tray_tile()))
    save('board/trim.svg', svg(128, 60, trim_tile()))
    save('board/trim_sideways.svg', svg(180, 72, trim_sideways_tile()))
