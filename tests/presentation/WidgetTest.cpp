/*
 * Builds small scenes from inline markup, drives the widgets in them and compares places, sizes,
 * colours, materials and console errors with numbers worked out by hand. Add puts the markup on
 * the page; where it names no size, the expected numbers rest on an area 400 by 100 units large
 * around the origin, with y pointing up. An expected console error is announced before the call
 * that logs it. Tests that need a template or material from disk write it into the data folder
 * first. Phone and Vibrator are single instances, so their state is set or reset before each look
 * at them.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "DesignersPage.h"
#include "engine/Picture.h"

#include "device/Phone.h"
#include "device/Vibrator.h"
#include "presentation/layouts/KVNDynamicGridGroupLayout.h"
#include "presentation/layouts/KVNUISpriteScale.h"
#include "presentation/tweens/VYKSpineSkeletonAlphaTweener.h"
#include "presentation/vibration/KVNVibrationManager.h"
#include "presentation/widgets/KVNBadge.h"
#include "presentation/widgets/KVNCanvasParticleSystem.h"
#include "presentation/widgets/KVNHorizontalFill.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "presentation/widgets/KVNHotSwapMeshRendererMaterial.h"
#include "presentation/widgets/KVNImageFlasher.h"
#include "presentation/widgets/RecyclingList.h"
#include "presentation/widgets/VYKSpineSkeletonGraphicController.h"

struct Widgets : DesignersPage
{
};

TEST_F(Widgets, BadgesSitWhereTheirTargetWantsThem)
{
    const TemplatePtr badgeTemplate = Template::Load("screens/parts/badge.xml");
    SceneObject& button = Add(
        R"(<ui><KVNBadgeOptions><badgeOptions badgeLocation="TopRight" offset="-10 5" scale="1.5" textVisible="false"/></KVNBadgeOptions></ui>)");

    // Attaching twice to one button is intended: the second badge has to push out the first.
    const Ref<KVNBadge> first = KVNBadge::Attach(*badgeTemplate, button);
    const Ref<KVNBadge> badge = KVNBadge::Attach(*badgeTemplate, button);
    // The reference to the replaced badge can be expected to be empty only after the doomed
    // objects are really destroyed.
    world.DestroyDoomed();
    Wait(1);
    EXPECT_FALSE(first) << "a new one takes its place";
    // The top right corner of the button is at (200, 50), and the offset of (-10, 5) moves the
    // badge to (190, 55).
    EXPECT_EQ(badge->object().localPosition(), Vector3(190, 55, 0));
    EXPECT_EQ(badge->object().localScale(), Vector3(1.5f));

    Label& text = *badge->object().GetComponentsInChildren<Label>(/*includeInactive*/ true).front();
    // The template brings the text "1" along, but textVisible="false" keeps it hidden until
    // SetContent gives it something to say.
    EXPECT_EQ(text.text(), "1");
    EXPECT_FALSE(text.object().isActive());
    badge->SetContent("12");
    EXPECT_EQ(text.text(), "12");
    EXPECT_TRUE(text.object().isActive());

    KVNBadge::Remove(button);
    EXPECT_FALSE(badge->object().isActive());
    EXPECT_FALSE(KVNBadge::Attach(*badgeTemplate, nullptr));

    // The same removal under an inactive button: here it isn't enough that the badge is switched
    // off, it has to be gone after the next clean-up.
    button.SetActive(false);
    const Ref<KVNBadge> hidden = KVNBadge::Attach(*badgeTemplate, button);
    KVNBadge::Remove(button);
    world.DestroyDoomed();
    EXPECT_FALSE(hidden) << "it won't come back with its button";
}

