/*
 * Checks a cache that downloads pictures into a folder and remembers in the saved data which of
 * them are complete. A picture counts as cached when it is both on that list and on the disk; the
 * tests take away one or the other and look at what is left. CacheImage only queues a download, so
 * frames have to pass before its result can be seen. Restart carries the list over into a new
 * cache on the same folder, as between two sessions.
 */
#include "network/KVNWebImageCache.h"

#include "ConsoleWatch.h"
#include "Matchers.h"
#include "Player.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/files/Files.h"
#include "engine/pictures/Texture.h"
#include "network/KVNNetworkingManager.h"
#include "robots/TestServer.h"

namespace
{
const std::string PICTURES = "https://pictures.example/img/";
const std::string TABBY = PICTURES + "tabby.png", GINGER = PICTURES + "ginger.png?v=2";

std::string PngOf(int width, int height)
{
    // The same file is overwritten on each call, which does no harm as its bytes are returned.
    const std::filesystem::path file = DataFolder::Path() / "sample.png";
    Pixels(width, height).SavePng(file);
    return *Files::Read(file);
}

struct ImageCache : Player
{
    // The members are ready by now, picture among them, so the server can be given its bytes.
    ImageCache() { TestServer::Answer("/img", picture); }

    void Cache(std::initializer_list<std::string> urls)
    {
        for (const std::string& url : urls)
            cache->CacheImage(url);
        // Long enough for the downloads to end where the server answers at once; a hanging one
        // needs its timeout.
        Wait(0.1f);
    }

    /// Gives what was saved.
    std::string Restart()
    {
        // Saves first, then emplace destroys the old cache before it builds the new one, so there
        // are never two on one folder. "none" would mean that no list was saved, which differs
        // from an empty list.
        KVNDictionaryStorage save;
        cache->SaveMyData(save);
        cache.emplace(folder);
        cache->LoadMyData(save);
        return save.GetString("WEB_IMAGE_COMPLETED_DOWNLOADS", "none");
    }

    const std::string picture = PngOf(3, 2);
    const std::filesystem::path folder = DataFolder::Cache() / "some/images";
    // Optional, so that tests can destroy it or build it anew. It stands after folder because
    // members are initialised in this order.
    std::optional<KVNWebImageCache> cache{folder};
};
}  // namespace

TEST_F(ImageCache, DownloadsEachPictureOnce)
{
    // Two downloads for three wishes: the second TABBY comes while the first is still on its way.
    // After the restart the saved list spares a third.
    Cache({TABBY, TABBY, GINGER});
    Restart();
    Cache({TABBY});
    EXPECT_EQ(TestServer::Count(), 2);
    EXPECT_EQ(Files::Read(cache->GetFilepathForUrl(TABBY)), picture);
    // The same file name at another address is another picture.
    EXPECT_FALSE(cache->IsImageCached("https://elsewhere.example/tabby.png"));

    // In use is what has been asked for since the restart, which is TABBY alone, so GINGER goes.
    cache->DeleteUnusedImages();
    EXPECT_THAT(cache->GetAllLocalImageFilepaths(), ElementsAre(cache->GetFilepathForUrl(TABBY)));
    // In the saved list a name is followed by the character 2.
    EXPECT_EQ(Restart(), cache->GetFilepathForUrl(TABBY).filename().string() + "\x02");
    std::filesystem::remove(cache->GetFilepathForUrl(TABBY));  // as phones do that need room
    // Also takes names off the list whose files have vanished.
    cache->DeleteUnusedImages();
    EXPECT_EQ(Restart(), "");

    Cache({TABBY});
    cache->DeleteAll();
    EXPECT_THAT(cache->GetAllLocalImageFilepaths(), IsEmpty());
    EXPECT_EQ(Restart(), "");
}

TEST_F(ImageCache, TrustsOnlyWhatCameWholeAndIsStillThere)
{
    struct Case
    {
        const char* story;
        std::string answer;
        int status = 200;
    };
    // Answers that aren't a whole picture of an allowed size, some of them with status 200. The
    // sixth keeps the first 33 bytes of a PNG, its 8-byte signature and 25-byte header chunk, and
    // the last 12, its end chunk, so that just the pixels are missing.
    const Case cases[] = {
        {"an error", picture, 404},
        {"nothing new", "", 304},
        {"a hotel's login page", "<html>Log in</html>"},
        {"a drawing", "<svg width='3' height='2'></svg>"},
        {"half a picture", picture.substr(0, picture.size() / 2)},
        {"no pixels behind the head", picture.substr(0, 33) + picture.substr(picture.size() - 12)},
        {"a wallpaper", PngOf(KVNNetworkingManager::MAX_PICTURE_SIDE + 1, 1)},
    };
    for (const auto& [story, answer, status] : cases)
    {
        // A file that isn't on the list, as an interrupted download might leave it, doesn't count
        // as cached, and the failed download must remove it.
        Files::Write(cache->GetFilepathForUrl(TABBY), "left over");
        EXPECT_FALSE(cache->IsImageCached(TABBY));
        TestServer::Answer("/img", answer, status);
        Cache({TABBY});
        EXPECT_THAT(cache->GetAllLocalImageFilepaths(), IsEmpty()) << story;
    }
    EXPECT_TRUE(ConsoleWatch::HasSeen(TABBY + std::string(" is refused: it has 1025 x 1 pixels")));
    TestServer::Answer("/img", picture);
    Cache({TABBY});
    EXPECT_TRUE(cache->IsImageCached(TABBY));

    // The list still has TABBY, but the file is gone with its folder. The next download finds no
    // place to write to and must not be listed.
    std::filesystem::remove_all(folder);
    EXPECT_FALSE(cache->IsImageCached(TABBY));
    Cache({TABBY});
    EXPECT_EQ(Restart(), "") << "it could not be written";
}

