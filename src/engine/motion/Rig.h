#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/world/Material.h"

/// A flat figure: parts that lie side by side on one sheet, how they hang together, and the clips that move them.
///
/// Its file speaks in the sheet's units, y down, of the figure as it stands at rest:
///
///     {"pace": 0.9, "animations": ["animations/Cat_Idle.json"], "parts": [
///         {"name": "face", "pivot": [50, 80], "upright": [50, 50]},
///         {"name": "head", "group": "face", "pivot": [50, 50], "box": [0, 10, 100, 95], "sheet": [100, 0]}
///     ]}
///
/// A part is drawn where its `box` is; its drawing lies on `sheet.svg` beside the file, moved there by `sheet`. Parts
/// come back to front, groups before what they carry. `upright` is the point about which a part turns back when the
/// whole figure is turned. `hinge` is the line over which a part bends when it leans or is stretched, `spine` the line
/// along which it bends. A part that `replaces` another one is hidden until a clip shows it in the other's place;
/// one that is `hidden`, until a clip shows it.
///
/// The figure itself has a hundredth of the file's size, y up.
struct Rig
{
    /// Throws a `FieldError` when the file or its sheet is missing or broken.
    static std::shared_ptr<const Rig> Load(const std::string& path);

    /// Where a strip of the drawing is cut: from this middle so far to either side.
    struct Rib
    {
        Vector2 middle, half;
        /// How much of the part's bend has come about here, from 0 to 1.
        float bend = 0;
    };

    struct Part
    {
        std::string name;
        /// Indices; -1 for none.
        int group = -1, replaces = -1;
        bool isHiddenAtRest = false;
        Vector2 pivot{0};
        std::optional<Vector2> upright;
        /// Which way it leans and is stretched.
        Vector2 along{1, 0}, up{0, 1};
        /// What it and its parts move by is multiplied by this.
        float size = 1;
        /// A drawing needs two or more; a group has none.
        std::vector<Rib> ribs;
    };

    /// A clip, and which part each of its tracks leads; -1 stands for the whole figure.
    struct Animation
    {
        struct Lead
        {
            const AnimationTrack* track;
            int part;
        };
        AnimationClipPtr clip;
        std::vector<Lead> leads;
    };
    const Animation* FindAnimation(std::string_view name) const;

    std::vector<Part> parts;
    std::vector<Animation> animations;
    /// How quickly all its clips go.
    float pace = 1;
    /// One texture coordinate for each end of each rib.
    std::vector<Vector2> uv;
    /// Around all drawings at rest.
    Rect bounds;
    Vector2 sheetSize{0};
    std::shared_ptr<Material> material;
};
