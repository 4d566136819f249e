// What the framework offers beside the game's own screens, without a screen.

#include <gmock/gmock.h>

#include "Player.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/files/Files.h"
#include "standard/customization/VYKCustomizationOption.h"
#include "standard/header/VYKHeaderArrow.h"
#include "standard/log/VYKLogViewController.h"
#include "standard/victory/VYKWinningAnimationSelector.h"
#include "standard/victory/VYKWinningSequenceParticles.h"

namespace
{
VYKWinningAnimationSelector::Animation NamedAnimation(const char* name)
{
    auto animation = std::make_shared<VYKWinningAnimationBaseSO>();
    animation->name = name;
    return animation;
}
}  // namespace

TEST(WinningAnimations, TakeTurnsAcrossRestarts)
{
    KVNDictionaryStorage save;
    // In sequential mode the order is fixed, so the results can be foretold although the method
    // below speaks of a random animation.
    VYKWinningAnimationSelector selector(
        {NamedAnimation("hearts"), NamedAnimation("stars"), NamedAnimation("rockets")}, /*isSequential*/ true);
    // The stored index, the animation it gives and the index saved afterwards. Index 2 gives the
    // third and saves 3, which is one past the end and starts over. So does 7, which shows that
    // the index is not wrapped by a remainder: that would give 1, the stars.
    const std::tuple<int, const char*, int> cases[] = {
        {0, "hearts", 1}, {2, "rockets", 3}, {3, "hearts", 1}, {7, "hearts", 1}};
    for (const auto& [stored, name, next] : cases)
    {
        save.SetInt("WinAnimIndex", stored);
        selector.LoadMyData(save);
        selector.CreateRandomAnimation();
        selector.SaveMyData(save);
        EXPECT_EQ(selector.cachedAnimationName(), name);
        EXPECT_EQ(save.GetInt("WinAnimIndex", 0), next);
    }
    selector.ClearCachedAnimation();
    EXPECT_EQ(selector.cachedAnimationName(), "");
}

TEST_F(Player, CheersUntilTheLastSparkHasGone)
{
    Open("scenes/main.xml");
    Wait(0.1f);
    // Runs one effect to its end and returns how long that took in game seconds.
    const auto secondsOf = [&](TemplatePtr effect)
    {
        VYKWinningSequenceParticles step(std::move(effect));
        int numEnds = 0;
        float seconds = 0;
        step.StartSequence([&] { ++numEnds; });
        // The limit of 20 keeps an effect that never ends from hanging the test. Each round moves
        // the world and the step on by the same tenth of a second, since the step learns of time
        // only through DoUpdate.
        for (; numEnds == 0 && seconds < 20; seconds += 0.1f)
        {
            Wait(0.1f);
            step.DoUpdate({.deltaGameTime = 0.1f});
        }
        EXPECT_EQ(numEnds, 1);
        // One more frame, after which the objects of the effect must have left the scene.
        NextFrame();
        EXPECT_FALSE(step.isRunning() || Sees("fireworks"));
        // A second start calls back at once instead of playing, so a victory sequence that reuses
        // the step does not get stuck.
        step.StartSequence([&] { ++numEnds; });
        EXPECT_EQ(numEnds, 2) << "it is used up, and holds nobody up";
        return seconds;
    };
    EXPECT_NEAR(secondsOf(Template::Load("screens/win/fireworks.xml")), 2, 0.3f);
    // This template is a title without particles, so the step cannot see an end and gives up after
    // about 12 seconds, well inside the limit of the loop.
    EXPECT_NEAR(secondsOf(Template::Load("screens/parts/title.xml")), 12, 0.3f) << "nothing there can end";
}

