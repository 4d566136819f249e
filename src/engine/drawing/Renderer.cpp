/*
 * Records the visible scene as a draw list and repaints only where it differs from the last
 * picture. After the first recording the texture cache queues what is lacking; if textures arrive
 * during the wait, the scene is recorded again, because their places in the atlas are known only
 * then. The list is then compared with the one last submitted: the device paints the differing
 * areas and the two lists are swapped. Without a difference the device still takes over the
 * cache's changes, and the old list stays the basis of comparison.
 */
#include "engine/drawing/Renderer.h"

#include <chrono>
#include <ctime>

#include "engine/basics/Guard.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/world/Camera.h"

namespace
{
constexpr float LONGEST_WAIT_FOR_ALL = 2;
/// Some seconds.
constexpr int PICTURES_TO_KEEP_BACKGROUND = 150;
/// Before a driver copies anything it waits for all that it paints, which takes longer than to paint a cat's eyes anew.
constexpr float FEWEST_PIXELS_TO_COPY = 40'000;
}  // namespace

Renderer::Renderer() = default;

bool Renderer::Draw(const World& world, Vector2Int screenSize)
{
    const bool isResized = screenSize != size;
    if (isResized)
        device.Resize(screenSize);
    size = screenSize;
    _driverSeconds = 0;

    textureCache.BeginFrame();
    Paint(world);
    textureCache.QueueRasterising(mustBeWhole);
    // `exchange` clears the flag, so it holds for one frame: with the default that one waits up to
    // max(0.016, 2) = 2 seconds, the next 0.016 again.
    const float wait = std::exchange(mustBeWhole, false) ? std::max(longestWait, LONGEST_WAIT_FOR_ALL) : longestWait;
    const auto start = std::chrono::steady_clock::now();
    // True once any texture was placed, even if time ran out before the rest, so the second pass
    // shows at least those.
    const bool haveTexturesCome = textureCache.IsIncomplete() && textureCache.WaitForRasterised(wait);
    _waitedSeconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    if (haveTexturesCome)
        Paint(world);

    FindChanges(isResized);
    FreeIdleBackground();
    if (changes.areas().empty())
    {
        const double driverStart = ThreadSeconds();
        device.Receive(textureCache);  // textures may have been prepared or evicted
        _driverSeconds = ThreadSeconds() - driverStart;
        return false;
    }
    Submit();
    std::swap(painter.drawList, lastDrawList);
    return true;
}

// Areas of 100 x 100 and 150 x 150 add up to 32,500 pixels, fewer than 40,000, so they are painted
// without the background.
bool Renderer::IsBackgroundOfUse() const
{
    float pixels = 0;
    for (const Rect& area : changes.areas())
        pixels += area.width * area.height;
    return device.backgroundCache.numIndices() > 0 && pixels >= FEWEST_PIXELS_TO_COPY;
}

void Renderer::FreeIdleBackground()
{
    // A single use restarts the count, and pictures without changes count as idle too.
    if (IsBackgroundOfUse())
        picturesWithoutBackground = 0;
    else if (device.hasBackground() && ++picturesWithoutBackground >= PICTURES_TO_KEEP_BACKGROUND)
        device.FreeBackground();
}

void Renderer::ReleaseUnseen()
{
    device.FreeBackground();
    textureCache.ReleaseUnseen();
}

Pixels Renderer::DrawAlone(const World& world, const Camera& camera, Vector2Int screenSize)
{
    onlyCamera = &camera;
    WaitForWholePicture();
    Draw(world, screenSize);
    onlyCamera = nullptr;
    return ReadPixels();
}

void Renderer::FindChanges(bool isResized)
{
    const DrawList& drawList = painter.drawList;
    changes = DirtyRects(drawList.clips.front());
    // Without a former picture of this size there is nothing to compare with, and once atlas
    // entries move, the old list's texture coordinates no longer fit.
    if (isResized || lastDrawList.clips.empty() || !textureCache.waitingMoves().empty())
    {
        device.FreeBackground();
        return changes.AddAll();
    }
    std::size_t firstChange = drawList.FindChangesSince(lastDrawList, changes);
    // New pixels can land in a place that both lists name alike, which comparing the lists can't
    // show, so the uses of each upload are looked up as well.
    for (const TextureCache::Upload& upload : textureCache.waitingUploads())
        firstChange =
            std::min(firstChange, drawList.FindUsesOf(upload, textureCache.arrays()[upload.array].size, changes));
    if (keepsBackground && !changes.areas().empty())
        device.backgroundCache.Follow(lastDrawList, drawList, firstChange);
}

void Renderer::Submit()
{
    const double start = ThreadSeconds();
    device.Receive(textureCache);
    device.Paint(painter.drawList, changes.areas(), IsBackgroundOfUse());
    _driverSeconds = ThreadSeconds() - start;
}

double Renderer::ThreadSeconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// A slot with 0 pages is free; the cache keeps it so that the indices of the others stay valid.
std::size_t Renderer::numTextures() const
{
    const auto isInUse = [](const TextureCache::Array& array) { return array.pages > 0; };
    return static_cast<std::size_t>(std::ranges::count_if(textureCache.arrays(), isInUse));
}

