/*
 * Registers NimbrelABTestManager as a component; its behaviour stands in the header.
 */
#include "services/experiments/NimbrelABTestManager.h"

REGISTER_COMPONENT(NimbrelABTestManager);