TEST_F(Widgets, BadgesCanSitBesideLetters)
{
    SceneObject& title = Add("<ui width='400' height='100'><Label text='Pip' size='50'/></ui>");
    auto& label = *title.GetComponent<Label>();
    const Ref<KVNBadge> badge = KVNBadge::Attach(*Template::Load("screens/parts/badge.xml"), title);
    // This overload measures from the letters of the label and not from its box. The last pair is
    // the shift away from the corner of the text.
    badge->SetPosition(label, KVNBadge::Location::TopRight, {0, 0}, {3, -2});
    const Vector2 halfText = label.textBounds().size() / 2.0f;
    // Half of the box would be 200 wide, so a half below 100 proves that the bounds are those of
    // the letters, and the next check can't pass by using the box.
    EXPECT_LT(halfText.x, 100);
    EXPECT_EQ(Vector2(badge->object().localPosition()), halfText + Vector2(3, -2));

    badge->SetImageComponentColor(Color::black);
    badge->SetImageComponentAlpha(0.5f);
    // Setting the alpha has to keep the colour that was set before it.
    EXPECT_EQ(badge->object().GetComponentsInChildren<Image>().front()->color(), Color::black.WithAlpha(0.5f));
}

TEST_F(Widgets, GridsFillTheirGroup)
{
    struct Case
    {
        const char* fields;
        int count, columns, rows;
        // Middles of the first and the last child, which together give away the corner where the
        // grid starts and the direction in which it fills.
        Vector2 first, last;
    };
    // The group is 400 by 100 units large, and its middle is the origin.
    const Case cases[] = {
        {"", 7, 3, 3, {-133, 33}, {-133, -35}},
        {"", 2, 2, 1, {-100, 0}, {100, 0}},
        {"startCorner='LowerRight'", 4, 3, 2, {135, -25}, {135, 25}},
        {"columnConstraint='0' rowConstraint='2'", 3, 2, 2, {-100, 25}, {100, 25}},
        {"columnConstraint='0'", 1, 1, 1, {0, 0}, {0, 0}},
        {"columnConstraint='1' rowConstraint='1'", 40, 1, 1, {0, 0}, {0, -3900}},
    };
    // With no fields, 7 children make 3 columns and 3 rows, so a column is 400 / 3 = 133 wide and
    // the seventh child starts the third row at the left. With only two rows set, 3 children fill
    // downwards first: the third one opens the second column at (100, 25). With one column and one
    // row for 40 children, each cell is as large as the group, and the last one lies 39 * 100 =
    // 3900 units below the first.
    for (const Case& expected : cases)
    {
        SCOPED_TRACE(expected.fields);
        std::string children;
        for (int child = 0; child < expected.count; ++child)
            children += "<ui/>";
        SceneObject& object =
            Add("<ui><KVNDynamicGridGroupLayout " + std::string(expected.fields) + "/>" + children + "</ui>");
        auto& grid = *object.GetComponent<KVNDynamicGridGroupLayout>();
        EXPECT_EQ(grid.GetNumColumns(), expected.columns);
        EXPECT_EQ(grid.GetNumRows(), expected.rows);
        // The least width asked for is the full width of the group for each column, for example
        // 1200 for three columns.
        EXPECT_EQ(object.uiRect()->MeasureAlong(0).min, 400.0f * static_cast<float>(expected.columns));
        // The local position is that of the pivot, so the middle of the rect is added to compare
        // children independently of their pivot.
        const auto middleOf = [](const SceneObject& child)
        { return Vector2(child.localPosition()) + child.uiRect()->rect().center(); };
        // Two units of tolerance leave room for cells of whole units: a third of 400 or of 100
        // doesn't come out even.
        EXPECT_LT(glm::distance(middleOf(*object.children().front()), expected.first), 2);
        EXPECT_LT(glm::distance(middleOf(*object.children().back()), expected.last), 2);
    }
    // A grid without children has no columns or rows to divide by and must still answer with a
    // size of zero.
    EXPECT_EQ(
        Add("<ui><KVNDynamicGridGroupLayout/></ui>").GetComponent<KVNDynamicGridGroupLayout>()->CalculateCellSize(),
        Vector2Int(0));
    // Two columns in 10 units with 30 units between them would give a negative width, which is cut
    // off at 0.
    EXPECT_EQ(Add("<ui width='10'><KVNDynamicGridGroupLayout spacing='30 0'/><ui/><ui/></ui>")
                  .GetComponent<KVNDynamicGridGroupLayout>()
                  ->CalculateCellWidth(),
        0)
        << "there is less room than spacing";
}

