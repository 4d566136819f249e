#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/basics/Values.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class HorizontalLayoutGroup;
class KVNTweenerBase;
class VYKCrossPromoButton;

/// One variant of a tray: a row of promotion buttons that slides and fades between a closed and an open place. It needs
/// a `CanvasGroup`.
class VYKCrossPromoTrayElements : public KVNMultiLayoutElementBase
{
public:
    using Action = std::function<void()>;
    static constexpr float MOVEMENT_DURATION = 0.25f;

    static void DeclareFields(FieldList& fields);

    /// Closes it. Both callbacks may be empty.
    virtual void Init(Action trayReadyCallback, Action trayClosedCallback);
    /// Every button has a game.
    virtual bool IsCrossPromoTrayReady() const;

    /// One that moves turns round where it is. A duration of 0 still ends with the next update.
    void ToggleCrossPromoTray(float tweenSpeed);
    void ForceCrossPromoTrayClosed();
    /// Open or moving.
    bool IsTrayOpen() const { return opened || tweening; }
    bool IsTrayInteractable() const { return opened && !tweening; }
    /// Closed or closing.
    bool IsTrayClosed() const { return opened == tweening; }

    bool IsScreenPointOnTray(Vector2 screenPoint) const;
    UIRect& GetBlockingUIRectTransform() const { return *trayContentContainer; }
    /// In canvas units.
    float GetHeightOfTray() const;
    Vector2 GetOpenedPosition() const { return openedPosition; }
    void SetTrayOpenPosition(Vector2 position);

protected:
    virtual void TriggerImpressionOnVisibleButtons();
    virtual void OnTrayClose() {}
    /// Only for the variant on show.
    virtual void OnTrayOpen() { hasSentAnalyticsEvent = false; }
    virtual void OnTrayWillOpen() {}

    /// Counts the scale of the tray.
    float HeightOnCanvas(const UIRect& part) const;

    std::vector<Ref<VYKCrossPromoButton>> crossPromoButtons;
    Ref<UIRect> trayRootContainer;
    /// Active only while the tray is open or moving, and as wide as the window on the buttons.
    Ref<UIRect> trayContentContainer;
    Ref<HorizontalLayoutGroup> trayButtonsLayoutGroup;
    bool trayIsForResultsScreen = false;
    /// Whether scrolling was reported in this opening.
    bool hasSentAnalyticsEvent = false;

private:
    void HandleButtonReady(VYKCrossPromoButton& button);
    void TweenFinished();
    void TriggerImpressionsForTrayButtons();

    /// From the tray's anchors.
    Vector2 closedPosition{0}, openedPosition{0};
    /// What counts as the tray for a finger.
    Ref<UIRect> trayContentRect;

    /// Flips only when a movement ends.
    bool opened = true;
    bool tweening = false;
    std::shared_ptr<KVNTweenerBase> trayTweener, alphaTweener;
    Action onTrayReady, onTrayClosed;
};
