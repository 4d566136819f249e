/*
 * Runs the stack of views and keeps dimmers, finger catcher, visibility and the blocked signal in
 * step with it. ShowView adds an entry and OnViewArrived clears its animation; DismissView marks
 * the entry as leaving and OnViewLeft erases it. An entry with an animation that isn't leaving is
 * therefore coming in, and one with neither is at rest. Hooks and callbacks may change the stack
 * in the middle of a step, so entries are looked up anew after them, and loops that call out go by
 * index or over a copy.
 */
#include "presentation/screens/KVNUIManager.h"

#include <algorithm>
#include <typeinfo>

#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/UIRect.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "presentation/screens/CanvasLayers.h"
#include "presentation/screens/DoubleTapGuard.h"
#include "presentation/screens/KVNBackgroundDimmerShared.h"
#include "presentation/tweens/KVNTweenerBase.h"
#include "presentation/widgets/KVNNonDrawableGraphic.h"

namespace
{
void SetViewActive(KVNIUIView& view, bool active)
{
    if (SceneObject* object = ObjectOf(view))
        object->SetActive(active);
}

/// Its controls don't turn grey on the way out.
void SetViewInteractable(KVNIUIView& view, bool interactable)
{
    // Without an object or a CanvasGroup nothing happens; InstantiateScreen sees to it that its
    // screens have a group.
    const SceneObject* object = ObjectOf(view);
    if (auto* group = object ? object->GetComponent<CanvasGroup>() : nullptr)
        group->SetInteractable(interactable, /*looksDisabled*/ false);
}
}  // namespace

void KVNUIManager::DeclareFields(FieldList& fields)
{
    fields.Add("TargetWidth", &KVNUIManager::TargetWidth);
    fields.Add("TargetHeight", &KVNUIManager::TargetHeight);
    fields.Add("uiRootCanvas", &KVNUIManager::uiRootCanvas);
    fields.Add("secondaryCanvases", &KVNUIManager::secondaryCanvases);
    fields.Add("sharedBackgroundDimmer", &KVNUIManager::sharedBackgroundDimmer);
    fields.Add("defaultDragThreshold", &KVNUIManager::defaultDragThreshold);
}

void KVNUIManager::DoUpdate(KVNTimeVals timeVals)
{
    // The flag is cleared before the listeners run, so a change that one of them asks for is
    // handled in the next update.
    if (std::exchange(needsToTriggerSizeChange, false))
    {
        onLayoutChanged.Trigger(currentLayout());
        UpdateDisplayedUILayout(currentLayout());
    }
    // Before the views' updates, so that entries of destroyed views are gone and the dimmers and
    // bars fit the rest.
    ForgetLostViews();

    // They may show and dismiss others meanwhile.
    for (std::size_t index = 0; index < displayedViews.size(); ++index)
        if (const Ref<KVNIPresentableUIView> view = displayedViews[index].view)
            Guarded("A view's update", [&] { view->DoUpdate(timeVals); });
    UpdatePersistentViews(timeVals);
}

void KVNUIManager::ForgetLostViews()
{
    // One that is lost on its way out stays until that is over: somebody may wait for it.
    if (std::erase_if(displayedViews, [](const StackedView& stacked) { return !stacked.view && !stacked.isLeaving; }) ==
        0)
        return;
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->ForgetLostUsers();
    PlaceFingerCatcher();
    CheckForUIVisibility();
    TellWhenUnblocked();
}

void KVNUIManager::UpdatePersistentViews(KVNTimeVals timeVals)
{
    for (std::size_t index = 0; index < persistentViews.size(); ++index)
    {
        // A copy of the reference, since an update may add bars and so move the list's contents.
        const Ref<KVNIPersistentUI> bar = persistentViews[index];
        if (!bar)
            continue;
        if (std::ranges::find(startedBars, bar) == startedBars.end())
        {
            // Noted before the call, so a first update that fails isn't tried again.
            startedBars.push_back(bar);
            Guarded("A bar's first update", [&] { bar->DoFirstUpdate(); });
        }
        Guarded("A bar's update", [&] { bar->DoUpdate(timeVals); });
    }
}

