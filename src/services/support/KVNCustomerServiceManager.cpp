/*
 * Stands between the game and the support library. DoCreate collects getters for the metadata and
 * sets the library up if the player's data choices allow it; each screen is then opened with the
 * metadata as it is at that moment. Events from the library are moved to the main thread, where
 * HandleSupportEvent passes them to waiting callbacks and to the event handler. Callbacks for
 * counts and session ends wait in lists that are emptied before they are run, so each is called
 * once per registration.
 */
#include "services/support/KVNCustomerServiceManager.h"

#include "core/app/KVNAppManager.h"
#include "core/app/KVNThreadManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "engine/Engine.h"
#include "engine/files/Settings.h"
#include "network/KVNNetworkingManager.h"
#include "services/notifications/KVNNotificationManager.h"
#include "services/support/KVNSupportConfig.h"

REGISTER_COMPONENT(KVNCustomerServiceManager);

namespace
{
constexpr std::chrono::days AGE_OF_A_NEW_USER{7};

Columns GetSupportConfigurationValues()
{
    return {{
        {"notificationIcon", KVNNotificationManager::GetDefaultSmallNotificationIconName()},
        {"notificationLargeIcon", std::string("app_icon")},
        {"enableInAppNotification", true},
        {"enableContactUs", std::string("ALWAYS")},
    }};
}

std::string AsText(const ColumnValue& value)
{
    // The lambda is compiled for each type that a ColumnValue can hold, so a type added there must
    // also be one that KVNTextArgument accepts.
    return std::visit([](const auto& known) { return KVNTextArgument(known).text; }, value);
}

/// Empty when the data makes no sense.
std::optional<int> UnreadCountIn(const Columns& data)
{
    // No data at all counts as no unread replies. Data that lacks the key, or holds something
    // other than a number under it, gives no value instead, and HandleUnreadCount treats the two
    // differently.
    if (data.entries.empty())
        return 0;
    const auto found = std::ranges::find(data.entries, SupportSdk::UNREAD_COUNT_KEY, &Columns::Entry::first);
    return found == data.entries.end() ? std::nullopt : ParseInteger<int>(AsText(found->second));
}
}  // namespace

void KVNCustomerServiceManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    RegisterMetaData(GetHardwareMetaData());
    RegisterMetaData(GetOperatingSystemMetaData());
    RegisterMetaData(GetAppMetaData());
    // Joined each time the metadata is read, so the "new user" tag drops out by itself once the
    // player's first week is over.
    metaData.push_back({"tags", [this] { return JoinedTags(); }});
    // If services are not allowed, `_isSdkInstalled` stays false, and requests for the unread
    // count are answered with 0.
    if (KVNUserDataRightsFlagHandler::instance().AreServicesAllowed())
        InitializeSupportSdk();
}

void KVNCustomerServiceManager::InitializeSupportSdk()
{
    SupportSdk& sdk = SupportSdk::GetInstance();
    const KVNSupportConfig config = KVNSupportConfig::Load();
    _isSdkInstalled = config.IsComplete();
    if (_isSdkInstalled)
        sdk.Install(config.appID.value(), config.domainName.value(), {GetSupportConfigurationValues()});
    else
        KVNLogger::LogError("KVNCustomerServiceManager needs app id");

    // The inner lambda copies the name and the data, because the references may no longer be valid
    // when the main thread gets to it.
    sdk.SetEventsListener(
        [handle = WhileAlive(this, &KVNCustomerServiceManager::HandleSupportEvent)](const std::string& name,
            const Columns& data) { KVNThreadManager::ExecuteOnMainThread([=] { handle(name, data); }); });
}

// Screens

void KVNCustomerServiceManager::ShowFaqs()
{
    SupportSdk::GetInstance().ShowFAQs(GetSupportCustomMetaData());
}

