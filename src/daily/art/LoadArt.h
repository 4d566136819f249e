#pragma once

#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "core/flow/KVNLogger.h"

/// From a bundle. The loader says nothing of a name that the bundle lacks; here that is an error in the data, and is
/// logged. The handle is null without the bundle, and empty without the asset.
template <class T>
KVNAssetPtr<T> LoadArt(const std::string& bundle, const std::string& name)
{
    KVNAssetPtr<T> handle = KVNAssetBundleAssetLoader::LoadAsset<T>(bundle, name);
    if (handle && !handle->asset())
        KVNLogger::LogErrorFormat("The bundle {0} has no {1}", bundle, name);
    return handle;
}
