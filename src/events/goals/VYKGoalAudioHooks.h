#pragma once

#include "engine/sound/SoundName.h"

class FieldList;

/// What the goals sound like. A game's scene may name other sounds.
struct VYKGoalAudioHooks
{
    static void DeclareFields(FieldList& fields);

    SoundName progressToast{"progressToast"};
    /// A row turns over to another goal.
    SoundName goalFlip{"goalFlip"};
    /// It has a variation for each row.
    SoundName goalAwarded{"goalAwarded"};
    SoundName goalBonus{"goalBonus"};
    /// The toast of new goals comes, and its checkmark flies to the goals button.
    SoundName newGoalsNotify{"newGoalsNotify"}, newGoalsFlyUp{"newGoalsFlyUp"};
};
