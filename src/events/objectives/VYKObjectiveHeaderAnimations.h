#pragma once

#include <memory>

#include "engine/data/DataObject.h"
#include "engine/interface/UIRect.h"
#include "presentation/tweens/KVNTweenSequencer.h"

class KVNBackgroundDimmer;

/// How the objective comes into the header at the start of a deal, and how it is cheered at the end.
///
/// Designers write the times, in seconds. Every header works with a copy that knows its parts.
class VYKObjectiveHeaderAnimations : public DataObject
{
public:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;
    struct Parts
    {
        static void DeclareFields(FieldList& fields);

        Ref<UIRect> objectiveContainer, headerBarContainer;
        /// These may be missing.
        Ref<UIRect> gleamContainer, completeContainer;
        /// They fly whenever their object is switched on.
        Ref<SceneObject> achievedParticles;
    };
    /// A way without a curve goes evenly.
    struct Timing
    {
        static void DeclareFields(FieldList& fields);
        float end() const { return delay + duration; }

        float duration = 0, delay = 0;
        TweenEasing curve = TweenEasing::Linear;
    };

    static void DeclareFields(FieldList& fields);

    /// Remembers where the parts are at rest.
    void Initialize(Parts headerParts);
    void ResetToRestState();
    /// Out of sight, on the left.
    void MoveToPreIntroPlace();

    // The dimmer may be missing.
    void FillIntroSequence(KVNTweenSequencer& sequence, const Ref<KVNBackgroundDimmer>& dimmer) const;
    void FillCompleteSequence(KVNTweenSequencer& sequence, const Ref<KVNBackgroundDimmer>& dimmer) const;

    float fastForwardTimeScale = 4;

private:
    TweenerPtr Move(const Ref<UIRect>& rect, Vector2 from, Vector2 to, const Timing& timing, float offset) const;
    TweenerPtr SweepGleam(float offset) const;
    TweenerPtr PulseHeaderBar(float offset) const;
    float GleamEnd(float offset) const { return offset + gleam.end(); }
    float PulseEnd(float offset) const;
    bool DoesPulseComeBack() const { return scaleUpPlayStyle >= PlayStyle::PingPong; }
    /// The middle of the screen, as an anchored position of the container.
    Vector2 GetScreenCenter() const;
    static float GetCanvasWidth();

    // Set by the designer
    Timing transitionIn{1.5f, 0.05f}, rise{1, 2.5f};
    Timing complete{1.5f, 0.05f}, completedMessage, gleam{0.5f, 0.1f};
    /// Without a size of its own the header's bar keeps its size.
    Vector2 objectiveContainerScaleUp{1};
    Timing containerScaleUp;
    PlayStyle scaleUpPlayStyle = PlayStyle::Once;
    float extraDelayAtEnd = 1;

    Parts parts;
    Vector2 containerStart{0}, completeStart{0};
};
