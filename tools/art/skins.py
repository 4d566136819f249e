"""Every skin with its model and pictures, and the lists from which the game learns of cats and skins."""
import json
import os

from shapely import affinity
from shapely.ops import unary_union

from blocks import block_parts, emblem_at
from cats import CATS, EAR_FILL, FACE, PLUME, body_area, draw_cat, draw_parts, head_place, parts
from drawing import ASSETS, area, ellipse, geom_path, group, path, save, stroke, svg
from materials import MATERIALS
from models import save_model, save_template
from pieces import BASE, LINE, PIECES, U, outline
from playfield import ROOM
from wardrobe import dresses_of

MOODS = ['animations/Cat_%s.json' % mood for mood in ('Neutral', 'Idle', 'Happy', 'Angry', 'Moving', 'Placed', 'Cheer', 'Content')]


def save_cat(skin, k, c):
    """The head turns about the neck, and the features a little further than the head: so a flat face looks around."""
    x, y, size = head_place(c)
    groups = [dict(name='face', pivot=(x, y + 30 * size), upright=c['head'], size=size), dict(name='look', group='face', pivot=(x, y))]
    drawn = parts(k, c)
    save_model(bundle(skin, 'skin_model'), drawn, groups, pace=c['pace'], animations=MOODS)
    save_template(bundle(skin, 'skin_model'), PIECES[k][3], '<NimbrelSpineSkinInterface/>', '            <VYKSpineSkeletonAnimationController/>\n')
    save_picture(skin, 'skin_preview', k, *draw_parts(drawn))


def save_block(skin, k, material):
    drawn = block_parts(k, material)
    save_model(bundle(skin, 'skin_model'), drawn, [])
    save_template(bundle(skin, 'skin_model'), PIECES[k][3], '<AnimationPlayer/>\n    <NimbrelBlockSkinInterface/>', '')
    save_picture(skin, 'skin_preview', k, *draw_parts(drawn))


def save_picture(skin, name, k, body, defs=''):
    save('%s/%s.svg' % (bundle(skin, name), name), svg(*size_of(k), body, defs))


def size_of(k):
    return len(PIECES[k][3][0]) * U, len(PIECES[k][3]) * U


def locked(k, family):
    """Picture of a skin that is still locked: the shape of the cat or block, and a question mark."""
    x, y = emblem_at(k)
    if family == 'block':
        g = outline(PIECES[k][3])
        s = path(geom_path(g), ROOM['tray2'], stroke=ROOM['trim'], stroke_width=LINE)
        s += path(geom_path(g.buffer(-11.5, 12)), 'none', stroke=ROOM['trim'], stroke_width=3, stroke_linecap='round', stroke_dasharray='8 8.5')
    else:
        x, y = CATS[k]['head']
        size = CATS[k].get('size', 1)
        left = area(EAR_FILL)
        head = unary_union([area(FACE), left, affinity.scale(left, -1, 1, origin=(0, 0))])
        head = affinity.translate(affinity.scale(head, size, size, origin=(0, 0)), x, y)
        shapes = [CATS[k].get('body', body_area(k))] + ([area(PLUME)] if CATS[k].get('plume') else [])
        s = ''.join(path(geom_path(g), ROOM['tray2'], stroke=ROOM['trim'], stroke_width=LINE, stroke_linejoin='round') for g in shapes + [head])
        y += 6 * size
    mark = stroke('M-13,-11 C-13,-27 14,-27 14,-11 C14,-1 0,-2 0,9', ROOM['cell'], 8) + ellipse(0, 23, 5.2, 5.2, ROOM['cell'])
    return s + group(mark, transform='translate(%g %g)' % (x, y))


def bundle(skin, name):
    return 'AssetBundles/Android/skins/%s/%s.vessa3d' % (skin, name)


