#pragma once

/// Knows how much room the game's bars and the device's margins take from the playfield, in canvas units. The
/// interface's manager is one.
class NimbrelIPlayfieldPanels
{
public:
    virtual ~NimbrelIPlayfieldPanels() = default;

    virtual float GetTopPanelSize() const = 0;
    virtual float GetBottomPanelSize() const = 0;
    virtual float GetLeftPanelSize() const = 0;
    virtual float GetRightPanelSize() const = 0;
};
