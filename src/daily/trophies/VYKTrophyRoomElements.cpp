/*
 * Binds one layout variant of the trophy room to its controls and passes the selected year and
 * month on to them. Selecting a month selects its year first, which writes the year and sets both
 * arrows, and then hands the month to the large overview. The arrows take their limits from two
 * sources: the date given to Init for the next year, the daily-challenge archives for the previous
 * one. Init therefore has to run before a year is selected, and the manager has to exist by then.
 */
#include "daily/trophies/VYKTrophyRoomElements.h"

#include "ads/banners/KVNBannerAd.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKSelectedTrophyOverview.h"
#include "daily/trophies/VYKTrophyRoomMonthButton.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKTrophyRoomElements);

void VYKTrophyRoomElements::DeclareFields(FieldList& fields)
{
    using Elements = VYKTrophyRoomElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Add("areBannerAdsSupported", &Elements::_areBannerAdsSupported);
    fields.Add("bannerAdPosition", &Elements::_bannerAdPosition);
    fields.Add("bannerAd", &Elements::_bannerAd);
    fields.Need("monthTrophyParent", &Elements::monthTrophyParent);
    fields.Need("selectedTrophyOverview", &Elements::selectedTrophyOverview);
    fields.Need("yearText", &Elements::yearText);
    fields.Need("previousYearButton", &Elements::previousYearButton);
    fields.Need("nextYearButton", &Elements::nextYearButton);
    fields.Need("closeButton", &Elements::closeButton);
    fields.Need("helpButton", &Elements::helpButton);
    fields.Need("scrollRect", &Elements::scrollRect);
}

void VYKTrophyRoomElements::Init(KVNDateTime now)
{
    currDateTime = now;
    // The date is stored first because the next-year arrow is judged by it: the present year is
    // not below itself, so that arrow starts disabled.
    SetSelectedYear(now.year(), /*resetScrollPosition*/ false);
}

void VYKTrophyRoomElements::SetSelectedYear(int year, bool resetScrollPosition)
{
    SetNextYearButtonEnabled(IsNextYearButtonEnabled(year));
    SetPreviousYearButtonEnabled(IsPreviousYearButtonEnabled(year));
    yearText->SetText(std::to_string(year));
    if (resetScrollPosition)
        scrollRect->SetVerticalNormalizedPosition(1);
}

void VYKTrophyRoomElements::SetSelectedMonth(int year, KVNMonth month, bool resetScrollPosition)
{
    SetSelectedYear(year, resetScrollPosition);
    selectedTrophyOverview->SetSelectedMonth(year, month);
}

void VYKTrophyRoomElements::SetTrophyRoomButtons(std::span<const Ref<VYKTrophyRoomMonthButton>> tiles)
{
    // Each tile goes to the front in turn, so the order ends up reversed: tiles A, B, C become the
    // siblings C, B, A. Empty references are skipped.
    for (const auto& tile : tiles)
        if (tile)
        {
            tile->object().SetParent(*monthTrophyParent, KeepPlacement::Local);
            tile->object().SetSiblingIndex(0);
        }
}

bool VYKTrophyRoomElements::IsPreviousYearButtonEnabled(int year) const
{
    // The limit is the year of the oldest month in the archives: if that lies in 2021, the arrow
    // works in 2022 and is disabled in 2021.
    return VYKDailyChallengeManager::instance()->archives().GetOldestMonth().year() < year;
}

bool VYKTrophyRoomElements::nextYearButtonEnabled() const
{
    return nextYearButton->isInteractable();
}

void VYKTrophyRoomElements::SetNextYearButtonEnabled(bool enabled)
{
    nextYearButton->SetInteractable(enabled);
}

bool VYKTrophyRoomElements::previousYearButtonEnabled() const
{
    return previousYearButton->isInteractable();
}

void VYKTrophyRoomElements::SetPreviousYearButtonEnabled(bool enabled)
{
    previousYearButton->SetInteractable(enabled);
}

void VYKTrophyRoomElements::SetNextYearCallback(Callback callback)
{
    nextYearButton->onClick.AddListener(std::move(callback));
}

void VYKTrophyRoomElements::SetPreviousYearCallback(Callback callback)
{
    previousYearButton->onClick.AddListener(std::move(callback));
}

void VYKTrophyRoomElements::SetCloseButtonCallback(Callback callback)
{
    closeButton->onClick.AddListener(std::move(callback));
}

void VYKTrophyRoomElements::SetHelpButtonCallback(Callback callback)
{
    helpButton->onClick.AddListener(std::move(callback));
}
