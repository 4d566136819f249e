/*
 * Turns rectangles, glyphs, sprites, textures and meshes into coloured, textured triangles of one
 * draw list. Begin starts afresh; the adding methods then put their vertices, already in screen
 * pixels, straight into drawList, while the indices and the items that group them wait in the
 * painter's own lists. The transform, opacity, clip and depth they work with come from the shared
 * state. SortByDepth moves only items, and Finish, which has to come last, writes the indices into
 * drawList in the order of the items. There it also wraps shadows and figures painted as one in
 * the extra batches that keep overlaps from counting twice.
 */
#include "engine/drawing/Painter.h"

#include "engine/world/GradientMapMaterial.h"
#include "engine/world/Mesh.h"

using Batch = DrawList::Batch;
using Vertex = DrawList::Vertex;

namespace
{
// Two triangles that share the diagonal from 1 to 2. Whoever uses it must store the corners as
// (min x, min y), (min x, max y), (max x, min y), (max x, max y).
constexpr std::uint16_t QUAD[] = {0, 1, 2, 3, 2, 1};

// Needs at least one vertex, since the first is read before the loop.
Rect Enclose(const Vertex* vertices, std::size_t count)
{
    Vector2 min = vertices[0].position, max = min;
    for (std::size_t index = 1; index < count; ++index)
    {
        min = glm::min(min, vertices[index].position);
        max = glm::max(max, vertices[index].position);
    }
    return Rect::FromEdges(min.x, min.y, max.x, max.y);
}

/// Where a picture that is shown so many times goes on beyond its edge. Where it is shown once, the far edge must not
/// shine through.
glm::bvec2 AxesOf(Vector2 repeats)
{
    // The little above 1 takes up rounding: 1.0005 still counts as shown once, 2 goes on beyond
    // the edge. The 0 that stands for an untiled picture gives false too.
    return glm::greaterThan(repeats, Vector2(1.001f));
}

// Multiplies the opacity into both colours and makes the vertex opaque. With opacity 128 a part of
// 200 becomes (200 * 128 + 127) / 255 = 100. The alpha of colorAdd stays as it is, because it
// holds the page and no opacity.
Vertex DimmedInsteadOfFaded(Vertex vertex)
{
    const int opacity = std::exchange(vertex.color.a, 255);
    for (Color32* color : {&vertex.color, &vertex.colorAdd})
        for (std::uint8_t* part : {&color->r, &color->g, &color->b})
            *part = static_cast<std::uint8_t>((*part * opacity + 127) / 255);
    return vertex;
}
}  // namespace

Painter::Painter(TextureCache& textureCache) : textureCache(textureCache)
{
    Pixels pixels(2, 2);
    std::fill(pixels.bytes.begin(), pixels.bytes.end(), std::uint8_t{255});
    // Shapes without a texture sample this picture, so they take the same path as textured ones.
    textureCache.Insert(white, pixels);
}

// Clearing the vectors keeps their memory for the next frame. Clip 0 is the whole screen, and
// later clips are only appended behind it.
void Painter::Begin(Vector2Int screenSize)
{
    drawList.vertices.clear();
    drawList.indices.clear();
    drawList.batches.clear();
    drawList.clips.assign(1, Rect{0, 0, static_cast<float>(screenSize.x), static_cast<float>(screenSize.y)});
    indices.clear();
    items.clear();
    state = {};
    // Plain rectangles, untextured meshes, soft edges and the quads made in Finish read
    // white->place without showing it themselves, so it is shown here before any of them.
    textureCache.Show(*white);
}

// Splits a colour and a material into a factor, a summand and the way to blend. Without a material
// only the state's opacity is worked in.
Painter::Paint Painter::PaintFor(Color color, const Material* material) const
{
    color.a *= state.alpha;
    if (!material)
        return {color, Color::clear};

    const Look look = material->look;
    if (look == Look::Cat)
    {
        // Here red alone steers the picture, from the material's colour to white: red 1 gives the
        // plain material colour and adds nothing, 0.25 gives a quarter of it and adds 0.75. Green
        // and blue are not read.
        const float flash = 1 - color.r;
        return {Color{color.r, color.r, color.r, color.a} * material->color, Color{flash, flash, flash, 0}};
    }
    // Repeats of 0 mean "not tiled", which AddSprite tells apart from a tiling of 1. The cast
    // gives null for a material of another kind, and then the texture keeps its own colours.
    return {material->effectToggle != 0 ? color * material->color : color,
        look == Look::Bright ? material->colorAdd.WithAlpha(0) : Color::clear,
        look == Look::Shadow ? Batch::Mode::MarkShadow : Batch::Mode::Blend,
        look == Look::Tiled ? material->textureScale : Vector2(0), dynamic_cast<const GradientMapMaterial*>(material)};
}

