/*
 * Builds a skin in code from the cells of a cat's shape. Each covered cell becomes one part of a
 * rig and one box collider on the same model object. The rig then goes to a player on that object,
 * and the caller gets the skin's interface.
 */
#include "board/cats/PlainBlock.h"

#include "board/skins/NimbrelBlockSkinInterface.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"

namespace
{
std::shared_ptr<Material> PlainMaterial()
{
    Pixels grey(1, 1);
    // One opaque pixel of bluish grey, as red, green, blue and alpha.
    grey.bytes = {143, 166, 200, 255};
    auto material = std::make_shared<Material>(Look::Cat);
    material->mainTexture = Texture::FromPixels("plain block", std::move(grey));
    return material;
}

/// The middles of the covered cells, in the cat's own space.
std::vector<Vector2> CellsOf(const KVN2DBoolArray& shape)
{
    std::vector<Vector2> cells;
    // Rows run downwards while y grows upwards: the cell at x 2, y 1 has its middle at (2.5,
    // -1.5).
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
            if (shape.At(x, y))
                cells.push_back({static_cast<float>(x) + 0.5f, -static_cast<float>(y) - 0.5f});
    return cells;
}
}  // namespace

NimbrelSkinInterface& MakePlainBlock(const CatDefinition& baseDefinition, SceneObject& parent)
{
    // Less than half a cell, so that neighbours show a gap of 0.06 between them.
    constexpr float HALF_SIZE = 0.47f;

    SceneObject& skin = parent.AddChild("plain_block");
    SceneObject& model = skin.AddChild("offset").AddChild("model");
    model.layer = Layers::IndexOf("Cats");

    auto rig = std::make_shared<Rig>();
    rig->material = PlainMaterial();
    for (const Vector2 cell : CellsOf(baseDefinition.shape()))
    {
        const Vector2 across{HALF_SIZE, 0}, up{0, HALF_SIZE};
        rig->parts.push_back({.name = "cell", .pivot = cell, .ribs = {{cell - across, up}, {cell + across, up}}});
        // Two ribs with two ends each make four corners, and all of them take the middle of the
        // single pixel.
        rig->uv.insert(rig->uv.end(), 4, Vector2(0.5f));

        // The collider fills the whole cell, unlike the drawn square, so a touch between two cells
        // still hits the cat.
        auto& collider = model.AddComponent<BoxCollider>();
        collider.center = {cell, 0};
        collider.size = {1, 1, 1};
    }
    model.AddComponent<MeshRenderer>();
    model.AddComponent<RigPlayer>().SetRig(std::move(rig));
    return skin.AddComponent<NimbrelBlockSkinInterface>();
}
