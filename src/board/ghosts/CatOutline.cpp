/*
 * Draws the outline of a cat's cells as SVG text, turns that into a texture and lays it on a quad.
 * `PathAround` walks the edge from crossing to crossing of the grid and writes a rounded corner at
 * each turn. Both pictures share this path and differ only in their paint. `Draw` keeps finished
 * textures by their full SVG text.
 */
#include "board/ghosts/CatOutline.h"

#include "core/geometry/KVNQuadMesh.h"
#include "core/values/KVNTextFormat.h"
#include "engine/Engine.h"

namespace
{
// In the units of the drawing, whose y grows downwards.
constexpr int CELL = 100, INSET = 5, RADIUS = 22;
// Round caps add half the width at both ends, so a stitch looks 15 long and the gap 9.
constexpr int STITCH_WIDTH = 5, STITCH = 10, STITCH_GAP = 14;

Vector2Int RightOf(Vector2Int heading)
{
    // With y downwards, the right of (1, 0) is (0, 1), which is down.
    return {-heading.y, heading.x};
}

std::string At(Vector2Int point)
{
    return FormatText("{0} {1} ", point.x, point.y);
}

/// Walks once round the shape, with its cells to the right.
std::string PathAround(const KVN2DBoolArray& shape)
{
    // The diagonal's parts are 1 or -1 and become 0 or -1: (1, 1) asks for the cell below and
    // right of the crossing, (-1, -1) for the one above and left. Outside the grid there are no
    // cells.
    const auto hasCell = [&](Vector2Int crossing, Vector2Int diagonal)
    { return shape.SafeGetOrDefault(crossing.x + (diagonal.x - 1) / 2, crossing.y + (diagonal.y - 1) / 2, false); };

    // The walk starts at the upper left corner of the first cell in the top row, which must hold
    // one.
    Vector2Int start{0};
    while (!shape.At(start.x, 0))
        ++start.x;

    std::string path;
    Vector2Int crossing = start, heading{1, 0};
    do
    {
        crossing += heading;
        const Vector2Int right = RightOf(heading);
        const Vector2Int next = !hasCell(crossing, heading + right)  ? right
                                : hasCell(crossing, heading - right) ? -right
                                                                     : heading;
        // A straight stretch writes nothing, but `continue` still tests whether the walk is back
        // at its start.
        if (next == heading)
            continue;
        // The inset moves the corner into the shape. For a single cell the first corner is (95,
        // 5), and its curve runs from (73, 5) to (95, 27).
        const Vector2Int corner = crossing * CELL + (right + RightOf(next)) * INSET;
        path +=
            (path.empty() ? "M" : "L") + At(corner - heading * RADIUS) + "Q" + At(corner) + At(corner + next * RADIUS);
        heading = next;
    } while (crossing != start);
    return path + "Z";
}

/// Outlines that were drawn before, by their drawings. A new picture would have the frame of the touch wait for it.
struct KnownPictures : std::map<std::string, TexturePtr>
{
};

TexturePtr Draw(const char* name, const KVN2DBoolArray& shape, const std::string& paint)
{
    const std::string drawing =
        FormatText(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}"><path d="{2}" {3}/></svg>)",
            shape.width() * CELL, shape.height() * CELL, PathAround(shape), paint);
    // The key includes the paint, so a silhouette and a seam of the same shape stay apart.
    TexturePtr& picture = Engine::instance().Service<KnownPictures>()[drawing];
    if (!picture)
        picture = Texture::FromFile(name, drawing);
    return picture;
}
}  // namespace

TexturePtr CatOutline::DrawSilhouette(const KVN2DBoolArray& shape)
{
    return Draw("silhouette.svg", shape, R"(fill="#FFFFFF")");
}

TexturePtr CatOutline::DrawSeam(const KVN2DBoolArray& shape)
{
    return Draw("seam.svg", shape,
        FormatText(
            R"(fill="none" stroke="#FFFFFF" stroke-linecap="round" stroke-width="{0}" stroke-dasharray="{1} {2}")",
            STITCH_WIDTH, STITCH, STITCH_GAP));
}

void CatOutline::Show(MeshRenderer& renderer, const KVN2DBoolArray& shape, TexturePtr picture)
{
    const Vector2 size(shape.width(), shape.height());
    renderer.mesh = std::make_shared<Mesh>();
    KVNQuadMesh::Append(*renderer.mesh, {0, -size.y, size.x, size.y});
    // A new material for each call lets every renderer have its own tint, even with a shared
    // texture.
    renderer.materials = {std::make_shared<Material>()};
    renderer.materials.front()->mainTexture = std::move(picture);
}
