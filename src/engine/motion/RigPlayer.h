#pragma once

#include <functional>

#include "engine/motion/AnimationPose.h"
#include "engine/motion/Rig.h"
#include "engine/world/Mesh.h"

/// Plays a rig's clips and shows the figure in the mesh renderer beside it.
///
/// Clips may play side by side on numbered tracks; where two lead the same part, the higher track has its way.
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

    /// One playing of a clip.
    struct Playing
    {
        std::string name;
        int track = 0;
        float duration = 0;
        bool isLooping = false;
        bool isComplete = false;
        /// Once, after the first pass; never when another clip or a stop came before.
        std::function<void()> onCompleted;
        /// When its turn comes, for one that had to wait.
        std::function<void()> onStarted;
    };
    /// In its first pose at once, in place of what its track plays. Null when the rig has no such clip.
    std::shared_ptr<Playing> Play(std::string_view name, bool isLooping, int track = 0);
    /// After all that its track still has to play, and that many seconds.
    std::shared_ptr<Playing> Enqueue(std::string_view name, bool isLooping, int track = 0, float delay = 0);
    /// Null on a free track. One that is complete stays until another takes its place.
    std::shared_ptr<Playing> GetPlaying(int track) const;
    /// The first of that name; null when no track plays it.
    std::shared_ptr<Playing> GetPlaying(std::string_view name) const;
    void StopTrack(int track);
    /// Back to how the figure rests.
    void Stop();
    float timeScale = 1;

    /// The whole figure is turned by so many degrees; what stands upright in it turns back.
    void SetTurn(float degrees);
    /// About the middle of its feet.
    void SetScale(Vector2 scale);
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

    /// What plays on a track, and what waits behind it.
    struct Track
    {
        struct Entry
        {
            const Rig::Animation* animation;
            std::shared_ptr<Playing> playing;
            float delay = 0;
        };

        /// It was free, and what comes first has a delay.
        bool IsWaiting() const { return now.delay > 0; }
        bool IsMoving() const { return !now.playing->isComplete || now.playing->isLooping || !next.empty(); }

        int index;
        Entry now;
        std::vector<Entry> next;
        float seconds = 0;
        /// Since what plays now was complete.
        float secondsOver = 0;
    };

    std::optional<Track::Entry> MakeEntry(std::string_view name, bool isLooping, int track, float delay) const;
    std::vector<Track>::iterator FindTrack(int index);
    void Begin(int track, Track::Entry entry);
    /// True when its clip has just been played through for the first time.
    bool Advance(Track& track, float deltaTime) const;
    void StartBlending();
    void Pose();
    void Shape();
    Placement PlaceWhole() const;
    Placement PlacePart(const Rig::Part& part, const AnimationPose& pose) const;
    void Draw(const Rig::Part& part, const Placement& placement, float bend, Vector3*& vertex) const;

    std::shared_ptr<const Rig> _rig;
    std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
    Color _color = Color::white;
    float turn = 0;
    Vector2 scale{1};

    /// By rising index.
    std::vector<Track> tracks;
    float blendedSeconds = 0;
    /// Of this frame, kept so that most frames need no new memory.
    std::vector<std::shared_ptr<Playing>> started, completed;

    // The whole figure first, then each part.
    std::vector<AnimationPose> poses, shownPoses, startPoses;
    std::vector<Placement> placements;
    std::vector<bool> isReplaced;
};
