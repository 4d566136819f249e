#pragma once

#include "engine/controls/Selectable.h"
#include "engine/data/UIEvent.h"
#include "engine/sound/SoundName.h"

/// Something to tap.
class Button : public Selectable, public PointerClickHandler
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onClick;
    /// Heard with the click.
    SoundName sound;
    /// In place of all that a click did so far, also of what the screen's file says. An empty one leaves nothing.
    void SetClickAction(std::function<void()> action);

    void DoPointerClick(const PointerEvent& event) override;
};

/// Makes any touchable graphic answer taps, without a look of its own.
class ClickTrigger : public Component, public PointerClickHandler
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onClick;

    void DoPointerClick(const PointerEvent&) override { onClick.Trigger(); }
};
