#pragma once

#include <map>
#include <memory>
#include <set>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "device/services/Parameters.h"
#include "engine/basics/Values.h"
#include "promotion/config/CrossPromoConfigFile.h"
#include "promotion/config/VYKCrossPromoGetXData.h"
#include "promotion/config/VYKCrossPromoSpotData.h"

class KVNTimerBase;
struct KVNRESTResponse;

/// Promotes the maker's other games. It downloads one configuration and its pictures, shows the bursts in it, and gives
/// each placement of the two trays a spot.
///
/// The download, the bursts and the spots have a source file each.
class VYKCrossPromoManager : public KVNSingletonManagerBehaviour<VYKCrossPromoManager>
{
public:
    using Config = CrossPromoJsonConfigObject;
    using Burst = std::shared_ptr<VYKCrossPromoGetXData>;
    using Spot = std::shared_ptr<VYKCrossPromoSpotData>;
    /// Which parts of the cached configuration to set up; flags.
    enum class LoadConfigTypes
    {
        Burst = 1,
        TrayResults = 2
    };

    VYKCrossPromoManager();
    ~VYKCrossPromoManager() override;
    static void DeclareFields(FieldList& fields);

    /// Sets up the cached bursts, and downloads once the remote configuration and the advertising id are there. Only
    /// the first call counts.
    void Initialize(const std::string& treasureDataUDID);
    static bool IsInternetConnected();

    // Bursts
    bool IsCpxBurstEnabled() const { return cpxBurstConfigured; }
    /// True when a box was shown; then `burstAccepted` or `burstDeclined` follows. The date is local time.
    bool DisplayBurstPromotionForDate(KVNDateTime currentDate);
    /// The first that is due, or null.
    Burst GetValidGetXPromoForDate(KVNDateTime date) const;
    bool ShouldGetXPromoBeDisplayed(const Burst& promo, KVNDateTime date) const;
    bool DisplayBurstPromo(const Burst& promo);
    void MarkGetXPromoAsSeen(const Burst& promo);
    static std::string GetXPromoTextReplace(std::string text);
    KVNEvent<const VYKCrossPromoGetXData&> burstImpression, burstAccepted, burstDeclined;

    // Placements, by their tags
    static bool IsPlacementForResults(std::string_view tag);
    /// Whether the scene names it among those to fill.
    bool IsPlacementKnown(const std::string& tag) const;
    bool IsCrossPromoAdReady(const std::string& tag) const;
    bool ShouldShowPromoButton(const std::string& /*tag*/) const { return true; }
    /// Plain white when it has none.
    TexturePtr GetCrossPromoSpotImage(const std::string& tag) const;
    std::string GetCrossPromoButtonText(const std::string& tag) const;
    /// It may get another spot.
    void ReloadCrossPromoAd(const std::string& tag);
    void CrossPromoSpotImpression(const std::string& tag);
    /// Further clicks are ignored for three seconds.
    void CrossPromoAdClick(const std::string& tag);
    /// A tag has got its spot.
    KVNEvent<const std::string&> CrossPromoAdReady;
    KVNEvent<const std::string& /*tag*/, const VYKCrossPromoSpotData&, bool /*isForResults*/> promoSpotClicked;

    // Trays
    /// Spots of the More Games tray that were not sorted to the back.
    int GetNumberOfHighPriorityPromos() const { return numHighPriorityPromos; }
    void TrayOpenImpression();
    void ResultsTrayOpenImpression();
    /// Which game each placement of that tray shows.
    TextParameters GetCrossPromoTrayAnalyticParameters(bool useResultsTrayPromos) const;
    bool ShouldBadgeCrossPromoTray() const;
    void ClearCrossPromoTrayBadge();
    KVNEvent<const TextParameters&> trayImpression, resultsTrayImpressions;
    /// Raised by the trays.
    KVNEvent<> trayScrolled, trayClickedDuringAnimation;

    /// Otherwise the results placements take turns through their spots.
    bool resultsScreenTrayEnabled = false;
    /// Shorter phones get no tray under the results.
    float resultsScreenTrayMinAspectRatioPhone = 1.75f;
    bool useAlternateResultScreenUIForCrossPromoTray = false, pulseAnimationOnResultsScreenPromo = false;

    // The request
    /// Fills in the placeholders of the endpoint's address, such as "[appVersion]".
    std::string ReplaceEndpointQueryParameters(std::string originalUrl, const std::string& validationId) const;
    // In pixels
    Vector2 GetBurstImageSizeForDevice() const;
    Vector2 GetTrayPlacementImageSizeForDevice() const;
    Vector2 GetResultPlacementImageSizeForDevice() const;
    static Vector2 ScaleImageSizeByDpiIfNeeded(Vector2 imageSize, bool scaleWithDeviceDpi);

