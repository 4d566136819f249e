#pragma once

#include "core/flow/KVNEvent.h"

/// Which law protects the player's data, and what the player has answered under it.
///
/// The answers lie in the preferences, so they can be read before any manager exists. Each law has its own.
class KVNUserDataRightsFlagHandler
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
    bool IsUnderCCPA() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::CCPA; }

    /// Whether analytics and crash reports may run. They don't while nobody knows which law applies.
    bool AreServicesAllowed() const;

    /// A no refuses everything in Europe, and elsewhere the sharing with others.
    void TakeAnswer(bool isYes);

    bool HasUserConsented() const;
    void UserConsentApproved();
    /// In a running game this deletes all that it keeps on the device.
    void UserConsentRevoked();
    /// For what runs before there is a manager, such as crash reports.
    KVNEvent<> onConsentRevoked;

    /// Also true for a player who has never chosen.
    bool CCPA_HasUserOptedOut() const;
    void CCPA_UserOptOut() { SetOptOut(true); }
    void CCPA_UserOptIn() { SetOptOut(false); }
    KVNEvent<> onOptOutChanged;

    /// Once: takes over the consent that older versions have stored.
    void PerformGDPRConsentLogicMigration();
    /// Tells the phone's other libraries of the opt-out.
    void SetIABUSPrivacyString() const;

private:
    bool IsUnderGDPR() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::GDPR; }
    void SetConsent(bool isAccepted);
    void SetOptOut(bool isOptedOut);
};
