/*
 * Decides when the XP bar and its list of titles are seen, and feeds the layouts as their data
 * source. Taps and picks in a layout come back here; a pick is stored in VYKProgressionManager and
 * the layouts read it anew. The bar and the titles are each a Presence that Move tweens between 0
 * and 1, and ShowPresences hands the amounts to the layouts. A filling runs in the displayed
 * layout alone: DoUpdate drives it and tells onFillDone once it has ended.
 */
#include "progression/bar/VYKProgressionController.h"

#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "engine/basics/Guard.h"
#include "engine/controls/Button.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "progression/bar/VYKTitleScrollList.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKProgressionController);

namespace
{
// An empty callback is allowed and skipped, so callers needn't test theirs.
void Tell(const std::function<void()>& callback)
{
    if (callback)
        Guarded("After the XP bar", callback);
}

/// Where that much XP leads from what the bar shows.
VYKProgressionDelta WayOf(unsigned amount)
{
    // A waiting grant of the same amount is taken as it stands, with the ending level and XP
    // recorded in it. Other amounts are reckoned from the shown standing.
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    if (const auto oldest = progression.PeekProgressionDeltaQueue(); oldest && oldest->expAdded == amount)
        return *oldest;

    VYKProgressionDelta way{.expAdded = amount,
        .startingLevel = progression.GetDeltaCurrentLevel(),
        .startingExp = progression.GetDeltaExpSinceLevel()};
    // The sum is made in 64 bits, since two large unsigned values could wrap round.
    std::uint64_t exp = std::uint64_t{way.startingExp} + amount;
    // A level's threshold is the XP from the level below it. From level 3 with 80 XP, a grant of
    // 150 makes 230. If level 4 takes 100 and level 5 takes 200, 230 reaches level 4 and leaves
    // 130, which is short of 200, so the way ends at level 4 with 130. XP equal to a threshold
    // reaches the level with 0 left.
    for (way.endingLevel = way.startingLevel; exp >= progression.GetExpThresholdForLevel(way.endingLevel + 1);)
        exp -= progression.GetExpThresholdForLevel(++way.endingLevel);
    way.endingExp = static_cast<unsigned>(exp);
    return way;
}
}  // namespace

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
            elements.Init(this);
            elements.barButton->SetClickAction([this] { SetTitlePopupVisible(!IsTitlePopupVisible()); });
            elements.titlesDarkeningBG->SetClickAction([this] { HideTitlesView(); });
            elements.titleList->titleSelected = [this](int titleId) { HandleTitleViewItemSelected(titleId); };
            elements.titleList->genderSelected = [this](KVNGender gender) { HandleTitleGenderSelected(gender); };
            elements.titleList->scrollPercentChanged = [this](float percent) { SetTitlesScrollPercent(percent); };
        });
    // Nothing is wanted yet and both amounts are 0, so this switches the object off until
    // ShowProgressionUI.
    ShowPresences();
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [this]
        {
            // Asks whichever layout is displayed at that moment, so the blocker needs no renewal
            // when the layout changes.
            return currentlyDisplayedElement()->isAnimating() ||
                   (titles.isWanted && currentlyDisplayedElement()->titleList->TitlesListFrameRateBlocker());
        });
}

void VYKProgressionController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    const Ref<VYKProgressionElements> before = currentlyDisplayedElement();
    KVNMultiLayoutUI::HandleLayoutChanged(currentLayout);
    // There may have been no layout before, and then there is nothing to carry over.
    if (!before || before == currentlyDisplayedElement())
        return;
    // A filling is not carried over to the new layout: it ends here and its callback is told. An
    // open list is loaded again at the place last reported.
    ReloadView();
    if (titles.isWanted)
        currentlyDisplayedElement()->titleList->Reload(titlePopupScroll);
}

void VYKProgressionController::ShowProgressionUI(bool interactable, Callback onShown)
{
    // Set before ReloadView, because the layouts read it there through CanTitleBeChanged.
    isInteractable = interactable;
    ReloadView();
    BringToFront();
    Move(bar, true, showHideDuration, showEasing, std::move(onShown));
}

