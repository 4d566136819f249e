#pragma once

#include "core/flow/KVNSequenceQueue.h"
#include "core/save/KVNISaveable.h"
#include "game/win/NimbrelEndGamePrompts.h"

class NimbrelBoardSeries;
class NimbrelGameLogic;
class NimbrelGameModel;
struct NimbrelGameWonResults;

/// Everything from the winning move to the next board: banner, crown and trophy, experience and level, then the results
/// or, the first time, the choice between cats and blocks.
///
/// What the player has earned is booked at once. Only the show waits until the last cat has landed.
class NimbrelEndGameFlow : public KVNISaveable, public Referable
{
public:
    NimbrelEndGameFlow(NimbrelGameLogic& logic, const NimbrelBoardSeries& series) : logic(logic), series(series) {}

    void OnGameWon(const NimbrelGameWonResults& results);
    void SkipStep() { endGameSequenceQueue.SkipSequence(); }
    /// Another board comes.
    void Cancel();

    bool IsPlaying() const { return stage == Stage::Landing || stage == Stage::Cheering; }
    /// Also the last screen has its answer.
    bool IsOver() const { return stage == Stage::Over; }

    bool IsStyleChoiceDue() const;
    void ShowFTUECatSelectionScreen();

    void DoUpdate(KVNTimeVals timeVals);
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    enum class Stage
    {
        Over,
        Landing,
        Cheering,
        Asking
    };

    static void CheckForDailyChallengeWon(const NimbrelGameModel& wonGame, KVNSequenceQueue& queue);
    void BookWin(const NimbrelGameWonResults& results);
    void ShowEndGameScreen(bool isPerfectGame);
    /// For a button of the last screen: only the first answer counts.
    std::function<void()> Answer(void (NimbrelEndGameFlow::*goOn)());
    /// The same for the results, where a prompt may come in between.
    std::function<void()> AnswerAfterPrompt(void (NimbrelEndGameFlow::*goOn)());
    void OnStyleChosen();
    void OnResultsScreenMenuButtonPressed();
    void OnResultsScreenNewDealButtonPressed();
    void OnEndGameFlowFinished(std::function<void()> onDismissed);

    NimbrelGameLogic& logic;
    const NimbrelBoardSeries& series;
    Stage stage = Stage::Over;
    KVNSequenceQueue endGameSequenceQueue;
    NimbrelEndGamePrompts prompts;
    int winsThisSession = 0;
    bool hasSelectedStyle = false, wonFirstFTUEGame = false;
};
