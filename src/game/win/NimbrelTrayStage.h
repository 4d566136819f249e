#pragma once

#include "engine/scene/Component.h"

/// Lays its rectangle over the tray, and on to the screen's safe edges where the bars were. A win leaves that room
/// empty, so whatever is shown there covers no cat. Its parent fills the canvas.
class NimbrelTrayStage : public Component
{
public:
    void DoEnable() override { CoverTray(); }
    /// The tray moves when the device is turned or the player changes hands.
    void DoFrame(float) override { CoverTray(); }

private:
    void CoverTray();
};
