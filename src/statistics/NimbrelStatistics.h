#pragma once

#include "statistics/KVNStatistics.h"

class NimbrelGameModel;
struct NimbrelGameWonResults;

/// The game's figures. Each is kept three times: for all games, for the normal mode and for the hard mode.
class NimbrelStatistics : public KVNStatistics
{
public:
    /// Which games a figure is about.
    enum class Games
    {
        All,
        NormalMode,
        HardMode
    };

    // Keys of the times that players see
    static constexpr const char* STAT_SHORTEST_WIN_TIME = "bestTime";
    static constexpr const char* STAT_LONGEST_WIN_TIME = "worstTime";
    static constexpr const char* STAT_AVG_WIN_TIME = "avgTime";

    static NimbrelStatistics& instance();
    NimbrelStatistics();

    void UpdateGameStartStatistics(const NimbrelGameModel& dealtGame, bool isReplay);
    void UpdateGameWonStatistics(const NimbrelGameWonResults& results);
    /// The game was given up for another.
    void UpdateGameLostStatistics(const NimbrelGameModel& game, int playTimeSeconds);

    // 0 where nothing has been recorded yet. Times are seconds.
    int numberOfGamesDealt(Games games = Games::All) const;
    int totalTimePlayed(Games games = Games::All) const;
    int totalWins(Games games = Games::All) const;
    int totalWinsAndLosses(Games games = Games::All) const;
    int totalWinTime(Games games = Games::All) const;
    int winsWithoutHints(Games games = Games::All) const;
    int winsWithoutClearAll(Games games = Games::All) const;
    int shortestWinTime(Games games = Games::All) const;
    int longestWinTime(Games games = Games::All) const;
    float avgWinTime(Games games = Games::All) const;
    float avgMovesForWins(Games games = Games::All) const;
    int currWinStreak(Games games = Games::All) const;
    int longestWinStreak(Games games = Games::All) const;
    int fewestMovesForWins(Games games = Games::All) const;
    const KVNRecord& RecordOf(const char* stat, Games games) const;
    /// No record: it outlasts a reset.
    int numGamesPlayedEver() const { return numGamesStartedSaveData; }

    // The sections of the statistics screen
    bool isNormalModeHeaderCollapsed = false;
    bool isHardModeHeaderCollapsed = false;
    bool isDailyChallengeHeaderCollapsed = false;
    bool isProgressionHeaderCollapsed = false;
    bool isLevelingHeaderCollapsed = false;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void AddRecords(Games games);
    void LengthenWinStreak(Games games);
    int ValueOf(const char* stat, Games games) const;

    int numGamesStartedSaveData = 0;
};
