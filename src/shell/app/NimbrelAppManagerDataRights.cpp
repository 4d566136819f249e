// NimbrelAppManager's chapter on the player's data rights.

#include "analytics/KVNAnalyticsManager.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "services/consent/VYKUserDataRightsManager.h"
#include "shell/app/NimbrelAppManager.h"
#include "standard/ui/VYKStandardUIManager.h"

using namespace NimbrelAnalyticsEvents;

namespace
{
const KVNUserDataRightsFlagHandler& Flags()
{
    return KVNUserDataRightsFlagHandler::instance();
}

void AddDeviceIdentifiers(TextParameters& identifiers)
{
    KVNUserDeviceInfo::instance().AddDeviceIdentifiersToDictionary(identifiers);
}

// Analytics is looked up at the moment the identifiers are gathered, so a game without it simply
// adds none.
void AddAnalyticsIdentifiers(TextParameters& identifiers)
{
    if (const auto analytics = KVNAnalyticsManager::instance())
        analytics->RegisterUserIdentifiers(identifiers);
}
}  // namespace

// Without a rights manager nothing is wired at all, and HandleAnalyticsInitialized is not reached
// from here either.
void NimbrelAppManager::InitializeUserDataRightsManager()
{
    const auto rights = VYKUserDataRightsManager::vykInstance();
    if (!rights)
        return;
    rights->DoFirstUpdate();
    VYKStandardUIManager::vykInstance()->userDataRightsFlows = rights;

    // The law is read when the player acts, not when these are wired. Only the GDPR event carries
    // didDeclineFirst; under CCPA it is dropped.
    const auto logConsent = [](bool didDeclineFirst)
    { Flags().IsUnderCCPA() ? LogAnalytics<CcpaConfirm>() : LogAnalytics<GdprConfirm>(didDeclineFirst); };
    const auto logPortability = []
    { Flags().IsUnderCCPA() ? LogAnalytics<CcpaPortabilitySubmit>() : LogAnalytics<GdprPortabilitySubmit>(); };
    const auto logOptOut = [] { LogAnalytics<CcpaStatusChange>(Flags().CCPA_HasUserOptedOut()); };
    // The handles are kept in a member, so they last beyond this method.
    dataRightsSubscriptions = {rights->onConsentAcknowledged.Subscribe(logConsent),
        rights->onPortabilityRequestSubmitted.Subscribe(logPortability),
        rights->onCaliforniaRightsSettingChanged.Subscribe(logOptOut)};

    // Also when analytics is off or missing: the player keeps their rights.
    if (const auto analytics = KVNAnalyticsManager::instance())
        analytics->RegisterCallbackOnInitialization(WhileAlive(this, &NimbrelAppManager::HandleAnalyticsInitialized));
    else
        HandleAnalyticsInitialized();
}

// Runs from the analytics callback, or directly when there is no analytics manager. If services
// are not allowed it stops before asking for the advertising id, and the rights manager is then
// not initialized here.
void NimbrelAppManager::HandleAnalyticsInitialized()
{
    if (!Flags().AreServicesAllowed())
        return;
    KVNUserDataRightsManager* rights = KVNUserDataRightsManager::instance().get();
    // The id itself is ignored; its arrival is only the signal to go on. The callback is bound to
    // the life of the rights manager, not of this one, because that raw pointer is all it
    // captures.
    KVNUserDeviceInfo::instance().GetAdvertisingIdAsync(WhileAlive(rights,
        [rights](const std::string&)
        {
            // Both providers are registered before Initialize, so they are already in place when
            // it runs.
            rights->RegisterUserDataIdentifierProvider(AddDeviceIdentifiers);
            rights->RegisterUserDataIdentifierProvider(AddAnalyticsIdentifiers);
            rights->Initialize({});
        }));
}
