#pragma once

#include "board/playfield/NimbrelTiledSurface.h"

/// The panel on which the waiting cats sit, with a trim towards the board.
class NimbrelCatBarBackground : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Fills the screen from the bar's inner edge to its border. The answer is what the trim leaves of the bar.
    Rect ResizeWithRect(Rect fullRect, Rect rectToFill);

private:
    Ref<NimbrelTiledSurface> panel, uprightTrim, sidewaysTrim;
};
