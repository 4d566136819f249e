/*
 * Ties the loading indicator into the view stack and announces when the last view has gone.
 * Callers start and stop operations on the indicator, while the delegate set in DoFirstUpdate lets
 * it have itself shown or dismissed like other views.
 */
#include "shell/ui/VYKStandardUIManager.h"

#include "engine/data/Fields.h"
#include "presentation/screens/KVNLoadingIndicator.h"

void VYKStandardUIManager::DeclareFields(FieldList& fields)
{
    KVNUIManager::DeclareFields(fields);
    fields.Add("loadingIndicator", &VYKStandardUIManager::loadingIndicator);
}

Ref<VYKStandardUIManager> VYKStandardUIManager::vykInstance()
{
    return dynamic_cast<VYKStandardUIManager*>(instance().get());
}

void VYKStandardUIManager::DoFirstUpdate()
{
    KVNUIManager::DoFirstUpdate();
    if (loadingIndicator)
        loadingIndicator->setVisibilityDelegate = [manager = Ref(this)](bool visible)
        { manager->SetLoadingIndicatorVisibility(visible); };
}

void VYKStandardUIManager::HandlePoppedView(KVNIPresentableUIView& view)
{
    KVNUIManager::HandlePoppedView(view);
    // Asked after the base class has handled the pop; while another view is still due to show, the
    // event stays silent.
    if (!WillAnyViewBeShowing())
        onLastViewPopped.Trigger();
}

unsigned VYKStandardUIManager::ShowLoadingIndicator(Callback onCancelled, float visualDelay, bool canCancel)
{
    return loadingIndicator->StartLoading(std::move(onCancelled), visualDelay, canCancel);
}

void VYKStandardUIManager::DismissLoadingIndicator(unsigned operationId)
{
    loadingIndicator->StopLoading(operationId);
}

bool VYKStandardUIManager::OnAndroidBackButtonPressed()
{
    if (loadingIndicator && loadingIndicator->IsLoading() && !IsViewDisplayed(*loadingIndicator))
        return loadingIndicator->HandleBackButtonPressed();
    // Once the indicator is a displayed view, the key takes the usual way through the base class.
    return KVNUIManager::OnAndroidBackButtonPressed();
}

void VYKStandardUIManager::SetLoadingIndicatorVisibility(bool visible)
{
    if (visible)
        ShowView(*loadingIndicator);
    else
        DismissView(*loadingIndicator);
}