void VYKProgressionController::HideProgressionUI(Callback onHidden)
{
    // With the flag off, a tap on the bar while it slides away opens nothing. CloseTitlesView,
    // unlike HideTitlesView, leaves titlePopupScroll alone.
    isInteractable = false;
    CloseTitlesView();
    Move(bar, false, showHideDuration, hideEasing, std::move(onHidden));
}

void VYKProgressionController::StartProgressionAnimation(Ref<SceneObject> origin, unsigned amount, Callback onDone)
{
    // A second grant during a filling is not shown or queued. Its callback is told at once, and
    // the first one goes on.
    if (currentlyDisplayedElement()->isAnimating())
        return Tell(onDone);
    onFillDone = std::move(onDone);
    currentlyDisplayedElement()->StartProgressAnimation(origin, WayOf(amount));
}

void VYKProgressionController::CancelAnimation(bool useOnCompleteCallback)
{
    ForEachLayout(&VYKProgressionElements::CancelAnimations);
    // The callback is taken out before it is told, so it may start another filling without losing
    // that one's callback. Without useOnCompleteCallback it is dropped untold.
    if (const Callback onDone = std::exchange(onFillDone, nullptr); useOnCompleteCallback)
        Tell(onDone);
}

void VYKProgressionController::ReloadView()
{
    // The filling's callback runs before the layouts read, so whatever it changes in the standing
    // is shown already.
    CancelAnimation(/*useOnCompleteCallback*/ true);
    ForEachLayout(&VYKProgressionElements::ReloadViewData);
}

// Closes nothing: a list that is open stays open when this is taken away.
void VYKProgressionController::SetInteractable(bool interactable)
{
    isInteractable = interactable;
    ForEachLayout([this](VYKProgressionElements& elements) { elements.SetInteractable(isInteractable); });
}

// Reads the title alone, so a filling goes on, which ReloadView would end.
void VYKProgressionController::ShowTitlesUnlocked()
{
    ForEachLayout(&VYKProgressionElements::ReloadTitle);
}

void VYKProgressionController::SetGenderSelectionAvailable(bool available)
{
    ForEachLayout([available](VYKProgressionElements& elements) { elements.titleList->SetTabAreaVisible(available); });
}

// What it tells

Phrase VYKProgressionController::GetCurrentTitle() const
{
    if (!VYKProgressionManager::IsInitialized())
        return LocKey::VYK_ANONYMOUS;
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    const VYKTitleData& title = progression.titles().GetTitleForIDOrDefault(progression.GetDeltaTitleId());
    return progression.GetTitleWithLevelNumeral(title, progression.GetDeltaCurrentLevel());
}

unsigned VYKProgressionController::GetXpSinceLevel() const
{
    return VYKProgressionManager::IsInitialized() ? VYKProgressionManager::instance()->GetDeltaExpSinceLevel() : 40;
}

unsigned VYKProgressionController::GetCurrentLevel() const
{
    return VYKProgressionManager::IsInitialized() ? VYKProgressionManager::instance()->GetDeltaCurrentLevel() : 1;
}

unsigned VYKProgressionController::GetXpForLevel(unsigned playerLevel) const
{
    return VYKProgressionManager::IsInitialized()
               ? VYKProgressionManager::instance()->GetExpThresholdForLevel(playerLevel)
               : 100;
}

// Coming and going

void VYKProgressionController::DoUpdate(KVNTimeVals timeVals)
{
    currentlyDisplayedElement()->AnimationUpdate(timeVals);
    // The exchange leaves an empty callback behind, so each one is told once, and frames without a
    // filling tell nobody.
    if (!currentlyDisplayedElement()->isAnimating())
        Tell(std::exchange(onFillDone, nullptr));
}

