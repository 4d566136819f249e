/*
 * Downloads the configuration for cross promotion, keeps it on disk and sets up the burst and the
 * trays from it. Initialize first uses what an earlier run has stored, then waits for the ad
 * parameters and the advertising id; the second of them starts the download. A response is parsed,
 * written to the file and adopted with its MD5, and FinishDownload then loads the trays. The
 * endpoint, the MD5 and the seen ids are saved between runs. Once the local data is deleted,
 * wasLocalDataDeleted stops initialization, requests and late answers.
 */
#include "promotion/VYKCrossPromoManager.h"

#include <cmath>

#include "ads/KVNAdManager.h"
#include "content/texts/KVNLocalization.h"
#include "core/app/KVNAppManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNReplaceAll.h"
#include "device/KVNUtils.h"
#include "engine/basics/Text.h"
#include "engine/data/Fields.h"
#include "engine/files/Files.h"
#include "network/KVNNetworkAppToken.h"
#include "network/KVNNetworkingManager.h"
#include "network/KVNWebImageCache.h"

REGISTER_COMPONENT(VYKCrossPromoManager);

namespace
{
// These keys name values in the player's saved data. After a change of one, LoadMyData no longer
// finds the old value and takes its default.
constexpr const char* PREFS_KEY_LAST_USED_TRAY_BADGE_ID = "LastUsedBadgeID";
constexpr const char* PREFS_CONFIG_MD5 = "ZQCrossPromoConfigMD5";
constexpr const char* PREFS_SEEN_GETX = "SeenGetXPromos";
constexpr const char* PREFS_KEY_LAST_USED_RESULTS_ID = "LastUsedResultsID";
constexpr const char* PREFS_KEY_LAST_RESULTS_INDEX = "ResultPromoIndex";
constexpr const char* PREFS_KEY_CACHED_CPX_ENDPOINT = "CrossPromoCachedEndpoint";
constexpr const char* PREFS_USE_CPX_FOR_TRAY = "UseCPXTray";
constexpr const char* PREFS_IMAGE_CACHE = "CROSS_PROMO_IMAGE_CACHE";
// Ends each id in the saved text, so an id that contained it would come back as two.
constexpr char SEEN_GET_X_SEPARATOR = '\x02';

constexpr const char* CROSS_PROMO_DIRECTORY = "xpromo";
constexpr const char* CROSS_PROMO_IMAGES_DIRECTORY = "images";
constexpr const char* CROSS_PROMO_CONFIG_FILE = "xpromoconfig.json";

constexpr const char* ADPARAM_ENDPOINT_URL = "CpxEndpointUrl";
constexpr const char* ADPARAM_USE_CPX_FOR_TRAY = "CpxTrayResults";

// IsDownloadDue uses the hours once a download has succeeded, and the minutes until then.
constexpr int NUM_MINS_BETWEEN_ATTEMPTS = 10, NUM_HOURS_BETWEEN_SUCCESS = 12;
// The density at which a configured image size is taken as it is.
constexpr float STANDARD_TRAY_IMAGE_DPI = 160;
// Sent in place of the advertising id when there is none or tracking is limited.
constexpr const char* UNKNOWN_DEVICE_ID = "0000-0000-0000-0000";

std::string SizeToText(Vector2 size)
{
    // Rounds to whole pixels: 320.4 by 49.8 becomes 320x50.
    return FormatText("{0}x{1}", std::lrint(size.x), std::lrint(size.y));
}

/// Not through `SplitText`: an id may begin or end with a blank.
std::vector<std::string> SplitSeenIds(const std::string& text)
{
    std::vector<std::string> ids;
    // With | for the separator, "a|b|" gives "a" from 0 to 1 and "b" from 2 to 3; then start is 4,
    // the length of the text, and the loop ends.
    for (std::size_t start = 0, end = 0; start < text.size(); start = end + 1)
    {
        // Without a separator `find` returns npos. The limit makes the rest of the text the last
        // id, and it keeps `end + 1` from wrapping to 0, which would start the loop over.
        end = std::min(text.find(SEEN_GET_X_SEPARATOR, start), text.size());
        // Two separators in a row give no empty id.
        if (end > start)
            ids.push_back(text.substr(start, end - start));
    }
    return ids;
}
}  // namespace

