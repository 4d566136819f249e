/*
 * Ties the framework's leagues to SeasonsGame and adds the player's avatar. When a league deal
 * ends, HandleGameEnded books the points at once and notes that a result is due. ShowResults opens
 * the screen for it once the game's end flow has finished, and the base class is told when that
 * screen is left. The avatar is kept and saved as an id, and looked up in the scene's list
 * whenever its picture or position is needed.
 */
#include "seasons/SeasonsLeaguesManager.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/data/Fields.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "progression/avatars/VYKAvatarSelectorController.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsLeagueResults.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(SeasonsLeaguesManager);

namespace
{
constexpr const char* AVATAR_KEY = "SeasonsAvatar";
}  // namespace

SeasonsLeaguesManager::SeasonsLeaguesManager() : VYKLeaguesManager(std::make_unique<VYKLeaguesUIManager>()) {}

void SeasonsLeaguesManager::DeclareFields(FieldList& fields)
{
    VYKLeaguesManager::DeclareFields(fields);
    fields.Need("resultsScreen", &SeasonsLeaguesManager::resultsScreen);
    fields.Need("avatars", &SeasonsLeaguesManager::avatars);
}

void SeasonsLeaguesManager::DoCreate()
{
    VYKLeaguesManager::DoCreate();
    // Without an app manager there is nothing to listen to, and the step is left out.
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        app->OnLaunchedWithUrl.AddListener(&VYKLeaguesManager::AttemptRestoreFromUrl);
}

void SeasonsLeaguesManager::DoFirstUpdate()
{
    VYKLeaguesManager::DoFirstUpdate();
    SeasonsGame::instance()->onGameDealt.Subscribe(this, &SeasonsLeaguesManager::HandleGameDealt);
    SeasonsGame::instance()->onGameEnded.Subscribe(this, &SeasonsLeaguesManager::HandleGameEnded);
    SeasonsGame::instance()->onEndGameFlowFinished.Subscribe(this, &SeasonsLeaguesManager::ShowResults);
}

void SeasonsLeaguesManager::DealNextLeaguesGame()
{
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::League);
}

bool SeasonsLeaguesManager::IsLeaguesGameActive() const
{
    // Without a game object the answer is no rather than a null access.
    const Ref<SeasonsGame> game = SeasonsGame::instance();
    return game && game->currentDeal() == SeasonsGame::Deal::League;
}

/// The points are booked with the win. What follows only shows them.
void SeasonsLeaguesManager::HandleGameEnded(bool isWon, KVNSequenceQueue&)
{
    // This test works because SeasonsGame calls its listeners before it sets the deal back to
    // Deal::None.
    if (!IsLeaguesGameActive())
        return;
    // The bot's fixed 1 lies between the two human scores: a win is 2 against 1, a loss 0 against
    // 1, and a tie cannot occur.
    const SeasonsScore human(isWon ? 2 : 0, /*isHuman*/ true), bot(1, /*isHuman*/ false);
    // The array points to locals, which end with this method.
    UpdateLeaguesPointsForGameResult(std::array<const VYKILeaguesPlayer*, 2>{&human, &bot});
    OnLeaguesGameCompleted();
    isShowingResults = true;
    // Kept because onEndGameFlowFinished carries no result of its own.
    hasWon = isWon;
}

void SeasonsLeaguesManager::ShowResults()
{
    // The event follows plain and goal games too, so the flag tells whether a league result is
    // waiting.
    if (!isShowingResults)
        return;
    auto& results = KVNUIManager::instance()->InstantiateMultiLayoutUI<SeasonsLeagueResults>(resultsScreen);
    // The points are read only now, after HandleGameEnded has booked this game.
    results.Show(hasWon, GetHumanPlayerParticipantData()->pointsReceivedInLastGame,
        WhileAlive(this,
            [this]
            {
                // Cleared before the base class goes on, so that whatever it starts finds no
                // result waiting.
                isShowingResults = false;
                OnEndGameFlowFinishedForLeaguesDeal();
            }));
}

// The player

std::string SeasonsLeaguesManager::GetUsersCurrentName() const
{
    return Get(LocKey::VYK_LEAGUES_PARTICIPANT_NAME_YOU);
}

std::ptrdiff_t SeasonsLeaguesManager::FindAvatar() const
{
    // Compares each avatar's unique id with the stored one. With ids 4, 7 and 9 and a stored 7 the
    // position is 1; an id that is not in the list falls back to 0, the first avatar.
    const auto found = std::ranges::find(avatars, avatarId, &VYKAvatarDefinition::GetUniqueID);
    return found == avatars.end() ? 0 : found - avatars.begin();
}

SpritePtr SeasonsLeaguesManager::GetUsersCurrAvatar() const
{
    // FindAvatar gives 0 for an empty list as well, and at() would throw then, so the scene must
    // list at least one avatar.
    return avatars.at(static_cast<std::size_t>(FindAvatar())).GetAvatarSprite();
}

SpritePtr SeasonsLeaguesManager::GetAvatarForUniqueBotId(int uniqueId) const
{
    const VYKLeaguesParticipantDefinition* bot = FindParticipantDefinitionFromConfig(uniqueId);
    // An id without a definition gives no sprite.
    return bot ? bot->GetAvatar() : nullptr;
}

void SeasonsLeaguesManager::ShowAvatarSelectorView()
{
    VYKStandardUIManager& screens = *VYKStandardUIManager::vykInstance();
    auto& selector = screens.InstantiateMultiLayoutUI<VYKAvatarSelectorController>(
        screens.lazyLoadingDefinitions().avatarSelectorPath);
    selector.LoadWithAvatarDefinitions(avatars);
    // The selector is given a position in the list, whereas the value from its done button is
    // stored as a unique id.
    selector.SetData(static_cast<int>(FindAvatar()));
    selector.SetEditNameVisible(false);
    // Both buttons get a copy of this lambda, as the local is gone by the time they are pressed.
    // The selector is captured as the view itself.
    const auto leave = [&selector] { KVNUIManager::instance()->DismissView(selector); };
    selector.SetOnBackButtonPressed(leave);
    selector.SetOnDoneButtonPressed(
        [this, leave](int chosenId)
        {
            avatarId = chosenId;
            // Must follow the assignment, so that a hub asking for the user's avatar gets the new
            // one.
            GetUIManager().RefreshHubUI(/*shouldScrollToPlayer*/ false, /*needsToPlayRankAnimation*/ false);
            leave();
        });
    screens.ShowView(selector);
}

void SeasonsLeaguesManager::SaveMyData(KVNIStorageWriter& writer)
{
    VYKLeaguesManager::SaveMyData(writer);
    writer.SetInt(AVATAR_KEY, avatarId);
}

void SeasonsLeaguesManager::LoadMyData(KVNIStorageReader& reader)
{
    // Read before the base class loads, so that the saved avatar is already known if loading asks
    // for it. A save without the key gives 0.
    avatarId = reader.GetInt(AVATAR_KEY, 0);
    VYKLeaguesManager::LoadMyData(reader);
}
