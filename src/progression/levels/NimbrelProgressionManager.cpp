#include "progression/levels/NimbrelProgressionManager.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelProgressionManager);

namespace
{
using SkinType = NimbrelProgressionManager::SkinType;

/// One that nobody knows counts as a cat's.
SkinType FamilyOf(const std::string& skinId)
{
    const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance();
    const bool isBlock =
        cats && cats->catSkins().GetSkinTypeForID(cats->catSkins().GetCatTypeForID(skinId), skinId) == SkinType::Block;
    return isBlock ? SkinType::Block : SkinType::Cat;
}
}  // namespace

void NimbrelProgressionManager::DeclareFields(FieldList& fields)
{
    VYKProgressionManager::DeclareFields(fields);
    fields.Add("skinUnlockData", &NimbrelProgressionManager::skinUnlockData);
}

Ref<NimbrelProgressionManager> NimbrelProgressionManager::gameInstance()
{
    return dynamic_cast<NimbrelProgressionManager*>(instance().get());
}

void NimbrelProgressionManager::DoFirstUpdate()
{
    VYKProgressionManager::DoFirstUpdate();
    const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance();
    for (const SkinUnlock& unlock : skinUnlockData.unlockableSkins)
        if (cats && !cats->catSkins().GetSkinForID(unlock.skinId))
            KVNLogger::LogErrorFormat("Level {0} awards an unknown skin: {1}", unlock.levelEarned, unlock.skinId);
}

unsigned NimbrelProgressionManager::GetHighestRewardLevel() const
{
    unsigned highest = VYKProgressionManager::GetHighestRewardLevel();
    for (const SkinUnlock& unlock : skinUnlockData.unlockableSkins)
        highest = std::max(highest, unlock.levelEarned);
    return highest;
}

bool NimbrelProgressionManager::IsSkinWithIDUnlocked(std::string_view skinId) const
{
    return skinUnlockData.IsUnlockedAtLevel(skinId, playerLevel());
}

int NimbrelProgressionManager::CountUnlockedSkins() const
{
    const auto earned = std::ranges::count_if(
        skinUnlockData.unlockableSkins, [this](const SkinUnlock& skin) { return skin.levelEarned <= playerLevel(); });
    return static_cast<int>(std::ssize(skinUnlockData.starterSkins) + earned);
}

NimbrelProgressionManager::SkinCount NimbrelProgressionManager::CountUnlockedAndTotalSkinsForType(
    SkinType skinType) const
{
    SkinCount count;
    for (const SkinUnlock& unlock : skinUnlockData.unlockableSkins)
    {
        if (FamilyOf(unlock.skinId) != skinType)
            continue;
        ++count.total;
        if (IsSkinWithIDUnlocked(unlock.skinId))
            ++count.unlocked;
    }
    return count;
}

std::optional<NimbrelProgressionManager::NextReward> NimbrelProgressionManager::GetNextReward() const
{
    if (!IsProgressionEnabled() || IsAtMaxLevel())
        return std::nullopt;

    NextReward reward{.level = GetNextTitleUnlocked()};
    const SkinUnlock* skin = skinUnlockData.GetNextUnlockAfterLevel(playerLevel());
    if (skin && skin->levelEarned < reward.level)
        reward = {.level = skin->levelEarned, .skinType = FamilyOf(skin->skinId)};
    reward.winsNeeded = GetNumStandardGamesToWinBeforeReachingLevel(reward.level);
    reward.progress =
        static_cast<float>(exp()) / static_cast<float>(exp() + GetRemainingExpThresholdForPlayerLevel(reward.level));
    return reward;
}

bool NimbrelProgressionManager::GrantRewardsForLevel(unsigned level)
{
    const bool isTitleEarned = VYKProgressionManager::GrantRewardsForLevel(level);
    const SkinUnlock* skin = skinUnlockData.GetUnlockAtLevel(level);
    if (isRestoring())
        return isTitleEarned || skin;

    if (isTitleEarned)
    {
        _recentlyUnlockedRewardText = Localized(
            LocKey::CAT_YOUVE_EARNED_TITLE_X, GetTitleWithLevelNumeral(*titles().GetNewestTitleForLevel(level), level));
        _recentlyUnlockedSkinID.clear();
    }

    if (!skin)
        return isTitleEarned;
    _recentlyUnlockedRewardText =
        FamilyOf(skin->skinId) == SkinType::Block ? LocKey::CAT_NEW_SKIN_EARNED_BLOCK : LocKey::CAT_NEW_SKIN_EARNED_CAT;
    _recentlyUnlockedSkinID = skin->skinId;
    if (isTitleEarned)
        KVNLogger::LogErrorFormat(
            "Multiple rewards were granted at level {0}. We do not support displaying this to the user.", level);
    return true;
}

void NimbrelProgressionManager::ClearRecentUnlocks()
{
    _recentlyUnlockedRewardText = {};
    _recentlyUnlockedSkinID.clear();
}

void NimbrelProgressionManager::ResetAllProgression()
{
    VYKProgressionManager::ResetAllProgression();
    ClearRecentUnlocks();
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        cats->ResetSkinsOfBothFamilies();
}
