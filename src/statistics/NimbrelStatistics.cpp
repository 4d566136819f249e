/*
 * Turns the start, win or loss of a game into changes of keyed records, and answers questions
 * about wins, times and streaks from the same records. Construction adds the records for all three
 * groups of games. Updates then build two keys, one for the total and one for the mode of the
 * game, while getters build the one key of the group they are asked about. Adding, updating and
 * reading share one key builder, and so meet at the same record. The count of started games and
 * the collapsed headers are plain fields, saved and loaded beside the records.
 */
#include "statistics/NimbrelStatistics.h"

#include <array>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"
#include "puzzle/NimbrelGameWonResults.h"

namespace
{
constexpr const char* STAT_WINS = "wins";
constexpr const char* STAT_LOSSES = "loses";
constexpr const char* STAT_GAMES_REPLAYED = "replays";
constexpr const char* STAT_GAMES_DEALT = "gamesDealt";
constexpr const char* STAT_LONGEST_WIN_STREAK = "bestWinStreak";
constexpr const char* STAT_CURR_WIN_STREAK = "currWinStreak";
constexpr const char* STAT_TOTAL_TIME = "totalTime";
constexpr const char* STAT_TOTAL_WIN_TIME = "totalWinTime";
constexpr const char* STAT_WINS_NO_HINTS = "winsNoHints";
constexpr const char* STAT_AVG_HINTS = "avgHints";
constexpr const char* STAT_AVG_MOVES = "avgMoves";
constexpr const char* STAT_FEWEST_MOVES = "fewestMoves";
constexpr const char* STAT_WINS_NO_CLEARALL = "noClearAll";

// Keys in the save for what is no record. With a changed string, LoadMyData() no longer finds the
// value in an existing save and falls back to its default.
constexpr const char* KEY_NUM_GAMES_EVER = "Statistics_GamesEver";
constexpr const char* KEY_HEADER_DAILY_CHALLENGE_COLLAPSED = "StatisticsHeaderDailyChallengeCollapsed";
constexpr const char* KEY_HEADER_PROGRESSION_COLLAPSED = "StatisticsHeaderProgressionCollapsed";
constexpr const char* KEY_HEADER_LEVELS_COLLAPSED = "StatisticsHeaderLevelingCollapsed";
constexpr const char* KEY_HEADER_NORMAL_MODE_COLLAPSED = "StatisticsHeaderNormalCollapsed";
constexpr const char* KEY_HEADER_HARD_MODE_COLLAPSED = "StatisticsHeaderHardCollapsed";

using Games = NimbrelStatistics::Games;

// The total has the bare name and the modes a prefix: "wins", "normal_wins" and "hard_wins".
std::string GetStatKey(const std::string& stat, Games games)
{
    return games == Games::All ? stat : (games == Games::HardMode ? "hard_" : "normal_") + stat;
}

// Never gives Games::All. If it did, GetStatKeysForGame() would name the total twice and one win
// would count as two.
Games ModeOf(const NimbrelGameModel& game)
{
    return game.isGameHardMode() ? Games::HardMode : Games::NormalMode;
}

// A win in hard mode gives "wins" and "hard_wins". The update methods take a span, which doesn't
// own these strings: pass the array straight into the call, where it lives until the call returns,
// and don't keep a span of it.
std::array<std::string, 2> GetStatKeysForGame(const NimbrelGameModel& game, const char* stat)
{
    return {GetStatKey(stat, Games::All), GetStatKey(stat, ModeOf(game))};
}
}  // namespace

NimbrelStatistics& NimbrelStatistics::instance()
{
    return Engine::instance().Service<NimbrelStatistics>();
}

NimbrelStatistics::NimbrelStatistics()
{
    for (const Games games : {Games::All, Games::NormalMode, Games::HardMode})
        AddRecords(games);
}

