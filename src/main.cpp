/*
 * Reads the command line, builds the engine with its window and first scene, and runs it. With a
 * display the window runs on the system clock. Without one, or when pictures are asked for, a
 * manual clock is moved frame by frame and two PNG files are left behind. An exception from any of
 * these steps ends in main, which prints its text and returns a failure code.
 */
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "device/CommandLine.h"
#include "device/Phone.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Settings.h"
#include "engine/UIRect.h"
#include "engine/Window.h"

namespace
{
/// What a player sees first, and a while later, without a display to see it on.
void TakePictures(Engine& engine)
{
    const std::filesystem::path folder = "pictures";
    std::filesystem::create_directories(folder);
    for (const int second : {1, 3})
    {
        // Each round moves the clock by a sixtieth of a second, so about 60 frames precede the
        // first picture and about 120 more the second.
        while (engine.clock().Now() < second)
        {
            engine.clock().Sleep(1.0 / 60);
            engine.RunFrame();
        }
        const std::filesystem::path file = folder / ("after-" + std::to_string(second) + "-s.png");
        engine.renderer()->ReadPixels().SavePng(file);
        std::cout << file.string() << std::endl;
    }
    engine.Quit();
}

void LoadFirstScene(World& world)
{
    SceneObject& canvas = world.root().AddChild("canvas");
    canvas.AddComponent<UIRect>();
    canvas.AddComponent<Image>().SetColor({0.98f, 0.93f, 0.85f});
}

void Play(const CommandLine& options)
{
    const bool isVisible = !options.wantsPictures && GraphicsContext::HasDisplay();
    if (!isVisible)
        std::cout << (options.wantsPictures ? "" : "There is no display. ")
                  << "Playing unseen for a moment and leaving pictures of it:" << std::endl;

    // The cast gives both arms of the conditional one type, without which it wouldn't compile.
    Engine engine(
        isVisible ? std::unique_ptr<Clock>(std::make_unique<SystemClock>()) : std::make_unique<ManualClock>());
    engine.application().launchLink = Phone::instance().launchLink;
    engine.application().playedNetwork = options.network;
    // Declared after the engine it refers to, and so destroyed before it.
    Window window(engine, options.device, Settings::Text("title"), isVisible);
    engine.screen().TurnDevice(options.held);
    LoadFirstScene(engine.world());
    isVisible ? window.Run() : TakePictures(engine);
}
}  // namespace

int main(int argc, char** argv)
{
    try
    {
        // Skips argv[0], which is the program's own name.
        const CommandLine options = CommandLine::Read({argv + 1, argv + argc});
        if (options.wantsHelp)
            std::cout << "Bed Full of Cats\n\n"
                      << CommandLine::Help() << "\nThe arrow keys turn the device, Escape is its back button.\n";
        else
            Play(options);
        return EXIT_SUCCESS;
    }
    catch (const std::exception& problem)
    {
        std::cerr << problem.what() << std::endl;
        return EXIT_FAILURE;
    }
}
