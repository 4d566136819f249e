/*
 * Checks how a screen with several layout variants picks the one to show for the device and the
 * way it is held. The fixture writes one template file per variant, joins their paths with commas
 * into a screen template and lets the UI manager build the screen from that. Tests then turn or
 * replace the simulated device, wait a frame or more and compare which variants exist and which of
 * them is active. The tablet fixture differs only in the device it starts on.
 */
#include "presentation/layouts/KVNMultiLayoutView.h"

#include "ConsoleWatch.h"
#include "presentation/Stage.h"

namespace
{
struct TestElement : KVNMultiLayoutElementBase
{
};
REGISTER_COMPONENT(TestElement);

struct TestScreen : KVNMultiLayoutView<TestElement>
{
};
REGISTER_COMPONENT(TestScreen);

/// A screen for phones, with a special variant for those that are held sideways, and one for tablets.
struct Screens : Stage
{
    const std::string phone = WriteVariant("phone", R"(device="Phone")");
    const std::string sideways = WriteVariant("sideways", R"(device="Phone" orientation="Landscape")");
    const std::string tablet = WriteVariant("tablet", R"(device="Tablet")");

    using Stage::Stage;

    // The layout argument goes verbatim into the layoutType tag, so it has to be a run of complete
    // attributes. The answer is the path of the file, which is what the list in layoutTemplates
    // takes.
    static std::string WriteVariant(const std::string& name, const std::string& layout)
    {
        return Write(name + ".xml", "<ui name='" + name + R"('>
            <TestElement presentationTarget="panel" constrainToSafeArea="true"><layoutType )" +
                                        layout + R"(/></TestElement>
            <ui name="panel"><KVNPresentationParams/></ui>
        </ui>)");
    }

    TestScreen& MakeScreen(const std::string& variants)
    {
        return ui.InstantiateMultiLayoutUI<TestScreen>(
            *Template::Load(Write("screen.xml", "<ui><TestScreen layoutTemplates='" + variants + "'/></ui>")));
    }

    // Gives the variants in the order in which the screen visits them, an exclamation mark after
    // the active one. That order isn't the order of the template list: phone is listed first
    // below, yet sideways is named first.
    static std::string VariantsOf(TestScreen& screen)
    {
        std::string names;
        screen.ForEachLayout(
            [&](TestElement& element) { names += element.object().name + (element.object().isActive() ? "! " : " "); });
        return names;
    }
};

struct TabletScreens : Screens
{
    TabletScreens() : Screens({.width = 2048, .height = 2732, .dotsPerInch = 264}) {}
};
}  // namespace

TEST_F(Screens, SwapTheirVariantWhenThePhoneTurns)
{
    TestScreen& screen = MakeScreen(phone + "," + sideways + "," + tablet);
    EXPECT_EQ(VariantsOf(screen), "sideways phone! ") << "none for tablets";
    ui.ShowView(screen);
    Wait(0.1f);
    // The view is still sliding in after 0.1 seconds, so the turn has to end that movement as well
    // as swap the variant.
    engine.screen().TurnDevice(ScreenOrientation::LandscapeRight);
    Wait(0.02f);
    EXPECT_EQ(VariantsOf(screen), "sideways! phone ");
    EXPECT_EQ(screen.currentlyDisplayedElement()->GetPresentationTarget()->localPosition(), Vector3(0));
    EXPECT_FALSE(ui.IsViewAnimating());

    ui.DismissView(screen);
    engine.screen().TurnDevice(ScreenOrientation::Portrait);
    Wait(0.02f);
    EXPECT_FALSE(screen.object().isActive());
    ui.ShowView(screen);
    EXPECT_EQ(VariantsOf(screen), "sideways phone! ") << "also turned while nobody saw them";
}

TEST_F(Screens, StandInPlaceWhenTheyOpenWhileThePhoneTurns)
{
    TestScreen& first = MakeScreen(phone + "," + sideways);
    TestScreen& second = MakeScreen(phone + "," + sideways);
    SceneObject& panel = second.object().Need("sideways/panel");
    panel.SetLocalPosition({0, -3000, 0});  // where it last went out
    ui.ShowView(first);
    // The second screen opens from the callback of the first one's dismissal, so the turn below
    // falls into the handover between the two.
    ui.DismissView(first, nullptr, [&] { ui.ShowView(second); });
    EXPECT_FALSE(first.Need<CanvasGroup>().isInteractable()) << "though its file has no canvas group";
    engine.screen().TurnDevice(ScreenOrientation::LandscapeRight);
    Wait(0.5f);
    EXPECT_EQ(panel.localPosition(), Vector3(0));
}

TEST_F(Screens, DoWithoutAVariantThatIsBroken)
{
    ConsoleWatch::ExpectError("missing.xml: This file can't be read");
    EXPECT_EQ(VariantsOf(MakeScreen(phone + ", missing.xml")), "phone! ");
}

TEST_F(Screens, KeepToTheSafeArea)
{
    TestScreen& screen = MakeScreen(phone + "," + sideways + "," + tablet);
    engine.screen().BecomeDevice({.width = 1024, .height = 2048, .topInset = 100});
    Wait(0.02f);
    // 1024 pixels become 2048 units, two per pixel, so the inset of 100 takes 200 off the height:
    // 4096 - 200 = 3896.
    EXPECT_EQ(screen.rect().size(), Vector2(2048, 3896));
    engine.screen().BecomeDevice({.width = 1024, .height = 2048});
    Wait(0.02f);
    EXPECT_EQ(screen.rect().size(), Vector2(2048, 4096));
}

TEST_F(TabletScreens, HaveTheirOwnVariant)
{
    EXPECT_EQ(VariantsOf(MakeScreen(phone + "," + sideways + "," + tablet)), "tablet! ");
    EXPECT_EQ(ui.GetCurrentDeviceAndOrientationString(), "padPortrait");
}

TEST_F(TabletScreens, FallBackToTheFirstVariant)
{
    EXPECT_EQ(VariantsOf(MakeScreen(phone + "," + sideways)), "phone! ");
}
