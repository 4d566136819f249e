/*
 * Carries the player through three requests that a server answers (a copy of the data, revoking
 * consent, deletion) and through the California opt-out. The methods don't wait: one starts a call
 * or shows a screen and returns, and the next is handed over as the callback of that call or of a
 * button. Server answers arrive in the On... methods, which choose the next screen. The flows
 * share the loading indicator, which goes up before a server call and comes down before the next
 * screen that needs the player. The opt-out skips the availability check, the indicator and the
 * typed phrase.
 */
#include "services/consent/VYKUserDataRightsManager.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "services/consent/VYKUserDataRightsConfirmationController.h"
#include "services/consent/VYKUserDataRightsOptOutController.h"
#include "services/consent/VYKUserDataRightsRequestStatusController.h"
#include "services/consent/VYKUserDataRightsRevokedController.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKUserDataRightsManager);

namespace
{
using Self = VYKUserDataRightsManager;
using enum LocKey;

// Returns a box that is not on screen yet: the caller still has to add the buttons and pass it to
// ShowView.
VYKMessageBoxController& CreateBox(LocKey title, LocKey body)
{
    return StandardUI().CreateMessageBox().SetTitle(GetEnglish(title)).SetMainText(GetEnglish(body));
}
}  // namespace

void VYKUserDataRightsManager::DeclareFields(FieldList& fields)
{
    fields.Need("confirmationPath", &Self::confirmationPath);
    fields.Need("requestStatusPath", &Self::requestStatusPath);
    fields.Need("revokedPath", &Self::revokedPath);
    fields.Need("optOutPath", &Self::optOutPath);
    fields.Add("affirmativeButtonColor", &Self::affirmativeButtonColor);
}

// The cast gives null both for a null pointer and for a manager of another class, so a caller has
// to test the result before using it.
Ref<VYKUserDataRightsManager> VYKUserDataRightsManager::vykInstance()
{
    return dynamic_cast<VYKUserDataRightsManager*>(instance().get());
}

// A copy of the data

void VYKUserDataRightsManager::BeginPortabilityRequestFlow()
{
    ShowLoadingIndicator();
    DoCheckForGDPRAvailability(WhileAlive(this, &Self::OnPortabilityAvailabilityCheckCompleted));
}

// A request that is still valid is not made twice: its status is fetched instead, and the
// indicator stays up until that second answer. Only a player without one gets the confirmation
// screen.
void VYKUserDataRightsManager::OnPortabilityAvailabilityCheckCompleted(bool isAvailable)
{
    if (!isAvailable)
        ShowErrorPopup();
    else if (HasValidPortabilityRequest())
        DoFetchUsersPortabilityStatus(WhileAlive(this, &Self::OnLatestPortabilityStatusFetched));
    else
        ShowPortabilityConfirmationPopup();
}

// The indicator has to go first, because the player must now type. AfterPostingConsent puts it up
// again once the phrase is confirmed.
void VYKUserDataRightsManager::ShowPortabilityConfirmationPopup()
{
    DismissLoadingIndicator();
    auto& screen = CreateConfirmation(VYK_GDPR_SETTINGS_PORTABILITY, VYK_GDPR_CONFIRMATION_PORTABILITY_BODY,
        VYK_GDPR_CCPA_CONFIRMATION_PORTABILITY_CODE);
    screen.SetCopyConfirmButton(WhileAlive(this, &Self::DoCompletePortabilityProcess));
    StandardUI().ShowView(screen);
    onPortabilityRequestPromptShow.Trigger();
}

// The new request ends in the same handler as the status fetch for an existing one, so both paths
// show the same status screen. The lambda can hold a bare `this` because AfterPostingConsent calls
// it from inside a WhileAlive callback.
void VYKUserDataRightsManager::DoCompletePortabilityProcess()
{
    AfterPostingConsent(
        [this]
        {
            DoMakePortabilityRequest(WhileAlive(this, &Self::OnLatestPortabilityStatusFetched));
            // Fires when the request has been handed over, not when it is answered, so a listener
            // can't take it as success.
            onPortabilityRequestSubmitted.Trigger();
        });
}

// The status counts only when success is true; otherwise it is ignored and the error box appears.
void VYKUserDataRightsManager::OnLatestPortabilityStatusFetched(bool success, KVNPortabilityRequestStatuses status)
{
    success ? ShowPortabilityStatusPopup(status) : ShowErrorPopup();
}

void VYKUserDataRightsManager::ShowPortabilityStatusPopup(KVNPortabilityRequestStatuses status)
{
    DismissLoadingIndicator();
    auto& screen = StandardUI().InstantiateMultiLayoutUI<VYKUserDataRightsRequestStatusController>(requestStatusPath);
    screen.SetStatusText(GetStatusStringFromEnum(status));
    screen.SetClaimCode(GetPortabilityRequestCode());
    StandardUI().ShowView(screen);
}