// The kind chosen here must fit the type by which the getters and LengthenWinStreak() ask for the
// record. On a mismatch GetRecord() gives null, which they dereference unchecked.
void NimbrelStatistics::AddRecords(Games games)
{
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_WINS, games));
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_LOSSES, games));
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_GAMES_REPLAYED, games));
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_GAMES_DEALT, games));
    AddRecord<KVNMaximumIntRecord>(GetStatKey(STAT_LONGEST_WIN_STREAK, games));
    // A plain value, neither sum nor maximum, because a loss has to put it back to 0.
    AddRecord<KVNIntRecord>(GetStatKey(STAT_CURR_WIN_STREAK, games));
    AddRecord<KVNMinimumIntTimeRecord>(GetStatKey(STAT_SHORTEST_WIN_TIME, games));
    AddRecord<KVNMaximumIntTimeRecord>(GetStatKey(STAT_LONGEST_WIN_TIME, games));
    AddRecord<KVNAverageTimeRecord>(GetStatKey(STAT_AVG_WIN_TIME, games));
    AddRecord<KVNCumulativeIntTimeRecord>(GetStatKey(STAT_TOTAL_TIME, games));
    AddRecord<KVNCumulativeIntTimeRecord>(GetStatKey(STAT_TOTAL_WIN_TIME, games));
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_WINS_NO_HINTS, games));
    AddRecord<KVNAverageRecord>(GetStatKey(STAT_AVG_HINTS, games));
    AddRecord<KVNAverageRecord>(GetStatKey(STAT_AVG_MOVES, games));
    AddRecord<KVNMinimumIntRecord>(GetStatKey(STAT_FEWEST_MOVES, games));
    AddRecord<KVNCumulativeIntRecord>(GetStatKey(STAT_WINS_NO_CLEARALL, games));
}

void NimbrelStatistics::UpdateGameStartStatistics(const NimbrelGameModel& dealtGame, bool isReplay)
{
    // Stops at the largest int, as one more step would be undefined behaviour.
    if (numGamesStartedSaveData < std::numeric_limits<int>::max())
        ++numGamesStartedSaveData;
    UpdateCumulativeRecord(1, GetStatKeysForGame(dealtGame, STAT_GAMES_DEALT));
    if (isReplay)
        UpdateCumulativeRecord(1, GetStatKeysForGame(dealtGame, STAT_GAMES_REPLAYED));
}

void NimbrelStatistics::UpdateGameWonStatistics(const NimbrelGameWonResults& results)
{
    const auto keys = [&](const char* stat) { return GetStatKeysForGame(*results.model, stat); };

    UpdateCumulativeRecord(1, keys(STAT_WINS));
    // The streaks run separately. With 5 wins in a row overall and 2 in hard mode, a hard win
    // makes them 6 and 3 and leaves the normal streak alone.
    LengthenWinStreak(Games::All);
    LengthenWinStreak(ModeOf(*results.model));
    if (results.wasReplayedGame)
        UpdateCumulativeRecord(1, keys(STAT_GAMES_REPLAYED));

    if (results.hintsUsed <= 0)
        UpdateCumulativeRecord(1, keys(STAT_WINS_NO_HINTS));
    // Wins without hints go in as 0, so this is the average over all wins, not just over those
    // with hints.
    UpdateAverageRecord(results.hintsUsed, keys(STAT_AVG_HINTS));
    UpdateAverageRecord(results.moves, keys(STAT_AVG_MOVES));
    UpdateMinMaxRecord(results.moves, keys(STAT_FEWEST_MOVES));
    if (results.clearsUsed <= 0)
        UpdateCumulativeRecord(1, keys(STAT_WINS_NO_CLEARALL));

    UpdateMinMaxRecord(results.time, keys(STAT_LONGEST_WIN_TIME));
    UpdateMinMaxRecord(results.time, keys(STAT_SHORTEST_WIN_TIME));
    UpdateAverageRecord(results.time, keys(STAT_AVG_WIN_TIME));
    // Won time enters both totals, lost time only the first. A win of 120 seconds and a loss of 60
    // give 180 and 120.
    UpdateCumulativeRecord(results.time, keys(STAT_TOTAL_TIME));
    UpdateCumulativeRecord(results.time, keys(STAT_TOTAL_WIN_TIME));
}

// The new streak is offered to the maximum at once, so the longest is up to date while a streak
// still runs: from 4 with a best of 7 it goes to 5 and 7, from 7 to 8 and 8.
void NimbrelStatistics::LengthenWinStreak(Games games)
{
    const int streak = currWinStreak(games) + 1;
    GetRecord<KVNIntRecord>(GetStatKey(STAT_CURR_WIN_STREAK, games))->Update(streak);
    GetRecord<KVNMaximumIntRecord>(GetStatKey(STAT_LONGEST_WIN_STREAK, games))->Update(streak);
}

void NimbrelStatistics::UpdateGameLostStatistics(const NimbrelGameModel& game, int playTimeSeconds)
{
    UpdateCumulativeRecord(1, GetStatKeysForGame(game, STAT_LOSSES));
    // Ends the overall streak and that of this mode. The other mode keeps its own, and the longest
    // streaks stay.
    UpdateIntRecord(0, GetStatKeysForGame(game, STAT_CURR_WIN_STREAK));
    UpdateCumulativeRecord(playTimeSeconds, GetStatKeysForGame(game, STAT_TOTAL_TIME));
}

