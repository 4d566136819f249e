"""Models: all parts of a figure side by side on one sheet, and the rig that puts them together."""
import json
import math

from drawing import group, save, svg
from pieces import U, cells

GAP = 4  # between parts on a sheet, so that small cats show nothing of a neighbour


class Part:
    """A piece of a cat that moves by itself, drawn where it rests.

    `box` is the area that the drawing needs. A part turns about its `pivot`; an ear also bends over its `hinge`, the
    line that joins it to the head, from its outer to its inner end; a tail bends along its `spine`, from root to tip.
    While a part is shown that `replaces` another one, that one is hidden. A `hidden` part waits for a clip to show it."""

    def __init__(self, name, rig_group, drawing, defs, area, pivot, **more):
        self.name, self.group, self.drawing, self.defs, self.pivot, self.more = name, rig_group, drawing, defs, pivot, more
        self.box = (area[0] - 2, area[1] - 2, area[2] + 2, area[3] + 2)


def sheet(drawn):
    """Finds every part a free place on the sheet: [(part, cells to the right, cells down)], columns, rows.

    A part moves by whole cells from where it rests. So its pixels fall on the screen's pixels when the sheet is
    drawn for the board's cell size, and a resting cat is as crisp as its drawing."""
    widest = math.ceil(max(p.box[2] for p in drawn) / U)
    return min((packed(drawn, columns) for columns in range(widest, 7)), key=lambda s: (s[1] * s[2], abs(s[1] - s[2])))


def packed(drawn, columns):
    taken, out = [], []
    for p in sorted(drawn, key=lambda p: (p.box[0] - p.box[2]) * (p.box[3] - p.box[1])):
        x0, y0, x1, y1 = p.box
        places = ((column - math.floor(x0 / U), row - math.floor(y0 / U)) for row in range(100) for column in range(columns))
        for dx, dy in places:
            b = (x0 + dx * U, y0 + dy * U, x1 + dx * U, y1 + dy * U)
            if b[2] <= columns * U and not any(b[0] < t[2] + GAP and t[0] < b[2] + GAP and b[1] < t[3] + GAP and t[1] < b[3] + GAP for t in taken):
                break
        taken.append(b)
        out.append((p, dx, dy))
    return out, columns, math.ceil(max(t[3] for t in taken) / U)


def save_model(folder, drawn, groups, **more):
    """Groups have no drawing of their own: they carry others, and come before them."""
    placed, columns, rows = sheet(drawn)
    at = {p.name: [dx * U, dy * U] for p, dx, dy in placed}
    body = ''.join(group(p.drawing, transform='translate(%d %d)' % tuple(at[p.name])) for p, _, _ in placed)
    save(folder + '/sheet.svg', svg(columns * U, rows * U, body, ''.join(sorted({p.defs for p in drawn}))))
    lines = [dict(name=p.name, **({'group': p.group} if p.group else {}), pivot=p.pivot, box=p.box, sheet=at[p.name], **p.more) for p in drawn]
    head = ''.join('%s: %s, ' % (json.dumps(k), json.dumps(v)) for k, v in more.items())
    save(folder + '/rig.json', '{%s"parts": [\n  %s\n]}\n' % (head, ',\n  '.join(json.dumps(rounded(v)) for v in groups + lines)))


def save_template(folder, rows, skin, model):
    """The model as a tree of objects, with a collider for every cell."""
    colliders = ''.join('            <BoxCollider center="%g %g 0" size="1 1 1"/>\n' % (x + .5, -y - .5) for x, y in cells(rows))
    save(folder + '/skin_model.xml', """<object name="skin">
    %s
    <object name="offset">
        <object name="model" layer="Cats">
            <CatRim/>
            <MeshRenderer/>
            <RigPlayer rig="%s/rig.json"/>
%s%s        </object>
    </object>
</object>
""" % (skin, folder, model, colliders))


def rounded(v):
    if isinstance(v, dict):
        return {k: rounded(w) for k, w in v.items()}
    if isinstance(v, (list, tuple)):
        return [rounded(w) for w in v]
    return v if isinstance(v, (str, int)) else int(v) if v == int(v) else round(v, 1)
