/*
 * Sizes the root rectangle of an interface tree so that it covers the screen in units of its own,
 * and keeps the list of running canvases. The size is computed on creation and after each resize
 * of the screen; the list follows enabling and disabling and is sorted when somebody asks for the
 * drawing order.
 */
#include "engine/interface/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/world/Camera.h"

REGISTER_COMPONENT(Canvas);

namespace
{
std::vector<Canvas*>& runningCanvases()
{
    static auto& instance = *new std::vector<Canvas*>;
    return instance;
}

/// The way down to the object: the place of each step among its siblings.
std::vector<int> PlaceInTree(const SceneObject& object)
{
    std::vector<int> place;
    // The topmost object adds no step, so its own path is empty.
    for (const SceneObject* step = &object; step->parent(); step = step->parent())
        place.insert(place.begin(), step->siblingIndex());
    return place;
}
}  // namespace

void Canvas::DeclareFields(FieldList& fields)
{
    fields.Add("referenceResolution", &Canvas::referenceResolution);
    fields.Add("match", &Canvas::match);
    fields.Add("order", &Canvas::order);
    fields.Add("camera", &Canvas::camera);
}

std::vector<Canvas*> Canvas::InDrawingOrder()
{
    std::vector<Canvas*> canvases = runningCanvases();
    // Paths compare step by step, so an object comes before what is inside it: [0], then [0, 2],
    // then [1].
    if (canvases.size() > 1)
        std::ranges::sort(
            canvases, {}, [](const Canvas* canvas) { return std::pair(canvas->order, PlaceInTree(canvas->object())); });
    return canvases;
}

void Canvas::DoCreate()
{
    Engine::instance().screen().onResized.Subscribe(this, &Canvas::ForceUpdate);
    ForceUpdate();
}

void Canvas::DoEnable()
{
    runningCanvases().push_back(this);
}

void Canvas::DoDisable()
{
    std::erase(runningCanvases(), this);
}

void Canvas::ForceUpdate()
{
    const Vector2 screen{Engine::instance().screen().width(), Engine::instance().screen().height()};
    // The lower bound of 1 keeps a reference of zero from dividing. On a screen of 1024 x 4096
    // with a reference of 2048 x 2048 the scales are 0.5 and 2. Without a match the smaller one
    // counts, and the canvas becomes 2048 x 8192 units.
    const Vector2 scale = screen / glm::max(referenceResolution, Vector2(1));
    // Halfway between half and double size is the same size.
    _scaleFactor =
        match ? std::exp2(glm::mix(std::log2(scale.x), std::log2(scale.y), *match)) : std::min(scale.x, scale.y);

    const Vector2 size = screen / _scaleFactor;
    rect().SetAnchors(Vector2(0.5f), Vector2(0.5f));
    rect().SetPivot(Vector2(0.5f));
    rect().SetAnchoredPosition(Vector2(0));
    rect().SetSizeDelta(size);
    if (camera)
        camera->orthographicSize = size.y / 2;
}
