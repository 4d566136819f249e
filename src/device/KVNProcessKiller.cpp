/*
 * Compares the clock with a fixed end time once a frame, then quits. With zero seconds it quits
 * within the call, and nothing here can stop a countdown once begun.
 */
#include "device/KVNProcessKiller.h"

#include "engine/Engine.h"
#include "engine/basics/Console.h"

namespace
{
void QuitAt(double time, bool enableLogging)
{
    Engine& engine = Engine::instance();
    if (engine.clock().Now() < time)
        return engine.CallNextFrame([=] { QuitAt(time, enableLogging); });
    if (enableLogging)
        Console::Info("The process killer ends the program");
    engine.application().Quit();
}
}  // namespace

void KVNProcessKiller::Start(int timeInSeconds, bool enableLogging)
{
    QuitAt(Engine::instance().clock().Now() + timeInSeconds, enableLogging);
}
