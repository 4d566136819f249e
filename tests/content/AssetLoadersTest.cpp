/*
 * Loads pictures from bundles, built-in resources and downloaded files, and checks when they are
 * shared, kept, let go or refused. The fixture writes tiny drawings into a folder of its own and
 * runs an engine by a clock that is moved by hand. Wait lets time pass, after which unused assets
 * go; FinishLoading ends the worker's jobs and runs the frame that hands over the results. Errors
 * a test provokes are announced to ConsoleWatch before the call that causes them.
 */
#include <future>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "content/loading/KVNFileAssetLoader.h"
#include "content/loading/KVNRawImageLoaders.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "content/loading/VYKAssetBundleResource.h"

#include "engine/data/Template.h"
#include "engine/pictures/PictureFile.h"

using Loader = KVNAssetBundleAssetLoader;
using KVNAssetExtensions::UnloadSafely;

/// There is one bundle, "skins/pip", that holds a picture and something broken.
struct AssetLoaders : testing::Test, OwnAssets
{
    // OwnAssets is a base, so the folder is there before the engine starts and outlives it.
    Engine engine{std::make_unique<ManualClock>()};

    AssetLoaders()
    {
        // The bundle "skins/pip" is a folder with an ending of its own, below the one for the
        // platform.
        Write("AssetBundles/Android/skins/pip.vessa3d/preview.svg", "<svg width='10' height='20'></svg>");
        Write("AssetBundles/Android/skins/pip.vessa3d/broken.svg", "<svg></svg>");
        Write("ui/crown.svg", "<svg width='10' height='20'></svg>");
    }

    // Moves the clock and then runs a single frame, however long the time. What takes two frames
    // needs two calls.
    void Wait(double seconds)
    {
        static_cast<ManualClock&>(engine.clock()).Advance(seconds);
        engine.RunFrame();
    }
    // The frame after the worker's end is needed, because callbacks do not come before it.
    void FinishLoading()
    {
        engine.fileWorker().Finish();
        engine.RunFrame();
    }
};

TEST_F(AssetLoaders, KeepAnAssetUntilAMomentAfterItsLastUser)
{
    auto first = Loader::LoadAsset<Texture>("skins/pip", "preview");
    auto second = Loader::LoadAsset<Texture>("skins/pip", "preview");
    const Texture* texture = first->asset().get();
    EXPECT_EQ(texture->size(), Vector2(10, 20));
    EXPECT_EQ(second->asset().get(), texture);

    UnloadSafely(first);
    // If the second call counted, it would take away the hold of the other user, and the asset
    // would be gone a second later.
    UnloadSafely(first);  // counts once
    Wait(1);
    EXPECT_EQ(Loader::numAssets(), 1);

    UnloadSafely(second);
    Wait(0.05);
    // Comes 0.05 seconds after the last user left, within the time of grace, and so gets the very
    // same texture.
    auto third = Loader::LoadAsset<Texture>("skins/pip", "preview");
    EXPECT_EQ(third->asset().get(), texture);
    // The removal that was due must have been called off by the new user.
    Wait(1);
    EXPECT_EQ(Loader::numAssets(), 1);

    third.reset();  // as good as unloading
    Wait(0.2);
    Wait(0.2);  // the bundle follows its assets
    // Neither count can be negative, so a sum of 0 means that both are.
    EXPECT_EQ(Loader::numAssets() + Loader::numBundles(), 0);
}

TEST_F(AssetLoaders, LoadAWholeBundleAndTellOfIt)
{
    ConsoleWatch::ExpectError("skins/pip/broken");
    ConsoleWatch::ExpectError("Unable to load asset bundle from path: skins/unknown");
    // An unknown bundle gives no handle at all.
    EXPECT_EQ(Loader::LoadAllAssetsFromBundle<Texture>("skins/unknown"), nullptr);
    auto all = Loader::LoadAllAssetsFromBundle<Texture>("skins/pip");
    // The bundle holds two files, but the broken one is reported and left out.
    ASSERT_EQ(all->allAssets().size(), 1u);
    EXPECT_EQ(all->asset()->size(), Vector2(10, 20));
    EXPECT_EQ(all->ToString(), "[KVNAssetBundleAllAssets-BundlePath:skins/pip-Type:Texture-Loaded:True");
    // The handle of the whole bundle keeps it loaded, however much time passes.
    Wait(1);
    EXPECT_EQ(Loader::numBundles(), 1);

    const auto preview = Loader::LoadAsset<Texture>("skins/pip", "preview");
    EXPECT_EQ(
        preview->ToString(), "[KVNAssetBundleAsset-BundlePath:skins/pip-AssetPath:preview-Type:Texture-Loaded:True");
    preview->Unload();
    // Both handles still exist when the counts are read, so it is Unload that lets go and not
    // their end.
    all->Unload();
    Wait(0.2);
    Wait(0.2);
    EXPECT_EQ(Loader::numAssets() + Loader::numBundles(), 0);
}

