/*
 * Adds skins for cats and blocks to the titles that levels award. Which level gives which skin
 * comes from skinUnlockData, while the cat manager knows a skin's family and picture; where that
 * manager is absent, the code falls back or skips the step. GrantRewardsForLevel keeps the text
 * and skin of the latest reward until ClearRecentUnlocks or the next grant replaces them. The
 * queries for the next reward weigh the next title against the next skin, as one reward is shown
 * at a time.
 */
#include "progression/levels/NimbrelProgressionManager.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelProgressionManager);

namespace
{
constexpr const char* LOCKED_TITLE_IMAGE_NAME = "img_locked_title";
constexpr const char* PATH_TO_LOCKED_TITLE_IMAGE = "locked_images/img_locked_title.vessa3d";

using SkinType = NimbrelProgressionManager::SkinType;

/// One that nobody knows counts as a cat's.
SkinType FamilyOf(const std::string& skinId)
{
    // Without a cat manager the answer is Cat as well, so callers needn't check for one.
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
    // Null if the running manager is of another kind, or if there is none.
    return dynamic_cast<NimbrelProgressionManager*>(instance().get());
}

void NimbrelProgressionManager::DoFirstUpdate()
{
    VYKProgressionManager::DoFirstUpdate();
    const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance();
    // Checks the data once and logs what is wrong, but keeps the entries. A title belongs to level
    // 8 if the next one after level 7 comes at 8, which is how the second check finds a clash.
    for (const auto& [skinId, level] : skinUnlockData.unlockableSkins)
    {
        if (cats && !cats->catSkins().GetSkinForID(skinId))
            KVNLogger::LogErrorFormat("Level {0} awards an unknown skin: {1}", level, skinId);
        // The popup shows one reward.
        if (IsInitialized() && GetNextTitleUnlocked(level - 1).level == level)
            KVNLogger::LogErrorFormat("Level {0} awards a title, so it can't award the skin {1}", level, skinId);
    }
}

unsigned NimbrelProgressionManager::GetHighestRewardLevel() const
{
    // The base class knows the titles alone, so a skin at a later level has to raise the result.
    unsigned highest = VYKProgressionManager::GetHighestRewardLevel();
    for (const SkinUnlock& unlock : skinUnlockData.unlockableSkins)
        highest = std::max(highest, unlock.levelEarned);
    return highest;
}

std::set<std::string, std::less<>> NimbrelProgressionManager::unlockedSkinIDs() const
{
    // Starter skins need no level. Being a set, it holds a skin once even if it is also among
    // those earned by level.
    std::set<std::string, std::less<>> unlocked(skinUnlockData.starterSkins.begin(), skinUnlockData.starterSkins.end());
    for (std::string& skin : skinUnlockData.GetSkinIdsAvailableForLevel(playerLevel()))
        unlocked.insert(std::move(skin));
    return unlocked;
}

unsigned NimbrelProgressionManager::GetLevelForSkinToBeUnlocked(std::string_view skinId) const
{
    return skinUnlockData.GetLevelForSkinToBeUnlocked(skinId);
}

const SkinUnlock* NimbrelProgressionManager::GetNextSkinIDUnlocked(unsigned playerLevel) const
{
    return skinUnlockData.GetNextSkinIDUnlocked(playerLevel);
}

NimbrelProgressionManager::SkinCount NimbrelProgressionManager::CountUnlockedAndTotalSkinsForType(
    SkinType skinType) const
{
    SkinCount count;
    // Built once ahead of the loop, since each call gathers the whole set again.
    const auto unlocked = unlockedSkinIDs();
    for (const SkinUnlock& unlock : skinUnlockData.unlockableSkins)
    {
        // Both numbers cover skins with a level. A starter skin is left out unless it is listed
        // there too.
        if (FamilyOf(unlock.skinId) != skinType)
            continue;
        ++count.total;
        if (unlocked.contains(unlock.skinId))
            ++count.unlocked;
    }
    return count;
}

std::optional<NimbrelProgressionManager::NextReward> NimbrelProgressionManager::GetNextReward() const
{
    if (!IsProgressionEnabled() || IsAtMaxLevel())
        return std::nullopt;

    // The title is the first candidate, and skinType stays unset for it. A skin replaces it when
    // it comes strictly earlier: with a title at 15, a skin at 12 wins and one at 15 doesn't.
    NextReward reward{.level = GetNextTitleUnlocked(playerLevel()).level};
    const SkinUnlock* skin = GetNextSkinIDUnlocked(playerLevel());
    if (skin && skin->levelEarned < reward.level)
        reward = {.level = skin->levelEarned, .skinType = FamilyOf(skin->skinId)};
    reward.winsNeeded = GetNumStandardGamesToWinBeforeReachingLevel(reward.level);
    // The XP held as a share of that and what is still missing: 300 with 200 to go gives 0.6. The
    // casts come first, as whole numbers would be divided down to 0.
    reward.progress =
        static_cast<float>(exp()) / static_cast<float>(exp() + GetRemainingExpThresholdForPlayerLevel(reward.level));
    return reward;
}

bool NimbrelProgressionManager::GrantRewardsForLevel(unsigned level)
{
    // The base class goes first and grants the title, also while restoring. Its answer is needed
    // below for the text and for the result.
    const bool isTitleEarned = VYKProgressionManager::GrantRewardsForLevel(level);
    const std::string& skin = skinUnlockData.GetSkinIdForLevel(level);
    const bool isSkinEarned = skin != NimbrelCatSkinDefinition::INVALID_SKIN_ID;
    // Rewards being restored are reported to the caller but not noted as recent, so the player
    // isn't told of them again.
    if (isRestoring())
        return isTitleEarned || isSkinEarned;

    if (isTitleEarned)
    {
        // The title is dereferenced without a check, which relies on the base class having just
        // said that this level earned one.
        _recentlyUnlockedRewardText = Localized(
            LocKey::CAT_YOUVE_EARNED_TITLE_X, GetTitleWithLevelNumeral(*titles().GetNewestTitleForLevel(level), level));
        _recentlyUnlockedSkinID = NimbrelCatSkinDefinition::INVALID_SKIN_ID;
    }

    if (!isSkinEarned)
        return isTitleEarned;
    // Replaces the text of a title from the same level, so the skin is what gets shown. The title
    // stays granted all the same.
    _recentlyUnlockedRewardText =
        FamilyOf(skin) == SkinType::Block ? LocKey::CAT_NEW_SKIN_EARNED_BLOCK : LocKey::CAT_NEW_SKIN_EARNED_CAT;
    _recentlyUnlockedSkinID = skin;
    if (isTitleEarned)
        KVNLogger::LogErrorFormat(
            "Multiple rewards were granted at level {0}. We do not support displaying this to the user.", level);
    return true;
}

void NimbrelProgressionManager::ClearRecentUnlocks()
{
    _recentlyUnlockedRewardText = {};
    _recentlyUnlockedSkinID = NimbrelCatSkinDefinition::INVALID_SKIN_ID;
}

KVNAssetPtr<Texture> NimbrelProgressionManager::GetRewardImageForPlayerLevel(unsigned level) const
{
    const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance();
    const std::string& id = skinUnlockData.GetSkinIdForLevel(level);
    const NimbrelCatSkinDefinition* skin = cats ? cats->catSkins().GetSkinForID(id) : nullptr;
    // Covers a level without a skin, an unknown skin and an absent cat manager; the base class
    // then supplies the picture.
    if (!skin)
        return VYKProgressionManager::GetRewardImageForPlayerLevel(level);
    KVNAssetPtr<Texture> preview;
    // Must load synchronously: the callback writes to a local variable by reference, and the
    // picture has to be in it before the return.
    cats->GetSkinPreviewImage(cats->catSkins().GetCatTypeForID(id), *skin, /*loadAsynchronously*/ false,
        [&](auto, KVNAssetPtr<Texture> picture) { preview = std::move(picture); });
    return preview;
}

void NimbrelProgressionManager::LoadTitleLockedImage(std::function<void(KVNAssetPtr<Texture>)> onLoaded)
{
    KVNAssetBundleAssetLoader::LoadAssetAsync<Texture>(
        PATH_TO_LOCKED_TITLE_IMAGE, LOCKED_TITLE_IMAGE_NAME, std::move(onLoaded));
}

void NimbrelProgressionManager::ResetAllProgression()
{
    VYKProgressionManager::ResetAllProgression();
    // A reward noted before the reset would otherwise still be there to be shown afterwards.
    ClearRecentUnlocks();
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        cats->ResetSkinsOfBothFamilies();
}
