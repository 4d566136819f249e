/*
 * Ties the game's own objects into the life of the framework's app manager. The overrides for
 * saving, loading, updating and resuming run the base class first and then add the game's part.
 * Settings, cats and statistics are saved and loaded along with the app, and the chosen screen
 * orientation is applied at the first update and again on each resume.
 */
#include "shell/NimbrelAppManager.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNAudioManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNInputManager.h"
#include "core/app/KVNThreadManager.h"
#include "engine/files/Settings.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelAppManager);

std::string NimbrelAppManager::GetAppTitle() const
{
    return Settings::Text("title");
}

std::string NimbrelAppManager::GetAppStoreID() const
{
    return Settings::Text("packageName");
}

std::array<KVNIManager*, 5> NimbrelAppManager::FrameworkManagers() const
{
    // Plain pointers that own nothing, so the five managers must already exist and must outlive
    // their use. The size is part of the overridden signature: a sixth manager means changing the
    // base class too.
    return {&*KVNTimerManager::instance(), &*KVNAppScreenManager::instance(), &*KVNInputManager::instance(),
        &*KVNTweenManager::instance(), &*KVNUIManager::instance()};
}

bool NimbrelAppManager::NeedsFullFrameRate() const
{
    return KVNTweenManager::instance()->AreBlockFrameRateTweenersActive();
}

bool NimbrelAppManager::OnAndroidBackButtonPressed()
{
    KVNUIManager& ui = *KVNUIManager::instance();
    // While a view is animating this answers true at once, and the UI manager does not get to see
    // the button press.
    return ui.IsViewAnimating() || ui.OnAndroidBackButtonPressed();
}

void NimbrelAppManager::SaveMyData(KVNIStorageWriter& writer)
{
    KVNAppManager::SaveMyData(writer);
    // Keep these objects in step with those in LoadMyData: one that is missing there would be
    // saved but not restored.
    SaveObject(&NimbrelUserSettings::instance());
    SaveObject(NimbrelCatManager::instance().get());
    SaveObject(&NimbrelStatistics::instance());
}

void NimbrelAppManager::LoadMyData(KVNIStorageReader& reader)
{
    KVNAppManager::LoadMyData(reader);
    LoadObject(&NimbrelUserSettings::instance());
    LoadObject(NimbrelCatManager::instance().get());
    LoadObject(&NimbrelStatistics::instance());
}

void NimbrelAppManager::DoFirstUpdate()
{
    KVNAppManager::DoFirstUpdate();
    // The thread and audio managers are not among FrameworkManagers, so they get their updates
    // from here, after the base class has done its own.
    KVNThreadManager::instance()->DoFirstUpdate();
    KVNAudioManager::instance()->DoFirstUpdate();
    KeepScreenAsThePlayerWishes();
}

void NimbrelAppManager::DoUpdate(KVNTimeVals timeVals)
{
    KVNAppManager::DoUpdate(timeVals);
    KVNThreadManager::instance()->DoUpdate(timeVals);
    KVNAudioManager::instance()->DoUpdate(timeVals);
}

void NimbrelAppManager::OnResume()
{
    KVNAppManager::OnResume();
    KeepScreenAsThePlayerWishes();
}

void NimbrelAppManager::KeepScreenAsThePlayerWishes()
{
    // Reads the setting afresh on each call, so a resume applies the player's latest choice.
    KVNAppScreenManager::instance()->LockScreenOrientation(NimbrelUserSettings::instance().screenOrientation);
}
