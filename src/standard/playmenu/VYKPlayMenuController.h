#pragma once

#include <functional>
#include <vector>

#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "standard/playmenu/VYKPlayMenuElements.h"

/// A column of buttons that start a game. What they say and do is the game's business, and so is closing the menu.
class VYKPlayMenuController : public KVNMultiLayoutPopup<VYKPlayMenuElements>
{
public:
    void ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs);
    /// For its cancel button and for a tap beside it.
    void SetCancelButtonCallback(std::function<void()> action) { onCancelCallback = std::move(action); }
    void OnCancelButtonPressed();

    KVNEvent<> onViewWillShow;

    void ViewWillBeShown() override { onViewWillShow.Trigger(); }
    bool HandleBackButtonPressed() override { return true; }
    void ViewDismissedByClickingDimmer() override { OnCancelButtonPressed(); }

private:
    std::function<void()> onCancelCallback;
};
