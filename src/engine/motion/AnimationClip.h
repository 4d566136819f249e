#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/motion/AnimationCurve.h"

/// What a track can lead. Places, turns and sizes are told from how the object stands without the clip: a place is
/// added, a turn is added in degrees, a size is multiplied.
enum class AnimatedProperty
{
    X,
    Y,
    Rotation,
    Scale,  // both ways
    ScaleX,
    ScaleY,
    Alpha,  // of the object's canvas group
    Lean,   // how far the upper end goes sideways for each unit of height: rigs alone can do this
    Bend,   // how far the end of a spine turns, in degrees: rigs alone
    Shown   // 1 or 0, switched at the key; the last one
};

constexpr auto NamesOf(AnimatedProperty)
{
    using enum AnimatedProperty;
    return std::to_array<EnumName<AnimatedProperty>>({{X, "x"}, {Y, "y"}, {Rotation, "rot"}, {Scale, "scale"},
        {ScaleX, "scaleX"}, {ScaleY, "scaleY"}, {Alpha, "alpha"}, {Lean, "lean"}, {Bend, "bend"}, {Shown, "shown"}});
}

/// How one property of one object changes while a clip goes on.
struct AnimationTrack
{
    /// From the player's object down, "panel/crown"; empty for that object itself. "panel/star*" leads all whose names
    /// begin like that.
    std::string path;
    AnimatedProperty property = AnimatedProperty::X;
    AnimationCurve curve;
};

/// How a clip colours one object: its own colour times this one.
struct TintTrack
{
    struct Key
    {
        float time = 0;
        Color color = Color::white;
    };

    std::string path;
    std::vector<Key> keys;

    Color Evaluate(float time) const;
};

/// A short piece of motion for any tree of objects that has the names; what a tree lacks is left out.
///
/// Its file lists the tracks by path and property. A key is its second and its value, eased in and out unless it gives
/// its tangents too:
///
///     {"length": 0.9, "tracks": {"face": {"rot": [[0, -5], [0.45, 5], [0.9, -5]]}, "eyes_open": {"shown": [[0, 1]]}}}
///
/// Two things more can happen in it: `"tints": {"lock": [[0, "#FFFFFF"], [0.2, "#FFC93F"]]}` colours sprites, images
/// and texts, and `"calls": [[0.3, "PlayBurst"]]` names operations of the player's object.
struct AnimationClip
{
    std::string name;
    float length = 0;
    std::vector<AnimationTrack> tracks;
    std::vector<TintTrack> tints;
    struct Call
    {
        float time = 0;
        std::string operation;
    };
    std::vector<Call> calls;

    /// From the assets folder, "animations/crown_drop.json". Read once, then shared. What is wrong in it is logged and
    /// left out.
    static std::shared_ptr<const AnimationClip> Load(const std::string& path);
};

using AnimationClipPtr = std::shared_ptr<const AnimationClip>;
