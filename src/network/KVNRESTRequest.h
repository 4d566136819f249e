#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Ref.h"
#include "network/KVNRESTResponse.h"

class WebClient;
struct WebRequest;

class KVNINetworkRequest
{
public:
    virtual ~KVNINetworkRequest() = default;

    /// Until it is cancelled, or its handler has run.
    virtual bool IsPending() const = 0;
    /// Its handler won't be called. One that has ended is fine.
    virtual void Cancel() = 0;
};

/// The handle of a running request, which goes on when nobody keeps it.
class KVNRESTRequest : public KVNINetworkRequest
{
public:
    using Handler = std::function<void(const KVNRESTResponse& response)>;

    /// The parameters, which the request holds already, come back with the response.
    static std::shared_ptr<KVNRESTRequest> Send(WebRequest request, KVNRESTParameters parameters, Handler handler);

    bool IsPending() const override { return isPending; }
    void Cancel() override;
    void OnRequestComplete(const KVNRESTResponse& response);

private:
    void CleanUp();

    bool isPending = true;
    Ref<WebClient> client;
    int restRequest = 0;
    Handler onCompleteCallBack;
};
