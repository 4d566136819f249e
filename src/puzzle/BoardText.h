#pragma once

#include <string>

#include "puzzle/Board.h"

class CatDefinitionCollection;
struct Drawing;

// Boards as people read and write them: drawn with their solution, a letter for each cat. Behind the board's id and
// difficulty stand the decoys, which have no cells.
//
//     hard-mug Hard C=tBlock
//     AAAB.
//     DDDBB
//     DEEB.

/// Throws `std::invalid_argument` when the letters are no cats or the board isn't valid.
Board BoardFromDrawing(const Drawing& drawing, const CatDefinitionCollection& definitions);
/// With the empty line that ends it.
std::string DrawBoard(const Board& board);
