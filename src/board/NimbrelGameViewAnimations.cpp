/*
 * Lifts and flies single cats, and deals whole boards in and out. A move is in the model before
 * its flight begins, so a flight only brings a cat to where the model has it. Each cat's entry in
 * `motions` holds its flight and, until it is down, what the landing shall bring; `Land` uses that
 * up and queues the callback for `TellOfLandings`. A deal runs as the one flow animation, and its
 * callback comes once `UpdateFlowAnimation` finds it over.
 */
#include "board/NimbrelGameView.h"
#include "board/animations/NimbrelGameViewAnimLevelDeal.h"
#include "board/ghosts/NimbrelCatShadows.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/NimbrelAudioManager.h"
#include "puzzle/NimbrelMove.h"

// The cat in the hand

void NimbrelGameView::LiftCat(int catIndex, Vector2 touchStart, Vector2 finger)
{
    // The flight is dropped where it is, without a jump to its end, but its landing still counts:
    // `Land` queues the callback of the move that was cut short.
    motions[catIndex].flight.reset();
    Land(catIndex);
    _heldCat.emplace(*this, catIndex, touchStart, finger);
    UpdateSilhouette(catIndex);

    NimbrelSkinController& cat = CatAt(catIndex);
    shadows->Lift(cat.object(), _gameModel->GetCatShapeForCatIndex(catIndex));
    cat.SetPlacedCatStatus(WhileAlive(this,
        [this, catIndex](const std::string&)
        {
            // The finger may let go before this animation ends; only a cat still held then gets
            // the moving look.
            if (IsCatHeld(catIndex))
                CatAt(catIndex).SetMovingCatStatus();
        }));
    NimbrelAudioManager::gameInstance()->PlayRandomPickupCatSFX(cat.catType());
    // The model still has the lifted cat in its old place, but the moods overlook it, so a cat
    // that only collided with this one calms down now.
    PlayCorrectIdleAnimationForAllCats();
}

void NimbrelGameView::ShowCatShadow(std::optional<Vector2Int> topLeftCell)
{
    if (!topLeftCell || !ShouldShowCatShadow(*topLeftCell))
        return shadows->HideLandingShadow();
    shadows->ShowLandingShadow(
        GetWorldPositionForBoardCell(topLeftCell->x, topLeftCell->y, NimbrelDepths::CAT_HINT_Z), GetCatBoardScale());
}

bool NimbrelGameView::ShouldShowCatShadow(Vector2Int topLeftCell) const
{
    const int held = _heldCat->catIndex();
    for (int other = 0; other < numCats(); ++other)
        if (other != held && _gameModel->WouldCatsCollide(held, topLeftCell.x, topLeftCell.y, other))
            return false;
    return _gameModel->WouldCatBeFullyInBoard(held, topLeftCell.x, topLeftCell.y);
}

void NimbrelGameView::ReleaseCat()
{
    if (!_heldCat)
        return;
    const int catIndex = _heldCat->catIndex();
    _heldCat.reset();
    shadows->HideLandingShadow();
    shadows->Lower();
    // A move that follows replaces this flight with its own, which starts from where the cat is by
    // then.
    StartFlight(catIndex, Landing::Silent);
}

// Flights

void NimbrelGameView::AnimateMove(const NimbrelMove& move, std::function<void()> onLanded)
{
    if (move.isBoardClear)
        return AnimateSendAllCatsToBar();
    if (move.destinationPosition.isInBar)
        return AnimateSendCatToBar(move.catIndex, std::move(onLanded));
    const bool locks = move.didMoveLockCat && NimbrelUserSettings::instance().isConfirmPlacementEnabled;
    AnimateSendCatToBoardPosition(move.catIndex, locks, std::move(onLanded));
}

void NimbrelGameView::AnimateSendAllCatsToBar()
{
    // Cats that already wait in the bar fly too. The targets come from the model, so it must have
    // been cleared before.
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        StartFlight(catIndex, Landing::Silent);
    NimbrelAudioManager::gameInstance()->PlayReturnToBarCellSFX();
}

void NimbrelGameView::AnimateSendCatToBar(int catIndex, std::function<void()> onLanded)
{
    StartFlight(catIndex, Landing::Silent, std::move(onLanded));
    NimbrelAudioManager::gameInstance()->PlayReturnToBarCellSFX();
}

void NimbrelGameView::AnimateSendCatToBoardPosition(int catIndex, bool locks, std::function<void()> onLanded)
{
    StartFlight(catIndex, locks ? Landing::Locked : Landing::PutDown, std::move(onLanded));
    NimbrelAudioManager& audio = *NimbrelAudioManager::gameInstance();
    const CatDefinition::CatType type = CatAt(catIndex).catType();
    if (_gameModel->GetCatStatus(catIndex) == NimbrelGameModel::CatStatus::InvalidPosition)
        audio.PlayRandomInvalidPutDownSFX(type);
    else
        audio.PlayRandomPutDownSFXIfNeeded(catIndex, type);
}

