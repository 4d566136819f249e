/*
 * Compares the height of a list's content with that of its view in each frame, and turns the
 * difference into a thumb on a bar and the tints of two fades. The list is looked up among the
 * parents whenever the component is enabled; after that Refresh works everything out anew from the
 * list's present size and position.
 */
#include "presentation/widgets/ScrollIndicator.h"

#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "engine/data/Fields.h"
#include "engine/interface/Graphic.h"

REGISTER_COMPONENT(ScrollIndicator);

namespace
{
/// With so many units hidden behind it, a fade has its full strength.
constexpr float FADE_IN_DISTANCE = 24;

// 12 hidden units give half the strength; 24 or more give all of it.
Color FadeTintFor(float hiddenUnits)
{
    return Color::white.WithAlpha(std::clamp(hiddenUnits / FADE_IN_DISTANCE, 0.0f, 1.0f));
}
}  // namespace

void ScrollIndicator::DeclareFields(FieldList& fields)
{
    fields.Need("bar", &ScrollIndicator::bar);
    fields.Need("thumb", &ScrollIndicator::thumb);
    fields.Need("upperFade", &ScrollIndicator::upperFade);
    fields.Need("lowerFade", &ScrollIndicator::lowerFade);
    fields.Add("shortestThumb", &ScrollIndicator::shortestThumb);
}

void ScrollIndicator::DoEnable()
{
    list = GetComponentInParents<ScrollView>();
    Refresh();
}

void ScrollIndicator::DoFrame(float)
{
    Refresh();
}

void ScrollIndicator::Refresh()
{
    if (!list || !list->content)
        return;
    const float viewHeight = (list->viewport ? *list->viewport : list->rect()).size().y;
    const float hidden = std::max(list->content->size().y - viewHeight, 0.0f);
    const bool scrolls = hidden >= 1;
    // A list that grows from nothing has no position yet.
    const float position = scrolls ? list->normalizedPosition().y : 1;
    // 1 is the top of the list, 0 its bottom. The check for a finite number comes first because a
    // clamp lets NaN through.
    const float fromBottom = std::isfinite(position) ? std::clamp(position, 0.0f, 1.0f) : 1;

    upperFade->SetTint(FadeTintFor(hidden * (1 - fromBottom)));
    lowerFade->SetTint(FadeTintFor(hidden * fromBottom));
    bar->object().SetActive(scrolls);
    if (!scrolls)
        return;

    // The larger divisor keeps this share at 1 or below, even on a bar shorter than the shortest
    // thumb.
    const float leastShare = shortestThumb / std::max(bar->size().y, shortestThumb);
    const float share = std::max(viewHeight / (viewHeight + hidden), leastShare);
    // With 600 units in view and 1800 hidden the share is 0.25, so at the top of the list the
    // thumb spans 0.75 to 1 of the bar.
    const Vector2 lowerLeft(0, fromBottom * (1 - share)), upperRight(1, lowerLeft.y + share);
    if (lowerLeft != thumb->anchorMin() || upperRight != thumb->anchorMax())
        thumb->SetAnchors(lowerLeft, upperRight);
}
