/*
 * Presents a won game in the layouts of the results screen. `SetUpWithGameWonResults` has to come
 * before the view is shown: it fills the layouts and notes whether there is a quip or confetti,
 * and `ViewWillBeShown` chooses sounds and effects by that. Texts and pictures go to all layouts,
 * so a turned device finds them ready, while confetti and the lifting of the content concern the
 * displayed one. The promotion tray is shared through the UI manager: attached before showing,
 * opened afterwards and detached on leaving.
 */
#include "shell/results/NimbrelResultsScreenController.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/audio/NimbrelAudioManager.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "game/NimbrelGameLogic.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(NimbrelResultsScreenController);

namespace
{
/// When the cat speaks up and the paw strikes in their clips.
constexpr float CAT_FACT_DELAY = 1.58f, PAW_HIT_DELAY = 2.1f;

// Chosen by what is unlocked and whether one win is enough. A block skin one win away gives the
// singular block text; with three wins it is the plural. A reward without a skin type counts as a
// title.
LocKey TeaserKeyFor(const NimbrelProgressionManager::NextReward& reward)
{
    using enum LocKey;
    const bool isOne = reward.winsNeeded == 1;
    if (!reward.skinType)
        return isOne ? CAT_RESULT_SCREEN_UNLOCK_TEASE_TITLE_SINGULAR : CAT_RESULT_SCREEN_UNLOCK_TEASE_TITLE_PLURAL;
    if (reward.skinType == NimbrelCatSkinDefinition::SkinType::Block)
        return isOne ? CAT_RESULT_SCREEN_UNLOCK_TEASE_BLOCK_SINGULAR : CAT_RESULT_SCREEN_UNLOCK_TEASE_BLOCK_PLURAL;
    return isOne ? CAT_RESULT_SCREEN_UNLOCK_TEASE_CAT_SINGULAR : CAT_RESULT_SCREEN_UNLOCK_TEASE_CAT_PLURAL;
}

/// A copy: the callback may set the next one.
void Call(std::function<void()> callback)
{
    if (callback)
        callback();
}

// Empty unless the active game is a daily challenge. The function keeps a copy of the date, so the
// banner doesn't depend on the game model later.
Phrase DateBannerText()
{
    const Ref<NimbrelGameLogic> logic = NimbrelGameLogic::instance();
    if (!logic || !logic->activeGameModel()->IsGameDailyChallengeGame())
        return {};
    const KVNDateTime date = logic->activeGameModel()->gameDate();
    return Localized(LocKey::VYK_DEAL_DATE,
        Phrase([date] { return VYKDailyChallengeManager::FormatDailyChallengeDateRegionAware(date); }));
}

// Only a phone held in landscape has no room.
bool HasRoomForTray(const KVNLayout& layout)
{
    return layout.device == LayoutDevices::Tablet || layout.orientation == LayoutOrientations::Portrait;
}
}  // namespace

void NimbrelResultsScreenController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutView::DeclareFields(fields);
    fields.Add("rewardPawSprite", &NimbrelResultsScreenController::rewardPawSprite);
    fields.Add("offsetFromTray", &NimbrelResultsScreenController::offsetFromTray);
}

void NimbrelResultsScreenController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutView::Init(currentLayout, supportedLayouts);
    // The buttons are tied to this object's methods, which look up the callbacks when pressed. So
    // `onMenuPressed` and `onNextPuzzlePressed` may be set or replaced after `Init`.
    for (const Ref<Elements>& elements : GetInstancedLayouts())
        elements->SetButtonCallbacks(WhileAlive(this, &NimbrelResultsScreenController::OnMenuButtonPressed),
            WhileAlive(this, &NimbrelResultsScreenController::OnNextPuzzleButtonPressed));
}

void NimbrelResultsScreenController::OnMenuButtonPressed()
{
    Call(onMenuPressed);
}

void NimbrelResultsScreenController::OnNextPuzzleButtonPressed()
{
    Call(onNextPuzzlePressed);
}

void NimbrelResultsScreenController::SetUpWithGameWonResults(bool showQuip, bool /*isPurrfect*/, bool showConfetti)
{
    isShowingConfetti = showConfetti;
    // Reset first, because the method can return early in several places, and a quip from the last
    // game must not decide the sound.
    isShowingQuip = false;
    // The paw is the starting point. It stays if no quip is wanted, the cat has none, or its text
    // is missing.
    ForEachLayout(&Elements::ShowPaw);
    ForEachLayout([this](Elements& elements) { elements.SetPawImage(rewardPawSprite); });
    ForEachLayout([date = DateBannerText()](Elements& elements) { elements.ShowDate(date); });
    if (!showQuip)
        return;

    const NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const CatDefinition::CatType type = cats.GetRandomCatForQuip();
    const std::optional<std::string> textId = cats.GetRandomQuipForCatType(type);
    if (!textId)
        return;
    const std::optional<Phrase> quip = Phrase::findByKey(*textId);
    if (!quip)
        return KVNLogger::LogErrorFormat("There is no text for the quip {0}", *textId);
    // Set only once the text has been found, so the cat's sound isn't played over the paw.
    isShowingQuip = true;
    ForEachLayout([&](Elements& elements) { elements.ShowQuip(type, *quip); });
}

