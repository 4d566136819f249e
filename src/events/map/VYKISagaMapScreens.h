#pragma once

/// What the event map needs of the screens around it. A component beside the UI manager implements it; where none does,
/// the map's buttons lead nowhere.
class VYKISagaMapScreens
{
public:
    virtual ~VYKISagaMapScreens() = default;

    /// The player wants the next level, be it blocked.
    virtual void OnWeeklyEventSagaMapPlayButtonClicked() = 0;
    /// Tells that a level is blocked, and offers to open it.
    virtual void ShowWeeklyEventSagaMapBlockerPopup(int level) = 0;
    virtual void ShowWeeklyEventsBadgeScreen() = 0;
    virtual void HandleGoalsButtonPressed() = 0;
    /// The map begins to go: fingers are felt again, whatever it was showing.
    virtual void EnableInput() = 0;
    /// The map has gone, and the game is seen again.
    virtual void ReloadGameBackground() = 0;

    /// Null where the scene has no such screens.
    static VYKISagaMapScreens* instance();
};
