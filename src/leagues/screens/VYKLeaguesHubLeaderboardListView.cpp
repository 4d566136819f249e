/*
 * Lays out the standings by hand: it fills a line for each participant, sizes the scrolled content
 * and derives each line's height in it from the rank. Populate goes through the ranks, gives the
 * player's line or a bot line to whoever holds them, and then places the lines either in their
 * final rows or in those before the climb. Both placements rest on numParticipants and on the
 * ranks that the lines copied, so Populate has to come first. The scrolling methods use the same
 * ranks to choose what to show.
 */
#include "leagues/screens/VYKLeaguesHubLeaderboardListView.h"

#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "engine/data/Fields.h"
#include "engine/data/Template.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKLeaguesHubLeaderboardListView);

void VYKLeaguesHubLeaderboardListView::DeclareFields(FieldList& fields)
{
    using List = VYKLeaguesHubLeaderboardListView;
    fields.Add("spaceBetweenListItemParticipants", &List::spaceBetweenListItemParticipants);
    fields.Need("bots", &List::bots);
    fields.Need("player", &List::player);
    fields.Need("scrollRect", &List::scrollRect);
}

void VYKLeaguesHubLeaderboardListView::Populate(bool positionsBeforeAnimation)
{
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    numParticipants = leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    std::size_t numBots = 0;
    // Ranks start at 1, sibling indices at 0. A rank that nobody holds uses up no bot line, since
    // numBots grows just when a bot is found.
    for (int position = 1; position <= numParticipants; ++position)
        if (const VYKLeaguesParticipantPtr participant = leagues.GetActiveParticipant(position))
        {
            Line& line = participant->isHumanPlayer() ? *player : GetBotLine(numBots++);
            line.Populate(leagues.GetCurrentLeagueTier(), participant);
            line.object().SetSiblingIndex(position - 1);
        }
    // Bot lines that are not needed now are hidden, not destroyed, so a later call can use them
    // again.
    for (std::size_t index = 0; index < bots.size(); ++index)
        bots[index]->object().SetActive(index < numBots);

    FitContent();
    positionsBeforeAnimation ? PositionLeaderboardParticipantsBeforeAnimation() : PositionLeaderboardParticipants();
}

VYKLeaguesHubLeaderboardLineItemView& VYKLeaguesHubLeaderboardListView::GetBotLine(std::size_t index)
{
    // Needs at least one bot line to copy from. Lines are added until the index exists: index 4
    // with three lines adds two.
    while (index >= bots.size())
        bots.push_back(CopyObject(bots.front()->object(), *bots.front()->object().parent()).Need<Line>());
    return *bots[index];
}

void VYKLeaguesHubLeaderboardListView::FitContent()
{
    // Rank 0 stands for the row above the first one. With 10 participants, bot lines of 100, gaps
    // of 30 and a player's line of 140, that is 30 + 10 * 130 = 1330, plus the 40 by which the
    // player's line is taller: 1370.
    scrollRect->content->SetHeight(GetRowPosition(0) + player->GetHeight() - bots.front()->GetHeight());
}

// Heights

float VYKLeaguesHubLeaderboardListView::GetRowPosition(int rank) const
{
    const float space = spaceBetweenListItemParticipants;
    // The last rank lies one gap above the lower edge. With 10 participants, lines of 100 and gaps
    // of 30, rank 10 is at 30 and rank 9 at 160.
    return space + static_cast<float>(numParticipants - rank) * (bots.front()->GetHeight() + space);
}

float VYKLeaguesHubLeaderboardListView::GetBotPosition(int rank, int playersRank) const
{
    const float lift = rank < playersRank ? player->GetHeight() - bots.front()->GetHeight() : 0;
    return GetRowPosition(rank) + lift;
}

