#pragma once

#include <memory>

#include <nlohmann/json_fwd.hpp>

#include "ads/config/KVNAdParamsProvider.h"
#include "device/ads/KVNAdParamsLite.h"
#include "engine/scene/Routine.h"

class Adwarden;

/// The parameters that come with the ad library.
class KVNAdwarden2AdParams : public KVNAdParamsProvider
{
public:
    /// The controller outlives it.
    explicit KVNAdwarden2AdParams(Adwarden& controller);
    ~KVNAdwarden2AdParams() override;

    std::string GetString(Text key, Text defaultValue) const override;
    int GetInt(Text key, int defaultValue) const override;
    bool GetBool(Text key, bool defaultValue) const override;
    std::vector<std::string> GetArray(Text key) const override;

private:
    void HandleAdParamsReady() { OnAdParamsReady(); }

    Adwarden& controller;
};

/// The ad library's parameters for an app that shows no ads: they come through the maker's small reader.
class KVNAndroidAdParamsLite : public KVNAdParamsProvider, public Referable
{
public:
    explicit KVNAndroidAdParamsLite(Text paramsName);

    std::string GetString(Text key, Text defaultValue) const override;
    int GetInt(Text key, int defaultValue) const override;
    bool GetBool(Text key, bool defaultValue) const override;
    std::vector<std::string> GetArray(Text key) const override;

private:
    /// Brings the reader's notification to the main thread.
    struct Proxy : KVNAdParamsLiteCallback
    {
        void OnAdParamsReady() override;

        OnAdParamsReadyCB callback;
    };

    Proxy proxy;
    KVNAdParamsLite reader;
};

/// Parameters that are shipped with the app, as `{"Params":{...}}` in a file below `assets/BuiltInAdparams`. They are
/// ready a frame later, also when the file can't be used. Needs the ad manager in the scene.
class KVNBuiltInAdParams : public KVNAdParamsProvider, public Referable
{
public:
    explicit KVNBuiltInAdParams(Text adParamsFilepath);
    ~KVNBuiltInAdParams() override;

    std::string GetString(Text key, Text defaultValue) const override;
    /// Also takes what can be turned into a whole number: a fraction, a text, yes or no.
    int GetInt(Text key, int defaultValue) const override;
    bool GetBool(Text key, bool defaultValue) const override;
    std::vector<std::string> GetArray(Text key) const override;

private:
    void Load(Text path);
    static Routine AnnounceNextFrame(Ref<KVNBuiltInAdParams> provider);
    /// Null, as JSON has it, for a missing key.
    const nlohmann::json& Find(Text key) const;

    std::unique_ptr<nlohmann::json> parameters;
};

/// No parameters at all, ready as soon as somebody asks.
class KVNDummyAdParams : public KVNAdParamsProvider
{
public:
    std::string GetString(Text, Text defaultValue) const override { return defaultValue; }
    int GetInt(Text, int defaultValue) const override { return defaultValue; }
    bool GetBool(Text, bool defaultValue) const override { return defaultValue; }
    std::vector<std::string> GetArray(Text) const override { return {}; }

    void SetOnAdParamsReadyCB(OnAdParamsReadyCB callback) override;
};
