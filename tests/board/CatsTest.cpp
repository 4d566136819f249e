/*
 * Checks the cats against their definitions: what is painted, what can be touched, which skins are
 * worn, saved and loaded, and what happens when a skin is lost. The picture tests set up screen
 * and camera so that one unit of the world is one pixel, which lets them find each cell by
 * arithmetic. Skins load over several frames, so a change of skin is followed by FinishLoading
 * before its result is looked at. The tests with lost skins use the game's assets with a changed
 * catalogue.
 */
#include <array>
#include <set>

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "board/Cats.h"
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/data/Json.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

TEST_F(Cats, CoverExactlyTheirCells)
{
    constexpr float CELL = 24;
    constexpr int COLUMNS = 11, PLACE = 4;  // no piece is larger than three cells
    // The screen is 1056 by 288 pixels. Half its height is 1.5 * 4 * 24 = 144, the camera's size
    // below, so a unit is a pixel.
    engine.screen().BecomeDevice({.width = COLUMNS * PLACE * 24, .height = 3 * PLACE * 24});
    auto& camera = world.root().AddChild("camera").AddComponent<Camera>();
    camera.orthographicSize = 1.5f * PLACE * CELL;
    engine.renderer()->longestWait = 10;

    for (const SkinType family : {SkinType::Cat, SkinType::Block})
    {
        manager.SwitchToSkinType(family);
        FinishLoading();

        std::vector<Ref<NimbrelSkinController>> cats;
        for (const CatType type : CatDefinition::allCatTypeList)
        {
            const int column = static_cast<int>(cats.size()) % COLUMNS, row = static_cast<int>(cats.size()) / COLUMNS;
            cats.push_back(manager.FetchCat(type));
            // The position is the top left corner of the cat's place. The first cat stands at x =
            // (0 - 22) * 24 = -528 and y = 6 * 24 = 144, the corner of the picture; rows go down
            // while y goes up.
            cats.back()->object().SetPosition(
                {(column * PLACE - COLUMNS * PLACE / 2.0f) * CELL, (PLACE * 1.5f - row * PLACE) * CELL, 300});
            cats.back()->object().SetLocalScale({CELL, CELL, 1});
        }
        const Pixels picture = Look();

        for (std::size_t index = 0; index < cats.size(); ++index)
        {
            const CatType type = CatDefinition::allCatTypeList[index];
            SCOPED_TRACE(std::string(NameOf(family)) + " " + std::string(NameOf(type)));
            const KVN2DBoolArray& shape = manager.catDataDefinitions()->GetDefinitionForType(type).shape();

            std::set<std::pair<int, int>> touched;
            const auto colliders = manager.GetColliderMeshForController(*cats[index]);
            // Each cell has four vertices, of which the first and the last are opposite corners.
            // Their middle lies inside the cell and rounds down to its column and row: (1.5, -0.5)
            // gives column 1, row 0. The y is negated because the mesh extends downwards.
            for (std::size_t corner = 0; corner < colliders->vertices.size(); corner += 4)
            {
                const Vector3 middle = (colliders->vertices[corner] + colliders->vertices[corner + 3]) / 2.0f;
                touched.emplace(std::floor(middle.x), std::floor(-middle.y));
            }

            // The place in cells, matching the positions above: index 13 is column 2, row 1, so
            // left is 8 and top is 4.
            const int left = static_cast<int>(index) % COLUMNS * PLACE, top = static_cast<int>(index) / COLUMNS * PLACE;
            for (int y = 0; y < PLACE; ++y)
                for (int x = 0; x < PLACE; ++x)
                {
                    // Looks at the middle of a cell. For left 8 and top 4 the first one is read at
                    // pixel 204, 108.
                    const auto* pixel = picture.At(
                        static_cast<int>((left + x + 0.5f) * CELL), static_cast<int>((top + y + 0.5f) * CELL));
                    const bool isPainted = pixel[0] + pixel[1] + pixel[2] > 0;
                    // Places are 4 cells wide and pieces at most 3, so cells outside the shape are
                    // asked for as well. They count as empty and must be neither painted nor
                    // touchable.
                    const bool isCovered = shape.SafeGetOrDefault(x, y, false);
                    EXPECT_EQ(isPainted, isCovered) << x << ", " << y;
                    EXPECT_EQ(touched.contains({x, y}), isCovered) << x << ", " << y;
                }
        }
        for (const auto& cat : cats)
            manager.ReturnCat(cat);
    }
}

