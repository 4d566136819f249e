#pragma once

#include "board/skins/NimbrelCatSkinDefinition.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

class AnimationPlayer;
class KVNButton;
class KVNCountdownTimer;
class Label;
class NimbrelSkinImage;

class NimbrelLevelUpElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<Label> txtLevel, txtReward;
    Ref<NimbrelSkinImage> customRewardImage;
    /// A medal with the level on it, for all that is no skin.
    Ref<SceneObject> defaultRewardImage;
    Ref<Label> medalLabel;
    /// Their clips unwrap the reward.
    std::vector<Ref<AnimationPlayer>> reveals;
    Ref<SceneObject> significantLevelObject;
    Ref<KVNButton> primaryButton, secondaryButton;
};

/// Tells a new level and what it brings. It takes one answer, leaves by itself, and is used once.
class NimbrelLevelUpController : public KVNMultiLayoutPopup<NimbrelLevelUpElements>
{
public:
    struct Answer
    {
        Phrase text;
        std::function<void()> action;
    };

    static void DeclareFields(FieldList& fields);

    /// The text is empty for a level that brings nothing.
    void SetData(unsigned levelEarned, const Phrase& rewardText);
    void ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin);
    /// The back key gives the primary one, once its button is there. A secondary one without a text isn't offered.
    void SetAnswers(Answer primary, Answer secondary = {});

    void Close() override;
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override { object().Destroy(); }

private:
    void Give(const Answer& answer);
    void PlayFanfare() const;
    void StopSignificantLevelCelebration();

    /// From its arrival to the moment in which the reward is unwrapped.
    float delayBeforeFanfare = 0;
    float significantLevelAnimationLength = 7;

    bool isSignificant = false;
    Answer primaryAnswer, secondaryAnswer;
    std::shared_ptr<KVNCountdownTimer> fanfareCountdown;
    Subscription titleListShown;
};
