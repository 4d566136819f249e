#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "progression/bar/VYKProgressionElements.h"

/// The XP bar: it slides in at the top of the screen, over all views, and tells title, level and XP. While it is
/// interactable, a tap on it opens the list of titles.
class VYKProgressionController : public KVNMultiLayoutUI<VYKProgressionElements>
{
public:
    static void DeclareFields(FieldList& fields);

    /// With what the player has now.
    void ShowProgressionUI(bool isInteractable);
    /// With what the player had before the grant; once it is there, it fills from the origin.
    void ShowGrant(const VYKProgressionDelta& grant, Ref<SceneObject> origin);
    void HideProgressionUI();
    /// Ends the filling, and tells what the player has now.
    void ReloadView();

    KVNEvent<> onTitleListShown;
    /// False when it wasn't open.
    bool CloseTitleList();

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    /// Something that comes and goes, and may turn round half way.
    struct Presence
    {
        bool isWanted = false;
        float amount = 0;
        std::shared_ptr<KVNTweenerBase> tweener;
    };
    struct Grant
    {
        VYKProgressionDelta delta;
        Ref<SceneObject> origin;
    };

    void Move(Presence& presence, bool isWanted, float seconds, TweenEasing easing);
    void ShowPresences();
    void ToggleShowHideTitlesList();
    void HandleTitleViewItemSelected(int titleId);

    float showHideDuration = 1, titlesShowHideDuration = 0.2f;
    TweenEasing showEasing = TweenEasing::Linear, hideEasing = TweenEasing::Linear;

    Presence bar, titles;
    bool isInteractable = false;
    /// Waits for the bar to arrive.
    std::optional<Grant> awaitedGrant;
    Subscription frameRateBlocker;
};
