/*
 * Four sources of parameters behind the same getters: the library's controller, a small reader, a
 * JSON file and none at all. Each ends in the inherited OnAdParamsReady, which runs the waiting
 * callbacks, but gets there its own way: by the controller's event or straight from the
 * constructor, by a hop to the main thread, a frame after construction, or within the registration
 * itself.
 */
#include "ads/config/KVNAdParamsProviders.h"

#include <climits>
#include <cmath>

#include <nlohmann/json.hpp>

#include "ads/KVNAdManager.h"
#include "ads/library/Adwarden.h"
#include "core/app/KVNThreadManager.h"
#include "core/values/KVNNumberText.h"
#include "engine/files/Assets.h"

// With the ad library

KVNAdwarden2AdParams::KVNAdwarden2AdParams(Adwarden& controller) : controller(controller)
{
    // Subscribing before the check closes the gap between them: an arrival in that gap is caught
    // by the event. If both tell it, the second finds no callbacks left to run.
    controller.adParamsReady.Subscribe(this, &KVNAdwarden2AdParams::HandleAdParamsReady);
    // The library runs from the controller's construction on, and says it only once.
    if (controller.areAdParamsReady())
        HandleAdParamsReady();
}

KVNAdwarden2AdParams::~KVNAdwarden2AdParams()
{
    controller.adParamsReady.Unsubscribe(this, &KVNAdwarden2AdParams::HandleAdParamsReady);
}

std::string KVNAdwarden2AdParams::GetString(Text key, Text defaultValue) const
{
    return controller.getAdparamString(key, defaultValue);
}

int KVNAdwarden2AdParams::GetInt(Text key, int defaultValue) const
{
    return controller.getAdparamInt(key, defaultValue);
}

bool KVNAdwarden2AdParams::GetBool(Text key, bool defaultValue) const
{
    return controller.getAdparamBool(key, defaultValue);
}

std::vector<std::string> KVNAdwarden2AdParams::GetArray(Text key) const
{
    // The array comes as JSON text; the empty default becomes an empty vector without a log entry.
    return AdParamArrayWrapperStringToArray(controller.getAdparamArray(key, ""));
}

// Without it

KVNAndroidAdParamsLite::KVNAndroidAdParamsLite(Text paramsName) : reader(paramsName, proxy)
{
    proxy.callback = WhileAlive(this, [this] { OnAdParamsReady(); });
}

void KVNAndroidAdParamsLite::Proxy::OnAdParamsReady()
{
    KVNThreadManager::ExecuteOnMainThread(std::exchange(callback, nullptr));
}

std::string KVNAndroidAdParamsLite::GetString(Text key, Text defaultValue) const
{
    return reader.GetAdParamLiteString(key, defaultValue);
}

int KVNAndroidAdParamsLite::GetInt(Text key, int defaultValue) const
{
    return reader.GetAdParamLiteInt(key, defaultValue);
}

bool KVNAndroidAdParamsLite::GetBool(Text key, bool defaultValue) const
{
    return reader.GetAdParamLiteBool(key, defaultValue);
}

std::vector<std::string> KVNAndroidAdParamsLite::GetArray(Text key) const
{
    return AdParamArrayWrapperStringToArray(reader.GetAdParamLiteArray(key, ""));
}

// Built in

KVNBuiltInAdParams::KVNBuiltInAdParams(Text adParamsFilepath) : parameters(std::make_unique<nlohmann::json>())
{
    Guarded("Reading the built-in ad parameters", [&] { Load("BuiltInAdparams/" + adParamsFilepath); });
    // Started even if Load found nothing usable, so that whoever waits for the parameters goes on
    // with the defaults.
    KVNAdManager::instance()->StartRoutine(AnnounceNextFrame(this));
}

// Defined here because the header only declares the JSON type, which must be complete for the
// pointer to delete it.
KVNBuiltInAdParams::~KVNBuiltInAdParams() = default;

void KVNBuiltInAdParams::Load(Text path)
{
    if (!std::filesystem::is_regular_file(Assets::Path(path)))
        return KVNLogger::LogError("Could not find adparams at path: \"" + path + "\"");
    // Malformed text gives a discarded value instead of an exception; `find` on it, as on anything
    // but an object, returns the end, so it's reported below.
    auto file = nlohmann::json::parse(Assets::Read(path), nullptr, /*allow_exceptions*/ false);
    const auto found = file.find("Params");
    if (found == file.end() || !found->is_object())
        return KVNLogger::LogError("Unable to parse ad params from file: \"" + path + "\"");
    *parameters = std::move(*found);
}

// Static with a Ref of its own, so that a provider destroyed within that frame isn't touched.
Routine KVNBuiltInAdParams::AnnounceNextFrame(Ref<KVNBuiltInAdParams> provider)
{
    co_await NextFrame();
    if (provider)
        provider->OnAdParamsReady();
}

const nlohmann::json& KVNBuiltInAdParams::Find(Text key) const
{
    // Static, so that the returned reference outlives the call. Null passes none of the getters'
    // type checks, so they fall back to the default or an empty array. After a failed Load
    // `parameters` is itself null, and every key ends up here.
    static const nlohmann::json none;
    const auto found = parameters->find(key);
    return found == parameters->end() ? none : *found;
}

std::string KVNBuiltInAdParams::GetString(Text key, Text defaultValue) const
{
    const nlohmann::json& value = Find(key);
    return value.is_string() ? value.get<std::string>() : defaultValue;
}

int KVNBuiltInAdParams::GetInt(Text key, int defaultValue) const
{
    const nlohmann::json& value = Find(key);
    if (value.is_boolean())
        return value.get<bool>();
    if (value.is_string())
        return ParseInteger<int>(value.get<std::string>()).value_or(defaultValue);
    if (!value.is_number())
        return defaultValue;
    // In the usual rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4. The
    // range is checked on the double, because casting one such as 3000000000 to a 32-bit int is
    // undefined.
    const double whole = std::nearbyint(value.get<double>());
    return whole >= INT_MIN && whole <= INT_MAX ? static_cast<int>(whole) : defaultValue;
}

bool KVNBuiltInAdParams::GetBool(Text key, bool defaultValue) const
{
    const nlohmann::json& value = Find(key);
    // Stricter than GetInt: a number 1 or a text "true" gives the default.
    return value.is_boolean() ? value.get<bool>() : defaultValue;
}

std::vector<std::string> KVNBuiltInAdParams::GetArray(Text key) const
{
    const nlohmann::json& value = Find(key);
    // One item of another type empties the whole answer: ["a",1] gives {}. Without this check the
    // conversion below would throw.
    if (!value.is_array() ||
        !std::all_of(value.begin(), value.end(), [](const auto& item) { return item.is_string(); }))
        return {};
    return value.get<std::vector<std::string>>();
}

// None

void KVNDummyAdParams::SetOnAdParamsReadyCB(OnAdParamsReadyCB callback)
{
    // The first caller is queued here and run by the line below; later ones find the flag set and
    // run at once.
    KVNAdParamsProvider::SetOnAdParamsReadyCB(std::move(callback));
    OnAdParamsReady();
}