SceneObject& KVNUIManager::InstantiateScreen(const Template& screen, const std::function<void(SceneObject&)>& setUp)
{
    SceneObject& made = screen.Instantiate(uiRootCanvas->object());
    // Without one its buttons would go on answering while it leaves.
    if (!made.GetComponent<CanvasGroup>())
        made.AddComponent<CanvasGroup>();
    // A screen whose set-up fails is switched off and destroyed before the error goes on to the
    // caller, so no half-made screen stays on the canvas.
    try
    {
        setUp(made);
    }
    catch (...)
    {
        made.SetActive(false);
        made.Destroy();
        throw;
    }
    return made;
}

KVNIPresentableUIView& KVNUIManager::GetSharedScreen(const TemplatePath& screen)
{
    // The first request for a path creates an empty slot and later ones find the same slot, so
    // screens are shared by path. The cast throws std::bad_cast if the result is no presentable
    // view.
    return dynamic_cast<KVNIPresentableUIView&>(GetOrInstantiate(sharedScreens[screen.path], screen));
}

void KVNUIManager::ShowView(
    KVNIPresentableUIView& view, TweenerPtr tweener, Callback onShown, bool addTweenIfMissing, bool playDefaultSound)
{
    // A view that is still leaving is called back: its tween stops where it is, and its completion
    // runs OnViewLeft, which erases the entry. From then on `stacked` is stale, hence the new
    // lookup below. The tween is held in a local because the entry that owned it goes.
    const StackedView* stacked = FindStacked(view);
    const TweenerPtr wayOut = stacked && stacked->isLeaving ? stacked->animation : nullptr;
    if (wayOut)
        wayOut->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ true);
    if (FindStacked(view))
        return;

    // One view comes in at a time. Those who wait for the other one may show more, or this very one.
    while (StackedView* other = FindComingIn())
        std::exchange(other->animation, nullptr)->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
    // Asked again, because the callbacks just run may have shown this view.
    if (FindStacked(view))
        return;

    // Runs before the entry is added, so in ViewWillBeShown the view isn't on the stack yet.
    // Another view shown from there is entered first and lies below this one in the list.
    HandlePushedView(view);
    const KVNPresentationParams* params = !tweener && addTweenIfMissing ? view.GetPresentationParams() : nullptr;
    // A view called back on its way out starts from where it has got to instead of jumping to the
    // edge.
    if (params)
        tweener = CreateTweener(view, params->presentParameters, /*useCurrentValues*/ wayOut != nullptr);
    displayedViews.push_back({view, /*isLeaving*/ false, tweener, tweener ? StartPartsAnimation(view) : nullptr});
    PlaceFingerCatcher();
    DoubleTapGuard::NoteViewChange(uiRootCanvas->object());

    Callback onArrived =
        WhileAlive(this, [this, view = Ref(view), onShown = std::move(onShown)] { OnViewArrived(view, onShown); });
    // With no tween the view arrives within this call, and onShown has run by the time ShowView
    // returns.
    if (tweener)
    {
        HandleViewPushAnimationStarted(playDefaultSound);
        tweener->SetOnTweenCompleted(std::move(onArrived));
        tweener->Start();
    }
    else
        onArrived();
    TellWhenBlocked();
}

void KVNUIManager::OnViewArrived(const Ref<KVNIPresentableUIView>& view, const Callback& onShown)
{
    if (view)
    {
        // Has to come before the two calls below: an entry with an animation counts as coming in
        // for the finger catcher, and CheckForUIVisibility doesn't let it cover anything.
        if (StackedView* stacked = FindStacked(*view))
            stacked->animation = nullptr;
        PlaceFingerCatcher();
        HandleShownView(*view);
    }
    if (onShown)
        onShown();
}

bool KVNUIManager::DismissView(KVNIPresentableUIView& view, TweenerPtr tweener, Callback onDismissed,
    bool addTweenIfMissing, bool ignoreViewState, bool playDefaultSound)
{
    // Refused for a view that is off the stack, already leaving or, unless ignoreViewState is set,
    // not the last entry. Then onDismissed isn't called. A leaving view still holds its place:
    // with B below and A leaving on top, B is refused until A is gone.
    StackedView* stacked = FindStacked(view);
    if (!stacked || stacked->isLeaving || (!ignoreViewState && GetTopmostUI() != &view))
        return false;
    // Set before any callback can run, so a second dismissal from within one is refused.
    stacked->isLeaving = true;

    // On its way in it turns round where it is; whoever waits for its arrival is told first.
    const TweenerPtr wayIn = stacked->animation;
    if (wayIn)
        wayIn->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ true);

    HandleViewThatWillBeDismissed(view);
    DoubleTapGuard::NoteViewChange(uiRootCanvas->object());
    const KVNPresentationParams* params = !tweener && addTweenIfMissing ? view.GetPresentationParams() : nullptr;
    // If the view was still coming in, its way out begins at the place it had reached.
    if (params)
        tweener = CreateTweener(view, params->dismissParameters, /*useCurrentValues*/ wayIn != nullptr);

    Callback onLeft = WhileAlive(
        this, [this, view = Ref(view), onDismissed = std::move(onDismissed)] { OnViewLeft(view, onDismissed); });
    if (!tweener)
    {
        onLeft();
        return true;
    }
    HandleViewPopAnimationStarted(playDefaultSound);
    // Looked up again, since the callbacks and hooks above may have moved the entries or removed
    // this one.
    if (StackedView* leaving = FindStacked(view))
        leaving->animation = tweener;
    tweener->SetOnTweenCompleted(std::move(onLeft));
    tweener->Start();
    return true;
}

