#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "device/services/SupportSdk.h"
#include "services/support/KVNICustomerServiceEventHandler.h"
#include "services/support/KVNSupportMetaData.h"

/// Connects the game to the customer-support library: opens its FAQ and conversation, asks it for unread replies, and
/// attaches facts about device and game to whatever it opens.
class KVNCustomerServiceManager : public KVNSingletonManagerBehaviour<KVNCustomerServiceManager>
{
public:
    // Screens
    void ShowFaqs();
    void ShowFaqSection(const std::string& section);
    void ShowFaqPage(const std::string& publishID);
    void ContactUs();
    /// In the player's mail app, with the metadata as its text. The metadata stays sorted by key afterwards.
    void ComposeCustomerServiceEmail();
    virtual std::string GetSupportURL() const;
    /// Called once, when the player next leaves a support screen.
    void AddSupportSessionEndedListener(std::function<void()> listener);

    // Replies. Each callback is called once: usually later, and at once with none when the library is not installed.
    void GetUnreadMessagesCount(std::function<void(int count)> callback = {});
    void IsCustomerServiceResponseWaiting(std::function<void(bool isWaiting)> callback);
    void SetEventHandler(Ref<KVNICustomerServiceEventHandler> handler) { customerServiceEventHandler = handler; }
    // For libraries that tell the count as a text.
    void didReceiveInAppNotificationCount(std::string_view count);
    void didReceiveUnreadMessagesCount(std::string_view count);

    // Metadata
    void RegisterMetaData(const KVNSupportMetaData& entries);
    /// In place of the first entry with that key, but at the end.
    void UpdateMetaData(const KVNSupportMetaDataEntry& entry);
    void UpdateMetaData(const KVNSupportMetaData& entries);
    /// Of two entries with one key the later counts; one that fails is logged and left out.
    Columns GetCurrMetaData() const;
    virtual SupportSdk::Configuration GetSupportCustomMetaData() const;

    /// What the library has reported, once it has reached the main thread.
    virtual void HandleSupportEvent(const std::string& eventName, const Columns& data);

    void DoCreate() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

protected:
    /// It is not without the player's consent, nor without an account.
    bool isSdkInstalled() const { return _isSdkInstalled; }
    virtual std::vector<std::string> TagInformation() const;

private:
    void InitializeSupportSdk();
    std::string JoinedTags() const;
    void HandleUnreadCount(std::optional<int> count);
    void NotifyCountListeners(int count);

    bool _isSdkInstalled = false;
    Ref<KVNICustomerServiceEventHandler> customerServiceEventHandler;
    KVNSupportMetaData metaData;
    std::vector<std::function<void(int)>> onNotificationCountFetched;
    std::vector<std::function<void()>> onSupportSessionEnded;
    int currentMessageCount = 0;
};
