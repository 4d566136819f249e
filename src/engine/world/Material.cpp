/*
 * Loads, copies and looks up what a surface is painted with, and works out where the passing light
 * stands. Load fills a material from JSON, where each entry may be left out. FindColor and
 * FindNumber give pointers into the material itself, so writing through them changes it for
 * everyone who shares it; Copy makes one that can be changed alone.
 */
#include "engine/world/Material.h"

#include <nlohmann/json.hpp>

#include "engine/Engine.h"
#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"

// The names that files use for the looks; Load refuses any other.
constexpr auto NamesOf(Look)
{
    using enum Look;
    return std::to_array<EnumName<Look>>(
        {{Plain, "Plain"}, {Bright, "Bright"}, {Cat, "Cat"}, {Shadow, "Shadow"}, {Tiled, "Tiled"}});
}

namespace
{
/// The part of its time that a light needs to cross; then it waits for its next turn.
constexpr float CROSSING_SHARE = 0.4f;
/// As a part of the picture's height.
constexpr float LIGHT_WIDTH = 0.5f;
}  // namespace

std::shared_ptr<Material> Material::Load(const std::string& path)
{
    try
    {
        const Json file = Json::parse(Assets::Read(path));
        const std::optional<Look> look = EnumFromName<Look>(file.value("look", "Plain"));
        if (!look)
            throw FieldError("There is no such look");
        auto material = std::make_shared<Material>(*look);
        material->color = ParseText<Color>(file.value("color", "#FFFFFF"));
        material->gleamSpeed = file.value("gleamSpeed", 0.0f);
        return material;
    }
    catch (const std::exception& problem)
    {
        throw FieldError("Material " + path + ": " + problem.what());
    }
}

// Copies field by field, so a new field must be added here too. The texture itself stays shared.
std::shared_ptr<Material> Material::Copy() const
{
    auto copy = std::make_shared<Material>(look);
    copy->color = color;
    copy->colorAdd = colorAdd;
    copy->mainTexture = mainTexture;
    copy->textureScale = textureScale;
    copy->textureOffset = textureOffset;
    copy->effectToggle = effectToggle;
    copy->gleamSpeed = gleamSpeed;
    return copy;
}

Color* Material::FindColor(std::string_view property)
{
    if (property == "_Color")
        return &color;
    // Only the bright look adds this colour, so the others report that they lack it.
    if (property == "_ColorAdd" && look == Look::Bright)
        return &colorAdd;
    return nullptr;
}

float* Material::FindNumber(std::string_view property)
{
    if (property == "_EffectToggle")
        return &effectToggle;
    if (property == "_GleamSpeed")
        return &gleamSpeed;
    return nullptr;
}

Material::Light Material::LightOver(const Rect& place) const
{
    if (gleamSpeed <= 0)
        return {};
    // Kept in double until the whole turns are gone, so that the fraction stays exact when the
    // clock has run for long.
    const double turns = Engine::instance().clock().Now() * static_cast<double>(gleamSpeed);
    // At a gleamSpeed of 0.5 a turn lasts 2 seconds: the light crosses during the first 0.8, then
    // `way` reaches 1 and nothing shows for 1.2.
    const float way = static_cast<float>(turns - std::floor(turns)) / CROSSING_SHARE;
    if (way >= 1)
        return {};
    // It leans, so it needs room on both sides to come and go.
    const float margin = place.height;
    return {glm::mix(place.xMin() - margin, place.xMax() + margin, way), place.height * LIGHT_WIDTH / 2};
}
