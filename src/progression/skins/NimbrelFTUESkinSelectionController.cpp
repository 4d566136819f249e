/*
 * Shows a sample of each skin family and wires its buttons, in every layout, to a single choice.
 * The first press hands the family to the cat manager together with onSelected, which therefore
 * has to be set before the player can press. The popup does not close itself afterwards.
 */
#include "progression/skins/NimbrelFTUESkinSelectionController.h"

#include "board/cats/NimbrelCatManager.h"

REGISTER_COMPONENT(NimbrelFTUESkinSelectionElements);
REGISTER_COMPONENT(NimbrelFTUESkinSelectionController);

void NimbrelFTUESkinSelectionElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("catSkinPreview", &NimbrelFTUESkinSelectionElements::catSkinPreview);
    fields.Need("blockSkinPreview", &NimbrelFTUESkinSelectionElements::blockSkinPreview);
    fields.Need("catsButtons", &NimbrelFTUESkinSelectionElements::catsButtons);
    fields.Need("blocksButtons", &NimbrelFTUESkinSelectionElements::blocksButtons);
}

void NimbrelFTUESkinSelectionController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(
        [this](NimbrelFTUESkinSelectionElements& elements)
        {
            Offer(SkinType::Cat, *elements.catSkinPreview, elements.catsButtons);
            Offer(SkinType::Block, *elements.blockSkinPreview, elements.blocksButtons);
        });
}

void NimbrelFTUESkinSelectionController::Offer(
    SkinType skinType, NimbrelSkinImage& preview, const std::vector<Ref<Button>>& buttons)
{
    // Both families show the same piece, so that only the style differs between the samples.
    constexpr auto MODEL = CatDefinition::CatType::largeLBlock;
    // Without a default skin the preview stays as it was, but the buttons below still work.
    if (const auto* skin = NimbrelCatManager::instance()->catSkins().GetDefaultSkinForType(MODEL, skinType))
        preview.ShowPreview(MODEL, *skin);
    for (const Ref<Button>& button : buttons)
        button->SetClickAction([this, skinType] { Choose(skinType); });
}

void NimbrelFTUESkinSelectionController::Choose(SkinType skinType)
{
    // The exchange sets the flag and yields its former value, so a second press, on whichever
    // family or layout, finds true and does nothing.
    if (!std::exchange(hasChosen, true))
        NimbrelCatManager::instance()->SwitchToSkinType(skinType, onSelected);
}
