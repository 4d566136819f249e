#pragma once

#include <memory>

#include "device/services/Parameters.h"

/// Something that has happened. It goes to each service whose interface it has, and may have another name and other
/// parameters for each.
///
/// An event may have to wait. Its parameters are asked for when it is sent.
class KVNIAnalyticsEvent
{
public:
    virtual ~KVNIAnalyticsEvent() = default;

    /// A service's library has taken it; once for each.
    virtual void OnHandedOver() const {}
};

using KVNAnalyticsEventPtr = std::shared_ptr<const KVNIAnalyticsEvent>;

class KVNITreasureDataEvent : public virtual KVNIAnalyticsEvent
{
public:
    virtual const std::string& tdEventName() const = 0;
    virtual void FillTreasureDataParams(Columns& columns) const = 0;
};

class KVNIFlurryEvent : public virtual KVNIAnalyticsEvent
{
public:
    virtual const std::string& flurryEventName() const = 0;
    virtual void FillFlurryParameters(TextParameters& parameters) const = 0;
};

class KVNIAppsFlyerEvent : public virtual KVNIAnalyticsEvent
{
public:
    virtual const std::string& appsFlyerEventName() const = 0;
    virtual void FillAppsFlyerParams(TextParameters& parameters) const = 0;
};

class KVNIFirebaseAnalyticsEvent : public virtual KVNIAnalyticsEvent
{
public:
    virtual const std::string& firebaseAnalyticsEventName() const = 0;
    virtual void FillFirebaseAnalyticsParams(TextParameters& parameters) const = 0;
};

/// Hands it to the analytics manager; does nothing in a scene without one.
void LogAnalytics(KVNAnalyticsEventPtr event);

/// `LogAnalytics<NimbrelAnalyticsEvents::GameDealt>(board, date)`
template <class AnalyticsEvent, class... Arguments>
void LogAnalytics(Arguments&&... arguments)
{
    LogAnalytics(std::make_shared<AnalyticsEvent>(std::forward<Arguments>(arguments)...));
}
