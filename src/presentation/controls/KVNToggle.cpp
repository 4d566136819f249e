/*
 * Shows a toggle's state through an icon and a set of coloured graphics. A change of value, a
 * change of selection state and a new set of icons all end in UpdateColorTargets, which reads the
 * present state afresh. Colours are picked by two questions: can the toggle be switched, and is it
 * on.
 */
#include "presentation/controls/KVNToggle.h"

#include "core/flow/KVNLogger.h"

REGISTER_COMPONENT(KVNToggle);

void KVNToggleColorTarget::DeclareFields(FieldList& fields)
{
    fields.Add("graphic", &KVNToggleColorTarget::graphic);
    fields.Add("activeOnColor", &KVNToggleColorTarget::activeOnColor);
    fields.Add("activeOffColor", &KVNToggleColorTarget::activeOffColor);
    fields.Add("inactiveOnColor", &KVNToggleColorTarget::inactiveOnColor);
    fields.Add("inactiveOffColor", &KVNToggleColorTarget::inactiveOffColor);
}

// A toggle that is off and can't be switched gets inactiveOffColor, for example. Without a graphic
// nothing happens.
void KVNToggleColorTarget::SetColorForState(bool isInteractable, bool isOn) const
{
    if (!graphic)
        return;
    if (isInteractable)
        graphic->SetColor(isOn ? activeOnColor : activeOffColor);
    else
        graphic->SetColor(isOn ? inactiveOnColor : inactiveOffColor);
}

// Gives the place of the colour and not its value, so that UpdateColors can write and GetColor can
// read through the same choice. A number cast to ColorState that matches no case falls through to
// null.
Color KVNToggleColorTarget::*KVNToggleColorTarget::FieldFor(ColorState state)
{
    switch (state)
    {
    case ColorState::ActiveOn:
        return &KVNToggleColorTarget::activeOnColor;
    case ColorState::ActiveOff:
        return &KVNToggleColorTarget::activeOffColor;
    case ColorState::InactiveOn:
        return &KVNToggleColorTarget::inactiveOnColor;
    case ColorState::InactiveOff:
        return &KVNToggleColorTarget::inactiveOffColor;
    }
    return nullptr;
}

// This stores the colour and leaves the graphic alone; SetColorForState has to run before it is
// seen.
bool KVNToggleColorTarget::UpdateColors(ColorState stateToChange, Color newColor)
{
    if (const auto field = FieldFor(stateToChange))
    {
        this->*field = newColor;
        return true;
    }
    KVNLogger::LogErrorFormat(
        "Unable to update colors for graphic. State {0} is unknown.", static_cast<int>(stateToChange));
    return false;
}

Color KVNToggleColorTarget::GetColor(ColorState state) const
{
    if (const auto field = FieldFor(state))
        return this->*field;
    KVNLogger::LogErrorFormat(
        "Unable to get the correct color for graphic. State {0} is unknown.", static_cast<int>(state));
    // An unknown state still has to yield a colour, so the one for active and on is used after
    // logging.
    return activeOnColor;
}

void KVNToggle::DeclareFields(FieldList& fields)
{
    Toggle::DeclareFields(fields);
    fields.Add("label", &KVNToggle::label);
    fields.Add("targetIcon", &KVNToggle::targetIcon);
    fields.Add("iconOff", &KVNToggle::iconOff);
    fields.Add("iconOn", &KVNToggle::iconOn);
    fields.Add("colorTargets", &KVNToggle::colorTargets);
}

void KVNToggle::DoCreate()
{
    Toggle::DoCreate();
    onValueChanged.Subscribe(this, &KVNToggle::OnValueChanged);
}

void KVNToggle::OnValueChanged(bool isOn)
{
    // Listeners come first, so the colours below take in what they do. A KVNToggleGroup, for one,
    // makes the chosen tab uninteractable here, and the tab is then painted with inactiveOnColor.
    onToggleValueChanged.Trigger(*this, isOn);
    UpdateColorTargets();
}

// Both icons are replaced, even by empty ones. The image then keeps the sprite it has, since
// UpdateColorTargets swaps sprites when both icons are there.
void KVNToggle::InitializeDynamicToggle(Phrase text, SpritePtr newIconOn, SpritePtr newIconOff)
{
    if (label)
        label->SetText(std::move(text));
    iconOn = std::move(newIconOn);
    iconOff = std::move(newIconOff);
    UpdateColorTargets();
}

void KVNToggle::DoStateTransition(SelectionState state, bool instant)
{
    Toggle::DoStateTransition(state, instant);
    motion.Show(object(), state == SelectionState::Pressed, instant);
    UpdateColorTargets();
}

void KVNToggle::UpdateColorTargets()
{
    // One icon alone changes nothing, as the other state would have no sprite to show.
    if (targetIcon && iconOff && iconOn)
        targetIcon->SetSprite(isOn() ? iconOn : iconOff);
    for (const KVNToggleColorTarget& target : colorTargets)
        target.SetColorForState(isInteractable(), isOn());
}
