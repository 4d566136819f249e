#include "program/RunProgram.h"

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include <unistd.h>

#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "device/DeepLinks.h"
#include "engine/data/DataObject.h"
#include "engine/data/Template.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/pictures/Pixels.h"
#include "engine/system/Window.h"
#include "program/CommandLine.h"
#include "program/RobotPlayer.h"
#include "program/ScratchDataFolder.h"
#include "server/StandInTransport.h"
#include "standard/boxes/NoBrowserBox.h"

namespace
{
[[noreturn]] void TellOfOtherGame()
{
    throw std::runtime_error("The game is running already, with its saves in " + DataFolder::Path().string());
}

/// Nobody should play for what is lost in the end.
void TryToSave()
{
    // Named like a save, so that nobody else's file is meant, and a player's deletion takes what is left of it.
    const std::filesystem::path trial = DataFolder::Path() / "KVNPrefbookTrial";
    try
    {
        Files::Write(trial, "");
        Files::Remove(trial);
    }
    catch (const std::exception& problem)
    {
        // A disk has room again sooner or later, and the saves that are there can be read.
        if (const auto* failure = dynamic_cast<const FileError*>(&problem);
            failure && failure->problem() == FileProblem::NoSpace)
            return;
        throw std::runtime_error(
            "The game can't save; name another folder with --data. " + std::string(problem.what()));
    }
}

void PrepareProcess()
{
    if (!DataFolder::Claim())
        TellOfOtherGame();
    TryToSave();
    // A terminal that is closed ends the game as a window does: after saving. Unless it was started with nohup.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

void Prepare(Engine& engine, const CommandLine& options)
{
    engine.application().simulatedNetwork = options.network;
    engine.application().deepLink = options.deepLink;
    engine.application().onNoBrowser = NoBrowserBox::Show;
    for (const auto& [seconds, address] : options.laterDeepLinks)
        DeepLinks::ArriveAfter(seconds, address);
    Template::Load(Settings::Text("firstScene"))->Instantiate(engine.world().root());
}

/// Gets past what a new player meets before the first board.
void TapOnwards(RobotPlayer& player)
{
    for (const char* button : {"consent/accept", "howToPlay/close"})
        if (player.CanTouch(button))
        {
            std::cout << "Tapping " << button << std::endl;
            player.Tap(button);
        }
}

/// What a player sees first, and a while later. The robot consents for nobody else: unless a folder was named, its
/// player is new and gone in the end.
void LeavePictures(const CommandLine& options)
{
    // Whoever ends it gets rid of that player, too. Only a second Ctrl-C ends it at once, also while a server hangs; of
    // a closed terminal it may hear twice.
    static std::atomic<bool> isToldToEnd = false;
    for (const int signal : {SIGINT, SIGTERM})
        std::signal(signal,
            [](int)
            {
                isToldToEnd = true;
                std::signal(SIGINT, SIG_DFL);
            });

    std::optional<ScratchDataFolder> scratch;
    if (!options.namesData)
        scratch.emplace();
    PrepareProcess();
    RobotPlayer player;
    player.engine.screen().BecomeDevice(options.device);
    player.engine.screen().TurnDevice(options.held);
    Prepare(player.engine, options);

    const std::filesystem::path folder = "pictures";
    std::filesystem::create_directories(folder);
    for (const char* name : {"play-1.png", "play-2.png", "play-3.png"})
    {
        if (isToldToEnd)
            break;
        TapOnwards(player);
        player.Wait(2);
        player.TakePicture(folder / name);
        std::cout << (folder / name).string() << std::endl;
    }
    player.engine.Quit();
}

void Play(const CommandLine& options)
{
    PrepareProcess();
    Engine engine;
    engine.screen().TurnDevice(options.held);
    Window window(engine, options.device, Settings::Text("title"));
    Guarded("Reading the window's icon",
        [&] { window.SetIcon(Pixels::Decode(Assets::Read("MessageBox_Images/img_cats_app_icon.svg"))); });
    Prepare(engine, options);
    const auto speakPlayersLanguage = [&] { window.SetTitle(Get(LocKey::CAT_APP_NAME)); };
    speakPlayersLanguage();
    const Subscription subscription = KVNLocalization::LanguageChanged().Subscribe(speakPlayersLanguage);
    window.Run();
    if (DataFolder::IsTaken())
        TellOfOtherGame();
}

/// For players who have started the game from the desktop's menu, where nobody reads the standard error.
void ShowMessage(const std::string& text)
{
    // SDL keeps these for the window, which has gone.
    for (const int signal : {SIGINT, SIGTERM})
        std::signal(signal, SIG_DFL);
    Window::ShowMessage(Settings::Text("title"), text);
}
}  // namespace

int RunProgram(int argc, char** argv)
{
    bool isInWindow = false;
    try
    {
        const CommandLine options = CommandLine::Read({argv + 1, argv + argc});
        StandInTransport::Install(options.serverAddress);
        if (options.wantsHelp)
            std::cout << Settings::Text("title") << "\n\n"
                      << CommandLine::Help() << "\nThe arrow keys turn the device, Escape is its back button.\n";
        else if (options.wantsVersion)
            std::cout << Settings::Text("title") << " " << Settings::Text("version") << std::endl;
        else if (options.wantsComponents)
            std::cout << "Components of objects\n\n"
                      << ComponentClass::DescribeAll() << "\nData in fields, or in files of its own\n\n"
                      << DataClass::DescribeAll();
        else if (options.wantsPictures || !GraphicsContext::HasDisplay())
        {
            std::cout << (options.wantsPictures ? "" : "There is no display. ")
                      << "Playing unseen for a moment and leaving pictures of it:" << std::endl;
            LeavePictures(options);
        }
        else
        {
            isInWindow = true;
            Play(options);
        }
        return EXIT_SUCCESS;
    }
    catch (const std::exception& problem)
    {
        std::cerr << problem.what() << std::endl;
        // Gives back the claim: the next start shouldn't find a game that only waits for somebody to read this.
        DataFolder::Set({});
        if (isInWindow && !isatty(STDERR_FILENO))
            ShowMessage(problem.what());
        return EXIT_FAILURE;
    }
}
