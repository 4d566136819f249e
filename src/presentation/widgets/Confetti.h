#pragma once

#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

/// Throws small pictures whenever it is switched on. The air soon stops them, and they flutter down.
///
/// None ever leaves its rectangle: they dwindle as they come near the edge. Places and ways are told as shares of the
/// rectangle, from its lower left corner, so that one throw suits every shape of screen.
class Confetti : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Around each piece that is to be seen now, in the object's own space.
    std::vector<Rect> shownPlaces() const;

    void DoEnable() override;
    void DoFrame(float deltaTime) override { seconds += deltaTime; }
    void DoDraw(Painter& painter) override;

private:
    struct Piece
    {
        float startTime;
        Vector2 start, way;
        float size, fallSpeed;
        /// Radians a second, and where in its swing it begins.
        float spin, phase;
    };
    struct Pose
    {
        Vector2 place;
        float size, angle;
        /// Less than 1 while it is seen from the side.
        float width;
    };

    Piece MakePiece(int index) const;
    Pose PoseOf(const Piece& piece) const;

    /// White pictures; each piece gets one of them, and one of the colours.
    std::vector<SpritePtr> sprites;
    std::vector<Color> colors{Color::white};
    int numPieces = 60;
    /// Of the largest piece, in units.
    float size = 110;
    /// Where they start.
    Rect source{0.5f, 0.5f, 0, 0};
    /// How far they are thrown at most, across and upwards.
    Vector2 reach{0.5f};
    /// Units a second.
    float fallSpeed = 400;
    /// After the delay new ones come for the duration; each of them stays for its lifetime.
    float delay = 0, duration = 0, lifetime = 1.4f;

    std::vector<Piece> pieces;
    float seconds = 0;
};
