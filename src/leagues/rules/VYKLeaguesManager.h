#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/time/KVNDateTime.h"
#include "device/services/Parameters.h"
#include "leagues/rules/VYKILeaguesPlayer.h"
#include "leagues/rules/VYKILeaguesScreens.h"
#include "leagues/rules/VYKLeaguesAudioHooks.h"
#include "leagues/rules/VYKLeaguesConfiguration.h"
#include "leagues/rules/VYKLeaguesLeaderboard.h"

class VYKLeaguesFramletDefinitions;

/// The rules of the leagues: what a game is worth, who plays in the next one, and who moves up. All opponents are bots,
/// and all of it happens on the device.
///
/// A game derives from it, hands it a `VYKLeaguesUIManager`, and supplies the games and the player's name and face. In
/// between it
///
///     1. deals when `DealNextLeaguesGame` asks for it, against `GetActiveOpponentParticipants`
///     2. tells the end with `UpdateLeaguesPointsForGameResult` and `OnLeaguesGameCompleted`
///     3. opens the standings with `OnEndGameFlowFinishedForLeaguesDeal`, once its own results have gone
class VYKLeaguesManager : public KVNSingletonManagerBehaviour<VYKLeaguesManager>
{
public:
    using ParticipantDefinitions = VYKLeaguesLeaderboard::ParticipantDefinitions;

    // The ranks of good opponents, counted from the player's.
    static constexpr int IDEAL_RANK_ABOVE_MIN = -5, IDEAL_RANK_ABOVE_MAX = -3;
    static constexpr int IDEAL_RANK_BELOW_MIN = 1, IDEAL_RANK_BELOW_MAX = 5;
    /// How far a bot's first points may lie from their place in the row, as a share of its step.
    static constexpr float POINTS_VARIANCE_RATIO = 0.5f;

    static void DeclareFields(FieldList& fields);
    explicit VYKLeaguesManager(std::unique_ptr<VYKILeaguesScreens> screens) : uiManager(std::move(screens)) {}

    /// Whoever wants something of the leagues asks first.
    static bool IsLeaguesEnabled();
    virtual bool IsLeaguesAvailable() const { return true; }

    // What the game supplies
    virtual bool CanForfeitLeaguesGame() const { return false; }
    virtual void ForfeitLeaguesGame() {}
    virtual void DealNextLeaguesGame() = 0;
    virtual void ResumeGame() {}
    /// A league game has begun and waits to be ended.
    virtual bool IsLeaguesGameActive() const = 0;
    /// The board that is there, be it won already, belongs to a league game.
    virtual bool IsCurrentDealLeaguesGame() const = 0;
    virtual void ShowAvatarSelectorView() = 0;
    virtual std::string GetUsersCurrentName() const = 0;
    virtual SpritePtr GetUsersCurrAvatar() const = 0;
    virtual SpritePtr GetAvatarForUniqueBotId(int uniqueId) const = 0;

    // The player's tier
    const VYKLeaguesTierDefinition& GetCurrentLeagueTier() const { return TierAt(humanPlayerCurrentLeagueTier); }
    const VYKLeaguesTierDefinition& GetPreviousLeagueTier() const { return TierAt(humanPlayerCurrentLeagueTier - 1); }
    /// The one that the player still believes to be in while the step up is not shown yet.
    const VYKLeaguesTierDefinition& GetLastSeenLeagueTier() const;
    int GetCurrentLeagueTierId() const { return humanPlayerCurrentLeagueTier; }
    const Phrase& GetCurrentLeagueTierName() const { return GetCurrentLeagueTier().tierTitle; }
    const ParticipantDefinitions& GetSpecialBots() const { return GetCurrentLeagueTier().GetSpecialBotDefinitions(); }
    bool IsTierMaxLeague(int tier) const;
    bool IsAtMaxLeagueTier() const { return IsTierMaxLeague(humanPlayerCurrentLeagueTier); }
    bool IsAtMinLeagueTier() const { return humanPlayerCurrentLeagueTier == 0; }
    int GetNumParticipantsInLeagueTier(int tier) const { return IsTierMaxLeague(tier) ? 20 : 10; }
    int NUM_PARTICIPANTS_IN_LEAGUE_TIER() const { return GetNumParticipantsInLeagueTier(humanPlayerCurrentLeagueTier); }
    int NUM_PROMOTED_BOTS_ADDED() const { return IsAtMaxLeagueTier() ? 8 : 4; }

