"""What menus and boxes show: peeping cats, the pictures of messages, and the stage on which the rules are shown."""
from shapely.geometry import Polygon, box

from cats import CATS, draw_cat, face_parts, paw
from drawing import ellipse, geom_path, group, heart, linear_gradient, mix, path, paw_print, save, soften, star, stroke, svg
from interface import WHITE, crown, icon, pill
from pieces import PIECES, outline
from playfield import BOLSTER, ROOM, FRAME, STITCH_WIDTH, cell_puff

NUMBER = {c['nick'].lower(): k for k, c in CATS.items()}
GOLD, GOLD_LINE = '#FFC93F', '#8A4B1F'


def at(x, y, drawing, scale=1, turn=0):
    return group(drawing, transform='translate(%g %g) rotate(%g) scale(%g)' % (x, y, turn, scale))


def shape(g, fill, line, width=4):
    return path(geom_path(g), fill, stroke=line, stroke_width=width, stroke_linejoin='round')


def rounded(x0, y0, x1, y1, radius):
    return soften(box(x0, y0, x1, y1), radius, 0)


def head(nick, eyes='open', mouth='neutral'):
    """A cat's head, 100 units around 0,0: (svg body, defs)."""
    k = NUMBER[nick]
    cat = dict(CATS[k], head=(0, 0), size=1)
    shown = [p for p in face_parts(k, cat) if p.group != 'look' or p.name in ('eyes_' + eyes, 'mouth_' + mouth)]
    return ''.join(p.drawing for p in shown), ''.join(sorted({p.defs for p in shown}))


def friendly_head(nick):
    """Those who would look sleepy or sullen beam."""
    cat = CATS[NUMBER[nick]]
    return head(nick, 'happy' if cat['eyes'] in ('sleepy', 'copper') else 'open', 'asleep' if cat.get('smile') == 'frown' else 'neutral')


def paws(nick, apart=27):
    """Two paws that hold on to an edge, around 0,0."""
    return ''.join(at(x, 0, paw(CATS[NUMBER[nick]], 'mitt'), 1.15) for x in (-apart, apart))


def stars(*places):
    return ''.join(shape(star(x, y, r), GOLD, GOLD_LINE, 2.5) for x, y, r in places)


# The pictures of messages: 240 x 170 units around 0,0, each (svg body, defs).
def offline():
    cat, defs = head('sky', 'closed', 'angry')
    waves = ''.join(stroke('M%g,%g A%g,%g 0 0 1 %g,%g' % (-r * .7, -r * .7, r, r, r * .7, -r * .7), ROOM['second'], 11) for r in (24, 46, 68))
    cross = ellipse(0, 0, 17, 17, ROOM['accent'], stroke=ROOM['frame_line'], stroke_width='4') + stroke('M-6,-6 L6,6 M6,-6 L-6,6', WHITE, 5)
    return at(50, 8, waves + ellipse(0, -2, 8, 8, ROOM['second']), 1, 12) + at(86, 4, cross) + at(-44, 18, cat, 1.05, -8) + at(-40, 63, paws('sky')), defs


def warning():
    cat, defs = head('patches')
    sign = shape(soften(Polygon([(0, -74), (70, 50), (-70, 50)]), 13, 0), GOLD, GOLD_LINE, 5)
    sign += stroke('M0,-28 L0,8', ROOM['ink'], 13) + ellipse(0, 30, 7.5, 7.5, ROOM['ink'])
    return at(-46, 2, cat, 1.02, -14) + at(34, 14, sign) + at(-10, 22, paw(CATS[NUMBER['patches']], 'mitt'), 1.15, -62), defs


def thumbs_up():
    cat, defs = head('peach', 'happy', 'happy')
    peach = CATS[NUMBER['peach']]
    hearts = ''.join(shape(heart(x, y, r), '#FF6F86', peach['line'], 3) for x, y, r in ((-84, -26, 14), (82, -40, 12), (-76, 22, 8), (86, 10, 8)))
    held = shape(heart(0, 48, 29), '#F0506E', peach['line']) + stroke('M14,31 C20,31 24,35 24,40', WHITE, 3.5, opacity=.7)
    hold = ''.join(at(side * 33, 52, paw(peach, 'mitt'), 1.15, side * 70) for side in (-1, 1))
    return hearts + at(0, -22, cat, 1.2, -4) + held + hold, defs


