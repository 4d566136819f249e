#pragma once

#include <memory>
#include <optional>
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

    /// By the names "_Color" and "_ColorAdd"; null for a property that this look doesn't have.
    Color* FindColor(std::string_view property);
};