TEST_F(AssetLoaders, HoldWhatADefinitionNamesFromTheFirstUseOn)
{
    using Definition = VYKAssetBundleSpriteResourceDefinition;
    VYKAssetBundleResource<Sprite> picture;
    EXPECT_EQ(picture.GetAsset(Definition{{"skins/pip", "preview"}})->texture->size(), Vector2(10, 20));
    picture.UnloadIfNeeded();
    Wait(1);
    EXPECT_EQ(Loader::numAssets(), 0);

    // The row with "None" gets as far as the bundle loader, which complains of the path by itself.
    ConsoleWatch::ExpectError("Unable to load asset bundle from path: None");
    // Each row has a definition, whether it counts as set, and its error. "None" and an empty name
    // count as not set; a name the bundle merely lacks is set all the same, and fails on loading.
    const std::tuple<Definition, bool, const char*> unusable[] = {
        {{}, false, "AssetBundle name was null"},
        {{{"None", "preview"}}, false, "Unable to load asset (preview) from AssetBundle (None)"},
        {{{"skins/pip", ""}}, false, "Resource name was null"},
        {{{"skins/pip", "hat"}}, true, "Unable to load asset (hat) from AssetBundle (skins/pip)"},
    };
    for (const auto& [definition, isSet, error] : unusable)
    {
        ConsoleWatch::ExpectError(error);
        ConsoleWatch::ExpectError("Unable to load asset (");
        EXPECT_EQ(definition.IsSet(), isSet) << error;
        EXPECT_EQ(picture.GetAsset(definition), nullptr) << error;
    }
}

TEST_F(AssetLoaders, CountEveryoneWhoWaitsForTheSameAsset)
{
    std::vector<KVNAssetPtr<Texture>> loaded;
    const auto load = [&]
    {
        // The name differs from the file "preview.svg" in case and ending, and must find it
        // nevertheless.
        Loader::LoadAssetAsync<Texture>(
            "skins/pip", "PREVIEW.png", [&](KVNAssetPtr<Texture> texture) { loaded.push_back(texture); });
    };
    load();
    load();
    EXPECT_TRUE(loaded.empty());
    FinishLoading();
    // Both asked before anything was read. Each gets a handle of its own to one shared asset.
    ASSERT_EQ(loaded.size(), 2u);
    EXPECT_EQ(loaded[0]->asset(), loaded[1]->asset());

    // The second handle still holds the asset, so it has to survive this wait.
    UnloadSafely(loaded[0]);
    Wait(1);
    EXPECT_EQ(Loader::numAssets(), 1);
    // A loaded asset is handed over within the call, without another frame.
    load();
    ASSERT_EQ(loaded.size(), 3u);  // it was there
    EXPECT_EQ(loaded[2]->asset(), loaded[1]->asset());
}

TEST_F(AssetLoaders, GiveAnEmptyHandleForWhatABundleLacks)
{
    ConsoleWatch::ExpectError("Unable to load asset bundle from path: skins/unknown");
    ConsoleWatch::ExpectError("skins/pip.vessa3d/broken");

    EXPECT_EQ(Loader::LoadAsset<Texture>("skins/unknown", "preview"), nullptr);
    bool wasAnswered = false;
    // The callback comes even on failure, with a null handle, so nobody waits in vain.
    Loader::LoadAssetAsync<Texture>(
        "skins/unknown", "preview", [&](const KVNAssetPtr<Texture>& texture) { wasAnswered = texture == nullptr; });
    FinishLoading();
    EXPECT_TRUE(wasAnswered);

    // Unlike with an unknown bundle, there is a handle here and just its asset is null. The bundle
    // may also be named with its ending.
    for (const char* name : {"missing", "broken"})
        EXPECT_EQ(Loader::LoadAsset<Texture>("skins/pip.vessa3d", name)->asset(), nullptr) << name;
}

