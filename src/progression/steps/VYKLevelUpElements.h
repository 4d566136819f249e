#pragma once

#include "engine/pictures/Texture.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class AnimationPlayer;
class KVNButton;
class Label;
class RawImage;
enum class LocKey : std::int32_t;

/// One variant of the level-up popup.
class VYKLevelUpElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// Without a picture there is the medal. An empty text takes no room.
    void LoadData(
        unsigned levelEarned, bool isSignificantLevel, const TexturePtr& rewardPicture, const Phrase& rewardText);
    /// With a text that has a place for the level.
    void OverrideLevelText(unsigned levelEarned, LocKey levelUpText);
    /// Plays the clips that unwrap the reward.
    void Reveal();
    void StopSignificantLevelCelebration();
    void SetCloseCallback(std::function<void()> onClose);

    float significantLevelAnimationLength = 7;
    Ref<KVNButton> primaryButton;

protected:
    /// A medal with the level on it, for all that has no picture of its own.
    Ref<SceneObject> defaultRewardImage;

private:
    void ReorderContents(bool hasPicture);

    Ref<Label> txtLevel, txtReward, medalLabel;
    Ref<RawImage> customRewardImage;
    /// In a layout group a picture stands between the two texts, the medal above both.
    bool reorderContentsForImageType = false;
    Ref<SceneObject> levelTextParent, graphicParent;
    std::vector<Ref<AnimationPlayer>> reveals;
    Ref<SceneObject> significantLevelObject;
};
