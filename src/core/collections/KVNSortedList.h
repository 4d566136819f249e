#pragma once

#include <algorithm>
#include <vector>

/// Keeps its elements in ascending order while they are added.
template <class T>
class KVNSortedList
{
public:
    virtual ~KVNSortedList() = default;

    /// Equal elements keep no order among themselves.
    virtual void Add(T element)
    {
        list.insert(std::lower_bound(list.begin(), list.end(), element), std::move(element));
    }

    /// False when there is none. Of several equal ones the first goes.
    bool Remove(const T& element)
    {
        const auto found = std::find(list.begin(), list.end(), element);
        if (found == list.end())
            return false;
        list.erase(found);
        return true;
    }
    void Clear() { list.clear(); }

    bool Contains(const T& element) const { return NumContained(element) > 0; }
    int NumContained(const T& element) const { return static_cast<int>(std::count(list.begin(), list.end(), element)); }
    int Count() const { return static_cast<int>(list.size()); }
    const T& operator[](int index) const { return list.at(static_cast<std::size_t>(index)); }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

private:
    std::vector<T> list;
};

/// A sorted list without repeated elements.
template <class T>
class KVNSortedSet : public KVNSortedList<T>
{
public:
    /// Does nothing when an equal one is there already.
    void Add(T element) override
    {
        if (!this->Contains(element))
            KVNSortedList<T>::Add(std::move(element));
    }
};
