#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "device/Devices.h"
#include "engine/Engine.h"
#include "engine/drawing/GraphicsContext.h"
#include "engine/pictures/Pixels.h"

enum class EditKey;

/// Plays the real program without a display, as fast as the machine can: taps, drags, waits and looks.
///
/// Things on the screen go by their object's name, or by names that lead there: "settings/close" lies somewhere below
/// "settings". The time of day is always the same when it begins.
class RobotPlayer
{
public:
    enum class Finger
    {
        First,
        Second
    };

    explicit RobotPlayer(std::string_view device = "phone");
    ~RobotPlayer();

    /// Adds what a template holds: a scene or a screen.
    SceneObject& Open(const std::string& templatePath);

    // Hands. Points are pixels from the bottom left.
    /// Scrolls a list to it first, and throws when something else lies over it. To tap blindly: `Tap(PlaceOf(name))`.
    void Tap(std::string_view name);
    void Tap(Vector2 point);
    void Drag(std::string_view from, std::string_view to) { Drag(PlaceOf(from), PlaceOf(to)); }
    void Drag(Vector2 from, Vector2 to, float seconds = 0.3f);
    void Press(Vector2 point, Finger finger = Finger::First);
    void MoveTo(Vector2 point, Finger finger = Finger::First);
    void Lift(Finger finger = Finger::First);
    /// As when a call comes in: all fingers are gone without having been lifted.
    void CancelFingers();
    /// Brings it into view in the lists that it lies in.
    void ScrollTo(std::string_view name);
    void PressBack();
    /// Into the text field that has the focus.
    void Type(std::string_view text);
    void PressKey(EditKey key);
    void Turn(ScreenOrientation held);
    /// Files that the game has asked for are there after the next frame.
    void Wait(float seconds);
    void NextFrame() { Wait(FRAME_SECONDS); }

    // Eyes. Whatever is switched off isn't there; what only lies under something else is.
    bool Sees(std::string_view name) const { return Find(name) != nullptr; }
    /// Whether it would feel a tap as things stand: it takes fingers, is in use, and nothing lies over it.
    bool CanTouch(std::string_view name) const;
    /// The first of that name in the tree, or null.
    SceneObject* Find(std::string_view name) const;
    /// The middle of a thing; throws when there is no such thing.
    Vector2 PlaceOf(std::string_view name) const;
    Vector2 PlaceOf(const SceneObject& object) const;
    Pixels Look();
    void TakePicture(const std::filesystem::path& file) { Look().SavePng(file); }

    // Ears.
    /// Whether that sound is heard right now: "sound/effects/undoSound.ogg", or only a part of the name.
    bool Hears(std::string_view clip);
    /// The loudest sample since the last frame, 0 to 1.
    float loudness() const { return _loudness; }

    static constexpr float FRAME_SECONDS = 1.0f / 60;

private:
    SceneObject& Need(std::string_view name) const;
    /// What keeps a finger from it, in words; empty when nothing does.
    std::string FindObstacle(const SceneObject& object) const;
    void Listen();

    Engine _engine{std::make_unique<ManualClock>()};
    std::map<Finger, Vector2> fingerPlaces;
    float _loudness = 0;

public:
    Engine& engine = _engine;
    World& world = _engine.world();
};
