#include "progression/levels/NimbrelProgressionSkinUnlockData.h"

#include <algorithm>

#include "engine/data/Fields.h"

void SkinUnlock::DeclareFields(FieldList& fields)
{
    fields.Add("skinId", &SkinUnlock::skinId);
    fields.Add("levelEarned", &SkinUnlock::levelEarned);
}

void NimbrelProgressionSkinUnlockData::DeclareFields(FieldList& fields)
{
    fields.Add("starterSkins", &NimbrelProgressionSkinUnlockData::starterSkins);
    fields.Add("unlockableSkins", &NimbrelProgressionSkinUnlockData::unlockableSkins);
}

bool NimbrelProgressionSkinUnlockData::IsUnlockedAtLevel(std::string_view skinId, unsigned level) const
{
    return std::ranges::count(starterSkins, skinId) > 0 ||
           std::ranges::any_of(unlockableSkins,
               [&](const SkinUnlock& unlock) { return unlock.skinId == skinId && unlock.levelEarned <= level; });
}

const SkinUnlock* NimbrelProgressionSkinUnlockData::GetUnlockAtLevel(unsigned level) const
{
    const auto found = std::ranges::find(unlockableSkins, level, &SkinUnlock::levelEarned);
    return found == unlockableSkins.end() ? nullptr : &*found;
}

const SkinUnlock* NimbrelProgressionSkinUnlockData::GetNextUnlockAfterLevel(unsigned level) const
{
    const SkinUnlock* next = nullptr;
    for (const SkinUnlock& unlock : unlockableSkins)
        if (unlock.levelEarned > level && (!next || unlock.levelEarned < next->levelEarned))
            next = &unlock;
    return next;
}
