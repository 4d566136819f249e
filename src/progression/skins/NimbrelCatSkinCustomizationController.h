#pragma once

#include <map>

#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/skins/NimbrelSkinButtons.h"

class NimbrelCatSkinCustomizationElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<NimbrelSkinTypeButton> catsButton, blocksButton;
    Ref<Label> customizationInstructionLabel;
    TemplatePtr catSkinButtonTemplate;
    Ref<SceneObject> catParent;
    Ref<Button> resetButton, doneButton;

    std::map<CatDefinition::CatType, Ref<NimbrelCatSkinButton>> catButtons;
};

/// The collection: every cat in the skin that it wears, and the choice between cats and blocks. What is chosen is in
/// force at once. Made for each visit.
class NimbrelCatSkinCustomizationController : public KVNMultiLayoutPopup<NimbrelCatSkinCustomizationElements>
{
public:
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;

    bool onlyDimTablet() const override { return true; }
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewWasDismissed() override { object().Destroy(); }

private:
    using Elements = NimbrelCatSkinCustomizationElements;
    using CatType = CatDefinition::CatType;
    using SkinType = NimbrelCatSkinDefinition::SkinType;

    void InitializeWithCatCount(Elements& elements);
    void RefreshAllView();
    void LoadImageForCat(CatType type);
    void UpdateResetButton();

    void OnSkinTypePressed(SkinType skinType);
    void OnCatSkinPressed(CatType type);
    void OnSkinPicked(CatType type, const NimbrelCatSkinDefinition& skin);
    /// Keeps fingers off until the answer is called, and shows the cats anew then.
    std::function<void()> AwaitAllSkins();
};
