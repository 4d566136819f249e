#pragma once

#include "standard/toolbar/VYKToolbarController.h"

/// Sideways this game's toolbar is a column opposite the player's hand, and it leaves towards its own edge.
class NimbrelToolbarController : public VYKToolbarController
{
public:
    void ToggleToolbar(Callback onCompletion) override;
    float GetSidePanelSize() const override;
    Vector2 GetOffsetForOrientation(LayoutOrientations orientation) const override;

    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness handedness) override;

private:
    bool IsSideways() const { return currentOrientation == LayoutOrientations::Landscape; }
    Vector2 GetOnScreenPosition() const { return Vector2(0); }
    Vector2 GetOffScreenPosition() const;
};
