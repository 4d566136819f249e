/*
 * Binds the two names and the path of a bundled asset to data fields, and checks the names before
 * the header's LoadAsset turns to the bundle loader.
 */
#include "content/loading/VYKAssetBundleResource.h"

#include "engine/data/Fields.h"

void VYKAssetBundleResourceDefinition::DeclareFields(FieldList& fields)
{
    fields.Add("assetBundleName", &VYKAssetBundleResourceDefinition::assetBundleName);
    fields.Add("resourceName", &VYKAssetBundleResourceDefinition::resourceName);
    fields.Add("assetPath", &VYKAssetBundleResourceDefinition::assetPath);
}

bool VYKAssetBundleResourceDefinition::HasNames() const
{
    // At most one message: when both are empty, only the bundle's is logged.
    if (assetBundleName.empty())
        KVNLogger::LogError("Failed to load asset. AssetBundle name was null.");
    else if (resourceName.empty())
        KVNLogger::LogError("Failed to load asset. Resource name was null.");
    return !assetBundleName.empty() && !resourceName.empty();
}
