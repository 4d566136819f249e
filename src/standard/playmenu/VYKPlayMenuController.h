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

    // Entries by their id. One that isn't there is reported, and nothing happens.
    void SetButtonCallback(const std::function<void()>& action, int id);
    void SetButtonSprite(const SpritePtr& sprite, int id);
    void SetButtonInteractability(bool allow, const std::vector<int>& ids);
    void SetButtonVisibility(bool visible, const std::vector<int>& ids);

    /// For its cancel button and for a tap beside it.
    void SetCancelButtonCallback(std::function<void()> action) { onCancelCallback = std::move(action); }
    void OnCancelButtonPressed();

    KVNEvent<> onViewWillShow;

    void ViewWillBeShown() override { onViewWillShow.Trigger(); }
    bool HandleBackButtonPressed() override { return true; }
    void ViewDismissedByClickingDimmer() override { OnCancelButtonPressed(); }

private:
    void ChangeButtons(const std::vector<int>& ids, const std::function<void(VYKPlayMenuElementsButton&)>& change);

    std::function<void()> onCancelCallback;
};
