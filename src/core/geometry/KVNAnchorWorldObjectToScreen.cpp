/*
 * Moves an object to a chosen place on the screen without changing its z. DoCreate fills in the
 * references that are missing, and PositionElement, run at each enabling, asks the camera for the
 * matching world point.
 */
#include "core/geometry/KVNAnchorWorldObjectToScreen.h"

#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNAnchorWorldObjectToScreen);

void KVNAnchorWorldObjectToScreen::DeclareFields(FieldList& fields)
{
    fields.Add("cameraReference", &KVNAnchorWorldObjectToScreen::cameraReference);
    fields.Add("objectTransform", &KVNAnchorWorldObjectToScreen::objectTransform);
    fields.Add("xPosition", &KVNAnchorWorldObjectToScreen::xPosition);
    fields.Add("yPosition", &KVNAnchorWorldObjectToScreen::yPosition);
    fields.Add("xOffset", &KVNAnchorWorldObjectToScreen::xOffset);
    fields.Add("yOffset", &KVNAnchorWorldObjectToScreen::yOffset);
}

void KVNAnchorWorldObjectToScreen::DoCreate()
{
    if (!objectTransform)
        objectTransform = &object();
    if (!cameraReference)
        cameraReference = Camera::main();
}

void KVNAnchorWorldObjectToScreen::PositionElement()
{
    if (!cameraReference || !objectTransform)
        return;
    const Screen& screen = Engine::instance().screen();
    const float ownDepth = objectTransform->position().z;
    // On a screen 1000 wide, xPosition 0.5 and xOffset 20 give pixel 520. The third number is the
    // distance in z from camera to object: 10 for an object at 0 and a camera at -10.
    const Vector3 place = cameraReference->ScreenToWorld({xPosition * static_cast<float>(screen.width()) + xOffset,
        yPosition * static_cast<float>(screen.height()) + yOffset, ownDepth - cameraReference->object().position().z});
    objectTransform->SetPosition({place.x, place.y, ownDepth});
}
