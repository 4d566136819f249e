/*
 * Shows the boxes that invite to hard mode, ask whether to stay in it, and suggest playing without
 * confirming placements. Each has a saved flag that says whether it is still due. Accepting the
 * offer sets the flag for the follow-up question, and either answer to that clears it again
 * through `GoOnInMode`. The first two boxes take over the flow: their answers load the next game,
 * so a caller that gets true has to leave that to them. The suggestion only changes a setting and
 * loads nothing.
 */
#include "game/dealing/NimbrelHardModeOffers.h"

#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "content/LocKey.h"
#include "content/NimbrelUserSettings.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
constexpr std::string_view FOLLOWUP_NEEDED_KEY = "GameLogic_Hard_Mode_FTUE_Followup_Needed";
constexpr std::string_view OFFER_NEEDED_KEY = "GameLogic_Hard_Mode_FTUE_Offer_Needed";
constexpr std::string_view SUGGESTION_NEEDED_KEY = "GameLogic_Confirm_Placement_Popup_Needed";
constexpr std::string_view HARD_FTUE_WINS_KEY = "GameLogic_Confirm_Placement_Popup_Hard_FTUE_Wins";

constexpr int WINS_BEFORE_OFFER = 5, HARD_WINS_BEFORE_SUGGESTION = 5;
constexpr const char* HARD_MODE_ICON = "img_cats_popup_hardMode";

using Action = std::function<void()>;

int HardWins()
{
    return NimbrelStatistics::instance().totalWins(NimbrelStatistics::Games::HardMode);
}

void ShowOffer(LocKey header, LocKey body, Action onNotNow, Action onTryNow, Action onBack = {})
{
    KVNUIManager::instance()->ShowMessageBox({.headerText = header,
        .bodyText = body,
        .iconResourceName = HARD_MODE_ICON,
        .button1Text = LocKey::CAT_HARD_MODE_POPUP_NOT_NOW,
        .button1Color = KVNMessageBoxConfig::RED,
        .button1Action = std::move(onNotNow),
        .button2Text = LocKey::CAT_HARD_MODE_POPUP_TRY_NOW,
        .button2Color = KVNMessageBoxConfig::BLUE,
        .button2Action = std::move(onTryNow),
        .cancelAction = std::move(onBack)});
}

/// Tells that the offer can be found in the settings.
void ShowDenied(LocKey body, const Action& onClosed)
{
    // Closing by the button or by going back does the same, so whatever must follow happens either
    // way.
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::CAT_HARD_MODE_DENIED_POPUP_HEADER,
        .bodyText = body,
        .iconResourceName = "img_cats_popup_settings",
        .button1Text = LocKey::VYK_OK,
        .button1Color = KVNMessageBoxConfig::BLUE,
        .button1Action = onClosed,
        .cancelAction = onClosed});
}
}  // namespace

bool NimbrelHardModeOffers::OfferHardModeIfDue()
{
    if (!needsToShowHardModeOfferPopup || NimbrelStatistics::instance().totalWins() < WINS_BEFORE_OFFER)
        return false;
    // Cleared before the box is answered, so the offer comes once, whatever the player does with
    // it.
    needsToShowHardModeOfferPopup = false;
    LogAnalytics<NimbrelAnalyticsEvents::HardModeShown>();
    // Refusing doesn't load a game directly: the denied box comes first, and closing it does.
    const Action decline = WhileAlive(this, &NimbrelHardModeOffers::ShowHardModeOfferDeniedPopup);
    ShowOffer(LocKey::CAT_HARD_MODE_POPUP_HEADER, LocKey::CAT_HARD_MODE_POPUP_SUBHEADER, decline,
        WhileAlive(this,
            [this]
            {
                LogAnalytics<NimbrelAnalyticsEvents::TryHardMode>();
                GoOnInMode(/*isHardMode*/ true, /*askAgainLater*/ true);
            }),
        /*onBack*/ decline);
    return true;
}

void NimbrelHardModeOffers::ShowHardModeOfferDeniedPopup()
{
    // Holds the game logic itself and not this object, since that is all the callback needs.
    ShowDenied(LocKey::CAT_HARD_MODE_DENIED_POPUP_SUBHEADER, [logic = Ref(&logic)] { logic->LoadNextRandomGame(); });
}