// Both are defined here because KVNWebImageCache is a complete type here, which std::unique_ptr
// needs to delete it.
VYKCrossPromoManager::VYKCrossPromoManager() = default;
VYKCrossPromoManager::~VYKCrossPromoManager() = default;

void VYKCrossPromoManager::DeclareFields(FieldList& fields)
{
    using Self = VYKCrossPromoManager;
    fields.Add("scaleTabletSizeWithDeviceDpi", &Self::scaleTabletSizeWithDeviceDpi);
    fields.Add("tabletTrayImageSize", &Self::tabletTrayImageSize);
    fields.Add("tabletResultsImageSize", &Self::tabletResultsImageSize);
    fields.Add("tabletBurstImageSize", &Self::tabletBurstImageSize);
    fields.Add("scalePhoneSizeWithDeviceDpi", &Self::scalePhoneSizeWithDeviceDpi);
    fields.Add("phoneTrayImageSize", &Self::phoneTrayImageSize);
    fields.Add("phoneResultsImageSize", &Self::phoneResultsImageSize);
    fields.Add("phoneBurstImageSize", &Self::phoneBurstImageSize);
    fields.Add("crossPromoAdTags", &Self::crossPromoAdTags);
    fields.Add("resultsScreenTrayEnabled", &Self::resultsScreenTrayEnabled);
    fields.Add("resultsScreenTrayMinAspectRatioPhone", &Self::resultsScreenTrayMinAspectRatioPhone);
    fields.Add("useAlternateResultScreenUIForCrossPromoTray", &Self::useAlternateResultScreenUIForCrossPromoTray);
    fields.Add("pulseAnimationOnResultsScreenPromo", &Self::pulseAnimationOnResultsScreenPromo);
}

void VYKCrossPromoManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    const std::filesystem::path folder = DataFolder::Cache() / CROSS_PROMO_DIRECTORY;
    // Must exist before the saved data is read or written: SaveMyData and LoadMyData dereference
    // it without a test.
    crossPromoImageCache = std::make_unique<KVNWebImageCache>(folder / CROSS_PROMO_IMAGES_DIRECTORY);
    cpxConfigFile = CrossPromoConfigFile(folder / CROSS_PROMO_CONFIG_FILE);
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        app->onLocalDataDeleted.Subscribe(this, &VYKCrossPromoManager::OnLocalDataDeleted);
}

void VYKCrossPromoManager::DoDestroy()
{
    // The app manager may already be gone at this point, so it is asked for again and tested.
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        app->onLocalDataDeleted.Unsubscribe(this, &VYKCrossPromoManager::OnLocalDataDeleted);
}

bool VYKCrossPromoManager::IsInternetConnected()
{
    return IsInternetAvailable();
}

// When to download

void VYKCrossPromoManager::Initialize(const std::string& treasureDataUDID)
{
    // Only the first call gets through, because the exchange sets the flag while testing it. After
    // a deletion no call does, and the flag isn't touched.
    if (wasLocalDataDeleted || std::exchange(isInitialized, true))
        return;

    treasureDataUdid = treasureDataUDID;
    // Needs no network: it works with the file and the endpoint of an earlier run. With no
    // endpoint saved, as on a first start, it wipes the cache instead.
    LoadLocalCpxConfig(LoadConfigTypes::Burst);
    if (const Ref<KVNAdManager> ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &VYKCrossPromoManager::HandleAdParamsReady);
    // The answer may come after the manager has gone, hence WhileAlive.
    KVNUserDeviceInfo::instance().GetAdvertisingIdAsync(
        WhileAlive(this, &VYKCrossPromoManager::HandleAdvertisingIDReady));
}

void VYKCrossPromoManager::HandleAdParamsReady()
{
    const KVNIRemoteParameters& parameters = KVNAdManager::RemoteParameters();
    // Both values are saved, so the next run can use them before its own parameters arrive. A
    // missing endpoint becomes empty, which prevents the download and lets the next load wipe the
    // cache.
    cachedEndpointUrl = parameters.GetAdParamString(ADPARAM_ENDPOINT_URL, "");
    cachedUsedCpxForTray = parameters.GetAdParamBool(ADPARAM_USE_CPX_FOR_TRAY, false);
    initAdParamsReady = true;
    DownloadCacheNextCpxConfig();
}

