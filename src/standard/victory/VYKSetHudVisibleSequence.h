#pragma once

#include <utility>

#include "core/flow/KVNISequence.h"
#include "standard/ui/VYKStandardUIManager.h"

/// A step that sends header and toolbar away or calls them back, and is done with the next update.
class VYKSetHudVisibleSequence : public KVNISequence
{
public:
    explicit VYKSetHudVisibleSequence(bool isVisible) : isVisible(isVisible) {}

    void StartSequence(std::function<void()> callback) override
    {
        onComplete = std::move(callback);
        VYKStandardUIManager::vykInstance()->SetHUDVisible(isVisible);
    }

    void DoUpdate(KVNTimeVals) override
    {
        if (const auto callback = std::exchange(onComplete, nullptr))
            callback();
    }

private:
    bool isVisible;
    std::function<void()> onComplete;
};
