/*
 * Shows a cheering skin in the level-up popup and lets the player give one of up to two answers.
 * The primary answer travels through handleDismissedCallback, which the base class calls for its
 * button and the back key; the secondary button has its own click action, and both end in Give.
 * ShowSkin and SetAnswers belong after SetData, which fills the default picture again and replaces
 * that callback.
 */
#include "progression/steps/NimbrelLevelUpController.h"

#include "presentation/controls/KVNButton.h"
#include "progression/skins/NimbrelSkinImage.h"

REGISTER_COMPONENT(NimbrelLevelUpElements);
REGISTER_COMPONENT(NimbrelLevelUpController);

void NimbrelLevelUpElements::DeclareFields(FieldList& fields)
{
    VYKLevelUpElements::DeclareFields(fields);
    fields.Need("customRewardSkin", &NimbrelLevelUpElements::customRewardSkin);
    fields.Need("secondaryButton", &NimbrelLevelUpElements::secondaryButton);
}

void NimbrelLevelUpElements::ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin)
{
    defaultRewardImage->SetActive(false);
    customRewardSkin->ShowCheering(type, skin);
}

void NimbrelLevelUpController::ForEachGameLayout(const std::function<void(NimbrelLevelUpElements&)>& change)
{
    // The cast to a reference throws std::bad_cast if a layout isn't a NimbrelLevelUpElements.
    ForEachLayout([&](VYKLevelUpElements& elements) { change(dynamic_cast<NimbrelLevelUpElements&>(elements)); });
}

void NimbrelLevelUpController::ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin)
{
    ForEachGameLayout([&](NimbrelLevelUpElements& elements) { elements.ShowSkin(type, skin); });
}

void NimbrelLevelUpController::SetAnswers(Answer primary, Answer secondary)
{
    primaryAnswer = std::move(primary);
    secondaryAnswer = std::move(secondary);
    handleDismissedCallback = [this] { Give(primaryAnswer); };
    const auto offer = [](KVNButton& button, const Answer& answer)
    {
        // A default Answer has an empty text, so leaving out the secondary one hides its button.
        button.object().SetActive(!answer.text.empty());
        if (button.label)
            button.label->SetText(answer.text);
    };
    ForEachGameLayout(
        [&](NimbrelLevelUpElements& elements)
        {
            offer(*elements.primaryButton, primaryAnswer);
            offer(*elements.secondaryButton, secondaryAnswer);
            elements.secondaryButton->SetClickAction([this] { Give(secondaryAnswer); });
        });
}

void NimbrelLevelUpController::Give(const Answer& answer)
{
    // Copied first, because the dismissal destroys the popup, and `answer` refers to one of its
    // members.
    const std::function<void()> action = answer.action;
    // An answer that can be given needs an action, as calling an empty std::function throws.
    if (KVNUIManager::instance()->DismissView(*this))
        action();
}
