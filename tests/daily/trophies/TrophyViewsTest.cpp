/*
 * Tests the pictures of the daily challenges in a running scene: wallpapers by month, trophies by
 * month and metal, icons for the days and tiles of the trophy room. The fixture opens the main
 * scene and adds a wallpaper and a proxy, which loads its trophy as a child when told to. Changes
 * to objects and sizes are checked after a frame has run, and the count of loaded assets after a
 * short wait. Several tests go on to unload or to take configurations away, to see that nothing
 * stays loaded.
 */
#include <set>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "Player.h"
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "daily/art/VYKCrownImageBank.h"
#include "daily/art/VYKCrownStdFlagImageBank.h"
#include "daily/art/VYKDailyChallengeImagesConfig.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/calendar/VYKDailyChallengeSolvedIcon.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKThemedDailyChallengeUI.h"
#include "daily/trophies/VYKTrophyMonthView.h"
#include "daily/trophies/VYKTrophyRoomMonthButton.h"
#include "daily/trophies/VYKTrophyViewProxy.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "robots/DailyHistory.h"

using enum VYKDailyChallengeTrophyType;
using enum KVNMonth;

namespace
{
/// The managers, a wallpaper and the place of a trophy.
struct DailyArt : Player
{
    // Members are set up in the order they are declared: opening the scene must come first, since
    // the manager, the wall and the proxy are taken from it or placed in it.
    SceneObject& canvas = Open("scenes/main.xml").Need("canvas");
    VYKDailyChallengeManager& manager = *VYKDailyChallengeManager::instance();
    SceneObject& wall = Template::Load("screens/parts/month_wallpaper.xml")->Instantiate(canvas);
    VYKThemedDailyChallengeUI& theme = wall.Need<VYKThemedDailyChallengeUI>();
    RawImage& wallpaper = wall.Need<RawImage>();
    VYKTrophyViewProxy& proxy = AddProxy();

    VYKTrophyViewProxy& AddProxy()
    {
        SceneObject& place = canvas.AddChild("proxy");
        place.AddComponent<UIRect>().SetSizeDelta({400, 400});
        return place.AddComponent<VYKTrophyViewProxy>();
    }
    void ResizeWall(Vector2 size)
    {
        // With both anchors at the same point the size delta is the size itself and does not
        // depend on the canvas.
        wall.uiRect()->SetAnchors(Vector2(0.5f), Vector2(0.5f));
        wall.uiRect()->SetSizeDelta(size);
    }
    // Looks the part up anew on each call, so it finds the current trophy; there must be one
    // loaded, as the result is used unchecked.
    RawImage& Part(const std::string& name) { return Find("proxy/" + name)->Need<RawImage>(); }
    int NumAssetsKept()
    {
        // Unloading gets a moment to finish before the assets are counted.
        Wait(0.2f);
        return KVNAssetBundleAssetLoader::numAssets();
    }
};
}  // namespace

TEST_F(DailyArt, HasAWholeSetOfItsOwnForEveryMonth)
{
    std::set<std::vector<std::uint8_t>> pictures;
    for (const auto& [month, name] : NamesOf(January))
    {
        SCOPED_TRACE(name);
        theme.SetTheme(month);
        proxy.LoadTrophy(month, Gold, /*isWreathVisible*/ true);
        NextFrame();
        // Each month's trophy must replace the one before it, not join it.
        ASSERT_EQ(proxy.object().children().size(), 1u);
        EXPECT_EQ(proxy.object().children()[0]->Need<VYKTrophyMonthView>().Month(), month);
        // The set holds the pixels of small renderings, so inserting fails if two pictures look
        // the same, even under different names.
        for (const RawImage* own : {&wallpaper, &Part("figurine"), &Part("wreathLeft")})
            EXPECT_TRUE(pictures.insert(own->texture()->Draw({24, 24}).bytes).second) << own->object().name;
    }

    theme.UnloadCurrentTheme();
    proxy.UnloadResources();
    EXPECT_EQ(NumAssetsKept(), 0);
}

