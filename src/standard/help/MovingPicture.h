#pragma once

#include <string>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/scene/Component.h"

class KVNTweenerBase;
class RigPlayer;

/// A little play that goes round and round while it is seen: a clip moves the things on the stage, and cues tell the
/// cats among them how they feel. It needs an `AnimationPlayer` beside it.
class MovingPicture : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoEnable() override;
    void DoDisable() override;

private:
    /// At that second of the clip, the figure begins one of its own.
    struct Cue
    {
        static void DeclareFields(FieldList& fields);

        float time = 0;
        Ref<RigPlayer> figure;
        std::string animation;
        bool loops = true;
    };

    void ShowSecond(float seconds);

    AnimationClipPtr clip;
    /// In the order of their times.
    std::vector<Cue> cues;

    std::shared_ptr<KVNTweenerBase> loop;
    float shownSecond = 0;
    std::size_t nextCue = 0;
};
