/*
 * Builds a month's trophy from layered images that share a material and a tint. Initialize sets
 * the material anew but loads a texture just for images that have none, and the wreath's parts
 * when they are first wanted. LoadSpriteIntoUIImage keeps the handles in loadedAssets, which
 * CleanupMemory unloads, at the latest when the component is destroyed.
 */
#include "daily/trophies/VYKTrophyMonthView.h"

#include "core/flow/KVNLogger.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKTrophyMonthView);

using TrophyType = VYKDailyChallengeTrophyType;

void VYKTrophyMonthView::DeclareFields(FieldList& fields)
{
    fields.Add("month", &VYKTrophyMonthView::_month);
    fields.Add("bgTint", &VYKTrophyMonthView::bgTint);
    fields.Need("trophyBG", &VYKTrophyMonthView::trophyBG);
    fields.Need("wreathLeft", &VYKTrophyMonthView::wreathLeft);
    fields.Need("wreathRight", &VYKTrophyMonthView::wreathRight);
    fields.Need("crownTop", &VYKTrophyMonthView::crownTop);
    fields.Need("trophyMain", &VYKTrophyMonthView::trophyMain);
    fields.Add("standType", &VYKTrophyMonthView::standType);
    fields.Need("trophyStand", &VYKTrophyMonthView::trophyStand);
    fields.Add("tintColor", &VYKTrophyMonthView::_tintColor);
}

void VYKTrophyMonthView::Initialize(const VYKTrophyMonthConfig& config, TrophyType color, bool isWreathVisible)
{
    // Outside the texture checks, so a second call can turn a Bronze trophy into Gold without
    // loading again. The backdrop keeps its own material.
    for (const auto& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->SetMaterial(config.GetMaterialForTrophyType(color));

    if (!trophyMain->texture())
        LoadSpriteIntoUIImage(*trophyMain, config.LoadTrophyTexture(_month));
    if (!trophyStand->texture())
        LoadSpriteIntoUIImage(*trophyStand, config.LoadTrophyStandTexture(standType));
    if (isWreathVisible)
        LoadWreath(config);

    // Parts are hidden, not unloaded, so a wreath wanted again later is there at once.
    for (const auto& part : {wreathLeft, wreathRight, trophyBG, crownTop})
        part->SetEnabled(isWreathVisible);
    ApplyTintColor();
}

void VYKTrophyMonthView::LoadWreath(const VYKTrophyMonthConfig& config)
{
    for (const auto& half : {wreathLeft, wreathRight})
        if (!half->texture())
            LoadSpriteIntoUIImage(*half, config.LoadWreathTexture(_month));
    if (!crownTop->texture())
        LoadSpriteIntoUIImage(*crownTop, config.LoadCrownTexture());
    if (!trophyBG->texture())
        LoadSpriteIntoUIImage(*trophyBG, config.LoadBackgroundTexture());
}

void VYKTrophyMonthView::SetTintColor(Color color)
{
    const Vector4 change(
        color.r - _tintColor.r, color.g - _tintColor.g, color.b - _tintColor.b, color.a - _tintColor.a);
    // The squared distance of 1e-10 means 0.00001 in colour: one step of 1/255 gives about
    // 0.000015 squared and passes. Since _tintColor stays as it was on a skip, tiny steps add up
    // until they count.
    if (glm::dot(change, change) < 1e-10f)
        return;
    _tintColor = color;
    ApplyTintColor();
}

void VYKTrophyMonthView::ApplyTintColor()
{
    for (const auto& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->SetColor(_tintColor);
    // The backdrop multiplies its own blue by the tint: white leaves it as it is, and a tint of
    // 0.5 turns its red of 0.204 into 0.102.
    trophyBG->SetColor(bgTint * _tintColor);
}

void VYKTrophyMonthView::LoadSpriteIntoUIImage(RawImage& image, KVNAssetPtr<Texture> handle)
{
    // After a failed load the image has still no texture, so the next Initialize tries again.
    if (!handle || !handle->asset())
        return;
    image.SetTexture(handle->asset());
    loadedAssets.push_back(std::move(handle));
}

void VYKTrophyMonthView::CleanupMemory()
{
    // The list is emptied before the unloading, so a second call, such as the one on destruction,
    // unloads nothing twice.
    for (const auto& handle : std::exchange(loadedAssets, {}))
        KVNAssetExtensions::UnloadSafely(handle);
}

TrophyType VYKTrophyMonthView::ConvertDailyChallengeTrophyToViewColor(TrophyType type)
{
    // A range check, so Bronze and Gold must stay the lowest and highest trophy in the enum.
    if (type >= TrophyType::Bronze && type <= TrophyType::Gold)
        return type;
    KVNLogger::LogErrorFormat("Unable to convert VYKDailyChallengeTrophyType {0}", type);
    return TrophyType::None;
}
