/*
 * A looping tween runs through the seconds of the clip and hands them to ShowSecond, which poses
 * the stage and begins the cues that are due. nextCue is the first cue that hasn't begun in this
 * round. Enabling starts a new round, and disabling removes the tween, whose callback holds this
 * object.
 */
#include "standard/help/MovingPicture.h"

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "engine/motion/AnimationPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(MovingPicture);

void MovingPicture::Cue::DeclareFields(FieldList& fields)
{
    fields.Add("time", &Cue::time);
    fields.Need("figure", &Cue::figure);
    fields.Need("animation", &Cue::animation);
    fields.Add("loops", &Cue::loops);
}

void MovingPicture::DeclareFields(FieldList& fields)
{
    fields.Need("clip", &MovingPicture::clip);
    fields.Add("cues", &MovingPicture::cues);
}

void MovingPicture::DoEnable()
{
    nextCue = 0;
    ShowSecond(0);
    loop = KVNFloatValueTweener::GetPooledTween(0, clip->length, [this](float seconds) { ShowSecond(seconds); },
        {.duration = clip->length, .style = PlayStyle::Loop});
    loop->Start();
}

void MovingPicture::DoDisable()
{
    if (const auto running = std::exchange(loop, nullptr))
        running->Remove(/*tweenValueToEnd*/ false);
}

void MovingPicture::ShowSecond(float seconds)
{
    // A step from 4.9 to 0.1 means that the clip began again, so its cues do too.
    if (seconds < std::exchange(shownSecond, seconds))
        nextCue = 0;
    Need<AnimationPlayer>().Sample(clip, seconds);
    // A slow frame may begin several cues. The loop stops at the first later one, so they must be
    // sorted by time.
    for (; nextCue < cues.size() && cues[nextCue].time <= seconds; ++nextCue)
        if (const Cue& cue = cues[nextCue]; !cue.figure->Play(cue.animation, cue.loops))
            KVNLogger::LogErrorFormat("{0} has a cue for an unknown animation: {1}", clip->name, cue.animation);
}
