/*
 * Keeps the player's level, XP, titles and wins of the day, and turns wins and links into levels.
 * DoCreate checks the tables, and DoFirstUpdate then fits the loaded save to them; until both are
 * done, IsInitialized is false. Wins and links both end in RaiseLevels, which pays for one level
 * after another and calls GrantRewardsForLevel for each. A win also leaves a delta in a queue,
 * from which the GetDelta methods tell what the bar should show before that grant is played.
 */
#include "progression/levels/VYKProgressionManager.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNRomanNumeral.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKProgressionManager);

namespace
{
// The names under which values are saved. With another name, the value in an existing save is no
// longer found and its default is loaded.
constexpr const char* LEVEL_KEY = "Progression_Level";
constexpr const char* EXP_KEY = "Progression_Exp";
constexpr const char* TITLE_ID_KEY = "Progression_Title_ID";
constexpr const char* TITLE_GENDER_KEY = "Progression_Title_Gender";
constexpr const char* NEW_TITLES_KEY = "PROGRESSION_NEW_TITLES";
constexpr const char* FIRST_WIN_TIME_KEY = "LastFirstWinOfTheDayTime";
constexpr const char* NUM_WINS_KEY = "numWinsForCurrentDay";
constexpr const char* NEW_TITLE_VALUE_SEPARATOR = ",";

std::string JoinIds(const std::set<int>& ids)
{
    // Each ID is followed by a separator, the last one too: 3 and 7 become "3,7,".
    std::string text;
    for (const int id : ids)
        text += std::to_string(id) + NEW_TITLE_VALUE_SEPARATOR;
    return text;
}

std::set<int> SplitIds(const std::string& text)
{
    // Pieces that don't parse as a number are left out, and the set drops duplicates.
    std::set<int> ids;
    for (const std::string_view piece : SplitText(text, NEW_TITLE_VALUE_SEPARATOR))
        if (const std::optional<int> id = ParseInteger<int>(piece))
            ids.insert(*id);
    return ids;
}

/// Anybody can send a link, and the level that it asks for may end up in the log and in crash reports.
bool IsWellFormedLink(std::string_view url, std::string_view level)
{
    constexpr std::size_t LONGEST_LEVEL = 11;
    // Takes an unsigned char, because std::isalnum is undefined for negative values.
    const auto isPlain = [](unsigned char letter) { return std::isalnum(letter) || letter == '-'; };
    return url.find("://") < url.find('?') && level.size() <= LONGEST_LEVEL && std::ranges::all_of(level, isPlain);
}
}  // namespace

void VYKProgressionManager::DeclareFields(FieldList& fields)
{
    fields.Add("levelData", &VYKProgressionManager::levelData);
    fields.Add("titleData", &VYKProgressionManager::_titles);
    fields.Add("fallbackGender", &VYKProgressionManager::fallbackGender);
}

void VYKProgressionManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    // Only the first fault found is reported. The later checks run just when the earlier ones
    // found nothing.
    std::string fault = levelData.FindFault();
    if (fault.empty())
        fault = _titles.FindFault();
    // A virtual call, so rewards that a derived class adds count too. RaiseLevels stops at
    // maxLevel, and a reward above it could never be granted.
    if (fault.empty() && levelData.maxLevel < GetHighestRewardLevel())
        fault = FormatText("maxLevel lies below level {0}, which has a reward", GetHighestRewardLevel());
    areTablesSound = fault.empty();
    if (!areTablesSound)
        KVNLogger::LogError("The game goes on without levels: " + fault);
}

unsigned VYKProgressionManager::GetHighestRewardLevel() const
{
    unsigned highest = 0;
    for (const VYKTitleData& title : _titles.titles)
        highest = std::max(highest, title.levelEarned);
    return highest;
}

void VYKProgressionManager::DoFirstUpdate()
{
    // Set even with unsound tables; IsInitialized asks for both flags, so progression stays off
    // then.
    hasBeenInitialized = true;
    if (!areTablesSound)
        return;

    // The save may be damaged, or made when levels cost more.
    _playerLevel = std::clamp(_playerLevel, 1u, levelData.maxLevel);
    // Spends XP that now suffice for more levels. A save at level 3 with 170 XP becomes level 4
    // with 20 if that level costs 150.
    RestoreLevels(_exp);
    // Comes after the level is settled, because the request works out the missing XP from it. The
    // exchange empties the slot, so a request runs once.
    if (const auto request = std::exchange(parkedRestore(), std::nullopt))
        AttemptProgressionRestore(*request);
}

