#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/tweens/KVNTweenerBase.h"

class AnimationPlayer;
class KVNImageFlasher;
class KVNSkribButton;
class Label;
class VYKLeaguesHubAvatarView;

/// The hub's footer: who plays in the next league game, and the button that begins it.
class VYKLeaguesHubNextGameView : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    void Populate();
    virtual void UpdateAvatars();
    /// While the hub still plays what the last game has changed.
    void SetIsWaiting(bool isWaiting);
    void SetNextGameLabel(const Phrase& text);
    void SetAllButtonsInteractable(bool interactable);
    void OnViewShown();
    void OnViewDismissed();

    // Its content leaves at once, and comes back when it is told to.
    void PlayOutHoldAnimation();
    void SetupContentInAnimation(float delay, std::function<void()> onCompleted);
    void AddContentInAnimationOnBegan(std::function<void()> onBegan);
    void StartContentInAnimation();
    void CancelContentInAnimation();
    bool IsContentComingIn() const { return contentInAnimationTweener && contentInAnimationTweener->tweenRunning(); }

    /// Closes the hub.
    std::function<void()> dismissRootViewAction;

    const KVNLayout& layoutType() const override { return _layoutType; }

private:
    void OnPlayPressed();

    KVNLayout _layoutType;
    Ref<SceneObject> leagueGameStatusContainer;
    Ref<Label> leagueGameStatusLabel;
    Ref<KVNSkribButton> buttonPlay;
    /// Draws the eye to the next game.
    Ref<KVNImageFlasher> nextDealFlasher;
    std::vector<Ref<VYKLeaguesHubAvatarView>> leagueOpponents;
    Ref<AnimationPlayer> contentAnimationComponent;
    AnimationClipPtr contentInAnimation, contentOutHoldAnimation;
    std::shared_ptr<KVNTweenerBase> contentInAnimationTweener;
};

/// The next game of a league in which both sides are shown.
class VYKLeaguesHub1v1NextGameView : public VYKLeaguesHubNextGameView
{
public:
    static void DeclareFields(FieldList& fields);

    void UpdateAvatars() override;

private:
    std::vector<Ref<VYKLeaguesHubAvatarView>> playerTeamAvatars;
};
