#!/usr/bin/env python3
"""Writes the drawings of menus and message boxes into assets/, with the brushes and cats of make_art.py.

    /usr/bin/python3 tools/art/make_menu_art.py
"""
from make_art import CATS, G, face_parts, paw, save, svg

NUMBER = {c['nick'].lower(): k for k, c in CATS.items()}


def head(nick, eyes='open', mouth='neutral'):
    """A cat's head, 100 units around 0,0: (svg body, defs)."""
    k = NUMBER[nick]
    cat = dict(CATS[k], head=(0, 0), size=1)
    shown = [p for p in face_parts(k, cat) if p.group != 'look' or p.name in ('eyes_' + eyes, 'mouth_' + mouth)]
    return ''.join(p.drawing for p in shown), ''.join(sorted({p.defs for p in shown}))


def paws(nick, apart=27):
    """Two paws that hold on to an edge, around 0,0."""
    return ''.join(G(paw(CATS[NUMBER[nick]], 'mitt'), transform='translate(%g 0) scale(1.15)' % x) for x in (-apart, apart))


def write_peeping_cats():
    for nick, eyes in (('pip', 'open'), ('patches', 'open'), ('lilac', 'happy')):
        save('ui/peeping/%s.svg' % nick, svg(100, 100, *head(nick, eyes), -50, -50))
        save('ui/peeping/%s_paws.svg' % nick, svg(100, 32, paws(nick), '', -50, -16))


if __name__ == '__main__':
    write_peeping_cats()
