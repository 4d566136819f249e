#include "board/NimbrelGameView.h"
#include "board/animations/NimbrelGameViewAnimLevelDeal.h"
#include "board/ghosts/NimbrelCatShadows.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/NimbrelAudioManager.h"
#include "puzzle/NimbrelMove.h"

// The cat in the hand

void NimbrelGameView::LiftCat(int catIndex, Vector2 touchStart, Vector2 finger)
{
    motions[catIndex].flight.reset();
    Land(catIndex);
    _heldCat.emplace(*this, catIndex, touchStart, finger);
    UpdateSilhouette(catIndex);

    NimbrelSkinController& cat = CatAt(catIndex);
    shadows->Lift(cat.object(), _gameModel->GetCatShapeForCatIndex(catIndex));
    cat.SetPlacedCatStatus(WhileAlive(this,
        [this, catIndex](const std::string&)
        {
            if (IsCatHeld(catIndex))
                CatAt(catIndex).SetMovingCatStatus();
        }));
    NimbrelAudioManager::gameInstance()->PlayRandomPickupCatSFX(cat.catType());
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
    StartFlight(catIndex, Landing::Silent);
}

// Flights

void NimbrelGameView::AnimateMove(const NimbrelMove& move)
{
    if (move.isBoardClear)
    {
        for (int catIndex = 0; catIndex < numCats(); ++catIndex)
            StartFlight(catIndex, Landing::Silent);
        NimbrelAudioManager::gameInstance()->PlayReturnToBarCellSFX();
        return;
    }
    if (move.destinationPosition.isInBar)
        return AnimateSendCatToBar(move.catIndex);

    const bool locks = move.didMoveLockCat && NimbrelUserSettings::instance().isConfirmPlacementEnabled;
    StartFlight(move.catIndex, locks ? Landing::Locked : Landing::PutDown);
    NimbrelAudioManager& audio = *NimbrelAudioManager::gameInstance();
    const CatDefinition::CatType type = CatAt(move.catIndex).catType();
    if (_gameModel->GetCatStatus(move.catIndex) == NimbrelGameModel::CatStatus::InvalidPosition)
        audio.PlayRandomInvalidPutDownSFX(type);
    else
        audio.PlayRandomPutDownSFXIfNeeded(move.catIndex, type);
}

void NimbrelGameView::AnimateSendCatToBar(int catIndex)
{
    StartFlight(catIndex, Landing::Silent);
    NimbrelAudioManager::gameInstance()->PlayReturnToBarCellSFX();
}

void NimbrelGameView::StartFlight(int catIndex, Landing landing)
{
    motions[catIndex].flight.emplace(*this, catIndex, IsCatInBar(catIndex));
    motions[catIndex].landing = landing;
    UpdateSilhouette(catIndex);
    CatAt(catIndex).SetPlacedCatStatus();
}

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
    if (motion.flight->hasLanded())
        Land(catIndex);
    if (!motion.flight->isOver())
        return;
    motion.flight.reset();
    PlayCorrectIdleAnimationForCat(catIndex, GetVisualStatusForCat(catIndex));
}

void NimbrelGameView::Land(int catIndex)
{
    const std::optional<Landing> landing = std::exchange(motions[catIndex].landing, std::nullopt);
    if (!landing)
        return;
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

// Deals

void NimbrelGameView::AnimateLevelDealOutro(std::function<void()> onDone)
{
    if (flowAnimation)
        flowAnimation->ForceToEnd();
    PositionCatsImmediately();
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
    flowAnimation = nullptr;
    if (const auto onDone = std::exchange(onFlowDone, nullptr))
        onDone();
}
