/*
 * Keeps one game's state and judges it: where the cats lie, which moves are legal, which cats are
 * locked, and when the board is full. A game starts with LoadNewGame, or with LoadMyData followed
 * by InitializeGameWithBoard, which replays the saved moves. `_catPositions` and `catShapes` run
 * parallel to the board's `cats`, so one index serves all three. Questions about cells go through
 * PlacedGrid, which sets a shape or the board on common coordinates. Most methods take the cat
 * index unchecked; IsMoveLegal is the check to make before HandleMove.
 */
#include "puzzle/NimbrelGameModel.h"

#include <algorithm>
#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/data/Fields.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/NimbrelMove.h"

namespace
{
// The keys must stay as they are, or LoadMyData finds nothing under them in existing saves and
// falls back to its defaults.
constexpr std::string_view BOARD_ID_KEY = "GameModel_Board_ID";
constexpr std::string_view GAME_TYPE_KEY = "GameModel_Game_Type";
constexpr std::string_view HARD_MODE_KEY = "GameModel_Hard_Mode";
constexpr std::string_view MOVES_KEY = "GameModel_Moves_Array";
constexpr std::string_view DATE_KEY = "GameModel_Date";
constexpr std::string_view CLEARS_USED_KEY = "GameModel_Clears_Used";

/// A grid whose cell (0, 0) lies on the board's cell (x, y).
struct PlacedGrid
{
    // Only borrowed, so the grid must outlive this object.
    const KVN2DBoolArray& cells;
    int x, y;

    // Checks no bounds; callers stay within the grid's rectangle. With the grid at (2, 1), board
    // cell (3, 1) is its cell (1, 0).
    bool Has(int boardX, int boardY) const { return cells.At(boardX - x, boardY - y); }
    // The first column past the grid: 4 for a grid of width 2 at x = 2.
    int right() const { return x + cells.width(); }
    int bottom() const { return y + cells.height(); }
};

// Walks only the rectangle that both grids have in common. Two grids of width 2 at x = 0 and x = 1
// are compared in column 1 alone; grids that lie apart give an empty loop and 0.
int CountSharedCells(const PlacedGrid& first, const PlacedGrid& second)
{
    int count = 0;
    for (int y = std::max(first.y, second.y); y < std::min(first.bottom(), second.bottom()); ++y)
        for (int x = std::max(first.x, second.x); x < std::min(first.right(), second.right()); ++x)
            count += first.Has(x, y) && second.Has(x, y) ? 1 : 0;
    return count;
}

bool DoOverlap(const PlacedGrid& first, const PlacedGrid& second)
{
    return CountSharedCells(first, second) > 0;
}

/// Asks for the whole rectangle of the part, since shapes have no empty border.
bool IsPartOf(const PlacedGrid& part, const PlacedGrid& whole)
{
    // Also keeps the loop below from asking `whole` for cells outside its grid.
    if (part.x < whole.x || part.y < whole.y || part.right() > whole.right() || part.bottom() > whole.bottom())
        return false;
    for (int y = part.y; y < part.bottom(); ++y)
        for (int x = part.x; x < part.right(); ++x)
            if (part.Has(x, y) && !whole.Has(x, y))
                return false;
    return true;
}
}  // namespace

void NimbrelGameModel::CatPosition::DeclareFields(FieldList& fields)
{
    fields.Add("xCoord", &CatPosition::xCoord);
    fields.Add("yCoord", &CatPosition::yCoord);
    fields.Add("zCoord", &CatPosition::zCoord);
    fields.Add("isInBar", &CatPosition::isInBar);
    fields.Add("isLockedInPlace", &CatPosition::isLockedInPlace);
}

NimbrelGameModel::NimbrelGameModel(DefinitionsPtr catDefinitions) : catDefinitions(std::move(catDefinitions)) {}

NimbrelGameModel::NimbrelGameModel(
    BoardPtr board, GameType gameType, DefinitionsPtr catDefinitions, bool isHardMode, KVNDateTime date)
    : catDefinitions(std::move(catDefinitions))
{
    // Needs `catDefinitions` already set, because BindBoard looks the shapes up there.
    LoadNewGame(std::move(board), gameType, isHardMode, date);
}

