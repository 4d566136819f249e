/*
 * Plays clips through the mixer and examines the very samples that come out. In the tests on Sound
 * the test takes the place of the device: Hear pulls an exact number of samples and then runs a
 * frame, so that the sources learn how far they have come, and lengths can be checked to a single
 * sample. The tests on AudioOutput run real SDL devices without hardware instead, one that
 * swallows the sound and one that writes to a pipe, and judge by whether the mixer's time moves.
 */
#include <array>
#include <numeric>
#include <thread>

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/sound/AudioOutput.h"
#include "engine/sound/AudioSource.h"

namespace
{
constexpr const char* TAP = "sound/effects/defaultButtonTapSound.ogg";
constexpr const char* MUSIC = "sound/music/phrase_01.ogg";

/// Nobody listens but the test, which pulls the samples by hand.
struct Sound : testing::Test
{
    // Comes first because the source is added to its world, and the length is then read from that
    // source.
    Engine engine{std::make_unique<ManualClock>()};
    AudioSource& source = AddSource(TAP);
    const std::int64_t length = source.clip()->samples();

    AudioSource& AddSource(const char* clip)
    {
        AudioSource& added = engine.world().root().AddComponent<AudioSource>();
        added.SetClip(AudioClip::Load(clip));
        return added;
    }

    /// The left ear's samples; then a frame begins.
    std::vector<float> Hear(std::int64_t count)
    {
        // The mixer writes both ears in turn, so count samples need twice as many floats.
        std::vector<float> pairs(static_cast<std::size_t>(count) * 2), left;
        engine.mixer().Pull(pairs.data(), count);
        for (std::size_t index = 0; index < pairs.size(); index += 2)
            left.push_back(pairs[index]);
        engine.RunFrame();
        return left;
    }

    static float Loudest(const std::vector<float>& samples)
    {
        return std::accumulate(samples.begin(), samples.end(), 0.0f,
            [](float loudest, float sample) { return std::max(loudest, std::abs(sample)); });
    }
};
}  // namespace

