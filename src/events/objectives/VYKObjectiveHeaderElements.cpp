/*
 * Runs the objective header of one layout variant: it picks the display that suits a goal and
 * plays the intro and complete animations around it. DoCreate collects the child displays and
 * makes a private copy of the animation settings, and the other methods rely on both.
 * ConfigureObjectiveDisplay sets activeObjectiveHeader, to which later progress and achieved
 * updates go. The play methods share one tweenSequence: each cancels a running one, puts the parts
 * in their starting place, fills a new sequence and starts it.
 */
#include "events/objectives/VYKObjectiveHeaderElements.h"

#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "presentation/screens/KVNBackgroundDimmer.h"

REGISTER_COMPONENT(VYKObjectiveHeaderElements);

void VYKObjectiveHeaderElements::DeclareFields(FieldList& fields)
{
    using Self = VYKObjectiveHeaderElements;
    fields.Need("parts", &Self::parts);
    // The decorations are added rather than needed, so either may be null, and
    // SetObjectiveDecorationImages checks for that.
    fields.Add("objectiveLeftDecoration", &Self::objectiveLeftDecoration);
    fields.Add("objectiveRightDecoration", &Self::objectiveRightDecoration);
    fields.Need("objectiveHeaderAnimations", &Self::objectiveHeaderAnimations);
}

void VYKObjectiveHeaderElements::DoCreate()
{
    // The configured animations are shared and const. Initialize ties them to this header's own
    // parts, so it has to work on a copy.
    animations = CopyData(*objectiveHeaderAnimations);
    animations->Initialize(parts);
    // Inactive children count too, or a display that starts out hidden could never be found. All
    // of them are then hidden until a goal picks one.
    for (VYKIObjectiveHeader* display : object().GetComponentsInChildren<VYKIObjectiveHeader>(/*includeInactive*/ true))
    {
        objectiveHeaders.emplace_back(display);
        display->SetActive(false);
    }
}

// What it shows

void VYKObjectiveHeaderElements::ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal, bool isAchieved)
{
    if (!goal.objectiveHeaderDisplaySO)
    {
        KVNLogger::LogErrorFormat("Objective goal: {0} requires an ObjectiveHeaderDisplayBaseSo", goal.name);
        throw std::invalid_argument(
            "Add a type of ObjectiveHeaderDisplayBaseSo to display this Objective goal: " + goal.name);
    }
    // A goal with the same display object keeps the current header and only configures it again.
    // Otherwise the old header is hidden before the search, so a failed search leaves none
    // showing.
    if (!activeObjectiveHeader || activeObjectiveHeader->GetHeaderDisplaySO() != goal.objectiveHeaderDisplaySO)
    {
        if (activeObjectiveHeader)
            activeObjectiveHeader->SetActive(false);
        activeObjectiveHeader = FindDisplayFor(goal);
    }
    // activeObjectiveHeader is now null, so later progress and achieved updates do nothing until a
    // goal finds its display.
    if (!activeObjectiveHeader)
        return KVNLogger::LogErrorFormat(
            "Objective header: {0} not found for {1}", goal.objectiveHeaderDisplaySO->name, goal.name);
    activeObjectiveHeader->SetActive(true);
    activeObjectiveHeader->ConfigureObjectiveDisplay(goal);
    activeObjectiveHeader->SetObjectiveDisplayAchievedState(isAchieved);
}

VYKIObjectiveHeader* VYKObjectiveHeaderElements::FindDisplayFor(const VYKObjectiveGoal& goal) const
{
    // Displays are matched by identity of the display object, and the first match in child order
    // wins.
    for (const Ref<VYKIObjectiveHeader>& display : objectiveHeaders)
        if (display->GetHeaderDisplaySO() == goal.objectiveHeaderDisplaySO)
            return display.get();
    return nullptr;
}

void VYKObjectiveHeaderElements::UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->UpdateObjectiveProgressDisplay(goal);
}

void VYKObjectiveHeaderElements::SetObjectiveDisplayAchievedState(bool isAchieved)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->SetObjectiveDisplayAchievedState(isAchieved);
}

