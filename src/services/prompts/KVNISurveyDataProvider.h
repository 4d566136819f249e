#pragma once

#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "core/phone/KVNPlatform.h"
#include "core/time/KVNDateTime.h"

class KVNABTest;

/// What decides whether a player is invited to a survey: the survey's conditions, each beside the player's facts. An
/// empty list or name is no condition.
class KVNISurveyDataProvider
{
public:
    static constexpr int ANY_BUCKET = std::numeric_limits<int>::min();

    virtual ~KVNISurveyDataProvider() = default;

    /// Empty when there is no survey.
    virtual std::string GetSurveyUrl() const = 0;
    virtual int GetSurveyVersion() const = 0;
    virtual int GetMinDaysBetweenPrompts() const = 0;
    virtual int GetMaxSurveyPrompts() const = 0;

    virtual std::string GetCurrentAppVersion() const = 0;
    virtual std::vector<std::string> GetValidAppVersions() const = 0;

    virtual bool IsExistingUser() const = 0;
    virtual bool IsSurveyForExistingUsersOnly() const = 0;

    virtual std::vector<std::shared_ptr<KVNABTest>> GetActiveABTests() const = 0;
    virtual std::string GetRequiredABTestName() const = 0;
    virtual int GetRequiredABTestBucketId() const = 0;

    virtual RuntimePlatform GetCurrentPlatform() const = 0;
    virtual std::vector<RuntimePlatform> GetValidPlatforms() const = 0;

    virtual KVNDateTime GetCurrentTime() const = 0;
    virtual KVNDateTime GetCurrentVersionInstallTime() const = 0;
    /// The device's, by its English name.
    virtual std::string GetCurrentLanguage() const = 0;
    virtual bool IsInternetAccessible() const = 0;
};