/// How many pixels a size in the object's own space takes on the screen.
Vector2 Painter::PixelsOf(Vector2 size) const
{
    // The length of a transformed axis is its scale whatever the rotation: the axis (0, 2) makes a
    // width of 10 take 20 pixels. The absolute value lets mirrored sizes count as well.
    return glm::abs(size) * Vector2(glm::length(state.toScreen[0]), glm::length(state.toScreen[1]));
}

/// The scale is in pixels a texture unit.
const AtlasRegion& Painter::Show(const Texture& texture, Vector2 scale, const Paint& paint)
{
    const Texture& shown = paint.gradientMap ? textureCache.Recolored(texture, *paint.gradientMap) : texture;
    // The cache is asked for the size of the whole texture in pixels, even if only a part is seen:
    // 100 units at a scale of 0.5 ask for 50. The size is that of the original, also when a
    // recoloured one is shown.
    return textureCache.Show(shown, texture.size() * scale, AxesOf(paint.repeats), state.isStreamed);
}

void Painter::AddRectangle(const Rect& place, const Paint& paint)
{
    // The uv has no extent, so all four corners sample the very middle of the white picture and
    // its edges play no part.
    if (paint.multiply.a > 0)
        AddQuad(place, {0.5f, 0.5f, 0, 0}, white->place, paint);
}

void Painter::AddGlyph(CachedGlyph& cached, Vector2 corner, const Paint& paint)
{
    // Comes before the test of opacity, so a glyph that is still invisible is asked for as well.
    textureCache.Show(cached);
    if (paint.multiply.a > 0)
        AddQuad({corner.x, corner.y, cached.size.x, cached.size.y}, {0, 0, 1, 1}, cached.place, paint);
}

// Borders lead to nine slices unless the sprite is tiled. The texture is shown before the opacity
// is looked at, so a sprite at opacity 0 still asks for its picture.
void Painter::AddSprite(const Sprite& sprite, const Rect& place, const Paint& paint)
{
    const bool repeats = paint.repeats != Vector2(0);
    if (sprite.border != Vector4(0) && !repeats)
        return AddNineSlice(sprite, place, paint);

    // The texture units that the place shows. A part 64 wide, repeated 3 times, makes 192; on 96
    // pixels that is a scale of 0.5.
    const Vector2 part = sprite.textureRect.size() * (repeats ? paint.repeats : Vector2(1));
    const AtlasRegion* home = &Show(*sprite.texture, PixelsOf(place.size()) / part, paint);
    if (!home->IsReady() && state.pixelsPerUnit > 0)  // it may just be growing from nothing
        home = &Show(*sprite.texture, place.size() * state.pixelsPerUnit / part, paint);
    if (!home->IsReady() || paint.multiply.a == 0)
        return;

    const Vector2 uvMin = sprite.textureRect.position() / sprite.texture->size(),
                  uvSize = part / sprite.texture->size();
    // For a tiled sprite the uv size grows with the repeats and may go beyond 1.
    AddQuad(place, {uvMin.x, uvMin.y, uvSize.x, uvSize.y}, *home, paint);
}

void Painter::AddTexture(const Texture& texture, const Rect& place, const Rect& uv, const Paint& paint)
{
    // How many copies of the texture it touches, the one from 0 to 1 counted in any case.
    const Vector2 from = uv.position(), to = from + uv.size();
    Paint repeated = paint;
    // Taking the smaller and the larger end also serves a mirrored uv. From -0.5 to 0.5 it is 1 -
    // -0.5 = 1.5, which repeats although the width is just 1; from 0.2 to 0.8 it is 1, which does
    // not.
    repeated.repeats = glm::max(glm::max(from, to), 1.0f) - glm::min(glm::min(from, to), 0.0f);

    const Vector2 part = texture.size() * glm::abs(uv.size());
    const AtlasRegion* home = &Show(texture, PixelsOf(place.size()) / part, repeated);
    // The second try goes by pixelsPerUnit instead of the transform, whose scale may be next to
    // nothing at this moment.
    if (!home->IsReady() && state.pixelsPerUnit > 0)
        home = &Show(texture, place.size() * state.pixelsPerUnit / part, repeated);
    if (home->IsReady() && paint.multiply.a > 0)
        AddQuad(place, uv, *home, paint);
}

