/*
 * Photographs the places where other games are promoted. The panel and the results are reached by
 * playing, as strips while they come in and then at rest; the burst is built from the cached
 * configuration and displayed directly, over the results.
 */
#include "Subject.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "promotion/VYKCrossPromoManager.h"
#include "robots/BoardPlayer.h"

namespace
{
/// A player meets it only in a later run, and on the right day.
void ShowFirstBurst()
{
    // The configuration must be in the cache by now and hold at least one entry in getx, since
    // value() and at() throw otherwise.
    const auto config =
        CrossPromoJsonConfigObject::Parse(Files::Read(DataFolder::Cache() / "xpromo/xpromoconfig.json").value_or(""))
            .value();
    const auto burst = std::make_shared<VYKCrossPromoGetXData>(config.getx.at(0), /*imageCache*/ nullptr);
    // Without an image cache the path is set by hand. The part from the last slash on is kept, so
    // an address ending in "/a/cat.png" gives "server/promotions/pictures/cat.png".
    burst->imageCacheFilepath =
        Assets::Path("server/promotions/pictures" + burst->imageUrl.substr(burst->imageUrl.rfind('/')));
    VYKCrossPromoManager::instance()->DisplayBurstPromo(burst);
}

const Subject promotions("promotions", "the maker's other games: More Games, under the results, and a burst",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        board.OpenGameOn("medium-easy-swan");
        player.Wait(1);
        player.Tap("toolbar/games");
        photographer.TakeStrip("more-games-coming", [&](int) { player.Wait(0.11f); });
        photographer.Take("more-games");
        // The same button closes the panel again, which leaves the board free to be solved.
        player.Tap("toolbar/games");
        player.Wait(0.5f);

        board.Solve();
        board.WaitUntil([&] { return player.Sees("results"); }, "the results");
        photographer.TakeStrip("results-coming", [&](int) { player.Wait(0.11f); });
        player.Wait(1.5f);
        photographer.Take("results");

        ShowFirstBurst();
        player.Wait(1);
        photographer.Take("burst");
    });
}  // namespace
