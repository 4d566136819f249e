#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"

/// Shows developers what went wrong while they play. In what players get it removes itself.
class KVNDebugExceptionNotifier : public KVNSingletonBehaviour<KVNDebugExceptionNotifier>
{
public:
    static void DeclareFields(FieldList& fields);

    float timeToShow = 5;
    int simultaneousExceptionsToDisplay = 6;
    bool isEnabled = true;
    KVNEvent<> onExceptionClicked;

    void DoCreate() override;
};
