#pragma once

#include <memory>
#include <vector>

#include "leagues/screens/VYKLeaguesHubLeaderboardLineItemView.h"
#include "presentation/layouts/KVNLayout.h"

class ScrollView;

/// The standings in the player's tier: a line for each participant, the player's in a look of its own.
///
/// It places the lines itself, counted from the lower edge of the scrolled content, so that they can pass each other.
class VYKLeaguesHubLeaderboardListView : public Component
{
public:
    using Line = VYKLeaguesHubLeaderboardLineItemView;

    /// From so many lines above the end on the list shows its end.
    static constexpr int PLAYER_INDEX_AUTO_SCROLL_CUTOFF = 5;

    static void DeclareFields(FieldList& fields);

    /// Before the animation everybody still lies where the player saw them last.
    void Populate(bool positionsBeforeAnimation);
    Line& GetLeaderboardPlayer() const { return *player; }
    const std::vector<Ref<Line>>& GetLeaderboardBots() const { return bots; }
    void SetAllButtonsInteractable(bool interactable) { player->SetAllButtonsInteractable(interactable); }

    void PositionLeaderboardParticipants();
    void PositionLeaderboardParticipantsBeforeAnimation();
    /// By the player, since the player looked.
    bool IsOvertaken(const Line& bot) const;
    float GetRowPosition(int rank) const;
    float GetFinalPosition(const Line& bot) const { return GetBotPosition(bot.GetRank(), player->GetRank()); }
    float GetPositionBeforeAnimation(const Line& bot) const;

    void ScrollToPlayer(bool forceScrollBottom);
    bool IsPlayerCoveredByFooterPopUp(const KVNLayout& layout) const;
    /// Not started yet.
    std::shared_ptr<KVNTweenerBase> ScrollLeaderboardToTopOfFooter();

private:
    Line& GetBotLine(std::size_t index);
    /// Lines above the player's make room for it where it is taller.
    float GetBotPosition(int rank, int playersRank) const;
    void FitContent();

    float spaceBetweenListItemParticipants = 30;
    /// The first one is the model for all that are added.
    std::vector<Ref<Line>> bots;
    Ref<Line> player;
    Ref<ScrollView> scrollRect;

    int numParticipants = 0;
};
