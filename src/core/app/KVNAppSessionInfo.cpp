/*
 * Carries dates, versions and a day count from run to run. LoadMyData notes the boot time and then
 * takes one of three ways: no save begins a fresh install, a different version begins a new count,
 * and the same version may count today. SaveMyData stores this run's boot time and version, which
 * the next load reads as those of the last run. Loading has to come before saving, or defaults
 * would overwrite what was saved.
 */
#include "core/app/KVNAppSessionInfo.h"

#include "core/phone/KVNDevice.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

namespace
{
constexpr const char* FRESH_INSTALL_TIME_KEY = "FreshInstallTime";
constexpr const char* CURR_VERSION_INSTALL_TIME_KEY = "CurrVersionInstallTime";
constexpr const char* GAME_LAST_RAN_TIME_KEY = "GameLastRanTime";
constexpr const char* LAST_APP_VERSION_RAN_KEY = "LastAppVersionRan";
constexpr const char* OLDEST_APP_VERSION_RAN_KEY = "OldestAppVersionRan";
constexpr const char* REAL_DAYS_PLAYED_KEY = "RealDaysPlayedSinceLastUpdate";
constexpr const char* LAST_REAL_DAY_PLAYED_KEY = "LastRealDayPlayed";
constexpr const char* IS_EXISTING_USER_KEY = "IsExistingUser";
}  // namespace

void KVNAppSessionInfo::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(FRESH_INSTALL_TIME_KEY, freshInstallDateTime);
    writer.SetDateTime(CURR_VERSION_INSTALL_TIME_KEY, currVersionInstallDateTime);
    writer.SetDateTime(GAME_LAST_RAN_TIME_KEY, gameBootDateTime);
    // Not lastAppVersionRan, which goes on naming the version before an update for the rest of
    // this run.
    writer.SetString(LAST_APP_VERSION_RAN_KEY, GetAppVersion());
    writer.SetString(OLDEST_APP_VERSION_RAN_KEY, oldestAppVersionRan);
    writer.SetInt(REAL_DAYS_PLAYED_KEY, realDaysPlayedSinceLastUpdate);
    writer.SetDateTime(LAST_REAL_DAY_PLAYED_KEY, lastRealDayPlayed);
    writer.SetBool(IS_EXISTING_USER_KEY, isExistingUser);
}

void KVNAppSessionInfo::LoadMyData(KVNIStorageReader& reader)
{
    gameBootDateTime = KVNDateTime::Now();
    // This one key decides whether there is a save at all; the others may be missing and have
    // defaults.
    if (!reader.HasKey(FRESH_INSTALL_TIME_KEY))
    {
        BeginFreshInstall();
        return;
    }

    freshInstallDateTime = reader.GetDateTime(FRESH_INSTALL_TIME_KEY, {});
    currVersionInstallDateTime = reader.GetDateTime(CURR_VERSION_INSTALL_TIME_KEY, {});
    gameLastRanDateTime = reader.GetDateTime(GAME_LAST_RAN_TIME_KEY, gameBootDateTime);
    lastAppVersionRan = reader.GetString(LAST_APP_VERSION_RAN_KEY, "");
    oldestAppVersionRan =
        reader.GetString(OLDEST_APP_VERSION_RAN_KEY, lastAppVersionRan.empty() ? GetAppVersion() : lastAppVersionRan);
    realDaysPlayedSinceLastUpdate = reader.GetInt(REAL_DAYS_PLAYED_KEY, 0);
    lastRealDayPlayed = reader.GetDateTime(LAST_REAL_DAY_PLAYED_KEY, {});
    isExistingUser = reader.GetBool(IS_EXISTING_USER_KEY, false);

    // Any difference counts, so going back to an older version also begins a new one.
    if (lastAppVersionRan != GetAppVersion())
        BeginNewVersion();
    else
        CountToday();
}

void KVNAppSessionInfo::BeginFreshInstall()
{
    isFreshInstall = true;
    freshInstallDateTime = currVersionInstallDateTime = gameLastRanDateTime = gameBootDateTime;
    oldestAppVersionRan = GetAppVersion();
    // Called last, so that the callback finds the dates and the version filled in.
    if (onFreshInstall)
        onFreshInstall();
}

void KVNAppSessionInfo::BeginNewVersion()
{
    isExistingUser = true;
    currVersionInstallDateTime = gameBootDateTime;
    // The day of the update is day 1; a start on the next day makes it 2.
    realDaysPlayedSinceLastUpdate = 1;
    lastRealDayPlayed = gameBootDateTime.Date();
    if (onNewVersion)
        onNewVersion();
}

void KVNAppSessionInfo::CountToday()
{
    const KVNDateTime today = gameBootDateTime.Date();
    // A second start on the same day adds nothing, nor does a clock that was set back.
    if (today <= lastRealDayPlayed)
        return;
    if (realDaysPlayedSinceLastUpdate < INT32_MAX)
        ++realDaysPlayedSinceLastUpdate;
    lastRealDayPlayed = today;
}
