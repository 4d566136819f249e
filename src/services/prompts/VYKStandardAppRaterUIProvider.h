#pragma once

#include "services/prompts/KVNIAppRaterUIProvider.h"

/// Asks for a rating in a box of our own, where the store has none to offer.
class VYKStandardAppRaterUIProvider : public KVNIAppRaterUIProvider
{
public:
    /// The back key counts as "later".
    void ShowInGameAppRaterPrompt(OnPromptDismissed onPromptDismissed) override;
};
