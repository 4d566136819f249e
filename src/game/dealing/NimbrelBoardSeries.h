#pragma once

#include <array>
#include <optional>

#include "core/save/KVNISaveable.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/GameType.h"

class FieldList;

/// Knows which board comes next: the easy starter boards in their order, the hard ones when hard mode is first played,
/// and after that random boards, which get harder in the course of the first twenty.
class NimbrelBoardSeries : public KVNISaveable
{
public:
    using BoardPtr = BoardCollection::BoardPtr;
    using CollectionPtr = std::shared_ptr<BoardCollection>;

    static void DeclareFields(FieldList& fields);

    CollectionPtr FTUEBoards, hardFTUEBoards, easyBoards, mediumEasyBoards, mediumHardBoards, hardBoards;
    /// The next random board should have a cat of this type.
    std::optional<CatDefinition::CatType> justUnlockedSkin;

    /// A series is over when its boards are used up, or when the player has changed the mode in the middle of it.
    void EndEasySeriesIfOver(bool isHardMode);
    /// Also a daily challenge ends it.
    void EndEasySeries();
    void EndBothSeries();
    /// True when it ends just now.
    bool EndHardSeriesIfOver(bool isHardMode);
    /// `FTUE` for as long as a series has boards, else `Random`.
    GameType NextGameType(bool isHardMode) const;
    /// Null when no series is running.
    BoardPtr TakeStarterBoard(bool isHardMode);
    /// Null, and logged, when the collection is empty.
    BoardPtr TakeRandomBoard(bool isHardMode);
    /// Whatever its kind, its figure shall not come again soon.
    void OnBoardDealt(const Board& board);
    const CollectionPtr& GetBoardCollectionForDifficulty(Board::Difficulty difficulty) const;
    /// Null, and logged, when no collection has it.
    BoardPtr FindBoardWithID(const std::string& id);

    bool hasCompletedEasyFTUE() const { return _hasCompletedEasyFTUE; }
    bool hasCompletedHardFTUE() const { return _hasCompletedHardFTUE; }
    bool IsBeforeFirstBoard() const { return !_hasCompletedEasyFTUE && currentFTUEIndex == 0; }
    bool IsPastFirstBoard() const { return _hasCompletedEasyFTUE || currentFTUEIndex >= 2; }
    bool IsOnFirstHardStarter() const
    {
        return _hasCompletedEasyFTUE && !_hasCompletedHardFTUE && currentFTUEIndex == 1;
    }
    /// The very first board of a new player is for learning: it counts for nothing.
    bool IsPracticeBoard(const Board& board) const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    bool HasBoardsLeft(const BoardCollection& starters) const { return currentFTUEIndex < std::ssize(starters.boards); }
    const BoardCollection* RunningSeries(bool isHardMode) const;
    BoardCollection& GetBoardCollectionForCurrentDifficulty(bool isHardMode);

    /// The next board of the starter series that is running.
    int currentFTUEIndex = 0;
    /// How many random boards were dealt in normal mode.
    int difficultyCurveIndex = 0;
    bool _hasCompletedEasyFTUE = false, _hasCompletedHardFTUE = false;
    /// A number for the outline of each of the last boards, the latest first.
    std::array<std::uint32_t, 10> lastOutlines{};
};
