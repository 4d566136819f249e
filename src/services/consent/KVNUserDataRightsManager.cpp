/*
 * Talks to the data-rights server and keeps the claim code of a portability request. Requests that
 * concern the player go through MakeGDPRServerAPICall, which gathers the identifiers, sends them,
 * lets a reader judge the body of a 200 and then reports to the caller; the availability check
 * needs no identifiers and is sent directly. Consent posts are numbered, so that a late answer
 * can't acknowledge a choice that has changed since. The claim code and its date go into the save,
 * and the status request and the public page build their addresses from the code.
 */
#include "services/consent/KVNUserDataRightsManager.h"

#include <algorithm>

#include "core/app/KVNAppManager.h"
#include "core/phone/KVNDevice.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "network/KVNNetworkingManager.h"

namespace
{
using Status = KVNPortabilityRequestStatuses;
using ResultCallback = KVNUserDataRightsManager::ResultCallback;

// Both keys are part of the save format: under another name an existing claim would no longer be
// found.
constexpr const char* CLAIM_CODE_KEY = "PortabilityRequestClaimCode";
constexpr const char* CLAIM_DATE_KEY = "PortabilityRequestDateTime";
constexpr std::chrono::days CLAIM_LIFETIME(365);
constexpr std::size_t LONGEST_CLAIM_CODE = 256;

struct PortabilityRequestStatusResponse
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("claimCode", &PortabilityRequestStatusResponse::claimCode);
        fields.Add("requestStatus", &PortabilityRequestStatusResponse::requestStatus);
    }

    std::string claimCode, requestStatus;
};

struct Identifier
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("value", &Identifier::value);
        fields.Add("type", &Identifier::type);
    }

    std::string value, type;
};

struct RequestBody
{
    static void DeclareFields(FieldList& fields) { fields.Add("identifiers", &RequestBody::identifiers); }

    std::vector<Identifier> identifiers;
};

KVNUserDataRightsFlagHandler& Flags()
{
    return KVNUserDataRightsFlagHandler::instance();
}

KVNRESTParameters ParametersFor(const TextParameters& identifiers, bool addOptOutKey)
{
    RequestBody body;
    // An entry has the type first and Identifier has the value first, so the two swap places here.
    for (const auto& [type, value] : identifiers.entries)
        body.identifiers.push_back({value, type});

    using enum KVNRESTParameter::KVNParameterType;
    KVNRESTParameters parameters = {
        {"application/json", ToJsonText(body), UploadData},
        {"c", KVNUtils::GetUserCountryCode(/*useLocaleOnly*/ true), QueryString},
        {"r", Flags().IsUnderCCPA() ? "CCPA" : "GDPR", QueryString},
    };
    // Even when the caller wants the opt-out sent, it goes along only under CCPA.
    if (addOptOutKey && Flags().IsUnderCCPA())
        parameters.emplace_back("optOut", Flags().CCPA_HasUserOptedOut() ? "true" : "false", QueryString);
    return parameters;
}

/// Only the first call of any copy gets through, so that a request which throws after it has answered can't answer
/// again.
ResultCallback OnlyOnce(ResultCallback callback)
{
    // All copies share one waiting callback. It is taken out before it runs, so a call from inside
    // it finds nothing either, and an empty callback is simply skipped.
    return [waiting = std::make_shared<ResultCallback>(std::move(callback))](bool success)
    {
        if (const ResultCallback callback = std::exchange(*waiting, {}))
            callback(success);
    };
}

Status StatusFromText(std::string_view text)
{
    if (text == "Completed")
        return Status::Completed;
    if (text == "In Progress")
        return Status::InProgress;
    // Any text not known here, the empty one included, counts as Received. The comparison is
    // exact, so "completed" would too.
    return text == "Opened" ? Status::Opened : Status::Received;
}

/// It becomes a step of a path, where escaping does nothing against mere dots.
bool IsUsableClaimCode(const std::string& code)
{
    // Empty text and ".." fail because no other character is found, while "a.b" passes. The length
    // is counted in bytes, before escaping.
    return code.size() <= LONGEST_CLAIM_CODE && code.find_first_not_of('.') != std::string::npos;
}
}  // namespace

// Requests