void Renderer::Paint(const World& world)
{
    worldComponents.clear();
    canvases.clear();
    SortOut(world.root());

    painter.Begin(size);
    if (onlyCamera)
    {
        PaintWorld(*onlyCamera);
        return painter.Finish();
    }
    for (std::size_t index = 0; index < Camera::all().size(); ++index)
    {
        const Camera* camera = Camera::all()[index];
        // The world is not painted for a camera that a canvas names. A canvas without one holds
        // null, which matches no camera.
        if (std::none_of(canvases.begin(), canvases.end(), [&](const Sheet& sheet) { return sheet.camera == camera; }))
            PaintWorld(*camera);
    }
    for (const Sheet& sheet : canvases)
        PaintCanvas(*sheet.object);
    painter.Finish();
}

/// Finds what belongs to the world and where the interface begins: at rectangles without one above them.
void Renderer::SortOut(SceneObject& object)
{
    if (!object.isActive())
        return;
    // The search ends here, since `PaintInterface` walks what lies below. A canvas inside another
    // therefore gets no sheet of its own.
    if (object.uiRect())
        return AddCanvas(object);
    for (const auto& component : object.components())
        if (component->componentClass().draws() && component->isRunning())
            worldComponents.push_back(component.get());
    for (const auto& child : object.children())
        SortOut(*child);
}

/// Those with a higher order lie over the others, then those that come later in the tree.
void Renderer::AddCanvas(SceneObject& object)
{
    const auto* canvas = object.GetComponent<Canvas>();
    const Sheet sheet{&object, canvas ? canvas->order : 0, canvas ? canvas->camera.get() : nullptr};
    const auto isBelow = [](const Sheet& one, const Sheet& other) { return one.order < other.order; };
    // `upper_bound` puts it behind its equals: after orders 0, 0, 1, another 0 becomes the third.
    canvases.insert(std::upper_bound(canvases.begin(), canvases.end(), sheet, isBelow), sheet);
}

void Renderer::PaintWorld(const Camera& camera)
{
    const Painter::State outside = painter.state;
    // Sorting starts here, so each camera's items are ordered among themselves and stay over those
    // of earlier cameras.
    const std::size_t firstItem = painter.numItems();
    const glm::mat4x2 worldToScreen = camera.worldToScreen();
    const Vector2 corner = glm::round(camera.viewport.position() * Vector2(size));
    painter.ClipToPixels(
        {corner.x, corner.y, static_cast<float>(camera.pixelWidth()), static_cast<float>(camera.pixelHeight())});

    for (Component* component : worldComponents)
    {
        const SceneObject& object = component->object();
        painter.state.depth = camera.DistanceOf(object.position());
        if (!Layers::Contains(camera.layers, object.layer) || painter.state.depth < camera.nearPlane ||
            painter.state.depth > camera.farPlane)
            continue;
        painter.state.toScreen = worldToScreen * object.localToWorld();
        Guarded("DoDraw", [&] { component->DoDraw(painter); });
    }
    painter.SortByDepth(firstItem);
    painter.state = outside;
}

/// A canvas fills the screen, whatever its size in units and its place in the world.
void Renderer::PaintCanvas(SceneObject& canvas)
{
    const Rect rect = canvas.uiRect()->rect();
    // Put this way round, it turns away NaN as well as the zero by which the next step would
    // divide.
    if (!(rect.width > 0 && rect.height > 0))
        return;
    const Vector2 scale = Vector2(size) / rect.size();
    // On a screen of 1080 x 1920, a rectangle of 540 x 960 at (-270, -480) gets the scale 2 and
    // the offset (540, 960), so that corner lands on pixel (0, 0).
    const glm::mat4x2 canvasToScreen{{scale.x, 0}, {0, scale.y}, {0, 0}, -rect.position() * scale};
    painter.state.pixelsPerUnit = scale.y;
    // The inverse cancels the canvas's own place, which `PaintInterface` multiplies in again for
    // each object.
    PaintInterface(canvas, canvasToScreen * glm::inverse(canvas.localToWorld()));
}

void Renderer::PaintInterface(SceneObject& object, const glm::mat4x2& worldToScreen)
{
    if (!object.isActive())
        return;
    // Children inherit what this object's components leave in the state; restoring it at the end
    // keeps that from the siblings.
    const Painter::State outside = painter.state;
    painter.state.toScreen = worldToScreen * object.localToWorld();
    const auto& components = object.components();
    // A pass of its own, so that all preparations are done before the first component draws,
    // whatever their order.
    for (std::size_t index = 0; index < components.size(); ++index)
        if (Component& component = *components[index];
            component.componentClass().preparesDrawing() && component.isRunning())
            Guarded("DoPrepareDrawing", [&] { component.DoPrepareDrawing(painter); });
    for (std::size_t index = 0; index < components.size(); ++index)
        if (Component& component = *components[index]; component.componentClass().draws() && component.isRunning())
            Guarded("DoDraw", [&] { component.DoDraw(painter); });
    for (std::size_t index = 0; index < object.children().size(); ++index)
        PaintInterface(*object.children()[index], worldToScreen);
    painter.state = outside;
}