void NimbrelResultsScreenController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutView::HandleLayoutChanged(currentLayout);
    // What was playing belongs to the old layout. Both are stopped everywhere and not started
    // again in the new one.
    ForEachLayout(&Elements::HidePawAnimation);
    ForEachLayout(&Elements::HideParticles);
    if (const auto tray = crossPromoResultsTray())
    {
        // When the results came, there may have been no room for it.
        if (KVNUIManager::instance()->GetTopDisplayedView() == this && ShouldUseCrossPromoTray())
            tray->AttachCrossPromoTray();
        tray->UpdateCrossPromoTrayVisibility(HasRoomForTray(currentLayout));
    }
    UpdateRectsBasedOnSafeArea();
}

void NimbrelResultsScreenController::ViewWillBeShown()
{
    ForEachLayout(&Elements::PreparePawAnimation);
    // Relies on `isShowingQuip`, so the setup must be done by now.
    PlaySounds();
    ShowTeaser();
    if (isShowingConfetti)
        currentlyDisplayedElement()->ShowConfetti();
    if (ShouldUseCrossPromoTray())
        crossPromoResultsTray()->AttachCrossPromoTray();
    UpdateRectsBasedOnSafeArea();
}

// The tray was attached before the page appeared and opens only now that it is there. The content
// is then placed again to suit.
void NimbrelResultsScreenController::ViewWasShown()
{
    if (ShouldUseCrossPromoTray())
        crossPromoResultsTray()->OpenCrossPromoTray();
    UpdateRectsBasedOnSafeArea();
}

Ref<VYKCrossPromoResultScreenTray> NimbrelResultsScreenController::crossPromoResultsTray()
{
    return VYKStandardUIManager::vykInstance()->resultsScreenCrossPromoTray;
}

// Asks for the layout of the moment, so the answer can change when the device is turned.
bool NimbrelResultsScreenController::ShouldUseCrossPromoTray()
{
    const auto tray = crossPromoResultsTray();
    return HasRoomForTray(KVNUIManager::currentLayout()) && tray && tray->IsResultScreenTrayReady();
}

void NimbrelResultsScreenController::UpdateRectsBasedOnSafeArea()
{
    const auto tray = crossPromoResultsTray();
    // One that has become ready only since the page came is not there.
    const bool hasTray = ShouldUseCrossPromoTray() && tray->trayIsAttached();
    if (hasTray)
        KVNUIManager::instance()->UpdateFullscreenRectTransformToSafeAreaSize(tray->rect());
    // A tray 200 high with an offset of 20 lifts the content by 220. Without a tray it is set to
    // 0, which also brings back content that was lifted before.
    currentlyDisplayedElement()->LiftContent(
        hasTray ? tray->GetResultsTrayHeight(/*includeOffset*/ false) + offsetFromTray : 0);
}

// The loop plays until `ViewWillBeDismissed` stops it. Of the two delayed sounds only one is
// played, to go with the cat or the paw.
void NimbrelResultsScreenController::PlaySounds() const
{
    const Ref<NimbrelAudioManager> audio = NimbrelAudioManager::gameInstance();
    if (!audio)
        return;
    audio->PlayLevelWinLoop();
    audio->PlayResultScreenShowStinger();
    if (isShowingQuip)
        audio->PlayCatFactSFX(CAT_FACT_DELAY);
    else
        audio->PlayPawHitSFX(PAW_HIT_DELAY);
}

void NimbrelResultsScreenController::ShowTeaser()
{
    const Ref<NimbrelProgressionManager> progression = NimbrelProgressionManager::gameInstance();
    // Without a progression manager there is no reward either, so both cases end in hiding the
    // teaser.
    const auto reward = progression ? progression->GetNextReward() : std::nullopt;
    if (!reward)
        return ForEachLayout(&Elements::HideTeaser);
    const Phrase text = Localized(TeaserKeyFor(*reward), reward->winsNeeded);
    ForEachLayout(
        [&](Elements& elements) { elements.ShowTeaser(text, reward->skinType.has_value(), reward->progress); });
}

void NimbrelResultsScreenController::ViewWillBeDismissed()
{
    if (const Ref<NimbrelAudioManager> audio = NimbrelAudioManager::gameInstance())
        audio->StopLevelWinLoop();
    // Not tied to `ShouldUseCrossPromoTray`: the tray may have been attached before the device was
    // turned to a layout without room.
    if (const auto tray = crossPromoResultsTray())
        tray->DetachCrossPromoTray();
}

void NimbrelResultsScreenController::ViewWasDismissed()
{
    // Puts the layouts back to the paw once they are out of sight, whether or not a quip was
    // shown.
    ForEachLayout(&Elements::ShowPaw);
}
