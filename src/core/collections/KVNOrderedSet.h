#pragma once

#include <list>
#include <memory>
#include <unordered_map>

/// Shared objects, each once, in the order in which they were added. Finding and removing take the same short time
/// however many there are. Don't change it while walking through it.
template <class T>
class KVNOrderedSet
{
public:
    /// False when it is there already.
    bool Add(std::shared_ptr<T> element)
    {
        const auto [place, isNew] = places.try_emplace(element.get());
        if (isNew)
            place->second = order.insert(order.end(), std::move(element));
        return isNew;
    }

    bool Remove(const std::shared_ptr<T>& element)
    {
        const auto place = places.find(element.get());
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

    bool Contains(const std::shared_ptr<const T>& element) const { return places.contains(element.get()); }
    int Count() const { return static_cast<int>(order.size()); }

    auto begin() const { return order.begin(); }
    auto end() const { return order.end(); }

private:
    std::list<std::shared_ptr<T>> order;
    std::unordered_map<const T*, typename std::list<std::shared_ptr<T>>::iterator> places;
};
