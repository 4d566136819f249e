#pragma once

/// What the game hears from customer support, on the main thread.
class KVNICustomerServiceEventHandler
{
public:
    virtual ~KVNICustomerServiceEventHandler() = default;

    virtual void HandleOnCustomerServiceResponseReceived(int numReplies) = 0;
    virtual void HandleOnUnreadMessageCountFetched(int numUnread) = 0;
    virtual void HandleCustomerServiceSessionBegan() = 0;
};
