/*
 * Packs rectangles into a bin that grows until they fit, and draws textures into the places found.
 * PackRectangles inserts the sizes in order and starts afresh with a larger bin when one finds no
 * place, so results match the input by index; PackTextures relies on that. A bin keeps its free
 * space as rectangles that may overlap: Insert picks one by score, cuts the taken area out of all
 * of them and prunes those that have become redundant.
 */
#include "content/atlas/KVNTexturePacker.h"

#include "engine/Engine.h"
#include "engine/world/Material.h"

namespace
{
Rect Truncated(const Rect& rect)
{
    return {std::trunc(rect.x), std::trunc(rect.y), std::trunc(rect.width), std::trunc(rect.height)};
}

bool IsInside(const Rect& inner, const Rect& outer)
{
    return inner.xMin() >= outer.xMin() && inner.yMin() >= outer.yMin() && inner.xMax() <= outer.xMax() &&
           inner.yMax() <= outer.yMax();
}

/// How much of their length two spans share.
float CommonLength(float from, float to, float otherFrom, float otherTo)
{
    // Spans 0 to 10 and 6 to 20 share 4. Spans that lie apart give a negative length, which counts
    // as 0.
    return std::max(std::min(to, otherTo) - std::max(from, otherFrom), 0.0f);
}

Pixels Filled(int width, int height, Color color)
{
    Pixels pixels(width, height);
    const float parts[] = {color.r, color.g, color.b, color.a};
    // Four bytes to a pixel, so the index modulo 4 picks the channel; 0.5 becomes 128.
    for (std::size_t index = 0; index < pixels.bytes.size(); ++index)
        pixels.bytes[index] = static_cast<std::uint8_t>(std::lround(std::clamp(parts[index % 4], 0.0f, 1.0f) * 255));
    return pixels;
}

/// One pixel over another, in the given colour.
void Blend(const std::uint8_t* upper, std::uint8_t* lower, Color color)
{
    // The upper pixel hides its share of the lower one. An upper alpha of 51 in white over an
    // opaque pixel gives shares of 0.2 and 0.8, so red 255 over red 0 becomes 51.
    const float alpha = static_cast<float>(upper[3]) / 255 * color.a;
    const float lowerAlpha = static_cast<float>(lower[3]) / 255 * (1 - alpha), wholeAlpha = alpha + lowerAlpha;
    const float colors[] = {color.r, color.g, color.b};
    // When both pixels are fully transparent the whole alpha is 0, and the loop is skipped so as
    // not to divide by it.
    for (int part = 0; part < 3 && wholeAlpha > 0; ++part)
    {
        const float mixed =
            (static_cast<float>(upper[part]) * colors[part] * alpha + static_cast<float>(lower[part]) * lowerAlpha) /
            wholeAlpha;
        lower[part] = static_cast<std::uint8_t>(std::lround(std::min(mixed, 255.0f)));
    }
    lower[3] = static_cast<std::uint8_t>(std::lround(std::min(wholeAlpha, 1.0f) * 255));
}

/// The rectangle counts from the lower left, rows of pixels from the top.
void Draw(const Pixels& picture, const Rect& place, Color color, Pixels& atlas)
{
    // In an atlas 64 high, a place whose upper edge is at 20 begins in row 44.
    const int left = static_cast<int>(place.x), top = atlas.height - static_cast<int>(place.yMax());
    // The smaller size counts, so a picture larger than its place is cut off and doesn't spill
    // over its neighbours.
    const int width = std::min(picture.width, static_cast<int>(place.width));
    const int height = std::min(picture.height, static_cast<int>(place.height));
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            Blend(picture.At(x, y), atlas.At(left + x, top + y), color);
}

// Packs a small magenta picture and draws the atlas back; packing works when the same bytes
// return. It tries once a frame until that succeeds or the tries run out, and the callback comes
// either way.
Routine CheckFunctionality(int maxTries, KVNTexturePacker::CheckCallback callback)
{
    constexpr int SIDE = 4;
    const Color magenta{1, 0, 1, 1};
    const std::vector<TexturePtr> sentinel{Texture::FromPixels("sentinel", Filled(SIDE, SIDE, magenta))};
    const double start = Engine::instance().clock().Now();

    KVNTexturePacker::TexturePackerFunctionalityCheckResults results;
    while (results.numTries < maxTries)
    {
        ++results.numTries;
        TexturePtr atlas;
        KVNTexturePacker::PackTextures(atlas, sentinel, {}, Color::clear);
        const Pixels seen = atlas ? atlas->Draw({SIDE, SIDE}) : Pixels();
        results.isFunctionalityAvailable = seen.bytes == Filled(SIDE, SIDE, magenta).bytes;
        if (results.isFunctionalityAvailable)
            break;
        co_await NextFrame();
    }
    results.secondsPassed = static_cast<float>(Engine::instance().clock().Now() - start);
    callback(results);
}
}  // namespace

// Packing

