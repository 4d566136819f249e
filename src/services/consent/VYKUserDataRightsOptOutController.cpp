/*
 * Lets the player switch the California opt-out and applies the choice on leaving. The controller
 * alone holds the state; the layouts forward clicks and draw the mark. A click runs the callback
 * from Init, which flips the controller's flag and redraws all layouts, so they agree whichever
 * was clicked. Nothing is stored before Dismiss.
 */
#include "services/consent/VYKUserDataRightsOptOutController.h"

#include "ads/KVNAdManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "engine/controls/Button.h"
#include "services/consent/VYKUserDataRightsManager.h"

REGISTER_COMPONENT(VYKUserDataRightsOptOutElements);
REGISTER_COMPONENT(VYKUserDataRightsOptOutController);

void VYKUserDataRightsOptOutElements::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsOptOutElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("optOutButton", &Self::optOutButton);
    fields.Need("optOutButtonFill", &Self::optOutButtonFill);
    fields.Need("doneButton", &Self::doneButton);
}

void VYKUserDataRightsOptOutElements::Init(std::function<void()> onOptOutChange, bool isOptedOut)
{
    onOptOutStatusButtonClicked = std::move(onOptOutChange);
    optOutButton->SetClickAction([this] { OnOptOutClicked(); });
    doneButton->SetClickAction([this] { OnDoneButtonClicked(); });
    HandleOptOutStatus(isOptedOut);
}

void VYKUserDataRightsOptOutElements::HandleOptOutStatus(bool isOptedOut)
{
    optOutButtonFill->SetActive(isOptedOut);
}

void VYKUserDataRightsOptOutElements::OnOptOutClicked()
{
    if (onOptOutStatusButtonClicked)
        onOptOutStatusButtonClicked();
}

// Needs the controller on the direct parent of the layout object; a level put between them breaks
// this lookup.
void VYKUserDataRightsOptOutElements::Dismiss()
{
    object().parent()->Need<VYKUserDataRightsOptOutController>().Dismiss();
}

void VYKUserDataRightsOptOutController::ViewWillBeShown()
{
    // Both flags start from the stored value, so switching on and off again leaves them equal and
    // Dismiss stores nothing.
    initiallyOptedOut = currentlyOptedOut = KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut();
    ForEachLayout([this](auto& layout) { layout.Init([this] { OnOptOutStatusChanged(); }, currentlyOptedOut); });
}

void VYKUserDataRightsOptOutController::OnOptOutStatusChanged()
{
    currentlyOptedOut = !currentlyOptedOut;
    ForEachLayout([this](auto& layout) { layout.HandleOptOutStatus(currentlyOptedOut); });
}

// The exchange also makes the new choice the starting one. Opened at false and switched to true,
// the first call compares false with true and applies; a second compares true with true and only
// closes.
void VYKUserDataRightsOptOutController::Dismiss()
{
    // The back key is no way out of here, so nothing may keep this one from working.
    if (std::exchange(initiallyOptedOut, currentlyOptedOut) != currentlyOptedOut)
        Guarded("Changing the opt-out", [this] { ApplyChoice(); });
    Close();
}

// The flag is stored first because the manager's handler expects that and posts the consent again.
// The ads call has its own guard, so its failure doesn't keep the manager from being told.
void VYKUserDataRightsOptOutController::ApplyChoice()
{
    KVNUserDataRightsFlagHandler& flags = KVNUserDataRightsFlagHandler::instance();
    currentlyOptedOut ? flags.CCPA_UserOptOut() : flags.CCPA_UserOptIn();
    if (const auto ads = KVNAdManager::instance())
        Guarded("SetCCPAOptOutStatus", [&] { ads->SetCCPAOptOutStatus(currentlyOptedOut); });
    if (const auto rights = VYKUserDataRightsManager::vykInstance())
        rights->OnCaliforniaRightsSettingChanged();
}
