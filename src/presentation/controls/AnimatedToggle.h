#pragma once

#include <memory>

#include "engine/controls/Toggle.h"
#include "engine/motion/AnimationPlayer.h"

class KVNTweenerBase;

/// A toggle that gets on and off by a clip each, and rests in that clip's last pose.
class AnimatedToggle : public Toggle
{
public:
    static void DeclareFields(FieldList& fields);

private:
    void ShowValue(bool instant) override;

    Ref<AnimationPlayer> player;
    AnimationClipPtr onClip, offClip;
    std::shared_ptr<KVNTweenerBase> motion;
};
