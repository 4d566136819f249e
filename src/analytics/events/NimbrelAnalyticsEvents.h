/*
 * Declares the events of the game outside advertisements and daily challenges. Events without data
 * are empty structs that give their name to a base template, so creating one is all a caller has
 * to do. Events with data take it in their constructor, except FlurrySettings, which takes no
 * arguments and gathers its values when it is filled.
 */
#pragma once

#include "analytics/events/KVNEventBases.h"
#include "core/time/KVNDateTime.h"

// A forward declaration is enough here, because the constructors below take the board by
// reference; only the source file needs its fields.
class Board;

/// What the game tells of playing, settings and prompts. Analysts' tables rely on these names: they never change.
namespace NimbrelAnalyticsEvents
{
using namespace KVNNamedEvents;

// clang-format off
// Playing
struct NewUserInstall : TdOnly<"newUserInstall"> {};
struct HowToPlayFirstRunHid : TdOnly<"HowToPlayFirstRunHid"> {};
struct GameResumed : TdOnly<"Game resumed"> {};
// The two names differ only in capitals, but they are separate names and can't be merged into one.
struct GameFirstMove : FlurryAndTd<"Game First Move", "Game first move"> {};
struct GameWon1 : FlurryAndTd<"Game Won 1", "Games Won: 1"> {};
struct GameWon100 : FlurryAndTd<"Game Won 100", "Games Won: 100"> {};
struct GameLost : FlurryAndTd<"Game lost"> {};
struct CongratsNewDeal : TdOnly<"CongratsNewDeal"> {};
struct HardModeShown : TdOnly<"HardModeShown"> {};
struct TryHardMode : TdOnly<"TryHardMode"> {};
struct HardModeContinue : TdOnly<"HardModeContinue"> {};
struct HardModeCancel : TdOnly<"HardModeCancel"> {};

// Toolbar and settings
struct ToolbarPlay : FlurryOnly<"ToolbarPlay"> {};
struct ToolbarHint : FlurryOnly<"ToolbarHint"> {};
struct ToolbarThemes : FlurryAndTd<"ToolbarThemes"> {};
struct ToolbarGames : FlurryAndTd<"ToolbarGames"> {};
struct SettingsEnter : TdOnly<"SettingsEnter"> {};
// The reported name is the text, not the struct's name. Renaming the struct leaves the data as it
// is, while changing the text would start a new name in the tables.
struct StatisticsFromSettings : FlurryAndTd<"SettingsStats"> {};
struct HowToPlayShownFromSettings : TdOnly<"HowToPlayShownFromSettings"> {};
struct SupportClick : FlurryAndTd<"Support_Click"> {};
struct PlayerResetStats : TdOnly<"PlayerResetStats"> {};

// Prompts
struct AppReviewPromptShown : FlurryAndTd<"RateMessageShown"> {};
struct AppReviewPromptRated : FlurryAndTd<"Rated"> {};
struct AppReviewPromptRemind : FlurryAndTd<"Remind"> {};
struct AppReviewPromptNoRate : FlurryAndTd<"NoRate"> {};
struct UpdateAppPromptShown : FlurryAndTd<"NewUpdatePrompt_Show"> {};
struct UpdateAppPromptAccepted : FlurryAndTd<"NewUpdatePrompt_Confirm"> {};
struct SurveyPrompt : FlurryAndTd<"SurveyPrompt"> {};
struct SurveyYes : FlurryAndTd<"SurveyYes"> {};
struct SurveyNo : FlurryAndTd<"SurveyNo"> {};

// Data rights
struct GdprPortabilitySubmit : FlurryAndTd<"gdpr_portability_submit"> {};
struct CcpaConfirm : FlurryAndTd<"CCPAConfirm"> {};
struct CcpaPortabilitySubmit : FlurryAndTd<"CCPADataRequest"> {};
// clang-format on

// The start

/// The program has started. Also tells which skins are worn.
class Start : public KVNFlurryTdEventBase
{
public:
    // Only the number of games is fixed here. The skins are looked up when the columns are filled,
    // so they can differ from those worn at construction.
    explicit Start(int gamesEver) : KVNFlurryTdEventBase("Start"), gamesEver(gamesEver) {}
    void FillTreasureDataParams(Columns& columns) const override;
    void FillFlurryParameters(TextParameters& parameters) const override;

private:
    // Goes out as "parameter_Games" in the table and as "Games" to Flurry.
    int gamesEver;
};

// Carries either the single column "parameter_nogames" or one true or false column for each
// reported app.
struct InstalledGameCheck : KVNTdDetailsEvent
{
    /// See `KVNAppInstallChecker`.
    explicit InstalledGameCheck(std::uint64_t appInstallFlags);
};

// The source is sent twice, as a table column and as a Flurry parameter.
struct LaunchSource : KVNFlurryTdDetailsEvent
{
    explicit LaunchSource(const std::string& source);
};

struct ComebackNotification : KVNTdDetailsEvent
{
    explicit ComebackNotification(std::int64_t dayId);
};

struct LoadFailure : KVNTdDetailsEvent
{
    LoadFailure(const std::string& type, const std::string& description);
};

// Boards. The date is that of a daily challenge, otherwise the empty one.

struct GameDealt : KVNFlurryTdDetailsEvent
{
    // The board is read in this constructor, not when the event is sent, so it has to be set up
    // with its number and difficulty before.
    GameDealt(const Board& board, KVNDateTime dailyChallengeDate);
};

struct GameWon : KVNFlurryTdDetailsEvent
{
    // Hints and seconds are both plain ints, so swapping them would compile and mix up
    // "parameter_hints" and "game_time".
    GameWon(const Board& board, int hints, int gameSeconds, KVNDateTime dailyChallengeDate);
};

// The player's choices

/// The settings as they are when it is sent.
struct FlurrySettings : FlurryOnly<"User_Settings_1">
{
    // The event stores nothing itself, so each call reads the settings afresh.
    void FillFlurryParameters(TextParameters& parameters) const override;
};

struct ProgressionTitleSet : KVNTdDetailsEvent
{
    // The title is passed on unchanged, so a translated one would appear in the table as a
    // different title.
    explicit ProgressionTitleSet(const std::string& englishTitle);
};

struct SkinApplied : KVNTdDetailsEvent
{
    explicit SkinApplied(const std::string& skinId);
};

struct GdprConfirm : KVNFlurryTdDetailsEvent
{
    // True is reported as "yes", false as "no".
    explicit GdprConfirm(bool didDeclineFirst);
};

struct CcpaStatusChange : KVNFlurryTdDetailsEvent
{
    // True is reported as "CCPANoData", false as "CCPAYesData".
    explicit CcpaStatusChange(bool isOptedOut);
};
}  // namespace NimbrelAnalyticsEvents
