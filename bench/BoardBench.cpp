// Boards made, solved and thought through a second, and the rules on the largest board.

#include <benchmark/benchmark.h>

#include "boards/BoardMaker.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/NimbrelGameModel.h"
#include "puzzle/NimbrelMove.h"

namespace
{
// The file is read on the first call, and later calls return the same pointer. BitboardOf and
// SolvedLargestBoard therefore work with one shared collection.
const std::shared_ptr<const CatDefinitionCollection>& Cats()
{
    static const auto cats = CatDefinitionCollection::Load("cats/shapes.txt");
    return cats;
}

const BoardCollection& HardBoards()
{
    static const auto boards = BoardCollection::Load("boards/hard.txt");
    return *boards;
}

Bitboard BitboardOf(const Board& board)
{
    return Bitboard(Silhouette(board.GetBoolShape()), *Cats());
}

/// The board with the most cells, with every cat in its place.
NimbrelGameModel SolvedLargestBoard()
{
    // Where several boards share the highest cell count, max_element takes the first of them, so
    // the same board is measured in each run as long as the file stays the same.
    const auto& boards = HardBoards().boards;
    const auto board = *std::max_element(boards.begin(), boards.end(),
        [](const auto& left, const auto& right)
        { return left->GetBoolShape().GetValueCount(true) < right->GetBoolShape().GetValueCount(true); });
    NimbrelGameModel model(board, GameType::Random, Cats(), /*isHardMode*/ true);
    // Red herrings are passed over. The other cats go to the coordinates that the board itself
    // stores for them.
    for (int cat = 0; cat < static_cast<int>(board->cats.size()); ++cat)
        if (!board->cats[cat].isRedHerring)
            model.HandleMove(NimbrelMove::OfCat(cat, {board->cats[cat].xCoord, board->cats[cat].yCoord, cat}, true),
                /*recordMove*/ true);
    return model;
}

/// Counts only attempts that end in a board.
void MakeHardBoard(benchmark::State& state)
{
    // The index chooses the board and seeds the random numbers, and it starts at 0 in each run, so
    // a run repeats the same attempts. With 10 boards, attempt 12 drafts on board 2 with seed 12.
    std::size_t index = 0, made = 0;
    for (auto _ : state)
    {
        const Bitboard bitboard = BitboardOf(*HardBoards().boards[index % HardBoards().boards.size()]);
        made += DraftBoards(bitboard, BOARD_CLASSES[3], /*attempts*/ 1, Random(index++)).size();
    }
    // An attempt that yields no board takes time but adds nothing here, so the rate shown is
    // finished boards a second, not attempts a second.
    state.SetItemsProcessed(static_cast<std::int64_t>(made));
}
BENCHMARK(MakeHardBoard)->Unit(benchmark::kMillisecond);

void SolveHardBoard(benchmark::State& state)
{
    std::size_t index = 0;
    for (auto _ : state)
    {
        const Board& board = *HardBoards().boards[index++ % HardBoards().boards.size()];
        // DoNotOptimize makes the result count as used. Otherwise the compiler could drop a call
        // whose answer nobody reads.
        benchmark::DoNotOptimize(CountSolutions(BitboardOf(board), CountCats(board), 2));
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(SolveHardBoard)->Unit(benchmark::kMicrosecond);

void ThinkHardBoardThrough(benchmark::State& state)
{
    std::size_t index = 0;
    for (auto _ : state)
    {
        const Board& board = *HardBoards().boards[index++ % HardBoards().boards.size()];
        benchmark::DoNotOptimize(Thinking::Through(BitboardOf(board), CountCats(board)));
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ThinkHardBoardThrough)->Unit(benchmark::kMicrosecond);

void IsGameWon(benchmark::State& state)
{
    // The model is solved before the loop, so its moves aren't timed.
    const NimbrelGameModel model = SolvedLargestBoard();
    for (auto _ : state)
        benchmark::DoNotOptimize(model.IsGameWon());
}
BENCHMARK(IsGameWon);

void GetCatStatusOfEveryCat(benchmark::State& state)
{
    const NimbrelGameModel model = SolvedLargestBoard();
    // One iteration asks for all cats in turn, so the time shown is for the whole round and grows
    // with the number of cats.
    for (auto _ : state)
        for (int cat = 0; cat < static_cast<int>(model.catPositions().size()); ++cat)
            benchmark::DoNotOptimize(model.GetCatStatus(cat));
}
BENCHMARK(GetCatStatusOfEveryCat);
}  // namespace
