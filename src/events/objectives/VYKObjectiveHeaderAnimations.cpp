/*
 * Builds the tweens that bring a deal's objective into the header and celebrate it at the end.
 * `Initialize` has to come first, as it stores the parts and the rest places that resetting and
 * both sequences start from. The fill methods put tweens into a sequencer that the caller owns,
 * each with a delay counted from the start of the sequence. They work out a step's delay by adding
 * up the ends of earlier steps, so a changed timing moves what follows it. Sounds, dimming and
 * particles hang on callbacks that run during play, not while filling.
 */
#include "events/objectives/VYKObjectiveHeaderAnimations.h"

#include "content/audio/Sounds.h"
#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_DATA(VYKObjectiveHeaderAnimations);

constexpr auto NamesOf(PlayStyle)
{
    using enum PlayStyle;
    return std::to_array<EnumName<PlayStyle>>(
        {{Once, "Once"}, {Loop, "Loop"}, {PingPong, "PingPong"}, {PingPongOnce, "PingPongOnce"}});
}

namespace
{
constexpr float SECONDS_BEFORE_UNDIMMING = 0.5f;

// Moves before it shows, so that the part doesn't appear for a moment at its old place. A missing
// part is skipped, which lets callers pass optional ones unchecked.
void Place(const Ref<UIRect>& rect, Vector2 position, bool isShown)
{
    if (!rect)
        return;
    rect->SetAnchoredPosition(position);
    rect->object().SetActive(isShown);
}
}  // namespace

void VYKObjectiveHeaderAnimations::Parts::DeclareFields(FieldList& fields)
{
    // These two are reached through without a check, for instance when resetting, so the data has
    // to name them.
    fields.Need("objectiveContainer", &Parts::objectiveContainer);
    fields.Need("headerBarContainer", &Parts::headerBarContainer);
    fields.Add("gleamContainer", &Parts::gleamContainer);
    fields.Add("completeContainer", &Parts::completeContainer);
    fields.Add("achievedParticles", &Parts::achievedParticles);
}

void VYKObjectiveHeaderAnimations::Timing::DeclareFields(FieldList& fields)
{
    fields.Add("duration", &Timing::duration);
    fields.Add("delay", &Timing::delay);
    fields.Add("curve", &Timing::curve);
}

void VYKObjectiveHeaderAnimations::DeclareFields(FieldList& fields)
{
    using Animations = VYKObjectiveHeaderAnimations;
    DataObject::DeclareFields(fields);
    fields.Add("objectiveTransitionIn", &Animations::transitionIn);
    fields.Add("objectiveRise", &Animations::rise);
    fields.Add("objectiveComplete", &Animations::complete);
    fields.Add("completedMessage", &Animations::completedMessage);
    fields.Add("gleamAnimation", &Animations::gleam);
    fields.Add("objectiveContainerScaleUp", &Animations::objectiveContainerScaleUp);
    fields.Add("objectiveContainerScaleUpTiming", &Animations::containerScaleUp);
    fields.Add("scaleUpPlayStyle", &Animations::scaleUpPlayStyle);
    fields.Add("extraDelayAtEnd", &Animations::extraDelayAtEnd);
    fields.Add("fastForwardTimeScale", &Animations::fastForwardTimeScale);
}

// Call it while the parts lie at rest: wherever they are now becomes the place that every reset
// returns to.
void VYKObjectiveHeaderAnimations::Initialize(Parts headerParts)
{
    parts = std::move(headerParts);
    containerStart = parts.objectiveContainer->anchoredPosition();
    completeStart = parts.completeContainer ? parts.completeContainer->anchoredPosition() : Vector2(0);
    ResetToRestState();
}

