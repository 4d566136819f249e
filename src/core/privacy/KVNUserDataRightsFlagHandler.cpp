#include "core/privacy/KVNUserDataRightsFlagHandler.h"

#include "core/app/KVNAppManager.h"
#include "core/save/KVNPreferences.h"
#include "device/KVNUtils.h"

namespace
{
constexpr const char* GDPR_ACCEPTED_KEY = "UserDataRightsConsentAccepted";
constexpr const char* GDPR_ACKNOWLEDGED_KEY = "UserDataRightsConsentAcknowledged";
constexpr const char* CCPA_ACCEPTED_KEY = "CCPA_UserDataRightsConsentAccepted";
constexpr const char* CCPA_ACKNOWLEDGED_KEY = "CCPA_UserDataRightsConsentAcknowledged";
constexpr const char* CCPA_OPT_OUT_KEY = "CCPA_UserDataRightsOptOut";
constexpr const char* MIGRATION_KEY = "UserDataRightsConsentGDPRMigration";
constexpr const char* LEGACY_EVER_ACCEPTED_KEY = "UserDataRightsConsentEverAccepted";
constexpr const char* LEGACY_REVOKED_KEY = "UserDataRightsConsentRevoked";

bool IsSet(const char* key, bool whenMissing = false)
{
    return Engine::instance().preferences().GetInt(key, whenMissing) == 1;
}

void Set(const char* key, bool isSet)
{
    Engine::instance().preferences().SetInt(key, isSet);
}
}  // namespace

KVNUserDataRightsFlagHandler& KVNUserDataRightsFlagHandler::instance()
{
    return Engine::instance().Service<KVNUserDataRightsFlagHandler>();
}

bool KVNUserDataRightsFlagHandler::AreServicesAllowed() const
{
    return IsUnderCCPA() || (IsUnderGDPR() && HasUserConsented());
}

void KVNUserDataRightsFlagHandler::TakeAnswer(bool isYes)
{
    if (IsUnderGDPR())
        return isYes ? UserConsentApproved() : UserConsentRevoked();
    SetOptOut(!isYes);
    UserConsentApproved();
}

bool KVNUserDataRightsFlagHandler::HasUserConsented() const
{
    return IsSet(IsUnderGDPR() ? GDPR_ACCEPTED_KEY : CCPA_ACCEPTED_KEY);
}

void KVNUserDataRightsFlagHandler::UserConsentApproved()
{
    SetConsent(true);
    if (IsUnderGDPR())
        SetIABUSPrivacyString();
}

void KVNUserDataRightsFlagHandler::UserConsentRevoked()
{
    onConsentRevoked.Trigger();
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        app->DeleteLocalData();
    SetConsent(false);
}

void KVNUserDataRightsFlagHandler::SetConsent(bool isAccepted)
{
    Set(IsUnderGDPR() ? GDPR_ACCEPTED_KEY : CCPA_ACCEPTED_KEY, isAccepted);
    Set(IsUnderGDPR() ? GDPR_ACKNOWLEDGED_KEY : CCPA_ACKNOWLEDGED_KEY, false);
    FlushPreferencesSoon();
}

bool KVNUserDataRightsFlagHandler::CCPA_HasUserOptedOut() const
{
    return IsUnderCCPA() && IsSet(CCPA_OPT_OUT_KEY, /*whenMissing*/ true);
}

void KVNUserDataRightsFlagHandler::SetOptOut(bool isOptedOut)
{
    const bool wasOptedOut = CCPA_HasUserOptedOut();
    Set(CCPA_OPT_OUT_KEY, isOptedOut);
    SetIABUSPrivacyString();
    FlushPreferencesSoon();
    if (CCPA_HasUserOptedOut() != wasOptedOut)
        onOptOutChanged.Trigger();
}

void KVNUserDataRightsFlagHandler::PerformGDPRConsentLogicMigration()
{
    if (IsSet(MIGRATION_KEY))
        return;
    Set(GDPR_ACCEPTED_KEY, IsSet(LEGACY_EVER_ACCEPTED_KEY) && !IsSet(LEGACY_REVOKED_KEY, /*whenMissing*/ true));
    Set(MIGRATION_KEY, true);
    FlushPreferencesSoon();
}

void KVNUserDataRightsFlagHandler::SetIABUSPrivacyString() const
{
    const char* underCCPA = CCPA_HasUserOptedOut() ? "1YYN" : "1YNN";
    KVNUtils::SetDefaultSharedPreferencesString("IABUSPrivacy_String", IsUnderCCPA() ? underCCPA : "1---");
}
