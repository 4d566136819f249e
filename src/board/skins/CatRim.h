#pragma once

#include "engine/scene/Component.h"
#include "engine/world/Material.h"
#include "engine/world/Mesh.h"

class RigPlayer;
struct Rig;

/// A thin light rim round the figure on its object, which parts a dark cat from the dark tray. It is the figure's own
/// mesh in one colour, a little to each side, so it follows every skin and pose. What lies on the face or the body
/// stays out of it, eyes and tails among them: nobody would see it, and it would be painted four times with every
/// movement.
class CatRim : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    bool isShown = false;

    void DoDraw(Painter& painter) override;

private:
    void FollowFigure(const RigPlayer& figure);
    void TakeParts();

    Color color{1, 0.953f, 0.863f};
    /// In cells.
    float width = 0.032f;
    Material material{Look::Bright};
    std::shared_ptr<const Rig> rig;
    Mesh silhouette;
    /// Which of the figure's vertices it takes.
    std::vector<std::size_t> corners;
};
