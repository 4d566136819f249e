/*
 * Gives the two sizes of firework their burst sounds, each from its own named set in the shared
 * audio hooks; when a set isn't found, the hooks stay as they were.
 */
#include "standard/victory/VYKWinningAnimationFireworksParticleAudio.h"

#include "content/audio/VYKAudioHooks.h"

REGISTER_COMPONENT(VYKWinningAnimationFireworksParticleAudio);
REGISTER_COMPONENT(VYKWinningAnimationBigFireworksParticleAudio);

void VYKWinningAnimationFireworksParticleAudio::AssignAudioHooks()
{
    if (const KVNAudioHookSet* bursts = VYKAudioHooks::instance().Find("winningAnimationFireworksSounds"))
        onDeathSoundsHooks = bursts->audioHooks;
}

void VYKWinningAnimationBigFireworksParticleAudio::AssignAudioHooks()
{
    if (const KVNAudioHookSet* bursts = VYKAudioHooks::instance().Find("winningAnimationBigFireworksSounds"))
        onDeathSoundsHooks = bursts->audioHooks;
}
