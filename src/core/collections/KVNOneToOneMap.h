#pragma once

#include <functional>
#include <map>
#include <vector>

/// Pairs in which each first has one second and the other way round.
template <class First, class Second>
class KVNOneToOneMap
{
public:
    /// False, and nothing changes, when one of the two has a partner already.
    bool Add(const First& first, const Second& second)
    {
        if (ContainsFirst(first) || ContainsSecond(second))
            return false;
        firstToSecond.emplace(first, second);
        secondToFirst.emplace(second, first);
        return true;
    }

    int Count() const { return static_cast<int>(firstToSecond.size()); }
    bool ContainsFirst(const First& first) const { return firstToSecond.contains(first); }
    bool ContainsSecond(const Second& second) const { return secondToFirst.contains(second); }
    /// The type's default for one without a partner.
    Second GetSecond(const First& first) const { return PartnerOf(first, firstToSecond); }
    First GetFirst(const Second& second) const { return PartnerOf(second, secondToFirst); }

    /// Removes the pair. Throws `std::out_of_range` when there is none. By value: the key may lie in what is removed.
    void RemoveFirst(First first)
    {
        secondToFirst.erase(firstToSecond.at(first));
        firstToSecond.erase(first);
    }
    void RemoveSecond(const Second& second) { RemoveFirst(secondToFirst.at(second)); }
    void Clear()
    {
        firstToSecond.clear();
        secondToFirst.clear();
    }

    void ExecuteOnEachFirst(const std::function<void(const First&)>& execute) const
    {
        for (const auto& pair : firstToSecond)
            execute(pair.first);
    }
    void ExecuteOnEachSecond(const std::function<void(const Second&)>& execute) const
    {
        for (const auto& pair : secondToFirst)
            execute(pair.first);
    }
    void FillWithFirsts(std::vector<First>& toFill) const
    {
        ExecuteOnEachFirst([&](const First& first) { toFill.push_back(first); });
    }
    void FillWithSeconds(std::vector<Second>& toFill) const
    {
        ExecuteOnEachSecond([&](const Second& second) { toFill.push_back(second); });
    }

private:
    template <class Key, class Partner>
    static Partner PartnerOf(const Key& key, const std::map<Key, Partner>& partners)
    {
        const auto found = partners.find(key);
        return found == partners.end() ? Partner() : found->second;
    }

    std::map<First, Second> firstToSecond;
    std::map<Second, First> secondToFirst;
};