bool VYKProgressionManager::IsInitialized()
{
    return instance() && instance()->areTablesSound && instance()->hasBeenInitialized;
}

bool VYKProgressionManager::IsProgressionEnabled()
{
    return IsInitialized() && instance()->IsProgressionAvailable();
}

// XP and levels

VYKProgressionDelta VYKProgressionManager::AddExpToPlayer(unsigned expToAdd, bool doQueueDelta)
{
    // Taken before RaiseLevels, which changes the level, the XP and perhaps the title.
    VYKProgressionDelta delta{
        .expAdded = expToAdd, .startingLevel = _playerLevel, .startingExp = _exp, .startingTitleId = titleId};
    // Widened before adding, so that a large grant can't wrap around.
    RaiseLevels(std::uint64_t{_exp} + expToAdd);
    delta.endingLevel = _playerLevel;
    delta.endingExp = _exp;
    _newLevelGained = delta.WillLevel();
    // The copy goes into the queue only now that its ending values are filled in.
    if (doQueueDelta)
        progressionDeltaQueue.push_back(delta);
    ReportProgressionLeaderboardData();
    return delta;
}

VYKGameWonExpResult VYKProgressionManager::AddExpForGameWon(bool perfectGame)
{
    using enum VYKGameWonExpResult::BonusType;
    // A new day starts the count again. The time is stored at once, so the next win on the same
    // day only counts up.
    if (QualifiesForFirstWinOfTheDay())
    {
        numWinsForCurrentDay = 0;
        lastFirstWinOfTheDayTime = KVNDateTime::Now();
    }
    // Counted before the bonuses are chosen, so the first win of a day is number 1.
    ++numWinsForCurrentDay;

    // A perfect first win with a base of 50 and bonuses of 100 and 25 gives 175 XP, added as one
    // grant.
    VYKGameWonExpResult result(GetExpEarnedOnGameWon());
    for (const auto& [bonus, win] : {std::pair(FirstWinOfTheDay, 1), {FifthWinOfTheDay, 5}, {TenthWinOfTheDay, 10}})
        if (numWinsForCurrentDay == win)
            result.AddBonus(bonus, levelData.GetNthWinOfTheDayBonusXp(bonus));
    if (perfectGame)
        result.AddBonus(PerfectGame, levelData.perfectGameExpBonus);
    result.grant = AddExpToPlayer(result.GetTotalExpApplied(), /*doQueueDelta*/ true);
    return result;
}

bool VYKProgressionManager::QualifiesForFirstWinOfTheDay() const
{
    // Compares days, not hours: a win at 23:50 and one at 00:10 fall on different days. A day
    // equal to or before the stored one doesn't qualify.
    return KVNDateTime::Today() > lastFirstWinOfTheDayTime.Date();
}

void VYKProgressionManager::RestoreLevels(std::uint64_t expInLevel)
{
    // The flag is up just for this call, and so marks the rewards granted in it as restored rather
    // than newly won.
    _isRestoring = true;
    RaiseLevels(expInLevel);
    _isRestoring = false;
}

void VYKProgressionManager::RaiseLevels(std::uint64_t expInLevel)
{
    // With costs of 100 for level 2 and 150 for levels 3 and 4, a player at level 1 with 260 XP
    // pays 100, then 150, and ends at level 3 with 10. Costs above 0 and maxLevel make the loop
    // end.
    while (_playerLevel < levelData.maxLevel && expInLevel >= GetExpThresholdForLevel(_playerLevel + 1))
    {
        // The level goes up first, so that the cost taken off is that of the level just checked,
        // and the reward is granted with the new level in place.
        expInLevel -= GetExpThresholdForLevel(++_playerLevel);
        GrantRewardsForLevel(_playerLevel);
    }
    // At the highest level the bar stays all but full.
    _exp = static_cast<unsigned>(std::min<std::uint64_t>(expInLevel, GetExpThresholdForLevel(_playerLevel + 1) - 1));
}

bool VYKProgressionManager::GrantRewardsForLevel(unsigned level)
{
    // The same pointer for both levels means that this one brings no title. RaiseLevels asks for
    // each level it passes, so a jump over several misses none.
    const VYKTitleData* before = _titles.GetNewestTitleForLevel(level - 1);
    const VYKTitleData* earned = _titles.GetNewestTitleForLevel(level);
    if (earned == before)
        return false;

    newTitleIds.insert(earned->titleId);
    // A player who has picked an older title keeps it.
    if (&GetSelectedTitle() == before)
        titleId = earned->titleId;
    return true;
}

