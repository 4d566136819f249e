#pragma once

#include <memory>

#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/motion/AnimationClip.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesParticipantData.h"
#include "presentation/tweens/KVNTweenerBase.h"

class AnimationPlayer;
class Button;
class VYKLeaguesHubAvatarView;
struct VYKLeaguesTierDefinition;

/// One line of the leaderboard.
class VYKLeaguesHubLeaderboardLineItemView : public Component
{
public:
    static constexpr float POINTS_BADGE_BASE_ALPHA = 1, POINTS_RECEIVED_LABEL_BASE_ALPHA = 1;
    static constexpr float MOVEMENT_ICON_BASE_ALPHA = 0.6f;

    static void DeclareFields(FieldList& fields);

    void Populate(const VYKLeaguesTierDefinition& tierDefinition, VYKLeaguesParticipantPtr participant);
    /// Null before it was populated.
    const VYKLeaguesParticipantPtr& GetParticipant() const { return currentParticipant; }
    // As they were when it was populated.
    int GetRank() const { return tierRank; }
    int GetPreviousRank() const { return previousTierRank; }
    bool HasPromoted() const { return currentParticipant && currentParticipant->isPromoting; }

    /// Up or down, since the player looked; hidden when nothing has changed.
    void UpdateMovementIcon();
    /// What the last game was worth. A bot that got nothing shows nothing.
    void UpdatePointsReceivedLabel();
    void UpdatePlayerPointsNumberLabel(int points);
    void SetNickname(const Phrase& nickname) { avatarName->SetText(nickname); }

    void SetMovementIconAlpha(float alpha);
    void SetPointsBadgeAlpha(float alpha);
    void SetPointsReceivedLabelAlpha(float alpha);
    void ResetAlphas();
    /// The clip in which the points badge lands.
    void SetPointsBadgeAnimationClip();
    void SetPointsBadgeActive(bool active);
    void SetMovementIconActive(bool active);
    void SetAllButtonsInteractable(bool interactable);

    float GetHeight() const { return rect().size().y; }
    void SetItemViewPosition(float y);
    std::shared_ptr<KVNTweenerBase> GetParticipantRankTransitionTweener(
        float yPrevPos, float yNewPos, float duration, float delay, TweenEasing easingStyle);

    Ref<Image> pointsReceivedBadgeImage;
    Ref<Label> pointsNumberLabel;
    Ref<AnimationPlayer> pointsBadgeAnimationComponent;

private:
    void ShowMovement(int ranksWon);

    AnimationClipPtr pointsBadgeLandAnimation;
    Ref<Label> rankNumberLabel, avatarName, pointsReceivedLabel;
    Ref<VYKLeaguesHubAvatarView> avatarView;
    /// Only the player's line has them.
    Ref<Button> editButton;
    Ref<SceneObject> editContainer;
    Ref<Image> movementIcon;
    SpritePtr movementUpSprite, movementDownSprite;

    VYKLeaguesParticipantPtr currentParticipant;
    int tierRank = 0, previousTierRank = 0;
};
