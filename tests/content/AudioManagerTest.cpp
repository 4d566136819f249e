/*
 * Plays sounds and music through an engine whose mixer is read by hand, and compares what comes
 * out with what was asked for. A test asks a manager for something, lets time pass with Wait, then
 * looks at the names of the clips that sound or at the samples kept for the left ear. Wait carries
 * the samples, the file loads and the frames forward together, so a test moves at its own pace and
 * not at that of a sound card. The user settings and the list of hooks are shared instances that
 * outlive a single test. The music tests choose short clips as songs, so that a join between two
 * songs comes within seconds.
 */
#include <fstream>

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "Player.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNMusicManager.h"
#include "content/audio/KVNParticleAudioBase.h"
#include "content/audio/KVNStandardMusicProviderSO.h"
#include "content/audio/NimbrelAudioManager.h"
#include "content/audio/NimbrelMusicProviderSO.h"
#include "content/audio/VYKMusicProvider.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

using enum KVNMusicManager::MusicState;
using CatType = CatDefinition::CatType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
constexpr const char* TAP = "sound/effects/defaultButtonTapSound.ogg";
// Songs that are soon over.
constexpr const char *PHRASE = "sound/effects/levelWinIntro.ogg", *BRIDGE = "sound/effects/levelStartStinger.ogg";
constexpr int RATE = AudioClip::RATE;

/// The audio managers alone, and an ear that keeps every sample.
struct Ears : testing::Test
{
    // The engine stands first because the managers below are added to its world while the members
    // are being initialised. Wait does not touch the manual clock; a test that needs engine time
    // to pass, as the one with the particles does, has to advance it itself.
    Engine engine{std::make_unique<ManualClock>()};
    NimbrelAudioManager& audio = engine.world().root().AddComponent<NimbrelAudioManager>();
    KVNMusicManager& music = engine.world().root().AddComponent<KVNMusicManager>();
    NimbrelUserSettings& settings = NimbrelUserSettings::instance();
    const KVNAudioHookPtr tap = std::make_shared<KVNAudioHook>(TAP);
    // One entry for each sample pulled, so an index divided by RATE is the time in seconds since
    // the start, or since a test last cleared or replaced the list. Loudest counts on this.
    std::vector<float> heard;  // by the left ear

    Ears()
    {
        music.musicProvider = std::make_shared<NimbrelMusicProviderSO>();
        audio.DoFirstUpdate();
    }
    // The settings outlive the fixture, so a test that switches sounds off would silence the tests
    // after it if they were not switched on again here.
    ~Ears() override { settings.areSoundsEnabled = settings.isMusicEnabled = true; }

    // Time goes by in whole frames: at 50 a second, Wait(0.02) is one frame and Wait(0.1) is five.
    // A frame rate should divide RATE evenly, since the division drops the remainder and the
    // samples would then lag behind the frames. Long waits can use a lower rate to save frames.
    void Wait(double seconds, int framesASecond = 50)
    {
        const int count = RATE / framesASecond;
        const float frame = 1.0f / static_cast<float>(framesASecond);
        std::vector<float> pairs(2 * count);
        for (auto frames = std::lround(seconds * framesASecond); frames > 0; --frames)
        {
            // The samples are drawn before the frame is run, so a sound that was asked for just
            // before Wait can be heard from the very first sample, while one that is started by
            // the update is heard in the next round.
            engine.mixer().Pull(pairs.data(), count);
            for (int index = 0; index < count; ++index)
                heard.push_back(pairs[2 * index]);
            // Loading is brought to its end before the frame runs, so the results don't depend on
            // the speed of the disk.
            engine.fileWorker().Finish();
            engine.RunFrame();
            audio.DoUpdate({frame, frame});
        }
    }

