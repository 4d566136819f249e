/*
 * Switches the header of a game's results between its plain content and that of the leagues.
 * Populate decides by the current deal which of the two is active, and SetHeaderLabel reads that
 * choice back from the scene, so Populate has to come first. The arrows report their side through
 * one callback, which each Populate replaces.
 */
#include "leagues/screens/VYKLeaguesResultsHeaderView.h"

#include "engine/data/Fields.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesBadge.h"
#include "presentation/controls/KVNButton.h"

REGISTER_COMPONENT(VYKLeaguesResultsHeaderContentView);
REGISTER_COMPONENT(VYKLeaguesResultsHeaderView);

void VYKLeaguesResultsHeaderContentView::DeclareFields(FieldList& fields)
{
    using Content = VYKLeaguesResultsHeaderContentView;
    fields.Add("layoutType", &Content::_layoutType);
    fields.Need("leaguesHeaderLabel", &Content::leaguesHeaderLabel);
    fields.Need("leaguesSubHeaderLabel", &Content::leaguesSubHeaderLabel);
    fields.Need("leaguesBadge", &Content::leaguesBadge);
}

void VYKLeaguesResultsHeaderContentView::Populate()
{
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    for (SceneObject* part : {&leaguesHeaderLabel->object(), &leaguesSubHeaderLabel->object(), &leaguesBadge->object()})
        part->SetActive(true);
    leaguesBadge->SetUpLeagueBadgeIcon(&leagues);
    // The tier last seen, not the current one, so that a game which led to a promotion still shows
    // the tier it was played in.
    leaguesHeaderLabel->SetText(leagues.GetLastSeenLeagueTier().tierTitle);
}

void VYKLeaguesResultsHeaderContentView::SetSubHeader(const Phrase& text)
{
    leaguesSubHeaderLabel->SetText(text);
}

void VYKLeaguesResultsHeaderView::DeclareFields(FieldList& fields)
{
    using Header = VYKLeaguesResultsHeaderView;
    fields.Need("defaultHeaderContent", &Header::defaultHeaderContent);
    fields.Need("headerLabel", &Header::headerLabel);
    fields.Need("leaguesHeaderContent", &Header::leaguesHeaderContent);
    fields.Add("leftArrowButton", &Header::leftArrowButton);
    fields.Add("rightArrowButton", &Header::rightArrowButton);
}

void VYKLeaguesResultsHeaderView::DoCreate()
{
    if (!leftArrowButton || !rightArrowButton)
        return;
    // Both go through ControllerSwitchPage, which looks at the callback only when pressed. A later
    // Populate therefore needs no new wiring.
    leftArrowButton->SetClickAction([this] { ControllerSwitchPage(/*isLeftButtonPressed*/ true); });
    rightArrowButton->SetClickAction([this] { ControllerSwitchPage(/*isLeftButtonPressed*/ false); });
}

void VYKLeaguesResultsHeaderView::Populate(std::function<void(bool isLeft)> onArrowDown)
{
    onArrowDownAction = std::move(onArrowDown);
    // The order matters: with the leagues disabled, the manager isn't touched at all.
    const bool isLeaguesGame =
        VYKLeaguesManager::IsLeaguesEnabled() && VYKLeaguesManager::instance()->IsCurrentDealLeaguesGame();
    defaultHeaderContent->SetActive(!isLeaguesGame);
    leaguesHeaderContent->object().SetActive(isLeaguesGame);
    if (isLeaguesGame)
        leaguesHeaderContent->Populate();
    // The right arrow starts hidden. SetArrowButtonInteraction(true), after a press on the left
    // one, swaps the two.
    if (leftArrowButton && rightArrowButton)
        rightArrowButton->object().SetActive(false);
}

void VYKLeaguesResultsHeaderView::SetHeaderLabel(const Phrase& text)
{
    // Asks for the content's own switch, which Populate has set, so a hidden parent doesn't change
    // the answer.
    if (leaguesHeaderContent->object().isActiveSelf())
        leaguesHeaderContent->SetSubHeader(text);
    else
        headerLabel->SetText(text);
}

void VYKLeaguesResultsHeaderView::SetArrowButtonInteraction(bool isLeftButtonPressed)
{
    if (!leftArrowButton || !rightArrowButton)
        return;
    leftArrowButton->object().SetActive(!isLeftButtonPressed);
    rightArrowButton->object().SetActive(isLeftButtonPressed);
}

void VYKLeaguesResultsHeaderView::ControllerSwitchPage(bool isLeftButtonPressed)
{
    if (onArrowDownAction)
        onArrowDownAction(isLeftButtonPressed);
}
