/*
 * Picks the board for the next game and remembers how far the player has come. Two starter series
 * run one after the other and share `currentFTUEIndex`, which goes back to 0 when either ends;
 * outside them boards come at random from a collection chosen by mode and progress. The methods
 * that end a series close a finished one, the two `Take` methods hand out a board, and
 * `OnBoardDealt` has to be told of it, or its outline may come straight back.
 */
#include "game/dealing/NimbrelBoardSeries.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/basics/Random.h"
#include "engine/data/Fields.h"

namespace
{
constexpr std::string_view FTUE_INDEX_KEY = "GameLogic_FTUE_Index";
constexpr std::string_view CURVE_INDEX_KEY = "GameLogic_Difficulty_Curve_Index";
constexpr std::string_view COMPLETED_EASY_KEY = "GameLogic_Has_Completed_Easy_FTUE";
constexpr std::string_view COMPLETED_HARD_KEY = "GameLogic_Has_Completed_Hard_FTUE";
/// Then its place.
constexpr const char* LAST_OUTLINE_KEY = "GameLogic_Last_Outline_";

constexpr int FIRST_DIFFICULTY_CURVE_GAMES = 10, SECOND_DIFFICULTY_CURVE_GAMES = 10;
constexpr float MEDIUM_TO_EASY_FIRST_CURVE_RATIO = 0.2f, MEDIUM_TO_EASY_SECOND_CURVE_RATIO = 0.4f;
constexpr float MEDIUM_TO_EASY_GAMES_RATIO = 0.5f, MEDIUM_TO_HARD_GAMES_RATIO = 0.5f;

// The share of medium easy boards in normal mode: 0.2 for indexes 0 to 9, 0.4 for 10 to 19, and
// 0.5 from 20 on.
float ShareOfMediumBoards(int curveIndex)
{
    if (curveIndex < FIRST_DIFFICULTY_CURVE_GAMES)
        return MEDIUM_TO_EASY_FIRST_CURVE_RATIO;
    if (curveIndex < FIRST_DIFFICULTY_CURVE_GAMES + SECOND_DIFFICULTY_CURVE_GAMES)
        return MEDIUM_TO_EASY_SECOND_CURVE_RATIO;
    return MEDIUM_TO_EASY_GAMES_RATIO;
}

/// The same in the next run.
std::uint32_t HashOutline(const Board& board)
{
    // The width is mixed in because the cells alone don't tell a full 2 by 6 board from a full 6
    // by 2 one.
    std::uint32_t hash = 2166136261u ^ static_cast<std::uint32_t>(board.shape.width());
    for (const int cell : board.shape.GetData())
        hash = hash * 16777619u ^ static_cast<std::uint32_t>(cell != Board::EMPTY_CELL_SENTINEL);
    return hash;
}
}  // namespace

void NimbrelBoardSeries::DeclareFields(FieldList& fields)
{
    fields.Need("FTUEBoards", &NimbrelBoardSeries::FTUEBoards);
    fields.Need("hardFTUEBoards", &NimbrelBoardSeries::hardFTUEBoards);
    fields.Need("easyBoards", &NimbrelBoardSeries::easyBoards);
    fields.Need("mediumEasyBoards", &NimbrelBoardSeries::mediumEasyBoards);
    fields.Need("mediumHardBoards", &NimbrelBoardSeries::mediumHardBoards);
    fields.Need("hardBoards", &NimbrelBoardSeries::hardBoards);
}

void NimbrelBoardSeries::EndEasySeriesIfOver(bool isHardMode)
{
    if (isHardMode || !HasBoardsLeft(*FTUEBoards))
        EndEasySeries();
}

void NimbrelBoardSeries::EndEasySeries()
{
    // Daily deals call this again and again. Without the guard each would put the shared index
    // back to 0 and restart a hard series that is under way.
    if (_hasCompletedEasyFTUE)
        return;
    _hasCompletedEasyFTUE = true;
    currentFTUEIndex = 0;
}

bool NimbrelBoardSeries::EndHardSeriesIfOver(bool isHardMode)
{
    // In normal mode an index above 0 means that a hard starter was taken before the player
    // changed back. One who has not begun the series keeps it for later. During the easy series
    // the index counts other boards, which is why the next line asks for that flag as well.
    const bool isOver = isHardMode ? !HasBoardsLeft(*hardFTUEBoards) : currentFTUEIndex > 0;
    if (!_hasCompletedEasyFTUE || _hasCompletedHardFTUE || !isOver)
        return false;
    _hasCompletedHardFTUE = true;
    currentFTUEIndex = 0;
    return true;
}

void NimbrelBoardSeries::EndBothSeries()
{
    _hasCompletedEasyFTUE = _hasCompletedHardFTUE = true;
    currentFTUEIndex = 0;
}

/// Null when there is none, or when its boards are used up.
const BoardCollection* NimbrelBoardSeries::RunningSeries(bool isHardMode) const
{
    const BoardCollection& starters = _hasCompletedEasyFTUE ? *hardFTUEBoards : *FTUEBoards;
    const bool isInSeries = !_hasCompletedEasyFTUE || (isHardMode && !_hasCompletedHardFTUE);
    return isInSeries && HasBoardsLeft(starters) ? &starters : nullptr;
}

// Looks without taking, so ask before `TakeStarterBoard`: with one board left the answer is `FTUE`
// before the take and `Random` after it.
GameType NimbrelBoardSeries::NextGameType(bool isHardMode) const
{
    return RunningSeries(isHardMode) ? GameType::FTUE : GameType::Random;
}

