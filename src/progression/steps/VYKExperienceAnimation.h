#pragma once

#include "engine/motion/AnimationPlayer.h"
#include "engine/text/Label.h"

/// The banner that tells the XP of a win. It has no timing of its own: the experience step plays its clip.
class VYKExperienceAnimation : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void SetExperienceText(const Phrase& text);

    Ref<AnimationPlayer> victoryAnimation;
    /// The step ends with it, so it leaves the bar time to come and to fill.
    AnimationClipPtr standardAnimationClip;
    Ref<SceneObject> particleSpawnPos;

private:
    /// They lie over each other and make the letters thick.
    std::vector<Ref<Label>> headerLabels;
};
