/*
 * Fills one layout variant of the hub and plays what a league game has changed.
 * HandleEndGameLeaguesHubAnimation locks the buttons and starts three strands that are matched by
 * time alone: the tally badge flies to the player's line, the points are counted, and the line's
 * own badge appears. After that badge the lines move to their new ranks, the marks fade, and
 * either the promotion or the entrance of the next game follows. The flags isPointsFadeDue and
 * isWaitingForNextGame let the chain be cut short at any stage without a later step happening
 * twice.
 */
#include "leagues/screens/VYKLeaguesHubElements.h"

#include <algorithm>

#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/motion/AnimationPlayer.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesHubController.h"
#include "leagues/screens/VYKLeaguesHubLeaderboardListView.h"
#include "leagues/screens/VYKLeaguesHubNextGameView.h"
#include "leagues/screens/VYKLeaguesHubPlayerTierView.h"
#include "leagues/screens/VYKLeaguesPointsTallyBadge.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKLeaguesHubElements);

namespace
{
using Badge = VYKLeaguesPointsTallyBadge;

/// From the end of a game to the moment in which the points badge lands on the player's line.
constexpr float BADGE_LANDING_TIME = Badge::BADGE_TRANSITION_DELAY_TIME + Badge::BADGE_TRANSITION_ANIM_TIME;

// There is no check for null here, so it may be called only while the manager exists;
// AnimateParticipantsNewRankPositions tests for that first.
VYKLeaguesManager& Leagues()
{
    return *VYKLeaguesManager::instance();
}

/// In whatever variant: the device may have been turned meanwhile.
bool IsHubShown()
{
    // A hub that hasn't been made yet counts as not shown.
    const auto& hub = VYKLeaguesUIManager::instance()->leaguesHubController();
    return hub && hub->object().isActive();
}

// A null tweener is allowed, so whoever cancels needn't know whether the animation was ever made.
// The last flag matters most to the callers: it decides whether the step that follows the
// animation is still taken.
void End(const std::shared_ptr<KVNTweenerBase>& tweener, bool tweenValueToEnd, bool callOnComplete)
{
    if (tweener)
        tweener->Remove(tweenValueToEnd, callOnComplete);
}
}  // namespace

void VYKLeaguesHubElements::DeclareFields(FieldList& fields)
{
    using Elements = VYKLeaguesHubElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("buttonClose", &Elements::buttonClose);
    fields.Need("buttonHelp", &Elements::buttonHelp);
    fields.Need("playerTier", &Elements::playerTier);
    fields.Need("nextGameFooterContainer", &Elements::nextGameFooterContainer);
    fields.Need("leaderboard", &Elements::leaderboard);
    fields.Add("nextGameAnimationComponent", &Elements::nextGameAnimationComponent);
    fields.Add("nextGameInAnimation", &Elements::nextGameInAnimation);
    fields.Add("nextGameOutHoldAnimation", &Elements::nextGameOutHoldAnimation);
}

void VYKLeaguesHubElements::Init()
{
    buttonClose->SetClickAction(WhileAlive(this, &VYKLeaguesHubElements::HandleButtonCloseClicked));
    buttonHelp->SetClickAction([] { VYKLeaguesUIManager::instance()->ShowLeaguesInfoPopup(); });
    // This is the link from the climb to the fade. It is added once, for the lifetime of the
    // sequence, so AnimateParticipantsNewRankPositions must not start the fade as well when it
    // runs the sequence.
    playerRankPositionTweenerSequence.onSequenceCompleted.AddListener([this](bool, bool) { StartPointsFade(); });
    CreateFooter();
}

void VYKLeaguesHubElements::CreateFooter()
{
    // Without a template nextGame stays null and the hub works without a footer, which is why the
    // other methods test it. The entrance of the next game then counts as completed at once.
    const TemplatePtr footer = VYKLeaguesUIManager::instance()->GetLeaguesHubNextGameFooter(layoutType());
    if (!footer)
        return KVNLogger::LogError(
            "Leagues Hub: Unable to find matching next game footer framlet! Check lazy loading defs");
    nextGame = footer->Instantiate(*nextGameFooterContainer).Need<VYKLeaguesHubNextGameView>();
    // Leaving through the footer takes the same way as the close button, so the standings are
    // refreshed there too.
    nextGame->dismissRootViewAction = WhileAlive(this, &VYKLeaguesHubElements::HandleButtonCloseClicked);
}

