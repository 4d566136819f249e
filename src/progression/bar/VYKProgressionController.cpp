#include "progression/bar/VYKProgressionController.h"

#include "content/audio/Sounds.h"
#include "core/app/KVNAppManager.h"
#include "engine/controls/Button.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "progression/bar/VYKTitleScrollList.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKProgressionController);

void VYKProgressionController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutUI::DeclareFields(fields);
    fields.Add("showHideDuration", &VYKProgressionController::showHideDuration);
    fields.Add("showEasing", &VYKProgressionController::showEasing);
    fields.Add("hideEasing", &VYKProgressionController::hideEasing);
    fields.Add("titlesShowHideDuration", &VYKProgressionController::titlesShowHideDuration);
}

void VYKProgressionController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout(
        [this](VYKProgressionElements& elements)
        {
            elements.barButton->SetClickAction([this] { ToggleShowHideTitlesList(); });
            elements.titlesDarkeningBG->SetClickAction([this] { CloseTitleList(); });
            elements.titleList->titleSelected = [this](int titleId) { HandleTitleViewItemSelected(titleId); };
        });
    ShowPresences();
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [this] { return currentlyDisplayedElement()->isAnimating(); });
}

void VYKProgressionController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    const Ref<VYKProgressionElements> before = currentlyDisplayedElement();
    KVNMultiLayoutUI::HandleLayoutChanged(currentLayout);
    if (!before || before == currentlyDisplayedElement())
        return;
    ReloadView();
    if (titles.isWanted)
        currentlyDisplayedElement()->titleList->Reload();
}

void VYKProgressionController::ShowProgressionUI(bool interactable)
{
    isInteractable = interactable;
    ReloadView();
    object().SetAsLastSibling();
    Move(bar, true, showHideDuration, showEasing);
}

void VYKProgressionController::ShowGrant(const VYKProgressionDelta& grant, Ref<SceneObject> origin)
{
    ShowProgressionUI(/*isInteractable*/ false);
    currentlyDisplayedElement()->ShowStanding(grant.startingLevel, grant.startingExp, grant.startingTitleId);
    awaitedGrant = Grant{grant, origin};
}

void VYKProgressionController::HideProgressionUI()
{
    isInteractable = false;
    CloseTitleList();
    Move(bar, false, showHideDuration, hideEasing);
}

void VYKProgressionController::ReloadView()
{
    awaitedGrant.reset();
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    ForEachLayout(
        [&](VYKProgressionElements& elements)
        {
            elements.CancelAnimations();
            elements.ShowStanding(progression.playerLevel(), progression.exp(), progression.GetPlayerTitle().titleId);
            elements.SetInteractable(isInteractable, progression.HasNewTitles());
        });
}

void VYKProgressionController::DoUpdate(KVNTimeVals timeVals)
{
    if (awaitedGrant && !bar.tweener->tweenRunning())
    {
        currentlyDisplayedElement()->StartProgressAnimation(awaitedGrant->origin, awaitedGrant->delta);
        awaitedGrant.reset();
    }
    currentlyDisplayedElement()->AnimationUpdate(timeVals);
}

void VYKProgressionController::Move(Presence& presence, bool isWanted, float seconds, TweenEasing easing)
{
    if (std::exchange(presence.isWanted, isWanted) == isWanted)
        return;
    if (presence.tweener)
        presence.tweener->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    const auto show = WhileAlive(this,
        [this, &presence](float amount)
        {
            presence.amount = amount;
            ShowPresences();
        });
    presence.tweener = KVNFloatValueTweener::GetPooledTween(
        presence.amount, isWanted ? 1 : 0, show, {.duration = seconds, .easing = easing});
    presence.tweener->Start();
    ShowPresences();
}

void VYKProgressionController::ShowPresences()
{
    object().SetActive(bar.isWanted || bar.amount > 0);
    ForEachLayout(
        [this](VYKProgressionElements& elements)
        {
            elements.SetShown(bar.amount);
            elements.SetTitleListShown(titles.amount);
        });
}

void VYKProgressionController::ToggleShowHideTitlesList()
{
    if (CloseTitleList() || !isInteractable)
        return;
    currentlyDisplayedElement()->titleList->Reload();
    Move(titles, true, titlesShowHideDuration, TweenEasing::QuadOut);
    PlaySound("progressionTitlePickerShow");
    onTitleListShown.Trigger();
}

bool VYKProgressionController::CloseTitleList()
{
    if (!titles.isWanted)
        return false;
    VYKProgressionManager::instance()->MarkAllTitlesAsSeen();
    ReloadView();
    Move(titles, false, titlesShowHideDuration, TweenEasing::QuadOut);
    PlaySound("progressionTitlePickerHide");
    return true;
}

void VYKProgressionController::HandleTitleViewItemSelected(int titleId)
{
    VYKProgressionManager& progression = *VYKProgressionManager::instance();
    if (titleId == progression.GetPlayerTitle().titleId)
    {
        CloseTitleList();
        return;
    }
    progression.SetSelectedTitleID(titleId);
    ReloadView();
    PlaySound("progressionTitlePickerPick");
}
