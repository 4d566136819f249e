#include "game/NimbrelDepthOrder.h"

#include "puzzle/NimbrelGameModel.h"

int NimbrelDepthOrder::GetNextCatCoordinate(NimbrelGameModel& game, int catIndex)
{
    if (const int depth = game.GetNewCatZCoordinate(catIndex); depth <= MAX_Z_COORDINATE)
        return depth;
    const int depth = game.RefreshZCoordinatesAndGetNewZ();
    game.NoteAllCatPositions();
    return depth;
}

void NimbrelDepthOrder::SlideUnderOthers(NimbrelGameModel& game, int catIndex, bool isKnownToBeRight)
{
    const std::vector<NimbrelGameModel::CatPosition>& positions = game.catPositions();
    std::optional<int> lowest;
    for (int other = 0; other < static_cast<int>(positions.size()); ++other)
    {
        const bool mustStayInSight = other != catIndex && (isKnownToBeRight ? game.AreCatsColliding(catIndex, other)
                                                                            : game.DoesCatFullyCoverCat(catIndex, other,
                                                                                  /*returnFalseIfSameType*/ true));
        if (mustStayInSight && (!lowest || positions[other].zCoord < positions[*lowest].zCoord))
            lowest = other;
    }
    if (!lowest)
        return;
    game.SortCatJustBelowCat(catIndex, *lowest);
    game.NoteAllCatPositions();
}
