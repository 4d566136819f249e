#pragma once

#include "core/flow/KVNEvent.h"
#include "engine/data/Template.h"
#include "engine/motion/AnimationClip.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/tweens/KVNTweenSequencer.h"

class AnimationPlayer;
class Button;
class KVNTimerBase;
class VYKLeaguesHubLeaderboardLineItemView;
class VYKLeaguesHubLeaderboardListView;
class VYKLeaguesHubNextGameView;
class VYKLeaguesHubPlayerTierView;

/// One variant of the hub, with all that moves in it.
///
/// After a league game `HandleEndGameLeaguesHubAnimation` lets the points badge fly in, counts the points, lets the
/// player climb, fades the marks, and then either brings in the footer with the next game or opens the promotion popup.
/// Meanwhile no button works; whatever happens, they come back.
class VYKLeaguesHubElements : public KVNMultiLayoutElementBase
{
public:
    static constexpr float POINTS_NUMBER_LABEL_Y_TRAVEL_DISTANCE = 20;
    static constexpr float POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION = 0.1f;
    static constexpr float NEXT_GAME_OPEN_DELAY_ANIM = 0.8f;
    static constexpr float POINTS_DISAPPEAR_DELAY_ANIM = 1.2f;
    static constexpr float POINTS_DISAPPEAR_DURATION = 0.3f;
    /// For each rank that the player gains.
    static constexpr float OUTRANK_PARTICIPANT_ANIM_DURATION = 0.4f;
    static constexpr float PROMOTED_FLOW_DELAY = 0.75f;

    static void DeclareFields(FieldList& fields);

    void Init();
    /// The hub is to close.
    KVNEvent<> onButtonCloseClicked;

    // What it shows
    void Refresh(bool shouldScrollToPlayer, bool needsToPlayRankAnimation);
    void ScrollToPlayer();
    void SetAllButtonsInteractable(bool interactable);
    void SetLeaderboardListviewPlayerName(const Phrase& nickname);
    void OnViewShown();
    void OnViewDismissed();
    /// Moves up together with the tier.
    bool HasPlayerPromoted() const;

    // After a league game
    void HandleEndGameLeaguesHubAnimation();
    /// Everybody goes from where the player saw them last to where they stand.
    void AnimateParticipantsNewRankPositions();
    /// Nothing happens when the footer is there or on its way.
    void StartNextGameEntrance();

    // For those who lead the way themselves
    void PlayPlayersPointsNumberLabelAnimation();
    void PlayPointsBadgeImageAnimation();
    void ForceUpdateParticipantsNewRankPosition();
    void ForceUpdateLeaguesHub(int currentPoints);

    void CancelAllLeaderboardHubAnimations();
    void CancelPlayersPointsNumberLabelAnimation() { pointsNumberedLabelTweenerSequence.CancelSequence(); }
    void CancelRankAnimation() { playerRankPositionTweenerSequence.CancelSequence(); }
    /// What follows it follows now.
    void CancelPointsDisappearAnimation();
    void CancelPointsBadgeImageAnimation();
    void CancelNextGameAnimation();
    void CancelScrollAboveFooter();

    void DoDestroy() override;

private:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    /// Longer than any way to the next game takes.
    static constexpr float LONGEST_WAIT = 15;

    void HandleButtonCloseClicked();
    void CreateFooter();
    VYKLeaguesHubLeaderboardLineItemView& playerLine() const;
    std::vector<VYKLeaguesHubLeaderboardLineItemView*> OvertakenBots() const;

    void FlyPointsBadgeToPlayer();
    void ShowMarksOfLastGame();
    void BeginWaitingForNextGame();
    void PrepareNextGameEntrance();
    void ShowPointsMarks(float opacity);
    void StartPointsFade();
    void OnPointsFaded();
    void OnNextGameEntranceBegan();
    void OnNextGameEntranceCompleted();
    void EndWaitingForNextGame();
    void ExplainLeaguesIfNeeded();

    Ref<Button> buttonClose, buttonHelp;
    Ref<VYKLeaguesHubPlayerTierView> playerTier;
    Ref<SceneObject> nextGameFooterContainer;
    Ref<VYKLeaguesHubNextGameView> nextGame;
    Ref<VYKLeaguesHubLeaderboardListView> leaderboard;
    /// Moves what else makes way for the footer. May be missing.
    Ref<AnimationPlayer> nextGameAnimationComponent;
    AnimationClipPtr nextGameInAnimation, nextGameOutHoldAnimation;

    KVNTweenSequencer pointsNumberedLabelTweenerSequence, playerRankPositionTweenerSequence;
    TweenerPtr pointsBadgeAnimationTweener, nextGameAnimationTweener;
    TweenerPtr pointsDisappearGenericTweener, scrollAboveFooter;
    std::shared_ptr<KVNTimerBase> badgeFlightDelay, promotionDelay, longestWait;

    /// The marks of the last game are to fade, and then the next game or the promotion follows.
    bool isPointsFadeDue = false;
    /// Between the end of a game and the entrance of the footer.
    bool isWaitingForNextGame = false;
};
