#pragma once

#include <string>
#include <string_view>
#include <vector>

class FieldList;

struct SkinUnlock
{
    static void DeclareFields(FieldList& fields);

    std::string skinId;
    unsigned levelEarned = 0;
};

/// Which skins a player has from the start, and at which level each of the others comes.
struct NimbrelProgressionSkinUnlockData
{
    static void DeclareFields(FieldList& fields);

    bool IsUnlockedAtLevel(std::string_view skinId, unsigned level) const;
    // Null when there is none.
    const SkinUnlock* GetUnlockAtLevel(unsigned level) const;
    const SkinUnlock* GetNextUnlockAfterLevel(unsigned level) const;

    std::vector<std::string> starterSkins;
    std::vector<SkinUnlock> unlockableSkins;
};
