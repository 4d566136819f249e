/*
 * Listens to its toggles' changes and answers through SetIsOn, so that one that comes on turns the
 * former one off.
 */
#include "engine/controls/ToggleGroup.h"

#include "engine/controls/Toggle.h"

REGISTER_COMPONENT(ToggleGroup);

void ToggleGroup::Add(Toggle& toggle)
{
    Remove(toggle);
    members.push_back(
        {toggle, toggle.onValueChanged.Subscribe([this, &toggle](bool isOn) { OnValueChanged(toggle, isOn); })});
    if (toggle.isOn())
        OnValueChanged(toggle, true);
}

void ToggleGroup::Remove(const Toggle& toggle)
{
    std::erase_if(members, [&](const Member& member) { return member.toggle == &toggle; });
    if (chosen == &toggle)
        chosen = nullptr;
}

void ToggleGroup::OnValueChanged(Toggle& changed, bool isOn)
{
    // The chosen toggle was switched off and is put back on. That triggers this method again,
    // where SetIsOn(true) finds nothing to change and the round ends.
    if (chosen == &changed)
        return changed.SetIsOn(true);
    if (!isOn)
        return;
    // The choice moves on first: were the former toggle still chosen when its change arrives, it
    // would be switched on again.
    if (const Ref<Toggle> former = std::exchange(chosen, changed))
        former->SetIsOn(false);
}
