/*
 * Compares the installed version code with the one in the remote parameters and offers the store
 * page while the installed one is lower. AttemptToShow asks ShouldShow and then opens the box,
 * whose buttons lead to PutOff or Accept. Both write the count and the date that the next
 * ShouldShow reads, and these are saved together with the version they belong to.
 */
#include "services/prompts/VYKUpdateAppPrompt.h"

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNNumberText.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr int MAX_PROMPT_COUNT = 3;
constexpr const char* AD_PARAMS_UPDATE_PROMPT_VERSION_KEY = "UpdatePromptVersionNumber";
constexpr const char* UPDATE_PROMPT_VERSION_KEY = "UpdatePromptVersionNumber";
constexpr const char* UPDATE_PROMPT_COUNT_KEY = "UpdatePromptCount";
constexpr const char* UPDATE_PROMPT_FUTURE_DATE_KEY = "UpdatePromptFutureDate";

/// 12 from "12.0"; 0 from what is no version.
int VersionCodeIn(std::string_view version)
{
    // Without a dot, `find` gives npos and the whole text is parsed, so "12" gives 12 as well. A
    // negative number becomes 0.
    return std::max(0, ParseInteger<int>(version.substr(0, version.find('.'))).value_or(0));
}
}  // namespace

bool VYKUpdateAppPrompt::AttemptToShow()
{
    const bool isDue = ShouldShow();
    if (isDue)
        Show();
    return isDue;
}

bool VYKUpdateAppPrompt::ShouldShow()
{
    const int update = GetUpdateVersion();
    if (GetCurrentVersion() >= update)
        return false;
    // Asking also changes state: a higher version than the one offered last starts a new round.
    // With 12 stored after three prompts, a remote 13 sets the count back to 0 and clears the
    // date. A remote number below the stored one leaves both as they are.
    if (currentUpdatePromptVersion < update)
    {
        currentUpdatePromptVersion = update;
        timesPrompted = 0;
        scheduledTime = {};
    }
    return timesPrompted < MAX_PROMPT_COUNT && scheduledTime <= KVNDateTime::Now();
}

int VYKUpdateAppPrompt::GetCurrentVersion()
{
    // Not below 0, so that the 0 which GetUpdateVersion falls back to is never taken for a newer
    // version.
    return std::max(0, AndroidGetVersionCode());
}

int VYKUpdateAppPrompt::GetUpdateVersion()
{
    return KVNAdManager::RemoteParameters().GetAdParamInt(AD_PARAMS_UPDATE_PROMPT_VERSION_KEY, 0);
}

void VYKUpdateAppPrompt::Show()
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    ui.ShowMessageBox({.headerText = LocKey::VYK_UPDATE_APP_PROMPT_TITLE,
        .bodyText = Localized(LocKey::VYK_UPDATE_APP_PROMPT_MESSAGE, VYKStandardUIManager::AppTitle()),
        .iconResourceName = ui.GetMessageBoxAppIcon(),
        .button1Text = LocKey::VYK_UPDATE_APP_PROMPT_NO_BUTTON,
        .button1Color = {0, 0, 1},
        .button1Action = WhileAlive(this, &VYKUpdateAppPrompt::PutOff),
        .button2Text = LocKey::VYK_UPDATE_APP_PROMPT_YES_BUTTON,
        .button2Color = {0, 1, 0},
        .button2Action = WhileAlive(this, &VYKUpdateAppPrompt::Accept)});
    // Nothing is counted here. Only the buttons change the count and the date.
    onPromptShown.Trigger();
}

void VYKUpdateAppPrompt::PutOff()
{
    ++timesPrompted;
    // Counts from the start of today, not from this moment: put off at 23:50, the prompt is due
    // again ten minutes later.
    scheduledTime = KVNDateTime::Now().Date() + std::chrono::days(1);
}

void VYKUpdateAppPrompt::Accept()
{
    onPromptAccepted.Trigger();
    LaunchAppStorePage(KVNAppManager::instance()->GetAppStoreID());
    // A full count ends the prompts for this version, whatever the player does in the store. A
    // higher one resets it in ShouldShow.
    timesPrompted = MAX_PROMPT_COUNT;
    scheduledTime = {};
}

void VYKUpdateAppPrompt::SaveMyData(KVNIStorageWriter& writer)
{
    // Written as text such as "12.0", which VersionCodeIn cuts back to 12 on loading.
    writer.SetString(UPDATE_PROMPT_VERSION_KEY, std::to_string(currentUpdatePromptVersion) + ".0");
    writer.SetInt(UPDATE_PROMPT_COUNT_KEY, timesPrompted);
    writer.SetDateTime(UPDATE_PROMPT_FUTURE_DATE_KEY, scheduledTime);
}

void VYKUpdateAppPrompt::LoadMyData(KVNIStorageReader& reader)
{
    currentUpdatePromptVersion = VersionCodeIn(reader.GetString(UPDATE_PROMPT_VERSION_KEY, "0.0"));
    timesPrompted = reader.GetInt(UPDATE_PROMPT_COUNT_KEY, 0);
    scheduledTime = reader.GetDateTime(UPDATE_PROMPT_FUTURE_DATE_KEY, {});
}
