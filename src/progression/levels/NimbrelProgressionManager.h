#pragma once

#include "board/skins/NimbrelCatSkinDefinition.h"
#include "progression/levels/NimbrelProgressionSkinUnlockData.h"
#include "progression/levels/VYKProgressionManager.h"

/// Adds skins to what levels bring, and keeps the last reward until the end of the game has shown it.
class NimbrelProgressionManager : public VYKProgressionManager
{
public:
    using SkinType = NimbrelCatSkinDefinition::SkinType;

    struct NextReward
    {
        unsigned level = 0;
        unsigned winsNeeded = 0;
        /// How much of the way from the player's level to that one is done, from 0 to 1.
        float progress = 0;
        /// Empty for a title.
        std::optional<SkinType> skinType;
    };

    struct SkinCount
    {
        int unlocked = 0, total = 0;
    };

    static void DeclareFields(FieldList& fields);
    static Ref<NimbrelProgressionManager> gameInstance();

    bool IsSkinWithIDUnlocked(std::string_view skinId) const { return unlockedSkinIDs().contains(skinId); }
    /// Those from the start too.
    std::set<std::string, std::less<>> unlockedSkinIDs() const;
    /// `NimbrelProgressionSkinUnlockData::NEVER` for one that no level brings.
    unsigned GetLevelForSkinToBeUnlocked(std::string_view skinId) const;
    /// Null when there is none above that level.
    const SkinUnlock* GetNextSkinIDUnlocked(unsigned playerLevel) const;
    /// Only those that are earned.
    SkinCount CountUnlockedAndTotalSkinsForType(SkinType skinType) const;
    /// Empty while progression isn't enabled, and at the highest level.
    std::optional<NextReward> GetNextReward() const;

    // Of several levels at once, the last one that brought something counts.
    bool HasRecentUnlock() const { return !_recentlyUnlockedRewardText.empty(); }
    /// `NimbrelCatSkinDefinition::INVALID_SKIN_ID` when the reward is no skin.
    const std::string& recentlyUnlockedSkinID() const { return _recentlyUnlockedSkinID; }
    void ClearRecentUnlocks();
    /// The recent reward's, whatever the level.
    Phrase GetRewardTextForPlayerLevel(unsigned) const override { return _recentlyUnlockedRewardText; }
    KVNAssetPtr<Texture> GetRewardImageForPlayerLevel(unsigned level) const override;
    /// The picture of a title that is still to come. Null when it can't be had.
    static void LoadTitleLockedImage(std::function<void(KVNAssetPtr<Texture>)> onLoaded);

    /// Every cat and every block takes off what had been earned.
    void ResetAllProgression() override;

    void DoFirstUpdate() override;

private:
    unsigned GetHighestRewardLevel() const override;
    bool GrantRewardsForLevel(unsigned level) override;

    NimbrelProgressionSkinUnlockData skinUnlockData;
    Phrase _recentlyUnlockedRewardText;
    std::string _recentlyUnlockedSkinID = NimbrelCatSkinDefinition::INVALID_SKIN_ID;
};
