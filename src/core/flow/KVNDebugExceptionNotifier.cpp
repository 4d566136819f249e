/*
 * Names the component's settings for the engine and, once the singleton base has done its part,
 * destroys the component's whole object on creation, whatever `isEnabled` says.
 */
#include "core/flow/KVNDebugExceptionNotifier.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNDebugExceptionNotifier);

void KVNDebugExceptionNotifier::DeclareFields(FieldList& fields)
{
    fields.Add("timeToShow", &KVNDebugExceptionNotifier::timeToShow);
    fields.Add("simultaneousExceptionsToDisplay", &KVNDebugExceptionNotifier::simultaneousExceptionsToDisplay);
    fields.Add("isEnabled", &KVNDebugExceptionNotifier::isEnabled);
}

void KVNDebugExceptionNotifier::DoCreate()
{
    KVNSingletonBehaviour::DoCreate();
    object().Destroy();
}
