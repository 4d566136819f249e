/*
 * Brings one cat from where it is to its resting place, then holds it there while it settles. The
 * constructor notes the start, and each update ends in `Show`, which works out the whole pose from
 * that start and the time passed, not from the pose before.
 */
#include "board/animations/NimbrelGameViewAnimCatFlight.h"

#include "board/NimbrelGameView.h"

namespace
{
float FlightDuration(const NimbrelGameViewAnimParameters& parameters, bool isToBar)
{
    return isToBar ? parameters.catReturnDur : parameters.catPlaceDur;
}

float Along(const AnimationCurve& curve, float progress)
{
    // Without a curve the cat moves evenly. At the end the answer is 1, whatever the curve says,
    // so the cat arrives exactly.
    return curve.IsEmpty() || progress >= 1 ? progress : curve.Evaluate(progress);
}
}  // namespace

NimbrelGameViewAnimCatFlight::NimbrelGameViewAnimCatFlight(const NimbrelGameView& view, int catIndex, bool isToBar)
    : NimbrelGameViewAnimBase(
          FlightDuration(view.animationParameters(), isToBar) + view.animationParameters().catSettleDur),
      view(view), catIndex(catIndex), isToBar(isToBar),
      flightDuration(FlightDuration(view.animationParameters(), isToBar)),
      positionCurve(isToBar ? view.animationParameters().catReturnTween : view.animationParameters().catPlaceTween),
      scaleCurve(
          isToBar ? view.animationParameters().catReturnScaleTween : view.animationParameters().catPlaceScaleTween),
      fromPosition(view.CatAt(catIndex).object().position()), fromScale(view.CatAt(catIndex).object().localScale()),
      fromRotation(view.CatAt(catIndex).object().localRotation())
{
}

bool NimbrelGameViewAnimCatFlight::WillAnimateCat(const NimbrelSkinController& cat) const
{
    return &cat == &view.CatAt(catIndex);
}

void NimbrelGameViewAnimCatFlight::StopAnimatingCat(const NimbrelSkinController& cat)
{
    if (WillAnimateCat(cat))
        ForceToEnd();
}

void NimbrelGameViewAnimCatFlight::Show()
{
    // Asked for every time: the next move may stack the cats anew while this one is still on its way.
    const NimbrelGameView::CatPlace place = view.GetRestingPlace(catIndex);
    // Stays 1 while the cat settles: with 0.3 of flight and 0.2 of settling, from 0.3 until 0.5.
    const float progress = Progress(0, flightDuration);
    const float way = Along(positionCurve, progress);
    // On its way to the bar the cat keeps the depth of a dragged one until it arrives; on its way
    // to the board it takes its resting depth at once.
    const float depth = isToBar && progress < 1 ? NimbrelDepths::CAT_DRAGGING_Z : place.position.z;

    SceneObject& cat = view.CatAt(catIndex).object();
    cat.SetPosition(Vector3(glm::mix(Vector2(fromPosition), Vector2(place.position), way), depth));
    cat.SetLocalScale(glm::mix(fromScale, place.scale, Along(scaleCurve, progress)));
    cat.SetLocalRotation(progress < 1 ? glm::slerp(fromRotation, Quaternion(1, 0, 0, 0), way) : Quaternion(1, 0, 0, 0));
}
