#pragma once

#include <map>

#include "core/values/KVNPlatformSchemeStrings.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "game/daily/NimbrelDailyChallengeBoard.h"
#include "game/daily/NimbrelDailyChallengeServerResponseCache.h"

class KVNRESTRequest;

class NimbrelDailyChallengeArchives : public VYKDailyChallengeArchives
{
};

/// The daily challenges of this game. Their boards come from the maker's server, one a day for each mode.
///
/// The days that the player is likely to play next are fetched ahead and kept from run to run. Only a board that can be
/// played is ever cached, and the one that is being played lies in the save.
class NimbrelDailyChallengeManager : public VYKDailyChallengeManager
{
public:
    using Response = NimbrelDailyChallengeServerResponse;
    using BoardPtr = std::shared_ptr<const NimbrelDailyChallengeBoard>;
    using DailyChallengeServerResponseReceived = std::function<void(std::optional<Response> response)>;
    using DailyChallengeBoardReceived = std::function<void(BoardPtr board)>;

    static constexpr int RequestTimeout = 5;
    static constexpr int MAX_CACHE_SIZE = 5;

    static void DeclareFields(FieldList& fields);
    static Ref<NimbrelDailyChallengeManager> gameInstance();

    // Dealing
    void PlayDailyChallengeGame(KVNDateTime date) override;
    void DealNextBestDailyChallengeGame() override;
    bool IsDailyChallengeInProgress(KVNDateTime date) const override;
    /// The day that is being played, or else the latest one that is not won.
    KVNDateTime GetBestDailyChallengeSelection() const;
    /// Of the present game or the last one, when that is a daily challenge.
    BoardPtr currentDCBoard;
    static void ReportTrophyEarned(TrophyType type);

    // Boards. What is cached is handed over inside the call, and no request is made.
    /// Null when no record came; one that came may still not be playable.
    std::shared_ptr<KVNRESTRequest> GetDailyChallengeBoardForDayAndDifficulty(
        KVNDateTime day, bool isHardMode, DailyChallengeBoardReceived callback);
    std::shared_ptr<KVNRESTRequest> GetDailyChallengeServerResponseForDayAndDifficulty(
        KVNDateTime day, bool isHardMode, DailyChallengeServerResponseReceived callback = {});
    /// For those who fill the server: id, shape and cats.
    static std::string ConvertBoardToTabSeparatedValueLine(const Board& board);

    // Caches
    static std::string GetDCKeyFromDateAndDifficulty(KVNDateTime date, bool isHardMode);
    const NimbrelDailyChallengeServerResponseCache& dailyChallengeServerResponseCache() const { return responseCache; }
    void AddDailyChallengeBoardToCache(const BoardPtr& board);
    /// Fetches the days that are likely to be played next, and makes room for them.
    void UpdateCache();
    /// The maker can have all players fetch anew.
    void HandleAdParamsReady();
    void ClearDailyChallengeGameCache();
    void LoadDailyChallengeCache();
    void SaveDailyChallengeCache() { responseCache.WriteFile(); }

    std::string jeweledCrownMessageBoxIcon() const override { return "img_messagebox_daily_challenges_paws"; }
    Phrase jeweledCrownReminderMessageBoxBodyText() const override;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    std::unique_ptr<VYKDailyChallengeArchives> CreateArchives() const override;
    std::vector<int> GetNotificationRequestCodes() const override;
    std::string GetLargeNotificationIcon() const override { return "icon_calendar_notification_large"; }

    void DealBestDay(bool isTimeValid);
    BoardPtr BuildBoard(const Response& response) const;
    void AddResponseToCache(const Response& response);
    void LoadCurrentBoard(const std::string& record);

    std::shared_ptr<const CatDefinitionCollection> catDataDefinitions;
    KVNPlatformSchemeStrings baseURL, dailyChallengeRequestURL;
    NimbrelDailyChallengeServerResponseCache responseCache;
    std::map<std::string, BoardPtr> dailyChallengeBoardCache;
    std::string cacheValidationID;
    /// Counts the times that the caches were cleared. An answer to a request from before is not cached.
    int cacheGeneration = 0;
};
