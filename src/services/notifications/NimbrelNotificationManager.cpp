/*
 * Registers NimbrelNotificationManager as a component; the header holds its request codes.
 */
#include "services/notifications/NimbrelNotificationManager.h"

REGISTER_COMPONENT(NimbrelNotificationManager);
