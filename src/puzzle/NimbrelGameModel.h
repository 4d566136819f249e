#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"
#include "puzzle/Board.h"
#include "puzzle/GameType.h"

class CatDefinitionCollection;
class FieldList;
struct NimbrelMove;

/// One game: its board, where every cat is, the moves that brought it there, and the rules.
///
/// It knows neither pictures nor time. A cat is named by its index in the board's `cats`; a saved game is the board's
/// id and the moves, which are made again when the game goes on.
class NimbrelGameModel : public KVNISaveable
{
public:
    struct CatPosition
    {
        static void DeclareFields(FieldList& fields);
        bool operator==(const CatPosition&) const = default;

        /// The board cell under the top-left cell of the cat's shape. It means nothing in the bar.
        int xCoord = 0, yCoord = 0;
        /// Cats may lie across each other; the larger number lies on top.
        int zCoord = 0;
        bool isInBar = false;
        /// The cat lies where the solution wants one of its type.
        bool isLockedInPlace = false;
    };

    enum class CatStatus
    {
        InBar = 0,
        /// Hanging over the board's edge, or sharing a cell with another cat.
        InvalidPosition = 1,
        ValidPosition = 2
    };

    using BoardPtr = std::shared_ptr<const Board>;
    using DefinitionsPtr = std::shared_ptr<const CatDefinitionCollection>;
    using MovePtr = std::shared_ptr<NimbrelMove>;

    /// Without a board, until a saved game is loaded.
    explicit NimbrelGameModel(DefinitionsPtr catDefinitions);
    /// Throws `std::invalid_argument` without a board, as `LoadNewGame` does.
    NimbrelGameModel(
        BoardPtr board, GameType gameType, DefinitionsPtr catDefinitions, bool isHardMode, KVNDateTime date = {});

    void LoadNewGame(BoardPtr board, GameType gameType, bool isHardMode, KVNDateTime date = {});
    /// Makes the moves of the history again on this board.
    void InitializeGameWithBoard(BoardPtr board);

    const std::string& boardID() const { return _boardID; }
    GameType gameType() const { return _gameType; }
    bool isGameHardMode() const { return _isGameHardMode; }
    /// The day of a daily challenge, otherwise the empty date.
    KVNDateTime gameDate() const { return _gameDate; }
    bool IsGameDailyChallengeGame() const { return _gameType == GameType::Daily && _gameDate != KVNDateTime(); }
    const BoardPtr& board() const { return _board; }
    const KVN2DBoolArray& boardShape() const { return _boardShape; }
    const std::vector<CatPosition>& catPositions() const { return _catPositions; }
    const std::vector<MovePtr>& moveHistory() const { return _moveHistory; }
    int numClearsUsed() const { return _numClearsUsed; }
    /// The moves that count for the player.
    int GetMoveCount() const;

    /// A drop needs at least one cell of the board under the cat.
    bool IsMoveLegal(const NimbrelMove& move) const;
    void HandleMove(const MovePtr& move, bool recordMove);
    /// After depths have changed: writes where every cat lies into the history, as moves that don't count. They replace
    /// the former ones, with which a long game would outgrow its save.
    void NoteAllCatPositions();
    bool CanPerformClearAll() const;
    /// All into the bar, without a move.
    void ClearCatPositions();

    /// Every cell is covered by exactly one cat, and no cat on the board hangs over its edge. Others may stay in the
    /// bar.
    bool IsGameWon() const;
    CatStatus GetCatStatus(int catIndex) const;
    std::vector<int> GetIndexesOfInvalidCats() const;
    /// Where the solution wants it; decoys wait in the bar.
    CatPosition GetCatSolutionPosition(int catIndex) const;
    /// Whether it lies where the solution wants one of its type, and no other holds the place. False for a number that
    /// is no cat.
    bool ShouldLockCatInPlace(int catIndex) const;
    const KVN2DBoolArray& GetCatShapeForCatIndex(int catIndex) const;
    bool IsCatFullyInBoard(int catIndex) const;
    bool WouldCatBeFullyInBoard(int catIndex, int x, int y) const;
    bool WouldCatTouchBoard(int catIndex, int x, int y) const;
    bool AreCatsColliding(int firstCat, int secondCat) const;
    /// Whether the first cat, held at the given cell, would share a cell with the second where that lies now.
    bool WouldCatsCollide(int firstCat, int firstX, int firstY, int secondCat) const;
    bool WouldCatsCollide(int firstCat, int firstX, int firstY, int secondCat, int secondX, int secondY) const;
    /// How many cells two grids share that lie at these places of the board.
    static int GetOverlapCount(
        const KVN2DBoolArray& first, const KVN2DBoolArray& second, int firstX, int firstY, int secondX, int secondY);
    /// Whether the upper cat hides all of the lower one.
    bool DoesCatFullyCoverCat(int upperCat, int lowerCat, bool returnFalseIfSameType) const;

    /// The depth of a cat that is put on top of all others.
    int GetNewCatZCoordinate(int catIndex) const;
    /// Numbers the depths of the cats on the board from 0 on, in their present order. The answer is the next free
    /// depth.
    int RefreshZCoordinatesAndGetNewZ();
    void SortCatJustBelowCat(int catIndex, int upperCat);
    void SendCatToBack(int catIndex);

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void BindBoard(BoardPtr board);
    void ReplayMoves();
    bool IsCat(int catIndex) const { return catIndex >= 0 && catIndex < static_cast<int>(_catPositions.size()); }

    DefinitionsPtr catDefinitions;
    std::string _boardID;
    GameType _gameType = GameType::Invalid;
    std::vector<MovePtr> _moveHistory;
    bool _isGameHardMode = false;
    KVNDateTime _gameDate;
    BoardPtr _board;
    KVN2DBoolArray _boardShape;
    std::vector<CatPosition> _catPositions;
    /// The definitions' shapes by cat, so that a drag needn't look them up again and again.
    std::vector<const KVN2DBoolArray*> catShapes;
    int _numClearsUsed = 0;
};
