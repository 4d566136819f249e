/*
 * Fills one leaderboard line from a participant and offers the pieces that the animation after a
 * game needs. Populate comes first: it stores the participant, copies both ranks and puts the line
 * in its resting look, with the points badge hidden and the marks at their base opacity.
 * UpdateMovementIcon and UpdatePointsReceivedLabel then bring out the marks of the last game from
 * the stored participant, so they must not run before Populate. The alpha setters fade those
 * marks, and the position methods move the line vertically and leave its x alone.
 */
#include "leagues/screens/VYKLeaguesHubLeaderboardLineItemView.h"

#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/data/Fields.h"
#include "engine/motion/AnimationPlayer.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/SignedPoints.h"
#include "leagues/screens/VYKLeaguesHubAvatarView.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKLeaguesHubLeaderboardLineItemView);

void VYKLeaguesHubLeaderboardLineItemView::DeclareFields(FieldList& fields)
{
    using Line = VYKLeaguesHubLeaderboardLineItemView;
    fields.Need("rankNumberLabel", &Line::rankNumberLabel);
    fields.Need("avatarView", &Line::avatarView);
    fields.Need("avatarName", &Line::avatarName);
    // These two may be missing, so they are checked before use, as are the badge's animation
    // component and clip below.
    fields.Add("editButton", &Line::editButton);
    fields.Add("editContainer", &Line::editContainer);
    fields.Need("pointsReceivedBadgeImage", &Line::pointsReceivedBadgeImage);
    fields.Need("pointsReceivedLabel", &Line::pointsReceivedLabel);
    fields.Need("movementIcon", &Line::movementIcon);
    fields.Need("movementUpSprite", &Line::movementUpSprite);
    fields.Need("movementDownSprite", &Line::movementDownSprite);
    fields.Need("pointsNumberLabel", &Line::pointsNumberLabel);
    fields.Add("pointsBadgeAnimationComponent", &Line::pointsBadgeAnimationComponent);
    fields.Add("pointsBadgeLandAnimation", &Line::pointsBadgeLandAnimation);
}

// The ranks are copied, so GetRank and GetPreviousRank keep answering for the moment of this call
// even if the participant's data moves on. A line can be filled more than once, hence the hidden
// badge and the reset opacities: without them a line that was faded earlier would stay faded.
void VYKLeaguesHubLeaderboardLineItemView::Populate(
    const VYKLeaguesTierDefinition& tierDefinition, VYKLeaguesParticipantPtr participant)
{
    VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    currentParticipant = std::move(participant);
    tierRank = currentParticipant->currentRankInTier;
    previousTierRank = currentParticipant->previousRankInTier;
    const bool isHuman = currentParticipant->isHumanPlayer();

    SetPointsBadgeActive(false);
    ResetAlphas();
    // Going from rank 7 to 4 gives 7 - 4 = 3, which shows the up sprite. Bots get 0 and so no icon
    // until UpdateMovementIcon is called.
    ShowMovement(isHuman ? previousTierRank - tierRank : 0);
    if (editContainer)
        editContainer->SetActive(isHuman);
    if (editButton)
        editButton->SetClickAction([] { VYKLeaguesManager::instance()->ShowAvatarSelectorView(); });

    avatarView->SetAvatarSprite(isHuman ? leagues.GetUsersCurrAvatar() : currentParticipant->avatar);
    avatarName->SetText(currentParticipant->name);
    rankNumberLabel->SetText(FormatText("{0}.", tierRank));
    UpdatePlayerPointsNumberLabel(currentParticipant->currentPoints);
    pointsReceivedBadgeImage->SetSprite(tierDefinition.GetPointsBadgeSprite());
}

// Unlike Populate, this treats bots and the player alike and reads the participant's ranks as they
// are now. A promotion counts as 1, so the icon points up whatever the ranks in the tier say.
void VYKLeaguesHubLeaderboardLineItemView::UpdateMovementIcon()
{
    const int ranksWon = currentParticipant->previousRankInTier - currentParticipant->currentRankInTier;
    ShowMovement(HasPromoted() ? 1 : ranksWon);
}

