#pragma once

#include "core/app/KVNISingleton.h"
#include "core/flow/KVNEvent.h"

/// Which law protects the player's data, and what the player has answered under it.
///
/// The answers lie in the preferences, so they can be read before any manager exists. Each law has its own: the
/// operations without a prefix take those of GDPR when that applies, and else those of CCPA.
class KVNUserDataRightsFlagHandler : public KVNISingleton
{
public:
    enum class UserDataRightsDesignation
    {
        None,
        /// Europe: nothing without a yes.
        GDPR,
        /// Everywhere else: the player may forbid that data is shared with others.
        CCPA
    };

    static KVNUserDataRightsFlagHandler& instance();

    /// The loading screen decides it anew at every start.
    UserDataRightsDesignation currentUserDataRightsDesignation = UserDataRightsDesignation::None;
    bool HasDesignation() const { return currentUserDataRightsDesignation != UserDataRightsDesignation::None; }
    bool IsUnderGDPR() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::GDPR; }
    bool IsUnderCCPA() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::CCPA; }
    /// In this run.
    bool didDenyConsentOnInitialPopup = false;

    /// Whether analytics and crash reports may run.
    bool AreServicesAllowed() const { return HasDesignation() && HasUserConsented(); }

    bool HasUserConsented() const { return IsUnderGDPR() ? GDPR_HasUserConsented() : CCPA_HasUserConsented(); }
    void UserConsentApproved() { IsUnderGDPR() ? GDPR_UserConsentApproved() : CCPA_UserConsentApproved(); }
    /// In a running game this deletes all that it keeps on the device; false when something of that stays.
    bool UserConsentRevoked() { return IsUnderGDPR() ? GDPR_UserConsentRevoked() : CCPA_UserConsentRevoked(); }
    /// For what runs before there is a manager, such as crash reports.
    KVNEvent<> onConsentRevoked;
    /// Whether the maker's server knows of the player's newest answer.
    bool HasUserConsentBeenAcknowledged() const;
    void UserConsentAcknowledged() { IsUnderGDPR() ? GDPR_UserConsentAcknowledged() : CCPA_UserConsentAcknowledged(); }

    bool GDPR_HasUserConsented() const;
    void GDPR_UserConsentApproved();
    bool GDPR_UserConsentRevoked();
    bool GDPR_HasUserConsentBeenAcknowledged() const;
    void GDPR_UserConsentAcknowledged();

    bool CCPA_HasUserConsented() const;
    void CCPA_UserConsentApproved();
    bool CCPA_UserConsentRevoked();
    bool CCPA_HasUserConsentBeenAcknowledged() const;
    void CCPA_UserConsentAcknowledged();
    void CCPA_ResetServerConsentAcknowledgement();

    /// Also true for a player who has never chosen.
    bool CCPA_HasUserOptedOut() const;
    void CCPA_UserOptOut() { SetOptOut(true); }
    void CCPA_UserOptIn() { SetOptOut(false); }
    KVNEvent<> onOptOutChanged;

    /// Once: takes over the consent that older versions have stored.
    void PerformGDPRConsentLogicMigration();
    /// Tells the phone's other libraries of the opt-out.
    void SetIABUSPrivacyString(bool savePreferences) const;

private:
    bool DeleteLocalData();
    void SetOptOut(bool isOptedOut);
};
