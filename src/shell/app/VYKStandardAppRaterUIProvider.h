#pragma once

#include <functional>

/// Asks for a rating in a box of our own, where the store has none to offer.
class VYKStandardAppRaterUIProvider
{
public:
    /// The back key counts as "later".
    void ShowInGameAppRaterPrompt(std::function<void(bool wasRated, bool dontShowAgain)> onPromptDismissed) const;
};
