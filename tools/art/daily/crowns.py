"""The crowns of solved days, the cats who wear them, and the places that wait for a crown or a trophy."""
from drawing import blob, ellipse, geom_path, mix, path, save, soften, svg
from menus import at, head, paws
from painting import both, cord, disc, dots, joined, poly, put, rect
from playfield import ROOM

from . import motifs
from .figurines import BODY, EAR, FACE, thing
from .pens import CREAM, ICE, RED, Caster

GOLD, PALE_GOLD, DARK_GOLD, GOLD_LINE, VELVET = '#FFC233', '#FFE070', '#E58A24', '#7A3F1A', '#5B2E91'
SAND, DARK_SAND = '#F3E1BD', '#D9B37C'
PLAIN = soften(both(poly((-1, 32), (32, 32), (42, -22), (18, -3), (0, -30), (-1, -30))), 4, 2.5)
DAYS = 'AssetBundles/Android/daily/days.vessa3d/'


def plain_crown(pen):
    """Low, all gold, three bare points."""
    pen.solid(PLAIN, GOLD)
    pen.solid(cord('M-30,31 C-12,35 12,35 30,31', 12), PALE_GOLD, gleam=False)
    pen.flat(put(motifs.paw_area(), 0, 9, 0, .56), DARK_GOLD)


def jeweled_crown(pen):
    """Told from the plain one without colour: taller, round, dark above the gold, and set with stones."""
    pen.solid(both(blob(13, -9, 25, 25)), VELVET)
    pen.solid(soften(both(poly((-1, 34), (34, 34), (43, -10), (21, 6), (0, -26), (-1, -26))), 2, 2), GOLD)
    pen.solid(cord('M-33,35 C-12,39 12,39 33,35', 14), CREAM, gleam=False)
    pen.flat(dots(((-24, 36.5), (-8, 38), (8, 38), (24, 36.5)), 3), VELVET)
    for x, y, r, colour in ((-40, -12, 7.5, RED), (40, -12, 7.5, RED), (0, -37, 9, ICE)):
        pen.solid(disc(x, y, r), colour, outline=4)
    pen.solid(poly((0, -3), (12, 11), (0, 25), (-12, 11), r=1), '#1F6FD0', (poly((0, -4), (13, 11), (0, 11)), '#8FD6FA'), outline=3.6, gleam=False)


def crown(draw, perfect=False):
    """100 units around 0,0: (svg body, defs). A perfect win's has a star pinned on."""
    pen = Caster(outline=5, ink=GOLD_LINE)
    draw(pen)
    if perfect:
        thing(pen, motifs.star, 29, 27, .95, 12, colour=CREAM)
    return pen.drawing.replace('#g', '#' + draw.__name__), pen.defs.replace('id="g', 'id="' + draw.__name__)


def missing(shape, width, dashes):
    """Where something will be: its outline in stitches."""
    return path(geom_path(shape), SAND, stroke=DARK_SAND, stroke_width=width, stroke_dasharray=dashes, stroke_linecap='round', stroke_linejoin='round')


def no_trophy():
    """400 units, like a trophy."""
    cat = joined(put(BODY, 0, 0), put(joined(FACE, both(EAR)), 0, -142, -6, 1.3), cord('M40,-16 C80,-12 100,-34 90,-68', 22))
    s = at(200, 318, missing(soften(cat, 0, 4), 6, '13 12') + path(geom_path(put(motifs.paw_area(), 0, -134, -6, 1.25)), DARK_SAND))
    for x0, y0, x1, y1 in ((106, 336, 294, 384), (88, 324, 312, 342), (82, 378, 318, 396)):
        s += path(geom_path(rect(x0, y0, x1, y1, 8)), DARK_SAND if y1 - y0 < 20 else mix(SAND, DARK_SAND, .5))
    return s


def empty_plate():
    """The same at large, on a round of stitched cloth."""
    cloth = ellipse(200, 212, 176, 176, DARK_SAND) + ellipse(200, 206, 176, 176, ROOM['paper'])
    return cloth + ellipse(200, 206, 163, 163, 'none', stroke=SAND, stroke_width='4', stroke_dasharray='11 9.5', stroke_linecap='round') + no_trophy()


def tile(lip, rim, width, fill):
    """Of the trophy room, 120 units; it stretches."""
    return path(geom_path(rect(1, 7, 119, 119, 24)), lip) + path(geom_path(rect(1, 1, 119, 114, 24)), rim) \
        + path(geom_path(rect(1 + width, 1 + width, 119 - width, 114 - width, 24 - width)), fill)