def gift():
    cat, defs = head('minty', 'happy', 'happy')
    parcel = shape(rounded(-58, 16, 58, 80, 9), ROOM['accent'], ROOM['frame_line']) + shape(box(-10, 16, 10, 80), GOLD, ROOM['frame_line'], 3)
    return stars((-86, -34, 15), (84, -48, 12), (92, 8, 8), (-92, 20, 7)) + at(0, -28, cat, 1.08) + parcel + at(0, 20, paws('minty', 34)), defs


def king():
    cat, defs = head('marmalade', 'happy', 'happy')
    hat, hat_defs = crown()
    return stars((-84, -14, 13), (86, -26, 10), (80, 34, 7)) + at(0, 26, cat, 1.15) + at(-44, -74, hat, .68, -5), defs + hat_defs


def cry():
    cat, defs = head('rusty', 'closed', 'angry')
    drop = 'M0,-16 C9,-3 11,3 11,8 A11,11 0 0 1 -11,8 C-11,3 -9,-3 0,-16 Z'
    tears = ''.join(at(x, y, path(drop, ROOM['second'], stroke='#2F566D', stroke_width='3') + ellipse(-3, 7, 2.5, 3.5, WHITE), size)
                    for x, y, size in ((-46, 26, 1), (46, 26, 1), (-66, 56, .7), (66, 54, .7)))
    puddle = ellipse(0, 76, 92, 8, ROOM['second'], opacity=.45)
    return puddle + at(0, -4, cat, 1.25) + tears, defs


def puzzle():
    patches, patches_defs = draw_cat(NUMBER['patches'])
    peach, peach_defs = draw_cat(NUMBER['peach'], 'happy')
    return at(-110, -50, patches, .53) + at(2, -50, peach, .53), patches_defs + peach_defs


def gear():
    cat, defs = head('dumpling', 'happy', 'happy')
    wheel = at(0, 5, icon('settings', ROOM['trim']), 1.4) + at(0, 0, icon('settings', ROOM['second']), 1.4)
    return at(-42, -2, cat, 1.05, -12) + at(42, 14, wheel) + at(-6, 30, paw(CATS[NUMBER['dumpling']], 'mitt'), 1.15, -70), defs


def survey():
    cat, defs = head('sky', 'open', 'happy')
    board = shape(rounded(-46, -62, 46, 66, 12), ROOM['frame'], ROOM['frame_line']) + path(geom_path(rounded(-35, -48, 35, 55, 6)), '#FFF8EA')
    board += shape(rounded(-21, -72, 21, -46, 8), ROOM['second'], ROOM['trim'])
    for y, is_ticked in ((-24, True), (5, True), (34, False)):
        board += shape(rounded(-27, y - 9, -9, y + 9, 4), WHITE, ROOM['second'], 3) + stroke('M1,%g L25,%g' % (y, y), '#E9CFA0', 7)
        if is_ticked:
            board += stroke('M-25,%g L-18,%g L-6,%g' % (y - 2, y + 5, y - 12), '#3FA45B', 5.5)
    return at(-50, 2, cat, 1.05, -12) + at(48, 6, board, 1, 8) + at(-6, 36, paw(CATS[NUMBER['sky']], 'mitt'), 1.15, -70), defs


def skip():
    """One card flies off, and the next is there."""
    cat, defs = head('rusty', 'open', 'happy')
    card = shape(rounded(-30, -38, 30, 38, 9), '#FFF8EA', ROOM['frame_line']) + ellipse(0, 0, 17, 17, ROOM['second'])
    old = shape(rounded(-30, -38, 30, 38, 9), '#E9CFA0', mix('#E9CFA0', ROOM['ink'], .4)) + ellipse(0, 0, 17, 17, mix('#E9CFA0', ROOM['ink'], .2))
    way = stroke('M8,-52 C26,-84 62,-82 80,-56', ROOM['accent'], 8)
    way += path('M66,-54 L94,-62 L88,-34 Z', ROOM['accent'], stroke=ROOM['accent'], stroke_width=5, stroke_linejoin='round')
    ticked = card + stroke('M-8,0 L-2,7 L9,-8', WHITE, 5.5)
    held = at(18, 22, ticked, 1, -6) + at(-10, 44, paw(CATS[NUMBER['rusty']], 'mitt'), 1.15, -62)
    return at(84, 16, old, .82, 24) + way + at(-52, 6, cat, 1.02, -8) + held, defs


