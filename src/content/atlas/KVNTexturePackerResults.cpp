/*
 * Scales packed rectangles to shares of the atlas and lists one part of them in packing order.
 */
#include "content/atlas/KVNTexturePackerResults.h"

void KVNTexturePackerResults::NormalizePackedRects()
{
    // The size itself stays in pixels, so a second call would divide again.
    const float atlasWidth = static_cast<float>(width), atlasHeight = static_cast<float>(height);
    for (Rect& rect : packedRects)
        rect = {rect.x / atlasWidth, rect.y / atlasHeight, rect.width / atlasWidth, rect.height / atlasHeight};
}

std::vector<float> KVNTexturePackerResultsAndroidProxy::Collect(float Rect::*part) const
{
    std::vector<float> values;
    for (const Rect& rect : results.packedRects)
        values.push_back(rect.*part);
    return values;
}
