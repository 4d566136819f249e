"""The leagues: the tiers' emblems, the faces of the players, and the picture that explains it all."""
import math

from shapely.geometry import Polygon, box
from shapely.ops import unary_union

from drawing import blob, ellipse, linear_gradient, mix, path, paw_print, radial_gradient, save, soften, stroke, svg
from interface import round_button
from menus import GOLD, GOLD_LINE, NUMBER, at, head, paws, rounded, shape
from playfield import ROOM
from rewards import sparkle

WHITE = '#FFFFFF'
# From the lowest tier to the highest: cloth, its line, and where the cat sleeps.
TIERS = (('box', '#DDA768', '#6E4424'), ('basket', '#4FB9A4', '#1C5A55'), ('cushion', '#F7836F', '#8E3236'),
         ('sofa', '#A98BEA', '#4D3390'), ('throne', '#FFC93F', '#8A4B1F'))


def emblem(cloth, line, is_top):
    """A cat's head of padded cloth, 200 units around 0,0, with room for a picture."""
    s = ''
    for side in (-1, 1):
        ear = soften(Polygon([(side * 88, -14), (side * 82, -94), (side * 18, -70)]), 9, 0)
        s += shape(ear, 'url(#cloth)', line, 6) + shape(soften(ear.buffer(-13), 4, 0), mix(cloth, '#FFD9D0', .62), 'none', 0)
    round_head = soften(unary_union([blob(0, 6, 92, 84)]), 4, 0)
    s += shape(round_head, 'url(#cloth)', line, 6)
    s += ellipse(0, 6, 80, 72, 'none', stroke=mix(cloth, WHITE, .62), stroke_width='3.2', stroke_dasharray='9 7', stroke_linecap='round')
    s += ellipse(0, 6, 69, 62, '#FFF8EA', stroke=line, stroke_width='4.5') + ellipse(0, 8, 62, 55, 'url(#room)')
    s += stroke('M60,-44 C52,-55 40,-63 27,-67', WHITE, 5, opacity=.75)
    light = radial_gradient('room', 0, 0, 66, (0, '#FFF1C9' if is_top else '#FFF8EA'), (1, mix(cloth, '#FFF8EA', .62)))
    return s, linear_gradient('cloth', 0, -80, 0, 90, (0, mix(cloth, WHITE, .3)), (1, cloth)) + light


def laurel(leaf, line):
    """Two twigs that hold the emblem, 260 units wide around 0,0."""
    s = ''
    for side in (-1, 1):
        ends = [(side * 112 * math.sin(a), 6 - 104 * math.cos(a)) for a in (math.radians(d) for d in range(72, 174, 3))]
        s += stroke('M' + ' L'.join('%.1f,%.1f' % point for point in ends), line, 5)
        for index, degrees in enumerate(range(76, 166, 15)):
            a = math.radians(degrees)
            for out in (-1, 1):
                x, y = side * (112 + out * 12) * math.sin(a), 6 - (104 + out * 12) * math.cos(a)
                turn = side * (degrees - 180) - side * out * 28 + 180
                s += at(x, y, path('M0,-17 C9,-9 9,7 0,15 C-9,7 -9,-9 0,-17 Z', leaf, stroke=line, stroke_width=3.4), 1, turn)
    return s


# Where the cat of a tier sleeps: (drawing, defs) behind and around a cat of 100 units at 0,0.
def cardboard():
    cat, defs = head('pip')
    line = dict(line='#6E4424', width=4)
    s = ''.join(shape(Polygon([(side * 44, 6), (side * 62, -8), (side * 64, 10), (side * 46, 26)]), '#E9BE85', **line) for side in (-1, 1))
    s += at(0, -10, cat, .92) + shape(soften(box(-47, 12, 47, 56), 3, 0), '#DDA768', **line)
    return s + shape(box(-9, 14, 9, 54), '#F3D6A4', 'none', 0) + at(0, 14, paws('pip', 26)), defs


def basket():
    cat, defs = head('minty', 'happy', 'happy')
    front = soften(Polygon([(-54, 12), (54, 12), (43, 56), (-43, 56)]), 8, 0)
    weave = ''.join(stroke('M%g,%g h9' % (x, y), '#8A5A2C', 3.4) for row, y in enumerate((27, 37, 47)) for x in range(-40 + row % 2 * 9, 34, 18))
    s = at(0, -10, cat, .92) + shape(front, '#C98D4B', '#5E3717', 4) + weave
    return s + shape(rounded(-59, 8, 59, 22, 7), '#E3AE6C', '#5E3717', 4) + at(0, 12, paws('minty', 26)), defs


