#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>
#include <random>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/basics/Random.h"

// Small things that one wants of a list.

/// The last argument answers for a place that the list doesn't have.
template <class Item>
Item GetIndexOrDefault(const std::vector<Item>& items, std::int64_t index, std::type_identity_t<Item> otherwise = {})
{
    return index < 0 || index >= std::ssize(items) ? std::move(otherwise) : items[static_cast<std::size_t>(index)];
}

template <class Item>
Item GetFirstOrDefault(const std::vector<Item>& items, std::type_identity_t<Item> otherwise = {})
{
    return GetIndexOrDefault(items, 0, std::move(otherwise));
}

template <class Item>
Item GetLastOrDefault(const std::vector<Item>& items, std::type_identity_t<Item> otherwise = {})
{
    return GetIndexOrDefault(items, std::ssize(items) - 1, std::move(otherwise));
}

/// At most so many, and fewer when the list ends before.
template <class Item>
std::vector<Item> GetSubRange(const std::vector<Item>& items, std::size_t start, std::size_t count)
{
    const auto first = items.begin() + static_cast<std::ptrdiff_t>(std::min(start, items.size()));
    return {first, first + static_cast<std::ptrdiff_t>(std::min<std::size_t>(count, items.end() - first))};
}

template <class Item>
void AddRange(std::vector<Item>& items, std::size_t start, std::size_t count, const std::vector<Item>& source)
{
    const std::vector<Item> added = GetSubRange(source, start, count);
    items.insert(items.end(), added.begin(), added.end());
}

/// Takes the last item off the list. Throws when there is none.
template <class Item>
Item Pop(std::vector<Item>& items)
{
    if (items.empty())
        throw std::logic_error("List is empty");
    Item last = std::move(items.back());
    items.pop_back();
    return last;
}

/// One copy goes for each item of the range.
template <class Item, class Range>
void RemoveAll(std::vector<Item>& items, const Range& range)
{
    for (const auto& removed : range)
        if (const auto found = std::find(items.begin(), items.end(), removed); found != items.end())
            items.erase(found);
}

/// Any of them, each as likely as the others. Throws when there is none.
template <class Items>
auto SelectRandom(const Items& items, std::mt19937& generator = Random::Generator())
{
    if (std::empty(items))
        throw std::logic_error("List is empty");
    return *std::next(
        std::begin(items), std::uniform_int_distribution<std::ptrdiff_t>(0, std::ssize(items) - 1)(generator));
}

template <class Items>
auto SelectRandom(const Items& items, int seed)
{
    std::mt19937 generator(static_cast<std::uint32_t>(seed));
    return SelectRandom(items, generator);
}

/// Any of them, or the type's default when there is none.
template <class Item>
Item GetRandomElement(const std::vector<Item>& items)
{
    return items.empty() ? Item() : SelectRandom(items);
}

/// Shuffles by giving each item a random number and sorting by it.
template <class Item>
void SortShuffle(std::vector<Item>& items, std::mt19937& generator = Random::Generator())
{
    std::uniform_int_distribution<int> draw(0, INT_MAX - 1);
    std::vector<std::pair<int, Item>> sortable;
    for (Item& item : items)
        sortable.emplace_back(draw(generator), std::move(item));
    std::ranges::stable_sort(sortable, {}, &std::pair<int, Item>::first);
    std::ranges::transform(sortable, items.begin(), [](auto& pair) { return std::move(pair.second); });
}

template <class Item>
void SortShuffle(std::vector<Item>& items, int seed)
{
    std::mt19937 generator(static_cast<std::uint32_t>(seed));
    SortShuffle(items, generator);
}
