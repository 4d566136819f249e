/*
 * Moves the edges of a rectangle by the gaps between the safe area and the canvas, or the
 * rectangle itself in overlap mode. The offsets found at creation are the base of each update, so
 * shifts do not add up. Updates come from the UI manager's layout event if there is a manager, and
 * otherwise from the screen's safe area event. Disabling puts the first offsets back.
 */
#include "presentation/layouts/KVNSafeAreaOffset.h"

#include "core/app/KVNAppScreenManager.h"
#include "core/geometry/KVNUIRects.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(KVNSafeAreaOffset);

void KVNSafeAreaOffset::DeclareFields(FieldList& fields)
{
    fields.Add("rectTransform", &KVNSafeAreaOffset::rectTransform);
    fields.Add("offsetOptions", &KVNSafeAreaOffset::offsetOptions);
    fields.Add("invertOffset", &KVNSafeAreaOffset::invertOffset);
    fields.Add("useOverlapMode", &KVNSafeAreaOffset::useOverlapMode);
}

void KVNSafeAreaOffset::DoCreate()
{
    if (!rectTransform)
        rectTransform = rect();
    startOffsetMin = rectTransform->offsetMin();
    startOffsetMax = rectTransform->offsetMax();
}

void KVNSafeAreaOffset::DoEnable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
    {
        manager->onLayoutChanged.Subscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
        return UpdateSafeArea(KVNUIManager::currentLayout());
    }
    Engine::instance().screen().onSafeAreaChanged.Subscribe(this, &KVNSafeAreaOffset::FollowScreen);
    FollowScreen();
}

void KVNSafeAreaOffset::DoDisable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
        manager->onLayoutChanged.Unsubscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
    // DoEnable does not note which of the two events it chose, so both are let go.
    Engine::instance().screen().onSafeAreaChanged.Unsubscribe(this, &KVNSafeAreaOffset::FollowScreen);
    if (rectTransform)
        rectTransform->SetOffsets(startOffsetMin, startOffsetMax);
}

void KVNSafeAreaOffset::FollowScreen()
{
    UpdateSafeArea(KVNUIManager::currentLayout());
}

void KVNSafeAreaOffset::UpdateSafeArea(const KVNLayout&)
{
    const Canvas* canvas = GetComponentInParents<Canvas>();
    if (!rectTransform || !canvas)
        return;
    using enum OffsetOptions;
    // Must come before measuring: in overlap mode the rectangle itself is measured, and edges that
    // an earlier update moved in would hide the overlap.
    rectTransform->SetOffsets(startOffsetMin, startOffsetMax);
    const Rect safe = GetSafeAreaRectInCanvasSpace();
    const Rect taken =
        useOverlapMode ? GetCanvasSpaceRect(*rectTransform, /*useBottomLeftOrigin*/ true) : canvas->rect().rect();
    // If the canvas reaches from -500 to 500 and the safe area from -450 to 500, the left inset is
    // 50 and the right one 0. The lower bound of 0 keeps a rectangle that lies well inside from
    // growing.
    const Vector2 lowerLeft = glm::max(safe.position() - taken.position(), Vector2(0));
    const Vector2 upperRight = glm::max(taken.position() + taken.size() - safe.position() - safe.size(), Vector2(0));
    rectTransform->SetOffsets(startOffsetMin + Vector2(ShiftOf(Left, lowerLeft.x), ShiftOf(Bottom, lowerLeft.y)),
        startOffsetMax - Vector2(ShiftOf(Right, upperRight.x), ShiftOf(Top, upperRight.y)));
}

Rect KVNSafeAreaOffset::GetSafeAreaRectInCanvasSpace() const
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    const Rect pixels = screen ? screen->GetSafeAreaRect() : Engine::instance().screen().safeArea();
    // UpdateSafeArea has already returned if there is no canvas above; another caller must check
    // that too.
    const Canvas& canvas = *GetComponentInParents<Canvas>();
    // Pixels count from the lower left corner, the result from the middle. At a scale factor of 2
    // on a canvas 1000 units wide, pixel 100 becomes 100 / 2 - 500 = -450.
    const Vector2 corner = pixels.position() / canvas.scaleFactor() - canvas.rect().size() / 2.0f;
    return {corner.x, corner.y, pixels.width / canvas.scaleFactor(), pixels.height / canvas.scaleFactor()};
}

float KVNSafeAreaOffset::ShiftOf(OffsetOptions edge, float inset) const
{
    if (!Has(offsetOptions, edge))
        return 0;
    return Has(invertOffset, edge) ? -inset : inset;
}
