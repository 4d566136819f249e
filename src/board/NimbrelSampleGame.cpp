/*
 * Plays boards by itself: takes a random board from each collection in turn, puts one cat after
 * the other on its solution place, and deals the next board after the win. `DoStart` runs `Begin`,
 * and `DoFrame` does nothing until that has set `_isReady`. From then on one countdown,
 * `secondsToWait`, paces both cats and boards.
 */
#include "board/NimbrelSampleGame.h"

#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/app/KVNAppManager.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Renderer.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "puzzle/NimbrelMove.h"

REGISTER_COMPONENT(NimbrelSampleGame);

void NimbrelSampleGame::DeclareFields(FieldList& fields)
{
    fields.Add("collections", &NimbrelSampleGame::_collections);
    fields.Add("cover", &NimbrelSampleGame::cover);
    fields.Add("secondsBetweenCats", &NimbrelSampleGame::secondsBetweenCats);
    fields.Add("secondsAfterTheLast", &NimbrelSampleGame::secondsAfterTheLast);
}

void NimbrelSampleGame::DoStart()
{
    StartRoutine(Begin());
}

Routine NimbrelSampleGame::Begin()
{
    co_await Until{[](float) { return KVNAppManager::instance()->FirstUpdatePerformed(); }};
    // Until the first board is there, no frame should wait.
    KVNAppManager::instance()->frameRateLimiter().ResetTimer(0.5f);
    NimbrelCatManager::instance()->InitializeCatPool(
        [self = Ref(this)]
        {
            // The pool may be ready only after this component is gone.
            if (self)
                self->areCatsReady = true;
        });
    co_await Until{[this](float) { return areCatsReady; }};
    NimbrelGameView::instance()->InitializeVisuals();
    _isReady = true;
}

void NimbrelSampleGame::DoFrame(float deltaTime)
{
    if (!_isReady)
        return;
    // The view moves on even while `isPlaying` is false. The countdown runs then too, so the next
    // step may come at once when play resumes.
    NimbrelGameView::instance()->DoUpdate({deltaTime, deltaTime});

    secondsToWait -= deltaTime;
    if (!isPlaying || secondsToWait > 0)
        return;
    if (game && !game->IsGameWon())
        PlaceNextCat();
    else
        DealNextBoard();
}

void NimbrelSampleGame::Deal(const BoardCollection::BoardPtr& board, int numPlacedCats)
{
    game = std::make_shared<NimbrelGameModel>(
        board, GameType::Random, NimbrelCatManager::instance()->catDataDefinitions(), /*isHardMode*/ false);
    nextCat = 0;
    // Red herrings count here but are not placed: 3, with cat 1 a red herring, places cats 0 and
    // 2.
    while (nextCat < numPlacedCats)
        PlaceCat(nextCat++);
    NimbrelGameView::instance()->RenderForGameModel(game);
    Engine::instance().renderer()->WaitForWholePicture();
    if (!std::exchange(isUncovered, true))
        StartRoutine(Uncover());
    secondsToWait = secondsBetweenCats;
}

Routine NimbrelSampleGame::Uncover()
{
    // The frame that paints the first board takes long, and would swallow half of the fading.
    co_await NextFrame();
    co_await NextFrame();
    // Captures the cover alone, so the fade can end without this component.
    const auto leave = [cover = cover]
    {
        if (cover)
            cover->object().SetActive(false);
    };
    KVNCanvasGroupAlphaTweener::GetPooledTween(1, 0, cover, {.duration = 0.25f, .onComplete = leave})->Start();
}

void NimbrelSampleGame::PlaceNextCat()
{
    // A red herring uses up a turn and its wait, though nothing moves.
    PlaceCat(nextCat++);
    NimbrelGameView::instance()->PositionCatsImmediately();
    secondsToWait = game->IsGameWon() ? secondsAfterTheLast : secondsBetweenCats;
}

void NimbrelSampleGame::PlaceCat(int catIndex)
{
    const Board::BoardSolutionCatPosition& place = game->board()->cats.at(static_cast<std::size_t>(catIndex));
    if (place.isRedHerring)
        return;
    const int depth = game->GetNewCatZCoordinate(catIndex);
    game->HandleMove(NimbrelMove::OfCat(catIndex, {place.xCoord, place.yCoord, depth}, /*countsAsMove*/ true),
        /*recordMove*/ true);
}

void NimbrelSampleGame::DealNextBoard()
{
    // Collections take turns: three of them come as 0, 1, 2, 0. There must be at least one.
    const auto& collection = _collections.at(nextCollection++ % _collections.size());
    // Without a board the countdown stays run out, so the next frame tries the next collection.
    if (const BoardCollection::BoardPtr board = collection->GetRandomBoard())
        Deal(board, /*numPlacedCats*/ 0);
}
