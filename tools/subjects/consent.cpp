/*
 * Starts the game as if for the first time in a given country and photographs the question it
 * asks, then what follows a refusal.
 */
#include "Subject.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"

namespace
{
const Subject consent("consent", "the questions of the first start", {"consent-gdpr", "consent-ccpa"});

/// The first popup in that country, and the one behind its second button.
Subject::Show Asking(const char* country, const char* secondButton)
{
    return [=](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        // Set before the scene opens, and put back afterwards because the phone outlives the
        // player and is shared by the subjects that follow.
        const std::string countryBefore = std::exchange(Phone::instance().country, country);
        player.Open(Settings::Text("firstScene"));
        player.Wait(0.3f);
        photographer.Take("1-asked");
        player.Tap(secondButton);
        player.Wait(0.3f);
        photographer.Take("2-refused");
        Phone::instance().country = countryBefore;
    };
}

const Subject gdpr("consent-gdpr", "the first start in Austria", Asking("AT", "consent/decline"));
const Subject ccpa("consent-ccpa", "the first start in California", Asking("US", "consent/doNotSell"));
}  // namespace
