#include "engine/system/SurfacePresenter.h"

#include "engine/drawing/Renderer.h"

void SurfacePresenter::Present(SDL_Window& window, const Renderer& renderer, Vector2Int pictureSize, bool isWhole)
{
    SDL_Surface* surface = SDL_GetWindowSurface(&window);
    if (!surface)
        return;

    // While the window is being resized, the picture may be the larger of the two.
    const Vector2Int surfaceSize{surface->w, surface->h}, corner = (surfaceSize - pictureSize) / 2;
    const Vector2 from = glm::max(-corner, 0), to = glm::min(surfaceSize - corner, pictureSize);
    const Rect visible = Rect::FromEdges(from.x, from.y, to.x, to.y);

    copied.clear();
    if (isWhole)
    {
        SDL_FillRect(surface, nullptr, 0);
        Copy(renderer, visible, corner, *surface);
        SDL_UpdateWindowSurface(&window);
        return;
    }
    for (const Rect& area : renderer.dirtyRects())
        Copy(renderer, Intersection(area, visible), corner, *surface);
    SDL_UpdateWindowSurfaceRects(&window, copied.data(), static_cast<int>(copied.size()));
}

/// In bands, which stay in the processor's cache and need no buffer of the screen's size.
void SurfacePresenter::Copy(const Renderer& renderer, const Rect& area, Vector2Int corner, SDL_Surface& surface)
{
    constexpr int BAND_BYTES = 512 * 1024;
    const Vector2Int size = area.size(), place = Vector2Int(area.position()) + corner;
    if (size.x == 0 || size.y == 0)
        return;
    const int rowBytes = size.x * 4, bandHeight = std::max(BAND_BYTES / rowBytes, 1);
    rows.resize(std::max(BAND_BYTES, rowBytes));

    for (int done = 0; done < size.y; done += bandHeight)
    {
        const int height = std::min(bandHeight, size.y - done), top = surface.h - place.y - done - height;
        renderer.ReadRows(
            {area.x, area.y + static_cast<float>(done), area.width, static_cast<float>(height)}, rows.data());
        auto* target =
            static_cast<std::uint8_t*>(surface.pixels) + top * surface.pitch + place.x * surface.format->BytesPerPixel;
        // Read from the last row backwards: a surface counts from the top.
        SDL_ConvertPixels(size.x, height, SDL_PIXELFORMAT_RGBA32, &rows[(height - 1) * rowBytes], -rowBytes,
            surface.format->format, target, surface.pitch);
    }
    copied.push_back({place.x, surface.h - place.y - size.y, size.x, size.y});
}
