#pragma once

#include "engine/data/Template.h"
#include "services/consent/KVNUserDataRightsManager.h"
#include "standard/boxes/VYKMessageBoxButtonStyleData.h"
#include "standard/ui/VYKIUserDataRightsFlows.h"

class VYKUserDataRightsConfirmationController;
enum class LocKey : std::int32_t;

/// Leads the player through what the data-rights list offers, in English for everybody.
///
/// A flow asks whether the server is there, has the player type a phrase, posts the consent once more and only then
/// sends its request. Each step is started by the answer to the one before; any failure ends in the one error box.
class VYKUserDataRightsManager : public KVNUserDataRightsManager, public VYKIUserDataRightsFlows
{
public:
    static void DeclareFields(FieldList& fields);
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKUserDataRightsManager> vykInstance();
    static std::string GetStatusStringFromEnum(KVNPortabilityRequestStatuses status);

    void BeginPortabilityRequestFlow() override;
    void BeginRevocationRequestFlow() override;
    void BeginDeleteMyDataFlow() override;
    void ShowCaliforniaRightsPopup() override;
    /// The new opt-out is stored already.
    void OnCaliforniaRightsSettingChanged();

    void ShowLoadingIndicator();
    void DismissLoadingIndicator();
    void ShowErrorPopup();

    KVNEvent<> onPortabilityRequestPromptShow, onPortabilityRequestSubmitted;
    KVNEvent<> onRevocationPromptShown, onDeleteMyDataPromptShown;
    KVNEvent<> onCaliforniaRightsSettingChanged;

private:
    void OnPortabilityAvailabilityCheckCompleted(bool isAvailable);
    void ShowPortabilityConfirmationPopup();
    void DoCompletePortabilityProcess();
    void OnLatestPortabilityStatusFetched(bool success, KVNPortabilityRequestStatuses status);
    void ShowPortabilityStatusPopup(KVNPortabilityRequestStatuses status);

    void OnRevocationAvailabilityCheckCompleted(bool isAvailable);
    void ShowRevocationInformationPopup();
    void ShowRevocationConfirmationPopup();
    void DoCompleteRevocationProcess();
    void OnUserConsentRevokeConfirmed(bool isRevoked);

    void OnDeleteMyDataAvailabilityCheckCompleted(bool isAvailable);
    void ShowDeleteMyDataPrompt();
    void ShowDeleteMyDataConfirmation();
    void DoCompleteDeleteMyDataProcess();
    void OnDeleteMyDataConfirmed(bool isDeleted);
    void ShowDeleteMyDataFinal();

    void AfterPostingConsent(std::function<void()> sendRequest);
    void ShowWarningBox(LocKey title, LocKey body, std::function<void()> onContinue);
    VYKUserDataRightsConfirmationController& CreateConfirmation(LocKey title, LocKey body, LocKey phrase);
    /// After a request that the server has refused, or that left something on the device.
    void ShowWhyDataIsLeft(LocKey title);
    void ShowFinalScreen(LocKey title, LocKey body);

    // Set by the scene
    TemplatePath confirmationPath, requestStatusPath, revokedPath, optOutPath;
    ButtonColor affirmativeButtonColor = ButtonColor::Red;

    /// 0 for none.
    unsigned lastLoadingOperation = 0;
};
