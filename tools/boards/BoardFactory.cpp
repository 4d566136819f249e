/*
 * Reads the figures and makes boards from them in rounds. In each round, threads draft for the
 * figures at the front of the queue, and then a single thread lets the editor finish the drafts
 * one after the other. The editor remembers the boards it has made, so this order decides which
 * drafts count as twins. Random numbers are tied to a figure's position in the round, not to a
 * thread.
 */
#include "boards/BoardFactory.h"

#include <atomic>
#include <thread>

#include "engine/files/Assets.h"
#include "puzzle/Drawing.h"

namespace
{
/// A board is picked from the drafts of that many attempts. A figure that gives none has a few more goes.
constexpr int ATTEMPTS = 5, GOES = 6;

/// The figures of the class's size in random order, every cat twice.
std::deque<Figure> LineUp(const BoardClass& boardClass, std::span<const Figure> figures, Random& random)
{
    std::deque<Figure> queue;
    for (const Figure& figure : figures)
    {
        const bool isCat = figure.name.starts_with("cat-") || figure.name.starts_with("kitten");
        if (boardClass.cells.DistanceTo(figure.silhouette.CellCount()) == 0)
            queue.insert(queue.end(), isCat ? 2 : 1, figure);
    }
    random.Shuffle(queue);
    return queue;
}
}  // namespace

std::vector<Figure> ReadFigures()
{
    std::vector<Figure> figures;
    for (const Drawing& drawing : Drawing::ReadFile(Assets::Path("../tools/boards/figures.txt")))
    {
        const bool isTooLarge = std::max(drawing.width(), drawing.height()) > Silhouette::LONGEST_SIDE;
        // A drawing that is too large gets an empty silhouette instead of its own, and the check
        // below rejects it before asking anything else.
        const Silhouette silhouette = isTooLarge ? Silhouette() : Silhouette(drawing.Cells()).Trimmed();
        if (isTooLarge || !silhouette.IsInOnePiece() || silhouette.HasPinches())
            throw std::runtime_error("Figure " + drawing.heading[0] +
                                     " must be in one piece of at most 10 by 10 cells, none touching only at corners");
        figures.push_back({drawing.heading[0], silhouette});
    }
    return figures;
}

std::vector<Board> BoardFactory::MakeBoards(
    const BoardClass& boardClass, std::span<const Figure> figures, std::size_t count, Random random)
{
    // The figures take turns. One that has given a board queues up again, one that has none left to give drops out.
    std::deque<Figure> queue = LineUp(boardClass, figures, random);
    std::vector<Board> boards;
    // A round drafts for as many figures as boards are missing, or for the whole queue if that is
    // shorter. With five missing and three queued it drafts three; if two of them give a board,
    // those two are queued for the next round.
    while (boards.size() < count && !queue.empty())
        for (const auto& drafts : DraftMany(queue, count - boards.size(), boardClass, random.Next()))
        {
            if (std::optional<Board> board = editor.Finish(boardClass, queue.front(), drafts))
            {
                boards.push_back(std::move(*board));
                queue.push_back(queue.front());
            }
            // One figure leaves for each entry of drafts, which keeps the front of the queue in
            // step with the loop. Those queued again stand behind the ones drafted in this round.
            queue.pop_front();
        }
    std::ranges::sort(boards, {}, &Board::boardID);
    return boards;
}

std::optional<Board> BoardFactory::MakeBoard(const BoardClass& boardClass, const Figure& figure, Random random)
{
    for (int go = 0; go < GOES; ++go)
    {
        const std::vector<Draft> drafts = DraftOne(figure, boardClass, Random(random.Next()));
        // DraftOne has already made all its goes by then. Another go here is for drafts that the
        // editor has turned down.
        if (drafts.empty())
            break;
        if (std::optional<Board> board = editor.Finish(boardClass, figure, drafts))
            return board;
    }
    return std::nullopt;
}

std::vector<std::vector<Draft>> BoardFactory::DraftMany(
    const std::deque<Figure>& figures, std::size_t count, const BoardClass& boardClass, std::uint64_t seed) const
{
    std::vector<std::vector<Draft>> drafts(std::min(count, figures.size()));
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> threads;
    for (unsigned thread = 0; thread < std::max(1u, numThreads); ++thread)
        threads.emplace_back(
            [&]
            {
                // Each index goes to one thread only, which writes to its own slot, so the vector
                // needs no lock.
                for (std::size_t index; (index = next++) < drafts.size();)
                    drafts[index] = DraftOne(figures[index], boardClass, Random(seed + index));
            });
    // Destroying the threads joins them. It must happen before the return, or drafts could be
    // handed over while they are still being written.
    threads.clear();
    return drafts;
}

std::vector<Draft> BoardFactory::DraftOne(const Figure& figure, const BoardClass& boardClass, Random random) const
{
    const Bitboard bitboard(figure.silhouette, definitions);
    std::vector<Draft> drafts;
    for (int go = 0; go < GOES && drafts.empty(); ++go)
        drafts = DraftBoards(bitboard, boardClass, ATTEMPTS, Random(random.Next()));
    return drafts;
}
