#pragma once

#include <optional>
#include <vector>

#include "puzzle/NimbrelHint.h"

class NimbrelGameModel;
struct NimbrelMove;

/// Answers the hint button: shows where a cat belongs, and with further presses the two best hints in turn.
///
/// A hint stays on the board until the player follows it.
class NimbrelHintManager
{
public:
    static constexpr int MAX_HINTS_TO_SHOW = 2;

    /// The places of the solution that are still open, best first: those for cats that lie badly, then large cats.
    static std::vector<NimbrelHint> GetUsefulMovesList(const NimbrelGameModel& game);

    void PerformHintsOrSkipToNextHint(const NimbrelGameModel& game);
    /// After the model has made it. True when it follows the hint that was shown.
    bool HandleMove(const NimbrelGameModel& game, const NimbrelMove& move);
    void ClearHints();
    const std::optional<NimbrelHint>& GetCurrentlyDisplayingHint() const { return shownHint; }

    /// Presses that only switch to the other hint don't count.
    int numTimesHintsRequested() const { return _numTimesHintsRequested; }
    void ClearNumTimesHintsRequested() { _numTimesHintsRequested = 0; }

private:
    std::optional<NimbrelHint> shownHint;
    int _numTimesHintsRequested = 0;
};
