/*
 * Plays the game by script: it feeds a finger, a back key and turns of the device into an engine,
 * and tells what is then to be found, heard and seen. Input methods hand over one event and follow
 * it with a frame, so that the game has had the chance to react before the next one. Wait moves
 * the engine's clock on frame by frame and takes each frame's sound from the mixer. Objects are
 * looked up by name in the world, and their places serve as targets for the finger.
 */
#include "device/RobotPlayer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

#include "engine/data/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/UIRect.h"
#include "engine/world/Camera.h"

namespace
{
constexpr int FINGER = 1;
// For each of the two channels; Listen makes room for twice as many. A rate of 48000 would give
// 800.
constexpr int SAMPLES_A_FRAME = AudioClip::RATE / 60;

const Screen::Facts& FactsOf(std::string_view name)
{
    const auto device =
        std::find_if(DEVICES.begin(), DEVICES.end(), [&](const NamedDevice& known) { return known.name == name; });
    if (device == DEVICES.end())
        throw std::invalid_argument("There is no device " + std::string(name));
    return device->facts;
}

SceneObject* FindBelow(const SceneObject& object, std::string_view name)
{
    // Goes depth first, so a match deep inside an earlier child wins over a later direct child. An
    // inactive object hides everything below it.
    for (const auto& child : object.children())
    {
        if (!child->isActive())
            continue;
        if (child->name == name)
            return child.get();
        if (SceneObject* found = FindBelow(*child, name))
            return found;
    }
    return nullptr;
}
}  // namespace

RobotPlayer::RobotPlayer(std::string_view device)
{
    GraphicsContext::Unseen();
    engine.SetRenderer(std::make_unique<Renderer>());
    engine.renderer()->longestWait = 60;  // who takes pictures wants them whole
    engine.isPictureWanted = false;
    engine.screen().BecomeDevice(FactsOf(device));
}

RobotPlayer::~RobotPlayer() = default;

SceneObject& RobotPlayer::Open(const std::string& templatePath)
{
    return Template::Load(templatePath)->Instantiate(world.root());
}

void RobotPlayer::Tap(Vector2 point)
{
    Press(point);
    Lift();
}

void RobotPlayer::Drag(Vector2 from, Vector2 to, float seconds)
{
    Press(from);
    // At least one step, so that a drag of no duration still arrives. Steps count from 1 because
    // Press has already run a frame at the start. With frames of 1/60 second, 0.5 seconds make 30
    // steps, and the last one lands on the target.
    const int steps = std::max(static_cast<int>(std::round(seconds / FRAME_SECONDS)), 1);
    for (int step = 1; step <= steps; ++step)
        MoveTo(glm::mix(from, to, static_cast<float>(step) / static_cast<float>(steps)));
    Lift();
}

void RobotPlayer::Press(Vector2 point)
{
    finger = point;
    engine.input().PressFinger(FINGER, finger);
    NextFrame();
}

void RobotPlayer::MoveTo(Vector2 point)
{
    finger = point;
    engine.input().MoveFinger(FINGER, finger);
    NextFrame();
}

void RobotPlayer::Lift()
{
    engine.input().LiftFinger(FINGER, finger);
    NextFrame();
}

void RobotPlayer::PressBack()
{
    // The frame between the two lets the game see the key held down.
    engine.input().PressBackKey();
    NextFrame();
    engine.input().ReleaseBackKey();
    NextFrame();
}

void RobotPlayer::Turn(ScreenOrientation held)
{
    engine.screen().TurnDevice(held);
    NextFrame();
}

void RobotPlayer::Wait(float seconds)
{
    // Stopping at half a frame rounds to whole frames and absorbs the error of repeated
    // subtraction. A wait shorter than half a frame runs none.
    for (float left = seconds; left > FRAME_SECONDS / 2; left -= FRAME_SECONDS)
    {
        engine.fileWorker().Finish();  // it works in real time, of which hardly any passes
        engine.clock().Sleep(FRAME_SECONDS);
        engine.RunFrame();
        Listen();
    }
}

void RobotPlayer::Listen()
{
    std::array<float, SAMPLES_A_FRAME * 2> heard;
    engine.mixer().Pull(heard.data(), SAMPLES_A_FRAME);
    // The loudest sample of the frame by magnitude: of 0.5 and -0.8 the second wins, and the outer
    // abs makes it 0.8.
    _loudness = std::abs(*std::max_element(
        heard.begin(), heard.end(), [](float left, float right) { return std::abs(left) < std::abs(right); }));
}

bool RobotPlayer::Hears(std::string_view clip)
{
    const std::vector<std::string> names = engine.mixer().SoundingClips();
    return std::any_of(
        names.begin(), names.end(), [&](const std::string& name) { return name.find(clip) != std::string::npos; });
}

SceneObject* RobotPlayer::Find(std::string_view name) const
{
    SceneObject* found = &world.root();
    while (found && !name.empty())
    {
        // Without a slash the rest of the name is one part. "menu/play" looks for "menu" anywhere
        // below the root, then for "play" anywhere below that. Only the first "menu" is tried,
        // even if another one holds a "play". An empty name gives the root.
        const std::size_t end = std::min(name.find('/'), name.size());
        found = FindBelow(*found, name.substr(0, end));
        name.remove_prefix(std::min(end + 1, name.size()));
    }
    return found;
}

Vector2 RobotPlayer::PlaceOf(std::string_view name) const
{
    if (const SceneObject* object = Find(name))
        return PlaceOf(*object);
    throw std::runtime_error("Nothing on the screen is called " + std::string(name));
}

Vector2 RobotPlayer::PlaceOf(const SceneObject& object) const
{
    // An object without a UIRect stands in the world, so only a camera can tell where it appears.
    if (!object.uiRect())
    {
        const Camera* camera = Camera::main();
        if (!camera)
            throw std::runtime_error("No camera sees " + object.name);
        return Vector2(camera->WorldToScreen(object.position()));
    }

    return object.uiRect()->ToScreen(object.uiRect()->rect().center());
}

Pixels RobotPlayer::Look()
{
    engine.renderer()->Draw(world, {engine.screen().width(), engine.screen().height()});
    return engine.renderer()->ReadPixels();
}
