#pragma once

#include <functional>

#include "core/app/KVNSingletonBehaviour.h"

// Each value is a place in a table; its name says what stands there.
enum class iOSVibrationStyle
{
    Heavy,
    Medium,
    Light,
    Rigid,
    Soft
};

enum class iOSVibrationIntensity
{
    _20,
    _40,
    _60,
    _80,
    _100
};

/// How long a phone vibrates, in milliseconds.
enum class AndroidVibrationDuration
{
    _5,
    _10,
    _15,
    _25,
    _50
};

enum class AndroidVibrationAmplitude
{
    _16,
    _32,
    _64,
    _128,
    _255
};

/// Lets the phone vibrate, once and briefly, as the game's settings want it.
class KVNVibrationManager : public KVNSingletonManagerBehaviour<KVNVibrationManager>
{
public:
    // The game sets all of them, whatever the platform.
    std::function<bool()> getVibrationEnabled;
    std::function<iOSVibrationStyle()> getiOSVibrationStyle;
    std::function<iOSVibrationIntensity()> getiOSVibrationIntensity;
    std::function<AndroidVibrationDuration()> getAndroidVibrationDuration;
    std::function<AndroidVibrationAmplitude()> getAndroidVibrationAmplitude;

    bool HasVibrationFeature() const;
    void Vibrate();

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    /// False, and logged, when one is missing.
    bool HasAllSettings() const;
};
