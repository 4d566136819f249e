/*
 * Runs the popup that pages through earned event badges by year. Configure wires the buttons of
 * each layout; showing the popup then picks the first year. Arrows and opening both go through
 * SetBadgePageYearShown, which fills all layouts alike, so turning the device keeps the page.
 */
#include "events/screens/VYKWeeklyEventsBadgesScreenController.h"

#include "core/time/KVNCalendar.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsBadgesScreenController);

void VYKWeeklyEventsBadgesScreenController::Configure()
{
    ForEachLayout(
        [this](VYKWeeklyEventsBadgesScreenElements& elements)
        {
            elements.SetupBadgePageArrowButtons(
                WhileAlive(this, [this] { TurnPage(-1); }), WhileAlive(this, [this] { TurnPage(1); }));
            elements.SetCloseButtonCallback(
                WhileAlive(this, &VYKWeeklyEventsBadgesScreenController::HandleCloseButtonClicked));
        });
}

void VYKWeeklyEventsBadgesScreenController::TurnPage(int years)
{
    // Moves by whole years, so -1 takes May 2024 to May 2023. The range isn't checked here: the
    // elements disable the arrow that would leave it.
    SetBadgePageYearShown(AddMonths(badgePageYearShown, 12 * years));
}

void VYKWeeklyEventsBadgesScreenController::SetBadgePageYearShown(KVNDateTime year)
{
    badgePageYearShown = year;
    VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
    ForEachLayout([&](VYKWeeklyEventsBadgesScreenElements& elements) { elements.SetBadgePageYearShown(year, events); });
    // Marked as viewed only after the layouts are filled, since they choose between new and viewed
    // tiles by that mark.
    events.archives().SetYearViewed(year);
}

void VYKWeeklyEventsBadgesScreenController::ViewWillBeShown()
{
    SetBadgePageYearShown(VYKWeeklyEventsManager::instance()->currentEventStartDate());
    HandleLayoutChanged(KVNUIManager::currentLayout());
    // Once the device is turned, the others are seen in place.
    for (const auto& elements : GetInstancedLayouts())
        if (elements != currentlyDisplayedElement())
            elements->ForceElementsToPresented();
}

void VYKWeeklyEventsBadgesScreenController::HandleLayoutChanged(const KVNLayout& layout)
{
    // The base goes first, as it may change which element is the displayed one.
    KVNMultiLayoutPopup::HandleLayoutChanged(layout);
    const KVNUIManager& ui = *KVNUIManager::instance();
    const Rect safeArea = ui.GetSafeAreaInUISpace();
    // The safe area is measured from the bottom. With a canvas 2000 high and an area from 60 with
    // height 1840, the top margin is 2000 - 1900 = 100 and the bottom one 60.
    currentlyDisplayedElement()->HandleScreenSizeChanged(
        ui.GetCanvasSize().y - (safeArea.y + safeArea.height), safeArea.y);
}
