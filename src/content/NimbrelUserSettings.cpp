#include "content/NimbrelUserSettings.h"

#include <utility>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"

namespace
{
constexpr const char* KEY_HARD_MODE = "SettingsHardMode";
constexpr const char* KEY_CONFIRM_PLACEMENT = "SettingsConfirmPlacement";
constexpr const char* KEY_CONFIRM_PLACEMENT_CHANGED = "SettingsConfirmPlacementChanged";
constexpr const char* KEY_HARDMODE_CHANGED = "SettingsHardModeChanged";
constexpr const char* KEY_HANDEDNESS_PREFERENCE = "HandednessPreference";
constexpr const char* SOUNDS_ENABLED = "SoundsEnabled";
constexpr const char* MUSIC_ENABLED = "MusicEnabled";
constexpr const char* SCREEN_ORIENTATIONS_KEY = "ScreenOrientation";
constexpr const char* KEY_HEADER_PREFERENCES_COLLAPSED = "SettingsPreferencesHeaderCollapsed";
constexpr const char* KEY_HEADER_VISUAL_STYLE_COLLAPSED = "SettingsVisualStyleHeaderCollapsed";
constexpr const char* KEY_HEADER_INFORMATION_COLLAPSED = "SettingsInformationHeaderCollapsed";

/// An enumeration stored as its number; one that no value has reads as the default.
template <NamedEnum Enum>
Enum ReadEnum(KVNIStorageReader& reader, const char* key, Enum defaultValue)
{
    const auto stored = static_cast<Enum>(reader.GetInt(key, static_cast<int>(defaultValue)));
    return NameOf(stored).empty() ? defaultValue : stored;
}
}  // namespace

NimbrelUserSettings& NimbrelUserSettings::instance()
{
    return Engine::instance().Service<NimbrelUserSettings>();
}

void NimbrelUserSettings::SetHandedness(KVNHandedness handedness)
{
    if (std::exchange(handednessPreference, handedness) != handedness)
        onHandednessChanged.Trigger(handedness);
}

void NimbrelUserSettings::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(KEY_HARD_MODE, isHardMode);
    writer.SetBool(KEY_CONFIRM_PLACEMENT, isConfirmPlacementEnabled);
    writer.SetBool(KEY_CONFIRM_PLACEMENT_CHANGED, confirmPlacementSettingChanged);
    writer.SetBool(KEY_HARDMODE_CHANGED, hardModeSettingChanged);
    writer.SetInt(KEY_HANDEDNESS_PREFERENCE, static_cast<int>(handednessPreference));
    writer.SetBool(SOUNDS_ENABLED, areSoundsEnabled);
    writer.SetBool(MUSIC_ENABLED, isMusicEnabled);
    writer.SetInt(SCREEN_ORIENTATIONS_KEY, static_cast<int>(screenOrientation));
    writer.SetBool(KEY_HEADER_PREFERENCES_COLLAPSED, isPreferencesHeaderCollapsed);
    writer.SetBool(KEY_HEADER_VISUAL_STYLE_COLLAPSED, isVisualStylesHeaderCollapsed);
    writer.SetBool(KEY_HEADER_INFORMATION_COLLAPSED, isInformationHeaderCollapsed);
}

void NimbrelUserSettings::LoadMyData(KVNIStorageReader& reader)
{
    isHardMode = reader.GetBool(KEY_HARD_MODE, false);
    isConfirmPlacementEnabled = reader.GetBool(KEY_CONFIRM_PLACEMENT, false);
    confirmPlacementSettingChanged = reader.GetBool(KEY_CONFIRM_PLACEMENT_CHANGED, false);
    hardModeSettingChanged = reader.GetBool(KEY_HARDMODE_CHANGED, false);
    handednessPreference = ReadEnum(reader, KEY_HANDEDNESS_PREFERENCE, KVNHandedness::Right);
    areSoundsEnabled = reader.GetBool(SOUNDS_ENABLED, true);
    isMusicEnabled = reader.GetBool(MUSIC_ENABLED, true);
    screenOrientation = ReadEnum(reader, SCREEN_ORIENTATIONS_KEY, KVNAppScreenManager::ScreenOrientationLock::Auto);
    isPreferencesHeaderCollapsed = reader.GetBool(KEY_HEADER_PREFERENCES_COLLAPSED, false);
    isVisualStylesHeaderCollapsed = reader.GetBool(KEY_HEADER_VISUAL_STYLE_COLLAPSED, false);
    isInformationHeaderCollapsed = reader.GetBool(KEY_HEADER_INFORMATION_COLLAPSED, false);
}