TEST_F(AssetLoaders, FindBuiltInAssetsByPath)
{
    // The folders up to "Resources/" and the ending do not matter, so all three mean the same
    // drawing.
    for (const char* path : {"ui/crown.svg", "Assets/Game/Resources/ui/crown.png", "ui/crown"})
        EXPECT_TRUE(KVNResourcesAssetLoader::LoadAsset<Texture>(path)) << path;

    ConsoleWatch::ExpectError("KVNResourcesAssetLoader - Unable to load asset from Resources path: ui/hat");
    EXPECT_EQ(KVNResourcesAssetLoader::LoadAsset<Texture>("Resources/ui/hat"), nullptr);
}

TEST_F(AssetLoaders, ShowOnlyDownloadedFilesThatArePictures)
{
    const std::filesystem::path file = folder / "download.png";
    EXPECT_EQ(KVNFileAssetLoader::LoadTexture(file)->asset(), nullptr);

    // A drawing under the name of a PNG is refused, although built-in assets may be drawings.
    Write("download.png", "<svg width='10' height='20'></svg>");
    EXPECT_EQ(KVNFileAssetLoader::LoadTexture(file)->asset(), nullptr);

    // A JPEG's beginning that states 257 pixels a side, and then a drawing.
    Write("download.png", "\xff\xd8\xff\xc0\1\1\x08\1\1\1\1        <svg width='30000' height='30000'></svg>");
    EXPECT_EQ(KVNFileAssetLoader::LoadTexture(file)->asset(), nullptr);

    Pixels(7, 5).SavePng(file);
    const auto small = KVNFileAssetLoader::LoadTexture(file);
    ASSERT_TRUE(small->asset());
    EXPECT_EQ(small->asset()->size(), Vector2(7, 5));

    Pixels(9, 5).SavePng(file);
    // The file's clock may be too coarse to tell it from the first.
    last_write_time(file, last_write_time(file) + std::chrono::seconds(1));
    EXPECT_EQ(KVNFileAssetLoader::LoadTexture(file)->asset()->size(), Vector2(9, 5));

    // The last handle was a temporary, so its texture can go before the file is loaded with other
    // settings.
    Wait(1);
    using enum TextureFormat;
    // The saved pixels are transparent. ARGB32 keeps their alpha of 0, while RGB24 has none and
    // draws them opaque, as 255.
    for (const auto& [format, alpha] : {std::pair(ARGB32, 0), std::pair(RGB24, 255)})
    {
        const auto picture = KVNFileAssetLoader::LoadTexture(file, format, TextureWrapMode::Mirror, /*mipmaps*/ false);
        EXPECT_EQ(picture->asset()->Draw({9, 5}).At(0, 0)[3], alpha);
        EXPECT_EQ(picture->asset()->wrapMode, TextureWrapMode::Mirror);
        EXPECT_FALSE(picture->asset()->hasMipmaps);
        picture->Unload();
        // Lets the first format go, so that the second round does not meet its texture.
        Wait(1);
    }

    // One side that is far too long is enough for a refusal, even if the other is 1.
    Pixels(5000, 1).SavePng(file);
    EXPECT_EQ(KVNFileAssetLoader::LoadTexture(file)->asset(), nullptr);
}

TEST_F(AssetLoaders, LetASaveInBetweenDownloadedPictures)
{
    const std::filesystem::path first = folder / "1.png", second = folder / "2.png";
    Pixels(7, 5).SavePng(first);
    Pixels(7, 5).SavePng(second);
    std::promise<void> isAllGiven;
    int numPrepared = 0;
    // Holds up the worker until all jobs are queued; otherwise it might read both pictures before
    // the removal is even asked for.
    engine.fileWorker().Do([&] { isAllGiven.get_future().wait(); });
    KVNFileAssetLoader::Prepare({first, second}, [&] { numPrepared = KVNFileAssetLoader::numAssets(); });
    // Queued after Prepare, yet it must run between the two pictures: the first is read, the
    // second removed, and 1 is left. Reading both in one job would give 2.
    engine.fileWorker().Do([&] { std::filesystem::remove(second); });
    // Has to come before FinishLoading, which would otherwise wait for a job that waits for this.
    isAllGiven.set_value();
    FinishLoading();
    EXPECT_EQ(numPrepared, 1) << "the second was still to be read";
}

