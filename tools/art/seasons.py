"""The map of the weekly events in examples/seasons: levels, road signs, scenery and badges. 100 units are one of the map's.

White parts take their colours from the theme of the season.
"""
import re

from shapely import affinity
from shapely.geometry import LineString
from shapely.ops import substring

from daily import motifs as m
from daily.months import MONTHS, wallpaper
from daily.pens import CREAM, ORANGE, ROSE, SKY, YELLOW, Caster
from drawing import blob, ellipse, geom_path, hex_colour, linear_gradient, mix, path, paw_print, radial_gradient, rgb, save, soften, star, stroke, svg
from menus import at, friendly_head
from painting import both, cord, disc, joined, poly, put, rect
from progress import on_circle

FOLDER = '../examples/seasons/assets/map/'
BUNDLES = '../examples/seasons/assets/AssetBundles/Android/events/%s.vessa3d/'
WHITE, INK = '#FFFFFF', '#3B2238'
LINE = '#6B4A52'
# The months of the cat on the badge and of the pattern on the wall, and who walks the map.
SEASONS = dict(spring=(4, 2, 'minty', ROSE), summer=(6, 6, 'pip', SKY), autumn=(9, 10, 'patches', ORANGE), winter=(0, 0, 'sky', '#BFE3FA'))


def centred(name, size, body, defs=''):
    save(FOLDER + name + '.svg', svg(size, size, body, defs, -size / 2, -size / 2))


def ring(r, width, more=''):
    return '<circle cx="0" cy="0" r="%g" fill="none" stroke="%s" stroke-width="%g"%s/>' % (r, WHITE, width, more)


def write_nodes():
    light = linear_gradient('l', 0, -50, 0, 50, (0, '#FFFFFF'), (1, '#DCDCE2'))
    centred('node_shadow', 140, ellipse(0, 7, 57, 57, WHITE))
    centred('node_outline', 140, ellipse(0, 0, 57, 57, WHITE))
    centred('node_base', 140, ellipse(0, 0, 49, 49, 'url(#l)') + ring(41, 2.6, ' stroke-dasharray="7 6.4" stroke-linecap="round" opacity="0.55"'), light)
    centred('node_ring', 170, ring(70, 9))
    centred('node_center', 140, ellipse(0, 0, 36, 36, '#FFF8EA') + ellipse(0, 0, 36, 36, 'none', stroke='#E9CFA0', stroke_width='2.5'))
    save(FOLDER + 'lock_body.svg', svg(60, 50, path(geom_path(rect(-23, -18, 23, 18, 9)), WHITE), '', -30, -25))
    save(FOLDER + 'lock_hole.svg', svg(20, 30, ellipse(0, -4, 5, 5, WHITE) + stroke('M0,-2 L0,7', WHITE, 4.6), '', -10, -15))
    save(FOLDER + 'lock_shackle.svg', svg(50, 50, stroke('M-12,22 L-12,-4 C-12,-20 12,-20 12,-4 L12,22', WHITE, 8), '', -25, -25))
    tick = ellipse(0, 1.5, 20, 20, '#1F7D60') + ellipse(0, 0, 19, 19, WHITE) + ellipse(0, 0, 15.5, 15.5, '#3DB58F') + stroke('M-7,0 L-2,5.5 L8,-6', WHITE, 4.6)
    centred('done', 44, tick)
    centred('spark', 40, path(geom_path(star(0, 1, 15)), WHITE))
    centred('glow', 200, ellipse(0, 0, 100, 100, 'url(#g)'), radial_gradient('g', 0, 0, 100, (.5, WHITE, .8), (1, WHITE, 0)))


def stitches(g, width, dash, gap):
    """Around an area, each as a shape of its own: small rasterisers draw long dashed lines badly."""
    way = g.exterior
    count = round(way.length / (dash + gap))
    step = way.length / count
    return joined(*[substring(way, i * step, i * step + dash).buffer(width / 2) for i in range(count)])


def frill(r, count, size):
    return joined(*[disc(*on_circle(r, 360 / count * i), size) for i in range(count)], disc(0, 0, r))


def write_badge_nodes():
    """What all badges have in common: a frill around them, its shadow, the light behind an earned one, the silhouette of one to come."""
    for name, count in (('first', 12), ('second', 16), ('third', 22)):
        cloth = frill(62, count, 13 if count < 20 else 10)
        centred('badge_border_' + name, 180, path(geom_path(cloth.difference(disc(0, 0, 55))), WHITE))
        centred('badge_shadow_' + name, 180, path(geom_path(affinity.translate(cloth, 0, 8)), INK, opacity=.35))
    rays = m.around(poly((0, 0), (-11, -88), (11, -88)), 12)
    centred('badge_rays', 190, path(geom_path(rays), 'url(#r)'), radial_gradient('r', 0, 0, 94, (.55, '#FFE9A8', .95), (1, '#FFE9A8', 0)))
    centred('badge_locked', 140, ellipse(0, 0, 57, 57, '#FFF1D6') + ring(48, 2.4, ' stroke-dasharray="7 6" stroke-linecap="round"')
            + paw_print(0, 2, 32, 0, '#E9CFA0'))


