#pragma once

#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "engine/scene/Component.h"

class AnimationPlayer;
class Label;
class VYKTrophyViewProxy;

/// One of the three trophies that stand along the meter, with the number of crowns that it takes.
class VYKTrophyMeterTrophy : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    VYKDailyChallengeTrophyType trophyType() const { return _trophyType; }

    /// Months count from 1. Decorated is the trophy that the month holds.
    void SetState(int month, bool isDecorated);
    void SetCrownRequirement(int numCrowns);
    /// Moves it to that share of its parent's width.
    void StandAt(float share);
    void PlayEarnedAnimation();
    void UnloadResources();

private:
    VYKDailyChallengeTrophyType _trophyType = VYKDailyChallengeTrophyType::Bronze;
    Ref<Label> crownRequirementLabel;
    Ref<AnimationPlayer> stateTransitionAnimation;
    // Each may be missing.
    Ref<VYKTrophyViewProxy> trophyView;
    Ref<SceneObject> decorativeEffects;
};
