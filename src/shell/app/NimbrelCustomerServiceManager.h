#pragma once

#include "services/support/KVNCustomerServiceManager.h"

/// Tells support how this game stands, and badges the way to it while a reply waits.
class NimbrelCustomerServiceManager : public KVNCustomerServiceManager, public KVNICustomerServiceEventHandler
{
public:
    static Ref<NimbrelCustomerServiceManager> gameInstance();

    /// The conversation when a reply waits, else the FAQ. Asking again before it has opened changes nothing.
    void OpenSupport();

    void HandleOnCustomerServiceResponseReceived(int numReplies) override;
    void HandleOnUnreadMessageCountFetched(int) override {}
    void HandleCustomerServiceSessionBegan() override;

    void DoCreate() override;

private:
    bool isOpeningSupport = false;
};
