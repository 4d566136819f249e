#pragma once

#include "content/loading/KVNAsset.h"
#include "core/values/KVNStringBackedAsset.h"
#include "engine/data/DataObject.h"
#include "engine/data/EnumNames.h"
#include "engine/pictures/Texture.h"

class SceneObject;

/// Something that a player may choose, such as a background.
class VYKCustomizationOption : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    /// Among the options of all categories.
    int uniqueId = 0;
    /// Its place in the picker.
    int sortNumber = 0;
};

/// A picture to lie behind something, whatever the shape of that.
class VYKBackgroundOption : public VYKCustomizationOption
{
public:
    enum class BgScaleMode
    {
        Crop,
        /// Whole, and stretched.
        ScaleToFit,
        /// Four times, mirrored at its edges.
        QuadFit
    };
    enum class BgRotationMode
    {
        DontRotate,
        RotateInLandscape
    };
    // Which part stays when it is cropped.
    enum class BgPortraitCropMode
    {
        Center,
        Left,
        Right
    };
    enum class BgLandscapeCropMode
    {
        Bottom,
        Center,
        Top
    };

    static void DeclareFields(FieldList& fields);

    // Null when there is none.
    virtual KVNAssetPtr<Texture> LoadBackground() const = 0;
    virtual KVNAssetPtr<Texture> LoadThumbnail() const = 0;
    /// The part that a `RawImage` of that size shows.
    virtual Rect GetUVRectForBackground(float targetWidth, float targetHeight) const;
    virtual Rect GetUVRectForThumbnails(float targetWidth, float targetHeight) const;
    // From 0 to 1.
    float GetPortraitCropOffset() const;
    float GetLandscapeCropOffset() const;
    /// Whether it lies on its side in a place of that size. The target, which may be null, is turned that way or back.
    bool RotateBackgroundIfNeeded(float width, float height, SceneObject* target) const;

    BgScaleMode scaleMode = BgScaleMode::Crop;
    BgRotationMode rotationMode = BgRotationMode::DontRotate;
    BgPortraitCropMode portraitCropMode = BgPortraitCropMode::Center;
    BgLandscapeCropMode landscapeCropMode = BgLandscapeCropMode::Bottom;

protected:
    Rect GetUVRect(BgScaleMode mode, float targetWidth, float targetHeight) const;
};

/// A background that comes with the game.
class VYKResourcesBackgroundOption : public VYKBackgroundOption
{
public:
    static void DeclareFields(FieldList& fields);

    KVNAssetPtr<Texture> LoadBackground() const override;
    KVNAssetPtr<Texture> LoadThumbnail() const override;

    KVNStringBackedTextureAsset background, thumbnail;
};

constexpr auto NamesOf(VYKBackgroundOption::BgScaleMode)
{
    using enum VYKBackgroundOption::BgScaleMode;
    return std::to_array<EnumName<VYKBackgroundOption::BgScaleMode>>(
        {{Crop, "Crop"}, {ScaleToFit, "ScaleToFit"}, {QuadFit, "QuadFit"}});
}

constexpr auto NamesOf(VYKBackgroundOption::BgRotationMode)
{
    using enum VYKBackgroundOption::BgRotationMode;
    return std::to_array<EnumName<VYKBackgroundOption::BgRotationMode>>(
        {{DontRotate, "DontRotate"}, {RotateInLandscape, "RotateInLandscape"}});
}

constexpr auto NamesOf(VYKBackgroundOption::BgPortraitCropMode)
{
    using enum VYKBackgroundOption::BgPortraitCropMode;
    return std::to_array<EnumName<VYKBackgroundOption::BgPortraitCropMode>>(
        {{Center, "Center"}, {Left, "Left"}, {Right, "Right"}});
}

constexpr auto NamesOf(VYKBackgroundOption::BgLandscapeCropMode)
{
    using enum VYKBackgroundOption::BgLandscapeCropMode;
    return std::to_array<EnumName<VYKBackgroundOption::BgLandscapeCropMode>>(
        {{Bottom, "Bottom"}, {Center, "Center"}, {Top, "Top"}});
}
