/*
 * Lays out two toasts above the toolbar, one for progress on a goal and one for new goals, and
 * animates the second into the goals button. That animation is a chain: after a delay the bar
 * folds, the check bounces, the toast flies to the button, the button bounces and gets its badge.
 * Play starts the tweens of a step and names the step that follows them. Each step first asks
 * ContinuesAnimation, so an interruption takes effect at the next step. Finished or broken off,
 * the chain ends in CleanUpAnimation, which hides the toast and puts its parts back.
 */
#include "events/goals/screens/VYKGoalToastElements.h"

#include <algorithm>

#include "events/goals/VYKGoalToastConfigs.h"
#include "events/goals/VYKGoalsManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKGoalProgressToastElement);
REGISTER_COMPONENT(VYKNewGoalToastElement);

namespace
{
constexpr float ANIMATION_DELAY = 2.35f, SLIDE_ANIMATION_DURATION = 1.0f / 3;
constexpr float CHECK_BOUNCE_ANIMATION_DURATION = 7.0f / 30, CHECK_RESET_ANIMATION_DURATION = 1.0f / 30;
constexpr float POST_BOUNCE_DELAY = 0.05f, GO_TO_GOALBUTTON_ANIMATION_DURATION = 0.5f;
// The fade ends at 0.5 s and the flight, with its delay of 0.05 s, at 0.55 s, so the toast is gone
// from sight just before it arrives.
constexpr float FADE_DELAY = 0.4f, FADE_DURATION = 0.1f;

constexpr int NUM_COLORS = 4;

Vector3 CenterOf(const UIRect& rect)
{
    return rect.object().position() + Vector3(rect.rect().center(), 0);
}
}  // namespace

void VYKGoalColors::DeclareFields(FieldList& fields)
{
    fields.Add("goal1Color", &VYKGoalColors::goal1Color);
    fields.Add("goal2Color", &VYKGoalColors::goal2Color);
    fields.Add("goal3Color", &VYKGoalColors::goal3Color);
    fields.Add("goal4Color", &VYKGoalColors::goal4Color);
}

Color VYKGoalColors::Get(int goalNumber) const
{
    const Color colors[NUM_COLORS] = {goal1Color, goal2Color, goal3Color, goal4Color};
    // Numbers outside the range take the nearest colour: 0 gives the first and 7 the fourth.
    return colors[std::clamp(goalNumber, 1, NUM_COLORS) - 1];
}

// ---- Above the toolbar

void ToolbarToastElements::DeclareFields(FieldList& fields)
{
    VYKToastElements::DeclareFields(fields);
    fields.Add("yOffsetFromToolbar", &ToolbarToastElements::yOffsetFromToolbar);
    fields.Add("xOffsetFromToolbar", &ToolbarToastElements::xOffsetFromToolbar);
}

void ToolbarToastElements::PlaceAboveToolbar()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    const Ref<VYKToolbarController> toolbar = ui ? ui->GetToolbar() : nullptr;
    // A toolbar wider than its top edge is high is taken to lie along the bottom. With width 1000
    // and top 120 the toast sits on it and takes its width; with width 100 and top 900 the toast
    // stays at 0 and keeps its own width.
    const bool liesBelow = toolbar && toolbar->GetWidth() > toolbar->GetTopPosition();
    SetYPos(liesBelow ? ui->GetToolbarTop() : 0);
    SetDesiredWidth(liesBelow ? toolbar->GetWidth() : GetClickableArea().size().x);
}

void ToolbarToastElements::SetDesiredWidth(float width)
{
    // Height grows along with width, so the proportions stay: a wish of 900 for an area of 600
    // scales both by 1.5.
    const float scale = width / GetClickableArea().size().x;
    GetClickableArea().object().SetLocalScale({scale, scale, 1});
}

// ---- A goal is reached

void VYKGoalProgressToastElement::DeclareFields(FieldList& fields)
{
    ToolbarToastElements::DeclareFields(fields);
    fields.Need("goalNumberLabel", &VYKGoalProgressToastElement::goalNumberLabel);
    fields.Add("colorImages", &VYKGoalProgressToastElement::colorImages);
    fields.Add("goalColors", &VYKGoalProgressToastElement::goalColors);
}

void VYKGoalProgressToastElement::ConfigToast(const VYKToastBaseConfig& config)
{
    // A config of another kind leaves the number and colours as they were.
    if (const auto* progress = dynamic_cast<const VYKGoalsProgressToastConfig*>(&config))
        SetGoalNumber(progress->goalNumber);
    ConfigToast(config, /*sizeToSafeArea*/ false);
}

