/*
 * Plays the end of a won game from the solved board to the results and checks experience, levels,
 * titles, skins and saved data on the way. A test opens the game at a level and an experience
 * within it, solves the board, waits for a moment by the name of an object and then reads the
 * screen or taps. The banner comes first, then a level popup if a level was reached, then the
 * results. The parameterized test repeats this with taps and turns in between, which may change
 * the way but not the numbers. Links that restore levels go through the shared Phone and are
 * cleared once they are used.
 */
#include <gmock/gmock.h>

#include "Winner.h"
#include "core/save/KVNPrefbook.h"
#include "core/save/KVNSaveChain.h"
#include "core/values/KVNHash.h"
#include "device/Phone.h"
#include "engine/data/Fields.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "progression/VYKIProgressionScreens.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/bar/VYKTitleScrollList.h"

using testing::HasSubstr;

namespace
{
enum class Meddling
{
    None,
    TapsAllTheTime,
    TapsTheBanner,
    TapsAsTheBarComes,
    TapsAsItFills,
    TurnsAllTheTime
};

struct Win
{
    const char* story;
    unsigned startExp, expOfWin;
    const char *level, *exp;
    /// Empty when no level is reached.
    std::string popup;
};
// Level 1 takes 150 points, levels 2 and 3 take 200 each, and level 4 takes 250. So 100 + 730 =
// 830 points leave 830 - 800 = 30 in level 5.
const Win WINS[] = {
    {"NoLevel", 0, 100, "Level 1", "100/150 XP", ""},
    {"OneLevel", 100, 100, "Level 2", "50/200 XP", "Level 2, and a present!"},
    {"FourLevels", 100, 730, "Level 5", "30/250 XP", "Level 5, and a present!"},
};

std::string RestoreLinkTo(const std::string& level)
{
    // The hash covers the digits of the level followed by the salt from the settings, so each
    // level needs a hash of its own.
    return "cats://launch?prgrst=" + level + "&prgrsth=" + CalcMD5(level + Settings::Text("progressionRestoreSalt"));
}

struct EndOfGame : Winner, testing::WithParamInterface<std::tuple<Win, Meddling>>
{
    // Has to be called before the board is solved, since the win is what hands out these points.
    void SetExpOfAWin(unsigned exp)
    {
        Component& manager = progression();
        void* levelData = manager.componentClass().fields().Find("levelData")->valueIn(&manager);
        // The cast from void* checks nothing: the field has to be named levelData and to hold
        // exactly this type.
        static_cast<VYKProgressionLevelData*>(levelData)->expEarnedOnGameWon = exp;
    }

