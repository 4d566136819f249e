#pragma once

#include "board/skins/NimbrelCatSkinDefinition.h"
#include "progression/steps/VYKLevelUpController.h"

class NimbrelSkinImage;

class NimbrelLevelUpElements : public VYKLevelUpElements
{
public:
    static void DeclareFields(FieldList& fields);

    void ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin);

    Ref<KVNButton> secondaryButton;

private:
    Ref<NimbrelSkinImage> customRewardSkin;
};

/// The game's popup for a new level: it shows the skin itself, and may offer a second answer.
class NimbrelLevelUpController : public VYKLevelUpController
{
public:
    struct Answer
    {
        Phrase text;
        std::function<void()> action;
    };

    void ShowSkin(CatDefinition::CatType type, const NimbrelCatSkinDefinition& skin);
    /// It takes one, and leaves by itself. The back key gives the primary one; a secondary one without a text isn't
    /// offered.
    void SetAnswers(Answer primary, Answer secondary = {});

private:
    void ForEachGameLayout(const std::function<void(NimbrelLevelUpElements&)>& change);
    void Give(const Answer& answer);
    /// Its clips ask for what they need.
    bool LevelUpFrameRateBlocker() const override { return false; }

    Answer primaryAnswer, secondaryAnswer;
};