std::uint64_t VYKProgressionManager::GetTotalPlayerExp() const
{
    // What all levels so far have cost, plus the XP within the current one.
    return levelData.GetTotalExperiencePointsNeededForLevel(_playerLevel) + _exp;
}

unsigned VYKProgressionManager::GetExpThresholdForLevel(unsigned level) const
{
    return levelData.GetExperiencePointsNeededForLevel(level);
}

std::uint64_t VYKProgressionManager::GetRemainingExpThresholdForPlayerLevel(unsigned level) const
{
    // The check for levels already reached keeps the unsigned subtraction from wrapping. At level
    // 2 with 40 XP, where level 3 costs 150, 110 remain.
    return level <= _playerLevel ? 0 : levelData.GetTotalExperiencePointsNeededForLevel(level) - GetTotalPlayerExp();
}

std::uint64_t VYKProgressionManager::GetRemainingExpThresholdForNextPlayerLevel() const
{
    return GetRemainingExpThresholdForPlayerLevel(_playerLevel + 1);
}

unsigned VYKProgressionManager::GetNumStandardGamesToWinBeforeReachingLevel(unsigned level) const
{
    const unsigned expPerWin = GetExpEarnedOnGameWon();
    // Rounds up, since part of a win doesn't exist: 110 XP at 50 a win are (110 + 49) / 50 = 3
    // wins. The XP of a win must be above 0.
    return static_cast<unsigned>((GetRemainingExpThresholdForPlayerLevel(level) + expPerWin - 1) / expPerWin);
}

unsigned VYKProgressionManager::GetNumStandardGamesToWinBeforeNextLevel() const
{
    return GetNumStandardGamesToWinBeforeReachingLevel(_playerLevel + 1);
}

bool VYKProgressionManager::GetIsOnSignificantLevel(unsigned level) const
{
    return level % levelData.significantLevelUpInterval == 0;
}

void VYKProgressionManager::SetPlayerLevel(unsigned level)
{
    // Sets the level directly: no rewards are granted and no delta is queued.
    _playerLevel = std::clamp(level, 1u, levelData.maxLevel);
    // Has to follow the new level, whose next threshold limits the XP.
    SetExpForCurrentPlayerLevel(_exp);
}

void VYKProgressionManager::SetExpForCurrentPlayerLevel(unsigned expInLevel)
{
    // One below the cost of the next level at most, so that no level is left due.
    _exp = std::min(expInLevel, GetExpThresholdForNextPlayerLevel() - 1);
}

void VYKProgressionManager::ResetAllProgression()
{
    _playerLevel = 1;
    _exp = 0;
    titleId = 0;
    _titleGender = KVNGender::Unknown;
    lastFirstWinOfTheDayTime = {};
    numWinsForCurrentDay = 0;
    _newLevelGained = false;
    // Waiting grants start from levels that the player no longer has.
    ClearProgressionDeltaQueue();
    MarkAllTitlesAsSeen();
}

// Grants that wait to be shown

std::optional<VYKProgressionDelta> VYKProgressionManager::PeekProgressionDeltaQueue() const
{
    // New grants are added at the back, so the front is the oldest.
    return progressionDeltaQueue.empty() ? std::nullopt : std::optional(progressionDeltaQueue.front());
}

std::optional<VYKProgressionDelta> VYKProgressionManager::DequeueProgressionDeltaQueue()
{
    const std::optional<VYKProgressionDelta> oldest = PeekProgressionDeltaQueue();
    if (oldest)
        progressionDeltaQueue.erase(progressionDeltaQueue.begin());
    return oldest;
}

unsigned VYKProgressionManager::GetDeltaCurrentLevel() const
{
    // While a grant waits, the bar stands where that grant began. If it led from level 4 to 5,
    // this gives 4 although `_playerLevel` is 5 already.
    return progressionDeltaQueue.empty() ? _playerLevel : progressionDeltaQueue.front().startingLevel;
}

unsigned VYKProgressionManager::GetDeltaExpSinceLevel() const
{
    return progressionDeltaQueue.empty() ? _exp : progressionDeltaQueue.front().startingExp;
}

int VYKProgressionManager::GetDeltaTitleId() const
{
    return progressionDeltaQueue.empty() ? GetSelectedTitle().titleId : progressionDeltaQueue.front().startingTitleId;
}

unsigned VYKProgressionManager::GetDeltaNextLevel() const
{
    return progressionDeltaQueue.empty() ? _playerLevel + 1 : progressionDeltaQueue.front().endingLevel;
}

