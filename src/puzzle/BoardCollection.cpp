#include "puzzle/BoardCollection.h"

#include <algorithm>

#include "core/collections/KVNShuffle.h"
#include "core/flow/KVNLogger.h"
#include "engine/files/Assets.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

BoardCollection BoardCollection::Load(const std::filesystem::path& file, const CatDefinitionCollection& definitions)
{
    BoardCollection collection;
    collection.name = file.stem().string();
    try
    {
        for (const Drawing& drawing : Drawing::ReadFile(file))
        {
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

BoardCollection::BoardPtr BoardCollection::GetRandomBoard()
{
    if (boards.empty())
        return nullptr;
    if (availableBoards.empty())
    {
        availableBoards = boards;
        Shuffle(availableBoards);
    }
    BoardPtr board = availableBoards.back();
    availableBoards.pop_back();
    return board;
}

BoardCollection::BoardPtr BoardCollection::GetRandomBoardWithCat(CatDefinition::CatType type)
{
    const auto hasCat = [&](const Board& board)
    { return std::any_of(board.cats.begin(), board.cats.end(), [&](const auto& cat) { return cat.type == type; }); };
    BoardPtr board = GetRandomBoard();
    for (std::size_t draw = 0; draw < boards.size() && !hasCat(*board); ++draw)
        board = GetRandomBoard();
    return board;
}

const std::unordered_map<std::string, BoardCollection::BoardPtr>& BoardCollection::boardMap()
{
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
    const auto definitions = CatDefinitionCollection::Load("cats/shapes.txt");
    return std::make_shared<BoardCollection>(Load(Assets::Path(path), *definitions));
}
