#pragma once

#include "engine/controls/Selectable.h"
#include "engine/data/UIEvent.h"
#include "engine/sound/SoundName.h"

/// Something to switch on and off.
class Toggle : public Selectable, public PointerClickHandler
{
public:
    static void DeclareFields(FieldList& fields);

    /// Only seen while it is on. May be missing.
    Ref<Graphic> checkmark;

    bool isOn() const { return _isOn; }
    void SetIsOn(bool isOn);
    /// Whenever it really changes, by a finger or by code.
    UIEvent<bool> onValueChanged;
    /// Heard when a finger changes it.
    SoundName sound;

    void DoPointerClick(const PointerEvent& event) override;
    void DoEnable() override;

protected:
    virtual void ShowValue(bool instant);

private:
    bool _isOn = false;
};
