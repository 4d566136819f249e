#pragma once

#include <optional>
#include <string>

// What the ad library's events carry.

struct AdRewardEventArgs
{
    /// 0 when the reward was earned.
    int errCode = 0;
};

struct AdCrashDataEventArgs
{
    std::optional<std::string> value;
    std::string key;
};

struct AdDataEventArgs
{
    std::string json;
};

struct EventEventArgs
{
    std::string eventName, json;
};

struct AdClickEventArgs
{
    std::string adSource, adNet, placement;
};

struct OfferwallCreditsEventArgs
{
    int credits = 0, totalCredits = 0;
};

struct ZQIDRecievedEventArgs
{
    std::string zqid;
};