TEST_F(Widgets, GrowAsFarAsTheyFit)
{
    SceneObject& frame =
        Add("<ui width='200' height='50'><ui width='40' height='20'><KVNAspectRatioScaler/></ui></ui>");
    SceneObject& content = *frame.children().front();
    // The content could grow 200 / 40 = 5 times in width but only 50 / 20 = 2.5 times in height,
    // and the smaller factor counts for both. Depth stays at 1.
    EXPECT_EQ(content.localScale(), Vector3(2.5f, 2.5f, 1));
    // Now the width is the tighter side: 60 / 40 = 1.5. The scale follows in the next frame, not
    // within SetWidth.
    frame.uiRect()->SetWidth(60);
    engine.RunFrame();
    EXPECT_EQ(content.localScale(), Vector3(1.5f, 1.5f, 1));

    SceneObject& effect = Add("<ui width='200' height='50'><KVNRectScaledWorldSpaceObject/></ui>");
    // Here each axis is scaled on its own, one per 100 units: 200 becomes 2 and 50 becomes 0.5.
    EXPECT_EQ(effect.localScale(), Vector3(2, 0.5f, 1));
}

TEST_F(Widgets, LetEffectsFadeWithAGroupBesideThem)
{
    SceneObject& stage = Add(R"(
        <ui>
            <CanvasGroup/>
            <ui name="popup"><CanvasGroup/></ui>
            <ui name="beside"><KVNCanvasParticleSystem canvasGroup="../popup"/></ui>
            <ui name="below"><KVNCanvasParticleSystem/></ui>
        </ui>)");
    // The renderer is added only after the groups have been faded, so the handler is called by
    // hand to bring the new material up to date. Each effect gets a material of its own, so that
    // one result can't leak into the other.
    const auto alphaOf = [&](const char* name)
    {
        SceneObject& effect = stage.Need(name);
        auto& renderer = effect.AddComponent<MeshRenderer>();
        renderer.materials = {std::make_shared<Material>()};
        renderer.materials[0]->color.a = 0.5f;
        effect.Need<KVNCanvasParticleSystem>().HandleOnCanvasGroupChanged();
        return renderer.materials[0]->color.a;
    };
    stage.GetComponent<CanvasGroup>()->SetAlpha(0.5f);
    stage.Need<CanvasGroup>("popup").SetAlpha(0.5f);
    EXPECT_EQ(alphaOf("beside"), 0.25f);
    EXPECT_EQ(alphaOf("below"), 0.5f) << "it fades with everything there";
}