// Asks for the base class, so every kind of record passes the cast; an unknown key throws before
// the dereference.
const KVNRecord& NimbrelStatistics::RecordOf(const char* stat, Games games) const
{
    return *GetRecord<KVNRecord>(GetStatKey(stat, games));
}

// Only for kinds derived from KVNSingleIntRecordBase. The averages have getters of their own that
// ask for KVNAverageRecord.
int NimbrelStatistics::ValueOf(const char* stat, Games games) const
{
    return GetRecord<KVNSingleIntRecordBase>(GetStatKey(stat, games))->value();
}

int NimbrelStatistics::numberOfGamesDealt(Games games) const
{
    return ValueOf(STAT_GAMES_DEALT, games);
}

int NimbrelStatistics::totalTimePlayed(Games games) const
{
    return ValueOf(STAT_TOTAL_TIME, games);
}

int NimbrelStatistics::totalWins(Games games) const
{
    return ValueOf(STAT_WINS, games);
}

int NimbrelStatistics::totalWinsAndLosses(Games games) const
{
    // Added in 64 bits because an int sum beyond the largest int would be undefined behaviour.
    return static_cast<int>(std::int64_t{totalWins(games)} + ValueOf(STAT_LOSSES, games));
}

int NimbrelStatistics::totalWinTime(Games games) const
{
    return ValueOf(STAT_TOTAL_WIN_TIME, games);
}

int NimbrelStatistics::winsWithoutHints(Games games) const
{
    return ValueOf(STAT_WINS_NO_HINTS, games);
}

int NimbrelStatistics::winsWithoutClearAll(Games games) const
{
    return ValueOf(STAT_WINS_NO_CLEARALL, games);
}

int NimbrelStatistics::shortestWinTime(Games games) const
{
    return ValueOf(STAT_SHORTEST_WIN_TIME, games);
}

int NimbrelStatistics::longestWinTime(Games games) const
{
    return ValueOf(STAT_LONGEST_WIN_TIME, games);
}

float NimbrelStatistics::avgWinTime(Games games) const
{
    return GetRecord<KVNAverageRecord>(GetStatKey(STAT_AVG_WIN_TIME, games))->value();
}

float NimbrelStatistics::avgMovesForWins(Games games) const
{
    return GetRecord<KVNAverageRecord>(GetStatKey(STAT_AVG_MOVES, games))->value();
}

int NimbrelStatistics::currWinStreak(Games games) const
{
    return ValueOf(STAT_CURR_WIN_STREAK, games);
}

int NimbrelStatistics::longestWinStreak(Games games) const
{
    return ValueOf(STAT_LONGEST_WIN_STREAK, games);
}

int NimbrelStatistics::fewestMovesForWins(Games games) const
{
    return ValueOf(STAT_FEWEST_MOVES, games);
}

void NimbrelStatistics::SaveMyData(KVNIStorageWriter& writer)
{
    KVNStatistics::SaveMyData(writer);
    writer.SetInt(KEY_NUM_GAMES_EVER, numGamesStartedSaveData);
    writer.SetBool(KEY_HEADER_DAILY_CHALLENGE_COLLAPSED, isDailyChallengeHeaderCollapsed);
    writer.SetBool(KEY_HEADER_PROGRESSION_COLLAPSED, isProgressionHeaderCollapsed);
    writer.SetBool(KEY_HEADER_LEVELS_COLLAPSED, isLevelingHeaderCollapsed);
    writer.SetBool(KEY_HEADER_NORMAL_MODE_COLLAPSED, isNormalModeHeaderCollapsed);
    writer.SetBool(KEY_HEADER_HARD_MODE_COLLAPSED, isHardModeHeaderCollapsed);
}

// Replaces the present values instead of adding to them. A save without one of these keys gives 0
// games or an open section. A field added here needs its line in SaveMyData() too.
void NimbrelStatistics::LoadMyData(KVNIStorageReader& reader)
{
    KVNStatistics::LoadMyData(reader);
    numGamesStartedSaveData = reader.GetInt(KEY_NUM_GAMES_EVER, 0);
    isDailyChallengeHeaderCollapsed = reader.GetBool(KEY_HEADER_DAILY_CHALLENGE_COLLAPSED, false);
    isProgressionHeaderCollapsed = reader.GetBool(KEY_HEADER_PROGRESSION_COLLAPSED, false);
    isLevelingHeaderCollapsed = reader.GetBool(KEY_HEADER_LEVELS_COLLAPSED, false);
    isNormalModeHeaderCollapsed = reader.GetBool(KEY_HEADER_NORMAL_MODE_COLLAPSED, false);
    isHardModeHeaderCollapsed = reader.GetBool(KEY_HEADER_HARD_MODE_COLLAPSED, false);
}
