#pragma once

#include <initializer_list>
#include <list>
#include <stdexcept>
#include <unordered_map>

/// Elements, each once, in the order in which they were added. Finding and removing take the same short time however
/// many there are. Don't change it while walking through it.
template <class T>
class KVNOrderedSet
{
public:
    KVNOrderedSet() = default;
    KVNOrderedSet(std::initializer_list<T> elements) { AddRange(elements); }
    KVNOrderedSet(const KVNOrderedSet& other) { AddRange(other); }
    KVNOrderedSet(KVNOrderedSet&&) noexcept = default;
    KVNOrderedSet& operator=(KVNOrderedSet other) noexcept
    {
        order.swap(other.order);
        places.swap(other.places);
        return *this;
    }

    /// False when it is there already.
    bool Add(T element)
    {
        const auto [place, isNew] = places.try_emplace(element);
        if (isNew)
            place->second = order.insert(order.end(), std::move(element));
        return isNew;
    }
    template <class Range>
    void AddRange(const Range& elements)
    {
        for (const T& element : elements)
            Add(element);
    }

    bool Remove(const T& element)
    {
        const auto place = places.find(element);
        if (place == places.end())
            return false;
        order.erase(place->second);
        places.erase(place);
        return true;
    }

    void Clear()
    {
        places.clear();
        order.clear();
    }

    bool Contains(const T& element) const { return places.contains(element); }
    int Count() const { return static_cast<int>(order.size()); }
    /// The oldest one. Throws when there is none.
    const T& GetFirstItem() const
    {
        if (order.empty())
            throw std::logic_error("An empty set has no first item");
        return order.front();
    }

    auto begin() const { return order.begin(); }
    auto end() const { return order.end(); }

private:
    std::list<T> order;
    std::unordered_map<T, typename std::list<T>::iterator> places;
};
