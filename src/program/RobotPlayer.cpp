/*
 * Acts as a player by feeding input to the engine and running it frame by frame. Methods such as
 * Press, Type and Turn change the input, keyboard or screen and then run a frame, so the game has
 * had a chance to react when they return. Wait runs the frames, finishing web and file work first
 * and measuring the sound afterwards. Names become objects through Find, objects become pixels
 * through PlaceOf, and FindObstacle judges whether a finger there would reach them: Tap throws
 * with its answer, CanTouch returns false.
 */
#include "program/RobotPlayer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/data/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/UIRect.h"
#include "engine/system/Keyboard.h"
#include "engine/web/WebClient.h"
#include "engine/world/Camera.h"

namespace
{
constexpr int SAMPLES_A_FRAME = AudioClip::RATE / 60;

/// By its name, or by its size when held upright: "900x1000".
Screen::Facts FactsOf(std::string_view name)
{
    // Both numbers must be read, otherwise the text is taken as a device's name. Each has at most
    // four digits: "12345x100" stops after 1234, where an x should follow.
    if (int width, height; std::sscanf(std::string(name).c_str(), "%4dx%4d", &width, &height) == 2)
        return {width, height};

    const auto device =
        std::find_if(DEVICES.begin(), DEVICES.end(), [&](const NamedDevice& known) { return known.name == name; });
    if (device == DEVICES.end())
        throw std::invalid_argument("There is no device " + std::string(name));
    return device->facts;
}

int IdOf(RobotPlayer::Finger finger)
{
    return static_cast<int>(finger) + 1;
}

// Searches depth first and skips whatever lies below an inactive object. For "settings/close" it
// finds a "settings" and then looks for "close" at any depth below it.
SceneObject* FindBelow(const SceneObject& object, std::string_view path)
{
    const std::size_t slash = path.find('/');
    for (const auto& child : object.children())
    {
        if (!child->isActive())
            continue;
        SceneObject* found = nullptr;
        if (child->name == path.substr(0, slash))
            found = slash == path.npos ? child.get() : FindBelow(*child, path.substr(slash + 1));
        // A "settings" without a "close" doesn't end the search: the whole path is tried again
        // inside it, then among its siblings.
        if (found || (found = FindBelow(*child, path)))
            return found;
    }
    return nullptr;
}

bool IsPartOf(const SceneObject& part, const SceneObject& whole)
{
    return &part == &whole || (part.parent() && IsPartOf(*part.parent(), whole));
}

const Graphic* FindGraphicAt(Vector2 pixel)
{
    return EventSystem::current() ? EventSystem::current()->FindGraphic(pixel) : nullptr;
}

std::string PathOf(const SceneObject& object)
{
    // The root's name is left out, so "close" in "menu" below the root gives "menu/close", which
    // Find understands.
    const SceneObject* parent = object.parent();
    return parent && parent->parent() ? PathOf(*parent) + "/" + object.name : object.name;
}

/// The nearest list above the object that has scrolled this pixel of it out of view, or null.
ScrollView* FindListThatHides(const SceneObject& object, Vector2 pixel)
{
    // Only what lies within a list's content can be scrolled away by it; a scroll bar beside the
    // content isn't counted. Without a viewport the list's own rectangle is the limit.
    for (const SceneObject* above = object.parent(); above; above = above->parent())
        if (auto* list = above->GetComponent<ScrollView>();
            list && list->content && IsPartOf(object, list->content->object()))
            if (!(list->viewport ? *list->viewport : list->rect()).ContainsScreenPoint(pixel))
                return list;
    return nullptr;
}
}  // namespace

RobotPlayer::RobotPlayer(std::string_view device)
{
    GraphicsContext::Headless();
    engine.SetRenderer(std::make_unique<Renderer>());
    engine.renderer()->longestWait = 60;  // who takes pictures wants them whole
    engine.isPictureWanted = false;
    engine.application().simulatedNetwork = Network::Local;  // whatever the machine has
    // An unknown device name throws here, so no player comes into being.
    engine.screen().BecomeDevice(FactsOf(device));
}

