#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "puzzle/Board.h"

class CatDefinitionCollection;

/// Boards of one kind, dealt in random order: none comes again before all had their turn.
class BoardCollection
{
public:
    using BoardPtr = std::shared_ptr<const Board>;

    BoardCollection() = default;
    BoardCollection(std::string name, std::vector<BoardPtr> boards) : name(std::move(name)), boards(std::move(boards))
    {
    }
    /// Reads a file such as `assets/boards/easy.txt`. A broken board is logged and left out; a file that can't be read
    /// gives an empty collection.
    static BoardCollection Load(const std::filesystem::path& file, const CatDefinitionCollection& definitions);
    /// From the assets folder, with the cats of `cats/shapes.txt`.
    static std::shared_ptr<BoardCollection> Load(const std::string& path);

    /// Null when there is none of that id.
    BoardPtr GetBoardFromID(const std::string& id, bool logFailure);
    /// Null when the collection is empty.
    BoardPtr GetRandomBoard();
    /// Looks for a board with a cat of exactly this type, but settles for any after as many draws as there are boards.
    BoardPtr GetRandomBoardWithCat(CatDefinition::CatType cat);

    /// For the log.
    std::string name;
    std::vector<BoardPtr> boards;

private:
    /// By id; the first board of an id counts.
    const std::unordered_map<std::string, BoardPtr>& boardMap();

    /// Those that still have their turn before the next shuffle.
    std::vector<BoardPtr> availableBoards;
    std::unordered_map<std::string, BoardPtr> _boardMap;
};
