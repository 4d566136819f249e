// KVNUIManager's chapters on the canvas: how large it is, which layout suits the screen, and places on it.

#include <cmath>
#include <limits>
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
// Keeps the canvas in step with the screen and turns anchors, world points and views into canvas
// units. A change of size runs through HandleScreenResize: the canvases are scaled first, the safe
// margins are read from the new scale, running animations end, the layout is worked out anew, and
// then the listeners hear of it. The tweener factories build on the same measurements, placing a
// view by the canvas's present size and the view's own. The margins and the current layout are
// static and shared, so they are only as fresh as the last pass.
bool Has(KVNAnchor anchor, KVNAnchor part)
{
    return (static_cast<int>(anchor) & static_cast<int>(part)) != 0;
}

// Adds a player only when the object has none, so further tweeners on the same object share one
// player.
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
    // Run by hand so that scale, margins and layout are set without waiting for the screen to
    // change.
    HandleScreenResize(Engine::instance().screen().width(), Engine::instance().screen().height());
    CreateSharedSafeAreaDimmerIfNeeded();
}

void KVNUIManager::HandleScreenResize(int, int)
{
    // Has to come first: the margins are computed from the canvas size and scale factor that this
    // refreshes.
    UpdateUICanvasScaler();
    UpdateSafeAreaEdgeOffsets();
    // Running movements were aimed at ends computed from the old canvas size, so they finish now.
    // Their callbacks run before the next step and still see the previous layout.
    HandleUIChange();
    CheckCurrentLayout();
    UpdateDisplayedUILayout(currentLayout());
    onLayoutChanged.Trigger(currentLayout());
    UpdateDragThreshold();
    needsToTriggerSizeChange = true;
}

void KVNUIManager::UpdateUICanvasScaler()
{
    // A copy, so that the root canvas can join the loop without ending up among the secondary
    // ones.
    std::vector<Ref<Canvas>> canvases = secondaryCanvases;
    canvases.push_back(uiRootCanvas);
    for (const Ref<Canvas>& canvas : canvases)
    {
        if (!canvas)
            continue;
        // Both components get the same length, which makes the reference a square. On 1080 x 1920
        // pixels the scale is 1080 / 2048, about 0.53, and the canvas measures 2048 x 3641 units.
        canvas->referenceResolution = Vector2(TargetHeight);  // the shorter side counts
        // Applied at once because size and scale factor are read again within the same resize.
        canvas->ForceUpdate();
    }
}

void KVNUIManager::UpdateSafeAreaEdgeOffsets()
{
    const Rect safe = GetSafeAreaInUISpace();
    const Vector2 canvas = GetCanvasSize();
    // Each offset is a distance inwards from its own edge. With a canvas 4436 wide and a safe area
    // from 100 to 4300, left is 100 and right is 136.
    _safeAreaLeftOffset = safe.xMin();
    _safeAreaRightOffset = canvas.x - safe.xMax();
    _safeAreaTopOffset = canvas.y - safe.yMax();
    _safeAreaBottomOffset = safe.yMin();
}

void KVNUIManager::HandleUIChange()
{
    // Loops over a copy, since the completion callbacks run inside the loop and may change the
    // stack. The copy also holds on to the tweeners meanwhile. A view's parts end before the view
    // itself.
    for (const StackedView& stacked : std::vector(displayedViews))
        for (const TweenerPtr& animation : {stacked.partsAnimation, stacked.animation})
            if (animation)
                animation->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
}

void KVNUIManager::CheckCurrentLayout()
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    // The ratio is the longer side by the shorter, however the device is held. The small margin
    // absorbs rounding: 2048 x 1536 gives 1.3333 and counts as four to three, while anything
    // longer, such as 1.43, falls under sixteen to nine.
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
    // Scales from the stored default and not from the present threshold, so repeated resizes do
    // not multiply. Without an event system there is nothing to set.
    if (EventSystem* eventSystem = EventSystem::current())
        eventSystem->dragThreshold = ScaleDragThreshold(defaultDragThreshold);
}

