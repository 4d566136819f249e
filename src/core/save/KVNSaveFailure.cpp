/*
 * Sends one save problem two ways: into the log within the call, and to the listeners of an event
 * in a later frame.
 */
#include "core/save/KVNSaveFailure.h"

#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "core/phone/KVNOutgoingText.h"
#include "engine/Engine.h"

void KVNSaveFailure::Log(const std::string& type, const std::string& description, const std::exception* problem)
{
    if (problem)
        KVNLogger::LogExceptionWithDetails(type, description, *problem);
    else
        KVNLogger::LogException(std::runtime_error(type + ": " + description + " "));
    // The lambda holds its own copies, since the caller's texts may be gone by then.
    Engine::instance().CallNextFrame(
        [type, description = WithoutWayToFiles(description)] { onSaveLoadFailure().Trigger(type, description); });
}

KVNEvent<std::string, std::string>& KVNSaveFailure::onSaveLoadFailure()
{
    // Never destroyed, so it outlives every static object.
    static auto& event = *new KVNEvent<std::string, std::string>;
    return event;
}
