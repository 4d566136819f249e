// NimbrelUIManager's chapter on settings, statistics, message boxes and how to play.

#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "progression/levels/VYKProgressionManager.h"
#include "shell/menus/NimbrelSettingsMenu.h"
#include "shell/menus/NimbrelStatisticsMenu.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/help/VYKFTUEHelpController.h"
#include "standard/toasts/VYKToastSystem.h"
#include "statistics/NimbrelStatistics.h"

// Supplies the settings and statistics lists and builds the message boxes and the tutorial popup.
// Resets run as a chain: each question goes through AskBeforeReset, and a confirmed reset of the
// statistics asks the second question, about level and progress. Whatever was changed in the
// settings or by a reset is followed by a save of the application state.
VYKListViewEntries NimbrelUIManager::GetSettingsMenuEntries()
{
    return NimbrelSettingsMenu::GetSettingsMenuEntries();
}

void NimbrelUIManager::DismissSettingsMenu()
{
    VYKStandardUIManager::DismissSettingsMenu();
    KVNAppManager::instance()->SaveApplicationState();
}

VYKListViewEntries NimbrelUIManager::GetStatisticsMenuEntries()
{
    return GetListViewEntriesForStatisticsMenu();
}

void NimbrelUIManager::ShowResetStatisticsPrompt()
{
    AskBeforeReset(LocKey::VYK_RESET_WARNING, &NimbrelUIManager::HandleResetStatistics);
}

void NimbrelUIManager::HandleResetStatistics()
{
    NimbrelStatistics::instance().ResetAllRecords();
    LogAnalytics<NimbrelAnalyticsEvents::PlayerResetStats>();
    // Asked only after the records are gone, so answering No to the second question keeps the
    // progression but doesn't bring the statistics back.
    ShowResetProgressionDataPrompt();
}

void NimbrelUIManager::ShowResetProgressionDataPrompt()
{
    AskBeforeReset(LocKey::VYK_RESET_ALSO_LEVEL_AND_XP, &NimbrelUIManager::HandleResetProgression);
}

void NimbrelUIManager::HandleResetProgression()
{
    if (VYKProgressionManager::IsProgressionEnabled())
        VYKProgressionManager::instance()->ResetAllProgression();
    // The Themes badge goes even if progression is disabled.
    SetToolbarButtonBadged(NimbrelToolbarButton::Themes, false);
}

// Takes the reset as a member pointer, so both questions share the same box, save and refresh. No
// has an empty callback and changes nothing.
void NimbrelUIManager::AskBeforeReset(const Phrase& question, void (NimbrelUIManager::*reset)())
{
    const auto onYes = WhileAlive(this,
        [this, reset]
        {
            (this->*reset)();
            // Saving and refreshing come after the reset, so that both see the cleared values. For
            // the statistics this happens while the second question is already being asked.
            KVNAppManager::instance()->SaveApplicationState();
            RefreshStatisticsMenu();
        });
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::VYK_RESET)
                 .SetMainText(question)
                 .SetImage("img_messagebox_warning")
                 .SetButton1(LocKey::VYK_YES, onYes, ButtonColor::Red)
                 .SetButton2(LocKey::VYK_NO, {}, ButtonColor::Blue));
}

void NimbrelUIManager::ShowMoreGamesMessageBox()
{
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::VYK_MORE_GAMES)
                 .SetMainText(LocKey::VYK_MORE_GAMES_POPUP_MESSAGE)
                 .SetImage("img_messagebox_new_features")
                 .SetButton1(LocKey::VYK_CLOSE, {}, ButtonColor::Grey)
                 .SetButton2(LocKey::VYK_MORE_GAMES_POPUP_CONFIRM, KVNAppManager::NavigateToZentrovaStorePage,
                     ButtonColor::Blue));
}

// onClosed hangs on the box's completed dismissal and not on its button, whose own callback is
// empty.
void NimbrelUIManager::ShowNewFeaturePopup(Callback onClosed)
{
    ShowView(CreateMessageBox()
                 .SetTitle(LocKey::CAT_1_2_NEW_FEATURES_NEW_PIECES_HEADER)
                 .SetMainText(LocKey::CAT_1_2_NEW_FEATURES_NEW_PIECES_BODY)
                 .SetImage("img_cats_popup_hardMode")
                 .SetButton1(LocKey::VYK_AWESOME, {}, ButtonColor::Blue)
                 .SetOnDismissedCompleteAction(std::move(onClosed)));
}

VYKFTUEHelpController& NimbrelUIManager::ShowTutorialPopup(
    int startPage, bool keepOpenUntilEnd, std::function<void(int page)> onClosed)
{
    auto& popup = InstantiateMultiLayoutUI<VYKFTUEHelpController>(lazyLoadingDefinitions().howToPlayFtuePath);
    popup.SetKeepOpenUntilEnd(keepOpenUntilEnd);
    popup.ShowPage(startPage);
    // The callback keeps its own Ref to the popup and is mutable because it empties onClosed when
    // it first runs.
    popup.SetOnCloseButtonPressed(
        [popup = Ref(popup), onClosed = std::move(onClosed)]() mutable
        {
            // The exchange leaves onClosed empty, so a second press while the popup is closing
            // doesn't report again. The page is counted from 1: closing on index 0 reports 1. The
            // guard keeps a failing listener from preventing the dismissal below.
            if (const auto tell = std::exchange(onClosed, {}))
                Guarded("The end of how to play", [&] { tell(popup->GetCurrentPageIndex() + 1); });
            instance()->DismissView(*popup);
        });
    ShowView(popup);
    return popup;
}

void NimbrelUIManager::SetupToastSystem()
{
    // Ties the toast type that ShowDailyChallengeToast enqueues to the basic toast UI.
    toastSystem->AddToastSupport<NimbrelDailyChallengeToastConfig>(lazyLoadingDefinitions().basicToastUi);
}
