/*
 * Fills a popup with one option for each skin of a cat in the current family and reports the one
 * that is picked. PopulateWithSkins stores the cat and the callback first, because the header text
 * and the options of each layout read them. A click goes through OnSkinSelected, which has to get
 * the popup dismissed before it moves the check marks and calls back. IsLocked is the one rule for
 * the header's count, the look of an option and whether a click counts.
 */
#include "progression/skins/NimbrelSkinSelectionController.h"

#include <algorithm>

#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "progression/levels/NimbrelProgressionManager.h"

REGISTER_COMPONENT(NimbrelSkinSelectionElements);
REGISTER_COMPONENT(NimbrelSkinSelectionController);

// A default skin is never locked. Without a progression manager all other skins count as locked.
bool NimbrelSkinSelectionController::IsLocked(const NimbrelCatSkinDefinition& skin)
{
    const Ref<NimbrelProgressionManager> progression = NimbrelProgressionManager::gameInstance();
    return !skin.isDefaultSkin && !(progression && progression->IsSkinWithIDUnlocked(skin.id));
}

void NimbrelSkinSelectionElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("headerLabel", &NimbrelSkinSelectionElements::headerLabel);
    fields.Need("skinButtonTemplate", &NimbrelSkinSelectionElements::skinButtonTemplate);
    fields.Need("skinGridParent", &NimbrelSkinSelectionElements::skinGridParent);
    fields.Need("closeButton", &NimbrelSkinSelectionElements::closeButton);
}

void NimbrelSkinSelectionController::PopulateWithSkins(CatType type, SelectionCallback callback)
{
    selectedCat = type;
    onSelected = std::move(callback);
    ForEachLayout(
        [&](NimbrelSkinSelectionElements& elements)
        {
            elements.headerLabel->SetText(GetHeaderText());
            elements.closeButton->SetClickAction([this] { Close(); });
            // The options keep references to these skins, so the manager's list must hold its
            // elements in place while the popup is open.
            for (const NimbrelCatSkinDefinition& skin : NimbrelCatManager::instance()->GetSkinsForCurrentSkinType(type))
                AddOption(elements, skin);
        });
}

void NimbrelSkinSelectionController::AddOption(
    NimbrelSkinSelectionElements& elements, const NimbrelCatSkinDefinition& skin)
{
    const NimbrelCatManager& cats = *NimbrelCatManager::instance();
    auto& option =
        elements.skinButtonTemplate->Instantiate(*elements.skinGridParent).Need<NimbrelCatSkinOptionButton>();
    // The name carries the id, by which OnSkinSelected finds the options to check again in all
    // layouts.
    option.object().name = skin.id;
    option.SetClickAction([this, &skin] { OnSkinSelected(skin); });
    // Compares addresses, not ids: the worn skin has to be the very element of the list.
    option.SetCheckMarkVisibility(&skin == cats.GetSkinForCatType(selectedCat));
    option.SetLockedVisibility(IsLocked(skin));
    if (IsLocked(skin))
        option.skinImage->ShowLocked(selectedCat, cats.currentSkinType());
    else
        option.skinImage->ShowPreview(selectedCat, skin);
}

Phrase NimbrelSkinSelectionController::GetHeaderText() const
{
    using enum LocKey;
    const NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const auto& skins = cats.GetSkinsForCurrentSkinType(selectedCat);
    const bool areBlocks = cats.currentSkinType() == NimbrelCatSkinDefinition::SkinType::Block;
    const Phrase name = cats.GetNameForCat(selectedCat);
    // One skin is left out of the count: of 5 skins with 2 locked, the text gets 4 and 2.
    const auto numMore = std::ssize(skins) - 1;
    // Any count but zero picks the text for locked skins, which takes that count as an extra
    // value.
    if (const auto numLocked = std::ranges::count_if(skins, IsLocked))
        return Localized(areBlocks ? CAT_SKIN_INFO_MESSAGE_LOCKED_BLOCK : CAT_SKIN_INFO_MESSAGE_LOCKED_CAT, name,
            numMore, numLocked);
    return Localized(
        areBlocks ? CAT_SKIN_INFO_MESSAGE_UNLOCKED_BLOCK : CAT_SKIN_INFO_MESSAGE_UNLOCKED_CAT, name, numMore);
}

void NimbrelSkinSelectionController::OnSkinSelected(const NimbrelCatSkinDefinition& skin)
{
    // The lock is tested first, so a click on a locked skin leaves the popup open. A refused
    // dismissal ends it too, without a callback.
    if (IsLocked(skin) || !KVNUIManager::instance()->DismissView(*this))
        return;
    // Inactive ones are included so that the layouts that aren't displayed get the same mark.
    for (auto* option : object().GetComponentsInChildren<NimbrelCatSkinOptionButton>(/*includeInactive*/ true))
        option->SetCheckMarkVisibility(option->object().name == skin.id);
    onSelected(skin);
}
