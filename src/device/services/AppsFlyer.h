#pragma once

#include "device/services/Parameters.h"
#include "engine/scene/Ref.h"

/// The library of the service that finds out which advertisement brought a player.
namespace AppsFlyer
{
/// Hears, soon after the start, what the service has found out: on a desktop, that the player came by herself. When a
/// link has opened the game, it also hears of that.
class IConversionData : public Referable
{
public:
    virtual void onConversionDataSuccess(const std::string& data) = 0;
    virtual void onConversionDataFail(const std::string& error) = 0;
    virtual void onAppOpenAttribution(const std::string& data) = 0;
    virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
};

void initSDK(const std::string& developerKey, const std::string& appStoreId, IConversionData& listener);
/// The partners who are told nothing; "all" names every one.
void setSharingFilterForPartners(const std::vector<std::string>& partners);
void setCustomerUserId(const std::string& id);
void setMinTimeBetweenSessions(int seconds);
void startSDK();
void stopSDK();
/// Also before it was started.
bool isSDKStopped();

void sendEvent(const std::string& name, const TextParameters& parameters);
std::string getAppsFlyerId();
void AFLog(const std::string& label, const std::string& text);
}  // namespace AppsFlyer
