/*
 * Saves and loads the player's choices through one list of keys and members, which both directions
 * walk, so the two can't drift apart. The type of a member picks the overload: a bool is stored as
 * a bool, an enumeration as its number. Loading writes the members directly and triggers no event;
 * only SetHandedness does.
 */
#include "content/NimbrelUserSettings.h"

#include <utility>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"

namespace
{
/// What is saved, by its key. A choice that isn't named here is gone with the program.
template <class Visit>
void VisitSavedSettings(const Visit& visit)
{
    using Self = NimbrelUserSettings;
    // A renamed key no longer finds what was saved under the old one.
    visit("SettingsHardMode", &Self::isHardMode);
    visit("SettingsConfirmPlacement", &Self::isConfirmPlacementEnabled);
    visit("SettingsConfirmPlacementChanged", &Self::confirmPlacementSettingChanged);
    visit("SettingsHardModeChanged", &Self::hardModeSettingChanged);
    visit("HandednessPreference", &Self::handednessPreference);
    visit("SoundsEnabled", &Self::areSoundsEnabled);
    visit("MusicEnabled", &Self::isMusicEnabled);
    visit("ScreenOrientation", &Self::screenOrientation);
    visit("SettingsPreferencesHeaderCollapsed", &Self::isPreferencesHeaderCollapsed);
    visit("SettingsVisualStyleHeaderCollapsed", &Self::isVisualStylesHeaderCollapsed);
    visit("SettingsInformationHeaderCollapsed", &Self::isInformationHeaderCollapsed);
}

void SaveSetting(KVNIStorageWriter& writer, const char* key, bool value)
{
    writer.SetBool(key, value);
}

template <NamedEnum Enum>
void SaveSetting(KVNIStorageWriter& writer, const char* key, Enum value)
{
    // The numbers are part of the save, so renumbering an enumeration changes what a stored choice
    // means.
    writer.SetInt(key, static_cast<int>(value));
}

bool LoadSetting(KVNIStorageReader& reader, const char* key, bool defaultValue)
{
    return reader.GetBool(key, defaultValue);
}

/// An enumeration stored as its number; one that no value has reads as the default.
template <NamedEnum Enum>
Enum LoadSetting(KVNIStorageReader& reader, const char* key, Enum defaultValue)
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
    // The new hand is stored before the event goes out, so a listener that reads the setting sees
    // it too. Choosing the same hand again triggers nothing.
    if (std::exchange(handednessPreference, handedness) != handedness)
        onHandednessChanged.Trigger(handedness);
}

void NimbrelUserSettings::SaveMyData(KVNIStorageWriter& writer)
{
    VisitSavedSettings([&](const char* key, auto setting) { SaveSetting(writer, key, this->*setting); });
}

void NimbrelUserSettings::LoadMyData(KVNIStorageReader& reader)
{
    // Defaults come from a fresh object, not from the current values, so what was set before the
    // load doesn't serve as a fallback.
    const NimbrelUserSettings fresh;
    VisitSavedSettings(
        [&](const char* key, auto setting) { this->*setting = LoadSetting(reader, key, fresh.*setting); });
}