void VYKObjectiveHeaderElements::SetObjectiveDecorationImages(const SpritePtr& left, const SpritePtr& right)
{
    for (const auto& [image, sprite] : {std::pair(objectiveLeftDecoration, left), {objectiveRightDecoration, right}})
    {
        if (!image)
            continue;
        // The whole object is switched, and a null sprite is not passed on: the image keeps its
        // old one while hidden.
        image->object().SetActive(sprite != nullptr);
        if (sprite)
            image->SetSprite(sprite);
    }
}

void VYKObjectiveHeaderElements::SetObjectiveContainerVisibility(bool visible)
{
    parts.objectiveContainer->object().SetActive(visible);
}

// How it moves

void VYKObjectiveHeaderElements::PrepareForObjectiveIntroAnimation()
{
    // A running sequence has to stop first, or it would go on moving the parts away from the place
    // they are put in next.
    CleanUpObjectiveAnimationSequence(/*isUndoCancel*/ false, /*callOnComplete*/ false);
    animations->MoveToPreIntroPlace();
}

void VYKObjectiveHeaderElements::PlayObjectiveIntroAnimation(const Ref<KVNBackgroundDimmer>& backgroundDimmer)
{
    // Prepares again even if the caller already did, so the intro starts from the same place
    // either way.
    PrepareForObjectiveIntroAnimation();
    if (backgroundDimmer)
        backgroundDimmer->Dim();
    BeginSequence();
    animations->FillIntroSequence(*tweenSequence, backgroundDimmer);
    // This must follow BeginSequence, because the tap handler takes hold of whichever sequence is
    // current at this moment.
    FastForwardOnTap(backgroundDimmer);
    tweenSequence->StartSequence();
}

void VYKObjectiveHeaderElements::PlayObjectiveCompleteAnimation(
    const Ref<KVNBackgroundDimmer>& backgroundDimmer, std::function<void()> onComplete)
{
    CleanUpObjectiveAnimationSequence(/*isUndoCancel*/ false, /*callOnComplete*/ false);
    // A cancelled intro may have left the parts halfway, and the complete animation is to start
    // from rest.
    animations->ResetToRestState();
    BeginSequence();
    animations->FillCompleteSequence(*tweenSequence, backgroundDimmer);
    // The listener ignores both flags, so any way of completing clears the dimmer and goes on. The
    // exchange empties onComplete before calling it, so a second notice, or one raised from within
    // the callback, finds nothing to call.
    tweenSequence->onSequenceCompleted.AddListener(
        [backgroundDimmer, onComplete = std::move(onComplete)](bool, bool) mutable
        {
            if (backgroundDimmer)
                backgroundDimmer->Clear();
            if (const auto goOn = std::exchange(onComplete, nullptr))
                goOn();
        });
    FastForwardOnTap(backgroundDimmer);
    tweenSequence->StartSequence();
}

/// Each run gets a sequence of its own, so that those who wait for the last one hear nothing of it.
void VYKObjectiveHeaderElements::BeginSequence()
{
    tweenSequence = std::make_shared<KVNTweenSequenceController>();
}

void VYKObjectiveHeaderElements::FastForwardOnTap(const Ref<KVNBackgroundDimmer>& backgroundDimmer)
{
    if (!backgroundDimmer)
        return;
    // The dimmer keeps this handler, so it holds the sequence weakly: a dimmer that outlives the
    // run doesn't keep the sequence alive.
    const auto hurry = [sequence = std::weak_ptr(tweenSequence), speed = animations->fastForwardTimeScale](
                           KVNBackgroundDimmer& dimmer)
    {
        const auto playing = sequence.lock();
        dimmer.onClicked = nullptr;  // one tap counts
        if (playing)
            playing->SetSpeedMultiplier(speed);
    };
    backgroundDimmer->onClicked = hurry;
}

void VYKObjectiveHeaderElements::CleanUpObjectiveAnimationSequence(bool isUndoCancel, bool callOnComplete)
{
    // The cancelled sequence stays in tweenSequence until BeginSequence replaces it. With nothing
    // playing, neither flag has an effect.
    if (IsTweenSequencePlaying())
        tweenSequence->CancelSequence(isUndoCancel, callOnComplete);
}

void VYKObjectiveHeaderElements::HandleScreenSizeChanged()
{
    // Tweens are brought to their end values and completed before the reset. The other way round,
    // those end values would overwrite the rest state.
    if (IsTweenSequencePlaying())
        tweenSequence->EndTweeners(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
    animations->ResetToRestState();
}
