/*
 * Draws boards with their solutions as pages of labelled thumbnails, one picture for each page.
 * Collections are loaded one after another; every 70 boards get a page of their own, built
 * directly under the world's root, photographed and destroyed. Cells are placed by anchors, as
 * fractions of their parent, so the grid follows the size of the screen.
 */
#include "Subject.h"
#include "boards/BoardPicture.h"
#include "boards/DailyYear.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/CatDefinitionCollection.h"

namespace
{
constexpr int COLUMNS = 7, ROWS = 10;

// The offsets are zero, so the cell covers exactly the part of its parent between the two anchors,
// given from 0 to 1.
SceneObject& AddCell(SceneObject& parent, Vector2 from, Vector2 to)
{
    SceneObject& object = parent.AddChild("cell");
    auto& rect = object.AddComponent<UIRect>();
    rect.SetAnchors(from, to);
    rect.SetOffsets(Vector2(0), Vector2(0));
    return object;
}

void AddBoard(SceneObject& page, int index, const Board& board, const CatDefinitionCollection& cats)
{
    const Vector2 size(1.0f / COLUMNS, 1.0f / ROWS);
    // Anchors count from the bottom while boards are read from the top, hence the flipped row:
    // index 8 is column 1 of row 1 and starts at (1/7, 8/10).
    const Vector2 from = Vector2(index % COLUMNS, ROWS - 1 - index / COLUMNS) * size;
    SceneObject& cell = AddCell(page, from, from + size);

    auto& picture = AddCell(cell, {0, 0.04f}, {1, 0.86f}).AddComponent<Image>();
    picture.keepsAspect = true;
    picture.SetSprite(Sprite::Of(Texture::FromFile(board.boardID + ".svg", DrawBoardPicture(board, cats))));

    auto& label = AddCell(cell, {0.04f, 0.86f}, {0.96f, 0.96f}).AddComponent<Label>();
    label.size = 30;
    label.minSize = 12;
    label.wraps = false;
    label.SetColor({0.12f, 0.27f, 0.36f});
    label.SetText(board.boardID);
}

void TakePages(Photographer& photographer)
{
    // The pages look the same on every device; a tablet held upright shows the most at once.
    const Screen& screen = photographer.player.engine.screen();
    if (screen.width() > screen.height() || screen.dotsPerInch() > 400)
        return;

    const auto cats = CatDefinitionCollection::Load("cats/shapes.txt");
    std::vector<std::filesystem::path> files;
    for (const char* name : {"first-starter", "hard-starter", "easy", "medium-easy", "medium-hard", "hard"})
        files.push_back("boards/" + std::string(name) + ".txt");
    for (const DailyYear& year : DAILY_YEARS)
        files.push_back(year.file);
    for (const std::filesystem::path& file : files)
    {
        const auto collection = BoardCollection::Load(file.string());
        const int boards = static_cast<int>(collection->boards.size());
        // A collection of 150 boards gives pages from 0, 70 and 140, numbered 1 to 3, the last
        // with ten boards. An empty one gives none.
        for (int first = 0; first < boards; first += COLUMNS * ROWS)
        {
            SceneObject& page = photographer.player.world.root().AddChild("page");
            page.AddComponent<UIRect>();
            page.AddComponent<Canvas>();
            AddCell(page, {0, 0}, {1, 1}).AddComponent<Image>().SetColor({0.49f, 0.78f, 0.75f});
            for (int index = first; index < std::min(boards, first + COLUMNS * ROWS); ++index)
                AddBoard(page, index - first, *collection->boards[index], *cats);
            photographer.player.Wait(0.5f);
            photographer.Take(file.stem().string() + "-" + std::to_string(first / (COLUMNS * ROWS) + 1));
            // Otherwise the next page would be drawn along with this one.
            page.Destroy();
        }
    }
}

const Subject boards("boards", "pages of boards with their solutions", TakePages);
}  // namespace
