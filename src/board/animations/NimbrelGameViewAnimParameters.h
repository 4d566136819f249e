#pragma once

#include "engine/motion/AnimationCurve.h"
#include "presentation/tweens/TweenEasing.h"

class FieldList;

/// How the board moves, as the designer has set it. Times are seconds; a curve without keys is an even pace.
struct NimbrelGameViewAnimParameters
{
    static void DeclareFields(FieldList& fields);

    // A cat is lifted and held
    float catLiftDur = 0.12f;
    TweenEasing catLiftEasing = TweenEasing::CubeOut;
    /// Its size in the hand; 1 is its size on the board.
    float heldCatScale = 1.06f;
    /// Degrees for each pixel that the finger moves sideways in a 60th of a second.
    float dragSwayFactor = 0.3f;
    float dragSwaySmoothingTime = 0.05f;
    float dragSwayMaxAngle = 15;

    // It flies to its cells, or back to the bar
    float catPlaceDur = 0.16f;
    AnimationCurve catPlaceTween, catPlaceScaleTween;
    float catReturnDur = 0.18f;
    AnimationCurve catReturnTween, catReturnScaleTween;
    /// After the landing it gives way and recovers, before it shows how it feels.
    float catSettleDur = 0.3f;

    // The old board leaves
    float dealOutroCatAnimDuration = 0.45f;
    TweenEasing dealOutroCatAnimEasing = TweenEasing::CubeIn, dealOutroCatFadeEasing = TweenEasing::Linear;
    float dealOutroBoardAnimDelay = 0.2f, dealOutroBoardAnimDuration = 0.3f;
    TweenEasing dealOutroBoardAnimEasing = TweenEasing::CubeIn;

    // The new one comes
    float dealIntroBoardAnimDuration = 0.4f;
    TweenEasing dealIntroBoardAnimEasing = TweenEasing::CubeOut;
    float dealIntroCatFadeDuration = 0.2f, dealIntroPerCatFadeDelay = 0.04f;
    TweenEasing dealIntroCatFadeEasing = TweenEasing::Linear;

    // The white flash of a cat that is locked in place
    float flashDuration = 0.5f;
    TweenEasing flashEasing = TweenEasing::QuadOut;

    // A win
    /// What is left in the bar fades, to make room for the cheering.
    float winBarFadeDur = 0.25f;
    /// Each cat joins in at a moment of its own within this time.
    float winCheerSpread = 1;
};
