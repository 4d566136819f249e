/*
 * Checks the rights over one's own data after consent: asking for a copy, withdrawing or deleting,
 * and the Californian opt-out. A test installs the game for a country, which opens the list of
 * rights, then chooses rows and types the phrase for confirmation. The fixture lists the requests
 * the server got since it was last asked, what the services were told and which files remain.
 * Failures, late answers and offline changes are simulated around these steps. Deletions are
 * followed to the farewell, after which nothing may start again.
 */
#include <ranges>

#include <nlohmann/json.hpp>

#include "Citizen.h"
#include "ConsoleWatch.h"
#include "Matchers.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNPrefbook.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "device/services/KVNNotificationServices.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/files/Files.h"
#include "engine/system/Keyboard.h"
#include "robots/TestServer.h"
#include "services/consent/VYKUserDataRightsConfirmationController.h"
#include "services/consent/VYKUserDataRightsManager.h"
#include "shell/analytics/Analyst.h"

using namespace std::chrono_literals;

namespace
{
struct DataRights : Citizen
{
    // Set before any run starts, so calls made during the start are recorded too. The member is
    // ready because members are initialised before this body runs.
    DataRights() { phone.recordSink = notebook; }

    /// From an empty folder to the list of the player's rights.
    void Install(const char* country, std::string_view device = "small-phone")
    {
        phone.country = country;
        Start(device);
        player->Tap("consent/accept");
        WaitForTheGame();
        player->Settle();
        player->Choose("howToPlay/close");
        OpenTheList();
    }
    void Restart()
    {
        Start();
        WaitForTheGame();
        OpenTheList();
    }
    void OpenTheList()
    {
        WaitUntil([] { return KVNAnalyticsManager::instance()->isInitialized(); }, "analytics");
        player->Settle();
        for (const char* button : {"header/gear", "Legal", "UserData"})
            Choose(button);
    }
    /// Then waits until the server has answered and the screens stand still.
    void Choose(std::string_view button)
    {
        player->Tap(button);
        WaitForTheAnswer();
    }
    void WaitForTheAnswer()
    {
        player->Wait(0.2f);
        // Each round moves the clock by one second and plays one frame, so long server delays cost
        // little real time. The limit of 130 lies well above the longest delay used here, 70
        // seconds.
        for (int second = 0; player->Sees("blocker"); ++second)
        {
            ASSERT_LT(second, 130) << "the loading indicator stays";
            player->engine.clock().Sleep(1);
            player->NextFrame();
        }
        player->Settle();
    }
    void Confirm(const char* phrase, const std::string& button)
    {
        player->Type(phrase);
        Choose("confirmation/" + button);
    }
    // Flips the present choice rather than setting one, so calling it twice leads back to the
    // first.
    void ChangeTheOptOut()
    {
        for (const char* button : {"californiaRights", "choice", "californiaOptOut/done", "messageBox/button1"})
            Choose(button);
    }
    bool IsToldOfAnError() const { return player->Reads("messageBox/title") == "Something went wrong"; }

    /// What the data-rights server got since the last call: "POST /consent?c=AT&r=GDPR 200".
    Names NewRequests()
    {
        // The list starts after the requests already reported. Asking therefore uses them up, and
        // some tests call this only to discard what came before.
        Names lines;
        for (const TestServer::Request& request : TestServer::Received("/rights") | std::views::drop(numRequestsSeen))
        {
            // Only the question for the version goes without a token; it must be missing there and
            // present on all other requests.
            EXPECT_EQ(request.HeaderValue("ApplicationToken").empty(), request.path == "/rights/version");
            lines.push_back(FormatText("{0} {1}?{2} {3}", request.method, request.path.substr(std::strlen("/rights")),
                request.query, request.status));
        }
        numRequestsSeen += lines.size();
        return lines;
    }
    Names Told(std::string_view service) const
    {
        Names names;
        for (const ServiceCall& call : notebook->calls)
            if (call.service == service)
                names.emplace_back(call.name.empty() ? call.call : call.name);
        return names;
    }
    static Names FilesLeft()
    {
        Names names;
        // Folders are listed as well as files, so even an empty folder left behind would be
        // noticed.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder::Path()))
            names.push_back(entry.path().lexically_relative(DataFolder::Path()));
        return names;
    }
    static VYKUserDataRightsManager& manager() { return *VYKUserDataRightsManager::vykInstance(); }

