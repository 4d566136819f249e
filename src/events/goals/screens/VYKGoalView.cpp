/*
 * Fills a goal's row with texts, pictures and progress, and animates its changes. A flip has two
 * halves: AnimateModelToNew takes the goal and squeezes the row flat, TurnOver swaps the content
 * while nothing can be seen, and FinishFlip restores the scale and calls back. FinishFlip can also
 * cut a flip short in either half. The buttons depend on two stored permissions and on whether a
 * flip runs, which UpdateButtons combines.
 */
#include "events/goals/screens/VYKGoalView.h"

#include "content/LocKey.h"
#include "content/audio/VYKAudioHooks.h"
#include "engine/interface/LayoutElement.h"
#include "events/goals/VYKGoalsManager.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKGoalView);

namespace
{
constexpr float OVERLAY_FADE_DURATION = 0.33f;
// Only the height changes; at y = 0 the row has no area, so its content can be swapped unseen.
constexpr Vector3 FACE_ON(1), EDGE_ON(1, 0, 1);
}  // namespace

void VYKGoalView::DeclareFields(FieldList& fields)
{
    fields.Add("goalIndex", &VYKGoalView::_goalIndex);
    fields.Add("mark", &VYKGoalView::mark);
    // References entered with Need get no null test below. Those entered with Add are tested, so a
    // row may lack pictures, buttons or the flipping root.
    fields.Need("textDescription", &VYKGoalView::textDescription);
    fields.Need("textDescriptionComplete", &VYKGoalView::textDescriptionComplete);
    fields.Add("image", &VYKGoalView::image);
    fields.Add("imageComplete", &VYKGoalView::imageComplete);
    fields.Need("parentProgress", &VYKGoalView::parentProgress);
    fields.Need("textProgress", &VYKGoalView::textProgress);
    fields.Need("sliderProgress", &VYKGoalView::sliderProgress);
    fields.Need("coinIconTransform", &VYKGoalView::_coinIconTransform);
    fields.Need("textRewardQty", &VYKGoalView::textRewardQty);
    fields.Need("textRewardComplete", &VYKGoalView::textRewardComplete);
    fields.Add("buttonSkip", &VYKGoalView::buttonSkip);
    fields.Add("buttonPlay", &VYKGoalView::buttonPlay);
    fields.Add("flipRootTransform", &VYKGoalView::flipRootTransform);
    fields.Add("flipAnimationTime", &VYKGoalView::flipAnimationTime);
    fields.Need("disableOverlay", &VYKGoalView::disableOverlay);
}

void VYKGoalView::DoCreate()
{
    if (buttonSkip)
        buttonSkip->SetClickAction([this] { onSkipClicked.Trigger(*this); });
    if (buttonPlay)
        buttonPlay->SetClickAction([this] { onPlayClicked.Trigger(*this); });
}

Ref<UIRect> VYKGoalView::GetCheckmarkRectTransform() const
{
    return mark.checkmark ? mark.checkmark->GetComponent<UIRect>() : nullptr;
}

// ---- What it shows

void VYKGoalView::LoadModelImmediate(std::shared_ptr<VYKGoal> goal)
{
    _model = std::move(goal);
    ReloadViewFromModel();
}

void VYKGoalView::ReloadViewFromModel()
{
    // Comes before the null test, so a row without a goal loses its check while its texts and
    // pictures stay as they were.
    SetViewChecked(_model && _model->currentGoalState() == GoalState::AwardedAndSeen);
    if (!_model)
        return;

    for (const Ref<Label>& text : {textDescription, textDescriptionComplete})
        text->SetText(_model->GetGoalDisplayDescription());
    for (const Ref<Label>& text : {textRewardQty, textRewardComplete})
        text->SetText(LocalizedNumber(_model->xpAwarded));
    for (const Ref<RawImage>& picture : {image, imageComplete})
        ShowPicture(picture);

    const int current = _model->GetProgressCurValue(/*alwaysReturnCurValue*/ false);
    const int maximum = _model->GetProgressMaxValue();
    parentProgress->SetActive(_model->showProgressBar);
    textProgress->SetText(Localized(LocKey::VYK_PROGRESS_LABEL_FORMAT, current, maximum));
    // A maximum of 0 gives an empty bar instead of a division by zero; 3 of 4 fills 0.75.
    sliderProgress->SetFillAmount(maximum > 0 ? static_cast<float>(current) / static_cast<float>(maximum) : 0);
}

void VYKGoalView::ShowPicture(const Ref<RawImage>& picture)
{
    if (!picture)
        return;
    const TexturePtr texture = _model->HasImage() ? _model->GetImage() : nullptr;
    picture->SetTexture(texture);
    picture->object().SetActive(texture != nullptr);
    LayoutElement* const room = picture->GetComponent<LayoutElement>();
    if (!room || !texture || texture->size().y <= 0)
        return;
    // Keeps the texture's proportions at the picture's present height: 100 high with a texture of
    // 300 by 200 gives 150 wide.
    const float width = picture->rect().size().y * texture->size().x / texture->size().y;
    room->SetPreferredWidth(width);
    room->SetMinWidth(width);
}