def cushion():
    cat, defs = head('peach', 'closed', 'asleep')
    corners = ''.join(shape(blob(side * 54, y, 7, 7), GOLD, '#8C2F55', 3) for side in (-1, 1) for y in (24, 56))
    soft_one = soften(Polygon([(-56, 20), (0, 26), (56, 20), (50, 40), (56, 60), (0, 56), (-56, 60), (-50, 40)]), 7, 7)
    return corners + shape(soft_one, '#6FC3F5', '#1D4C84', 4) + stroke('M-34,48 C-14,52 14,52 34,48', '#BFE6FF', 3) + at(0, -6, cat, .92, 6), defs


def sofa():
    cat, defs = head('lilac', 'happy', 'happy')
    line = dict(line='#7A3A1C', width=4)
    s = shape(rounded(-52, -42, 52, 50, 20), '#F5A04C', **line) + ''.join(ellipse(x, -28, 3, 3, '#B8642A') for x in (-26, 0, 26))
    s += at(0, -4, cat, .86) + shape(rounded(-44, 26, 44, 50, 9), '#FFC07A', **line)
    return s + ''.join(shape(rounded(x - 13, 6, x + 13, 54, 12), '#F5A04C', **line) for x in (-51, 51)), defs


def throne():
    cat, defs = head('marmalade', 'happy', 'happy')
    crown = soften(Polygon([(-32, 0), (-38, -34), (-17, -18), (0, -42), (17, -18), (38, -34), (32, 0)]), 3, 2)
    jewels = ''.join(ellipse(x, y, r, r, colour, stroke=GOLD_LINE, stroke_width='2.4')
                     for x, y, r, colour in ((0, -9, 5.5, '#F0506E'), (-19, -8, 4, '#6FC3F5'), (19, -8, 4, '#6FC3F5')))
    velvet = soften(Polygon([(-60, 34), (0, 40), (60, 34), (56, 48), (60, 64), (0, 60), (-60, 64), (-56, 48)]), 6, 6)
    s = shape(velvet, '#D4506A', '#6B1F2C', 4) + ''.join(shape(blob(side * 59, 49, 7, 7), GOLD, GOLD_LINE, 3) for side in (-1, 1))
    return s + at(0, 8, cat, .96) + at(0, -27, shape(crown, GOLD, GOLD_LINE, 4) + jewels, .92), defs


PLACES = dict(box=cardboard, basket=basket, cushion=cushion, sofa=sofa, throne=throne)


def points_badge(cloth, line):
    """Carries the points of a game, 150 x 100 units."""
    ears = ''.join(shape(soften(Polygon([(75 + side * 52, 40), (75 + side * 50, 4), (75 + side * 18, 22)]), 4, 0), cloth, line, 4) for side in (-1, 1))
    body = shape(rounded(6, 20, 144, 94, 32), 'url(#p)', line, 4.5)
    gradient = linear_gradient('p', 0, 20, 0, 94, (0, mix(cloth, WHITE, .16)), (1, mix(cloth, line, .14)))
    return ears + body + stroke('M36,31 L114,31', WHITE, 4.5, opacity=.6), gradient


# What somebody in the leagues may wear, around a head of 100 units at 0,0.
def bow(colour, line):
    return at(30, -32, shape(Polygon([(0, 0), (-17, -11), (-17, 11)]).buffer(2), colour, line, 3) +
              shape(Polygon([(0, 0), (17, -11), (17, 11)]).buffer(2), colour, line, 3)
              + ellipse(0, 0, 5, 5, mix(colour, WHITE, .35), stroke=line, stroke_width='3'), 1, 14)


def glasses(colour, line):
    rims = ''.join(ellipse(side * 20.5, 9, 15.5, 15, WHITE, fill_opacity='0.22', stroke=line, stroke_width='4') for side in (-1, 1))
    return rims.replace('fill_opacity', 'fill-opacity') + stroke('M-5,7 C-2,4 2,4 5,7', line, 4)