void KVNUIManager::OnViewLeft(const Ref<KVNIPresentableUIView>& view, const Callback& onDismissed)
{
    // Those who wait are taken out before their entry is erased. The order that follows is fixed:
    // the view is switched off and told, then comes onDismissed, then those who wait, and last the
    // general event. All of them find the view off the stack, unless one of them has shown it
    // again.
    std::vector<Callback> waiting;
    if (const auto stacked = std::ranges::find(displayedViews, view, &StackedView::view);
        stacked != displayedViews.end())
    {
        if (stacked->partsAnimation)
            stacked->partsAnimation->Remove();
        waiting = std::move(stacked->waiting);
        displayedViews.erase(stacked);
    }
    if (view)
        HandlePoppedView(*view);
    else
        TellWhenUnblocked();
    if (onDismissed)
        onDismissed();
    for (const Callback& goOn : waiting)
        Guarded("After a view has left", goOn);
    OnViewDismissed.Trigger();
}

void KVNUIManager::DismissViewAndGoOn(KVNIPresentableUIView* view, Callback goOn)
{
    // A view at rest or coming in is dismissed and goOn follows its departure. One already leaving
    // is waited for. With no view, or one off the stack, goOn runs at once.
    if (view && IsViewDisplayed(*view))
        DismissView(*view, nullptr, std::move(goOn));
    else if (view)
        AfterViewHasLeft(*view, std::move(goOn));
    else if (goOn)
        goOn();
}

void KVNUIManager::AfterViewHasLeft(const KVNIPresentableUIView& view, Callback goOn)
{
    if (!goOn)
        return;
    // Waits just for a view on its way out; for one at rest it goes on at once as well.
    if (StackedView* stacked = FindStacked(view); stacked && stacked->isLeaving)
        stacked->waiting.push_back(std::move(goOn));
    else
        goOn();
}

void KVNUIManager::DismissViewImmediately(KVNIPresentableUIView& view, bool playDefaultSound)
{
    // Without a tween the view is gone when this returns. If it was leaving already, the call is
    // refused, and its running tween is brought to its end below, which completes that dismissal.
    DismissView(view, nullptr, {}, /*addTweenIfMissing*/ false, /*ignoreViewState*/ true, playDefaultSound);
    const StackedView* stacked = FindStacked(view);
    if (const TweenerPtr wayOut = stacked ? stacked->animation : nullptr)
        wayOut->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
}

void KVNUIManager::DismissAllViewsImmediately()
{
    // Not those that come now because others have gone.
    for (const StackedView& stacked : std::vector(displayedViews))
        if (stacked.view)
            DismissViewImmediately(*stacked.view);
}

bool KVNUIManager::OnAndroidBackButtonPressed()
{
    KVNIPresentableUIView* top = GetTopmostUI();
    // While any view moves, the key isn't passed on and the answer is false.
    return top && !IsViewAnimating() && top->HandleBackButtonPressed();
}

void KVNUIManager::HandlePushedView(KVNIPresentableUIView& view)
{
    // Undoes what HandleViewThatWillBeDismissed did the last time the view left.
    SetViewInteractable(view, true);
    SetViewActive(view, true);
    if (SceneObject* object = ObjectOf(view))
        object->SetAsLastSibling();
    // After the view has become the last sibling, since the dimmer places itself right below it.
    DimBackgroundForView(view);
    view.ViewWillBeShown();
}

void KVNUIManager::HandleShownView(KVNIPresentableUIView& view)
{
    CheckForUIVisibility();
    view.ViewWasShown();
}

