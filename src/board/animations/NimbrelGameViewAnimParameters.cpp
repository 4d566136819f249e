/*
 * Ties the board's animation settings to the names under which the field system knows them; the
 * values in the header are what they start with.
 */
#include "board/animations/NimbrelGameViewAnimParameters.h"

#include "engine/data/Fields.h"

void NimbrelGameViewAnimParameters::DeclareFields(FieldList& fields)
{
    using Self = NimbrelGameViewAnimParameters;
    // A duration of 0 is allowed: NimbrelHeldCat then takes the cat as fully lifted and doesn't
    // divide by it.
    fields.Add("catLiftDur", &Self::catLiftDur);
    fields.Add("catLiftEasing", &Self::catLiftEasing);
    // NimbrelHeldCat divides by this, so it must not be 0.
    fields.Add("heldCatScale", &Self::heldCatScale);
    // With the defaults, 50 pixels in a 60th of a second give 50 * 0.3 = 15 degrees, which is
    // where dragSwayMaxAngle stops it.
    fields.Add("dragSwayFactor", &Self::dragSwayFactor);
    fields.Add("dragSwaySmoothingTime", &Self::dragSwaySmoothingTime);
    fields.Add("dragSwayMaxAngle", &Self::dragSwayMaxAngle);
    fields.Add("catPlaceDur", &Self::catPlaceDur);
    fields.Add("catPlaceTween", &Self::catPlaceTween);
    fields.Add("catPlaceScaleTween", &Self::catPlaceScaleTween);
    fields.Add("catReturnDur", &Self::catReturnDur);
    fields.Add("catReturnTween", &Self::catReturnTween);
    fields.Add("catReturnScaleTween", &Self::catReturnScaleTween);
    fields.Add("catSettleDur", &Self::catSettleDur);
    fields.Add("dealOutroCatAnimDuration", &Self::dealOutroCatAnimDuration);
    fields.Add("dealOutroCatAnimEasing", &Self::dealOutroCatAnimEasing);
    fields.Add("dealOutroCatFadeEasing", &Self::dealOutroCatFadeEasing);
    // It counts from the start of the outro, not from the end of the leaps: by default the board
    // leaves at 0.2 s while the cats leap until 0.45 s.
    fields.Add("dealOutroBoardAnimDelay", &Self::dealOutroBoardAnimDelay);
    fields.Add("dealOutroBoardAnimDuration", &Self::dealOutroBoardAnimDuration);
    fields.Add("dealOutroBoardAnimEasing", &Self::dealOutroBoardAnimEasing);
    fields.Add("dealIntroBoardAnimDuration", &Self::dealIntroBoardAnimDuration);
    fields.Add("dealIntroBoardAnimEasing", &Self::dealIntroBoardAnimEasing);
    fields.Add("dealIntroCatFadeDuration", &Self::dealIntroCatFadeDuration);
    fields.Add("dealIntroPerCatFadeDelay", &Self::dealIntroPerCatFadeDelay);
    fields.Add("dealIntroCatFadeEasing", &Self::dealIntroCatFadeEasing);
    fields.Add("flashDuration", &Self::flashDuration);
    fields.Add("flashEasing", &Self::flashEasing);
    fields.Add("winBarFadeDur", &Self::winBarFadeDur);
    fields.Add("winCheerSpread", &Self::winCheerSpread);
}
