// What a player hears of the whole game.

#include <set>

#include <gmock/gmock.h>

#include "Player.h"
#include "engine/scene/SceneObject.h"
#include "robots/BoardPlayer.h"

using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::UnorderedElementsAre;

namespace
{
/// Notes every kind of sound: "music", "pickup" for any cat's, "levelWinIntro".
struct Recorder : Component
{
    std::set<std::string> kinds;

    // Collects in every frame, so a short sound that begins and ends between two checks is still
    // noted.
    void DoFrame(float) override
    {
        for (const std::string& clip : Engine::instance().mixer().SoundingClips())
        {
            // Voices carry a word in front that is dropped, so a voice named "tom_pickup_2" counts
            // as "pickup". Without an underscore find() gives npos, adding 1 wraps to 0, and the
            // name stays whole.
            const std::string name = std::filesystem::path(clip).stem();
            const std::string words = clip.starts_with("sound/voices") ? name.substr(name.find('_') + 1) : name;
            kinds.insert(clip.starts_with("sound/music") ? "music" : words.substr(0, words.find('_')));
        }
    }
};

struct Listener : Player
{
    BoardPlayer board{*this};
    // Added before the constructor's body opens the game, so the sounds of the opening are noted
    // as well.
    Recorder& recorder = world.root().AddComponent<Recorder>();

    Listener() { board.OpenGameOn("first-heart"); }

    /// Of what has sounded since the last time.
    std::set<std::string> Heard() { return std::exchange(recorder.kinds, {}); }
    /// Of what sounds once all that is short has died away.
    std::set<std::string> StillHeard()
    {
        // The first call of Heard() throws away what was noted during the wait; the tenth of a
        // second after it then catches just what goes on sounding.
        Wait(2.5f);
        Heard();
        Wait(0.1f);
        return Heard();
    }

    /// Lays the second cat where the first belongs, and the first on top.
    void StartAQuarrel()
    {
        board.Drop(1, board.SolutionCellOf(0));
        board.WaitForCats();
        board.Drop(0, board.SolutionCellOf(0));
        Wait(1);
    }
    // Leaves the settings open, so the caller has to press back before playing on.
    void Switch(const std::string& setting)
    {
        Tap("header/gear");
        Wait(1);
        Tap("SETTINGS_MENU/" + setting);
    }
    void WinAndGoOn()
    {
        board.Solve();
        board.WaitUntil([&] { return Sees("results") && CanTouch("results/next"); }, "the results");
        Wait(2.5f);
        // The music must rest while the results are up. This asks for what sounds now, not for
        // what the recorder has gathered.
        EXPECT_FALSE(Hears("sound/music"));
        Tap("results/next");
        board.WaitUntil([&] { return board.CanPlay(); }, "the next board");
    }
};
}  // namespace

TEST_F(Listener, HearsACatInTheFrameOfTheTouch)
{
    Press(board.PlaceOfCat(0));
    EXPECT_TRUE(Hears("pickup"));
}

TEST_F(Listener, HearsEveryStepOfAGame)
{
    // An exact match is possible here because the short sounds have died away. The steps below
    // name just the sounds they need, as music and voices mix in.
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music"));

    StartAQuarrel();
    EXPECT_THAT(Heard(), IsSupersetOf({"pickup", "genericPutdownHook", "invalid", "catComplainingLoop"}));

    Tap(board.PlaceOfCat(0));
    Wait(1);
    Tap("toolbar/clear");
    Wait(1);
    Tap("toolbar/hint");
    Wait(1);
    EXPECT_THAT(Heard(), IsSupersetOf({"returnToBarHook", "hintButtonSound"}));

    WinAndGoOn();
    EXPECT_THAT(Heard(), IsSupersetOf({"putdown", "levelWinIntro", "progressionBarXpAddDone", "resultScreenShow",
                             "levelWinLoopCats", "resultsNextPuzzleSound", "puzzleOutroSound", "levelStartStinger"}));
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music"));
}

TEST_F(Listener, HearsNoComplaintAndNoMusicBehindAMenuHoweverThePhoneIsTurned)
{
    StartAQuarrel();
    Tap("header/gear");
    Wait(1);
    EXPECT_THAT(Heard(), IsSupersetOf({"defaultButtonTapSound", "windowInSound"}));
    Turn(ScreenOrientation::LandscapeLeft);
    // The quarrel is still unsettled, so its loop has to fall silent behind the menu and, as the
    // next check shows, come back with the music when the menu closes.
    EXPECT_THAT(StillHeard(), IsEmpty());

    PressBack();
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music", "catComplainingLoop"));

    engine.SetPaused(true);
    Wait(1);
    EXPECT_EQ(loudness(), 0);
    engine.SetPaused(false);
    Turn(ScreenOrientation::Portrait);
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music", "catComplainingLoop"));

    // Settles the quarrel by taking up the first cat and clearing the board, after which the
    // complaint must not return.
    Tap(board.PlaceOfCat(0));
    Wait(1);
    Tap("toolbar/clear");
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music"));
}

TEST_F(Listener, HearsOnlyMusicWithSoundsOff)
{
    Switch("Sounds");
    // Silence, although the music is still switched on: it rests behind the menu.
    EXPECT_THAT(StillHeard(), IsEmpty());
    PressBack();
    Wait(1);
    StartAQuarrel();
    WinAndGoOn();
    // An exact match over the quarrel and the win together, so a single stray effect would fail
    // it.
    EXPECT_THAT(Heard(), UnorderedElementsAre("music"));
}

TEST_F(Listener, HearsNoMusicWithMusicOffAndATasteOfItWhenItIsBack)
{
    Switch("Music");
    EXPECT_THAT(StillHeard(), IsEmpty());
    PressBack();
    Wait(1);
    WinAndGoOn();
    Wait(1);
    // StillHeard() emptied the notes after the switch, so music from before it can't count. The
    // cats' loop at the win must be silent along with the music.
    EXPECT_THAT(Heard(), testing::Each(testing::Not(testing::AnyOf("music", "levelWinLoopCats"))));

    Switch("Music");
    EXPECT_THAT(StillHeard(), UnorderedElementsAre("music"));
    // The first call listens about 2.5 seconds after the switch and the second about 5.1, so the
    // taste has to end between the two while the menu stays open.
    EXPECT_THAT(StillHeard(), IsEmpty());
}