void VYKGoalProgressToastElement::SetGoalNumber(int goalNumber)
{
    // Limited here as well as in the colours, so that label and colour agree: 9 shows a 4 in the
    // fourth colour.
    goalNumber = std::clamp(goalNumber, 1, NUM_COLORS);
    goalNumberLabel->SetText(std::to_string(goalNumber));
    for (const Ref<Image>& image : colorImages)
        image->SetColor(goalColors.Get(goalNumber));
}

// ---- There are new goals

void VYKNewGoalToastElement::DeclareFields(FieldList& fields)
{
    ToolbarToastElements::DeclareFields(fields);
    fields.Need("maskContainer", &VYKNewGoalToastElement::maskContainer);
    fields.Need("textBar", &VYKNewGoalToastElement::textBar);
    fields.Need("checkCircle", &VYKNewGoalToastElement::checkCircle);
    fields.Need("checkImageTransform", &VYKNewGoalToastElement::checkImageTransform);
}

void VYKNewGoalToastElement::ConfigToast(const VYKToastBaseConfig& config)
{
    // The icon may be null; the toast then skips the flight and goes straight to the badge.
    if (const auto* newGoals = dynamic_cast<const VYKNewGoalsToastConfig*>(&config))
        goalCheckmark = newGoals->targetGoalsIcon;
    ConfigToast(config, /*sizeToSafeArea*/ false);
}

void VYKNewGoalToastElement::StartBadgeAnimation()
{
    // The timer is not kept, so this flag is what calls it off: once CleanUpAnimation has cleared
    // it, a late Fold does nothing more than clean up again.
    animating = true;
    KVNTimerManager::instance()->StartCountdownTimer(ANIMATION_DELAY, WhileAlive(this, &VYKNewGoalToastElement::Fold));
}

/// False, and all is as before, when something else wants the player's eyes.
bool VYKNewGoalToastElement::ContinuesAnimation()
{
    if (animating && !KVNUIManager::instance()->WillAnyViewBeShowing())
        return true;
    CleanUpAnimation();
    return false;
}

void VYKNewGoalToastElement::Play(const std::vector<TweenerPtr>& tweeners, void (VYKNewGoalToastElement::*next)())
{
    // Kept in a member so that CleanUpAnimation can stop the step halfway. The next step waits for
    // the slowest tween.
    currentTweens = std::make_shared<KVNTweenTracker>(tweeners);
    currentTweens->onAllTweensComplete.AddListener(WhileAlive(this, next));
    currentTweens->StartAllTweens();
}

/// The mask closes over the bar, whose left end with the circle comes to its middle.
void VYKNewGoalToastElement::Fold()
{
    if (!ContinuesAnimation())
        return;
    // Noted before the first tween moves anything. The three parts are local places but the area
    // is a world position, and CleanUpAnimation must put them back in the same terms.
    startingPlaces = {maskContainer->object().localPosition(), textBar->object().localPosition(),
        checkCircle->object().localPosition(), GetClickableArea().object().position()};
    SetTakesFingers(false);
    const float end = maskContainer->size().x / 2;
    // For a mask 600 wide at x 100, the end is 300 and the way 200: the mask goes 200 to the
    // right, the circle 400 to the right and the bar 400 to the left, each in its own local space.
    const float way = end - startingPlaces->maskContainer.x;
    const auto move = [](const Ref<UIRect>& part, Vector3 by) -> TweenerPtr
    {
        const Vector3 start = part->object().localPosition();
        return KVNPositionTweener::GetPooledTween(
            start, start + by, part->object(), {.duration = SLIDE_ANIMATION_DURATION});
    };
    Play({move(maskContainer, {way, 0, 0}), move(checkCircle, {2 * way, 0, 0}), move(textBar, {-2 * way, 0, 0})},
        &VYKNewGoalToastElement::BounceCheck);
}

void VYKNewGoalToastElement::BounceCheck()
{
    if (ContinuesAnimation())
        Bounce(checkImageTransform->object(), &VYKNewGoalToastElement::FlyToGoalsButton);
}