TEST_F(Cats, FillTheirCellsAndNoOthersInEverySkin)
{
    constexpr int CELL = 40, SIDE = 5 * CELL;  // a cell of room around the largest piece
    engine.screen().BecomeDevice({.width = SIDE, .height = SIDE});
    world.root().AddChild("camera").AddComponent<Camera>().orthographicSize = SIDE / 2.0f;
    engine.renderer()->longestWait = 10;

    // Shows one cat alone and counts the bright pixels in each of 5 by 5 cells. The cat stands one
    // cell in from the top left, so cell (0, 0) of its shape is painted[1][1], and the cells
    // around it reveal what sticks out.
    const auto expectWithinCells = [&](CatType type)
    {
        SCOPED_TRACE(NameOf(type));
        const Ref<NimbrelSkinController> cat = manager.FetchCat(type);
        cat->object().SetPosition({CELL - SIDE / 2, SIDE / 2 - CELL, 300});
        cat->object().SetLocalScale({CELL, CELL, 1});
        const Pixels picture = Look();
        // Returned before the checks, so the next picture holds one cat again.
        manager.ReturnCat(cat);

        int painted[5][5] = {};
        for (int y = 0; y < SIDE; ++y)
            for (int x = 0; x < SIDE; ++x)
                painted[y / CELL][x / CELL] += picture.At(x, y)[0] + picture.At(x, y)[1] + picture.At(x, y)[2] > 40;
        const KVN2DBoolArray& shape = manager.catDataDefinitions()->GetDefinitionForType(type).shape();
        for (int y = 0; y < 5; ++y)
            for (int x = 0; x < 5; ++x)
                if (shape.SafeGetOrDefault(x - 1, y - 1, false))
                    EXPECT_GT(painted[y][x], CELL * CELL / 2) << x - 1 << ", " << y - 1;
                else  // an inner corner is rounded
                    EXPECT_LE(painted[y][x], 4) << x - 1 << ", " << y - 1;
    };

    for (const SkinType family : {SkinType::Cat, SkinType::Block})
    {
        manager.SwitchToSkinType(family);
        for (const CatType baseType : CatDefinition::uniqueCatTypeList)
            for (const NimbrelCatSkinDefinition& skin : manager.GetSkinsForSkinType(baseType, family))
            {
                SCOPED_TRACE(skin.id);
                manager.SetSkinForType(baseType, &skin);
                FinishLoading();
                // When a skin can't be loaded the cat keeps its old one, and the pictures would
                // then check the wrong skin. The addresses are compared, so the loop must refer to
                // the catalogue's own definitions.
                ASSERT_EQ(manager.GetSkinForCatType(baseType), &skin);
                manager.GetSkinPreviewImage(baseType, skin, /*loadAsynchronously*/ false,
                    [](CatType, const KVNAssetPtr<Texture>& preview) { EXPECT_TRUE(preview); });
                // Turned types share the skin of their base type, so each of them is looked at in
                // this skin.
                for (const CatType type : CatDefinition::allCatTypeList)
                    if (CatDefinition::GetBaseCatType(type) == baseType)
                        expectWithinCells(type);
            }
    }
}

