#pragma once

#include <array>

#include "engine/motion/Rig.h"
#include "engine/scene/Component.h"
#include "engine/world/Material.h"
#include "engine/world/Mesh.h"

class RigPlayer;

/// A thin light rim round the figure on its object, which parts a dark cat from the dark tray. It is painted behind the
/// figure, in one colour, from the same drawings, and so follows every skin and pose.
///
/// A resting cat is painted anew with every blink, so the rim takes only what can be seen of it: of the body the strips
/// along its outline, which the boxes of the object's colliders tell, and nothing of what lies on face or body, such as
/// eyes and tails.
class CatRim : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    bool isShown = false;

    void DoDraw(Painter& painter) override;

private:
    struct Corner
    {
        /// In the part's drawing, which reaches from 0 to 1.
        Vector2 place;
        /// It is painted further that way, to the right and up along the drawing.
        Vector2 way;
    };
    /// Four corners of a part's drawing.
    struct Piece
    {
        /// The first of the part's own four among the figure's vertices.
        std::size_t part;
        std::array<Corner, 4> corners;
    };

    void FollowFigure(const RigPlayer& figure);
    void TakePieces();
    void TakeBody(const Rig::Part& body, std::size_t part);
    void AddPiece(const Piece& piece);

    Color color{1, 0.953f, 0.863f};
    /// In cells.
    float width = 0.032f;
    Material material{Look::Bright};
    std::shared_ptr<const Rig> rig;
    Mesh silhouette;
    std::vector<Piece> pieces;
};