    std::shared_ptr<Notebook> notebook = std::make_shared<Notebook>();
    std::size_t numRequestsSeen = 0;
};
}  // namespace

TEST_F(DataRights, AnAustrianAsksForACopyAndFollowsIt)
{
    Install("AT");
    EXPECT_FALSE(player->Sees("californiaRights"));
    EXPECT_THAT(NewRequests(), ElementsAre("POST /consent?c=AT&r=GDPR 200"));
    const TestServer::Request consent = TestServer::Received("/rights/consent").front();
    EXPECT_EQ(consent.contentType, "application/json");
    EXPECT_THAT(*consent.body, HasSubstr(R"({"value":"0123456789abcdef","type":"GID"})"));
    Names types;
    const auto body = nlohmann::json::parse(*consent.body);
    for (const auto& identifier : body["identifiers"])
        types.push_back(identifier["type"]);
    EXPECT_THAT(types, UnorderedElementsAre("GID", "zq_global_id", "AppsFlyerId", "GFBAppInstanceID", "TDUUID"))
        << "no advertising id: all who have none share one";

    Choose("userDataPortability");
    Confirm("copy my data", "copy");
    // The version is asked when the row is chosen. After the phrase the consent is sent once more,
    // and only then the request itself.
    EXPECT_THAT(NewRequests(),
        ElementsAre("GET /version? 200", "POST /consent?c=AT&r=GDPR 200", "POST /portability?c=AT&r=GDPR 200"));
    const std::string code = player->Reads("requestStatus/code");
    EXPECT_EQ(BoardPlayer::ReadSave().GetString("PortabilityRequestClaimCode", ""), code);
    Choose("webPage");
    EXPECT_THAT(player->openedAddresses, ElementsAre(EndsWith("/" + code)));
    // The consent was posted twice by now, but the confirmation may be reported only once.
    EXPECT_THAT(Told("Flurry"), AllOf(Contains("gdpr_confirm").Times(1), Contains("gdpr_portability_submit")));

    Restart();
    EXPECT_THAT(NewRequests(), IsEmpty()) << "the server knows of the consent";
    // The comparison respects capitals: "In Progress" counts as preparing, while "in progress" is
    // not recognised and reads as merely received.
    const std::pair<std::string, const char*> statuses[] = {
        {"Opened", "preparing"}, {"In Progress", "preparing"}, {"in progress", "received"}, {"Completed", "ready"}};
    for (const auto& [status, word] : statuses)
    {
        TestServer::Patch("/rights/portability", R"({"requestStatus": ")" + status + "\"}");
        Choose("userDataPortability");
        EXPECT_THAT(player->Reads("requestStatus/status"), HasSubstr(word));
        EXPECT_THAT(NewRequests(), ElementsAre("GET /version? 200", "GET /portability/" + code + "?c=AT&r=GDPR 200"));
        Choose("requestStatus/done");
    }

    // A request is valid for 365 days. The clock has run on since it was made, so the first check
    // stops a minute short, and two more minutes then take it past the limit.
    player->engine.clock().Sleep(std::chrono::seconds(365 * 24h - 1min).count());
    EXPECT_TRUE(manager().HasValidPortabilityRequest());
    player->engine.clock().Sleep(120);
    EXPECT_FALSE(manager().HasValidPortabilityRequest());
}