TEST_F(ImageCache, TellsOnceWhenTheLastDownloadHasEnded)
{
    std::string told;
    // Nothing is under way, so this one is called without any download.
    cache->WaitForAllDownloadsToComplete([&] { told += "idle "; });
    // TABBY ends soon, while GINGER holds the callback back until its timeout. A failed download
    // counts as ended too.
    TestServer::Hang("/img/ginger.png");
    cache->CacheImage(TABBY);
    cache->CacheImage(GINGER);
    cache->WaitForAllDownloadsToComplete(
        [&]
        {
            told += "first ";
            // Starts a download and a new wait from within the callback. "second" has to wait for
            // the third picture and must not get lost while the callbacks are gone through.
            cache->CacheImage(PICTURES + "third.png");
            cache->WaitForAllDownloadsToComplete([&] { told += "second "; });
        });
    Wait(0.1f);
    EXPECT_EQ(told, "idle ");
    engine.clock().Sleep(60);
    Wait(0.1f);
    EXPECT_EQ(told, "idle first second ");

    cache->CacheImage(PICTURES + "fourth.png");
    cache->WaitForAllDownloadsToComplete([&] { told += "after its end "; });
    // Destroyed with a download open and a callback waiting, which must not be called afterwards.
    cache.reset();
    Wait(0.1f);
    EXPECT_EQ(told, "idle first second ");
}

TEST_F(ImageCache, FetchesAFewAtATimeAndWaitsForASilentServerOnce)
{
    TestServer::Hang("/img");
    for (int number = 0; number < 20; ++number)
        cache->CacheImage(PICTURES + std::to_string(number));
    Wait(1);
    // Four are under way at once; the other sixteen wait for a free place.
    EXPECT_EQ(TestServer::Count(), 4);

    bool isOver = false;
    cache->WaitForAllDownloadsToComplete([&] { isOver = true; });
    // Five rounds of 60 seconds would take 300. Here all twenty are over after 66, so a silent
    // server is waited for once and not in each round.
    Wait(65);
    EXPECT_TRUE(isOver);
    EXPECT_EQ(TestServer::Count(), 20);

    for (int number = 0; number < 20; ++number)
        cache->CacheImage(PICTURES + std::to_string(number));
    // Four have been sent again, which makes 24. The sixteen still waiting must be forgotten, or
    // the count would grow within the next 65 seconds.
    cache->DeleteAll();
    Wait(65);
    EXPECT_EQ(TestServer::Count(), 24);
}

TEST_F(ImageCache, KeepsOddNamesInsideItsFolder)
{
    // Names that are empty, mean a folder, differ in nothing but a letter outside ASCII, hold a
    // backslash, or are longer than the 255 characters usual for a file name.
    const std::string names[] = {"", "sub/", "sub/..", ".", "é.png", "ü.png", "a\\b", std::string(300, 'x')};
    for (const std::string& name : names)
        Cache({PICTURES + name});
    // The names have to survive the saved list as well.
    Restart();
    for (const std::string& name : names)
        EXPECT_TRUE(cache->IsImageCached(PICTURES + name)) << name;
    // As many files as addresses, so no two of them share one.
    EXPECT_THAT(cache->GetAllLocalImageFilepaths(), SizeIs(std::size(names)));
}

TEST_F(Player, DownloadsATextureOnlyFromAPicture)
{
    const std::string png = PngOf(3, 2);
    std::vector<Vector2> sizes;
    for (const std::string& content : {png, png.substr(0, 40), std::string(R"(<svg width="3" height="2"/>)")})
    {
        // Set anew before each call, as all three use the same address.
        TestServer::Answer("/img", content);
        // The callback is called on failure too, with a null texture, noted here as size 0.
        KVNNetworkingManager::DownloadImageUrlToTexture(
            TABBY, false, [&](TexturePtr texture) { sizes.push_back(texture ? texture->size() : Vector2(0)); });
    }
    NextFrame();
    EXPECT_THAT(sizes, ElementsAre(Vector2(3, 2), Vector2(0), Vector2(0)));
}
