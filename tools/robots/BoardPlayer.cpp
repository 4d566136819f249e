/*
 * Plays the game from outside, with a robot's finger on the screen, and reads the game's own model
 * to know where to put it. A save is prepared on the disk first, then the program is opened on it,
 * and frames pass until the game is ready. For a move, the model or a hint names a cat and a cell,
 * the view turns them into points, and the finger presses, moves and lifts. `finger` holds where
 * it is in between: grabbing sets it, and carrying goes on from there, so a cat must be grabbed
 * before its way can be reckoned.
 */
#include "robots/BoardPlayer.h"

#include "ads/KVNAdManager.h"
#include "board/NimbrelGameView.h"
#include "core/app/KVNAppSessionInfo.h"
#include "core/app/KVNInputManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNPrefbook.h"
#include "core/save/KVNSaveChain.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/system/ScreenCover.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"

using CatPosition = NimbrelGameModel::CatPosition;

// May be called repeatedly, as `WriteSave` and `OpenGame` both do: what is already consented to is
// left alone. The migration comes first, so that the questions below see its result.
void BoardPlayer::GiveConsent()
{
    KVNUserDataRightsFlagHandler& flags = KVNUserDataRightsFlagHandler::instance();
    flags.PerformGDPRConsentLogicMigration();
    if (!flags.GDPR_HasUserConsented())
    {
        flags.GDPR_UserConsentApproved();
        flags.GDPR_UserConsentAcknowledged();
    }
    if (!flags.CCPA_HasUserConsented())
    {
        flags.CCPA_UserConsentApproved();
        flags.CCPA_UserConsentAcknowledged();
    }
}

void BoardPlayer::OpenGame()
{
    GiveConsent();
    robot.Open(Settings::Text("firstScene"));
    // The instance is asked for first, because the game's logic may not exist during the first
    // frames.
    WaitUntil([this] { return NimbrelGameLogic::instance() && !robot.Sees("loading"); }, "the start");
}

KVNPrefbook BoardPlayer::ReadSave()
{
    // Writes still under way must reach the disk first, or an older state would be read.
    Engine::instance().fileWorker().Finish();
    KVNPrefbook save(std::make_shared<KVNSaveChain>(DataFolder::Path(), Settings::Text("saveKey")));
    save.LoadPrefs();
    return save;
}

void BoardPlayer::WriteSave(const std::string& boardID, const SaveChange& change)
{
    GiveConsent();
    // Starts from what is on the disk rather than from an empty save.
    KVNPrefbook save = ReadSave();
    save.BeginSave();
    KVNAppSessionInfo installation;
    installation.LoadMyData(save);
    installation.SaveMyData(save);
    for (const char* key : {"GameLogic_Game_In_Progress", "GameLogic_Has_Completed_Easy_FTUE",
             "GameLogic_Has_Completed_Hard_FTUE", "GameLogic_Has_Selected_Style"})
        save.SetBool(key, true);
    for (const char* key : {"GameLogic_Hard_Mode_FTUE_Offer_Needed", "GameLogic_Confirm_Placement_Popup_Needed"})
        save.SetBool(key, false);
    save.SetString("GameModel_Board_ID", boardID);
    save.SetInt("GameModel_Game_Type", static_cast<int>(GameType::Random));
    // Comes after the values above, so that the caller can override any of them, even the board.
    if (change)
        change(save);
    save.SavePrefs();
    // Waits for the writing to end, since `OpenGame` may start the program on this save right
    // away.
    Engine::instance().fileWorker().Finish();
}

void BoardPlayer::OpenGameOn(const std::string& boardID, const SaveChange& change)
{
    WriteSave(boardID, change);
    OpenGame();
}

// Needs a game that is already open, unlike `OpenGameOn`.
void BoardPlayer::Deal(const std::string& boardID)
{
    logic().LoadGame(
        logic().FindBoardWithID(boardID), GameType::Random, /*isGameReplayed*/ false, /*isHardMode*/ false);
    WaitForCats();
}

// There is no check for null: it may be called only once the game's logic exists, which `OpenGame`
// waits for.
NimbrelGameLogic& BoardPlayer::logic() const
{
    return *NimbrelGameLogic::instance();
}

