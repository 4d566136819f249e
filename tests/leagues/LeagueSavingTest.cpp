/*
 * Checks what survives outside a running session: the saved league, and links that lift a player
 * to a tier. A save has to come back unchanged when it is sound, and as a league that can be
 * played when it is damaged. Links carry a tier and a hash of it with a salt. They may raise the
 * player but never lower them, and they wait while a game is on.
 */
#include "LeagueRules.h"

#include "ConsoleWatch.h"
#include "core/values/KVNHash.h"
#include "engine/basics/Random.h"
#include "engine/files/Settings.h"

using testing::IsEmpty;

TEST_F(LeagueRules, ComeBackAsTheyWere)
{
    GiveHuman(120);
    leagues.UpdateLeaguesPromotionParticipantLogic();
    Win();
    const std::vector<int> ids = Ids();
    const int opponent = leagues.GetActiveLeaguesPlayer(1)->uniqueId;

    SaveAndLoad();
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 1);
    EXPECT_EQ(Ids(), ids);
    EXPECT_EQ(leagues.GetActiveLeaguesPlayer(1)->uniqueId, opponent);
    // 120 points from before the promotion and 30 for the win.
    EXPECT_EQ(human().currentPoints, 150);
    EXPECT_EQ(human().name.Say(), "Minka");
    // Before saving, this was 120. Loading sets it to the current points, so no change is left to
    // show.
    EXPECT_EQ(human().previousPoints, 150) << "the standings start from rest";
}

TEST_F(LeagueRules, RepairWhateverIsStored)
{
    // Damaged entries may be reported in the log, which would otherwise fail the test.
    ConsoleWatch::AllowErrors();
    GiveHuman(260);
    leagues.UpdateLeaguesPromotionParticipantLogic();
    Win();  // today's games are counted from now on
    leagues.SaveMyData(save);
    const KVNDictionaryStorage::Entries sound = save.entries();

    for (int round = 0; round < 2000; ++round)
    {
        KVNDictionaryStorage damaged;
        // Drawn once for each round, so that some saves are mostly broken and others almost sound.
        const int damage = Random::Int(1, 40);  // one entry in so many
        for (const auto& [key, value] : sound)
        {
            const bool isDamaged = Random::Int(0, damage) == 0;
            const int kind = Random::Int(0, 4);
            if (isDamaged && kind == 0)
                continue;
            if (isDamaged && kind == 1)
                damaged.SetString(key, "?");
            else if (isDamaged && kind == 2)
                damaged.SetInt(key, Random::Int(-2, 150));
            else if (isDamaged)
                damaged.SetInt(
                    key, Random::Int(0, 2) ? std::numeric_limits<int>::max() : std::numeric_limits<int>::min());
            else
                std::visit(
                    [&](const auto& content)
                    {
                        using Content = std::decay_t<decltype(content)>;
                        // Puts a sound entry back under its own type, so that a 64-bit value isn't
                        // cut down to an int.
                        if constexpr (std::is_same_v<Content, int>)
                            damaged.SetInt(key, content);
                        else if constexpr (std::is_same_v<Content, bool>)
                            damaged.SetBool(key, content);
                        else if constexpr (std::is_same_v<Content, std::int64_t>)
                            damaged.SetLong(key, content);
                    },
                    value);
        }
        leagues.LoadMyData(damaged);
        ASSERT_THAT(WhatIsWrong(), IsEmpty()) << round;
        // A repaired league has to get through a game as well, not just look right after loading.
        Win();
        ASSERT_THAT(WhatIsWrong(), IsEmpty()) << round;
    }
}

// Links

struct LeagueLinks : LeagueRules
{
    LeagueLinks()
    {
        Settings::Replace("leaguesRestoreSalt", "0123456789abcd");
        // The interface of this fixture has no definitions, which the first update reports.
        ConsoleWatch::ExpectError("Leagues Framlet Definitions are missing.");
        leagues.DoFirstUpdate();
    }
    ~LeagueLinks() override { Settings::Reset(); }

    static std::string Link(const std::string& tier, const std::string& salt = "0123456789abcd")
    {
        // The hash covers the tier's text followed by the salt, so a changed tier or another salt
        // no longer matches. The tier is text so that tests can also sign one that isn't a number.
        return "toy://launch?lrst=" + tier + "&lrsth=" + CalcMD5(tier + salt);
    }
};

TEST_F(LeagueLinks, OnlyRaise)
{
    VYKLeaguesManager::AttemptRestoreFromUrl(Link("2"));
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 2);
    // The points that end tier 1, and so the fewest with which a player can be in tier 2.
    EXPECT_EQ(human().currentPoints, 250);
    EXPECT_FALSE(human().isPromoting);
    EXPECT_FALSE(leagues.IsLeaguesInfoPopupDue());
    EXPECT_THAT(WhatIsWrong(), IsEmpty());
    // The first question after a restore is answered with no and uses that up, so the order of
    // these two lines matters.
    EXPECT_FALSE(leagues.ShouldShowAdForDeal());
    EXPECT_TRUE(leagues.ShouldShowAdForDeal());

    Win();
    VYKLeaguesManager::AttemptRestoreFromUrl(Link("1"));
    // Has no hash and is passed over without an error, as one in the log would fail the test.
    VYKLeaguesManager::AttemptRestoreFromUrl("toy://launch?lrst=3");
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 2);
    EXPECT_EQ(human().currentPoints, 280);
}

TEST_F(LeagueLinks, TakeNoPointsFromWhoIsAboutToMoveUp)
{
    GiveHuman(270);
    VYKLeaguesManager::AttemptRestoreFromUrl(Link("1"));
    // The 270 points have already earned tier 2, though the promotion hasn't run yet. The link
    // asks for less, so the points decide.
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 2);
    EXPECT_EQ(human().currentPoints, 270);
}

TEST_F(LeagueLinks, AreRefused)
{
    struct Case
    {
        const char* link;
        const char* error;
    };
    // "x" and "4" are signed with the right salt, so it is their value that gets them refused: one
    // isn't a number, and the highest tier is 3. The strings need names because the cases keep
    // only pointers to their text.
    const std::string forged = Link("2", "another salt"), noNumber = Link("x"), tooHigh = Link("4");
    for (const auto& [link, error] : {Case{forged.c_str(), "Leagues restore tier = 2."},
             Case{noNumber.c_str(), "Restore tier = x."}, Case{tooHigh.c_str(), "Restore tier = 4."}})
    {
        ConsoleWatch::ExpectError(error);
        VYKLeaguesManager::AttemptRestoreFromUrl(link);
    }
    Settings::Replace("leaguesRestoreSalt", "");
    ConsoleWatch::ExpectError("Leagues restore tier = 3.");
    VYKLeaguesManager::AttemptRestoreFromUrl(Link("3", ""));
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 0);
}

TEST_F(LeagueLinks, WaitForTheEndOfAGame)
{
    leagues.DealNextLeaguesGame();
    VYKLeaguesManager::AttemptRestoreFromUrl(Link("3"));
    // The game is still on, so this update leaves the link waiting.
    leagues.DoUpdate({});
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 0);

    // Play clears isGameActive at its end, and the next update can then carry out the restore.
    Win();
    leagues.DoUpdate({});
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 3);
}