TEST_F(DataRights, AClaimCodeChangesNoPathAndNoLabel)
{
    Install("AT");
    // An empty answer, one that is not JSON, one without a code, and a code of two dots, which in
    // a path would mean the folder above, all count as failures.
    for (const char* unusable : {"", "<html>", "{}", R"({"claimCode": ".."})"})
    {
        TestServer::Answer("/rights/portability", unusable);
        Choose("userDataPortability");
        Confirm("copy my data", "copy");
        EXPECT_TRUE(IsToldOfAnError()) << unusable;
        Choose("messageBox/button1");
    }

    // A code with odd characters is accepted but must be escaped wherever it enters an address:
    // "/" becomes %2F, "?" %3F, "<" %3C and ">" %3E.
    TestServer::Answer("/rights/portability", R"({"claimCode": "../revoke?<b>"})");
    Choose("userDataPortability");
    Confirm("copy my data", "copy");
    // The label shows the "<b>" as it stands instead of reading it as formatting.
    EXPECT_FALSE(player->Find("requestStatus/code")->Need<Label>().readsTags);
    Choose("webPage");
    Choose("requestStatus/done");
    // A request now exists, so the same row asks for its status, which puts the code into the path
    // of a request to the server.
    Choose("userDataPortability");
    EXPECT_THAT(player->openedAddresses, ElementsAre(EndsWith("/..%2Frevoke%3F%3Cb%3E")));
    EXPECT_THAT(TestServer::Received("/rights").back().url, HasSubstr("/portability/..%2Frevoke%3F%3Cb%3E?c="));
}

TEST_F(DataRights, ThePhraseMustBeTypedAndSurvivesATurn)
{
    Install("AT", "phone");
    Choose("userDataDeleteMyData");
    Choose("messageBox/button2");
    const auto canConfirm = [this] { return player->Find("confirmation/delete")->Need<Button>().isInteractable(); };
    player->Type("Delete my dat");
    EXPECT_FALSE(canConfirm());
    // Neither going back nor a tap beside the box may close it or lose the beginning of the
    // phrase.
    player->GoBack(), player->TapBeside();
    Choose("confirmation/input");
    player->TurnSideways();
    // Joined, the pieces contain "Delete my datA": capitals do not matter, and the first piece
    // must have survived the turn for the phrase to be complete.
    player->Type("A and more");
    EXPECT_TRUE(canConfirm());
    player->TurnUpright();
    EXPECT_TRUE(canConfirm());
    player->PressKey(EditKey::Backspace);
    EXPECT_FALSE(canConfirm());

    EXPECT_TRUE(player->Sees("codeBelow") && !player->Sees("codeAbove"));
    Keyboard::instance().isOnScreen = true;
    // The phrase to copy moves above the field once the keyboard is on the screen, which is
    // noticed in the next frame.
    player->NextFrame();
    EXPECT_TRUE(player->Sees("codeAbove") && !player->Sees("codeBelow"));

    Choose("confirmation/cancel");
    EXPECT_FALSE(player->Sees("confirmation") || Keyboard::instance().isWanted());
    EXPECT_EQ(TestServer::Count("/rights/revoke"), 0);
}

TEST_F(MenuTest, AConfirmationWithoutAPhraseAsksForANumber)
{
    auto& screen = screens().InstantiateMultiLayoutUI<VYKUserDataRightsConfirmationController>(
        TemplatePath{"screens/rights/confirmation/screen.xml"});
    screen.SetCopyConfirmButton(Note("confirmed"));
    screens().ShowView(screen), Settle();
    // Eight digits without a leading zero, so from 10000000 to 99999999.
    EXPECT_THAT(Reads("codeBelow"), MatchesRegex("[1-9][0-9]{7}"));
    // The number is accepted with other text in front of it. The double tap afterwards must
    // confirm only once.
    Type("no. " + Reads("codeBelow"));
    const Vector2 button = PlaceOf("copy");
    Tap(button), Tap(button), Settle();
    EXPECT_THAT(diary, ElementsAre("confirmed"));
}

