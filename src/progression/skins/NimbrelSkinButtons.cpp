/*
 * Names the scene parts that each skin button needs, every class adding its own to those of its
 * base, and locks or unlocks a card.
 */
#include "progression/skins/NimbrelSkinButtons.h"

REGISTER_COMPONENT(NimbrelSkinTypeButton);
REGISTER_COMPONENT(NimbrelCatSkinButton);
REGISTER_COMPONENT(NimbrelCatSkinOptionButton);

void NimbrelSkinTypeButton::DeclareFields(FieldList& fields)
{
    KVNSkribButton::DeclareFields(fields);
    fields.Need("checkMark", &NimbrelSkinTypeButton::checkMark);
}

void NimbrelCatSkinButton::DeclareFields(FieldList& fields)
{
    KVNButton::DeclareFields(fields);
    fields.Need("skinImage", &NimbrelCatSkinButton::skinImage);
}

void NimbrelCatSkinOptionButton::DeclareFields(FieldList& fields)
{
    NimbrelCatSkinButton::DeclareFields(fields);
    fields.Need("checkMark", &NimbrelCatSkinOptionButton::checkMark);
    fields.Need("lockedParent", &NimbrelCatSkinOptionButton::lockedParent);
}

void NimbrelCatSkinOptionButton::SetLockedVisibility(bool isLocked)
{
    // Both are set in either direction, so a card can be unlocked again. The check mark is left as
    // it is.
    SetInteractable(!isLocked);
    lockedParent->SetActive(isLocked);
}
