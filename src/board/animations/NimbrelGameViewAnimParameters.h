#pragma once

#include "presentation/tweens/TweenEasing.h"

class FieldList;

/// How the board moves, as the designer has set it. Times are seconds.
struct NimbrelGameViewAnimParameters
{
    static void DeclareFields(FieldList& fields);

    // The white flash of a cat that is locked in place
    float flashDuration = 0.5f;
    TweenEasing flashEasing = TweenEasing::QuadOut;
};
