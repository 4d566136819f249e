/*
 * Fills one row of the table and animates it. Texts appear at once, whereas numbers stand at 0,
 * wait, count up and end with a bounce. The sound runs on a timer of its own that starts with the
 * same delay; it is stopped by the end of the count, by a new Configure or when the row is
 * disabled. The star is independent of this: it pops up and then turns until it is stopped.
 */
#include "standard/results/VYKResultsElementsRow.h"

#include <utility>

#include "content/audio/Sounds.h"
#include "content/audio/VYKAudioHooks.h"
#include "engine/data/Fields.h"
#include "engine/text/Label.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKResultsElementsRow);

namespace
{
/// The greeting above the table comes first.
constexpr float CONGRATULATIONS_ANIMATION_DURATION = 0.55f;
// With the delay above, a number stands at 0 for 0.55 seconds and reaches its target after 1.55;
// only then does the bounce begin.
constexpr float VALUE_COUNT_UP_DURATION = 1;
constexpr float VALUE_COUNT_UP_END_BOUNCE_DURATION = 0.15f, VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT = 1.4f;
// About 12 repeats fit into the one second of counting.
constexpr float SCORE_COUNT_UP_AUDIO_INTERVAL_TIME = 0.08f;

constexpr const char* COUNT_UP_SOUND = "resultsScoreCountUp";
constexpr const char* COUNT_UP_DONE_SOUND = "resultsScoreCountUpDone";

// Both sounds must exist, or the row counts silently; a ticking without its closing sound is not
// played.
bool HasCountUpSounds()
{
    return VYKAudioHooks::instance().Find(COUNT_UP_SOUND) && VYKAudioHooks::instance().Find(COUNT_UP_DONE_SOUND);
}

void Bounce(SceneObject& number)
{
    // The scale at the start is also where the bounce ends: from 1 it grows to 1.4 and comes back
    // to 1.
    const Vector3 size = number.localScale();
    KVNScaleTweener::GetPooledTween(size, size * VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT, number,
        {.duration = VALUE_COUNT_UP_END_BOUNCE_DURATION,
            .easing = TweenEasing::QuadOut,
            .style = PlayStyle::PingPongOnce})
        ->Start();
}
}  // namespace

void VYKResultsElementsRow::DeclareFields(FieldList& fields)
{
    fields.Add("rowTitle", &VYKResultsElementsRow::rowTitle);
    fields.Add("leftColumnValue", &VYKResultsElementsRow::leftColumnValue);
    fields.Add("rightColumnValue", &VYKResultsElementsRow::rightColumnValue);
    fields.Add("leaderboardRanking", &VYKResultsElementsRow::leaderboardRanking);
    fields.Add("personalRecordStar", &VYKResultsElementsRow::personalRecordStar);
}

void VYKResultsElementsRow::Configure(const VYKResultsData::VYKResultDataRow& row, bool playAudio)
{
    if (rowTitle)
        rowTitle->SetText(row.rowTitle);
    // Needed even if the new values are plain texts: SetValue removes a running count without its
    // onComplete, so the finish step that would have silenced the sound never comes.
    StopCountUpSound();
    const bool hasAudio = playAudio && HasCountUpSounds();
    SetValue(leftColumnValue, row.leftColumnValue.get(), hasAudio);
    SetValue(rightColumnValue, row.rightColumnValue.get(), hasAudio);
}

void VYKResultsElementsRow::SetValue(const Ref<Label>& label, const VYKIResultsValue* value, bool playAudio)
{
    // A missing value leaves the label with the text it has.
    if (!label || !value)
        return;
    // The screen may come back while it still counts.
    KVNTweenManager::instance()->RemoveTweenersForTarget(*label, /*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    if (const auto* text = dynamic_cast<const VYKResultsStaticValue*>(value))
        label->SetText(text->text);
    else if (const auto* number = dynamic_cast<const VYKResultsTweenedValue*>(value))
        CountUp(*label, *number, playAudio);
}

void VYKResultsElementsRow::CountUp(Label& label, const VYKResultsTweenedValue& value, bool playAudio)
{
    // Shown during the delay, in place of the former text. It goes through the formatter so that
    // it looks like the numbers to follow; the formatter must be set, since calling an empty one
    // throws.
    label.SetText(value.valueFormatter(0));
    // Runs when the count is complete. The label's object is held by a Ref and checked, as it may
    // be gone by then.
    const auto finish = [this, number = Ref(label.object()), playAudio]
    {
        if (playAudio)
        {
            StopCountUpSound();
            PlaySound(COUNT_UP_DONE_SOUND);
        }
        if (number)
            Bounce(*number);
    };
    KVNNumericLabelTweener::GetPooledTween(0, value.targetValue, label, value.valueFormatter,
        {.duration = VALUE_COUNT_UP_DURATION,
            .delay = CONGRATULATIONS_ANIMATION_DURATION,
            .easing = TweenEasing::QuadOut,
            .onComplete = WhileAlive(this, finish)})
        ->Start();
    if (playAudio)
        StartCountUpSound();
}

/// Both columns of a row share it.
void VYKResultsElementsRow::StartCountUpSound()
{
    // With numbers in both columns this method runs twice; stopping the first timer leaves just
    // one.
    StopCountUpSound();
    // Once the delay is over, this plays the first sound and puts the repeating timer in the
    // member that held the countdown, so StopCountUpSound reaches whichever of the two is running.
    const auto repeat = [this]
    {
        PlaySound(COUNT_UP_SOUND);
        scoreCountUpAudioTimer = std::make_shared<KVNIntervalTimer>(SCORE_COUNT_UP_AUDIO_INTERVAL_TIME,
            [] {
                PlaySound(COUNT_UP_SOUND);
            })->Start();
    };
    scoreCountUpAudioTimer =
        std::make_shared<KVNCountdownTimer>(CONGRATULATIONS_ANIMATION_DURATION, WhileAlive(this, repeat))->Start();
}

void VYKResultsElementsRow::StopCountUpSound()
{
    // The member is cleared before the timer is stopped, so a further call finds null and does
    // nothing.
    if (const auto running = std::exchange(scoreCountUpAudioTimer, nullptr))
        running->Stop();
}

void VYKResultsElementsRow::SetVisible(bool visible)
{
    object().SetActive(visible);
}

void VYKResultsElementsRow::StartStarRotation(float secondsPerTurn)
{
    if (!personalRecordStar)
        return;
    // Ends an earlier pop-up or turn first, so that two tweeners never work on the star together.
    // The ranking hidden below is not brought back by StopStarRotation.
    StopStarRotation();
    personalRecordStar->object().SetActive(true);
    if (leaderboardRanking)
        leaderboardRanking->object().SetActive(false);

    // A full turn ends in the orientation in which it began, so the loop shows no jump. It takes
    // over the member from the pop-up and can be stopped through it.
    const auto turn = [this, secondsPerTurn]
    {
        starRotationTweener = KVNRotationTweener::GetPooledTween(Vector3(0), Vector3(0, 0, -360),
            personalRecordStar->object(), {.duration = secondsPerTurn, .style = PlayStyle::Loop});
        starRotationTweener->Start();
    };
    starRotationTweener =
        KVNVessaAnimationTweener::GetPooledTween(personalRecordStar, {}, {.onComplete = WhileAlive(this, turn)});
    starRotationTweener->Start();
}

void VYKResultsElementsRow::StopStarRotation()
{
    // Going to the end value leaves a turning star upright, since -360 degrees looks like 0.
    // Leaving out onComplete matters during the pop-up, whose completion would start the turn.
    if (const auto running = std::exchange(starRotationTweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
}