void VYKCrossPromoManager::HandleAdvertisingIDReady(const std::string& /*newAdId*/)
{
    // The id itself isn't kept; GetCrossPromoDeviceId asks for it whenever a URL is built, so a
    // changed permission counts at once.
    initAdvertisingId = true;
    DownloadCacheNextCpxConfig();
}

void VYKCrossPromoManager::DoPause(bool isPaused)
{
    // Released on leaving and on coming back, so a click that led out of the app can't keep the
    // lock.
    clickActionLock = false;
    // Only a return to the app checks whether a new download is due; no timer runs for it.
    if (!isPaused && IsDownloadDue() && IsInternetAvailable())
        DownloadCacheNextCpxConfig();
}

bool VYKCrossPromoManager::IsDownloadDue() const
{
    const KVNDateTime now = KVNDateTime::UtcNow();
    // After a success only its age counts: 11 hours later nothing is due, 13 hours later it is.
    // Neither time is saved, so each run starts without them.
    if (lastSuccessfulSync)
        return now - *lastSuccessfulSync > std::chrono::hours(NUM_HOURS_BETWEEN_SUCCESS);
    // Without any attempt nothing is due, because the first download belongs to the two handlers
    // of Initialize. After a failed one, a return 11 minutes later tries again.
    return lastAttemptedSync && now - *lastAttemptedSync > std::chrono::minutes(NUM_MINS_BETWEEN_ATTEMPTS);
}

// The download

void VYKCrossPromoManager::DownloadCacheNextCpxConfig()
{
    // Both handlers call this, in whichever order they come; the first call ends here and the
    // second goes on. Waiting for the advertising id means that the URL is built when the tracking
    // limit is known.
    if (!initAdvertisingId || !initAdParamsReady || cachedEndpointUrl.empty())
        return;

    // Set before the permission is tested, so a refused request counts as an attempt and waits its
    // ten minutes too.
    lastAttemptedSync = KVNDateTime::UtcNow();
    // The endpoint stays a template in cachedEndpointUrl; only this copy is filled in. The
    // validation id tells which configuration is loaded, and is empty when there is none.
    const std::string url =
        ReplaceEndpointQueryParameters(cachedEndpointUrl, loadedConfigData ? loadedConfigData->validationId : "");
    if (MayRequest(url))
        KVNNetworkingManager::ExecuteAsyncZentrovaRESTRequest(KVNRESTMethod::GET, url, "",
            WhileAlive(this, &VYKCrossPromoManager::HandleConfigResponse), {}, REQUEST_TIME_OUT_SECONDS);
}

void VYKCrossPromoManager::HandleConfigResponse(const KVNRESTResponse& response)
{
    // The data may have been deleted while the request was under way, and nothing may be written
    // after that.
    if (wasLocalDataDeleted)
        return;
    const int status = static_cast<int>(response.statusCode);
    // The division keeps the first digit: 204 gives 2 and passes, 304 gives 3 and 503 gives 5, and
    // both end here. The stored configuration stays in use.
    if (response.responseStatus != KVNResponseStatus::Completed || status / 100 != 2)
        return FinishDownload();
    // A success without a new configuration: the file and its MD5 stay, and the 12 hours start
    // again.
    if (response.statusCode == KVNHttpStatusCode::NoContent)
    {
        lastSuccessfulSync = KVNDateTime::UtcNow();
        return FinishDownload();
    }

    if (const std::string_view body = Trim(response.content); body.empty() || body == "null")
        return;
    // Parsed before anything is written, so an unreadable answer can't replace the working file.
    const std::optional<Config> config = Config::Parse(response.content);
    if (!config)
        return FinishDownload();
    // The write ends later, so the lambda holds its own copy of the configuration. It gets an MD5
    // only if the file was written; without one nothing is adopted, but the trays are still
    // loaded.
    cpxConfigFile.Write(response.content, WhileAlive(this,
                                              [this, config](const std::optional<std::string>& md5)
                                              {
                                                  if (wasLocalDataDeleted)
                                                      return;
                                                  if (md5)
                                                      AdoptDownloadedConfig(*config, *md5);
                                                  FinishDownload();
                                              }));
}

