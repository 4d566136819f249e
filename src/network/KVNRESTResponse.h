#pragma once

#include <string>

#include "network/KVNHttpStatusCode.h"
#include "network/KVNRESTParameter.h"

/// A request ends as `Completed` or `Error`, also when it has timed out.
enum class KVNResponseStatus
{
    None,
    Completed,
    Error,
    TimedOut,
    Aborted
};

constexpr auto NamesOf(KVNResponseStatus)
{
    using enum KVNResponseStatus;
    return std::to_array<EnumName<KVNResponseStatus>>(
        {{None, "None"}, {Completed, "Completed"}, {Error, "Error"}, {TimedOut, "TimedOut"}, {Aborted, "Aborted"}});
}

/// How a request has ended.
struct KVNRESTResponse
{
    static constexpr const char* RESPONSE_STRING_FORMAT = "[Response]:{0}\n[Status]:{1}\n[URL]:{2}\n[Content]:{3}";
    static constexpr const char* RESPONSE_STRING_ERROR_FORMAT =
        "[Response]:{0}\n[Status]:{1}\n[URL]:{2}\n[Error]:{3}\n[Content]:{4}";

    void SetRequestedParameters(KVNRESTParameters parameters) { requestedParameters = std::move(parameters); }
    /// For the log: signatures, keys and tokens are left out.
    std::string ToString() const;

    /// Well-formed text; also there when the server has answered with an error.
    std::string content;
    /// Empty on success.
    std::string errorMessage;
    /// `Completed` for a whole answer with a status below 400.
    KVNResponseStatus responseStatus = KVNResponseStatus::None;
    /// 0 when no whole answer came, so that a 200 which broke off doesn't pass for success.
    KVNHttpStatusCode statusCode{};
    std::string targetUrl;
    KVNRESTParameters requestedParameters;
};
