#pragma once

#include <cstdint>
#include <vector>

#include <SDL.h>

#include "engine/basics/Values.h"

class Renderer;

/// Shows the renderer's picture through a window's surface in plain memory, and sends only the dirty rectangles.
class SurfacePresenter
{
public:
    /// In the middle of the window, pixel for pixel. `isWhole`: the window has lost what it showed.
    void Present(SDL_Window& window, const Renderer& renderer, Vector2Int pictureSize, bool isWhole);

private:
    void Copy(const Renderer& renderer, const Rect& area, Vector2Int corner, SDL_Surface& surface);

    std::vector<std::uint8_t> rows;
    std::vector<SDL_Rect> copied;
};