TEST_F(Cats, RememberTheSkinsOfBothFamilies)
{
    // A block skin is adopted while cats are worn. The cat of the same style is put on, and the
    // block skin appears once the family is switched.
    manager.AdoptSkin(CatType::tBlock, "block_minty_glass");
    EXPECT_EQ(manager.GetSkinForCatType(CatType::tBlock_90)->id, "cat_minty");
    manager.SwitchToSkinType(SkinType::Block);

    KVNDictionaryStorage store;
    manager.SaveMyData(store);
    EXPECT_EQ(store.GetInt("CatManager_CatSkinType", 0), 1);
    EXPECT_TRUE(
        store.GetString("CatManager_CatSkinDefinitionsList", "").starts_with(R"({"skinIDs":["cat_pip","cat_minty",)"));

    // Leaves the saved family, so that loading has to bring it back.
    manager.SwitchToSkinType(SkinType::Cat);
    manager.LoadMyData(store);
    EXPECT_EQ(manager.currentSkinType(), SkinType::Block);
    EXPECT_EQ(manager.GetSkinForCatType(CatType::tBlock)->id, "block_minty_glass");
}

TEST_F(Cats, TakeTheDefaultForWhatASaveGetsWrong)
{
    // The lists are empty, cut off, of the wrong kind, or name an unknown skin. The family 7
    // doesn't exist either, and each case must end with the default.
    for (const char* list : {"", "{", "[]", R"({"skinIDs":["unknown","block_pip","cat_minty"]})"})
    {
        KVNDictionaryStorage store;
        store.SetInt("CatManager_CatSkinType", 7);
        store.SetString("CatManager_CatSkinDefinitionsList", list);
        manager.LoadMyData(store);
        EXPECT_EQ(manager.currentSkinType(), SkinType::Cat) << list;
        EXPECT_EQ(manager.GetSkinForCatType(CatType::smallVerticalBlock)->id, "cat_pip") << list;
        manager.SaveMyData(store);
    }
}

TEST_F(Cats, LeaveNothingBehindWhenSkinsComeAndGo)
{
    using Loader = KVNAssetBundleAssetLoader;
    const Ref<NimbrelSkinController> cat = manager.FetchCat(CatType::tBlock);
    const auto countObjects = [&]
    { return world.root().GetComponentsInChildren<Component>(/*includeInactive*/ true).size(); };
    // Counted with the fetched cat present, as it stays until the end.
    const int assetsBefore = Loader::numAssets();
    const auto objectsBefore = countObjects();

    for (int change = 0; change < 1000; ++change)
    {
        // The handle lives for one round only, so neither the asset nor the instance may pile up
        // over 1000 rounds.
        const auto skin = Loader::LoadAsset<Template>("skins/block_pip/skin_model", "skin_model");
        ASSERT_TRUE(skin->asset());
        skin->asset()->Instantiate(cat->object()).Destroy();
        Wait(0.11f);
    }
    for (int change = 0; change < 10; ++change)
    {
        // Ten changes end with the family Cat again, as the last one is number 9. Only then can
        // the counts be compared with those from before.
        manager.SwitchToSkinType(change % 2 ? SkinType::Cat : SkinType::Block);
        FinishLoading();
    }
    Wait(1);
    EXPECT_EQ(Loader::numAssets(), assetsBefore);
    EXPECT_EQ(countObjects(), objectsBefore);
}

/// The square cat has two more skins, and the small one has lost its only one.
struct OtherCatalogue : OwnAssets
{
    OtherCatalogue()
    {
        // Everything else is the game's own.
        std::filesystem::create_directories(folder / "cats");
        // The first round links everything beside the folder "cats", the second the contents of
        // that folder except the catalogue. Linking the folder itself would leave no room for a
        // different skins.json.
        for (const std::filesystem::path place : {"", "cats"})
            for (const auto& entry : std::filesystem::directory_iterator(original / place))
                if (entry.path().filename() != "cats" && entry.path().filename() != "skins.json")
                    std::filesystem::create_symlink(entry.path(), folder / place / entry.path().filename());

        Json skins = Json::parse(*Files::Read(original / "cats/skins.json"));
        // This replaces the path of the small cat's first skin, so its default can't be loaded.
        skins["smallVerticalBlockSkins"]["catSkins"][0]["assetBundlePath"] = "skins/lost";
        Json& squareSkins = skins["squareBlockSkins"]["catSkins"];
        squareSkins.push_back({{"id", "lost"}, {"assetBundlePath", "skins/lost"}});
        squareSkins.push_back({{"id", "other"}, {"assetBundlePath", "skins/block_patches"}});
        Write("cats/skins.json", skins.dump());
        ConsoleWatch::ExpectError("Unable to load asset bundle from path: skins/lost");
    }
};

