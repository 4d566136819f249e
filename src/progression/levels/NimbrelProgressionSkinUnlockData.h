#pragma once

#include <limits>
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

    // `NimbrelCatSkinDefinition::INVALID_SKIN_ID` when there is none.
    const std::string& GetSkinIdForLevel(unsigned level) const;
    const std::string& GetNewestSkinIdForLevel(unsigned playerLevel) const;
    /// Without the starter skins, by rising level.
    std::vector<std::string> GetSkinIdsAvailableForLevel(unsigned level) const;
    /// `NEVER` for one that no level brings.
    unsigned GetLevelForSkinToBeUnlocked(std::string_view skinId) const;
    /// The nearest one above that level; null when there is none.
    const SkinUnlock* GetNextSkinIDUnlocked(unsigned playerLevel) const;
    const std::vector<SkinUnlock>& GetAllSkins() const { return unlockableSkins; }

    static constexpr unsigned NEVER = std::numeric_limits<unsigned>::max();

    std::vector<std::string> starterSkins;
    std::vector<SkinUnlock> unlockableSkins;
};
