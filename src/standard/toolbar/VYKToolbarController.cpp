/*
 * Passes button changes on to every layout variant of the toolbar, slides the bar in and out, and
 * works out its size and distance from the screen's edge. Two positions are kept apart: the slide
 * moves the controller's own rect, while the edge offset is applied to the variant on show, so
 * neither overwrites the other. isShowing tells where the bar is heading, and toggleAnimation
 * holds the slide that is under way. Measurements come from the displayed variant, except where a
 * layout is passed in.
 */
#include "standard/toolbar/VYKToolbarController.h"

#include <algorithm>
#include <utility>

#include "core/app/KVNAppScreenManager.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/widgets/KVNBadge.h"

REGISTER_COMPONENT(VYKToolbarController);

namespace
{
constexpr float TOGGLE_ANIMATION_DURATION = 0.25f;

// The size as it appears after scaling: a bar of 800 by 100 at scale 1.5 counts as 1200 by 150.
Vector2 SizeOf(const VYKToolbarElements& elements)
{
    const UIRect& bar = elements.toolbarContainerRect();
    return bar.size() * Vector2(bar.object().localScale());
}
}  // namespace

void VYKToolbarController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutUI::DeclareFields(fields);
    fields.Add("landscapeOffset", &VYKToolbarController::landscapeOffset);
    fields.Add("portraitOffset", &VYKToolbarController::portraitOffset);
    fields.Add("tabletLandscapeOffset", &VYKToolbarController::tabletLandscapeOffset);
    fields.Add("tabletPortraitOffset", &VYKToolbarController::tabletPortraitOffset);
    fields.Add("androidSafeAreaBufferOffset", &VYKToolbarController::androidSafeAreaBufferOffset);
    fields.Add("fadeInAndOut", &VYKToolbarController::fadeInAndOut);
}

void VYKToolbarController::SetButton(Slot slot, const SpritePtr& sprite, const Phrase& text, const Callback& action)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButton(slot, sprite, text); });
    // The action goes in separately, so SetButtonCallback can later replace it without touching
    // the picture or text.
    SetButtonCallback(slot, action);
}

void VYKToolbarController::SetButtonCallback(Slot slot, const Callback& action)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButtonCallback(slot, action); });
}

void VYKToolbarController::SetButtonSprite(Slot slot, const SpritePtr& sprite)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButtonSprite(slot, sprite); });
}

void VYKToolbarController::SetPressReleaseToolbarButtonCallbacks(
    Slot slot, const Callback& onPress, const Callback& onRelease)
{
    ForEachLayout([&](VYKToolbarElements& elements)
        { elements.SetPressReleaseToolbarButtonCallbacks(slot, onPress, onRelease); });
}

void VYKToolbarController::ShowToolbarButton(Slot slot, bool show)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.ShowToolbarButton(slot, show); });
}

void VYKToolbarController::SetButtonInteractable(Slot slot, bool allow)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButtonInteractable(slot, allow); });
}

void VYKToolbarController::SetAllButtonsInteractable(bool allow)
{
    for (const Slot slot : TOOLBAR_SLOTS)
        SetButtonInteractable(slot, allow);
}

void VYKToolbarController::SetButtonFlashing(Slot slot, bool flashing)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButtonFlashing(slot, flashing); });
}

void VYKToolbarController::SetButtonFlashData(Slot slot, const VYKToolbarElements::ButtonFlashData& data)
{
    ForEachLayout([&](VYKToolbarElements& elements) { elements.SetButtonFlashData(slot, data); });
}

void VYKToolbarController::AttachButtonBadge(Slot slot, const Template& badgeTemplate)
{
    // Each variant's button gets a badge of its own, so the badge is still there after a turn.
    // Variants without a button in this slot are skipped.
    for (const Ref<VYKToolbarElements>& elements : GetInstancedLayouts())
        if (const Ref<KVNSkribButton>& button = elements->GetToolbarButton(slot))
            KVNBadge::Attach(badgeTemplate, button->object());
}

void VYKToolbarController::RemoveButtonBadge(Slot slot)
{
    for (const Ref<VYKToolbarElements>& elements : GetInstancedLayouts())
        if (const Ref<KVNSkribButton>& button = elements->GetToolbarButton(slot))
            KVNBadge::Remove(button->object());
}

void VYKToolbarController::ToggleToolbar(Callback onCompletion)
{
    // Starts from wherever the bar is now, so a toggle in mid-slide turns round without a jump.
    // isShowing still has its old value here. A bar 150 high with an offset of 20 goes to -170,
    // which puts its top just at the screen's edge.
    Slide(rect().anchoredPosition(), {0, isShowing ? -GetTopPosition() : 0}, std::move(onCompletion));
}

