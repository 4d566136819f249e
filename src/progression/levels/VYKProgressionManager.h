#pragma once

#include <optional>
#include <set>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/text/Phrase.h"
#include "progression/levels/VYKProgressionDelta.h"
#include "progression/levels/VYKProgressionLevelData.h"
#include "progression/levels/VYKProgressionTitleData.h"

/// The player's level, XP and title.
///
/// A grant takes effect at once and whole, so whatever is saved afterwards is right. What it changed is handed back,
/// for those who show it bit by bit.
class VYKProgressionManager : public KVNSingletonManagerBehaviour<VYKProgressionManager>
{
public:
    static void DeclareFields(FieldList& fields);

    /// There is a manager, its tables are sound and the save has been read. Ask it nothing else otherwise.
    static bool IsProgressionEnabled();
    /// A link from our support raises a player to the level that was lost. Other links are ignored.
    static void AttemptRestoreFromUrl(const std::string& url);

    // XP and levels
    unsigned playerLevel() const { return _playerLevel; }
    /// Within the level.
    unsigned exp() const { return _exp; }
    /// It counts at once. A queued grant is one that the XP bar has still to show.
    VYKProgressionDelta AddExpToPlayer(unsigned expToAdd, bool doQueueDelta = false);
    unsigned GetExpEarnedOnGameWon() const { return levelData.expEarnedOnGameWon; }
    std::uint64_t GetTotalPlayerExp() const;
    unsigned GetExpThresholdForLevel(unsigned level) const;
    /// 0 for a level that has been reached.
    std::uint64_t GetRemainingExpThresholdForPlayerLevel(unsigned level) const;
    std::uint64_t GetRemainingExpThresholdForNextPlayerLevel() const;
    unsigned GetNumStandardGamesToWinBeforeReachingLevel(unsigned level) const;
    bool GetIsOnSignificantLevel(unsigned level) const { return level % levelData.significantLevelUpInterval == 0; }
    /// Back to level 1.
    virtual void ResetAllProgression();

    // Titles
    const VYKProgressionTitleData& titles() const { return _titles; }
    const VYKTitleData& GetPlayerTitle() const { return _titles.GetTitleForIDOrDefault(titleId); }
    void SetSelectedTitleID(int id);
    /// The player has picked a title.
    KVNEvent<> onLogTitleSet;
    /// With a numeral when it has been earned more than once by that level: "Sock thief II".
    Phrase GetTitleWithLevelNumeral(const VYKTitleData& title, unsigned level) const;
    /// The level at which the next one comes.
    unsigned GetNextTitleUnlocked() const;
    unsigned CountUnlockedTitles(bool countLeveledUpTitles) const;
    // New is what has been earned and not yet seen in the list.
    bool IsTitleNew(int id) const { return newTitleIds.contains(id); }
    bool HasNewTitles() const { return !newTitleIds.empty(); }
    void MarkAllTitlesAsSeen() { newTitleIds.clear(); }

    // Grants that wait to be shown, oldest first. They are not saved.
    std::optional<VYKProgressionDelta> PeekProgressionDeltaQueue() const;
    std::optional<VYKProgressionDelta> DequeueProgressionDeltaQueue();
    /// A step takes its own grant away, wherever that waits.
    void RemoveFromProgressionDeltaQueue(const VYKProgressionDelta& delta) { std::erase(progressionDeltaQueue, delta); }
    void ClearProgressionDeltaQueue() { progressionDeltaQueue.clear(); }
    // Of the oldest grant; without one, of the player.
    unsigned GetDeltaCurrentLevel() const;
    unsigned GetDeltaExpSinceLevel() const;
    int GetDeltaTitleId() const;
    unsigned GetDeltaNextLevel() const;
    bool GetDeltaWillLevel() const;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    /// Of the last reward in the tables.
    virtual unsigned GetHighestRewardLevel() const;
    /// For each level that is reached. Answers whether it brought anything.
    virtual bool GrantRewardsForLevel(unsigned level);
    /// The levels that come now are celebrated by nobody.
    bool isRestoring() const { return _isRestoring; }
    bool IsAtMaxLevel() const { return _playerLevel >= levelData.maxLevel; }

private:
    struct RestoreRequest
    {
        std::string level, hash;
    };

    void RaiseLevels(std::uint64_t expInLevel);
    void RestoreLevels(std::uint64_t expInLevel);
    void AttemptProgressionRestore(const RestoreRequest& request);

    VYKProgressionLevelData levelData;
    VYKProgressionTitleData _titles;
    bool areTablesSound = false;
    bool hasBeenInitialized = false;
    bool _isRestoring = false;
    std::vector<VYKProgressionDelta> progressionDeltaQueue;
    /// Came before the save was read.
    std::optional<RestoreRequest> parkedRestore;

    unsigned _playerLevel = 1;
    unsigned _exp = 0;
    int titleId = 0;
    std::set<int> newTitleIds;
};
