/*
 * Starts the win sound without delay and sets the cats going, then hands the completion callback
 * to the base sequence, which alone decides when the victory ends.
 */
#include "game/win/NimbrelVictoryAnimationSequence.h"

#include "board/NimbrelGameView.h"
#include "content/audio/NimbrelAudioManager.h"

void NimbrelVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    NimbrelAudioManager::gameInstance()->PlayLevelWinIntroStinger(/*delay*/ 0);
    NimbrelGameView::instance()->PlayFeedbackOnLockedCats(/*playOnAllCats*/ true);
    NimbrelGameView::instance()->AnimateBoardCatsForWin();
    VYKVictoryAnimationSequence::StartSequence(std::move(onComplete));
}