void VYKLeaguesHubElements::DoDestroy()
{
    // Each timer is made only when its step is reached, so any of them may be missing.
    for (const auto& timer : {badgeFlightDelay, promotionDelay, longestWait})
        if (timer)
            timer->Stop();
}

void VYKLeaguesHubElements::HandleButtonCloseClicked()
{
    // Both refreshes come before the trigger, because the controller has tied its Close to it.
    Leagues().RefreshPointsAndRanks();
    Leagues().RefreshIsPromoting();
    onButtonCloseClicked.Trigger();
}

// What it shows

VYKLeaguesHubLeaderboardLineItemView& VYKLeaguesHubElements::playerLine() const
{
    return leaderboard->GetLeaderboardPlayer();
}

void VYKLeaguesHubElements::Refresh(bool shouldScrollToPlayer, bool needsToPlayRankAnimation)
{
    // It would go on from points that are no longer shown.
    CancelPlayersPointsNumberLabelAnimation();
    playerTier->Populate();
    // If a rank animation is to come, the lines are laid out at their old places, otherwise the
    // climb would begin where it ends.
    leaderboard->Populate(/*positionsBeforeAnimation*/ needsToPlayRankAnimation);
    if (nextGame)
        nextGame->Populate();
    if (shouldScrollToPlayer)
        ScrollToPlayer();
}

void VYKLeaguesHubElements::ScrollToPlayer()
{
    leaderboard->ScrollToPlayer(/*forceScrollBottom*/ false);
}

void VYKLeaguesHubElements::SetAllButtonsInteractable(bool interactable)
{
    buttonClose->SetInteractable(interactable);
    buttonHelp->SetInteractable(interactable);
    leaderboard->SetAllButtonsInteractable(interactable);
    if (nextGame)
        nextGame->SetAllButtonsInteractable(interactable);
}

void VYKLeaguesHubElements::SetLeaderboardListviewPlayerName(const Phrase& nickname)
{
    playerLine().SetNickname(nickname);
}

void VYKLeaguesHubElements::OnViewShown()
{
    if (nextGame)
        nextGame->OnViewShown();
}

void VYKLeaguesHubElements::OnViewDismissed()
{
    // Nobody wants to hear points counted in a screen that has gone.
    CancelPlayersPointsNumberLabelAnimation();
    if (nextGame)
        nextGame->OnViewDismissed();
}

bool VYKLeaguesHubElements::HasPlayerPromoted() const
{
    return playerLine().HasPromoted();
}

void VYKLeaguesHubElements::ForceUpdateParticipantsNewRankPosition()
{
    leaderboard->PositionLeaderboardParticipants();
}

// Brings the variant to its final state without any motion. It stops nothing itself, so the
// animations have to be cancelled first, as ShowFinalStandings does.
void VYKLeaguesHubElements::ForceUpdateLeaguesHub(int currentPoints)
{
    playerLine().UpdatePlayerPointsNumberLabel(currentPoints);
    playerLine().SetPointsBadgeActive(false);
    for (const auto& bot : leaderboard->GetLeaderboardBots())
    {
        bot->SetMovementIconActive(false);
        bot->SetPointsBadgeActive(false);
    }
    ForceUpdateParticipantsNewRankPosition();
}

// After a league game