    void DoCreate() override;
    void DoDestroy() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
    void DoPause(bool isPaused) override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    static constexpr int REQUEST_TIME_OUT_SECONDS = 60;

    void HandleAdParamsReady();
    void HandleAdvertisingIDReady(const std::string& newAdId);
    bool IsDownloadDue() const;
    void DownloadCacheNextCpxConfig();
    void HandleConfigResponse(const KVNRESTResponse& response);
    void AdoptDownloadedConfig(const Config& config, const std::string& md5);
    void FinishDownload();
    void LoadLocalCpxConfig(LoadConfigTypes systemToInitialize);
    void WipeCache();
    void OnLocalDataDeleted();

    /// Whether the player's choices allow a request to that address.
    bool MayRequest(const std::string& url) const;
    void RequestTracker(const std::string& url) const;
    static bool IsAdTrackingLimited();
    static std::string GetCrossPromoDeviceId();
    static std::string GetCrossPromoDeviceOSVersion();
    static std::string GetCrossPromoDeviceModel();
    Vector2 GetImageSizeForDevice(Vector2 phoneSize, Vector2 tabletSize) const;

    void InitializeCpxBurstFromConfig(const Config& config);
    void ParseActiveGetXFromConfig(const Config& config);
    void FilterActiveGetXWithNextConfig(const Config& nextConfig);
    void DeclineBurst(const Burst& promo);
    void AcceptBurst(const Burst& promo);

    void InitializeCpxTrayResultsFromConfig(const Config& config);
    void ParseTrayPromosFromConfig(const Config& config);
    void ParseResultPromosFromConfig(const Config& config);
    std::vector<Spot> MakeValidSpots(const SpotPromoJsonObjects& promotions);
    std::vector<Spot> GetSortedPromoList(std::vector<Spot> promos);
    void HandleAllImagesCacheCompleted();
    /// The files of those that the placements will show, unless one is damaged.
    std::set<std::filesystem::path> FindPicturesToShow() const;
    void AssignAllTags();
    void AssignZqxAdForTag(const std::string& adTag);
    bool AssignFirstFreeSpot(const std::string& adTag, const std::vector<Spot>& spots);
    bool AssignNextSpotInRotation(const std::string& adTag);
    bool TryToAssign(const std::string& adTag, const Spot& spot);
    Spot FindAssignedSpot(const std::string& tag) const;

    // Set by the scene
    bool scaleTabletSizeWithDeviceDpi = false, scalePhoneSizeWithDeviceDpi = false;
    Vector2 tabletTrayImageSize{0}, tabletResultsImageSize{0}, tabletBurstImageSize{0};
    Vector2 phoneTrayImageSize{0}, phoneResultsImageSize{0}, phoneBurstImageSize{0};
    /// The placements to fill, in this order.
    std::vector<std::string> crossPromoAdTags;

    // The download
    std::unique_ptr<KVNWebImageCache> crossPromoImageCache;
    CrossPromoConfigFile cpxConfigFile;
    std::string zqCrossPromoConfigMD5;
    std::optional<Config> loadedConfigData;
    /// Copies of the remote configuration, which comes only after the start.
    std::string cachedEndpointUrl;
    bool cachedUsedCpxForTray = false;
    std::string treasureDataUdid;
    bool isInitialized = false, initAdvertisingId = false, initAdParamsReady = false;
    bool wasLocalDataDeleted = false;
    std::optional<KVNDateTime> lastAttemptedSync, lastSuccessfulSync;

    // Bursts
    bool cpxBurstConfigured = false;
    std::vector<Burst> activeGetX;
    /// Ids, oldest first.
    std::vector<std::string> seenGetXOrdered;

    // Spots
    std::vector<Spot> trayPromos, resultPromos, unusedResultPromos;
    int numHighPriorityPromos = 0;
    std::map<std::string, Spot> zqxAssignedPromos;
    std::map<std::string, TexturePtr> crossPromoImages;
    std::string zqxCrossPromoTrayOpenTracker;
    std::string lastUsedTrayBadgeId, currentTrayBadgeId;
    std::string lastResultsId;
    int currentResultPromoIndex = 0;
    bool clickActionLock = false;
    std::shared_ptr<KVNTimerBase> clickLockTimer;
};
