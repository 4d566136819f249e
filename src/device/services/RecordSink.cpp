/*
 * Hands each call to the sink that `Phone` names.
 */
#include "device/services/RecordSink.h"

#include "device/Phone.h"

bool RecordCall(std::string_view service, std::string_view call, std::string name, Columns values)
{
    // Holds the sink until `Take` returns. One that is gone counts as none, and the call as a
    // success.
    const std::shared_ptr<RecordSink> sink = Phone::instance().recordSink.lock();
    return !sink || sink->Take({service, call, std::move(name), std::move(values)});
}

bool RecordCall(std::string_view service, std::string_view call, std::string name, const TextParameters& values)
{
    return RecordCall(service, call, std::move(name), Columns{{values.entries.begin(), values.entries.end()}});
}
