#pragma once

#include <string>
#include <vector>

#include "engine/world/Material.h"

struct Pixels;

/// Gives the greys of a picture other colours, and leaves alone what has a colour of its own. So one drawing serves
/// for bronze, silver and gold. For images; meshes ignore it.
///
/// Its file lists what the greys become, evenly spaced from black to white: `{"colors": ["#4A2414", "#FFFCE8"]}`.
class GradientMapMaterial : public Material
{
public:
    /// From the assets folder. Throws when the file is missing or broken.
    static std::shared_ptr<GradientMapMaterial> Load(const std::string& path);
    /// Throws with fewer than two colours.
    explicit GradientMapMaterial(std::vector<Color> colors);

    const std::vector<Color>& colors() const { return _colors; }
    static void Recolor(Pixels& picture, const std::vector<Color>& colors);

private:
    std::vector<Color> _colors;
};
