"""What the simulated ad network advertises, its close button, and the maker's house banner."""
from shapely.geometry import Point, Polygon

from drawing import blob, ellipse, geom_path, group, heart, path, save, soften, star, stroke, svg
from interface import WHITE, icon
from menus import at, head, paws, rounded, shape
from playfield import ROOM


def sparkles(*places):
    return ''.join(path(geom_path(star(x, y, r)), WHITE, opacity=.9) for x, y, r in places)


def flap(*corners):
    return shape(soften(Polygon(corners), 4, 0), '#F0C68B', '#7B452B')


# The things for sale: 200 x 200 units around 0,0, each (svg body, defs).
def cardboard_box():
    cat, defs = head('dumpling', 'happy', 'happy')
    lids = flap((-58, 8), (-92, -16), (-74, -38), (-46, -6)) + flap((58, 8), (92, -16), (74, -38), (46, -6))
    inside = shape(rounded(-56, -10, 56, 30, 5), '#9C6238', '#7B452B')
    front = shape(rounded(-64, 6, 64, 80, 8), '#E2AB6A', '#7B452B') + path(geom_path(heart(0, 50, 14)), '#B9783F')
    front += stroke('M-50,66 L-34,66 M-50,57 L-40,57', '#B9783F', 3.5) + stroke('M46,68 L46,54 M41,59 L46,53 L51,59', '#B9783F', 3.5)
    return sparkles((-70, -66, 8), (74, -70, 6)) + lids + inside + at(0, -30, cat, .9, -4) + front + at(0, 9, paws('dumpling'), .9), defs


def sunbeam_jar():
    cat, defs = head('marmalade', 'closed')
    rays = ''.join(group(stroke('M0,-30 L0,-37', '#F2A02E', 5), transform='rotate(%d)' % a) for a in range(0, 360, 45))
    sun = rays + shape(blob(0, 0, 22, 22), '#FFD04F', '#B5651D', 3) + stroke('M-12,-2 Q-8,2 -4,-2 M4,-2 Q8,2 12,-2 M-4,8 Q0,12 4,8', '#8A4B1F', 2.5)
    glass = shape(soften(rounded(-50, -44, 50, 70, 24).union(rounded(-36, -62, 36, -30, 4)), 0, 6), '#FFF6D6', '#2F566D')
    lid = shape(rounded(-42, -78, 42, -57, 7), ROOM['accent'], '#8E3236')
    lid += stroke('M-24,-72 L-24,-63 M-8,-72 L-8,-63 M8,-72 L8,-63 M24,-72 L24,-63', '#FFB49C', 3)
    jar = glass + at(0, 12, sun) + stroke('M-40,-6 L-40,-16 Q-40,-32 -28,-34', WHITE, 5) + lid
    return sparkles((-84, -50, 7), (66, -62, 9)) + at(-26, 6, jar, 1, -4) + at(52, 44, cat, .76, -12), defs


def endless_yarn():
    cat, defs = head('sky', 'open', 'happy')
    ball, line = blob(0, 0, 50, 50), '#8F2F52'
    turns = [Point(-62, -50).buffer(r).exterior.intersection(ball.buffer(-2)) for r in (52, 66, 80)]
    turns += [Point(88, -62).buffer(r).exterior.intersection(ball.buffer(-2).difference(Point(-62, -50).buffer(80))) for r in (84, 98, 112, 126, 140)]
    strands = ''.join(path(geom_path(turn.buffer(1.5)), '#D9577F') for turn in turns)
    thread = 'M-10,72 C-40,86 -62,50 -80,62 C-94,72 -82,88 -66,84'
    yarn = stroke(thread, line, 9) + stroke(thread, '#FF9FB4', 4) + at(14, 32, shape(ball, '#FF9FB4', line) + strands)
    return sparkles((-72, -40, 8), (84, -20, 6)) + at(10, -44, cat, .9, 6) + yarn + at(13, -9, paws('sky'), .9, 5), defs


def house_banner():
    """640 x 100 units. The screen writes its words into the middle."""
    heads = [head(nick, 'happy', 'happy') for nick in ('pip', 'lilac')]
    paper = shape(rounded(3, 3, 637, 97, 26), ROOM['paper'], ROOM['frame'], 6)
    cats = at(128, 55, heads[1][0], .62, 8) + at(62, 54, heads[0][0], .68, -6)
    button = shape(blob(580, 50, 35, 35), ROOM['second'], '#2F566D', 3) + at(580, 48, icon('games'), .6)
    return svg(640, 100, paper + cats + button, heads[0][1] + heads[1][1])


def write_ads():
    for name, (body, defs) in dict(box=cardboard_box(), sunbeam=sunbeam_jar(), yarn=endless_yarn()).items():
        save('ad_library/%s.svg' % name, svg(200, 200, ellipse(0, 0, 98, 98, WHITE, opacity='0.22') + body, defs, -100, -100))
    disc = ellipse(0, 0, 48, 48, WHITE)
    save('ad_library/close.svg', svg(100, 100, disc + stroke('M-16,-16 L16,16 M16,-16 L-16,16', '#27304A', 9), '', -50, -50))
    save('ad_library/privacy.svg', svg(100, 100, ellipse(0, 0, 48, 48, ROOM['second']) + stroke('M0,-4 L0,24', WHITE, 13) + ellipse(0, -24, 8, 8, WHITE), '',
                                       -50, -50))
    save('ui/house_banner.svg', house_banner())
