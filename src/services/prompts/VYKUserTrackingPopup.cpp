/*
 * Leads from an explaining box to the ad manager's tracking prompt and on to those who wait for
 * its end. ShowPrePopup opens the box, the box's dismissal calls ShowPopup, and the prompt's
 * completion calls HandleTrackingPopupComplete. That last step runs the callback which
 * AttemptToShow has stored; AttemptToShow itself starts none of this.
 */
#include "services/prompts/VYKUserTrackingPopup.h"

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr const char* AD_PARAMS_USER_TRACKING_PRE_POPUP_BODY_KEY = "UserTrackingPrePopupBody";
constexpr const char* USER_TRACKING_PRE_POPUP_SHOWN_KEY = "UserTrackingPrePopupShown";
}  // namespace

bool VYKUserTrackingPopup::AttemptToShow(std::function<void()> onPopupDismissed, bool /*shouldShowPrePopup*/)
{
    // Kept for HandleTrackingPopupComplete and not run here. A second call replaces the callback
    // of the first.
    popupDismissedCallback = std::move(onPopupDismissed);
    return false;
}

std::string VYKUserTrackingPopup::GetPrePopupBody()
{
    const std::string usual =
        Format(LocKey::VYK_USER_TRACKING_PRE_POPUP_DEFAULT_BODY, VYKStandardUIManager::AppTitle());
    const Ref<KVNAdManager> ads = KVNAdManager::instance();
    // The remote text wins. The built-in one serves when the parameter is absent, and also when
    // there is no ad manager yet.
    return ads ? ads->GetAdParamString(AD_PARAMS_USER_TRACKING_PRE_POPUP_BODY_KEY, usual) : usual;
}

void VYKUserTrackingPopup::ShowPrePopup()
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    // The next step hangs on the completed dismissal and not on the button, so the tracking prompt
    // comes up only after this box has gone. The button itself just reports the click.
    VYKMessageBoxController& box =
        ui.CreateMessageBox()
            .SetTitle(LocKey::VYK_USER_TRACKING_PRE_POPUP_TITLE)
            .SetMainText(Phrase(std::function(GetPrePopupBody)))
            .SetImage(ui.GetMessageBoxAppIcon())
            .SetButton1(LocKey::VYK_OK, WhileAlive(this, [this] { onPrePopupClicked.Trigger(); }), ButtonColor::Blue)
            .SetCancelable(false)
            .SetOnDismissedCompleteAction(WhileAlive(this, &VYKUserTrackingPopup::ShowPopup));
    box.SetButton2Active(false);
    ui.ShowView(box);
    onPrePopupShown.Trigger();
}

void VYKUserTrackingPopup::ShowPopup()
{
    KVNAdManager& ads = *KVNAdManager::instance();
    // Registered before the prompt is shown, so that an answer arriving during that call is not
    // missed.
    ads.RegisterOnTrackingPopupCompleteCB(this, &VYKUserTrackingPopup::HandleTrackingPopupComplete);
    ads.ShowTrackingPopup();
}

void VYKUserTrackingPopup::HandleTrackingPopupComplete()
{
    hasShownPopup = true;
    KVNUserDeviceInfo::instance().RefreshAdvertisingIDAsync(WhileAlive(this, [this] { onPopupComplete.Trigger(); }));
    // The member is emptied before the call, so the callback runs once, and a new one that it
    // stores through AttemptToShow is not wiped afterwards. It does not wait for the advertising
    // id; onPopupComplete does.
    if (const auto callback = std::exchange(popupDismissedCallback, {}))
        callback();
}

void VYKUserTrackingPopup::SaveMyData(KVNIStorageWriter& writer)
{
    // Despite the key's name, this is set by the completed tracking prompt and not by the
    // explaining box.
    writer.SetBool(USER_TRACKING_PRE_POPUP_SHOWN_KEY, hasShownPopup);
}

void VYKUserTrackingPopup::LoadMyData(KVNIStorageReader& reader)
{
    hasShownPopup = reader.GetBool(USER_TRACKING_PRE_POPUP_SHOWN_KEY, false);
}
