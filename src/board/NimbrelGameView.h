#pragma once

#include <vector>

#include "board/NimbrelGameViewAnimParameters.h"
#include "board/NimbrelSkinController.h"
#include "core/KVNSingletonBehaviour.h"

/// Shows one game: the board, the bar, and the cats where the game's model has them.
class NimbrelGameView : public KVNSingletonBehaviour<NimbrelGameView>
{
public:
    static void DeclareFields(FieldList& fields);

    /// One for each cat of the board, in the board's order. Empty before the first board.
    const std::vector<Ref<NimbrelSkinController>>& activeCats() const { return _activeCats; }
    const NimbrelGameViewAnimParameters& animationParameters() const { return _animationParameters; }

private:
    std::vector<Ref<NimbrelSkinController>> _activeCats;
    NimbrelGameViewAnimParameters _animationParameters;
};