void VYKCrossPromoManager::AdoptDownloadedConfig(const Config& config, const std::string& md5)
{
    // LoadLocalCpxConfig reads the file with this value, so it may change only once the new file
    // has been written.
    zqCrossPromoConfigMD5 = md5;
    // Entries may be empty, as may their image URLs; both are passed over. The images are fetched
    // now, so that they are there when a burst is shown.
    for (const std::optional<GetXPromoJsonObject>& burst : config.getx)
        if (burst && !burst->imageUrl.empty())
            crossPromoImageCache->CacheImage(burst->imageUrl);
    FilterActiveGetXWithNextConfig(config);
    lastSuccessfulSync = KVNDateTime::UtcNow();
}

/// However it went: the trays also work from the configuration of an earlier run.
void VYKCrossPromoManager::FinishDownload()
{
    // Comes after the adoption, so that the read uses the new MD5. If the download failed, it
    // reads the earlier file with the earlier MD5.
    if (cachedUsedCpxForTray)
        LoadLocalCpxConfig(LoadConfigTypes::TrayResults);
    crossPromoImageCache->DeleteUnusedImages();
}

// The cache

void VYKCrossPromoManager::LoadLocalCpxConfig(LoadConfigTypes systemToInitialize)
try
{
    // No endpoint means that cross promotion is off, so what was stored for it goes too.
    if (cachedEndpointUrl.empty())
        return WipeCache();
    const std::optional<std::string> text = cpxConfigFile.Read(zqCrossPromoConfigMD5);
    // A file that is missing or empty is no error: it leaves the configuration in memory as it is.
    if (!text || text->empty())
        return;
    std::optional<Config> config = Config::Parse(*text);
    // Thrown to reach the handler below, which logs this like any other failure of the loading.
    // The check comes before the move, so the configuration in memory survives it.
    if (!config)
        throw std::runtime_error("It is no JSON object");

    // Moved into the member first, so that the setup methods get a reference that stays valid
    // after this call.
    loadedConfigData = std::move(config);
    // The types are bits, so one value can ask for the burst and the trays together.
    const auto isWanted = [&](LoadConfigTypes type)
    { return (static_cast<int>(systemToInitialize) & static_cast<int>(type)) != 0; };
    if (isWanted(LoadConfigTypes::Burst))
        InitializeCpxBurstFromConfig(*loadedConfigData);
    if (isWanted(LoadConfigTypes::TrayResults))
        InitializeCpxTrayResultsFromConfig(*loadedConfigData);
}
catch (const std::exception& problem)
{
    KVNLogger::LogErrorFormat(
        "VYKCrossPromoManager.ValidateZQCrossPromoConfig - Validation of dynamic config failed. Reason: {0}",
        problem.what());
}

void VYKCrossPromoManager::WipeCache()
{
    // Clears the burst and the seen ids along with the files, since they go with the
    // configuration. The lists of the trays are left alone; OnLocalDataDeleted clears those
    // itself.
    cpxBurstConfigured = false;
    activeGetX.clear();
    seenGetXOrdered.clear();
    crossPromoImageCache->DeleteAll();
    cpxConfigFile.Delete();
}

void VYKCrossPromoManager::OnLocalDataDeleted()
{
    // Set before the clearing, so that answers still under way find it and write nothing back.
    // Nothing in these methods resets it.
    wasLocalDataDeleted = true;
    trayPromos.clear();
    resultPromos.clear();
    unusedResultPromos.clear();
    zqxAssignedPromos.clear();
    crossPromoImages.clear();
    WipeCache();
}

// What requests may tell

