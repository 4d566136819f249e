/*
 * Fades an image in while a scroll view moves and out once it has been quiet for a while. The
 * scroll event only sets the state and the waiting time; DoFrame counts that time down and moves
 * the opacity. The subscription lasts from DoEnable to DoDisable, so the two must stay paired.
 */
#include "presentation/widgets/KVNFadingScrollbar.h"

#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"

REGISTER_COMPONENT(KVNFadingScrollbar);

void KVNFadingScrollbar::DeclareFields(FieldList& fields)
{
    using Self = KVNFadingScrollbar;
    fields.Add("targetScrollingArea", &Self::targetScrollingArea);
    fields.Need("targetImage", &Self::targetImage);
    fields.Add("colorVisible", &Self::colorVisible);
    fields.Add("showOnEnable", &Self::showOnEnable);
    fields.Add("hideWaitDuration", &Self::hideWaitDuration);
    fields.Add("fadeInSpeed", &Self::fadeInSpeed);
    fields.Add("fadeOutSpeed", &Self::fadeOutSpeed);
}

void KVNFadingScrollbar::DoEnable()
{
    curState = State::Hiding;
    // The alpha of colorVisible has no effect: opacity starts at 0 here and runs up to 1.
    curColor = colorVisible.WithAlpha(0);
    targetImage->SetColor(curColor);

    if (!targetScrollingArea)
        targetScrollingArea = GetComponentInParents<ScrollView>();
    if (!targetScrollingArea)
        return;
    targetScrollingArea->onValueChanged.Subscribe(this, &KVNFadingScrollbar::OnScrolled);
    if (showOnEnable)
        OnScrolled(targetScrollingArea->normalizedPosition());
}

void KVNFadingScrollbar::DoDisable()
{
    if (targetScrollingArea)
        targetScrollingArea->onValueChanged.Unsubscribe(this, &KVNFadingScrollbar::OnScrolled);
}

void KVNFadingScrollbar::OnScrolled(Vector2)
{
    // A value that changes while the view is practically at rest, at a speed of 1 or less, doesn't
    // count as scrolling.
    if (glm::length(targetScrollingArea->velocity) <= 1)
        return;
    curState = State::Showing;
    // Further scrolling starts the wait afresh, so the image stays until the last movement is
    // hideWaitDuration ago.
    timeUntilHide = hideWaitDuration;
}

void KVNFadingScrollbar::DoFrame(float deltaTime)
{
    // The time runs only while showing, and it includes the fading in: at speed 3 that takes a
    // third of a second of the half second's wait.
    if (curState == State::Showing && (timeUntilHide -= deltaTime) <= 0)
        curState = State::Hiding;

    const float speed = curState == State::Showing ? fadeInSpeed : -fadeOutSpeed;
    const float alpha = std::clamp(curColor.a + speed * deltaTime, 0.0f, 1.0f);
    // At either end the clamp gives the same alpha again, which spares the image a new colour in
    // each idle frame.
    if (alpha == curColor.a)
        return;
    curColor.a = alpha;
    targetImage->SetColor(curColor);
}