TEST_F(DataRights, EveryFailureIsToldAndKeepsEverything)
{
    struct Case
    {
        const char* story;
        std::function<void()> misbehave;
    };
    const auto goOffline = [this] { player->engine.application().simulatedNetwork = Network::None; };
    // These fail at the first question to the server, when a row is chosen, so no phrase is ever
    // asked for.
    const Case atTheStart[] = {
        {"offline", goOffline},
        {"silent", [] { TestServer::Hang("/rights/version"); }},
        {"down", [] { TestServer::Refuse("/rights/version", 503); }},
    };
    // These fail after the phrase was typed. Only a plain 200 from the address itself is success:
    // a 204 is a failure, and so is a redirect to a page that answers well.
    const Case afterTyping[] = {
        {"offline", goOffline},
        {"consent refused", [] { TestServer::Refuse("/rights/consent", 500); }},
        {"not quite 200", [] { TestServer::Refuse("/rights/revoke", 204); }},
        {"sent to a page that is fine", [] { TestServer::Redirect("/rights/revoke", "/time"); }},
        {"broken off", [] { TestServer::Drop("/rights/revoke"); }},
        {"too slow", [] { TestServer::Delay("/rights/revoke", 70); }},
    };
    const auto expectTheErrorBox = [this]
    {
        EXPECT_TRUE(IsToldOfAnError());
        Choose("messageBox/button1");
        EXPECT_TRUE(player->CanTouch("userDataDeleteMyData")) << "one box, and nothing else is left";
        // Server and network are put right again here, because the next case has to get as far as
        // its own failure.
        TestServer::Behave();
        player->engine.application().simulatedNetwork = Network::Local;
    };

    Install("AT");
    for (const auto& [story, misbehave] : atTheStart)
        for (const char* row : {"userDataPortability", "userDataDeleteMyData", "userDataRevocation"})
        {
            SCOPED_TRACE(std::string(story) + " " + row);
            misbehave();
            Choose(row);
            expectTheErrorBox();
        }
    for (const auto& [story, misbehave] : afterTyping)
    {
        SCOPED_TRACE(story);
        Choose("userDataDeleteMyData");
        Choose("messageBox/button2");
        // Comes after the row and the warning are passed, so that the question for the version
        // still succeeds.
        misbehave();
        Confirm("delete my data", "delete");
        expectTheErrorBox();
    }
    // Six cases ran, but offline and with the consent refused no deletion is sent, which leaves
    // four.
    EXPECT_EQ(TestServer::Count("/rights/revoke"), 4) << "none without the consent before it";

    // A new run shows that the failed deletions took nothing away: the consent is still known and
    // the install is not a fresh one.
    Start();
    EXPECT_FALSE(IsAsked());
    WaitForTheGame();
    EXPECT_FALSE(KVNAppManager::instance()->sessionInfo().isFreshInstall);
}

TEST_F(DataRights, RequestsWithoutAnyIdentifierFailAtOnceAndUnsent)
{
    phone.country = "AT";
    Start();
    player->Tap("consent/accept");
    WaitForTheGame();
    std::vector<bool> answers;
    const auto note = [&](bool success) { answers.push_back(success); };
    ConsoleWatch::ExpectError("no id today");
    manager().RegisterUserDataIdentifierProvider([](TextParameters&) { throw std::runtime_error("no id today"); });
    manager().DoDeleteMyData(note);
    // The answer is there before any time has passed, because a provider that throws ends the
    // request before it is sent.
    EXPECT_THAT(answers, ElementsAre(false));

    // Takes the place of the throwing provider, as the single identifier in the body shows. The
    // quotation mark in the value must arrive escaped.
    manager().RegisterUserDataIdentifierProvider([](TextParameters& ids) { ids.Set("GID", "a\"b"); });
    manager().DoGrantConsent(note);
    player->Settle();
    EXPECT_THAT(answers, ElementsAre(false, true));
    // The consent just granted is the first and only request; the failed deletion sent nothing.
    ASSERT_EQ(TestServer::Count("/rights"), 1);
    EXPECT_EQ(TestServer::Received("/rights")[0].body, R"({"identifiers":[{"value":"a\"b","type":"GID"}]})");
}

