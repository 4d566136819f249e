#pragma once

#include <vector>

#include "core/flow/KVNEvent.h"
#include "core/time/KVNDateTime.h"
#include "core/values/KVNPlatformStrings.h"
#include "network/KVNNetworkAppTokenAppIdentityIDs.h"
#include "network/KVNRESTRequest.h"

/// Gets the short-lived token that the maker's servers want to see, and keeps it, in memory only, until a minute before
/// it expires. However many ask at once, the server is asked once.
class KVNNetworkAppToken : public Referable
{
public:
    /// From the settings.
    KVNNetworkAppToken();

    /// At once when the token is valid, else after the refresh. When that fails, the callback gets the old token, or
    /// an empty one.
    void GetTokenAsync(KVNDateTime curTime, std::function<void(std::string token)> callback);
    bool IsTokenValid(KVNDateTime curTime) const;
    /// Addresses also come from outside, and only the maker's may see the token.
    bool MayBeSentTo(std::string_view url) const;

    /// HMAC-SHA256 over the texts joined by commas, key and text as UTF-16LE; in Base64.
    static std::string GenerateIdentitySignature(std::string_view hashKey, const std::vector<std::string>& content);
    void HandleTokenRefreshResonse(const KVNRESTResponse& response);
    /// An answer that can't be read leaves no token.
    void InitializeFromJson(std::string_view json);
    void ClearToken() { currentToken.clear(); }
    /// A late refusal of an older token leaves the new one alone.
    void ForgetRefusedToken(std::string_view token);

private:
    struct AppTokenJsonObject
    {
        static void DeclareFields(FieldList& fields);

        std::string token, expiresAt;
    };

    void RequestToken();

    KVNNetworkAppTokenAppIdentityIDs identityIDs;
    KVNPlatformStrings appIdentityBaseUrl, appIdentityAppTokenRequest;
    std::string tokenDomains;

    std::string currentToken;
    /// In UTC, so that a change of the clocks doesn't move it.
    KVNDateTime tokenExpiration;
    std::unique_ptr<KVNEvent<std::string>> pendingRefreshCallbacks = std::make_unique<KVNEvent<std::string>>();
    std::shared_ptr<KVNRESTRequest> pendingRefreshRequest;
};
