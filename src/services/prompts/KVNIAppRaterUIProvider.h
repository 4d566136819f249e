#pragma once

#include <functional>

/// The game's own way to ask for a rating, for where the store has none.
class KVNIAppRaterUIProvider
{
public:
    using OnPromptDismissed = std::function<void(bool wasRated, bool dontShowAgain)>;

    virtual ~KVNIAppRaterUIProvider() = default;

    /// Calls back once, when the player leaves the prompt.
    virtual void ShowInGameAppRaterPrompt(OnPromptDismissed onPromptDismissed) = 0;
};
