#pragma once

#include <algorithm>
#include <functional>

#include "analytics/events/KVNIAnalyticsEvent.h"

// What events are made from: each base keeps the names for its services, and adds no parameters of its own.

class KVNTreasureDataEventBase : public KVNITreasureDataEvent
{
public:
    explicit KVNTreasureDataEventBase(std::string name) : name(std::move(name)) {}
    const std::string& tdEventName() const override { return name; }
    /// Adds the columns that all records have. Of two with one name, the one that is set later counts.
    void FillTreasureDataParams(Columns& columns) const override;

private:
    std::string name;
};

class KVNFlurryEventBase : public KVNIFlurryEvent
{
public:
    explicit KVNFlurryEventBase(std::string name) : name(std::move(name)) {}
    const std::string& flurryEventName() const override { return name; }
    void FillFlurryParameters(TextParameters&) const override {}

private:
    std::string name;
};

class KVNAppsFlyerEventBase : public KVNIAppsFlyerEvent
{
public:
    explicit KVNAppsFlyerEventBase(std::string name) : name(std::move(name)) {}
    const std::string& appsFlyerEventName() const override { return name; }
    void FillAppsFlyerParams(TextParameters&) const override {}

private:
    std::string name;
};

class KVNFirebaseAnalyticsEventBase : public KVNIFirebaseAnalyticsEvent
{
public:
    explicit KVNFirebaseAnalyticsEventBase(std::string name) : name(std::move(name)) {}
    const std::string& firebaseAnalyticsEventName() const override { return name; }
    void FillFirebaseAnalyticsParams(TextParameters&) const override {}

private:
    std::string name;
};

class KVNFlurryTdEventBase : public KVNFlurryEventBase, public KVNTreasureDataEventBase
{
public:
    KVNFlurryTdEventBase(std::string flurryName, std::string tdName)
        : KVNFlurryEventBase(std::move(flurryName)), KVNTreasureDataEventBase(std::move(tdName))
    {
    }
    explicit KVNFlurryTdEventBase(const std::string& name) : KVNFlurryTdEventBase(name, name) {}
};

class KVNFaAfEventBase : public KVNFirebaseAnalyticsEventBase, public KVNAppsFlyerEventBase
{
public:
    KVNFaAfEventBase(std::string firebaseName, std::string appsFlyerName)
        : KVNFirebaseAnalyticsEventBase(std::move(firebaseName)), KVNAppsFlyerEventBase(std::move(appsFlyerName))
    {
    }
};

/// An event that knows its own columns from the start. They follow the common ones.
class KVNTdDetailsEvent : public KVNTreasureDataEventBase
{
public:
    using KVNTreasureDataEventBase::KVNTreasureDataEventBase;
    void FillTreasureDataParams(Columns& columns) const override;

protected:
    Columns ownColumns;
};

/// An event for Treasure Data and Flurry that knows its own columns from the start.
class KVNFlurryTdDetailsEvent : public KVNFlurryTdEventBase
{
public:
    using KVNFlurryTdEventBase::KVNFlurryTdEventBase;
    void FillTreasureDataParams(Columns& columns) const override;
    void FillFlurryParameters(TextParameters& parameters) const override { parameters.SetAll(flurryParameters); }

protected:
    /// Before and after the common ones.
    Columns leadingColumns, ownColumns;
    TextParameters flurryParameters;
};

/// An event that goes out once for each installation: whoever logs it hears when a library really has it.
class KVNOnceOnlyEvent : public KVNFaAfEventBase
{
public:
    KVNOnceOnlyEvent(const std::string& name, std::function<void()> markAsSent)
        : KVNFaAfEventBase(name, name), markAsSent(std::move(markAsSent))
    {
    }
    void OnHandedOver() const override { markAsSent(); }

private:
    std::function<void()> markAsSent;
};

/// Events that are nothing but a name take one line: `struct GameLost : FlurryAndTd<"Game lost"> {};`
namespace KVNNamedEvents
{
template <std::size_t LENGTH>
struct Name
{
    constexpr Name(const char (&text)[LENGTH]) { std::copy_n(text, LENGTH, letters); }
    char letters[LENGTH];
};

template <class Base, Name... NAMES>
struct Named : Base
{
    Named() : Base(NAMES.letters...) {}
};

template <Name NAME>
using TdOnly = Named<KVNTreasureDataEventBase, NAME>;
template <Name NAME>
using FlurryOnly = Named<KVNFlurryEventBase, NAME>;
template <Name FLURRY_NAME, Name TD_NAME = FLURRY_NAME>
using FlurryAndTd = Named<KVNFlurryTdEventBase, FLURRY_NAME, TD_NAME>;
}  // namespace KVNNamedEvents