    std::vector<std::string> Sounding() { return engine.mixer().SoundingClips(); }
    /// Between two moments, in seconds.
    float Loudest(double from, double to) const
    {
        // The second argument of subspan is a length and not an end, hence the difference. Both
        // moments must lie within what has been heard, and the part must not be empty.
        const auto part = std::span(heard).subspan(std::lround(from * RATE), std::lround((to - from) * RATE));
        // The projection compares absolute values, but max returns the sample itself, which may be
        // negative; so the sign has to be dropped once more.
        return std::abs(std::ranges::max(part, {}, [](float sample) { return std::abs(sample); }));
    }
    // With one phrase and one bridge the order is known beforehand: phrase, bridge, phrase and so
    // on. Call it before PlayMusic, because the first update is repeated here for the new
    // provider.
    void PlayOnly(const char* phrase, const char* bridge)
    {
        using Tracks = std::vector<VYKAudioHooks::Track>;
        music.musicProvider = std::make_shared<NimbrelMusicProviderSO>(Tracks{{phrase}}, Tracks{{bridge}});
        music.DoFirstUpdate();
    }
};

/// What the left ear hears of a clip that is played alone.
std::vector<float> SamplesOf(const char* path)
{
    // The voice is mixed straight into a silent buffer, past the managers, which makes the result
    // a yardstick for what they play. The samples lie in pairs, left before right, so the even
    // places are the left ear's. LoadData has to come before data() is asked for.
    const AudioClipPtr clip = AudioClip::Load(path);
    clip->LoadData();
    std::vector<float> pairs(2 * clip->samples()), left;
    Voice(clip->data(), 0, 1).Mix(pairs.data(), clip->samples(), 0);
    for (std::size_t index = 0; index < pairs.size(); index += 2)
        left.push_back(pairs[index]);
    return left;
}
}  // namespace

TEST_F(Ears, HearADelayedSoundAsOftenAsAskedAndToTheSample)
{
    int completions = 0;
    // Frames of a tenth of a second are far coarser than a sample. If the delay or the repeats
    // were timed by frames, gaps would appear and the comparison below would fail.
    audio.PlayAudioHook(tap, {.delay = 2, .timesToPlay = 3, .onPlayed = [&] { ++completions; }});
    Wait(4, /*framesASecond*/ 10);

    // Two seconds of delay are 2 * RATE zeros, followed by three passes without a gap. The resize
    // then fills up with zeros, so silence is also demanded after the last pass.
    std::vector<float> expected(2 * RATE);
    for (int pass = 0; pass < 3; ++pass)
        std::ranges::copy(SamplesOf(TAP), std::back_inserter(expected));
    expected.resize(heard.size());
    EXPECT_TRUE(heard == expected);
    EXPECT_EQ(completions, 1);
}

TEST_F(Ears, AreToldAtOnceWhenASoundIsRefused)
{
    int completions = 0;
    const KVNPlaySettings counted{.onPlayed = [&] { ++completions; }};
    tap->maxInstances = 2;
    // No time passes in this test, so these two sounds are still going at the end and have not
    // reported. The count of two comes from the refusals alone: one for the third instance, one
    // for the file that can't be found.
    EXPECT_TRUE(audio.PlayAudioHook(tap, counted) && audio.PlayAudioHook(tap, counted));
    EXPECT_FALSE(audio.PlayAudioHook(tap, counted));

    ConsoleWatch::ExpectError("sound/lost.ogg");
    EXPECT_FALSE(audio.PlayAudioHook(std::make_shared<KVNAudioHook>("sound/lost.ogg"), counted));
    EXPECT_EQ(completions, 2);
}

