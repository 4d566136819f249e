/*
 * Shows one page of a list at a time, either at once or by a cross-fade, and keeps the counter,
 * dots and arrows in step with it. Arrows and swipes don't turn the page here: they call the
 * actions given to Init, and the owner answers with SwapTo. ShowPage and SwapTo both finish a
 * running fade first and end in UpdateNavigation, which records the shown index. Init must come
 * before the first swipe, as it stores the actions that a swipe calls.
 */
#include "standard/help/VYKPaginatedPopupElements.h"

#include "content/LocKey.h"
#include "content/loading/KVNRawImageLoaders.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "engine/interface/Image.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNColorTweeners.h"

REGISTER_COMPONENT(VYKPaginatedPopupPage);
REGISTER_COMPONENT(VYKPaginatedPopupElements);

namespace
{
constexpr float PAGE_ANIMATION_DURATION = 0.35f;

// A hidden page is both transparent and inactive, so a later fade-in can activate it without a
// flash of its full content.
void SetShown(VYKPaginatedPopupPage& page, bool isShown)
{
    page.group->SetAlpha(isShown ? 1 : 0);
    page.object().SetActive(isShown);
}
}  // namespace

void VYKPaginatedPopupPage::DeclareFields(FieldList& fields)
{
    fields.Need("group", &VYKPaginatedPopupPage::group);
    fields.Add("pageText", &VYKPaginatedPopupPage::pageText);
    fields.Add("pageImage", &VYKPaginatedPopupPage::pageImage);
    fields.Add("pageButton", &VYKPaginatedPopupPage::pageButton);
    fields.Add("pageRawImageLoader", &VYKPaginatedPopupPage::pageRawImageLoader);
}

std::string VYKPaginatedPopupPage::pageButtonLabelText() const
{
    // Empty when the button or its label is missing, just as when the label has no text.
    return pageButton && pageButton->label ? pageButton->label->text() : "";
}

void VYKPaginatedPopupPage::SetPageButtonLabelText(const Phrase& text)
{
    if (pageButton && pageButton->label)
        pageButton->label->SetText(text);
}

void VYKPaginatedPopupElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("pages", &VYKPaginatedPopupElements::pages);
    fields.Add("rootGroup", &VYKPaginatedPopupElements::rootGroup);
    fields.Add("header", &VYKPaginatedPopupElements::header);
    fields.Add("closeButton", &VYKPaginatedPopupElements::closeButton);
    fields.Add("prevButton", &VYKPaginatedPopupElements::prevButton);
    fields.Add("nextButton", &VYKPaginatedPopupElements::nextButton);
    fields.Add("pageCount", &VYKPaginatedPopupElements::pageCount);
    fields.Add("pageDotTemplate", &VYKPaginatedPopupElements::pageDotTemplate);
    fields.Add("pageDotGroup", &VYKPaginatedPopupElements::pageDotGroup);
    fields.Add("pageDotActiveColor", &VYKPaginatedPopupElements::pageDotActiveColor);
    fields.Add("pageDotInactiveColor", &VYKPaginatedPopupElements::pageDotInactiveColor);
    fields.Add("pageTurnDragThreshold", &VYKPaginatedPopupElements::pageTurnDragThreshold);
}

void VYKPaginatedPopupElements::Init(const Action& onClose, Action onNext, Action onPrevious)
{
    // Kept besides being given to the buttons, because DoDrag calls them too, even in a layout
    // without arrows.
    onNextAction = std::move(onNext);
    onPreviousAction = std::move(onPrevious);
    if (closeButton)
        closeButton->SetClickAction(onClose);
    if (nextButton)
        nextButton->SetClickAction(onNextAction);
    if (prevButton)
        prevButton->SetClickAction(onPreviousAction);
    // The parameter is taken by value, so SetPages works on a copy while it replaces this same
    // member.
    SetPages(pages);
}

void VYKPaginatedPopupElements::SetPages(std::vector<Ref<VYKPaginatedPopupPage>> newPages)
{
    // ShowPage only touches pages of the current list, so those that drop out have to be hidden
    // here.
    for (const Ref<VYKPaginatedPopupPage>& former : pages)
        SetShown(*former, false);
    pages = std::move(newPages);
    // Dots are added but not removed. Going from five pages to three leaves five dots, and the
    // loop below hides the last two; they are used again when the list grows.
    while (pageDotTemplate && pageDotGroup && pageDots.size() < pages.size())
        pageDots.push_back(pageDotTemplate->Instantiate(*pageDotGroup).Need<Image>());
    for (std::size_t index = 0; index < pageDots.size(); ++index)
        pageDots[index]->object().SetActive(index < pages.size());
    ShowPage(0);
}