// Corners keep their proportions, edges stretch along one axis and the middle along both. The
// border's x and z are the widths at the low and high x, its y and w those at the low and high y.
void Painter::AddNineSlice(const Sprite& sprite, const Rect& place, const Paint& paint)
{
    const Vector4 border = sprite.border;
    const Vector2 borders(border.x + border.z, border.y + border.w);
    // From texture units to the object's.
    float scale = 1 / sprite.pixelsPerUnit;
    // Without borders at the low and high y the picture fills the height, and the side borders
    // grow with it: 20 units shown 40 high give a scale of 2.
    if (borders.y == 0)
        scale = place.height / sprite.textureRect.height;
    // Opposite borders must not overlap. With 10 + 10 units in a place 15 wide the scale is at
    // most 0.75. The tiny lower bound avoids a division by zero where there are no borders.
    scale = std::min({scale, place.width / std::max(borders.x, 1e-6f), place.height / std::max(borders.y, 1e-6f)});

    // One scale, that of the corners, picks the picture for all nine parts, so they match where
    // they meet.
    const AtlasRegion* home = &Show(*sprite.texture, PixelsOf(Vector2(scale)), paint);
    if (!home->IsReady() && state.pixelsPerUnit > 0)
        home = &Show(*sprite.texture, Vector2(scale * state.pixelsPerUnit), paint);
    if (!home->IsReady() || paint.multiply.a == 0)
        return;

    const Vector4 kept = border * scale;
    // Four cuts on each axis bound the three columns and rows; u and v hold the matching cuts in
    // texture units.
    const float x[] = {place.xMin(), place.xMin() + kept.x, place.xMax() - kept.z, place.xMax()};
    const float y[] = {place.yMin(), place.yMin() + kept.y, place.yMax() - kept.w, place.yMax()};
    const Rect& part = sprite.textureRect;
    const float u[] = {part.xMin(), part.xMin() + border.x, part.xMax() - border.z, part.xMax()};
    const float v[] = {part.yMin(), part.yMin() + border.y, part.yMax() - border.w, part.yMax()};
    const Vector2 unit = 1.0f / sprite.texture->size();
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
        {
            const Rect quad = Rect::FromEdges(x[column], y[row], x[column + 1], y[row + 1]);
            // At scale 1 a middle of 30 units in a quad 12 wide is cut to 12, while in a quad 50
            // wide it keeps its 30 and is stretched.
            Vector2 source(u[column + 1] - u[column], v[row + 1] - v[row]);
            // A middle that has too little room is cut short: squeezed, it would take a coarser level than the corners.
            if (borders.x > 0)
                source.x = std::min(source.x, quad.width / scale);
            if (borders.y > 0)
                source.y = std::min(source.y, quad.height / scale);
            // A missing border, or a middle without room, leaves an empty cell.
            if (quad.width > 0 && quad.height > 0)
                AddQuad(
                    quad, {u[column] * unit.x, v[row] * unit.y, source.x * unit.x, source.y * unit.y}, *home, paint);
        }
}

// The vertices are appended first and taken off again if nothing of them can be seen. Only the
// positions are needed for that, so uv and colours are filled in afterwards.
void Painter::AddQuad(const Rect& place, const Rect& uv, const AtlasRegion& home, const Paint& paint)
{
    if (paint.light.halfWidth > 0)
        return AddLitQuad(place, uv, home, paint);

    auto& vertices = drawList.vertices;
    const auto first = static_cast<std::uint32_t>(vertices.size());
    vertices.resize(first + 4);
    Vertex* corner = &vertices[first];

    // These are directions, so the translation in toScreen[3] goes into the first corner only; the
    // others build on it.
    const Vector2 right = state.toScreen[0] * place.width, up = state.toScreen[1] * place.height;
    corner[0].position = state.toScreen[0] * place.x + state.toScreen[1] * place.y + state.toScreen[3];
    corner[1].position = corner[0].position + up;
    corner[2].position = corner[0].position + right;
    corner[3].position = corner[2].position + up;
    if (IsHidden(first))
        return vertices.resize(first);

    const Vector2 uvMin = home.uvOrigin + uv.position() * home.uvSize, uvMax = uvMin + uv.size() * home.uvSize;
    corner[0].uv = uvMin;
    corner[1].uv = {uvMin.x, uvMax.y};
    corner[2].uv = {uvMax.x, uvMin.y};
    corner[3].uv = uvMax;
    Color32 add = paint.add;
    // The summand has no use for an alpha of its own, so that carries the page within the texture
    // array.
    add.a = home.page;
    for (int index = 0; index < 4; ++index)
        corner[index].color = paint.multiply, corner[index].colorAdd = add;
    AddTriangles(home, paint, first, QUAD, std::size(QUAD));
}

