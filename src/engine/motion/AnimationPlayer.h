#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/AdditiveValue.h"
#include "engine/motion/AnimationPose.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/SceneObject.h"

/// Poses its object and those below as a clip says. It never plays by itself: whoever wants motion asks for the pose of
/// a certain second, frame by frame.
///
/// A clip is additive: it only adds to how the objects stand; somebody else may go on moving them. What a clip doesn't
/// lead stands as it would without any.
class AnimationPlayer : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// For those who ask for no certain one.
    AnimationClipPtr defaultClip;

    /// With a blend below 1 it keeps so much of the pose in which this clip found the tree: raise it from 0 to 1 in the
    /// first moments, and nothing jumps. What runs when a part is moved or switched on may ask for another pose, which
    /// comes right after this one.
    void Sample(const AnimationClipPtr& clip, float seconds, float blend = 1);
    /// Calls what the clip names for the moments after the first and up to the second. For who plays it from beginning
    /// to end: a pose by itself calls nothing.
    void CallBetween(const AnimationClip& clip, float after, float upTo);

private:
    /// An object that a clip leads, or once led.
    struct Part
    {
        Ref<SceneObject> object;
        AnimationPose pose, startPose;
        /// Each by itself: what a clip moves along one axis, somebody else may move along the other.
        AdditiveValue<float> x, y;
        AdditiveValue<Quaternion> rotation;
        AdditiveValue<Vector3> scale;
        AdditiveValue<float> alpha;
        AdditiveValue<bool> shown;

        void Apply();
    };

    /// A track and one of the parts that it leads.
    struct Lead
    {
        const AnimationTrack* track;
        std::size_t part;
    };

    /// An object whose colour a clip leads, or once led.
    struct Tinted
    {
        Ref<Component> shown;
        AdditiveValue<Color> color;
        const TintTrack* track = nullptr;
    };

    struct Moment
    {
        AnimationClipPtr clip;
        float seconds, blend;
    };

    void Pose(const AnimationClipPtr& clip, float seconds, float blend);
    void Begin(const AnimationClipPtr& clip);
    void BeginTints(const AnimationClip& clip);
    void ApplyTints(float seconds);
    void FindParts(SceneObject& above, std::string_view path, const AnimationTrack& track);
    std::size_t PartOf(SceneObject& object);

    std::optional<Moment> wanted;
    bool isPosing = false;
    AnimationClipPtr sampledClip;
    std::vector<Part> parts;
    std::vector<Lead> leads;
    std::vector<Tinted> tints;
};