    // Plays on frame by frame until the object named by end is seen, and meddles in its own way
    // meanwhile. The loop looks before it taps, so no tap lands on the screen that was waited for.
    void MeddleUntil(const std::string& end, Meddling meddling)
    {
        const Vector2 onTheBoard(500, 900);
        int framesOfExp = 0;
        for (int frame = 1; !Sees(end); ++frame)
        {
            // At 60 frames a second this gives up after ten seconds. The assertion leaves only
            // this function, not the test that called it.
            ASSERT_LT(frame, 600) << "it never came to " << end;
            // Counts the frames in which the banner is visible, so the fifth and the eightieth are
            // measured from its coming and not from the win.
            framesOfExp += Sees("xpBanner");
            if (meddling == Meddling::TapsAllTheTime || (meddling == Meddling::TapsTheBanner && frame == 60) ||
                (meddling == Meddling::TapsAsTheBarComes && framesOfExp == 5) ||
                (meddling == Meddling::TapsAsItFills && framesOfExp == 80))
                Tap(onTheBoard);
            // Frame 25 turns the phone sideways, frame 50 turns it back, and so on.
            if (meddling == Meddling::TurnsAllTheTime && frame % 25 == 0)
                Turn(frame % 50 ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
            NextFrame();
        }
    }
};
}  // namespace

TEST_P(EndOfGame, ArrivesAtTheResultsWithTheRightNumbers)
{
    const auto& [win, meddling] = GetParam();
    OpenAt(1, win.startExp);
    SetExpOfAWin(win.expOfWin);
    board.Solve();

    // A popup stands in the way of the results until it is answered, so the wait ends there if a
    // level is reached.
    MeddleUntil(win.popup.empty() ? "results" : "levelUp", meddling);
    EXPECT_EQ(Read("xpBar/level"), win.level);
    EXPECT_EQ(Read("xpBar/xp"), win.exp);
    EXPECT_FALSE(Sees("xpBanner") || Sees("spark"));
    if (!win.popup.empty())
    {
        Wait(1.5f);
        EXPECT_EQ(Read("levelUp/title"), win.popup);
        Tap("levelUp/primary");
    }
    Wait(1);
    EXPECT_TRUE(Sees("results"));
    EXPECT_FALSE(Sees("levelUp") || Sees("xpBar"));
    // Every story starts in level 1, so the points within the level are also the total.
    EXPECT_EQ(progression().GetTotalPlayerExp(), win.startExp + win.expOfWin);
}

// Each win is played with each kind of meddling. The test names end in the number of the enum
// value, for example OneLevel3, so reordering Meddling renames them.
INSTANTIATE_TEST_SUITE_P(Played, EndOfGame,
    testing::Combine(
        testing::ValuesIn(WINS), testing::Values(Meddling::None, Meddling::TapsAllTheTime, Meddling::TapsTheBanner,
                                     Meddling::TapsAsTheBarComes, Meddling::TapsAsItFills, Meddling::TurnsAllTheTime)),
    [](const auto& info)
    { return std::get<Win>(info.param).story + std::to_string(static_cast<int>(std::get<Meddling>(info.param))); });

TEST_F(Winner, SeesTheBarCountUpThroughTheLevelAndGetsTheTitleAfterwards)
{
    OpenAt(2, 150);
    board.Solve();
    WaitFor("xpBanner");
    EXPECT_EQ(Read("xpBanner/front"), "+100 XP");

    std::vector<std::string> told;
    bool hasHeardTheLevel = false;
    for (; Sees("xpBanner"); NextFrame())
    {
        EXPECT_EQ(Read("xpBar/title"), "Newborn kitten");
        const std::string now = Read("xpBar/level") + ": " + Read("xpBar/xp");
        // Keeps each state of the bar once, however many frames it lasts.
        if (told.empty() || told.back() != now)
            told.push_back(now);
        // The sound may be over before the banner goes, so hearing it in one frame is enough.
        hasHeardTheLevel |= Hears("progressionBarLevelUp");
    }
    EXPECT_EQ(told.front(), "Level 2: 150/200 XP");
    // The 150 points and 100 new ones are 250. Level 2 takes 200 of them, and 50 are left for
    // level 3.
    EXPECT_EQ(told.back(), "Level 3: 50/200 XP");
    // Many states in between show that the bar counts up and doesn't jump.
    EXPECT_GT(told.size(), 20u);
    EXPECT_TRUE(hasHeardTheLevel);
    EXPECT_EQ(Read("xpBar/title"), "Sleepy kitten");
    Wait(1.5f);
    EXPECT_THAT(Read("levelUp/text"), HasSubstr("Sleepy kitten"));
}

TEST_F(Winner, HasLevelAndTitleSavedBeforeTheyAreShown)
{
    OpenAt(2, 150);
    board.Solve();
    WaitFor("xpBanner");

    // A second prefbook reads the files afresh, so it sees only what the running game has already
    // written.
    KVNPrefbook save(std::make_shared<KVNSaveChain>(DataFolder::Path(), Settings::Text("saveKey")));
    save.LoadPrefs();
    EXPECT_EQ(save.GetUInt("Progression_Level", 0), 3u);
    EXPECT_EQ(save.GetInt("Progression_Title_ID", 0), 1);
    EXPECT_EQ(save.GetInt("KVNStat.wins", 0), 1);
}

TEST_F(Winner, HasTheNewSkinSavedOnceThePopupHasGone)
{
    OpenAt(1, 100);
    board.Solve();
    WaitFor("levelUp");
    Wait(1.5f);
    TapAndWait("levelUp/primary");
    EXPECT_THAT(BoardPlayer::ReadSave().GetString("CatManager_CatSkinDefinitionsList", ""), HasSubstr("rusty_pirate"));
}

TEST_F(Winner, FindsNothingOfAWinOnABoardThatInterruptsIt)
{
    OpenAt(1, 100);
    // A win brings 100 points. The first leads from 100 to 200 and passes the 150 of level 1. With
    // the 50 added below, the second arrives at 350, which just completes level 2. The third ends
    // at 500, short of the next level at 550, so the results come without a popup.
    for (const char* moment : {"xpBanner", "levelUp", "results"})
    {
        SCOPED_TRACE(moment);
        board.Solve();
        WaitFor(moment);
        Wait(0.5f);
        board.Deal("first-heart");
        board.WaitForCats();
        Wait(1);
        EXPECT_TRUE(board.CanPlay());
        EXPECT_FALSE(Sees("xpBanner") || Sees("xpBar"));
        EXPECT_FALSE(progression().HasRecentUnlock()) << "no confetti for it after the next win";
        progression().AddExpToPlayer(50);
    }
}

TEST_F(Winner, GetsALostLevelBackByTheLinkThatOpensTheGame)
{
    // The link has to be there before the game opens, because it is read on the way in.
    Phone::instance().launchLink = RestoreLinkTo("40");
    OpenAt(2, 150);
    Phone::instance().launchLink.clear();
    EXPECT_EQ(progression().playerLevel(), 40u);
}

TEST_F(Winner, SeesTheLevelAtOnceThatALinkBringsBackWhileTheBarShows)
{
    OpenAt(2);
    TapAndWait("toolbar/play");
    // Losing and regaining focus stands for leaving the game and coming back by a link.
    engine.SetFocus(false);
    Phone::instance().launchLink = RestoreLinkTo("40");
    engine.SetFocus(true);
    Phone::instance().launchLink.clear();
    EXPECT_EQ(Read("xpBar/level"), "Level 40");
}

TEST_F(Winner, TriesANewSkinOnOnceHoweverOftenTheAnswerComes)
{
    OpenAt(1, 100);
    int numAdopted = 0;
    const Subscription counting = cats().onSkinAdopted.Subscribe([&](std::string) { ++numAdopted; });
    board.Solve();
    WaitFor("levelUp/primary");
    Wait(0.5f);

    // The place is remembered, as the button may be gone by the second tap.
    const Vector2 button = PlaceOf("levelUp/primary");
    Tap(button);
    PressBack();
    // Tap, back and tap are three answers to one popup, and only one may put the skin on.
    Tap(button);
    Wait(1);
    EXPECT_EQ(SkinOfRusty(), "cat_rusty_pirate");
    EXPECT_EQ(numAdopted, 1);
    EXPECT_TRUE(Sees("results"));
}

TEST_F(Winner, PutsANewSkinOffAndIsRemindedUntilTheCollectionIsOpened)
{
    OpenAt(1, 100);
    board.Solve();
    WaitFor("levelUp/secondary");
    Wait(0.5f);
    Tap("levelUp/secondary");
    Wait(3);
    Tap("results/next");
    board.WaitUntil([&] { return board.CanPlay() && CanTouch("toolbar/looks"); }, "the next board");
    Wait(0.5f);

    EXPECT_EQ(SkinOfRusty(), "cat_rusty");
    EXPECT_FALSE(progression().HasRecentUnlock());
    // The reminder outlasts the popup and the next board, and goes once the collection has been
    // opened.
    EXPECT_TRUE(Sees("toolbar/looks/badge"));
    TapAndWait("toolbar/looks");
    TapAndWait("collection/done");
    EXPECT_FALSE(Sees("toolbar/looks/badge"));
}

TEST_F(Winner, GetsASkinOfTheOtherFamilyPutBy)
{
    OpenAt(1, 100);
    cats().SwitchToSkinType(NimbrelCatManager::SkinType::Block);
    Wait(0.2f);
    board.Solve();
    WaitFor("levelUp/primary");
    Wait(0.5f);
    // The new skin belongs to the cats while the blocks are in use, so there is nothing to try on
    // now and the popup offers a single button. The skin still has to be worn when the cats come
    // back.
    EXPECT_EQ(Read("levelUp/primary/label"), "Continue");
    EXPECT_FALSE(Sees("levelUp/secondary"));
    TapAndWait("levelUp/primary");

    EXPECT_EQ(SkinOfRusty(), "block_rusty");
    cats().SwitchToSkinType(NimbrelCatManager::SkinType::Cat);
    Wait(0.2f);
    EXPECT_EQ(SkinOfRusty(), "cat_rusty_pirate");
}

TEST_F(Winner, PicksAnOlderTitleAndClosesTheListBeforeThePopup)
{
    OpenAt(2, 150);
    board.Solve();
    WaitFor("levelUp/primary");
    EXPECT_TRUE(Sees("xpBar/news"));
    TapAndWait("xpBar/open");
    EXPECT_TRUE(Sees("title1/selected") && Sees("title1/new"));
    // The next locked title shows only the shape of its words and its level. The one after it
    // isn't listed at all.
    EXPECT_EQ(Read("title2/name"), "?????? ??????");
    EXPECT_EQ(Read("title2/level"), "Level 5");
    EXPECT_FALSE(IsInUse("title2") || Sees("title3"));

    TapAndWait("title0");
    EXPECT_EQ(Read("xpBar/plate/title"), "Newborn kitten");
    EXPECT_TRUE(Sees("title0/selected") && !Sees("title1/selected"));

    // The list lies over the popup, so the first back closes the list and the second one the
    // popup.
    PressBack();
    Wait(0.5f);
    EXPECT_TRUE(Sees("levelUp"));
    EXPECT_FALSE(Sees("xpBar/titles") || Sees("xpBar/news") || progression().GetNumNewTitles());
    PressBack();
    Wait(1);
    EXPECT_TRUE(Sees("results"));
}

TEST_F(Winner, FindsEveryTitleInALongListAlsoSideways)
{
    OpenAt(1);
    progression().AddExpToPlayer(static_cast<unsigned>(progression().GetRemainingExpThresholdForPlayerLevel(260)));
    const std::string worn = "title" + std::to_string(progression().GetSelectedTitle().titleId);
    TapAndWait("toolbar/play");
    TapAndWait("xpBar/open");
    EXPECT_TRUE(CanTouch(worn));
    // Only rows near the view exist as objects, however many titles level 260 has brought.
    EXPECT_LT(Find("xpBar/rows")->children().size(), 15u);

    Turn(ScreenOrientation::LandscapeLeft);
    // Dragging upwards from the last title pulls the list past its end, and turning the phone then
    // changes the size of the view as well.
    Drag(PlaceOf(worn), PlaceOf(worn) + Vector2(0, 250), 0.05f);
    Wait(1);
    Turn(ScreenOrientation::Portrait);
    NextFrame();
    const Vector2 placeAtTheEnd = PlaceOf(worn);
    Wait(1);
    EXPECT_EQ(PlaceOf(worn), placeAtTheEnd) << "the list doesn't spring back to its end";

    Turn(ScreenOrientation::LandscapeLeft);
    // Flicks downwards until the first title can be touched. The limit of 100 keeps a list that
    // doesn't move from hanging the test.
    for (int flick = 0; flick < 100 && !CanTouch("title0"); ++flick)
    {
        const Vector2 middle = PlaceOf("xpBar/view");
        Drag(middle + Vector2(0, 250), middle - Vector2(0, 250), 0.05f);
        Wait(0.5f);
    }
    Wait(1);
    Turn(ScreenOrientation::Portrait);
    EXPECT_TRUE(CanTouch("title0")) << "the top is a place like any other";
    VYKProgressionController& bar = VYKIProgressionScreens::Current().GetProgressionBar();
    bar.HideProgressionUI();
    Wait(1);
    bar.ShowProgressionUI(/*isInteractable*/ true);
    Wait(1);
    TapAndWait("xpBar/open");
    EXPECT_TRUE(CanTouch("title0")) << "it wasn't the player who closed the list";

    TapAndWait("title0");
    EXPECT_EQ(Read("xpBar/plate/title"), "Newborn kitten");
    // Tapping the title that is already worn closes the list.
    TapAndWait("title0");
    EXPECT_FALSE(Sees("xpBar/titles"));
    bar.SetTitlesScrollPercent(0.5f);
    EXPECT_LT(bar.GetTitlesScrollPercent(), 0) << "a list that still springs back has not been scrolled";

    TapAndWait("playMenu/cancel");
    EXPECT_FALSE(Sees("xpBar"));
}

TEST(LockedTitle, KeepsOnlyTheLengthOfItsWords)
{
    // Each character becomes one question mark, whether it takes one byte or four, and the
    // no-break space counts as a gap between words like a plain one.
    EXPECT_EQ(VYKTitleScrollList::ObfuscateLockedTitleName("Köt\u00A0猫𠮷 x", "?"), "??? ?? ?");
}

TEST_F(Winner, TheBarAnswersEveryCallerOnce)
{
    OpenAt(1);
    VYKProgressionController& bar = VYKIProgressionScreens::Current().GetProgressionBar();
    std::string heard;
    // The word is copied because say has returned long before the bar calls back, while heard is
    // shared by all the callbacks.
    const auto say = [&](const char* word) { return [&heard, word] { heard += word; }; };

    bar.HideProgressionUI(say("hidden "));
    bar.ShowProgressionUI(/*isInteractable*/ false, say("turned "));
    bar.HideProgressionUI(say("back "));
    bar.ShowProgressionUI(/*isInteractable*/ false, say("shown "));
    Wait(1.5f);
    // Hiding and showing cut each other short here, yet each caller is told once and in the order
    // of the calls.
    EXPECT_EQ(heard, "hidden turned back shown ");

    heard.clear();
    progression().AddExpToPlayer(150, /*doQueueDelta*/ true);
    // A queued delta keeps telling of the level before the gain until it is taken off the queue,
    // so the bar can start from there.
    EXPECT_EQ(progression().GetDeltaCurrentLevel(), 1u);
    EXPECT_TRUE(progression().GetDeltaWillLevel());
    bar.StartProgressionAnimation(bar.object(), 150, say("filled "));
    bar.StartProgressionAnimation(bar.object(), 150, say("busy "));
    Wait(6);
    // The second call comes while the bar is filling and is answered first. The first one hears
    // back when the bar is full.
    EXPECT_EQ(heard, "busy filled ");
    EXPECT_TRUE(progression().DequeueProgressionDeltaQueue());
    EXPECT_EQ(progression().GetDeltaCurrentLevel(), 2u);
}

TEST_F(Winner, SeesTheRewardOfAWinBeforeBackTakesItThoughALinkRestoresLevelsMeanwhile)
{
    // With 90 points, a win of 100 passes the 150 of level 1 and brings the skin, before the link
    // raises the level to 40.
    OpenAt(1, 90);
    board.Solve();
    VYKProgressionManager::AttemptRestoreFromUrl(
        "game://launch?prgrst=40&prgrsth=" + CalcMD5("40" + Settings::Text("progressionRestoreSalt")));
    WaitFor("levelUp");
    Wait(0.5f);
    PressBack();
    Wait(1.5f);
    ASSERT_TRUE(Sees("levelUp"));
    // After the first back a popup is still up although no delta is waiting any more, and the next
    // back puts the skin on.
    EXPECT_FALSE(progression().PeekProgressionDeltaQueue());
    PressBack();
    Wait(0.5f);
    EXPECT_EQ(SkinOfRusty(), "cat_rusty_pirate");
}