KVNTexturePackerResults KVNTexturePacker::PackRectangles(
    std::span<const Vector2> sizes, const Limits& limits, bool normalize)
{
    // A side of 0 would stay 0 however often it was doubled.
    int width = std::max(limits.startWidth, 1), height = std::max(limits.startHeight, 1);
    // After a failed try the smaller side doubles, the width if both are equal: 64 by 64, 128 by
    // 64, 128 by 128. Once a side passes the maximum, the result is empty.
    while (std::max(width, height) <= limits.maximumSize)
    {
        KVNTexturePacker bin(width, height);
        KVNTexturePackerResults results{width, height};
        for (const Vector2 size : sizes)
        {
            const Storage place = bin.InsertPadded(size, limits.padding);
            // One size without a place ends the try. The list then stays shorter than the input,
            // which is how the failure is noticed below.
            if (place.rect.width <= 0 || place.rect.height <= 0)
                break;
            // Padding was reserved as part of the place and comes off again here: with a padding
            // of 2, a picture 10 wide takes 12 from the bin and is reported as 10, with the gap on
            // its right.
            const float paddingX = place.paddingX ? static_cast<float>(limits.padding) : 0,
                        paddingY = place.paddingY ? static_cast<float>(limits.padding) : 0;
            results.packedRects.push_back(
                {place.rect.x, place.rect.y, place.rect.width - paddingX, place.rect.height - paddingY});
        }
        if (results.packedRects.size() == sizes.size())
        {
            if (normalize)
                results.NormalizePackedRects();
            return results;
        }
        (height >= width ? width : height) *= 2;
    }
    return {};
}

KVNTexturePackerResults KVNTexturePacker::PackRectangles(std::span<const float> widths, std::span<const float> heights)
{
    std::vector<Vector2> sizes;
    // When one list is longer, its surplus is ignored.
    for (std::size_t index = 0; index < std::min(widths.size(), heights.size()); ++index)
        sizes.push_back({widths[index], heights[index]});
    return PackRectangles(sizes);
}

KVNTexturePackerResults KVNTexturePacker::PackTextures(TexturePtr& atlasTexture, std::span<const TexturePtr> textures,
    const Limits& limits, Color backgroundColor, const Material* material)
{
    std::vector<Vector2> sizes;
    for (const TexturePtr& texture : textures)
        sizes.push_back(texture->size());
    KVNTexturePackerResults results = PackRectangles(sizes, limits);
    // Left before the caller's texture is touched, so a failure keeps the old one.
    if (results.IsEmpty())
        return results;

    Pixels atlas = Filled(results.width, results.height, backgroundColor);
    for (std::size_t index = 0; index < textures.size(); ++index)
        Draw(textures[index]->Draw(Vector2Int(sizes[index])), results[index], material ? material->color : Color::white,
            atlas);
    atlasTexture = Texture::FromPixels(atlasTexture ? atlasTexture->name() : "KVNAtlas", std::move(atlas));
    atlasTexture->hasMipmaps = false;
    // Only now, as drawing needs the rectangles in pixels.
    results.NormalizePackedRects();
    return results;
}

void KVNTexturePacker::WaitUntilTexturePackerFunctionalityIsAvailable(
    Component& host, int maxTries, CheckCallback callback)
{
    // Without a callback nobody would learn the answer, so no routine starts.
    if (callback)
        host.StartRoutine(CheckFunctionality(maxTries, std::move(callback)));
}

// One atlas

void KVNTexturePacker::Init(int width, int height)
{
    binWidth = width;
    binHeight = height;
    usedRectangles.clear();
    freeRectangles = {{0, 0, static_cast<float>(width), static_cast<float>(height)}};
}

/// With padding on both sides if there is room for it, else on one, else on none.
KVNTexturePacker::Storage KVNTexturePacker::InsertPadded(Vector2 size, int padding)
{
    const Vector2Int whole(size);
    // An Insert that finds no room leaves the bin as it was, so each weaker choice starts from the
    // same state. Padding in width alone is tried before padding in height alone.
    for (const auto& [paddingX, paddingY] : {std::pair(true, true), {true, false}, {false, true}, {false, false}})
    {
        const Rect rect = Insert(whole.x + (paddingX ? padding : 0), whole.y + (paddingY ? padding : 0),
            FreeRectChoiceHeuristic::RectBestAreaFit);
        if (rect.width > 0 && rect.height > 0)
            return {rect, paddingX, paddingY};
    }
    return {};
}

Rect KVNTexturePacker::Insert(int width, int height, FreeRectChoiceHeuristic heuristic)
{
    const Rect* best = nullptr;
    Score bestScore;
    for (const Rect& candidate : freeRectangles)
    {
        if (candidate.width < static_cast<float>(width) || candidate.height < static_cast<float>(height))
            continue;
        const Score score = ScoreOf(Truncated(candidate), width, height, heuristic);
        // Lower scores are better, and among equals the first candidate stays.
        if (best && score >= bestScore)
            continue;
        best = &candidate;
        bestScore = score;
    }
    if (!best)
        return {};

    // Copied out before the split, because best points into the list that SplitFreeRectangles
    // replaces. The corner is cut to whole numbers so that pictures start on whole pixels.
    const Rect placed{std::trunc(best->x), std::trunc(best->y), static_cast<float>(width), static_cast<float>(height)};
    SplitFreeRectangles(placed);
    PruneFreeRectangles();
    usedRectangles.push_back(placed);
    return placed;
}

