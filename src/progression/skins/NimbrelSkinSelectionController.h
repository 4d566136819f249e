#pragma once

#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/skins/NimbrelSkinButtons.h"

class NimbrelSkinSelectionElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<Label> headerLabel;
    TemplatePtr skinButtonTemplate;
    Ref<SceneObject> skinGridParent;
    Ref<Button> closeButton;
};

/// The skins of one cat in the family that is worn, also those that are still to be earned. It changes nothing itself:
/// it tells what was picked, and leaves. Made for each visit.
class NimbrelSkinSelectionController : public KVNMultiLayoutPopup<NimbrelSkinSelectionElements>
{
public:
    using CatType = CatDefinition::CatType;
    using SelectionCallback = std::function<void(const NimbrelCatSkinDefinition& skin)>;

    static bool IsLocked(const NimbrelCatSkinDefinition& skin);

    /// No callback comes when the player leaves without picking.
    void PopulateWithSkins(CatType type, SelectionCallback onSelected);

    void ViewWasDismissed() override { object().Destroy(); }

private:
    void AddOption(NimbrelSkinSelectionElements& elements, const NimbrelCatSkinDefinition& skin);
    Phrase GetHeaderText() const;
    void OnSkinSelected(const NimbrelCatSkinDefinition& skin);

    CatType selectedCat{};
    SelectionCallback onSelected;
};