void NimbrelGameModel::LoadNewGame(BoardPtr board, GameType gameType, bool isHardMode, KVNDateTime date)
{
    // Tested before anything changes, so a null board leaves the present game as it was.
    if (!board)
        throw std::invalid_argument("Trying to load a new game with a null board");
    _moveHistory.clear();
    BindBoard(std::move(board));
    _gameType = gameType;
    _isGameHardMode = isHardMode;
    _gameDate = date;
}

// Expects the history that LoadMyData has read. Binding puts every cat into the bar first, which
// is the state from which the moves were made.
void NimbrelGameModel::InitializeGameWithBoard(BoardPtr board)
{
    BindBoard(std::move(board));
    ReplayMoves();
}

// Replaces everything that depends on the board, and leaves the history alone so that ReplayMoves
// can use it. The shape pointers lead into the collection, which `catDefinitions` keeps alive.
void NimbrelGameModel::BindBoard(BoardPtr board)
{
    _board = std::move(board);
    _boardID = _board->boardID;
    _boardShape = _board->GetBoolShape();
    _catPositions.assign(_board->cats.size(), {.isInBar = true});
    catShapes.clear();
    for (const Board::BoardSolutionCatPosition& cat : _board->cats)
        catShapes.push_back(&catDefinitions->GetDefinitionForType(cat.type).shape());
}

void NimbrelGameModel::ReplayMoves()
{
    for (const MovePtr& move : _moveHistory)
    {
        // HandleMove uses the cat index unchecked, and the board may no longer have that cat.
        if (!IsMoveLegal(*move))
        {
            KVNLogger::LogError(
                "Failure attempting to recreate board positions from movedata: either movedata was saved "
                "incorrectly or the board shape has changed. Restarting the game fresh");
            // One illegal move gives up the whole history. LoadNewGame empties the list this loop
            // walks, so the loop must be left at once.
            return LoadNewGame(_board, _gameType, _isGameHardMode, _gameDate);
        }
        // The move is already in the history; recording it would also grow the list during the
        // loop.
        HandleMove(move, /*recordMove*/ false);
    }
}

int NimbrelGameModel::GetMoveCount() const
{
    return static_cast<int>(std::count_if(
        _moveHistory.begin(), _moveHistory.end(), [](const MovePtr& move) { return move->countsAsMove; }));
}

// Other cats play no part: a cat may be dropped across another or over the edge, and GetCatStatus
// then calls it invalid.
bool NimbrelGameModel::IsMoveLegal(const NimbrelMove& move) const
{
    // Comes first because a clear concerns no single cat, so its index doesn't matter.
    if (move.isBoardClear)
        return true;
    if (!IsCat(move.catIndex))
        return false;

    const CatPosition& destination = move.destinationPosition;
    // Coordinates mean nothing in the bar and aren't looked at.
    if (destination.isInBar)
        return true;
    // Sums with what a damaged save holds must not overflow.
    constexpr int FARTHEST = 1'000'000;
    // The depth is tested too, since GetNewCatZCoordinate adds 1 to it.
    for (int coordinate : {destination.xCoord, destination.yCoord, destination.zCoord})
        if (coordinate < -FARTHEST || coordinate > FARTHEST)
            return false;
    return WouldCatTouchBoard(move.catIndex, destination.xCoord, destination.yCoord);
}

// Carries out a move without asking whether it is legal. ReplayMoves passes false for
// `recordMove`, as its moves are recorded already.
void NimbrelGameModel::HandleMove(const MovePtr& move, bool recordMove)
{
    if (move->isBoardClear)
    {
        // A saved game brings its count along.
        if (recordMove)
            ++_numClearsUsed;
        ClearCatPositions();
    }
    else
    {
        CatPosition& position = _catPositions[move->catIndex];
        position = move->destinationPosition;
        // Worked out afresh rather than taken from the move, and only after the position is set,
        // because ShouldLockCatInPlace reads it from `_catPositions`.
        position.isLockedInPlace = ShouldLockCatInPlace(move->catIndex);
        // A destination already marked as locked doesn't set the flag, since the cat was in its
        // place before.
        if (position.isLockedInPlace && !move->destinationPosition.isLockedInPlace)
            move->didMoveLockCat = true;
    }
    if (recordMove)
        _moveHistory.push_back(move);
}

