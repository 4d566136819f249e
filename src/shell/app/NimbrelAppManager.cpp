#include "shell/app/NimbrelAppManager.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNAudioManager.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNPerformanceMonitor.h"
#include "core/app/KVNThreadManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNVersion.h"
#include "device/KVNLaunchActivity.h"
#include "engine/data/Json.h"
#include "engine/files/Settings.h"
#include "game/NimbrelGameLogic.h"
#include "progression/levels/VYKProgressionManager.h"
#include "shell/loading/VYKLoadingScreenController.h"
#include "shell/loading/VYKTextHintsLoader.h"
#include "shell/ui/NimbrelUIManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelAppManager);

namespace
{
constexpr const char* SHOWED_NEW_FEATURE_PROMPT_KEY = "ShowedNewFeature_RotatedCats";
constexpr const char* NEW_FEATURE_PROMPT_APP_VERSION_STRING = "1.2.0";
constexpr const char* AD_PARAMS_HINT_KEY = "Hints";

/// What the notification carries that the player has tapped.
struct NotificationData
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("isDailyChallengeReminder", &NotificationData::isDailyChallengeReminder);
    }

    std::optional<bool> isDailyChallengeReminder;
};

void Begin(KVNIUpdatable* manager)
{
    if (manager)
        manager->DoFirstUpdate();
}
}  // namespace

NimbrelAppManager::NimbrelAppManager() = default;
NimbrelAppManager::~NimbrelAppManager() = default;

Ref<NimbrelAppManager> NimbrelAppManager::gameInstance()
{
    return dynamic_cast<NimbrelAppManager*>(instance().get());
}

std::string NimbrelAppManager::GetAppTitle() const
{
    return Get(LocKey::CAT_APP_NAME);
}

std::string NimbrelAppManager::GetAppStoreID() const
{
    return Settings::Text("packageName");
}

// The managers

void NimbrelAppManager::DoFirstUpdate()
{
    VYKStandardAppManager::DoFirstUpdate();
    Begin(KVNThreadManager::instance().get());
    Begin(VYKProgressionManager::instance().get());
    Begin(NimbrelCatManager::instance().get());
    Begin(NimbrelGameLogic::instance().get());
    Begin(KVNAudioManager::instance().get());
    KeepScreenAsThePlayerWishes();
    performanceMonitor = std::make_unique<KVNPerformanceMonitor>(
        frameRateLimiter(), [] { return KVNUIManager::instance()->IsViewDisplayed(); });
}

void NimbrelAppManager::DoUpdate(KVNTimeVals timeVals)
{
    VYKStandardAppManager::DoUpdate(timeVals);
    UpdateObject(KVNThreadManager::instance().get(), timeVals);
    UpdateObject(NimbrelCatManager::instance().get(), timeVals);
    UpdateObject(NimbrelGameLogic::instance().get(), timeVals);
    UpdateObject(KVNAudioManager::instance().get(), timeVals);
}

void NimbrelAppManager::OnResume()
{
    HandleLaunchFromNotification();
    if (!FirstUpdatePerformed())
        return;

    KeepScreenAsThePlayerWishes();
    performanceMonitor->OnAppResume();
    if (const auto logic = NimbrelGameLogic::instance())
    {
        logic->OnAppResume();
        if (!VYKLoadingScreenController::instance() && !KVNUIManager::instance()->IsViewDisplayed() &&
            !logic->IsEndGameSequencePlaying())
            AttemptToShowCalendar();
    }
}

void NimbrelAppManager::LaunchUrl(const std::string& url)
{
    VYKStandardAppManager::LaunchUrl(url);
    VYKProgressionManager::AttemptRestoreFromUrl(url);
}

void NimbrelAppManager::KeepScreenAsThePlayerWishes()
{
    KVNAppScreenManager::instance()->LockScreenOrientation(NimbrelUserSettings::instance().screenOrientation);
}

