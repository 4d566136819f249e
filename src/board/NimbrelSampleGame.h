#pragma once

#include <memory>
#include <vector>

#include "engine/interface/CanvasGroup.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/NimbrelGameModel.h"

/// Shows what boards are like: deals one collection's after the other's, and lets the cats find their places.
class NimbrelSampleGame : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// A moment after the start.
    bool isReady() const { return _isReady; }
    /// The first cats of the solution lie in their places already.
    void Deal(const BoardCollection::BoardPtr& board, int numPlacedCats);
    /// Goes on by itself.
    bool isPlaying = true;

    const std::vector<std::shared_ptr<BoardCollection>>& collections() const { return _collections; }

    void DoStart() override;
    void DoFrame(float deltaTime) override;

private:
    Routine Begin();
    Routine Uncover();
    void PlaceNextCat();
    void PlaceCat(int catIndex);
    void DealNextBoard();

    std::vector<std::shared_ptr<BoardCollection>> _collections;
    /// Shown until the first board is there.
    Ref<CanvasGroup> cover;
    float secondsBetweenCats = 1, secondsAfterTheLast = 3;

    std::shared_ptr<NimbrelGameModel> game;
    std::size_t nextCollection = 0;
    int nextCat = 0;
    float secondsToWait = 0;
    bool areCatsReady = false, _isReady = false, isUncovered = false;
};
