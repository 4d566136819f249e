/*
 * Gives the scene's promotion manager as this game's class, or null when there is none or it is of
 * another class.
 */
#include "promotion/NimbrelCrossPromoManager.h"

#include <typeinfo>

#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelCrossPromoManager);

Ref<NimbrelCrossPromoManager> NimbrelCrossPromoManager::gameInstance()
{
    VYKCrossPromoManager* manager = instance().get();
    // Only the exact class matches; an instance of a class derived from it gives null too.
    const bool isOurs = manager && typeid(*manager) == typeid(NimbrelCrossPromoManager);
    return isOurs ? static_cast<NimbrelCrossPromoManager*>(manager) : nullptr;
}