bool NimbrelHardModeOffers::AskToStayInHardModeIfDue()
{
    // Unlike with the offer, the flag stays up until the question is answered, so an unanswered
    // one comes again at the next call.
    if (!needsToShowHardModeFollowupPopup)
        return false;
    const Action leave = WhileAlive(this,
        [this]
        {
            LogAnalytics<NimbrelAnalyticsEvents::HardModeCancel>();
            GoOnInMode(/*isHardMode*/ false, /*askAgainLater*/ false);
        });
    // Also the cancel action: going back counts as staying in hard mode.
    const Action stay = WhileAlive(this,
        [this]
        {
            LogAnalytics<NimbrelAnalyticsEvents::HardModeContinue>();
            GoOnInMode(/*isHardMode*/ true, /*askAgainLater*/ false);
        });
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::CAT_HARD_MODE_FOLLOWUP_POPUP_HEADER,
        .bodyText = LocKey::CAT_HARD_MODE_FOLLOWUP_POPUP_SUBHEADER,
        .iconResourceName = HARD_MODE_ICON,
        .button1Text = LocKey::CAT_HARD_MODE_FOLLOWUP_POPUP_NO,
        .button1Color = KVNMessageBoxConfig::BLUE,
        .button1Action = leave,
        .button2Text = LocKey::CAT_HARD_MODE_FOLLOWUP_POPUP_YES,
        .button2Color = KVNMessageBoxConfig::BLUE,
        .button2Action = stay,
        .cancelAction = stay});
    return true;
}

void NimbrelHardModeOffers::GoOnInMode(bool isHardMode, bool askAgainLater)
{
    // Both values are set before the load, so whatever it reads or saves has the new mode and
    // flag.
    NimbrelUserSettings::instance().isHardMode = isHardMode;
    needsToShowHardModeFollowupPopup = askAgainLater;
    logic.LoadNextRandomGame();
}

void NimbrelHardModeOffers::SuggestPlayingWithoutLocksIfDue()
{
    // Five hard wins must have come since the recorded count: with 3 recorded, 7 wins give 2 and
    // it is too early, 8 give 3 and the box is due. Subtracting from the current total, not adding
    // to the saved count, keeps a very large saved one from overflowing.
    if (!needsToShowConfirmPlacementPopup ||
        HardWins() - HARD_WINS_BEFORE_SUGGESTION < confirmPlacementPopup_numHardFTUEWins)
        return;
    // Cleared before the setting is looked at, so a player who has confirmation switched off at
    // this point is not asked later either.
    needsToShowConfirmPlacementPopup = false;
    if (!NimbrelUserSettings::instance().isConfirmPlacementEnabled)
        return;
    ShowOffer(
        LocKey::CAT_CONFIRM_PLACEMENT_POPUP_TITLE, LocKey::CAT_CONFIRM_PLACEMENT_POPUP_MESSAGE,
        [] { ShowDenied(LocKey::CAT_CONFIRM_PLACEMENT_DENIED_POPUP_MESSAGE, {}); },
        [] { NimbrelUserSettings::instance().isConfirmPlacementEnabled = false; });
}

void NimbrelHardModeOffers::CountHardWinsFromNowOn()
{
    // The new starting point for the five wins in `SuggestPlayingWithoutLocksIfDue`; wins from
    // before no longer count.
    confirmPlacementPopup_numHardFTUEWins = HardWins();
}

void NimbrelHardModeOffers::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(FOLLOWUP_NEEDED_KEY, needsToShowHardModeFollowupPopup);
    writer.SetBool(OFFER_NEEDED_KEY, needsToShowHardModeOfferPopup);
    writer.SetBool(SUGGESTION_NEEDED_KEY, needsToShowConfirmPlacementPopup);
    writer.SetInt(HARD_FTUE_WINS_KEY, confirmPlacementPopup_numHardFTUEWins);
}

void NimbrelHardModeOffers::LoadMyData(KVNIStorageReader& reader)
{
    // A save without these keys has no follow-up pending, but the offer and the suggestion are
    // still to come.
    needsToShowHardModeFollowupPopup = reader.GetBool(FOLLOWUP_NEEDED_KEY, false);
    needsToShowHardModeOfferPopup = reader.GetBool(OFFER_NEEDED_KEY, true);
    needsToShowConfirmPlacementPopup = reader.GetBool(SUGGESTION_NEEDED_KEY, true);
    confirmPlacementPopup_numHardFTUEWins = reader.GetInt(HARD_FTUE_WINS_KEY, -1);
}
