#include "engine/world/Material.h"

std::shared_ptr<Material> Material::Copy() const
{
    auto copy = std::make_shared<Material>(look);
    copy->color = color;
    copy->colorAdd = colorAdd;
    copy->mainTexture = mainTexture;
    copy->textureScale = textureScale;
    return copy;
}

Color* Material::FindColor(std::string_view property)
{
    if (property == "_Color")
        return &color;
    if (property == "_ColorAdd" && look == Look::Bright)
        return &colorAdd;
    return nullptr;
}
