#pragma once

#include <memory>

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"
#include "presentation/tweens/KVNTweenerBase.h"

class Image;
class Label;

/// Carries the points of a game from its results to the player's line in the hub. It lies over all screens, and exists
/// once.
class VYKLeaguesPointsTallyBadge : public Component
{
public:
    static constexpr float BADGE_INIT_ANIM_TIME = 0.65f;
    static constexpr float BADGE_TRANSITION_DELAY_TIME = 1, BADGE_TRANSITION_ANIM_TIME = 0.75f;
    static constexpr float BADGE_INITIAL_SCALE_MODIFIER = 1.5f;

    static void DeclareFields(FieldList& fields);

    /// It takes the place of that image, and grows. Nothing happens without one.
    void InitiateBadgeTransitionWithOriginImage(const Image* originImage);
    void SetPointsTallyBadgePoints(int pointsDelta);
    /// Only while it is under way; there it disappears.
    void SetBadgeToTravelToDestination(const Image* destinationImage);
    void CancelTransitionAnimation();
    bool isTransitioning() const { return _isTransitioning; }

    void SetPointsTallyBadgeActive(bool active);
    void ForcePointsTallyBadgeToTop();

private:
    /// In canvas units.
    Rect place() const;
    void SetPlace(const Rect& place);
    std::shared_ptr<KVNTweenerBase> StartMoveTo(const Rect& target, float duration, std::function<void()> onArrived);

    Ref<Image> tallyBadgeImage;
    Ref<Label> tallyBadgePoints;
    std::shared_ptr<KVNTweenerBase> badgeInitialAnimation, badgeTravelAnimation;
    bool _isTransitioning = false;
};
