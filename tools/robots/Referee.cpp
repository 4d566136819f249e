/*
 * Holds the running game against its save and its picture, and throws at the first thing that
 * disagrees. `CheckSave` loads the save into a second model and leaves the comparison to
 * `CheckSameGame`, while `CheckPicture` goes through the cats one by one. The checks for prompts,
 * requests and loading look at the screens and the test server instead of the board. Earnings are
 * counted at one moment and compared with a later count; keeping the earlier one is up to the
 * caller.
 */
#include "robots/Referee.h"

#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/save/KVNPrefbook.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "events/goals/VYKGoalsManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNLoadingIndicator.h"
#include "presentation/screens/KVNUIManager.h"
#include "progression/levels/VYKProgressionManager.h"
#include "robots/BoardPlayer.h"
#include "robots/TestServer.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
using CatPosition = NimbrelGameModel::CatPosition;

// A negative index means that the message stands alone. With an index it is the end of a sentence:
// 3 and "is pale" give "Cat 3 is pale".
void Check(bool isRight, std::string_view otherwise, int catIndex = -1)
{
    if (!isRight)
        throw std::runtime_error((catIndex < 0 ? "" : FormatText("Cat {0} ", catIndex)) + std::string(otherwise));
}

void CheckCat(const NimbrelGameView& view, const NimbrelGameModel& game, int catIndex)
{
    const CatPosition& position = game.catPositions()[catIndex];
    const NimbrelSkinController& cat = view.CatAt(catIndex);
    // The model decides between bar and board, and the view then tells where such a cat belongs
    // and how big it is there. A cat that the view has left in the other place fails on the
    // distance.
    const Vector3 place = position.isInBar ? view.GetWorldPositionForCatBarCell(catIndex)
                                           : view.GetWorldPositionForBoardCell(position.xCoord, position.yCoord,
                                                 view.GetCatZDepthFromZCoord(position.zCoord));
    const Vector3 scale = position.isInBar ? view.GetCatBarCellScale() : view.GetCatBoardScale();

    Check(cat.object().isActiveSelf() && cat.catType() == game.board()->cats[catIndex].type, "is not there", catIndex);
    Check(glm::distance(cat.object().position(), place) < 0.01f, "is not in its place", catIndex);
    Check(glm::distance(cat.object().localScale(), scale) < 0.01f, "has the wrong size", catIndex);
    // Only a cat that is still in the bar when the game is won may be translucent.
    Check(cat.skinInterface()->meshRenderer()->GetComponent<RigPlayer>()->color().a == 1 ||
              (position.isInBar && game.IsGameWon()),
        "is pale", catIndex);
    // Compared exactly, unlike place and size: a turn that ends merely close to none fails.
    Check(cat.object().localRotation() == Quaternion(1, 0, 0, 0), "lies askew", catIndex);
    // The two must be opposites: a cat in the bar hides its silhouette, and a cat on the board
    // leaves it visible in its cell.
    Check(view.catBar().activeCatCells()[catIndex]->isSilhouetteVisible() != position.isInBar,
        "disagrees with its silhouette", catIndex);
    // This works both ways: a calm cat in an invalid position is as wrong as an angry one in a
    // valid position.
    Check((cat.activeAnimation() == CatAnimationState::Angry) ==
              (view.GetVisualStatusForCat(catIndex) == NimbrelGameModel::CatStatus::InvalidPosition),
        "is in the wrong mood", catIndex);
}
}  // namespace

void Referee::CheckSameGame(const NimbrelGameModel& game, const NimbrelGameModel& other)
{
    Check(game.boardID() == other.boardID(), "The board is another one");
    Check(game.GetMoveCount() == other.GetMoveCount(), "The number of moves differs");
    for (int catIndex = 0; catIndex < std::ssize(game.catPositions()); ++catIndex)
    {
        // `at` throws when the other game has fewer cats. Coordinates count only for a cat on the
        // board, so two cats in the bar agree whatever theirs are.
        const CatPosition &one = game.catPositions()[catIndex], &two = other.catPositions().at(catIndex);
        Check(one.isInBar
                  ? two.isInBar
                  : !two.isInBar && one.xCoord == two.xCoord && one.yCoord == two.yCoord && one.zCoord == two.zCoord,
            "lies elsewhere in the saved game", catIndex);
    }
}

