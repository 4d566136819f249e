#pragma once

#include "engine/data/DataObject.h"

/// How an event dresses the barrier on the map. The framework knows no such thing: a game derives its own, and a
/// blocker that understands it.
class VYKSagaMapBlockerTheme : public DataObject
{
};
