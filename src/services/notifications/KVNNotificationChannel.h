#pragma once

#include <memory>
#include <string>
#include <vector>

/// A kind of notification, which the player can switch off by itself in the system's settings.
class KVNINotificationChannel
{
public:
    virtual ~KVNINotificationChannel() = default;

    virtual std::string channelName() const = 0;
    virtual std::string channelID() const = 0;
    virtual std::string channelDescription() const = 0;
    /// On the system's scale; 2 makes no sound.
    virtual int channelImportance() const = 0;
    /// Every code that may be scheduled on it.
    virtual std::vector<int> channelRequestCodes() const = 0;
};

using KVNNotificationChannelPtr = std::shared_ptr<const KVNINotificationChannel>;

/// A channel that is given its values.
class KVNNotificationChannel : public KVNINotificationChannel
{
public:
    KVNNotificationChannel(
        std::string id, std::string name, std::string description, int importance, std::vector<int> requestCodes)
        : id(std::move(id)), name(std::move(name)), description(std::move(description)), importance(importance),
          requestCodes(std::move(requestCodes))
    {
    }

    std::string channelName() const override { return name; }
    std::string channelID() const override { return id; }
    std::string channelDescription() const override { return description; }
    int channelImportance() const override { return importance; }
    std::vector<int> channelRequestCodes() const override { return requestCodes; }

private:
    std::string id, name, description;
    int importance;
    std::vector<int> requestCodes;
};
