/*
 * Emits particles over a period and draws them as one mesh of textured squares. DoCreate gives
 * that mesh to the renderer, Play starts a round, and DoFrame ages the particles, adds those that
 * are due and fills the mesh anew. A particle keeps only how it began; its place, size and fading
 * follow from its age in Draw. Those past their lifetime may stay listed for a while, so counting
 * and drawing pass over them.
 */
#include "engine/motion/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(ParticleSystem);

void ParticleSystem::DeclareFields(FieldList& fields)
{
    fields.Add("sprite", &ParticleSystem::sprite);
    fields.Add("numParticles", &ParticleSystem::numParticles);
    fields.Add("size", &ParticleSystem::size);
    fields.Add("duration", &ParticleSystem::duration);
    fields.Add("lifetime", &ParticleSystem::lifetime);
    fields.Add("radius", &ParticleSystem::radius);
    fields.Add("speed", &ParticleSystem::speed);
    fields.Add("gravity", &ParticleSystem::gravity);
    fields.Add("colors", &ParticleSystem::colors);
    fields.Add("loops", &ParticleSystem::loops);
    fields.Add("playsWhenEnabled", &ParticleSystem::playsWhenEnabled);
}

void ParticleSystem::DoCreate()
{
    auto* renderer = GetComponent<MeshRenderer>();
    if (!renderer || !sprite)
        return;
    auto material = std::make_shared<Material>();
    material->mainTexture = sprite->texture;
    renderer->materials = {std::move(material)};
    renderer->mesh = mesh;
}

void ParticleSystem::DoEnable()
{
    if (playsWhenEnabled)
        Play();
}

void ParticleSystem::Play()
{
    seconds = 0;
    numEmitted = 0;
    isEmitting = true;
    particles.clear();
    particles.reserve(static_cast<std::size_t>(numParticles));
}

int ParticleSystem::particleCount() const
{
    return static_cast<int>(std::ranges::count_if(particles, [this](const auto& one) { return one.age < lifetime; }));
}

void ParticleSystem::DoFrame(float deltaTime)
{
    if (!isEmitting && particles.empty())
        return;

    seconds += deltaTime;
    for (Particle& particle : particles)
        particle.age += deltaTime;
    EmitWhatIsDue();
    // Cleared before drawing, so that Draw empties the mesh one last time; later frames return
    // early.
    if (!isEmitting && particleCount() == 0)
        particles.clear();
    Draw();
}

// These don't count towards the round, and neither shape nor radius is asked for: without both,
// they all start at the origin.
void ParticleSystem::Emit(int count)
{
    for (; count > 0; --count)
        particles.push_back(Make());
}

void ParticleSystem::EmitWhatIsDue()
{
    const float share = duration > 0 ? std::min(seconds / duration, 1.0f) : 1;
    // Rounded up, so the first one doesn't wait: of 12 in one second, 2 are due after 0.1. Without
    // a duration all are due together.
    const int due = static_cast<int>(std::ceil(share * static_cast<float>(numParticles)));
    for (; isEmitting && (shape || radius > 0) && numEmitted < due; ++numEmitted)
        particles.push_back(Make());
    if (share < 1 || !isEmitting)
        return;
    isEmitting = loops;
    if (!loops)
        return;
    seconds = 0;
    numEmitted = 0;
    // Without this a looping system would gather dead particles round after round.
    std::erase_if(particles, [this](const Particle& particle) { return particle.age >= lifetime; });
}

ParticleSystem::Particle ParticleSystem::Make() const
{
    Particle made{ChoosePlace(), 0, size * Random::Float(0.5f, 1), Random::Float(0, 90)};
    if (colors.size() > 1)
        made.color = colors[static_cast<std::size_t>(Random::Int(0, static_cast<int>(colors.size())))];
    else if (!colors.empty())
        made.color = colors.front();
    if (speed > 0)
    {
        // The direction is drawn by itself and doesn't depend on the place. With a speed of 10
        // they fly at 4 to 10.
        const float way = Random::Float(0, 2 * std::numbers::pi_v<float>);
        made.velocity = Vector3(std::cos(way), std::sin(way), 0) * (speed * Random::Float(0.4f, 1));
    }
    return made;
}

/// Evenly over the shape, whose triangles come in pairs of one size.
Vector3 ParticleSystem::ChoosePlace() const
{
    if (!shape)
    {
        const float way = Random::Float(0, 2 * std::numbers::pi_v<float>);
        // The root spreads them evenly over the circle: 0.25 gives half the radius, within which a
        // quarter of the area lies.
        return Vector3(std::cos(way), std::sin(way), 0) * (radius * std::sqrt(Random::Float(0, 1)));
    }
    if (shape->triangles.size() < 3)
        return Vector3(0);
    // Each triangle is equally likely, whatever its size.
    const int triangle = Random::Int(0, static_cast<int>(shape->triangles.size() / 3));
    const auto corner = [&](int index)
    { return shape->vertices[shape->triangles[static_cast<std::size_t>(triangle * 3 + index)]]; };
    float first = Random::Float(0, 1), second = Random::Float(0, 1);
    // Folds the outer half of the parallelogram back into the triangle: 0.8 and 0.6 become 0.2 and
    // 0.4.
    if (first + second > 1)
        first = 1 - first, second = 1 - second;
    return corner(0) + (corner(1) - corner(0)) * first + (corner(2) - corner(0)) * second;
}

void ParticleSystem::ChangeParticleColors(const std::function<Color(Color)>& change)
{
    for (Particle& particle : particles)
        particle.color = change(particle.color);
}

void ParticleSystem::Draw()
{
    mesh->vertices.clear();
    mesh->colors.clear();
    mesh->uv.clear();
    mesh->triangles.clear();
    for (const Particle& particle : particles)
    {
        const float share = particle.age / lifetime;
        if (share >= 1)
            continue;
        // Nothing at birth, full size at half its life and nothing again at the end.
        const float half = particle.size / 2 * std::sin(share * std::numbers::pi_v<float>);
        const float angle = glm::radians(particle.angle + 60 * share);
        const Vector3 right = Vector3(std::cos(angle), std::sin(angle), 0) * half, up{-right.y, right.x, 0};

        // Worked out from the age alone, so no error adds up over the frames. A gravity of 10 has
        // pulled it down by 1.25 after half a second.
        const Vector3 place = particle.place + particle.velocity * particle.age -
                              Vector3(0, gravity * particle.age * particle.age / 2, 0);
        const Color color = particle.color * colorOverLifetime.Evaluate(share);
        // Indices have 16 bits, which at four corners each is enough for 16384 particles.
        const auto first = static_cast<std::uint16_t>(mesh->vertices.size());
        for (const Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 0), Vector2(1, 1)})
        {
            mesh->vertices.push_back(place + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1));
            mesh->uv.push_back(corner);
            // Full strength for the first half of its life, then evenly down to 0: at 0.75 a half
            // is left.
            mesh->colors.push_back(color.WithAlpha(color.a * std::min(1.0f, 2 * (1 - share))));
        }
        // Two triangles that share the edge between corners 1 and 2 and run the same way round.
        for (const int corner : {0, 1, 2, 3, 2, 1})
            mesh->triangles.push_back(static_cast<std::uint16_t>(first + corner));
    }
}
