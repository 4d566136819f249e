/*
 * Registers the type of the shared colours as engine data.
 */
#include "core/values/KVNColorField.h"

REGISTER_DATA(KVNColorSO);
