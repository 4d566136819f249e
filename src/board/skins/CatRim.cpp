#include "board/skins/CatRim.h"

#include <algorithm>
#include <utility>

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"

REGISTER_COMPONENT(CatRim);

namespace
{
/// So deep within its cells, in cells, runs a body's outline.
constexpr float OUTLINE = 0.25f;

/// Eyes and mouths, which replace each other. They never reach over the edge of the face.
bool TakesTurns(const Rig& rig, std::size_t part)
{
    const auto replacesIt = [part](const Rig::Part& other) { return other.replaces == static_cast<int>(part); };
    return rig.parts[part].replaces >= 0 || std::ranges::any_of(rig.parts, replacesIt);
}

Rect BoxOf(const Rig::Part& part)
{
    const Vector2 low = part.ribs.front().middle - part.ribs.front().half;
    const Vector2 high = part.ribs.back().middle + part.ribs.back().half;
    return Rect::FromEdges(low.x, low.y, high.x, high.y);
}

/// Which cells a body fills.
class Cells
{
public:
    Cells(const SceneObject& object, const Rect& body) : body(body)
    {
        for (const BoxCollider* box : object.GetComponentsInChildren<BoxCollider>(/*includeInactive*/ true))
        {
            const Vector2 middle = box->center, size = box->size;
            const Rect cell{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
            // Where only its neck reaches in, the head covers its end.
            if (const Rect filled = Intersection(cell, body); filled.width * filled.height > 0.5f)
                middles.push_back(middle);
        }
    }

    const std::vector<Vector2>& all() const { return middles; }

    bool HasNeighbor(Vector2 cell, Vector2 way) const
    {
        return std::ranges::any_of(middles, [&](Vector2 other) { return glm::length(cell + way - other) < 0.1f; });
    }

    /// How far the body goes on from the middle of that cell: to the next one, or to its own end.
    float ReachOf(Vector2 cell, Vector2 way) const
    {
        const Vector2 end = glm::abs(way) * (way.x + way.y > 0 ? body.position() + body.size() : body.position());
        return HasNeighbor(cell, way) ? 0.5f : std::min(glm::dot(end - cell, way), 1.5f);
    }

private:
    Rect body;
    std::vector<Vector2> middles;
};
}  // namespace

void CatRim::DeclareFields(FieldList& fields)
{
    fields.Add("color", &CatRim::color);
    fields.Add("width", &CatRim::width);
}

void CatRim::DoDraw(Painter& painter)
{
    const RigPlayer* figure = isShown ? GetComponent<RigPlayer>() : nullptr;
    // It would shine through a figure that fades.
    if (!figure || !figure->rig() || figure->color().a < 1)
        return;

    FollowFigure(*figure);
    painter.AddMesh(silhouette, material);
}

void CatRim::FollowFigure(const RigPlayer& figure)
{
    if (rig != figure.rig())
    {
        rig = figure.rig();
        material.mainTexture = rig->material->mainTexture;
        material.color = Color::black;
        material.colorAdd = color;
        TakePieces();
    }
    silhouette.vertices.clear();
    for (const Piece& piece : pieces)
    {
        const Vector3* corners = &figure.mesh()->vertices[piece.part];
        const Vector3 across = corners[2] - corners[0], up = corners[1] - corners[0];
        const auto step = [this](const Vector3& side)  // none for a part that is hidden: it has no size
        { return side * (width / std::max(glm::length(side), 1e-6f)); };
        const Vector3 stepAcross = step(across), stepUp = step(up);
        for (const auto& [place, way] : piece.corners)
            silhouette.vertices.push_back(
                corners[0] + across * place.x + up * place.y + stepAcross * way.x + stepUp * way.y);
    }
}

void CatRim::TakePieces()
{
    pieces.clear();
    silhouette.uv.clear();
    silhouette.triangles.clear();
    std::size_t next = 0;
    for (std::size_t index = 0; index < rig->parts.size(); ++index)
    {
        const Rig::Part& part = rig->parts[index];
        const std::size_t first = std::exchange(next, next + 2 * part.ribs.size());
        if (next - first != 4 || TakesTurns(*rig, index))  // those with more corners are tails
            continue;
        if (pieces.empty())
            TakeBody(part, first);
        else if (part.along == Rig::Part().along)
            // Heads and the like are round: a little larger, they stand out on all sides.
            AddPiece({first, {{{{0, 0}, {-1, -1}}, {{0, 1}, {-1, 1}}, {{1, 0}, {1, -1}}, {{1, 1}, {1, 1}}}}});
        else
            // Ears have a hinge, any shape, and their root on the head.
            for (const Vector2 way : {Vector2(-1, 1), Vector2(1, 1)})
                AddPiece({first, {{{{0, 0}, way}, {{0, 1}, way}, {{1, 0}, way}, {{1, 1}, way}}}});
    }
}

/// Strips along the open sides of its cells.
void CatRim::TakeBody(const Rig::Part& body, std::size_t part)
{
    const Rect box = BoxOf(body);
    const Cells cells(object(), box);
    for (const Vector2 cell : cells.all())
        for (const Vector2 out : {Vector2(1, 0), Vector2(0, 1), Vector2(-1, 0), Vector2(0, -1)})
        {
            if (cells.HasNeighbor(cell, out))
                continue;
            const float outer = cells.ReachOf(cell, out), inner = std::min(outer, 0.5f) - OUTLINE;
            Piece strip{part, {}};
            std::size_t corner = 0;
            for (const float distance : {inner, outer})
                for (const Vector2 along : {Vector2(-out.y, out.x), Vector2(out.y, -out.x)})
                {
                    const Vector2 point = cell + out * distance + along * cells.ReachOf(cell, along);
                    // Where the body ends, too, its corner is round.
                    const Vector2 way = cells.HasNeighbor(cell, along) ? out : out + along;
                    strip.corners[corner++] = {(point - box.position()) / box.size(), way};
                }
            AddPiece(strip);
        }
}

void CatRim::AddPiece(const Piece& piece)
{
    const std::size_t first = silhouette.uv.size();
    const Vector2* uv = &rig->uv[piece.part];
    for (const Corner& corner : piece.corners)
        silhouette.uv.push_back(uv[0] + (uv[2] - uv[0]) * corner.place.x + (uv[1] - uv[0]) * corner.place.y);
    for (const std::size_t corner : {0, 1, 2, 3, 2, 1})
        silhouette.triangles.push_back(static_cast<std::uint16_t>(first + corner));
    pieces.push_back(piece);
}
