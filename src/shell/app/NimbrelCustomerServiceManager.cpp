/*
 * Gives the support service a description of the current game and leads the player to a
 * conversation or the FAQ. On creation the manager registers itself for support events and hands
 * over a table whose values are functions, not a snapshot of that moment. Events about replies and
 * sessions then switch a badge on the game's interface. Opening support first asks whether a reply
 * is waiting, and the answer, which comes by callback, picks the page.
 */
#include "shell/app/NimbrelCustomerServiceManager.h"

#include "ads/KVNAdManager.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppManager.h"
#include "game/NimbrelGameLogic.h"
#include "progression/levels/VYKProgressionManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelCustomerServiceManager);

namespace
{
const NimbrelUserSettings& settings()
{
    return NimbrelUserSettings::instance();
}

/// For a fact that only that manager knows; "N/A" in a scene without it.
template <class Manager>
std::function<ColumnValue()> From(ColumnValue (*read)(const Manager& manager))
{
    // The manager is looked up on each call, not when the table is built, so one that appears
    // later is still found.
    return [read] { return Manager::instance() ? read(*Manager::instance()) : std::string("N/A"); };
}

// "N/A" covers both no active game and a game that has no board yet; the id is asked for only when
// there is a board.
ColumnValue CurrentBoardID(const NimbrelGameLogic& logic)
{
    const auto& game = logic.activeGameModel();
    return game && game->board() ? game->boardID() : "N/A";
}

// "Game Is In Progress" and "Game Is Over" are exact opposites, read from the same
// isGameInProgress(). When that is false, the first says no and the second yes, whether or not a
// game was ever played. Without game logic both are "N/A".
KVNSupportMetaData GetGameMetaData()
{
    using Logic = NimbrelGameLogic;
    using Cats = NimbrelCatManager;
    using Progression = VYKProgressionManager;
    return {
        {"Sounds Enabled", [] { return YesOrNo(settings().areSoundsEnabled); }},
        {"Music Enabled", [] { return YesOrNo(settings().isMusicEnabled); }},
        {"Right Handed", [] { return YesOrNo(settings().handednessPreference == KVNHandedness::Right); }},
        {"Game Is In Progress",
            From<Logic>([](const Logic& logic) -> ColumnValue { return YesOrNo(logic.isGameInProgress()); })},
        {"Current Board ID", From<Logic>(CurrentBoardID)},
        {"Last Board ID", From<Logic>([](const Logic& logic) -> ColumnValue { return logic.lastBoardID(); })},
        {"Game Is Over",
            From<Logic>([](const Logic& logic) -> ColumnValue { return YesOrNo(!logic.isGameInProgress()); })},
        {"Games Played", [] { return NimbrelStatistics::instance().numGamesPlayedEver(); }},
        {"Hard Mode", [] { return YesOrNo(settings().isHardMode); }},
        {"Confirm Placement", [] { return YesOrNo(settings().isConfirmPlacementEnabled); }},
        {"Skin Type",
            From<Cats>([](const Cats& cats) -> ColumnValue { return std::string(NameOf(cats.currentSkinType())); })},
        {"Progression Level", From<Progression>([](const Progression& progression) -> ColumnValue
                                  { return std::int64_t{progression.playerLevel()}; })},
        {"Environment", [] { return FormatText("{0}{1}", KVNAppManager::ENV, KVNAppManager::DEBUG ? " Debug" : ""); }},
    };
}

// Without the game's interface the change is dropped; it is not kept for later.
void ShowBadge(bool show)
{
    if (const Ref<NimbrelUIManager> screens = NimbrelUIManager::gameInstance())
        screens->UpdateCustomerServiceBadging(show);
}
}  // namespace

// Empty also when the registered manager is of another kind, since the cast then gives null.
Ref<NimbrelCustomerServiceManager> NimbrelCustomerServiceManager::gameInstance()
{
    return dynamic_cast<NimbrelCustomerServiceManager*>(instance().get());
}

// Only the language depends on the SDK being installed; the event handler and the metadata are
// registered either way.
void NimbrelCustomerServiceManager::DoCreate()
{
    KVNCustomerServiceManager::DoCreate();
    if (isSdkInstalled())
        SupportSdk::GetInstance().SetSDKLanguage("en");
    SetEventHandler(this);
    RegisterMetaData(GetGameMetaData());
    for (const auto& entry : KVNAdManager::GetAdMetaData())
        RegisterMetaData({{entry.key, entry.dynamicValueGetter}});
}

void NimbrelCustomerServiceManager::OpenSupport()
{
    // The exchange sets the flag and tests its old value in one step, so a second tap while the
    // question is still out ends here. The callback clears the flag before it opens a page, so a
    // later tap asks afresh.
    if (std::exchange(isOpeningSupport, true))
        return;
    IsCustomerServiceResponseWaiting(
        [this](bool isWaiting)
        {
            isOpeningSupport = false;
            if (isWaiting)
                ContactUs();
            else
                ShowFaqs();
        });
}

// A count of 0 takes the badge away, so this serves for both directions.
void NimbrelCustomerServiceManager::HandleOnCustomerServiceResponseReceived(int numReplies)
{
    ShowBadge(numReplies > 0);
}

void NimbrelCustomerServiceManager::HandleCustomerServiceSessionBegan()
{
    ShowBadge(false);
}
