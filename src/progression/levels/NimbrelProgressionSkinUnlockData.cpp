/*
 * Looks up which skin comes at which level, in a table read from data through DeclareFields. The
 * lookups search `unlockableSkins` itself, which needs no order; `starterSkins` takes no part in
 * them. GetNewestSkinIdForLevel finds the highest level already earned and leaves the choice of
 * skin to GetSkinIdForLevel.
 */
#include "progression/levels/NimbrelProgressionSkinUnlockData.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "board/skins/NimbrelCatSkinDefinition.h"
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

const std::string& NimbrelProgressionSkinUnlockData::GetSkinIdForLevel(unsigned level) const
{
    // Static, because the caller gets a reference that must outlive this call.
    static const std::string none = NimbrelCatSkinDefinition::INVALID_SKIN_ID;
    // Searched from the back, so that of two entries for one level the later one counts.
    const auto last =
        std::ranges::find(unlockableSkins.rbegin(), unlockableSkins.rend(), level, &SkinUnlock::levelEarned);
    return last == unlockableSkins.rend() ? none : last->skinId;
}

const std::string& NimbrelProgressionSkinUnlockData::GetNewestSkinIdForLevel(unsigned playerLevel) const
{
    // Stays 0 when nothing has been earned yet, which gives the invalid ID unless an entry has
    // level 0.
    unsigned newest = 0;
    for (const SkinUnlock& unlock : unlockableSkins)
        if (unlock.levelEarned <= playerLevel)
            newest = std::max(newest, unlock.levelEarned);
    return GetSkinIdForLevel(newest);
}

std::vector<std::string> NimbrelProgressionSkinUnlockData::GetSkinIdsAvailableForLevel(unsigned level) const
{
    // The map sorts by level and keeps the later of two entries for one level, as
    // GetSkinIdForLevel does.
    std::map<unsigned, std::string> skinByLevel;
    for (const SkinUnlock& unlock : unlockableSkins)
        if (unlock.levelEarned <= level)
            skinByLevel[unlock.levelEarned] = unlock.skinId;
    const auto skins = std::views::values(skinByLevel);
    return {skins.begin(), skins.end()};
}

unsigned NimbrelProgressionSkinUnlockData::GetLevelForSkinToBeUnlocked(std::string_view skinId) const
{
    const auto found = std::ranges::find(unlockableSkins, skinId, &SkinUnlock::skinId);
    return found == unlockableSkins.end() ? NEVER : found->levelEarned;
}

const SkinUnlock* NimbrelProgressionSkinUnlockData::GetNextSkinIDUnlocked(unsigned playerLevel) const
{
    // Points into `unlockableSkins`, so it holds only until that vector changes.
    const SkinUnlock* next = nullptr;
    for (const SkinUnlock& unlock : unlockableSkins)
        if (unlock.levelEarned > playerLevel && (!next || unlock.levelEarned < next->levelEarned))
            next = &unlock;
    return next;
}