/// Cut along the edges and the middle of the light, where its strength has its bends.
void Painter::AddLitQuad(const Rect& place, const Rect& uv, const AtlasRegion& home, const Paint& paint)
{
    // The light is a slanted band around x = middle + 0.5 * y, brightest there and gone at
    // halfWidth. With middle 10 and halfWidth 2 the band's centre at y = 4 is x = 12, and at x =
    // 13 the brightness is 0.6 * (1 - 0.5) = 0.3.
    constexpr float STRENGTH = 0.6f, LEAN = 0.5f;
    const auto [middle, halfWidth] = paint.light;
    const auto addVertex = [&](float x, float y)
    {
        const Vector2 part = (Vector2(x, y) - place.position()) / place.size();
        const float distance = std::abs(x - middle - LEAN * y) / halfWidth;
        const float brightness = STRENGTH * std::max(1 - distance, 0.0f);
        Color32 add = Color{brightness, brightness, brightness, 0};
        add.a = home.page;
        drawList.vertices.push_back({state.toScreen * Vector4(x, y, 0, 1),
            home.uvOrigin + (uv.position() + part * uv.size()) * home.uvSize, paint.multiply, add});
    };

    const auto first = static_cast<std::uint32_t>(drawList.vertices.size());
    // The infinite cuts are clamped to the left and right edge of the place. Five cuts at two
    // heights give ten vertices, and a cut outside the place leaves a strip without width.
    const float cuts[] = {-INFINITY, -halfWidth, 0, halfWidth, INFINITY};
    for (const float cut : cuts)
        for (const float y : {place.yMin(), place.yMax()})
            addVertex(std::clamp(middle + cut + LEAN * y, place.xMin(), place.xMax()), y);
    if (IsHidden(first))
        return drawList.vertices.resize(first);
    // Neighbouring strips share the two vertices of their cut, so strip n starts at vertex 2n, and
    // its four are in the order that QUAD expects.
    for (std::uint32_t part = 0; part + 1 < std::size(cuts); ++part)
        AddTriangles(home, paint, first + 2 * part, QUAD, std::size(QUAD));
}

/// Whether all vertices from that one on lie beyond one edge of what may be painted.
bool Painter::IsHidden(std::uint32_t firstVertex) const
{
    const Rect& clip = drawList.clips[static_cast<std::size_t>(state.clip)];
    const Rect extent = Enclose(&drawList.vertices[firstVertex], drawList.vertices.size() - firstVertex);
    // Compares the bounding box, and merely touching the clip counts as hidden: a shape that ends
    // at x = 100 is not seen in a clip that starts there.
    return !(extent.xMax() > clip.xMin() && extent.xMin() < clip.xMax() && extent.yMax() > clip.yMin() &&
             extent.yMin() < clip.yMax());
}

void Painter::AddMesh(const Mesh& mesh, const Material& material)
{
    AddMesh(mesh, material, PaintFor(Color::white, &material));
}

void Painter::AddMeshAsOne(const Mesh& mesh, const Material& material)
{
    Paint whole = PaintFor(Color::white, &material);
    // Finish hands items of this mode to AppendAsOne.
    whole.mode = Batch::Mode::AddBehindMarked;
    AddMesh(mesh, material, whole);
}