def party_hat(colour, line):
    hat = Polygon([(-19, -26), (19, -26), (0, -62)]).buffer(1.5)
    stripes = ''.join(stroke('M%g,%g L%g,%g' % (-w, y, w, y - 5), WHITE, 4, opacity=.85) for w, y in ((12, -33), (6, -46)))
    return at(0, 0, shape(hat, colour, line, 3.6) + stripes + ellipse(0, -62, 6, 6, GOLD, stroke=line, stroke_width='3'), 1, -7)


def flower(colour, line):
    petals = ''.join(ellipse(10 * math.sin(a), -10 * math.cos(a), 7.5, 7.5, colour, stroke=line,
                             stroke_width='2.6') for a in [i * 2 * math.pi / 5 for i in range(5)])
    return at(-30, -30, petals + ellipse(0, 0, 5.5, 5.5, GOLD, stroke=line, stroke_width='2.4'))


def headphones(colour, line):
    s = stroke('M-45,2 C-46,-46 46,-46 45,2', line, 11) + stroke('M-45,2 C-46,-46 46,-46 45,2', colour, 5)
    return s + ''.join(shape(rounded(side * 46 - 8, -6, side * 46 + 8, 24, 7), colour, line, 3.6) for side in (-1, 1))


def kerchief(colour, line):
    cloth = Polygon([(-35, 41), (35, 41), (0, 66)]).buffer(2)
    return shape(cloth, colour, line, 3.6) + ''.join(ellipse(x, y, 2.6, 2.6, WHITE) for x, y in ((-18, 46), (0, 46), (18, 46), (-8, 54), (8, 54)))


WORN = bow, glasses, party_hat, flower, headphones, kerchief
GROUNDS = '#BFE8DF', '#FFD9B8', '#DCCBFA', '#FFE8A3', '#C9E6FA', '#FFCFD6'
CLOTHS = ('#F0506E', '#8E2A46'), ('#3FA9E0', '#1D4C84'), ('#FFC845', '#8A4B1F'), ('#AC84EC', '#4D3390'), ('#3DB8A5', '#124A44'), ('#FF8A3C', '#7E3216')


