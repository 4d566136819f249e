/*
 * Turns an HTTP status code into text by searching a table of names from top to bottom. A code
 * that the table lacks comes back as its number, so there is an answer for every value.
 */
#include "network/KVNHttpStatusCode.h"

#include "engine/data/EnumNames.h"

std::string ToString(KVNHttpStatusCode code)
{
    using enum KVNHttpStatusCode;
    // Built at compile time and kept once for all calls. An enumerator added to the enum needs an
    // entry here too, or its number appears in place of its name.
    static constexpr EnumName<KVNHttpStatusCode> names[] = {{Continue, "Continue"},
        {SwitchingProtocols, "SwitchingProtocols"}, {OK, "OK"}, {Created, "Created"}, {Accepted, "Accepted"},
        {NonAuthoritativeInformation, "NonAuthoritativeInformation"}, {NoContent, "NoContent"},
        {ResetContent, "ResetContent"}, {PartialContent, "PartialContent"}, {MultipleChoices, "MultipleChoices"},
        {MovedPermanently, "MovedPermanently"}, {Found, "Found"}, {SeeOther, "SeeOther"}, {NotModified, "NotModified"},
        {UseProxy, "UseProxy"}, {Unused, "Unused"}, {TemporaryRedirect, "TemporaryRedirect"},
        {BadRequest, "BadRequest"}, {Unauthorized, "Unauthorized"}, {PaymentRequired, "PaymentRequired"},
        {Forbidden, "Forbidden"}, {NotFound, "NotFound"}, {MethodNotAllowed, "MethodNotAllowed"},
        {NotAcceptable, "NotAcceptable"}, {ProxyAuthenticationRequired, "ProxyAuthenticationRequired"},
        {RequestTimeout, "RequestTimeout"}, {Conflict, "Conflict"}, {Gone, "Gone"}, {LengthRequired, "LengthRequired"},
        {PreconditionFailed, "PreconditionFailed"}, {RequestEntityTooLarge, "RequestEntityTooLarge"},
        {RequestUriTooLong, "RequestUriTooLong"}, {UnsupportedMediaType, "UnsupportedMediaType"},
        {RequestedRangeNotSatisfiable, "RequestedRangeNotSatisfiable"}, {ExpectationFailed, "ExpectationFailed"},
        {UpgradeRequired, "UpgradeRequired"}, {InternalServerError, "InternalServerError"},
        {NotImplemented, "NotImplemented"}, {BadGateway, "BadGateway"}, {ServiceUnavailable, "ServiceUnavailable"},
        {GatewayTimeout, "GatewayTimeout"}, {HttpVersionNotSupported, "HttpVersionNotSupported"}};
    // The first match wins, so the order of the entries would matter only if two enumerators
    // shared a value.
    for (const auto& [value, name] : names)
        if (value == code)
            return std::string(name);
    // A server may send a code without an entry: 429 matches nothing above and becomes "429".
    return std::to_string(static_cast<int>(code));
}
