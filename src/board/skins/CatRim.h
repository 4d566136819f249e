#pragma once

#include "engine/scene/Component.h"
#include "engine/world/Material.h"
#include "engine/world/Mesh.h"

class RigPlayer;
struct Rig;

/// A thin light rim round the figure on its object, which parts a dark cat from the dark tray. It is the figure's own
/// mesh in one colour and a little larger, so it follows every skin and pose. What lies on the face or the body stays
/// out of it, eyes and tails among them: nobody would see it, and it would be painted with every movement.
class CatRim : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    bool isShown = false;

    void DoDraw(Painter& painter) override;

private:
    struct Part
    {
        /// The first of its four among the figure's vertices.
        std::size_t corner;
        bool isRound;
    };

    void FollowFigure(const RigPlayer& figure);
    void TakeParts();
    void AddShiftedCopies(const Vector3* corners);
    void AddEnlarged(const Vector3* corners);

    Color color{1, 0.953f, 0.863f};
    /// In cells.
    float width = 0.032f;
    Material material{Look::Bright};
    std::shared_ptr<const Rig> rig;
    Mesh silhouette;
    std::vector<Part> parts;
};