TEST_F(Ears, HearALoopUntilItIsStoppedWhateverItsCompletionDoes)
{
    int completions = 0;
    KVNAudioRequestPtr loop;
    // The completion stops the very request that is just reporting its end, and then throws. The
    // stop within the stop must not call it again, and the exception must end up as an error on
    // the console and not in the caller. The request is captured by reference, as it is assigned
    // after the lambda has been made.
    const auto stopAgainAndFail = [&]
    {
        ++completions;
        audio.StopRequest(loop, /*callCompletion*/ true);
        throw std::runtime_error("hairball");
    };
    loop = audio.PlayAudioHook(tap, {.timesToPlay = KVNAudioRequest::INFINITE_LOOP, .onPlayed = stopAgainAndFail});
    Wait(2);
    EXPECT_THAT(Sounding(), ElementsAre(TAP));

    ConsoleWatch::ExpectError("hairball");
    audio.StopRequest(loop, /*callCompletion*/ true);
    Wait(0.1);
    EXPECT_THAT(Sounding(), IsEmpty());
    EXPECT_EQ(completions, 1);
}

TEST_F(Ears, HearSoundsEndWithTheirGroupOfTweeners)
{
    int completions = 0;
    const KVNPlaySettings counted{.timesToPlay = KVNAudioRequest::INFINITE_LOOP, .onPlayed = [&] { ++completions; }};
    KVNPlaySettings delayed = counted;
    delayed.delay = 5;
    const KVNAudioRequestPtr loop = audio.PlayAudioHook(tap, counted), late = audio.PlayAudioHook(tap, delayed);
    Wait(1);
    EXPECT_EQ(loop->remainingDelay(), 0);
    EXPECT_NEAR(late->remainingDelay(), 4, 0.1f);

    KVNTweenSequencer group;
    // One request is already sounding, the other still has four of its five seconds to wait and is
    // marked as not interruptible. The end of the group finishes both and calls both completions,
    // even for the sound that never began.
    group.AddAudioRequest(loop);
    group.AddAudioRequest(late, /*isInterruptible*/ false);
    group.StartSequence();  // and through, since it is empty
    EXPECT_EQ(completions, 2);
    EXPECT_TRUE(loop->isFinished() && late->isFinished());
}

TEST_F(Ears, LetASoundLeaveMemoryAfterFiveIdleSeconds)
{
    audio.PlayAudioHook(tap);
    // The second play starts the idle time afresh. After eight seconds the first play lies more
    // than five seconds back, yet the clip is still loaded; after ten, six seconds less the length
    // of the clip have been idle, so the clip must be shorter than a second.
    Wait(4);
    audio.PlayAudioHook(tap);
    Wait(4);
    EXPECT_TRUE(tap->IsClipLoaded());
    Wait(2);
    EXPECT_FALSE(tap->IsClipLoaded());
}

TEST_F(Ears, HearTheSoundsOfASetInTurnAndApart)
{
    KVNAudioHookSet set;
    set.audioHooks = {tap, std::make_shared<KVNAudioHook>("sound/effects/undoSound.ogg")};
    set.playMode = KVNAudioHookSetPlayMode::Sequence;
    set.minDelayBetweenInstances = 1;
    // A play that is asked for while sounds are off must not use up a turn. If it did, the first
    // sound heard below would be the undo sound and not the tap.
    settings.areSoundsEnabled = false;
    audio.PlayAudioHookSet(set);
    settings.areSoundsEnabled = true;
    for (int play = 0; play < 3; ++play)
        audio.PlayAudioHookSet(set);

    // Three plays asked for at once are spread by the minimum delay to 0, 1 and 2 seconds. Each
    // round lasts 0.1 + 0.9 seconds and looks a tenth of a second into its sound, where exactly
    // one may be heard.
    for (const char* name : {"Tap", "undo", "Tap"})
    {
        Wait(0.1);
        EXPECT_THAT(Sounding(), ElementsAre(HasSubstr(name)));
        Wait(0.9);
    }
}