TEST_F(DataRights, AnOptOutReachesEverybodyAlsoWhenItIsMadeOffline)
{
    phone.advertisingId = "ours";
    Install("US", "tablet");
    EXPECT_FALSE(player->Sees("userDataRevocation") || player->Sees("LEGAL_MENU"));
    EXPECT_THAT(*TestServer::Received("/rights/consent").front().body, HasSubstr(R"({"value":"ours","type":"GAID"})"));
    EXPECT_THAT(NewRequests(), ElementsAre("POST /consent?c=US&r=CCPA&optOut=false 200"));
    // Choosing twice ends where it began, so being done needs neither a message nor a request.
    for (const char* button : {"californiaRights", "choice", "choice", "californiaOptOut/done"})
        Choose(button);
    EXPECT_FALSE(player->Sees("messageBox")) << "nothing has changed";
    EXPECT_THAT(NewRequests(), IsEmpty());

    player->engine.application().simulatedNetwork = Network::None;
    // The choice takes effect on the device at once, for the privacy string and the services,
    // although the server cannot be reached.
    ChangeTheOptOut();
    EXPECT_EQ(PrivacyString(), "1YYN");
    EXPECT_THAT(Told("Adwarden"), Contains("optOutCCPA"));
    EXPECT_THAT(Told("Flurry"), IsSupersetOf({"CCPAConfirm", "CCPAStatusChange"}));
    Choose("USER_DATA_MENU/done");
    EXPECT_TRUE(player->CanTouch("UserData")) << "a tablet goes back the way it came";

    // Discards what was recorded so far, so that the next list holds the new run alone.
    NewRequests();
    notebook->calls.clear();
    Restart();
    // The opt-out made offline is sent at the next start, and the services hear of it without
    // first being told the opposite.
    EXPECT_THAT(NewRequests(), ElementsAre("POST /consent?c=US&r=CCPA&optOut=true 200"));
    EXPECT_THAT(Told("Adwarden"), AllOf(Contains("optOutCCPA"), Not(Contains("optInCCPA"))));
    Choose("californiaRights");
    player->TurnSideways();
    EXPECT_TRUE(player->Sees("tick"));
}

TEST_F(DataRights, ALateAnswerToAnOutdatedChoiceAcknowledgesNothing)
{
    Install("US");
    for (const bool isNewerPostAccepted : {true, false})
    {
        TestServer::Delay("/rights/consent", 10);
        // The first change opts out and its answer is held back for 10 seconds. The second one
        // opts in again, so both rounds end with the same choice as they began.
        ChangeTheOptOut();
        isNewerPostAccepted ? TestServer::Behave() : TestServer::Refuse("/rights/consent", 500);
        ChangeTheOptOut();
        NewRequests();
        player->Wait(10);
        // By now the late answer has come. It belongs to the choice given up, so only an accepted
        // post of the present choice may count as acknowledged.
        EXPECT_EQ(flags().HasUserConsentBeenAcknowledged(), isNewerPostAccepted);
        EXPECT_THAT(NewRequests(), ElementsAre(HasSubstr("optOut=false"))) << "the present choice has the last word";
    }
}

TEST_F(DataRights, AfterAConfirmedDeletionNothingIsLeftAndNothingComesBack)
{
    struct Case
    {
        const char *country, *row, *phrase, *request;
    };
    const Case cases[] = {
        {"AT", "userDataRevocation", "withdraw consent", "POST /revoke?c=AT&r=GDPR 200"},
        {"US", "userDataDeleteMyData", "delete my data", "POST /revoke?c=US&r=CCPA 200"},
    };
    phone.notifications = SimulatedNotifications::Granted;
    // A file the game did not write must survive the deletion, which therefore cannot simply empty
    // the folder.
    Files::Write(DataFolder::Path() / "not ours", "--data may name any folder");
    for (const auto& [country, row, phrase, request] : cases)
    {
        SCOPED_TRACE(row);
        Install(country);
        // In the second round this also shows that the first deletion left no trace of an install.
        EXPECT_TRUE(KVNAppManager::instance()->sessionInfo().isFreshInstall);
        Choose(row);
        Choose("messageBox/button2");
        // Creates something to delete first: alarms, the saved state and a cached picture.
        // Otherwise the checks for emptiness below would prove little.
        VYKDailyChallengeManager::instance()->EnableNotifications({}, "test", /*askTheOS*/ true);
        KVNAppManager::instance()->SaveApplicationState();
        player->Settle();
        Files::Write(DataFolder::Cache() / "picture.png", "");
        EXPECT_THAT(FilesLeft(), Contains(HasSubstr("DailyChallengeCache")));
        EXPECT_THAT(KVNNotificationServices::alarms(), Not(IsEmpty()));
        // Keeps the request under way while the device is turned, the player goes back and the
        // game is paused.
        TestServer::Delay("/rights", 2);
        player->Type(phrase);
        // Uses the player's own way to choose, because the fixture's would wait for the answer and
        // leave no time for the disturbances.
        player->Choose("confirmation/delete");
        player->TurnSideways(), player->GoBack();
        player->engine.SetPaused(true), player->engine.SetPaused(false);
        WaitForTheAnswer();
        EXPECT_EQ(NewRequests().back(), request);
        EXPECT_THAT(FilesLeft(), ElementsAre("not ours"));

        notebook->calls.clear();
        const int numRequests = TestServer::Count();
        player->GoBack(), player->TapBeside();
        player->engine.SetPaused(true), player->engine.SetPaused(false);
        player->Wait(20);
        EXPECT_TRUE(player->Sees("farewell"));
        EXPECT_THAT(KVNNotificationServices::alarms(), IsEmpty());
        EXPECT_THAT(phone.sharedPreferences, IsEmpty());
        // Quitting is one more occasion at which a game might save, so files, calls and requests
        // are compared again after it.
        player->engine.Quit();
        player.reset();
        EXPECT_THAT(FilesLeft(), ElementsAre("not ours"));
        EXPECT_THAT(notebook->calls, IsEmpty());
        EXPECT_EQ(TestServer::Count(), numRequests);
        TestServer::Behave();
    }
}