def app_icon():
    cat, defs = head('pip')
    tile = shape(rounded(-78, -78, 78, 78, 34), ROOM['screen'], ROOM['trim'], 5)
    bed = shape(rounded(-64, 34, 64, 62, 13), ROOM['frame'], ROOM['frame_line'])
    return tile + at(0, -10, cat, 1.15) + bed + at(0, 40, paws('pip', 31)), defs


def blocked_level():
    """For the prompt of a level that opens tomorrow, 240 x 240 units."""
    cat, defs = head('sky')
    disc = ellipse(0, 0, 112, 112, mix(ROOM['second'], WHITE, .55), stroke='#2F566D', stroke_width='6')
    disc += ellipse(0, 0, 98, 98, 'none', stroke=WHITE, stroke_width='4', stroke_dasharray='12 9')
    shackle = stroke('M-24,10 L-24,-14 A24,24 0 0 1 24,-14 L24,10', '#8A4B1F', 17) + stroke('M-24,10 L-24,-14 A24,24 0 0 1 24,-14 L24,10', '#E9CFA0', 9)
    lock = shackle + shape(rounded(-42, 4, 42, 66, 15), '#D9A05B', GOLD_LINE, 5) + paw_print(0, 36, 17, 0, '#8A4B1F')
    mitt = paw(CATS[NUMBER['sky']], 'mitt')
    return disc + at(0, -30, cat, 1.15) + at(0, 34, lock, .95) + at(-44, 62, mitt, 1.15, 20) + at(44, 62, mitt, 1.15, -20), defs


MESSAGES = dict(img_messagebox_wifi=offline, img_messagebox_warning=warning, img_messagebox_thumbs_up=thumbs_up, img_messagebox_cry=cry,
                img_messagebox_new_features=gift, img_messagebox_happy_king=king, img_cats_popup_hardMode=puzzle,
                img_cats_popup_settings=gear, img_messagebox_icon_survey=survey, img_messagebox_skip=skip, img_cats_app_icon=app_icon)


def nap():
    """A cat asleep on a cushion, 360 x 210 units."""
    cat, defs = draw_cat(NUMBER['marmalade'], 'asleep')
    cushion = shape(rounded(6, 160, 354, 204, 20), ROOM['frame'], ROOM['frame_line'], 5)
    cushion += stroke('M34,188 L326,188', ROOM['frame_hi'], 4, stroke_dasharray='10 10')
    snores = ''.join(at(x, y, stroke('M-8,-8 L8,-8 L-8,8 L8,8', ROOM['second'], 4.5), size, 10)
                     for x, y, size in ((296, 58, .7), (316, 40, .95), (340, 18, 1.2)))
    return cushion + at(30, 76, cat) + snores, defs


def stage():
    """The playfield in small, 560 x 536 units around 0,0: a bed of three by three cells over the tray."""
    room = rounded(-280, -268, 280, 268, 30)
    s = path(geom_path(room), ROOM['screen'])
    for x, y, turn in ((-228, -200, -18), (226, -120, 16), (-222, -20, 12), (230, 50, -14)):
        s += paw_print(x, y, 22, turn, ROOM['screen2'])
    s += path(geom_path(room.intersection(box(-280, 112, 280, 268))), ROOM['tray']) + path('M-280,109 H280 V115 H-280 Z', ROOM['trim'])
    bed = box(-150, -230, 150, 70)
    s += path(geom_path(bed), ROOM['seam'])
    s += ''.join(at(-150 + 100 * column, -230 + 100 * row, cell_puff()) for column in range(3) for row in range(3))
    middle = geom_path(bed.buffer(FRAME / 2))
    s += ''.join(path(middle, 'none', stroke=colour, stroke_width=FRAME - 2 * inset) for inset, colour in BOLSTER)
    return s + stroke(middle, ROOM['stitch'], STITCH_WIDTH, stroke_dasharray='12 13.06')


