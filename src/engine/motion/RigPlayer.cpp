/*
 * Plays clips on numbered tracks and turns the result into mesh vertices. Play, Enqueue and
 * DoFrame change the tracks and their times. Pose gathers from them one pose for the whole figure
 * and one for each part, and Shape places the parts and rewrites the vertices when a pose differs
 * from the one shown. SetRig sizes the lists that these methods index, so without a rig nothing
 * plays and Shape leaves the mesh alone.
 */
#include "engine/motion/RigPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(RigPlayer);

namespace
{
/// So long a new clip leans on the pose in which it found the figure.
constexpr float BLEND_SECONDS = 0.1f;

glm::mat2 Turn(float degrees)
{
    const float angle = glm::radians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
    return {cosine, sine, -sine, cosine};
}
}  // namespace

void RigPlayer::DeclareFields(FieldList& fields)
{
    fields.Add("rig", &RigPlayer::_rig);
}

RigPlayer* RigPlayer::FindIn(const SceneObject& object)
{
    const auto players = object.GetComponentsInChildren<RigPlayer>(/*includeInactive*/ true);
    return players.empty() ? nullptr : players.front();
}

void RigPlayer::SetRig(std::shared_ptr<const Rig> rig)
{
    _rig = std::move(rig);
    // Entries point straight into the animations of the rig they were made from, so they can't be
    // kept for another.
    tracks.clear();
    if (!_rig)
        return;

    // Place 0 is the whole figure, so part i has its pose at i + 1 but its placement at i.
    poses.assign(_rig->parts.size() + 1, {});
    // Emptied, it can't equal `poses`, so Shape draws the new rig even at rest.
    shownPoses.clear();
    startPoses = poses;
    placements.resize(_rig->parts.size());
    isReplaced.resize(_rig->parts.size());

    _mesh->uv = _rig->uv;
    _mesh->vertices.resize(_rig->uv.size());
    _mesh->colors.assign(_rig->uv.size(), _color);
    _mesh->triangles.clear();
    std::uint16_t first = 0;
    for (const Rig::Part& part : _rig->parts)
    {
        // Two neighbouring ribs share four vertices and give two triangles. Three ribs have
        // vertices 0 to 5 and triangles 0 1 2, 3 2 1, 2 3 4 and 5 4 3. The step after this loop
        // skips the last pair, so the next part begins at 6 and isn't joined to this one.
        for (std::size_t strip = 1; strip < part.ribs.size(); ++strip, first += 2)
            for (const int corner : {0, 1, 2, 3, 2, 1})
                _mesh->triangles.push_back(static_cast<std::uint16_t>(first + corner));
        if (!part.ribs.empty())
            first += 2;
    }
    Shape();

    if (auto* renderer = GetComponent<MeshRenderer>())
    {
        renderer->mesh = _mesh;
        renderer->materials = {_rig->material};
    }
}

std::optional<RigPlayer::Track::Entry> RigPlayer::MakeEntry(
    std::string_view name, bool isLooping, int track, float delay) const
{
    const Rig::Animation* animation = _rig ? _rig->FindAnimation(name) : nullptr;
    if (!animation)
        return std::nullopt;
    const Playing playing{animation->clip->name, track, animation->clip->length / _rig->pace, isLooping};
    return Track::Entry{animation, std::make_shared<Playing>(playing), delay};
}

std::vector<RigPlayer::Track>::iterator RigPlayer::FindTrack(int index)
{
    // Gives the track itself or the place where a new one keeps the order, so callers have to
    // compare the index.
    return std::ranges::lower_bound(tracks, index, {}, &Track::index);
}

std::shared_ptr<RigPlayer::Playing> RigPlayer::Play(std::string_view name, bool isLooping, int track)
{
    const auto entry = MakeEntry(name, isLooping, track, 0);
    if (!entry)
        return nullptr;
    Begin(track, *entry);
    return entry->playing;
}

void RigPlayer::Begin(int index, Track::Entry entry)
{
    // This has to come before the track changes, since the new clip blends from the poses the
    // figure has now.
    StartBlending();
    const auto place = FindTrack(index);
    if (place != tracks.end() && place->index == index)
        *place = {index, std::move(entry), {}};
    else
        tracks.insert(place, {index, std::move(entry), {}});
    Pose();
}

std::shared_ptr<RigPlayer::Playing> RigPlayer::Enqueue(std::string_view name, bool isLooping, int track, float delay)
{
    const auto entry = MakeEntry(name, isLooping, track, delay);
    if (!entry)
        return nullptr;
    if (const auto place = FindTrack(track); place != tracks.end() && place->index == track)
        place->next.push_back(*entry);
    else
        Begin(track, *entry);
    return entry->playing;
}

