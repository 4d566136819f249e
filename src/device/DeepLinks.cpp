/*
 * Checks the clock once a frame until the time has come, then triggers the application's deep link
 * event. With zero seconds that happens within the call.
 */
#include "device/DeepLinks.h"

#include "engine/Engine.h"

namespace
{
void ArriveAt(double time, std::string address)
{
    Engine& engine = Engine::instance();
    if (engine.clock().Now() >= time)
        engine.application().onDeepLinkActivated.Trigger(address);
    else
        engine.CallNextFrame([time, address = std::move(address)] { ArriveAt(time, address); });
}
}  // namespace

void DeepLinks::ArriveAfter(int seconds, std::string address)
{
    ArriveAt(Engine::instance().clock().Now() + seconds, std::move(address));
}