// Gives a main number and one for ties. For 10 by 4 in a free 12 by 10 the leftovers are 2 and 6:
// the short side rule gives 2 then 6, the long side rule 6 then 2, and the area rule 120 - 40 = 80
// then 2.
KVNTexturePacker::Score KVNTexturePacker::ScoreOf(
    const Rect& freeRectangle, int width, int height, FreeRectChoiceHeuristic heuristic) const
{
    const Vector2 size(width, height), leftover = freeRectangle.size() - size;
    const auto [shortLeftover, longLeftover] = std::minmax({leftover.x, leftover.y});
    switch (heuristic)
    {
    case FreeRectChoiceHeuristic::RectBestShortSideFit:
        return {shortLeftover, longLeftover};
    case FreeRectChoiceHeuristic::RectBestLongSideFit:
        return {longLeftover, shortLeftover};
    case FreeRectChoiceHeuristic::RectBottomLeftRule:
        return {freeRectangle.y + size.y, freeRectangle.x};
    case FreeRectChoiceHeuristic::RectContactPointRule:
        // More contact is better but lower scores win, hence the minus.
        return {-ContactScore({freeRectangle.x, freeRectangle.y, size.x, size.y}), 0};
    default:
        return {freeRectangle.width * freeRectangle.height - size.x * size.y, shortLeftover};
    }
}

/// How much of its border would lie against the atlas's edges and its neighbours.
float KVNTexturePacker::ContactScore(const Rect& rect) const
{
    float score = 0;
    // A 10 by 4 rectangle in the lower left corner of a larger, empty bin scores 4 for its left
    // side and 10 for its bottom, 14 in all.
    if (rect.xMin() == 0 || rect.xMax() == static_cast<float>(binWidth))
        score += rect.height;
    if (rect.yMin() == 0 || rect.yMax() == static_cast<float>(binHeight))
        score += rect.width;
    for (const Rect& used : usedRectangles)
    {
        // Exact comparison works because Insert places rectangles at whole coordinates with whole
        // sizes.
        if (used.xMin() == rect.xMax() || used.xMax() == rect.xMin())
            score += CommonLength(used.yMin(), used.yMax(), rect.yMin(), rect.yMax());
        if (used.yMin() == rect.yMax() || used.yMax() == rect.yMin())
            score += CommonLength(used.xMin(), used.xMax(), rect.xMin(), rect.xMax());
    }
    return score;
}

/// What is left of each, as up to four rectangles that are as large as can be and may overlap.
void KVNTexturePacker::SplitFreeRectangles(const Rect& taken)
{
    // Taking 4 by 4 from the lower left of a free 10 by 10 leaves 10 by 6 above and 6 by 10 on the
    // right, which share a 6 by 6 corner. As one place can lie in several free rectangles, each of
    // them has to be cut, or the same space would be given out twice.
    std::vector<Rect> untouched, pieces;
    for (const Rect& free : freeRectangles)
    {
        if (!Overlaps(free, taken))
        {
            untouched.push_back(free);
            continue;
        }
        if (taken.yMin() > free.yMin())
            pieces.push_back(Rect::FromEdges(free.xMin(), free.yMin(), free.xMax(), taken.yMin()));
        if (taken.yMax() < free.yMax())
            pieces.push_back(Rect::FromEdges(free.xMin(), taken.yMax(), free.xMax(), free.yMax()));
        if (taken.xMin() > free.xMin())
            pieces.push_back(Rect::FromEdges(free.xMin(), free.yMin(), taken.xMin(), free.yMax()));
        if (taken.xMax() < free.xMax())
            pieces.push_back(Rect::FromEdges(taken.xMax(), free.yMin(), free.xMax(), free.yMax()));
    }
    freeRectangles = std::move(untouched);
    freeRectangles.insert(freeRectangles.end(), pieces.begin(), pieces.end());
}

/// One that lies in another says nothing new.
void KVNTexturePacker::PruneFreeRectangles()
{
    for (std::size_t index = 0; index < freeRectangles.size();)
    {
        const auto here = freeRectangles.begin() + static_cast<std::ptrdiff_t>(index);
        // Looking at later rectangles is enough, since the earlier ones have already been compared
        // with this one.
        if (std::any_of(here + 1, freeRectangles.end(), [&](const Rect& other) { return IsInside(*here, other); }))
        {
            // The next rectangle moves to this index, so the index stays. Of two equal ones the
            // later survives.
            freeRectangles.erase(here);
            continue;
        }
        const Rect outer = *here;
        const auto isCovered = [&](const Rect& other) { return IsInside(other, outer); };
        freeRectangles.erase(std::remove_if(here + 1, freeRectangles.end(), isCovered), freeRectangles.end());
        ++index;
    }
}
