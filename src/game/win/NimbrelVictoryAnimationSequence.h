#pragma once

#include "standard/victory/VYKVictoryAnimationSequence.h"

/// The victory banner, with a fanfare and cats that cheer.
class NimbrelVictoryAnimationSequence : public VYKVictoryAnimationSequence
{
public:
    using VYKVictoryAnimationSequence::VYKVictoryAnimationSequence;

    void StartSequence(std::function<void()> onComplete) override;
};
