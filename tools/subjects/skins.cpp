/*
 * Photographs the skins of the cats on boards that are nearly solved. It first picks a small set
 * of hard boards that together hold the different kinds of cat, then deals each one, places nearly
 * all its cats and takes a picture for each round of skins.
 */
#include <set>

#include "Subject.h"
#include "Wardrobe.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/NimbrelGameModel.h"
#include "robots/BoardPlayer.h"

namespace
{
using Kinds = std::set<CatDefinition::CatType>;

// Takes the set by value, so the caller's own set stays as it is while boards are compared.
Kinds KindsMissingFrom(const Board& board, Kinds kinds)
{
    for (const auto& cat : board.cats)
        kinds.erase(CatDefinition::GetBaseCatType(cat.type));
    return kinds;
}

/// A few that together show every kind of cat.
std::vector<std::string> BoardsWithAllKinds()
{
    const auto collection = BoardCollection::Load("boards/hard.txt");
    std::vector<std::string> ids;
    Kinds missing(CatDefinition::uniqueCatTypeList.begin(), CatDefinition::uniqueCatTypeList.end());
    // Picks greedily: the board that leaves the fewest kinds missing comes next. If three are
    // missing, a board with two of them beats a board with one. The limit on the number of boards
    // ends the loop even if a kind is on no board.
    while (!missing.empty() && ids.size() < CatDefinition::uniqueCatTypeList.size())
    {
        const auto best = std::ranges::min(
            collection->boards, {}, [&](const auto& board) { return KindsMissingFrom(*board, missing).size(); });
        ids.push_back(best->boardID);
        missing = KindsMissingFrom(*best, missing);
    }
    return ids;
}

void ShowSkins(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    for (const std::string& id : BoardsWithAllKinds())
    {
        board.Deal(id);
        // Leaves two cats beside the board, so that it is not won and stays on screen.
        board.PlaceCats(static_cast<int>(board.game().catPositions().size()) - 2);
        player.Wait(10);  // until they sleep
        ForEachRoundOfSkins(player, *NimbrelCatManager::instance(),
            [&](const std::string& round)
            {
                player.Wait(0.3f);
                photographer.Take(id + "-" + round);
            });
    }
}

const Subject skins("skins", "every skin on a board that is nearly solved", ShowSkins);
}  // namespace
