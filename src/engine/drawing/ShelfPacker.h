#pragma once

#include <optional>
#include <vector>

#include "engine/basics/Values.h"

/// Finds room for small rectangles on pages of one size, and takes it back. They stand on shelves like books, so things
/// of like height should come together.
class ShelfPacker
{
public:
    struct Place
    {
        int page = 0;
        Vector2Int position{0};
    };

    explicit ShelfPacker(Vector2Int pageSize, int pages = 1) : pageSize(pageSize) { AddPages(pages); }

    int pageCount() const { return pages; }
    void AddPages(int count);
    /// Nothing when no page has room.
    std::optional<Place> Add(Vector2Int size);
    void Remove(const Place& place);

private:
    struct Book
    {
        int x, width;
        bool isGone;
    };
    struct Shelf
    {
        int page, y, height;
        std::vector<Book> books;

        bool IsEmpty() const { return books.size() == 1 && books.front().isGone; }
    };

    Shelf* FindShelf(Vector2Int size);
    Shelf EmptyShelf(int page, int y, int height) const;
    Shelf* CutShelf(int height);
    void JoinEmptyShelves();

    Vector2Int pageSize;
    int pages = 0;
    std::vector<Shelf> shelves;  // by page, then from the first row to the last, without gaps
};
