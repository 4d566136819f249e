#include "engine/drawing/ShelfPacker.h"

#include <algorithm>

std::optional<ShelfPacker::Place> ShelfPacker::Add(Vector2Int size)
{
    if (size.x > pageSize.x || size.y > pageSize.y)
        return {};
    Shelf* shelf = FindShelf(size);
    if (!shelf)
        shelf = AddShelf(size.y);
    if (!shelf)
        return {};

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
        const bool fits = shelf.height >= size.y && shelf.height <= size.y + size.y / 3 + 4 &&
                          std::any_of(shelf.books.begin(), shelf.books.end(),
                              [&](const Book& book) { return book.isGone && book.width >= size.x; });
        if (fits && (!best || shelf.height < best->height))
            best = &shelf;
    }
    return best;
}

ShelfPacker::Shelf* ShelfPacker::AddShelf(int height)
{
    const auto makeEmpty = [&](int page, int y, int shelfHeight) {
        return Shelf{page, y, shelfHeight, {{0, pageSize.x, /*isGone*/ true}}};
    };
    for (std::size_t index = 0; index < shelves.size(); ++index)
        if (shelves[index].IsEmpty() && shelves[index].height >= height)
        {
            const int page = shelves[index].page, y = shelves[index].y;
            const int rest = shelves[index].height - height;
            shelves[index].height = height;
            if (rest > 0)
                shelves.insert(
                    shelves.begin() + static_cast<std::ptrdiff_t>(index) + 1, makeEmpty(page, y + height, rest));
            return &shelves[index];
        }

    for (int page = 0; page < pages; ++page)
    {
        const auto end = std::find_if(shelves.begin(), shelves.end(), [&](const Shelf& s) { return s.page > page; });
        const bool isFirst = end == shelves.begin() || (end - 1)->page != page;
        const int y = isFirst ? 0 : (end - 1)->y + (end - 1)->height;
        if (pageSize.y - y >= height)
            return &*shelves.insert(end, makeEmpty(page, y, height));
    }
    return nullptr;
}

void ShelfPacker::Remove(const Place& place)
{
    const auto shelf = std::find_if(shelves.begin(), shelves.end(),
        [&](const Shelf& s) { return s.page == place.page && s.y == place.position.y; });
    auto book =
        std::find_if(shelf->books.begin(), shelf->books.end(), [&](const Book& b) { return b.x == place.position.x; });
    book->isGone = true;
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
        if (below.page == shelves[index].page && below.IsEmpty() && shelves[index].IsEmpty())
        {
            below.height += shelves[index].height;
            shelves.erase(shelves.begin() + static_cast<std::ptrdiff_t>(index));
        }
        else
            ++index;
    }
}
