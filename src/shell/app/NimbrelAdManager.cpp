/*
 * Registers the ad manager component and answers the ad code's questions about tablet and sound
 * from the running game's state.
 */
#include "shell/app/NimbrelAdManager.h"

#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppScreenManager.h"

REGISTER_COMPONENT(NimbrelAdManager);

bool NimbrelAdManagerAppDelegate::IsRunningOnTablet() const
{
    return KVNAppScreenManager::instance()->isTablet();
}

bool NimbrelAdManagerAppDelegate::IsAudioEnabled() const
{
    return NimbrelUserSettings::instance().areSoundsEnabled;
}