void Referee::CheckSave(const BoardPlayer& board)
{
    // Before the first board is there, nothing can be compared.
    if (!board.game().board())
        return;
    KVNPrefbook save = BoardPlayer::ReadSave();
    // A save without this key reads as a game that is over, which is right only while none is in
    // progress.
    Check(save.GetBool("GameLogic_Game_In_Progress", false) == board.logic().isGameInProgress(),
        "The save doesn't know whether the game is over");
    // Exactly one of the two must hold: a game is either won or still in progress.
    Check(board.game().IsGameWon() != board.logic().isGameInProgress(), "The game doesn't know whether it is won");

    NimbrelGameModel saved(NimbrelCatManager::instance()->catDataDefinitions());
    saved.LoadMyData(save);
    // The id is compared before the running game's board is handed over, so that it is the save's
    // own word that counts.
    Check(saved.boardID() == board.game().boardID(), "The save has another board");
    saved.InitializeGameWithBoard(board.game().board());
    CheckSameGame(board.game(), saved);
}

void Referee::CheckPicture(const BoardPlayer& board)
{
    NimbrelGameView& view = board.view();
    if (!board.game().board())
        return;
    // Compares the addresses: an equal copy of the game would not do, as it would miss the next
    // move.
    Check(view.gameModel().get() == &board.game() && view.isBoardVisible(), "Another game is shown");
    Check(view.board().object().localPosition() == Vector3(0), "The board is not in its place");
    Check(!view.heldCat(), "A cat hangs in the air");
    for (int catIndex = 0; catIndex < view.numCats(); ++catIndex)
        CheckCat(view, board.game(), catIndex);
}

void Referee::CheckPrompts(const RobotPlayer& robot)
{
    const KVNUIManager& screens = *KVNUIManager::instance();
    // Null when the topmost view is no message box, and then both checks below pass.
    const auto* box = dynamic_cast<const VYKMessageBoxController*>(screens.GetTopDisplayedView());
    Check(!box || box == screens.GetShowingUI<VYKMessageBoxController>(), "Two boxes ask at once");
    // A menu that is on its way out asks nothing any more.
    const bool isMenuAsking = screens.IsShowingUI<VYKPlayMenuController>() && robot.Sees("playMenu");
    // A box over the play menu is accepted while the box is still animating.
    Check(!box || screens.IsViewAnimating(*box) || !isMenuAsking, "A box and the play menu ask at once");
}

void Referee::CheckRequests()
{
    // Goes through all that the server has kept so far, so whoever empties that list must call
    // this first.
    for (const TestServer::Request& request : TestServer::Received())
        Check(request.url.starts_with("https:"), "A request was sent in the clear: " + request.url);
}

bool Referee::IsLoading(const RobotPlayer& robot)
{
    // Indicators in inactive objects are asked too, so one that is loading counts even while it is
    // hidden.
    const auto indicators = robot.world.root().GetComponentsInChildren<KVNLoadingIndicator>(/*includeInactive*/ true);
    return std::ranges::any_of(indicators, &KVNLoadingIndicator::IsLoading);
}

Referee::Earnings Referee::CountEarnings()
{
    // A manager that doesn't exist yet leaves its names out, instead of counting as zero.
    // `CheckEarnings` takes a name that has vanished for a loss, so a later count needs at least
    // the managers of the earlier one.
    Earnings earnings;
    if (VYKProgressionManager::IsInitialized())
        earnings["XP"] = static_cast<std::int64_t>(VYKProgressionManager::instance()->GetTotalPlayerExp());
    if (VYKDailyChallengeManager::IsInitialized())
    {
        const VYKDailyChallengeArchives& days = VYKDailyChallengeManager::instance()->archives();
        earnings["crowns"] = days.GetTotalNumOfCompletedChallenges();
        earnings["jewelled crowns"] = days.GetTotalNumOfCompletedOnTimeChallenges();
    }
    if (const auto goals = VYKGoalsManager::instance())
        earnings["goals"] = goals->numTotalGoalsWon();
    if (const auto events = VYKWeeklyEventsManager::instance())
        earnings["badges"] = events->archives().GetNumBadgesEarned();
    const NimbrelStatistics& statistics = NimbrelStatistics::instance();
    earnings["wins"] = statistics.totalWins();
    earnings["wins in a row"] = statistics.longestWinStreak();
    earnings["boards"] = statistics.numGamesPlayedEver();
    return earnings;
}

void Referee::CheckEarnings(const Earnings& before, const Earnings& now)
{
    // Only names from before are looked up: new ones are welcome, and an empty `before` passes. Of
    // 5 wins, 5 or 6 may be left, but 4 throws.
    for (const auto& [name, count] : before)
        if (const auto found = now.find(name); found == now.end() || found->second < count)
            throw std::runtime_error(FormatText("The player has lost {0}", name));
}
