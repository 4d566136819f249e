#pragma once

#include "engine/scene/Event.h"
#include "promotion/trays/VYKCrossPromoTrayElements.h"

class Image;
class KVNCountdownTimer;
class ScrollView;

/// What the two trays that scroll have in common: the dots ("pips") that tell the page, the full frame rate while they
/// move, and which buttons count as seen.
class VYKCrossPromoTrayScrollingBase : public VYKCrossPromoTrayElements
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(Action trayReadyCallback, Action trayClosedCallback) override;
    /// At least one button has a game.
    bool IsCrossPromoTrayReady() const override;

    /// None when all buttons fit, else one for each page, up to three.
    virtual void UpdatePipAmount();
    void InitializePips();
    void SetActivePip(std::size_t index);

protected:
    virtual void OnScrolledByPlayer() {}

    /// Shows the buttons that have something to show, and makes them the active ones.
    void CollectActiveButtons();
    /// Whether three quarters of that active button have come into the window, which begins so far into the content.
    bool IsButtonInWindow(std::size_t index, float windowLeft) const;
    bool HasPips() const { return !pips.empty(); }
    UIRect& scrollingContent() const;

    std::vector<Ref<VYKCrossPromoButton>> activeCrossPromoButtons;
    bool pipsEnabled = true;
    bool hasSetUpPips = false;

private:
    void OnScroll(Vector2 normalizedPosition);
    void KeepFullFrameRate();
    bool IsFingerOnTray() const;
    std::size_t CountPages() const;

    Ref<ScrollView> scrollView;
    Ref<SceneObject> pipParent;
    Color pipOnColor = Color::white, pipOffColor = Color::white;
    std::vector<Ref<Image>> allPips, pips;

    Subscription frameRateBlocker;
    std::shared_ptr<KVNCountdownTimer> frameRateLimiterTimer;
};
