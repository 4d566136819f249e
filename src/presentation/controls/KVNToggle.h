#pragma once

#include <vector>

#include "engine/controls/Toggle.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "engine/text/Phrase.h"
#include "presentation/controls/PressMotion.h"

/// A graphic that has a colour for each state of a toggle.
class KVNToggleColorTarget
{
public:
    /// Active is a toggle that can be switched.
    enum class ColorState
    {
        ActiveOn,
        ActiveOff,
        InactiveOn,
        InactiveOff
    };

    static void DeclareFields(FieldList& fields);

    void SetColorForState(bool isInteractable, bool isOn) const;
    /// Seen when the toggle shows that state the next time. False, and logged, for a state that doesn't exist.
    bool UpdateColors(ColorState stateToChange, Color newColor);
    Color GetColor(ColorState state) const;
    const Ref<Graphic>& GetGraphic() const { return graphic; }

private:
    /// Null for a state that doesn't exist.
    static Color KVNToggleColorTarget::*FieldFor(ColorState state);

    Ref<Graphic> graphic;
    Color activeOnColor = Color::white, activeOffColor = Color::white;
    Color inactiveOnColor = Color::white, inactiveOffColor = Color::white;
};

/// A switch with a text, an icon for on and off, and any number of graphics that follow its state.
class KVNToggle : public Toggle
{
public:
    KVNToggle() { sound = {"defaultSettingChangedSound"}; }
    static void DeclareFields(FieldList& fields);

    Ref<Label> label;
    Event<KVNToggle&, bool> onToggleValueChanged;

    void InitializeDynamicToggle(Phrase text, SpritePtr newIconOn = {}, SpritePtr newIconOff = {});
    void UpdateColorTargets();

    void DoCreate() override;

protected:
    void DoStateTransition(SelectionState state, bool instant) override;

private:
    void OnValueChanged(bool isOn);

    Ref<Image> targetIcon;
    SpritePtr iconOff, iconOn;
    std::vector<KVNToggleColorTarget> colorTargets;
    PressMotion motion;
};
