#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// The small values that everything is placed and painted with.
//
// World: x right, y up, z into the screen; a smaller z is nearer. Screen points are pixels with the origin at the
// bottom left, y up. Angles are degrees.

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Vector2Int = glm::ivec2;
using Matrix4 = glm::mat4;
using Quaternion = glm::quat;

/// Turns by degrees in the order z, x, y.
inline Quaternion RotationFromEuler(Vector3 degrees)
{
    const Vector3 radians = glm::radians(degrees);
    return glm::angleAxis(radians.y, Vector3(0, 1, 0)) * glm::angleAxis(radians.x, Vector3(1, 0, 0)) *
           glm::angleAxis(radians.z, Vector3(0, 0, 1));
}

/// Four floats from 0 to 1, not premultiplied.
struct Color
{
    float r = 0, g = 0, b = 0, a = 1;

    bool operator==(const Color&) const = default;
    Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    static const Color white, black, clear;
};

/// Along the straight way from one to the other: 0 gives the first, 1 the second.
constexpr Color Mix(Color from, Color to, float factor)
{
    const auto mix = [factor](float a, float b) { return a * (1 - factor) + b * factor; };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

inline constexpr Color Color::white{1, 1, 1, 1}, Color::black{0, 0, 0, 1}, Color::clear{0, 0, 0, 0};

/// A rectangle whose edges can be moved one by one: the opposite edge stays.
struct Rect
{
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rect&) const = default;

    static Rect FromEdges(float xMin, float yMin, float xMax, float yMax)
    {
        return {xMin, yMin, xMax - xMin, yMax - yMin};
    }

    float xMin() const { return x; }
    float yMin() const { return y; }
    float xMax() const { return x + width; }
    float yMax() const { return y + height; }
    Vector2 position() const { return {x, y}; }
    Vector2 size() const { return {width, height}; }
    Vector2 center() const { return {x + width / 2, y + height / 2}; }

    void SetXMin(float value) { width = xMax() - value, x = value; }
    void SetYMin(float value) { height = yMax() - value, y = value; }
    void SetXMax(float value) { width = value - x; }
    void SetYMax(float value) { height = value - y; }

    bool Contains(Vector2 point) const { return point.x >= x && point.x < xMax() && point.y >= y && point.y < yMax(); }
};

/// Whether they share some area, or lie less than that gap apart.
inline bool Overlaps(const Rect& one, const Rect& other, float gap = 0)
{
    return one.xMin() < other.xMax() + gap && other.xMin() < one.xMax() + gap && one.yMin() < other.yMax() + gap &&
           other.yMin() < one.yMax() + gap;
}

/// What both cover; all zero when they don't meet.
inline Rect Intersection(const Rect& one, const Rect& other)
{
    if (!Overlaps(one, other))
        return {};
    return Rect::FromEdges(std::max(one.xMin(), other.xMin()), std::max(one.yMin(), other.yMin()),
        std::min(one.xMax(), other.xMax()), std::min(one.yMax(), other.yMax()));
}

/// What is left without the margins: left, top, right, bottom, as fractions of its size.
inline Rect WithoutMargins(const Rect& rect, Vector4 margins)
{
    return Rect::FromEdges(rect.xMin() + rect.width * margins.x, rect.yMin() + rect.height * margins.w,
        rect.xMax() - rect.width * margins.z, rect.yMax() - rect.height * margins.y);
}

/// A box around things, by its lowest and highest corner; a fresh one is empty and grows with what it encloses.
struct Bounds
{
    Vector3 min{INFINITY}, max{-INFINITY};

    bool IsEmpty() const { return min.x > max.x; }
    Vector3 center() const { return IsEmpty() ? Vector3(0) : (min + max) * 0.5f; }
    Vector3 size() const { return IsEmpty() ? Vector3(0) : max - min; }
    void Enclose(Vector3 point) { min = glm::min(min, point), max = glm::max(max, point); }
    void Enclose(const Bounds& other) { min = glm::min(min, other.min), max = glm::max(max, other.max); }
};

struct Ray
{
    Vector3 origin{0}, direction{0, 0, 1};
};
