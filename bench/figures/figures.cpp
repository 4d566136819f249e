// What the whole program costs, each figure beside the least that it could cost. Each measurement runs in a process of
// its own, in turns with its floor, so that a busy machine troubles both alike.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <vector>

#include <SDL.h>
#include <arpa/inet.h>
#include <epoxy/gl.h>
#include <sys/resource.h>

#include "board/NimbrelGameView.h"
#include "device/Devices.h"
#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/system/Window.h"
#include "gallery/GalleryAssets.h"
#include "game/NimbrelGameLogic.h"
#include "program/ScratchDataFolder.h"
#include "robots/BoardPlayer.h"
#include "robots/ResidentMemory.h"
#include "robots/RudePlayer.h"
#include "server/StandInTransport.h"
#include "shell/loading/VYKLoadingScreenController.h"

namespace
{
constexpr int STILL_SECONDS = 20;
/// By then the sounds are loaded, too.
constexpr double SETTLING_SECONDS = 6;
constexpr Screen::Facts WINDOW{1080, 1920, 420};

/// The system's clock, which all processes share.
double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double ProcessorSeconds()
{
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    const auto seconds = [](const timeval& time)
    { return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6; };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

/// Opens the window that the game opens, and does nothing else.
void OpenBareWindow()
{
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    const Screen::Facts& phone = DEVICES[0].facts;
    SDL_Window* window = SDL_CreateWindow("", 0, 0, phone.width, phone.height, SDL_WINDOW_OPENGL);
    SDL_GL_CreateContext(window);
    glClear(GL_COLOR_BUFFER_BIT);
    glFinish();
}

/// The game as a player starts it who has left it on the board with the most cats.
struct Game
{
    Engine engine;
    Window window{engine, GraphicsContext::HasDisplay() ? WINDOW : DEVICES[0].facts, ""};

    explicit Game(const std::string& scene = Settings::Text("firstScene"))
    {
        Template::Load(scene)->Instantiate(engine.world().root());
    }

    void RunFor(double seconds)
    {
        const double end = engine.clock().Now() + seconds;
        while (engine.clock().Now() < end)
            window.RunFrame();
    }
};

double StartOfBareWindow(double start)
{
    OpenBareWindow();
    return Now() - start;
}

double StartOfGame(double start)
{
    Game game;
    while (!game.engine.hasPictureChanged())
        game.window.RunFrame();
    glFinish();
    return Now() - start;
}

bool CanBoardBePlayed()
{
    const Ref<NimbrelGameView> view = NimbrelGameView::instance();
    return view && view->isBoardVisible() && !VYKLoadingScreenController::isLoadingScreenVisible();
}

double StartOfBoard(double start)
{
    Game game;
    while (!CanBoardBePlayed())
        game.window.RunFrame();
    game.window.RunFrame();
    glFinish();
    return Now() - start;
}

double MemoryOfBareWindow(double)
{
    OpenBareWindow();
    return ResidentMebibytes();
}

double MemoryOfGame(double)
{
    Game game;
    game.RunFor(SETTLING_SECONDS);
    return ResidentMebibytes();
}

/// With all that follows a win, every screen, and a while of thinking afterwards.
double MemoryAfterLongPlay(const char* device)
{
    const ScratchDataFolder folder;
    RudePlayer player(/*seed*/ 11, device);
    player.areSurroundingsCalm = true;
    player.mayKill = false;
    player.WinBoards(200);
    player.Stare();
    return ResidentMebibytes();
}

double ProcessorSecondsOf(Game& game)
{
    game.RunFor(SETTLING_SECONDS);
    const double before = ProcessorSeconds();
    game.RunFor(STILL_SECONDS);
    return ProcessorSeconds() - before;
}

double StillScreen(double)
{
    const GalleryAssets assets;
    Game game("scenes/gallery.xml");
    return ProcessorSecondsOf(game);
}

/// The cats wait in the bar, and blink now and then.
double RestingBoard(double)
{
    Game game;
    return ProcessorSecondsOf(game);
}

/// Three cells wide and high.
int FindLargeCat(const NimbrelGameModel& game)
{
    for (std::size_t cat = 0; cat < game.catPositions().size(); ++cat)
        if (const KVN2DBoolArray& shape = game.GetCatShapeForCatIndex(static_cast<int>(cat));
            shape.width() == 3 && shape.height() == 3)
            return static_cast<int>(cat);
    throw std::runtime_error("The board has no large cat");
}

/// A large cat is taken from the bar and carried round and round over the board.
double Dragging(double)
{
    constexpr double DRAGGING_SECONDS = 10;
    Game game;
    game.RunFor(SETTLING_SECONDS);
    NimbrelGameView& view = *NimbrelGameView::instance();
    const NimbrelGameModel& model = *NimbrelGameLogic::instance()->activeGameModel();
    const int cat = FindLargeCat(model);
    const KVN2DBoolArray& shape = model.GetCatShapeForCatIndex(cat);
    int column = 0;
    while (!shape.At(column, 0))
        ++column;
    const Vector3 cell = view.CatAt(cat).object().TransformPoint({static_cast<float>(column) + 0.5f, -0.5f, 0});
    game.engine.input().PressFinger(0, view.gameCamera().WorldToScreen(cell));
    game.RunFor(0.1);

    const double before = ProcessorSeconds();
    for (const double start = Now(); Now() < start + DRAGGING_SECONDS; game.window.RunFrame())
    {
        const double angle = 3 * (Now() - start);
        game.engine.input().MoveFinger(0, Vector2(540 + 250 * std::cos(angle), 1150 + 250 * std::sin(angle)));
    }
    if (!view.heldCat())
        throw std::runtime_error("The finger has no cat");
    return ProcessorSeconds() - before;
}

/// Wakes up as often as a resting game and goes to sleep again.
double StillSleeper(double)
{
    constexpr int RESTING_FRAME_RATE = 30;
    SystemClock clock;
    const double before = ProcessorSeconds();
    for (int frame = 0; frame < STILL_SECONDS * RESTING_FRAME_RATE; ++frame)
        clock.Sleep(1.0 / RESTING_FRAME_RATE);
    return ProcessorSeconds() - before;
}

/// From the wish to quit until everything is saved and gone.
double EndOfGame(double)
{
    auto game = std::make_unique<Game>();
    game->RunFor(SETTLING_SECONDS);
    const double start = Now();
    game->engine.Quit();
    game.reset();
    return Now() - start;
}

/// The server takes the game's connections and never says a word.
double EndWithRequestHanging(double start)
{
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    auto* const anyPlace = reinterpret_cast<sockaddr*>(&place);
    if (bind(listener, anyPlace, size) != 0 || listen(listener, 16) != 0 || getsockname(listener, anyPlace, &size) != 0)
        throw std::runtime_error("Can't listen on loopback");
    StandInTransport::Install("http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)));
    return EndOfGame(start);
}

void LeaveSavedGame()
{
    Engine engine;
    BoardPlayer::WriteSave("hard-paw-large");
}

/// As many cats as a daily board has.
void LeaveSixCats()
{
    Engine engine;
    BoardPlayer::WriteSave("medium-easy-balloon");
}

/// With a cat of three by three cells.
void LeaveLargeCat()
{
    Engine engine;
    BoardPlayer::WriteSave("hard-alarm-clock");
}

void LeaveAngryCat()
{
    RobotPlayer robot;
    BoardPlayer board(robot);
    board.OpenGameOn("hard-paw-large");
    board.Drop(0, {-1, board.game().boardShape().height() / 2});
    board.WaitForCats();
    if (board.game().GetCatStatus(0) != NimbrelGameModel::CatStatus::InvalidPosition)
        throw std::runtime_error("The cat is not angry");
    robot.engine.Quit();
}

using Measure = double (*)(double start);

struct Figure
{
    const char* name;
    const char* unit;
    const char* hold;
    Measure game, floor;
    int runs;
    /// In a real window of 1080 x 1920 on a display without a GPU; otherwise headless.
    bool isInWindow = false;
    void (*leaveSave)() = LeaveSavedGame;
};

constexpr Figure FIGURES[] = {
    {"start to the first content", "s", "floor+0.15", StartOfGame, StartOfBareWindow, 9},
    {"start to the first board", "s", "floor+0.35", StartOfBoard, StartOfBareWindow, 9},
    {"memory of the running game", "MiB", "160", MemoryOfGame, MemoryOfBareWindow, 3},
    {"memory after 200 boards", "MiB", "200", [](double) { return MemoryAfterLongPlay("phone"); }, MemoryOfBareWindow,
        1},
    {"memory after 200 on a tablet", "MiB", "260", [](double) { return MemoryAfterLongPlay("tablet"); },
        MemoryOfBareWindow, 1},
    {"end with a request hanging", "s", "0.2", EndWithRequestHanging, EndOfGame, 3},
    {"20 s of a still screen", "s of processor", "0.1", StillScreen, StillSleeper, 1},
    {"20 s of the largest board", "s of processor", "1", RestingBoard, StillSleeper, 1},
    {"window: 20 s of six resting cats", "s of processor", "0.4", RestingBoard, nullptr, 3, /*isInWindow*/ true,
        LeaveSixCats},
    {"window: 20 s of an angry cat", "s of processor", "2", RestingBoard, nullptr, 1, /*isInWindow*/ true,
        LeaveAngryCat},
    {"window: 10 s of dragging", "s of processor", "3", Dragging, nullptr, 1, /*isInWindow*/ true, LeaveLargeCat},
};

/// Runs one measurement in a fresh process.
double Run(std::size_t figure, const char* side)
{
    const std::string display =
        FIGURES[figure].isInWindow
            ? "env -u WAYLAND_DISPLAY SDL_VIDEODRIVER=x11 xvfb-run -a -s '-screen 0 1280x2200x24'"
            : "env SDL_VIDEODRIVER=offscreen";
    const std::string command = "exec " + display + " /proc/" + std::to_string(::getpid()) + "/exe " +
                                std::to_string(figure) + " " + side + " " + std::to_string(Now());
    const std::unique_ptr<FILE, int (*)(FILE*)> output(::popen(command.c_str(), "r"), ::pclose);
    double value = 0;
    if (!output || std::fscanf(output.get(), "%lf", &value) != 1)
        throw std::runtime_error(std::string("A measurement failed: ") + FIGURES[figure].name);
    return value;
}

double Median(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

/// Those whose name holds that text.
void PrintTable(std::string_view filter)
{
    std::printf("%-30s %10s %10s %10s\n", "", "game", "floor", "hold");
    for (std::size_t index = 0; index < std::size(FIGURES); ++index)
    {
        const Figure& figure = FIGURES[index];
        if (std::string_view(figure.name).find(filter) == std::string_view::npos)
            continue;
        std::filesystem::remove_all(DataFolder::Path());
        std::filesystem::create_directories(DataFolder::Path());
        figure.leaveSave();
        std::vector<double> game, floor;
        for (int run = 0; run < figure.runs; ++run)
        {
            floor.push_back(figure.floor ? Run(index, "floor") : 0);
            game.push_back(Run(index, "game"));
        }
        std::printf(
            "%-30s %10.3g %10.3g %10s %s\n", figure.name, Median(game), Median(floor), figure.hold, figure.unit);
        std::fflush(stdout);
    }
}
}  // namespace

int main(int argc, char** argv)
{
    DataFolder::Set(std::filesystem::temp_directory_path() / "cats-figures");
    StandInTransport::Install();
    if (argc <= 2)
    {
        PrintTable(argc == 2 ? argv[1] : "");
        return EXIT_SUCCESS;
    }
    const Figure& figure = FIGURES[std::atoi(argv[1])];
    std::printf("%.6f\n", (std::string(argv[2]) == "game" ? figure.game : figure.floor)(std::atof(argv[3])));
    std::fflush(stdout);
    std::_Exit(EXIT_SUCCESS);  // tidying up is not measured
}
