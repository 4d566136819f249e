// KVNUIManager's chapters on the canvas: how large it is, which layout suits the screen, and places on it.

#include <cmath>
#include <utility>

#include "core/app/KVNAppScreenManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Template.h"
#include "engine/interface/UIRect.h"
#include "engine/world/Camera.h"
#include "presentation/screens/KVNBackgroundDimmerShared.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

namespace
{
/// How far beyond the canvas's edge a view waits, as a part of its own size.
constexpr float GAP_FROM_ANCHOR_FACTOR = 1.5f;
constexpr float FOUR_THREE_ASPECT_RATIO = 4.0f / 3;

bool Has(KVNAnchor anchor, KVNAnchor part)
{
    return (static_cast<int>(anchor) & static_cast<int>(part)) != 0;
}

AnimationPlayer& PlayerOf(SceneObject& object)
{
    auto* player = object.GetComponent<AnimationPlayer>();
    return player ? *player : object.AddComponent<AnimationPlayer>();
}
}  // namespace

void KVNUIManager::DoFirstUpdate()
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    _supportedLayouts = {.device = screen->isTablet() ? LayoutDevices::Tablet : LayoutDevices::Phone};
    // A first update that fails is tried again every frame.
    screen->onScreenSizeChanged.Unsubscribe(this, &KVNUIManager::HandleScreenResize);
    screen->onScreenSizeChanged.Subscribe(this, &KVNUIManager::HandleScreenResize);
    HandleScreenResize(Engine::instance().screen().width(), Engine::instance().screen().height());
    CreateSharedSafeAreaDimmerIfNeeded();
}

void KVNUIManager::HandleScreenResize(int, int)
{
    UpdateSafeAreaEdgeOffsets();
    HandleUIChange();
    CheckCurrentLayout();
    UpdateDisplayedUILayout(currentLayout());
    onLayoutChanged.Trigger(currentLayout());
    UpdateDragThreshold();
    needsToTriggerSizeChange = true;
}

void KVNUIManager::UpdateSafeAreaEdgeOffsets()
{
    const Rect safe = GetSafeAreaInUISpace();
    const Vector2 canvas = GetCanvasSize();
    _safeAreaLeftOffset = safe.xMin();
    _safeAreaRightOffset = canvas.x - safe.xMax();
    _safeAreaTopOffset = canvas.y - safe.yMax();
    _safeAreaBottomOffset = safe.yMin();
}

void KVNUIManager::HandleUIChange()
{
    for (const StackedView& stacked : std::vector(displayedViews))
        for (const TweenerPtr& animation : {stacked.partsAnimation, stacked.animation})
            if (animation)
                animation->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
}

void KVNUIManager::CheckCurrentLayout()
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    const bool isShort = GetScreenAspectRatio() < FOUR_THREE_ASPECT_RATIO + 0.001f;
    _currentLayout.device = screen->isTablet() ? LayoutDevices::Tablet : LayoutDevices::Phone;
    _currentLayout.orientation = screen->isPortrait() ? LayoutOrientations::Portrait : LayoutOrientations::Landscape;
    _currentLayout.aspectRatio = isShort ? LayoutAspectRatios::FourThree : LayoutAspectRatios::SixteenNine;
}

void KVNUIManager::UpdateDisplayedUILayout(const KVNLayout&)
{
    CheckForUIVisibility();
}

void KVNUIManager::UpdateDragThreshold()
{
    if (EventSystem* eventSystem = EventSystem::current())
        eventSystem->dragThreshold = ScaleDragThreshold(defaultDragThreshold);
}

void KVNUIManager::CreateSharedSafeAreaDimmerIfNeeded()
{
    if (sharedSafeAreaDimmer || !sharedBackgroundDimmer || !KVNAppScreenManager::instance()->DeviceHasSafeArea())
        return;
    SceneObject& original = sharedBackgroundDimmer->object();
    SceneObject& copy = CopyObject(original, *original.parent());
    copy.name = "DimmerSafeArea";
    sharedSafeAreaDimmer = copy.GetComponent<KVNBackgroundDimmerShared>();
    sharedSafeAreaDimmer->SetupSafeAreaDim();
    copy.SetActive(false);
}

