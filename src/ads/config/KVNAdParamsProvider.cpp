/*
 * Keeps the callbacks that wait for the parameters, runs them on arrival, and unpacks arrays sent
 * as JSON text. One mutex covers flag and list together, so a callback is either queued before the
 * arrival or run at once, not lost in between.
 */
#include "ads/config/KVNAdParamsProvider.h"

#include "core/flow/KVNLogger.h"
#include "engine/data/Json.h"

namespace
{
struct AdParamsArrayWrapper
{
    static void DeclareFields(FieldList& fields) { fields.Add("arraydata", &AdParamsArrayWrapper::arraydata); }

    std::vector<std::string> arraydata;
};
}  // namespace

void KVNAdParamsProvider::SetOnAdParamsReadyCB(OnAdParamsReadyCB callback)
{
    if (!callback)
        return;
    std::unique_lock lock(mutex);
    if (!_adParamsReceived)
        return onAdParamsReady.push_back(std::move(callback));
    // Callbacks run unlocked, since one that calls back into this provider would otherwise lock
    // the same mutex twice.
    lock.unlock();
    callback();
}

void KVNAdParamsProvider::OnAdParamsReady()
{
    std::unique_lock lock(mutex);
    _adParamsReceived = true;
    // Leaves the list empty, so a repeated call finds nobody to run.
    const std::vector<OnAdParamsReadyCB> waiting = std::exchange(onAdParamsReady, {});
    lock.unlock();
    for (const OnAdParamsReadyCB& callback : waiting)
        callback();
}

bool KVNAdParamsProvider::adParamsReceived() const
{
    std::lock_guard lock(mutex);
    return _adParamsReceived;
}

std::vector<std::string> KVNAdParamsProvider::AdParamArrayWrapperStringToArray(Text json)
{
    AdParamsArrayWrapper wrapper;
    // Empty text and a bare null count as no array and aren't logged.
    if (!json.empty() && json != "null" && !ReadJsonText(wrapper, json))
        KVNLogger::LogException(std::runtime_error("An array among the ad parameters is no JSON object"));
    return wrapper.arraydata;
}
