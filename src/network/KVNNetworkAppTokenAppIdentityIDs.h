#pragma once

#include <string>

class FieldList;

/// Who this app is to the maker's servers, and the secret with which it proves that.
struct KVNNetworkAppTokenAppIdentityIDs
{
    struct KVNIdentityIDs
    {
        static void DeclareFields(FieldList& fields);

        std::string gameID, appID, appName, appVersionID, appSharedKey, semanticVersion;
        /// The secret as UTF-16LE. Settings write it as text, under "secretKey".
        std::string secretKeyArray;
    };

    /// From the settings "freeIdentifiers" and "paidIdentifiers". Ids and the shared key get small letters.
    static KVNNetworkAppTokenAppIdentityIDs Load();

    const KVNIdentityIDs& GetIdentityForApp() const { return freeIdentifiers; }
    const std::string& appID() const { return GetIdentityForApp().appID; }
    const std::string& semanticVersion() const { return GetIdentityForApp().semanticVersion; }
    const std::string& appSharedKey() const { return GetIdentityForApp().appSharedKey; }
    const std::string& gameID() const { return GetIdentityForApp().gameID; }
    const std::string& secretKeyBytes() const { return GetIdentityForApp().secretKeyArray; }
    /// As text, in small letters.
    std::string secretKey() const;

    KVNIdentityIDs freeIdentifiers, paidIdentifiers;
};