bool VYKProgressionManager::GetDeltaWillLevel() const
{
    return !progressionDeltaQueue.empty() && progressionDeltaQueue.front().WillLevel();
}

// Titles

void VYKProgressionManager::SetSelectedTitleID(int id)
{
    titleId = id;
    // The bar shows the choice at once, whatever it has still to tell.
    for (VYKProgressionDelta& waiting : progressionDeltaQueue)
        waiting.startingTitleId = id;
    onLogTitleSet.Trigger();
}

LocKey VYKProgressionManager::GetTitleName(const VYKTitleData& title) const
{
    // Any gender but Male tries the female name first.
    const auto [wanted, other] = shownGender() == KVNGender::Male ? std::pair(title.maleTitleId, title.femaleTitleId)
                                                                  : std::pair(title.femaleTitleId, title.maleTitleId);
    // A title may have just one of the names; the other key is then INVALID_KEY.
    return wanted == LocKey::INVALID_KEY ? other : wanted;
}

std::optional<bool> VYKProgressionManager::TitlesForLevelAreGenderNeutral(unsigned level) const
{
    const VYKTitleData* title = GetTitleForLevel(level);
    // No title at this level is a third answer, apart from true and false.
    if (!title)
        return std::nullopt;
    // Missing names are ruled out before the texts are looked up. Two different keys with the same
    // wording count as neutral.
    return title->maleTitleId == LocKey::INVALID_KEY || title->femaleTitleId == LocKey::INVALID_KEY ||
           Get(title->maleTitleId) == Get(title->femaleTitleId);
}

Phrase VYKProgressionManager::GetTitleWithLevelNumeral(const VYKTitleData& title, unsigned level) const
{
    const LocKey name = GetTitleName(title);
    const unsigned timesEarned = _titles.GetLevelForTitle(title.titleId, level);
    // The first time, the title stands alone. The third time, the numeral III goes with it.
    if (timesEarned < 2)
        return name;
    return Localized(LocKey::VYK_PROGRESSION_TITLE_LEVEL_FORMAT, name, ToRomanNumeral(timesEarned));
}

Phrase VYKProgressionManager::GetPlayerTitleForData(const VYKTitleData& title) const
{
    return GetTitleWithLevelNumeral(title, _playerLevel);
}

Phrase VYKProgressionManager::GetPlayerTitleWithLevel(bool getEnglish) const
{
    if (!getEnglish)
        return GetPlayerTitleForData(GetSelectedTitle());
    // Built from plain English strings rather than with Localized, which the other branch reaches
    // through GetTitleWithLevelNumeral.
    const std::string name = GetEnglish(GetPlayerTitle());
    if (GetTitleLevel() < 2)
        return name;
    return FormatText(GetEnglish(LocKey::VYK_PROGRESSION_TITLE_LEVEL_FORMAT), name, ToRomanNumeral(GetTitleLevel()));
}

std::vector<const VYKTitleData*> VYKProgressionManager::GetTitlesAvailableForLevel(unsigned level) const
{
    return _titles.GetTitlesAvailableForLevel(level);
}

VYKProgressionManager::UnlockedTitle VYKProgressionManager::GetNextTitleUnlocked(unsigned playerLevel) const
{
    const VYKTitleData* newest = GetNewestTitleForLevel(playerLevel);
    // Tries one level after another until the newest title changes. With titles at levels 5 and
    // 10, a player at level 5 gets the second one and 10.
    unsigned level = playerLevel + 1;
    while (GetNewestTitleForLevel(level) == newest)
        ++level;
    return {GetNewestTitleForLevel(level), level};
}

unsigned VYKProgressionManager::CountUnlockedTitles(bool countLeveledUpTitles) const
{
    // With `countLeveledUpTitles`, a title counts as often as its own level says, so one at level
    // III adds 3 instead of 1.
    unsigned count = 0;
    for (const VYKTitleData& title : _titles.titles)
        if (title.levelEarned <= _playerLevel)
            count += countLeveledUpTitles ? GetTitleLevel(title.titleId) : 1;
    return count;
}

KVNAssetPtr<Texture> VYKProgressionManager::GetRewardImageForPlayerLevel(unsigned) const
{
    return nullptr;
}

