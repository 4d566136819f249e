/*
 * Drives the footer that announces the next league game: its status text, play button, avatars and
 * the entrance of its content. Populate chooses texts according to whether a game is already under
 * way, and SetIsWaiting replaces the status text and locks or frees the button. The entrance runs
 * in steps that share contentInAnimationTweener: hold the content out, set the animation up, add a
 * listener for its beginning, then start it. The 1v1 variant adds the avatars of the player's own
 * side.
 */
#include "leagues/screens/VYKLeaguesHubNextGameView.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "engine/motion/AnimationPlayer.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesHubAvatarView.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "presentation/widgets/KVNImageFlasher.h"

REGISTER_COMPONENT(VYKLeaguesHubNextGameView);
REGISTER_COMPONENT(VYKLeaguesHub1v1NextGameView);

void VYKLeaguesHubNextGameView::DeclareFields(FieldList& fields)
{
    using Footer = VYKLeaguesHubNextGameView;
    fields.Add("layoutType", &Footer::_layoutType);
    fields.Need("leagueGameStatusContainer", &Footer::leagueGameStatusContainer);
    fields.Need("leagueGameStatusLabel", &Footer::leagueGameStatusLabel);
    fields.Need("buttonPlay", &Footer::buttonPlay);
    fields.Add("nextDealFlasher", &Footer::nextDealFlasher);
    fields.Add("leagueOpponents", &Footer::leagueOpponents);
    fields.Add("contentAnimationComponent", &Footer::contentAnimationComponent);
    fields.Add("contentInAnimation", &Footer::contentInAnimation);
    fields.Add("contentOutHoldAnimation", &Footer::contentOutHoldAnimation);
}

// Overwrites the status text that SetIsWaiting sets, so waiting has to be switched on afterwards.
// Whether the button can be pressed is not changed here. UpdateAvatars is virtual, so in the 1v1
// footer this one call fills both sides.
void VYKLeaguesHubNextGameView::Populate()
{
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    const VYKLeaguesConfiguration& configuration = leagues.GetLeaguesConfiguration();
    const bool isGameActive = leagues.IsLeaguesGameActive();
    leagueGameStatusContainer->SetActive(true);
    SetNextGameLabel(isGameActive ? configuration.nextGameResumeStatusText : configuration.nextGameReadyStatusText);
    if (buttonPlay->label)
        buttonPlay->label->SetText(isGameActive ? configuration.nextGameResumeButtonText : Phrase(LocKey::VYK_PLAY));
    buttonPlay->SetClickAction(WhileAlive(this, &VYKLeaguesHubNextGameView::OnPlayPressed));
    UpdateAvatars();
}

void VYKLeaguesHubNextGameView::OnPlayPressed()
{
    // The hub is dismissed first, and what follows goes through the manager alone and touches no
    // member of this view. Points, ranks and promotion are refreshed before a game is resumed or
    // dealt.
    if (dismissRootViewAction)
        dismissRootViewAction();
    VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    leagues.RefreshPointsAndRanks();
    leagues.RefreshIsPromoting();
    leagues.IsLeaguesGameActive() ? leagues.ResumeGame() : leagues.DealNextLeaguesGame();
}

void VYKLeaguesHubNextGameView::UpdateAvatars()
{
    int index = 0;
    // The index is raised before each lookup, so the first slot asks for active player 1, the
    // second for player 2, and so on. It grows even when nobody is found: that slot keeps its
    // picture, and the later ones still match their numbers.
    for (const auto& opponent : leagueOpponents)
        if (const VYKLeaguesParticipantPtr player = VYKLeaguesManager::instance()->GetActiveLeaguesPlayer(++index))
            opponent->SetAvatarSprite(player->avatar);
}

// Ties text and button together. The end of waiting brings the ready text, whichever text Populate
// had chosen.
void VYKLeaguesHubNextGameView::SetIsWaiting(bool isWaiting)
{
    const VYKLeaguesConfiguration& configuration = VYKLeaguesManager::instance()->GetLeaguesConfiguration();
    SetNextGameLabel(isWaiting ? configuration.nextGameWaitingStatusText : configuration.nextGameReadyStatusText);
    SetAllButtonsInteractable(!isWaiting);
}

void VYKLeaguesHubNextGameView::SetNextGameLabel(const Phrase& text)
{
    leagueGameStatusLabel->SetText(text);
}

void VYKLeaguesHubNextGameView::SetAllButtonsInteractable(bool interactable)
{
    buttonPlay->SetInteractable(interactable);
}

void VYKLeaguesHubNextGameView::OnViewShown()
{
    if (nextDealFlasher)
        nextDealFlasher->SetFlashing(
            true, /*fullIntensityValue*/ 0.8f, /*cycleLength*/ 1.5f, /*fullIntensityTime*/ 0.2f);
}

void VYKLeaguesHubNextGameView::OnViewDismissed()
{
    if (nextDealFlasher)
        nextDealFlasher->SetFlashing(false);
}

// Samples the clip at its full length, which puts the content straight into the last pose without
// playing. If the component or the clip is missing, the content stays as it is.
void VYKLeaguesHubNextGameView::PlayOutHoldAnimation()
{
    if (contentAnimationComponent && contentOutHoldAnimation)
        contentAnimationComponent->Sample(contentOutHoldAnimation, contentOutHoldAnimation->length);
}

// An earlier entrance is ended first, without its callback, so that two of them do not move the
// same content. The new one is stored but not started, which leaves time for
// AddContentInAnimationOnBegan before StartContentInAnimation.
void VYKLeaguesHubNextGameView::SetupContentInAnimation(float delay, std::function<void()> onCompleted)
{
    CancelContentInAnimation();
    contentInAnimationTweener = KVNVessaAnimationTweener::GetPooledTween(
        contentAnimationComponent, contentInAnimation, {.delay = delay, .onComplete = std::move(onCompleted)});
}

// The listener goes to the tweener stored at this moment. Before the first SetupContentInAnimation
// there is none, and the callback is dropped.
void VYKLeaguesHubNextGameView::AddContentInAnimationOnBegan(std::function<void()> onBegan)
{
    if (contentInAnimationTweener)
        contentInAnimationTweener->onTweenBegan.AddListener(std::move(onBegan));
}

void VYKLeaguesHubNextGameView::StartContentInAnimation()
{
    if (contentInAnimationTweener)
        contentInAnimationTweener->Start();
}

void VYKLeaguesHubNextGameView::CancelContentInAnimation()
{
    // Moves the content to where the entrance would have ended, so that it is not left held out.
    // The completion callback is not called, so whoever cancels must do what hangs on it.
    if (contentInAnimationTweener)
        contentInAnimationTweener->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
}

void VYKLeaguesHub1v1NextGameView::DeclareFields(FieldList& fields)
{
    // Brings in the fields of the base; without this call the label and the button would not be
    // declared for the 1v1 footer.
    VYKLeaguesHubNextGameView::DeclareFields(fields);
    fields.Add("playerTeamAvatars", &VYKLeaguesHub1v1NextGameView::playerTeamAvatars);
}

void VYKLeaguesHub1v1NextGameView::UpdateAvatars()
{
    VYKLeaguesHubNextGameView::UpdateAvatars();
    // The first avatar shows the player's own picture, and the others are given a null sprite.
    // front() is read just inside the loop, so an empty list is no problem.
    for (const auto& avatar : playerTeamAvatars)
        avatar->SetAvatarSprite(
            avatar == playerTeamAvatars.front() ? VYKLeaguesManager::instance()->GetUsersCurrAvatar() : nullptr);
}
