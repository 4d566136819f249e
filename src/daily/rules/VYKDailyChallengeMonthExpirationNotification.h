#pragma once

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"
#include "presentation/screens/KVNIPresentableUIView.h"

/// Warns a busy player near a month's end that the unsolved days of the month before will soon be gone, and offers one
/// of them. It goes by the device's clock, and what the player sees of it is a message box.
class VYKDailyChallengeMonthExpirationNotification : public KVNISaveable, public KVNIPopup
{
public:
    static constexpr int MINIMUM_COMPLETED_CHALLENGES_FOR_WARNING = 5;

    /// The answer tells whether it was shown.
    bool AttemptToShow() { return AttemptToShow(KVNDateTime::Today()); }
    bool AttemptToShow(KVNDateTime currentDateTime);
    bool ShouldShow(KVNDateTime date) const;
    void Show();
    /// In this run.
    bool hasShown() const { return _hasShown; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override { return false; }
    const KVNPresentationParams* GetPresentationParams() override { return nullptr; }
    SceneObject* GetPresentationTarget() override { return nullptr; }
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    bool _hasShown = false;
    KVNDateTime lastDayShown;
};
