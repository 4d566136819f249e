#include "presentation/KVNMultiLayoutView.h"

#include <filesystem>
#include <fstream>

#include "engine/Assets.h"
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
    std::filesystem::path realAssets = Assets::Folder();
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("screens" + std::to_string(getpid()));

    explicit Screens(const Screen::Facts& device = {}) : Stage(device)
    {
        std::filesystem::create_directories(folder);
        Assets::SetFolder(folder);
        WriteElement("phone", R"(device="Phone")");
        WriteElement("sideways", R"(device="Phone" orientation="Landscape")");
        WriteElement("tablet", R"(device="Tablet")");
        Write("screen", R"(<ui><TestScreen layoutTemplates="phone.xml, sideways.xml, tablet.xml"/></ui>)");
    }
    ~Screens() override
    {
        Assets::SetFolder(realAssets);
        std::filesystem::remove_all(folder);
    }

    void Write(const std::string& name, const std::string& text) { std::ofstream(folder / (name + ".xml")) << text; }
    void WriteElement(const std::string& name, const std::string& layout)
    {
        Write(name, "<ui name='" + name +
                        "'><TestElement presentationTarget='panel' constrainToSafeArea='true'><layoutType " + layout +
                        "/></TestElement><ui name='panel'><KVNPresentationParams/></ui></ui>");
    }
    TestScreen& Make() { return ui.InstantiateMultiLayoutUI<TestScreen>(*Template::Load("screen.xml")); }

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
    TestScreen& screen = Make();
    EXPECT_EQ(VariantsOf(screen), "sideways phone! ") << "none for tablets";
    ui.ShowView(screen);
    Wait(0.1f);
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

TEST_F(Screens, KeepToTheSafeArea)
{
    TestScreen& screen = Make();
    engine.screen().BecomeDevice({.width = 1024, .height = 2048, .topInset = 100});
    Wait(0.02f);
    EXPECT_EQ(screen.rect().size(), Vector2(2048, 3896));
    engine.screen().BecomeDevice({.width = 1024, .height = 2048});
    Wait(0.02f);
    EXPECT_EQ(screen.rect().size(), Vector2(2048, 4096));
}

TEST_F(TabletScreens, HaveTheirOwnVariant)
{
    EXPECT_EQ(VariantsOf(Make()), "tablet! ");
    EXPECT_EQ(ui.GetCurrentDeviceAndOrientationString(), "padPortrait");
}

TEST_F(TabletScreens, FallBackToTheFirstVariant)
{
    Write("screen", R"(<ui><TestScreen layoutTemplates="phone.xml, sideways.xml"/></ui>)");
    EXPECT_EQ(VariantsOf(Make()), "phone! ");
}