NimbrelGameView& BoardPlayer::view() const
{
    return *NimbrelGameView::instance();
}

// Asked for anew at each call, so it is the model of the current game even after `Deal`.
const NimbrelGameModel& BoardPlayer::game() const
{
    return *logic().activeGameModel();
}

bool BoardPlayer::CanPlay() const
{
    return logic().isGameInProgress() && !logic().isDealing() && !KVNUIManager::instance()->IsViewDisplayed() &&
           !ScreenCover::current() && !robot.Sees("moreGames/promoCard") && !robot.Sees("canvas/blocker");
}

// Picks the cell of the cat's shape with the greatest merit and returns the middle of it.
Vector2 BoardPlayer::PlaceOfCat(int catIndex) const
{
    const CatPosition& position = game().catPositions().at(catIndex);
    // Goes from the cat's own cell to the board's and on to the other cat's. For a cat at (2, 1),
    // its cell (1, 0) is (3, 1) on the board; a higher cat at (3, 0) covers it if its own cell (0,
    // 1) is filled.
    const auto isHidden = [&](int x, int y)
    {
        for (int other = 0; other < view().numCats(); ++other)
            if (const CatPosition& upper = game().catPositions()[other];
                !upper.isInBar && upper.zCoord > position.zCoord &&
                game().GetCatShapeForCatIndex(other).SafeGetOrDefault(
                    position.xCoord + x - upper.xCoord, position.yCoord + y - upper.yCoord, false))
                return true;
        return false;
    };

    // Of a cat that hangs over the edge, the part on the board: the rest may be off the screen or under a button.
    const KVN2DBoolArray& shape = game().GetCatShapeForCatIndex(catIndex);
    Vector2 best{0};
    // Below the least merit, so that the first filled cell is taken even at 0, as for cats in the
    // bar.
    int bestMerit = -1;
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
        {
            // Being uncovered counts 2 and being on the board 1. So an uncovered cell beyond the
            // edge (2) beats a covered one on the board (1), and one that is both (3) beats all
            // others.
            const int merit = position.isInBar
                                  ? 0
                                  : 2 * !isHidden(x, y) + game().boardShape().SafeGetOrDefault(
                                                              position.xCoord + x, position.yCoord + y, false);
            if (shape.At(x, y) && merit > bestMerit)
                best = Vector2(x, y) + 0.5f, bestMerit = merit;
        }
    // Rows of a shape count downwards but the object's y goes up, hence the minus.
    return view().gameCamera().WorldToScreen(view().CatAt(catIndex).object().TransformPoint({best.x, -best.y, 0}));
}

// Relies on the board listing its cats in the same order as the model; `at` throws for an index
// beyond them.
Vector2Int BoardPlayer::SolutionCellOf(int catIndex) const
{
    const Board::BoardSolutionCatPosition& place = game().board()->cats.at(catIndex);
    return {place.xCoord, place.yCoord};
}

Vector2 BoardPlayer::FingerFor(Vector2 cell) const
{
    const Vector2 corner =
        Vector2(view().GetWorldPositionForBoardCell(0, 0, 0)) + cell * Vector2(1, -1) * view().GetCatBoardScale().x;
    return finger + corner - view().heldCat().value().corner();
}

// Looks before the first frame, so nothing passes when the condition already holds. Time is
// counted in frames of the game, not by the clock, so a slow machine doesn't run out of it sooner.
void BoardPlayer::WaitUntil(const std::function<bool()>& isThere, std::string_view what, float longestSeconds)
{
    for (float seconds = 0; !isThere(); seconds += RobotPlayer::FRAME_SECONDS)
    {
        if (seconds > longestSeconds)
            throw std::runtime_error("Waited in vain for " + std::string(what));
        robot.NextFrame();
        GetPastAd();
    }
}

