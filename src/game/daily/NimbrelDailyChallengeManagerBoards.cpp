// NimbrelDailyChallengeManager's chapter on fetching boards and keeping them.

#include <algorithm>

#include "ads/KVNAdManager.h"
#include "content/NimbrelUserSettings.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNCalendar.h"
#include "engine/data/Fields.h"
#include "engine/files/Settings.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "network/KVNServerTimeManager.h"
#include "puzzle/CatDefinitionCollection.h"

namespace
{
using Response = NimbrelDailyChallengeServerResponse;

constexpr std::string_view CACHE_ID_KEY = "KEY_DCM_CACHE_ID";
constexpr std::string_view CURRENT_BOARD_KEY = "KEY_HLK_DCM_CurrentDailyChallengeServerResponse";
constexpr std::string_view CACHE_VALIDATION_PARAMETER = "DailyChallengeCacheValidation";
constexpr int REQUEST_VERSION = 2;

KVNRESTDictionary SignedQuery(KVNDateTime day, bool isHardMode)
{
    KVNRESTDictionary query{
        {"m", day.month()}, {"d", day.day()}, {"y", day.year()}, {"h", isHardMode}, {"v", REQUEST_VERSION}};
    // The signature covers the five entries above and is therefore added last. An entry put in
    // after this line would be sent unsigned.
    const std::string signature = KVNNetworkingManager::CalcServerSignatureFromDictionary(
        query, /*includeEncodedValues*/ false, Settings::Text("dailyChallengeRequestSalt"));
    query.emplace_back("signature", signature);
    return query;
}

/// Nothing unless it answers what was asked.
std::optional<Response> ReadAnswer(const KVNRESTResponse& answer, KVNDateTime day, bool isHardMode)
{
    if (answer.responseStatus != KVNResponseStatus::Completed)
        return std::nullopt;
    std::optional<Response> response = Response::FromJson(answer.content);
    if (!response)
        return std::nullopt;
    // The caller passes a day without its time, so that this compares whole days. A wrong date is
    // refused here because the caches file a record under the date it carries, not under the date
    // that was asked for.
    if (const KVNDateTime date = response->ParseDate(); date != day)
    {
        KVNLogger::LogErrorFormat("Daily Challenge Response has different date ({0}) than requested ({1})",
            ToMonthDayYearString(date), ToMonthDayYearString(day));
        return std::nullopt;
    }
    // The mode is part of the cache key too, so an answer for the other mode would be filed where
    // this request never looks.
    if (response->isHardMode != isHardMode)
    {
        KVNLogger::LogError("Daily Challenge Response has different difficulty than requested");
        return std::nullopt;
    }
    return response;
}

/// What would start the fetching may come after the player has had their data deleted.
bool MayFetchAhead()
{
    return KVNUserDataRightsFlagHandler::instance().AreServicesAllowed();
}
}  // namespace

void NimbrelDailyChallengeManager::DeclareFields(FieldList& fields)
{
    VYKDailyChallengeManager::DeclareFields(fields);
    // `BuildBoard` dereferences the definitions without a test.
    fields.Need("catDataDefinitions", &NimbrelDailyChallengeManager::catDataDefinitions);
}

void NimbrelDailyChallengeManager::DoCreate()
{
    VYKDailyChallengeManager::DoCreate();
    baseURL = KVNPlatformSchemeStrings::Load("dailyChallengeBaseURL");
    dailyChallengeRequestURL = KVNPlatformSchemeStrings::Load("dailyChallengeRequestURL");
}

void NimbrelDailyChallengeManager::DoFirstUpdate()
{
    VYKDailyChallengeManager::DoFirstUpdate();
    if (const Ref<KVNAdManager> ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &NimbrelDailyChallengeManager::HandleAdParamsReady);
}

// Boards