// Counted moves stay for GetMoveCount. As the notes stand last, a replay ends with each cat where
// it lies now, whatever came before. With 3 cats, 10 counted moves and 3 old notes, the history
// shrinks to 10 and grows to 13 again.
void NimbrelGameModel::NoteAllCatPositions()
{
    // Of twins on the same cells another may come back as the locked one, which nobody can see.
    std::erase_if(_moveHistory, [](const MovePtr& move) { return !move->countsAsMove; });
    for (int catIndex = 0; IsCat(catIndex); ++catIndex)
        HandleMove(NimbrelMove::OfCat(catIndex, _catPositions[catIndex], /*countsAsMove*/ false), /*recordMove*/ true);
}

void NimbrelGameModel::ClearCatPositions()
{
    for (CatPosition& position : _catPositions)
    {
        position.isInBar = true;
        // ShouldLockCatInPlace doesn't ask whether a locked cat is in the bar, so a lock left here
        // would keep the place taken for its twins.
        position.isLockedInPlace = false;
    }
}

bool NimbrelGameModel::CanPerformClearAll() const
{
    return std::any_of(_catPositions.begin(), _catPositions.end(), [](const CatPosition& cat) { return !cat.isInBar; });
}

bool NimbrelGameModel::ShouldLockCatInPlace(int catIndex) const
{
    if (!IsCat(catIndex) || _catPositions[catIndex].isInBar)
        return false;

    const CatPosition& position = _catPositions[catIndex];
    const CatDefinition::CatType type = _board->cats[catIndex].type;
    // A place holds one locked cat: a twin that lies on the same cell later stays unlocked. The
    // cat itself is passed over, as it may carry a lock from before.
    for (int other = 0; other < static_cast<int>(_catPositions.size()); ++other)
        if (other != catIndex && _catPositions[other].isLockedInPlace && _board->cats[other].type == type &&
            _catPositions[other].xCoord == position.xCoord && _catPositions[other].yCoord == position.yCoord)
            return false;

    // Two cats of one type look alike, so each may settle on the other's place.
    return std::any_of(_board->cats.begin(), _board->cats.end(),
        [&](const Board::BoardSolutionCatPosition& place)
        {
            // Only the place must not be a decoy's. The cat itself may be one, if its type fits.
            return !place.isRedHerring && place.type == type && place.xCoord == position.xCoord &&
                   place.yCoord == position.yCoord;
        });
}

// Takes each cat's cells away from a copy of the board and wins when none is left. Any full
// covering wins, not just the stored solution. On a board of 4 cells, two cats of 2 cells leave 4
// - 2 - 2 = 0.
bool NimbrelGameModel::IsGameWon() const
{
    // No cats and no cells must not pass for a full board.
    if (!_board)
        return false;
    KVN2DBoolArray freeCells = _boardShape;
    for (int catIndex = 0; catIndex < static_cast<int>(_catPositions.size()); ++catIndex)
    {
        const CatPosition& position = _catPositions[catIndex];
        if (position.isInBar)
            continue;
        // Free cells are board cells, so this also finds a cat that hangs over the edge.
        const KVN2DBoolArray& shape = *catShapes[catIndex];
        // Cells taken by an earlier cat are no longer free, so two overlapping cats fail here as
        // well.
        if (!IsPartOf({shape, position.xCoord, position.yCoord}, {freeCells, 0, 0}))
            return false;
        for (int y = 0; y < shape.height(); ++y)
            for (int x = 0; x < shape.width(); ++x)
                if (shape.At(x, y))
                    freeCells.Set(position.xCoord + x, position.yCoord + y, false);
    }
    return freeCells.GetValueCount(true) == 0;
}

NimbrelGameModel::CatStatus NimbrelGameModel::GetCatStatus(int catIndex) const
{
    if (_catPositions[catIndex].isInBar)
        return CatStatus::InBar;
    if (!IsCatFullyInBoard(catIndex))
        return CatStatus::InvalidPosition;
    // Cats in the bar collide with nothing. Where two cats overlap, both are invalid, the lower as
    // well as the upper.
    for (int other = 0; other < static_cast<int>(_catPositions.size()); ++other)
        if (other != catIndex && AreCatsColliding(catIndex, other))
            return CatStatus::InvalidPosition;
    return CatStatus::ValidPosition;
}

