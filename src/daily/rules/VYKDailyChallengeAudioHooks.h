#pragma once

#include "engine/sound/SoundName.h"

class FieldList;

/// What crowns and trophies sound like. A scene may name other sounds.
struct VYKDailyChallengeAudioHooks
{
    static void DeclareFields(FieldList& fields);

    SoundName crownAppear{"crownAppear"}, crownDrop{"crownDrop"}, crownMoveOnMeter{"crownMoveOnMeter"};
    SoundName trophyEarned{"trophyEarned"}, trophyEarnedOnMeter{"trophyEarnedOnMeter"};
    SoundName dcNumberIncrease{"dcNumberIncrease"};
};