NimbrelBoardSeries::BoardPtr NimbrelBoardSeries::TakeStarterBoard(bool isHardMode)
{
    const BoardCollection* starters = RunningSeries(isHardMode);
    return starters ? starters->boards[currentFTUEIndex++] : nullptr;
}

const NimbrelBoardSeries::CollectionPtr& NimbrelBoardSeries::GetBoardCollectionForDifficulty(
    Board::Difficulty difficulty) const
{
    switch (difficulty)
    {
    case Board::Difficulty::MediumEasy:
        return mediumEasyBoards;
    case Board::Difficulty::MediumHard:
        return mediumHardBoards;
    case Board::Difficulty::Hard:
        return hardBoards;
    default:
        return easyBoards;
    }
}

BoardCollection& NimbrelBoardSeries::GetBoardCollectionForCurrentDifficulty(bool isHardMode)
{
    const float luck = Random::Float(0, 1);
    if (isHardMode)
        return luck < MEDIUM_TO_HARD_GAMES_RATIO ? *mediumHardBoards : *hardBoards;
    // The index grows only in normal mode, one step per draw. A draw of 0.3 gives an easy board at
    // index 9 and a medium easy one at index 10.
    return luck < ShareOfMediumBoards(difficultyCurveIndex++) ? *mediumEasyBoards : *easyBoards;
}

NimbrelBoardSeries::BoardPtr NimbrelBoardSeries::TakeRandomBoard(bool isHardMode)
{
    BoardCollection& collection = GetBoardCollectionForCurrentDifficulty(isHardMode);
    if (collection.boards.empty())
    {
        KVNLogger::LogError("Board collection for current difficulty is empty!");
        return nullptr;
    }
    // The only board is dealt without looking at its outline, and the wish for a new cat stays for
    // another time.
    if (collection.boards.size() == 1)
    {
        KVNLogger::LogError(
            "Board collection for current difficulty has only one board! Same game will be dealt over and over again.");
        return collection.boards.front();
    }
    const auto hasNewOutline = [this](const Board& board)
    { return std::ranges::count(lastOutlines, HashOutline(board)) == 0; };
    // The wish is used up here, whether or not a board with that cat turns up.
    const auto wantedCat = std::exchange(justUnlockedSkin, std::nullopt);
    return wantedCat ? collection.GetRandomBoardWithCat(*wantedCat, hasNewOutline)
                     : collection.GetRandomBoard(hasNewOutline);
}

void NimbrelBoardSeries::OnBoardDealt(const Board& board)
{
    // One that is played again only comes forward, and pushes no other out.
    const std::uint32_t outline = HashOutline(board);
    // The search leaves out the last place, so an unknown outline ends up there and overwrites the
    // oldest. Shortened to four: from A B C D, dealing C gives C A B D, and dealing E gives E A B
    // C.
    const auto former = std::find(lastOutlines.begin(), lastOutlines.end() - 1, outline);
    std::copy_backward(lastOutlines.begin(), former, former + 1);
    lastOutlines.front() = outline;
}

NimbrelBoardSeries::BoardPtr NimbrelBoardSeries::FindBoardWithID(const std::string& id)
{
    // A miss in one collection is normal and stays quiet; only a miss in all six is logged.
    for (const CollectionPtr& collection :
        {FTUEBoards, hardFTUEBoards, easyBoards, mediumEasyBoards, mediumHardBoards, hardBoards})
        if (BoardPtr board = collection->GetBoardFromID(id, /*logFailure*/ false))
            return board;
    KVNLogger::LogError(FormatText("Could not find board with ID: {0}!", id));
    return nullptr;
}

bool NimbrelBoardSeries::IsPracticeBoard(const Board& board) const
{
    return !_hasCompletedEasyFTUE && !FTUEBoards->boards.empty() &&
           FTUEBoards->boards.front()->boardID == board.boardID;
}

void NimbrelBoardSeries::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(FTUE_INDEX_KEY, currentFTUEIndex);
    writer.SetInt(CURVE_INDEX_KEY, difficultyCurveIndex);
    writer.SetBool(COMPLETED_EASY_KEY, _hasCompletedEasyFTUE);
    writer.SetBool(COMPLETED_HARD_KEY, _hasCompletedHardFTUE);
    for (std::size_t index = 0; index < lastOutlines.size(); ++index)
        writer.SetUInt(LAST_OUTLINE_KEY + std::to_string(index), lastOutlines[index]);
    for (const CollectionPtr& collection : {easyBoards, mediumEasyBoards, mediumHardBoards, hardBoards})
        collection->SaveMyData(writer);
}

void NimbrelBoardSeries::LoadMyData(KVNIStorageReader& reader)
{
    constexpr int MOST_GAMES = 1'000'000'000;
    // A negative index would pass `HasBoardsLeft` and reach in front of the list. One that is too
    // large just means that no boards are left.
    currentFTUEIndex = std::max(reader.GetInt(FTUE_INDEX_KEY, 0), 0);
    // Capped so that later increments can't overflow the int; a negative value merely counts as
    // the start of the curve.
    difficultyCurveIndex = std::min(reader.GetInt(CURVE_INDEX_KEY, 0), MOST_GAMES);
    _hasCompletedEasyFTUE = reader.GetBool(COMPLETED_EASY_KEY, false);
    _hasCompletedHardFTUE = reader.GetBool(COMPLETED_HARD_KEY, false);
    for (std::size_t index = 0; index < lastOutlines.size(); ++index)
        lastOutlines[index] = reader.GetUInt(LAST_OUTLINE_KEY + std::to_string(index), 0);
    for (const CollectionPtr& collection : {easyBoards, mediumEasyBoards, mediumHardBoards, hardBoards})
        collection->LoadMyData(reader);
}