// Opened and InProgress read as in progress, and Completed as ready. Any other value, including
// one added to the enum later, reads as received.
std::string VYKUserDataRightsManager::GetStatusStringFromEnum(KVNPortabilityRequestStatuses status)
{
    using enum KVNPortabilityRequestStatuses;
    if (status == Opened || status == InProgress)
        return GetEnglish(VYK_GDPR_PORTABILITY_STATUS_IN_PROGRESS);
    return GetEnglish(status == Completed ? VYK_GDPR_PORTABILITY_STATUS_READY : VYK_GDPR_PORTABILITY_STATUS_RECEIVED);
}

// Revocation

void VYKUserDataRightsManager::BeginRevocationRequestFlow()
{
    ShowLoadingIndicator();
    DoCheckForGDPRAvailability(WhileAlive(this, &Self::OnRevocationAvailabilityCheckCompleted));
}

void VYKUserDataRightsManager::OnRevocationAvailabilityCheckCompleted(bool isAvailable)
{
    isAvailable ? ShowRevocationInformationPopup() : ShowErrorPopup();
}

void VYKUserDataRightsManager::ShowRevocationInformationPopup()
{
    ShowWarningBox(VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE, VYK_GDPR_REVOKE_WARNING_BODY,
        WhileAlive(this, &Self::ShowRevocationConfirmationPopup));
    onRevocationPromptShown.Trigger();
}

// Reached from the Continue button of the warning box, which has already taken the indicator down,
// so there is none to dismiss here. The body text is shared with the deletion flow: changing it
// changes both screens.
void VYKUserDataRightsManager::ShowRevocationConfirmationPopup()
{
    auto& screen = CreateConfirmation(
        VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE, VYK_GDPR_CONFIRMATION_RTBF_BODY, VYK_GDPR_SETTINGS_REVOKE_CONSENT);
    screen.SetDeleteConfirmButton(
        GetEnglish(VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE), WhileAlive(this, &Self::DoCompleteRevocationProcess));
    StandardUI().ShowView(screen);
}

// The revocation is sent only from the success branch of the consent post. If that post fails,
// DoRevokeUserConsent is not called at all.
void VYKUserDataRightsManager::DoCompleteRevocationProcess()
{
    AfterPostingConsent([this] { DoRevokeUserConsent(WhileAlive(this, &Self::OnUserConsentRevokeConfirmed)); });
}

// False alone doesn't tell whether the consent still stands, so ShowWhyDataIsLeft looks at the
// stored flag to choose the screen.
void VYKUserDataRightsManager::OnUserConsentRevokeConfirmed(bool isRevoked)
{
    if (isRevoked)
        ShowFinalScreen(VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE, VYK_GDPR_REVOKED_FINAL_BODY);
    else
        ShowWhyDataIsLeft(VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE);
}

// Deletion

void VYKUserDataRightsManager::BeginDeleteMyDataFlow()
{
    ShowLoadingIndicator();
    DoCheckForGDPRAvailability(WhileAlive(this, &Self::OnDeleteMyDataAvailabilityCheckCompleted));
}

void VYKUserDataRightsManager::OnDeleteMyDataAvailabilityCheckCompleted(bool isAvailable)
{
    isAvailable ? ShowDeleteMyDataPrompt() : ShowErrorPopup();
}

void VYKUserDataRightsManager::ShowDeleteMyDataPrompt()
{
    ShowWarningBox(VYK_GDPR_RTBF_HEADER, VYK_GDPR_RTBF_BODY, WhileAlive(this, &Self::ShowDeleteMyDataConfirmation));
    onDeleteMyDataPromptShown.Trigger();
}

// Differs from the revocation screen in title, typed phrase and the step it confirms; both use the
// delete button, whereas the portability screen uses the copy button.
void VYKUserDataRightsManager::ShowDeleteMyDataConfirmation()
{
    auto& screen =
        CreateConfirmation(VYK_GDPR_SETTINGS_RTBF, VYK_GDPR_CONFIRMATION_RTBF_BODY, VYK_GDPR_CONFIRMATION_RTBF_CODE);
    screen.SetDeleteConfirmButton(
        GetEnglish(VYK_GDPR_SETTINGS_RTBF), WhileAlive(this, &Self::DoCompleteDeleteMyDataProcess));
    StandardUI().ShowView(screen);
}

void VYKUserDataRightsManager::DoCompleteDeleteMyDataProcess()
{
    AfterPostingConsent([this] { DoDeleteMyData(WhileAlive(this, &Self::OnDeleteMyDataConfirmed)); });
}

void VYKUserDataRightsManager::OnDeleteMyDataConfirmed(bool isDeleted)
{
    isDeleted ? ShowDeleteMyDataFinal() : ShowWhyDataIsLeft(VYK_GDPR_SETTINGS_RTBF);
}

void VYKUserDataRightsManager::ShowDeleteMyDataFinal()
{
    ShowFinalScreen(VYK_GDPR_SETTINGS_RTBF, VYK_GDPR_RTBF_FINAL_BODY);
}

// The opt-out

