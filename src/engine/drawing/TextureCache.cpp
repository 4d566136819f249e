#include "engine/drawing/TextureCache.h"

#include <cstring>

#include <malloc.h>

#include "engine/basics/Console.h"
#include "engine/world/GradientMapMaterial.h"

namespace
{
constexpr int PAGE_SIZE = 1024;
/// Small cats and shrinking panels are shown from halved and quartered copies.
constexpr int LEVELS = 3;
/// Keeps neighbours apart, even in the smallest copy.
constexpr int MARGIN = 1 << (LEVELS - 1);
constexpr int LARGEST = 4096;
/// Frames after which a picture that nobody sees gives back its memory.
constexpr int FRAMES_UNSEEN = 1200;
/// Pixels of large pictures that are kept although nobody sees them: about two screens of a phone.
constexpr int MOST_PIXELS_UNSEEN = 4 << 20;
constexpr int FRAMES_BETWEEN_TIDYINGS = 64;
/// The atlas keeps that many, so that a screen that opens finds room. Growing copies everything: it costs a frame.
constexpr int FEWEST_PAGES = 2;
/// Minutes after it last grew, the atlas may shrink again. What needed the room mostly comes again, as after every win.
constexpr int FRAMES_TO_KEEP_PAGES = 18'000;
/// Frames at one size after which a texture is drawn anew for it.
constexpr int FRAMES_AT_REST = 6;

void MultiplyByAlpha(Pixels& pixels)
{
    for (std::size_t index = 0; index < pixels.bytes.size(); index += 4)
        for (std::size_t part = 0; part < 3; ++part)
        {
            std::uint8_t& value = pixels.bytes[index + part];
            value = static_cast<std::uint8_t>((value * pixels.bytes[index + 3] + 127) / 255);
        }
}

/// What is larger gets an array of its own. Among the small ones, a large picture that comes and goes would need whole
/// pages, of which there would be more and more, each kept by a few glyphs.
bool CanShareAPage(Vector2Int size)
{
    return std::max(size.x, size.y) <= PAGE_SIZE - 2 * MARGIN && size.x * size.y <= PAGE_SIZE * PAGE_SIZE / 8;
}

Vector2Int WithMargin(Vector2Int size)
{
    return (size + 3 * MARGIN - 1) / MARGIN * MARGIN;
}

/// The outermost pixels go on into the margin, so that a smooth edge fades and a hard one stays hard.
Pixels WithMargin(const Pixels& pixels)
{
    const Vector2Int size = WithMargin(Vector2Int(pixels.width, pixels.height));
    Pixels framed(size.x, size.y);
    for (int y = 0; y < framed.height; ++y)
    {
        const int row = std::clamp(y - MARGIN, 0, pixels.height - 1);
        for (int x = 0; x < MARGIN; ++x)
            std::memcpy(framed.At(x, y), pixels.At(0, row), 4);
        std::memcpy(framed.At(MARGIN, y), pixels.At(0, row), static_cast<std::size_t>(pixels.width) * 4);
        for (int x = MARGIN + pixels.width; x < framed.width; ++x)
            std::memcpy(framed.At(x, y), pixels.At(pixels.width - 1, row), 4);
    }
    return framed;
}

Pixels Halved(const Pixels& pixels)
{
    Pixels half(pixels.width / 2, pixels.height / 2);
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
        {
            const std::uint8_t *upper = pixels.At(2 * x, 2 * y), *lower = pixels.At(2 * x, 2 * y + 1);
            for (int part = 0; part < 4; ++part)
                half.At(x, y)[part] =
                    static_cast<std::uint8_t>((upper[part] + upper[part + 4] + lower[part] + lower[part + 4] + 2) / 4);
        }
    return half;
}

/// The picture and its mipmaps.
std::vector<Pixels> MipLevelsOf(Pixels pixels)
{
    std::vector<Pixels> levels;
    levels.push_back(std::move(pixels));
    while (levels.size() < LEVELS && std::min(levels.back().width, levels.back().height) > 1)
        levels.push_back(Halved(levels.back()));
    return levels;
}

/// What is shown in less than a quarter of that size is on its way, or hidden.
bool IsTiny(Vector2 pixels, Vector2 size)
{
    return !(pixels.x * 4 >= size.x && pixels.y * 4 >= size.y);
}

bool IsAbout(Vector2 one, Vector2 other)
{
    return glm::all(glm::lessThan(glm::abs(one - other), Vector2(0.75f)));
}
}  // namespace

