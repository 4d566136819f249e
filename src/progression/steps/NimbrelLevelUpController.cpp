#include "progression/steps/NimbrelLevelUpController.h"

#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "progression/NimbrelIProgressionScreens.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "progression/skins/NimbrelSkinImage.h"

REGISTER_COMPONENT(NimbrelLevelUpElements);
REGISTER_COMPONENT(NimbrelLevelUpController);

void NimbrelLevelUpElements::DeclareFields(FieldList& fields)
{
    using Self = NimbrelLevelUpElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("txtLevel", &Self::txtLevel);
    fields.Need("txtReward", &Self::txtReward);
    fields.Need("customRewardImage", &Self::customRewardImage);
    fields.Need("defaultRewardImage", &Self::defaultRewardImage);
    fields.Need("medalLabel", &Self::medalLabel);
    fields.Need("reveals", &Self::reveals);
    fields.Need("significantLevelObject", &Self::significantLevelObject);
    fields.Need("primaryButton", &Self::primaryButton);
    fields.Need("secondaryButton", &Self::secondaryButton);
}

void NimbrelLevelUpController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("delayBeforeFanfare", &NimbrelLevelUpController::delayBeforeFanfare);
    fields.Add("significantLevelAnimationLength", &NimbrelLevelUpController::significantLevelAnimationLength);
}

void NimbrelLevelUpController::SetData(unsigned levelEarned, const Phrase& rewardText)
{
    isSignificant = VYKProgressionManager::instance()->GetIsOnSignificantLevel(levelEarned);
    const LocKey levelText =
        rewardText.empty() ? LocKey::VYK_YOUVE_REACHED_LEVEL_X : LocKey::CAT_YOUVE_REACHED_LEVEL_X_WITH_NEW_TITLE;
    ForEachLayout(
        [&](NimbrelLevelUpElements& elements)
        {
            elements.txtLevel->SetText(Localized(levelText, levelEarned));
            elements.medalLabel->SetText(std::to_string(levelEarned));
            elements.txtReward->SetText(rewardText);
            elements.significantLevelObject->SetActive(isSignificant);
        });
}

void NimbrelLevelUpController::ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin)
{
    ForEachLayout(
        [&](NimbrelLevelUpElements& elements)
        {
            elements.defaultRewardImage->SetActive(false);
            elements.customRewardImage->ShowCheering(type, skin);
        });
}

void NimbrelLevelUpController::SetAnswers(Answer primary, Answer secondary)
{
    primaryAnswer = std::move(primary);
    secondaryAnswer = std::move(secondary);
    const auto offer = [this](KVNButton& button, const Answer& answer)
    {
        button.object().SetActive(!answer.text.empty());
        if (button.label)
            button.label->SetText(answer.text);
        button.SetClickAction([this, &answer] { Give(answer); });
    };
    ForEachLayout(
        [&](NimbrelLevelUpElements& elements)
        {
            offer(*elements.primaryButton, primaryAnswer);
            offer(*elements.secondaryButton, secondaryAnswer);
        });
}

void NimbrelLevelUpController::Close()
{
    if (currentlyDisplayedElement()->primaryButton->object().isActive())
        Give(primaryAnswer);
}

void NimbrelLevelUpController::Give(const Answer& answer)
{
    const std::function<void()> action = answer.action;
    if (KVNUIManager::instance()->DismissView(*this))
        action();
}

void NimbrelLevelUpController::StopSignificantLevelCelebration()
{
    ForEachLayout([](NimbrelLevelUpElements& elements) { elements.significantLevelObject->SetActive(false); });
}

void NimbrelLevelUpController::ViewWillBeShown()
{
    ForEachLayout(
        [](NimbrelLevelUpElements& elements)
        {
            for (const Ref<AnimationPlayer>& reveal : elements.reveals)
            {
                const auto unwrapping = KVNVessaAnimationTweener::GetPooledTween(reveal);
                unwrapping->SampleTween(0, /*isFinished*/ false);
                unwrapping->Start();
            }
        });
    if (!isSignificant)
        return;
    PreloadSound("progressionLevelUpPopupCelebration");
    KVNAppManager::instance()->frameRateLimiter().ResetTimer(significantLevelAnimationLength);
    titleListShown = NimbrelIProgressionScreens::Current().GetProgressionBar().onTitleListShown.Subscribe(
        [this] { StopSignificantLevelCelebration(); });
}

void NimbrelLevelUpController::ViewWasShown()
{
    fanfareCountdown = std::make_shared<KVNCountdownTimer>(
        delayBeforeFanfare, WhileAlive(this, &NimbrelLevelUpController::PlayFanfare));
    fanfareCountdown->Start();
}

void NimbrelLevelUpController::PlayFanfare() const
{
    PlaySound("progressionLevelUpPopup");
    if (isSignificant)
        PlaySound("progressionLevelUpPopupCelebration");
}

void NimbrelLevelUpController::ViewWillBeDismissed()
{
    if (fanfareCountdown)
        fanfareCountdown->Stop();
    StopSignificantLevelCelebration();
}
