#pragma once

#include "device/services/Parameters.h"

/// One thing that an outside service was told.
struct ServiceCall
{
    std::string_view service, call;
    /// Of the event, the property or the key; or the text that was handed over.
    std::string name;
    Columns values;
};

/// Stands where the services' servers would. `Phone::recordSink` names the one that is used; usually there is none, and
/// what the services are told is gone.
class RecordSink
{
public:
    virtual ~RecordSink() = default;

    /// On any thread. False when it could not be taken.
    virtual bool Take(ServiceCall call) = 0;
};

/// For the libraries beside this file. False only when a sink refuses it.
bool RecordCall(std::string_view service, std::string_view call, std::string name = {}, Columns values = {});
bool RecordCall(std::string_view service, std::string_view call, std::string name, const TextParameters& values);
