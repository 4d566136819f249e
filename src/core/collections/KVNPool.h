#pragma once

#include <algorithm>
#include <functional>
#include <vector>

/// Keeps idle items for reuse, so that what comes and goes often is not made anew each time. `Item` is a pointer or
/// reference that can be empty; whoever fetched one has it until returning it.
template <class Item>
class KVNPool
{
public:
    using Create = std::function<Item()>;
    using Prepare = std::function<void(const Item&)>;

    /// Needs `Init` before anything else.
    KVNPool() = default;
    /// The last three are told of an item that is destroyed, fetched or returned, and may be missing.
    explicit KVNPool(Create create, Prepare destroy = {}, Prepare fetch = {}, Prepare release = {})
    {
        Init(std::move(create), std::move(destroy), std::move(fetch), std::move(release));
    }
    /// Begins anew. Idle items are dropped, and nobody is told of them.
    void Init(Create newCreate, Prepare newDestroy = {}, Prepare newFetch = {}, Prepare newRelease = {})
    {
        create = std::move(newCreate);
        destroy = std::move(newDestroy);
        fetch = std::move(newFetch);
        release = std::move(newRelease);
        idle.clear();
    }

    /// How many are idle.
    int Count() const { return static_cast<int>(idle.size()); }

    void Prepopulate(int count)
    {
        for (; count > 0; --count)
            idle.push_back(create());
    }

    /// The one returned last, or a new one.
    Item Fetch()
    {
        Item item{};
        if (!idle.empty())
        {
            item = std::move(idle.back());
            idle.pop_back();
        }
        if (!item)
            item = create();
        if (fetch)
            fetch(item);
        return item;
    }

    void Return(Item item)
    {
        if (!item)
            return;
        if (release)
            release(item);
        idle.push_back(std::move(item));
    }

    void Clear()
    {
        while (!idle.empty())
        {
            const Item item = std::move(idle.back());
            idle.pop_back();
            if (destroy)
                destroy(item);
        }
    }

    /// Every idle item, the one returned last first.
    void PerformOnEach(const Prepare& perform) const { std::for_each(idle.rbegin(), idle.rend(), perform); }

private:
    Create create;
    Prepare destroy, fetch, release;
    std::vector<Item> idle;
};
