/*
 * Gives the names that weekly events report to analytics and the event types that carry them.
 * Simple events bind a name at compile time and have no parameters of their own here. Events with
 * details derive from one base whose setter writes each value to two destinations, and their
 * constructors fill in everything, so a caller only has to construct one. The text of a constant
 * is what gets reported, so changing it changes the reported name, while renaming the constant
 * does not.
 */
#pragma once

#include "analytics/events/KVNEventBases.h"

/// What analytics hears of weekly events.
namespace VYKWeeklyEventsAnalyticsEvents
{
using namespace KVNNamedEvents;

// clang-format off
// Prompts
inline constexpr char WEEKLY_EVENT_FIRST_PROMPT[] = "ObjectiveEventFirstPrompt";
inline constexpr char WEEKLY_EVENT_NEW_EVENT_PROMPT[] = "NewObjectiveEventPrompt";
inline constexpr char WEEKLY_EVENT_COMING_SOON_PROMPT[] = "ObjectiveEventComingSoonPrompt";
inline constexpr char WEEKLY_EVENT_ENDING_SOON_PROMPT[] = "ObjectiveEventEndingSoon";
inline constexpr char WEEKLY_EVENT_ENDED_PROMPT[] = "ObjectiveEventHasEnded";
// The text differs from the constant's name here: reports show a lack of available levels and not
// a blocker.
inline constexpr char WEEKLY_EVENT_BLOCKER_PROMPT[] = "NoAvailableObjectiveLevel";
inline constexpr char WEEKLY_EVENT_PROGRESSION_SAVED_PROMPT[] = "ObjectiveEventBadgeProgressionSaved";
// The reason is part of the name itself, so running out of moves can be told from the plain
// failure below without a parameter.
inline constexpr char WEEKLY_EVENT_TRY_AGAIN_NO_MOVES[] = "EventObjectiveTryAgain_NoMoreMove";
inline constexpr char WEEKLY_EVENT_FAILED[] = "EventObjectiveFailed";

// What a player chooses there
inline constexpr char WEEKLY_EVENT_PROMPT_PLAY_NOW[] = "PlayNow";
inline constexpr char WEEKLY_EVENT_PROMPT_NOT_NOW[] = "NotNow";
inline constexpr char WEEKLY_EVENT_PROMPT_TRY_NOW[] = "TryNow";
inline constexpr char WEEKLY_EVENT_PROMPT_TRY_LATER[] = "TryLater";
inline constexpr char WEEKLY_EVENT_PROMPT_CLOSE[] = "Close";
inline constexpr char WEEKLY_EVENT_PROMPT_OK[] = "Ok";
inline constexpr char WEEKLY_EVENT_PROMPT_AWESOME[] = "Awesome";
inline constexpr char WEEKLY_EVENT_PROMPT_UNLOCK_LEVELS[] = "UnlockLevels";
inline constexpr char WEEKLY_EVENT_GO_BACK[] = "GoBack";
inline constexpr char WEEKLY_EVENT_OBJECTIVE_RETRY[] = "Retry";
inline constexpr char WEEKLY_EVENT_OBJECTIVE_NEW_DEAL[] = "NewDeal";
inline constexpr char WEEKLY_EVENT_DO_NOT_SHOW_AGAIN[] = "DoNotShowAgain";

// Events
inline constexpr char WEEKLY_EVENT_PLAYFIELD_BUTTON_CLICK[] = "ObjectiveEventButtonInGameClick";
inline constexpr char WEEKLY_EVENT_PLAY_MENU_BUTTON_CLICK[] = "ObjectiveEventButtonInMenuClick";
// This array is also a template argument further down, so it has to remain a constant with static
// storage; a plain string literal could not be passed there.
inline constexpr char WEEKLY_EVENT_MAP_SHOWN[] = "ObjectiveEventMapShown";
inline constexpr char WEEKLY_EVENT_MAP_BADGES_BUTTON_CLICK[] = "ObjectiveEventBadgesButtonClick";
inline constexpr char WEEKLY_EVENT_MAP_PLAY_CLICK[] = "ObjectiveEventMapClickPlay";
inline constexpr char WEEKLY_EVENT_MAP_HOME_CLICK[] = "ObjectiveEventMapClickMenu";
inline constexpr char WEEKLY_EVENT_MAP_NODE_CLICK[] = "ClickedObjectiveEventCurrentLevelNode";
inline constexpr char WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK[] = "ClickedUnlockEventsButton";
inline constexpr char WEEKLY_EVENT_PROGRESS[] = "ObjectiveEventProgress";
inline constexpr char WEEKLY_EVENT_COMPLETE[] = "ObjectiveEventComplete";

namespace RVRewardType { inline constexpr char WEEKLY_EVENT_FREE_DEALS[] = "free_object_event_deals"; }
namespace GameLocation
{
// These two use lower case with underscores, unlike the event names above; keep each style as it
// is, since the text is reported literally.
inline constexpr char WEEKLY_EVENT_OBJECT_EVENT_LEVEL_START[] = "object_event_level_start";
inline constexpr char WEEKLY_EVENT_MORE_DEALS_PROMPT[] = "object_event_more_deals_prompt";
}

// The name is part of the type, so each of these five is a distinct type and none needs a
// constructor argument for its name.
struct VYKWeeklyEventsProgress : FlurryAndTd<WEEKLY_EVENT_PROGRESS> {};
struct VYKWeeklyEventsComplete : FlurryAndTd<WEEKLY_EVENT_COMPLETE> {};
struct VYKWeeklyEventsPlayfieldButtonPressed : FlurryAndTd<WEEKLY_EVENT_PLAYFIELD_BUTTON_CLICK> {};
struct VYKWeeklyEventsSagaMapShown : FlurryAndTd<WEEKLY_EVENT_MAP_SHOWN> {};
struct VYKWeeklyEventsMenuButtonPressed : FlurryAndTd<WEEKLY_EVENT_PLAY_MENU_BUTTON_CLICK> {};
// clang-format on

/// Columns and parameters of the same names.
struct VYKWeeklyEventsDetailsEvent : KVNFlurryTdDetailsEvent
{
    using KVNFlurryTdDetailsEvent::KVNFlurryTdDetailsEvent;

protected:
    // Derived constructors call this after the base is built, so both containers exist by then. It
    // is protected, which leaves the choice of parameters to the event types.
    void Set(const std::string& name, const std::string& value)
    {
        // Both writes are needed: leaving one out would make the two destinations disagree about
        // the same event.
        ownColumns.Set(name, value);
        flurryParameters.Set(name, value);
    }
};

// One type serves several buttons, as the caller passes the event name. It adds no parameters.
struct VYKWeeklyEventsSagaMapButtonClicked : VYKWeeklyEventsDetailsEvent
{
    explicit VYKWeeklyEventsSagaMapButtonClicked(const std::string& eventName) : VYKWeeklyEventsDetailsEvent(eventName)
    {
    }
};

struct VYKWeeklyEventsSagaMapPlayButtonClicked : VYKWeeklyEventsSagaMapButtonClicked
{
    VYKWeeklyEventsSagaMapPlayButtonClicked(const std::string& eventName, bool hasRVIcon)
        : VYKWeeklyEventsSagaMapButtonClicked(eventName)
    {
        // The setter takes text only, so the flag is spelled out: true is sent as "True" and false
        // as "False", with a capital letter.
        Set("parameter_if_has_rv_icon", hasRVIcon ? "True" : "False");
    }
};

struct VYKWeeklyEventsPopupShown : VYKWeeklyEventsDetailsEvent
{
    // The event name is the same for every popup; which one was shown is told by the parameter
    // alone.
    explicit VYKWeeklyEventsPopupShown(const std::string& popupName) : VYKWeeklyEventsDetailsEvent("PopupShown")
    {
        Set("parameter_popup_name", popupName);
    }
};

struct VYKWeeklyEventsPopupClicked : VYKWeeklyEventsDetailsEvent
{
    // Both arguments are strings, so swapping them compiles and reports the option as the popup.
    // The name comes first.
    VYKWeeklyEventsPopupClicked(const std::string& popupName, const std::string& popupOption)
        : VYKWeeklyEventsDetailsEvent("PopupClicked")
    {
        Set("parameter_popup_name", popupName);
        Set("parameter_popup_option", popupOption);
    }
};
}  // namespace VYKWeeklyEventsAnalyticsEvents