RobotPlayer::~RobotPlayer() = default;

SceneObject& RobotPlayer::Open(const std::string& templatePath)
{
    return Template::Load(templatePath)->Instantiate(world.root());
}

void RobotPlayer::Tap(std::string_view name)
{
    ScrollTo(name);
    // Who looks before tapping makes no double tap.
    while (FindObstacle(Need(name)).ends_with("double tap guard"))
        NextFrame();
    // The name is looked up anew, since the frames that have passed may have changed the tree.
    if (const std::string obstacle = FindObstacle(Need(name)); !obstacle.empty())
        throw std::runtime_error("Nobody can tap " + std::string(name) + ": " + obstacle);
    Tap(PlaceOf(name));
}

void RobotPlayer::Tap(Vector2 point)
{
    // Press and Lift each run a frame, so the game sees the finger down before it is gone.
    Press(point);
    Lift();
}

void RobotPlayer::Drag(Vector2 from, Vector2 to, float seconds)
{
    Press(from);
    // Rounded because the quotient may fall just short of a whole number: 0.3 seconds make 18
    // steps. At least one step is kept, so that even a drag of no duration arrives at its end.
    const int steps = std::max(static_cast<int>(std::round(seconds / FRAME_SECONDS)), 1);
    for (int step = 1; step <= steps; ++step)
        MoveTo(glm::mix(from, to, static_cast<float>(step) / static_cast<float>(steps)));
    Lift();
}

void RobotPlayer::Press(Vector2 point, Finger finger)
{
    fingerPlaces[finger] = point;
    engine.input().PressFinger(IdOf(finger), point);
    NextFrame();
}

void RobotPlayer::MoveTo(Vector2 point, Finger finger)
{
    fingerPlaces[finger] = point;
    engine.input().MoveFinger(IdOf(finger), point);
    NextFrame();
}

void RobotPlayer::Lift(Finger finger)
{
    // Lifts where Press or MoveTo last put this finger, as the caller names no point.
    engine.input().LiftFinger(IdOf(finger), fingerPlaces[finger]);
    NextFrame();
}

void RobotPlayer::CancelFingers()
{
    engine.input().CancelAllFingers();
    NextFrame();
}

void RobotPlayer::ScrollTo(std::string_view name)
{
    const SceneObject& object = Need(name);
    // When no list hides the object, nothing is scrolled and no frame passes.
    if (ScrollView* list = FindListThatHides(object, PlaceOf(object)))
    {
        list->AutoPositionToItem(*object.uiRect(), Vector2(0), /*center*/ true);
        NextFrame();
    }
}

void RobotPlayer::PressBack()
{
    engine.input().PressBackKey();
    NextFrame();
    engine.input().ReleaseBackKey();
    NextFrame();
}

void RobotPlayer::Type(std::string_view text)
{
    Keyboard::instance().Report(std::string(text));
    NextFrame();
}

void RobotPlayer::PressKey(EditKey key)
{
    Keyboard::instance().Report(key);
    NextFrame();
}

void RobotPlayer::Turn(ScreenOrientation held)
{
    engine.screen().TurnDevice(held);
    NextFrame();
}

void RobotPlayer::Wait(float seconds)
{
    // Half a frame of tolerance absorbs the rounding errors of repeated subtraction: 2 seconds
    // give 120 frames, and NextFrame gives exactly one. Zero seconds give none.
    for (float left = seconds; left > FRAME_SECONDS / 2; left -= FRAME_SECONDS)
    {
        // These work in real time, of which hardly any passes.
        WebClient::instance().WaitForAnswers();
        engine.fileWorker().Finish();
        engine.clock().Sleep(FRAME_SECONDS);
        // Comes after the answers and files, so that this frame can already use them; what it asks
        // for itself is waited for on the next pass.
        engine.RunFrame();
        Listen();
    }
}

