#pragma once

#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/avatars/VYKAvatarSelectorElements.h"

/// Lets the player choose an avatar, and tells which one. It stores nothing: who opens it fills it first, and dismisses
/// it from a callback. Then it destroys itself.
///
///     auto& selector = InstantiateMultiLayoutUI<VYKAvatarSelectorController>(definitions.avatarSelectorPath);
///     selector.LoadWithAvatarDefinitions(avatars);
///     selector.SetData(indexOfPresentAvatar);
///     selector.SetOnDoneButtonPressed([&](int avatarId) { ... DismissView(selector); });
///     ShowView(selector);
class VYKAvatarSelectorController : public KVNMultiLayoutPopup<VYKAvatarSelectorElements>
{
public:
    void LoadWithAvatarDefinitions(const std::vector<VYKAvatarDefinition>& avatars);
    /// The avatar that the carousel begins with.
    void SetData(int startingIndex);
    void SetTitleText(const Phrase& text);
    void SetHeaderText(const Phrase& text);
    void SetEditNameText(const std::string& playerName);
    void SetEditNameVisible(bool visible);
    void DisablePlayerNameEditBox();
    void SetOnDoneButtonPressed(const std::function<void(int avatarId)>& callback);
    void SetOnEditNameButtonPressed(const std::function<void()>& callback);
    /// Also when Done is pressed and there is no avatar.
    void SetOnBackButtonPressed(std::function<void()> callback) { onBackButtonPressed = std::move(callback); }

    void OnBackButtonPressed();
    void Close() override { OnBackButtonPressed(); }
    bool clickingDimmerDismissesView() const override { return false; }
    void DoUpdate(KVNTimeVals timeVals) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;

private:
    void OnLastKnownDataIndexChanged(int index);

    std::function<void()> onBackButtonPressed;
    int startingDataIndex = 0;
    bool hasDataBeenSet = false;
    Subscription frameRateBlocker;
};
