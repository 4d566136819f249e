#pragma once

#include "engine/data/Template.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "progression/avatars/VYKAvatarDefinition.h"

class KVNSequenceQueue;

/// How one of the two players of a league game has ended.
struct SeasonsScore : VYKILeaguesPlayer
{
    SeasonsScore(int score, bool isHuman) : score(score), isHuman(isHuman) {}
    int GetTotalScore() const override { return score; }
    bool IsHumanPlayer() const override { return isHuman; }

    int score;
    bool isHuman;
};

/// The toy's leagues: Win beats the opponent, Lose doesn't.
class SeasonsLeaguesManager : public VYKLeaguesManager
{
public:
    SeasonsLeaguesManager();
    static void DeclareFields(FieldList& fields);

    void DealNextLeaguesGame() override;
    bool IsLeaguesGameActive() const override;
    bool IsCurrentDealLeaguesGame() const override { return isShowingResults || IsLeaguesGameActive(); }

    void ShowAvatarSelectorView() override;
    std::string GetUsersCurrentName() const override;
    SpritePtr GetUsersCurrAvatar() const override;
    SpritePtr GetAvatarForUniqueBotId(int uniqueId) const override;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void HandleGameDealt() { isShowingResults = false; }
    void HandleGameEnded(bool isWon, KVNSequenceQueue& endGameFlow);
    void ShowResults();
    std::ptrdiff_t FindAvatar() const;

    TemplatePath resultsScreen;
    /// What the player may look like; at first like the first one.
    std::vector<VYKAvatarDefinition> avatars;
    int avatarId = 0;

    /// From the end of a league game until the standings are shown.
    bool isShowingResults = false;
    bool hasWon = false;
};