// Replaces whatever flight the cat has: the new one starts from where the cat is now, with its own
// landing and callback.
void NimbrelGameView::StartFlight(int catIndex, Landing landing, std::function<void()> onLanded)
{
    motions[catIndex].flight.emplace(*this, catIndex, IsCatInBar(catIndex));
    motions[catIndex].landing = landing;
    motions[catIndex].onLanded = std::move(onLanded);
    UpdateSilhouette(catIndex);
    CatAt(catIndex).SetPlacedCatStatus();
}

// Asks for the landing, not the flight, which goes on while the cat settles.
bool NimbrelGameView::IsAnyCatInTheAir() const
{
    return std::ranges::any_of(motions, [](const CatMotion& motion) { return motion.landing.has_value(); });
}

void NimbrelGameView::UpdateFlight(int catIndex, KVNTimeVals timeVals)
{
    CatMotion& motion = motions[catIndex];
    if (!motion.flight)
        return;
    motion.flight->UpdateAnim(timeVals);
    // May be called again while the cat settles; `Land` does nothing after the first time. It only
    // queues callbacks, so none can replace `motion.flight` before the lines below use it.
    if (motion.flight->hasLanded())
        Land(catIndex);
    if (!motion.flight->isOver())
        return;
    motion.flight.reset();
    // With the flight gone, a well placed cat can pass from its placed look to the happy one.
    PlayCorrectIdleAnimationForCat(catIndex, GetVisualStatusForCat(catIndex));
}

void NimbrelGameView::Land(int catIndex)
{
    // Taken out before the moods are set, since they skip a cat that still has a landing.
    const std::optional<Landing> landing = std::exchange(motions[catIndex].landing, std::nullopt);
    if (!landing)
        return;
    if (auto onLanded = std::exchange(motions[catIndex].onLanded, nullptr))
        landings.push_back(std::move(onLanded));
    UpdateSilhouette(catIndex);
    PlayCorrectIdleAnimationForAllCats();
    if (landing == Landing::Locked)
    {
        CatAt(catIndex).PlayLockedVisualFeedback();
        NimbrelAudioManager::gameInstance()->PlayLockedPutDownSFX();
    }
    else if (landing == Landing::PutDown)
        NimbrelAudioManager::gameInstance()->PlayGenericPutDownSFX();
}

/// Last of all, since they may make the next move.
void NimbrelGameView::TellOfLandings()
{
    // The list is emptied first: a callback may cut a flight short and queue another landing,
    // which then waits for the next call.
    for (const auto& onLanded : std::exchange(landings, {}))
        onLanded();
}

void NimbrelGameView::StopAnimationsOnCat(int catIndex)
{
    CatMotion& motion = motions[catIndex];
    if (!motion.flight)
        return;
    motion.flight->StopAnimatingCat(CatAt(catIndex));
    // Gone before `Land`, or the placed look would hold back the new mood.
    motion.flight.reset();
    Land(catIndex);
}

void NimbrelGameView::StopAllGameViewAnimations()
{
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        StopAnimationsOnCat(catIndex);
    // The deal stays until the next `UpdateFlowAnimation`, which finds it over and calls back.
    if (flowAnimation)
        flowAnimation->ForceToEnd();
}

// Deals

void NimbrelGameView::PrepareBoardForFlowAnimation()
{
    StopAllGameViewAnimations();
    PositionBoardImmediately();
    PositionCatsImmediately();
    // Of what a win has taken from the bar, nothing comes back.
    FadeBar(barAlpha);
}

void NimbrelGameView::AnimateLevelDealOutro(std::function<void()> onDone)
{
    if (!_gameModel)
        return onDone();
    PrepareBoardForFlowAnimation();
    SetAllCatsToNeutralStatus();
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        if (!IsCatInBar(catIndex))
            CatAt(catIndex).StopAllAnimations();
    NimbrelAudioManager::gameInstance()->StopCatComplainLoop();
    _isBoardVisible = isCheering = false;
    flowAnimation = std::make_unique<NimbrelGameViewAnimLevelDealOutro>(*this, barAlpha);
    onFlowDone = std::move(onDone);
}

void NimbrelGameView::AnimateLevelDealIntro(std::function<void()> onDone)
{
    if (!_gameModel)
        return onDone();
    PrepareBoardForFlowAnimation();
    flowAnimation = std::make_unique<NimbrelGameViewAnimLevelDealIntro>(*this);
    onFlowDone = std::move(onDone);
}

void NimbrelGameView::UpdateFlowAnimation(KVNTimeVals timeVals)
{
    if (!flowAnimation)
        return;
    flowAnimation->UpdateAnim(timeVals);
    if (!flowAnimation->isOver())
        return;
    // Both are cleared before the call, because `onDone` may begin the next deal and set them
    // anew.
    flowAnimation = nullptr;
    if (const auto onDone = std::exchange(onFlowDone, nullptr))
        onDone();
}
