/*
 * Makes a graphic flash by looping a tween on the added colour of a material copy, and optionally
 * lets it swell in the same rhythm. SetFlashing starts both tweens or hands over to StopFlashing,
 * which also runs on destruction. A set flashTweener means that it is flashing.
 */
#include "presentation/widgets/KVNImageFlasher.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(KVNImageFlasher);

void KVNImageFlasher::DeclareFields(FieldList& fields)
{
    fields.Add("graphic", &KVNImageFlasher::graphic);
    fields.Add("materialWithColorAdd", &KVNImageFlasher::materialWithColorAdd);
    fields.Add("flashStartingColor", &KVNImageFlasher::flashStartingColor);
    fields.Add("flashFullIntensityColor", &KVNImageFlasher::flashFullIntensityColor);
    fields.Add("swelling", &KVNImageFlasher::swelling);
}

void KVNImageFlasher::SetFlashing(
    bool isFlashing, float fullIntensityValue, float cycleLength, float fullIntensityTime, bool blockFrameRateLimiter)
{
    if (!isFlashing)
        return StopFlashing();
    // A second start would replace the material and lose hold of the running tween.
    if (flashTweener)
        return;
    // This also finds the graphic, so it has to come before the graphic is used.
    const std::shared_ptr<Material> bright = MakeFlashingMaterial();
    if (!bright)
        return;
    graphic->SetMaterial(bright);
    // Multiplied channel by channel: the defaults, white with alpha 0 and an intensity of 0.9,
    // give 0.9, 0.9, 0.9, 0.
    const Color fullColor =
        flashFullIntensityColor * Color{fullIntensityValue, fullIntensityValue, fullIntensityValue, fullIntensityValue};
    const auto flash = KVNMaterialColorNamedTweener::GetPooledTween(
        flashStartingColor, fullColor, *bright, {.duration = cycleLength, .style = PlayStyle::Loop});
    flash->colorName = COLOR_ADD_PROPERTY_NAME;
    flash->blockFrameRateLimiter = blockFrameRateLimiter;
    // Up, down, and dark for the rest of the cycle.
    flash->customEaseMethod = [fullIntensityTime](float factor) {
        // A triangle over the cycle. With 0.2 it is 0.5 at 0.1, 1 at 0.2, 0.5 at 0.3 and 0 from
        // 0.4 on; in a cycle of 1.5 seconds the peak comes at 0.3 seconds. A peak at 0 would
        // divide by zero, so there is no flash then.
        return fullIntensityTime > 0 ? std::max(0.0f, 1 - std::abs(factor - fullIntensityTime) / fullIntensityTime) : 0;
    };
    flash->Start();
    flashTweener = flash;
    if (swelling > 0)
        StartBreathing(cycleLength, blockFrameRateLimiter);
}

std::shared_ptr<Material> KVNImageFlasher::MakeFlashingMaterial()
{
    if (!graphic)
        graphic = GetComponent<Graphic>();
    // The tween writes into the material, so it gets a copy; the original may serve other
    // graphics.
    const auto flashing = materialWithColorAdd ? materialWithColorAdd->Copy() : nullptr;
    Color* added = flashing ? flashing->FindColor(COLOR_ADD_PROPERTY_NAME) : nullptr;
    if (graphic && added)
    {
        *added = Color::clear;
        return flashing;
    }
    KVNLogger::LogErrorFormat("KVNImageFlasher, {0}: {1}", object().name,
        !graphic    ? "Missing graphic"
        : !flashing ? "Missing material"
                    : "The material needs to have the property _ColorAdd");
    return nullptr;
}

void KVNImageFlasher::StartBreathing(float cycleLength, bool blockFrameRateLimiter)
{
    // The scale at the start is what the breath returns to, so other code shouldn't rescale the
    // object meanwhile.
    const Vector3 rest = graphic->object().localScale();
    // Growing and shrinking take half a cycle each, so a breath lasts as long as a flash. A
    // swelling of 0.1 peaks at 1.1 times the resting scale.
    breath = KVNScaleTweener::GetPooledTween(rest, rest * (1 + swelling), graphic->object(),
        {.duration = cycleLength / 2, .easing = TweenEasing::IOSEaseInOut, .style = PlayStyle::PingPong});
    breath->blockFrameRateLimiter = blockFrameRateLimiter;
    breath->Start();
}

void KVNImageFlasher::StopFlashing()
{
    if (!flashTweener)
        return;
    // Clearing the member is what lets a later SetFlashing start again.
    std::exchange(flashTweener, nullptr)->Remove(/*tweenValueToEnd*/ false);
    if (graphic)
        graphic->SetMaterial(nullptr);
    if (breath)
    {
        // Removing the tween leaves the object at the size it happened to have. The sample at 0
        // then puts it back to its resting scale.
        breath->Remove(/*tweenValueToEnd*/ false);
        std::exchange(breath, nullptr)->SampleTween(0, /*isFinished*/ true);
    }
}
