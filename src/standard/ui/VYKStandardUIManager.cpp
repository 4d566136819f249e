/*
 * Builds the missing bars on the first update, then passes each update on to the experience bar
 * and the toasts once those exist. The loading indicator is made at the first request and kept; it
 * asks through a delegate to be seen, and so is shown and dismissed like any other view. The
 * handlers for views add sounds and tell when the last view has gone.
 */
#include "standard/ui/VYKStandardUIManager.h"

#include "content/audio/Sounds.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNLoadingIndicator.h"
#include "progression/bar/VYKProgressionController.h"
#include "standard/toasts/VYKToastSystem.h"

void VYKStandardUIManager::DeclareFields(FieldList& fields)
{
    KVNUIManager::DeclareFields(fields);
    fields.Add("headerBannerAdConfig", &VYKStandardUIManager::headerBannerAdConfig);
}

Ref<VYKStandardUIManager> VYKStandardUIManager::vykInstance()
{
    // Empty as well when there is no manager at all, since casting a null pointer gives null.
    return dynamic_cast<VYKStandardUIManager*>(instance().get());
}

void VYKStandardUIManager::DoFirstUpdate()
{
    KVNUIManager::DoFirstUpdate();
    // A scene without a board names no bars.
    if (!toolbar && lazyLoadingDefinitions().defaultToolbarPath)
    {
        CreateToolbar();
        // Comes after CreateToolbar because an override may rely on the toolbar being there.
        SetUpToolbar();
    }
    if (!header && lazyLoadingDefinitions().headerPath)
    {
        CreateHeader();
        SetUpHeader();
    }
}

void VYKStandardUIManager::DoUpdate(KVNTimeVals timeVals)
{
    KVNUIManager::DoUpdate(timeVals);
    if (progressionBarController)
        progressionBarController->DoUpdate(timeVals);
    if (toastSystem)
        toastSystem->DoUpdate(timeVals);
}

void VYKStandardUIManager::HandleViewPushAnimationStarted(bool playDefaultSound)
{
    if (playDefaultSound)
        PlaySound("windowInSound");
}

void VYKStandardUIManager::HandleViewPopAnimationStarted(bool playDefaultSound)
{
    if (playDefaultSound)
        PlaySound("windowOutSound");
}

void VYKStandardUIManager::HandlePoppedView(KVNIPresentableUIView& view)
{
    KVNUIManager::HandlePoppedView(view);
    // Asked after the base class has dealt with the pop. If another view is still to be showing,
    // the event doesn't fire.
    if (!WillAnyViewBeShowing())
        onLastViewPopped.Trigger();
}

unsigned VYKStandardUIManager::ShowLoadingIndicator(Callback onEnded, float visualDelay, bool canCancel)
{
    if (!loadingIndicator)
        CreateLoadingIndicator();
    return loadingIndicator->StartLoading(std::move(onEnded), visualDelay, canCancel);
}

void VYKStandardUIManager::CreateLoadingIndicator()
{
    // The callback has to run before InstantiateScreen returns, as the next statement already uses
    // the indicator.
    InstantiateScreen(*lazyLoadingDefinitions().loadingIndicatorPath.Load(),
        [this](SceneObject& made) { loadingIndicator = made.Need<KVNLoadingIndicator>(); });
    // The lambda holds a bare pointer to this manager, hence the tie to its lifetime.
    loadingIndicator->setVisibilityDelegate =
        WhileAlive(this, [this](bool visible) { SetLoadingIndicatorVisibility(visible); });
}

void VYKStandardUIManager::DismissLoadingIndicator(unsigned operationId)
{
    // Without an indicator no operation was ever started, so there is nothing to stop.
    if (loadingIndicator)
        loadingIndicator->StopLoading(operationId);
}

bool VYKStandardUIManager::OnAndroidBackButtonPressed()
{
    // An indicator that is loading but not displayed isn't among the views, so it is asked first.
    // Once displayed, it gets the key by way of the base class.
    if (loadingIndicator && loadingIndicator->IsLoading() && !IsViewDisplayed(*loadingIndicator))
        return loadingIndicator->HandleBackButtonPressed();
    // Uses up the key only if HideTitlesView answers true; otherwise the views get their turn.
    if (progressionBarController && progressionBarController->HideTitlesView())
        return true;
    return KVNUIManager::OnAndroidBackButtonPressed();
}

void VYKStandardUIManager::SetLoadingIndicatorVisibility(bool visible)
{
    if (visible)
        ShowView(*loadingIndicator);
    else
        DismissView(*loadingIndicator);
}
