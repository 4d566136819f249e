#pragma once

#include "engine/scene/Ref.h"
#include "events/map/VYKISagaMapScreens.h"

class VYKSagaMapScreenController;
class VYKWeeklyEventDefinition;

/// What the weekly events manager shows. Where nobody implements it, events are played without screens.
class VYKIWeeklyEventsScreens : public VYKISagaMapScreens
{
public:
    // Prompts
    virtual void ShowWeeklyEventsNewEventPrompt() = 0;
    virtual void ShowEndEventPopup() = 0;
    virtual void ShowWeeklyEventsEndingSoonPopup() = 0;
    /// The objective can't be achieved any more.
    virtual void ShowWeeklyEventSoftFailPopup() = 0;

    // The map
    virtual bool IsSagaMapEnabled() const = 0;
    virtual void DismissSagaMap() = 0;
    /// Empty when it isn't there.
    virtual const Ref<VYKSagaMapScreenController>& sagaMapController() const = 0;
    /// Nobody feels a finger until `EnableInput`, or until the map goes.
    virtual void DisableInput() = 0;

    // The button beside the board
    virtual void CreateWeeklyEventsPlayfieldButton() = 0;
    /// Null when the week has none.
    virtual void ShowEventOnPlayfieldButton(const VYKWeeklyEventDefinition* event) = 0;
};