// Also undoes what a finished sequence leaves behind, such as a bar still enlarged by a one-way
// pulse, the banner and the particles. Switching the particles off here is what lets them fly
// again at the next switching on.
void VYKObjectiveHeaderAnimations::ResetToRestState()
{
    parts.objectiveContainer->SetAnchoredPosition(containerStart);
    parts.objectiveContainer->object().SetLocalScale(Vector3(1));
    parts.headerBarContainer->object().SetLocalScale(Vector3(1));
    Place(parts.completeContainer, completeStart, /*isShown*/ false);
    Place(parts.gleamContainer, Vector2(0), /*isShown*/ false);
    if (parts.achievedParticles)
        parts.achievedParticles->SetActive(false);
}

void VYKObjectiveHeaderAnimations::MoveToPreIntroPlace()
{
    ResetToRestState();
    // Must follow the reset, which would put the container back. It is the same place from which
    // the first tween of `FillIntroSequence` starts, so the container doesn't jump when that
    // begins.
    parts.objectiveContainer->SetAnchoredPosition({containerStart.x - GetCanvasWidth(), GetScreenCenter().y});
}

// With the default timings the container slides in until 1.55 s, the gleam sweeps from 1.65 to
// 2.15, and the rise runs from 2.5 to 3.5. The dimmer clears at 4.0, while a second gleam runs
// from 3.6 to 4.1, and the bar pulses after that.
void VYKObjectiveHeaderAnimations::FillIntroSequence(
    KVNTweenSequencer& sequence, const Ref<KVNBackgroundDimmer>& dimmer) const
{
    const Vector2 center = GetScreenCenter();
    const TweenerPtr moveIn =
        Move(parts.objectiveContainer, {containerStart.x - GetCanvasWidth(), center.y}, center, transitionIn, 0);
    moveIn->onTweenBegan.AddListener([] { PlaySound("weeklyEventObjectiveHeaderIntroIn"); });
    sequence.AddTweener(moveIn);
    sequence.AddTweener(SweepGleam(transitionIn.end()));

    // The offset is 0, so the delay of `rise` counts from the start of the sequence and not from
    // the end of the slide. It should be no less than `transitionIn.end()`, or two tweens would
    // move the container at once.
    const TweenerPtr riseUp = Move(parts.objectiveContainer, center, containerStart, rise, 0);
    riseUp->onTweenBegan.AddListener([] { PlaySound("weeklyEventObjectiveHeaderIntroUp"); });
    sequence.AddTweener(riseUp);
    // Holds its own copy of the reference, since it runs long after this method has returned.
    const auto undim = [dimmer]
    {
        if (dimmer)
            dimmer->Clear();
    };
    sequence.AddTweener(std::make_shared<KVNGenericTweener>(rise.end() + SECONDS_BEFORE_UNDIMMING, undim));
    sequence.AddTweener(SweepGleam(rise.end()));
    sequence.AddTweener(PulseHeaderBar(GleamEnd(rise.end())));
}

// `time` is where the next step may start. With the default timings the first pulse takes no time,
// the container reaches the centre at 1.55 s and the gleam ends at 2.15. The second pulse and the
// particles start then, and the sequence ends at 3.15.
void VYKObjectiveHeaderAnimations::FillCompleteSequence(
    KVNTweenSequencer& sequence, const Ref<KVNBackgroundDimmer>& dimmer) const
{
    sequence.AddTweener(PulseHeaderBar(0));
    float time = PulseEnd(0);

    const TweenerPtr moveOut = Move(parts.objectiveContainer, containerStart, GetScreenCenter(), complete, time);
    moveOut->onTweenBegan.AddListener(
        [dimmer]
        {
            if (dimmer)
                dimmer->Dim();
        });
    sequence.AddTweener(moveOut);
    time += complete.end();

    if (parts.completeContainer)
    {
        const Vector2 outside = completeStart - Vector2(GetCanvasWidth(), 0);
        const TweenerPtr banner = Move(parts.completeContainer, outside, completeStart, completedMessage, time);
        // The banner stays hidden until its tween begins, and is then set outside the canvas
        // before it is shown.
        banner->onTweenBegan.AddListener(
            [rect = parts.completeContainer, outside] { Place(rect, outside, /*isShown*/ true); });
        sequence.AddTweener(banner);
    }
    // Added even when there is no banner, so the later steps keep their times.
    time += completedMessage.end();

    sequence.AddTweener(SweepGleam(time));
    time = GleamEnd(time);
    sequence.AddTweener(PulseHeaderBar(time));
    const auto cheer = [particles = parts.achievedParticles]
    {
        if (particles)
            particles->SetActive(true);
    };
    sequence.AddTweener(std::make_shared<KVNGenericTweener>(time, cheer));
    // Does nothing but keep the sequence going, so that its end comes `extraDelayAtEnd` seconds
    // after the last pulse.
    sequence.AddTweener(std::make_shared<KVNGenericTweener>(PulseEnd(time) + extraDelayAtEnd));
}

