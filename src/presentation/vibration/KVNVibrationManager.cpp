/*
 * Gives one vibration pulse through Android's vibrator, with length and strength asked from the
 * settings callbacks anew at each call. Vibrate first makes sure that it may and can, then
 * translates the chosen enum values into numbers.
 */
#include "presentation/vibration/KVNVibrationManager.h"

#include "core/flow/KVNLogger.h"
#include "device/AndroidBuild.h"
#include "device/Vibrator.h"
#include "engine/scene/ComponentClass.h"

REGISTER_COMPONENT(KVNVibrationManager);

namespace
{
constexpr int FIRST_PLATFORM_WITH_EFFECTS = 26;

std::int64_t MillisecondsOf(AndroidVibrationDuration duration)
{
    switch (duration)
    {
    case AndroidVibrationDuration::_5:
        return 5;
    case AndroidVibrationDuration::_10:
        return 10;
    case AndroidVibrationDuration::_15:
        return 15;
    case AndroidVibrationDuration::_25:
        return 25;
    // Stands for _50 and for values outside the enum.
    default:
        return 50;
    }
}

int ValueOf(AndroidVibrationAmplitude amplitude)
{
    switch (amplitude)
    {
    case AndroidVibrationAmplitude::_16:
        return 16;
    case AndroidVibrationAmplitude::_32:
        return 32;
    case AndroidVibrationAmplitude::_64:
        return 64;
    case AndroidVibrationAmplitude::_128:
        return 128;
    case AndroidVibrationAmplitude::_255:
        return 255;
    }
    // Only for a value outside the enum; the device then chooses the strength.
    return VibrationEffect::DEFAULT_AMPLITUDE;
}
}  // namespace

bool KVNVibrationManager::HasVibrationFeature() const
{
    return Vibrator::instance().hasVibrator();
}

void KVNVibrationManager::Vibrate()
{
    // The order matters: calling an empty std::function throws, so each is tested before its call.
    // The settings come last, so a missing one is logged only when vibration is there and switched
    // on.
    if (!HasVibrationFeature() || !getVibrationEnabled || !getVibrationEnabled() || !HasAllSettings())
        return;
    const std::int64_t milliseconds = MillisecondsOf(getAndroidVibrationDuration());
    // Android has VibrationEffect only from this level on. Older ones get the duration alone, and
    // the amplitude is not used.
    if (AndroidBuild::SDK_INT() < FIRST_PLATFORM_WITH_EFFECTS)
        return Vibrator::instance().vibrate(milliseconds);
    Vibrator::instance().vibrate(VibrationEffect::createOneShot(milliseconds, ValueOf(getAndroidVibrationAmplitude())));
}

bool KVNVibrationManager::HasAllSettings() const
{
    // Names only the first one missing. The iOS ones are required too, though Vibrate does not
    // read them.
    const char* missing = !getiOSVibrationStyle           ? "getiOSVibrationStyle"
                          : !getiOSVibrationIntensity     ? "getiOSVibrationIntensity"
                          : !getAndroidVibrationDuration  ? "getAndroidVibrationDuration()"
                          : !getAndroidVibrationAmplitude ? "getAndroidVibrationAmplitude()"
                                                          : nullptr;
    if (missing)
        KVNLogger::LogError(std::string(missing) + " must be set");
    return !missing;
}
