/*
 * Keeps ad totals for the session, the day and the player's lifetime, and saves all but the
 * session's. CountAd raises the general totals, while the other two Count methods raise just their
 * own, so a paid interstitial takes all three calls.
 */
#include "ads/KVNAdCounts.h"

#include <climits>
#include <utility>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

namespace
{
constexpr const char* LAST_DAY_KEY = "ADMANAGER_lastDayAdShown";
constexpr const char* SHOWN_TODAY_KEY = "ADMANAGER_adsShownToday";
constexpr const char* SHOWN_LIFETIME_KEY = "ADMANAGER_adsShownLifetime";
constexpr const char* INTERSTITIALS_LIFETIME_KEY = "ADMANAGER_interstitialAdsShownLifetime";
constexpr const char* PAID_LIFETIME_KEY = "ADMANAGER_paidInterstitialAndRVAdsShownLifetime";
constexpr const char* MIGRATION_COMPLETE_KEY = "ADMANAGER_paidInterstitialAdsMigrationComplete";

/// A damaged save may hold any number.
void Increment(int& count)
{
    // Stops at INT_MAX, where one more would be signed overflow, which is undefined.
    count += count < INT_MAX;
}
}  // namespace

void KVNAdCounts::CountAd()
{
    lastTime = KVNDateTime::UtcNow();
    // Comes before the increments, so the first ad of a new day counts as 1 and not on top of
    // yesterday's.
    CheckIfDateRolledOver();
    ++inSession;
    ++today;
    Increment(lifetime);
}

void KVNAdCounts::CheckIfDateRolledOver()
{
    // An earlier date differs too, so setting the clock back also starts from 0.
    if (lastDay.Date() == KVNDateTime::Today())
        return;
    lastDay = KVNDateTime::Today();
    today = 0;
}

void KVNAdCounts::CountInterstitial()
{
    Increment(interstitialsLifetime);
}

void KVNAdCounts::CountPaidAd()
{
    Increment(paidLifetime);
}

void KVNAdCounts::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(LAST_DAY_KEY, lastDay);
    writer.SetInt(SHOWN_TODAY_KEY, static_cast<int>(today));
    writer.SetInt(SHOWN_LIFETIME_KEY, lifetime);
    writer.SetInt(INTERSTITIALS_LIFETIME_KEY, interstitialsLifetime);
    writer.SetInt(PAID_LIFETIME_KEY, paidLifetime);
    writer.SetBool(MIGRATION_COMPLETE_KEY, isPaidMigrationComplete);
}

void KVNAdCounts::LoadMyData(KVNIStorageReader& reader)
{
    lastDay = reader.GetDateTime(LAST_DAY_KEY, {});
    today = static_cast<unsigned>(reader.GetInt(SHOWN_TODAY_KEY, 0));
    lifetime = reader.GetInt(SHOWN_LIFETIME_KEY, 0);
    interstitialsLifetime = reader.GetInt(INTERSTITIALS_LIFETIME_KEY, 0);
    paidLifetime = reader.GetInt(PAID_LIFETIME_KEY, 0);
    // False if the save lacks the key; a lifetime of 40 then gives 40 for both other totals.
    isPaidMigrationComplete = reader.GetBool(MIGRATION_COMPLETE_KEY, false);

    CheckIfDateRolledOver();
    // Older versions kept one count for all kinds.
    if (!std::exchange(isPaidMigrationComplete, true))
        interstitialsLifetime = paidLifetime = lifetime;
}
