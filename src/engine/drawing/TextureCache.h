#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/drawing/ShelfPacker.h"
#include "engine/files/Worker.h"
#include "engine/pictures/Texture.h"

class GradientMapMaterial;
class TextureCache;

/// Where something lies on the GPU.
struct AtlasRegion
{
    static constexpr int NOWHERE = -1, SHARED_PAGES = 0;

    /// Index of the array of pages; each texture that can't share has an array of its own.
    int array = NOWHERE;
    std::uint8_t page = 0;
    /// Its lower left corner and its size, in texture coordinates.
    Vector2 uvOrigin{0}, uvSize{0};

    bool IsReady() const { return array != NOWHERE; }
};

/// Something that lives in the texture cache for as long as somebody holds it. It may be evicted while it isn't shown,
/// and then has no place.
struct CacheItem
{
    AtlasRegion place;
    int lastShown = 0;

private:
    friend class TextureCache;
    const TextureCache* cache = nullptr;
    /// It keeps its own array even while nobody sees it.
    bool isExpected = false;
    std::optional<ShelfPacker::Place> shelf;
};

/// Keeps everything that is shown on the GPU: textures, each rasterised for the size in which it is shown, and glyphs.
///
/// The small ones share the pages of an atlas, so that most is drawn in one batch; when that is full, the least
/// recently used (LRU) are evicted. Textures are rasterised on workers; one that comes to rest at another size is
/// rasterised anew and looks a little soft until then. It knows nothing of OpenGL: the renderer fetches what there is
/// to send.
class TextureCache
{
public:
    struct Array
    {
        Vector2Int size{0};
        int pages = 0;  // none: not in use
        glm::bvec2 repeats{false};
        /// On the axes on which it repeats.
        TextureWrapMode wrapMode = TextureWrapMode::Repeat;
        int levels = 1;

        bool operator==(const Array&) const = default;
    };
    /// Within the shared pages, from the old array to the new one.
    struct Move
    {
        ShelfPacker::Place from, to;
        Vector2Int size;
    };
    struct Upload
    {
        int array, page;
        Vector2Int position;
        std::vector<Pixels> levels;
    };

    TextureCache();
    ~TextureCache();

    // While painting
    /// Shown on about that many pixels, which need not be whole. `repeats`: it is shown beyond its edges on that
    /// axis. One that is streamed doesn't count as missing until it is there.
    const AtlasRegion& Show(
        const Texture& texture, Vector2 pixels, glm::bvec2 repeats = glm::bvec2(false), bool isStreamed = false);
    void Show(CacheItem& item) { item.lastShown = frame; }
    /// That texture in the colours of the material. It is kept for as long as the texture.
    const Texture& Recolored(const Texture& texture, const GradientMapMaterial& material);
    /// Takes in a picture that is ready, its colours multiplied by alpha.
    void Insert(const std::shared_ptr<CacheItem>& item, const Pixels& pixels);

    // Around painting
    void BeginFrame();
    /// Queues everything that was shown without being there, or in a size that doesn't suit it. `mustBeWhole`:
    /// streamed textures count as missing too.
    void QueueRasterising(bool mustBeWhole = false);
    /// Whether something that is shown has never been rasterised.
    bool IsIncomplete() const { return numMissing > 0; }
    /// Waits until nothing is missing any more, but no longer than that. The answer tells whether something came: then
    /// everything has to be painted again.
    bool WaitForRasterised(float seconds);

    /// Rasterises it now for showing it in that size soon. Until then it isn't made smaller either: what waits in a
    /// small place is sharp at once when it comes near.
    void Prepare(const Texture& texture, Vector2 pixels);
    /// What was prepared so far may give back its memory when it is not shown for a while.
    void ForgetPreparations();
    /// Gives back the memory of what isn't shown now, as after the end of a large screen. What was prepared stays.
    void ReleaseUnseen() { TidyUp(/*framesUnseen*/ 1); }

    // For the renderer
    const std::vector<Array>& arrays() const { return _arrays; }
    const std::vector<Upload>& waitingUploads() const { return uploads; }
    std::vector<Upload> TakeUploads() { return std::exchange(uploads, {}); }
    /// There is no room for it yet; it comes again with the next picture.
    void Postpone(Upload upload) { uploads.push_back(std::move(upload)); }
    /// Unless this is empty, the shared pages keep nothing else.
    const std::vector<Move>& waitingMoves() const { return moves; }
    std::vector<Move> TakeMoves() { return std::exchange(moves, {}); }

private:
    struct Rasterised
    {
        std::shared_ptr<Texture::CacheEntry> entry;
        Vector2 queuedSize;
        Vector2Int size;
        bool shares;
        std::vector<Pixels> levels;
    };

    Texture::CacheEntry& EntryOf(const Texture& texture);
    void QueueRasterising(Texture::CacheEntry& entry, Vector2 pixels);
    bool PlaceRasterised();
    void Place(Rasterised drawing);
    void PlaceInAtlas(CacheItem& item, Vector2Int size, std::vector<Pixels> levels);
    static void PutOnShelf(CacheItem& item, Vector2Int size, ShelfPacker::Place shelf);
    void PlaceAlone(CacheItem& item, glm::bvec2 repeats, TextureWrapMode wrapMode, std::vector<Pixels> levels);
    int AddArray(const Array& form);
    void Evict(CacheItem& item);
    ShelfPacker::Place AllocateInAtlas(Vector2Int size);
    bool EvictLeastRecentlyUsed();
    void TidyUp(int framesUnseen);
    void EvictLargeUnseen(int framesUnseen);
    void RepackAtlas(int framesUnseen);
    bool ForgetUnowned();

    int frame = 1;
    int lastGrown = 0;
    int numMissing = 0;
    std::vector<Array> _arrays;
    std::vector<Upload> uploads;
    std::vector<Move> moves;
    ShelfPacker packer;
    std::vector<std::shared_ptr<CacheItem>> items;
    std::vector<Texture::CacheEntry*> shown;

    std::mutex mutex;
    std::condition_variable hasRasterised;
    std::vector<Rasterised> drawn;
    Worker workers{3};  // last: they end first
};