TEST_F(Ears, HearSoundsThatAreNoSetAtRandom)
{
    KVNAudioHookSet sounds;
    sounds.audioHooks = {tap, std::make_shared<KVNAudioHook>("sound/effects/undoSound.ogg")};
    sounds.maxInstances = 1;
    // Both plays go through although the set allows one instance, because hooks that are picked
    // one by one don't count towards that limit. With two hooks, the second pick has to be the one
    // that was not picked before.
    EXPECT_TRUE(sounds.PlayNextRandom() && sounds.PlayNextRandom()) << "the limit is the set's";
    Wait(0.02);
    EXPECT_THAT(Sounding(), testing::UnorderedElementsAre(HasSubstr("Tap"), HasSubstr("undo")));
    audio.StopRequestsForAudioHook(tap, /*callCompletion*/ false);
    Wait(0.02);
    EXPECT_THAT(Sounding(), ElementsAre(HasSubstr("undo")));

    settings.areSoundsEnabled = false;
    // The clip is still loaded from being played, so it is dropped first. With sounds off
    // PreloadAll then loads nothing, while the flag of Preload overrules the setting.
    tap->UnloadClip();
    sounds.PreloadAll();
    Wait(0.1);
    EXPECT_FALSE(tap->IsClipLoaded());
    tap->Preload(/*loadEvenWhenOff*/ true);
    Wait(0.1);
    EXPECT_TRUE(tap->IsClipLoaded());
}

namespace
{
struct Sparks : KVNParticleAudioBase
{
    void AssignAudioHooks() override
    {
        onBirthSoundsHooks = {std::make_shared<KVNAudioHook>(TAP)};
        onDeathSoundsHooks = {std::make_shared<KVNAudioHook>(BRIDGE)};
    }
};
}  // namespace

TEST_F(Ears, HearParticlesComeAndGo)
{
    SceneObject& effect = engine.world().root().AddChild("effect");
    auto& particles = effect.AddComponent<ParticleSystem>();
    particles.numParticles = 1;
    particles.radius = 1;
    particles.duration = 0.1f;
    particles.lifetime = 0.5f;
    effect.AddComponent<Sparks>();
    Wait(0.1);
    EXPECT_THAT(Sounding(), IsEmpty());
    particles.Play();
    // Engine time and sound time part here: the clock jumps by the given seconds, but two frames
    // of 0.02 seconds are heard. The eight steps below take the particle 0.8 seconds further, past
    // its life of 0.5, while 0.32 seconds of sound go by, so the sound of its death can still be
    // caught.
    const auto advance = [&](double seconds)
    {
        static_cast<ManualClock&>(engine.clock()).Advance(seconds);
        Wait(0.04);
    };
    advance(0.15);
    EXPECT_THAT(Sounding(), ElementsAre(TAP));
    for (int step = 0; step < 8; ++step)
        advance(0.1);
    EXPECT_THAT(Sounding(), testing::Contains(BRIDGE));
}

TEST_F(Ears, KnowEveryCatByItsVoice)
{
    for (const CatType type : CatDefinition::allCatTypeList)
    {
        // The file name starts with the number of the base type in two digits, so a base type of 3
        // is expected in "voices/03_".
        const auto own = HasSubstr(FormatText("voices/{0:D2}_", static_cast<int>(CatDefinition::GetBaseCatType(type))));
        // Each round puts down the same cat, number 12, so what the manager remembers of the last
        // round has to go first. Of the four calls that follow three are heard, since putting down
        // the same cat twice sounds once.
        audio.ResetAudioTrackingData();
        audio.PlayRandomPutDownSFXIfNeeded(/*catIndex*/ 12, type);
        audio.PlayRandomPutDownSFXIfNeeded(/*catIndex*/ 12, type);
        audio.PlayRandomInvalidPutDownSFX(type);
        Wait(0.5);
        audio.PlayRandomPickupCatSFX(type);
        Wait(0.04);
        EXPECT_THAT(Sounding(), ElementsAre(own, own, own));
        audio.StopAllAudio(/*callCompletion*/ false);
    }
}

