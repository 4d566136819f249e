#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/flow/KVNSequenceQueue.h"

class Button;
class Label;

/// Stands in for a game: buttons say what a player would have done in one.
///
/// It knows nothing of goals, events and leagues. Their managers ask it to deal, listen to what happens, and add what
/// they have to show to the queue that plays after each deal.
class SeasonsGame : public KVNSingletonManagerBehaviour<SeasonsGame>
{
public:
    /// On whose behalf a game was dealt.
    enum class Deal
    {
        None,
        Plain,
        Goal,
        WeeklyEvent,
        League
    };

    static void DeclareFields(FieldList& fields);

    /// What was being played is given up, without a result. What a finished game has still to show is left out.
    void DealGame(Deal deal);
    Deal currentDeal() const { return _currentDeal; }
    bool isGameInProgress() const { return _currentDeal != Deal::None; }
    int numGamesWon() const { return _numGamesWon; }
    int numMoves() const { return _numMoves; }
    int numUndos() const { return _numUndos; }
    /// Without the time in which something lay over the panel.
    float secondsPlayed() const { return _secondsPlayed; }
    /// By which the game's calendar is ahead of the machine's, also after a restart.
    int numDaysSkipped() const { return _numDaysSkipped; }

    // The buttons of the panel
    void Move();
    void Undo();
    void Win() { EndGame(/*isWon*/ true); }
    void Lose() { EndGame(/*isWon*/ false); }
    void NextDay() { SkipDays(1); }
    void NextWeek() { SkipDays(7); }

    KVNEvent<> onGameDealt, onMovesChanged;
    /// While the deal is still the current one. Whoever has something to show adds steps to the queue.
    KVNEvent<bool, KVNSequenceQueue&> onGameEnded;
    /// Nothing more is shown, and no other game has been dealt meanwhile.
    KVNEvent<> onEndGameFlowFinished;
    bool isEndGameFlowPlaying() const { return endGameFlow.IsSequencePlaying(); }

    void DoFirstUpdate() override { ShowState(); }
    void DoUpdate(KVNTimeVals timeVals) override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void OnMovesChanged();
    void EndGame(bool isWon);
    void SkipDays(int count);
    void ShowState();

    Deal _currentDeal = Deal::None;
    int _numGamesWon = 0;
    int _numMoves = 0, _numUndos = 0;
    float _secondsPlayed = 0;
    int _numDaysSkipped = 0;
    KVNSequenceQueue endGameFlow;

    // Set by the scene
    Ref<Label> state;
    std::vector<Ref<Button>> buttonsOfAGame;
};
