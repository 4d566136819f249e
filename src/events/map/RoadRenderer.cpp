/*
 * Builds a ribbon mesh along a row of points, with darker edges and two rows of stitches, and
 * draws it. The setters only mark the mesh as outdated, and DoDraw() rebuilds it when needed.
 * Colours lie in the vertices and the soft edges are about a pixel wide, so a new colour or a
 * clear change of zoom needs a rebuild too. Parts of the way count by point index, which matches
 * distance only while the points are evenly spaced.
 */
#include "events/map/RoadRenderer.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"

REGISTER_COMPONENT(RoadRenderer);

void RoadRenderer::DeclareFields(FieldList& fields)
{
    fields.Add("color", &RoadRenderer::_color);
    fields.Add("width", &RoadRenderer::width);
    fields.Add("edgeWidth", &RoadRenderer::edgeWidth);
    fields.Add("stitchLength", &RoadRenderer::stitchLength);
    fields.Add("stitchWidth", &RoadRenderer::stitchWidth);
}

void RoadRenderer::SetWay(std::vector<Vector2> points)
{
    way = std::move(points);
    length = 0;
    // Only the number of stitches depends on this length.
    for (std::size_t index = 1; index < way.size(); ++index)
        length += glm::distance(way[index - 1], way[index]);
    isBuilt = false;
}

void RoadRenderer::SetColor(Color color)
{
    // The same colour again keeps the mesh, while a rebuild that is already due stays due.
    isBuilt = isBuilt && color == _color;
    _color = color;
}

void RoadRenderer::SetShownPart(float part)
{
    isBuilt = isBuilt && part == shownPart;
    shownPart = part;
}

void RoadRenderer::DoDraw(Painter& painter)
{
    if (!HasWay())
        return;
    // The size of one screen pixel in the object's units: at 100 pixels to a unit it is 0.01. The
    // lower bound avoids a division by zero when the object is scaled to nothing.
    const float pixel = 1 / std::max(glm::length(painter.state.toScreen[0]), 1e-3f);
    // Small zoom steps keep the mesh: with a softness of 0.01 it is rebuilt only above 0.011 or
    // below 0.009.
    if (!isBuilt || std::abs(pixel - softness) > 0.1f * softness)
    {
        softness = pixel;
        Build();
    }
    painter.AddMesh(mesh, material);
}

RoadRenderer::Spot RoadRenderer::SpotAt(float part) const
{
    // Needs two points or more, which DoDraw() checks. With 5 points, part 0.6 gives place 2.4, so
    // 0.4 of the way from point 2 to point 3. Part 1 gives place 4, but the cap keeps the pair at
    // 3 and 4 with a rest of 1.
    const float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(way.size() - 1);
    const std::size_t before = std::min(static_cast<std::size_t>(place), way.size() - 2);
    // The direction at a point runs from its neighbour before to its neighbour after, so the
    // ribbon turns gradually at corners. The end points use themselves for the missing neighbour.
    const auto directionAt = [&](std::size_t index)
    { return way[std::min(index + 1, way.size() - 1)] - way[index > 0 ? index - 1 : 0]; };
    const float rest = place - static_cast<float>(before);
    const Vector2 along = glm::mix(directionAt(before), directionAt(before + 1), rest);
    const float size = glm::length(along);
    // Where the direction is zero, so is the vector across, and the ribbon shrinks to a point
    // there instead of dividing by zero.
    return {glm::mix(way[before], way[before + 1], rest), size > 0 ? Vector2(-along.y, along.x) / size : Vector2(0)};
}

void RoadRenderer::Build()
{
    isBuilt = true;
    mesh.vertices.clear();
    mesh.colors.clear();
    mesh.triangles.clear();
    // The empty mesh counts as built, so it isn't made anew on each draw.
    if (shownPart <= 0)
        return;

    const Color edge{_color.r * 0.78f, _color.g * 0.74f, _color.b * 0.78f, _color.a};
    const Color stitch = Mix(_color, Color::white, 0.55f);
    // With width 0.5, edge 0.05 and softness 0.01, the left columns lie at -0.255, -0.245, -0.205
    // and -0.195: clear to edge colour, then edge to ribbon colour. The right side mirrors them.
    const float half = width / 2, soft = softness / 2, inner = half - edgeWidth;
    AddStrip(0, shownPart, static_cast<int>(way.size()) - 1,
        {{-half - soft, edge.WithAlpha(0)}, {-half + soft, edge}, {-inner - soft, edge}, {-inner + soft, _color},
            {inner - soft, _color}, {inner + soft, edge}, {half - soft, edge}, {half + soft, edge.WithAlpha(0)}});

    // A stitch and its gap take 1.8 stitch lengths. A way of 10 with stitches of 0.12 gives 10 /
    // 0.216, so 46 stitches, each covering 55% of its period, again about 0.12. A very short way
    // still gets one.
    const int numStitches = std::max(static_cast<int>(length / (stitchLength * 1.8f)), 1);
    const float period = 1 / static_cast<float>(numStitches), share = 0.55f * period;
    for (int index = 0; index < numStitches; ++index)
    {
        // A stitch starts a quarter into its period. The one at the shown end is cut off there,
        // and those beyond it are left out.
        const float start = (static_cast<float>(index) + 0.25f) * period, end = std::min(start + share, shownPart);
        if (start >= shownPart)
            break;
        for (const float side : {-1.0f, 1.0f})
        {
            const float middle = side * (inner - 1.6f * stitchWidth), thin = stitchWidth / 2;
            AddStrip(start, end, 1,
                {{middle - thin - soft, stitch.WithAlpha(0)}, {middle - thin + soft, stitch},
                    {middle + thin - soft, stitch}, {middle + thin + soft, stitch.WithAlpha(0)}});
        }
    }
}

void RoadRenderer::AddStrip(float from, float to, int steps, const std::vector<Column>& columns)
{
    const auto numColumns = static_cast<int>(columns.size());
    for (int step = 0; step <= steps; ++step)
    {
        const Spot spot = SpotAt(glm::mix(from, to, static_cast<float>(step) / static_cast<float>(steps)));
        const auto first = static_cast<int>(mesh.vertices.size());
        for (int column = 0; column < numColumns; ++column)
        {
            const auto& [offset, color] = columns[static_cast<std::size_t>(column)];
            mesh.vertices.push_back(Vector3(spot.place + spot.across * offset, 0));
            mesh.colors.push_back(color);
            // A quad needs a column to the left and a row before it, so the first of either only
            // adds vertices. Eight columns and one step give 16 vertices and 7 quads.
            if (step == 0 || column == 0)
                continue;
            const int corner = first + column;
            // Two triangles for each quad. Indices have 16 bits, so the whole mesh, ribbon and
            // stitches together, has to stay within 65,536 vertices.
            for (const int index :
                {corner - 1, corner, corner - numColumns, corner - 1, corner - numColumns, corner - numColumns - 1})
                mesh.triangles.push_back(static_cast<std::uint16_t>(index));
        }
    }
}