TEST_F(DailyArt, KeepsTheTrophyWhileOnlyItsMetalOrWreathChanges)
{
    proxy.LoadTrophy(May, Gold, /*isWreathVisible*/ false);
    // The Ref turns false once its object is destroyed, which tells a kept trophy from one that
    // was built again.
    const Ref<RawImage> figurine = Part("figurine");
    EXPECT_EQ(figurine->material(), manager.trophies->goldMaterial);
    EXPECT_FALSE(Part("wreathRight").isEnabled());
    // A hidden wreath is not even loaded, and gets its texture when it is first shown.
    EXPECT_FALSE(Part("wreathRight").texture());

    proxy.LoadTrophy(May, Bronze, /*isWreathVisible*/ true);
    NextFrame();
    ASSERT_TRUE(figurine);
    for (const char* metal : {"figurine", "stand", "wreathLeft", "wreathRight", "crown"})
        EXPECT_TRUE(Part(metal).isEnabled() && Part(metal).material() == manager.trophies->bronzeMaterial) << metal;
    EXPECT_FALSE(Part("backdrop").material());

    // The figurine takes the tint as its colour, while the backdrop has a colour of its own that
    // the tint is multiplied with.
    const Color backdrop = Part("backdrop").color(), shade{0.5f, 0.5f, 1, 1};
    proxy.SetTintColor(shade);
    EXPECT_EQ(figurine->color(), shade);
    EXPECT_EQ(Part("backdrop").color(), backdrop * shade);

    proxy.LoadTrophy(June, Bronze, /*isWreathVisible*/ true);
    NextFrame();
    EXPECT_FALSE(figurine);
}

TEST_F(DailyArt, CropsTheWallpaperOnceItHasASize)
{
    struct Case
    {
        Vector2 size;
        Rect expected;
    };
    // The longer side shows the full picture and the shorter one a centred part: for 1000 by 500
    // the height is 500 / 1000 = 0.5, starting at (1 - 0.5) / 2 = 0.25.
    const Case cases[] = {
        {{1000, 500}, {1, 0.25f, 1, 0.5f}}, {{500, 1000}, {0.25f, 1, 0.5f, 1}}, {{700, 700}, {0, 1, 1, 1}}};
    // The theme is set while the wall has no size, where no proportion can be worked out. The crop
    // must then follow each change of size without another SetTheme.
    ResizeWall({0, 0});
    theme.SetTheme(March);
    const TexturePtr first = wallpaper.texture();
    Wait(0.1f);
    for (const auto& [size, expected] : cases)
    {
        ResizeWall(size);
        NextFrame();
        EXPECT_EQ(wallpaper.uvRect, expected);
    }
    theme.SetTheme(March);
    EXPECT_EQ(wallpaper.texture(), first);
}

TEST_F(DailyArt, TellsTheStatesOfADayApart)
{
    using enum VYKDailyChallengeDayStatus;
    // An attempted day looks like one never tried; only a win changes the picture, and a win on
    // time has its own.
    for (const auto& [status, file] : {std::pair{NeverAttempted, "/unsolved.svg"}, {Attempted, "/unsolved.svg"},
             {CompletedLate, "/solved.svg"}, {CompletedOnTime, "/solved_jeweled.svg"}})
        EXPECT_TRUE(manager.uiImages->LoadImageForDayStatus(status)->asset()->name().ends_with(file)) << file;

    EXPECT_EQ((*VYKCrownImageBank::Load("daily/crowns.json"))[CrownImages::JeweledCrown],
        Sprite::Load("ui/daily/crown_jeweled.svg"));
    EXPECT_EQ(VYKCrownStdFlagImageBank::Load("daily/crowns_with_perfect_wins.json")->Count(), 4);
    // A file without the entries for perfect wins is refused as a whole, not loaded with gaps.
    EXPECT_THROW(VYKCrownStdFlagImageBank::Load("daily/crowns.json"), FieldError);
}