// Sends a presence towards 1 or 0, and may turn it round half way. A callback waits for the
// arrival, but is told at once if the presence is already there, or when a later turn cuts it
// short.
void VYKProgressionController::Move(
    Presence& presence, bool isWanted, float seconds, TweenEasing easing, Callback onArrived)
{
    // Already there or on its way. Without a tweener it has arrived, and there is no later moment
    // at which to tell.
    if (std::exchange(presence.isWanted, isWanted) == isWanted)
    {
        presence.waiting.push_back(std::move(onArrived));
        if (!presence.tweener)
            TellWaiting(presence);
        return;
    }
    const std::vector<Callback> cutShort = std::exchange(presence.waiting, {std::move(onArrived)});
    // Stopped where it is, without its completion, so the new tween goes on from the present
    // amount. A bar turned round at 0.6 goes from 0.6 to 0, and takes the full time for it.
    if (presence.tweener)
        presence.tweener->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    const auto show = WhileAlive(this,
        [this, &presence](float amount)
        {
            presence.amount = amount;
            ShowPresences();
        });
    const auto arrive = WhileAlive(this,
        [&presence]
        {
            // Cleared first, so that a callback which calls Move for the same direction finds the
            // presence arrived and is answered at once.
            presence.tweener = nullptr;
            TellWaiting(presence);
        });
    presence.tweener = KVNFloatValueTweener::GetPooledTween(
        presence.amount, isWanted ? 1 : 0, show, {.duration = seconds, .easing = easing, .onComplete = arrive});
    presence.tweener->Start();
    // On the way in, the amount is still 0 here, but isWanted is true, so the object is switched
    // on for the first frame.
    ShowPresences();
    // Told last, when the new tween is in place, because such a callback may call Move again.
    std::ranges::for_each(cutShort, Tell);
}

void VYKProgressionController::TellWaiting(Presence& presence)
{
    // The list is emptied before anybody is told, so callbacks that add new ones don't change the
    // list being walked.
    std::ranges::for_each(std::exchange(presence.waiting, {}), Tell);
}

void VYKProgressionController::ShowPresences()
{
    // On the way out the bar is no longer wanted, but it stays active until its amount has reached
    // 0.
    object().SetActive(bar.isWanted || bar.amount > 0);
    ForEachLayout(
        [this](VYKProgressionElements& elements)
        {
            elements.SetShown(bar.amount);
            elements.SetTitleListShown(titles.amount);
        });
}

void VYKProgressionController::SetTitlePopupVisible(bool visible)
{
    // Closing is possible at any time, while opening needs an interactable bar and a list that
    // isn't open yet.
    if (!visible)
        HideTitlesView();
    else if (!titles.isWanted && isInteractable)
        ShowTitlesView();
}

void VYKProgressionController::ShowTitlesView()
{
    // Filled before it fades in. A place of -1 has it open at the player's title.
    currentlyDisplayedElement()->titleList->Reload(titlePopupScroll);
    Move(titles, true, titlesShowHideDuration, TweenEasing::QuadOut);
    PlaySound("progressionTitlePickerShow");
    onTitleListShown.Trigger();
}

bool VYKProgressionController::HideTitlesView()
{
    if (!titles.isWanted)
        return false;
    titlePopupScroll = -1;
    CloseTitlesView();
    return true;
}

void VYKProgressionController::CloseTitlesView()
{
    if (!titles.isWanted)
        return;
    currentlyDisplayedElement()->titleList->StopScrolling();
    // Marked before ReloadView, which reads the number of new titles for the badge.
    VYKProgressionManager::instance()->MarkAllTitlesAsSeen();
    ReloadView();
    Move(titles, false, titlesShowHideDuration, TweenEasing::QuadOut);
    PlaySound("progressionTitlePickerHide");
}

// Below 0 means that no place is remembered, so a report of -0.02 is kept as 0.
void VYKProgressionController::SetTitlesScrollPercent(float percent)
{
    // A list that has been closed may still spring back.
    if (!titles.isWanted)
        return;
    // At its top the list springs, and then says a little less than 0.
    titlePopupScroll = std::max(percent, 0.0f);
}

void VYKProgressionController::HandleTitleViewItemSelected(int titleId)
{
    VYKProgressionManager& progression = *VYKProgressionManager::instance();
    // The first tap on a title picks it and leaves the list open; a tap on the one already picked
    // closes the list.
    if (titleId == progression.GetSelectedTitle().titleId)
    {
        HideTitlesView();
        return;
    }
    progression.SetSelectedTitleID(titleId);
    ReloadView();
    PlaySound("progressionTitlePickerPick");
}

void VYKProgressionController::HandleTitleGenderSelected(KVNGender gender)
{
    VYKProgressionManager::instance()->SetTitleGender(gender);
    ShowTitlesUnlocked();
    PlaySound(gender == KVNGender::Male ? "progressionGenderMalePicked" : "progressionGenderFemalePicked");
}
