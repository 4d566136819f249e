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

    // For a game that lets something else lie beside the button
    const Ref<UIRect>& groupContainer() const { return _groupContainer; }
    const Ref<UIRect>& leftButtonContainer() const { return _leftButtonContainer; }
    const Ref<UIRect>& rightButtonContainer() const { return _rightButtonContainer; }
    UIRect& badgeRect() const { return badgeWidget->rect(); }

private:
    bool isUpright() const { return layoutType().orientation != LayoutOrientations::Landscape; }

    Ref<UIRect> buttonRoot, _groupContainer, heightReference;
    Ref<UIRect> _leftButtonContainer, _rightButtonContainer;
    Ref<VYKEventBadgeWidget> badgeWidget;
    Ref<KVNLongPressButton> playfieldButton;
    std::shared_ptr<KVNTweenerBase> toggleAnimation;
};
