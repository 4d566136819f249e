/*
 * Checks the consent popup at the start of the game, run by run: who is asked, what the answers
 * store, and that the game itself does not start before consent. Tests set the country and
 * language of the phone first, because these are read by the run started next. What reached the
 * server, the recorded service calls and the privacy string show the effect of an answer. Starting
 * again on the same data folder shows what was remembered.
 */
#include "Citizen.h"
#include "ConsoleWatch.h"
#include "Links.h"
#include "Matchers.h"
#include "OwnAssets.h"
#include "core/app/KVNAppManager.h"
#include "robots/TestServer.h"
#include "shell/analytics/Analyst.h"

using enum ScreenOrientation;

TEST_F(Citizen, OfAustriaMayDeclineAndComeBackAndNothingRunsMeanwhile)
{
    const auto notebook = std::make_shared<Notebook>();
    phone.recordSink = notebook;
    phone.country = "AT";
    phone.language = "de";
    Start();
    EXPECT_THAT(player->Reads("consent/text"), StartsWith("Welcome to")) << "English for everybody";
    const Vector2 accept = player->PlaceOf("accept");
    player->Choose("decline");
    // None of these may pass for consent: a tap beside the place of the accept button, going back,
    // or a pause.
    player->Tap(accept + Vector2(300, 0));
    player->GoBack();
    player->engine.SetPaused(true);
    player->engine.SetPaused(false);
    player->Wait(20);
    EXPECT_TRUE(player->Sees("declined"));
    // The game's manager does not exist yet, so the start is held back rather than failed.
    EXPECT_FALSE(player->Sees("failure") || KVNAppManager::instance());
    EXPECT_THAT(notebook->calls, IsEmpty());
    EXPECT_THAT(TestServer::Received(), IsEmpty());

    Start();
    ASSERT_TRUE(IsAsked());
    EXPECT_THAT(std::vector(std::filesystem::directory_iterator(DataFolder::Path()), {}), SizeIs(1));
    // The one file left may contain neither a text value nor an accepted flag.
    EXPECT_THAT(*Files::Read(DataFolder::Path() / "preferences.json"), Not(ContainsRegex(": \"|Accepted\": 1")));

    player->Choose("decline");
    player->Choose("goBack");
    // The second tap hits the same place once the popup has been answered and must do no harm. The
    // earlier refusal stays on record despite the consent.
    player->Tap(accept), player->Tap(accept);
    WaitForTheGame();
    EXPECT_TRUE(flags().didDenyConsentOnInitialPopup);
    EXPECT_THAT(notebook->calls, Not(IsEmpty()));
    EXPECT_EQ(PrivacyString(), "1---");

    Start();
    EXPECT_FALSE(IsAsked());
    phone.country = "US";
    Start();
    EXPECT_TRUE(IsAsked()) << "each law has its own answer";
}

TEST_F(Citizen, OfCaliforniaAcceptsWithOrWithoutSharing)
{
    // Only the third character varies. It is Y after opting out and accepting, and N again when
    // the player goes back before accepting.
    const std::pair<std::vector<const char*>, const char*> cases[] = {
        {{"accept"}, "1YNN"},
        {{"doNotSell", "accept"}, "1YYN"},
        {{"doNotSell", "goBack", "accept"}, "1YNN"},
    };
    phone.country = "US";
    for (const auto& [taps, privacyString] : cases)
    {
        // The old run ends before its folder is removed, and the next one finds nothing and asks
        // afresh.
        player.reset();
        std::filesystem::remove_all(DataFolder::Path());
        Start();
        for (const char* button : taps)
            player->Tap(std::string("consent/") + button);
        EXPECT_EQ(PrivacyString(), privacyString);

        // With the phone's copy wiped, the string can only come from what the game itself saved.
        phone.sharedPreferences.clear();
        Start();
        EXPECT_FALSE(IsAsked());
        EXPECT_EQ(PrivacyString(), privacyString);
    }

    player.reset();
    // The choice was accepted above, so without this leftover marker no question would be asked.
    Files::Write(DataFolder::Path() / "KVNDeletionUnderWay", "");
    Start();
    EXPECT_TRUE(IsAsked()) << "the last run was ended in the middle of a deletion";
}

