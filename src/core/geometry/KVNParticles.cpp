#include "core/geometry/KVNParticles.h"

void SetColor(ParticleSystem& particles, Color color)
{
    particles.colors = {color};
    particles.ChangeParticleColors([color](Color) { return color; });
}

void SetColorOverLifeTime(ParticleSystem& particles, Color color)
{
    for (TintTrack::Key& key : particles.colorOverLifetime.keys)
        key.color = color.WithAlpha(key.color.a);
}

float GetAlpha(const ParticleSystem& particles)
{
    return particles.colors.empty() ? 1 : particles.colors.front().a;
}

void SetAlpha(ParticleSystem& particles, float alpha)
{
    SetColor(particles, (particles.colors.empty() ? Color::white : particles.colors.front()).WithAlpha(alpha));
}

void SetAlpha(ParticleSystem& particles, const std::vector<Color>& defaultColors, float alpha)
{
    const auto fade = [alpha](Color color) { return color.WithAlpha(std::clamp(color.a * alpha, 0.0f, 1.0f)); };
    particles.colors = defaultColors;
    std::ranges::transform(defaultColors, particles.colors.begin(), fade);
    particles.ChangeParticleColors(fade);
}