    // Points
    int GetPreviousPointsToCompleteTier() const { return GetPointsRequiredToReachTier(humanPlayerCurrentLeagueTier); }
    int GetPointsRequiredToReachTier(int tier) const;
    int GetRequiredProgressForNextTier() const { return GetCurrentLeagueTier().pointsToCompleteTier(); }
    /// From 0 to 1.
    float GetPercentageProgressForNextTier() const;
    Phrase GetProgressForNextTierFormattedText() const;
    int GetPlayerCurrentPoints() const { return human().currentPoints; }
    void UpdateHumanPlayerHighestRatingIfNeeded();
    int GetPlayersHighestEarnedRating() const { return humanPlayerHighestRatingEarned; }
    void ResetPlayersHighestEarnedRating() { humanPlayerHighestRatingEarned = 0; }
    Phrase GetPlayerHighestEarnedTierName() const;

    // The leaderboard. Everybody in it exists once: a change shows wherever the same participant is asked for.
    const VYKLeaguesParticipantPtr& GetHumanPlayerParticipantData() const { return leaderboard.human(); }
    /// Counted from 1; null when there is none.
    VYKLeaguesParticipantPtr GetActiveParticipant(int position) const
    {
        return leaderboard.GetActiveParticipant(position);
    }
    void UpdateRanking() { leaderboard.UpdateRanking(); }
    // The player has seen how things stand.
    void UpdatePreviousPoints() { leaderboard.UpdatePreviousPoints(); }
    void UpdatePreviousRanks() { leaderboard.UpdatePreviousRanks(); }
    void RefreshPointsAndRanks();
    void RefreshIsPromoting() { leaderboard.RefreshIsPromoting(); }

    // Bots as new participants: never met, left behind, moved up before the player, and the special ones of the tier
    VYKLeaguesParticipants GetUnseenBotsData() const { return leaderboard.GetUnseenBotsData(); }
    VYKLeaguesParticipants GetSeenBotsData() const { return leaderboard.GetSeenBotsData(); }
    VYKLeaguesParticipants GetPromotedBotsData() const { return leaderboard.GetPromotedBotsData(); }
    VYKLeaguesParticipants GetSpecialBotsData() const
    {
        return VYKLeaguesLeaderboard::CreateParticipants(GetSpecialBots());
    }

    // Moving up
    bool ShouldPromoteParticipant(const VYKLeaguesParticipantData& participant) const;
    void PromoteBots() { leaderboard.PromoteBots(); }
    /// As many tiers as the points are good for.
    virtual void PromoteLeaguesTier();
    void UpdateLeaguesPromotionParticipantLogic();
    void UpdateLeaguesPromotionDataAndDisplayPopup();
    /// For a step up that the player never saw, since the game was closed before. True when it is shown now.
    bool CheckForMissedPromotionFlow();

    // A league game
    /// The player first. They are chosen as soon as the game before is over.
    const VYKLeaguesParticipants& GetActiveParticipants() const { return activeLeaguesPlayers; }
    VYKLeaguesParticipants GetActiveOpponentParticipants() const;
    /// Null when there is none.
    VYKLeaguesParticipantPtr GetActiveLeaguesPlayer(int index) const;
    /// One for each opponent.
    std::vector<VYKLeaguesBotParametersPtr> GetBotsForNewGame() const;
    virtual std::vector<VYKLeaguesBotParametersPtr> GetRandomBotParameters(int num) const;
    void UpdateLeaguesPointsForGameResult(VYKLeaguesPlayers players);
    void OnLeaguesGameCompleted();
    void OnEndGameFlowFinishedForLeaguesDeal();
    /// False once after a restore.
    bool ShouldShowAdForDeal();
    /// What that player earns by such a result.
    int GetPointsForPlayer(const VYKILeaguesPlayer& player, VYKLeaguesPlayers players) const;
    int GetPointsForGameResultPlacement(int placement) const;
    /// The active participants from the winner to the last. None, which is logged, when one of them has no score.
    virtual VYKLeaguesParticipants GetRankedLeaguesPlayersByTotalScores(VYKLeaguesPlayers players) const;
    /// -1 when it is not among them.
    virtual int GetPlacementByPlayerFromRankedLeaguesPlayers(
        const VYKLeaguesParticipantData& player, const VYKLeaguesParticipants& ranked) const;
    static int GetPlayerIndex(const VYKILeaguesPlayer& playerToFind, VYKLeaguesPlayers allPlayers);
    void GetNewActiveLeaguesPlayers();
    /// For a game that chooses them itself.
    void SetActivePlayers(VYKLeaguesParticipants players) { activeLeaguesPlayers = std::move(players); }
    bool IsIdealPlayerForNextGame(const VYKLeaguesParticipantData& participant) const;