TEST(Backgrounds, ShowAsMuchAsThePlaceHasRoomFor)
{
    using enum VYKBackgroundOption::BgScaleMode;
    VYKResourcesBackgroundOption option;
    option.landscapeCropMode = VYKBackgroundOption::BgLandscapeCropMode::Top;
    struct Case
    {
        VYKBackgroundOption::BgScaleMode mode;
        float width, height;
        Rect shown;
    };
    // A place twice as wide as high shows half the height, and v counts from below, so the top
    // half begins at 0.5. A place twice as high as wide shows the middle half, from 0.25 to 0.75.
    // QuadFit goes beyond 1, so the picture repeats.
    for (const auto& [mode, width, height, shown] :
        {Case{Crop, 2, 1, {0, 0.5f, 1, 0.5f}}, Case{Crop, 1, 2, {0.25f, 0, 0.5f, 1}}, Case{Crop, 1, 1, {0, 0, 1, 1}},
            Case{ScaleToFit, 2, 1, {0, 0, 1, 1}}, Case{QuadFit, 2, 1, {0, 0, 2, 2}}})
    {
        option.scaleMode = mode;
        EXPECT_EQ(option.GetUVRectForBackground(width, height), shown);
    }
}

TEST(Backgrounds, MirrorThemselvesAndNotTheirThumbnail)
{
    Engine engine;
    const std::string file = DataFolder::Cache() / "pip.xml";
    // Both entries name the same picture, so that a wrap mode set on a shared texture would show
    // up in the thumbnail.
    Files::Write(file, R"(<VYKResourcesBackgroundOption background="ui/peeping/pip.svg" thumbnail="ui/peeping/pip.svg"
        scaleMode="QuadFit"/>)");
    const auto option = std::dynamic_pointer_cast<VYKBackgroundOption>(LoadDataObject(file));
    const auto thumbnail = option->LoadThumbnail(), background = option->LoadBackground();
    EXPECT_EQ(background->asset()->wrapMode, TextureWrapMode::Mirror);
    // The sizes agree, so the two differ only in how they wrap.
    EXPECT_EQ(background->asset()->size(), thumbnail->asset()->size());
    EXPECT_EQ(thumbnail->asset()->wrapMode, TextureWrapMode::Repeat);
}

TEST(LogMail, BeginsWithTheNewestAndShortensRecords)
{
    // 21 characters and 100 more make 121, over the 100 at which such a record is cut.
    const std::string record = "Treasure Data event: " + std::string(100, 'x');
    EXPECT_EQ(VYKLogViewController::ComposeEmail({"old", "new"}), "(Sorted by newest first):\n\nnew\n\nold\n\n");
    EXPECT_EQ(VYKLogViewController::ComposeEmail({record}),
        "(Sorted by newest first):\n\n" + record.substr(0, 100) + "...\n\n");
    // The session mark at the end is kept, and the text before it gives way: 77 characters, 4 for
    // the dots and the space, and 19 for the mark make 100.
    EXPECT_THAT(VYKLogViewController::ComposeEmail({record + "(td_session_event=1"}),
        testing::HasSubstr(record.substr(0, 77) + "... (td_session_event=1..."));
    // 99 bytes, so the first accented letter, two bytes in UTF-8, would lie across the cut at 100.
    // It is left out whole rather than split.
    const std::string accented = "Treasure Data event: " + std::string(78, 'x');
    EXPECT_EQ(VYKLogViewController::ComposeEmail({accented + "\u00E9\u00E9"}),
        "(Sorted by newest first):\n\n" + accented + "...\n\n");
    // This is no such record and is not cut to 100, but the mail as a whole still has a limit.
    EXPECT_LE(VYKLogViewController::ComposeEmail({std::string(40000, 'x')}).size(), 32760u);
}

TEST_F(Player, TurnsTheHeadersArrowBackAndForth)
{
    Open("scenes/main.xml");
    auto& arrow = engine.world().root().AddChild("arrow").AddComponent<VYKHeaderArrow>();
    // The first toggle leads to 0 degrees, so that is the expanded position, and after three
    // toggles the arrow is expanded again.
    for (const float expected : {0.0f, 180.0f, 0.0f})
    {
        arrow.Toggle(0.2f);
        Wait(0.3f);
        // The w of a rotation is the cosine of half its angle, so w = 0 means 180 degrees. The
        // absolute value is needed because a quaternion and its negative are the same rotation.
        EXPECT_NEAR(glm::degrees(2 * std::acos(std::abs(arrow.object().rotation().w))), expected, 0.1f);
    }
    EXPECT_TRUE(arrow.expanded());
}