void VYKLeaguesHubElements::HandleEndGameLeaguesHubAnimation()
{
    // The flight begins after BADGE_TRANSITION_DELAY_TIME and takes BADGE_TRANSITION_ANIM_TIME.
    // The counting and the badge on the line wait for the sum of the two, BADGE_LANDING_TIME, so
    // these times must be changed together.
    badgeFlightDelay = std::make_shared<KVNCountdownTimer>(
        Badge::BADGE_TRANSITION_DELAY_TIME, WhileAlive(this, &VYKLeaguesHubElements::FlyPointsBadgeToPlayer))
                           ->Start();
    // This has to come before PlayPointsBadgeImageAnimation, which hides the player's badge and
    // movement icon again until the landing. The other way round the icon would give the result
    // away.
    ShowMarksOfLastGame();
    BeginWaitingForNextGame();
    // A fade left from the game before would dim the new marks, so it goes without its callback.
    // The flag is set already now, long before StartPointsFade: if the player cuts the show short
    // during the counting, OnPointsFaded still leads on to the next step.
    End(pointsDisappearGenericTweener, /*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    isPointsFadeDue = true;
    PlayPlayersPointsNumberLabelAnimation();
    PlayPointsBadgeImageAnimation();
}

void VYKLeaguesHubElements::FlyPointsBadgeToPlayer()
{
    if (const auto& badge = VYKLeaguesUIManager::instance()->leaguesPointsTallyBadge())
        badge->SetBadgeToTravelToDestination(playerLine().pointsReceivedBadgeImage.get());
}

void VYKLeaguesHubElements::ShowMarksOfLastGame()
{
    const auto show = [](VYKLeaguesHubLeaderboardLineItemView& line)
    {
        line.UpdateMovementIcon();
        line.UpdatePointsReceivedLabel();
    };
    // A line without a participant has nothing to take its marks from.
    for (const auto& bot : leaderboard->GetLeaderboardBots())
        if (bot->GetParticipant())
            show(*bot);
    show(playerLine());
}

void VYKLeaguesHubElements::BeginWaitingForNextGame()
{
    // An entrance still running is ended first, since PrepareNextGameEntrance replaces its
    // tweener.
    CancelNextGameAnimation();
    // As long as this is set the buttons are locked and StartNextGameEntrance has something to do.
    // EndWaitingForNextGame takes it back.
    isWaitingForNextGame = true;
    buttonClose->object().SetActive(false);
    SetAllButtonsInteractable(false);
    // Sampled at its full length, the clip shows its last frame at once instead of playing.
    if (nextGameAnimationComponent && nextGameOutHoldAnimation)
        nextGameAnimationComponent->Sample(nextGameOutHoldAnimation, nextGameOutHoldAnimation->length);
    if (nextGame)
    {
        nextGame->SetIsWaiting(true);
        nextGame->PlayOutHoldAnimation();
    }
    PrepareNextGameEntrance();
    // Whatever fails on the way: a player must get out of here.
    longestWait = std::make_shared<KVNCountdownTimer>(
        LONGEST_WAIT, WhileAlive(this, &VYKLeaguesHubElements::CancelAllLeaderboardHubAnimations))
                      ->Start();
}

/// It is made now, since whoever cuts the wait short ends it where it leads to.
void VYKLeaguesHubElements::PrepareNextGameEntrance()
{
    if (nextGameAnimationComponent)
        nextGameAnimationTweener =
            KVNVessaAnimationTweener::GetPooledTween(nextGameAnimationComponent, nextGameInAnimation);
    if (!nextGame)
        return;
    // Nothing moves yet: StartNextGameEntrance sets the content going, its beginning starts the
    // tweener made above, and its completion unlocks the buttons.
    nextGame->SetupContentInAnimation(
        NEXT_GAME_OPEN_DELAY_ANIM, WhileAlive(this, &VYKLeaguesHubElements::OnNextGameEntranceCompleted));
    nextGame->AddContentInAnimationOnBegan(WhileAlive(this, &VYKLeaguesHubElements::OnNextGameEntranceBegan));
}

// Counts the points one by one, with a hop of the label for each. From 20 to 23 there are three
// hops, which show 21, 22 and 23; from 20 to 18 there are two, which show 19 and 18. Without a
// change there is no hop, and the label keeps the previous points, which are the current ones too.
void VYKLeaguesHubElements::PlayPlayersPointsNumberLabelAnimation()
{
    // An earlier count has to end before the position is read below. Read in the middle of a hop,
    // it would become the new resting place, and the label would stay displaced.
    CancelPlayersPointsNumberLabelAnimation();
    const VYKLeaguesParticipantData& human = *Leagues().GetHumanPlayerParticipantData();
    // The change comes from the standings and not from pointsReceivedInLastGame, which may be more
    // than there was to lose. Who had 4 points and loses 10 is at 0, which makes four hops and not
    // ten.
    const int previous = human.previousPoints, change = human.currentPoints - previous, step = change < 0 ? -1 : 1;
    playerLine().UpdatePlayerPointsNumberLabel(previous);

    UIRect& label = playerLine().pointsNumberLabel->rect();
    const Vector2 rest = label.anchoredPosition(), top = rest + Vector2(0, POINTS_NUMBER_LABEL_Y_TRAVEL_DISTANCE);
    for (int index = 0; index < std::abs(change); ++index)
    {
        // A hop goes up and down again, hence twice the duration, and the next one starts when it
        // is over. If one way took 0.1 seconds, the third hop, with index 2, would start 0.4
        // seconds after the landing.
        const float delay = BADGE_LANDING_TIME + 2 * POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION * static_cast<float>(index);
        auto hop = KVNAnchoredPositionTweener::GetPooledTween(rest, top, label,
            {.duration = POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION, .delay = delay, .style = PlayStyle::PingPongOnce});
        // The number changes when its hop begins, long after this loop has ended, so the index and
        // the points are captured by value.
        hop->onTweenBegan.AddListener(WhileAlive(this,
            [this, index, points = previous + step * (index + 1), isGain = change > 0]
            {
                playerLine().UpdatePlayerPointsNumberLabel(points);
                Leagues().PlayAudioIndex(
                    isGain ? LeaguesAudioType::GainPointsSounds : LeaguesAudioType::LosePointsSounds, index,
                    /*repeatLastElement*/ false);
            }));
        pointsNumberedLabelTweenerSequence.AddTweener(std::move(hop));
    }
    // The sequence is used again after each game, and without this the listeners of earlier games
    // would pile up with their old positions. It comes after the cancelling above, which may still
    // need the last one.
    pointsNumberedLabelTweenerSequence.onSequenceCleanup.ClearAll();
    pointsNumberedLabelTweenerSequence.onSequenceCleanup.AddListener(
        [place = Ref<UIRect>(label), rest](bool, bool)
        {
            if (place)
                place->SetAnchoredPosition(rest);
        });
    pointsNumberedLabelTweenerSequence.StartSequence();
}

