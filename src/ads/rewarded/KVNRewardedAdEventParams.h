/*
 * Carries the named values that go with one request for a rewarded video to the handlers of its
 * events. A request starts empty or with its place and reward, and more can be added by key while
 * it runs. Handlers see only the interface and read the values as one set of columns.
 */
#pragma once

#include "device/services/Parameters.h"

/// What the events of rewarded videos and their parameters are called.
namespace KVNRewardedAdEventKeys
{
constexpr const char* REQUESTED = "RVRequested";
constexpr const char* CLICKED = "RVClicked";
constexpr const char* STARTED = "RVStarted";
constexpr const char* COMPLETED = "RVCompleted";
constexpr const char* REWARDED = "RVRewarded";
constexpr const char* SKIPPED = "RVSkipped";
constexpr const char* FAILED = "RVFailed";

constexpr const char* WATCHED = "RV_Watched";
constexpr const char* ENTRY_POINT = "Entry_Point";
constexpr const char* PROMPT_REASON = "Prompt_Reason";
constexpr const char* GAINED_REWARD = "Gained_Reward";
constexpr const char* REWARD_DETAIL = "Reward_Detail";
constexpr const char* FAILED_REASON = "Failed_Reason";
constexpr const char* TIER = "rv_event_tier";
// Filled in by KVNRewardedAdEventHandler from the ad manager's count, not by the request.
constexpr const char* WATCHED_CURRENT_SESSION = "rv_watched_current_session";
}  // namespace KVNRewardedAdEventKeys

/// What analytics is told with every step of one request for a rewarded video.
class KVNIAdEventParams
{
public:
    virtual ~KVNIAdEventParams() = default;

    /// Replaces what the key held.
    virtual void Add(std::string_view key, ColumnValue value) = 0;
    virtual Columns ToDictionary() const = 0;
};

class KVNRewardedAdEventParams : public KVNIAdEventParams
{
public:
    KVNRewardedAdEventParams() = default;
    KVNRewardedAdEventParams(const std::string& gameLocation, const std::string& rewardType, int rewardAmount)
    {
        adParams.Set(KVNRewardedAdEventKeys::ENTRY_POINT, gameLocation);
        // Type and amount become one text, so "coins" and 50 give "coins_50". The amount also goes
        // out alone, as a number, under GAINED_REWARD.
        adParams.Set(KVNRewardedAdEventKeys::REWARD_DETAIL, rewardType + "_" + std::to_string(rewardAmount));
        adParams.Set(KVNRewardedAdEventKeys::GAINED_REWARD, rewardAmount);
    }

    void Add(std::string_view key, ColumnValue value) override { adParams.Set(key, std::move(value)); }
    // Returns a copy, so a handler can add columns for one event without changing what later
    // events of the request say.
    Columns ToDictionary() const override { return adParams; }

private:
    Columns adParams;
};
