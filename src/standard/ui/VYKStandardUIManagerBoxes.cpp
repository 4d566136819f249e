// VYKStandardUIManager's chapter on message boxes, results, hints in words and toasts.

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "device/KVNUtils.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/hints/VYKHintsBannerController.h"
#include "standard/results/VYKResultsController.h"
#include "standard/toasts/VYKToastSystem.h"
#include "standard/ui/VYKLoadingScreenState.h"
#include "standard/ui/VYKStandardUIManager.h"

// Hands Phrase a function instead of a finished string, so the app manager is asked for the title
// whenever that function runs.
Phrase VYKStandardUIManager::AppTitle()
{
    return Phrase([] { return KVNAppManager::instance()->GetAppTitle(); });
}

// Makes a new box at each call and keeps no reference to it. The box is not shown yet: the caller
// fills it and then hands it to ShowView.
VYKMessageBoxController& VYKStandardUIManager::CreateMessageBox()
{
    return InstantiateMultiLayoutUI<VYKMessageBoxController>(lazyLoadingDefinitions().messageBoxPath);
}

void VYKStandardUIManager::ShowMessageBox(const KVNMessageBoxConfig& config)
{
    VYKMessageBoxController& box = CreateMessageBox();
    box.SetupMessageBoxFromConfig(config);
    ShowView(box);
}

// Whoever waits for one of the following boxes also hears of it when the back key takes it away.

void VYKStandardUIManager::ShowInternetConnectionRequired(Callback onDismissed)
{
    // The chained setters end as the argument of ShowView, so the box is complete before it is
    // shown. The title is left empty on purpose here; text and picture carry the message.
    ShowView(CreateMessageBox()
                 .SetTitle({})
                 .SetMainText(LocKey::VYK_NO_INTERNET_TEXT)
                 .SetImage("img_messagebox_wifi")
                 .SetButton1(LocKey::VYK_OK, onDismissed, ButtonColor::Blue)
                 .SetCancelAction(onDismissed));
}

// onConfirm goes to the button and to the cancel action without a move, since moving it into the
// first would leave nothing dependable for the second.
void VYKStandardUIManager::ShowAdNotAvailableMessage(Callback onConfirm)
{
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::VYK_REWARDED_AD_NOT_AVAILABLE_TITLE)
                 .SetMainText(LocKey::VYK_REWARDED_AD_NOT_AVAILABLE_BODY)
                 .SetButton1(LocKey::VYK_CLOSE, onConfirm, ButtonColor::Blue)
                 .SetCancelAction(onConfirm));
}

void VYKStandardUIManager::ShowNoSkippingAdMessage(Callback onConfirm)
{
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::VYK_REWARDED_AD_SKIPPED_TITLE)
                 .SetMainText(LocKey::VYK_REWARDED_AD_SKIPPED_BODY)
                 .SetButton1(LocKey::VYK_CLOSE, onConfirm, ButtonColor::Blue)
                 .SetCancelAction(onConfirm));
}

void VYKStandardUIManager::ShowDisableDontKeepActivitiesPrompt(Callback onDismissed)
{
    // Needed twice, as the heading and as the name filled into the text below.
    const Phrase title = AppTitle();
    // Opens the system page first and then reports to the same onDismissed as the other ways out,
    // so the caller goes on whichever button is pressed. The callback may be empty and is called
    // directly here, hence the test.
    const auto open = [onDismissed]
    {
        KVNUtils::OpenDeveloperOptions();
        if (onDismissed)
            onDismissed();
    };
    ShowView(CreateMessageBox()
                 .SetTitle(title)
                 .SetMainText(Localized(LocKey::VYK_TURN_OFF_DONT_KEEP_ACTIVITIES, title))
                 .SetImage("img_messagebox_warning")
                 .SetButton1(LocKey::VYK_MAYBE_LATER, onDismissed, ButtonColor::Blue)
                 .SetButton2(LocKey::VYK_OPEN, open, ButtonColor::Blue)
                 .SetCancelAction(onDismissed));
}

void VYKStandardUIManager::ShowResetStatisticsPrompt()
{
    // The reset has to come before the refresh, or an open statistics menu would reload the old
    // numbers. If that menu was never built, the refresh does nothing.
    const auto reset = [this]
    {
        HandleResetStatistics();
        RefreshStatisticsMenu();
    };
    // The lambda holds a bare pointer to this manager, so WhileAlive guards it against a press
    // that comes after the manager is gone. The other button has nothing to do and gets an empty
    // callback.
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::VYK_RESET)
                 .SetMainText(LocKey::VYK_RESET_WARNING)
                 .SetImage("img_messagebox_warning")
                 .SetButton1(LocKey::VYK_YES, WhileAlive(this, reset), ButtonColor::Red)
                 .SetButton2(LocKey::VYK_NO, {}, ButtonColor::Blue));
}

// The screen is kept in resultsScreen and used again by later calls. The reference comes back
// after ShowView has been called, so what the caller changes on it is changed on a screen already
// being shown.
VYKResultsController& VYKStandardUIManager::ShowResultsScreen(Callback onShown)
{
    VYKResultsController& screen = GetOrInstantiate(resultsScreen, lazyLoadingDefinitions().resultsScreenPath);
    ShowView(screen, /*tweener*/ nullptr, std::move(onShown));
    return screen;
}

// Does not create a screen just to dismiss it. With none made yet, the method returns without
// running onDismissed.
void VYKStandardUIManager::DismissResultsScreen(Callback onDismissed)
{
    if (resultsScreen)
        DismissViewAndGoOn(&*resultsScreen, std::move(onDismissed));
}

VYKHintsBannerController& VYKStandardUIManager::GetHintBanner()
{
    return GetOrInstantiate(hintBanner, lazyLoadingDefinitions().hintBannerPath);
}

// Tests the field instead of calling GetToastSystem, which would build the whole system only to
// find that it has nothing to show.
void VYKStandardUIManager::DequeueNextToast()
{
    if (toastSystem)
        toastSystem->DequeueNextToast();
}

VYKToastSystem& VYKStandardUIManager::GetToastSystem()
{
    if (!toastSystem)
    {
        // The field is set before Init and SetupToastSystem run, so a call to GetToastSystem from
        // within either finds this object and does not make a second one.
        toastSystem =
            lazyLoadingDefinitions().toastSystem.Load()->Instantiate(GetUiRoot().object()).Need<VYKToastSystem>();
        toastSystem->Init(*this);
        SetupToastSystem();
    }
    return *toastSystem;
}

// A new toast needs a free stage: no view open, no loading screen and no ad.
bool VYKStandardUIManager::CanDisplayToast() const
{
    return !IsViewDisplayed() && !VYKLoadingScreenState::instance().isVisible && !KVNAdManager::IsAnyAdShowing();
}

// Looser than CanDisplayToast. If a view opens while a toast is up, CanDisplayToast turns false
// but this stays true, so the toast may still leave; only an ad holds it back.
bool VYKStandardUIManager::PerUpdateCanDismissToast() const
{
    return !KVNAdManager::IsAnyAdShowing();
}
