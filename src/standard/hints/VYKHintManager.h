#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

#include "core/app/KVNIUpdatable.h"
#include "engine/scene/Event.h"
#include "presentation/timers/KVNTimers.h"

/// What a hint proposes. Each game has its own kind.
template <class Move>
concept VYKHintMove = std::copyable<Move>;

/// Answers the hint button of a puzzle, and offers hints by itself to a player who has been idle for a while.
///
/// The game's own manager knows the useful moves and how one is shown.
template <VYKHintMove Move>
class VYKHintManager : public KVNIUpdatable
{
public:
    using Moves = std::vector<Move>;

    VYKHintManager() = default;
    ~VYKHintManager() override { CleanupAutoHintTimer(); }
    VYKHintManager(const VYKHintManager&) = delete;

    /// Begins to show hints, in place of an automatic one. The answer is what there is to show; nothing when the player
    /// has asked already, or when hints can't be shown.
    Moves PerformHints()
    {
        cancelHintCountdown = 0;
        if (hintsShowing || !CanShowHints())
            return {};
        ClearHints();
        ++_numTimesHintsRequested;
        onHintRequested.Trigger();
        hintsShowing = true;
        const Moves moves = GetUsefulMovesList();
        DoSingleHint(moves, 0);
        return moves;
    }
    virtual bool ShowingHints() const { return hintsShowing || autoHintsShowing; }
    virtual void CancelHints()
    {
        ClearHints();
        ScheduleAutoHints();
    }
    /// With the second update from now on.
    void ScheduleCancelHints() { cancelHintCountdown = 2; }

    int numUsefulMoves() const { return static_cast<int>(GetUsefulMovesList().size()); }
    /// In the current game.
    int numTimesHintsRequested() const { return _numTimesHintsRequested; }
    void ClearNumTimesHintsRequested() { _numTimesHintsRequested = 0; }
    /// For a game that goes on after a restart.
    void SetNumTimesHintsRequested(int number) { _numTimesHintsRequested = std::max(number, 0); }

    /// The player's idle time begins anew. Nothing happens in a game without automatic hints.
    void ScheduleAutoHints()
    {
        if (!AreAutoHintsEnabled() || !CanShowHints())
            return;
        CleanupAutoHintTimer();
        autoHintTimer = std::make_shared<KVNCountdownTimer>(GetAutoHintDelay(), [this] { OnAutoHintTimerFired(); });
        autoHintTimer->Start();
    }
    void CleanupAutoHintTimer()
    {
        if (const auto stopped = std::exchange(autoHintTimer, nullptr))
            stopped->Stop();
    }

    Event<> onHintRequested, onAutoHintTriggered;

    void DoUpdate(KVNTimeVals) override
    {
        if (cancelHintCountdown > 0 && --cancelHintCountdown == 0)
            CancelHints();
    }

protected:
    virtual bool CanShowHints() const = 0;
    /// The best one first.
    virtual Moves GetUsefulMovesList() const = 0;
    virtual void DoSingleHint(const Moves& moves, int moveIndex)
    {
        if (!ShowingHints() || moveIndex >= static_cast<int>(moves.size()))
            HintsFinished();
        else
            PerformSingleHint(moves, moveIndex);
    }
    virtual void PerformSingleHint(const Moves& moves, int moveIndex) = 0;
    virtual void HintsFinished() { CancelHints(); }
    /// Takes away what is shown. Overrides call this one.
    virtual void ClearHints()
    {
        CleanupAutoHintTimer();
        cancelHintCountdown = 0;
        hintsShowing = autoHintsShowing = false;
    }

    virtual bool AreAutoHintsEnabled() const = 0;
    virtual bool CanShowAutoHints() const = 0;
    virtual float GetAutoHintDelay() const = 0;
    virtual void PerformAutoHint(const Moves& moves) = 0;

    bool hintsShowing = false, autoHintsShowing = false;
    int cancelHintCountdown = 0;

private:
    void OnAutoHintTimerFired()
    {
        autoHintTimer = nullptr;
        if (!CanShowAutoHints())
            return;
        PerformAutoHint(GetUsefulMovesList());
        onAutoHintTriggered.Trigger();
    }

    std::shared_ptr<KVNTimerBase> autoHintTimer;
    int _numTimesHintsRequested = 0;
};