def hand():
    """A hand that points; the tip of its finger lies at 0,0."""
    edge = ('M-11,8 C-11,-8 11,-8 11,8 L11,38 C15,29 29,31 30,42 C35,35 47,38 48,48 C54,43 65,47 65,58 L65,80 '
               'C65,100 55,114 36,114 L22,114 C6,114 -2,106 -10,94 L-30,66 C-37,55 -24,46 -16,55 L-11,61 Z')
    return at(3, 6, path(edge, ROOM['ink'], opacity=.2)) + path(edge, WHITE, stroke=ROOM['ink'], stroke_width=5, stroke_linejoin='round') \
        + stroke('M11,38 L11,56 M30,42 L30,58 M48,48 L48,61', ROOM['ink'], 4)


def seat():
    """The coral cushion with its shadow, 260 x 80 units."""
    s = path(geom_path(rounded(2, 54, 258, 78, 11.9)), '#16394D', opacity=.16) + shape(rounded(4, 4, 256, 66, 30), ROOM['accent'], ROOM['frame_line'], 5)
    return s + path(geom_path(rounded(20, 12, 240, 46, 16.9)), mix(ROOM['accent'], WHITE, .25))


def write_start():
    """Dumpling asleep on his cushion, and the one eye that he opens when the game is ready."""
    k = NUMBER['dumpling']
    cat, defs = draw_cat(k, 'asleep')
    snore = ''.join(at(x, y, stroke('M-8,-8 L8,-8 L-8,8 L8,8', WHITE, 5), size, 12) for x, y, size in ((214, 6, .8), (238, -24, 1.2)))
    save('ui/start/asleep.svg', svg(320, 320, at(-30, 160, seat()) + cat + snore, defs, -60, -60))
    save('ui/start/awake.svg', svg(320, 320, *draw_cat(k, 'neutral'), -60, -60))


def write_menus():
    write_start()
    for nick in NUMBER:
        save('ui/peeping/%s.svg' % nick, svg(100, 100, *friendly_head(nick), -50, -50))
        save('ui/peeping/%s_paws.svg' % nick, svg(100, 32, paws(nick), '', -50, -16))
    for name, draw in MESSAGES.items():
        picture, defs = draw()
        glow = '' if draw is app_icon else ellipse(0, 2, 112, 80, mix(ROOM['paper'], ROOM['seam'], .33))
        save('MessageBox_Images/%s.svg' % name, svg(240, 170, glow + picture, defs, -120, -85))
    save('Images/blocked_level.svg', svg(240, 240, *blocked_level(), -120, -120))
    for name, colour in (('danger', '#D4506A'), ('quiet', '#F3DDB6'), ('gold', GOLD)):
        save('ui/pill_%s.svg' % name, svg(300, 100, *pill(colour, 'p')))
    save('ui/icon_arrow.svg', svg(100, 100, stroke('M-12,-28 L16,0 L-12,28', WHITE, 17), '', -50, -50))
    save('ui/dot.svg', svg(100, 100, ellipse(0, 0, 48, 48, WHITE), '', -50, -50))
    save('ui/rounded_row.svg', svg(120, 120, path(geom_path(rounded(0, 0, 120, 120, 48)), WHITE)))
    fade = linear_gradient('h', 0, 0, 0, 32, (0, WHITE, 0), (.3, WHITE, .5), (.55, WHITE, 1))
    save('ui/fade.svg', svg(100, 32, path('M0,0 H100 V32 H0 Z', 'url(#h)'), fade))
    save('ui/scroll_bar.svg', svg(20, 40, path(geom_path(rounded(0, 0, 20, 40, 9.9)), WHITE)))
    save('ui/seat.svg', svg(260, 80, seat()))
    save('ui/nap.svg', svg(360, 210, *nap()))
    save('ui/help/stage.svg', svg(560, 536, stage(), '', -280, -268))
    save('ui/help/landing.svg', svg(300, 200, path(geom_path(outline(PIECES[NUMBER['minty']][3])), WHITE)))
    save('ui/help/hand.svg', svg(120, 136, hand(), '', -42, -10))
