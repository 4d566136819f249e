#pragma once

#include <optional>

#include "core/time/KVNDateTime.h"
#include "events/screens/VYKWeeklyEventsPromptElements.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

/// What a prompt about weekly events says and does. Neither button dismisses it by itself.
struct VYKWeeklyEventsPromptConfig
{
    using Action = std::function<void()>;

    Phrase titleText, mainText;
    /// Without a text the button is not there.
    Phrase playButtonText, closeButtonText;
    /// A picture from `Images/`; without one it shows the event's badge.
    std::string image;
    bool showTimer = false;
    /// Any day of the event whose badge it shows; without one the current event's.
    std::optional<KVNDateTime> eventDay;
    /// When the week turns meanwhile, it speaks of the new event.
    bool followsCurrentEvent = false;
    Action onPlayButtonPressed, onCloseButtonPressed, viewWasShown;
    bool showPlayButtonDecoration = false;
};

/// A prompt that announces an event, or says what has become of one. A new one is made for each, and goes with it.
class VYKWeeklyEventsPromptController : public KVNMultiLayoutPopup<VYKWeeklyEventsPromptElements>, public KVNIPopup
{
public:
    void Configure(const VYKWeeklyEventsPromptConfig& config);

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override { object().Destroy(); }
    bool HandleBackButtonPressed() override { return false; }
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewDismissedByClickingDimmer() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void UpdateWeeklyEventPromptInfo();

    bool showTimer = false, followsCurrentEvent = false;
    std::optional<int> prevTimeLeftSeconds;
    std::function<void()> viewWasShown;
};
