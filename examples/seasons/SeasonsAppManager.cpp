#include "seasons/SeasonsAppManager.h"

#include "ads/KVNAdManager.h"
#include "analytics/KVNAnalyticsManager.h"
#include "content/audio/KVNAudioManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNThreadManager.h"
#include "engine/files/Settings.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "progression/levels/VYKProgressionManager.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsGoalsManager.h"
#include "shell/app/VYKStandardAdManagerAppDelegate.h"

REGISTER_COMPONENT(SeasonsAppManager);

namespace
{
constexpr int FRAMES_BEFORE_MEMORY_CLEANUP = 60;

struct SeasonsAds : VYKStandardAdManagerAppDelegate
{
    bool IsRunningOnTablet() const override { return KVNAppScreenManager::instance()->isTablet(); }
    bool IsAudioEnabled() const override { return true; }
};
}  // namespace

std::string SeasonsAppManager::GetAppTitle() const
{
    return Settings::Text("title");
}

std::string SeasonsAppManager::GetAppStoreID() const
{
    return Settings::Text("packageName");
}

/// In the order in which they are begun; a manager may ask those before it.
std::vector<KVNIManager*> SeasonsAppManager::FurtherManagers() const
{
    return {KVNThreadManager::instance().get(), KVNAdManager::instance().get(), KVNAudioManager::instance().get(),
        KVNAnalyticsManager::instance().get(), VYKProgressionManager::instance().get(), SeasonsGame::instance().get(),
        SeasonsGoalsManager::instance().get(), VYKWeeklyEventsManager::instance().get(),
        VYKLeaguesManager::instance().get()};
}

void SeasonsAppManager::DoFirstUpdate()
{
    VYKStandardAppManager::DoFirstUpdate();
    KVNAdManager::instance()->InitializeAds(/*doLoadAds*/ true, std::make_unique<SeasonsAds>());
}

void SeasonsAppManager::OnFirstUpdateFinished()
{
    VYKStandardAppManager::OnFirstUpdateFinished();
    // A game's loading screen does that when it goes. The toy has none.
    ScheduleMemoryCleanup(FRAMES_BEFORE_MEMORY_CLEANUP);
    // What a screen has granted or let the player choose must not wait for the next game.
    KVNUIManager::instance()->OnViewDismissed.AddListener(WhileAlive(this, [this] { SaveApplicationState(); }));
    AttemptToShowStartupPrompts();
}

bool SeasonsAppManager::ShowStartupPrompts()
{
    return VYKStandardAppManager::ShowStartupPrompts() || AttemptToShowWeeklyEventStartupPrompts();
}