void KVNUIManager::CreateSharedSafeAreaDimmerIfNeeded()
{
    // Makes at most one copy while that copy lives, and needs the ordinary dimmer as its model.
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

Vector2 KVNUIManager::GetCanvasSizeForOrientation(bool isPortrait) const
{
    // Computed from the ratio alone, so it holds for the orientation the device is not in. At 16:9
    // the long side is 2048 * 1.778, about 3641.
    const float longSide = TargetHeight * GetScreenAspectRatio();
    return isPortrait ? Vector2(TargetHeight, longSide) : Vector2(longSide, TargetHeight);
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
    // The second offset counts from the canvas's top right corner and is zero or negative inside
    // it. With a canvas of 2048 x 4000 and a safe area from y 100 to 3800, the offsets are (0,
    // 100) and (0, -200).
    rect.SetOffsets(safe.position(), safe.position() + safe.size() - GetCanvasSize());
}

Vector2 KVNUIManager::WorldToUISpace(Vector3 world, const Camera& camera) const
{
    // Viewport coordinates run from 0 to 1, and taking off a half moves the origin to the centre.
    // On a canvas 4096 wide, 0.75 becomes 1024.
    return GetCanvasSize() * (Vector2(camera.WorldToViewport(world)) - 0.5f);
}

Vector2 KVNUIManager::UIToScreenSpace(Vector2 point) const
{
    return point * GetCanvasScaleFactor();
}

Camera& KVNUIManager::GetUiCamera() const
{
    // Made on first request and then kept on the canvas. It becomes a sibling of the canvas, which
    // therefore needs a parent.
    if (!uiRootCanvas->camera)
    {
        Camera& camera = uiRootCanvas->object().parent()->AddChild("ui camera").AddComponent<Camera>();
        camera.order = std::numeric_limits<int>::max();  // never the main one
        uiRootCanvas->camera = camera;
        uiRootCanvas->ForceUpdate();
    }
    return *uiRootCanvas->camera;
}

Bounds KVNUIManager::CalculateViewBounds(const SceneObject& view, const SceneObject* relativeTo) const
{
    const SceneObject& space = relativeTo ? *relativeTo : GetUiRoot().object();
    // The search stops at the first object that has a rectangle; only objects without one are
    // measured through their children.
    if (const UIRect* rect = view.uiRect())
        return rect->BoundsIn(space);
    Bounds bounds;
    // The resolved space is handed down, so that all parts are measured in the same one and can be
    // merged.
    for (const auto& child : view.children())
        bounds.Enclose(CalculateViewBounds(*child, &space));
    return bounds;
}

Vector2 KVNUIManager::CalculateViewSize(const SceneObject& view, const SceneObject* relativeTo) const
{
    return CalculateViewBounds(view, relativeTo).size();
}

KVNUIManager::TweenerPtr KVNUIManager::CreateTweener(
    KVNIPresentableUIView& view, const KVNPresentationParameter& parameter, bool useCurrentValues, Callback onComplete)
{
    SceneObject* target = view.GetPresentationTarget();
    if (!target)
        target = ObjectOf(view);
    // With neither a target nor an object the result is null, and onComplete is dropped without
    // running.
    return target ? CreateTweener(*target, parameter, useCurrentValues, std::move(onComplete)) : nullptr;
}

KVNUIManager::TweenerPtr KVNUIManager::CreateTweener(
    SceneObject& target, const KVNPresentationParameter& parameter, bool useCurrentValues, Callback onComplete)
{
    using Parameter = KVNPresentationParameter;
    // The parameter's own curve counts only with the matching easing style; otherwise an empty one
    // goes along with the easing.
    const AnimationCurve curve =
        parameter.easingStyle == Parameter::EasingStyle::VessaCurve ? parameter.tweenCurve : AnimationCurve();
    if (parameter.animationType == Parameter::AnimationType::Position)
        return CreateUIMovementTweener(target, parameter.fromDirection, parameter.toDirection, useCurrentValues,
            parameter.tweenDuration, std::move(onComplete), parameter.tweenEasing, curve);
    auto tweener =
        CreateVessaAnimationTweener(target, parameter.animClip, std::move(onComplete), parameter.tweenEasing, curve);
    tweener->startsFromCurrentPose = useCurrentValues;
    return tweener;
}

std::shared_ptr<KVNPositionTweener> KVNUIManager::CreateUIMovementTweener(SceneObject& target, KVNAnchor fromDirection,
    KVNAnchor toDirection, bool useCurrentPos, float duration, Callback onComplete, TweenEasing easing,
    AnimationCurve curve)
{
    // Dividing by 1.5 gives two thirds of the view's size. A centred view 900 wide on a canvas
    // 2048 wide waits at 1024 + 600 = 1624, so its near edge is 150 units outside.
    const Vector2 gap = CalculateViewSize(target) / GAP_FROM_ANCHOR_FACTOR;
    const Vector3 start(GetCanvasPosition(fromDirection, gap), 0);
    const Vector3 end(GetCanvasPosition(toDirection, gap), 0);
    return KVNPositionTweener::GetPooledTween(useCurrentPos ? target.localPosition() : start, end, &target,
        {.duration = duration,
            .easing = easing,
            .onComplete = std::move(onComplete),
            .animationCurve = std::move(curve)});
}

std::shared_ptr<KVNVessaAnimationTweener> KVNUIManager::CreateVessaAnimationTweener(
    SceneObject& target, AnimationClipPtr clip, Callback onComplete, TweenEasing easing, AnimationCurve curve)
{
    return CreateVessaAnimationTweener(
        PlayerOf(target), std::move(clip), std::move(onComplete), easing, std::move(curve));
}

std::shared_ptr<KVNVessaAnimationTweener> KVNUIManager::CreateVessaAnimationTweener(
    AnimationPlayer& player, AnimationClipPtr clip, Callback onComplete, TweenEasing easing, AnimationCurve curve)
{
    return KVNVessaAnimationTweener::GetPooledTween(player, std::move(clip),
        {.easing = easing, .onComplete = std::move(onComplete), .animationCurve = std::move(curve)});
}

KVNUIManager::TweenerPtr KVNUIManager::StartPartsAnimation(KVNIPresentableUIView& view)
{
    const KVNPresentationParams* params = view.GetPresentationParams();
    SceneObject* target = view.GetPresentationTarget();
    // Clip and target are both needed; otherwise the caller gets null and the view comes in
    // without a separate movement of its parts.
    if (!params || !params->partsClip || !target)
        return nullptr;
    const TweenerPtr tweener = KVNVessaAnimationTweener::GetPooledTween(PlayerOf(*target), params->partsClip);
    // Started here, unlike the tweeners from CreateTweener, which the caller has to start.
    tweener->Start();
    return tweener;
}

Vector2 KVNUIManager::GetCanvasPosition(KVNAnchor anchor, Vector2 offset) const
{
    // The offset is added to half the canvas before the sign is chosen, so a positive one leads
    // outwards on every side.
    const Vector2 edge = GetCanvasSize() / 2.0f + offset;
    const auto place = [anchor](KVNAnchor low, KVNAnchor high, float distance) {
        // An axis the anchor does not name stays at 0 and ignores the offset. Left alone, with a
        // canvas 2048 wide and an offset of 600, gives (-1624, 0).
        return Has(anchor, low) ? -distance : Has(anchor, high) ? distance : 0;
    };
    return {place(KVNAnchor::Left, KVNAnchor::Right, edge.x), place(KVNAnchor::Bottom, KVNAnchor::Top, edge.y)};
}