    // What the bots do by themselves
    void UpdateDailyBotProgressIfNeeded();
    void MarkBotUpdateAsHavingHappenedToday();

    // A tier that support gives back by a link
    /// A link that comes before the first update, or during a league game, waits.
    static void AttemptRestoreFromUrl(const std::string& url);

    // Screens
    VYKILeaguesScreens& GetUIManager() const { return *uiManager; }
    const Ref<VYKLeaguesFramletDefinitions>& GetLeaguesFramletDefs() const { return leaguesFramletDefs; }
    const VYKLeaguesConfiguration& GetLeaguesConfiguration() const { return *leaguesConfiguration; }
    /// Explains the leagues to those who see them for the first time.
    void ShowLeaguesInfoPopupIfNeeded();
    bool IsLeaguesInfoPopupDue() const { return autoShowLeaguesInfoPopup; }

    // Sounds. Without hooks the leagues are silent, which is logged.
    const VYKLeaguesAudioHooks* GetAudioHooks() const;
    void PlayAudio(LeaguesAudioType type) const;
    void PlayAudioIndex(LeaguesAudioType type, int index, bool repeatLastElement) const;

    // Analytics
    virtual void LogLeaguesHubUIShown();
    virtual void LogLeaguesFTUEShown();
    virtual void LogLeaguesPromoted();
    virtual void LogDismissLeaguesPromotedPopup();
    virtual void LogPromoteLeaguesTier();
    /// For the game's own events.
    virtual void PopulateTreasureDataParameters(Columns& columns) const;

    const VYKLeaguesParticipantDefinition* FindParticipantDefinitionFromConfig(int uniqueId) const;

    // Set by the scene
    Ref<VYKLeaguesConfiguration> leaguesConfiguration;
    Ref<VYKLeaguesAudioHooks> leaguesAudioHooks;
    Ref<VYKLeaguesFramletDefinitions> leaguesFramletDefs;

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override { ApplyParkedRestore(); }
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    /// Fills the empty places from the lists, the first list first, and removes those that stay empty. Each list is
    /// shuffled before it is used for the first time.
    virtual void AssignLeaguesPlayers(VYKLeaguesParticipants& newLeaguesPlayers,
        std::vector<VYKLeaguesParticipants>& prioritizedPlayerLists, std::vector<bool>& didShufflePlayerList,
        const VYKLeaguesParticipants& invalidatedPlayers);
    /// In their order, as far as there are empty places.
    static void AssignLeaguesPlayersFromAvailablePlayerSet(VYKLeaguesParticipants& newLeaguesPlayers,
        const VYKLeaguesParticipants& availablePlayers, const VYKLeaguesParticipants& invalidatedPlayers);

private:
    struct RestoreRequest
    {
        std::string tier, hash;
    };

    VYKLeaguesParticipantData& human() const { return *leaderboard.human(); }
    /// The nearest one that there is.
    const VYKLeaguesTierDefinition& TierAt(int tier) const;

    // What the bots do by themselves
    void SimulateDailyBotProgressGame();
    int NumGamesToSimulate() const;
    void AwardPoints(const VYKLeaguesParticipants& ranked) const;
    void CheckForWeeklyGrandMasterTierBotReplacement();
    void ScheduleWeeklyGrandMasterBotReplacement();
    bool IsActivePlayer(const VYKLeaguesParticipantData& participant) const;

    void LoadActivePlayers(KVNIStorageReader& reader);

    // The restore link
    void ApplyParkedRestore();
    void AttemptLeaguesRestoreFromUrl(const RestoreRequest& request);
    void RestoreTier(int tier);

    std::unique_ptr<VYKILeaguesScreens> uiManager;

    int humanPlayerCurrentLeagueTier = 0;
    VYKLeaguesLeaderboard leaderboard{*this};
    VYKLeaguesParticipants activeLeaguesPlayers;

    KVNDateTime lastDailyBotProgressDateTime, scheduledWeeklyGrandMasterBotReplacementDateTime;
    int numGamesPlayedSinceLastDailyBotProgression = 0;
    int humanPlayerHighestRatingEarned = 0;
    /// What a new player starts with.
    bool shouldAutoShowLeaguesInfoPopup = true;
    bool autoShowLeaguesInfoPopup = true;

    std::optional<RestoreRequest> parkedRestore;
    bool hasJustBeenRestored = false;
    bool hasBeenInitialized = false;
};
