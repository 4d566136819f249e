/*
 * Folds a section of a list by driving its height, its alpha and the angle of its arrow from one
 * number, the openness, which is 0 when closed and 1 when open. Collapse and Expand prepare the
 * section and hand over to Fold, which either tweens the openness or goes straight to ComeToRest.
 * Each tween ends in ComeToRest too, which also gives the scroll content its usual pivot back.
 */
#include "standard/lists/VYKListViewCollapsibleContainer.h"

#include "engine/controls/ScrollView.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Clip.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "presentation/tweens/KVNValueTweeners.h"

namespace
{
constexpr float COLLAPSE_TWEEN_DURATION = 0.3f;
constexpr float ARROW_EXPANDED = 0, ARROW_COLLAPSED = 180;
constexpr Vector2 TOP{0.5f, 1}, BOTTOM{0.5f, 0};
}  // namespace

// The section has to be below the list's ScrollView already, since that is looked up among its
// parents here.
VYKListViewCollapsibleContainer& VYKListViewCollapsibleContainer::AddTo(
    SceneObject& section, SceneObject& arrow, int indent)
{
    section.AddComponent<UIRect>();
    section.AddComponent<LayoutElement>();
    section.AddComponent<CanvasGroup>();
    section.AddComponent<Clip>();
    section.AddComponent<VerticalLayoutGroup>().SetPadding({.left = indent});

    auto& container = section.AddComponent<VYKListViewCollapsibleContainer>();
    container.arrow = arrow;
    container.scrollView = section.GetComponentInParents<ScrollView>();
    return container;
}

void VYKListViewCollapsibleContainer::Collapse(bool instant)
{
    Need<CanvasGroup>().SetInteractable(false, /*looksDisabled*/ false);
    Fold(1, 0, instant);
}

void VYKListViewCollapsibleContainer::Expand(bool instant)
{
    Need<CanvasGroup>().SetInteractable(true);
    object().SetActive(true);
    // ComeToRest puts the pivot back only after a tween, so an instant change must leave it alone.
    if (!instant)
        GrowAwayFromTheMiddle();
    Fold(0, 1, instant);
}

void VYKListViewCollapsibleContainer::Fold(float from, float to, bool instant)
{
    if (instant)
        return ComeToRest(to > 0);

    // The height is measured once and serves for the whole tween, so rows that were only just
    // switched on have to be laid out first.
    Layout::BringUpToDate();
    const float fullHeight = Need<VerticalLayoutGroup>().MeasureAlong(1).preferred;
    const auto show = WhileAlive(this, [this, fullHeight](float openness) { ShowOpenness(openness, fullHeight); });
    const auto end = WhileAlive(this, [this, to] { ComeToRest(to > 0); });
    _isTweenInProgress = true;
    // Sets the first frame at once; otherwise an opening section could stand at its full height
    // until the tween's first step.
    show(from);
    KVNFloatValueTweener::GetPooledTween(
        from, to, show, {.duration = COLLAPSE_TWEEN_DURATION, .easing = TweenEasing::IOSEaseInOut, .onComplete = end})
        ->Start();
}

// With a full height of 400, an openness of 0.25 gives a height of 100, an alpha of 0.25 and an
// arrow at 135 degrees.
void VYKListViewCollapsibleContainer::ShowOpenness(float openness, float fullHeight)
{
    Need<LayoutElement>().SetMinHeight(0);
    Need<LayoutElement>().SetPreferredHeight(openness * fullHeight);
    Need<CanvasGroup>().SetAlpha(openness);
    arrow->SetLocalEulerAngles({0, 0, glm::mix(ARROW_COLLAPSED, ARROW_EXPANDED, openness)});
}

void VYKListViewCollapsibleContainer::ComeToRest(bool isOpen)
{
    // The full height of 0 does for a closed section; for an open one, the preferred height is
    // replaced just below.
    ShowOpenness(isOpen ? 1 : 0, 0);
    // Open, it is as high as its rows, whichever of them are shown.
    if (isOpen)
        Need<LayoutElement>().SetPreferredHeight(-1);
    object().SetActive(isOpen);
    if (std::exchange(_isTweenInProgress, false))
        scrollView->content->SetPivotKeepingPlace(TOP);
}

/// So the rows of a section near the lower edge come into view.
void VYKListViewCollapsibleContainer::GrowAwayFromTheMiddle()
{
    const UIRect& view = scrollView->viewport ? *scrollView->viewport : scrollView->rect();
    // The section's position is brought into the viewport's own space, where the centre of its
    // rect is given too.
    const bool isInLowerHalf = view.object().InverseTransformPoint(object().position()).y < view.rect().center().y;
    // With its pivot at the bottom, the content gains height upwards, so the rows above make way.
    // Content that fits its view keeps its pivot.
    if (scrollView->content->size().y > view.size().y && isInLowerHalf)
        scrollView->content->SetPivotKeepingPlace(BOTTOM);
}