// The order of the bases matters: the changed catalogue must be in place before Cats opens the
// scene and loads the skins.
struct CatsWithLostSkins : OtherCatalogue, Cats
{
    const std::string& WornBy(CatType type) const { return manager.GetSkinForCatType(type)->id; }
    // Returns the answer given to the callback. It must come within FinishLoading: without one,
    // value() throws, and a later one would write to a variable that is gone.
    bool TrySkin(const char* id)
    {
        std::optional<bool> answer;
        manager.AdoptSkin(CatType::squareBlock, id, [&](bool isApplied) { answer = isApplied; });
        FinishLoading();
        return answer.value();
    }
};

TEST_F(CatsWithLostSkins, AreNeverInvisible)
{
    const auto cat = manager.FetchCat(CatType::smallVerticalBlock_90);
    EXPECT_EQ(cat->skinInterface()->meshRenderer()->mesh->vertices.size(), 8u);  // two plain cells
    EXPECT_EQ(manager.GetColliderMeshForController(*cat)->vertices.size(), 8u);
    // The plain cells must put up with a change of mood as well.
    cat->SetAngryCatStatus();
}

TEST_F(CatsWithLostSkins, KeepWhatTheyWearWhenAnotherSkinIsLost)
{
    // A failed attempt is answered with false and leaves the default on; it must not block the
    // next attempt either.
    EXPECT_FALSE(TrySkin("lost"));
    EXPECT_EQ(WornBy(CatType::squareBlock), "cat_dumpling");
    EXPECT_TRUE(TrySkin("other"));
    EXPECT_EQ(WornBy(CatType::squareBlock), "other");
}

TEST_F(CatsWithLostSkins, WearTheSkinThatWasChosenLast)
{
    std::vector<std::pair<std::string, bool>> answers;
    // Both skins are asked for before a frame has passed, so neither request can finish before the
    // other is made.
    for (const char* id : {"other", "cat_dumpling"})
        manager.AdoptSkin(CatType::squareBlock, id, [&, id](bool isApplied) { answers.emplace_back(id, isApplied); });
    FinishLoading();
    EXPECT_EQ(WornBy(CatType::squareBlock), "cat_dumpling");
    EXPECT_TRUE(manager.AreAllCatsUsingDefaultSkins());
    // The last request is answered first, as its skin is the one worn. The overtaken one is told
    // false, although its skin exists.
    const std::vector<std::pair<std::string, bool>> expected{{"cat_dumpling", true}, {"other", false}};
    EXPECT_EQ(answers, expected);
}

TEST_F(Cats, TakeATintEachForItself)
{
    const auto materialOf = [](const Ref<NimbrelSkinController>& cat)
    { return cat->skinInterface()->meshRenderer()->materials[0]; };
    // Two cats of one type share a material until one of them is tinted.
    const auto ghost = manager.FetchCat(CatType::tBlock), cat = manager.FetchCat(CatType::tBlock);
    const Color pink{1, 0.5f, 0.5f, 1};
    ghost->skinInterface()->SetTint(pink);
    EXPECT_EQ(materialOf(ghost)->color, pink);
    EXPECT_EQ(materialOf(cat)->color, Color::white);
    ghost->skinInterface()->SetTint(Color::white);
    // White means no tint: the ghost goes back to the shared material itself, not to a white copy
    // of it.
    EXPECT_EQ(materialOf(ghost), materialOf(cat));
}
