/*
 * Fills the events of the game itself with their data. Most constructors copy their arguments at
 * once into table columns, Flurry parameters or both. Start and FlurrySettings instead override
 * the filling methods and look up skins or settings only when these are called. The two Describe
 * helpers keep the board and date columns alike for dealt and won games.
 */
#include "analytics/events/NimbrelAnalyticsEvents.h"

#include "analytics/KVNAppInstallChecker.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "puzzle/Board.h"

namespace NimbrelAnalyticsEvents
{
namespace
{
// Limits the columns of InstalledGameCheck, however many apps the checker knows.
constexpr std::size_t APPS_REPORTED = 13;

void Describe(const Board& board, Columns& columns, TextParameters& flurryParameters)
{
    // The difficulty is reported under the name "shuffle", in the table and in Flurry alike.
    const std::string difficulty(NameOf(board.difficulty));
    columns.Set("parameter_shuffle", difficulty);
    columns.Set("parameter_dealnumber", board.boardID);
    flurryParameters.Set("Shuffle", difficulty);
    flurryParameters.Set("dealnumber", board.boardID);
}

void Describe(KVNDateTime dailyChallengeDate, Columns& columns)
{
    // A default date means that the board is no daily challenge, and the column is then left out
    // rather than sent empty. The month comes first: 5 March 2024 gives "03/05/2024".
    if (const KVNDateTime date = dailyChallengeDate; date != KVNDateTime())
        columns.Set(
            "parameter_dailychallengedate", FormatText("{0:D2}/{1:D2}/{2:D4}", date.month(), date.day(), date.year()));
}

std::string Text(KVNTextArgument value)
{
    // The conversion to KVNTextArgument at the call does the work, so numbers, switches and enums
    // can all be passed.
    return value.text;
}
}  // namespace

void Start::FillTreasureDataParams(Columns& columns) const
{
    columns.Set("parameter_Games", gamesEver);
    // The numbers follow the order of uniqueCatTypeList, so reordering that list would move skins
    // to other columns. A type without a skin still uses up its number, with empty text. Without a
    // cat manager there are no setting_block columns at all.
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        for (int number = 1; const CatDefinition::CatType type : CatDefinition::uniqueCatTypeList)
        {
            const NimbrelCatSkinDefinition* skin = cats->GetSkinForCatType(type);
            columns.Set(FormatText("setting_block{0}", number++), skin ? skin->id : "");
        }
    KVNFlurryTdEventBase::FillTreasureDataParams(columns);
}

void Start::FillFlurryParameters(TextParameters& parameters) const
{
    parameters.Set("Games", Text(gamesEver));
}

InstalledGameCheck::InstalledGameCheck(std::uint64_t appInstallFlags) : KVNTdDetailsEvent("InstalledGameCheck")
{
    // No flag at all is reported as one column of its own instead of a row of false values.
    if (appInstallFlags == 0)
    {
        ownColumns.Set("parameter_nogames", true);
        return;
    }
    // Apps beyond the limit are passed over, so the order of GetOtherApps decides which are
    // reported. Each app is tested by its own bit: with flags 5, an app with flag 4 gives true and
    // one with flag 2 gives false.
    for (const KVNAppInstallChecker::App& app : KVNAppInstallChecker::GetOtherApps())
        if (ownColumns.entries.size() < APPS_REPORTED)
            ownColumns.Set("parameter_" + app.name, (appInstallFlags & app.flag) != 0);
}

LaunchSource::LaunchSource(const std::string& source) : KVNFlurryTdDetailsEvent("Launch Source", "LaunchSource")
{
    ownColumns.Set("parameter_Source", source);
    flurryParameters.Set("Source", source);
}

ComebackNotification::ComebackNotification(std::int64_t dayId) : KVNTdDetailsEvent("Comeback_Notification")
{
    ownColumns.Set("parameter_CBNotification", dayId);
}

LoadFailure::LoadFailure(const std::string& type, const std::string& description)
    : KVNTdDetailsEvent("load_save_failed")
{
    ownColumns.Set("parameter_load_save_fail_type", type);
    ownColumns.Set("parameter_load_save_fail_desc", description);
}

GameDealt::GameDealt(const Board& board, KVNDateTime dailyChallengeDate) : KVNFlurryTdDetailsEvent("Game dealt")
{
    Describe(board, leadingColumns, flurryParameters);
    Describe(dailyChallengeDate, leadingColumns);
}

GameWon::GameWon(const Board& board, int hints, int gameSeconds, KVNDateTime dailyChallengeDate)
    : KVNFlurryTdDetailsEvent("Game won")
{
    Describe(board, leadingColumns, flurryParameters);
    // Hints, time and date go only into the table columns; Flurry gets just the difficulty and the
    // deal number.
    leadingColumns.Set("parameter_hints", hints);
    leadingColumns.Set("game_time", gameSeconds);
    Describe(dailyChallengeDate, leadingColumns);
}

void FlurrySettings::FillFlurryParameters(TextParameters& parameters) const
{
    const NimbrelUserSettings& settings = NimbrelUserSettings::instance();
    parameters.Set("Righthanded", Text(settings.handednessPreference == KVNHandedness::Right));
    parameters.Set("Sounds", Text(settings.areSoundsEnabled));
    parameters.Set("Music", Text(settings.isMusicEnabled));
    parameters.Set("Orientation", Text(settings.screenOrientation));
    // Without a cat manager "Piecetype" is left out, while the other settings are still reported.
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        parameters.Set("Piecetype", Text(cats->currentSkinType()));
    parameters.Set("Hardmode", Text(settings.isHardMode));
    parameters.Set("PlacementConfirm", Text(settings.isConfirmPlacementEnabled));
}

ProgressionTitleSet::ProgressionTitleSet(const std::string& englishTitle) : KVNTdDetailsEvent("TitleSet")
{
    ownColumns.Set("parameter_progression_currenttitle", englishTitle);
}

SkinApplied::SkinApplied(const std::string& skinId) : KVNTdDetailsEvent("SkinApply")
{
    ownColumns.Set("parameter_skin", skinId);
}

GdprConfirm::GdprConfirm(bool didDeclineFirst) : KVNFlurryTdDetailsEvent("gdpr_confirm")
{
    ownColumns.Set("parameter_gdpr_declinefirst", didDeclineFirst ? "yes" : "no");
}

CcpaStatusChange::CcpaStatusChange(bool isOptedOut) : KVNFlurryTdDetailsEvent("CCPAStatusChange")
{
    // The choice goes into the Flurry parameters, where GdprConfirm uses a column.
    flurryParameters.Set("data_rights", isOptedOut ? "CCPANoData" : "CCPAYesData");
}
}  // namespace NimbrelAnalyticsEvents
