"""Board, tray and room."""
import math

from shapely.geometry import box

from drawing import E, G, P, S, geom_path, heart, lin, mix, paw_print, save, svg

ENV = dict(screen='#7CC7BE', screen2='#8BD0C7', cell='#FFF3DC', cell2='#F6E2C0', seam='#EBCFA3',
           frame='#F7836F', frame_hi='#FFB49C', frame_lo='#A83C3A', frame_line='#8E3236',
           tray='#3F6E87', tray2='#487A94', trim='#2F566D', ink='#3B2238', paper='#FFF8EA', accent='#FF7A59', second='#3F8FA8')
FRAME = 20          # thickness of the frame in cell units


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


def trim_sideways_tile():
    """Upright cats look round the left edge of the tray, one ear, one eye and a paw each; 180 x 72 units.

    It is drawn as the player sees it and then laid down, since the game turns it by a quarter."""
    e = ENV
    edge = box(60, -20, 110, 200)
    s = S('M20,98 L3,95 M21,106 L5,111', e['trim'], 3)
    s += P('M66,56 L52,57 L29,35 C26,32.5 23,34 22.5,37.5 L20,72 C9,96 20,128 66,128 Z', e['tray'], stroke=e['trim'], stroke_width=5,
           stroke_linejoin='round')
    s += P('M29,46 L42,59 L28,66 Z', e['tray2']) + E(40, 89, 8, 9.5, e['cell']) + E(37.5, 90, 3.8, 6.6, e['trim'])
    s += P('M50,101 L60,101 L56,107 Z', e['cell2']) + S('M56,107 C55,115 47,115 45,110', e['trim'], 2.6)
    s += P(geom_path(edge), e['tray'], stroke=e['trim'], stroke_width=5)
    s += E(56, 143, 13.5, 12, e['tray2'], stroke=e['trim'], stroke_width='4') + S('M62,139 L67,139 M62,147 L67,147', e['trim'], 2.8)
    return G(s, transform='translate(180 0) rotate(90)')


def write_playfield():
    save('board/cell.svg', svg(100, 100, board_cell()))
    save('board/straight.svg', svg(100, FRAME, *board_straight()))
    save('board/corner.svg', svg(FRAME, FRAME, board_corner()))
    save('board/screen.svg', svg(360, 360, screen_tile()))
    save('board/tray.svg', svg(160, 160, tray_tile()))
    save('board/trim.svg', svg(128, 60, trim_tile()))
    save('board/trim_sideways.svg', svg(180, 72, trim_sideways_tile()))