void VYKLeaguesHubLeaderboardLineItemView::ShowMovement(int ranksWon)
{
    // At 0 the down sprite is set as well, but the icon is hidden by then.
    SetMovementIconActive(ranksWon != 0);
    movementIcon->SetSprite(ranksWon > 0 ? movementUpSprite : movementDownSprite);
}

void VYKLeaguesHubLeaderboardLineItemView::UpdatePointsReceivedLabel()
{
    const int points = currentParticipant->pointsReceivedInLastGame;
    // A bot with 0 points leaves its badge as it was, which after Populate means hidden. The
    // player's line goes on and shows a result of 0 too.
    if (points == 0 && !currentParticipant->isHumanPlayer())
        return;
    SetPointsBadgeActive(true);
    pointsReceivedLabel->SetText(SignedPoints(points));
}

void VYKLeaguesHubLeaderboardLineItemView::UpdatePlayerPointsNumberLabel(int points)
{
    pointsNumberLabel->SetText(LocalizedNumber(points));
}

// Takes a share of the base opacity, not the opacity itself: 0.5 becomes 0.5 * 0.6 = 0.3, and 1
// restores the 0.6 of the resting look.
void VYKLeaguesHubLeaderboardLineItemView::SetMovementIconAlpha(float alpha)
{
    movementIcon->SetColor(movementIcon->color().WithAlpha(alpha * MOVEMENT_ICON_BASE_ALPHA));
}

void VYKLeaguesHubLeaderboardLineItemView::SetPointsBadgeAlpha(float alpha)
{
    pointsReceivedBadgeImage->SetColor(pointsReceivedBadgeImage->color().WithAlpha(alpha * POINTS_BADGE_BASE_ALPHA));
}

void VYKLeaguesHubLeaderboardLineItemView::SetPointsReceivedLabelAlpha(float alpha)
{
    pointsReceivedLabel->SetColor(pointsReceivedLabel->color().WithAlpha(alpha * POINTS_RECEIVED_LABEL_BASE_ALPHA));
}

void VYKLeaguesHubLeaderboardLineItemView::ResetAlphas()
{
    SetMovementIconAlpha(1);
    SetPointsBadgeAlpha(1);
    SetPointsReceivedLabelAlpha(1);
}

// Sets the default clip and plays nothing. A line without the component or the clip is left as it
// is.
void VYKLeaguesHubLeaderboardLineItemView::SetPointsBadgeAnimationClip()
{
    if (pointsBadgeAnimationComponent && pointsBadgeLandAnimation)
        pointsBadgeAnimationComponent->defaultClip = pointsBadgeLandAnimation;
}

void VYKLeaguesHubLeaderboardLineItemView::SetPointsBadgeActive(bool active)
{
    pointsReceivedBadgeImage->object().SetActive(active);
}

void VYKLeaguesHubLeaderboardLineItemView::SetMovementIconActive(bool active)
{
    movementIcon->object().SetActive(active);
}

void VYKLeaguesHubLeaderboardLineItemView::SetAllButtonsInteractable(bool interactable)
{
    if (editButton)
        editButton->SetInteractable(interactable);
}

void VYKLeaguesHubLeaderboardLineItemView::SetItemViewPosition(float y)
{
    rect().SetAnchoredPosition({rect().anchoredPosition().x, y});
}

// Both ends share the x that the line has at this call, so the move is purely vertical. Starting
// the tween is left to the caller.
std::shared_ptr<KVNTweenerBase> VYKLeaguesHubLeaderboardLineItemView::GetParticipantRankTransitionTweener(
    float yPrevPos, float yNewPos, float duration, float delay, TweenEasing easingStyle)
{
    const float x = rect().anchoredPosition().x;
    return KVNAnchoredPositionTweener::GetPooledTween(
        {x, yPrevPos}, {x, yNewPos}, rect(), {.duration = duration, .delay = delay, .easing = easingStyle});
}
