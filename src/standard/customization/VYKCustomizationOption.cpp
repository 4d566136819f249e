/*
 * Works out which part of a background is shown, whether it is turned, and which textures are
 * loaded for it. The crop offsets feed GetUVRect, which serves both the background and its
 * thumbnail. QuadFit needs two methods to agree: GetUVRect asks for two copies each way, and
 * LoadBackground supplies a texture that mirrors at its edges.
 */
#include "standard/customization/VYKCustomizationOption.h"

#include "content/loading/KVNResourcesAssetLoader.h"
#include "engine/scene/SceneObject.h"

REGISTER_DATA(VYKResourcesBackgroundOption);

void VYKCustomizationOption::DeclareFields(FieldList& fields)
{
    // Static functions do not chain by themselves: without this call the inherited fields would
    // not be bound.
    DataObject::DeclareFields(fields);
    fields.Add("uniqueId", &VYKCustomizationOption::uniqueId);
    fields.Add("sortNumber", &VYKCustomizationOption::sortNumber);
}

void VYKBackgroundOption::DeclareFields(FieldList& fields)
{
    VYKCustomizationOption::DeclareFields(fields);
    fields.Add("scaleMode", &VYKBackgroundOption::scaleMode);
    fields.Add("rotationMode", &VYKBackgroundOption::rotationMode);
    fields.Add("portraitCropMode", &VYKBackgroundOption::portraitCropMode);
    fields.Add("landscapeCropMode", &VYKBackgroundOption::landscapeCropMode);
}

float VYKBackgroundOption::GetPortraitCropOffset() const
{
    using enum BgPortraitCropMode;
    // The share of the cut-off width that lies to the left of the visible part: 0 keeps the left
    // edge, 1 the right.
    return portraitCropMode == Left ? 0 : portraitCropMode == Right ? 1 : 0.5f;
}

float VYKBackgroundOption::GetLandscapeCropOffset() const
{
    using enum BgLandscapeCropMode;
    return landscapeCropMode == Bottom ? 0 : landscapeCropMode == Top ? 1 : 0.5f;
}

Rect VYKBackgroundOption::GetUVRectForBackground(float targetWidth, float targetHeight) const
{
    return GetUVRect(scaleMode, targetWidth, targetHeight);
}

Rect VYKBackgroundOption::GetUVRectForThumbnails(float targetWidth, float targetHeight) const
{
    return GetUVRect(scaleMode, targetWidth, targetHeight);
}

Rect VYKBackgroundOption::GetUVRect(BgScaleMode mode, float targetWidth, float targetHeight) const
{
    // Coordinates up to 2 run past the edge of the texture, so what appears there depends on its
    // wrap mode.
    if (mode == BgScaleMode::QuadFit)
        return {0, 0, 2, 2};
    // Sizes of zero or less also end here, which keeps the divisions below from dividing by zero.
    if (mode == BgScaleMode::ScaleToFit || targetWidth <= 0 || targetHeight <= 0)
        return {0, 0, 1, 1};
    // A target of 1600 by 800 gives a height of 0.5. Bottom then yields {0, 0, 1, 0.5}, Center
    // starts at 0.25 and Top at 0.5. Only the target's shape counts, so a square picture keeps its
    // proportions.
    if (const float height = targetHeight / targetWidth; height < 1)
        return {0, (1 - height) * GetLandscapeCropOffset(), 1, height};
    // A target of 800 by 1600 gives a width of 0.5, and Center yields {0.25, 0, 0.5, 1}. A square
    // target gives 1 and shows everything.
    const float width = targetWidth / targetHeight;
    return {(1 - width) * GetPortraitCropOffset(), 0, width, 1};
}

bool VYKBackgroundOption::RotateBackgroundIfNeeded(float width, float height, SceneObject* target) const
{
    // A square place does not count as landscape.
    const bool isOnItsSide = rotationMode == BgRotationMode::RotateInLandscape && width > height;
    if (target)
        target->SetLocalEulerAngles({0, 0, isOnItsSide ? -90 : 0});
    return isOnItsSide;
}

void VYKResourcesBackgroundOption::DeclareFields(FieldList& fields)
{
    VYKBackgroundOption::DeclareFields(fields);
    fields.Add("background", &VYKResourcesBackgroundOption::background);
    fields.Add("thumbnail", &VYKResourcesBackgroundOption::thumbnail);
}

KVNAssetPtr<Texture> VYKResourcesBackgroundOption::LoadBackground() const
{
    // A failed load is handed on as it is, and modes other than QuadFit use the loaded asset
    // directly.
    const KVNAssetPtr<Texture> loaded = KVNResourcesAssetLoader::LoadAsset<Texture>(background.assetPath());
    if (!loaded || !loaded->asset() || scaleMode != BgScaleMode::QuadFit)
        return loaded;
    // A texture of its own: others may show the same file, such as the thumbnail, and not mirrored.
    TexturePtr mirrored;
    AssetFile::Read(loaded->asset()->name(), mirrored);
    mirrored->wrapMode = TextureWrapMode::Mirror;
    return std::make_shared<KVNRuntimeAsset<Texture>>(mirrored);
}

KVNAssetPtr<Texture> VYKResourcesBackgroundOption::LoadThumbnail() const
{
    return KVNResourcesAssetLoader::LoadAsset<Texture>(thumbnail.assetPath());
}