void KVNCustomerServiceManager::ShowFaqSection(const std::string& section)
{
    SupportSdk::GetInstance().ShowFAQSection(section, GetSupportCustomMetaData());
}

void KVNCustomerServiceManager::ShowFaqPage(const std::string& publishID)
{
    SupportSdk::GetInstance().ShowSingleFAQ(publishID, GetSupportCustomMetaData());
}

void KVNCustomerServiceManager::ContactUs()
{
    SupportSdk::GetInstance().ShowConversation(GetSupportCustomMetaData());
}

void KVNCustomerServiceManager::ComposeCustomerServiceEmail()
{
    // Sorts the member itself, ignoring case. The sort must be stable: entries with the same key
    // keep their order, and GetCurrMetaData lets the later one count.
    std::ranges::stable_sort(metaData, {}, [](const KVNSupportMetaDataEntry& entry) { return ToLower(entry.key); });
    std::string body;
    // One line for each fact, such as "Store : Google".
    for (const Columns current = GetCurrMetaData(); const auto& [key, value] : current.entries)
        body += FormatText("{0} : {1}\n", key, AsText(value));

    const std::string subject = FormatText("{0} Support", Settings::Text("title"));
    // Subject and body are encoded because a space, a line break or an "&" in them would otherwise
    // break up the address.
    Engine::instance().application().OpenAddress(
        FormatText("mailto:{0}?subject={1}&body={2}", Settings::Text("supportMailAddress"),
            KVNNetworkingManager::UrlEncode(subject), KVNNetworkingManager::UrlEncode(body)));
}

std::string KVNCustomerServiceManager::GetSupportURL() const
{
    return Settings::Text("supportAddress");
}

void KVNCustomerServiceManager::AddSupportSessionEndedListener(std::function<void()> listener)
{
    // An empty function is dropped here, since calling it later would throw.
    if (listener)
        onSupportSessionEnded.push_back(std::move(listener));
}

// Replies and other events

void KVNCustomerServiceManager::GetUnreadMessagesCount(std::function<void(int)> callback)
{
    // Stored before the request is made: NotifyCountListeners only reaches callbacks already in
    // the list, and without the library it runs straight away. That answer goes to everyone still
    // waiting, not just to this caller.
    if (callback)
        onNotificationCountFetched.push_back(std::move(callback));
    if (_isSdkInstalled)
        SupportSdk::GetInstance().RequestUnreadMessageCount(/*fetchFromServer*/ false);
    else
        NotifyCountListeners(0);
}

void KVNCustomerServiceManager::IsCustomerServiceResponseWaiting(std::function<void(bool)> callback)
{
    GetUnreadMessagesCount(
        [callback = std::move(callback)](int count)
        {
            // The wrapper itself is never empty, so the check in GetUnreadMessagesCount can't
            // catch an empty callback inside it.
            if (callback)
                callback(count > 0);
        });
}

void KVNCustomerServiceManager::HandleSupportEvent(const std::string& eventName, const Columns& data)
{
    // A session start without an event handler fails the later test too and is ignored. At a
    // session's end the list is swapped out first, so a listener that registers again from within
    // its call waits for the next session.
    if (eventName == SupportSdk::UNREAD_COUNT_EVENT)
        HandleUnreadCount(UnreadCountIn(data));
    else if (eventName == SupportSdk::SESSION_STARTED_EVENT && customerServiceEventHandler)
        customerServiceEventHandler->HandleCustomerServiceSessionBegan();
    else if (eventName == SupportSdk::SESSION_ENDED_EVENT)
        for (const auto& listener : std::exchange(onSupportSessionEnded, {}))
            Guarded("The end of a support session", listener);
}

