/*
 * Builds the picture as one string of SVG, from back to front: the bed with its rim, then the cats
 * in the order of the board's list. Cats of the solution go to their places on the bed, decoys
 * into a strip below it. Bed and cats share one path builder, which turns a grid of cells into
 * overlapping rectangles.
 */
#include "boards/BoardPicture.h"

#include <algorithm>

#include "core/values/KVNTextFormat.h"
#include "puzzle/Board.h"
#include "puzzle/CatDefinitionCollection.h"

namespace
{
/// The bed's longest side, and the free space around it.
constexpr float BED = 186, MARGIN = 14;
constexpr float LARGEST_CELL = 25, DECOY_CELL = 9;
// 200 by 227: under the square for the bed lies a strip three small cells high.
constexpr float WIDTH = BED + MARGIN, HEIGHT = BED + MARGIN + 3 * DECOY_CELL;

struct Fur
{
    const char *color, *outline;
};

/// By base type, as the cats have it.
constexpr Fur FURS[] = {{"#FFD54F", "#8A5A00"}, {"#6FD5BC", "#1C6B5A"}, {"#FF9A3C", "#8A3D00"}, {"#8FA3B8", "#3B4A5C"},
    {"#F0DFC0", "#6B4A36"}, {"#FF9EB5", "#9C3457"}, {"#FFFFFF", "#5B4A5E"}, {"#C58A52", "#5E3413"},
    {"#6BB8F0", "#1B5484"}, {"#B596EE", "#4B2F8C"}, {"#EE6A5A", "#7E1F1F"}, {"#6A5590", "#241640"}};

struct Spot
{
    float x, y, cell;
};

// The width must not be negative, for the way back is written with a minus sign in front of it.
// All rectangles run the same way round, so overlapping ones stay filled under SVG's default fill
// rule.
std::string Rectangle(float x, float y, float width, float height)
{
    return FormatText("M{0} {1}h{2}v{3}h-{2}z", x, y, width, height);
}

/// The cells, each a little smaller than it is, and what joins them: neighbouring shapes keep a gap.
template <class HasCell>
std::string JoinedCells(int width, int height, Spot spot, float gap, HasCell hasCell)
{
    std::string path;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            if (!hasCell(x, y))
                continue;
            const bool joinsRight = x + 1 < width && hasCell(x + 1, y), joinsDown = y + 1 < height && hasCell(x, y + 1);
            const float left = spot.x + x * spot.cell + gap, top = spot.y + y * spot.cell + gap;
            const float side = spot.cell - 2 * gap;
            path += Rectangle(left, top, side + (joinsRight ? spot.cell : 0), side);
            if (joinsDown)
                path += Rectangle(left, top, side, side + spot.cell);
            // Without this square, a block of 2x2 cells would keep a hole in its middle, two gaps
            // wide.
            if (joinsRight && joinsDown && hasCell(x + 1, y + 1))
                path += Rectangle(left, top, side + spot.cell, side + spot.cell);
        }
    return path;
}

// With a cell of 25 the gap is 3.5. The outline's stroke reaches 2.5 into it and the fur's 0.75,
// so 1.75 of the outline shows and 1 stays free up to the cell's edge.
std::string DrawCat(const CatDefinition& cat, Spot spot)
{
    const KVN2DBoolArray& shape = cat.shape();
    const Fur& fur = FURS[static_cast<int>(CatDefinition::GetBaseCatType(cat.type()))];
    const std::string body = JoinedCells(
        shape.width(), shape.height(), spot, spot.cell * 0.14f, [&](int x, int y) { return shape.At(x, y); });
    // The outline first, so that the fur hides the part of it that lies within the cat.
    std::string drawing =
        FormatText("<path d='{0}' fill='none' stroke='{1}' stroke-width='{2}' stroke-linejoin='round'/>"
                   "<path d='{0}' fill='{3}' stroke='{3}' stroke-width='{4}' stroke-linejoin='round'/>",
            body, fur.outline, spot.cell * 0.2f, fur.color, spot.cell * 0.06f);

    // The face goes into the leftmost cell of the top row. A shape must have a cell there for the
    // search to stop.
    int faceX = 0;
    while (!shape.At(faceX, 0))
        ++faceX;
    for (float eye : {0.34f, 0.66f})
        drawing += FormatText("<circle cx='{0}' cy='{1}' r='{2}' fill='{3}'/>", spot.x + (faceX + eye) * spot.cell,
            spot.y + 0.5f * spot.cell, spot.cell * 0.08f, fur.outline);
    return drawing;
}

}  // namespace

std::string DrawBoardPicture(const Board& board, const CatDefinitionCollection& definitions)
{
    // Ten cells on the longest side get 18.6 each; six would get 31 and are held to 25.
    const float cell = std::min(LARGEST_CELL, BED / std::max(board.shape.width(), board.shape.height()));
    const Spot spot{(WIDTH - cell * board.shape.width()) / 2, (BED + MARGIN - cell * board.shape.height()) / 2, cell};
    const KVN2DBoolArray cells = board.GetBoolShape();
    const std::string bed =
        JoinedCells(cells.width(), cells.height(), spot, 0, [&](int x, int y) { return cells.At(x, y); });
    // Half of each stroke lies within the bed, where the fill covers it. Outside, 2.5 of the
    // lighter rim and 1.5 of the darker one remain.
    std::string picture =
        FormatText("<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}'>"
                   "<path d='{2}' fill='none' stroke='#8E3236' stroke-width='8' stroke-linejoin='round'/>"
                   "<path d='{2}' fill='none' stroke='#F7836F' stroke-width='5' stroke-linejoin='round'/>"
                   "<path d='{2}' fill='#FFF3DC'/>",
            WIDTH, HEIGHT, bed);

    float decoyX = MARGIN;
    for (const Board::BoardSolutionCatPosition& cat : board.cats)
    {
        const CatDefinition& definition = definitions.GetDefinitionForType(cat.type);
        if (cat.isRedHerring)
        {
            picture += DrawCat(definition, {decoyX, HEIGHT - 3 * DECOY_CELL, DECOY_CELL});
            // One small cell stays free between decoys: after a cat two cells wide, the next
            // begins 27 further right.
            decoyX += static_cast<float>(definition.shape().width() + 1) * DECOY_CELL;
        }
        else
            picture += DrawCat(definition, {spot.x + cat.xCoord * cell, spot.y + cat.yCoord * cell, cell});
    }
    return picture + "</svg>\n";
}
