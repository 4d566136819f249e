#pragma once

#include <functional>

#include "engine/motion/AnimationPose.h"
#include "engine/motion/Rig.h"
#include "engine/world/Mesh.h"

/// Plays a rig's clips and shows the figure in the mesh renderer beside it.
///
/// One that stands still costs next to nothing: its mesh changes only when a part moves.
class RigPlayer : public Component
{
public:
    static void DeclareFields(FieldList& fields);
    /// The first one on that object or below it, active or not; null when there is none.
    static RigPlayer* FindIn(const SceneObject& object);

    const std::shared_ptr<const Rig>& rig() const { return _rig; }
    void SetRig(std::shared_ptr<const Rig> rig);

    /// What goes on since the last `Play`.
    struct Playing
    {
        std::string name;
        float duration = 0;
        bool isLooping = false;
        bool isComplete = false;
        /// Once, after the first pass; never when another clip or a stop came before.
        std::function<void()> onCompleted;
    };
    /// In its first pose at once. Null when the rig has no such clip.
    std::shared_ptr<Playing> Play(std::string_view name, bool isLooping);
    /// Back to how the figure rests.
    void Stop();

    /// The whole figure is turned by so many degrees; what stands upright in it turns back.
    void SetTurn(float degrees);
    Color color() const { return _color; }
    void SetColor(Color color);

    const std::shared_ptr<Mesh>& mesh() const { return _mesh; }

    void DoCreate() override { SetRig(_rig); }
    void DoFrame(float deltaTime) override;

private:
    /// A turn, stretch and lean, and then a way.
    struct Placement
    {
        glm::mat2 change{1};
        Vector2 way{0};

        Vector2 operator()(Vector2 point) const { return change * point + way; }
        Placement operator*(const Placement& inner) const { return {change * inner.change, (*this)(inner.way)}; }
    };

    void PoseAt(float seconds);
    void Shape();
    Placement PlaceWhole() const;
    Placement PlacePart(const Rig::Part& part, const AnimationPose& pose) const;
    void Draw(const Rig::Part& part, const Placement& placement, float bend, Vector3*& vertex) const;

    std::shared_ptr<const Rig> _rig;
    std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
    Color _color = Color::white;
    float turn = 0;

    const Rig::Animation* animation = nullptr;
    std::shared_ptr<Playing> playing;
    float seconds = 0, blendedSeconds = 0;

    // The whole figure first, then each part.
    std::vector<AnimationPose> poses, shownPoses, startPoses;
    std::vector<Placement> placements;
    std::vector<bool> isReplaced;
};
