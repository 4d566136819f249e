#pragma once

#include <memory>

#include "engine/motion/AnimationPlayer.h"
#include "standard/results/VYKResultsData.h"

class KVNTimerBase;
class KVNTweenerBase;
class Label;

/// One row of the results: a title and up to two values, which may count up with a sound.
class VYKResultsElementsRow : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Configure(const VYKResultsData::VYKResultDataRow& row, bool playAudio);
    void SetVisible(bool visible);

    /// The star of a personal record takes the ranking's place, pops up and then turns for ever.
    void StartStarRotation(float secondsPerTurn);
    void StopStarRotation();

    void DoDisable() override { StopCountUpSound(); }

private:
    void SetValue(const Ref<Label>& label, const VYKIResultsValue* value, bool playAudio);
    void CountUp(Label& label, const VYKResultsTweenedValue& value, bool playAudio);
    void StartCountUpSound();
    void StopCountUpSound();

    // Each may be missing.
    Ref<Label> rowTitle, leftColumnValue, rightColumnValue, leaderboardRanking;
    Ref<AnimationPlayer> personalRecordStar;

    std::shared_ptr<KVNTweenerBase> starRotationTweener;
    /// Waits for the numbers to begin, and then repeats the sound.
    std::shared_ptr<KVNTimerBase> scoreCountUpAudioTimer;
};