TEST_F(Ears, HearBlocksLandButNeverSpeak)
{
    audio.areBlocksWorn = [] { return true; };
    audio.PlayRandomPickupCatSFX(CatType::tBlock);
    audio.PlayRandomPutDownSFXIfNeeded(0, CatType::tBlock);
    audio.PlayRandomInvalidPutDownSFX(CatType::tBlock);
    audio.PlayCatComplainingLoopIfNeeded();
    Wait(1);
    EXPECT_EQ(Loudest(0, 1), 0);

    // These two are not voices and so they are heard even with blocks. The loop is asked for twice
    // but sounds once, and in its variant for blocks.
    audio.PlayGenericPutDownSFX();
    audio.PlayLevelWinLoop();
    audio.PlayLevelWinLoop();
    Wait(0.1);
    EXPECT_THAT(Sounding(), ElementsAre(HasSubstr("genericPutdown"), HasSubstr("levelWinLoopBlocks")));
}

TEST_F(Ears, HearNoLoopOnceSoundsAreOffAndAgainWhenTheyAreBack)
{
    audio.PlayCatComplainingLoopIfNeeded();
    Wait(0.1);
    settings.areSoundsEnabled = false;
    Wait(0.1);
    EXPECT_THAT(Sounding(), IsEmpty());

    settings.areSoundsEnabled = true;
    // Switching sounds back on is followed by a new request for the loop. This shows that the
    // manager did not go on taking the silenced loop for a playing one, which would have made the
    // call do nothing.
    audio.PlayCatComplainingLoopIfNeeded();
    Wait(0.1);
    EXPECT_THAT(Sounding(), ElementsAre(HasSubstr("catComplainingLoop")));
}

TEST_F(Ears, HearNoClippingWhenEverySoundOfTheListComesAtOnce)
{
    const auto list = nlohmann::json::parse(Assets::Read("sound/sounds.json"));
    for (const auto& [name, _] : list["hooks"].items())
        for (const KVNAudioHookPtr& hook : VYKAudioHooks::instance().Find(name)->audioHooks)
            EXPECT_TRUE(audio.PlayAudioHook(hook)) << name;
    Wait(1);

    // One second has been heard, so the peak must stay below full scale, and fewer than RATE / 100
    // samples, ten milliseconds in all, may lie above 0.97.
    EXPECT_LT(Loudest(0, 1), 1);
    // A wave that is cut off lies flat against the ceiling for a good part of the time.
    EXPECT_LT(std::ranges::count_if(heard, [](float sample) { return std::abs(sample) > 0.97f; }), RATE / 100);
}

TEST_F(Ears, HearWhatAnswersAFingerWithin20MillisecondsAndWithoutAClick)
{
    for (const char* name : {"defaultButtonTapSound", "defaultSettingChangedSound", "hintButtonSound", "windowInSound",
             "genericPutdownHook", "returnToBarHook", "gentlePickup", "playfulPickup", "happyPickup", "relaxedPickup",
             "slyPickup", "grumpyPickup", "goofyPickup"})
        for (const KVNAudioHookPtr& hook : VYKAudioHooks::instance().Find(name)->audioHooks)
        {
            SCOPED_TRACE(hook->LoadClip()->name());
            // The raw samples of the clip take the place of what was heard, so Loudest measures
            // the file itself. The clip must last at least 0.15 seconds for this.
            heard = SamplesOf(hook->LoadClip()->name().c_str());
            // The first 8 milliseconds must already reach more than a tenth of the peak of the
            // first 150; with 12 for the loudspeaker that makes 20. The first and last samples
            // must lie close to zero, as a jump from or to silence is heard as a click.
            EXPECT_GT(Loudest(0, 0.008), Loudest(0, 0.15) / 10) << "the loudspeaker takes up to 12 more";
            EXPECT_LT(std::abs(heard.front()) + std::abs(heard.back()), 0.002f);
        }
}

