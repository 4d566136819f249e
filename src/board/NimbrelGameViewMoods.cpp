/*
 * Gives cats the mood that fits their place, and runs the cheering after a win.
 * `GetVisualStatusForCat` judges a cat from the model, the hint and the hand;
 * `PlayCorrectIdleAnimationForAllCats` turns that into animations, and compares the moods before
 * and after to steer the complaining and its timer. A win gives the cats on the board a random
 * delay each, which `UpdateWin` counts down.
 */
#include "board/NimbrelGameView.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/NimbrelAudioManager.h"
#include "engine/basics/Random.h"

using CatStatus = NimbrelGameModel::CatStatus;

CatStatus NimbrelGameView::GetVisualStatusForCat(int catIndex) const
{
    if (IsCatInBar(catIndex))
        return CatStatus::InBar;
    if (!_gameModel->IsCatFullyInBoard(catIndex) || IsInTheWayOfHint(catIndex))
        return CatStatus::InvalidPosition;
    for (int other = 0; other < numCats(); ++other)
        if (other != catIndex && !IsCatHeld(other) && _gameModel->AreCatsColliding(catIndex, other))
            return CatStatus::InvalidPosition;
    return CatStatus::ValidPosition;
}

bool NimbrelGameView::IsInTheWayOfHint(int catIndex) const
{
    if (!shownHint)
        return false;
    // The cat is tested where it lies, the hinted one as if it lay at its destination already.
    const NimbrelGameModel::CatPosition& position = _gameModel->catPositions()[catIndex];
    for (int hinted = 0; hinted < numCats(); ++hinted)
        if (CatAt(hinted).catType() == shownHint->catType)
            return _gameModel->WouldCatsCollide(
                catIndex, position.xCoord, position.yCoord, hinted, shownHint->destinationX, shownHint->destinationY);
    return false;
}

void NimbrelGameView::PlayCorrectIdleAnimationForAllCats(bool isTriggeredByHints)
{
    bool wasAngry = false, isAngry = false;
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
    {
        // A cat in the hand or in the air gets its mood when it lands, and does not count for the
        // sounds until then.
        if (IsCatHeld(catIndex) || motions[catIndex].landing)
            continue;
        const CatStatus status = GetVisualStatusForCat(catIndex);
        // Read before the new animation starts, which would hide the old mood.
        wasAngry |= CatAt(catIndex).activeAnimation() == CatAnimationState::Angry;
        isAngry |= status == CatStatus::InvalidPosition;
        PlayCorrectIdleAnimationForCat(catIndex, status);
    }
    // Only the change from no angry cat to one starts the count. If one has been angry for 4
    // seconds when a second joins in, the count stays at 4.
    if (isAngry && !wasAngry)
        secondsSinceInvalidState = 0;
    else if (!isAngry)
        secondsSinceInvalidState.reset();

    NimbrelAudioManager& audio = *NimbrelAudioManager::gameInstance();
    if (isAngry)
        return audio.PlayCatComplainingLoopIfNeeded();
    audio.StopCatComplainLoop();
    if (wasAngry && !isTriggeredByHints)
        audio.PlayConflictResolvedSFX();
}

void NimbrelGameView::PlayCorrectIdleAnimationForCat(int catIndex, CatStatus status)
{
    NimbrelSkinController& cat = CatAt(catIndex);
    // Anger comes before everything, even the landing animation.
    if (status == CatStatus::InvalidPosition)
        return cat.SetAngryCatStatus();
    // One that has just landed is still busy with that.
    if (motions[catIndex].flight && cat.activeAnimation() == CatAnimationState::Placed)
        return;
    if (status == CatStatus::InBar)
        return cat.SetIdleCatStatus();

    switch (cat.activeAnimation())
    {
    // Left alone, so that a happy moment is neither cut short nor begun again.
    case CatAnimationState::Happy:
    case CatAnimationState::Neutral:
        return;
    case CatAnimationState::Angry:
    case CatAnimationState::Placed:
        return cat.SetHappyCatStatus(/*loop*/ false,
            [cat = Ref(&cat)](const std::string&)
            {
                // The cat may be gone by the time the animation ends.
                if (cat)
                    cat->SetNeutralCatStatus();
            });
    default:
        return cat.SetNeutralCatStatus();
    }
}

void NimbrelGameView::SetAllCatsToNeutralStatus()
{
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
    {
        // A cheer still to come would take the neutral look away again in `UpdateWin`.
        motions[catIndex].secondsUntilCheering.reset();
        CatAt(catIndex).SetNeutralCatStatus();
    }
}

void NimbrelGameView::PlayFeedbackOnLockedCats(bool playOnAllCats)
{
    if (!NimbrelUserSettings::instance().isConfirmPlacementEnabled)
        return;
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        if (!IsCatInBar(catIndex) && (playOnAllCats || _gameModel->catPositions()[catIndex].isLockedInPlace))
            CatAt(catIndex).PlayLockedVisualFeedback();
}

void NimbrelGameView::AnimateBoardCatsForWin()
{
    isCheering = true;
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        if (!IsCatInBar(catIndex))
            motions[catIndex].secondsUntilCheering = Random::Float(0, _animationParameters.winCheerSpread);
}

void NimbrelGameView::UpdateWin(KVNTimeVals timeVals)
{
    if (!isCheering)
        return;
    if (barAlpha > 0)
    {
        const float fadeDuration = _animationParameters.winBarFadeDur;
        // The fade is linear: with a duration of 0.5, a frame of 0.1 takes off 0.2. A duration of
        // 0 empties the bar at once and avoids the division.
        barAlpha = fadeDuration > 0 ? std::max(barAlpha - timeVals.deltaGameTime / fadeDuration, 0.0f) : 0;
        FadeBar(barAlpha);
    }
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
    {
        std::optional<float>& secondsLeft = motions[catIndex].secondsUntilCheering;
        // With 0.25 left, frames of 0.1 give 0.15, 0.05, then -0.05: the cat cheers on the third,
        // and only once, since the delay is then cleared.
        if (!secondsLeft || (*secondsLeft -= timeVals.deltaGameTime) > 0)
            continue;
        secondsLeft.reset();
        CatAt(catIndex).SetHappyCatStatus(/*loop*/ true);
    }
}
