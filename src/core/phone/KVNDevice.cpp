#include "core/phone/KVNDevice.h"

#include <algorithm>
#include <string_view>

#include <sys/utsname.h>
#include <unistd.h>

#include "core/flow/KVNLogger.h"
#include "core/values/KVNIntList.h"
#include "core/values/KVNTextFormat.h"
#include "device/AndroidActivity.h"
#include "device/AndroidBuild.h"
#include "device/KVNDatabaseQuery.h"
#include "device/KVNUtils.h"
#include "device/services/Firebase.h"
#include "engine/Engine.h"
#include "engine/basics/Base64.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
/// The union, the United Kingdom, Iceland, Liechtenstein and Norway, and what belongs to them overseas.
constexpr std::string_view EU_COUNTRIES =
    "AT,BE,BG,HR,CY,CZ,DK,EE,FI,FR,DE,GR,HU,IE,IT,LV,LT,LU,MT,NL,PL,PT,RO,SK,SI,ES,SE,GB,IC,GF,PF,GP,MF,MQ,RE,YT,NC,"
    "WF,PM,BL,FO,GL,AX,BQ,AW,SX,CW,IM,JE,GG,AI,BM,IO,VG,KY,FK,GI,MS,PN,SH,GS,TC,IS,LI,NO,AC,TA,SJ,BV";
}  // namespace

std::string GetAppVersion()
{
    const std::string version = Settings::Text("version");
    return version == "0" ? "0.0.0" : version;
}

bool IsCountryInEU(bool useLocaleOnly, bool defaultReturn)
{
    std::string country = KVNUtils::GetUserCountryCode(useLocaleOnly);
    if (country.empty())
        return defaultReturn;

    // "at-9" is Vienna. Not the player's own letters: a Turkish "it" would become another word.
    country = country.substr(0, country.find('-'));
    std::transform(
        country.begin(), country.end(), country.begin(), [](char c) { return c >= 'a' && c <= 'z' ? c - 32 : c; });
    return country.size() == 2 && EU_COUNTRIES.find(country) != std::string_view::npos;
}

void OpenAppNotificationsPage()
{
    KVNUtils::OpenAppNotificationsPage();
    KVNUtils::OpenAppSettingsPage();
}

// The device

std::string GetAndroidOSVersionString()
{
    return AndroidBuild::RELEASE();
}

std::string GetAndroidDeviceModel()
{
    return AndroidBuild::MODEL();
}

std::string GetAndroidDeviceType()
{
    return FormatText("{0} {1}", AndroidBuild::BRAND(), AndroidBuild::DEVICE());
}

std::string GetVessaDeviceModel()
{
    return FormatText("{0} {1}", AndroidBuild::MANUFACTURER(), AndroidBuild::MODEL());
}

std::string GetCPUArchitecture()
{
    utsname system{};
    return uname(&system) == 0 ? system.machine : "";
}

int GetDeviceRAMSize()
{
    return static_cast<int>(static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
}

std::string GetAndroidFilesDir()
{
    return AndroidActivity::getFilesDir();
}

std::filesystem::path GetPersistentDataPath()
{
    const std::filesystem::path named = GetAndroidFilesDir();
    return named.empty() ? DataFolder::Path() : named;
}

std::string GetGraphicsDeviceType()
{
    return "OpenGLES3";
}

bool IsInternetAvailable()
{
    return Engine::instance().application().network() != Network::None;
}

// The store and other apps

int AndroidGetVersionCode()
{
    return ParseInteger<int>(Settings::Text("versionCode")).value_or(0);
}

std::string GetAppStoreLaunchUrlFormatString()
{
    return "market://details?id={0}";
}

void LaunchAppStorePage(const std::string& appStoreID)
{
    Engine::instance().application().OpenAddress(FormatText(GetAppStoreLaunchUrlFormatString(), appStoreID));
}

bool LaunchAndroidAppFromBundleId(const std::string& bundleId)
{
    return AndroidActivity::startActivity(bundleId);
}

// What others have left on the phone

std::optional<std::string> GetAndroidSharedPreferencesStringSanitized(
    const std::string& preferencesName, const std::string& keyName, const std::string& defaultValue)
{
    const auto text = KVNUtils::GetSharedPreferencesStringSanitized(preferencesName, keyName);
    return text ? DecodeStringFromAndroidJava(*text) : defaultValue;
}

std::optional<std::vector<std::vector<int>>> GetAndroidDatabaseQueryData(
    const std::string& databaseName, const std::string& query, int expectedColumnCount)
{
    const std::string answer = KVNDatabaseQuery::GetDatabaseQueryData(databaseName, query);
    if (answer.empty())
        return std::nullopt;
    return ParseListOfIntArraysFromString(answer, expectedColumnCount, ' ');
}

std::string EncodeStringForAndroidJava(std::string_view text)
{
    return ToBase64(text);
}

std::optional<std::string> DecodeStringFromAndroidJava(std::string_view text)
{
    const std::optional<std::string> bytes = FromBase64(text);
    if (bytes)
        return ToValidUtf8(*bytes);
    KVNLogger::LogErrorFormat(
        "Exception while attempting to decode string: {0}\n{1}", text, "The text is not valid Base64");
    return std::nullopt;
}

// For developers

void DebugCrashApp()
{
    Crashlytics::Log("[Debug]: KVNUtil DebugCrashApp() called.");
    KVNUtils::DebugCrashApp();
}

void DebugKillApplication()
{
    Crashlytics::Log("[Debug]: KVNUtil DebugKillApplication() called.");
    Engine::instance().application().Quit();
}