void VYKLeaguesHubElements::PlayPointsBadgeImageAnimation()
{
    CancelPointsBadgeImageAnimation();
    // The clip has to be chosen before the tweener is made, since that is given none of its own.
    playerLine().SetPointsBadgeAnimationClip();
    playerLine().SetPointsBadgeActive(false);
    playerLine().SetMovementIconActive(false);
    // Its completion is the link to the next stage. Without it the lines wouldn't move and the
    // marks wouldn't fade, and the player would be locked in until longestWait runs out.
    pointsBadgeAnimationTweener = KVNVessaAnimationTweener::GetPooledTween(playerLine().pointsBadgeAnimationComponent,
        /*clip*/ nullptr,
        {.delay = BADGE_LANDING_TIME,
            .onComplete = WhileAlive(this, &VYKLeaguesHubElements::AnimateParticipantsNewRankPositions)});
    // At this moment the tally badge has landed: the badge of the line takes over, and the icon
    // may now tell which way the player moves.
    pointsBadgeAnimationTweener->onTweenBegan.AddListener(WhileAlive(this,
        [this]
        {
            playerLine().SetPointsBadgeActive(true);
            playerLine().UpdateMovementIcon();
        }));
    pointsBadgeAnimationTweener->Start();
}

// The bots the player passes, in the order in which the climbing line meets them, from the bottom
// up. Ranks 5, 7 and 6 thus come as 7, 6, 5. The pointers are only borrowed from the leaderboard.
std::vector<VYKLeaguesHubLeaderboardLineItemView*> VYKLeaguesHubElements::OvertakenBots() const
{
    std::vector<VYKLeaguesHubLeaderboardLineItemView*> overtaken;
    for (const auto& bot : leaderboard->GetLeaderboardBots())
        if (leaderboard->IsOvertaken(*bot))
            overtaken.push_back(bot.get());
    std::ranges::sort(overtaken, std::greater(), &VYKLeaguesHubLeaderboardLineItemView::GetRank);
    return overtaken;
}

