// VYKCrossPromoManager's chapter on what the buttons of the two trays show.

#include <algorithm>
#include <limits>
#include <ranges>

#include "content/loading/KVNFileAssetLoader.h"
#include "core/app/KVNAppManager.h"
#include "network/KVNWebImageCache.h"
#include "presentation/timers/KVNTimers.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
using Spot = VYKCrossPromoManager::Spot;

// The match is case-sensitive and works anywhere in the tag: "result1" belongs to the results,
// "Result1" to the More Games tray.
constexpr std::string_view RESULT_CROSS_PROMO_SPOT_TAG_CONTAINS = "result";
constexpr const char* UKNOWN_APP_ANALYTIC_DESCRIPTION = "Unknown";
constexpr float CLICK_ACTION_COOLDOWN_TIMER = 3;
constexpr std::chrono::days DAYS_BEFORE_BADGE{3};

/// Answers where those at the back begin.
std::vector<Spot>::iterator SortInstalledToBack(std::vector<Spot>& spots)
{
    // The partition is stable, so the configured order survives within both groups. With B sorted
    // to the back, A, B, C becomes A, C, B, and the answer points at B.
    return std::ranges::stable_partition(spots, [](const Spot& spot) { return !spot->IsSortedToBack(); }).begin();
}

TexturePtr MakeWhiteTexture()
{
    Pixels white(1, 1);
    std::ranges::fill(white.bytes, 255);
    return Texture::FromPixels("white", std::move(white));
}

// The interface or its tray may not exist; the name of `None` is reported then, so the parameter
// is never left out.
std::string GetResultsTrayAnimation()
{
    const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance();
    if (ui && ui->resultsScreenCrossPromoTray)
        return ui->resultsScreenCrossPromoTray->GetTrayOpenImpressionAnimationType();
    return std::string(NameOf(ResultsTrayOpenAnimType::None));
}
}  // namespace

// From the configuration to the lists

void VYKCrossPromoManager::InitializeCpxTrayResultsFromConfig(const Config& config)
{
    if (!cachedUsedCpxForTray)
        return;
    ParseTrayPromosFromConfig(config);
    ParseResultPromosFromConfig(config);
    // Placements are filled only after the downloads, because `TryToAssign` refuses a spot whose
    // picture is not cached.
    crossPromoImageCache->WaitForAllDownloadsToComplete(
        WhileAlive(this, &VYKCrossPromoManager::HandleAllImagesCacheCompleted));
}

void VYKCrossPromoManager::ParseTrayPromosFromConfig(const Config& config)
{
    trayPromos.clear();
    if (!config.tray || !config.tray->promotions)
        return;
    currentTrayBadgeId = config.tray->badgeId;
    zqxCrossPromoTrayOpenTracker = config.tray->zqxTrayOpenTracker;
    trayPromos = GetSortedPromoList(MakeValidSpots(*config.tray->promotions));
}

std::vector<Spot> VYKCrossPromoManager::GetSortedPromoList(std::vector<Spot> promos)
{
    // The distance to the first spot at the back is the count of those before it: five spots with
    // two at the back give 3.
    numHighPriorityPromos = static_cast<int>(SortInstalledToBack(promos) - promos.begin());
    return promos;
}

void VYKCrossPromoManager::ParseResultPromosFromConfig(const Config& config)
{
    resultPromos.clear();
    unusedResultPromos.clear();
    if (!config.resultscreen || !config.resultscreen->promotions)
        return;
    // The exchange stores the new id and compares the old one with it. The rotation thus restarts
    // only when the id changes, and keeps its turn when the same configuration is read again.
    if (std::exchange(lastResultsId, config.resultscreen->resetIndexId) != config.resultscreen->resetIndexId)
        currentResultPromoIndex = 0;

    resultPromos = MakeValidSpots(*config.resultscreen->promotions);
    const auto installed = SortInstalledToBack(resultPromos);
    if (installed == resultPromos.begin())
        return;  // games that the player has are better than none
    // From A, C, B with B at the back, the unused list gets B. The rotation keeps just A and C,
    // while an enabled results tray keeps all three and reaches B last.
    unusedResultPromos.assign(installed, resultPromos.end());
    if (!resultsScreenTrayEnabled)
        resultPromos.erase(installed, resultPromos.end());
}

std::vector<Spot> VYKCrossPromoManager::MakeValidSpots(const SpotPromoJsonObjects& promotions)
{
    std::vector<Spot> spots;
    for (const std::optional<SpotPromoJsonObject>& json : promotions)
        if (Spot spot = std::make_shared<VYKCrossPromoSpotData>(json, crossPromoImageCache.get()); spot->isValid())
            spots.push_back(std::move(spot));
    return spots;
}

// From the lists to the placements