def face(number, look):
    """One of five looks of a cat, on a disc of 200 units around 0,0. The first is for players, the others for bots."""
    nick = list(NUMBER)[number]
    ground = GROUNDS[(number + look * 2 + look // 3) % len(GROUNDS)]
    cat, defs = head(nick, *(('open', 'neutral'), ('open', 'neutral'), ('happy', 'happy'), ('open', 'happy'), ('happy', 'neutral'))[look])
    worn = '' if look == 0 else WORN[(number + look * 2) % len(WORN)](*CLOTHS[(number * 5 + look) % len(CLOTHS)])
    s = ellipse(0, 0, 97, 97, ground, stroke=mix(ground, ROOM['ink'], .32), stroke_width='6')
    return s + at(0, 3, cat + worn, 1.36), defs


def arrow(colour, line, turn):
    return at(0, 0, shape(soften(Polygon([(0, -34), (36, 8), (15, 8), (15, 34), (-15, 34), (-15, 8), (-36, 8)]), 5, 2), colour, line, 6), 1, turn)


def edit():
    """A pencil: the player may choose another face."""
    s = ellipse(0, 3, 46, 46, mix(ROOM['second'], ROOM['ink'], .42)) + ellipse(0, -1, 46, 46, WHITE) + ellipse(0, -1, 39, 39, ROOM['second'])
    return s + at(0, -1, shape(soften(Polygon([(-7, -24), (7, -24), (7, 12), (0, 26), (-7, 12)]), 1.5, 0), WHITE, 'none', 0)
                  + stroke('M-7,-14 L7,-14', ROOM['second'], 3), 1, 42)


def button():
    """A podium on a round button."""
    body, defs = round_button(ROOM['second'], 'b')
    steps = unary_union([rounded(x, y, x + 19, 22, 2.5) for x, y in ((-27.5, 2), (-9.5, -13), (8.5, 8))])
    return body + shape(steps, WHITE, 'none', 0) + at(0, -23, paw_print(0, 0, 9, 0, WHITE)), defs


def versus():
    """Two paws meet."""
    rays = Polygon([(r * math.sin(a), -r * math.cos(a)) for i in range(20) for r, a in [((92, 66)[i % 2], i * math.pi / 10)]])
    s = shape(soften(rays, 5, 0), GOLD, GOLD_LINE, 6)
    return s + at(-27, 14, paw_print(0, 0, 25, 38, ROOM['frame_line'])) + at(27, -10, paw_print(0, 0, 25, 218, ROOM['second']))


def how_to_play():
    """A staircase of three beds; whoever wins hops up. 560 x 400 units around 0,0."""
    s = ellipse(0, 20, 270, 178, 'url(#sun)')
    defs = radial_gradient('sun', 0, 20, 270, (0, '#FFF1C9'), (1, '#FFF1C9', 0))
    steps = ((-170, 108, '#DDA768', '#6E4424'), (0, 54, '#4FB9A4', '#1C5A55'), (170, 0, '#FFC93F', '#8A4B1F'))
    cats = (('pip', 'open', 'neutral'), ('patches', 'happy', 'happy'), ('marmalade', 'happy', 'happy'))
    for (x, y, cloth, line), (nick, eyes, mouth) in zip(steps, cats):
        s += shape(rounded(x - 84, y, x + 84, 186, 18), cloth, line, 6)
        s += stroke('M%g,%g h132' % (x - 66, y + 17), mix(cloth, WHITE, .6), 4, stroke_dasharray='10 8')
        s += paw_print(x, y + 66, 34, 0, mix(cloth, WHITE, .42)) if y < 100 else ''
        cat, more = head(nick, eyes, mouth)
        lift = 68 if nick == 'patches' else 36
        s += at(x, y - lift, cat, 1.12) + (at(x, y - 2, paws(nick), 1.1) if nick != 'patches' else '')
        defs += more
    crown = soften(Polygon([(-32, 0), (-38, -34), (-17, -18), (0, -42), (17, -18), (38, -34), (32, 0)]), 3, 2)
    s += at(170, -72, shape(crown, GOLD, GOLD_LINE, 4.5), .95)
    s += stroke('M-148,24 C-142,-64 -104,-118 -44,-116', ROOM['accent'], 11, stroke_dasharray='2 22')
    s += ''.join(at(x, y, sparkle(), size) for x, y, size in ((-6, -150, .5), (70, -84, .5), (246, -110, .62), (96, -150, .38), (-236, -10, .42)))
    return s, defs


def write_leagues():
    def centred(name, size, body, defs='', height=0):
        save('ui/leagues/%s.svg' % name, svg(size, height or size, body, defs, -size / 2, -(height or size) / 2))

    for index, (name, cloth, line) in enumerate(TIERS):
        centred('tier_%s' % name, 200, *emblem(cloth, line, index == 4))
        picture, defs = PLACES[name]()
        centred('tier_%s_cat' % name, 200, at(0, 8, picture, .98), defs)
        save('ui/leagues/points_%s.svg' % name, svg(150, 100, *points_badge(cloth, line)))
    centred('laurel_silver', 280, laurel('#F4F8F6', '#5F7F8C'))
    centred('laurel_gold', 280, laurel(GOLD, GOLD_LINE))
    for number, nick in enumerate(NUMBER):
        for look in range(5):
            centred('face_%s_%d' % (nick, look + 1), 200, *face(number, look))
    centred('up', 100, arrow('#3DB58F', '#1B6B55', 0))
    centred('down', 100, arrow(ROOM['frame'], ROOM['frame_line'], 180))
    centred('versus', 200, versus())
    centred('edit', 100, edit())
    centred('button', 100, *button())
    centred('how_to_play', 560, *how_to_play(), 400)
    save('ui/leagues/row.svg', svg(120, 120, '<rect x="1" y="6" width="118" height="113" rx="36" fill="#C98F5E"/>'
                                   '<rect x="1" y="1" width="118" height="111" rx="36" fill="#EBCFA3"/><rect x="4" y="4" width="112" height="105" rx="33" fill="#FFF8EA"/>'))
    save('ui/leagues/row_player.svg', svg(120, 120, '<rect x="1" y="6" width="118" height="113" rx="36" fill="#8E3236"/>'
                                          '<rect x="1" y="1" width="118" height="111" rx="36" fill="#F7836F"/><rect x="6" y="6" width="108" height="101" rx="31" fill="#FFEBC2"/>'))


if __name__ == '__main__':
    write_leagues()
