/*
 * Begins downloading the remote parameters on construction and tells the callback when they are
 * ready.
 */
#include "device/ads/KVNAdParamsLite.h"

#include "device/services/RecordSink.h"

KVNAdParamsLite::KVNAdParamsLite(Text paramsName, KVNAdParamsLiteCallback& callback)
{
    RecordCall("AdParamsLite", "start", paramsName);
    parameters.Download(scheduler, [&callback] { callback.OnAdParamsReady(); });
}
