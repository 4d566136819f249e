/*
 * Applies clips to a tree of objects. Sample notes the wanted moment and has Pose do the work;
 * when the clip changes, Pose calls Begin, which ties tracks to parts and tints. Then each part's
 * pose is worked out afresh and written through its AdditiveValues. Parts and tints stay listed
 * after their clip is gone, so the next one can bring them back to rest.
 */
#include "engine/motion/AnimationPlayer.h"

#include <algorithm>

#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/UIRect.h"
#include "engine/world/SpriteRenderer.h"

REGISTER_COMPONENT(AnimationPlayer);

void AnimationPlayer::DeclareFields(FieldList& fields)
{
    fields.Add("defaultClip", &AnimationPlayer::defaultClip);
}

void AnimationPlayer::Sample(const AnimationClipPtr& clip, float seconds, float blend)
{
    // A request made during a pose only replaces this one, and the loop below takes it up
    // afterwards. So parts and leads aren't rebuilt while Pose walks through them, and of several
    // such requests the last wins.
    wanted = {clip, seconds, blend};
    if (isPosing)
        return;
    isPosing = true;
    while (wanted)
    {
        const Moment moment = *std::exchange(wanted, std::nullopt);
        Guarded("AnimationPlayer", [&] { Pose(moment.clip, moment.seconds, moment.blend); });
    }
    isPosing = false;
}

void AnimationPlayer::Pose(const AnimationClipPtr& clip, float seconds, float blend)
{
    if (clip != sampledClip)
        Begin(clip);

    // Parts that this clip doesn't lead stay neutral, which lets Apply take back what an earlier
    // clip added.
    for (Part& part : parts)
        part.pose = {};
    for (const auto& [track, part] : leads)
        parts[part].pose.Follow(*track, seconds);
    for (Part& part : parts)
    {
        // With a blend of 0.25 three quarters of the start pose stay: from 8 towards 0 that gives
        // 6. Tints have no part in this and change at once.
        if (blend < 1)
            part.pose.KeepSome(part.startPose, 1 - blend);
        if (part.object)
            part.Apply();
    }
    ApplyTints(seconds);
}

// The first bound is left out and the second counts, so spans that join call each moment once: of
// 0 to 0.5 and 0.5 to 1, a call at 0.5 belongs to the first.
void AnimationPlayer::CallBetween(const AnimationClip& clip, float after, float upTo)
{
    for (const AnimationClip::Call& call : clip.calls)
    {
        if (call.time <= after || call.time > upTo)
            continue;
        // By index, with the size asked anew each time, as an operation may add components.
        for (std::size_t index = 0; index < object().components().size(); ++index)
        {
            Component& component = *object().components()[index];
            if (const auto* operation = component.componentClass().fields().FindOperation(call.operation))
                operation->call(component);
        }
    }
}

void AnimationPlayer::Begin(const AnimationClipPtr& clip)
{
    sampledClip = clip;
    // Leads hold indices into parts, so they have to go before any part is erased.
    leads.clear();
    std::erase_if(parts, [](const Part& part) { return !part.object; });
    // This is the pose as last blended, so a change in the middle of a blend goes on from there.
    // Parts found below for the first time start neutral.
    for (Part& part : parts)
        part.startPose = part.pose;
    if (clip)
        for (const AnimationTrack& track : clip->tracks)
            FindParts(object(), track.path, track);

    // These tracks belong to the former clip. Without one ApplyTints multiplies by white, which
    // leaves the colour as it is.
    for (Tinted& tinted : tints)
        tinted.track = nullptr;
    if (clip)
        BeginTints(*clip);
}