/// What the cache knows of a texture.
struct Texture::CacheEntry : CacheItem
{
    std::weak_ptr<CacheEntry> self;
    std::string name;
    Drawing drawing;
    Vector2 naturalSize;
    bool isScalable, hasMipmaps;
    glm::bvec2 repeats{false};
    TextureWrapMode wrapMode = TextureWrapMode::Repeat;
    std::vector<std::pair<std::vector<Color>, TexturePtr>> recolored;

    Vector2 size{0};        // for which it was drawn
    Vector2 queuedSize{0};  // for which it is being drawn
    Vector2 wanted{0};      // the largest size in this frame
    Vector2 lastWanted{0};
    Vector2 prepared{0};  // the smallest size for which it is drawn
    int framesAtRest = 0;
    bool isAwaited = false;  // in this frame

    bool IsMissing() const { return isAwaited && !place.IsReady(); }
};

TextureCache::TextureCache() : packer({PAGE_SIZE, PAGE_SIZE})
{
    _arrays.push_back({.size = {PAGE_SIZE, PAGE_SIZE}, .pages = 1, .levels = LEVELS});
}

TextureCache::~TextureCache()
{
    // Textures and glyphs live longer, and another cache may come to lie at the same address.
    for (const auto& item : items)
    {
        item->cache = nullptr;
        item->place = {};
    }
}

Texture::CacheEntry& TextureCache::EntryOf(const Texture& texture)
{
    if (texture.entry && texture.entry->cache == this)
        return *texture.entry;
    auto entry = std::make_shared<Texture::CacheEntry>();
    entry->cache = this;
    entry->self = entry;
    entry->name = texture.name();
    entry->drawing = texture.drawing;
    entry->naturalSize = texture.size();
    entry->isScalable = texture.isScalable;
    entry->hasMipmaps = texture.hasMipmaps;
    texture.entry = entry;
    items.push_back(entry);
    return *entry;
}

const AtlasRegion& TextureCache::Show(const Texture& texture, Vector2 pixels, glm::bvec2 repeats, bool isStreamed)
{
    Texture::CacheEntry& entry = EntryOf(texture);
    if (entry.lastShown != frame)
    {
        entry.lastShown = frame;
        entry.wanted = pixels;
        entry.isAwaited = false;
        shown.push_back(&entry);
    }
    else
        entry.wanted = glm::max(entry.wanted, pixels);
    entry.isAwaited |= !isStreamed;

    repeats = repeats || entry.repeats;
    if (repeats != entry.repeats || (glm::any(repeats) && texture.wrapMode != entry.wrapMode))
    {
        entry.repeats = repeats;
        entry.wrapMode = texture.wrapMode;
        Evict(entry);
        entry.queuedSize = Vector2(0);
    }
    return entry.place;
}

const Texture& TextureCache::Recolored(const Texture& texture, const GradientMapMaterial& material)
{
    auto& known = EntryOf(texture).recolored;
    for (const auto& [colors, recolored] : known)
        if (colors == material.colors())
            return *recolored;

    const auto draw = [drawing = texture.drawing, colors = material.colors()](Vector2Int size)
    {
        Pixels picture = drawing(size);
        GradientMapMaterial::Recolor(picture, colors);
        return picture;
    };
    const auto recolored = std::make_shared<Texture>(texture.name(), texture.size(), draw, texture.isScalable);
    recolored->wrapMode = texture.wrapMode;
    known.emplace_back(material.colors(), recolored);
    return *known.back().second;
}