TEST_F(Widgets, SwapTheTextureOfAMesh)
{
    const auto bank = std::make_shared<KVNHotSwapTextureBank>();
    bank->items = {Texture::Load("ui/paw.svg"), Texture::Load("ui/crown.svg")};
    // Both slots of each mesh hold this one material, so a swap that writes to it directly shows
    // up in the checks on it.
    const auto shared = std::make_shared<Material>();
    const auto make = [&](const std::string& kind) -> KVNHotSwapMeshRendererMaterialBase&
    {
        SceneObject& object = Add("<ui name='mesh'><" + kind + "/></ui>");
        object.AddComponent<MeshRenderer>().materials = {shared, shared};
        auto& swapper = *object.GetComponent<KVNHotSwapMeshRendererMaterialBase>();
        swapper.SetBank(bank);
        return swapper;
    };
    KVNHotSwapMeshRendererMaterialBase& own = make("KVNHotSwapMeshRendererMaterial");
    own.SwapTo(1);
    EXPECT_EQ(own.targetMaterial()->mainTexture, bank->items[1]);
    // This swapper must work on a copy of its own and leave the shared material untouched. The
    // check has to come before the shared variant below, which writes to that very material.
    EXPECT_EQ(shared->mainTexture, nullptr);
    // The mesh has two materials, so index 7 is cut down to 1, the last one. The texture already
    // chosen has to move on to the newly selected slot.
    own.SetMaterialIndex(7);
    EXPECT_EQ(own.materialIndex(), 1);
    EXPECT_EQ(own.targetMeshRenderer()->materials[1]->mainTexture, bank->items[1]);

    make("KVNHotSwapMeshRendererSharedMaterial").SwapTo(0);
    EXPECT_EQ(shared->mainTexture, bank->items[0]);

    ConsoleWatch::ExpectError("mesh can not swap to index 2");
    own.SwapTo(2);
    ConsoleWatch::ExpectError("lonely is not set up for hot swapping!");
    // This object has neither a renderer nor a bank, so the swap has to end in an error and not in
    // a crash.
    Add("<ui name='lonely'><KVNHotSwapMeshRendererMaterial/></ui>")
        .GetComponent<KVNHotSwapMeshRendererMaterial>()
        ->SwapTo(0);
}

TEST_F(Widgets, ShareTheSpritesThatTheyScale)
{
    // Returns the sprite that the scaler puts over the image, so that two widgets can be compared
    // by the identity of their sprites.
    const auto shownAt = [&](const std::string& scale)
    {
        return Add("<ui><Image sprite='ui/panel.svg'/><KVNUISpriteScale scaleAmt='" + scale + "'/></ui>")
            .GetComponent<Image>()
            ->overrideSprite();
    };
    const SpritePtr twice = shownAt("2");
    // More pixels per unit make the borders of a sliced sprite thinner, which is how a scale of 2
    // takes effect.
    EXPECT_EQ(twice->pixelsPerUnit, 2 * Sprite::Load("ui/panel.svg")->pixelsPerUnit);
    // Scales that agree to two decimals share a sprite: 2.004 rounds to 2.00, while 2.006 rounds
    // to 2.01 and gets another one.
    EXPECT_EQ(shownAt("2.004"), twice);
    EXPECT_NE(shownAt("2.006"), twice);
    KVNUISpriteScale::ClearSpriteCache();
    EXPECT_NE(shownAt("2"), twice);
}

TEST_F(Widgets, VibrateAsTheGameWantsIt)
{
    auto& manager = page.AddComponent<KVNVibrationManager>();
    // The last effect is cleared before each try, so a try that doesn't vibrate gives nullopt and
    // not the effect of the try before.
    const auto vibrate = [&](int platformLevel)
    {
        Phone::instance().platformLevel = platformLevel;
        Vibrator::instance().last.reset();
        manager.Vibrate();
        return Vibrator::instance().last;
    };
    manager.getVibrationEnabled = [] { return true; };
    // The callbacks for iOS are demanded first, even though the effect that is looked at is the
    // one for Android. One missing callback is reported and stops the vibration.
    ConsoleWatch::ExpectError("getiOSVibrationStyle must be set");
    EXPECT_EQ(vibrate(34), std::nullopt);
    manager.getiOSVibrationStyle = [] { return iOSVibrationStyle::Soft; };
    manager.getiOSVibrationIntensity = [] { return iOSVibrationIntensity::_60; };
    ConsoleWatch::ExpectError("getAndroidVibrationDuration() must be set");
    EXPECT_EQ(vibrate(34), std::nullopt);
    manager.getAndroidVibrationDuration = [] { return AndroidVibrationDuration::_25; };
    manager.getAndroidVibrationAmplitude = [] { return AndroidVibrationAmplitude::_128; };
    // Android can set an amplitude only from platform level 26 on, so level 25 gets the duration
    // alone. That both numbers here are 25 is chance: one is the level, the other the length.
    EXPECT_EQ(vibrate(25), (VibrationEffect{25}));
    EXPECT_EQ(vibrate(34), (VibrationEffect{25, 128}));
    // All the callbacks are still set, so the switch alone keeps the phone still.
    manager.getVibrationEnabled = [] { return false; };
    EXPECT_EQ(vibrate(34), std::nullopt);
}