def grey(drawing):
    """So that a badge can be bronze or silver."""
    def tone(found):
        red, green, blue = rgb(found.group(0))
        return hex_colour((min(1, .3 * red + .59 * green + .11 * blue + .06),) * 3)
    return re.sub('#[0-9A-Fa-f]{6}', tone, drawing)


def badge(season):
    """A cat of the season on a round patch, 300 units."""
    month = MONTHS[SEASONS[season][0]]
    pen = Caster(outline=4, ink=mix(month.backdrop, INK, .6))
    with pen.at(0, 102, 0, .8):
        month.figurine(pen)
    wall = mix(month.wall, WHITE, .25)
    plate = ellipse(0, 6, 142, 142, mix(month.backdrop, INK, .45)) + ellipse(0, 0, 142, 142, month.backdrop) + ellipse(0, 0, 128, 128, 'url(#plate)')
    rays = disc(0, 0, 128).intersection(m.around(poly((0, 0), (-20, -150), (20, -150)), 12))
    plate += path(geom_path(rays), WHITE, opacity=.25)
    plate += ellipse(0, 0, 135, 135, 'none', stroke=WHITE, stroke_width='3', stroke_dasharray='10 8.6', stroke_linecap='round', opacity='0.8')
    floor = disc(0, 0, 128).intersection(rect(-150, 92, 150, 150))
    plate += path(geom_path(floor), mix(month.wall, INK, .18))
    return svg(300, 300, plate + gold(pen.drawing), gold(pen.defs) + radial_gradient('plate', 0, -20, 150, (0, mix(wall, WHITE, .5)), (1, wall)), -150, -150)


def gold(drawing):
    """What is cast in greys gets the colour of a ginger cat."""
    steps = (.1, '#5A2B33'), (.42, '#B85A2E'), (.56, '#EE9440'), (.72, '#FFB75A'), (.89, '#FFF0D0'), (1, '#FFFFFF')

    def tone(found):
        parts = rgb(found.group(0))
        if len(set(parts)) > 1:
            return found.group(0)
        below = max((s for s in steps if s[0] <= parts[0]), default=steps[0])
        above = min((s for s in steps if s[0] > parts[0]), default=steps[-1])
        share = (parts[0] - below[0]) / (above[0] - below[0]) if above[0] > below[0] else 0
        return mix(below[1], above[1], share)
    return re.sub('#[0-9A-Fa-f]{6}', tone, drawing)


def marker(nick, colour):
    """A cat's head on a pin whose tip is at 0,0."""
    head, defs = friendly_head(nick)
    pin = joined(disc(0, -104, 62), put(poly((-34, 0), (34, 0), (0, 52), r=3), 0, -54))
    pin = soften(pin, 2, 12)
    s = ellipse(0, 0, 24, 8, INK, opacity='0.25') + path(geom_path(affinity.translate(pin, 0, 5)), mix(colour, INK, .5)) + path(geom_path(pin), '#F7836F')
    s += path(geom_path(pin.buffer(-6)), '#FFF8EA')
    return svg(150, 180, s + at(0, -102, head, .96), defs, -75, -170)


def picture(month):
    """What a decoration level reveals: a photo with a cat of that month."""
    pen = Caster(outline=4)
    with pen.at(0, 92, 0, .62):
        MONTHS[month].figurine(pen)
    wall = mix(MONTHS[month].wall, WHITE, .35)
    photo = rect(-92, -92, 92, 92, 12)
    s = path(geom_path(photo), wall) + path(geom_path(photo.intersection(blob(0, 96, 110, 26))), mix(wall, INK, .15))
    return svg(200, 200, s + gold(pen.drawing), gold(pen.defs), -100, -100)


def write_cards():
    centred('card', 260, path(geom_path(rect(-112, -112, 112, 122, 16)), INK, opacity=.2) + path(geom_path(rect(-112, -116, 112, 116, 16)), WHITE))
    centred('card_back', 260, path(geom_path(rect(-108, -108, 108, 108, 16)), WHITE))
    centred('card_stitches', 260, path(geom_path(stitches(rect(-97, -97, 97, 97, 14), 6, 18, 14)), WHITE)
            + paw_print(0, 4, 46, 0, WHITE))
    pen = Caster(outline=3)
    with pen.at(0, 1, 0, 1.25):
        m.present(pen)
    centred('present', 60, pen.drawing, pen.defs)
    centred('present_white', 60, path(geom_path(joined(rect(-19, -12, 19, 22, 4), both(blob(8, -17, 8, 5.5, -28)))), WHITE))


