// NimbrelUIManager's chapter on the bars around the board and on the play menu.

#include <algorithm>

#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "board/NimbrelGameView.h"
#include "content/LocKey.h"
#include "content/NimbrelUserSettings.h"
#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "shell/ui/NimbrelPlayMenuButtons.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "standard/toolbar/VYKToolbarController.h"

namespace
{
using HeaderButton = VYKHeaderController::HeaderButton;

// Wires the toolbar, the header and the play menu to the game, and reports how much room the bars
// take from the board. Button presses come in through gameInstance(), are dropped or redirected if
// a view or a deal is in the way, and end in a call to the game logic or in another screen. The
// play menu's choices run only after the menu has gone, with the bars locked in between. The
// toolbar is brought up to date whenever the menu comes or goes.
NimbrelGameLogic& GameLogic()
{
    return *NimbrelGameLogic::instance();
}

bool IsSideways()
{
    return KVNUIManager::currentLayout().orientation == LayoutOrientations::Landscape;
}

/// Sideways the toolbar lies opposite the player's hand.
bool IsToolbarAt(KVNHandedness side)
{
    // In landscape a right-handed player gets the toolbar on the left: true for Left, false for
    // Right. In portrait it is false for both sides.
    return IsSideways() && NimbrelUserSettings::instance().handednessPreference != side;
}

void OnHintButtonPressed()
{
    GameLogic().PerformHints();
    LogAnalytics<NimbrelAnalyticsEvents::ToolbarHint>();
}

void OnGearPressed()
{
    NimbrelUIManager::gameInstance()->ShowSettingsMenu();
    LogAnalytics<NimbrelAnalyticsEvents::SettingsEnter>();
}
}  // namespace

void NimbrelUIManager::SetUpToolbar()
{
    // The base class goes first, since the buttons below are set on its toolbar.
    VYKStandardUIManager::SetUpToolbar();
    // The icon is looked up by slot and not by button, so moving a button to another slot also
    // changes the icon that it gets.
    const auto offer = [this](NimbrelToolbarButton button, LocKey text, const Callback& action)
    {
        const VYKToolbarButtonSlot slot = GetToolbarSlotForButton(button);
        toolbar->SetButton(slot, toolbarIcons.GetIconForSlot(slot), text, action);
    };
    using enum NimbrelToolbarButton;
    offer(MoreGames, LocKey::VYK_GAMES, [] { gameInstance()->HandleMoreGamesButtonPressed(); });
    offer(Themes, LocKey::CAT_THEMES, [] { gameInstance()->HandleThemesButtonPressed(); });
    offer(Play, LocKey::VYK_PLAY, [] { gameInstance()->HandlePlayButtonPressed(); });
    offer(Hint, LocKey::VYK_HINT, OnHintButtonPressed);
    offer(ClearAll, LocKey::CAT_CLEAR_ALL, [] { GameLogic().AttemptClearBoard(); });
}

void NimbrelUIManager::HandleMoreGamesButtonPressed()
{
    // The tray is tried first and the message box is the fallback. During a deal neither opens,
    // yet the press is still logged.
    if (!GameLogic().isDealing() && !ShowCrossPromoTrayIfAble())
        ShowMoreGamesMessageBox();
    LogAnalytics<NimbrelAnalyticsEvents::ToolbarGames>();
}

void NimbrelUIManager::HandleThemesButtonPressed()
{
    // Unlike the games button, a press that is ignored here isn't logged.
    if (WillAnyViewBeShowing())
        return;
    ShowSkinCustomizationMenu();
    LogAnalytics<NimbrelAnalyticsEvents::ToolbarThemes>();
}

void NimbrelUIManager::HandlePlayButtonPressed()
{
    if (WillAnyViewBeShowing())
        return;
    ShowPlayMenu();
    LogAnalytics<NimbrelAnalyticsEvents::ToolbarPlay>();
}

VYKToolbarButtonSlot NimbrelUIManager::GetToolbarSlotForButton(NimbrelToolbarButton button)
{
    // A value beyond the table falls back to Center. The unsigned cast makes a negative value
    // huge, so it fails the same test.
    const auto index = static_cast<unsigned>(button);
    return index < TOOLBAR_SLOTS.size() ? TOOLBAR_SLOTS[index] : VYKToolbarButtonSlot::Center;
}

void NimbrelUIManager::SetToolbarButtonInteractable(NimbrelToolbarButton button, bool allow)
{
    toolbar->SetButtonInteractable(GetToolbarSlotForButton(button), allow);
}

void NimbrelUIManager::SetToolbarButtonFlashing(NimbrelToolbarButton button, bool flashing)
{
    toolbar->SetButtonFlashing(GetToolbarSlotForButton(button), flashing);
}

// The badge asset is loaded only when a badge is to be shown; removing one needs no asset.
void NimbrelUIManager::SetToolbarButtonBadged(NimbrelToolbarButton button, bool show)
{
    if (show)
        toolbar->AttachButtonBadge(GetToolbarSlotForButton(button), *lazyLoadingDefinitions().badgePath.Load());
    else
        toolbar->RemoveButtonBadge(GetToolbarSlotForButton(button));
}

void NimbrelUIManager::SetUpHeader()
{
    VYKStandardUIManager::SetUpHeader();
    header->SetButtonVisible(HeaderButton::Left, true);
    header->SetButtonCallback(HeaderButton::Left, OnGearPressed);
    // The calendar button is fully set up but starts hidden, until SetCalendarButtonVisible shows
    // it.
    header->SetButtonVisible(HeaderButton::Right, false);
    header->SetButtonSprite(HeaderButton::Right, dailyChallengeHeaderSprite);
    header->SetButtonCallback(HeaderButton::Right, [] { gameInstance()->ShowDailyChallengeCalendar(); });
}

