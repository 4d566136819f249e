#pragma once

#include "engine/text/Phrase.h"
#include "services/consent/VYKUserDataRightsScreen.h"

class Button;
class Label;

class VYKUserDataRightsRequestStatusElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void SetButtonActions();
    void SetStatusText(const Phrase& text);
    void SetClaimCodeText(const std::string& claimCode);
    void OnURLButtonClicked();
    void OnDoneButtonClicked() { Dismiss(); }
    void Dismiss();

private:
    Ref<Label> statusText, claimCodeText;
    Ref<Button> urlButton, doneButton;
};

/// How the request for a copy of the player's data stands, and the code by which it is fetched.
class VYKUserDataRightsRequestStatusController : public VYKUserDataRightsScreen<VYKUserDataRightsRequestStatusElements>
{
public:
    void SetStatusText(const Phrase& text);
    void SetClaimCode(const std::string& claimCode);

    void ViewWillBeShown() override;
};