// The paint given as whole decides the mode and the tiling, while the colours may differ from
// vertex to vertex.
void Painter::AddMesh(const Mesh& mesh, const Material& material, const Paint& whole)
{
    const std::size_t count = mesh.vertices.size();
    const auto isBeyond = [&](std::uint16_t corner) { return corner >= count; };
    // A corner beyond the mesh's vertices would pick those of some other shape, so such a mesh is
    // left out entirely. PixelsOfTexture relies on the first three corners being there.
    if (mesh.triangles.size() < 3 || std::any_of(mesh.triangles.begin(), mesh.triangles.end(), isBeyond))
        return;

    auto& vertices = drawList.vertices;
    const auto first = static_cast<std::uint32_t>(vertices.size());
    vertices.resize(first + count);
    for (std::size_t index = 0; index < count; ++index)
        vertices[first + index].position = state.toScreen * Vector4(mesh.vertices[index], 1);
    if (IsHidden(first))
        return vertices.resize(first);

    const AtlasRegion* home = &white->place;
    // The positions must already be on the screen, as the wanted size is measured from them.
    if (material.mainTexture)
        home = &textureCache.Show(*material.mainTexture, PixelsOfTexture(mesh, first, material), AxesOf(whole.repeats));
    if (!home->IsReady())
        return vertices.resize(first);

    const bool hasUv = material.mainTexture && mesh.uv.size() == count, hasColors = mesh.colors.size() == count;
    Paint paint = whole;
    Color paintedColor = Color::white;
    for (std::size_t index = 0; index < count; ++index)
    {
        Vertex& vertex = vertices[first + index];
        const Vector2 uv = hasUv ? mesh.uv[index] * material.textureScale : Vector2(0.5f);
        vertex.uv = home->uvOrigin + uv * home->uvSize;
        // The paint is worked out anew only when the colour differs from that of the vertex
        // before. It starts with white, the colour that whole was made for.
        if (hasColors && mesh.colors[index] != paintedColor)
            paint = PaintFor(paintedColor = mesh.colors[index], &material);
        vertex.color = paint.multiply;
        vertex.colorAdd = paint.add;
        vertex.colorAdd.a = home->page;
    }
    AddTriangles(*home, whole, first, mesh.triangles.data(), mesh.triangles.size());
    // Needs the four vertices in the order of QUAD.
    if (whole.mode == Batch::Mode::MarkShadow && !hasUv && count == 4)
        AddSoftEdges(first, whole);
}

/// Lets a four-sided shadow fade out within a pixel. It does so outside, so that neighbours leave no gap.
void Painter::AddSoftEdges(std::uint32_t firstVertex, const Paint& paint)
{
    auto& vertices = drawList.vertices;
    const auto corner = [&](int index) {
        // Swapping the last two walks around the outline instead of zigzagging, and the remainder
        // closes it at index 4.
        return vertices[firstVertex + std::array<std::uint32_t, 4>{0, 1, 3, 2}[index % 4]];
    };
    const Vector2 side = corner(1).position - corner(0).position, next = corner(2).position - corner(1).position;
    // The sign of the cross product tells which way the outline turns, so mirrored shapes work
    // too. For sides (1, 0) and (0, 1) it is positive, and the step for the first side becomes (0,
    // -1), away from the shape.
    const float outwards = side.x * next.y - side.y * next.x > 0 ? -1.0f : 1.0f;
    for (int index = 0; index < 4; ++index)
    {
        // Copies, because the push_back calls below may move the vertices in memory.
        const std::array<Vertex, 2> ends{corner(index), corner(index + 1)};
        const Vector2 along = ends[1].position - ends[0].position;
        const float length = glm::length(along);
        // Two corners in one place have no direction to step in, and the division below would
        // fail.
        if (length == 0)
            continue;
        const Vector2 step = Vector2(-along.y, along.x) * (outwards / length);
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (Vertex end : ends)
        {
            // Edge first, then its transparent twin one pixel further out; done for both ends,
            // this is again the order of QUAD.
            vertices.push_back(end);
            end.position += step;
            end.color.a = 0;
            vertices.push_back(end);
        }
        AddTriangles(white->place, paint, first, QUAD, std::size(QUAD));
    }
}