void VYKCrossPromoManager::HandleAllImagesCacheCompleted()
{
    // Assignment runs from the loader's callback, so `LoadImageTexture` is not called for these
    // files before they are prepared.
    KVNFileAssetLoader::Prepare(FindPicturesToShow(), WhileAlive(this, &VYKCrossPromoManager::AssignAllTags));
}

std::set<std::filesystem::path> VYKCrossPromoManager::FindPicturesToShow() const
{
    const auto isCached = [this](const Spot& spot) { return crossPromoImageCache->IsImageCached(spot->imageUrl); };
    std::set<std::filesystem::path> files;
    for (const bool isForResults : {false, true})
    {
        // Counts the tags of one kind. For "tray1", "tray2" and "result1" that is 2 and then 1, so
        // the first two cached tray spots and the first cached result spot are collected. The set
        // merges spots that share a file.
        const auto numTags = std::ranges::count(crossPromoAdTags, isForResults, IsPlacementForResults);
        for (const Spot& spot :
            (isForResults ? resultPromos : trayPromos) | std::views::filter(isCached) | std::views::take(numTags))
            files.insert(spot->imageCacheFilepath);
    }
    return files;
}

void VYKCrossPromoManager::AssignAllTags()
{
    // The order of the tags matters: earlier ones take the earlier free spots.
    for (const std::string& tag : crossPromoAdTags)
        AssignZqxAdForTag(tag);
}

void VYKCrossPromoManager::ReloadCrossPromoAd(const std::string& tag)
{
    // A tag that has no spot yet is left alone.
    if (IsCrossPromoAdReady(tag))
        AssignZqxAdForTag(tag);
}

void VYKCrossPromoManager::AssignZqxAdForTag(const std::string& adTag)
{
    // The old spot is released before the search, which also makes it free again, so the tag may
    // get the same one back. If nothing fits, the tag stays empty and shows the white picture.
    if (const Spot former = FindAssignedSpot(adTag))
        former->UnloadResources();
    zqxAssignedPromos.erase(adTag);
    crossPromoImages.erase(adTag);

    bool isAssigned = false;
    if (!IsPlacementForResults(adTag))
        isAssigned = AssignFirstFreeSpot(adTag, trayPromos);
    else if (resultsScreenTrayEnabled)
    {
        currentResultPromoIndex = 0;
        isAssigned = AssignFirstFreeSpot(adTag, resultPromos);
    }
    else
        isAssigned = AssignNextSpotInRotation(adTag);
    if (isAssigned)
        CrossPromoAdReady.Trigger(adTag);
}

// A spot is free when no tag holds the same object. Pointers are compared, so two entries for one
// game count as two spots.
bool VYKCrossPromoManager::AssignFirstFreeSpot(const std::string& adTag, const std::vector<Spot>& spots)
{
    for (const Spot& spot : spots)
    {
        const auto showsIt = [&](const auto& assignment) { return assignment.second == spot; };
        if (std::ranges::none_of(zqxAssignedPromos, showsIt) && TryToAssign(adTag, spot))
            return true;
    }
    return false;
}

bool VYKCrossPromoManager::AssignNextSpotInRotation(const std::string& adTag)
{
    const int count = static_cast<int>(resultPromos.size());
    // The index may lie past the end, since impressions raise it without wrapping and a new list
    // may be shorter.
    if (currentResultPromoIndex < 0 || currentResultPromoIndex >= count)
        currentResultPromoIndex = 0;
    // With three spots and index 2, the order tried is 2, 0, 1. An empty list skips the loop, so
    // the remainder is never taken by zero.
    for (int step = 0; step < count; ++step)
    {
        const int index = (currentResultPromoIndex + step) % count;
        if (TryToAssign(adTag, resultPromos[static_cast<std::size_t>(index)]))
        {
            // The index stays on the spot being shown; `CrossPromoSpotImpression` moves it on. A
            // reload without an impression between therefore starts at the same spot.
            currentResultPromoIndex = index;
            return true;
        }
    }
    return false;
}

bool VYKCrossPromoManager::TryToAssign(const std::string& adTag, const Spot& spot)
{
    if (!crossPromoImageCache->IsImageCached(spot->imageUrl))
        return false;
    TexturePtr texture = spot->LoadImageTexture();
    if (!texture)
    {
        crossPromoImageCache->CacheImageAnew(spot->imageUrl);
        return false;
    }
    // Both maps are written together and only once the texture is there, so a failed attempt
    // leaves the tag without an entry.
    zqxAssignedPromos[adTag] = spot;
    crossPromoImages[adTag] = std::move(texture);
    return true;
}

// What the buttons ask and tell

bool VYKCrossPromoManager::IsPlacementForResults(std::string_view tag)
{
    return tag.find(RESULT_CROSS_PROMO_SPOT_TAG_CONTAINS) != std::string_view::npos;
}

