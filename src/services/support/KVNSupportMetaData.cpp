/*
 * Builds the lists of labelled facts about screen, system and app that go along with a support
 * request. The entries hold functions and not values: building a list is cheap, and the
 * orientation, the time or the advertising id is looked up only when KVNCustomerServiceManager
 * reads the entry. The helpers at the top fetch their source on each call and turn results into
 * text.
 */
#include "services/support/KVNSupportMetaData.h"

#include "content/texts/KVNLocalization.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/phone/KVNSystemLanguage.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "device/AndroidBuild.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "engine/files/Settings.h"

namespace
{
// Android's density of 1 stands for 160 dots per inch, so a screen with 480 has a density of 3.
constexpr float DPI_OF_DENSITY_ONE = 160;

const Screen& screen()
{
    return Engine::instance().screen();
}

const KVNAppSessionInfo& sessionInfo()
{
    // Needs the app manager to exist when an entry is read, though not yet when the list is built.
    return KVNAppManager::instance()->sessionInfo();
}

std::string WithTwoDecimals(float number)
{
    // Follows the current culture, so the decimal mark can differ from player to player.
    return KVNLocalization::currentCulture().Decimal(number, 2);
}

std::string DateAndTime(KVNDateTime moment)
{
    // Splits the time of day into its parts, each padded to two digits: five minutes and seven
    // seconds past nine becomes "09:05:07". The date before it takes the culture's short form.
    const std::chrono::hh_mm_ss time(moment.TimeOfDay());
    return FormatText("{0} {1:D2}:{2:D2}:{3:D2}",
        KVNLocalization::currentCulture().ShortDate(moment.year(), moment.month(), moment.day()), time.hours().count(),
        time.minutes().count(), time.seconds().count());
}

std::string AdvertisingIdIfKnown()
{
    const KVNUserDeviceInfo& device = KVNUserDeviceInfo::instance();
    // Blank until the id has been received. Since the entry is read anew each time, a later
    // request can carry it.
    return device.advertisingIdReceived() ? device.deviceAdvertisingId() : "";
}
}  // namespace

KVNSupportMetaData GetHardwareMetaData()
{
    // The labels are also the keys by which UpdateMetaData finds an entry. Renaming one here means
    // that an update under the old label adds a second fact and no longer replaces this one.
    return {
        {"Device Orientation", [] { return std::string(NameOf(screen().orientation())); }},
        {"Screen Resolution", [] { return FormatText("{0} x {1}", screen().width(), screen().height()); }},
        {"CPU Architecture", GetCPUArchitecture},
        {"Screen DPI", [] { return WithTwoDecimals(GetScreenDPI()); }},
        {"Density", [] { return WithTwoDecimals(GetScreenDPI() / DPI_OF_DENSITY_ONE); }},
        {"Screen Size (Inches)", [] { return WithTwoDecimals(GetScreenDiagonal()); }},
    };
}

KVNSupportMetaData GetOperatingSystemMetaData()
{
    // The time is that of the reading, not of the registration at startup.
    return {
        {"System Language", GetSystemLanguageName},
        {"System Time", [] { return DateAndTime(KVNDateTime::Now()); }},
        {"Country Code", [] { return KVNUtils::GetUserCountryCode(/*useLocaleOnly*/ false); }},
        {"Device Model", GetVessaDeviceModel},
        {"Brand", AndroidBuild::BRAND},
        {"Device", AndroidBuild::DEVICE},
        {"Android Version",
            [] { return FormatText("Android {0} (API {1})", GetAndroidOSVersionString(), AndroidBuild::SDK_INT()); }},
        {"Android SDK", [] { return std::to_string(AndroidBuild::SDK_INT()); }},
        {"Don't Keep Activities", [] { return YesOrNo(KVNUtils::IsDontKeepActivitiesEnabled()); }},
        {"GAID", AdvertisingIdIfKnown},
        {"GID", [] { return KVNUserDeviceInfo::instance().GetAndroidID(); }},
        {"Manufacturer", AndroidBuild::MANUFACTURER},
    };
}

KVNSupportMetaData GetAppMetaData()
{
    return {
        {"App Version Full", GetAppVersion},
        {"App Identifier", [] { return Settings::Text("packageName"); }},
        // The engine is built with the game, and has no version of its own.
        {"Vessa Version", GetAppVersion},
        {"Install Date", [] { return DateAndTime(sessionInfo().freshInstallDateTime); }},
        {"Game Last Ran Date", [] { return DateAndTime(sessionInfo().gameLastRanDateTime); }},
        {"Store", [] { return std::string("Google"); }},
    };
}