/// On how many pixels a mesh shows its whole texture, going by its first triangle.
Vector2 Painter::PixelsOfTexture(const Mesh& mesh, std::uint32_t firstVertex, const Material& material) const
{
    const Vector2 natural = material.mainTexture->size();
    if (mesh.uv.size() != mesh.vertices.size())
        return natural;
    const std::uint16_t a = mesh.triangles[0], b = mesh.triangles[1], c = mesh.triangles[2];
    const Vertex* vertices = &drawList.vertices[firstVertex];
    const Vector2 side1 = vertices[b].position - vertices[a].position,
                  side2 = vertices[c].position - vertices[a].position;
    const Vector2 uv1 = (mesh.uv[b] - mesh.uv[a]) * material.textureScale;
    const Vector2 uv2 = (mesh.uv[c] - mesh.uv[a]) * material.textureScale;
    // Solves for the screen vectors that one full step of u and of v make. With sides (50, 0) and
    // (0, 80) for uv steps (0.5, 0) and (0, 1) the area is 0.5 and the answer 100 by 80. It is 0
    // when the uv lie on one line, and then the natural size must do.
    const float area = uv1.x * uv2.y - uv2.x * uv1.y;
    if (area == 0)
        return natural;
    return {glm::length(side1 * uv2.y - side2 * uv1.y) / std::abs(area),
        glm::length(side2 * uv1.x - side1 * uv2.x) / std::abs(area)};
}

// The corners count from firstVertex, the stored indices from the start of drawList.vertices.
void Painter::AddTriangles(const AtlasRegion& home, const Paint& paint, std::uint32_t firstVertex,
    const std::uint16_t* corners, std::size_t count)
{
    const Batch batch{paint.mode, home.array, state.clip, static_cast<std::uint32_t>(count)};
    const auto firstIndex = static_cast<std::uint32_t>(indices.size());
    indices.resize(firstIndex + count);
    for (std::size_t index = 0; index < count; ++index)
        indices[firstIndex + index] = firstVertex + corners[index];

    // An item grows only while its indices lie without a gap: one from 12 with 6 goes on at 18. A
    // figure painted as one stays an item of its own, since AppendAsOne handles one figure at a
    // time.
    const bool goesOn =
        batch.mode != Batch::Mode::AddBehindMarked && !items.empty() && items.back().depth == state.depth &&
        items.back().firstIndex + items.back().batch.numIndices == firstIndex && items.back().batch.CanJoin(batch);
    if (goesOn)
        items.back().batch.numIndices += batch.numIndices;
    else
        items.push_back({batch, firstIndex, state.depth});
}

// Two opposite corners suffice as long as the transform turns by right angles only. Sorting them
// by minimum and maximum allows for mirroring.
void Painter::Clip(const Rect& place)
{
    const Vector2 corner = state.toScreen * Vector4(place.x, place.y, 0, 1);
    const Vector2 opposite = state.toScreen * Vector4(place.xMax(), place.yMax(), 0, 1);
    const Vector2 min = glm::round(glm::min(corner, opposite)), max = glm::round(glm::max(corner, opposite));
    ClipToPixels(Rect::FromEdges(min.x, min.y, max.x, max.y));
}

// A new clip lies within the current one. Earlier clips stay in the list, because batches name
// them by index.
void Painter::ClipToPixels(const Rect& pixels)
{
    const Rect outer = drawList.clips[static_cast<std::size_t>(state.clip)];
    drawList.clips.push_back(Intersection(outer, pixels));
    state.clip = static_cast<int>(drawList.clips.size()) - 1;
}

// The greatest depth is painted first. std::sort may swap equals, so those of one depth are told
// apart by firstIndex, which is the order of adding. Items before firstItem keep their places
// below.
void Painter::SortByDepth(std::size_t firstItem)
{
    const auto isFarther = [](const Item& one, const Item& other)
    { return one.depth != other.depth ? one.depth > other.depth : one.firstIndex < other.firstIndex; };
    std::sort(items.begin() + static_cast<std::ptrdiff_t>(firstItem), items.end(), isFarther);
}

// Only appends, so a second call without Begin would paint everything twice.
void Painter::Finish()
{
    for (std::size_t index = 0; index < items.size();)
        if (items[index].batch.mode == Batch::Mode::MarkShadow)
            index = AppendShadows(index);
        else if (items[index].batch.mode == Batch::Mode::AddBehindMarked)
            AppendAsOne(items[index++]);
        else
            Append(items[index].batch, &indices[items[index].firstIndex]), ++index;
}