void VYKLeaguesHubElements::AnimateParticipantsNewRankPositions()
{
    if (!VYKLeaguesManager::instance())
        return;
    // The sequence is a member and is filled anew below, so what is left of an earlier climb has
    // to go first.
    CancelRankAnimation();
    const int rank = playerLine().GetRank(), previousRank = playerLine().GetPreviousRank();
    if (rank >= previousRank || HasPlayerPromoted())
    {
        // Nobody climbs here, neither a player who stayed or fell nor one who is promoted. The
        // sequence that would start the fade at its end doesn't run, so it is started directly.
        StartPointsFade();
        ForceUpdateParticipantsNewRankPosition();
        return;
    }

    // The climb takes one step's duration for each rank, so from rank 7 to 4 it takes three.
    const float duration = static_cast<float>(previousRank - rank) * OUTRANK_PARTICIPANT_ANIM_DURATION;
    // The player's line comes last among its siblings so that it is drawn over the bots it passes.
    playerLine().object().SetAsLastSibling();
    playerRankPositionTweenerSequence.AddTweener(
        playerLine().GetParticipantRankTransitionTweener(leaderboard->GetRowPosition(previousRank),
            leaderboard->GetRowPosition(rank), duration, /*delay*/ 0, TweenEasing::IOSEaseInOut));

    const auto overtaken = OvertakenBots();
    for (std::size_t index = 0; index < overtaken.size(); ++index)
    {
        auto& bot = *overtaken[index];
        // The starts are spread evenly over the climb. With three bots and a climb of three steps
        // they begin after 0, 1 and 2 steps, each moving down for one. If nobody is overtaken the
        // loop doesn't run, so there is no division by 0.
        const float delay = duration * static_cast<float>(index) / static_cast<float>(overtaken.size());
        const auto stepDown = bot.GetParticipantRankTransitionTweener(leaderboard->GetPositionBeforeAnimation(bot),
            leaderboard->GetFinalPosition(bot), OUTRANK_PARTICIPANT_ANIM_DURATION, delay, TweenEasing::Linear);
        stepDown->onTweenBegan.AddListener(
            [index] {
                Leagues().PlayAudioIndex(
                    LeaguesAudioType::PlayerPassSounds, static_cast<int>(index), /*repeatLastElement*/ true);
            });
        playerRankPositionTweenerSequence.AddTweener(stepDown);
    }
    playerRankPositionTweenerSequence.StartSequence();
}

// The marks of the last game fade, and something new begins

void VYKLeaguesHubElements::ShowPointsMarks(float opacity)
{
    for (const auto& bot : leaderboard->GetLeaderboardBots())
    {
        bot->SetMovementIconAlpha(opacity);
        bot->SetPointsBadgeAlpha(opacity);
        bot->SetPointsReceivedLabelAlpha(opacity);
    }
    // On the player's line the badge and the points fade, while the movement icon keeps its
    // opacity.
    playerLine().SetPointsBadgeAlpha(opacity);
    playerLine().SetPointsReceivedLabelAlpha(opacity);
}

