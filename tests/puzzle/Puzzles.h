#pragma once

#include <memory>
#include <string_view>

#include "puzzle/Board.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

/// The cats of the game.
inline const std::shared_ptr<const CatDefinitionCollection>& AllCats()
{
    static const auto cats = CatDefinitionCollection::Load("cats/shapes.txt");
    return cats;
}

/// A board from its heading and drawing.
inline Board DrawnBoard(std::string_view drawing)
{
    return BoardFromDrawing(Drawing::ReadText(drawing, "the test").at(0), *AllCats());
}
