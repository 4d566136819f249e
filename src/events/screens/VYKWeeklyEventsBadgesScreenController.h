#pragma once

#include "core/time/KVNDateTime.h"
#include "events/screens/VYKWeeklyEventsBadgesScreenElements.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

/// The badges that the player has earned in weekly events, year by year. Those that are shown count as seen from then
/// on.
class VYKWeeklyEventsBadgesScreenController : public KVNMultiLayoutPopup<VYKWeeklyEventsBadgesScreenElements>,
                                              public KVNIPopup
{
public:
    /// Once, after it was made.
    void Configure();
    /// Any date in that year.
    void SetBadgePageYearShown(KVNDateTime year);
    void HandleCloseButtonClicked() { Close(); }

    void HandleLayoutChanged(const KVNLayout& layout) override;
    void ViewWillBeShown() override;
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewDismissedByClickingDimmer() override {}

private:
    void TurnPage(int years);

    KVNDateTime badgePageYearShown;
};
