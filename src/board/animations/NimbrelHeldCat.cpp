/*
 * Works out where a dragged cat is drawn and, apart from that, where it would land. The
 * constructor notes how the cat hangs and where the finger holds it; MoveFinger() then supplies
 * points, and Update() blends from the first hold to the lifted one and adds the sway. corner()
 * leaves out lift, growth and tilt, so that the landing cells don't depend on the animation.
 */
#include "board/animations/NimbrelHeldCat.h"

#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"

NimbrelHeldCat::NimbrelHeldCat(const NimbrelGameView& view, int catIndex, Vector2 touchStart, Vector2 finger)
    : view(view), _catIndex(catIndex), finger(finger), previousFinger(finger)
{
    const NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const CatDefinition& definition = cats.catDataDefinitions()->GetDefinitionForType(view.CatAt(catIndex).catType());
    const Vector2 size(definition.shape().width(), definition.shape().height());
    const SceneObject& cat = view.CatAt(catIndex).object();

    // This is the true hold, without limits, so that the first picture leaves the cat where it is.
    firstGrip = cat.InverseTransformPoint(Vector3(finger, 0));
    // Local y runs downwards from 0 to -size.y. An offset of 1.5 on a cat 2 cells high gives -3,
    // one cell below its lower edge, so the cat hangs above the finger.
    grip = {std::clamp(cat.InverseTransformPoint(Vector3(touchStart, 0)).x, 0.0f, size.x),
        -definition.dragVerticalOffset() * size.y};
    middle = Vector2(size.x, -size.y) / 2.0f;
    firstScale = cat.localScale().x;
    sways = cats.currentSkinType() == NimbrelCatManager::SkinType::Cat;
    // An angle of 350 becomes -10, so that the sway takes the short way back.
    swayAngle = std::remainder(cat.localEulerAngles().z, 360.0f);
}

Vector2 NimbrelHeldCat::corner() const
{
    // With the finger at (100, 200), a grip of (1, -3) and 40 pixels a cell, the corner is (60,
    // 320).
    return finger - grip * view.GetCatBoardScale().x;
}

void NimbrelHeldCat::Update(float seconds)
{
    const NimbrelGameViewAnimParameters& parameters = view.animationParameters();
    secondsHeld += seconds;
    Sway(seconds);

    const float lift = secondsHeld < parameters.catLiftDur
                           ? EaseValue(parameters.catLiftEasing, secondsHeld / parameters.catLiftDur)
                           : 1;
    const float scale = glm::mix(firstScale, view.GetCatBoardScale().x * parameters.heldCatScale, lift);
    // It is larger about its middle, so that it hangs squarely over the cells on which it would land.
    const Vector2 liftedGrip = middle + (grip - middle) / parameters.heldCatScale;
    const Quaternion tilt = RotationFromEuler({0, 0, swayAngle});

    SceneObject& cat = view.CatAt(_catIndex).object();
    cat.SetLocalScale({scale, scale, 1});
    cat.SetLocalRotation(tilt);
    // The grip is turned and scaled along with the cat, so the held point stays under the finger
    // while the cat sways about it.
    cat.SetPosition(Vector3(finger, NimbrelDepths::CAT_DRAGGING_Z) -
                    tilt * Vector3(glm::mix(firstGrip, liftedGrip, lift) * scale, 0));
}

/// A critically damped spring pulls it towards the angle that the finger's speed asks for.
void NimbrelHeldCat::Sway(float seconds)
{
    // Without elapsed time there is no speed to divide out; previousFinger stays, so the movement
    // counts in the next step.
    if (!sways || seconds <= 0)
        return;
    const NimbrelGameViewAnimParameters& parameters = view.animationParameters();
    const float pace = (finger.x - std::exchange(previousFinger, finger).x) / (seconds * 60);
    const float target =
        glm::clamp(pace * parameters.dragSwayFactor, -parameters.dragSwayMaxAngle, parameters.dragSwayMaxAngle);

    // This is the exact solution for a target that stands still, so long frames don't make it
    // overshoot wildly. From rest at 0 towards 3 degrees, with a stiffness of 40 and a 60th of a
    // second, push is -2 and the angle becomes 3 - 5 * 0.513, about 0.43.
    const float stiffness = 2 / std::max(parameters.dragSwaySmoothingTime, 0.001f);
    const float decay = std::exp(-stiffness * seconds);
    const float away = swayAngle - target;
    const float push = (swayVelocity + stiffness * away) * seconds;
    swayVelocity = (swayVelocity - stiffness * push) * decay;
    swayAngle = target + (away + push) * decay;
}
