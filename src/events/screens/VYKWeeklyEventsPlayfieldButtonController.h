#pragma once

#include "events/screens/VYKWeeklyEventsPlayfieldButtonElements.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "standard/ui/VYKIPlayfieldButton.h"

/// Leads from the board to the event, and shows how long that still lasts. It hides when the event has nothing more to
/// offer, and while something else needs its place.
class VYKWeeklyEventsPlayfieldButtonController : public KVNMultiLayoutUI<VYKWeeklyEventsPlayfieldButtonElements>,
                                                 public KVNIPersistentUI,
                                                 public KVNIHandednessChangedHandler,
                                                 public VYKIPlayfieldButton
{
public:
    /// Null when the week has none.
    void UpdateEventBadge(const VYKWeeklyEventDefinition* definition);
    void UpdateBadgeTimerText();

    void SetButtonVisible(bool visible) override;
    void SetButtonInteractable(bool interactable) override;
    void OnToolbarToggled(bool isToolbarShowing) override;
    float GetHeightAboveToolbar() const override;

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness newHandedness) override;
    void DoUpdate(KVNTimeVals timeVals) override;

protected:
    virtual void OnEventButtonPressed();

private:
    void HandleTrayToggled(bool) { SetButtonVisible(true); }

    KVNHandedness handedness = KVNHandedness::Right;
    std::optional<int> prevTimeLeftSeconds;
};