TEST_F(Widgets, BarsFillTheirParent)
{
    struct Case
    {
        const char* fields;
        float amount;
        // Left, bottom, width and height in the coordinates of the parent.
        Rect expected;
    };
    // An amount above 1 counts as 1. The minimum width is where the bar starts growing: 40 + 0.5 *
    // (400 - 40) = 220. Padding is left, right, top, bottom, so 360 by 80 units remain. In the
    // last case the width is 40 + 0.5 * (360 - 40) = 200, and the right edge is at 200 - 30 = 170,
    // which puts the left one at -30.
    const Case cases[] = {
        {"", 0.25f, {-200, -50, 100, 100}},
        {"", 1.5f, {-200, -50, 400, 100}},
        {"fillDirection='RightToLeft'", 0.25f, {100, -50, 100, 100}},
        {"minimumWidth='40'", 0.5f, {-200, -50, 220, 100}},
        {"padding='10 30 15 5'", 1, {-190, -45, 360, 80}},
        {"padding='10 30 15 5' fillDirection='RightToLeft' minimumWidth='40'", 0.5f, {-30, -45, 200, 80}},
    };
    for (const auto& [fields, amount, expected] : cases)
    {
        SCOPED_TRACE(fields);
        SceneObject& bar = Add("<ui><Image/><KVNHorizontalFill " + std::string(fields) + "/></ui>");
        EXPECT_FALSE(bar.GetComponent<Image>()->isEnabled()) << "an empty one is hidden";
        bar.GetComponent<KVNHorizontalFill>()->SetFillAmount(amount);
        EXPECT_TRUE(bar.GetComponent<Image>()->isEnabled());
        const Rect rect = bar.uiRect()->rect();
        // The rect is relative to the pivot, so the local position is added to get to the
        // coordinates of the parent whatever the pivot is.
        const Rect onPage{rect.x + bar.localPosition().x, rect.y + bar.localPosition().y, rect.width, rect.height};
        EXPECT_NEAR(onPage.x, expected.x, 1e-3f);
        EXPECT_NEAR(onPage.y, expected.y, 1e-3f);
        EXPECT_NEAR(onPage.width, expected.width, 1e-3f);
        EXPECT_NEAR(onPage.height, expected.height, 1e-3f);
    }
}

