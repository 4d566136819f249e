#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/values/KVNTextFormat.h"
#include "engine/basics/Guard.h"

/// What a loaded asset is handed out in. It counts as one user of the asset until it is unloaded or goes; the asset
/// itself is shared.
///
/// `asset` is null when there is nothing of that kind under the name.
template <class T>
class KVNAsset
{
public:
    virtual ~KVNAsset() = default;
    KVNAsset(const KVNAsset&) = delete;

    const std::shared_ptr<const T>& asset() const { return _asset; }
    bool isLoaded() const { return _isLoaded; }

    /// For the log.
    virtual std::string ToString() const = 0;

    /// Only the first call does anything.
    void Unload()
    {
        if (!_isLoaded)
            return;
        _isLoaded = false;
        _asset.reset();
        PerformMemoryCleanup();
    }

protected:
    explicit KVNAsset(std::shared_ptr<const T> asset) : _asset(std::move(asset)) {}

    /// Tells the loader that this user is gone.
    virtual void PerformMemoryCleanup() = 0;
    static std::string AssetTypeName() { return TypeName(typeid(T)); }

private:
    std::shared_ptr<const T> _asset;
    bool _isLoaded = true;
};

template <class T>
using KVNAssetPtr = std::shared_ptr<KVNAsset<T>>;

/// Holds what was made while the game runs, and is its only user.
template <class T>
class KVNRuntimeAsset : public KVNAsset<T>
{
public:
    explicit KVNRuntimeAsset(std::shared_ptr<const T> asset) : KVNAsset<T>(std::move(asset)) {}

    std::string ToString() const override
    {
        return FormatText("[KVNRuntimeAsset-Asset:{0}-Type:{1}-Loaded:{2}", this->asset() ? this->AssetTypeName() : "",
            this->AssetTypeName(), this->isLoaded());
    }

private:
    void PerformMemoryCleanup() override {}
};

namespace KVNAssetExtensions
{
template <class T>
void UnloadSafely(const std::shared_ptr<T>& handle)
{
    if (handle)
        handle->Unload();
}
}  // namespace KVNAssetExtensions
