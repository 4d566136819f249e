#pragma once

#include <memory>
#include <string>
#include <string_view>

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

private:
    std::shared_ptr<const T> _asset;
    bool _isLoaded = true;
};

template <class T>
using KVNAssetPtr = std::shared_ptr<KVNAsset<T>>;

namespace KVNAssetExtensions
{
template <class T>
void UnloadSafely(const std::shared_ptr<T>& handle)
{
    if (handle)
        handle->Unload();
}
}  // namespace KVNAssetExtensions
