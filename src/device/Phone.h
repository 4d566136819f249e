#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "device/ads/AdScenario.h"
#include "device/services/SimulatedServices.h"

class RecordSink;

/// The phone that the game believes to run on: what it is and what it has been told from outside. The classes beside
/// this one answer from here; the command line and tests change it.
struct Phone
{
    static Phone& instance();

    int platformLevel = 34;
    std::string osRelease = "14";
    std::string manufacturer = "Simulated", brand = "simulated", device = "desktop", model = "Window";
    /// Whether the system draws its back and home buttons on the screen.
    bool hasSoftNavigationBar = false;
    /// A phone with little memory, and a laptop that runs the phone's apps.
    bool isAndroidGo = false, isChromeOS = false;
    /// The developer option that destroys a screen as soon as it is left.
    bool isDontKeepActivitiesOn = false;

    /// The link that opened the game or brought it back.
    std::string launchLink;
    /// What the notification carried that opened the game, JSON.
    std::string notificationPayload;
    /// In its place: the request code of a scheduled notification that the player has tapped.
    std::optional<int> tappedNotification;
    /// Two letters, "AT"; empty when nobody knows.
    std::string country = CountryOfSystem();
    /// As the system writes it, "de" or "pt_BR".
    std::string language = LanguageOfSystem();

    std::string advertisingId;
    bool isAdTrackingLimited = true;
    std::string deviceId = "0123456789abcdef";
    /// Where the system wants the program's files; empty where it leaves that to the program.
    std::string filesDir;
    /// By their package names.
    std::set<std::string, std::less<>> installedApps;
    /// What the game has noted for other libraries.
    std::map<std::string, std::string> sharedPreferences;
    /// The same under names of their own.
    std::map<std::string, std::map<std::string, std::string>> namedSharedPreferences;
    /// What the phone's other databases answer, by database and query.
    std::map<std::string, std::map<std::string, std::string>> databases;
    /// Those that the player has granted, by their full names.
    std::set<std::string, std::less<>> permissions;

    /// False plays a phone on which the analytics libraries don't come to life.
    bool hasServices = true;
    /// Gets what those libraries are told, for as long as somebody keeps it.
    std::weak_ptr<RecordSink> recordSink;

    SimulatedNotifications notifications = SimulatedNotifications::WillGrant;
    SimulatedStoreReview storeReview = SimulatedStoreReview::Succeeds;
    int unreadSupportReplies = 0;
    AdScenario ads;

private:
    static std::string CountryOfSystem();
    static std::string LanguageOfSystem();
};
