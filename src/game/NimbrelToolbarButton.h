#pragma once

/// The buttons of this game's toolbar. Each value is also the button's slot, from the left.
enum class NimbrelToolbarButton
{
    MoreGames = 0,
    Themes = 1,
    Play = 2,
    Hint = 3,
    ClearAll = 4
};