bool VYKCrossPromoManager::MayRequest(const std::string& url) const
{
    const KVNUserDataRightsFlagHandler& rights = KVNUserDataRightsFlagHandler::instance();
    const Ref<KVNNetworkingManager> networking = KVNNetworkingManager::instance();
    // The tests run from left to right, so the networking manager is known to exist when its token
    // is used below.
    if (wasLocalDataDeleted || !networking || !rights.AreServicesAllowed())
        return false;
    // An opt-out forbids sharing with others, and whoever may see the token is the maker.
    return !rights.CCPA_HasUserOptedOut() || networking->zentrovaNetworkAppToken->MayBeSentTo(url);
}

void VYKCrossPromoManager::RequestTracker(const std::string& url) const
{
    // An empty URL stands for no tracker. No callback is passed, so a failed call goes unnoticed
    // and isn't repeated.
    if (!url.empty() && MayRequest(url))
        KVNNetworkingManager::ExecuteAsyncZentrovaRESTRequest(
            KVNRESTMethod::GET, url, "", {}, {}, REQUEST_TIME_OUT_SECONDS);
}

std::string VYKCrossPromoManager::ReplaceEndpointQueryParameters(
    std::string originalUrl, const std::string& validationId) const
{
    std::string url = std::move(originalUrl);
    const Ref<KVNAdManager> ads = KVNAdManager::instance();
    const std::string globalId = ads ? ads->GetZQXID() : "";
    // Without a global id the whole parameter goes, not just its value. This has to come before
    // the loop below, which would fill the placeholder with nothing and leave "&zqGlobalId="
    // behind. It matches only with the leading &, so not for a first parameter.
    if (globalId.empty())
        ReplaceAll(url, "&zqGlobalId=[zqGlobalId]", "");

    // Collected anew for each URL, so that a change of language, region or tracking permission
    // shows in the next request. An unknown placeholder stays in the URL as it is.
    const std::pair<const char*, std::string> values[] = {
        {"[configValidationId]", validationId},
        {"[appVersion]", GetAppVersion()},
        {"[appLanguage]", KVNLocalization::currentLoadedLanguage()},
        {"[deviceRegion]", KVNUtils::GetUserCountryCode(/*useLocaleOnly*/ false)},
        {"[deviceOsVersion]", GetCrossPromoDeviceOSVersion()},
        {"[treasureDataId]", treasureDataUdid},
        {"[deviceId]", GetCrossPromoDeviceId()},
        {"[latEnabled]", IsAdTrackingLimited() ? "True" : "False"},
        {"[zqGlobalId]", globalId},
        {"[deviceModel]", GetCrossPromoDeviceModel()},
        {"[burstImageSize]", SizeToText(GetBurstImageSizeForDevice())},
        {"[trayImageSize]", SizeToText(GetTrayPlacementImageSizeForDevice())},
        {"[resultsImageSize]", SizeToText(GetResultPlacementImageSizeForDevice())},
    };
    // Encoded one by one, because a value with & or = would otherwise be read as further
    // parameters.
    for (const auto& [placeholder, value] : values)
        ReplaceAll(url, placeholder, KVNNetworkingManager::UrlEncode(value));
    return url;
}

bool VYKCrossPromoManager::IsAdTrackingLimited()
{
    const KVNUserDeviceInfo& device = KVNUserDeviceInfo::instance();
    // An opt-out counts at once; the device's own setting only after the advertising id has been
    // received, since it isn't known before.
    return KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut() ||
           (device.advertisingIdReceived() && device.deviceLatEnabled());
}

std::string VYKCrossPromoManager::GetCrossPromoDeviceId()
{
    const std::optional<std::string> id = KVNUserDeviceInfo::instance().GetAdvertisingIdIfAllowed();
    // It takes both an id that may be used and tracking that isn't limited; else the fixed id is
    // sent, so the parameter is never empty.
    return id && !IsAdTrackingLimited() ? *id : UNKNOWN_DEVICE_ID;
}

std::string VYKCrossPromoManager::GetCrossPromoDeviceOSVersion()
{
    return GetAndroidOSVersionString();
}

std::string VYKCrossPromoManager::GetCrossPromoDeviceModel()
{
    return GetAndroidDeviceModel();
}