def skins_of(k, family):
    """id -> the dressed cat, or the block's material. The one that a player begins with comes first."""
    nick = CATS[k]['nick'].lower()
    first = '%s_%s' % (family, nick)
    if family == 'block':
        return {first: None, first + '_' + MATERIALS[k].__name__: MATERIALS[k]}
    return {first: CATS[k], **{first + '_' + dress.__name__.lower(): dress().on(CATS[k]) for dress in dresses_of(nick)}}


NAME_TEXTS = ['CAT_%s_BLOCK_NAME' % name for name in (
    'SMALL_VERTICAL', 'T', 'HORIZONTAL', 'SQUARE', 'LARGE_UPSIDE_DOWN_T', 'THIN_REVERSE_L', 'THIN_L', 'S', 'REVERSE_S',
    'LARGE_L', 'LARGE_REVERSE_L', 'LARGE_UPSIDE_DOWN_U')]


SKINS_OF = ['smallVerticalBlock', 'tBlockBlock', 'horizontalBlock', 'squareBlock', 'largeUpsideDownTBlock', 'thinReverseLBlock', 'thinLBlock',
            'sBlockBlock', 'reverseSBlockBlock', 'largeLBlock', 'reverseLargeLBlock', 'largeUpsideDownUBlock']


def glimmer():
    """A small star of light, 100 units around 0,0."""
    ray = 'M0,-48 C4,-14 14,-4 48,0 C14,4 4,14 0,48 C-4,14 -14,4 -48,0 C-14,-4 -4,-14 0,-48 Z'
    return path(ray, '#FFE9A0', stroke='#FFC93F', stroke_width=3, stroke_linejoin='round') + ellipse(0, 0, 9, 9, '#FFFFFF')


def write_records(name, records):
    """One record a line."""
    lines = ',\n'.join('  %s: %s' % (json.dumps(k), json.dumps(v)) for k, v in records.items())
    save(name, '{\n%s\n}\n' % lines)


def write_catalogue():
    """All skins, and where a turned model must sit to cover its cells."""
    skins = {}
    for k, _, _, _ in BASE:
        w, h = len(PIECES[k][3][0]), len(PIECES[k][3])
        offsets = dict(rotation90Offset=dict(x=h), rotation180Offset=dict(x=w, y=-h), rotation270Offset=dict(y=-w))
        entry = skins[SKINS_OF[k] + 'Skins'] = {}
        for family in ('cat', 'block'):
            ids = list(skins_of(k, family))
            entry[family + 'LockedImageFile'] = 'skins/%s/skin_locked' % ids[0]
            entry[family + 'Skins'] = [dict(isDefaultSkin=skin == ids[0], id=skin, assetBundlePath='skins/' + skin, modelRotationOffset=offsets)
                                       for skin in ids]
    write_records('cats/skins.json', skins)


def write_quips():
    """Which facts a cat tells on the results screen."""
    write_records('cats/quips.json', {SKINS_OF[k] + 'Quips': [NAME_TEXTS[k].replace('NAME', 'FACT_%03d' % i) for i in range(1, 9)]
                                      for k, _, _, _ in BASE})


def write_skins():
    write_catalogue()
    write_quips()
    with open(os.path.join(ASSETS, 'cats/shapes.txt'), 'w') as f:
        f.write('# Every cat: its type and the text id of its name, then its cells. Row 0 is on top. A number behind the name says how many\n'
                '# cells above the finger it is dragged, if that is not 1.\n')
        for k, name, grid, why in BASE:
            f.write('# %s: %s\n' % (name, why))
        for name, base, deg, rows in PIECES.values():
            f.write('\n%s %s\n%s\n' % (name, NAME_TEXTS[base], '\n'.join(rows)))
    for k, name, _, _ in BASE:
        save('cats/%02d_%s.svg' % (k, name), svg(*size_of(k), *draw_cat(k)))
        for family, save_skin in (('cat', save_cat), ('block', save_block)):
            skins = skins_of(k, family)
            for skin, look in skins.items():
                save_skin(skin, k, look)
            save_picture(next(iter(skins)), 'skin_locked', k, locked(k, family))
    save('cats/glimmer.svg', svg(100, 100, glimmer(), '', -50, -50))
