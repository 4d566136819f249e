/*
 * Reads the identifiers of the free and the paid app from two JSON settings and brings them into
 * the form the token request needs. The secret key is held as UTF-16LE bytes and becomes
 * lower-case text only when asked for.
 */
#include "network/KVNNetworkAppTokenAppIdentityIDs.h"

#include "core/flow/KVNLogger.h"
#include "engine/data/Json.h"
#include "engine/files/Settings.h"
#include "network/KVNUtf16.h"

namespace
{
using KVNIdentityIDs = KVNNetworkAppTokenAppIdentityIDs::KVNIdentityIDs;

KVNIdentityIDs ReadIdentity(std::string_view settingName)
{
    KVNIdentityIDs ids;
    // A setting that can't be read is logged, and the work goes on with what the fields hold.
    if (!ReadJsonText(ids, Settings::Text(settingName)))
        KVNLogger::LogErrorFormat("Setting {0} is no JSON object", settingName);
    // The app's name and semantic version are left out and keep their capitals.
    for (std::string* text : {&ids.gameID, &ids.appID, &ids.appVersionID, &ids.appSharedKey})
        *text = ToLower(*text);
    // Replaces the text by its bytes in the same field: "ab" becomes four bytes, every second one
    // zero.
    ids.secretKeyArray = ToUtf16LittleEndian(ids.secretKeyArray);
    return ids;
}
}  // namespace

void KVNNetworkAppTokenAppIdentityIDs::KVNIdentityIDs::DeclareFields(FieldList& fields)
{
    fields.Add("gameID", &KVNIdentityIDs::gameID);
    fields.Add("appID", &KVNIdentityIDs::appID);
    fields.Add("appName", &KVNIdentityIDs::appName);
    fields.Add("appVersionID", &KVNIdentityIDs::appVersionID);
    fields.Add("appSharedKey", &KVNIdentityIDs::appSharedKey);
    fields.Add("semanticVersion", &KVNIdentityIDs::semanticVersion);
    fields.Add("secretKey", &KVNIdentityIDs::secretKeyArray);
}

KVNNetworkAppTokenAppIdentityIDs KVNNetworkAppTokenAppIdentityIDs::Load()
{
    return {ReadIdentity("freeIdentifiers"), ReadIdentity("paidIdentifiers")};
}

std::string KVNNetworkAppTokenAppIdentityIDs::secretKey() const
{
    return ToLower(FromUtf16LittleEndian(secretKeyBytes()));
}
