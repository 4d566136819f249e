/*
 * Supplies what a survey prompt needs to decide whether it may appear: the conditions, read from
 * the ad parameters, and the facts about this app, player and device to hold against them. It
 * compares nothing itself. The conditions pass through GetText, GetInt and GetList, which also
 * cover a missing ad manager; the facts come from the app manager, the A/B test manager and the
 * system. No value is cached, so each call asks its source anew.
 */
#include "services/prompts/KVNAdParamsSurveyDataProvider.h"

#include "ads/KVNAdManager.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNSystemLanguage.h"
#include "services/experiments/KVNABTestManager.h"

namespace
{
constexpr const char* SURVEY_URL_AD_PARAM_KEY = "surveyUrl";
constexpr const char* SURVEY_VERSION_AD_PARAM_KEY = "surveyVersion";
constexpr const char* SURVEY_MIN_DAYS_AD_PARAM_KEY = "surveyMinDays";
constexpr const char* SURVEY_MAX_PROMPTS_AD_PARAM_KEY = "surveyMaxPrompts";
constexpr const char* SURVEY_APP_VERSIONS_KEY = "surveyAppVersions";
constexpr const char* SURVEY_EXISTING_USERS_ONLY_KEY = "surveyExistingUsersOnly";
constexpr const char* SURVEY_AB_TEST_NAME_KEY = "surveyABTestName";
constexpr const char* SURVEY_AB_TEST_BUCKET_ID_KEY = "surveyABTestBucketId";
constexpr const char* SURVEY_PLATFORMS_KEY = "surveyPlatforms";

// Used for a parameter that isn't set, and also when there is no ad manager.
constexpr int SURVEY_VERSION_DEFAULT = 1, SURVEY_MIN_DAYS_DEFAULT = 3, SURVEY_MAX_PROMPTS_DEFAULT = 2;
}  // namespace

// The conditions

std::string KVNAdParamsSurveyDataProvider::GetSurveyUrl() const
{
    return GetText(SURVEY_URL_AD_PARAM_KEY);
}

int KVNAdParamsSurveyDataProvider::GetSurveyVersion() const
{
    return GetInt(SURVEY_VERSION_AD_PARAM_KEY, SURVEY_VERSION_DEFAULT);
}

int KVNAdParamsSurveyDataProvider::GetMinDaysBetweenPrompts() const
{
    return GetInt(SURVEY_MIN_DAYS_AD_PARAM_KEY, SURVEY_MIN_DAYS_DEFAULT);
}

int KVNAdParamsSurveyDataProvider::GetMaxSurveyPrompts() const
{
    return GetInt(SURVEY_MAX_PROMPTS_AD_PARAM_KEY, SURVEY_MAX_PROMPTS_DEFAULT);
}

std::vector<std::string> KVNAdParamsSurveyDataProvider::GetValidAppVersions() const
{
    return GetList(SURVEY_APP_VERSIONS_KEY);
}

// Without an ad manager this is false, so new users are not shut out.
bool KVNAdParamsSurveyDataProvider::IsSurveyForExistingUsersOnly() const
{
    return adManager && adManager->GetAdParamBool(SURVEY_EXISTING_USERS_ONLY_KEY, false);
}

std::string KVNAdParamsSurveyDataProvider::GetRequiredABTestName() const
{
    return GetText(SURVEY_AB_TEST_NAME_KEY);
}

int KVNAdParamsSurveyDataProvider::GetRequiredABTestBucketId() const
{
    // ANY_BUCKET stands in when no bucket is configured.
    return GetInt(SURVEY_AB_TEST_BUCKET_ID_KEY, ANY_BUCKET);
}

// An unset list means both mobile platforms. Names are compared without regard to case, so "iOS"
// and "ios" are the same.
std::vector<RuntimePlatform> KVNAdParamsSurveyDataProvider::GetValidPlatforms() const
{
    const std::vector<std::string> names = GetList(SURVEY_PLATFORMS_KEY);
    if (names.empty())
        return {RuntimePlatform::Android, RuntimePlatform::IPhone};

    // Unknown names are dropped: "Android" and "web" give Android alone. A list of nothing but
    // unknown names gives an empty result, not the default pair.
    std::vector<RuntimePlatform> platforms;
    for (const std::string& name : names)
        if (ToLower(name) == "android")
            platforms.push_back(RuntimePlatform::Android);
        else if (ToLower(name) == "ios")
            platforms.push_back(RuntimePlatform::IPhone);
    return platforms;
}

// An empty text stands for both an unset parameter and a missing ad manager, so callers can't tell
// the two apart.
std::string KVNAdParamsSurveyDataProvider::GetText(const char* key) const
{
    return adManager ? adManager->GetAdParamString(key, "") : "";
}

int KVNAdParamsSurveyDataProvider::GetInt(const char* key, int defaultValue) const
{
    return adManager ? adManager->GetAdParamInt(key, defaultValue) : defaultValue;
}

// Empty without an ad manager, which GetValidPlatforms then treats like an unset list.
std::vector<std::string> KVNAdParamsSurveyDataProvider::GetList(const char* key) const
{
    return adManager ? adManager->GetAdParamArray(key) : std::vector<std::string>();
}

// The facts

std::string KVNAdParamsSurveyDataProvider::GetCurrentAppVersion() const
{
    return GetAppVersion();
}

bool KVNAdParamsSurveyDataProvider::IsExistingUser() const
{
    // Needs the app manager to exist, as does GetCurrentVersionInstallTime; unlike the conditions,
    // these two have no fallback value.
    return KVNAppManager::instance()->sessionInfo().isExistingUser;
}

std::vector<std::shared_ptr<KVNABTest>> KVNAdParamsSurveyDataProvider::GetActiveABTests() const
{
    // A scene without an A/B test manager counts as one with no active tests.
    const Ref<KVNABTestManager> manager = KVNABTestManager::instance();
    return manager ? manager->GetActiveABTests() : std::vector<std::shared_ptr<KVNABTest>>();
}

KVNDateTime KVNAdParamsSurveyDataProvider::GetCurrentVersionInstallTime() const
{
    // The install time of the running version, not of the game's first install, so an update moves
    // it on.
    return KVNAppManager::instance()->sessionInfo().currVersionInstallDateTime;
}

std::string KVNAdParamsSurveyDataProvider::GetCurrentLanguage() const
{
    return GetSystemLanguageName();
}

bool KVNAdParamsSurveyDataProvider::IsInternetAccessible() const
{
    return IsInternetAvailable();
}