Vector2 VYKCrossPromoManager::GetBurstImageSizeForDevice() const
{
    return GetImageSizeForDevice(phoneBurstImageSize, tabletBurstImageSize);
}

Vector2 VYKCrossPromoManager::GetTrayPlacementImageSizeForDevice() const
{
    return GetImageSizeForDevice(phoneTrayImageSize, tabletTrayImageSize);
}

Vector2 VYKCrossPromoManager::GetResultPlacementImageSizeForDevice() const
{
    return GetImageSizeForDevice(phoneResultsImageSize, tabletResultsImageSize);
}

Vector2 VYKCrossPromoManager::GetImageSizeForDevice(Vector2 phoneSize, Vector2 tabletSize) const
{
    // Tablets and phones each have their own sizes and their own switch for scaling.
    return KVNAppScreenManager::instance()->isTablet()
               ? ScaleImageSizeByDpiIfNeeded(tabletSize, scaleTabletSizeWithDeviceDpi)
               : ScaleImageSizeByDpiIfNeeded(phoneSize, scalePhoneSizeWithDeviceDpi);
}

Vector2 VYKCrossPromoManager::ScaleImageSizeByDpiIfNeeded(Vector2 imageSize, bool scaleWithDeviceDpi)
{
    // At 320 dpi the factor is 320 / 160 = 2, and a size of 100 by 50 becomes 200 by 100. Below
    // 160 dpi the image gets smaller. The result may have fractions, which SizeToText rounds.
    return scaleWithDeviceDpi ? imageSize * (GetScreenDPI() / STANDARD_TRAY_IMAGE_DPI) : imageSize;
}

// Saving

void VYKCrossPromoManager::SaveMyData(KVNIStorageWriter& writer)
{
    // The separator follows every id, the last one too; SplitSeenIds expects that and makes no
    // empty id of it. The order of the list is kept.
    std::string seenIds;
    for (const std::string& id : seenGetXOrdered)
        seenIds += id + SEEN_GET_X_SEPARATOR;

    writer.SetString(PREFS_KEY_LAST_USED_TRAY_BADGE_ID, lastUsedTrayBadgeId);
    writer.SetString(PREFS_CONFIG_MD5, zqCrossPromoConfigMD5);
    writer.SetString(PREFS_SEEN_GETX, seenIds);
    writer.SetString(PREFS_KEY_LAST_USED_RESULTS_ID, lastResultsId);
    writer.SetInt(PREFS_KEY_LAST_RESULTS_INDEX, currentResultPromoIndex);
    writer.SetString(PREFS_KEY_CACHED_CPX_ENDPOINT, cachedEndpointUrl);
    writer.SetBool(PREFS_USE_CPX_FOR_TRAY, cachedUsedCpxForTray);
    // The image cache saves its own values, under a prefix that keeps its keys apart from those
    // above.
    writer.SaveMyDataWithPrefix(*crossPromoImageCache, PREFS_IMAGE_CACHE);
}

void VYKCrossPromoManager::LoadMyData(KVNIStorageReader& reader)
{
    // Reads what SaveMyData has written, key by key. The defaults are those of a first start: no
    // endpoint, no seen promotions and no CPX for the trays. It belongs before Initialize, which
    // decides by the endpoint whether to load or to wipe the cache.
    lastUsedTrayBadgeId = reader.GetString(PREFS_KEY_LAST_USED_TRAY_BADGE_ID, "");
    zqCrossPromoConfigMD5 = reader.GetString(PREFS_CONFIG_MD5, "");
    seenGetXOrdered = SplitSeenIds(reader.GetString(PREFS_SEEN_GETX, ""));
    lastResultsId = reader.GetString(PREFS_KEY_LAST_USED_RESULTS_ID, "");
    currentResultPromoIndex = reader.GetInt(PREFS_KEY_LAST_RESULTS_INDEX, 0);
    cachedEndpointUrl = reader.GetString(PREFS_KEY_CACHED_CPX_ENDPOINT, "");
    cachedUsedCpxForTray = reader.GetBool(PREFS_USE_CPX_FOR_TRAY, false);
    reader.LoadMyDataWithPrefix(*crossPromoImageCache, PREFS_IMAGE_CACHE);
}