def sparkles(*places):
    pen = Caster(ink=GOLD_LINE)
    for x, y, scale in places:
        pen.solid(put(motifs.sparkle_area(0, 0, 18).buffer(1.5), x, y, 0, scale), CREAM, outline=2.2, gleam=False)
    return pen.drawing.replace('#g', '#sparkle'), pen.defs.replace('id="g', 'id="sparkle')


def crowned(nick, draw):
    """A happy cat under a crown, 150 units around 0,0."""
    (cat, cat_defs), (hat, hat_defs) = head(nick, 'happy', 'happy' if draw is jeweled_crown else 'neutral'), crown(draw)
    return at(0, 22, cat, 1.05) + at(2, -35, hat, .74, 4), cat_defs + hat_defs


def together(*pictures):
    return ''.join(body for body, _ in pictures), ''.join(defs for _, defs in pictures)


def day_states():
    waiting, waiting_defs = head('patches')
    yield 'unsolved', (at(0, 22, waiting, 1.05) + at(2, -42, missing(PLAIN, 5, '8 9'), .66, 4), waiting_defs)
    yield 'solved', crowned('patches', plain_crown)
    yield 'solved_jeweled', together(crowned('patches', jeweled_crown), sparkles((-56, -48, .7), (58, -54, .55), (65, -22, .38)))


def calendar_leaf():
    """A sheet of a calendar with a crown on its day, 120 units around 0,0."""
    pen = Caster(ink=ROOM['frame_line'])
    pen.solid(rect(-52, -48, 52, 54, 14), CREAM, (rect(-60, -60, 60, -22), ROOM['frame']), gleam=False)
    for x in (-26, 26):
        pen.solid(cord([(x, -56), (x, -40)], 10), CREAM, outline=3.4, gleam=False)
    hat, hat_defs = crown(jeweled_crown)
    return pen.drawing + at(0, 16, hat, .64), pen.defs + hat_defs


def messages():
    """240 x 170 units around 0,0."""
    leaf, leaf_defs = calendar_leaf()
    glints = sparkles((-92, -34, .7), (94, -44, .55), (98, 20, .4))
    yield 'img_messagebox_daily_challenges', together((at(0, 2, leaf, 1.25, -5), leaf_defs), glints)
    cat, cat_defs = head('pip', 'happy', 'happy')
    peeping = at(-56, -4, cat, 1.02, -12) + at(46, 10, leaf, 1.04, 6) + at(-12, 40, paws('pip', 0), 1, -70)
    yield 'img_messagebox_daily_challenges_paws', together((peeping, cat_defs + leaf_defs), sparkles((-14, -68, .5), (104, -62, .55), (-84, 62, .45)))


def write_crowns():
    for name, draw in (('crown', plain_crown), ('crown_jeweled', jeweled_crown)):
        save('ui/daily/%s.svg' % name, svg(100, 100, *crown(draw), -50, -50))
        save('ui/daily/%s_perfect.svg' % name, svg(100, 100, *crown(draw, perfect=True), -50, -50))
    save('ui/daily/crown_empty.svg', svg(100, 100, missing(PLAIN, 5, '8 9'), '', -50, -50))
    save('ui/daily/no_trophy.svg', svg(400, 400, no_trophy()))
    save('ui/daily/no_trophy_plate.svg', svg(400, 400, empty_plate()))
    save('ui/daily/tile.svg', svg(120, 120, tile('#DDB983', ROOM['seam'], 2.5, '#FFFDF6')))
    save('ui/daily/tile_selected.svg', svg(120, 120, tile(ROOM['frame_lo'], ROOM['frame'], 5.5, '#FFF0C8')))
    save('ui/daily/tile_missing.svg', svg(220, 270, path(geom_path(rect(6, 6, 214, 262, 30)), '#FBF0DA', stroke=ROOM['seam'], stroke_width=4,
                                                         stroke_dasharray='12 12', stroke_linecap='round')
                                          + path(geom_path(put(motifs.paw_area(), 110, 134, -12, 1.5)), SAND)))
    for name, picture in day_states():
        save(DAYS + '%s.svg' % name, svg(150, 150, *picture, -75, -75))
    for name, (picture, defs) in messages():
        save('MessageBox_Images/%s.svg' % name, svg(240, 170, ellipse(0, 2, 112, 80, mix(ROOM['paper'], ROOM['seam'], .4)) + picture, defs, -120, -85))
    save('notifications/icon_calendar_notification_large.svg', svg(128, 128, *calendar_leaf(), -64, -66))
    # A status bar shows only the shape of its icons.
    save('notifications/ic_stat_onesignal_default.svg', svg(48, 48, path(geom_path(motifs.paw_area()), '#FFFFFF'), '', -24, -25))
