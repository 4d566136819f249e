#pragma once

#include "engine/motion/AnimationPlayer.h"
#include "engine/text/Label.h"
#include "progression/levels/VYKGameWonExpResult.h"

enum class LocKey : std::int32_t;

/// The banner that tells the XP of a win. It has no timing of its own: the experience step plays its clip.
class VYKExperienceAnimation : public Component
{
public:
    enum class ClipType
    {
        Standard,
        /// Leaves time to read what the XP are for.
        BonusLong
    };

    static void DeclareFields(FieldList& fields);

    /// The clip that the player plays from now on.
    void SetClipType(ClipType clipType) { victoryAnimation->defaultClip = GetClipForType(clipType); }
    const AnimationClipPtr& GetClipForType(ClipType clipType) const;
    void SetExperienceText(const Phrase& text, float maxFontSize, float minFontSize);
    /// One line for each bonus that the player has earned by playing well; hidden without any.
    void SetExperienceBonusText(const VYKGameWonExpResult& result);
    static Phrase GetBonusXPString(const VYKGameWonExpResult& result);
    static LocKey GetHeaderBonusText(VYKGameWonExpResult::BonusType type);

    Ref<AnimationPlayer> victoryAnimation;
    Ref<SceneObject> particleSpawnPos;

private:
    void SetExperienceFont(float maxFontSize, float minFontSize);

    /// The step ends with them, so they leave the bar time to come and to fill.
    AnimationClipPtr standardAnimationClip, bonusAnimationClip;
    bool shouldOverrideFontSize = true;
    /// They lie over each other and make the letters thick.
    std::vector<Ref<Label>> headerLabels;
    // A banner may have no room for bonuses.
    Ref<SceneObject> xpBonusLabelParent;
    std::vector<Ref<Label>> xpBonusLabels;
};
