#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/privacy/KVNLegalPages.h"
#include "core/time/KVNDateTime.h"
#include "core/values/KVNPlatformStrings.h"
#include "device/services/Parameters.h"

enum class KVNRESTMethod;

enum class KVNPortabilityRequestStatuses
{
    Unknown,
    Received,
    Opened,
    InProgress,
    Completed
};

/// The client of the maker's data-rights server: posts the consent, asks for a copy of the player's data (portability),
/// and has it deleted. It shows nothing and tries nothing again.
///
/// Every request calls back exactly once, perhaps before the call returns. Only an answer of 200 is a success.
class KVNUserDataRightsManager : public KVNSingletonManagerBehaviour<KVNUserDataRightsManager>, public KVNLegalPages
{
public:
    using ResultCallback = std::function<void(bool success)>;
    using StatusCallback = std::function<void(bool success, KVNPortabilityRequestStatuses status)>;
    /// Adds ids of the player, by their type.
    using IdentifierProvider = void (*)(TextParameters& identifiers);

    /// Once for each. While they give no id at all, every request fails unsent.
    void RegisterUserDataIdentifierProvider(IdentifierProvider provider);
    /// Posts a consent that the server doesn't know yet. Otherwise the callback is never called.
    void Initialize(ResultCallback callback);

    void DoCheckForGDPRAvailability(ResultCallback callback);
    /// With the opt-out, where there is one.
    void DoGrantConsent(ResultCallback callback = {});
    /// With whether the player had first declined.
    KVNEvent<bool> onConsentAcknowledged;

    /// Its status is always `Unknown`.
    void DoMakePortabilityRequest(StatusCallback callback);
    void DoFetchUsersPortabilityStatus(StatusCallback callback);
    bool HasValidPortabilityRequest() const;
    const std::string& GetPortabilityRequestCode() const { return portabilityRequestClaimCode; }
    void GoToPortabilityResultsWebSite() const;

    // On success all local data is gone too, and nothing is saved any more.
    void DoRevokeUserConsent(ResultCallback callback = {});
    void DoDeleteMyData(ResultCallback callback = {});

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    /// Gets the body of a 200, and answers whether all went well.
    using AnswerReader = std::function<bool(const std::string& body)>;

    void MakeGDPRServerAPICall(KVNRESTMethod method, const std::string& path, AnswerReader read,
        ResultCallback callback, bool addOptOutKey = false);
    TextParameters CollectIdentifiers() const;
    void OnConsentPosted(int postNumber, bool wasOptedOut);
    bool KeepClaimCode(const std::string& body);
    std::string WithClaimCode(const KVNPlatformStrings& pattern) const;

    KVNPlatformStrings GDPRBaseURL = KVNPlatformStrings::Load("GDPRBaseURL");
    KVNPlatformStrings versionURL = KVNPlatformStrings::Load("versionURL");
    KVNPlatformStrings consentURL = KVNPlatformStrings::Load("consentURL");
    KVNPlatformStrings portabilityURL = KVNPlatformStrings::Load("portabilityURL");
    KVNPlatformStrings portabilityStatusURL = KVNPlatformStrings::Load("portabilityStatusURL");
    KVNPlatformStrings publicPortabilityStatusURL = KVNPlatformStrings::Load("publicPortabilityStatusURL");
    KVNPlatformStrings revokeURL = KVNPlatformStrings::Load("revokeURL");

    std::vector<IdentifierProvider> userDataIdentifierProviders;
    int numConsentPosts = 0;
    std::string portabilityRequestClaimCode;
    KVNDateTime portabilityRequestDateTime;
};
