#pragma once

#include <optional>
#include <set>

#include "content/loading/KVNAsset.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/save/KVNICloudSaveable.h"
#include "core/time/KVNDateTime.h"
#include "engine/pictures/Texture.h"
#include "engine/text/Phrase.h"
#include "progression/levels/KVNGender.h"
#include "progression/levels/VYKProgressionDelta.h"
#include "progression/levels/VYKProgressionLevelData.h"
#include "progression/levels/VYKProgressionTitleData.h"

/// The player's level, XP and title.
///
/// A grant takes effect at once and whole, so whatever is saved afterwards is right. What it changed is handed back,
/// for those who show it bit by bit.
class VYKProgressionManager : public KVNSingletonManagerBehaviour<VYKProgressionManager>, public KVNICloudSaveable
{
public:
    struct UnlockedTitle
    {
        const VYKTitleData* title;
        unsigned level;
    };

    static void DeclareFields(FieldList& fields);

    /// There is a manager, its tables are sound and the save has been read. Ask it nothing else otherwise.
    static bool IsInitialized();
    /// The same, and the game offers levels at this moment.
    static bool IsProgressionEnabled();
    /// A link from our support raises a player to the level that was lost. Other links are ignored.
    static void AttemptRestoreFromUrl(const std::string& url);

    // XP and levels
    unsigned playerLevel() const { return _playerLevel; }
    /// Within the level.
    unsigned exp() const { return _exp; }
    /// It counts at once. A queued grant is one that the XP bar has still to show.
    VYKProgressionDelta AddExpToPlayer(unsigned expToAdd, bool doQueueDelta = false);
    /// The XP of a win, queued, and more for a perfect game and for the first, fifth and tenth win of a day.
    virtual VYKGameWonExpResult AddExpForGameWon(bool perfectGame);
    bool QualifiesForFirstWinOfTheDay() const;
    virtual unsigned GetExpEarnedOnGameWon() const { return levelData.expEarnedOnGameWon; }
    /// Whether the last grant reached one.
    bool newLevelGained() const { return _newLevelGained; }
    std::uint64_t GetTotalPlayerExp() const;
    unsigned GetExpThresholdForLevel(unsigned level) const;
    unsigned GetExpThresholdForNextPlayerLevel() const { return GetExpThresholdForLevel(_playerLevel + 1); }
    /// 0 for a level that has been reached.
    std::uint64_t GetRemainingExpThresholdForPlayerLevel(unsigned level) const;
    std::uint64_t GetRemainingExpThresholdForNextPlayerLevel() const;
    unsigned GetNumStandardGamesToWinBeforeReachingLevel(unsigned level) const;
    unsigned GetNumStandardGamesToWinBeforeNextLevel() const;
    virtual bool GetIsOnSignificantLevel(unsigned level) const;
    // Within what the tables allow. Nothing is granted.
    void SetPlayerLevel(unsigned level);
    void SetExpForCurrentPlayerLevel(unsigned expInLevel);
    /// Back to level 1.
    virtual void ResetAllProgression();

    // Titles
    const VYKProgressionTitleData& titles() const { return _titles; }
    const VYKTitleData* GetTitleForLevel(unsigned level) const { return _titles.GetTitleForLevel(level); }
    std::vector<const VYKTitleData*> GetTitlesAvailableForLevel(unsigned level) const;
    const VYKTitleData* GetNewestTitleForLevel(unsigned level) const { return _titles.GetNewestTitleForLevel(level); }
    const std::vector<VYKTitleData>& GetAllTitles() const { return _titles.GetAllTitles(); }
    /// The one after the newest at that level.
    UnlockedTitle GetNextTitleUnlocked(unsigned playerLevel) const;
    unsigned CountUnlockedTitles(bool countLeveledUpTitles) const;

    // The player's own
    const VYKTitleData& GetSelectedTitle() const { return _titles.GetTitleForIDOrDefault(titleId); }
    LocKey GetPlayerTitle() const { return GetTitleName(GetSelectedTitle()); }
    /// With a numeral when it has been earned more than once: "Sock thief II". In English for what leaves the device.
    Phrase GetPlayerTitleWithLevel(bool getEnglish) const;
    Phrase GetPlayerTitleForData(const VYKTitleData& title) const;
    Phrase GetTitleWithLevelNumeral(const VYKTitleData& title, unsigned level) const;
    /// How often it has been earned.
    unsigned GetTitleLevel() const { return GetTitleLevel(titleId); }
    unsigned GetTitleLevel(int id) const { return _titles.GetLevelForTitle(id, _playerLevel); }
    void SetSelectedTitleID(int id);
    /// The player has picked a title.
    KVNEvent<> onLogTitleSet;

    // Which of its two names a title shows
    KVNGender titleGender() const { return _titleGender; }
    /// What counts for a player who has never been asked.
    KVNGender shownGender() const { return _titleGender == KVNGender::Unknown ? fallbackGender : _titleGender; }
    void SetTitleGender(KVNGender gender) { _titleGender = gender; }
    /// No answer when no title is earned at exactly that level.
    std::optional<bool> TitlesForLevelAreGenderNeutral(unsigned level) const;

    // New is what has been earned and not yet seen in the list.
    bool IsTitleNew(int id) const { return newTitleIds.contains(id); }
    bool IsTitleNew(const VYKTitleData& title) const { return IsTitleNew(title.titleId); }
    int GetNumNewTitles() const { return static_cast<int>(newTitleIds.size()); }
    void MarkTitleAsSeen(int id) { newTitleIds.erase(id); }
    void MarkAllTitlesAsSeen() { newTitleIds.clear(); }

    // What a level has brought, for those who announce it
    /// Null without one.
    virtual KVNAssetPtr<Texture> GetRewardImageForPlayerLevel(unsigned level) const;
    virtual Phrase GetRewardTextForPlayerLevel(unsigned level) const;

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
    /// Progression stays with its device.
    void MergeNewDataFromCloud(KVNIStorageReader&, KVNIStorageReader&) override {}

protected:
    /// A game may have times without levels.
    virtual bool IsProgressionAvailable() const { return true; }
    /// After each grant, for games with a leaderboard.
    virtual void ReportProgressionLeaderboardData() {}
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

    /// Came before the save was read, or before there was a manager.
    static std::optional<RestoreRequest>& parkedRestore();
    /// In the player's form, if it has two.
    LocKey GetTitleName(const VYKTitleData& title) const;
    void RaiseLevels(std::uint64_t expInLevel);
    void RestoreLevels(std::uint64_t expInLevel);
    void AttemptProgressionRestore(const RestoreRequest& request);

    VYKProgressionLevelData levelData;
    VYKProgressionTitleData _titles;
    bool areTablesSound = false;
    bool hasBeenInitialized = false;
    bool _isRestoring = false;
    bool _newLevelGained = false;
    std::vector<VYKProgressionDelta> progressionDeltaQueue;
    /// For players who have never been asked.
    KVNGender fallbackGender = KVNGender::Male;

    unsigned _playerLevel = 1;
    unsigned _exp = 0;
    int titleId = 0;
    KVNGender _titleGender = KVNGender::Unknown;
    std::set<int> newTitleIds;
    KVNDateTime lastFirstWinOfTheDayTime;
    int numWinsForCurrentDay = 0;
};
