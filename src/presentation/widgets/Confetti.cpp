/*
 * Draws a burst of confetti whose motion is a pure function of time. Enabling rolls the random
 * traits of all pieces once; after that only the clock moves on, and PoseOf works out from it
 * where a piece is. Drawing and shownPlaces both go through PoseOf, so they agree.
 */
#include "presentation/widgets/Confetti.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(Confetti);

namespace
{
constexpr float FULL_TURN = 2 * std::numbers::pi_v<float>;
/// How quickly the air takes a throw's speed, and gravity gives the falling one, a second.
constexpr float BRAKING = 5, GRAVITY = 1.6f;
/// Seconds in which a piece grows at its start and dwindles at its end.
constexpr float GROWING = 0.08f, DWINDLING = 0.35f;

// Negative when the point lies outside.
float DistanceFromEdge(Vector2 point, const Rect& room)
{
    return std::min({point.x - room.xMin(), room.xMax() - point.x, point.y - room.yMin(), room.yMax() - point.y});
}
}  // namespace

void Confetti::DeclareFields(FieldList& fields)
{
    fields.Add("sprites", &Confetti::sprites);
    fields.Add("colors", &Confetti::colors);
    fields.Add("numPieces", &Confetti::numPieces);
    fields.Add("size", &Confetti::size);
    fields.Add("source", &Confetti::source);
    fields.Add("reach", &Confetti::reach);
    fields.Add("fallSpeed", &Confetti::fallSpeed);
    fields.Add("delay", &Confetti::delay);
    fields.Add("duration", &Confetti::duration);
    fields.Add("lifetime", &Confetti::lifetime);
}

void Confetti::DoEnable()
{
    seconds = 0;
    pieces.clear();
    // Drawing divides by both counts, so without pictures or colours there must be no pieces.
    if (sprites.empty() || colors.empty())
        return;
    for (int index = 0; index < numPieces; ++index)
        pieces.push_back(MakePiece(index));
}

Confetti::Piece Confetti::MakePiece(int index) const
{
    // Steps of the golden ratio spread them evenly, where random places would leave clumps and holes.
    const float share =
        std::fmod(static_cast<float>(index) * std::numbers::phi_v<float> + Random::Float(0, 0.1f), 1.0f);
    const Vector2 direction(std::cos(share * FULL_TURN), std::sin(share * FULL_TURN));
    // Starts are spread evenly: with a duration of 2 and 60 pieces, piece 30 comes 1 second after
    // the delay. The square root keeps the throws from crowding near the middle, as an even roll
    // would; they reach from about 0.39 to 1 of the full way. Neighbours spin in opposite
    // directions.
    return {.startTime = delay + duration * static_cast<float>(index) / static_cast<float>(numPieces),
        .start = source.position() + source.size() * Vector2(share, Random::Float(0, 1)),
        .way = direction * reach * std::sqrt(Random::Float(0.15f, 1)),
        .size = size * Random::Float(0.6f, 1),
        .fallSpeed = fallSpeed * Random::Float(0.7f, 1.3f),
        .spin = Random::Float(1.5f, 4) * (index % 2 == 0 ? 1.0f : -1.0f),
        .phase = Random::Float(0, FULL_TURN)};
}

Confetti::Pose Confetti::PoseOf(const Piece& piece) const
{
    // Before its start a piece has age 0, which makes its size 0 and so hides it.
    const float age = std::max(seconds - piece.startTime, 0.0f);
    const float swing = piece.phase + piece.spin * age;
    // Fast at first, then stopping: 63 percent of the way is done after 0.2 seconds.
    const float thrown = 1 - std::exp(-BRAKING * age);
    // The sum of a speed that rises from 0 towards fallSpeed. At 400 units a second, a piece has
    // fallen about 200 after the first second.
    const float fallen = piece.fallSpeed * (age - (1 - std::exp(-GRAVITY * age)) / GRAVITY);

    const Rect room = rect().rect();
    const Vector2 place = room.position() + room.size() * (piece.start + piece.way * thrown) +
                          Vector2(std::sin(swing) * piece.size * 0.4f * thrown, -fallen);
    // The smallest of the three limits wins. Past its lifetime the second is negative, and the
    // clamp makes it 0. Near the edge a piece is no larger than its distance from it, so even a
    // turned corner, about 0.71 of the size from the middle, stays inside.
    const float growth =
        std::min({age / GROWING, (lifetime - age) / DWINDLING, DistanceFromEdge(place, room) / piece.size});
    return {.place = place,
        .size = piece.size * std::clamp(growth, 0.0f, 1.0f),
        .angle = swing,
        .width = 0.75f + 0.25f * std::cos(2.3f * swing)};
}

std::vector<Rect> Confetti::shownPlaces() const
{
    std::vector<Rect> places;
    for (const Piece& piece : pieces)
        if (const Pose pose = PoseOf(piece); pose.size > 0)
            places.push_back({pose.place.x - pose.size / 2, pose.place.y - pose.size / 2, pose.size, pose.size});
    return places;
}

void Confetti::DoDraw(Painter& painter)
{
    // Each piece's matrix is built from this copy and not from the one before it; otherwise the
    // turns would pile up. It is put back at the end for whatever is drawn next.
    const glm::mat4x2 toScreen = painter.state.toScreen;
    for (std::size_t index = 0; index < pieces.size(); ++index)
    {
        const Pose pose = PoseOf(pieces[index]);
        if (pose.size == 0)
            continue;
        // The picture is always added at full size, so the matrix does the shrinking. Only the
        // piece's own x axis is narrowed by the width, which looks like tumbling.
        const Vector2 right = Vector2(std::cos(pose.angle), std::sin(pose.angle)) * (pose.size / size);
        painter.state.toScreen[0] = toScreen * Vector4(right * pose.width, 0, 0);
        painter.state.toScreen[1] = toScreen * Vector4(-right.y, right.x, 0, 0);
        painter.state.toScreen[3] = toScreen * Vector4(pose.place, 0, 1);
        // The colour changes after each full round of pictures. With 3 pictures and 2 colours,
        // pieces 0 to 2 get the first colour and 3 to 5 the second, so every pairing occurs.
        const Color color = colors[index / sprites.size() % colors.size()];
        painter.AddSprite(
            *sprites[index % sprites.size()], {-size / 2, -size / 2, size, size}, painter.PaintFor(color));
    }
    painter.state.toScreen = toScreen;
}