void VYKToolbarController::Slide(Vector2 from, Vector2 to, Callback onCompletion)
{
    // Flips before the old slide is cut short, because OnSlideEnded and the old callback run
    // during the cut and should see the new direction.
    isShowing = !isShowing;
    CutSlideShort();
    // A finished slide out has switched the containers off, so they must come back before the bar
    // moves in.
    if (isShowing)
        SetVisibility(true);

    const TweenSettings settings{.duration = TOGGLE_ANIMATION_DURATION, .easing = TweenEasing::IOSEaseInOut};
    toggleAnimation = KVNAnchoredPositionTweener::GetPooledTween(from, to, rect(), settings);
    // Listeners are attached before Start, so that neither can miss the end.
    toggleAnimation->onTweenCompleted.Subscribe(this, &VYKToolbarController::OnSlideEnded);
    if (onCompletion)
        toggleAnimation->onTweenCompleted.AddListener(std::move(onCompletion));
    toggleAnimation->Start();
    if (fadeInAndOut)
    {
        // Fades from the present alpha, so a slide that turns round doesn't flash.
        CanvasGroup& group = Need<CanvasGroup>();
        KVNCanvasGroupAlphaTweener::GetPooledTween(group.alpha(), isShowing ? 1.0f : 0.0f, group, settings)->Start();
    }
}

void VYKToolbarController::CutSlideShort()
{
    // The member is emptied before Remove calls the listeners; OnSlideEnded takes that as the sign
    // of a cut. The bar stays where it is, and the earlier caller still gets its callback.
    if (toggleAnimation)
        std::exchange(toggleAnimation, nullptr)->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ true);
}

void VYKToolbarController::OnSlideEnded()
{
    // On a natural end the member is still set, and is cleared here. The distinction matters when
    // a slide in is cut by a slide out: isShowing is already false then, and without this check
    // the bar would disappear before it had moved.
    const bool wasCutShort = !std::exchange(toggleAnimation, nullptr);
    if (!wasCutShort && !isShowing)
        SetVisibility(false);
}

void VYKToolbarController::SetVisibility(bool visible)
{
    // Switches only the containers; the controller's own object stays active.
    ForEachLayout([&](VYKToolbarElements& elements) { elements.toolbarContainerRect().object().SetActive(visible); });
}

bool VYKToolbarController::BlocksScreenPoint(Vector2 screenPoint) const
{
    return currentlyDisplayedElement()->toolbarContainerRect().ContainsScreenPoint(screenPoint);
}

float VYKToolbarController::GetWidth() const
{
    return SizeOf(*currentlyDisplayedElement()).x;
}

float VYKToolbarController::GetTopPosition() const
{
    // Height plus the gap below the bar, which is also how far ToggleToolbar must lower it to hide
    // it.
    return SizeOf(*currentlyDisplayedElement()).y + GetOffsetForOrientation(currentOrientation).y;
}

float VYKToolbarController::GetTopPositionForLayout(const KVNLayout& layout) const
{
    // Takes the offset for the given layout's orientation and not the current one, so it can
    // answer for a layout that isn't on show.
    return SizeOf(GetMatchingLayout(layout)).y + GetOffsetForOrientation(layout.orientation).y;
}

float VYKToolbarController::GetSidePanelSize() const
{
    // The sideways offset is 0 in this class, so this equals GetWidth unless a derived class
    // overrides GetOffsetForOrientation.
    return GetWidth() + GetOffsetForOrientation(currentOrientation).x;
}

Vector2 VYKToolbarController::GetOffsetForOrientation(LayoutOrientations orientation) const
{
    // The larger one wins; they aren't added. With an edge offset of 40, a safe area of 34 and a
    // buffer of 20 the bar stands at 54; with no safe area it stands at 40. The buffer is added on
    // whatever platform this runs, despite its name.
    return {
        0, std::max(GetEdgeOffset(orientation), KVNUIManager::safeAreaBottomOffset() + androidSafeAreaBufferOffset)};
}

float VYKToolbarController::GetEdgeOffset(LayoutOrientations orientation) const
{
    const bool isTablet = KVNAppScreenManager::instance()->isTablet();
    // Any orientation other than Landscape gets the portrait values.
    if (orientation == LayoutOrientations::Landscape)
        return isTablet ? tabletLandscapeOffset : landscapeOffset;
    return isTablet ? tabletPortraitOffset : portraitOffset;
}

void VYKToolbarController::HandleLayoutChanged(const KVNLayout& layout)
{
    // The base class goes first because the offset is applied to the displayed variant, which it
    // may just have changed. The orientation must also be stored before the offset is worked out
    // from it.
    KVNMultiLayoutUI::HandleLayoutChanged(layout);
    currentOrientation = layout.orientation;
    ApplyOffsetToCurrentLayout();
}

void VYKToolbarController::ApplyOffsetToCurrentLayout()
{
    currentlyDisplayedElement()->rect().SetAnchoredPosition(GetOffsetForOrientation(currentOrientation));
}

void VYKToolbarController::HandleHandednessChanged(KVNHandedness handedness)
{
    // Hidden variants are told as well, so the side is right when one of them comes on show.
    ForEachLayout([&](VYKToolbarElements& elements) { elements.HandleHandednessChanged(handedness); });
}
