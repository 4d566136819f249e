#pragma once

#include "board/playfield/NimbrelTiledSurface.h"

/// The panel on which the waiting cats sit, with a trim towards the board.
class NimbrelCatBarBackground : public Component
{
public:
    struct Rooms
    {
        /// What the trim leaves of the bar.
        Rect forCats;
        /// What the panel leaves of the screen.
        Rect besidePanel;
    };

    static void DeclareFields(FieldList& fields);

    /// Fills the screen from the bar's inner edge to its border.
    Rooms ResizeWithRect(Rect fullRect, Rect rectToFill);

private:
    Ref<NimbrelTiledSurface> panel, uprightTrim, sidewaysTrim;
};
