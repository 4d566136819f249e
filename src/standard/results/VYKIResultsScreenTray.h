#pragma once

/// What a results screen needs of the tray of promotions below it. The tray lies on the same canvas.
class VYKIResultsScreenTray
{
public:
    virtual ~VYKIResultsScreenTray() = default;

    virtual bool IsResultScreenTrayReady() const = 0;
    /// Whether screens that have other variants for it shall use them.
    virtual bool WantsAlternativeResults() const = 0;
    virtual void AttachCrossPromoTray() = 0;
    virtual void OpenCrossPromoTray() = 0;
    virtual void DetachCrossPromoTray() = 0;
    virtual void UpdateCrossPromoTrayVisibility(bool setActive) = 0;
    virtual void HandleTrayLayoutChanged() = 0;
    virtual void UpdateTrayOpenedPosition(bool trayAboveToolbar) = 0;
    /// In canvas units. The offset is the toolbar's distance from the edge of the screen.
    virtual float GetResultsTrayHeight(bool includeOffset) const = 0;
};