std::shared_ptr<RigPlayer::Playing> RigPlayer::GetPlaying(int track) const
{
    const auto found = std::ranges::find(tracks, track, &Track::index);
    return found == tracks.end() ? nullptr : found->now.playing;
}

std::shared_ptr<RigPlayer::Playing> RigPlayer::GetPlaying(std::string_view name) const
{
    const auto found = std::ranges::find(tracks, name, [](const Track& track) { return track.now.playing->name; });
    return found == tracks.end() ? nullptr : found->now.playing;
}

void RigPlayer::StopTrack(int track)
{
    std::erase_if(tracks, [track](const Track& each) { return each.index == track; });
    Pose();
}

void RigPlayer::Stop()
{
    tracks.clear();
    Pose();
}

void RigPlayer::SetTurn(float degrees)
{
    turn = degrees;
    // The turn is no part of `poses`, so Shape would otherwise see no change and keep the old
    // vertices.
    shownPoses.clear();
    Shape();
}

void RigPlayer::SetScale(Vector2 newScale)
{
    scale = newScale;
    shownPoses.clear();
    Shape();
}

void RigPlayer::SetColor(Color color)
{
    if (color == _color)
        return;
    _color = color;
    std::fill(_mesh->colors.begin(), _mesh->colors.end(), color);
}

void RigPlayer::DoFrame(float deltaTime)
{
    if (std::ranges::none_of(tracks, &Track::IsMoving))
        return;

    blendedSeconds += deltaTime;
    started.clear();
    completed.clear();
    for (Track& track : tracks)
    {
        if (!track.IsMoving())
            continue;
        if (track.IsWaiting())
        {
            track.now.delay -= deltaTime * timeScale;
            if (track.IsWaiting())
                continue;
            StartBlending();
            started.push_back(track.now.playing);
            continue;
        }
        if (Advance(track, deltaTime * timeScale))
            completed.push_back(track.now.playing);
        if (track.next.empty() || track.secondsOver < track.next.front().delay)
            continue;
        StartBlending();
        track.now = std::move(track.next.front());
        track.next.erase(track.next.begin());
        // The delay was already measured by `secondsOver`; left above 0, it would make IsWaiting
        // hold the clip back a second time.
        track.seconds = track.secondsOver = track.now.delay = 0;
        started.push_back(track.now.playing);
    }
    Pose();

    // Whoever is told may play something else at once.
    for (const auto& playing : completed)
        if (const auto onCompleted = std::move(playing->onCompleted))
            onCompleted();
    // Each callback is moved out before it runs, so it may set another on the same Playing without
    // destroying the function at work. These lists share ownership, so a Playing outlives the stop
    // of its track.
    for (const auto& playing : started)
        if (const auto onStarted = std::move(playing->onStarted))
            onStarted();
}

bool RigPlayer::Advance(Track& track, float deltaTime) const
{
    Playing& playing = *track.now.playing;
    const float length = track.now.animation->clip->length;
    track.seconds += deltaTime * _rig->pace;
    const bool hasPassed = track.seconds >= length;
    // In a loop, what waits begins with the next round.
    if (hasPassed && !track.next.empty())
        track.secondsOver += playing.isComplete ? deltaTime : (track.seconds - length) / _rig->pace;
    // A loop with nothing queued wraps: at length 1, 2.3 seconds become 0.3. Anything else halts
    // at its end, as does a clip of length 0, for which fmod would give NaN.
    if (hasPassed)
        track.seconds =
            playing.isLooping && track.next.empty() && length > 0 ? std::fmod(track.seconds, length) : length;
    return hasPassed && !std::exchange(playing.isComplete, true);
}

void RigPlayer::StartBlending()
{
    // On a figure without tracks the blend counts as over, so the first clip shows its own pose at
    // once.
    blendedSeconds = tracks.empty() ? BLEND_SECONDS : 0;
    startPoses = poses;
}

void RigPlayer::Pose()
{
    std::fill(poses.begin(), poses.end(), AnimationPose());
    for (const Track& playing : tracks)
    {
        if (playing.IsWaiting())
            continue;
        for (const auto& [track, part] : playing.now.animation->leads)
            poses[static_cast<std::size_t>(part + 1)].Follow(*track, playing.seconds);
    }
    // The share of the old pose falls evenly: after 0.025 seconds it is 0.75.
    if (blendedSeconds < BLEND_SECONDS && !tracks.empty())
        for (std::size_t index = 0; index < poses.size(); ++index)
            poses[index].KeepSome(startPoses[index], 1 - blendedSeconds / BLEND_SECONDS);
    Shape();
}

