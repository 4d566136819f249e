#include "engine/scene/Ref.h"

#include <vector>

#include "engine/basics/Guard.h"

namespace
{
/// One entry for each living `Referable`. A freed slot gets a new generation, so old references don't match it.
struct Slots
{
    std::vector<std::uint32_t> generations{0};  // slot 0 belongs to empty references
    std::vector<std::uint32_t> freeSlots;
    int lastObjectId = 0;
};

/// Never destroyed: objects with static storage may outlive every other static.
Slots& slots()
{
    static Slots& instance = *new Slots;
    return instance;
}
}  // namespace

EmptyRefError::EmptyRefError(const std::type_info& pointer)
    : std::logic_error("A " + TypeName(pointer) + " was used whose target does not exist (any more)")
{
}

Referable::Referable()
{
    Slots& all = slots();
    _objectId = ++all.lastObjectId;
    if (all.freeSlots.empty())
    {
        slot = static_cast<std::uint32_t>(all.generations.size());
        all.generations.push_back(1);
        return;
    }
    slot = all.freeSlots.back();
    all.freeSlots.pop_back();
}

Referable::~Referable()
{
    ++slots().generations[slot];
    slots().freeSlots.push_back(slot);
}

AnyRef::AnyRef(const Referable* target)
{
    if (!target)
        return;
    slot = target->slot;
    generation = slots().generations[slot];
}

bool AnyRef::IsAlive() const
{
    return slot != 0 && slots().generations[slot] == generation;
}
