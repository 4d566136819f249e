/*
 * Keeps one deal at a time, with its kind, moves, undos and seconds, and tells listeners when it
 * changes. DealGame begins a deal, Move and Undo change it, and EndGame lets listeners judge the
 * result and queue what they have to show. When that queue has played, onEndGameFlowFinished
 * follows. ShowState brings the label and the buttons in line with the fields, and the app's state
 * is saved after each deal, move, undo and end.
 */
#include "seasons/SeasonsGame.h"

#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNDateTime.h"
#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "engine/data/Fields.h"
#include "engine/text/Label.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(SeasonsGame);

namespace
{
constexpr const char* DAYS_SKIPPED_KEY = "SeasonsDaysSkipped";
constexpr const char* DEAL_KEY = "SeasonsDeal";
constexpr const char* GAMES_WON_KEY = "SeasonsGamesWon";
constexpr const char* MOVES_KEY = "SeasonsMoves";
constexpr const char* UNDOS_KEY = "SeasonsUndos";
constexpr const char* SECONDS_KEY = "SeasonsSeconds";

// Indexed by the number of a Deal, so the order must match the enum: Deal::Goal is 2 and gives "A
// game for a goal".
constexpr const char* DEAL_NAMES[] = {
    "Nothing is being played", "A game", "A game for a goal", "An event's game", "A league's game"};
}  // namespace

void SeasonsGame::DeclareFields(FieldList& fields)
{
    fields.Need("state", &SeasonsGame::state);
    fields.Add("buttonsOfAGame", &SeasonsGame::buttonsOfAGame);
    fields.AddOperation("Move", &SeasonsGame::Move);
    fields.AddOperation("Undo", &SeasonsGame::Undo);
    fields.AddOperation("Win", &SeasonsGame::Win);
    fields.AddOperation("Lose", &SeasonsGame::Lose);
    fields.AddOperation("NextDay", &SeasonsGame::NextDay);
    fields.AddOperation("NextWeek", &SeasonsGame::NextWeek);
}

void SeasonsGame::DealGame(Deal deal)
{
    // One may play for the next goal from the screen that shows the last one reached.
    endGameFlow.CancelAllSequences(/*performComplete*/ false);
    // EndGame switches these buttons off and leaves it to the end of the flow to switch them on. A
    // flow cancelled without completion never gets there, so it is done here.
    VYKStandardUIManager::vykInstance()->SetHUDButtonsInteractable(true);

    _currentDeal = deal;
    _numMoves = _numUndos = 0;
    _secondsPlayed = 0;
    ShowState();
    // With Deal::None the counters are cleared and saved, but no listener hears of a deal.
    if (isGameInProgress())
        onGameDealt.Trigger();
    KVNAppManager::instance()->SaveApplicationState();
}

void SeasonsGame::Move()
{
    ++_numMoves;
    OnMovesChanged();
}

void SeasonsGame::Undo()
{
    // Without a move there is nothing to take back, and neither count changes. Otherwise 3 moves
    // and 0 undos become 2 and 1.
    if (_numMoves == 0)
        return;
    --_numMoves;
    ++_numUndos;
    OnMovesChanged();
}

void SeasonsGame::OnMovesChanged()
{
    ShowState();
    onMovesChanged.Trigger();
    KVNAppManager::instance()->SaveApplicationState();
}

void SeasonsGame::EndGame(bool isWon)
{
    // A second press of Win or Lose ends here, so a deal is counted at most once.
    if (!isGameInProgress() || isEndGameFlowPlaying())
        return;
    // Adds 1 for a win and 0 for a loss, before the event, so that listeners who ask for the
    // number of wins find this one included.
    _numGamesWon += isWon;
    // Listeners still read the kind of deal and its counters from here, so the resets must stay
    // below this call.
    onGameEnded.Trigger(isWon, endGameFlow);
    _currentDeal = Deal::None;
    _numMoves = _numUndos = 0;  // goals are also looked at between two games
    ShowState();
    // The end is booked; what follows only shows it.
    KVNAppManager::instance()->SaveApplicationState();
    // Nobody deals again before all is shown.
    const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance();
    ui->SetHUDButtonsInteractable(false);
    // Runs when the queued steps are over. The buttons come back before the listeners are told,
    // since one of them may open a screen.
    endGameFlow.BeginSequences(WhileAlive(this,
        [this, ui]
        {
            ui->SetHUDButtonsInteractable(true);
            onEndGameFlowFinished.Trigger();
        }));
}

void SeasonsGame::SkipDays(int count)
{
    // The clock and the count move by the same number, so the saved count can restore the shift.
    // LoadMyData comes through here too and relies on the count still being 0: a saved 7 then
    // gives 7.
    Engine::instance().clock().ShiftCalendar(std::chrono::days(count));
    _numDaysSkipped += count;
    ShowState();
}

void SeasonsGame::DoUpdate(KVNTimeVals timeVals)
{
    // The queue is a plain member, so it gets its frame time from here.
    endGameFlow.DoUpdate(timeVals);
    if (isGameInProgress() && !KVNUIManager::instance()->IsViewDisplayed())
        _secondsPlayed += timeVals.deltaGameTime;
}

void SeasonsGame::ShowState()
{
    const KVNDateTime now = KVNDateTime::Now();
    std::string text = DEAL_NAMES[static_cast<int>(_currentDeal)];
    if (isGameInProgress())
        text += ": " + std::to_string(_numMoves) + " moves, " + std::to_string(_numUndos) + " undone";
    state->SetText(
        text + "\n" + std::to_string(now.year()) + "-" + std::to_string(now.month()) + "-" + std::to_string(now.day()));
    for (const Ref<Button>& button : buttonsOfAGame)
        button->SetInteractable(isGameInProgress());
}

void SeasonsGame::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(DAYS_SKIPPED_KEY, _numDaysSkipped);
    // Stored by number: a new value in the middle of Deal would change the meaning of saves
    // already written.
    writer.SetInt(DEAL_KEY, static_cast<int>(_currentDeal));
    writer.SetInt(GAMES_WON_KEY, _numGamesWon);
    writer.SetInt(MOVES_KEY, _numMoves);
    writer.SetInt(UNDOS_KEY, _numUndos);
    writer.SetFloat(SECONDS_KEY, _secondsPlayed);
}

void SeasonsGame::LoadMyData(KVNIStorageReader& reader)
{
    // Events never go back: without these days they would stand still until the machine's clock has caught up.
    SkipDays(reader.GetInt(DAYS_SKIPPED_KEY, 0));
    const int deal = reader.GetInt(DEAL_KEY, 0);
    // ShowState uses the deal as an index into DEAL_NAMES, so only 1 to 4 are taken over; 5 or -1
    // becomes Deal::None.
    _currentDeal = deal > 0 && deal < static_cast<int>(std::size(DEAL_NAMES)) ? static_cast<Deal>(deal) : Deal::None;
    _numGamesWon = reader.GetInt(GAMES_WON_KEY, 0);
    _numMoves = reader.GetInt(MOVES_KEY, 0);
    _numUndos = reader.GetInt(UNDOS_KEY, 0);
    _secondsPlayed = reader.GetFloat(SECONDS_KEY, 0);
}
