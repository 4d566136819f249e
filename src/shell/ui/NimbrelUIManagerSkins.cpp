// NimbrelUIManager's chapter on levels and skins.

#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "progression/skins/NimbrelCatSkinCustomizationController.h"
#include "progression/skins/NimbrelFTUESkinSelectionController.h"
#include "progression/skins/NimbrelSkinSelectionController.h"
#include "progression/steps/NimbrelLevelUpController.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
// Presents level-ups and the skins that they unlock, and opens the skin menus. A level-up looks
// for the recently unlocked skin; if there is one, OfferSkin lets the player adopt it or leaves a
// badge on the Themes button, which opening the customization menu clears. The popup's answers
// lead to onDone, so the caller can go on after the player's choice.
void PointToSkins()
{
    NimbrelUIManager::gameInstance()->SetToolbarButtonBadged(NimbrelToolbarButton::Themes, true);
}

/// A skin of the family that isn't worn is put by for when it is.
void OfferSkin(NimbrelLevelUpController& popup, const NimbrelCatSkinDefinition& skin, std::function<void()> onDone)
{
    const NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const CatDefinition::CatType type = cats.catSkins().GetCatTypeForID(skin.id);
    // The type, the ID and onDone are copied, because the answer comes long after this function
    // and its references are gone.
    const auto adopt = [type, id = skin.id, onDone]
    {
        NimbrelCatManager::instance()->AdoptSkin(type, id);
        NimbrelGameLogic::instance()->SetJustUnlockedSkin(type);
        onDone();
    };
    const auto putOff = [onDone]
    {
        PointToSkins();
        onDone();
    };

    popup.ShowSkin(type, skin);
    const NimbrelCatManager::SkinType family = cats.catSkins().GetSkinTypeForID(type, skin.id);
    // A skin of another family has only one answer, which adopts it, and the badge shows where to
    // find it. A skin of the current family can also be put off, and gets the badge only then.
    if (family != cats.currentSkinType())
    {
        PointToSkins();
        return popup.SetAnswers({LocKey::VYK_CONTINUE, adopt});
    }
    const bool isBlock = family == NimbrelCatManager::SkinType::Block;
    popup.SetAnswers({isBlock ? LocKey::CAT_SKIN_APPLY_BLOCK : LocKey::CAT_SKIN_APPLY_CAT, adopt},
        {LocKey::CAT_HARD_MODE_POPUP_NOT_NOW, putOff});
}
}  // namespace

VYKProgressionController& NimbrelUIManager::GetProgressionBar()
{
    // Read before the base class call, which may create the bar; afterwards a new bar couldn't be
    // told from an old one.
    const bool isNew = !progressionBarController;
    VYKProgressionController& bar = VYKStandardUIManager::GetProgressionBar();
    if (isNew && NimbrelProgressionManager::gameInstance())  // whose titles have one form
        bar.SetGenderSelectionAvailable(false);
    return bar;
}

VYKLevelUpController& NimbrelUIManager::ShowLevelUpDialog(
    unsigned newLevel, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText, Callback onDone)
{
    // The answers call onDone without testing it, so an empty one is replaced by a callback that
    // does nothing.
    if (!onDone)
        onDone = [] {};
    const Ref<NimbrelProgressionManager> progression = NimbrelProgressionManager::gameInstance();
    if (!progression)  // levels without skins
        return VYKStandardUIManager::ShowLevelUpDialog(
            newLevel, std::move(rewardPicture), rewardText, std::move(onDone));
    auto& popup = InstantiateMultiLayoutUI<NimbrelLevelUpController>(lazyLoadingDefinitions().levelUpPath);
    popup.SetData(newLevel, std::move(rewardPicture), rewardText, {});
    // No skin for the ID means a plain level-up with a single OK.
    if (const auto* skin =
            NimbrelCatManager::instance()->catSkins().GetSkinForID(progression->recentlyUnlockedSkinID()))
        OfferSkin(popup, *skin, std::move(onDone));
    else
        popup.SetAnswers({LocKey::VYK_OK, std::move(onDone)});
    levelUpController = popup;
    ShowView(popup);
    return popup;
}

void NimbrelUIManager::ShowSkinCustomizationMenu()
{
    using Collection = NimbrelCatSkinCustomizationController;
    // A menu that is already open isn't opened twice.
    if (IsShowingUI<Collection>())
        return;
    SetToolbarButtonBadged(NimbrelToolbarButton::Themes, false);
    ShowView(InstantiateMultiLayoutUI<Collection>(lazyLoadingDefinitions().catCustomizationPath));
}

NimbrelSkinSelectionController& NimbrelUIManager::ShowSkinPickerMenu()
{
    auto& picker =
        InstantiateMultiLayoutUI<NimbrelSkinSelectionController>(lazyLoadingDefinitions().catSkinSelectionPath);
    ShowView(picker);
    return picker;
}

void NimbrelUIManager::ShowFTUESkinSelectionPopup(Callback onChosen)
{
    auto& popup = InstantiateMultiLayoutUI<NimbrelFTUESkinSelectionController>(
        lazyLoadingDefinitions().FTUESkinSelectionPopupPath);
    // Set before the popup is shown, so that no choice can come without a listener.
    popup.onSelected = std::move(onChosen);
    ShowView(popup);
}

// The caller must run the returned callback when the skins are ready. The player can't cancel this
// indicator, so it would otherwise stay.
KVNUIManager::Callback NimbrelUIManager::WaitForSkins()
{
    const unsigned operation = ShowLoadingIndicator({}, /*visualDelay*/ 0.5f, /*canCancel*/ false);
    // Holds only the operation's number, so it ends this wait and not another one.
    return [operation] { gameInstance()->DismissLoadingIndicator(operation); };
}
