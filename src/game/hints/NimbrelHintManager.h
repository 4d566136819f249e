#pragma once

#include <optional>

#include "puzzle/NimbrelHint.h"
#include "standard/hints/VYKHintManager.h"

class CatDefinitionCollection;
class NimbrelGameModel;
struct NimbrelMove;

/// Answers the hint button: shows where a cat belongs, and with further presses the two best hints in turn.
///
/// A hint stays on the board until the player follows it. There are no automatic ones.
class NimbrelHintManager : public VYKHintManager<NimbrelHint>
{
public:
    static constexpr int MAX_HINTS_TO_SHOW = 2;

    class IGameModelProvider
    {
    public:
        virtual ~IGameModelProvider() = default;
        virtual const NimbrelGameModel& GetGameModel() const = 0;
        virtual const CatDefinitionCollection& GetCatDefinitionCollection() const = 0;
        virtual bool isGameInProgress() const = 0;
    };

    explicit NimbrelHintManager(const IGameModelProvider& modelProvider) : modelProvider(modelProvider) {}

    /// The places of the solution that are still open, best first: those for cats that lie badly, then large cats.
    Moves GetUsefulMovesList() const override;

    /// The answer is what there is to show.
    Moves PerformHintsOrSkipToNextHint();
    /// After the model has made it. True when it follows the hint that was shown.
    bool HandleMove(const NimbrelMove& move);
    void ClearHints() override;
    std::optional<NimbrelHint> GetCurrentlyDisplayingHint() const;
    /// The hints no longer match the board.
    void SetNeedToRegenerateHints() { needToRegenerateHintsList = true; }

    void DoFirstUpdate() override {}

private:
    bool CanShowHints() const override { return modelProvider.isGameInProgress(); }
    void PerformSingleHint(const Moves& moves, int moveIndex) override;
    void RegenerateHintsList();

    bool AreAutoHintsEnabled() const override { return false; }
    bool CanShowAutoHints() const override { return false; }
    float GetAutoHintDelay() const override { return 0; }
    void PerformAutoHint(const Moves&) override {}

    const IGameModelProvider& modelProvider;
    Moves displayingHintsList;
    int displayingHintIndex = 0;
    bool needToRegenerateHintsList = false;
};
