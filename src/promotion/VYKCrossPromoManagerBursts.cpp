// VYKCrossPromoManager's chapter on the message boxes that offer one game.

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/values/KVNReplaceAll.h"
#include "network/KVNWebImageCache.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"
#include "promotion/VYKCrossPromoManager.h"

namespace
{
using Burst = VYKCrossPromoManager::Burst;

// A 31st shown burst pushes the oldest id out of the history, so that burst can come up again if
// its dates still allow it.
constexpr std::size_t MAX_SEEN_X_HISTORY = 30;

// Invalid entries are dropped here, so the lists of bursts start out with valid ones in the order
// of the configuration.
std::vector<Burst> MakeValidBursts(const CrossPromoJsonConfigObject& config, KVNWebImageCache* imageCache)
{
    std::vector<Burst> bursts;
    for (const std::optional<GetXPromoJsonObject>& json : config.getx)
        if (Burst burst = std::make_shared<VYKCrossPromoGetXData>(json, imageCache); burst->isValid())
            bursts.push_back(std::move(burst));
    return bursts;
}

// A label from the configuration may hold the game name placeholder, so it goes through the
// replacement; an empty one gives way to the localized text.
Phrase LabelOr(const std::string& label, LocKey fallback)
{
    return label.empty() ? Phrase(fallback) : Phrase(VYKCrossPromoManager::GetXPromoTextReplace(label));
}
}  // namespace

// The flag says that a configuration was read, not that it held a valid burst. Until it is set, no
// burst is picked and none is marked as seen.
void VYKCrossPromoManager::InitializeCpxBurstFromConfig(const Config& config)
{
    ParseActiveGetXFromConfig(config);
    cpxBurstConfigured = true;
}

void VYKCrossPromoManager::ParseActiveGetXFromConfig(const Config& config)
{
    activeGetX = MakeValidBursts(config, crossPromoImageCache.get());
}

// Drops the active bursts that the next configuration lacks or has changed significantly. It adds
// nothing new: the candidates serve only for this comparison, so they get no image cache.
void VYKCrossPromoManager::FilterActiveGetXWithNextConfig(const Config& nextConfig)
{
    const std::vector<Burst> candidates = MakeValidBursts(nextConfig, /*imageCache*/ nullptr);
    std::erase_if(activeGetX,
        [&](const Burst& active)
        {
            const auto same = std::ranges::find(candidates, active->id, &VYKCrossPromoGetXData::id);
            return same == candidates.end() || active->HasSignificantDifference(same->get());
        });
}

bool VYKCrossPromoManager::DisplayBurstPromotionForDate(KVNDateTime currentDate)
{
    if (!IsInternetConnected())
        return false;
    // One whose picture is damaged waits for a new one, and the next gets its turn.
    while (const Burst promo = GetValidGetXPromoForDate(currentDate))
        if (DisplayBurstPromo(promo))
            return true;
    return false;
}

Burst VYKCrossPromoManager::GetValidGetXPromoForDate(KVNDateTime date) const
{
    if (!cpxBurstConfigured)
        return nullptr;
    for (const Burst& promo : activeGetX)
        if (ShouldGetXPromoBeDisplayed(promo, date))
            return promo;
    return nullptr;
}

// Both ends of the period count: a burst is due at exactly `dateStart` and still at exactly
// `dateEnd`. The history is matched by id, so one with changed texts but the same id stays seen.
bool VYKCrossPromoManager::ShouldGetXPromoBeDisplayed(const Burst& promo, KVNDateTime date) const
{
    return promo && promo->isValid() && promo->dateStart <= date && date <= promo->dateEnd &&
           crossPromoImageCache->IsImageCached(promo->imageUrl) && !promo->GetIsGetXPromoInstalled() &&
           std::ranges::find(seenGetXOrdered, promo->id) == seenGetXOrdered.end();
}

bool VYKCrossPromoManager::DisplayBurstPromo(const Burst& promo)
{
    const TexturePtr texture = promo->LoadImageTexture();
    if (!texture)
    {
        // The caller's loop always takes the first burst that is due, so it gets past this one
        // only once `IsImageCached` stops answering true for its picture.
        crossPromoImageCache->CacheImageAnew(promo->imageUrl);
        return false;
    }

    // Each action holds its own pointer to the burst, which therefore outlives a change of
    // `activeGetX` while the box is open. The dismiss action needs only the burst, not the
    // manager.
    const auto decline = WhileAlive(this, [this, promo] { DeclineBurst(promo); });
    KVNUIManager::instance()->ShowMessageBox({.headerText = GetXPromoTextReplace(promo->titleText),
        .bodyText = GetXPromoTextReplace(promo->descriptionText),
        .iconTexture = Sprite::Of(texture),
        .button1Text = LabelOr(promo->cancelButtonLabel, LocKey::VYK_NO_THANKS),
        .button1Color = KVNMessageBoxConfig::GREY,
        .button1Action = decline,
        .button2Text = LabelOr(promo->getButtonLabel, LocKey::VYK_PLAY_NOW),
        .button2Color = KVNMessageBoxConfig::BLUE,
        .button2Action = WhileAlive(this, [this, promo] { AcceptBurst(promo); }),
        // The game waits for an answer, so the back key must give one too.
        .cancelAction = decline,
        .dismissCompleteAction = [promo] { promo->UnloadResources(); }});
    burstImpression.Trigger(*promo);
    RequestTracker(promo->zqxImpressionUrl);
    // Showing the box counts as seen, whatever the answer, so a box that is never answered does
    // not return.
    MarkGetXPromoAsSeen(promo);
    return true;
}

void VYKCrossPromoManager::DeclineBurst(const Burst& promo)
{
    RequestTracker(promo->zqxDismissUrl);
    burstDeclined.Trigger(*promo);
}

void VYKCrossPromoManager::AcceptBurst(const Burst& promo)
{
    RequestTracker(promo->zqxClickUrl);
    burstAccepted.Trigger(*promo);
    promo->NavigateToStorePage();
}

// With the app title "Foo", "From the makers of <!GameName!>" becomes "From the makers of Foo".
std::string VYKCrossPromoManager::GetXPromoTextReplace(std::string text)
{
    ReplaceAll(text, "<!GameName!>", KVNAppManager::instance()->GetAppTitle());
    return text;
}

void VYKCrossPromoManager::MarkGetXPromoAsSeen(const Burst& promo)
{
    if (!promo || !promo->isValid() || !cpxBurstConfigured)
        return;
    seenGetXOrdered.push_back(promo->id);
    // Each call adds one id, so removing one is enough to keep a list within the limit.
    if (seenGetXOrdered.size() > MAX_SEEN_X_HISTORY)
        seenGetXOrdered.erase(seenGetXOrdered.begin());
}
