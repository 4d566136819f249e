/*
 * Fills the two texts of a data-rights screen that has one controller and possibly several
 * layouts. The controller hands each text on through ForEachLayout, and the elements of a layout
 * write it to their own labels, so callers set a text once on the controller.
 */
#include "services/consent/VYKUserDataRightsRevokedController.h"

#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKUserDataRightsRevokedElements);
REGISTER_COMPONENT(VYKUserDataRightsRevokedController);

void VYKUserDataRightsRevokedElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    // The setters below use both labels without a null check, so the names given here have to
    // match the layout.
    fields.Need("titleText", &VYKUserDataRightsRevokedElements::titleText);
    fields.Need("mainText", &VYKUserDataRightsRevokedElements::mainText);
}

void VYKUserDataRightsRevokedElements::SetTitleText(const Phrase& text)
{
    titleText->SetText(text);
}

void VYKUserDataRightsRevokedElements::SetMainText(const Phrase& text)
{
    mainText->SetText(text);
}

void VYKUserDataRightsRevokedController::SetTitleText(const Phrase& text)
{
    ForEachLayout([&](auto& layout) { layout.SetTitleText(text); });
}

void VYKUserDataRightsRevokedController::SetMainText(const Phrase& text)
{
    ForEachLayout([&](auto& layout) { layout.SetMainText(text); });
}