TEST(PictureFile, ReadsSizesFromTheFirstBytes)
{
    using namespace std::string_literals;
    struct Case
    {
        const char* kind;
        // A string with a length, as the bytes contain zeros. The s after each literal keeps what
        // follows the first of them.
        std::string file;
        Vector2Int size;
    };
    // Sizes are width first, and the two differ in each case, so that swapped sides would show.
    // Those above 255 do not fit into one byte.
    const Case cases[] = {
        {"PNG", "\x89PNG\r\n\x1a\n\0\0\0\x0dIHDR\0\0\x02\x01\0\0\0\x03"s, {513, 3}},
        {"JPEG", "\xff\xd8\xff\xe0\0\x04\1\2\xff\xc2\0\x11\x08\0\x05\x01\x02"s + std::string(9, '\0'), {258, 5}},
        {"WebP", "RIFF\0\0\0\0WEBPVP8 \0\0\0\0\0\0\0\x9d\x01\x2a\x07\0\x09\0"s, {7, 9}},
        {"lossless WebP", "RIFF\0\0\0\0WEBPVP8L\0\0\0\0\x2f\x06\0\x02\0"s, {7, 9}},
        {"extended WebP", "RIFF\0\0\0\0WEBPVP8X\0\0\0\0\0\0\0\0\x06\0\0\x08\0\0"s, {7, 9}},
    };
    for (const auto& [kind, file, size] : cases)
    {
        EXPECT_EQ(PictureFile::ReadSize(file), size) << kind;
        // Tries each shorter beginning, down to none. The answer does not matter.
        for (std::size_t length = 0; length < file.size(); ++length)
            PictureFile::ReadSize(std::string_view(file).substr(0, length));  // must not read beyond its end
    }
    EXPECT_EQ(PictureFile::ReadSize("GIF89a"), std::nullopt);
}

TEST_F(AssetLoaders, LendARawImageItsTextureWhileItIsSeen)
{
    Write("ui/preview.svg", "<svg width='10' height='20'></svg>");
    // Both loaders have to behave alike, so they go through the same steps.
    for (const char* loader : {"<KVNRawImageResourceLoader resourceTexture='ui/crown.svg'/>",
             "<KVNRawImageAssetBundleLoader assetBundleName='skins/pip' resourceTexture='ui/preview.svg'/>"})
    {
        SCOPED_TRACE(loader);
        Write("picture.xml", "<ui><RawImage/>" + std::string(loader) + "</ui>");
        SceneObject& picture = Template::Read("picture.xml")->Instantiate(engine.world().root());
        const auto texture = [&] { return picture.GetComponent<RawImage>()->texture(); };
        const TexturePtr shown = texture();
        EXPECT_NE(shown, nullptr);
        picture.SetActive(false);
        EXPECT_EQ(texture(), nullptr);
        picture.SetActive(true);
        // No time passed while it was hidden, so the same texture is still there to be lent again.
        EXPECT_EQ(texture(), shown);

        ConsoleWatch::ExpectError("Unable to load texture from Resources path: ui/nothing.svg");
        ConsoleWatch::AllowErrors();
        picture.GetComponent<KVNRawImageLoaderBase>()->LoadResourceAsset("ui/nothing.svg");
        EXPECT_EQ(texture(), shown) << "what is missing changes nothing";
        picture.Destroy();
        // The object, its asset and the bundle may go in different frames, hence several waits and
        // not a single long one.
        for (int moment = 0; moment < 4; ++moment)
            Wait(1);
        // The variable shown still points to the texture; what counts are the handles.
        EXPECT_EQ(KVNResourcesAssetLoader::numAssets() + Loader::numAssets(), 0);
    }
}