// When the player climbs from 7 to 4, the bots now at 5, 6 and 7 are the ones passed. If the
// player stayed or fell, the range is empty. Hidden lines may still carry old ranks, so they are
// ruled out first.
bool VYKLeaguesHubLeaderboardListView::IsOvertaken(const Line& bot) const
{
    return bot.object().isActiveSelf() && bot.GetRank() > player->GetRank() &&
           bot.GetRank() <= player->GetPreviousRank();
}

// An overtaken bot was one rank better before, so it goes back one row. In a climb from 7 to 4 the
// bots now at 5, 6 and 7 lie in rows 4, 5 and 6, which leaves row 7 to the player. The lift is
// therefore measured against the player's previous rank.
float VYKLeaguesHubLeaderboardListView::GetPositionBeforeAnimation(const Line& bot) const
{
    return GetBotPosition(IsOvertaken(bot) ? bot.GetRank() - 1 : bot.GetRank(), player->GetPreviousRank());
}

void VYKLeaguesHubLeaderboardListView::PositionLeaderboardParticipants()
{
    for (const Ref<Line>& bot : bots)
        bot->SetItemViewPosition(GetFinalPosition(*bot));
    player->SetItemViewPosition(GetRowPosition(player->GetRank()));
}

void VYKLeaguesHubLeaderboardListView::PositionLeaderboardParticipantsBeforeAnimation()
{
    for (const Ref<Line>& bot : bots)
        bot->SetItemViewPosition(GetPositionBeforeAnimation(*bot));
    player->SetItemViewPosition(GetRowPosition(player->GetPreviousRank()));
}

// Scrolling

void VYKLeaguesHubLeaderboardListView::ScrollToPlayer(bool forceScrollBottom)
{
    constexpr int LAST_RANK_NEAR_THE_TOP = 5;
    // With 20 participants, ranks 16 to 20 show the end, 1 to 5 the top, and 6 to 15 are centred.
    // The end is tested first, so in a small tier it wins over the top. A player who was last gets
    // the end whatever the new rank, as the climb begins there.
    const bool isNearTheEnd = player->GetRank() > numParticipants - PLAYER_INDEX_AUTO_SCROLL_CUTOFF ||
                              player->GetPreviousRank() == numParticipants;
    // Stopped first, so that a scroll still under way does not carry the list off its new
    // position.
    scrollRect->StopMovement();
    if (forceScrollBottom || isNearTheEnd)
        scrollRect->SetVerticalNormalizedPosition(0);
    else if (player->GetRank() <= LAST_RANK_NEAR_THE_TOP)
        scrollRect->SetVerticalNormalizedPosition(1);
    else
        scrollRect->AutoPositionToItem(player->rect(), {0, player->GetHeight() / 2}, /*center*/ true);
}

bool VYKLeaguesHubLeaderboardListView::IsPlayerCoveredByFooterPopUp(const KVNLayout& layout) const
{
    constexpr int NUM_COVERED_RANKS = 3;
    const bool isPhoneSideways =
        layout.device == LayoutDevices::Phone && layout.orientation == LayoutOrientations::Landscape;
    // With 20 participants, rank 17 is the first that counts as covered.
    return !isPhoneSideways && player->GetRank() >= numParticipants - NUM_COVERED_RANKS;
}

// Each step scales the position of that moment, not the one at the start: from 0.8 a factor of
// 0.25 gives 0.6, and 0.5 then gives 0.3. A factor of 1 ends at 0, the lower end, and the clamp
// keeps a larger one from turning the position negative. The tween holds its own reference to the
// scroll view and checks it, as it may outlive the list.
std::shared_ptr<KVNTweenerBase> VYKLeaguesHubLeaderboardListView::ScrollLeaderboardToTopOfFooter()
{
    return std::make_shared<KVNGenericTweener>(
        [view = scrollRect](float factor, bool)
        {
            if (view)
                view->SetVerticalNormalizedPosition(
                    view->normalizedPosition().y * (1 - std::clamp(factor, 0.0f, 1.0f)));
        },
        TweenSettings{.duration = 1});
}