TEST_F(Citizen, KeepsThePopupThroughATurnAndNeverConsentsByADoubleTap)
{
    struct Case
    {
        const char *country, *refuse, *second;
    };
    for (const auto& [country, refuse, second] : {Case{"AT", "decline", "declined"}, {"US", "doNotSell", "optOut"}})
        for (const char* device : {"small-phone", "long-phone", "tablet"})
            for (const ScreenOrientation held : {Portrait, LandscapeLeft})
            {
                SCOPED_TRACE(std::string(country) + " " + device + (held == Portrait ? " upright" : " sideways"));
                phone.country = country;
                Start(device, held);
                const Vector2 accept = player->PlaceOf("accept");
                player->Tap(refuse);
                player->Turn(held == Portrait ? LandscapeLeft : Portrait);
                EXPECT_TRUE(player->CanTouch(std::string(second) + "/goBack"));
                player->Turn(held);
                // The button to go back must not lie where accept was, or will be again. Otherwise
                // a double tap on it would go back with the first tap and consent with the second.
                EXPECT_FALSE(player->Find("goBack")->uiRect()->ContainsScreenPoint(accept));

                const Vector2 goBack = player->PlaceOf("goBack");
                player->Tap(goBack), player->Tap(goBack);
                EXPECT_FALSE(flags().HasUserConsented());
            }
}

TEST_F(Citizen, ScrollsToTheLinksOnASmallPhoneHeldSideways)
{
    const auto scrollDown = [this]
    {
        const Vector2 middle = player->PlaceOf("consent/body");
        player->Drag(middle - Vector2(0, 200), middle + Vector2(0, 200), 0.1f);
        // The scrolling has to come to rest, since the place of a link is worked out anew at the
        // tap.
        player->Wait(2);
    };
    const auto tapLink = [this](const char* id) { player->Tap(PlaceOfLink(*player->Find("consent/text"), id)); };

    phone.country = "AT";
    Start("small-phone", LandscapeLeft);
    // The taps go to where the links would be, below the visible part of the text, and must open
    // nothing.
    tapLink("PP"), tapLink("TOS");
    EXPECT_THAT(player->openedAddresses, IsEmpty()) << "they are out of view";
    scrollDown();
    tapLink("PP"), tapLink("TOS");
    EXPECT_THAT(player->openedAddresses, ElementsAre(EndsWith(".example/privacy"), EndsWith("/terms-and-service")));

    phone.country = "US";
    // With the same language the Californian popup is German, while the Austrian one stays
    // English.
    phone.language = "de";
    Start("small-phone", LandscapeLeft);
    EXPECT_THAT(player->Reads("consent/text"), StartsWith("Willkommen"));
    scrollDown();
    tapLink("CCPA");
    // This link leads to the choice about selling data, not to the page of disclosures.
    EXPECT_TRUE(player->Sees("optOut"));
    EXPECT_FALSE(player->Sees("disclosure"));
}

TEST_F(Citizen, IsToldWhenThePopupIsBrokenAndGetsNoGame)
{
    const OwnAssets assets;
    std::filesystem::remove_all(assets.folder);
    std::filesystem::copy(assets.original, assets.folder, std::filesystem::copy_options::recursive);
    // An empty screen leaves the popup without one of its parts. The game must then refuse to run
    // instead of starting without having asked.
    assets.Write("screens/consent/declined.xml", "<ui/>");
    ConsoleWatch::ExpectError("has no VYKUserDataRightsConsentRevokedPopup");
    Start();
    player->Wait(1);
    EXPECT_TRUE(player->Sees("loading/failure"));
    EXPECT_FALSE(IsAsked() || KVNAppManager::instance());
    // The player belongs to the fixture and would outlive the local assets, so it is ended while
    // they still exist.
    player.reset();
}