TEST_F(Ears, HearSongsJoinToTheSample)
{
    PlayOnly(PHRASE, BRIDGE);
    music.PlayMusic(/*fadeIn*/ false, /*fromBeginning*/ true);
    Wait(7, /*framesASecond*/ 10);

    std::vector<float> expected;
    for (const char* song : {PHRASE, BRIDGE, PHRASE})
        std::ranges::copy(SamplesOf(song), std::back_inserter(expected));
    // Cuts the expectation to the seven seconds that were heard. The three songs must last at
    // least that long together, or zeros would be compared with a fourth song.
    expected.resize(heard.size());
    // The first hundredth of a second is left out of the comparison, as the music may still be
    // rising to its volume there. From then on, each sample must match, also across the joins.
    const int risen = RATE / 100;
    EXPECT_TRUE(std::equal(heard.begin() + risen, heard.end(), expected.begin() + risen));
}

TEST_F(Ears, HearAListOfSongsToItsEnd)
{
    const auto songs = std::make_shared<KVNStandardMusicProviderSO>();
    songs->songs = {AudioClip::Load(PHRASE), AudioClip::Load(BRIDGE)};
    music.musicProvider = songs;
    music.loop = false;
    music.DoFirstUpdate();
    // The second round asks to go on and not to start over, but the list has run out, so it has to
    // begin with the first song again.
    for (int round = 0; round < 2; ++round)
    {
        music.PlayMusic(/*fadeIn*/ false, /*fromBeginning*/ false);
        Wait(0.2);
        EXPECT_THAT(Sounding(), ElementsAre(PHRASE));
        // The looks come 0.2 seconds into the first song, 0.2 into the second and 0.2 after its
        // end, because each wait is the length of one song.
        Wait(songs->songs[0]->length());
        EXPECT_THAT(Sounding(), ElementsAre(BRIDGE));
        Wait(songs->songs[1]->length());
        EXPECT_THAT(Sounding(), IsEmpty());
        EXPECT_EQ(music.currentState(), Stopped);
        EXPECT_FALSE(songs->songs[1]->isLoaded());
    }
}

TEST(MusicProvider, LetsPhrasesAndBridgesTakeTurns)
{
    Engine engine;
    VYKMusicProvider provider;
    EXPECT_EQ(provider.GetNextSong().clip, nullptr);
    // The heavier weight of the second phrase must not make it come twice running. With two
    // phrases they therefore have to alternate, whatever the weights say.
    provider.phraseList = {{std::make_shared<KVNAudioHook>(PHRASE)}, {std::make_shared<KVNAudioHook>(TAP), 9}};
    provider.phraseList[0].audioHook->volume = 0.5f;
    std::string last = provider.GetNextSong().clip->name();
    for (int song = 0; song < 8; ++song)
    {
        // A new list of bridges in every round must not upset whose turn it is.
        provider.bridgeList = {{std::make_shared<KVNAudioHook>(BRIDGE)}};
        EXPECT_EQ(provider.GetNextSong().clip->name(), BRIDGE);
        const auto phrase = provider.GetNextSong();
        // The exchange hands over the previous name for the comparison and stores the new one, so
        // the next line already sees the current phrase in last.
        EXPECT_NE(phrase.clip->name(), std::exchange(last, phrase.clip->name()));
        EXPECT_EQ(phrase.volume, last == PHRASE ? 0.5f : 1);
    }
}

TEST(MusicProvider, IsWrittenAsData)
{
    Engine engine;
    const std::string folder = DataFolder::Cache().string() + "/";
    Files::Write(folder + "tap.xml", R"(<KVNAudioHook clip="sound/effects/undoSound.ogg" volume="0.5"/>)");
    Files::Write(folder + "taps.xml", "<VYKMusicProvider><phraseList><phrase weight=\"3\" audioHook=\"" + folder +
                                          "tap.xml\"/></phraseList></VYKMusicProvider>");
    Files::Write(folder + "list.xml",
        R"(<KVNStandardMusicProviderSO songOrder="Shuffled" songs="sound/effects/undoSound.ogg"/>)");
    for (const auto& [file, volume] : {std::pair("taps.xml", 0.5f), {"list.xml", 1.0f}})
    {
        const auto provider = std::dynamic_pointer_cast<KVNMusicProviderBaseSO>(LoadDataObject(folder + file));
        ASSERT_TRUE(provider) << file;
        const auto song = provider->GetNextSong();
        EXPECT_EQ(song.clip->name(), "sound/effects/undoSound.ogg");
        EXPECT_EQ(song.volume, volume);
    }

    // A volume of 0 in a data file counts as not set and becomes 1.
    Files::Write(folder + "unset.xml", R"(<KVNAudioHook clip="sound/effects/undoSound.ogg" volume="0"/>)");
    EXPECT_EQ(std::dynamic_pointer_cast<KVNAudioHook>(LoadDataObject(folder + "unset.xml"))->volume, 1);
}