bool VYKCrossPromoManager::IsPlacementKnown(const std::string& tag) const
{
    return std::ranges::count(crossPromoAdTags, tag) > 0;
}

Spot VYKCrossPromoManager::FindAssignedSpot(const std::string& tag) const
{
    const auto found = zqxAssignedPromos.find(tag);
    return found == zqxAssignedPromos.end() ? nullptr : found->second;
}

bool VYKCrossPromoManager::IsCrossPromoAdReady(const std::string& tag) const
{
    return zqxAssignedPromos.contains(tag) && crossPromoImages.contains(tag);
}

TexturePtr VYKCrossPromoManager::GetCrossPromoSpotImage(const std::string& tag) const
{
    const auto found = crossPromoImages.find(tag);
    return found == crossPromoImages.end() ? MakeWhiteTexture() : found->second;
}

std::string VYKCrossPromoManager::GetCrossPromoButtonText(const std::string& tag) const
{
    const Spot spot = FindAssignedSpot(tag);
    return spot ? spot->titleText : "";
}

void VYKCrossPromoManager::CrossPromoSpotImpression(const std::string& tag)
{
    const Spot spot = FindAssignedSpot(tag);
    if (!spot)
        return;
    if (IsInternetConnected())
        RequestTracker(spot->zqxImpressionUrl);
    // Moves the rotation on, even offline. The limit prevents a signed overflow; wrapping is left
    // to `AssignNextSpotInRotation`.
    if (IsPlacementForResults(tag) && currentResultPromoIndex < std::numeric_limits<int>::max())
        ++currentResultPromoIndex;
}

void VYKCrossPromoManager::CrossPromoAdClick(const std::string& tag)
{
    if (clickActionLock)
        return;
    // The timer of a lock that a pause has lifted must not end this one early.
    if (clickLockTimer)
        clickLockTimer->Stop();
    // One lock serves all tags, and it is taken before the lookup, so a click on an empty
    // placement also starts the three seconds.
    clickActionLock = true;
    clickLockTimer = std::make_shared<KVNCountdownTimer>(
        CLICK_ACTION_COOLDOWN_TIMER, WhileAlive(this, [this] { clickActionLock = false; }));
    clickLockTimer->Start();

    const Spot spot = FindAssignedSpot(tag);
    if (!spot)
        return;
    RequestTracker(spot->zqxClickUrl);
    // Listeners hear of the click before the other app or the store page is opened.
    promoSpotClicked.Trigger(tag, *spot, IsPlacementForResults(tag));
    if (!spot->OpenAppOrNavigateToStorePage())
        KVNUIManager::instance()->ShowInternetConnectionRequired();
}

// What the trays ask and tell

void VYKCrossPromoManager::TrayOpenImpression()
{
    RequestTracker(zqxCrossPromoTrayOpenTracker);
    trayImpression.Trigger(GetCrossPromoTrayAnalyticParameters(/*useResultsTrayPromos*/ false));
}

void VYKCrossPromoManager::ResultsTrayOpenImpression()
{
    resultsTrayImpressions.Trigger(GetCrossPromoTrayAnalyticParameters(/*useResultsTrayPromos*/ true));
}

// Each filled tag of the chosen tray is paired with its game's name, or "Unknown" if that is
// empty. With the tray switched off no tags are listed, but the results tray still reports its
// animation.
TextParameters VYKCrossPromoManager::GetCrossPromoTrayAnalyticParameters(bool useResultsTrayPromos) const
{
    TextParameters parameters;
    for (const auto& [tag, spot] : zqxAssignedPromos)
        if (cachedUsedCpxForTray && IsPlacementForResults(tag) == useResultsTrayPromos)
            parameters.Set(
                tag, spot->analyticsAppName.empty() ? UKNOWN_APP_ANALYTIC_DESCRIPTION : spot->analyticsAppName);
    if (useResultsTrayPromos)
        parameters.Set("cp_animation", GetResultsTrayAnimation());
    return parameters;
}

// The badge needs an id that differs from the last one cleared and three full days since
// installation: after an install on Monday noon, it can first show on Thursday noon.
bool VYKCrossPromoManager::ShouldBadgeCrossPromoTray() const
{
    return !currentTrayBadgeId.empty() && currentTrayBadgeId != lastUsedTrayBadgeId &&
           KVNDateTime::Now() - KVNAppManager::instance()->sessionInfo().freshInstallDateTime >= DAYS_BEFORE_BADGE;
}

void VYKCrossPromoManager::ClearCrossPromoTrayBadge()
{
    // An empty id must not overwrite the stored one, or a badge already cleared would return when
    // its id comes back.
    if (!currentTrayBadgeId.empty())
        lastUsedTrayBadgeId = currentTrayBadgeId;
}