// Batches hold only a count and follow each other in drawList.indices. After sorting, items that
// were added apart may be neighbours and join here.
void Painter::Append(const Batch& batch, const std::uint32_t* first)
{
    auto& batches = drawList.batches;
    drawList.indices.insert(drawList.indices.end(), first, first + batch.numIndices);
    if (!batches.empty() && batches.back().CanJoin(batch))
        batches.back().numIndices += batch.numIndices;
    else
        batches.push_back(batch);
}

/// All shadows from that item on that are painted one after the other. The answer is the item behind them.
std::size_t Painter::AppendShadows(std::size_t first)
{
    std::size_t end = first;
    while (end < items.size() && items[end].batch.mode == Batch::Mode::MarkShadow)
        ++end;
    const std::span<const Item> shadows(&items[first], end - first);

    // All are as dark as the first.
    const Quad around = AddQuadAround(shadows, drawList.vertices[indices[items[first].firstIndex]].color);
    // The marks are erased around the whole group, set by every shadow in it and darkened once at
    // the end, so overlapping shadows do not add up.
    AppendQuad(around, Batch::Mode::EraseMarks, items[first].batch.clip);
    for (const Item& shadow : shadows)
        Append(shadow.batch, &indices[shadow.firstIndex]);
    AppendQuad(around, Batch::Mode::DarkenMarked, items[first].batch.clip);
    return end;
}

/// The figure's black shadow takes as much from the ground as the figure is opaque. Then its parts fill that up, the
/// frontmost first, each pixel once.
void Painter::AppendAsOne(const Item& item)
{
    // Stays valid, as only the lists of drawList grow below.
    const std::uint32_t* corners = &indices[item.firstIndex];
    const Quad around = AddQuadAround({&item, 1}, Color::clear);
    Batch shadow = item.batch;
    shadow.mode = Batch::Mode::MarkShadow;
    AppendQuad(around, Batch::Mode::EraseMarks, item.batch.clip);
    Append(shadow, corners);
    AppendQuad(around, Batch::Mode::DarkenMarked, item.batch.clip);
    // The shadow has left its marks, and the parts need a clean start to fill each pixel once.
    AppendQuad(around, Batch::Mode::EraseMarks, item.batch.clip);

    auto& vertices = drawList.vertices;
    const auto [lowest, highest] = std::minmax_element(corners, corners + item.batch.numIndices);
    // The distance from a vertex to its copy. If the figure uses 40 to 43 and there are 100
    // vertices, it is 60 and the copies are 100 to 103. The originals keep their opacity for the
    // shadow.
    const auto toCopy = static_cast<std::uint32_t>(vertices.size()) - *lowest;
    for (std::uint32_t index = *lowest; index <= *highest; ++index)
        vertices.push_back(DimmedInsteadOfFaded(vertices[index]));

    Append(item.batch, corners);
    const auto added = std::span(drawList.indices).last(item.batch.numIndices);
    // Turning the whole list around puts the triangle added last first.
    std::ranges::reverse(added);
    for (std::uint32_t& index : added)
        index += toCopy;
}

/// An opaque rectangle of whole pixels.
Painter::Quad Painter::AddQuadAround(std::span<const Item> enclosed, Color32 color)
{
    Vector2 min(INFINITY), max(-INFINITY);
    for (const Item& item : enclosed)
        for (std::uint32_t index = 0; index < item.batch.numIndices; ++index)
        {
            const Vector2 position = drawList.vertices[indices[item.firstIndex + index]].position;
            min = glm::min(min, position), max = glm::max(max, position);
        }
    // Rounding outwards takes in pixels that are only partly covered: 3.2 to 7.5 becomes 3 to 8.
    min = glm::floor(min), max = glm::ceil(max);

    color.a = 255;
    Color32 add;
    add.a = white->place.page;
    const auto corner = static_cast<std::uint32_t>(drawList.vertices.size());
    for (const Vector2 position : {min, {min.x, max.y}, {max.x, min.y}, max})
        drawList.vertices.push_back({position, white->place.uvOrigin + white->place.uvSize * 0.5f, color, add});
    Quad quad;
    std::ranges::transform(QUAD, quad.begin(), [&](std::uint16_t index) { return corner + index; });
    return quad;
}

// Goes straight into the draw list, past the items, so it is painted exactly between what is
// appended before and after it.
void Painter::AppendQuad(const Quad& quad, Batch::Mode mode, int clip)
{
    Append({mode, white->place.array, clip, std::size(QUAD)}, quad.data());
}