std::string KVNUIManager::GetCurrentDeviceAndOrientationString() const
{
    return std::string(currentLayout().device == LayoutDevices::Tablet ? "pad" : "phone") +
           (currentLayout().orientation == LayoutOrientations::Landscape ? "Landscape" : "Portrait");
}

Vector2 KVNUIManager::GetCanvasSize() const
{
    return GetUiRoot().size();
}

float KVNUIManager::GetCanvasScaleFactor() const
{
    return uiRootCanvas->scaleFactor();
}

Rect KVNUIManager::GetSafeAreaInUISpace() const
{
    const Rect pixels = KVNAppScreenManager::instance()->GetSafeAreaRect();
    const float scale = GetCanvasScaleFactor();
    return {pixels.x / scale, pixels.y / scale, pixels.width / scale, pixels.height / scale};
}

void KVNUIManager::UpdateFullscreenRectTransformToSafeAreaSize(UIRect& rect) const
{
    const Rect safe = GetSafeAreaInUISpace();
    rect.SetOffsets(safe.position(), safe.position() + safe.size() - GetCanvasSize());
}

Vector2 KVNUIManager::WorldToUISpace(Vector3 world, const Camera& camera) const
{
    return GetCanvasSize() * (Vector2(camera.WorldToViewport(world)) - 0.5f);
}

Vector2 KVNUIManager::UIToScreenSpace(Vector2 point) const
{
    return point * GetCanvasScaleFactor();
}

Vector2 KVNUIManager::CalculateViewSize(const SceneObject& view) const
{
    return view.uiRect()->BoundsIn(GetUiRoot().object()).size();
}

KVNUIManager::TweenerPtr KVNUIManager::CreateTweener(
    KVNIPresentableUIView& view, const KVNPresentationParameter& parameter, bool useCurrentValues, Callback onComplete)
{
    SceneObject* target = view.GetPresentationTarget();
    if (!target)
        target = ObjectOf(view);
    return target ? CreateTweener(*target, parameter, useCurrentValues, std::move(onComplete)) : nullptr;
}

KVNUIManager::TweenerPtr KVNUIManager::CreateTweener(
    SceneObject& target, const KVNPresentationParameter& parameter, bool useCurrentValues, Callback onComplete)
{
    const TweenSettings settings{.duration = parameter.GetDuration(),
        .easing = parameter.tweenEasing,
        .onComplete = std::move(onComplete),
        .animationCurve = parameter.tweenCurve};
    if (parameter.animClip)
    {
        auto tweener = KVNVessaAnimationTweener::GetPooledTween(PlayerOf(target), parameter.animClip, settings);
        tweener->startsFromCurrentPose = useCurrentValues;
        return tweener;
    }

    const Vector2 gap = CalculateViewSize(target) / GAP_FROM_ANCHOR_FACTOR;
    const Vector3 start(GetCanvasPosition(parameter.fromDirection, gap), 0);
    const Vector3 end(GetCanvasPosition(parameter.toDirection, gap), 0);
    return KVNPositionTweener::GetPooledTween(
        useCurrentValues ? target.localPosition() : start, end, &target, settings);
}

KVNUIManager::TweenerPtr KVNUIManager::StartPartsAnimation(KVNIPresentableUIView& view)
{
    const KVNPresentationParams* params = view.GetPresentationParams();
    SceneObject* target = view.GetPresentationTarget();
    if (!params || !params->partsClip || !target)
        return nullptr;
    const TweenerPtr tweener = KVNVessaAnimationTweener::GetPooledTween(PlayerOf(*target), params->partsClip);
    tweener->Start();
    return tweener;
}

Vector2 KVNUIManager::GetCanvasPosition(KVNAnchor anchor, Vector2 offset) const
{
    const Vector2 edge = GetCanvasSize() / 2.0f + offset;
    const auto place = [anchor](KVNAnchor low, KVNAnchor high, float distance) {
        return Has(anchor, low) ? -distance : Has(anchor, high) ? distance : 0;
    };
    return {place(KVNAnchor::Left, KVNAnchor::Right, edge.x), place(KVNAnchor::Bottom, KVNAnchor::Top, edge.y)};
}