void KVNUserDataRightsManager::RegisterUserDataIdentifierProvider(IdentifierProvider provider)
{
    // Providers are plain function pointers, so the same function is recognised and kept once.
    // Null is ignored.
    if (provider && std::ranges::count(userDataIdentifierProviders, provider) == 0)
        userDataIdentifierProviders.push_back(provider);
}

TextParameters KVNUserDataRightsManager::CollectIdentifiers() const
{
    TextParameters identifiers;
    // Each provider has a guard of its own, so one that fails doesn't keep the others from adding
    // their ids.
    for (const IdentifierProvider provider : userDataIdentifierProviders)
        Guarded("A provider of user identifiers", [&] { provider(identifiers); });
    return identifiers;
}

void KVNUserDataRightsManager::MakeGDPRServerAPICall(
    KVNRESTMethod method, const std::string& path, AnswerReader read, ResultCallback callback, bool addOptOutKey)
{
    // Wrapped before anything can fail, because the early return, the answer and the failed send
    // below share this one callback.
    const ResultCallback finish = OnlyOnce(std::move(callback));
    const TextParameters identifiers = CollectIdentifiers();
    if (identifiers.entries.empty())
        return finish(false);

    const auto handle = [read = std::move(read), finish](const KVNRESTResponse& response)
    {
        // Stays false for any status but 200, and also when the reader fails halfway. The caller
        // is told outside the guard, after the reader is done.
        bool success = false;
        if (response.statusCode == KVNHttpStatusCode::OK)
            Guarded("The answer of the data-rights server", [&] { success = read(response.content); });
        finish(success);
    };
    const auto send = [&]
    {
        KVNNetworkingManager::ExecuteAsyncZentrovaRESTRequest(method, GDPRBaseURL.platformValue(), path,
            WhileAlive(this, handle), ParametersFor(identifiers, addOptOutKey));
    };
    if (!Guarded("A request to the data-rights server", send))
        finish(false);
}

void KVNUserDataRightsManager::DoCheckForGDPRAvailability(ResultCallback callback)
{
    const ResultCallback finish = OnlyOnce(std::move(callback));
    const auto handle = [finish](const KVNRESTResponse& response)
    { finish(response.statusCode == KVNHttpStatusCode::OK); };
    const auto send = [&]
    {
        KVNNetworkingManager::ExecuteAsyncRESTRequest(
            KVNRESTMethod::GET, GDPRBaseURL.platformValue(), versionURL.platformValue(), WhileAlive(this, handle));
    };
    // Without a connection nothing is sent, and the caller hears of the failure before this method
    // returns.
    if (!IsInternetAvailable() || !Guarded("A request to the data-rights server", send))
        finish(false);
}

// Consent

void KVNUserDataRightsManager::Initialize(ResultCallback callback)
{
    if (Flags().HasUserConsented() && !Flags().HasUserConsentBeenAcknowledged())
        DoGrantConsent(std::move(callback));
}

void KVNUserDataRightsManager::DoGrantConsent(ResultCallback callback)
{
    // The number and the opt-out are captured at sending, since OnConsentPosted has to compare
    // them with the state at the time of the answer. The reader returns true even for an outdated
    // post: the caller learns that the post arrived, not that it was the last.
    const auto read = [this, postNumber = ++numConsentPosts, isOptedOut = Flags().CCPA_HasUserOptedOut()](const auto&)
    {
        OnConsentPosted(postNumber, isOptedOut);
        return true;
    };
    MakeGDPRServerAPICall(
        KVNRESTMethod::POST, consentURL.platformValue(), read, std::move(callback), /*addOptOutKey*/ true);
}

void KVNUserDataRightsManager::OnConsentPosted(int postNumber, bool wasOptedOut)
{
    // The consent may have been withdrawn while the post was under way; its answer must not
    // acknowledge anything then.
    if (!Flags().HasUserConsented())
        return;
    // Say post 1 left with the opt-out false and the player then opted out. Its answer finds false
    // against true, drops the acknowledgement and posts again with true. This repeats until an
    // answer matches the present choice.
    if (wasOptedOut != Flags().CCPA_HasUserOptedOut())
    {
        // The outdated choice may have reached the server after the present one.
        Flags().CCPA_ResetServerConsentAcknowledgement();
        return DoGrantConsent();
    }
    // With posts 1 and 2 under way and the same choice in both, the answer to 1 stops here and the
    // answer to 2 acknowledges.
    if (postNumber != numConsentPosts)
        return;

    // Has to be asked before the flag is set below, or the event would never fire. A consent that
    // is already acknowledged doesn't fire it again.
    if (!Flags().HasUserConsentBeenAcknowledged())
        onConsentAcknowledged.Trigger(Flags().didDenyConsentOnInitialPopup);
    Flags().UserConsentAcknowledged();
}

