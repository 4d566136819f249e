/*
 * Keeps the ids and dates of sessions and carries them over to the next run. Load belongs at the
 * start of a run, before the first Begin; Save may follow as often as one likes.
 */
#include "analytics/providers/KVNTreasureDataSessions.h"

#include "core/save/KVNPreferences.h"
#include "core/values/KVNNumberText.h"

namespace
{
constexpr const char* TREASURE_DATA_FIRST_SESSION_DATE_KEY = "treasureDataFirstSessionDate";
constexpr const char* TREASURE_DATA_PREVIOUS_SESSION_ID_KEY = "treasureDataPreviousSessionID";
constexpr const char* TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY = "treasureDataPreviousSessionDate";

// Text that isn't a number counts as 0 ticks. Ticks below 0 or past the start of 31 December 9999
// give the empty date.
KVNDateTime ReadDate(const char* key)
{
    const KVNTicks ticks(ParseInteger<std::int64_t>(Engine::instance().preferences().GetText(key)).value_or(0));
    const bool isInCalendar = ticks >= KVNTicks(0) && ticks <= KVNDateTime(9999, 12, 31).ticks();
    return isInCalendar ? KVNDateTime(ticks, KVNDateTime::Kind::Local) : KVNDateTime();
}

void WriteDate(const char* key, KVNDateTime date)
{
    Engine::instance().preferences().SetText(key, std::to_string(date.ticks().count()));
}
}  // namespace

void KVNTreasureDataSessions::Begin(const std::string& id)
{
    // After Load there is no current session yet, so the loaded previous one stays. If A was
    // loaded and B begins, A is still the previous one; when C begins, it is B. The same id again
    // moves nothing.
    if (!_currentSessionID.empty() && _currentSessionID != id)
    {
        _previousSessionID = _currentSessionID;
        _previousSessionDate = currentSessionDate;
    }
    _currentSessionID = id;
    currentSessionDate = KVNDateTime::Now();
    if (_firstSessionDate == KVNDateTime())
        _firstSessionDate = currentSessionDate;
    isSaved = false;
}

void KVNTreasureDataSessions::Load()
{
    _firstSessionDate = ReadDate(TREASURE_DATA_FIRST_SESSION_DATE_KEY);
    _previousSessionDate = ReadDate(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY);
    _previousSessionID = Engine::instance().preferences().GetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY);
}

// Before the first Begin there is nothing to save, so the stored values aren't overwritten with
// empty ones.
void KVNTreasureDataSessions::Save()
{
    // The game saves with every move; a session needs it once.
    if (std::exchange(isSaved, true))
        return;
    WriteDate(TREASURE_DATA_FIRST_SESSION_DATE_KEY, _firstSessionDate);
    // The current session is stored as the previous one, which it will be for the next run.
    WriteDate(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY, currentSessionDate);
    Engine::instance().preferences().SetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY, _currentSessionID);
    FlushPreferencesSoon();
}