void KVNUIManager::HandleViewThatWillBeDismissed(KVNIPresentableUIView& view)
{
    // The dimmer goes first, so that it fades while the view moves out instead of after it.
    ClearDimmerForView(view);
    view.ViewWillBeDismissed();
    SetViewInteractable(view, false);
    // The view is marked as leaving by now and covers nothing any more, so what it hid is switched
    // on again and can be seen behind it.
    CheckForUIVisibility();
}

void KVNUIManager::HandlePoppedView(KVNIPresentableUIView& view)
{
    SetViewActive(view, false);
    view.ViewWasDismissed();
    // After the hook, which may show a view again, as KVNLoadingIndicator does when somebody still
    // waits. The check then takes that view into account.
    TellWhenUnblocked();
}

void KVNUIManager::PlaceFingerCatcher()
{
    // While a view comes in, an invisible rectangle takes the touches meant for what lies behind
    // it. It is made when first needed and afterwards just switched on and off. It follows the
    // first entry that is coming in; if there is none, or that one has no object, it is off.
    const StackedView* coming = FindComingIn();
    const SceneObject* above = coming && coming->view ? ObjectOf(*coming->view) : nullptr;
    if (above && !fingerCatcher)
    {
        fingerCatcher = AddFillingRect(uiRootCanvas->object(), "finger catcher");
        fingerCatcher->AddComponent<KVNNonDrawableGraphic>();
    }
    if (fingerCatcher)
        fingerCatcher->SetActive(above != nullptr);
    if (!above)
        return;

    // A page slides past the finger that called it, and a double tap would press whatever is there just then.
    auto* cover = dynamic_cast<KVNIFullScreenCover*>(coming->view.get());
    if (cover && cover->IsCovering())
        fingerCatcher->SetAsLastSibling();
    else
        PutBelow(*fingerCatcher, *above);
}

void KVNUIManager::TellWhenBlocked()
{
    // isBlocked limits the event to the change from no view to some: a second view on top of the
    // first doesn't trigger it again.
    if (isBlocked || !WillAnyViewBeShowing())
        return;
    isBlocked = true;
    onViewBlocked.Trigger();
}

void KVNUIManager::TellWhenUnblocked()
{
    if (WillAnyViewBeShowing())
        return;
    isBlocked = false;
    onViewUnblocked.Trigger();
}

// Goes down the stack from the top and leaves views on until one at rest covers the screen;
// everything below that, bars included, is switched off. With A at the bottom, a cover C and a
// popup P on top, P and C stay on and A goes off. While C still moves, A stays on too. The answer
// tells whether the bars are on.
bool KVNUIManager::CheckForUIVisibility(int startingIndex)
{
    bool isVisible = true;
    // Entries above startingIndex are passed over: with 3 entries and an index of 1, 3 - 1 - 1 = 1
    // is skipped. An index past the end skips none, and a negative one skips all, so just the bars
    // are set.
    const int above = static_cast<int>(displayedViews.size()) - 1 - std::max(startingIndex, -1);
    // Copies, since switching views on and off runs their hooks, which may change the stack.
    for (const StackedView& stacked : std::vector(displayedViews.rbegin() + std::max(above, 0), displayedViews.rend()))
    {
        if (!stacked.view)
            continue;
        SetViewActive(*stacked.view, isVisible);
        // What still moves in or out lets the others be seen beside it.
        auto* cover =
            stacked.animation || stacked.isLeaving ? nullptr : dynamic_cast<KVNIFullScreenCover*>(stacked.view.get());
        if (cover && cover->IsCovering())
            isVisible = false;
    }
    for (const Ref<KVNIPersistentUI>& bar : std::vector(persistentViews))
        if (bar)
            SetViewActive(*bar, isVisible);
    return isVisible;
}

KVNUIManager::StackedView* KVNUIManager::FindStacked(const KVNIPresentableUIView& view)
{
    // The pointer returned holds until the stack next changes. A destroyed view matches nothing,
    // as its reference is null.
    const auto found =
        std::ranges::find(displayedViews, &view, [](const StackedView& stacked) { return stacked.view.get(); });
    return found == displayedViews.end() ? nullptr : &*found;
}

KVNUIManager::StackedView* KVNUIManager::FindComingIn()
{
    const auto found = std::ranges::find_if(
        displayedViews, [](const StackedView& stacked) { return stacked.animation && !stacked.isLeaving; });
    return found == displayedViews.end() ? nullptr : &*found;
}

