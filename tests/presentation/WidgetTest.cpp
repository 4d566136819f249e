#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "DesignersPage.h"
#include "engine/Picture.h"

#include "presentation/layouts/KVNUISpriteScale.h"
#include "presentation/widgets/KVNBadge.h"
#include "presentation/widgets/KVNHorizontalFill.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "presentation/widgets/KVNImageFlasher.h"

struct Widgets : DesignersPage
{
};

TEST_F(Widgets, BadgesSitWhereTheirTargetWantsThem)
{
    const TemplatePtr badgeTemplate = Template::Load("screens/parts/badge.xml");
    SceneObject& button =
        Add(R"(<ui><KVNBadgeOptions location="TopRight" offset="-10 5" scale="1.5" textVisible="false"/></ui>)");

    const Ref<KVNBadge> first = KVNBadge::Attach(*badgeTemplate, button);
    const Ref<KVNBadge> badge = KVNBadge::Attach(*badgeTemplate, button);
    world.DestroyDoomed();
    Wait(1);
    EXPECT_FALSE(first) << "a new one takes its place";
    EXPECT_EQ(badge->object().localPosition(), Vector3(190, 55, 0));
    EXPECT_EQ(badge->object().localScale(), Vector3(1.5f));

    Label& text = *badge->object().GetComponentsInChildren<Label>(/*includeInactive*/ true).front();
    EXPECT_EQ(text.text(), "1");
    EXPECT_FALSE(text.object().isActive());
    badge->SetContent("12");
    EXPECT_EQ(text.text(), "12");
    EXPECT_TRUE(text.object().isActive());

    KVNBadge::Remove(button);
    EXPECT_FALSE(badge->object().isActive());
    EXPECT_FALSE(KVNBadge::Attach(*badgeTemplate, nullptr));

    button.SetActive(false);
    const Ref<KVNBadge> hidden = KVNBadge::Attach(*badgeTemplate, button);
    KVNBadge::Remove(button);
    world.DestroyDoomed();
    EXPECT_FALSE(hidden) << "it won't come back with its button";
}

TEST_F(Widgets, BarsFillTheirParent)
{
    struct Case
    {
        const char* fields;
        float amount;
        Rect expected;
    };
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
        const Rect onPage{rect.x + bar.localPosition().x, rect.y + bar.localPosition().y, rect.width, rect.height};
        EXPECT_NEAR(onPage.x, expected.x, 1e-3f);
        EXPECT_NEAR(onPage.y, expected.y, 1e-3f);
        EXPECT_NEAR(onPage.width, expected.width, 1e-3f);
        EXPECT_NEAR(onPage.height, expected.height, 1e-3f);
    }
}

TEST_F(Widgets, FlashOnceACycle)
{
    SceneObject& button = Add("<ui><Image/><KVNImageFlasher/></ui>");
    auto& flasher = *button.GetComponent<KVNImageFlasher>();
    const auto light = [&] { return button.GetComponent<Image>()->material()->colorAdd.r; };
    flasher.SetFlashing(true, /*fullIntensityValue*/ 0.8f, /*cycleLength*/ 1, /*fullIntensityTime*/ 0.25f);
    flasher.SetFlashing(true, 0.1f, 9, 0.5f);  // it is flashing already

    Wait(0.125f);
    for (const float expected : {0.0f, 0.4f, 0.8f, 0.4f, 0.0f, 0.0f, 0.0f, 0.0f, 0.0f, 0.4f})
    {
        EXPECT_NEAR(light(), expected, 1e-5f);
        Wait(0.125f);
    }
    flasher.SetFlashing(false);
    Wait(0.25f);
    EXPECT_EQ(button.GetComponent<Image>()->material(), nullptr);

    ConsoleWatch::ExpectError("KVNImageFlasher, nothing: Missing graphic");
    Add("<ui name='nothing'><KVNImageFlasher/></ui>").GetComponent<KVNImageFlasher>()->SetFlashing(true);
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
    swapper.SwapTo(2);
    swapper.SwapTo(-1);
    EXPECT_EQ(shown(), jeweled);

    const auto smaller = std::make_shared<KVNHotSwapImageBank>();
    smaller->Initialize(1);
    swapper.SetBank(smaller);
    EXPECT_EQ(swapper.GetCurrentHotSwapImageIndex(), 0);
}

TEST_F(Picture, ASpriteScaleMakesBordersThinner)
{
    const auto rimAt = [&](const std::string& scale)
    {
        const std::string file = DataFolder::Path() / "panel.xml";
        std::ofstream(file) << "<ui><Image sprite='ui/panel.svg'/><KVNUISpriteScale scaleAmt='" << scale << "'/></ui>";
        Template::Read(file)->Instantiate(canvas);
        Draw();
        const auto blueAt = [&](int x) { return picture.At(x, SIZE / 2)[2]; };
        int pixels = 0;
        while (std::abs(blueAt(pixels) - blueAt(SIZE / 2)) > 16)
            ++pixels;
        return pixels;
    };
    const int thick = rimAt("4");
    EXPECT_GE(thick, 5);
    EXPECT_NEAR(rimAt("8"), thick / 2.0, 1);
}
