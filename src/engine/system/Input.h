#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/basics/Values.h"

enum class TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled
};

/// A finger on the screen; a mouse counts as one. Pixels, origin at the bottom left.
struct Touch
{
    int id = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position{0};
};

/// How far a mouse wheel was turned, in notches to the right and away from the player.
struct WheelTurn
{
    Vector2 position{0};
    Vector2 notches{0};
};

/// The fingers, keys and mouse wheel of this frame. Polled: nothing changes within a frame.
///
/// The device may report faster than the game looks. Then a finger still begins in one frame and ends in a later one,
/// so that no tap is ever missed; an ended touch stays for exactly one frame with its last position.
class Input
{
public:
    const std::vector<Touch>& touches() const { return isWithheld ? noTouches : _touches; }
    const std::optional<WheelTurn>& wheelTurn() const { return _wheelTurn; }
    /// Escape, which is the phone's back button.
    bool wentBackKeyDown() const { return _wentBackKeyDown; }
    bool wentBackKeyUp() const { return _wentBackKeyUp; }

    /// Takes over what the device reported since the last frame.
    void BeginFrame();
    /// For the rest of this frame nothing seems to have happened.
    void WithholdFrame();

    // The device's side; may be called any number of times between two frames.
    void PressFinger(int id, Vector2 position) { reports.push_back({id, TouchPhase::Began, position}); }
    void MoveFinger(int id, Vector2 position) { reports.push_back({id, TouchPhase::Moved, position}); }
    void LiftFinger(int id, Vector2 position) { reports.push_back({id, TouchPhase::Ended, position}); }
    void TurnWheel(const WheelTurn& turn);
    /// On pause and focus loss, so that nothing stays held.
    void CancelAllFingers();
    void PressBackKey() { backKeyReports.push_back(true); }
    void ReleaseBackKey() { backKeyReports.push_back(false); }

private:
    Touch* Find(int id);

    std::vector<Touch> _touches, noTouches;
    bool isWithheld = false;
    std::deque<Touch> reports;
    std::optional<WheelTurn> _wheelTurn, reportedWheelTurn;
    std::deque<bool> backKeyReports;
    bool _wentBackKeyDown = false, _wentBackKeyUp = false;
};
