#pragma once

/// A button that stands above the toolbar while a game is played, and moves with it.
class VYKIPlayfieldButton
{
public:
    virtual ~VYKIPlayfieldButton() = default;

    /// A wish: it stays hidden while it has nothing to offer.
    virtual void SetButtonVisible(bool visible) = 0;
    virtual void SetButtonInteractable(bool interactable) = 0;
    /// The toolbar begins to slide in or out.
    virtual void OnToolbarToggled(bool isToolbarShowing) = 0;
    /// How much room it takes there now, in canvas units.
    virtual float GetHeightAboveToolbar() const = 0;
};
