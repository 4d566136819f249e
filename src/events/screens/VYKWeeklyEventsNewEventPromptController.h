#pragma once

#include "events/screens/VYKWeeklyEventsPromptController.h"

class VYKWeeklyEventsNewEventPromptElements : public VYKWeeklyEventsPromptElements
{
public:
    KVNEvent<> onButtonCloseClicked, onButtonPlayClicked;

    void SetupPlayButton();
    void SetupCloseButton();
};

/// Announces the current event, with texts and analytics of its own. Nothing in the framework opens it: it is for games
/// that choose the moment themselves.
class VYKWeeklyEventsNewEventPromptController : public KVNMultiLayoutPopup<VYKWeeklyEventsNewEventPromptElements>,
                                                public KVNIPopup
{
public:
    /// What follows is the opener's business, and so is dismissing the prompt.
    void SetOnPlayButtonPressed(std::function<void()> action);
    void OnPlayButtonPressed();
    void OnCloseButtonPressed();

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    bool HandleBackButtonPressed() override { return false; }
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewDismissedByClickingDimmer() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    KVNEvent<> onPlayButtonPressedCallback;
    std::optional<int> prevTimeLeftSeconds;
};
