#pragma once

#include <vector>

#include "engine/scene/ComponentClass.h"
#include "engine/scene/Event.h"

class Toggle;

/// Keeps one of its toggles on at a time: one that is switched on switches the others off, and the one that is on stays
/// on when it is tapped.
class ToggleGroup : public Component
{
public:
    void Add(Toggle& toggle);
    void Remove(const Toggle& toggle);

private:
    struct Member
    {
        Ref<Toggle> toggle;
        Subscription changes;
    };

    void OnValueChanged(Toggle& changed, bool isOn);

    std::vector<Member> members;
    Ref<Toggle> chosen;
};
