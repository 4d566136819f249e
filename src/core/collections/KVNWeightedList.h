#pragma once

#include <algorithm>
#include <concepts>
#include <optional>
#include <random>
#include <vector>

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"

/// Gives any item a weight.
template <class Item>
struct KVNWeightedContainer
{
    int weight = 0;
    Item item{};

    static void DeclareFields(FieldList& fields)
    {
        fields.Add("_weight", &KVNWeightedContainer::weight);
        fields.Add("item", &KVNWeightedContainer::item);
    }
    bool operator==(const KVNWeightedContainer&) const = default;
};

/// Items of which some come up more often: each has a `weight`, 0 or more, and is drawn in proportion to it.
template <class Item>
class KVNWeightedList
{
public:
    std::vector<Item> list;

    /// Empty when nothing is left to draw from. One copy is left out for each excluded item.
    std::optional<Item> GetRandomItem(const std::vector<Item>& excluded = {}) const
    {
        return GetRandomItem(Random::Generator(), excluded);
    }
    /// The same seed draws the same item. (A plain `int` would also take empty braces, which exclude nothing.)
    std::optional<Item> GetRandomItem(std::integral auto seed, const std::vector<Item>& excluded = {}) const
    {
        std::mt19937 generator(static_cast<std::uint32_t>(seed));
        return GetRandomItem(generator, excluded);
    }
    std::optional<Item> GetRandomItem(std::mt19937& generator, const std::vector<Item>& excluded = {}) const
    {
        std::vector<Item> candidates = list;
        for (const Item& item : excluded)
            if (const auto found = std::find(candidates.begin(), candidates.end(), item); found != candidates.end())
                candidates.erase(found);
        if (candidates.empty())
            return std::nullopt;

        std::vector<double> weights;
        for (const Item& item : candidates)
            weights.push_back(std::max(0, WeightOf(item)));
        if (std::all_of(weights.begin(), weights.end(), [](double weight) { return weight == 0; }))
            return candidates.front();
        return candidates[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(generator)];
    }

private:
    static int WeightOf(const Item& item)
    {
        if constexpr (requires { item->weight; })
            return item->weight;
        else
            return item.weight;
    }
};
