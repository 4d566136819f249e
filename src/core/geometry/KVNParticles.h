#pragma once

#include <vector>

#include "engine/motion/ParticleSystem.h"

// Recolours a running effect: what is there already changes with what is still to come.

void SetColor(ParticleSystem& particles, Color color);
/// The colour that each particle takes on while it lives. When it is seen and when it fades stays.
void SetColorOverLifeTime(ParticleSystem& particles, Color color);
float GetAlpha(const ParticleSystem& particles);
void SetAlpha(ParticleSystem& particles, float alpha);
/// Fades an effect of several colours, which are given as they were before. Particles that are there fade from what
/// they are now.
void SetAlpha(ParticleSystem& particles, const std::vector<Color>& defaultColors, float alpha);