TEST_F(Ears, HearTenMinutesOfMusicWithoutABreakOrARepeat)
{
    audio.PlayBackgroundMusicIfNeeded(/*startFromBeginning*/ true);
    Wait(1);
    std::vector<std::string> songs;
    for (int second = 0; second < 600; ++second)
    {
        // Clearing keeps the search to the second just heard and the memory small during ten
        // minutes.
        heard.clear();
        Wait(1, /*framesASecond*/ 10);
        // Four zeros in a row count as silence. A single zero can occur wherever a wave crosses
        // the middle.
        ASSERT_EQ(std::ranges::search_n(heard, 4, 0.0f).size(), 0) << "silence in second " << second;
        ASSERT_EQ(Sounding().size(), 1);
        if (songs.empty() || songs.back() != Sounding()[0])
            songs.push_back(Sounding()[0]);
    }

    for (std::size_t index = 0; index < songs.size(); ++index)
    {
        EXPECT_THAT(songs[index], HasSubstr(index % 2 ? "bridge" : "phrase"));
        // Phrases have even places and bridges odd ones, so the song two places back is the last
        // of the same kind.
        EXPECT_TRUE(index < 2 || songs[index] != songs[index - 2]);
    }
}

/// The overlap of two songs, how long before the end of the first the pause comes, and whether it fades.
struct EarsNearAJoin : Ears, testing::WithParamInterface<std::tuple<float, double, bool>>
{
};

TEST_P(EarsNearAJoin, HearNothingInAPauseAndOneSongAfterIt)
{
    const auto [crossFadeTime, beforeTheEnd, fades] = GetParam();
    music.crossFadeTime = crossFadeTime;
    PlayOnly(PHRASE, BRIDGE);
    music.PlayMusic(/*fadeIn*/ false, /*fromBeginning*/ true);
    // With an overlap of 0.5 seconds, a pause 0.1 before the end falls into the overlap, where two
    // songs sound, and one 0.6 before the end falls just ahead of it. After the pause the rest of
    // the phrase and 0.2 seconds more go by, so the bridge must be alone.
    Wait(AudioClip::Load(PHRASE)->length() - beforeTheEnd);
    music.PauseMusic(fades);
    Wait(2);
    EXPECT_THAT(Sounding(), IsEmpty());

    music.PlayMusic(fades, /*fromBeginning*/ false);
    Wait(beforeTheEnd + 0.2);
    EXPECT_THAT(Sounding(), ElementsAre(BRIDGE));
}

INSTANTIATE_TEST_SUITE_P(
    , EarsNearAJoin, testing::Combine(testing::Values(0.0f, 0.5f), testing::Values(0.6, 0.1), testing::Bool()));

TEST_F(Ears, HearSongsOverlapAsTheSceneSaysUnlessTheListDoes)
{
    const ChangedAssets assets;
    assets.Change("sound/sounds.json", R"("crossFadeTime": 0,)", "");
    // A fresh instance reads the changed list; the shared one would still hold the value that has
    // just been taken out.
    VYKAudioHooks::instance() = VYKAudioHooks();
    music.crossFadeTime = 2;
    audio.DoFirstUpdate();
    EXPECT_EQ(music.crossFadeTime, 2);
}