void TextureCache::Prepare(const Texture& texture, Vector2 pixels)
{
    Texture::CacheEntry& entry = EntryOf(texture);
    entry.prepared = pixels;
    entry.isExpected = true;
    entry.lastShown = frame;
    const bool isThere = entry.place.IsReady() && IsAbout(entry.size, pixels);
    if (!isThere && !IsAbout(entry.queuedSize, pixels))
        QueueRasterising(entry, pixels);
}

void TextureCache::ForgetPreparations()
{
    for (const auto& item : items)
        item->isExpected = false;
}

void TextureCache::BeginFrame()
{
    ++frame;
    shown.clear();
    if (frame % FRAMES_BETWEEN_TIDYINGS == 0)
        TidyUp(FRAMES_UNSEEN);
    PlaceRasterised();
}

void TextureCache::QueueRasterising(bool mustBeWhole)
{
    numMissing = 0;
    for (Texture::CacheEntry* entry : shown)
    {
        const Vector2 wanted = glm::max(entry->wanted, entry->prepared);
        entry->isAwaited |= mustBeWhole;
        numMissing += entry->IsMissing();
        if (!entry->place.IsReady())
        {
            if (entry->queuedSize == Vector2(0))
                QueueRasterising(*entry, IsTiny(wanted, entry->naturalSize) ? entry->naturalSize : wanted);
            continue;
        }
        entry->framesAtRest = IsAbout(wanted, entry->lastWanted) ? entry->framesAtRest + 1 : 0;
        entry->lastWanted = wanted;
        const bool suits = !entry->isScalable || IsAbout(wanted, entry->size) || IsTiny(wanted, entry->size);
        // What grows to several times its size would be a blur if it had to come to rest first.
        const bool isOutgrown =
            entry->queuedSize == Vector2(0) && glm::all(glm::greaterThan(wanted, entry->size * 2.0f));
        if (!suits && (entry->framesAtRest == FRAMES_AT_REST || isOutgrown))
            QueueRasterising(*entry, wanted);
    }
}

void TextureCache::QueueRasterising(Texture::CacheEntry& entry, Vector2 pixels)
{
    if (!entry.isScalable)
        pixels = entry.naturalSize;
    entry.queuedSize = pixels;
    const Vector2Int size =
        glm::clamp(Vector2Int(glm::round(glm::min(pixels, Vector2(LARGEST)))), Vector2Int(1), Vector2Int(LARGEST));
    const bool shares = !glm::any(entry.repeats) && CanShareAPage(size);

    const auto draw = [this, owner = entry.self.lock(), pixels, size, shares]
    {
        Pixels picture;
        try
        {
            picture = owner->drawing(size);
        }
        catch (const std::exception& problem)
        {
            Console::Error("Picture " + owner->name + ": " + problem.what());
            picture = Pixels::Placeholder(size);
        }
        MultiplyByAlpha(picture);
        const Vector2Int drawnSize{picture.width, picture.height};
        std::vector<Pixels> levels;
        if (shares || owner->hasMipmaps)
            levels = MipLevelsOf(shares ? WithMargin(picture) : std::move(picture));
        else
            levels.push_back(std::move(picture));

        std::lock_guard lock(mutex);
        drawn.push_back({owner, pixels, drawnSize, shares, std::move(levels)});
        hasRasterised.notify_one();
    };
    workers.Do(draw);
}

bool TextureCache::WaitForRasterised(float seconds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
    bool hasChanged = false;
    while (numMissing > 0)
    {
        {
            std::unique_lock lock(mutex);
            if (!hasRasterised.wait_until(lock, end, [&] { return !drawn.empty(); }))
                break;
        }
        hasChanged |= PlaceRasterised();
        numMissing = static_cast<int>(
            std::count_if(shown.begin(), shown.end(), [](const auto* entry) { return entry->IsMissing(); }));
    }
    return hasChanged;
}

