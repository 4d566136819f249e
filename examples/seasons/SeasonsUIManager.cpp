/*
 * Wires the toy's actions into the standard header, toolbar, play menu, settings and toasts.
 * Header and toolbar let the base class do its part first and then add buttons that lead to the
 * game, the goals, the events or the leagues. The play menu is laid out once, but its event entry
 * is filled in again before each showing. Button callbacks that use this object or the events
 * screens are wrapped in WhileAlive, which ties them to that object's lifetime.
 */
#include "seasons/SeasonsUIManager.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "events/goals/VYKGoalToastConfigs.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsGoalsManager.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "standard/toasts/VYKToastSystem.h"
#include "standard/toolbar/VYKToolbarController.h"

REGISTER_COMPONENT(SeasonsUIManager);

void SeasonsUIManager::DeclareFields(FieldList& fields)
{
    VYKStandardUIManager::DeclareFields(fields);
    fields.Add("lazyLoadingDefinitions", &SeasonsUIManager::_lazyLoadingDefinitions);
    fields.Add("newGoalsToast", &SeasonsUIManager::newGoalsToast);
    fields.Add("goalsProgressToast", &SeasonsUIManager::goalsProgressToast);
    fields.Add("toolbarIcons", &SeasonsUIManager::toolbarIcons);
}

bool SeasonsUIManager::CheckForUIVisibility(int startingIndex)
{
    const bool isPanelVisible = VYKStandardUIManager::CheckForUIVisibility(startingIndex);
    // The game's object follows the panel; with no game there is nothing to switch, and the base's
    // answer stands.
    if (const Ref<SeasonsGame> game = SeasonsGame::instance())
        game->object().SetActive(isPanelVisible);
    return isPanelVisible;
}

void SeasonsUIManager::SetUpHeader()
{
    VYKStandardUIManager::SetUpHeader();
    header->SetButtonCallback(
        VYKHeaderController::HeaderButton::Left, WhileAlive(this, [this] { ShowSettingsMenu(); }));
}

void SeasonsUIManager::SetUpToolbar()
{
    VYKStandardUIManager::SetUpToolbar();
    // The icon is picked by slot and not by action, so moving an action to another slot changes
    // its picture too.
    const auto offer = [this](VYKToolbarButtonSlot slot, const Phrase& text, const Callback& action)
    { toolbar->SetButton(slot, toolbarIcons.GetIconForSlot(slot), text, action); };
    offer(GOALS_SLOT, LocKey::VYK_GOALS, WhileAlive(this, &SeasonsUIManager::HandleGoalsButtonPressed));
    const auto events = VYKWeeklyEventsUIManager::instance();
    offer(VYKToolbarButtonSlot::MidLeft, LocKey::VYK_EVENT,
        WhileAlive(events.get(), &VYKWeeklyEventsUIManager::ShowWeeklyEventsPopup));
    offer(VYKToolbarButtonSlot::MidRight, LocKey::VYK_BADGES,
        WhileAlive(events.get(), &VYKWeeklyEventsUIManager::ShowWeeklyEventsBadgeScreen));
    offer(VYKToolbarButtonSlot::Center, LocKey::VYK_PLAY, WhileAlive(this, [this] { ShowView(GetPlayMenu()); }));
    // Looked up at the press, so the leagues screens need not exist yet while the toolbar is set
    // up.
    offer(VYKToolbarButtonSlot::FarRight, LocKey::VYK_LEAGUES,
        [] { VYKLeaguesUIManager::instance()->ShowLeaguesHubUI(); });
}

void SeasonsUIManager::SetUpPlayMenu()
{
    // Wraps an action so that the play menu is dismissed before it runs. The event entry opens a
    // view of its own, which should not come up under the menu. A null action, as Cancel passes,
    // only dismisses.
    const auto after = [this](const Callback& action)
    {
        return WhileAlive(this,
            [this, action]
            {
                DismissPlayMenu();
                if (action)
                    action();
            });
    };
    const auto events = VYKWeeklyEventsUIManager::instance();
    playMenu->ConfigureWithButtons({{PlayMenuEntry::NewDeal, LocKey::VYK_NEW_DEAL, /*icon*/ nullptr,
                                        after([] { SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain); })},
        {PlayMenuEntry::Event, LocKey::VYK_WEEKLY_EVENTS_PLAY_LEVEL_X, /*icon*/ nullptr,
            after(WhileAlive(events.get(), &VYKWeeklyEventsUIManager::ShowWeeklyEventsPopup))}});
    playMenu->SetCancelButtonCallback(after(nullptr));
    playMenu->onViewWillShow.Subscribe(this, &SeasonsUIManager::ShowEventInPlayMenu);
}

void SeasonsUIManager::ShowEventInPlayMenu()
{
    // Null means there is no event to offer: the entry is hidden, and its label and badge are left
    // as they were.
    const auto* event = VYKWeeklyEventsManager::instance()->GetCurrentOrComingSoonEventDefinition();
    // The enum value doubles as the button's id, so it has to match the entry given to
    // ConfigureWithButtons.
    const auto id = static_cast<int>(PlayMenuEntry::Event);
    playMenu->SetButtonVisibility(event != nullptr, {id});
    if (!event)
        return;
    playMenu->ForEachLayout(
        [&](const VYKPlayMenuElements& menu) { menu.GetButton(id)->label->SetText(event->GetEventLocationName()); });
    VYKWeeklyEventsUIManager::instance()->SetupWeeklyEventsBadgeForId(*playMenu, id);
}

void SeasonsUIManager::DismissPlayMenu()
{
    // May be called before there is a menu, and then does nothing.
    if (playMenu)
        DismissView(*playMenu);
}

void SeasonsUIManager::HandleGoalsButtonPressed()
{
    SeasonsGoalsManager::Current().ShowGoals();
}

VYKListViewEntries SeasonsUIManager::GetSettingsMenuEntries()
{
    using Toggle = VYKListViewEntryModelToggle;
    // Switching off takes effect at once. Switching on may have to wait for an answer, so the
    // callback ignores its argument and refreshes the menu, whose toggle then reads
    // goalNotificationsEnabled again.
    const auto setReminders = [this](bool areWanted)
    {
        if (!areWanted)
            return Goals().SetGoalNotificationsEnabled(false);
        // The system may ask the player first.
        Goals().EnableDailyGoalNotifications(
            WhileAlive(this, [this](bool) { RefreshSettingsMenu(); }), /*onlyEnableIfPermissionGranted*/ true);
    };
    return {std::make_shared<Toggle>(
                "GoalReminders", LocKey::VYK_GOALS_REMINDERS, [] { return Goals().goalNotificationsEnabled(); },
                setReminders),
        std::make_shared<Toggle>(
            "GoalToasts", LocKey::VYK_GOALS_TOASTS, [] { return Goals().goalAnimationsEnabled(); },
            [](bool areWanted) { Goals().SetGoalAnimationsEnabled(areWanted); })};
}

void SeasonsUIManager::SetupToastSystem()
{
    // Ties each toast config type to a template path from the fields; a further type needs both a
    // field and a line here.
    toastSystem->AddToastSupport<VYKNewGoalsToastConfig>(newGoalsToast);
    toastSystem->AddToastSupport<VYKGoalsProgressToastConfig>(goalsProgressToast);
}