TEST_F(Ears, HearAFadeTurnRoundWhereItIs)
{
    music.PlayMusic(/*fadeIn*/ false, /*fromBeginning*/ true);
    music.PauseMusic(/*fadeOut*/ true);
    Wait(0.3);
    // The music comes back while it is still fading out. Over the next 0.6 seconds each frame must
    // find a single clip, so the fade turns round in the same voice and no second copy is started.
    music.PlayMusic(/*fadeIn*/ true, /*fromBeginning*/ false);
    for (int frame = 0; frame < 30; ++frame)
    {
        Wait(0.02);
        EXPECT_EQ(Sounding().size(), 1);
    }
    EXPECT_EQ(music.currentState(), Playing);

    ConsoleWatch::ExpectError("Cannot preview music unless music has been stopped or paused");
    music.PreviewMusic(4);
}

TEST_F(Ears, HearAPreviewEndAsTheMusicWas)
{
    // Stopped has to come first, since the fixture starts in that state and the second round is
    // what brings the music to a pause.
    for (const auto before : {Stopped, Paused})
    {
        if (before == Paused)
        {
            music.PlayMusic(/*fadeIn*/ false, /*fromBeginning*/ false);
            music.PauseMusic(/*fadeOut*/ false);
        }
        music.PreviewMusic(2);
        // The preview of two seconds is still heard at 2.2, while it fades, and is gone at 2.6.
        Wait(2.2);
        EXPECT_EQ(Sounding().size(), 1);
        Wait(0.4);
        EXPECT_THAT(Sounding(), IsEmpty());
        EXPECT_EQ(music.currentState(), before);
    }
}

TEST_F(Player, HearsTheSoundThatAScreenNames)
{
    world.root().AddComponent<NimbrelAudioManager>();
    const std::filesystem::path screen = DataFolder::Path() / "buttons.xml";
    std::ofstream(screen) << R"(<ui><Canvas/><EventSystem/>
        <ui name="usual" width="300" left="0"><Image/><KVNButton/></ui>
        <ui name="hint" width="300" right="0"><Image/><KVNButton sound="hintButtonSound"/></ui>
        <ui><KVNButton sound="hintSound"/></ui></ui>)";
    // Nobody taps the third button, so its unknown sound has to be reported without a tap, and the
    // other two buttons must work all the same.
    ConsoleWatch::ExpectError("There is no sound called hintSound");
    Open(screen);
    NextFrame();

    Tap("hint");
    PlaySound("hintButtonSound");
    EXPECT_GT(loudness(), 0) << "in the frame of the tap";
    NextFrame();
    EXPECT_THAT(engine.mixer().SoundingClips(), ElementsAre(HasSubstr("hintButtonSound")));
    Tap("usual");
    EXPECT_TRUE(Hears("defaultButtonTapSound"));
}

TEST_F(Ears, HearANamedHookPlayItself)
{
    const KVNAudioHookPtr hook = VYKAudioManager::vykInstance()->vykAudioHooks().FindHook("dcNumberIncrease");
    const float length = hook->clipLength();
    EXPECT_FALSE(hook->IsClipLoaded()) << "its length is known without that";

    int completions = 0;
    hook->Play({.timesToPlay = 2, .onPlayed = [&] { ++completions; }});
    // After 1.8 lengths the second of two passes is still playing and nothing has been reported;
    // after 2.2 both are over and the completion has come once.
    Wait(length * 1.8);
    EXPECT_THAT(Sounding(), ElementsAre(HasSubstr("dcNumberIncrease")));
    EXPECT_EQ(completions, 0);
    Wait(length * 0.4);
    EXPECT_EQ(completions, 1);

    EXPECT_TRUE(VYKAudioHooks::instance().FindHook("pawHitHooks", 3));
    // An index past the end of a set gives no hook instead of failing.
    EXPECT_FALSE(VYKAudioHooks::instance().FindHook("pawHitHooks", 4));
}