void VYKPaginatedPopupElements::ShowPage(int pageIndex)
{
    // Must come first: finishing a fade writes its end values, which would otherwise overwrite the
    // alphas set below.
    CleanUpTweeners();
    for (int index = 0; index < std::ssize(pages); ++index)
        SetShown(*pages[index], index == pageIndex);
    UpdateNavigation(pageIndex);
}

// Expects the index of another page than the one on show, since the end of the fade hides the old
// page. An index outside the list makes `at` throw.
void VYKPaginatedPopupElements::SwapTo(int pageIndex)
{
    // The owner turns all its layouts together; one that isn't running changes at once.
    if (!isRunning())
        return ShowPage(pageIndex);

    // Finishing the last fade hides its old page before a new pair is chosen, so no third page
    // stays visible.
    CleanUpTweeners();
    const Ref<VYKPaginatedPopupPage> outPage = GetDisplayedPage(), inPage = pages.at(pageIndex);
    inPage->object().SetActive(true);
    const TweenSettings fadeIn{.duration = PAGE_ANIMATION_DURATION, .easing = TweenEasing::IOSEaseInOut};
    TweenSettings fadeOut = fadeIn;
    // The old page is captured itself rather than looked up later, because shownIndex names the
    // new one by the time this runs.
    fadeOut.onComplete = [outPage]
    {
        if (outPage)
            SetShown(*outPage, false);
    };
    fades = std::make_unique<KVNTweenTracker>();
    fades->TrackTweener(KVNCanvasGroupAlphaTweener::GetPooledTween(1, 0, outPage->group, fadeOut));
    fades->TrackTweener(KVNCanvasGroupAlphaTweener::GetPooledTween(0, 1, inPage->group, fadeIn));
    fades->StartAllTweens();
    // The index changes as the fade begins, so GetCurrentPageIndex gives the new page while the
    // old one is still fading.
    UpdateNavigation(pageIndex);
}

void VYKPaginatedPopupElements::CleanUpTweeners()
{
    // The tracker is taken out of the member first, so callbacks that run here find no fade in
    // progress. Values go to their ends and each tweener completes, which is what hides the old
    // page.
    if (const auto running = std::exchange(fades, nullptr))
        running->StopAllTweens(
            /*callOnAllTweensComplete*/ false, /*tweenValuesToEnd*/ true, /*callTweenersOnComplete*/ true);
}

void VYKPaginatedPopupElements::UpdateNavigation(int pageIndex)
{
    shownIndex = pageIndex;
    // The index counts from 0 and the text from 1: index 1 of three pages passes 2 and 3.
    if (pageCount)
        pageCount->SetText(Localized(LocKey::VYK_PAGE_COUNT, pageIndex + 1, pages.size()));
    for (int index = 0; index < std::ssize(pageDots); ++index)
        pageDots[index]->SetColor(index == pageIndex ? pageDotActiveColor : pageDotInactiveColor);
    SetPrevButtonActive(pageIndex > 0);
    // On index 2 of three pages, 3 < 3 fails and the next button goes away.
    SetNextButtonActive(pageIndex + 1 < std::ssize(pages));
}

void VYKPaginatedPopupElements::SetPrevButtonActive(bool isActive)
{
    if (prevButton)
        prevButton->object().SetActive(isActive);
}

void VYKPaginatedPopupElements::SetNextButtonActive(bool isActive)
{
    if (nextButton)
        nextButton->object().SetActive(isActive);
}

void VYKPaginatedPopupElements::DoDrag(const PointerEvent& event)
{
    const Vector2 way = RecentMovement(event.movement);
    // The movement has to be more sideways than upright, and the threshold grows with the density
    // of the screen: 10 dots at 320 DPI are 20 pixels.
    const bool isSwipe =
        std::abs(way.x) > std::abs(way.y) && std::abs(way.x) >= pageTurnDragThreshold * GetScreenDPI() / 160;
    // One drag turns at most one page; the flag falls when the drag ends or the layout is
    // disabled. Movement was gathered above even if this returns.
    if (!isSwipe || pageTurnedViaDrag || IsAnimatingNextPage() || !CanvasGroup::IsInteractable(object()))
        return;
    // A finger that moves left asks for the next page, one that moves right for the previous one.
    pageTurnedViaDrag = true;
    (way.x < 0 ? onNextAction : onPreviousAction)();
}

/// A quick screen tells of a finger in many small steps; a swipe must not have to be faster there.
Vector2 VYKPaginatedPopupElements::RecentMovement(Vector2 movement)
{
    // This is 15 ms, a little less than a frame at 60 Hz. There, steps 16.7 ms apart each start a
    // new sum; at 120 Hz, two steps 8.3 ms apart are added before the next sum begins.
    constexpr double SECONDS = 0.9 / 60;
    const double now = Engine::instance().clock().Now();
    if (now - gatheringSince > SECONDS)
    {
        gatheringSince = now;
        gatheredMovement = Vector2(0);
    }
    return gatheredMovement += movement;
}
