#pragma once

#include "device/services/RecordSink.h"

namespace Web
{
/// Asks for an address and doesn't wait for the answer.
inline void Get(const std::string& address, int timeOutSeconds)
{
    RecordCall("Web", "Get", address, Columns{{{"timeOutSeconds", timeOutSeconds}}});
}
}  // namespace Web
