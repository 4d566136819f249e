/*
 * Fills one layout of the badges screen with a year's earned badges, or shows the empty container
 * if there are none. SetBadgePageYearShown does the main work: it hides the old tiles, sorts the
 * year's weeks and takes a tile for each badge from one of two pools, for viewed and for new
 * weeks. The pools keep their tiles between pages, so turning a page makes new ones only when a
 * pool runs short.
 */
#include "events/screens/VYKWeeklyEventsBadgesScreenElements.h"

#include "events/weekly/VYKWeeklyEventsManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsBadgesScreenElements);

void VYKWeeklyEventsBadgesScreenElements::DeclareFields(FieldList& fields)
{
    using Self = VYKWeeklyEventsBadgesScreenElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("badgeScreenEmptyContainer", &Self::badgeScreenEmptyContainer);
    fields.Need("badgePageLeftArrowButton", &Self::badgePageLeftArrowButton);
    fields.Need("badgePageRightArrowButton", &Self::badgePageRightArrowButton);
    fields.Need("badgeScreenYearText", &Self::badgeScreenYearText);
    fields.Need("badgeScreenTilesContainer", &Self::badgeScreenTilesContainer);
    fields.Need("badgeScreenScrollRect", &Self::badgeScreenScrollRect);
    fields.Need("badgeScreenTile", &Self::badgeScreenTile);
    fields.Need("badgeScreenNewTile", &Self::badgeScreenNewTile);
    fields.Need("badgeScreenWithBadgesContainer", &Self::badgeScreenWithBadgesContainer);
    fields.Need("buttonClose", &Self::buttonClose);
    // The masks are optional, so HandleScreenSizeChanged checks each before setting its height.
    fields.Add("topMaskRect", &Self::topMaskRect);
    fields.Add("bottomMaskRect", &Self::bottomMaskRect);
}

void VYKWeeklyEventsBadgesScreenElements::SetupBadgePageArrowButtons(
    std::function<void()> onLeft, std::function<void()> onRight)
{
    badgePageLeftArrowButton->SetClickAction(std::move(onLeft));
    badgePageRightArrowButton->SetClickAction(std::move(onRight));
}

void VYKWeeklyEventsBadgesScreenElements::HandleScreenSizeChanged(float top, float bottom)
{
    if (topMaskRect)
        topMaskRect->SetHeight(top);
    if (bottomMaskRect)
        bottomMaskRect->SetHeight(bottom);
    // A new screen size puts the scroll back to the position that a newly shown year starts from.
    badgeScreenScrollRect->SetVerticalNormalizedPosition(1);
}

void VYKWeeklyEventsBadgesScreenElements::SetBadgePageYearShown(KVNDateTime year, const VYKWeeklyEventsManager& manager)
{
    badgeScreenScrollRect->SetVerticalNormalizedPosition(1);
    badgeScreenYearText->SetText(std::to_string(year.year()));
    SetBadgePageArrowButtonsEnabledForArchive(year, manager);

    ShowBadgesContainer(true);
    // Hides the tiles of both pools first. Otherwise a year with two badges, shown after one with
    // five, would keep three old tiles.
    for (const Tiles* tiles : {&badgeScreenTiles, &badgeScreenNewTiles})
        for (const Ref<VYKEventBadgeTile>& tile : *tiles)
            tile->object().SetActive(false);

    std::vector<VYKWeeklyEventsWeekArchive> weeks = manager.archives().GetWeekArchivesForYear(year);
    // Latest start first; weeks with the same start keep the archive's order.
    std::stable_sort(weeks.begin(), weeks.end(),
        [](const auto& first, const auto& second) { return first.startDate > second.startDate; });
    std::size_t numViewed = 0, numNew = 0;
    for (const VYKWeeklyEventsWeekArchive& week : weeks)
    {
        if (week.badgeEarnedStatus == VYKWeeklyEventBadgeStatus::NONE)
            continue;
        // Each pool is indexed by its own count, and only the count of the chosen pool goes up.
        VYKEventBadgeTile& tile = week.viewed ? TakeTile(badgeScreenTiles, numViewed++, *badgeScreenTile)
                                              : TakeTile(badgeScreenNewTiles, numNew++, *badgeScreenNewTile);
        tile.SetEvent(week);
        // The sum of both counts weaves the two pools into one order by date. For a new week
        // followed by two viewed ones it gives 1, 2 and 3, though the tiles come from different
        // pools.
        tile.object().SetSiblingIndex(static_cast<int>(numViewed + numNew));
        tile.object().SetActive(true);
    }
    // Tiles are counted rather than weeks, so a year whose weeks all went without a badge is shown
    // as empty too.
    if (numViewed + numNew == 0)
        ShowEmptyYearBadgeScreen();
}

VYKEventBadgeTile& VYKWeeklyEventsBadgesScreenElements::TakeTile(
    Tiles& tiles, std::size_t index, const Template& tileTemplate)
{
    // The index may be at most the pool's size. Callers count up from 0, so with three tiles the
    // fourth request has index 3 and adds one. The result refers to the tile itself, not to its
    // slot, and so survives later growth of the vector.
    if (index == tiles.size())
        tiles.push_back(tileTemplate.Instantiate(*badgeScreenTilesContainer).Need<VYKEventBadgeTile>());
    return *tiles[index];
}

void VYKWeeklyEventsBadgesScreenElements::SetBadgePageArrowButtonsEnabledForArchive(
    KVNDateTime year, const VYKWeeklyEventsManager& manager)
{
    const KVNDateTime now = KVNDateTime::Now();
    // Only the years are compared, and strictly. If the archive runs from 2022 to 2024, the left
    // arrow is off on 2022, the right one on 2024, and both work on 2023.
    badgePageLeftArrowButton->SetInteractable(manager.archives().GetOldestViewableYear(now).year() < year.year());
    badgePageRightArrowButton->SetInteractable(year.year() < manager.archives().GetNewestViewableYear(now).year());
}

void VYKWeeklyEventsBadgesScreenElements::ShowBadgesContainer(bool hasBadges)
{
    // The two containers are switched together, so one is on exactly when the other is off.
    badgeScreenWithBadgesContainer->SetActive(hasBadges);
    badgeScreenEmptyContainer->SetActive(!hasBadges);
}
