/*
 * Only registers the component; its few methods are defined inline.
 */
#include "core/app/KVNSocialManager.h"

REGISTER_COMPONENT(KVNSocialManager);