void NimbrelAppManager::HandleAdParamsReady(std::shared_ptr<const KVNIRemoteParameters> parameters)
{
    VYKStandardAppManager::HandleAdParamsReady(std::move(parameters));
    VYKTextHintsLoader::KeepHints(adParams().GetAdParamString(AD_PARAMS_HINT_KEY, ""));
    if (performanceMonitor)
        performanceMonitor->OnAdParamsReady(adParams());
}

// Saving

std::vector<KVNISaveable*> NimbrelAppManager::Saveables()
{
    return {NimbrelCatManager::instance().get(), NimbrelGameLogic::instance().get(), &NimbrelUserSettings::instance(),
        &NimbrelStatistics::instance(), VYKProgressionManager::instance().get(), &updateAppPrompt};
}

void NimbrelAppManager::SaveMyData(KVNIStorageWriter& writer)
{
    VYKStandardAppManager::SaveMyData(writer);
    writer.SetBool(SHOWED_NEW_FEATURE_PROMPT_KEY, showedNewFeaturePrompt);
    for (KVNISaveable* object : Saveables())
        SaveObject(object);
}

void NimbrelAppManager::LoadMyData(KVNIStorageReader& reader)
{
    VYKStandardAppManager::LoadMyData(reader);
    showedNewFeaturePrompt = reader.GetBool(SHOWED_NEW_FEATURE_PROMPT_KEY, false);
    for (KVNISaveable* object : Saveables())
        LoadObject(object);
}

// How the player is greeted

void NimbrelAppManager::HandleLaunchFromNotification()
{
    NotificationData data;
    if (ReadJsonText(data, KVNLaunchActivity::TakeNotificationData()) && data.isDailyChallengeReminder == true)
        enteredFromDailyChallengeNotification = true;
}

bool NimbrelAppManager::ShowStartupPrompts()
{
    if (VYKStandardAppManager::ShowStartupPrompts())
        return true;
    if (IsPlayerStillBeingIntroduced())
    {
        enteredFromDailyChallengeNotification = false;
        return false;
    }
    return AttemptToShowCalendar() || updateAppPrompt.AttemptToShow();
}

bool NimbrelAppManager::IsPlayerStillBeingIntroduced() const
{
    const NimbrelGameLogic& logic = *NimbrelGameLogic::instance();
    return sessionInfo().isFreshInstall || logic.ShouldShowFTUEEasyScreen() ||
           logic.ShouldShowFTUECatSelectionScreen() || hasToldNewFeaturesInThisRun;
}

bool NimbrelAppManager::AttemptToShowCalendar()
{
    if (!std::exchange(enteredFromDailyChallengeNotification, false))
        return false;
    NimbrelUIManager::gameInstance()->ShowDailyChallengeCalendar();
    return true;
}

bool NimbrelAppManager::ShouldShowNewFeaturesPrompt() const
{
    if (!sessionInfo().isExistingUser || showedNewFeaturePrompt)
        return false;
    const std::string& oldest = sessionInfo().oldestAppVersionRan;
    if (const std::optional<bool> isOld = IsVersionBelow(oldest, NEW_FEATURE_PROMPT_APP_VERSION_STRING))
        return *isOld;
    KVNLogger::LogErrorFormat("Failed to construct version object from oldestAppVersionRan:'{0}'", oldest);
    return IsVersionBelow(GetAppVersion(), NEW_FEATURE_PROMPT_APP_VERSION_STRING).value_or(false);
}

bool NimbrelAppManager::AttemptToShowNewFeaturesPrompt(std::function<void()> onCloseCallback)
{
    if (!ShouldShowNewFeaturesPrompt())
        return false;
    showedNewFeaturePrompt = hasToldNewFeaturesInThisRun = true;
    NimbrelUIManager::gameInstance()->ShowNewFeaturePopup(std::move(onCloseCallback));
    return true;
}
