#include "seasons/SeasonsUIManager.h"

#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "events/goals/screens/VYKGoalToastConfigs.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsGoalsManager.h"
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
    if (const Ref<SeasonsGame> game = SeasonsGame::instance())
        game->object().SetActive(isPanelVisible);
    return isPanelVisible;
}

void SeasonsUIManager::SetUpToolbar()
{
    VYKStandardUIManager::SetUpToolbar();
    const auto offer = [this](VYKToolbarButtonSlot slot, const Phrase& text, const Callback& action)
    { toolbar->SetButton(slot, toolbarIcons.GetIconForSlot(slot), text, action); };
    offer(GOALS_SLOT, LocKey::VYK_GOALS, WhileAlive(this, &SeasonsUIManager::HandleGoalsButtonPressed));
    const auto events = VYKWeeklyEventsUIManager::instance();
    offer(VYKToolbarButtonSlot::MidLeft, "Event",
        WhileAlive(events.get(), &VYKWeeklyEventsUIManager::ShowWeeklyEventsPopup));
    offer(VYKToolbarButtonSlot::MidRight, "Badges",
        WhileAlive(events.get(), &VYKWeeklyEventsUIManager::ShowWeeklyEventsBadgeScreen));
    offer(VYKToolbarButtonSlot::Center, LocKey::VYK_PLAY, WhileAlive(this, [this] { ShowView(GetPlayMenu()); }));
    offer(VYKToolbarButtonSlot::FarRight, LocKey::VYK_LEAGUES,
        [] { VYKLeaguesManager::instance()->GetUIManager().ShowLeaguesHubUI(); });
}

void SeasonsUIManager::SetUpPlayMenu()
{
    const auto leave = WhileAlive(this, [this] { DismissView(*playMenu); });
    playMenu->ConfigureWithButtons({{/*id*/ 0, LocKey::VYK_NEW_DEAL, nullptr,
        [leave]
        {
            leave();
            SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
        }}});
    playMenu->SetCancelButtonCallback(leave);
}

void SeasonsUIManager::DismissPlayMenu()
{
    if (playMenu)
        DismissView(*playMenu);
}

void SeasonsUIManager::HandleGoalsButtonPressed()
{
    SeasonsGoalsManager::Current().ShowGoals();
}

void SeasonsUIManager::SetupToastSystem()
{
    toastSystem->AddToastSupport<VYKNewGoalsToastConfig>(newGoalsToast);
    toastSystem->AddToastSupport<VYKGoalsProgressToastConfig>(goalsProgressToast);
}
