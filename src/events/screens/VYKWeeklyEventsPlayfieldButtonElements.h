#pragma once

#include <functional>
#include <memory>

#include "core/phone/KVNHandedness.h"
#include "engine/interface/UIRect.h"
#include "events/map/VYKEventBadgeWidget.h"
#include "presentation/controls/KVNLongPressButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class KVNTweenerBase;

/// The event's button beside the board, for one way to hold the device.
class VYKWeeklyEventsPlayfieldButtonElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// Puts it to the side of the player's hand, above the toolbar.
    void UpdateLayout(KVNHandedness handedness);
    void SetEvent(const VYKWeeklyEventDefinition& definition) { badgeWidget->SetEvent(definition); }
    /// Empty when the time is up.
    void SetBadgeTimerText(const std::string& text);
    void SetOnEventButtonPressedCallback(std::function<void()> action);
    void SetButtonInteractable(bool interactable) { playfieldButton->SetInteractable(interactable); }
    void SetButtonVisible(bool visible) { buttonRoot->object().SetActive(visible); }
    void OnToolbarToggled(bool isToolbarShowing);

    // Canvas units
    float GetTargetHeightWithToolbar(bool isToolbarShowing) const;
    float GetHeightAboveToolbar() const;

private:
    bool isUpright() const { return layoutType().orientation != LayoutOrientations::Landscape; }

    Ref<UIRect> buttonRoot, groupContainer, heightReference;
    Ref<UIRect> leftButtonContainer, rightButtonContainer;
    Ref<VYKEventBadgeWidget> badgeWidget;
    Ref<KVNLongPressButton> playfieldButton;
    std::shared_ptr<KVNTweenerBase> toggleAnimation;
};
