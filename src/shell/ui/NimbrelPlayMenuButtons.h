#pragma once

/// The entries of the play menu, by their ids.
enum class NimbrelPlayMenuButtons
{
    NewGame = 0,
    DailyChallenge = 1,
    Replay = 2
};
