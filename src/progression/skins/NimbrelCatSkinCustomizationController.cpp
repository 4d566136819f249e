/*
 * Connects the buttons of the skin collection with the cat manager, which holds the choices; the
 * popup keeps none and redraws from what the manager reports. Switching the family or resetting
 * can change every cat, so both go through AwaitAllSkins, which blocks input and then refreshes
 * everything. Picking a skin for one cat goes through the picker menu and redraws that card alone.
 * The cards must be made before the first refresh, since it looks them up by cat type.
 */
#include "progression/skins/NimbrelCatSkinCustomizationController.h"

#include <algorithm>

#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "presentation/timers/KVNTimers.h"
#include "progression/NimbrelIProgressionScreens.h"
#include "progression/skins/NimbrelSkinSelectionController.h"

REGISTER_COMPONENT(NimbrelCatSkinCustomizationElements);
REGISTER_COMPONENT(NimbrelCatSkinCustomizationController);

namespace
{
/// A file that never comes must not keep the player's fingers off for good.
constexpr float LONGEST_WAIT_SECONDS = 10;

NimbrelCatManager& Cats()
{
    return *NimbrelCatManager::instance();
}
}  // namespace

void NimbrelCatSkinCustomizationElements::DeclareFields(FieldList& fields)
{
    using Self = NimbrelCatSkinCustomizationElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("catsButton", &Self::catsButton);
    fields.Need("blocksButton", &Self::blocksButton);
    fields.Need("customizationInstructionLabel", &Self::customizationInstructionLabel);
    fields.Need("catSkinButtonTemplate", &Self::catSkinButtonTemplate);
    fields.Need("catParent", &Self::catParent);
    fields.Need("resetButton", &Self::resetButton);
    fields.Need("doneButton", &Self::doneButton);
}

void NimbrelCatSkinCustomizationController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](Elements& elements) { InitializeWithCatCount(elements); });
    RefreshAllView();
}

// Runs once for each layout, so each has its own set of cards. A type without a card here would
// make LoadImageForCat throw at its lookup.
void NimbrelCatSkinCustomizationController::InitializeWithCatCount(Elements& elements)
{
    elements.catsButton->SetClickAction([this] { OnSkinTypePressed(SkinType::Cat); });
    elements.blocksButton->SetClickAction([this] { OnSkinTypePressed(SkinType::Block); });
    elements.resetButton->SetClickAction([this] { Cats().ResetSkinsToDefault(AwaitAllSkins()); });
    elements.doneButton->SetClickAction([this] { Close(); });
    for (const CatType type : CatDefinition::uniqueCatTypeList)
    {
        auto& button = elements.catSkinButtonTemplate->Instantiate(*elements.catParent).Need<NimbrelCatSkinButton>();
        button.object().name = NameOf(type);
        // The template may come without a label; the card then shows the picture alone.
        if (button.label)
            button.label->SetText(Cats().GetNameForCat(type));
        button.SetClickAction([this, type] { OnCatSkinPressed(type); });
        elements.catButtons[type] = button;
    }
}

void NimbrelCatSkinCustomizationController::RefreshAllView()
{
    for (const CatType type : CatDefinition::uniqueCatTypeList)
        LoadImageForCat(type);
    UpdateResetButton();

    const bool areBlocks = Cats().currentSkinType() == SkinType::Block;
    ForEachLayout(
        [&](Elements& elements)
        {
            elements.catsButton->SetCheckMarkVisible(!areBlocks);
            elements.blocksButton->SetCheckMarkVisible(areBlocks);
            elements.customizationInstructionLabel->SetText(areBlocks ? LocKey::CAT_CUSTOMIZATION_INSTRUCTIONS_BLOCKS
                                                                      : LocKey::CAT_CUSTOMIZATION_INSTRUCTIONS_CATS);
        });
}

void NimbrelCatSkinCustomizationController::LoadImageForCat(CatType type)
{
    ForEachLayout(
        [&](Elements& elements)
        {
            const NimbrelCatSkinButton& button = *elements.catButtons.at(type);
            // Without a skin for this type the card keeps whatever it showed before.
            if (const NimbrelCatSkinDefinition* skin = Cats().GetSkinForCatType(type))
                button.skinImage->ShowPreview(type, *skin);
        });
}

void NimbrelCatSkinCustomizationController::UpdateResetButton()
{
    ForEachLayout(
        [](Elements& elements) { elements.resetButton->SetInteractable(!Cats().AreAllCatsUsingDefaultSkins()); });
}

void NimbrelCatSkinCustomizationController::OnSkinTypePressed(SkinType skinType)
{
    // Pressing the family already in use starts neither a switch nor a wait.
    if (skinType != Cats().currentSkinType())
        Cats().SwitchToSkinType(skinType, AwaitAllSkins());
}

void NimbrelCatSkinCustomizationController::OnCatSkinPressed(CatType type)
{
    // The pick comes later, when this popup may be gone, hence WhileAlive.
    NimbrelIProgressionScreens::Current().ShowSkinPickerMenu().PopulateWithSkins(
        type, WhileAlive(this, [this, type](const NimbrelCatSkinDefinition& skin) { OnSkinPicked(type, skin); }));
}

void NimbrelCatSkinCustomizationController::OnSkinPicked(CatType type, const NimbrelCatSkinDefinition& skin)
{
    // Compares addresses, not ids: the picker has to hand back the manager's own definition for
    // the worn skin to be recognised.
    if (&skin == Cats().GetSkinForCatType(type))
        return;
    Cats().AdoptSkin(type, skin.id,
        WhileAlive(this,
            [this, type](bool)
            {
                // The outcome is not looked at, because both calls ask the manager what the cat
                // wears now. The reset button may change with a single cat.
                LoadImageForCat(type);
                UpdateResetButton();
            }));
}

// Callers pass the result as an argument, so input is blocked and the timer runs before the
// manager starts its work. Whichever comes first, the answer or the timeout, ends the wait. An
// answer after the timeout runs finish again, which shows the skins that came late and calls
// endWaiting a second time.
std::function<void()> NimbrelCatSkinCustomizationController::AwaitAllSkins()
{
    const auto finish = [self = Ref(this), endWaiting = NimbrelIProgressionScreens::Current().WaitForSkins()]
    {
        // Input is released even if the popup has been destroyed meanwhile; only the refresh needs
        // it.
        endWaiting();
        if (self)
            self->RefreshAllView();
    };
    // Shared with the returned function, which must still be able to stop it after this method has
    // ended.
    const auto timeOut = std::make_shared<KVNCountdownTimer>(LONGEST_WAIT_SECONDS, finish);
    timeOut->Start();
    return [timeOut, finish]
    {
        // Stopped first, so that an answer in time is not followed by a second finish from the
        // timer.
        timeOut->Stop();
        finish();
    };
}
