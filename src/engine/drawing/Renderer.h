#pragma once

#include <vector>

#include "engine/drawing/DirtyRects.h"
#include "engine/drawing/GraphicsContext.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Painter.h"

class Camera;
class Component;
class SceneObject;
class World;

/// Draws the world into a picture of the player's screen size, off screen. A window gets a copy.
///
/// First what the cameras see of the world, far things first, then the interface over it in tree order. It needs a
/// current OpenGL ES 3 context, which must stay current and outlive it.
class Renderer
{
public:
    Renderer();

    /// The answer tells whether the picture changed: otherwise nothing was drawn and no window needs a copy.
    bool Draw(const World& world, Vector2Int size);
    /// In the middle of the window, pixel for pixel. The caller swaps its buffers.
    void Present(Vector2Int windowSize) { device.CopyToWindow(windowSize); }
    Vector2Int pictureSize() const { return size; }
    /// The last picture.
    Pixels ReadPixels() const { return device.ReadPixels(); }
    /// The next picture is painted as if there had been none before.
    void PaintAllAnew() { lastDrawList.clips.clear(); }
    /// What that camera sees of the world, without the interface, on the whole screen. The next `Draw` goes on as
    /// usual.
    Pixels DrawAlone(const World& world, const Camera& camera, Vector2Int size);
    /// What the last `Draw` has painted anew.
    std::span<const Rect> dirtyRects() const { return changes.areas(); }
    /// A part of the last picture: four bytes a pixel, rows from the bottom up, and an alpha that means nothing.
    void ReadRows(const Rect& area, std::uint8_t* rgba) const { device.ReadRows(area, rgba); }

    /// Has a texture drawn ahead of time, on a worker, for showing it on that many pixels.
    void Prepare(const Texture& texture, Vector2 pixels) { textureCache.Prepare(texture, pixels); }
    /// Until then, what was prepared stays ready even while it is covered.
    void ForgetPreparations() { textureCache.ForgetPreparations(); }
    /// Gives back the memory of what the last picture doesn't show and nobody has prepared.
    void ReleaseUnseen();
    /// How long a frame waits, in seconds, for textures that are shown for the first time; then it goes on without
    /// them. With its own work, one that opens a screen then still takes less than two at 60 a second.
    static constexpr float LONGEST_WAIT = 0.016f;
    float longestWait = LONGEST_WAIT;
    /// The next picture waits for all of them, so that nothing pops up later. So does the very first one.
    void WaitForWholePicture() { mustBeWhole = true; }
    /// The processor time that OpenGL took of the last frame, on this thread.
    double driverSeconds() const { return _driverSeconds; }
    /// How long the last frame waited for textures.
    double waitedSeconds() const { return _waitedSeconds; }
    static double ThreadSeconds();
    /// How many textures of its own the GPU holds for us.
    std::size_t numTextures() const;

private:
    struct Sheet
    {
        SceneObject* object;
        int order;
        /// It looks at the interface only.
        const Camera* camera;
    };

    void Paint(const World& world);
    void FindChanges(bool isResized);
    bool IsBackgroundOfUse() const;
    void FreeIdleBackground();
    void Submit();
    void SortOut(SceneObject& object);
    void AddCanvas(SceneObject& object);
    void PaintWorld(const Camera& camera);
    void PaintCanvas(SceneObject& canvas);
    void PaintInterface(SceneObject& object, const glm::mat4x2& worldToScreen);

    GraphicsDevice device;
    TextureCache textureCache;
    Painter painter{textureCache};
    DrawList lastDrawList;
    DirtyRects changes{{}};
    /// Only where it was measured to help: not with a GPU.
    const bool keepsBackground = GraphicsContext::IsSoftwareDriver();
    /// How many frames ago it was of use.
    int picturesWithoutBackground = 0;
    bool mustBeWhole = true;
    Vector2Int size{0};
    double _driverSeconds = 0, _waitedSeconds = 0;

    const Camera* onlyCamera = nullptr;
    std::vector<Component*> worldComponents;
    std::vector<Sheet> canvases;
};