Phrase VYKProgressionManager::GetRewardTextForPlayerLevel(unsigned level) const
{
    const VYKTitleData* title = GetTitleForLevel(level);
    if (!title)
        return {};
    // Both names are given only while the player has chosen no gender and the names differ. The
    // comparison with false leaves out an empty answer.
    if (_titleGender == KVNGender::Unknown && TitlesForLevelAreGenderNeutral(level) == false)
        return Localized(LocKey::VYK_YOUVE_EARNED_TITLES_X_Y, title->femaleTitleId, title->maleTitleId);
    return Localized(LocKey::VYK_YOUVE_EARNED_TITLE_X, GetTitleName(*title));
}

// Links

std::optional<VYKProgressionManager::RestoreRequest>& VYKProgressionManager::parkedRestore()
{
    // Held by the engine and not by the manager, because a link may arrive before there is an
    // instance.
    return Engine::instance().Service<std::optional<RestoreRequest>>();
}

void VYKProgressionManager::AttemptRestoreFromUrl(const std::string& url)
{
    const RestoreRequest request{
        GetUrlParamByName("prgrst", url).value_or(""), GetUrlParamByName("prgrsth", url).value_or("")};
    // A link without both parameters asks for no restore, and is passed over without a log entry.
    if (request.level.empty() || request.hash.empty())
        return;
    // Checked before the request is parked or its level reaches a log message.
    if (!IsWellFormedLink(url, request.level))
        return KVNLogger::LogError("Progression restore link is malformed.");
    // There is one slot, so a later link replaces one still waiting. DoFirstUpdate picks it up.
    if (IsInitialized())
        instance()->AttemptProgressionRestore(request);
    else
        parkedRestore() = request;
}

void VYKProgressionManager::AttemptProgressionRestore(const RestoreRequest& request)
{
    // The hash stays out of the log: it may be a good one for another level.
    if (!IsSignedBySupport(request.level, request.hash, "progressionRestoreSalt"))
        return KVNLogger::LogErrorFormat(
            "Progression restore hash code does not match. Restore level = {0}.", request.level);
    // Text that is no number becomes 0, which the range check below turns down.
    const unsigned level = ParseInteger<unsigned>(request.level).value_or(0);
    if (level == 0 || level > levelData.maxLevel)
        return KVNLogger::LogErrorFormat(
            "Progression restore level is out of range. Restore level = {0}.", request.level);
    // A link only ever raises the level, so opening the same one twice changes nothing.
    if (level <= _playerLevel)
        return;

    // RaiseLevels expects XP counted from the current level, hence the sum. At level 2 with 40 XP
    // and 110 missing, 150 pay for level 3 exactly and leave 0.
    RestoreLevels(_exp + GetRemainingExpThresholdForPlayerLevel(level));
    // Restoring puts the titles on the list of new ones; this takes them off again.
    MarkAllTitlesAsSeen();
}

// Saving

void VYKProgressionManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetUInt(LEVEL_KEY, _playerLevel);
    // The XP within the level, not the total, so they mean something only together with the level.
    writer.SetUInt(EXP_KEY, _exp);
    writer.SetInt(TITLE_ID_KEY, titleId);
    writer.SetInt(TITLE_GENDER_KEY, static_cast<int>(_titleGender));
    writer.SetString(NEW_TITLES_KEY, JoinIds(newTitleIds));
    writer.SetDateTime(FIRST_WIN_TIME_KEY, lastFirstWinOfTheDayTime);
    writer.SetInt(NUM_WINS_KEY, numWinsForCurrentDay);
}

void VYKProgressionManager::LoadMyData(KVNIStorageReader& reader)
{
    // Taken as they are; DoFirstUpdate brings level and XP into range, and so has to run after
    // loading.
    _playerLevel = reader.GetUInt(LEVEL_KEY, 1);
    _exp = reader.GetUInt(EXP_KEY, 0);
    titleId = reader.GetInt(TITLE_ID_KEY, 0);
    const int gender = reader.GetInt(TITLE_GENDER_KEY, 0);
    // Other numbers in a save count as Unknown, instead of being cast to a value that the enum may
    // not have.
    _titleGender = gender == 1 || gender == 2 ? static_cast<KVNGender>(gender) : KVNGender::Unknown;
    newTitleIds = SplitIds(reader.GetString(NEW_TITLES_KEY, ""));
    lastFirstWinOfTheDayTime = reader.GetDateTime(FIRST_WIN_TIME_KEY, {});
    // Needs the time loaded just above, since QualifiesForFirstWinOfTheDay reads it. A count from
    // an earlier day starts again at 0.
    numWinsForCurrentDay = QualifiesForFirstWinOfTheDay() ? 0 : reader.GetInt(NUM_WINS_KEY, 0);
}
