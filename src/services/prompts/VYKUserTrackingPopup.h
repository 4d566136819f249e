#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"

/// Asks for the permission to track the player for ads: first a box that explains it, then the system's own prompt.
/// This platform has no such prompt, so `AttemptToShow` never shows anything.
class VYKUserTrackingPopup : public KVNISaveable, public Referable
{
public:
    /// The callback runs when the system's prompt has been answered.
    bool AttemptToShow(std::function<void()> onPopupDismissed, bool shouldShowPrePopup);
    bool ShouldShow() const { return false; }

    /// The explanation, which leads on to the system's prompt.
    void ShowPrePopup();
    void ShowPopup();
    static std::string GetPrePopupBody();

    KVNEvent<> onPrePopupShown, onPrePopupClicked;
    /// When the advertising id has been read again after the answer.
    KVNEvent<> onPopupComplete;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void HandleTrackingPopupComplete();

    bool hasShownPopup = false;
    std::function<void()> popupDismissedCallback;
};
