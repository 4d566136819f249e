#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/save/KVNISaveable.h"
#include "puzzle/Board.h"

class CatDefinitionCollection;

/// Boards of one kind, dealt in random order: none comes again before all had their turn, even after a restart when the
/// collection is saved.
class BoardCollection : public KVNISaveable
{
public:
    using BoardPtr = std::shared_ptr<const Board>;
    using Wish = std::function<bool(const Board&)>;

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
    /// Prefers boards that fulfil the wish, as long as there are any before the next shuffle. Null when the collection
    /// is empty.
    BoardPtr GetRandomBoard(const Wish& wish = AnyBoard);
    /// Looks for a board with a cat of exactly this type, but settles for any after as many draws as there are boards.
    BoardPtr GetRandomBoardWithCat(CatDefinition::CatType cat, const Wish& wish = AnyBoard);

    // Which boards have had their turn
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    /// For the log and the save.
    std::string name;
    std::vector<BoardPtr> boards;

private:
    static bool AnyBoard(const Board&) { return true; }
    /// By id; the first board of an id counts.
    const std::unordered_map<std::string, BoardPtr>& boardMap();

    /// The places of those that still have their turn before the next shuffle.
    std::vector<std::size_t> availableBoards;
    std::unordered_map<std::string, BoardPtr> _boardMap;
};
