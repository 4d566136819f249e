/*
 * Answers with the call's time as raw system_clock ticks in XML.
 */
#include "server/Endpoints.h"

HttpAnswer TellTime(const Call& call)
{
    return {200, "<string>" + std::to_string(call.now.time_since_epoch().count()) + "</string>", "application/xml"};
}
