/*
 * Ages its sparkles in each frame, removes those whose lifetime is over and then sheds new ones
 * according to the time passed. A sparkle stores only its start, way, size and age; DoDraw derives
 * its present place and size from these. Disabling the component ends the shedding and removes the
 * sparkles at once.
 */
#include "presentation/widgets/SparkleTrail.h"

#include <cmath>
#include <numbers>

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(SparkleTrail);

void SparkleTrail::DeclareFields(FieldList& fields)
{
    fields.Need("emitter", &SparkleTrail::emitter);
    fields.Need("sprite", &SparkleTrail::sprite);
    fields.Add("sparklesPerSecond", &SparkleTrail::sparklesPerSecond);
    fields.Add("lifetime", &SparkleTrail::lifetime);
    fields.Add("size", &SparkleTrail::size);
    fields.Add("reach", &SparkleTrail::reach);
}

void SparkleTrail::DoDisable()
{
    Stop();
    sparkles.clear();
}

void SparkleTrail::DoFrame(float deltaTime)
{
    for (Sparkle& sparkle : sparkles)
        sparkle.age += deltaTime;
    std::erase_if(sparkles, [this](const Sparkle& sparkle) { return sparkle.age >= lifetime; });

    // After a pause they must not all come at once.
    constexpr float LONGEST_FRAME = 0.1f;
    // At 24 a second, a frame of one second adds 2.4 instead of 24. Two are shed and the remaining
    // 0.4 counts towards the next frame.
    if (isEmitting)
        sparklesDue += sparklesPerSecond * std::min(deltaTime, LONGEST_FRAME);
    for (; sparklesDue >= 1; --sparklesDue)
        Emit();
}

void SparkleTrail::Emit()
{
    const float angle = Random::Float(0, 2 * std::numbers::pi_v<float>);
    sparkles.push_back({.start = object().InverseTransformPoint(emitter->position()),
        .way = Vector2(std::cos(angle), std::sin(angle)) * reach * Random::Float(0.6f, 1),
        .size = size * Random::Float(0.5f, 1),
        .age = 0});
}

void SparkleTrail::DoDraw(Painter& painter)
{
    for (const Sparkle& sparkle : sparkles)
    {
        const float life = sparkle.age / lifetime;
        // The root makes them start fast and slow down: after a quarter of its life a sparkle has
        // gone half its way.
        const Vector2 middle = sparkle.start + sparkle.way * std::sqrt(life);
        // Half a sine wave: nothing at birth, full size at half the lifetime, nothing again at the
        // end.
        const float side = sparkle.size * std::sin(life * std::numbers::pi_v<float>);
        if (side >= 1)
            painter.AddSprite(
                *sprite, {middle.x - side / 2, middle.y - side / 2, side, side}, painter.PaintFor(Color::white));
    }
}
