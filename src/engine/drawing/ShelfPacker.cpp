/*
 * Divides pages into shelves and each shelf into a row of books and gaps that together fill its
 * width. `Add` takes a gap on a shelf of fitting height, or else cuts a new shelf off an empty
 * one. `Remove` turns a book back into a gap and joins it with its neighbours, so an empty shelf
 * is always one single gap, which is what `IsEmpty` relies on.
 */
#include "engine/drawing/ShelfPacker.h"

#include <algorithm>

void ShelfPacker::AddPages(int count)
{
    while (count-- > 0)
        shelves.push_back(EmptyShelf(pages++, 0, pageSize.y));
}

ShelfPacker::Shelf ShelfPacker::EmptyShelf(int page, int y, int height) const
{
    return {page, y, height, {{0, pageSize.x, /*isGone*/ true}}};
}

std::optional<ShelfPacker::Place> ShelfPacker::Add(Vector2Int size)
{
    if (size.x > pageSize.x || size.y > pageSize.y)
        return {};
    Shelf* shelf = FindShelf(size);
    if (!shelf)
        shelf = CutShelf(size.y);
    if (!shelf)
        return {};

    // This finds one for certain: `FindShelf` has checked for it, and a freshly cut shelf is one
    // gap of the page's full width.
    const auto gap = std::find_if(shelf->books.begin(), shelf->books.end(),
        [&](const Book& book) { return book.isGone && book.width >= size.x; });
    const Place place{shelf->page, {gap->x, shelf->y}};
    const int rest = gap->width - size.x;
    *gap = {gap->x, size.x, /*isGone*/ false};
    if (rest > 0)
        shelf->books.insert(gap + 1, {place.position.x + size.x, rest, /*isGone*/ true});
    return place;
}

/// The lowest one with room. One that is much too high wastes its upper part, so it must be empty: then it is cut.
ShelfPacker::Shelf* ShelfPacker::FindShelf(Vector2Int size)
{
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves)
    {
        // For a height of 30, shelves from 30 to 30 + 10 + 4 = 44 will do.
        const bool fits = shelf.height >= size.y && shelf.height <= size.y + size.y / 3 + 4 &&
                          std::any_of(shelf.books.begin(), shelf.books.end(),
                              [&](const Book& book) { return book.isGone && book.width >= size.x; });
        if (fits && (!best || shelf.height < best->height))
            best = &shelf;
    }
    return best;
}

/// Cuts it off the first empty one that is high enough.
ShelfPacker::Shelf* ShelfPacker::CutShelf(int height)
{
    const auto shelf = std::ranges::find_if(shelves, [&](const Shelf& s) { return s.IsEmpty() && s.height >= height; });
    if (shelf == shelves.end())
        return nullptr;
    const Shelf rest = EmptyShelf(shelf->page, shelf->y + height, shelf->height - height);
    shelf->height = height;
    // Inserting may move all shelves in memory, so the pointer is taken from the iterator that
    // `insert` returns, one before the rest.
    return rest.height > 0 ? &*(shelves.insert(shelf + 1, rest) - 1) : &*shelf;
}

void ShelfPacker::Remove(const Place& place)
{
    // The place must come from `Add` and still be taken, as neither search result is checked.
    const auto shelf = std::find_if(shelves.begin(), shelves.end(),
        [&](const Shelf& s) { return s.page == place.page && s.y == place.position.y; });
    auto book =
        std::find_if(shelf->books.begin(), shelf->books.end(), [&](const Book& b) { return b.x == place.position.x; });
    book->isGone = true;
    // The right neighbour goes first: erasing it leaves `book` valid, whereas joining to the left
    // erases `book` itself.
    if (const auto next = book + 1; next != shelf->books.end() && next->isGone)
    {
        book->width += next->width;
        shelf->books.erase(next);
    }
    if (book != shelf->books.begin() && (book - 1)->isGone)
    {
        (book - 1)->width += book->width;
        shelf->books.erase(book);
    }
    if (shelf->IsEmpty())
        JoinEmptyShelves();
}

void ShelfPacker::JoinEmptyShelves()
{
    for (std::size_t index = 1; index < shelves.size();)
    {
        Shelf& below = shelves[index - 1];
        // After a join the index stays, so the grown shelf meets the next one too; shelves of
        // different pages stay apart.
        if (below.page == shelves[index].page && below.IsEmpty() && shelves[index].IsEmpty())
        {
            below.height += shelves[index].height;
            shelves.erase(shelves.begin() + static_cast<std::ptrdiff_t>(index));
        }
        else
            ++index;
    }
}