TEST_F(Sound, CountsAsPlayingFromTheMomentItIsScheduled)
{
    // The mixer has played nothing yet, so second 1 is exactly RATE samples away. The clip then
    // lasts for its length, and the very last sample ends it.
    source.PlayAt(1);
    EXPECT_TRUE(source.isPlaying());
    EXPECT_EQ(Loudest(Hear(AudioClip::RATE)), 0);
    EXPECT_TRUE(source.isPlaying());
    EXPECT_GT(Loudest(Hear(length - 1)), 0);
    EXPECT_TRUE(source.isPlaying());
    Hear(1);
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(Sound, JoinsWithoutAGap)
{
    // Cut into pieces as a device would, with the second clip scheduled from what the game sees.
    AudioSource& first = AddSource(MUSIC);
    AudioSource& second = AddSource(MUSIC);
    // Starts 5000 samples before the end. After 1024 of them 3976 are left, and the second clip is
    // scheduled that far ahead.
    first.SetSamplePosition(first.clip()->samples() - 5000);
    first.Play();
    Hear(1024);
    const double left = static_cast<double>(first.clip()->samples() - first.samplePosition()) / AudioClip::RATE;
    second.PlayAt(engine.mixer().time() + left);
    std::vector<float> heard;
    for (int piece = 0; piece < 10; ++piece)
    {
        // The pieces do not divide 3976, so the join falls inside one. Together they hold 7770
        // samples, of which 3794 belong to the second clip, enough for the 2000 compared below.
        const std::vector<float> next = Hear(777);
        heard.insert(heard.end(), next.begin(), next.end());
    }

    second.Stop();
    // Lets the stopped clip die away, so that it does not mix with the beginning that serves as
    // the pattern.
    Hear(1000);
    first.Play();
    const std::vector<float> beginning = Hear(2000);
    // The recording began 1024 samples late, so the second clip has to start at index 3976, equal
    // in every sample.
    EXPECT_TRUE(std::equal(beginning.begin(), beginning.end(), heard.begin() + 5000 - 1024));
}

TEST_F(Sound, EndsALoopWithItsPass)
{
    source.SetLooping(true);
    source.Play();
    // Two and a half passes, which leaves the source in the middle of the third. Looping ends
    // there, but the pass is still played out.
    Hear(length * 5 / 2);
    EXPECT_TRUE(source.isPlaying());
    EXPECT_EQ(source.samplePosition(), length / 2);
    source.SetLooping(false);
    Hear(length - length / 2 - 1);
    EXPECT_TRUE(source.isPlaying());
    Hear(1);
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(Sound, GoesOnWhileNobodyHearsIt)
{
    for (const char* clip : {TAP, MUSIC})
    {
        SCOPED_TRACE(clip);
        AudioSource &heard = AddSource(clip), &unheard = AddSource(clip);
        heard.Play();
        const std::vector<float> whole = Hear(3000);
        heard.Stop();
        Hear(1000);

        unheard.Play();
        Hear(1000);
        // Without a buffer the time passes unheard. Together 1000 + 500 + 500 samples go by before
        // the comparison, so it begins at 2000 of the undisturbed recording.
        engine.mixer().Pull(nullptr, 500);
        Hear(500);  // it comes back softly
        const std::vector<float> rest = Hear(1000);
        for (std::size_t index = 0; index < rest.size(); ++index)
            ASSERT_NEAR(rest[index], whole[2000 + index], 1e-4f) << index;
        unheard.Stop();
        Hear(1000);
    }
}

TEST_F(Sound, RestsInAPause)
{
    source.Play();
    Hear(2000);
    source.Pause();
    EXPECT_FALSE(source.isPlaying());
    // The sound may fade first, so the position is read only after it has come to rest.
    Hear(1000);
    const std::int64_t position = source.samplePosition();
    EXPECT_EQ(Loudest(Hear(5000)), 0);
    EXPECT_EQ(source.samplePosition(), position);
    source.Unpause();
    EXPECT_GT(Loudest(Hear(1000)), 0);
}

TEST_F(Sound, NeverClicks)
{
    // A step between two samples as large as the sound itself would be heard as a click.
    AudioSource& music = AddSource(MUSIC);
    music.Play();
    std::vector<float> heard = Hear(100'000);
    const auto hearOn = [&](std::int64_t count)
    {
        const std::vector<float> next = Hear(count);
        heard.insert(heard.end(), next.begin(), next.end());
    };
    // The limit is half of the loudest sample so far, taken once when the lambda is made. Waiting
    // for it puts each change at a moment where a hard cut would be plain to see.
    const auto hearUntilItIsLoud = [&, loud = Loudest(heard) / 2]
    {
        while (std::abs(heard.back()) < loud)
            hearOn(1);
    };

    hearUntilItIsLoud();
    engine.SetPaused(true);
    hearOn(100);
    engine.SetPaused(false);  // in the middle of the fade
    hearOn(1000);
    hearUntilItIsLoud();
    engine.SetPaused(true);
    // Long enough for the fade to end, so the last sample is exactly 0 and the mixer's time must
    // stand still from here on.
    hearOn(1000);
    EXPECT_EQ(heard.back(), 0);
    const double time = engine.mixer().time();
    hearOn(1000);
    EXPECT_EQ(engine.mixer().time(), time);
    engine.SetPaused(false);
    hearOn(1000);
    hearUntilItIsLoud();
    music.SetVolume(0.2f);
    hearOn(5000);
    music.Stop();
    hearOn(5000);

    float largestStep = 0;
    for (std::size_t index = 1; index < heard.size(); ++index)
        largestStep = std::max(largestStep, std::abs(heard[index] - heard[index - 1]));
    // Cutting off a sound at a loud moment would make a step of about half the peak, well above
    // this third.
    EXPECT_LT(largestStep, Loudest(heard) / 3);
    EXPECT_EQ(heard.back(), 0);
}

TEST_F(Sound, IsInTheMiddleWithOneChannel)
{
    source.Play();
    EXPECT_EQ(std::ssize(source.clip()->data()->samples), length);  // kept once, not for each ear
    std::vector<float> pairs(static_cast<std::size_t>(length) * 2);
    // Pulled directly, because Hear keeps only the left ear and both have to be compared.
    engine.mixer().Pull(pairs.data(), length);
    EXPECT_GT(Loudest(pairs), 0);
    for (std::size_t left = 0; left < pairs.size(); left += 2)
        ASSERT_EQ(pairs[left], pairs[left + 1]) << left;
}

TEST_F(Sound, PlaysHigherAndFaster)
{
    source.SetPitch(2);
    source.Play();
    // At double pitch half as many samples suffice. The margin of 10 on either side leaves room
    // for rounding.
    Hear(length / 2 - 10);
    EXPECT_TRUE(source.isPlaying());
    Hear(20);
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(Sound, SurvivesItsSourceAndItsClip)
{
    source.Play();
    // The voice that is playing has to hold on to the samples itself, although the clip gives them
    // up.
    source.clip()->UnloadData();
    EXPECT_GT(Loudest(Hear(1000)), 0);
    source.Destroy();
    // The source may go on until a frame has run, and each Hear ends with one, so silence is
    // demanded only after the second.
    Hear(1000);
    Hear(1000);  // it fades
    EXPECT_EQ(Loudest(Hear(1000)), 0);
    EXPECT_THROW(AudioClip::Load("sound/README.md"), std::exception);
    EXPECT_THROW(AudioClip::Load("sound/none.ogg"), std::exception);
}

TEST(AudioOutput, GivesTheDeviceBackInAPauseAndTakesItAtTheReturn)
{
    SDL_setenv("SDL_AUDIODRIVER", "dummy", /*overwrite*/ 1);
    Mixer mixer;
    AudioOutput output(mixer);
    const auto isPulled = [&]
    {
        // The time is compared between two frame beginnings, with 60 ms in between for the device
        // to pull.
        mixer.BeginFrame();
        const double before = mixer.time();
        SDL_Delay(60);
        mixer.BeginFrame();
        return mixer.time() > before;
    };
    const auto setPaused = [&](bool isPaused)
    {
        mixer.output = isPaused ? Mixer::Output::Paused : Mixer::Output::Playing;
        output.SetPaused(isPaused);
    };
    const auto waitUntilPulled = [&](bool wanted)
    {
        // Opening and closing take their time, so the wanted state gets up to 50 tries of 60 ms,
        // about 3 s, and must then hold once more.
        for (int attempt = 0; attempt < 50 && isPulled() != wanted; ++attempt)
            ;
        return isPulled() == wanted;
    };

    EXPECT_TRUE(waitUntilPulled(true));
    setPaused(true);
    SDL_Delay(200);
    // The mixer alone is set to play again while the output stays paused. If the time still
    // stands, it is because nobody pulls, not because the mixer rests.
    mixer.output = Mixer::Output::Playing;  // an open device would pull now
    EXPECT_TRUE(waitUntilPulled(false));
    setPaused(false);
    EXPECT_TRUE(waitUntilPulled(true));

    // The growing delay, 0 to 19 ms, lets the return meet the closing of the device at different
    // moments.
    for (int time = 0; time < 20; ++time)
    {
        setPaused(true);
        SDL_Delay(static_cast<std::uint32_t>(time));
        setPaused(false);
    }
    EXPECT_TRUE(waitUntilPulled(true));
    setPaused(true);  // and the program ends in the middle of it
}

TEST(AudioOutput, LetsTimeGoOnWhileTheDeviceHangs)
{
    const std::string pipe = DataFolder::Path() / "read-late";
    mkfifo(pipe.c_str(), 0600);
    // Opened without blocking, or the call would wait for a writer. Having a reader that does not
    // read lets the device start and then get stuck on the full pipe.
    const int readingEnd = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    SDL_setenv("SDL_AUDIODRIVER", "disk", /*overwrite*/ 1);
    SDL_setenv("SDL_DISKAUDIOFILE", pipe.c_str(), /*overwrite*/ 1);
    // Declared before the output and so destroyed after it. The other way round, joining the
    // thread would wait for a pipe that is still open.
    std::jthread reader;  // ends once the output has closed the pipe
    Mixer mixer;
    AudioOutput output(mixer);
    const auto secondsDuring = [&](auto&& act)
    {
        mixer.BeginFrame();
        const double before = mixer.time();
        act();
        mixer.BeginFrame();
        return mixer.time() - before;
    };
    const auto listen = [] { SDL_Delay(200); };

    // Goes on until the device has played something and then stopped, for at most 100 rounds of
    // 200 ms.
    for (int attempt = 0; attempt < 100 && (secondsDuring(listen) > 0 || mixer.time() == 0); ++attempt)
        ;
    ASSERT_EQ(secondsDuring(listen), 0) << "a full pipe takes no more";
    output.Update(0.1);  // it has played since the last frame
    // A standstill of 0.4 s is still put up with. With 0.2 s more the output moves the mixer
    // itself, by the time of that frame only and not by all that was missed.
    EXPECT_EQ(secondsDuring([&] { output.Update(0.4); }), 0);
    EXPECT_NEAR(secondsDuring([&] { output.Update(0.2); }), 0.2, 0.001);

    reader = std::jthread(
        [readingEnd]
        {
            std::array<char, 4096> samples{};
            // 0 means that the writing end is closed. An empty pipe gives -1 here, since the
            // descriptor does not block, and the loop goes on.
            while (read(readingEnd, samples.data(), samples.size()) != 0)
                SDL_Delay(1);
            close(readingEnd);
        });
    EXPECT_GT(secondsDuring(listen), 0);
    // The full second must not be added on top of what the device pulls by now.
    EXPECT_LT(secondsDuring([&] { output.Update(1); }), 0.9) << "it plays by itself again";
}

TEST(AudioOutput, EndsTheProgramAlsoWhenTheDeviceHangs)
{
    // This style starts the test program anew for the child instead of only forking it, which
    // matters with threads about.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto playAndEnd = []
    {
        const std::string pipe = DataFolder::Path() / "nobody-reads";
        // Nobody opens the reading end at all, so opening the pipe for writing blocks.
        mkfifo(pipe.c_str(), 0600);
        SDL_setenv("SDL_AUDIODRIVER", "disk", /*overwrite*/ 1);
        SDL_setenv("SDL_DISKAUDIOFILE", pipe.c_str(), /*overwrite*/ 1);
        Mixer mixer;
        {
            // The braces matter: std::exit does not destroy local objects, so without them the
            // output's destructor would not be tried.
            AudioOutput output(mixer);
            SDL_Delay(100);
            std::filesystem::remove_all(DataFolder::Path());  // nobody tidies up after such an end
        }
        std::exit(EXIT_SUCCESS);
    };
    EXPECT_EXIT(playAndEnd(), testing::ExitedWithCode(EXIT_SUCCESS), "");
}
