/*
 * Runs the game against a test server, once or several times within a test, and drives it through
 * a robot and a board player. Launch has to come first: it creates the robot and the board player,
 * which the other steps use without checking. Each launch replaces both, while the save, the
 * opened addresses and the configuration outlive it. An edit of the configuration changes only the
 * test's own copy until Serve hands it to the server.
 */
#pragma once

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "device/Phone.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "engine/text/Label.h"
#include "network/KVNWebImageCache.h"
#include "promotion/VYKCrossPromoManager.h"
#include "robots/BoardPlayer.h"
#include "robots/TestServer.h"

using Texts = std::vector<std::string>;

/// Starts the whole game as often as wanted, against a server whose promotions the test may change.
struct PromotionPlayer : testing::Test
{
    /// What the server ships, but its first burst has begun.
    static nlohmann::json ShippedConfig()
    {
        // Strict JSON forbids comments, so the parser is told to skip them; malformed text throws
        // here instead of yielding a discarded value.
        auto shipped = nlohmann::json::parse(Assets::Read("server/promotions/configuration.json"), nullptr,
            /*allow_exceptions*/ true, /*ignore_comments*/ true);
        shipped["getx"][0]["startDate"] = "2020-01-01";
        return shipped;
    }
    void Serve() const { TestServer::Answer("/xpromo", config.dump()); }

    /// Quits, if the game runs. The start is so much later than the very first.
    void Launch(std::chrono::seconds later = {}, std::string_view device = "small-phone")
    {
        const bool isInstalled = robot.has_value();
        if (isInstalled)
            robot->engine.Quit();
        // The board player was built from the old robot, so it goes before that robot is replaced.
        board.reset();
        robot.emplace(device);
        // The time does not add up over launches: Launch(71h) and then Launch(73h) lie two hours
        // apart.
        robot->engine.clock().Sleep(static_cast<double>(later.count()));
        robot->engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
        board.emplace(*robot);
        // Written for the first start only, so that later starts find what the game itself has
        // saved.
        if (!isInstalled)
            BoardPlayer::WriteSave("first-two");
        board->OpenGame();
        robot->Wait(1);
    }
    void ComeBackAfter(std::chrono::seconds away)
    {
        robot->engine.SetPaused(true);
        // The clock moves on while the engine is paused, so the game meets the whole absence at
        // once when it resumes.
        robot->engine.clock().Sleep(static_cast<double>(away.count()));
        robot->engine.SetPaused(false);
        robot->Wait(0.3f);
    }
    void Choose(std::string_view name, float seconds = 0.6f)
    {
        robot->Tap(name);
        robot->Wait(seconds);
    }
    void OpenMoreGames() { Choose("toolbar/games", 1.5f); }
    void WinAndWaitForResults()
    {
        board->Solve();
        board->WaitUntil([&] { return robot->Sees("results"); }, "the results");
        robot->Wait(2);
    }

    static VYKCrossPromoManager& promos() { return *VYKCrossPromoManager::instance(); }
    /// The names in the tray that is open.
    Texts GamesOnShow() const
    {
        Texts names;
        // Without an open tray there is no row, and the list stays empty.
        if (const SceneObject* row = robot->Find("promoRow"))
            for (const Label* label : row->GetComponentsInChildren<Label>())
                names.push_back(label->text());
        return names;
    }
    /// For which games that tracker was requested.
    static Texts Tracked(const std::string& tracker)
    {
        Texts games;
        // Keeps what follows the first equals sign of the query. Without one, find gives npos, and
        // npos + 1 wraps to 0, so the whole query is kept.
        for (const TestServer::Request& request : TestServer::Received("/t/" + tracker))
            games.push_back(request.query.substr(request.query.find('=') + 1));
        return games;
    }
    /// Half of the cached picture is lost.
    static void DamagePicture(const std::string& url)
    {
        const std::filesystem::path file = KVNWebImageCache(folder() / "images").GetFilepathForUrl(url);
        std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    }
    static std::filesystem::path folder() { return DataFolder::Path() / "cache/xpromo"; }
    static Texts CachedFiles()
    {
        Texts files;
        // With an error code a folder that does not exist yet gives an empty walk instead of an
        // exception.
        std::error_code missing;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder(), missing))
            if (entry.is_regular_file())
                files.push_back(entry.path().filename());
        return files;
    }

    Phone& phone = Phone::instance();
    nlohmann::json config = ShippedConfig();
    Texts opened;
    std::optional<RobotPlayer> robot;
    // Declared after the robot it is built from, and so destroyed before it.
    std::optional<BoardPlayer> board;
};
