#pragma once

#include <functional>

#include "device/services/Parameters.h"

/// The customer-support library, simulated: its screens are the pages below the setting `supportAddress`, and the
/// unread replies are `Phone::unreadSupportReplies`.
class SupportSdk
{
public:
    /// The first has the number under `UNREAD_COUNT_KEY`.
    static constexpr std::string_view UNREAD_COUNT_EVENT = "unreadMessageCount",
                                      SESSION_STARTED_EVENT = "sessionStarted", SESSION_ENDED_EVENT = "sessionEnded";
    static constexpr std::string_view UNREAD_COUNT_KEY = "count";

    struct Configuration
    {
        Columns values;
        /// What the support staff see beside a conversation.
        Columns customMetadata;
    };

    /// Called on the library's thread.
    using EventsListener = std::function<void(const std::string& eventName, const Columns& data)>;

    static SupportSdk& GetInstance();

    void Install(const std::string& appId, const std::string& domain, const Configuration& configuration);
    void SetEventsListener(EventsListener newListener) { listener = std::move(newListener); }
    void SetSDKLanguage(const std::string& language);

    void ShowFAQs(const Configuration& configuration);
    void ShowFAQSection(const std::string& section, const Configuration& configuration);
    void ShowSingleFAQ(const std::string& publishId, const Configuration& configuration);
    /// The replies count as read afterwards.
    void ShowConversation(const Configuration& configuration);

    /// Answered by an event, but only once the library is installed.
    void RequestUnreadMessageCount(bool fetchFromServer);

private:
    void ShowPage(std::string_view call, const std::string& path, const Configuration& configuration);
    void Send(std::string_view eventName, Columns data = {});

    bool isInstalled = false;
    EventsListener listener;
};
