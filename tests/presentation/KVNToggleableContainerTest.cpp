/*
 * Takes one drawer through a chain of showing and hiding, where each step starts from the state
 * the last one left. The letters and words gathered in one string prove which callbacks ran and in
 * what order, while position and alpha prove where the panel ended. Steps can't be reordered
 * without changing what later ones expect.
 */
#include "presentation/layouts/KVNToggleableContainer.h"

#include "presentation/Stage.h"

TEST_F(Stage, PanelsSlideInAndOut)
{
    SceneObject& drawer = Make(R"(
        <ui width="400" height="300">
            <CanvasGroup alpha="0"/>
            <KVNToggleableContainer fadeCanvasGroup=".">
                <showParameters targetContainer="RootCanvas" localPivot="0.5 0" targetPivot="0.5 0" constraint="Vertical"/>
                <hideParameters targetContainer="RootCanvas" localPivot="0.5 1" targetPivot="0.5 0" constraint="Vertical"/>
            </KVNToggleableContainer>
        </ui>)");
    auto& container = *drawer.GetComponent<KVNToggleableContainer>();
    // Height of the drawer's centre above the lower edge of the canvas. Hidden, its top touches
    // that edge, so a drawer of 300 has its centre at -150; shown, its bottom does, which gives
    // 150. Measuring from the edge keeps both numbers valid when a turn changes the canvas.
    const auto height = [&] { return drawer.localPosition().y + ui.GetCanvasSize().y / 2; };
    const auto alpha = [&] { return drawer.GetComponent<CanvasGroup>()->alpha(); };
    std::string told;

    container.SetVisibility(false, /*animate*/ false, [&] { told += "a"; });
    EXPECT_FLOAT_EQ(height(), -150);
    EXPECT_EQ(told, "a");

    container.SetVisibility(true, /*animate*/ true, [&] { told += "b"; });
    Wait(0.14f);
    const float halfway = height();
    EXPECT_GT(halfway, -100);
    EXPECT_LT(halfway, 100);
    container.SetVisibility(false, /*animate*/ true, [&] { told += "c"; });
    EXPECT_EQ(told, "ab") << "whoever waits is told before something new begins";
    EXPECT_EQ(height(), halfway) << "it turns round where it is";
    Wait(0.3f);
    EXPECT_NEAR(height(), -150, 0.01f);

    container.SetVisibility(true, /*animate*/ true, [&] { container.SetVisibility(false); });
    Wait(0.1f);
    container.SetVisibility(true);
    EXPECT_TRUE(container.isShowing()) << "whoever is told may hide it, but that is the older wish";
    Wait(0.3f);
    EXPECT_EQ(alpha(), 1);

    container.SetVisibility(false);
    Wait(0.3f);
    container.SetVisibility(true);
    Wait(0.1f);
    container.SetVisibility(false, /*animate*/ false);
    Wait(0.3f);
    EXPECT_EQ(alpha(), 0) << "the fade under way has ended too";
    EXPECT_EQ(told, "abc");

    container.SetVisibility(true, /*animate*/ false);
    // The callback reads the state when it is told: the new wish is already in place by the time
    // the interrupted one hears of it, hence "wanted" and not "gone".
    container.SetVisibility(false, /*animate*/ true, [&] { told += container.isShowing() ? " wanted" : " gone"; });
    Wait(0.1f);
    container.SetVisibility(true, /*animate*/ true, [&] { told += " there"; });
    engine.screen().TurnDevice(ScreenOrientation::LandscapeLeft);
    Wait(0.3f);
    EXPECT_EQ(told, "abc wanted there") << "an interrupted way out hears that the panel is wanted again";
    EXPECT_NEAR(height(), 150, 0.01f) << "the turn has not led it astray";
    EXPECT_EQ(alpha(), 1);
}