void NimbrelUIManager::SetCalendarButtonVisible(bool visible)
{
    header->SetButtonVisible(HeaderButton::Right, visible);
}

void NimbrelUIManager::SetHeaderButtonBadged(HeaderButton button, bool show)
{
    if (show)
        header->AttachButtonBadge(button, *lazyLoadingDefinitions().badgePath.Load());
    else
        header->RemoveButtonBadge(button);
}

void NimbrelUIManager::SetUpPlayMenu()
{
    // New game and replay hand their deal to DismissPlayMenu, which runs it once the menu has
    // gone. The daily challenge has no such callback, because its handler dismisses the menu
    // itself and then decides between calendar and deal.
    playMenu->ConfigureWithButtons({
        {NimbrelPlayMenuButtons::NewGame, LocKey::CAT_NEW_PUZZLE, nullptr,
            [] { gameInstance()->DismissPlayMenu([] { GameLogic().LoadNextRandomGame(); }); }},
        {NimbrelPlayMenuButtons::DailyChallenge, LocKey::VYK_DAILY_CHALLENGE, nullptr,
            [] { gameInstance()->OnPlayMenuDailyChallengeClicked(); }},
        {NimbrelPlayMenuButtons::Replay, LocKey::VYK_REPLAY, nullptr,
            [] { gameInstance()->DismissPlayMenu([] { GameLogic().ReplayGame(); }); }},
    });
    playMenu->SetCancelButtonCallback([] { gameInstance()->DismissPlayMenu(); });
    // The progression UI comes with the menu, and the dismissing methods below hide it again.
    playMenu->onViewWillShow.AddListener([] { gameInstance()->ShowProgressionUI(/*isInteractable*/ true); });
}

void NimbrelUIManager::ShowPlayMenu(Callback onShown)
{
    // A menu that is leaving may be about to deal.
    AfterViewHasLeft(GetPlayMenu(), WhileAlive(this,
                                        [this, onShown = std::move(onShown)]
                                        {
                                            // Tested after the wait and not before it, because the
                                            // departing menu's choice may have started a deal in
                                            // the meantime. The menu then stays away and onShown
                                            // isn't called.
                                            if (GameLogic().isDealing())
                                                return;
                                            ShowView(GetPlayMenu(), /*tweener*/ nullptr, onShown);
                                            GameLogic().UpdateToolbar();
                                        }));
}

// Closes the menu without a choice. The toolbar is updated at once here, and again when the menu
// has gone.
void NimbrelUIManager::DismissPlayMenu()
{
    DismissPlayMenu(Callback());
    GameLogic().UpdateToolbar();
}

void NimbrelUIManager::DismissAllViewsImmediately()
{
    // This path doesn't go through DismissPlayMenu, so the progression UI has to be hidden
    // separately.
    HideProgressionUI();
    VYKStandardUIManager::DismissAllViewsImmediately();
}

// A non-empty onGone marks a choice that must run after the menu has left. The bars are locked
// only if the menu is still animating after DismissView: had it gone at once, goOn would already
// have unlocked them, and a lock set afterwards would stay.
void NimbrelUIManager::DismissPlayMenu(Callback onGone)
{
    // Without a menu nothing happens, and onGone isn't called either.
    if (!playMenu)
        return;
    HideProgressionUI();
    // Must be read before the lambda below moves onGone away; afterwards the test would no longer
    // tell a choice from a plain dismissal.
    const bool isChoice = onGone != nullptr;
    const auto goOn = [onGone = std::move(onGone)]
    {
        if (onGone)
        {
            // The bars are given back before onGone runs, so whatever the choice does to them has
            // the last word.
            gameInstance()->SetHUDButtonsInteractable(true);
            onGone();
        }
        GameLogic().UpdateToolbar();
    };
    // Nothing may open between a choice and the deal that it brings.
    if (DismissView(*playMenu, nullptr, goOn) && isChoice && IsViewAnimating(*playMenu))
        SetHUDButtonsInteractable(false);
}

bool NimbrelUIManager::CheckForUIVisibility(int startingIndex)
{
    const bool isBoardVisible = VYKStandardUIManager::CheckForUIVisibility(startingIndex);
    // The board follows the base class's verdict, and is left alone when there is no game view.
    if (const Ref<NimbrelGameView> view = NimbrelGameView::instance())
        view->object().SetActive(isBoardVisible);
    // A player is asked one thing at a time: the menu comes back when the box goes.
    if (playMenu && IsViewDisplayed(*playMenu) && dynamic_cast<VYKMessageBoxController*>(GetTopDisplayedView()))
        playMenu->object().SetActive(false);
    return isBoardVisible;
}

float NimbrelUIManager::GetTopPanelSize() const
{
    return header->GetTopPanelSize();
}

float NimbrelUIManager::GetBottomPanelSize() const
{
    // Sideways the toolbar takes up a side and not the bottom, so only the safe area counts there.
    return IsSideways() ? safeAreaBottomOffset() : toolbar->GetTopPosition();
}

float NimbrelUIManager::GetLeftPanelSize() const
{
    // Header and toolbar overlap rather than add up. With 40 for the header and 120 for a toolbar
    // on this side the result is 120; with the toolbar elsewhere it is 40.
    return std::max(header->GetLeftPanelSize(), IsToolbarAt(KVNHandedness::Left) ? toolbar->GetSidePanelSize() : 0);
}

float NimbrelUIManager::GetRightPanelSize() const
{
    return std::max(header->GetRightPanelSize(), IsToolbarAt(KVNHandedness::Right) ? toolbar->GetSidePanelSize() : 0);
}
