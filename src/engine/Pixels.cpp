/*
 * Writes a picture to a PNG file through SDL.
 */
#include "engine/Pixels.h"

#include <memory>
#include <stdexcept>

#include <SDL_image.h>

void Pixels::SavePng(const std::filesystem::path& path) const
{
    // The surface borrows the bytes without copying them, so they must outlive it. The pointer
    // frees it when the function returns and when it throws.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(
            const_cast<std::uint8_t*>(bytes.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0)
        throw std::runtime_error("The picture could not be written to " + path.string() + ": " + SDL_GetError());
}
