#pragma once

#include "promotion/trays/VYKCrossPromoTrayScrollingBase.h"

/// One variant of the More Games tray. It first opens on the middle of its row and scrolls to the beginning, to show
/// that there is more. Its content is stretched across the window and has its pivot in the middle.
class VYKCrossPromoTrayScrollingElement : public VYKCrossPromoTrayScrollingBase
{
public:
    void UpdatePipAmount() override;
    /// Once for each variant: when it is open and comes into view.
    void StartAutoScroll();
    /// It jumps to where it was going.
    void KillAutoScroll();

private:
    void OnTrayWillOpen() override;
    void OnTrayOpen() override;
    void OnTrayClose() override { KillAutoScroll(); }
    void OnScrolledByPlayer() override;
    void TriggerImpressionOnVisibleButtons() override;

    void ExcludeSurplusButtons();
    void OnAutoScrollEnded();

    /// Those that have had their impression in this opening.
    std::vector<Ref<VYKCrossPromoButton>> seenCrossPromoButtons;
    /// What only flies past has no impression.
    bool hasAutoScrolled = false;
    std::shared_ptr<KVNTweenerBase> autoscrollTweener;
};
