/*
 * Checks how consent and opt-out follow from stored preferences and from the law that applies. The
 * handler is a single instance whose designation stays as it was last set, so each test sets it
 * before asking. The privacy string is read back from the phone's shared preferences.
 */
#include "core/privacy/KVNUserDataRightsFlagHandler.h"

#include <gtest/gtest.h>

#include "device/Phone.h"
#include "engine/Engine.h"

using enum KVNUserDataRightsFlagHandler::UserDataRightsDesignation;

namespace
{
struct ConsentFlags : testing::Test
{
    // Declared before the preferences, which are taken from it.
    Engine engine{std::make_unique<ManualClock>()};
    Preferences& preferences = engine.preferences();
    KVNUserDataRightsFlagHandler& flags = KVNUserDataRightsFlagHandler::instance();
};
}  // namespace

TEST_F(ConsentFlags, TakeOverAnOldConsentOnce)
{
    struct Case
    {
        std::optional<int> everAccepted, revoked;
        bool hasConsented;
    };
    flags.currentUserDataRightsDesignation = GDPR;
    // Only an acceptance of exactly 1 together with a stored revocation of 0 counts as consent. If
    // either is missing, or the acceptance is 2, there is none.
    for (const auto& [everAccepted, revoked, hasConsented] :
        {Case{1, 0, true}, {1, {}, false}, {1, 1, false}, {{}, 0, false}, {2, 0, false}})
    {
        preferences.DeleteAll();
        if (everAccepted)
            preferences.SetInt("UserDataRightsConsentEverAccepted", *everAccepted);
        if (revoked)
            preferences.SetInt("UserDataRightsConsentRevoked", *revoked);
        flags.PerformGDPRConsentLogicMigration();
        EXPECT_EQ(flags.HasUserConsented(), hasConsented);

        // Stores the opposite of what was taken over. The second migration has to leave it alone,
        // or it would undo a later choice of the player.
        preferences.SetInt("UserDataRightsConsentAccepted", !hasConsented);
        flags.PerformGDPRConsentLogicMigration();
        EXPECT_EQ(flags.HasUserConsented(), !hasConsented);
    }
}

TEST_F(ConsentFlags, CountAnOptOutOnlyUnderItsLaw)
{
    struct Case
    {
        KVNUserDataRightsFlagHandler::UserDataRightsDesignation designation;
        std::optional<int> stored;
        std::string privacyString;
    };
    // The third character tells of the opt-out. Under CCPA a player with nothing stored counts as
    // opted out. That case has to stay first, as the loop does not delete the value the later ones
    // store.
    for (const auto& [designation, stored, privacyString] :
        {Case{CCPA, {}, "1YYN"}, {CCPA, 0, "1YNN"}, {CCPA, 2, "1YNN"}, {GDPR, 1, "1---"}, {None, 1, "1---"}})
    {
        flags.currentUserDataRightsDesignation = designation;
        if (stored)
            preferences.SetInt("CCPA_UserDataRightsOptOut", *stored);
        flags.SetIABUSPrivacyString(/*savePreferences*/ false);
        EXPECT_EQ(Phone::instance().sharedPreferences["IABUSPrivacy_String"], privacyString);
        EXPECT_EQ(flags.CCPA_HasUserOptedOut(), privacyString == "1YYN");
    }
}
