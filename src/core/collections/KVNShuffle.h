#pragma once

#include <numeric>
#include <utility>
#include <vector>

#include "core/collections/KVNRandomGenerator.h"

/// Brings the items of a list into an order that follows from the generator's seed.
template <class Items>
void Shuffle(Items& items, KVNRandomGenerator& generator)
{
    for (std::size_t index = 0; index < items.size(); ++index)
    {
        using std::swap;
        swap(items[index], items[index + generator.GetNext() % (items.size() - index)]);
    }
}

template <class Items>
void Shuffle(Items& items, int seed = ClockSeed())
{
    KVNRandomGenerator generator(seed);
    Shuffle(items, generator);
}

enum class KVNDeckOrder
{
    ShuffledEveryRound,
    ShuffledOnce,
    AsGiven
};

/// Deals its items round by round, each once before any comes again, and never the same twice running.
template <class Item>
class KVNShuffledDeck
{
public:
    KVNShuffledDeck() = default;
    explicit KVNShuffledDeck(std::vector<Item> items, KVNDeckOrder dealing = KVNDeckOrder::ShuffledEveryRound)
        : items(std::move(items)), dealing(dealing)
    {
    }

    /// The type's default when the deck has no items. May begin anew before.
    Item GetNext(bool resetData = false)
    {
        if (resetData)
            Reset();
        if (items.empty())
            return Item();
        if (next == order.size())
            BeginRound();
        return items[order[next++]];
    }

    /// The next item is the first of a new deck.
    void Reset()
    {
        order.clear();
        next = 0;
    }

private:
    void BeginRound()
    {
        next = 0;
        if (!order.empty() && dealing != KVNDeckOrder::ShuffledEveryRound)
            return;
        const std::size_t last = order.empty() ? items.size() : order.back();
        order.resize(items.size());
        std::iota(order.begin(), order.end(), std::size_t(0));
        if (dealing != KVNDeckOrder::AsGiven)
            Shuffle(order);
        if (order.front() == last)
            std::swap(order.front(), order.back());
    }

    std::vector<Item> items;
    KVNDeckOrder dealing = KVNDeckOrder::ShuffledEveryRound;
    std::vector<std::size_t> order;
    std::size_t next = 0;
};
