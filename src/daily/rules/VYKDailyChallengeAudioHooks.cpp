/*
 * Binds the sounds of the daily challenges to their data fields. Each is added as optional, so the
 * data may leave it out. The trophy meter plays `trophyEarnedOnMeter` when a trophy was just
 * reached.
 */
#include "daily/rules/VYKDailyChallengeAudioHooks.h"

#include "engine/data/Fields.h"

void VYKDailyChallengeAudioHooks::DeclareFields(FieldList& fields)
{
    fields.Add("crownAppear", &VYKDailyChallengeAudioHooks::crownAppear);
    fields.Add("crownDrop", &VYKDailyChallengeAudioHooks::crownDrop);
    fields.Add("crownMoveOnMeter", &VYKDailyChallengeAudioHooks::crownMoveOnMeter);
    fields.Add("trophyEarned", &VYKDailyChallengeAudioHooks::trophyEarned);
    fields.Add("trophyEarnedOnMeter", &VYKDailyChallengeAudioHooks::trophyEarnedOnMeter);
    fields.Add("dcNumberIncrease", &VYKDailyChallengeAudioHooks::dcNumberIncrease);
}
