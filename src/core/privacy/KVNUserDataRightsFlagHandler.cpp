/*
 * Keeps the player's answers about data protection as flags in the preferences, one set for each
 * law. Approving stores a yes and marks it as not yet acknowledged; acknowledging sets that mark
 * later. Revoking deletes local data first and then clears both flags. The opt-out is a flag of
 * its own, which also decides the privacy string for other libraries. Operations that choose
 * between the laws depend on currentUserDataRightsDesignation, so it must be set before they are
 * used.
 */
#include "core/privacy/KVNUserDataRightsFlagHandler.h"

#include "core/app/KVNAppManager.h"
#include "core/save/KVNPreferences.h"
#include "device/KVNUtils.h"

namespace
{
// The answers are stored under these names. After a change of name an old answer would count as
// missing.
constexpr const char* GDPR_ACCEPTED_KEY = "UserDataRightsConsentAccepted";
constexpr const char* GDPR_ACKNOWLEDGED_KEY = "UserDataRightsConsentAcknowledged";
constexpr const char* CCPA_ACCEPTED_KEY = "CCPA_UserDataRightsConsentAccepted";
constexpr const char* CCPA_ACKNOWLEDGED_KEY = "CCPA_UserDataRightsConsentAcknowledged";
constexpr const char* CCPA_OPT_OUT_KEY = "CCPA_UserDataRightsOptOut";
constexpr const char* MIGRATION_KEY = "UserDataRightsConsentGDPRMigration";
constexpr const char* LEGACY_EVER_ACCEPTED_KEY = "UserDataRightsConsentEverAccepted";
constexpr const char* LEGACY_REVOKED_KEY = "UserDataRightsConsentRevoked";

// Only a stored 1 counts as set. For a missing key, whenMissing is turned into 1 or 0 and goes
// through the same comparison.
bool IsSet(const char* key, bool whenMissing = false)
{
    return Engine::instance().preferences().GetInt(key, whenMissing) == 1;
}

// Writes all flags before asking for one common flush, so flags that belong together are changed
// together.
void Store(std::initializer_list<std::pair<const char*, bool>> flags)
{
    for (const auto& [key, isSet] : flags)
        Engine::instance().preferences().SetInt(key, isSet);
    FlushPreferencesSoon();
}
}  // namespace

KVNUserDataRightsFlagHandler& KVNUserDataRightsFlagHandler::instance()
{
    return Engine::instance().Service<KVNUserDataRightsFlagHandler>();
}

bool KVNUserDataRightsFlagHandler::HasUserConsentBeenAcknowledged() const
{
    return IsUnderGDPR() ? GDPR_HasUserConsentBeenAcknowledged() : CCPA_HasUserConsentBeenAcknowledged();
}

// The event comes first, so its listeners hear of the revocation before the data is deleted.
// Without an app manager nothing is deleted here, and that counts as success.
bool KVNUserDataRightsFlagHandler::DeleteLocalData()
{
    onConsentRevoked.Trigger();
    const Ref<KVNAppManager> app = KVNAppManager::instance();
    return !app || app->DeleteLocalData(/*allowSavingAfter*/ false);
}

// GDPR

bool KVNUserDataRightsFlagHandler::GDPR_HasUserConsented() const
{
    return IsSet(GDPR_ACCEPTED_KEY);
}

// A new yes clears the acknowledgement, as an earlier one belonged to an earlier answer.
void KVNUserDataRightsFlagHandler::GDPR_UserConsentApproved()
{
    Store({{GDPR_ACKNOWLEDGED_KEY, false}, {GDPR_ACCEPTED_KEY, true}});
    SetIABUSPrivacyString(/*savePreferences*/ false);
}

bool KVNUserDataRightsFlagHandler::GDPR_UserConsentRevoked()
{
    const bool isAllGone = DeleteLocalData();
    // Stored after the deletion, so that it can't take these flags away again. They are written
    // even when the deletion failed; only the result tells of that.
    Store({{GDPR_ACCEPTED_KEY, false}, {GDPR_ACKNOWLEDGED_KEY, false}});
    return isAllGone;
}

