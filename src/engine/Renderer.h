#pragma once

#include <memory>

#include "engine/Painter.h"
#include "engine/Pixels.h"

class SceneObject;
class World;

/// Draws the world into a picture of the player's screen size, off screen. A window gets a copy.
///
/// It uses the OpenGL ES 3 context that is current when it is made; that one must stay current and outlive it.
class Renderer
{
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;

    /// The answer tells whether the picture changed: otherwise nothing was drawn and no window needs a copy.
    bool Draw(const World& world, Vector2Int size);
    /// In the middle of the window, pixel for pixel. The caller swaps its buffers.
    void Present(Vector2Int windowSize);
    /// The last picture.
    Pixels ReadPixels() const;

private:
    struct Device;

    void Collect(const SceneObject& object);

    Painter painter, lastPainted;
    Vector2Int _size{0};
    std::unique_ptr<Device> device;
};
