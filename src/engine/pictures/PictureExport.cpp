/*
 * Turns pixels into PNG, JPEG or OpenEXR files. The first two go through SDL_image into a string,
 * by way of a stream whose callbacks append to it; the third is put together byte by byte with
 * ByteWriter. Files are written only once their whole content is ready, so a failed encoding never
 * reaches Files::Write.
 */
#include "engine/pictures/PictureExport.h"

#include <cmath>
#include <cstring>
#include <memory>
#include <stdexcept>

#include <SDL_image.h>

#include "engine/files/Files.h"

namespace
{
/// Collects numbers with their lowest byte first, as the format wants them.
struct ByteWriter
{
    std::string bytes;

    template <class Value>
    void Add(Value value)
    {
        // The bytes go out as they lie in memory, lowest first on a little-endian machine. The
        // argument's type sets the width, so callers must pass exactly the type that the format
        // wants.
        char raw[sizeof value];
        std::memcpy(raw, &value, sizeof value);
        bytes.append(raw, sizeof value);
    }
    void AddText(std::string_view text) { bytes.append(text).push_back('\0'); }
    /// The value follows.
    void AddAttribute(std::string_view name, std::string_view type, std::int32_t size)
    {
        AddText(name);
        AddText(type);
        Add(size);
    }
    void AddWindow(std::string_view name, const Pixels& pixels)
    {
        AddAttribute(name, "box2i", 16);
        // Both corners belong to the window: 640 by 480 pixels give 0, 0, 639, 479.
        for (const std::int32_t edge : {0, 0, pixels.width - 1, pixels.height - 1})
            Add(edge);
    }
};

/// From how pictures for screens are stored.
float ToLight(std::uint8_t channel)
{
    const float value = static_cast<float>(channel) / 255;
    // The sRGB curve, straight near black: 10 becomes about 0.003, 128 about 0.216 and 255 exactly
    // 1.
    return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
}

void AddHeader(ByteWriter& file, const Pixels& pixels)
{
    constexpr std::int32_t MAGIC = 20000630, VERSION = 2, FLOAT = 2;
    file.Add(MAGIC);
    file.Add(VERSION);
    // Each of the four channels takes 2 bytes for its name and 16 for its numbers; one more byte
    // ends the list, 73 in all.
    file.AddAttribute("channels", "chlist", 4 * 18 + 1);
    // The format wants channels sorted by name, and SaveExr has to write its values in this same
    // order.
    for (const char* channel : {"A", "B", "G", "R"})
    {
        file.AddText(channel);
        for (const std::int32_t number : {FLOAT, 0, 1, 1})
            file.Add(number);
    }
    file.Add('\0');
    file.AddAttribute("compression", "compression", 1);
    file.Add('\0');
    file.AddWindow("dataWindow", pixels);
    file.AddWindow("displayWindow", pixels);
    file.AddAttribute("lineOrder", "lineOrder", 1);
    file.Add('\0');
    file.AddAttribute("pixelAspectRatio", "float", 4);
    file.Add(1.0f);
    file.AddAttribute("screenWindowCenter", "v2f", 8);
    file.Add(0.0f);
    file.Add(0.0f);
    file.AddAttribute("screenWindowWidth", "float", 4);
    file.Add(1.0f);
    // An empty name ends the header; the table of line offsets must follow directly.
    file.Add('\0');
}

/// In memory, since the image library doesn't tell when a disk is full.
template <class Save>
std::string Encode(const Pixels& pixels, const Save& save)
{
    // The surface only borrows the pixels, and freeing it leaves them alone. The cast is there
    // because SDL takes no const pointer.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(pixels.bytes.data()), pixels.width, pixels.height,
            32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    std::string file;
    // Only `write` and `seek` get set, so the savers are called with 0 for closing the stream:
    // there is no `close` to call.
    SDL_RWops output{};
    output.hidden.unknown.data1 = &file;
    output.write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count)
    {
        static_cast<std::string*>(self->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    // A newer library notes where it begins, and may go back there for a second try.
    output.seek = [](SDL_RWops* self, Sint64 offset, int whence)
    {
        // Going back cuts off what came after, so a second try doesn't append to the first. Other
        // calls just learn the end, where writing always goes on.
        auto& written = *static_cast<std::string*>(self->hidden.unknown.data1);
        if (whence == RW_SEEK_SET)
            written.resize(static_cast<std::size_t>(offset));
        return static_cast<Sint64>(written.size());
    };
    if (!surface || save(surface.get(), &output) != 0)
        throw std::runtime_error(std::string("The picture can't be encoded: ") + SDL_GetError());
    return file;
}
}  // namespace

std::string EncodePng(const Pixels& pixels)
{
    return Encode(pixels, [](SDL_Surface* surface, SDL_RWops* output) { return IMG_SavePNG_RW(surface, output, 0); });
}

void SaveJpg(const Pixels& pixels, const std::filesystem::path& path, int quality)
{
    const auto save = [quality](SDL_Surface* surface, SDL_RWops* output)
    { return IMG_SaveJPG_RW(surface, output, 0, quality); };
    Files::Write(path, Encode(pixels, save), 0666);
}

void SaveExr(const Pixels& pixels, const std::filesystem::path& path)
{
    ByteWriter file;
    AddHeader(file, pixels);
    const std::int32_t lineSize = pixels.width * 4 * static_cast<std::int32_t>(sizeof(float));
    // The table has 8 bytes for each line. A line is its number and size, 4 bytes each, and then
    // its values: at a width of 100, lines lie 1608 bytes apart.
    const std::uint64_t firstLine = file.bytes.size() + static_cast<std::uint64_t>(pixels.height) * 8;
    for (int y = 0; y < pixels.height; ++y)
        file.Add(firstLine + static_cast<std::uint64_t>(y) * static_cast<std::uint64_t>(lineSize + 8));
    for (int y = 0; y < pixels.height; ++y)
    {
        file.Add(static_cast<std::int32_t>(y));
        file.Add(lineSize);
        for (const int channel : {3, 2, 1, 0})
            for (int x = 0; x < pixels.width; ++x)
            {
                const std::uint8_t value = pixels.At(x, y)[channel];
                // Alpha is coverage and not light, so it is only scaled to between 0 and 1.
                file.Add(channel == 3 ? static_cast<float>(value) / 255 : ToLight(value));
            }
    }
    Files::Write(path, file.bytes, 0666);
}