bool TextureCache::PlaceRasterised()
{
    std::vector<Rasterised> fresh;
    {
        std::lock_guard lock(mutex);
        fresh.swap(drawn);
    }
    for (Rasterised& drawing : fresh)
        Place(std::move(drawing));
    return !fresh.empty();
}

void TextureCache::Place(Rasterised drawing)
{
    Texture::CacheEntry& entry = *drawing.entry;
    const bool mayNotShare = drawing.shares && glm::any(entry.repeats);
    if (entry.queuedSize != drawing.queuedSize || mayNotShare)
        return;  // another one has been queued since
    entry.queuedSize = Vector2(0);
    entry.size = drawing.queuedSize;
    Evict(entry);
    if (drawing.shares)
        PlaceInAtlas(entry, drawing.size, std::move(drawing.levels));
    else
        PlaceAlone(entry, entry.repeats, entry.wrapMode, std::move(drawing.levels));
}

void TextureCache::Insert(const std::shared_ptr<CacheItem>& item, const Pixels& pixels)
{
    if (std::exchange(item->cache, this) != this)
        items.push_back(item);
    item->lastShown = frame;
    if (CanShareAPage({pixels.width, pixels.height}))
        PlaceInAtlas(*item, {pixels.width, pixels.height}, MipLevelsOf(WithMargin(pixels)));
    else
        PlaceAlone(*item, /*repeats*/ glm::bvec2(false), TextureWrapMode::Clamp, MipLevelsOf(pixels));
}

void TextureCache::PlaceInAtlas(CacheItem& item, Vector2Int size, std::vector<Pixels> levels)
{
    PutOnShelf(item, size, AllocateInAtlas({levels[0].width, levels[0].height}));
    uploads.push_back({AtlasRegion::SHARED_PAGES, item.shelf->page, item.shelf->position, std::move(levels)});
}

void TextureCache::PutOnShelf(CacheItem& item, Vector2Int size, ShelfPacker::Place shelf)
{
    item.shelf = shelf;
    const Vector2Int corner = shelf.position + MARGIN;
    item.place.array = AtlasRegion::SHARED_PAGES;
    item.place.page = static_cast<std::uint8_t>(shelf.page);
    item.place.uvOrigin = Vector2(corner.x, corner.y + size.y) / static_cast<float>(PAGE_SIZE);
    item.place.uvSize = Vector2(size.x, -size.y) / static_cast<float>(PAGE_SIZE);
}

void TextureCache::PlaceAlone(CacheItem& item, glm::bvec2 repeats, TextureWrapMode wrapMode, std::vector<Pixels> levels)
{
    const Vector2Int size{levels[0].width, levels[0].height};
    item.place = {
        AddArray({size, /*pages*/ 1, repeats, wrapMode, static_cast<int>(levels.size())}), 0, {0, 1}, {1, -1}};
    uploads.push_back({item.place.array, 0, {0, 0}, std::move(levels)});
}

int TextureCache::AddArray(const Array& form)
{
    const auto free = std::find_if(_arrays.begin(), _arrays.end(), [](const Array& array) { return array.pages == 0; });
    const auto array = free == _arrays.end() ? _arrays.emplace(free) : free;
    *array = form;
    return static_cast<int>(array - _arrays.begin());
}

void TextureCache::Evict(CacheItem& item)
{
    if (item.shelf)
        packer.Remove(*item.shelf);
    else if (item.place.IsReady())
        _arrays[static_cast<std::size_t>(item.place.array)].pages = 0;
    item.shelf.reset();
    item.place = {};
}

ShelfPacker::Place TextureCache::AllocateInAtlas(Vector2Int size)
{
    for (;;)
    {
        if (const auto place = packer.Add(size))
            return *place;
        if (!EvictLeastRecentlyUsed())
        {
            packer.AddPages(1);
            _arrays[AtlasRegion::SHARED_PAGES].pages = packer.pageCount();
            lastGrown = frame;
        }
    }
}

