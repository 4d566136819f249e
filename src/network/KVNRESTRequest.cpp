/*
 * Sends a WebRequest through the WebClient and turns the answer into a KVNRESTResponse for the
 * handler. The completion holds the handle, which keeps it alive without its caller. An answer and
 * Cancel both end in CleanUp, which drops the handler, so it runs once at most.
 */
#include "network/KVNRESTRequest.h"

#include "engine/basics/Guard.h"
#include "engine/web/WebClient.h"

namespace
{
KVNRESTResponse ResponseOf(const WebResponse& answer, std::string url)
{
    KVNRESTResponse response{.content = ToValidUtf8(answer.body),
        .errorMessage = answer.error,
        .statusCode = static_cast<KVNHttpStatusCode>(answer.status),
        .targetUrl = std::move(url)};
    // A 404 gets an error text made here, while a status below 400 keeps the client's own; an
    // empty text then means success.
    if (response.statusCode >= KVNHttpStatusCode::BadRequest)
        response.errorMessage = FormatText("HTTP error {0} ({1})", answer.status, ToString(response.statusCode));
    response.responseStatus = response.errorMessage.empty() ? KVNResponseStatus::Completed : KVNResponseStatus::Error;
    return response;
}
}  // namespace

std::shared_ptr<KVNRESTRequest> KVNRESTRequest::Send(WebRequest request, KVNRESTParameters parameters, Handler handler)
{
    const auto handle = std::make_shared<KVNRESTRequest>();
    // The URL is copied here because the request is moved away below.
    auto completion = [handle, url = request.url, parameters = std::move(parameters)](const WebResponse& answer)
    {
        KVNRESTResponse response = ResponseOf(answer, url);
        response.SetRequestedParameters(parameters);
        handle->OnRequestComplete(response);
    };
    handle->onCompleteCallBack = std::move(handler);
    handle->client = WebClient::instance();
    handle->restRequest = handle->client->Send(std::move(request), std::move(completion));
    return handle;
}

void KVNRESTRequest::Cancel()
{
    CleanUp();
}

void KVNRESTRequest::OnRequestComplete(const KVNRESTResponse& response)
{
    // The local copy survives if the handler calls Cancel, which clears the field.
    if (const Handler handler = std::exchange(onCompleteCallBack, nullptr))
        Guarded("REST response handler", [&] { handler(response); });
    CleanUp();
}

void KVNRESTRequest::CleanUp()
{
    isPending = false;
    onCompleteCallBack = nullptr;
    // Taking the client out makes a second CleanUp harmless: it finds none to abort with.
    if (const Ref<WebClient> web = std::exchange(client, nullptr))
        web->Abort(restRequest);
}