bool KVNUserDataRightsFlagHandler::GDPR_HasUserConsentBeenAcknowledged() const
{
    return IsSet(GDPR_ACKNOWLEDGED_KEY);
}

void KVNUserDataRightsFlagHandler::GDPR_UserConsentAcknowledged()
{
    Store({{GDPR_ACKNOWLEDGED_KEY, true}});
}

// CCPA

bool KVNUserDataRightsFlagHandler::CCPA_HasUserConsented() const
{
    return IsSet(CCPA_ACCEPTED_KEY);
}

void KVNUserDataRightsFlagHandler::CCPA_UserConsentApproved()
{
    Store({{CCPA_ACKNOWLEDGED_KEY, false}, {CCPA_ACCEPTED_KEY, true}});
}

bool KVNUserDataRightsFlagHandler::CCPA_UserConsentRevoked()
{
    const bool isAllGone = DeleteLocalData();
    Store({{CCPA_ACCEPTED_KEY, false}, {CCPA_ACKNOWLEDGED_KEY, false}});
    return isAllGone;
}

bool KVNUserDataRightsFlagHandler::CCPA_HasUserConsentBeenAcknowledged() const
{
    return IsSet(CCPA_ACKNOWLEDGED_KEY);
}

void KVNUserDataRightsFlagHandler::CCPA_UserConsentAcknowledged()
{
    Store({{CCPA_ACKNOWLEDGED_KEY, true}});
}

void KVNUserDataRightsFlagHandler::CCPA_ResetServerConsentAcknowledgement()
{
    Store({{CCPA_ACKNOWLEDGED_KEY, false}});
}

// Outside CCPA this is false, whatever is stored. Under CCPA a missing flag counts as an opt-out.
bool KVNUserDataRightsFlagHandler::CCPA_HasUserOptedOut() const
{
    return IsUnderCCPA() && IsSet(CCPA_OPT_OUT_KEY, /*whenMissing*/ true);
}

void KVNUserDataRightsFlagHandler::SetOptOut(bool isOptedOut)
{
    // The effective answer is compared, not the stored flag. A player who never chose already
    // counts as opted out, so choosing the opt-out stores it but triggers no event; opting in
    // does. Outside CCPA both answers are false and the event stays silent.
    const bool wasOptedOut = CCPA_HasUserOptedOut();
    Store({{CCPA_OPT_OUT_KEY, isOptedOut}});
    SetIABUSPrivacyString(/*savePreferences*/ false);
    if (CCPA_HasUserOptedOut() != wasOptedOut)
        onOptOutChanged.Trigger();
}

// At the start

void KVNUserDataRightsFlagHandler::PerformGDPRConsentLogicMigration()
{
    if (IsSet(MIGRATION_KEY))
        return;
    // A missing revocation flag counts as revoked. Accepted 1 with revoked 0 gives consent;
    // accepted 1 with no revocation flag doesn't. The migration mark is stored along with the
    // result, so that a later start doesn't overwrite newer answers.
    const bool hadConsented = IsSet(LEGACY_EVER_ACCEPTED_KEY) && !IsSet(LEGACY_REVOKED_KEY, /*whenMissing*/ true);
    Store({{GDPR_ACCEPTED_KEY, hadConsented}, {MIGRATION_KEY, true}});
}

void KVNUserDataRightsFlagHandler::SetIABUSPrivacyString(bool savePreferences) const
{
    // The two strings differ only in the third character: Y after an opt-out, N without. The
    // string has to be set again whenever the designation or the opt-out changes, as it is a copy
    // and not looked up.
    const char* underCCPA = CCPA_HasUserOptedOut() ? "1YYN" : "1YNN";
    KVNUtils::SetDefaultSharedPreferencesString("IABUSPrivacy_String", IsUnderCCPA() ? underCCPA : "1---");
    if (savePreferences)
        FlushPreferencesSoon();
}