def write_blocker():
    """A gate of ribbons, which falls apart, and the plate that tells when it opens."""
    def plank(colour):
        pen = Caster(outline=5, ink=mix(colour, INK, .6))
        pen.solid(soften(rect(-92, -19, 92, 19), 9, 0), colour, (joined(*[rect(x, -30, x + 22, 30) for x in (-78, -34, 10, 54)]), '#FFF4D8'))
        pen.line('M-82,-11 L82,-11 M-82,11 L82,11', mix(colour, WHITE, .5), 2.4, stroke_dasharray='9 8')
        return svg(200, 60, pen.drawing, pen.defs, -100, -30)
    save(FOLDER + 'blocker_plank.svg', plank('#F0506E'))
    post = Caster(outline=5, ink='#5A2B33')
    post.solid(rect(-11, -46, 11, 52, 7), '#C98B5A')
    post.solid(disc(0, -52, 15), YELLOW)
    save(FOLDER + 'blocker_post.svg', svg(50, 130, post.drawing, post.defs, -25, -72))
    padlock = Caster(outline=5, ink='#7A3F1A')
    padlock.solid(cord('M-17,-4 L-17,-20 C-17,-42 17,-42 17,-20 L17,-4', 11), '#E9D3B0', gleam=False)
    padlock.solid(soften(joined(rect(-31, -8, 31, 40, 12), both(poly((30, 6), (30, -19), (8, -6)))), 4, 2), YELLOW)
    padlock.flat(put(m.paw_area(), 0, 16, 0, .85), '#A8641F')
    save(FOLDER + 'blocker_lock.svg', svg(90, 100, padlock.drawing, padlock.defs, -45, -52))
    plate = ''.join(path(geom_path(rect(*place)), colour) for place, colour in (
        ((-78, -22, 78, 27, 23), '#8E3236'), ((-78, -26, 78, 23, 23), '#F7836F'), ((-72, -20, 72, 17, 18), '#FFF8EA')))
    save(FOLDER + 'blocker_plate.svg', svg(170, 60, plate, '', -85, -30))


def tree(pen):
    pen.solid(soften(poly((-9, 0), (9, 0), (6, -60), (-6, -60)), 2, 0), '#B07A52')
    pen.solid(soften(joined(disc(-26, -72, 30), disc(26, -72, 30), disc(0, -102, 36)), 0, 8), '#7CC98A')
    pen.line('M-34,-70 C-28,-58 -14,-56 -6,-62 M8,-98 C14,-88 26,-88 32,-96', '#A8E0AE', 3.4)


def tall_fir(pen):
    pen.solid(rect(-7, -20, 7, 0, 2), '#B07A52')
    for y, w in ((-14, 46), (-50, 38), (-84, 28)):
        pen.solid(soften(poly((-w, y), (w, y), (0, y - 62), r=5), 3, 2), '#4FA88C')


def yarn(pen):
    pen.solid(disc(0, -34, 34), '#F08FA8')
    pen.line('M-30,-48 C-14,-30 12,-26 32,-40 M-33,-34 C-16,-14 12,-8 30,-22 M-20,-62 C-4,-44 18,-42 30,-52', '#FFD0DB', 3.6)
    pen.line('M24,-6 C44,2 58,-8 70,-2 C78,2 76,10 68,8', '#F08FA8', 5)


def cushion(pen):
    pen.solid(soften(joined(rect(-46, -46, 46, 0, 16), *[disc(x, y, 9) for x in (-42, 42) for y in (-42, -4)]), 0, 4), '#8FB8E8')
    pen.solid(disc(0, -23, 6), CREAM, outline=3, gleam=False)
    pen.line('M-14,-30 C-22,-34 -28,-36 -34,-38 M14,-30 C22,-34 28,-36 34,-38 M-14,-15 C-22,-11 -28,-9 -34,-8 M14,-15 C22,-11 28,-9 34,-8', '#C6DDF6', 3)


def cat_tent(pen):
    pen.solid(soften(joined(poly((-62, 0), (62, 0), (40, -84), (-40, -84)), both(poly((40, -80), (46, -122), (12, -86)))), 8, 4), '#F7B267')
    pen.solid(soften(blob(0, 0, 25, 44).intersection(rect(-40, -60, 40, 0)), 2, 0), '#8A4B1F', gleam=False)
    pen.line('M-40,-62 L40,-62', '#FFE0B5', 3.4, stroke_dasharray='9 8')


