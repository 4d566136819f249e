#pragma once

#include <functional>
#include <string>

#include "program/RobotPlayer.h"

class KVNIStorageWriter;
class KVNPrefbook;
class NimbrelGameLogic;
class NimbrelGameModel;
class NimbrelGameView;

/// Teaches a robot to play: it finds cats, carries them with its finger, and knows every board's solution.
///
///     BoardPlayer board(robot);
///     board.OpenGameOn("first-heart");
///     board.Solve();
///
/// Cells are those under the top-left cell of a cat's shape. Whatever waits throws when it waits in vain.
class BoardPlayer
{
public:
    using SaveChange = std::function<void(KVNIStorageWriter& save)>;

    explicit BoardPlayer(RobotPlayer& robot) : robot(robot) {}

    // Beginning
    /// Leaves the preferences of a player who has accepted the consent popup, in whatever country, and whose server
    /// knows it. `OpenGame` and `WriteSave` do that by themselves.
    static void GiveConsent();
    /// Starts the program on whatever is saved, and waits until the player sees the game.
    void OpenGame();
    /// Leaves the save of a player who is past the starter boards and all questions, and has just been dealt this
    /// board.
    static void WriteSave(const std::string& boardID, const SaveChange& change = {});
    /// What is on the disk.
    static KVNPrefbook ReadSave();
    void OpenGameOn(const std::string& boardID, const SaveChange& change = {});
    /// Another board, as if the game had chosen it.
    void Deal(const std::string& boardID);

    // Looking. Points are pixels of the screen.
    NimbrelGameLogic& logic() const;
    NimbrelGameView& view() const;
    const NimbrelGameModel& game() const;
    /// A board is there, and nothing lies over it.
    bool CanPlay() const;
    /// A point of the cat on which no other lies, if there is one.
    Vector2 PlaceOfCat(int catIndex) const;
    Vector2Int SolutionCellOf(int catIndex) const;
    /// Where the finger must go to bring the cat that it has lifted to that cell; fractions lie between cells.
    Vector2 FingerFor(Vector2 cell) const;
    /// An ad that comes meanwhile is closed as soon as it can be.
    void WaitUntil(const std::function<bool()>& isThere, std::string_view what, float longestSeconds = 20);
    /// Until nothing flies and no board comes or goes.
    void WaitForCats();

    // Playing
    /// Takes the cat and moves it just far enough for a drag. False when the finger got no cat.
    bool Grab(int catIndex);
    /// The finger stays down.
    bool Carry(int catIndex, Vector2 cell, float seconds = 0.1f);
    /// The cat is still in the air afterwards.
    void Drop(int catIndex, Vector2Int cell, float seconds = 0.1f);
    /// One move towards the solution, from whatever state the board is in.
    void MakeGoodMove();
    /// So many good moves; the cats have landed afterwards.
    void PlaceCats(int count);
    /// Ends as the finger lets go of the last cat.
    void Solve();

private:
    void GetPastAd();

    RobotPlayer& robot;
    Vector2 finger{0};
};