// Does at most one tap per call. While a cover shows no close button yet, it does nothing, and
// `WaitUntil` asks again after the next frame.
void BoardPlayer::GetPastAd()
{
    if (ScreenCover::current() && robot.Sees("fullScreenAd/close"))
        robot.Tap("fullScreenAd/close");
    else if (!ScreenCover::current() && KVNAdManager::IsAnyAdShowing() && !robot.Sees("adLoading"))
        robot.Tap(Vector2(1));  // as anybody does to whom a game seems to hang
}

void BoardPlayer::WaitForCats()
{
    WaitUntil(
        [this] { return !logic().isDealing() && !view().IsAnyCatInTheAir() && !ScreenCover::current(); }, "the cats");
}

bool BoardPlayer::Grab(int catIndex)
{
    finger = PlaceOfCat(catIndex);
    robot.Press(finger);
    // The threshold times the dots per inch gives pixels, and a tenth more makes sure that it is
    // passed: 20 pixels become 22. Short of it, the touch would still be a tap.
    finger.y += 1.1f * KVNInputManager::instance()->dragTapDistanceThreshold * robot.engine.screen().dotsPerInch();
    robot.MoveTo(finger);
    return view().heldCat().has_value();
}

bool BoardPlayer::Carry(int catIndex, Vector2 cell, float seconds)
{
    if (!Grab(catIndex))
        return false;
    // Reckoned only after the grab, because `FingerFor` needs the held cat and the finger's
    // present place.
    const Vector2 from = finger, to = FingerFor(cell);
    // At least one step, so that the finger arrives even when `seconds` is 0. The last step has
    // the share 1 and ends exactly at the goal.
    const int steps = std::max(static_cast<int>(seconds / RobotPlayer::FRAME_SECONDS), 1);
    for (int step = 1; step <= steps; ++step)
        robot.MoveTo(finger = glm::mix(from, to, static_cast<float>(step) / static_cast<float>(steps)));
    return true;
}

void BoardPlayer::Drop(int catIndex, Vector2Int cell, float seconds)
{
    Carry(catIndex, cell, seconds);
    // Lifts even when no cat was caught, since `Grab` has put the finger down in any case.
    robot.Lift();
}

// Does one thing per call: it either taps a wrong cat or carries one from the bar. Callers repeat
// it.
void BoardPlayer::MakeGoodMove()
{
    WaitForCats();
    // First away with the uppermost cat that lies wrong, then on with any that is missing.
    std::optional<int> wrongCat;
    const std::vector<CatPosition>& positions = game().catPositions();
    // Wrong means on the board but not locked in place. The uppermost goes first, as no other
    // wrong cat can lie over the spot to tap.
    for (int catIndex = 0; catIndex < view().numCats(); ++catIndex)
        if (const CatPosition& position = positions[catIndex];
            !position.isInBar && !position.isLockedInPlace &&
            (!wrongCat || position.zCoord > positions[*wrongCat].zCoord))
            wrongCat = catIndex;
    if (wrongCat)
        return robot.Tap(PlaceOfCat(*wrongCat));

    // Asked for only when no wrong cat is left; `at` throws when there is no hint.
    const NimbrelHint hint = logic().hintManager().GetUsefulMovesList().at(0);
    // Cats of one type are interchangeable, so the first in the bar will do.
    for (int catIndex = 0; catIndex < view().numCats(); ++catIndex)
        if (positions[catIndex].isInBar && view().CatAt(catIndex).catType() == hint.catType)
            return Drop(catIndex, {hint.destinationX, hint.destinationY});
}

void BoardPlayer::PlaceCats(int count)
{
    // Taking a wrong cat away uses up one of the moves too. Stops early when the board is solved.
    for (int placed = 0; placed < count && logic().isGameInProgress(); ++placed)
        MakeGoodMove();
    WaitForCats();
}

void BoardPlayer::Solve()
{
    WaitUntil([this] { return CanPlay(); }, "a board");
    // Even a cat that lies wrong needs just two moves, one away and one to its place, so four for
    // each leave room for failed ones. With 7 cats, 28 moves are made before it gives up.
    for (int movesLeft = 4 * view().numCats(); logic().isGameInProgress(); --movesLeft)
    {
        if (movesLeft == 0)
            throw std::runtime_error("The finger can't solve " + game().boardID());
        MakeGoodMove();
    }
}