std::shared_ptr<KVNRESTRequest> NimbrelDailyChallengeManager::GetDailyChallengeBoardForDayAndDifficulty(
    KVNDateTime day, bool isHardMode, DailyChallengeBoardReceived callback)
{
    // Boards are looked up first, then records, then the server. A hit here saves building and
    // validating the board again.
    const auto cached = dailyChallengeBoardCache.find(GetDCKeyFromDateAndDifficulty(day, isHardMode));
    if (cached != dailyChallengeBoardCache.end())
    {
        // `callback` must be set: it is called untested here and below, unlike the optional one
        // for bare records.
        callback(cached->second);
        return nullptr;
    }
    // The generation is taken now and compared when the answer comes. If a request leaves at
    // generation 3 and the caches are cleared meanwhile, the counter stands at 4: the caller still
    // gets the board, but it is not cached.
    return GetDailyChallengeServerResponseForDayAndDifficulty(day, isHardMode,
        [this, generation = cacheGeneration, callback = std::move(callback)](std::optional<Response> response)
        {
            const BoardPtr board = response ? BuildBoard(*response) : nullptr;
            if (generation == cacheGeneration)
                AddDailyChallengeBoardToCache(board);
            // The board may be null or unplayable here. The caller has to check, since only the
            // cache filters.
            callback(board);
        });
}

std::shared_ptr<KVNRESTRequest> NimbrelDailyChallengeManager::GetDailyChallengeServerResponseForDayAndDifficulty(
    KVNDateTime day, bool isHardMode, DailyChallengeServerResponseReceived callback)
{
    if (const Response* cached = responseCache.Find(GetDCKeyFromDateAndDifficulty(day, isHardMode)))
    {
        // `UpdateCache` passes no callback, as it only wants the record cached.
        if (callback)
            callback(*cached);
        return nullptr;
    }
    const auto onAnswer = [this, day, isHardMode, generation = cacheGeneration, callback = std::move(callback)](
                              const KVNRESTResponse& answer)
    {
        const std::optional<Response> response = ReadAnswer(answer, day.Date(), isHardMode);
        // Caching comes before the callback, so a caller that asks for the same day again from
        // inside it can already find the record.
        if (response && generation == cacheGeneration)
            AddResponseToCache(*response);
        if (callback)
            callback(response);
    };
    return KVNNetworkingManager::ExecuteAsyncRESTRequest(KVNRESTMethod::GET, baseURL.value(),
        dailyChallengeRequestURL.value(), WhileAlive(this, onAnswer), SignedQuery(day, isHardMode), RequestTimeout);
}

NimbrelDailyChallengeManager::BoardPtr NimbrelDailyChallengeManager::BuildBoard(const Response& response) const
{
    return std::make_shared<NimbrelDailyChallengeBoard>(response, *catDataDefinitions);
}

std::string NimbrelDailyChallengeManager::ConvertBoardToTabSeparatedValueLine(const Board& board)
{
    // Only shape and cats are filled in. The id is written from `boardID` as it stands, in front
    // of the record's own columns.
    Response record{.boardShape = board.shape, .cats = std::vector<Response::Cat>()};
    for (const auto& [x, y, type, isRedHerring] : board.cats)
        record.cats->push_back({x, y, type, isRedHerring});
    return board.boardID + "\t" + record.ToTabSeparatedValues() + "\n";
}

// Caches

std::string NimbrelDailyChallengeManager::GetDCKeyFromDateAndDifficulty(KVNDateTime date, bool isHardMode)
{
    // The mode is in the key so that the easy and the hard board of one day can be cached side by
    // side.
    return FormatText("{0}|{1}", ToMonthDayYearString(date), isHardMode);
}

void NimbrelDailyChallengeManager::AddResponseToCache(const Response& response)
{
    // A bad board must not outlast the server's mending of it.
    if (const BoardPtr board = BuildBoard(response); board->IsPlayable())
        responseCache.Set(GetDCKeyFromDateAndDifficulty(board->challengeDate, board->isHardMode), response);
}

void NimbrelDailyChallengeManager::AddDailyChallengeBoardToCache(const BoardPtr& board)
{
    if (board && board->IsPlayable())
        dailyChallengeBoardCache[GetDCKeyFromDateAndDifficulty(board->challengeDate, board->isHardMode)] = board;
}

