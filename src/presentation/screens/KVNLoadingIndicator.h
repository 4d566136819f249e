#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/scene/Component.h"
#include "presentation/screens/KVNIPresentableUIView.h"
#include "presentation/screens/KVNPresentationParams.h"

class Button;
class KVNCountdownTimer;
class KVNTweenerBase;

/// Keeps the player's fingers off while the game waits for something, and shows a spinner when that takes long.
///
/// Whoever waits starts an operation and stops it again. Touches are blocked from the first moment; the spinner comes
/// only after a while, and both go with the last operation.
class KVNLoadingIndicator : public Component, public KVNIPresentableUIView
{
public:
    using OnLoadingCancelled = std::function<void()>;
    static constexpr float DEFAULT_DISPLAY_DELAY = 0.5f;

    static void DeclareFields(FieldList& fields);

    /// The callback runs once, when the operation ends, be it stopped or cancelled. The answer names the operation.
    unsigned StartLoading(
        OnLoadingCancelled onEnded = {}, float showDelay = DEFAULT_DISPLAY_DELAY, bool isCancelable = true);
    /// Nothing happens for one that has ended already.
    void StopLoading(unsigned operationId);
    /// Ends all of them, unless one of them forbids it.
    void CancelLoading();
    bool IsLoading() const { return !operations.empty(); }

    void SetVisualsActive(bool active);
    void SetInputBlockerActive(bool active);

    /// Asked to present the indicator or to take it away.
    std::function<void(bool visible)> setVisibilityDelegate;

    void DoCreate() override;

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
    void ViewWillBeShown() override;
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override { SetVisualsActive(false); }
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    const KVNPresentationParams* GetPresentationParams() override;
    SceneObject* GetPresentationTarget() override { return presentationTarget.get(); }

private:
    struct Operation
    {
        OnLoadingCancelled onEnded;
        bool isCancelable;
    };

    bool IsCancelable() const;
    void OnOperationsChanged();
    void OnShowTimerFinished();

    /// By id, so in the order in which they began.
    std::map<unsigned, Operation> operations;
    unsigned nextOperationId = 1;
    std::shared_ptr<KVNCountdownTimer> showDelayTimer;

    /// Lies beside the indicator, since it blocks also while that one is not shown.
    Ref<SceneObject> inputBlocker;
    Ref<SceneObject> presentationTarget;
    // Both may be missing.
    /// What is seen of it, from the moment when it comes to that when it begins to leave.
    Ref<SceneObject> visuals;
    /// Fitted to the safe area whenever the indicator comes.
    Ref<UIRect> safeAreaContainer;
    /// Goes round in eight steps while the indicator is shown.
    Ref<SceneObject> spinner;
    std::shared_ptr<KVNTweenerBase> spinning;
    Ref<Button> cancelButton;
};