void KVNUserDataRightsManager::DoRevokeUserConsent(ResultCallback callback)
{
    // The local withdrawal happens only after the server's 200, and its result decides the
    // success: the caller can get false although the server agreed.
    MakeGDPRServerAPICall(
        KVNRESTMethod::POST, revokeURL.platformValue(), [](const auto&) { return Flags().UserConsentRevoked(); },
        std::move(callback));
}

/// The server makes no difference between the two.
void KVNUserDataRightsManager::DoDeleteMyData(ResultCallback callback)
{
    DoRevokeUserConsent(std::move(callback));
}

// Portability

void KVNUserDataRightsManager::DoMakePortabilityRequest(StatusCallback callback)
{
    // KeepClaimCode runs as the reader, before the callback, so a 200 without a usable code is
    // reported as a failure.
    MakeGDPRServerAPICall(
        KVNRESTMethod::POST, portabilityURL.platformValue(),
        [this](const std::string& body) { return KeepClaimCode(body); },
        [callback = std::move(callback)](bool success)
        {
            if (callback)
                callback(success, Status::Unknown);
        });
}

bool KVNUserDataRightsManager::KeepClaimCode(const std::string& body)
{
    PortabilityRequestStatusResponse answer;
    // Checked before anything is stored, so a bad answer leaves an earlier code and its date as
    // they were.
    if (!ReadJsonText(answer, body) || !IsUsableClaimCode(answer.claimCode))
        return false;
    portabilityRequestClaimCode = answer.claimCode;
    portabilityRequestDateTime = KVNDateTime::Now();
    // Asks for a save at once instead of leaving the new code to a later one. Without an app
    // manager it is kept in memory only.
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        app->SaveApplicationState();
    return true;
}

void KVNUserDataRightsManager::DoFetchUsersPortabilityStatus(StatusCallback callback)
{
    // Shared by the reader, which fills it, and the callback, which runs afterwards and takes the
    // status from it.
    const auto answer = std::make_shared<PortabilityRequestStatusResponse>();
    MakeGDPRServerAPICall(
        KVNRESTMethod::GET, WithClaimCode(portabilityStatusURL),
        [answer](const std::string& body) { return ReadJsonText(*answer, body); },
        [answer, callback = std::move(callback)](bool success)
        {
            if (callback)
                callback(success, success ? StatusFromText(answer->requestStatus) : Status::Unknown);
        });
}

bool KVNUserDataRightsManager::HasValidPortabilityRequest() const
{
    // The limit itself still counts: a claim is valid exactly 365 days after it was made, and no
    // longer a moment later.
    return !portabilityRequestClaimCode.empty() && KVNDateTime::Now() - portabilityRequestDateTime <= CLAIM_LIFETIME;
}

void KVNUserDataRightsManager::GoToPortabilityResultsWebSite() const
{
    // The age of the claim isn't looked at here, so the page also opens for one that
    // HasValidPortabilityRequest refuses.
    if (!portabilityRequestClaimCode.empty())
        Engine::instance().application().OpenAddress(WithClaimCode(publicPortabilityStatusURL));
}

std::string KVNUserDataRightsManager::WithClaimCode(const KVNPlatformStrings& pattern) const
{
    return FormatText(pattern.platformValue(), KVNNetworkingManager::UrlEncode(portabilityRequestClaimCode));
}

// Saving

void KVNUserDataRightsManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetString(CLAIM_CODE_KEY, portabilityRequestClaimCode);
    writer.SetDateTime(CLAIM_DATE_KEY, portabilityRequestDateTime);
}

void KVNUserDataRightsManager::LoadMyData(KVNIStorageReader& reader)
{
    // A save without a claim gives an empty code, which the methods above take to mean that there
    // was no request.
    portabilityRequestClaimCode = reader.GetString(CLAIM_CODE_KEY, "");
    portabilityRequestDateTime = reader.GetDateTime(CLAIM_DATE_KEY, {});
}