void KVNCustomerServiceManager::HandleUnreadCount(std::optional<int> count)
{
    // An unreadable count still answers the waiting callbacks, with 0, so that they are not left
    // hanging. The remembered count and the event handler are left alone in that case.
    NotifyCountListeners(count.value_or(0));
    if (!count)
        return;
    // Tells the handler only of a count that has changed and is above 0. Starting from 0, the
    // counts 2, 2, 0, 2 are reported at the first and the last: the 0 in between is remembered,
    // which makes the final 2 new again.
    if (*count > 0 && *count != currentMessageCount && customerServiceEventHandler)
        customerServiceEventHandler->HandleOnCustomerServiceResponseReceived(*count);
    currentMessageCount = *count;
}

void KVNCustomerServiceManager::NotifyCountListeners(int count)
{
    // Works on the swapped-out list, so a callback that asks for the count again does not alter
    // the list being walked.
    for (const auto& listener : std::exchange(onNotificationCountFetched, {}))
        Guarded("The number of unread replies", [&] { listener(count); });
}

void KVNCustomerServiceManager::didReceiveInAppNotificationCount(std::string_view count)
{
    // An unreadable text is logged and goes no further, whereas didReceiveUnreadMessagesCount
    // takes it as 0 and passes that on.
    const std::optional<int> number = ParseInteger<int>(count);
    if (!number)
        KVNLogger::LogErrorFormat("The number of replies from support can't be read: {0}", count);
    else if (customerServiceEventHandler)
        customerServiceEventHandler->HandleOnCustomerServiceResponseReceived(*number);
}

void KVNCustomerServiceManager::didReceiveUnreadMessagesCount(std::string_view count)
{
    const int number = ParseInteger<int>(count).value_or(0);
    NotifyCountListeners(number);
    if (customerServiceEventHandler)
        customerServiceEventHandler->HandleOnUnreadMessageCountFetched(number);
}

// Metadata

void KVNCustomerServiceManager::RegisterMetaData(const KVNSupportMetaData& entries)
{
    // Appends without looking for equal keys, so a key registered twice has two entries.
    metaData.insert(metaData.end(), entries.begin(), entries.end());
}

void KVNCustomerServiceManager::UpdateMetaData(const KVNSupportMetaDataEntry& entry)
{
    // Only the first match is removed. The new entry still wins over another old one with the same
    // key, because it goes to the end and the last one counts.
    if (const auto old = std::ranges::find(metaData, entry.key, &KVNSupportMetaDataEntry::key); old != metaData.end())
        metaData.erase(old);
    metaData.push_back(entry);
}

void KVNCustomerServiceManager::UpdateMetaData(const KVNSupportMetaData& entries)
{
    for (const KVNSupportMetaDataEntry& entry : entries)
        UpdateMetaData(entry);
}

Columns KVNCustomerServiceManager::GetCurrMetaData() const
{
    Columns values;
    for (const KVNSupportMetaDataEntry& entry : metaData)
    {
        // Caught for each entry, so that one failing getter costs only its own fact and the
        // support screen or mail still opens.
        try
        {
            values.Set(entry.key, entry.value());
        }
        catch (const std::exception& problem)
        {
            KVNLogger::LogException(problem);
        }
    }
    return values;
}

SupportSdk::Configuration KVNCustomerServiceManager::GetSupportCustomMetaData() const
{
    // Built anew for each screen, so the facts are those of the moment when the player opens it.
    return {GetSupportConfigurationValues(), GetCurrMetaData()};
}

std::vector<std::string> KVNCustomerServiceManager::TagInformation() const
{
    std::vector<std::string> tags = {"android"};
    // The limit is included: a player who installed exactly seven days ago is still new.
    if (KVNDateTime::Now() - KVNAppManager::instance()->sessionInfo().freshInstallDateTime <= AGE_OF_A_NEW_USER)
        tags.push_back("new user");
    return tags;
}

std::string KVNCustomerServiceManager::JoinedTags() const
{
    std::string joined;
    // A comma goes before each tag but the first, as in "android,new user".
    for (const std::string& tag : TagInformation())
        joined += (joined.empty() ? "" : ",") + tag;
    return joined;
}