void RobotPlayer::Listen()
{
    // Two floats for each sample that is pulled. They start at zero, so whatever isn't filled
    // counts as silence.
    std::array<float, SAMPLES_A_FRAME * 2> heard{};
    engine.mixer().Pull(heard.data(), SAMPLES_A_FRAME);
    // The comparison ignores signs but yields the signed sample, hence the outer abs: of 0.2 and
    // -0.7 it picks -0.7, which becomes 0.7.
    _loudness = std::abs(*std::max_element(
        heard.begin(), heard.end(), [](float left, float right) { return std::abs(left) < std::abs(right); }));
}

bool RobotPlayer::Hears(std::string_view clip)
{
    const std::vector<std::string> names = engine.mixer().SoundingClips();
    return std::any_of(
        names.begin(), names.end(), [&](const std::string& name) { return name.find(clip) != std::string::npos; });
}

bool RobotPlayer::CanTouch(std::string_view name) const
{
    const SceneObject* object = Find(name);
    if (!object || !FindObstacle(*object).empty() || !CanvasGroup::IsInteractable(*object))
        return false;
    if (const auto* control = object->GetComponent<Selectable>(); control && !control->isInteractable())
        return false;
    // FindObstacle doesn't object when no graphic lies there at all, but an interface element
    // without one feels no finger. Objects without a UIRect are excused from this.
    return !object->uiRect() || FindGraphicAt(PlaceOf(*object));
}

std::string RobotPlayer::FindObstacle(const SceneObject& object) const
{
    const Vector2 place = PlaceOf(object);
    const Vector2 screenSize(engine.screen().width(), engine.screen().height());
    if (!Rect{0, 0, screenSize.x, screenSize.y}.Contains(place))
        return "it lies beside the screen";
    // Two different points of the object that fall on the same pixel mean that its scale is zero.
    if (object.uiRect() && object.uiRect()->ToScreen({0, 0}) == object.uiRect()->ToScreen({1, 1}))
        return "it is shrunk to nothing";
    // Asked before the graphics, so that the message speaks of scrolling and not of whatever lies
    // at that pixel.
    if (FindListThatHides(object, place))
        return "it is scrolled out of view";

    // Touching a parent of the object is fine too, so a button can be tapped by its label's name.
    const Graphic* touched = FindGraphicAt(place);
    // A button's label lets fingers through to the button.
    if (touched && !IsPartOf(touched->object(), object) && !IsPartOf(object, touched->object()))
        return "the finger would land on " + PathOf(touched->object());
    return {};
}

SceneObject* RobotPlayer::Find(std::string_view name) const
{
    return FindBelow(world.root(), name);
}

SceneObject& RobotPlayer::Need(std::string_view name) const
{
    if (SceneObject* object = Find(name))
        return *object;
    throw std::runtime_error("Nothing on the screen is called " + std::string(name));
}

Vector2 RobotPlayer::PlaceOf(std::string_view name) const
{
    return PlaceOf(Need(name));
}

Vector2 RobotPlayer::PlaceOf(const SceneObject& object) const
{
    if (!object.uiRect())
    {
        // Without a UIRect the object stands in the world, and the main camera decides which pixel
        // shows it.
        const Camera* camera = Camera::main();
        if (!camera)
            throw std::runtime_error("No camera sees " + object.name);
        return Vector2(camera->WorldToScreen(object.position()));
    }

    return object.uiRect()->ToScreen(object.uiRect()->rect().center());
}

Pixels RobotPlayer::Look()
{
    // Runs no frame: the world is drawn as it stands, at the device's current size, and the game's
    // time doesn't move.
    engine.renderer()->WaitForWholePicture();
    engine.renderer()->Draw(world, {engine.screen().width(), engine.screen().height()});
    return engine.renderer()->ReadPixels();
}
