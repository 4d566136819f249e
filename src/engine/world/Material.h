#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Values.h"
#include "engine/scene/Ref.h"

class Texture;

/// How a surface turns its picture and colour into pixels.
enum class Look
{
    Plain,   // picture times colour
    Bright,  // the same, with `_ColorAdd` added: flashes
    Cat,     // red: 1 - strength of the white flash; alpha: opacity of the whole; green and blue say nothing
    Shadow,  // darkens once, however many shadows lie over each other
    Tiled    // the picture repeats `textureScale` times; opaque
};

/// What a mesh or an image is painted with. Shared by whoever holds it: copy it before changing it for one alone.
class Material : public Referable
{
public:
    Material() = default;
    explicit Material(Look look) : look(look) {}
    std::shared_ptr<Material> Copy() const;

    Look look = Look::Plain;
    Color color = Color::white;
    Color colorAdd = Color::clear;
    std::shared_ptr<const Texture> mainTexture;
    Vector2 textureScale{1};
    /// Where a picture that repeats begins, as a part of one copy; it may grow for ever.
    Vector2 textureOffset{0};
    /// Whether the picture takes the colour; 0 or 1.
    float effectToggle = 1;
    /// How often a second a light passes over the picture; at 0 never. For sprites and images.
    float gleamSpeed = 0;

    /// From the assets folder: `{"color": "#FFC93F", "gleamSpeed": 0.3}`. Throws when the file is missing or broken.
    static std::shared_ptr<Material> Load(const std::string& path);

    /// By the names "_Color" and "_ColorAdd"; null for a property that this look doesn't have.
    Color* FindColor(std::string_view property);
    /// By the names "_EffectToggle" and "_GleamSpeed"; null for any other.
    float* FindNumber(std::string_view property);

    /// The light that is just passing over a picture at that place.
    struct Light
    {
        float middle = 0;
        /// 0 while none is passing.
        float halfWidth = 0;
    };
    Light LightOver(const Rect& place) const;
};