VYKObjectiveHeaderAnimations::TweenerPtr VYKObjectiveHeaderAnimations::Move(
    const Ref<UIRect>& rect, Vector2 from, Vector2 to, const Timing& timing, float offset) const
{
    return KVNAnchoredPositionTweener::GetPooledTween(
        from, to, rect, {.duration = timing.duration, .delay = offset + timing.delay, .easing = timing.curve});
}

VYKObjectiveHeaderAnimations::TweenerPtr VYKObjectiveHeaderAnimations::SweepGleam(float offset) const
{
    // Runs while the sequence is being filled: the gleam is hidden at once and shown again when
    // its tween begins.
    Place(parts.gleamContainer, Vector2(0), /*isShown*/ false);
    const Vector2 far(GetCanvasWidth(), 0);
    const TweenerPtr sweep = Move(parts.gleamContainer, -far, far, gleam, offset);
    sweep->onTweenBegan.AddListener([rect = parts.gleamContainer, far] { Place(rect, -far, /*isShown*/ true); });
    return sweep;
}

// A looping style is cut down to a single run, and either ping-pong style to one trip there and
// back.
VYKObjectiveHeaderAnimations::TweenerPtr VYKObjectiveHeaderAnimations::PulseHeaderBar(float offset) const
{
    return KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(objectiveContainerScaleUp, 1),
        &parts.headerBarContainer->object(),
        {.duration = containerScaleUp.duration,
            .delay = offset + containerScaleUp.delay,
            .easing = containerScaleUp.curve,
            .style = DoesPulseComeBack() ? PlayStyle::PingPongOnce : PlayStyle::Once});  // the sequence must end
}

// The duration covers one way, so a pulse that comes back takes it twice: with a delay of 0.1 and
// a duration of 0.3 it ends 0.7 after the offset, otherwise 0.4. This must agree with the style
// chosen in `PulseHeaderBar`.
float VYKObjectiveHeaderAnimations::PulseEnd(float offset) const
{
    return offset + containerScaleUp.delay + containerScaleUp.duration * (DoesPulseComeBack() ? 2 : 1);
}

Vector2 VYKObjectiveHeaderAnimations::GetScreenCenter() const
{
    const KVNUIManager& ui = *KVNUIManager::instance();
    const UIRect& root = ui.GetUiRoot();
    // Adding the corner of the root's rectangle turns the centre of the safe area into a point in
    // the root's own space, which the transforms below need.
    const Vector2 center = ui.GetSafeAreaInUISpace().center() + Vector2(root.rect().x, root.rect().y);
    // The way from the container to the centre is added to its anchored position. If that is (0,
    // -50), its local position (0, 350) and the centre (0, 0), the answer is (0, -400). Both
    // positions shift together when the container moves, so the answer doesn't depend on where it
    // is at the moment.
    const SceneObject& container = parts.objectiveContainer->object();
    const Vector3 place = container.parent()->InverseTransformPoint(root.object().TransformPoint(Vector3(center, 0)));
    // The container is measured from its anchors, not from its parent's origin.
    return parts.objectiveContainer->anchoredPosition() + Vector2(place - container.localPosition());
}

float VYKObjectiveHeaderAnimations::GetCanvasWidth()
{
    return KVNUIManager::instance()->GetCanvasSize().x;
}