bool KVNUIManager::IsViewDisplayed(const KVNIPresentableUIView& view) const
{
    return std::ranges::any_of(
        displayedViews, [&](const StackedView& stacked) { return stacked.view == &view && !stacked.isLeaving; });
}

bool KVNUIManager::IsViewAnimating() const
{
    return std::ranges::any_of(displayedViews, [](const StackedView& stacked) { return stacked.animation != nullptr; });
}

bool KVNUIManager::IsViewAnimating(const KVNIUIView& view) const
{
    return std::ranges::any_of(
        displayedViews, [&](const StackedView& stacked) { return stacked.animation && stacked.view.get() == &view; });
}

KVNIPresentableUIView* KVNUIManager::GetTopDisplayedView() const
{
    // Passes over lost and leaving views, unlike GetTopmostUI, which takes the last entry as it is
    // and may therefore return a leaving view or null.
    for (auto stacked = displayedViews.rbegin(); stacked != displayedViews.rend(); ++stacked)
        if (stacked->view && !stacked->isLeaving)
            return stacked->view.get();
    return nullptr;
}

KVNIPresentableUIView* KVNUIManager::GetTopmostUI() const
{
    return displayedViews.empty() ? nullptr : displayedViews.back().view.get();
}

bool KVNUIManager::IsViewTypeDisplayed(const std::type_info& type) const
{
    const auto isOfType = [&](const StackedView& stacked)
    {
        const KVNIPresentableUIView* view = stacked.view.get();
        // Compares the exact class of the object, so a view of a derived class doesn't match.
        // Leaving views count.
        return view && typeid(*view) == type;
    };
    return std::ranges::any_of(displayedViews, isOfType);
}

void KVNUIManager::DimBackgroundForView(KVNIPresentableUIView& view)
{
    auto* dimmable = dynamic_cast<KVNIDimmableView*>(&view);
    if (!dimmable)
        return;
    // These views get a dimmer of their own and hand over no callback, so a tap on it does
    // nothing.
    if (dimmable->ShouldDoSafeAreaDim())
    {
        CreateSharedSafeAreaDimmerIfNeeded();
        if (sharedSafeAreaDimmer)
            sharedSafeAreaDimmer->AddUser(*dimmable);
        return;
    }
    // A view that dims just on tablets gets no darkness on a phone, and so no taps beside it
    // either.
    if (!sharedBackgroundDimmer || (dimmable->onlyDimTablet() && !KVNAppScreenManager::instance()->isTablet()))
        return;
    // The reference needs no check inside: KVNBackgroundDimmerShared calls back just while its own
    // reference to the same view is set.
    sharedBackgroundDimmer->AddUser(*dimmable,
        [view = Ref(dimmable)](KVNBackgroundDimmer&)
        {
            if (view->clickingDimmerDismissesView())
                view->ViewDismissedByClickingDimmer();
        });
}

void KVNUIManager::ClearDimmerForView(KVNIPresentableUIView& view)
{
    // Not the one that it would get now, but the one that it got: the screen may have been turned meanwhile.
    if (const auto* dimmable = dynamic_cast<KVNIDimmableView*>(&view))
        for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
            if (dimmer)
                dimmer->RemoveUser(*dimmable);
}

void KVNUIManager::SetBackgroundDimmerColor(Color color)
{
    // Darkness already on the screen keeps its colour until a view joins or leaves the dimmer and
    // it dims anew.
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->SetCustomEndColor(color);
}

void KVNUIManager::ResetBackgroundDimmerColor()
{
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->ResetCustomEndColor();
}

void KVNUIManager::HandleHandednessChanged(KVNHandedness handedness)
{
    HandleScreenResize(Engine::instance().screen().width(), Engine::instance().screen().height());
    // By index, since a handler may show or dismiss views. Lost views and those that don't handle
    // the change come out of the cast as null and are passed over.
    for (std::size_t index = 0; index < displayedViews.size(); ++index)
        if (auto* handler = dynamic_cast<KVNIHandednessChangedHandler*>(displayedViews[index].view.get()))
            handler->HandleHandednessChanged(handedness);
    for (std::size_t index = 0; index < persistentViews.size(); ++index)
        if (auto* handler = dynamic_cast<KVNIHandednessChangedHandler*>(persistentViews[index].get()))
            handler->HandleHandednessChanged(handedness);
}