def signpost(pen):
    pen.solid(rect(-5, -70, 5, 0, 2), '#B07A52')
    pen.solid(poly((-34, -74), (26, -74), (42, -58), (26, -42), (-34, -42), r=4), '#F3D39B')
    pen.flat(put(m.paw_area(), -2, -58, 0, .55), '#B07A52')


def lantern(pen):
    pen.solid(cord('M0,0 L0,-84', 8), '#8A6A78', gleam=False)
    pen.solid(cord('M0,-84 C0,-100 26,-100 28,-86', 6), '#8A6A78', gleam=False)
    pen.solid(soften(joined(rect(14, -82, 42, -46, 10)), 2, 0), YELLOW)


def small(motif, size=1.15, **more):
    def draw(pen):
        with pen.at(0, -20 * size, 0, size):
            motif(pen, **more)
    return draw


SCENERY = dict(tree=(tree, 150), fir=(tall_fir, 170), yarn=(yarn, 170), cushion=(cushion, 120), tent=(cat_tent, 150), sign=(signpost, 100),
               lantern=(lantern, 120), toadstool=(small(m.toadstool), 60), blossom=(small(m.blossom, .9), 60), clover=(small(m.clover, .8), 60),
               heart=(small(m.heart, .7), 60), star=(small(m.star, .9), 60), pumpkin=(small(m.pumpkin, 1.3), 70), cup=(small(m.cup, 1.2), 70))


def write_scenery():
    for name, (draw, size) in SCENERY.items():
        pen = Caster(outline=3.6, ink=LINE)
        pen.drawing += ellipse(0, 0, size * .32, size * .07, INK, opacity='0.16')
        draw(pen)
        save(FOLDER + 'scenery/%s.svg' % name, svg(size, size, pen.drawing, pen.defs, -size / 2, 12 - size))
    save(FOLDER + 'scenery/sprites.json', '{\n    "*": { "pixelsPerUnit": 100 },\n%s\n}\n' % ',\n'.join(
        '    "%s.svg": { "pivot": [0.5, %.3f] }' % (name, 12 / size) for name, (_, size) in sorted(SCENERY.items())))
    # A terrace of the hill: a broad quilt with a seam, white and nearly clear.
    crest = [(x, 34 * (1 if i % 2 else -1)) for i, x in enumerate(range(-1200, 1201, 240))]
    top = LineString(wave_points(crest))
    quilt = top.buffer(1).union(poly((-1200, 420), (1200, 420), *reversed(list(top.coords))))
    seam = 'M' + 'L'.join('%.1f %.1f' % (x, y + 22) for x, y in top.coords)
    save(FOLDER + 'terrace.svg', svg(2400, 460, path(geom_path(quilt), 'url(#t)') + stroke(seam, WHITE, 5, stroke_dasharray='17 15', opacity=.7),
                                     linear_gradient('t', 0, -40, 0, 400, (0, WHITE, .34), (1, WHITE, 0)), -1200, -50))


def wave_points(corners):
    points = []
    for (x0, y0), (x1, y1) in zip(corners, corners[1:]):
        for step in range(12):
            share = step / 12
            points.append((x0 + (x1 - x0) * share, y0 + (y1 - y0) * share * share * (3 - 2 * share)))
    return points + [corners[-1]]


def write_screen_parts():
    """For the framework's screen around the map: a seam that repeats, and the sign for a video."""
    save('ui/events/stitch.svg', svg(64, 12, stroke('M14,6 L50,6', WHITE, 9, opacity=.6)))
    film = Caster(outline=4, ink='#7A3F1A')
    film.solid(rect(-24, -19, 24, 19, 8), YELLOW)
    film.solid(poly((-8, -10), (11, 0), (-8, 10), r=2), WHITE, outline=3, gleam=False)
    save('ui/events/video.svg', svg(60, 50, film.drawing, film.defs, -30, -25))


def write_seasons():
    write_screen_parts()
    save(FOLDER + 'sprites.json', '{\n    "*": { "pixelsPerUnit": 100 }\n}\n')
    write_nodes()
    write_badge_nodes()
    write_cards()
    write_blocker()
    write_scenery()
    for season, (month, wall, nick, colour) in SEASONS.items():
        bundle, drawn = BUNDLES % season, badge(season)
        save(bundle + 'wall.svg', wallpaper(MONTHS[wall]))
        save(bundle + 'badge.svg', drawn)
        save(bundle + 'badge_grey.svg', grey(drawn))
        save(bundle + 'marker.svg', marker(nick, colour))
        save(bundle + 'sprites.json', '{\n    "marker.svg": { "pivot": [0.5, 0.056], "pixelsPerUnit": 165 },\n    "wall.svg": { "pixelsPerUnit": 75 }\n}\n')
        for index in range(3):
            save(bundle + 'picture_%d.svg' % (index + 1), picture((month - 1 + index) % 12))


if __name__ == '__main__':
    write_seasons()