std::vector<int> NimbrelGameModel::GetIndexesOfInvalidCats() const
{
    std::vector<int> indexes;
    for (int catIndex = 0; IsCat(catIndex); ++catIndex)
        if (GetCatStatus(catIndex) == CatStatus::InvalidPosition)
            indexes.push_back(catIndex);
    return indexes;
}

NimbrelGameModel::CatPosition NimbrelGameModel::GetCatSolutionPosition(int catIndex) const
{
    const Board::BoardSolutionCatPosition& place = _board->cats.at(catIndex);
    // The index serves as depth, so no two cats share one. The lock is left false; HandleMove
    // decides on it.
    return {.xCoord = place.xCoord, .yCoord = place.yCoord, .zCoord = catIndex, .isInBar = place.isRedHerring};
}

const KVN2DBoolArray& NimbrelGameModel::GetCatShapeForCatIndex(int catIndex) const
{
    // Throws `std::out_of_range` for a number that is no cat.
    return *catShapes.at(catIndex);
}

bool NimbrelGameModel::IsCatFullyInBoard(int catIndex) const
{
    const CatPosition& position = _catPositions[catIndex];
    return !position.isInBar && WouldCatBeFullyInBoard(catIndex, position.xCoord, position.yCoord);
}

bool NimbrelGameModel::WouldCatBeFullyInBoard(int catIndex, int x, int y) const
{
    return IsPartOf({*catShapes[catIndex], x, y}, {_boardShape, 0, 0});
}

// One shared cell is enough here, while WouldCatBeFullyInBoard wants them all.
bool NimbrelGameModel::WouldCatTouchBoard(int catIndex, int x, int y) const
{
    return DoOverlap({*catShapes[catIndex], x, y}, {_boardShape, 0, 0});
}

// The forms build on each other: this one fills in where the first cat lies, the next where the
// second lies, and each answers false for a cat in the bar. The last compares the bare places and
// asks about no bar.
bool NimbrelGameModel::AreCatsColliding(int firstCat, int secondCat) const
{
    const CatPosition& first = _catPositions[firstCat];
    return !first.isInBar && WouldCatsCollide(firstCat, first.xCoord, first.yCoord, secondCat);
}

bool NimbrelGameModel::WouldCatsCollide(int firstCat, int firstX, int firstY, int secondCat) const
{
    const CatPosition& second = _catPositions[secondCat];
    return !second.isInBar && WouldCatsCollide(firstCat, firstX, firstY, secondCat, second.xCoord, second.yCoord);
}

bool NimbrelGameModel::WouldCatsCollide(
    int firstCat, int firstX, int firstY, int secondCat, int secondX, int secondY) const
{
    return DoOverlap({*catShapes[firstCat], firstX, firstY}, {*catShapes[secondCat], secondX, secondY});
}

int NimbrelGameModel::GetOverlapCount(
    const KVN2DBoolArray& first, const KVN2DBoolArray& second, int firstX, int firstY, int secondX, int secondY)
{
    return CountSharedCells({first, firstX, firstY}, {second, secondX, secondY});
}

bool NimbrelGameModel::DoesCatFullyCoverCat(int upperCat, int lowerCat, bool returnFalseIfSameType) const
{
    const CatPosition &upper = _catPositions[upperCat], &lower = _catPositions[lowerCat];
    // Equal depths pass, so of two such cats either may count as the upper one.
    if (upper.isInBar || lower.isInBar || upper.zCoord < lower.zCoord)
        return false;
    if (returnFalseIfSameType && _board->cats[upperCat].type == _board->cats[lowerCat].type)
        return false;
    return IsPartOf(
        {*catShapes[lowerCat], lower.xCoord, lower.yCoord}, {*catShapes[upperCat], upper.xCoord, upper.yCoord});
}

