/*
 * Simulates the support library by opening its pages at an address and answering with events. The
 * methods that show something differ in their path and meet in `ShowPage`; it and
 * `RequestUnreadMessageCount` reach the listener through `Send`, later and on another thread.
 */
#include "device/services/SupportSdk.h"

#include "device/Phone.h"
#include "device/services/LibraryThread.h"
#include "device/services/RecordSink.h"
#include "engine/files/Settings.h"

namespace
{
constexpr std::string_view SUPPORT = "Support";

Columns Flatten(const SupportSdk::Configuration& configuration)
{
    Columns all = configuration.values;
    // The prefix keeps the two sets apart in one row: the metadata "level" becomes
    // "customMetadata.level".
    for (const auto& [key, value] : configuration.customMetadata.entries)
        all.Set("customMetadata." + key, value);
    return all;
}
}  // namespace

SupportSdk& SupportSdk::GetInstance()
{
    return Engine::instance().Service<SupportSdk>();
}

void SupportSdk::Install(const std::string&, const std::string& domain, const Configuration& configuration)
{
    isInstalled = true;
    RecordCall(SUPPORT, "Install", domain, Flatten(configuration));
}

void SupportSdk::SetSDKLanguage(const std::string& language)
{
    RecordCall(SUPPORT, "SetSDKLanguage", language);
}

void SupportSdk::ShowFAQs(const Configuration& configuration)
{
    ShowPage("ShowFAQs", "", configuration);
}

void SupportSdk::ShowFAQSection(const std::string& section, const Configuration& configuration)
{
    ShowPage("ShowFAQSection", "sections/" + section, configuration);
}

void SupportSdk::ShowSingleFAQ(const std::string& publishId, const Configuration& configuration)
{
    ShowPage("ShowSingleFAQ", "articles/" + publishId, configuration);
}

void SupportSdk::ShowConversation(const Configuration& configuration)
{
    // Set to zero before the page opens, so a count requested from now on no longer includes these
    // replies.
    Phone::instance().unreadSupportReplies = 0;
    ShowPage("ShowConversation", "conversation", configuration);
}

void SupportSdk::RequestUnreadMessageCount(bool fetchFromServer)
{
    RecordCall(SUPPORT, "RequestUnreadMessageCount", {}, Columns{{{"fetchFromServer", fetchFromServer}}});
    // Before `Install` the request is recorded but gets no answer. The number is read now, not
    // when the event arrives.
    if (isInstalled)
        Send(UNREAD_COUNT_EVENT, Columns{{{std::string(UNREAD_COUNT_KEY), Phone::instance().unreadSupportReplies}}});
}

void SupportSdk::ShowPage(std::string_view call, const std::string& path, const Configuration& configuration)
{
    RecordCall(SUPPORT, call, path, Flatten(configuration));
    // Nothing is put between the two parts, so the setting must bring its own closing slash.
    Engine::instance().application().OpenAddress(Settings::Text("supportAddress") + path);
    // A browser doesn't tell when its page is closed.
    Send(SESSION_STARTED_EVENT);
    Send(SESSION_ENDED_EVENT);
}

void SupportSdk::Send(std::string_view eventName, Columns data)
{
    // Without a listener the event is dropped. The lambda copies the listener and the name, so a
    // listener set before the next frame doesn't get this event, and the name outlives the view.
    if (listener)
        AnswerOnLibraryThread(
            [listener = listener, name = std::string(eventName), data = std::move(data)] { listener(name, data); });
}
