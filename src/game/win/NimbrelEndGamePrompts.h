#pragma once

#include <array>
#include <functional>

#include "engine/scene/Event.h"

/// What the game asks of a player who has just won: whether it may send notifications, and on the way out of the
/// results one more question a launch at most.
class NimbrelEndGamePrompts
{
public:
    /// After a win, so that the store's review flow is there when the results are left.
    static void PrepareAppRater();
    /// With the results of the tenth win, where the system has not asked yet.
    void ShowAndroidNotificationPromptIfNeeded();

    /// Calls back when the prompt has its answer, or at once when there is none to show.
    void DisplayEndGamePrompt(const std::function<void()>& onDismissedCallback);
    /// The player has gone on: a prompt that ends later calls nobody back.
    void StopWaiting() { waitingForPrompt = {}; }

private:
    bool AttemptToShowPrompt(const std::function<void()>& onDismissedCallback);
    bool ShowBurstPromotionIfDue(const std::function<void()>& onDismissedCallback);
    bool ShowAppRaterIfNeeded(const std::function<void()>& onDismissedCallback);

    bool hasShownEndGamePromptThisSession = false;
    bool hasSeenAndroidNotificationPrompt = false;
    /// A prompt ends in one of two ways.
    std::array<Subscription, 2> waitingForPrompt;
};