void AnimationPlayer::BeginTints(const AnimationClip& clip)
{
    for (const TintTrack& track : clip.tints)
    {
        const SceneObject* target = track.path.empty() ? &object() : object().Find(track.path);
        if (!target)
            continue;
        Component* shown = target->GetComponent<SpriteRenderer>();
        if (!shown)
            shown = target->GetComponent<Graphic>();
        if (!shown)
            continue;
        // One entry for each component: a second one would tint the same colour twice.
        const auto known = std::ranges::find_if(tints, [&](const Tinted& one) { return one.shown == shown; });
        Tinted& tinted = known != tints.end() ? *known : tints.emplace_back();
        tinted.shown = *shown;
        tinted.track = &track;
    }
}

void AnimationPlayer::ApplyTints(float seconds)
{
    for (auto& [shown, color, track] : tints)
    {
        if (!shown)
            continue;
        const Color tint = track ? track->Evaluate(seconds) : Color::white;
        const auto add = [&](Color rest) { return rest * tint; };
        if (auto* sprite = dynamic_cast<SpriteRenderer*>(shown.get()))
            sprite->color = color.From(sprite->color, add);
        else if (auto* graphic = dynamic_cast<Graphic*>(shown.get()))
            graphic->SetColor(color.From(graphic->color(), add));
    }
}

void AnimationPlayer::FindParts(SceneObject& above, std::string_view path, const AnimationTrack& track)
{
    if (path.empty())
    {
        leads.push_back({&track, PartOf(above)});
        return;
    }
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    const std::string_view rest = slash == std::string_view::npos ? "" : path.substr(slash + 1);
    for (const auto& child : above.children())
        if (name.ends_with('*') ? child->name.starts_with(name.substr(0, name.size() - 1)) : child->name == name)
            FindParts(*child, rest, track);
}

// Gives an index instead of a pointer, because adding a part may move the others in memory.
std::size_t AnimationPlayer::PartOf(SceneObject& object)
{
    const auto known =
        std::find_if(parts.begin(), parts.end(), [&](const Part& part) { return part.object == &object; });
    if (known != parts.end())
        return static_cast<std::size_t>(known - parts.begin());
    parts.emplace_back().object = object;
    return parts.size() - 1;
}

void AnimationPlayer::Part::Apply()
{
    using enum AnimatedProperty;
    SceneObject& target = *object;

    // Here and below, a property with a neutral pose is written only while its AdditiveValue is in
    // use.
    if (pose[X] != 0 || pose[Y] != 0 || x.isUsed())
    {
        const auto lean = [&](Vector2 now)
        {
            return Vector2(x.From(now.x, [&](float rest) { return rest + pose[X]; }),
                y.From(now.y, [&](float rest) { return rest + pose[Y]; }));
        };
        if (UIRect* rect = target.uiRect())
            rect->SetAnchoredPosition(lean(rect->anchoredPosition()));
        else
            target.SetLocalPosition({lean(target.localPosition()), target.localPosition().z});
    }

    const float degrees = pose[Rotation];
    if (degrees != 0 || rotation.isUsed())
        target.SetLocalRotation(rotation.From(target.localRotation(),
            [&](Quaternion rest) { return rest * glm::angleAxis(glm::radians(degrees), Vector3(0, 0, 1)); }));

    // Scale 2 with ScaleX 0.5 and ScaleY 1 gives 1 across and 2 up.
    const Vector3 size{pose[Scale] * pose[ScaleX], pose[Scale] * pose[ScaleY], 1};
    if (size != Vector3(1) || scale.isUsed())
        target.SetLocalScale(scale.From(target.localScale(), [&](Vector3 rest) { return rest * size; }));

    if (pose[Alpha] != 1 || alpha.isUsed())
        if (auto* group = target.GetComponent<CanvasGroup>())
            group->SetAlpha(alpha.From(group->alpha(), [&](float rest) { return rest * pose[Alpha]; }));

    // Below 0 the object stays as it is, 0 hides it and anything above shows it.
    if (pose[Shown] >= 0 || shown.isUsed())
        target.SetActive(
            shown.From(target.isActiveSelf(), [&](bool rest) { return pose[Shown] < 0 ? rest : pose[Shown] > 0; }));
}