/// Evicts what nobody holds any more, else what has not been shown for the longest time.
bool TextureCache::EvictLeastRecentlyUsed()
{
    if (ForgetUnowned())
        return true;
    CacheItem* longestUnseen = nullptr;
    for (const auto& item : items)
        if (item->shelf && item->lastShown < frame - 1 &&
            (!longestUnseen || item->lastShown < longestUnseen->lastShown))
            longestUnseen = item.get();
    if (longestUnseen)
        Evict(*longestUnseen);
    return longestUnseen;
}

/// Lets go of what nobody holds any more, and of what has not been shown for a while.
void TextureCache::TidyUp(int framesUnseen)
{
    ForgetUnowned();
    EvictLargeUnseen(framesUnseen);
    RepackAtlas(framesUnseen);
}

void TextureCache::EvictLargeUnseen(int framesUnseen)
{
    std::vector<CacheItem*> unseen;
    for (const auto& item : items)
        if (item->place.array > AtlasRegion::SHARED_PAGES && !item->isExpected && item->lastShown < frame - 1)
            unseen.push_back(item.get());
    std::ranges::sort(unseen, std::greater(), &CacheItem::lastShown);

    int pixels = 0;
    bool hasScreenGone = false;
    for (CacheItem* item : unseen)
    {
        const Vector2Int size = _arrays[static_cast<std::size_t>(item->place.array)].size;
        pixels += size.x * size.y;
        const bool isLongGone = item->lastShown < frame - framesUnseen;
        hasScreenGone |= isLongGone;
        if (pixels > MOST_PIXELS_UNSEEN || isLongGone)
            Evict(*item);
    }
    // All else that such a screen needed lies free by now, but in pieces that the heap returns only when it is asked.
    if (hasScreenGone)
        workers.Do([] { malloc_trim(0); });
}

/// Moves the atlas onto fewer pages once the crowded screen that needed them has been gone for a while.
void TextureCache::RepackAtlas(int framesUnseen)
{
    if (packer.pageCount() <= FEWEST_PAGES || frame - lastGrown < FRAMES_TO_KEEP_PAGES || !uploads.empty() ||
        !moves.empty())
        return;
    struct Candidate
    {
        CacheItem* item;
        bool isNeeded;
        Vector2Int size;
        std::optional<ShelfPacker::Place> shelf;
    };
    std::vector<Candidate> candidates;
    for (const auto& item : items)
        if (item->shelf)
            candidates.push_back({item.get(), item->isExpected || item->lastShown >= frame - framesUnseen,
                glm::abs(item->place.uvSize) * static_cast<float>(PAGE_SIZE), std::nullopt});
    // What is needed comes first, and of that the highest, so that the shelves get full. The rest may fill the gaps.
    std::ranges::sort(candidates, std::greater(),
        [](const Candidate& candidate) { return std::tuple(candidate.isNeeded, candidate.size.y, candidate.size.x); });

    ShelfPacker tight({PAGE_SIZE, PAGE_SIZE}, FEWEST_PAGES);
    for (Candidate& candidate : candidates)
    {
        candidate.shelf = tight.Add(WithMargin(candidate.size));
        if (candidate.shelf || !candidate.isNeeded)
            continue;
        tight.AddPages(1);
        if (tight.pageCount() == packer.pageCount())
            return;
        candidate.shelf = tight.Add(WithMargin(candidate.size));
    }

    for (const auto& [item, isNeeded, size, shelf] : candidates)
        if (shelf)
        {
            moves.push_back({*item->shelf, *shelf, WithMargin(size)});
            PutOnShelf(*item, size, *shelf);
        }
        else
            Evict(*item);
    packer = std::move(tight);
    _arrays[AtlasRegion::SHARED_PAGES].pages = packer.pageCount();
}

bool TextureCache::ForgetUnowned()
{
    const auto isUnowned = [&](const auto& item)
    {
        if (item.use_count() > 1 || item->lastShown == frame)
            return false;
        Evict(*item);
        return true;
    };
    return std::erase_if(items, isUnowned) > 0;
}