void VYKGoalView::CleanUpImageData()
{
    if (_model)
        _model->CleanUpImageData();
}

// ---- How it changes

void VYKGoalView::AnimateModelToNew(std::shared_ptr<VYKGoal> goal, Callback onComplete)
{
    // Ends an earlier flip first, so that its callback runs instead of being overwritten below.
    FinishFlip();
    if (goal)
        _model = std::move(goal);
    if (IsHeard())
        Goals().audioHooks.goalFlip.Play();

    // Must be set before FinishFlip is reached, which does nothing while it is false.
    isFlipping = true;
    UpdateButtons();
    onFlipped = std::move(onComplete);
    if (!flipRootTransform)
        return FinishFlip();
    // Each half takes half the time: 0.36 s makes 0.18 s down and 0.18 s up.
    flip = KVNScaleTweener::GetPooledTween(FACE_ON, EDGE_ON, flipRootTransform,
        {.duration = flipAnimationTime / 2, .onComplete = WhileAlive(this, &VYKGoalView::TurnOver)});
    flip->Start();
}

void VYKGoalView::TurnOver()
{
    ReloadViewFromModel();
    flip = KVNScaleTweener::GetPooledTween(EDGE_ON, FACE_ON, flipRootTransform,
        {.duration = flipAnimationTime / 2, .onComplete = WhileAlive(this, &VYKGoalView::FinishFlip)});
    flip->Start();
}

void VYKGoalView::FinishFlip()
{
    // A second call finds the flag cleared and returns, so a flip calls back once.
    if (!std::exchange(isFlipping, false))
        return;
    // The tween's own completion must not run: in the first half it is TurnOver, which would start
    // the second.
    if (const auto running = std::exchange(flip, nullptr))
        running->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    if (flipRootTransform)
        flipRootTransform->SetLocalScale(FACE_ON);
    // Needed when the flip is cut short in its first half, as TurnOver has not shown the new goal
    // by then.
    ReloadViewFromModel();
    UpdateButtons();
    // The member is emptied before the call, so a callback that starts another flip can store its
    // own.
    if (const Callback done = std::exchange(onFlipped, nullptr))
        done();
}

void VYKGoalView::AnimateGoalCompletion(Callback onComplete)
{
    const auto playSound = [this]
    {
        if (!IsHeard())
            return;
        if (const auto hook = VYKAudioHooks::instance().FindHook(Goals().audioHooks.goalAwarded.name, _goalIndex))
            hook->Play();
    };
    mark.AnimateCompletion(WhileAlive(this, playSound), std::move(onComplete));
}

void VYKGoalView::SetViewEnabled(bool enabled, bool animate)
{
    SceneObject& overlay = disableOverlay->object();
    // The overlay is active throughout a fade, so the test below can tell the old state from the
    // new only once the running fade has settled.
    if (const auto running = std::exchange(overlayFade, nullptr))
        running->Remove();
    if (overlay.isActiveSelf() == !enabled)
        return;

    // Has to be on for a fade to be seen; when the row is enabled, settle switches it off after
    // the alpha has reached 0.
    overlay.SetActive(true);
    const auto settle = WhileAlive(this, [this, enabled] { disableOverlay->object().SetActive(!enabled); });
    overlayFade = KVNCanvasGroupAlphaTweener::GetPooledTween(
        enabled ? 1 : 0, enabled ? 0 : 1, disableOverlay, {.duration = OVERLAY_FADE_DURATION, .onComplete = settle});
    overlayFade->Start();
    if (!animate)
        std::exchange(overlayFade, nullptr)->Remove();
}

// ---- Its buttons

void VYKGoalView::SetButtonsInteractable(bool interactable)
{
    SetPlayButtonInteractable(interactable);
    SetSkipButtonInteractable(interactable);
}

void VYKGoalView::SetPlayButtonInteractable(bool interactable)
{
    // Stored even during a flip, when the button rests anyway; FinishFlip then applies it through
    // UpdateButtons.
    isPlayAllowed = interactable;
    UpdateButtons();
}

void VYKGoalView::SetSkipButtonInteractable(bool interactable)
{
    isSkipAllowed = interactable;
    UpdateButtons();
}

void VYKGoalView::UpdateButtons()
{
    if (buttonPlay)
        buttonPlay->SetInteractable(isPlayAllowed && !isFlipping);
    if (buttonSkip)
        buttonSkip->SetInteractable(isSkipAllowed && !isFlipping);
}

void VYKGoalView::SetPlayButtonVisible(bool visible)
{
    if (buttonPlay)
        buttonPlay->object().SetActive(visible);
}

void VYKGoalView::SetSkipButtonVisible(bool visible)
{
    if (buttonSkip)
        buttonSkip->object().SetActive(visible);
}

bool VYKGoalView::IsHeard() const
{
    return !_isMuted && object().isActive();
}
