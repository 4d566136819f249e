#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <vector>

/// A source of the remote configuration. A getter answers with its default for a key that is missing or holds another
/// type, and for every key until the parameters have arrived.
class KVNAdParamsProvider
{
public:
    using OnAdParamsReadyCB = std::function<void()>;
    using Text = const std::string&;

    virtual ~KVNAdParamsProvider() = default;

    virtual std::string GetString(Text key, Text defaultValue) const = 0;
    virtual int GetInt(Text key, int defaultValue) const = 0;
    virtual bool GetBool(Text key, bool defaultValue) const = 0;
    virtual std::vector<std::string> GetArray(Text key) const = 0;
    std::string GetString(Text key) const { return GetString(key, ""); }
    int GetInt(Text key) const { return GetInt(key, 0); }
    bool GetBool(Text key) const { return GetBool(key, false); }

    /// Runs once: on the thread on which the parameters arrive, or at once when they have.
    virtual void SetOnAdParamsReadyCB(OnAdParamsReadyCB callback);
    /// On any thread. Telling it again does no harm.
    virtual void OnAdParamsReady();
    bool adParamsReceived() const;

    /// From `{"arraydata":["a","b"]}`. Text that is no JSON is logged; whatever is no such array gives an empty one.
    static std::vector<std::string> AdParamArrayWrapperStringToArray(Text json);

private:
    mutable std::mutex mutex;
    std::vector<OnAdParamsReadyCB> onAdParamsReady;
    bool _adParamsReceived = false;
};
