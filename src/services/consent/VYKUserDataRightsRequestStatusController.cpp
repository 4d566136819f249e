/*
 * Shows how a request for a copy of the data stands, together with its claim code. The controller
 * passes both texts to each layout, so they show the same thing, and wires the buttons when the
 * view is about to appear. Clicks go the other way: a layout asks the data-rights manager for the
 * results site, or its parent controller to close.
 */
#include "services/consent/VYKUserDataRightsRequestStatusController.h"

#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "services/consent/KVNUserDataRightsManager.h"

REGISTER_COMPONENT(VYKUserDataRightsRequestStatusElements);
REGISTER_COMPONENT(VYKUserDataRightsRequestStatusController);

void VYKUserDataRightsRequestStatusElements::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsRequestStatusElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("statusText", &Self::statusText);
    fields.Need("claimCodeText", &Self::claimCodeText);
    fields.Need("urlButton", &Self::urlButton);
    fields.Need("doneButton", &Self::doneButton);
}

void VYKUserDataRightsRequestStatusElements::SetButtonActions()
{
    urlButton->SetClickAction([this] { OnURLButtonClicked(); });
    doneButton->SetClickAction([this] { OnDoneButtonClicked(); });
}

void VYKUserDataRightsRequestStatusElements::SetStatusText(const Phrase& text)
{
    statusText->SetText(text);
}

void VYKUserDataRightsRequestStatusElements::SetClaimCodeText(const std::string& claimCode)
{
    // The claim code is data, not markup: with tags off, a code containing something like "<b>" is
    // shown as it stands. This is set before the text so that it already holds when the text
    // arrives.
    claimCodeText->readsTags = false;
    claimCodeText->SetText(claimCode);
}

void VYKUserDataRightsRequestStatusElements::OnURLButtonClicked()
{
    // Without a manager in the scene the click does nothing.
    if (const auto manager = KVNUserDataRightsManager::instance())
        manager->GoToPortabilityResultsWebSite();
}

void VYKUserDataRightsRequestStatusElements::Dismiss()
{
    // The controller must sit on the direct parent of the layout object.
    object().parent()->Need<VYKUserDataRightsRequestStatusController>().Dismiss();
}

void VYKUserDataRightsRequestStatusController::SetStatusText(const Phrase& text)
{
    ForEachLayout([&](auto& layout) { layout.SetStatusText(text); });
}

void VYKUserDataRightsRequestStatusController::SetClaimCode(const std::string& claimCode)
{
    ForEachLayout([&](auto& layout) { layout.SetClaimCodeText(claimCode); });
}

void VYKUserDataRightsRequestStatusController::ViewWillBeShown()
{
    ForEachLayout([](auto& layout) { layout.SetButtonActions(); });
}