// Keeps the records of the wanted days, requests those that are lacking and drops others only as
// far as room is needed. It works on the present mode alone: after a change of mode, the records
// of the other mode count as leftovers.
void NimbrelDailyChallengeManager::UpdateCache()
{
    if (!timeProvider() || !MayFetchAhead())
        return;
    const KVNDateTime now = Now();
    const bool isHardMode = NimbrelUserSettings::instance().isHardMode;
    const std::vector<KVNDateTime> wantedDays = GetOrderedUncompletedDailyChallengesInRange(
        now, now, GetFurthestPlayableDateInThePast(now), GetFurthestPlayableDateInTheFuture(now), MAX_CACHE_SIZE);

    // A copy of the keys, from which each wanted day is struck out. A day that was not among them
    // is not cached and gets requested; what remains at the end is not wanted now.
    std::vector<std::string> leftovers = responseCache.Keys();
    for (const KVNDateTime day : wantedDays)
        if (std::erase(leftovers, GetDCKeyFromDateAndDifficulty(day, isHardMode)) == 0)
            GetDailyChallengeServerResponseForDayAndDifficulty(day, isHardMode);

    // Room is counted for all wanted days, including those still on their way. With five records
    // cached, three of them among five wanted days, two leftovers remain: 2 + 5 - 5 = 2, so both
    // go. With no leftovers and three wanted days the result is -2 and the loop does not run;
    // `std::ssize` keeps the sum signed, where `size()` would wrap to a huge number.
    const auto numToEvict = std::ssize(leftovers) + std::ssize(wantedDays) - MAX_CACHE_SIZE;
    for (int index = 0; index < numToEvict; ++index)
        responseCache.Remove(leftovers[index]);
}

void NimbrelDailyChallengeManager::HandleAdParamsReady()
{
    std::string validationID = KVNAdManager::RemoteParameters().GetAdParamString(CACHE_VALIDATION_PARAMETER, "");
    // Clearing comes before the refetch below, whose requests must carry the new generation to be
    // cached. The ID is then kept and saved, so that the same value does not clear the caches
    // again in the next run.
    if (validationID != cacheValidationID)
    {
        ClearDailyChallengeGameCache();
        cacheValidationID = std::move(validationID);
    }
    // The validity of the time is not looked at here. `UpdateCache` tests for a time provider
    // itself, and asks again whether fetching is allowed, since that may change before the time
    // arrives.
    if (const Ref<KVNServerTimeManager> serverTime = KVNServerTimeManager::instance(); serverTime && MayFetchAhead())
        serverTime->PerformTimeDependentAction(WhileAlive(this, [this](KVNDateTime, bool) { UpdateCache(); }));
}

void NimbrelDailyChallengeManager::ClearDailyChallengeGameCache()
{
    // Shuts out the answers still under way, which would otherwise refill the caches with old
    // records. `currentDCBoard` is left alone, so a game being played keeps its board.
    ++cacheGeneration;
    dailyChallengeBoardCache.clear();
    responseCache.Clear();
}

void NimbrelDailyChallengeManager::LoadDailyChallengeCache()
{
    // Each record is built and validated again, so one that does not fit the present cat
    // definitions is left out.
    for (const Response& response : NimbrelDailyChallengeServerResponseCache::ReadFile())
        AddResponseToCache(response);
}

// Saving

void NimbrelDailyChallengeManager::SaveMyData(KVNIStorageWriter& writer)
{
    VYKDailyChallengeManager::SaveMyData(writer);
    writer.SetString(CACHE_ID_KEY, cacheValidationID);
    SaveDailyChallengeCache();
    // The server's record is saved, not the built board; loading builds it anew. An empty text
    // stands for no board.
    writer.SetString(CURRENT_BOARD_KEY, currentDCBoard ? currentDCBoard->serverResponse.ToJson() : "");
}

void NimbrelDailyChallengeManager::LoadMyData(KVNIStorageReader& reader)
{
    VYKDailyChallengeManager::LoadMyData(reader);
    // Has to be restored from the save, because `HandleAdParamsReady` compares the server's ID
    // with it. Without it, a run could throw away records that are still valid.
    cacheValidationID = reader.GetString(CACHE_ID_KEY, "");
    LoadDailyChallengeCache();
    LoadCurrentBoard(reader.GetString(CURRENT_BOARD_KEY, ""));
}

void NimbrelDailyChallengeManager::LoadCurrentBoard(const std::string& record)
{
    const std::optional<Response> response = record.empty() ? std::nullopt : Response::FromJson(record);
    const BoardPtr board = response ? BuildBoard(*response) : nullptr;
    // A saved record that can't be read or played ends as null, the same as having no daily board.
    currentDCBoard = board && board->IsPlayable() ? board : nullptr;
    // Puts the board where a request for its day looks first, so dealing it again needs no network
    // even if its record has been evicted. Null is ignored.
    AddDailyChallengeBoardToCache(currentDCBoard);
}
