#pragma once

#include <span>

/// A player of a finished league game, as the game sees it.
class VYKILeaguesPlayer
{
public:
    virtual ~VYKILeaguesPlayer() = default;
    virtual int GetTotalScore() const = 0;
    virtual bool IsHumanPlayer() const = 0;
};

/// One for each active participant, in their order.
using VYKLeaguesPlayers = std::span<const VYKILeaguesPlayer* const>;
