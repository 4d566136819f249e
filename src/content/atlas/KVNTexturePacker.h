#pragma once

#include <functional>
#include <span>

#include "content/atlas/KVNTexturePackerResults.h"
#include "engine/pictures/Texture.h"

class Component;
class Material;

struct KVNTexturePackerLimits
{
    int startWidth = 4, startHeight = 4;
    /// Between neighbours, as far as there is room.
    int padding = 1;
    /// Of a texture that every device can show.
    int maximumSize = 4096;
};

/// Puts many small textures into one large one, without turning them (maximal rectangles).
class KVNTexturePacker
{
public:
    using Limits = KVNTexturePackerLimits;

    enum class FreeRectChoiceHeuristic
    {
        RectBestShortSideFit,
        RectBestLongSideFit,
        RectBestAreaFit,
        RectBottomLeftRule,
        RectContactPointRule
    };

    /// The atlas begins at the starting size, and its shorter side doubles until everything fits.
    static KVNTexturePackerResults PackRectangles(
        std::span<const Vector2> sizes, const Limits& limits = {}, bool normalize = false);
    static KVNTexturePackerResults PackRectangles(std::span<const float> widths, std::span<const float> heights);

    /// Also draws them, over that background and in the material's colour. When they don't fit, the atlas texture stays
    /// as it is and the result is empty.
    static KVNTexturePackerResults PackTextures(TexturePtr& atlasTexture, std::span<const TexturePtr> textures,
        const Limits& limits, Color backgroundColor, const Material* material = nullptr);

    struct TexturePackerFunctionalityCheckResults
    {
        bool isFunctionalityAvailable = false;
        int numTries = 0;
        float secondsPassed = 0;
    };
    using CheckCallback = std::function<void(const TexturePackerFunctionalityCheckResults&)>;
    /// Packs a small texture and looks whether it comes out as it went in, once a frame until it does.
    static void WaitUntilTexturePackerFunctionalityIsAvailable(Component& host, int maxTries, CheckCallback callback);

    // One atlas that is being filled
    KVNTexturePacker(int width, int height) { Init(width, height); }
    void Init(int width, int height);
    /// All zero when there is no room.
    Rect Insert(int width, int height, FreeRectChoiceHeuristic heuristic);

private:
    struct Storage
    {
        Rect rect;
        bool paddingX = false, paddingY = false;
    };

    /// The smaller the better; the second decides between equals.
    using Score = std::pair<float, float>;

    Storage InsertPadded(Vector2 size, int padding);
    Score ScoreOf(const Rect& freeRectangle, int width, int height, FreeRectChoiceHeuristic heuristic) const;
    float ContactScore(const Rect& rect) const;
    void SplitFreeRectangles(const Rect& taken);
    void PruneFreeRectangles();

    int binWidth = 0, binHeight = 0;
    std::vector<Rect> usedRectangles, freeRectangles;
};