// Changes no other depth and closes no gaps: depths 0 and 4 give 5, and an otherwise empty board
// gives 0.
int NimbrelGameModel::GetNewCatZCoordinate(int catIndex) const
{
    int newZ = 0;
    for (int other = 0; other < static_cast<int>(_catPositions.size()); ++other)
        if (other != catIndex && !_catPositions[other].isInBar)
            newZ = std::max(newZ, _catPositions[other].zCoord + 1);
    return newZ;
}

int NimbrelGameModel::RefreshZCoordinatesAndGetNewZ()
{
    std::vector<CatPosition*> boardCats;
    for (CatPosition& position : _catPositions)
        if (!position.isInBar)
            boardCats.push_back(&position);
    // A stable sort, so cats of equal depth keep the order of their indexes. Depths 5, 2, 2 become
    // 2, 0, 1, and the answer is 3.
    std::stable_sort(boardCats.begin(), boardCats.end(),
        [](const CatPosition* lower, const CatPosition* upper) { return lower->zCoord < upper->zCoord; });
    for (int depth = 0; depth < static_cast<int>(boardCats.size()); ++depth)
        boardCats[depth]->zCoord = depth;
    return static_cast<int>(boardCats.size());
}

void NimbrelGameModel::SortCatJustBelowCat(int catIndex, int upperCat)
{
    if (_catPositions[catIndex].isInBar || _catPositions[upperCat].isInBar)
        return;
    const int newZ = _catPositions[upperCat].zCoord;
    // Lifts the upper cat and all at or above its depth to free that depth for the cat. With A, B,
    // C at 0, 1, 2, putting C below B lifts B to 2 and C to 3; C then takes 1.
    for (CatPosition& position : _catPositions)
        if (!position.isInBar && position.zCoord >= newZ)
            ++position.zCoord;
    _catPositions[catIndex].zCoord = newZ;
    // Closes the gap that the cat leaves behind. The history learns of new depths only through
    // NoteAllCatPositions.
    RefreshZCoordinatesAndGetNewZ();
}

void NimbrelGameModel::SendCatToBack(int catIndex)
{
    if (_catPositions[catIndex].isInBar || _catPositions[catIndex].zCoord == 0)
        return;
    // Lifting all by one leaves depth 0 to this cat alone. Sending back the last of 0, 1, 2 gives
    // 2, 3, 0 at first if the cats are numbered from 1, then 1, 2, 0 after the refresh.
    for (CatPosition& position : _catPositions)
        if (!position.isInBar)
            ++position.zCoord;
    _catPositions[catIndex].zCoord = 0;
    RefreshZCoordinatesAndGetNewZ();
}

// Cat positions aren't written; they come back only by replaying the moves.
void NimbrelGameModel::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetString(BOARD_ID_KEY, _boardID);
    writer.SetInt(GAME_TYPE_KEY, static_cast<int>(_gameType));
    writer.SetBool(HARD_MODE_KEY, _isGameHardMode);
    writer.SetString(MOVES_KEY, MovesList::Serialize(_moveHistory));
    writer.SetLong(DATE_KEY, _gameDate.ticks().count());
    writer.SetInt(CLEARS_USED_KEY, _numClearsUsed);
}

// Restores no board and no positions. The caller finds the board by `boardID` and hands it to
// InitializeGameWithBoard.
void NimbrelGameModel::LoadMyData(KVNIStorageReader& reader)
{
    _boardID = reader.GetString(BOARD_ID_KEY, "");
    const int gameType = reader.GetInt(GAME_TYPE_KEY, 0);
    // FTUE must stay the last value for this range to hold: 3 is accepted, 4 becomes Invalid.
    _gameType = gameType > 0 && gameType <= static_cast<int>(GameType::FTUE) ? GameType(gameType) : GameType::Invalid;
    _isGameHardMode = reader.GetBool(HARD_MODE_KEY, false);
    _moveHistory = MovesList::Deserialize(reader.GetString(MOVES_KEY, ""));
    // A number that is no date gives the empty date, with which IsGameDailyChallengeGame answers
    // false.
    _gameDate = KVNDateTime::FromBinary(reader.GetLong(DATE_KEY, 0)).value_or(KVNDateTime());
    _numClearsUsed = reader.GetInt(CLEARS_USED_KEY, 0);
}