void VYKUserDataRightsManager::ShowCaliforniaRightsPopup()
{
    // The screen reads and stores the choice itself, and calls OnCaliforniaRightsSettingChanged
    // only if the player leaves with a different one.
    StandardUI().ShowView(StandardUI().InstantiateMultiLayoutUI<VYKUserDataRightsOptOutController>(optOutPath));
}

void VYKUserDataRightsManager::OnCaliforniaRightsSettingChanged()
{
    onCaliforniaRightsSettingChanged.Trigger();
    // Should this post fail, the next start makes up for it.
    KVNUserDataRightsFlagHandler::instance().CCPA_ResetServerConsentAcknowledgement();
    // No callback is passed, so the box below appears without waiting and says nothing about
    // whether the post succeeded. The acknowledgement is reset before the post, so the reset can't
    // wipe out what the post's answer may record.
    DoGrantConsent();
    StandardUI().ShowView(CreateBox(VYK_CCPA_CALIFORNIA_RIGHTS_TITLE, VYK_CCPA_CALIFORNIA_NEXT_LAUNCH_BODY)
                              .SetButton1(GetEnglish(VYK_OK), {}, ButtonColor::Grey));
}

// What the flows share

void VYKUserDataRightsManager::ShowLoadingIndicator()
{
    // Calls are not counted: while an operation is held, another call does nothing, and a single
    // dismissal ends it. Flows can therefore ask for the indicator at each step without pairing
    // the calls.
    if (lastLoadingOperation == 0)
        lastLoadingOperation = StandardUI().ShowLoadingIndicator({}, /*visualDelay*/ 0, /*canCancel*/ false);
}

void VYKUserDataRightsManager::DismissLoadingIndicator()
{
    // With operation 7 held, the exchange passes on 7 and leaves 0 before the UI manager is
    // called. A second dismissal then finds 0 and does nothing, which lets screens dismiss without
    // knowing whether the indicator is up.
    if (lastLoadingOperation != 0)
        StandardUI().DismissLoadingIndicator(std::exchange(lastLoadingOperation, 0));
}

// On success the indicator is left up for the request that follows, so the handler of that
// request's answer must lead to a screen that dismisses it. On failure sendRequest is dropped and
// ShowErrorPopup clears the indicator.
void VYKUserDataRightsManager::AfterPostingConsent(std::function<void()> sendRequest)
{
    ShowLoadingIndicator();
    DoGrantConsent(WhileAlive(this, [this, sendRequest](bool success) { success ? sendRequest() : ShowErrorPopup(); }));
}

void VYKUserDataRightsManager::ShowErrorPopup()
{
    DismissLoadingIndicator();
    StandardUI().ShowView(
        CreateBox(VYK_GDPR_ERROR_HEADER, VYK_GDPR_ERROR_BODY).SetButton1(GetEnglish(VYK_OK), {}, ButtonColor::Blue));
}

// Going back has an empty action, so the flow simply stops there with nothing sent. Only Continue
// leads to the next step.
void VYKUserDataRightsManager::ShowWarningBox(LocKey title, LocKey body, std::function<void()> onContinue)
{
    DismissLoadingIndicator();
    StandardUI().ShowView(
        CreateBox(title, body)
            .SetButton1(GetEnglish(VYK_GDPR_RTBF_GO_BACK), {}, ButtonColor::Grey)
            .SetButton2(GetEnglish(VYK_GDPR_RTBF_CONTINUE), std::move(onContinue), affirmativeButtonColor));
}

// Hands back a screen that is filled but not shown. The caller must add the copy or delete confirm
// button, which carries the next step, and then show it.
VYKUserDataRightsConfirmationController& VYKUserDataRightsManager::CreateConfirmation(
    LocKey title, LocKey body, LocKey phrase)
{
    auto& screen = StandardUI().InstantiateMultiLayoutUI<VYKUserDataRightsConfirmationController>(confirmationPath);
    screen.SetTitleText(GetEnglish(title));
    screen.SetMainText(GetEnglish(body));
    screen.SetConfirmationCode(GetEnglish(phrase));
    screen.SetCancelAction({});
    return screen;
}

// Expects that the request has just answered false. With the consent flag still set the error box
// appears; with the flag cleared the final screen says that the removal was incomplete.
void VYKUserDataRightsManager::ShowWhyDataIsLeft(LocKey title)
{
    // The consent goes only when the server has agreed. Then nothing is saved any more, so there is no way back.
    if (KVNUserDataRightsFlagHandler::instance().HasUserConsented())
        ShowErrorPopup();
    else
        ShowFinalScreen(title, VYK_GDPR_RTBF_INCOMPLETE_BODY);
}

// One template serves three endings, revoked, deleted and incomplete, which differ only in the
// texts passed in.
void VYKUserDataRightsManager::ShowFinalScreen(LocKey title, LocKey body)
{
    DismissLoadingIndicator();
    auto& screen = StandardUI().InstantiateMultiLayoutUI<VYKUserDataRightsRevokedController>(revokedPath);
    screen.SetTitleText(GetEnglish(title));
    screen.SetMainText(GetEnglish(body));
    StandardUI().ShowView(screen);
}