void RigPlayer::Shape()
{
    if (!_rig || poses == shownPoses)
        return;
    shownPoses = poses;

    const std::vector<Rig::Part>& parts = _rig->parts;
    // Settled for all parts beforehand, since a part may come before the one that replaces it.
    std::fill(isReplaced.begin(), isReplaced.end(), false);
    for (std::size_t index = 0; index < parts.size(); ++index)
        if (parts[index].replaces >= 0 && poses[index + 1][AnimatedProperty::Shown] > 0)
            isReplaced[static_cast<std::size_t>(parts[index].replaces)] = true;

    const Placement whole = PlaceWhole();
    Vector3* vertex = _mesh->vertices.data();
    for (std::size_t index = 0; index < parts.size(); ++index)
    {
        const Rig::Part& part = parts[index];
        const AnimationPose& pose = poses[index + 1];
        // This reads a placement made earlier in the same loop, so a group has to stand before its
        // members in `parts`.
        const Placement& carrier = part.group < 0 ? whole : placements[static_cast<std::size_t>(part.group)];
        placements[index] = carrier * PlacePart(part, pose);

        const float shown = pose[AnimatedProperty::Shown];
        const bool isShown = !isReplaced[index] && (shown < 0 ? !part.isHiddenAtRest : shown > 0);
        const Vector2 middle = placements[index](part.pivot);
        // A hidden part still writes its vertices, all at one point: its triangles have no area,
        // and the next part's vertices keep their places.
        if (isShown)
            Draw(part, placements[index], pose[AnimatedProperty::Bend], vertex);
        else
            for (std::size_t end = 0; end < 2 * part.ribs.size(); ++end)
                *vertex++ = {middle, 0};
    }
}

/// The figure hops and is squeezed as the player sees it, however it is turned; its lower edge stays on the ground.
RigPlayer::Placement RigPlayer::PlaceWhole() const
{
    using enum AnimatedProperty;
    const AnimationPose& pose = poses[0];
    const glm::mat2 upright = Turn(-turn), turned = Turn(turn);
    // The size of the bounds as seen when turned. At 90 degrees, bounds 4 wide and 2 high reach 2
    // by 4, and `ground` lies 2 to the left of the centre in the figure's own axes, which is below
    // it once turned.
    const Vector2 reach = glm::abs(upright[0]) * _rig->bounds.width + glm::abs(upright[1]) * _rig->bounds.height;
    const Vector2 ground = _rig->bounds.center() + upright * Vector2(0, -reach.y / 2);

    const glm::mat2 stretch{scale.x * pose[Scale] * pose[ScaleX], 0, 0, scale.y * pose[Scale] * pose[ScaleY]};
    // Read from the right: into the axes the player sees, stretched, rotated and back again. With
    // no stretch or rotation the outer turns cancel, so the turn itself never enters the mesh
    // here.
    const glm::mat2 change = upright * Turn(pose[Rotation]) * stretch * turned;
    return {change, ground + upright * Vector2(pose[X], pose[Y]) - change * ground};
}

RigPlayer::Placement RigPlayer::PlacePart(const Rig::Part& part, const AnimationPose& pose) const
{
    using enum AnimatedProperty;
    // The transpose below serves as the inverse, so `along` and `up` have to be unit vectors at
    // right angles.
    const glm::mat2 axes{part.along, part.up};
    // Lean shifts a point by its height: at 0.5, one that is 2 above the pivot moves 1 along.
    const glm::mat2 stretch{pose[Scale] * pose[ScaleX], 0, pose[Lean], pose[Scale] * pose[ScaleY]};
    const glm::mat2 change = Turn(pose[Rotation]) * axes * stretch * glm::transpose(axes);
    Placement placement{change, part.pivot + Vector2(pose[X], pose[Y]) * part.size - change * part.pivot};
    if (part.upright)
    {
        const glm::mat2 back = Turn(-turn);
        placement = Placement{back, *part.upright - back * *part.upright} * placement;
    }
    return placement;
}

void RigPlayer::Draw(const Rig::Part& part, const Placement& placement, float bend, Vector3*& vertex) const
{
    Vector2 middle{0}, before{0};
    for (const Rig::Rib& rib : part.ribs)
    {
        Vector2 half = rib.half;
        if (bend == 0 || &rib == &part.ribs.front())
            middle = rib.middle;
        else
        {
            // Each step from rib to rib is turned and added up, which keeps their distances. With
            // ribs at heights 0, 1 and 2, bends of 0.5 and 1 for the upper two and a bend of 90,
            // the middles come to (0, 0), (-0.71, 0.71) and (-1.71, 0.71).
            const glm::mat2 bent = Turn(bend * rib.bend);
            middle += bent * (rib.middle - before);
            half = bent * half;
        }
        before = rib.middle;
        *vertex++ = {placement(middle - half), 0};
        *vertex++ = {placement(middle + half), 0};
    }
}
