#pragma once

#include <functional>
#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>

#include "engine/Engine.h"

/// What a loader remembers of a loaded asset.
struct KVNAssetReferenceBase
{
    virtual ~KVNAssetReferenceBase() = default;

    int refCount = 0;
    std::string refKey;
    /// When it may be destroyed, once nobody uses it.
    double destroyTimestamp = 0;
};

/// Counts the users of a loader's assets. One that has lost its last user stays a moment longer, so that a screen which
/// gives a picture back and takes it again in the next frame finds it still there.
template <class Reference>
class KVNAssetReferenceCounter
{
public:
    using Destroy = std::function<void(Reference&)>;

    static constexpr float DEFAULT_TIME_BEFORE_DESTRUCTION = 0.1f;

    explicit KVNAssetReferenceCounter(
        Destroy destroy = {}, float timeBeforeDestruction = DEFAULT_TIME_BEFORE_DESTRUCTION)
        : destroy(std::move(destroy)), timeBeforeReferenceDestruction(timeBeforeDestruction)
    {
    }

    /// How many are there, used or not.
    int Count() const { return static_cast<int>(assetReferences.size()); }

    template <class Action>
    void ExecuteForEachReference(Action&& action) const
    {
        for (const auto& [key, reference] : assetReferences)
            action(std::as_const(*reference));
    }

    /// Null when the asset isn't loaded.
    Reference* GetReferenceAndIncrementForKey(const std::string& key)
    {
        const auto found = assetReferences.find(key);
        if (found == assetReferences.end())
            return nullptr;
        ++found->second->refCount;
        return found->second.get();
    }

    /// With its first user. One that is there already stays as it is.
    Reference& AddReferenceForKey(const std::string& key, std::unique_ptr<Reference> reference)
    {
        const auto [entry, isNew] = assetReferences.try_emplace(key, std::move(reference));
        if (isNew)
        {
            entry->second->refKey = key;
            entry->second->refCount = 1;
        }
        return *entry->second;
    }

    void DecrementReferenceForKey(const std::string& key)
    {
        const auto found = assetReferences.find(key);
        if (found == assetReferences.end() || found->second->refCount == 0 || --found->second->refCount > 0)
            return;

        Reference* const reference = found->second.get();
        reference->destroyTimestamp = Engine::instance().clock().Now() + timeBeforeReferenceDestruction;
        oldAssetReferences.remove(reference);
        oldAssetReferences.push_back(reference);
        CheckNextFrame();
    }

private:
    void CheckNextFrame()
    {
        if (std::exchange(isCheckOrdered, true))
            return;
        Engine::instance().CallNextFrame(
            [this]
            {
                isCheckOrdered = false;
                DestroyWhatIsDue();
            });
    }

    void DestroyWhatIsDue()
    {
        const double now = Engine::instance().clock().Now();
        while (!oldAssetReferences.empty())
        {
            Reference* const oldest = oldAssetReferences.front();
            if (oldest->refCount == 0 && oldest->destroyTimestamp > now)
                break;
            oldAssetReferences.pop_front();
            if (oldest->refCount > 0)
                continue;

            // Destroying may release other assets, even here: everything is in order before it begins.
            const auto gone = assetReferences.extract(oldest->refKey);
            if (destroy)
                destroy(*gone.mapped());
        }
        if (!oldAssetReferences.empty())
            CheckNextFrame();
    }

    Destroy destroy;
    float timeBeforeReferenceDestruction;
    std::unordered_map<std::string, std::unique_ptr<Reference>> assetReferences;
    /// Those that lost their last user, the first one first.
    std::list<Reference*> oldAssetReferences;
    bool isCheckOrdered = false;
};
