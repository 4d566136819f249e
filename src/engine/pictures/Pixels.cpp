/*
 * Decodes picture files into tightly packed RGBA bytes, draws a placeholder and saves PNG files.
 * Decode runs PictureFile::Check before SDL_image sees the file, then brings whatever it got into
 * one pixel format.
 */
#include "engine/pictures/Pixels.h"

#include <cstring>
#include <memory>
#include <stdexcept>
#include <string>

#include <SDL_image.h>

#include "engine/files/Files.h"
#include "engine/pictures/PictureExport.h"
#include "engine/pictures/PictureFile.h"

namespace
{
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
}

Pixels Pixels::Decode(std::string_view file)
{
    PictureFile::Check(file);
    Surface surface(
        IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), /*freesrc*/ 1), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    // This catches a failed conversion as well as a failed decoding, since both leave the surface
    // null.
    if (!surface)
        throw std::runtime_error(std::string("This is no picture: ") + SDL_GetError());

    Pixels pixels;
    pixels.width = surface->w;
    pixels.height = surface->h;
    const auto* const rows = static_cast<const std::uint8_t*>(surface->pixels);
    pixels.bytes.reserve(static_cast<std::size_t>(surface->w) * static_cast<std::size_t>(surface->h) * 4);
    // Rows in the surface may be padded up to `pitch`, while At counts on exactly four bytes for
    // each pixel.
    for (int y = 0; y < surface->h; ++y)
        pixels.bytes.insert(pixels.bytes.end(), rows + y * surface->pitch, rows + y * surface->pitch + surface->w * 4);
    return pixels;
}

Pixels Pixels::Placeholder(Vector2Int size)
{
    constexpr std::uint8_t LOUD[] = {255, 0, 200, 255}, DARK[] = {40, 0, 40, 255};
    Pixels pixels(size.x, size.y);
    // Four by four checks at any size: at 8 by 8, x = 2 and y = 0 give 1 + 0, which is odd and
    // dark. For an empty size the loops don't run, so nothing is divided by 0.
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            std::memcpy(pixels.At(x, y), (x * 4 / size.x + y * 4 / size.y) % 2 ? DARK : LOUD, 4);
    return pixels;
}

void Pixels::SavePng(const std::filesystem::path& path) const
{
    Files::Write(path, EncodePng(*this), 0666);
}
