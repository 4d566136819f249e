/*
 * Fills and runs the popup that follows a league game. Show stores the points and the callback,
 * prepares the layouts and displays the view. The next button leads to Close, which dismisses the
 * view and hands the points to the tally badge. ViewWasDismissed then destroys the object and
 * calls back, so Show must have come first.
 */
#include "seasons/SeasonsLeagueResults.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/SignedPoints.h"
#include "leagues/screens/VYKLeaguesPointsTallyBadge.h"
#include "leagues/screens/VYKLeaguesResultsHeaderView.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

REGISTER_COMPONENT(SeasonsLeagueResultsElements);
REGISTER_COMPONENT(SeasonsLeagueResults);

void SeasonsLeagueResultsElements::DeclareFields(FieldList& fields)
{
    using Elements = SeasonsLeagueResultsElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("header", &Elements::header);
    fields.Need("pointsBadge", &Elements::pointsBadge);
    fields.Need("points", &Elements::points);
    fields.Need("next", &Elements::next);
}

void SeasonsLeagueResults::Show(bool isWon, int points, std::function<void()> onLeft)
{
    pointsWon = points;
    whenLeft = std::move(onLeft);
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    // Each layout gets the same content, so the result reads alike whichever one is displayed.
    ForEachLayout(
        [&](SeasonsLeagueResultsElements& layout)
        {
            layout.header->Populate({});
            layout.header->SetHeaderLabel(isWon ? LocKey::VYK_LEAGUES_GAME_WON : LocKey::VYK_LEAGUES_GAME_LOST);
            layout.pointsBadge->SetSprite(leagues.GetLastSeenLeagueTier().GetPointsBadgeSprite());
            layout.points->SetText(SignedPoints(points));
            layout.next->SetClickAction([this] { Close(); });
        });
    KVNUIManager::instance()->ShowView(*this);
    leagues.PlayAudio(LeaguesAudioType::ResultsScreenPointsSound);
}

void SeasonsLeagueResults::Close()
{
    // If the view could not be dismissed, the points must not fly yet.
    if (!KVNUIManager::instance()->DismissView(*this))
        return;
    // There may be no tally badge; the popup then closes without the flight.
    if (const auto& badge = VYKLeaguesUIManager::instance()->leaguesPointsTallyBadge())
    {
        badge->SetPointsTallyBadgePoints(pointsWon);
        // The flight starts at the points image of the layout on display, not of the others.
        badge->InitiateBadgeTransitionWithOriginImage(currentlyDisplayedElement()->pointsBadge.get());
    }
}

// The callback is made here and not in Close, so it does not depend on the next button having been
// the way out.
void SeasonsLeagueResults::ViewWasDismissed()
{
    object().Destroy();
    whenLeft();
}
