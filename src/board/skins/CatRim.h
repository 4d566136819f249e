#pragma once

#include "engine/scene/Component.h"
#include "engine/world/Material.h"
#include "engine/world/Mesh.h"

class RigPlayer;
struct Rig;

/// A thin light rim round the figure on its object, which parts a dark cat from the dark tray. It is the figure's own
/// mesh in one colour, a little to each side, so it follows every skin and pose. What lies on the face stays out of it:
/// nobody would see it, and a software driver would paint it four times whenever the cat blinks.
class CatRim : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    bool isShown = false;

    void DoDraw(Painter& painter) override;

private:
    void FollowFigure(const RigPlayer& figure);
    void TakeTriangles(const Mesh& figure);

    Color color{1, 0.953f, 0.863f};
    /// In cells.
    float width = 0.032f;
    Material material{Look::Bright};
    std::shared_ptr<const Rig> rig;
    Mesh silhouette;
};
