/*
 * Registers the popup and adds nothing to the paginated popup's behaviour.
 */
#include "daily/calendar/VYKDailyChallengeFTUEController.h"

REGISTER_COMPONENT(VYKDailyChallengeFTUEController);