TEST_F(DailyArt, MakesDoWithWhatIsMissingOrOutOfRange)
{
    // Months outside 1 to 12 are moved to the nearest end, so 0 becomes 1 and 13 becomes 12.
    EXPECT_EQ(VYKTrophyMonthConfig::ConvertMonthToDataFormat(KVNMonth{0}), 1);
    EXPECT_EQ(VYKTrophyMonthConfig::ConvertMonthToDataFormat(KVNMonth{13}), 12);

    ConsoleWatch::ExpectError("Unable to get localization key for TrophyType None.");
    EXPECT_EQ(VYKTrophyMonthConfig::GetNameForTrophyType(None).Say(), "");
    ConsoleWatch::ExpectError("has no wallpaper_13");
    // The theme does not correct the month this way: it reports the missing wallpaper and leaves
    // the texture empty.
    theme.SetTheme(KVNMonth{13});
    EXPECT_FALSE(wallpaper.texture());

    // Without their configurations both loads must do nothing, neither crash nor leave an asset
    // behind.
    manager.trophies = {};
    manager.themes = {};
    proxy.LoadTrophy(May, Gold, /*isWreathVisible*/ true);
    theme.SetTheme(May);
    EXPECT_EQ(NumAssetsKept(), 0);
}

TEST_F(DailyArt, ServesADesignerWhoWantsOtherTilesAndDaysAndAProxyThatLoadsItself)
{
    // The written files are there only while OwnAssets lives, so the template is read inside the
    // lambda.
    const TemplatePtr design = []
    {
        const OwnAssets assets;
        assets.Write("cup.svg", R"(<svg width="10" height="10"/>)");
        assets.Write("design.xml", R"(<ui name="design">
            <ui name="tile"><Image/><Button/>
                <VYKTrophyRoomImageButton button="." bgImage="." bgSelected="cup.svg" bgNotSelected="cup.svg"
                    headerLabel="label" countLabel="label" trophyImage="cup" noTrophySelected="lit" noTrophyNotSelected="dim"/>
                <ui name="label"><Label/></ui><ui name="cup"><Image/></ui><ui name="lit"/><ui name="dim"/>
            </ui>
            <ui name="day"><RawImage/><VYKDailyChallengeSolvedIconRawImage image="."/></ui>
            <ui><VYKTrophyViewProxy loadModeType="LoadConfigWithCurrentMonthOnEnable" loadTrophyColor="Silver"/></ui></ui>)");
        return Template::Read("design.xml");
    }();
    SceneObject& made = design->Instantiate(canvas);
    // Nobody called LoadTrophy here: the proxy took the current month and the metal from its
    // attributes when it was enabled.
    EXPECT_EQ(made.GetComponentsInChildren<VYKTrophyMonthView>().at(0)->Month(), March);
    EXPECT_EQ(Find("design/figurine")->Need<RawImage>().material(), manager.trophies->silverMaterial);

    auto& day = made.Need<VYKDailyChallengeSolvedIcon>("day");
    const RawImage& picture = day.Need<RawImage>();
    day.SetStatus({.status = VYKDailyChallengeDayStatus::CompletedLate});
    EXPECT_TRUE(picture.texture()->name().ends_with("/solved.svg"));
    day.UnloadResources();
    EXPECT_FALSE(picture.texture());

    auto& tile = made.Need<VYKTrophyRoomMonthButton>("tile");
    tile.Init(March, KVNDateTime::Now());
    EXPECT_TRUE(Sees("lit") && !Sees("dim") && !Sees("cup"));
    tile.SetSelected(false);
    EXPECT_TRUE(!Sees("lit") && Sees("dim") && !Sees("cup"));

    DailyHistory().Crowns(2026, 3, 10).AddTo(manager.archives());
    tile.UpdateInformation();
    ASSERT_TRUE(!Sees("lit") && !Sees("dim") && Sees("cup"));
    EXPECT_EQ(Find("cup")->Need<Image>().material(), manager.trophies->bronzeMaterial);
}
