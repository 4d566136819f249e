#pragma once

#include "core/app/KVNAppScreenManager.h"
#include "core/flow/KVNEvent.h"
#include "core/phone/KVNHandedness.h"
#include "core/save/KVNISaveable.h"

/// What the player has chosen for good. Saved with everything else.
class NimbrelUserSettings : public KVNISaveable
{
public:
    static NimbrelUserSettings& instance();

    /// New boards come from the hard collections.
    bool isHardMode = false;
    /// A cat that is put where the solution has it locks in place.
    bool isConfirmPlacementEnabled = false;
    bool confirmPlacementSettingChanged = false;
    bool hardModeSettingChanged = false;
    KVNHandedness handednessPreference = KVNHandedness::Right;
    /// Whatever lies differently for the other hand follows at once.
    void SetHandedness(KVNHandedness handedness);
    KVNEvent<KVNHandedness> onHandednessChanged;
    bool areSoundsEnabled = true;
    bool isMusicEnabled = true;
    KVNAppScreenManager::ScreenOrientationLock screenOrientation = KVNAppScreenManager::ScreenOrientationLock::Auto;

    bool isPreferencesHeaderCollapsed = false;
    bool isVisualStylesHeaderCollapsed = false;
    bool isInformationHeaderCollapsed = false;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
};
