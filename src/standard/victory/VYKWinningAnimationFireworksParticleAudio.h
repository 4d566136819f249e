#pragma once

#include "content/audio/KVNParticleAudioBase.h"

/// Lets the rockets of a firework be heard when they burst.
class VYKWinningAnimationFireworksParticleAudio : public KVNParticleAudioBase
{
protected:
    void AssignAudioHooks() override;
};

/// Lets the rockets of a large firework be heard when they burst.
class VYKWinningAnimationBigFireworksParticleAudio : public KVNParticleAudioBase
{
protected:
    void AssignAudioHooks() override;
};
