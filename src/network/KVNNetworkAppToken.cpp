/*
 * Gets the app token from the server and shares one refresh among all who ask meanwhile.
 * GetTokenAsync answers from memory while the token is valid; otherwise it lines the callback up
 * and, if no request is under way, RequestToken signs and sends one. The answer goes through
 * HandleTokenRefreshResonse into InitializeFromJson, and then everyone waiting gets whatever token
 * is there.
 */
#include "network/KVNNetworkAppToken.h"

#include <algorithm>

#include "core/time/KVNDateText.h"
#include "core/values/KVNHash.h"
#include "device/services/Uuid.h"
#include "engine/basics/Base64.h"
#include "engine/data/Json.h"
#include "engine/files/Settings.h"
#include "engine/web/WebAddress.h"
#include "network/KVNNetworkingManager.h"
#include "network/KVNUtf16.h"

namespace
{
// A token that expires at 12:00 counts as spent from 11:59 on, which leaves one handed out just
// before that time to reach the server.
constexpr std::chrono::minutes EXPIRY_MARGIN(1);

// Lets through printable ASCII only, from space to tilde. A line break would end the header early.
bool FitsIntoHeader(std::string_view token)
{
    return std::ranges::all_of(token, [](char sign) { return sign >= ' ' && sign <= '~'; });
}
}  // namespace

void KVNNetworkAppToken::AppTokenJsonObject::DeclareFields(FieldList& fields)
{
    fields.Add("token", &AppTokenJsonObject::token);
    fields.Add("expiresAt", &AppTokenJsonObject::expiresAt);
}

KVNNetworkAppToken::KVNNetworkAppToken()
    : identityIDs(KVNNetworkAppTokenAppIdentityIDs::Load()),
      appIdentityBaseUrl(KVNPlatformStrings::Load("appIdentityBaseUrl")),
      appIdentityAppTokenRequest(KVNPlatformStrings::Load("appIdentityAppTokenRequest")),
      tokenDomains(Settings::Text("appTokenDomains"))
{
}

void KVNNetworkAppToken::GetTokenAsync(KVNDateTime curTime, std::function<void(std::string token)> callback)
{
    if (!callback)
        return;
    if (IsTokenValid(curTime))
        return callback(currentToken);

    // Joined before the request goes out, so that its answer finds this callback in the list.
    pendingRefreshCallbacks->AddListener(std::move(callback));
    if (!pendingRefreshRequest)
        RequestToken();
}

bool KVNNetworkAppToken::IsTokenValid(KVNDateTime curTime) const
{
    return !currentToken.empty() && curTime.ToUniversalTime() < tokenExpiration;
}

bool KVNNetworkAppToken::MayBeSentTo(std::string_view url) const
{
    const std::optional<WebAddress> address = WebAddress::Parse(url);
    // Anything but https passes only to this device itself, and even then the address must belong
    // to a listed domain.
    if (!address || (address->scheme != "https" && !address->IsLoopback()))
        return false;
    return std::ranges::any_of(
        SplitText(tokenDomains, BLANKS), [&](std::string_view domain) { return address->IsInDomain(domain); });
}

void KVNNetworkAppToken::RequestToken()
{
    const std::string nonce = MakeUuid();
    // The order of the four texts is part of the signature. The nonce makes it differ from request
    // to request and travels along in the query, so that the server can compute the same.
    const std::string signature = GenerateIdentitySignature(identityIDs.secretKey(),
        {identityIDs.appID(), identityIDs.semanticVersion(), identityIDs.appSharedKey(), nonce});
    const KVNRESTDictionary query = {{"applicationId", identityIDs.appID()},
        {"semanticVersion", identityIDs.semanticVersion()}, {"sharedKey", identityIDs.appSharedKey()}, {"nonce", nonce},
        {"signature", signature}};
    pendingRefreshRequest = KVNNetworkingManager::ExecuteAsyncRESTRequest(KVNRESTMethod::GET,
        appIdentityBaseUrl.platformValue(), appIdentityAppTokenRequest.platformValue(),
        WhileAlive(this, &KVNNetworkAppToken::HandleTokenRefreshResonse), query);
}

std::string KVNNetworkAppToken::GenerateIdentitySignature(
    std::string_view hashKey, const std::vector<std::string>& content)
{
    std::string text;
    for (std::size_t index = 0; index < content.size(); ++index)
        text += (index > 0 ? "," : "") + content[index];
    return ToBase64(HmacSha256(ToUtf16LittleEndian(hashKey), ToUtf16LittleEndian(text)));
}

void KVNNetworkAppToken::HandleTokenRefreshResonse(const KVNRESTResponse& response)
{
    if (response.statusCode == KVNHttpStatusCode::OK)
        InitializeFromJson(response.content);

    // Whoever asks again from within the callback waits for a refresh of its own.
    pendingRefreshRequest.reset();
    const auto waiting = std::exchange(pendingRefreshCallbacks, std::make_unique<KVNEvent<std::string>>());
    waiting->Trigger(currentToken);
}

void KVNNetworkAppToken::InitializeFromJson(std::string_view json)
{
    // Cleared first, so an OK answer that can't be used drops the old token as well. With another
    // status this isn't reached and the old token stays.
    ClearToken();
    AppTokenJsonObject answer;
    if (!ReadJsonText(answer, json) || !FitsIntoHeader(answer.token))
        return;
    // An unreadable expiry becomes the default date, and any expiry in that date's year is refused
    // below.
    const KVNDateTime expiry = ParseDateTime(answer.expiresAt).value_or(KVNDateTime());
    if (expiry.year() == KVNDateTime().year())
        return;
    currentToken = answer.token;
    tokenExpiration = expiry.ToUniversalTime() - EXPIRY_MARGIN;
}

void KVNNetworkAppToken::ForgetRefusedToken(std::string_view token)
{
    // Clearing leaves the expiry as it is; the empty text alone makes IsTokenValid say no.
    if (token == currentToken)
        ClearToken();
}
