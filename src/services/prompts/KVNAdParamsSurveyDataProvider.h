/*
 * Answers the questions that KVNSurveyPrompter asks before an invitation. Platform and clock are
 * answered in place, while the private getters look up a key as text, number or list.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "services/prompts/KVNISurveyDataProvider.h"

class KVNAdManager;

/// Takes the survey's conditions from the remote configuration, and the facts from the device.
class KVNAdParamsSurveyDataProvider : public KVNISurveyDataProvider
{
public:
    /// Without a manager there is no survey.
    explicit KVNAdParamsSurveyDataProvider(Ref<KVNAdManager> adManager) : adManager(adManager) {}

    std::string GetSurveyUrl() const override;
    int GetSurveyVersion() const override;
    int GetMinDaysBetweenPrompts() const override;
    int GetMaxSurveyPrompts() const override;
    std::string GetCurrentAppVersion() const override;
    std::vector<std::string> GetValidAppVersions() const override;
    bool IsExistingUser() const override;
    bool IsSurveyForExistingUsersOnly() const override;
    std::vector<std::shared_ptr<KVNABTest>> GetActiveABTests() const override;
    std::string GetRequiredABTestName() const override;
    int GetRequiredABTestBucketId() const override;
    // Fixed when the program is built, so the valid platforms are compared with the build and not
    // with a setting.
    RuntimePlatform GetCurrentPlatform() const override { return GetCompiledPlatform(); }
    std::vector<RuntimePlatform> GetValidPlatforms() const override;
    // KVNSurveyPrompter stores this value as the time of its last prompt and later subtracts it
    // from a new one. GetCurrentVersionInstallTime enters the same subtraction, so it has to be on
    // the same clock.
    KVNDateTime GetCurrentTime() const override { return KVNDateTime::Now(); }
    KVNDateTime GetCurrentVersionInstallTime() const override;
    std::string GetCurrentLanguage() const override;
    bool IsInternetAccessible() const override;

private:
    std::string GetText(const char* key) const;
    int GetInt(const char* key, int defaultValue) const;
    std::vector<std::string> GetList(const char* key) const;

    Ref<KVNAdManager> adManager;
};