// Runs after the climb, or at once when there is none. An older fade is dropped without its
// callback, so only the new one leads on. After the delay the factor goes up while the opacity
// goes down: at 0.25 the marks are still at 0.75.
void VYKLeaguesHubElements::StartPointsFade()
{
    End(pointsDisappearGenericTweener, /*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    isPointsFadeDue = true;
    pointsDisappearGenericTweener = std::make_shared<KVNGenericTweener>(
        [self = Ref(this)](float factor, bool)
        {
            if (self)
                self->ShowPointsMarks(1 - factor);
        },
        TweenSettings{.duration = POINTS_DISAPPEAR_DURATION,
            .delay = POINTS_DISAPPEAR_DELAY_ANIM,
            .onComplete = WhileAlive(this, &VYKLeaguesHubElements::OnPointsFaded)});
    pointsDisappearGenericTweener->Start();
}

void VYKLeaguesHubElements::OnPointsFaded()
{
    // The flag is read and cleared in one go, so if a fade both ends and is cancelled, only the
    // first of the two leads on. When no fade is due, as in a hub opened without a game before,
    // cancelling does nothing here.
    if (!std::exchange(isPointsFadeDue, false))
        return;
    // Without a promotion the next game comes in if the player is still waiting for it; otherwise
    // only the explanation is left. With one, the entrance isn't started from here.
    if (!Leagues().GetHumanPlayerParticipantData()->ShouldPromote())
        return isWaitingForNextGame ? StartNextGameEntrance() : ExplainLeaguesIfNeeded();
    // A player who leaves before that finds the new tier when the hub is opened again.
    promotionDelay = std::make_shared<KVNCountdownTimer>(PROMOTED_FLOW_DELAY,
        WhileAlive(this,
            [this]
            {
                if (IsHubShown())
                    Leagues().CheckForMissedPromotionFlow();
            }))->Start();
}

void VYKLeaguesHubElements::StartNextGameEntrance()
{
    // It can be asked for by OnPointsFaded and by the controller, so a second call during the
    // entrance, or one after the wait has ended, must do nothing.
    if (!isWaitingForNextGame || (nextGame && nextGame->IsContentComingIn()))
        return;
    if (nextGame)
        nextGame->StartContentInAnimation();
    else
        OnNextGameEntranceCompleted();
}

void VYKLeaguesHubElements::OnNextGameEntranceBegan()
{
    // The footer needs no check here, since it is the one that calls this.
    nextGame->SetIsWaiting(false);
    if (nextGameAnimationTweener)
        nextGameAnimationTweener->Start();
    Leagues().PlayAudio(LeaguesAudioType::OpponentsReadySound);
}

void VYKLeaguesHubElements::OnNextGameEntranceCompleted()
{
    // Only now that the footer is in can it be told whether it covers the player's line.
    if (leaderboard->IsPlayerCoveredByFooterPopUp(layoutType()))
    {
        CancelScrollAboveFooter();
        scrollAboveFooter = leaderboard->ScrollLeaderboardToTopOfFooter();
        scrollAboveFooter->Start();
    }
    EndWaitingForNextGame();
    ExplainLeaguesIfNeeded();
}

void VYKLeaguesHubElements::ExplainLeaguesIfNeeded()
{
    // This is reached after delays and animations, and the hub may have been closed in the
    // meantime.
    if (IsHubShown())
        Leagues().ShowLeaguesInfoPopupIfNeeded();
}

void VYKLeaguesHubElements::EndWaitingForNextGame()
{
    // Takes back what BeginWaitingForNextGame has set up. It is also called when nobody was
    // waiting, for instance when the device is turned, so the timer may be missing.
    isWaitingForNextGame = false;
    if (longestWait)
        longestWait->Stop();
    buttonClose->object().SetActive(true);
    SetAllButtonsInteractable(true);
}

// Cutting it short

void VYKLeaguesHubElements::CancelPointsDisappearAnimation()
{
    // The fade is ended silently and its follow-up called by hand, so that the next step comes
    // even if the fade hadn't been started yet.
    End(pointsDisappearGenericTweener, /*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    OnPointsFaded();
}

void VYKLeaguesHubElements::CancelPointsBadgeImageAnimation()
{
    // The completion is left out on purpose: it would start the very climb that is being cut
    // short.
    End(pointsBadgeAnimationTweener, /*tweenValueToEnd*/ true, /*callOnComplete*/ false);
}

void VYKLeaguesHubElements::CancelNextGameAnimation()
{
    End(nextGameAnimationTweener, /*tweenValueToEnd*/ true, /*callOnComplete*/ false);
    if (nextGame)
        nextGame->CancelContentInAnimation();
}

void VYKLeaguesHubElements::CancelScrollAboveFooter()
{
    End(scrollAboveFooter, /*tweenValueToEnd*/ false, /*callOnComplete*/ true);
}

// Ends the whole show at once, when the wait gets too long or the controller wants the final
// standings. The order follows the chain: ending the fade may start the entrance of the next game,
// which is therefore cancelled after it, and without a footer that entrance may start the
// scrolling at once, which is cancelled after both.
void VYKLeaguesHubElements::CancelAllLeaderboardHubAnimations()
{
    CancelPlayersPointsNumberLabelAnimation();
    CancelRankAnimation();
    CancelPointsDisappearAnimation();
    CancelPointsBadgeImageAnimation();
    CancelNextGameAnimation();
    CancelScrollAboveFooter();
    // An entrance that was cut before it began hasn't run OnNextGameEntranceBegan, so the footer
    // is told here that the wait is over.
    if (nextGame)
        nextGame->SetIsWaiting(false);
    // The buttons are released last, when nothing above can lock or move anything more.
    EndWaitingForNextGame();
}
