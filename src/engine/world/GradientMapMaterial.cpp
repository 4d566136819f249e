/*
 * Recolours the greys of a picture along a gradient. Load reads the colours from a JSON file and
 * hands them to the constructor, which insists on two or more. Recolor works on the pixels in
 * place: it builds a table with one entry for each of the 256 greys, then looks up every pixel
 * that is visible and nearly grey.
 */
#include "engine/world/GradientMapMaterial.h"

#include <algorithm>
#include <array>

#include <nlohmann/json.hpp>

#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"
#include "engine/pictures/Pixels.h"

namespace
{
/// A pixel whose channels lie this far apart keeps its colour. Between that and grey both are mixed, so that edges stay
/// smooth.
constexpr int FULL_CHROMA = 24;

using Table = std::array<glm::ivec3, 256>;

// Needs at least two colours, since the size less 2 would wrap round below that.
Table TableOf(const std::vector<Color>& colors)
{
    Table table;
    for (std::size_t grey = 0; grey < table.size(); ++grey)
    {
        const float place = static_cast<float>(grey * (colors.size() - 1)) / 255;
        // Grey 255 lands exactly on the last colour, which has none after it. With three colours
        // its place is 2, so `below` is held at 1 and the mix is 1.
        const std::size_t below = std::min(static_cast<std::size_t>(place), colors.size() - 2);
        const Color color = Mix(colors[below], colors[below + 1], place - static_cast<float>(below));
        table[grey] = glm::round(Vector3(color.r, color.g, color.b) * 255.0f);
    }
    return table;
}
}  // namespace

std::shared_ptr<GradientMapMaterial> GradientMapMaterial::Load(const std::string& path)
{
    try
    {
        const Json file = Json::parse(Assets::Read(path));
        std::vector<Color> colors;
        for (const Json& color : file.at("colors"))
            colors.push_back(ParseText<Color>(color.get<std::string>()));
        return std::make_shared<GradientMapMaterial>(std::move(colors));
    }
    catch (const std::exception& problem)
    {
        // Wraps whatever went wrong, a bad colour or too few of them included, so that the message
        // names the file.
        throw FieldError("Material " + path + ": " + problem.what());
    }
}

GradientMapMaterial::GradientMapMaterial(std::vector<Color> colors) : _colors(std::move(colors))
{
    if (_colors.size() < 2)
        throw std::invalid_argument("A gradient needs at least two colours");
}

void GradientMapMaterial::Recolor(Pixels& picture, const std::vector<Color>& colors)
{
    const Table table = TableOf(colors);
    for (std::size_t index = 0; index < picture.bytes.size(); index += 4)
    {
        std::uint8_t* pixel = &picture.bytes[index];
        const auto [least, most] = std::minmax({pixel[0], pixel[1], pixel[2]});
        const int chroma = most - least;
        // Clear pixels show nothing, and coloured ones keep what they have.
        if (pixel[3] == 0 || chroma >= FULL_CHROMA)
            continue;
        // The middle between the weakest and strongest channel stands for the grey. At a chroma of
        // 6 the result is 18 parts table colour and 6 parts old colour, out of 24.
        const glm::ivec3& mapped = table[static_cast<std::size_t>(least + chroma / 2)];
        for (int part = 0; part < 3; ++part)
            pixel[part] =
                static_cast<std::uint8_t>((mapped[part] * (FULL_CHROMA - chroma) + pixel[part] * chroma) / FULL_CHROMA);
    }
}
