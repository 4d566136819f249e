#pragma once

#include "board/animations/NimbrelGameViewAnimBase.h"
#include "engine/basics/Values.h"

class AnimationCurve;
class NimbrelGameView;

/// A cat flies from wherever it is, however it hangs there, to where the game has it: its cells or its place in the
/// bar. The animation lasts a little longer than the flight, while the cat recovers from the landing.
class NimbrelGameViewAnimCatFlight : public NimbrelGameViewAnimBase
{
public:
    NimbrelGameViewAnimCatFlight(const NimbrelGameView& view, int catIndex, bool isToBar);

    bool WillAnimateCat(const NimbrelSkinController& cat) const override;
    void StopAnimatingCat(const NimbrelSkinController& cat) override;
    bool hasLanded() const { return Progress(0, flightDuration) >= 1; }

private:
    void Show() override;

    const NimbrelGameView& view;
    int catIndex;
    bool isToBar;
    float flightDuration;
    const AnimationCurve &positionCurve, &scaleCurve;
    Vector3 fromPosition, fromScale;
    Quaternion fromRotation;
};
