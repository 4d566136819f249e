/*
 * Loads boards from a drawn text file and deals them in random order. The state of the deal is
 * availableBoards, a shuffled list of positions in `boards`: GetRandomBoard takes from it and
 * refills it when it is empty, and saving and loading turn it into bits and back. Since the bits
 * go by position, `boards` has to be filled, in the same order, before LoadMyData is called.
 * Lookup by id uses a separate map and doesn't affect the deal.
 */
#include "puzzle/BoardCollection.h"

#include <algorithm>

#include "core/collections/KVNShuffle.h"
#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/basics/Base64.h"
#include "engine/basics/Random.h"
#include "engine/files/Assets.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

namespace
{
constexpr const char* DEALT_BOARDS_KEY = "BoardCollection_Dealt_";
/// By which older versions saved the others.
constexpr const char* AVAILABLE_BOARDS_KEY = "BoardCollection_Available_";
}  // namespace

BoardCollection BoardCollection::Load(const std::filesystem::path& file, const CatDefinitionCollection& definitions)
{
    BoardCollection collection;
    // The name is part of the save key too: easy.txt becomes "easy", and renaming the file would
    // lose track of which boards were dealt.
    collection.name = file.stem().string();
    try
    {
        for (const Drawing& drawing : Drawing::ReadFile(file))
        {
            // Caught for each drawing, so that the loop goes on with the next one; an error while
            // reading the file itself ends in the outer catch.
            try
            {
                collection.boards.push_back(std::make_shared<Board>(BoardFromDrawing(drawing, definitions)));
            }
            catch (const std::exception& problem)
            {
                KVNLogger::LogErrorFormat("{0}, line {1}: {2}", file.string(), drawing.line, problem.what());
            }
        }
        if (collection.boards.empty())
            KVNLogger::LogErrorFormat("{0} holds no board", file.string());
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogError(problem.what());
    }
    return collection;
}

BoardCollection::BoardPtr BoardCollection::GetBoardFromID(const std::string& id, bool logFailure)
{
    const auto found = boardMap().find(id);
    if (found != boardMap().end())
        return found->second;
    if (logFailure)
        KVNLogger::LogErrorFormat("Failed to get board with id {0} from collection {1}", id, name);
    return nullptr;
}

BoardCollection::BoardPtr BoardCollection::GetRandomBoard(const Wish& wish)
{
    if (boards.empty())
        return nullptr;
    if (availableBoards.empty())
    {
        availableBoards.resize(boards.size());
        std::iota(availableBoards.begin(), availableBoards.end(), std::size_t(0));
        Shuffle(availableBoards);
    }
    // The wish is tried only on boards still to come, in their shuffled order. If none fits, the
    // first in line is dealt, so a wish never brings on an early shuffle.
    auto next = std::ranges::find_if(availableBoards, [&](std::size_t index) { return wish(*boards[index]); });
    if (next == availableBoards.end())
        next = availableBoards.begin();
    BoardPtr board = boards[*next];
    availableBoards.erase(next);
    return board;
}

BoardCollection::BoardPtr BoardCollection::GetRandomBoardWithCat(CatDefinition::CatType type, const Wish& wish)
{
    const auto hasCat = [type](const Board& board)
    { return std::ranges::count(board.cats, type, &Board::BoardSolutionCatPosition::type) > 0; };
    const auto wishWithCat = [&](const Board& board) { return hasCat(board) && wish(board); };
    BoardPtr board = GetRandomBoard(wishWithCat);
    // Each miss uses up a board, until the list runs out and a new shuffle offers all of them
    // again. With 3 boards left and none with the cat, the fourth draw chooses from the whole
    // collection. The cat alone ends the search, even if the wish isn't met. In an empty
    // collection the size test fails before the null board is touched.
    for (std::size_t draw = 0; draw < boards.size() && !hasCat(*board); ++draw)
        board = GetRandomBoard(wishWithCat);
    return board;
}

void BoardCollection::SaveMyData(KVNIStorageWriter& writer)
{
    // A bit for each board. One that an update adds has none, and comes with the others that are left.
    std::string dealt((boards.size() + 7) / 8, '\0');
    // All boards are marked as dealt, then those still available are cleared. Ten boards take 2
    // bytes, and board 9 is bit 1 of the second. The 6 spare bits stay 0, which means not dealt.
    for (std::size_t index = 0; index < boards.size(); ++index)
        dealt[index / 8] |= static_cast<char>(1 << index % 8);
    for (const std::size_t index : availableBoards)
        dealt[index / 8] &= static_cast<char>(~(1 << index % 8));
    // Before a new shuffle none has had its turn.
    writer.SetString(DEALT_BOARDS_KEY + name, availableBoards.empty() ? "" : ToBase64(dealt));
}

void BoardCollection::LoadMyData(KVNIStorageReader& reader)
{
    // A missing key and text that can't be decoded both read as empty.
    const auto read = [&](const std::string& key) { return FromBase64(reader.GetString(key + name, "")).value_or(""); };
    std::string dealt = read(DEALT_BOARDS_KEY);
    const std::string available = read(AVAILABLE_BOARDS_KEY);
    // The older key is used only when the newer one gives nothing. Its bits mean the opposite, so
    // they are flipped: 00000101, with boards 0 and 2 still to come, becomes 11111010.
    if (dealt.empty() && available.find_first_not_of('\0') != std::string::npos)
        std::ranges::transform(available, std::back_inserter(dealt), std::bit_not());

    availableBoards.clear();
    // With nothing to restore the list stays empty, and the next draw shuffles all boards.
    if (dealt.empty())
        return;
    // An update may have changed the number of boards.
    dealt.resize(std::max(dealt.size(), (boards.size() + 7) / 8), '\0');
    for (std::size_t index = 0; index < boards.size(); ++index)
        if (!(dealt[index / 8] >> index % 8 & 1))
            availableBoards.push_back(index);
    // Not by the clock: all collections are loaded at one moment, and the same order would bring like figures together.
    std::ranges::shuffle(availableBoards, Random::Generator());
}

const std::unordered_map<std::string, BoardCollection::BoardPtr>& BoardCollection::boardMap()
{
    // Built at the first lookup, from the boards there are then. Boards added afterwards wouldn't
    // be found, so the collection has to be complete by that time.
    if (_boardMap.empty())
        for (const BoardPtr& board : boards)
            if (!_boardMap.emplace(board->boardID, board).second)
                KVNLogger::LogErrorFormat(
                    "Trying to add board with ID \"{0}\" to board collection \"{1}\", but a board "
                    "with that ID already exists in this collection",
                    board->boardID, name);
    return _boardMap;
}

std::shared_ptr<BoardCollection> BoardCollection::Load(const std::string& path)
{
    // The definitions are needed only while the boards are read; a board keeps the types of its
    // cats, not their definitions.
    const auto definitions = CatDefinitionCollection::Load("cats/shapes.txt");
    return std::make_shared<BoardCollection>(Load(Assets::Path(path), *definitions));
}