TEST_F(Widgets, FlashOnceACycle)
{
    Files::Write(DataFolder::Path() / "golden.json", R"({"look": "Bright", "color": "#FF0000"})");
    SceneObject& button = Add("<ui><Image/><KVNImageFlasher materialWithColorAdd='" +
                              std::string(DataFolder::Path() / "golden.json") + "'/></ui>");
    auto& flasher = *button.GetComponent<KVNImageFlasher>();
    const auto light = [&] { return button.GetComponent<Image>()->material()->colorAdd.r; };
    flasher.SetFlashing(true, /*fullIntensityValue*/ 0.8f, /*cycleLength*/ 1, /*fullIntensityTime*/ 0.25f);
    // If this call counted, the peak would be 0.1 and the cycle nine seconds long, and the samples
    // below would not fit.
    flasher.SetFlashing(true, 0.1f, 9, 0.5f);  // it is flashing already

    EXPECT_EQ(button.GetComponent<Image>()->material()->color, (Color{1, 0, 0, 1}));
    Wait(0.125f);
    // Samples are an eighth of a second apart. The light takes 0.25 s up to 0.8 and 0.25 s down
    // again, then stays dark for the other half of the cycle. The second and the last sample are
    // eight steps, so one whole cycle, apart and have to agree.
    for (const float expected : {0.0f, 0.4f, 0.8f, 0.4f, 0.0f, 0.0f, 0.0f, 0.0f, 0.0f, 0.4f})
    {
        EXPECT_NEAR(light(), expected, 1e-5f);
        Wait(0.125f);
    }
    flasher.SetFlashing(false);
    Wait(0.25f);
    // Stopping takes the material off the image again instead of leaving it there unlit.
    EXPECT_EQ(button.GetComponent<Image>()->material(), nullptr);

    // A plain look has no colour to add. A failed start must not count as flashing, otherwise the
    // next call would be ignored and its own error would never come.
    flasher.materialWithColorAdd = std::make_shared<Material>(Look::Plain);
    ConsoleWatch::ExpectError("The material needs to have the property _ColorAdd");
    flasher.SetFlashing(true);
    flasher.materialWithColorAdd = nullptr;
    ConsoleWatch::ExpectError("Missing material");
    flasher.SetFlashing(true);

    ConsoleWatch::ExpectError("KVNImageFlasher, nothing: Missing graphic");
    Add("<ui name='nothing'><KVNImageFlasher/></ui>").GetComponent<KVNImageFlasher>()->SetFlashing(true);
}

TEST_F(Widgets, HoldAFigureThatMovesByItself)
{
    SceneObject& frame = Add(R"(
        <ui width="100" height="340">
            <VYKSpineSkeletonGraphicController/>
            <object name="paw"><MeshRenderer/><RigPlayer rig="cats/paw/rig.json"/></object>
        </ui>)");
    auto& controller = *frame.GetComponent<VYKSpineSkeletonGraphicController>();
    controller.DoStart();
    RigPlayer& paw = *controller.spineAnim();
    // The frame is narrow and high, so its width of 100 limits the figure. The bounds are those of
    // the unscaled rig.
    EXPECT_NEAR(paw.rig()->bounds.width * paw.object().localScale().x, 100, 0.1f) << "it fits into its frame";

    const std::vector<Vector3> atRest = paw.mesh()->vertices;
    const auto swipe = controller.PlayAnimationImmediately("CatPaw_Swipe");
    EXPECT_TRUE(controller.IsTrackPlayingAnimation("CatPaw_Swipe", 0));
    std::string told;
    swipe->SetOnCompletedCallback([&](int, const std::string& name) { told += name; });
    paw.DoFrame(swipe->AnimationDuration() / 2);
    EXPECT_NE(paw.mesh()->vertices, atRest);
    // Half of the animation has been played, so another full length surely passes its end. The
    // callback appends the name, so a second call for the same end would show up as a doubled
    // text.
    paw.DoFrame(swipe->AnimationDuration());
    EXPECT_EQ(told, "CatPaw_Swipe");

    VYKSpineSkeletonAlphaTweener fade(&controller, 1, 0.25f, {.easing = TweenEasing::BackOut});
    // BackOut runs past its goal before it settles, and 0.8 lies in that stretch. Passing
    // isFinished as false makes sure that the exact 0.25 comes from a limit on the easing and not
    // from the final step.
    fade.SampleTween(0.8f, /*isFinished*/ false);
    EXPECT_EQ(paw.color().a, 0.25f) << "it never swings past its end";
}

TEST_F(Widgets, SwapTheirPicture)
{
    SceneObject& crown = Add("<ui name='crown'><Image/><KVNHotSwapImage bank='daily/crowns.json'/></ui>");
    auto& swapper = *crown.GetComponent<KVNHotSwapImage>();
    const auto shown = [&] { return crown.GetComponent<Image>()->sprite(); };
    const SpritePtr jeweled = Sprite::Load("ui/daily/crown_jeweled.svg");
    swapper.SwapTo(1);
    EXPECT_EQ(shown(), jeweled);

    ConsoleWatch::ExpectError("crown can not swap to index 2");
    ConsoleWatch::ExpectError("crown can not swap to index -1");
    // The bank has pictures 0 and 1, so 2 and -1 lie just outside on either side. A refused swap
    // keeps the picture that is shown.
    swapper.SwapTo(2);
    swapper.SwapTo(-1);
    EXPECT_EQ(shown(), jeweled);

    const auto smaller = std::make_shared<KVNHotSwapImageBank>();
    smaller->Initialize(1);
    swapper.SetBank(smaller);
    // Index 1 doesn't exist in a bank of one picture, so the new bank starts over at 0.
    EXPECT_EQ(swapper.GetCurrentHotSwapImageIndex(), 0);
}

TEST_F(Picture, ASpriteScaleMakesBordersThinner)
{
    // Measures the rim at the left edge, halfway up, in pixels.
    const auto rimAt = [&](const std::string& scale)
    {
        const std::string file = DataFolder::Path() / "panel.xml";
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete when the template is read.
        std::ofstream(file) << "<ui><Image sprite='ui/panel.svg'/><KVNUISpriteScale scaleAmt='" << scale << "'/></ui>";
        Template::Read(file)->Instantiate(canvas);
        Draw();
        const auto blueAt = [&](int x) { return picture.At(x, SIZE / 2)[2]; };
        int pixels = 0;
        // A pixel belongs to the rim while its blue differs from that in the middle by more than
        // 16. The loop ends at the middle at the latest, where the difference is 0.
        while (std::abs(blueAt(pixels) - blueAt(SIZE / 2)) > 16)
            ++pixels;
        return pixels;
    };
    const int thick = rimAt("4");
    // With a rim of at least 5 pixels, the tolerance of 1 below can't hide a rim that didn't
    // change: half of 5 and one more is 3.5.
    EXPECT_GE(thick, 5);
    EXPECT_NEAR(rimAt("8"), thick / 2.0, 1);
}

namespace
{
// Registered as a component so that the row templates can name it in their markup.
struct Row : RecyclingListCell
{
};
REGISTER_COMPONENT(Row);

/// Every other row is of another kind.
struct TwoKinds : RecyclingListDelegate, Referable
{
    int GetNumberOfCells() const override { return 20; }
    float GetCellViewSize() const override { return 50; }
    // The template says which kind of cell is wanted. Asking for the wrong one here would make a
    // reused row show up under the wrong name.
    RecyclingListCell* GetCellView(RecyclingList& scroller, int dataIndex) override
    {
        return &scroller.GetRecycledCellView(*kinds[dataIndex % 2]);
    }

    TemplatePtr kinds[2];
};
}  // namespace

TEST_F(Widgets, ListsReuseARowForItsOwnKindOnly)
{
    TwoKinds rows;
    for (const char* name : {"even", "odd"})
    {
        const std::string file = DataFolder::Path() / (std::string(name) + ".xml");
        std::ofstream(file) << "<ui name='" << name << "' width='400' height='50'><Row/></ui>";
        // The comparison is used as an index: false puts "even" at 0 and true puts "odd" at 1,
        // which matches dataIndex % 2 in GetCellView.
        rows.kinds[name == std::string("odd")] = Template::Read(file);
    }
    SceneObject& list = Add(R"(<ui width="400" height="100"><RecyclingList content="content" horizontal="false"/>
        <ui name="content" top="0" width="400" height="100" pivot="0.5 1"/></ui>)");
    auto& scroller = list.Need<RecyclingList>();
    scroller.SetDelegate(&rows);
    // The view shows two rows of 50 units. From 0 to 50 the top row changes from row 0 to row 1,
    // so a list that reused cells by place would hand an even cell to an odd row.
    for (const float position : {0, 50, 150, 300, 350})
    {
        scroller.ReloadData(position);
        for (const Row* row : list.GetComponentsInChildren<Row>())
            EXPECT_EQ(row->object().name, row->dataIndex() % 2 ? "odd" : "even") << position;
    }
    // Two rows for each of five reloads would be ten without reuse. Inactive rows count too, since
    // that is where spare cells would pile up.
    EXPECT_LE(list.GetComponentsInChildren<Row>(/*includeInactive*/ true).size(), 4u);
}
