#include "engine/system/Input.h"

#include <algorithm>
#include <utility>

Touch* Input::Find(int id)
{
    const auto found =
        std::find_if(_touches.begin(), _touches.end(), [&](const Touch& touch) { return touch.id == id; });
    return found == _touches.end() ? nullptr : &*found;
}

void Input::BeginFrame()
{
    isWithheld = false;
    std::erase_if(_touches,
        [](const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; });
    for (Touch& touch : _touches)
        touch.phase = TouchPhase::Stationary;

    // A finger shows where it came down for a whole frame, where it last moved to for another, and its lift for a
    // third. What it did meanwhile waits for the next frame, and so does everything after it: order is kept.
    auto next = reports.begin();
    for (; next != reports.end(); ++next)
    {
        const Touch& report = *next;
        Touch* touch = Find(report.id);
        if (report.phase == TouchPhase::Began)
        {
            if (touch)
                break;
            _touches.push_back(report);
        }
        else if (touch)
        {
            if (touch->phase != TouchPhase::Stationary && touch->phase != TouchPhase::Moved)
                break;
            if (report.phase == TouchPhase::Ended && touch->phase == TouchPhase::Moved)
                break;
            touch->phase = report.phase;
            touch->position = report.position;
        }
    }
    // All at once: a deque that loses one after the other at its front needs new memory now and then.
    reports.erase(reports.begin(), next);

    _wheelTurn = std::exchange(reportedWheelTurn, std::nullopt);
    _wentBackKeyDown = _wentBackKeyUp = false;
    if (!backKeyReports.empty())
    {
        (backKeyReports.front() ? _wentBackKeyDown : _wentBackKeyUp) = true;
        backKeyReports.pop_front();
    }
}

void Input::WithholdFrame()
{
    isWithheld = true;
    _wheelTurn.reset();
    _wentBackKeyDown = _wentBackKeyUp = false;
}

void Input::TurnWheel(const WheelTurn& turn)
{
    const Vector2 before = reportedWheelTurn ? reportedWheelTurn->notches : Vector2(0);
    reportedWheelTurn = {turn.position, before + turn.notches};
}

void Input::CancelAllFingers()
{
    reports.clear();
    for (const Touch& touch : _touches)
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled)
            reports.push_back({touch.id, TouchPhase::Cancelled, touch.position});
}
