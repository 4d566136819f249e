/*
 * Holds the labels, pictures and clips of one layout of the level-up popup. LoadData decides
 * between the reward's picture and the default image, hides what is empty and, if the layout asks
 * for it, changes the order of the siblings. Reveal then starts the unwrapping clips, and the
 * celebration stays until StopSignificantLevelCelebration hides it. The fields that may be missing
 * are tested before their use.
 */
#include "progression/steps/VYKLevelUpElements.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "engine/interface/RawImage.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKLevelUpElements);

void VYKLevelUpElements::DeclareFields(FieldList& fields)
{
    using Self = VYKLevelUpElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("txtLevel", &Self::txtLevel);
    fields.Need("txtReward", &Self::txtReward);
    fields.Add("medalLabel", &Self::medalLabel);
    fields.Add("customRewardImage", &Self::customRewardImage);
    fields.Need("defaultRewardImage", &Self::defaultRewardImage);
    fields.Add("reorderContentsForImageType", &Self::reorderContentsForImageType);
    fields.Add("levelTextParent", &Self::levelTextParent);
    fields.Add("graphicParent", &Self::graphicParent);
    fields.Add("reveals", &Self::reveals);
    fields.Need("significantLevelObject", &Self::significantLevelObject);
    fields.Add("significantLevelAnimationLength", &Self::significantLevelAnimationLength);
    fields.Need("primaryButton", &Self::primaryButton);
}

void VYKLevelUpElements::LoadData(
    unsigned levelEarned, bool isSignificantLevel, const TexturePtr& rewardPicture, const Phrase& rewardText)
{
    // The usual text is set here, so another one has to be set after LoadData.
    OverrideLevelText(levelEarned, LocKey::VYK_YOUVE_REACHED_LEVEL_X);
    if (medalLabel)
        medalLabel->SetText(std::to_string(levelEarned));
    // It takes both a texture and a place for it; a layout without customRewardImage shows the
    // default image even when there is a picture.
    const bool hasPicture = rewardPicture && customRewardImage;
    if (customRewardImage)
    {
        // Set even when it is null, so that no picture of an earlier call stays behind.
        customRewardImage->SetTexture(rewardPicture);
        customRewardImage->object().SetActive(hasPicture);
    }
    defaultRewardImage->SetActive(!hasPicture);
    txtReward->SetText(rewardText);
    txtReward->object().SetActive(!rewardText.empty());
    if (reorderContentsForImageType)
        ReorderContents(hasPicture);
    significantLevelObject->SetActive(isSignificantLevel);
}

void VYKLevelUpElements::ReorderContents(bool hasPicture)
{
    if (hasPicture)
    {
        // From level, picture, reward this makes reward, level, picture, and the next step puts
        // the level last: reward, picture, level. The picture itself needn't be moved.
        txtReward->object().SetSiblingIndex(0);
        if (levelTextParent)
            levelTextParent->SetAsLastSibling();
        return;
    }
    // From level, picture, reward this makes picture, level, reward. Moving the reward to the end
    // then keeps it there whatever the order was before.
    if (graphicParent)
        graphicParent->SetSiblingIndex(0);
    txtReward->object().SetAsLastSibling();
}

void VYKLevelUpElements::OverrideLevelText(unsigned levelEarned, LocKey levelUpText)
{
    txtLevel->SetText(Localized(levelUpText, levelEarned));
}

void VYKLevelUpElements::Reveal()
{
    for (const Ref<AnimationPlayer>& reveal : reveals)
    {
        const auto unwrapping = KVNVessaAnimationTweener::GetPooledTween(reveal);
        // Sets the first pose at once, so that the reward isn't seen unwrapped before the clip
        // begins to run.
        unwrapping->SampleTween(0, /*isFinished*/ false);
        unwrapping->Start();
    }
}

void VYKLevelUpElements::StopSignificantLevelCelebration()
{
    significantLevelObject->SetActive(false);
}

void VYKLevelUpElements::SetCloseCallback(std::function<void()> onClose)
{
    // Replaces the click action of the primary button; the back key doesn't come through here.
    primaryButton->SetClickAction(std::move(onClose));
}
