#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "promotion/trays/VYKCrossPromoTrayElements.h"

/// The More Games tray. All its variants open and close together, so that it stays as it is when the device turns.
class VYKCrossPromoTrayController : public KVNMultiLayoutUI<VYKCrossPromoTrayElements>, public KVNIPersistentUI
{
public:
    using Action = std::function<void()>;

    /// Once it is, it stays so.
    bool IsTrayReady() const { return isTrayReady; }
    /// False again when a later configuration has taken all its games away.
    bool HasGamesToShow() const { return currentlyDisplayedElement()->IsCrossPromoTrayReady(); }
    /// At once when it is ready already.
    void RegisterCallbackForWhenTrayIsReady(Action callback);
    /// It hears of each variant's closing.
    void RegisterCallbackForWhenTrayIsClosed(Action callback);

    void ToggleTrayVisible();
    void ForceCloseTray();
    /// Closed or closing.
    bool IsTrayClosed() const { return currentlyDisplayedElement()->IsTrayClosed(); }
    /// Open or moving.
    bool IsTrayVisible() const;
    bool IsTrayBlockingInput(Vector2 screenPixelPos) const;

    // Canvas units
    float GetHeightOfCurrentTrayElement() const;
    Vector2 GetOpenedPositionOfCurrentTrayElement() const;
    void SetTrayOpenPosition(Vector2 position);

    bool closeIfTouchedOutsideTray = true;
    /// By the button or by a tap beside it.
    KVNEvent<bool /*wasOpen*/> onCrossPromoTrayToggled;

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void HandleTrayElementReady();
    void HandleTrayElementClosed() { onTrayClosed.Trigger(); }

    bool isTrayReady = false;
    KVNEvent<> trayReady, onTrayClosed;
    bool startedTouchInTray = false;
};