void VYKNewGoalToastElement::FlyToGoalsButton()
{
    if (!ContinuesAnimation())
        return;
    // A game without such a button has nothing to fly to.
    if (!goalCheckmark)
        return BadgeGoalsButton();

    Goals().audioHooks.newGoalsFlyUp.Play();
    SceneObject& area = GetClickableArea().object();
    const Vector3 start = area.position();
    // Measured from the circle but applied to the whole area, so that it is the circle that lands
    // on the button. It has to be worked out after the fold, which moves the circle.
    const Vector3 way = CenterOf(*goalCheckmark) - CenterOf(*checkCircle);
    // The middle point has a quarter of the sideways way but three quarters of the height, so the
    // toast rises first and then swings over. For a way of 400 across and 800 up it lies at 100
    // and 600.
    const KVNBezierCurve curve(start, start + way * Vector3(0.25f, 0.75f, 1), start + way);
    const auto flight = KVNBezierCurvePositionTweener::GetPooledTween(curve, area,
        {.duration = GO_TO_GOALBUTTON_ANIMATION_DURATION, .delay = POST_BOUNCE_DELAY, .easing = TweenEasing::QuadOut});
    // The curve is made of world positions, so this must be set before Play starts the flight.
    flight->tweenInWorldSpace = true;
    Play({flight, KVNCanvasGroupAlphaTweener::GetPooledTween(
                      1, 0, area.Need<CanvasGroup>(), {.duration = FADE_DURATION, .delay = FADE_DELAY})},
        &VYKNewGoalToastElement::BounceGoalsButton);
}

void VYKNewGoalToastElement::BounceGoalsButton()
{
    if (!ContinuesAnimation())
        return;
    // Asked again, because the button may have gone during the flight.
    if (goalCheckmark)
        Bounce(goalCheckmark->object(), &VYKNewGoalToastElement::BadgeGoalsButton);
    else
        BadgeGoalsButton();
}

void VYKNewGoalToastElement::BadgeGoalsButton()
{
    if (!ContinuesAnimation())
        return;
    // Sets the badge directly, without the conditions in UpdateGoalsButtonBadgeIfNeeded.
    if (const auto goals = VYKGoalsManager::instance())
        goals->SetGoalsButtonBadged(true);
    CleanUpAnimation();
}

// Goes from a scale of 1 to 1.35, down to 0.8 and back to 1, always relative to the scale the
// target has now. The three tweens start together and their delays line them up: they end at about
// 0.117, 0.233 and 0.267 s.
void VYKNewGoalToastElement::Bounce(SceneObject& target, void (VYKNewGoalToastElement::*next)())
{
    const Vector3 scale = target.localScale(), large = scale * 1.35f, small = scale * 0.8f;
    constexpr float HALF = CHECK_BOUNCE_ANIMATION_DURATION / 2;
    // Sets the exact scale at the end, so that repeated bounces do not drift. The target may be
    // gone by then, hence the check.
    const auto reset = [target = Ref(&target), scale]
    {
        if (target)
            target->SetLocalScale(scale);
    };
    Play({KVNScaleTweener::GetPooledTween(scale, large, target, {.duration = HALF, .easing = TweenEasing::QuadIn}),
             KVNScaleTweener::GetPooledTween(
                 large, small, target, {.duration = HALF, .delay = HALF, .easing = TweenEasing::QuadOut}),
             KVNScaleTweener::GetPooledTween(small, scale, target,
                 {.duration = CHECK_RESET_ANIMATION_DURATION,
                     .delay = CHECK_BOUNCE_ANIMATION_DURATION,
                     .onComplete = reset})},
        next);
}

// May be called again at no cost: the flag, the tweens and the places are each taken out as they
// are used, so a second call finds nothing left of them.
void VYKNewGoalToastElement::CleanUpAnimation()
{
    if (std::exchange(animating, false))
        UpdateCheckMarkStatus();
    // The tweens stop before the places are restored, or they could move the parts away again.
    if (const auto running = std::exchange(currentTweens, nullptr))
        running->StopAllTweens();
    // Hidden first, so that the parts are not seen jumping back.
    GetClickableArea().Need<CanvasGroup>().SetAlpha(0);
    SetTakesFingers(false);
    // Empty when the animation was broken off before Fold, as nothing had moved yet.
    if (const auto places = std::exchange(startingPlaces, std::nullopt))
    {
        maskContainer->object().SetLocalPosition(places->maskContainer);
        textBar->object().SetLocalPosition(places->textBar);
        checkCircle->object().SetLocalPosition(places->checkCircle);
        GetClickableArea().object().SetPosition(places->area);
    }
}
