/*
 * Flies a badge with points on it from one image to another.
 * InitiateBadgeTransitionWithOriginImage lays it over the origin and lets it change to its first
 * size, SetBadgeToTravelToDestination sends it off, and CancelTransitionAnimation hides it, on
 * arrival or earlier. _isTransitioning spans that time: outside it, neither travelling nor
 * cancelling does anything.
 */
#include "leagues/screens/VYKLeaguesPointsTallyBadge.h"

#include "core/geometry/KVNUIRects.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "leagues/screens/SignedPoints.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKLeaguesPointsTallyBadge);

void VYKLeaguesPointsTallyBadge::DeclareFields(FieldList& fields)
{
    fields.Need("tallyBadgeImage", &VYKLeaguesPointsTallyBadge::tallyBadgeImage);
    fields.Need("tallyBadgePoints", &VYKLeaguesPointsTallyBadge::tallyBadgePoints);
}

Rect VYKLeaguesPointsTallyBadge::place() const
{
    // The anchored position is taken as the centre, so a badge of 40 by 20 at (100, 50) has its
    // corner at (80, 40). SetPlace goes the other way.
    const Vector2 size = rect().size(), corner = rect().anchoredPosition() - size / 2.0f;
    return {corner.x, corner.y, size.x, size.y};
}

void VYKLeaguesPointsTallyBadge::SetPlace(const Rect& place)
{
    rect().SetSizeDelta({place.width, place.height});
    rect().SetAnchoredPosition(place.center());
}

void VYKLeaguesPointsTallyBadge::InitiateBadgeTransitionWithOriginImage(const Image* originImage)
{
    if (!originImage)
        return;
    // Ends a flight still under way, so that its tweens stop moving the badge. Further down, the
    // place must be set before StartMoveTo, which reads it as the starting point.
    CancelTransitionAnimation();
    tallyBadgeImage->SetSprite(originImage->sprite());
    const Rect origin = GetCanvasSpaceRect(originImage->rect(), /*useBottomLeftOrigin*/ true);
    SetPlace(origin);
    SetPointsTallyBadgeActive(true);
    _isTransitioning = true;

    const Vector2 large = Vector2(origin.width, origin.height) * BADGE_INITIAL_SCALE_MODIFIER;
    const Vector2 corner = origin.center() - large / 2.0f;
    // With no arrival callback the badge stays visible here until it is sent off or cancelled.
    badgeInitialAnimation = StartMoveTo({corner.x, corner.y, large.x, large.y}, BADGE_INIT_ANIM_TIME, {});
}

std::shared_ptr<KVNTweenerBase> VYKLeaguesPointsTallyBadge::StartMoveTo(
    const Rect& target, float duration, std::function<void()> onArrived)
{
    auto move = std::make_shared<KVNGenericTweener>(
        [self = Ref(this), from = place(), target](float factor, bool)
        {
            if (!self)
                return;
            // Size and centre are blended separately, and the corner follows from both: half way
            // from 100 wide at x 0 to 50 wide at x 200 is 75 wide around x 100, with the corner at
            // 62.5.
            const Vector2 size =
                glm::mix(Vector2(from.width, from.height), Vector2(target.width, target.height), factor);
            const Vector2 corner = glm::mix(from.center(), target.center(), factor) - size / 2.0f;
            self->SetPlace({corner.x, corner.y, size.x, size.y});
        },
        TweenSettings{.duration = duration, .easing = TweenEasing::CubeOut, .onComplete = std::move(onArrived)});
    move->Start();
    return move;
}

void VYKLeaguesPointsTallyBadge::SetPointsTallyBadgePoints(int pointsDelta)
{
    tallyBadgePoints->SetText(SignedPoints(pointsDelta));
}

void VYKLeaguesPointsTallyBadge::SetBadgeToTravelToDestination(const Image* destinationImage)
{
    if (!destinationImage || !_isTransitioning)
        return;
    // Stopped where it stands, so the travel begins from the size reached so far and two tweens do
    // not compete for the badge's place.
    if (badgeInitialAnimation)
        badgeInitialAnimation->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    badgeTravelAnimation = StartMoveTo(GetCanvasSpaceRect(destinationImage->rect(), /*useBottomLeftOrigin*/ true),
        BADGE_TRANSITION_ANIM_TIME, WhileAlive(this, &VYKLeaguesPointsTallyBadge::CancelTransitionAnimation));
}

void VYKLeaguesPointsTallyBadge::CancelTransitionAnimation()
{
    // Clearing the flag at once makes a repeated call return here. The animations are removed
    // without their callbacks because this method is itself the one called on arrival.
    if (!std::exchange(_isTransitioning, false))
        return;
    for (const auto& animation : {badgeInitialAnimation, badgeTravelAnimation})
        if (animation)
            animation->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    SetPointsTallyBadgeActive(false);
}

void VYKLeaguesPointsTallyBadge::SetPointsTallyBadgeActive(bool active)
{
    object().SetActive(active);
    // Siblings added since the last flight would otherwise come after the badge.
    if (active)
        ForcePointsTallyBadgeToTop();
}

void VYKLeaguesPointsTallyBadge::ForcePointsTallyBadgeToTop()
{
    object().SetAsLastSibling();
}