TEST_F(DataRights, WhatArrivesAfterADeletionStartsNothing)
{
    // These answers take 40 seconds and are asked for while the game starts, so they are still
    // outstanding when the data is deleted.
    const std::pair<const char*, std::function<void()>> latecomers[] = {
        {"the remote configuration", [this] { phone.ads.secondsUntilParameters = 40; }},
        {"the server's time", [] { TestServer::Delay("/time", 40); }},
        {"the promotions", [] { TestServer::Delay("/xpromo", 40); }},
        {"their pictures", [] { TestServer::Delay("/img", 40); }},
    };
    for (const auto& [story, holdBack] : latecomers)
    {
        SCOPED_TRACE(story);
        // Undoes the delay of the case before; the new one is set before the start that sends the
        // request.
        phone.ads = {};
        TestServer::Behave();
        holdBack();
        Install("US");
        Choose("userDataDeleteMyData");
        Choose("messageBox/button2");
        Confirm("delete my data", "delete");
        ASSERT_TRUE(player->Sees("farewell"));

        notebook->calls.clear();
        const int numRequests = TestServer::Count();
        // Together with the wait this makes 60 seconds, more than the 40 of the delays, so the
        // latecomers have arrived when the checks are made.
        player->engine.clock().Sleep(30);
        player->Wait(30);
        player->TurnSideways(), player->TurnUpright();
        EXPECT_EQ(TestServer::Count(), numRequests);
        // Taking the banner away is the one thing the ad service may still be told.
        EXPECT_THAT(Told("Adwarden"), Each("clearBanner"));
        EXPECT_THAT(KVNNotificationServices::alarms(), IsEmpty());
        EXPECT_THAT(FilesLeft(), IsEmpty());
        EXPECT_FALSE(player->Sees("bannerAd"));
    }
}

TEST_F(DataRights, ADeletionThatLeavesSomethingOnTheDeviceIsNoSuccess)
{
    Install("AT");
    // A folder that is not empty stands among the game's saves and resists the deletion. The
    // server has agreed by then, but the player must still learn that something remained.
    std::filesystem::create_directories(DataFolder::Path() / "KVNPrefbookAside" / "stuck");
    ConsoleWatch::ExpectError("DeleteAllFilesOnDisk");
    ConsoleWatch::ExpectError("A save could not be deleted");
    Choose("userDataDeleteMyData");
    Choose("messageBox/button2");
    Confirm("delete my data", "delete");
    // The farewell has to stay through both attempts to leave it.
    player->GoBack(), player->TapBeside();
    EXPECT_THAT(player->Reads("farewell/text"), HasSubstr("could not be deleted")) << "and there is no playing on";
}
