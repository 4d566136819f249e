/*
 * Lays out one cell per cat in the bar, each with a grid and the cat's silhouette. Initialization
 * finds the grid size that holds every shape and builds the shared meshes from it, so it has to
 * come first. After that a new rectangle or a new board returns the cells to the pool and lays
 * them out again. A cell's position in the list of active cells is the cat's index on the board,
 * and the methods for colours, silhouettes and positions rely on that.
 */
#include "board/playfield/NimbrelCatBar.h"

#include "board/playfield/NimbrelDepths.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/geometry/KVNQuadMesh.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelCatBar);

namespace
{
/// How much of its width each square of the grid gives up for the gaps.
constexpr float GRID_CELL_SPACING = 0.1f;
constexpr int NUM_STARTING_CELLS = 12;

/// The middle of a square's picture, which is all of one colour.
constexpr Rect PLAIN_PICTURE_AREA{0.5f, 0.5f, 0, 0};
}  // namespace

void NimbrelCatBar::DeclareFields(FieldList& fields)
{
    fields.Need("background", &NimbrelCatBar::background);
    fields.Need("catCellParent", &NimbrelCatBar::catCellParent);
    fields.Need("squareSprite", &NimbrelCatBar::squareSprite);
    fields.Add("gridCellColor", &NimbrelCatBar::gridCellColor);
    fields.Add("catShapeColor", &NimbrelCatBar::catShapeColor);
    fields.Add("barPadding", &NimbrelCatBar::barPadding);
    fields.Add("minSpacingBetweenCatCells", &NimbrelCatBar::minSpacingBetweenCatCells);
}

void NimbrelCatBar::InitializeCatBar(const CatDefinitionCollection& definitions)
{
    // Only the depth matters here: the cells lie at depth 0 inside this parent.
    catCellParent->SetLocalPosition({0, 0, NimbrelDepths::CAT_BAR_CELL_Z_DEPTH});

    for (const CatDefinition::CatType type : CatDefinition::allCatTypeList)
    {
        const auto& shape = definitions.GetDefinitionForType(type).shape();
        // Width and height are taken separately: shapes of 4 x 2 and 2 x 3 lead to a grid of 4 x
        // 3. The loop must end before a mesh is made, since squares and offsets both depend on the
        // final size.
        gridDimensions = glm::max(gridDimensions, Vector2Int(shape.width(), shape.height()));
    }
    gridMesh = CreateGridMesh();
    for (const CatDefinition::CatType type : CatDefinition::allCatTypeList)
        silhouetteMeshes[type] = CreateSilhouetteMesh(definitions.GetDefinitionForType(type).shape());
    cellPool.Prepopulate(NUM_STARTING_CELLS);
}

Ref<NimbrelCatBarCell> NimbrelCatBar::CreateCell()
{
    // Called by the pool. The cell stays inactive until a refresh has configured and placed it.
    SceneObject& cell = catCellParent->AddChild("Cat_Bar_Cell");
    cell.SetActive(false);
    auto& component = cell.AddComponent<NimbrelCatBarCell>();
    component.SetPicture(squareSprite->texture);
    return component;
}

/// In grid units, seen from the grid's middle. The squares with their gaps fill the grid exactly.
Rect NimbrelCatBar::SquareAt(int column, int row) const
{
    const Vector2 numSquares(gridDimensions);
    const float size = 1 - GRID_CELL_SPACING;
    // The width that the squares give up is shared among the gaps, which are one fewer than the
    // squares. Five columns have squares of 0.9 and gaps of 0.5 / 4 = 0.125, so the pitch is 1.025
    // and the last square ends at 4.1 - 2.5 + 0.9 = 2.5, the grid's edge. The divisor means that a
    // grid needs at least two columns and two rows.
    const Vector2 pitch = size + numSquares * GRID_CELL_SPACING / (numSquares - 1.0f);
    return {static_cast<float>(column) * pitch.x - numSquares.x / 2,
        numSquares.y / 2 - static_cast<float>(row) * pitch.y - size, size, size};
}

std::shared_ptr<Mesh> NimbrelCatBar::CreateGridMesh() const
{
    auto mesh = std::make_shared<Mesh>();
    for (int column = 0; column < gridDimensions.x; ++column)
        for (int row = 0; row < gridDimensions.y; ++row)
            KVNQuadMesh::Append(*mesh, SquareAt(column, row));
    return mesh;
}

Vector2Int NimbrelCatBar::OffsetOf(const KVN2DBoolArray& shape) const
{
    // Whole-number division rounds the left offset down, and the added 1 rounds the upper one up.
    // A 3 x 1 shape in a 4 x 4 grid gets (0, 2).
    return {(gridDimensions.x - shape.width()) / 2, (gridDimensions.y - shape.height() + 1) / 2};
}

/// Squares with round outer corners, and bridges over the gaps between them.
std::shared_ptr<Mesh> NimbrelCatBar::CreateSilhouetteMesh(const KVN2DBoolArray& shape) const
{
    auto mesh = std::make_shared<Mesh>();
    const Vector2Int offset = OffsetOf(shape);
    const auto squareAt = [&](int x, int y) { return SquareAt(x + offset.x, y + offset.y); };
    const auto isFilled = [&](int x, int y) { return shape.SafeGetOrDefault(x, y, false); };
    const auto addPlain = [&](float xMin, float yMin, float xMax, float yMax)
    { KVNQuadMesh::Append(*mesh, Rect::FromEdges(xMin, yMin, xMax, yMax), PLAIN_PICTURE_AREA); };

    for (int x = 0; x < shape.width(); ++x)
        for (int y = 0; y < shape.height(); ++y)
        {
            if (!isFilled(x, y))
                continue;
            const Rect square = squareAt(x, y);
            for (const int right : {0, 1})
                for (const int upper : {0, 1})
                {
                    // Each square is drawn as four quarters, so that its corners can be round or
                    // plain independently.
                    const Vector2 quarter = square.size() / 2.0f;
                    // A quarter is round only if the neighbours on both of its sides are empty;
                    // the diagonal one doesn't count. Upper looks at y - 1, as rows count
                    // downwards. In a shape of two squares side by side, the left one has just its
                    // two left corners round.
                    const bool isOuter = !isFilled(x + 2 * right - 1, y) && !isFilled(x, y + 1 - 2 * upper);
                    KVNQuadMesh::Append(*mesh,
                        {square.x + quarter.x * float(right), square.y + quarter.y * float(upper), quarter.x,
                            quarter.y},
                        isOuter ? Rect{0.5f * float(right), 0.5f * float(upper), 0.5f, 0.5f} : PLAIN_PICTURE_AREA);
                }

            // Looking only right and down bridges each gap once. At the shape's edge this square
            // may lie outside the grid, but it is used only after a filled neighbour has been
            // found.
            const Rect next = squareAt(x + 1, y + 1);  // to the right and below
            const bool beside = isFilled(x + 1, y), below = isFilled(x, y + 1);
            if (beside)
                addPlain(square.xMax(), square.yMin(), next.xMin(), square.yMax());
            if (below)
                addPlain(square.xMin(), next.yMax(), square.xMax(), square.yMin());
            // The small hole where four squares meet is closed only when all four are filled; the
            // two kinds of bridges leave it open.
            if (beside && below && isFilled(x + 1, y + 1))
                addPlain(square.xMax(), next.yMax(), next.xMin(), square.yMin());
        }
    return mesh;
}

Rect NimbrelCatBar::ResizeWithRect(Rect fullRect, Rect rectToFill)
{
    // The background decides how the room is divided. The bar keeps the part for cats, and the
    // caller gets the part beside the panel.
    const NimbrelCatBarBackground::Rooms rooms = background->ResizeWithRect(fullRect, rectToFill);
    barRect = rooms.forCats;
    RefreshBarVisuals();
    return rooms.besidePanel;
}

void NimbrelCatBar::RenderVisualsForBar(const Board& board)
{
    currentBoardData = board;
    RefreshBarVisuals();
}

void NimbrelCatBar::RefreshBarVisuals()
{
    for (const Ref<NimbrelCatBarCell>& cell : _activeCatCells)
    {
        cell->object().SetActive(false);
        cellPool.Return(cell);
    }
    _activeCatCells.clear();
    // Comes after the cells are given back, so a board without cats leaves the bar empty.
    if (!currentBoardData || currentBoardData->cats.empty())
        return;

    const int numCats = static_cast<int>(currentBoardData->cats.size());
    // Rounded up, so that an odd cat still has a place: 7 cats need 4 columns in two rows, or 4
    // rows in two columns.
    const int half = (numCats + 1) / 2;
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
    const int numColumns = isSideways ? 2 : half, numRows = isSideways ? half : 2;

    const Rect area = WithoutMargins(barRect, barPadding);
    const Vector2 place = area.size() / Vector2(numColumns, numRows);
    // A place of 200 x 150 with a 4 x 4 grid and a spacing of 0.1 allows 45 and 33.75. The smaller
    // one is used for both directions, so squares stay square.
    const Vector2 fitting = place / Vector2(gridDimensions) * (1.0f - minSpacingBetweenCatCells);
    cellScale = std::min(fitting.x, fitting.y);

    // Every row is centred on its own, or every column on a screen that is not upright.
    const Screen& screen = Engine::instance().screen();
    const bool centersRows = screen.height() > screen.width();
    for (int index = 0; index < numCats; ++index)
    {
        const int row = index / numColumns, column = index % numColumns;
        // Places are filled row by row. With 7 cats in 4 columns the second row has min(4, 7 - 4)
        // = 3, whose columns lie at -1, 0 and 1 from the middle.
        const int catsInRow = centersRows ? std::min(numColumns, numCats - row * numColumns) : numColumns;
        // Counts the cats that fall into this column: of 7 in two columns, (7 - 0 + 1) / 2 = 4 are
        // in the first and (7 - 1 + 1) / 2 = 3 in the second.
        const int catsInColumn = centersRows ? numRows : (numCats - column + numColumns - 1) / numColumns;
        const Vector2 fromMiddle(static_cast<float>(column) - static_cast<float>(catsInRow - 1) / 2,
            static_cast<float>(catsInColumn - 1) / 2 - static_cast<float>(row));

        const Ref<NimbrelCatBarCell> cell = cellPool.Fetch();
        _activeCatCells.push_back(cell);
        const CatDefinition::CatType type = currentBoardData->cats[static_cast<std::size_t>(index)].type;
        // The lookup throws for a type that has no silhouette, which includes any call before
        // InitializeCatBar.
        cell->ConfigureCell(index, type, gridMesh, silhouetteMeshes.at(type), Vector2(gridDimensions));
        cell->object().SetLocalScale(catBarCellScale());
        cell->object().SetLocalPosition(Vector3(area.center() + fromMiddle * place, 0));
        cell->object().SetActive(true);
    }
    // Colours set or faded for an earlier board don't survive a refresh, even when a pooled cell
    // is used again.
    ResetAllMeshColors();
}

Vector3 NimbrelCatBar::GetWorldPositionForCatInBarCell(int index, const CatDefinition& definition, float z) const
{
    const Vector2 offset(OffsetOf(definition.shape()));
    const Vector2 half = Vector2(gridDimensions) / 2.0f;
    // In grid units, as the cell's scale turns them into its real size. A 3 x 3 shape in a 4 x 4
    // grid has the offset (0, 1), so its corner is (-2, 1) from the middle.
    const Vector3 corner(offset.x - half.x, half.y - offset.y, 0);
    const SceneObject& cell = _activeCatCells.at(static_cast<std::size_t>(index))->object();
    return Vector3(Vector2(cell.TransformPoint(corner)), z);
}

void NimbrelCatBar::SetCatBarSilhouetteVisible(int index, bool visible)
{
    // The index must belong to the current board; at() throws for others, negative ones included.
    _activeCatCells.at(static_cast<std::size_t>(index))->SetSilhouetteVisible(visible);
}

void NimbrelCatBar::SetMeshColors(int index, Color gridColor, Color shapeColor)
{
    _activeCatCells.at(static_cast<std::size_t>(index))->SetColors(gridColor, shapeColor);
}

void NimbrelCatBar::SetAllMeshColors(Color gridColor, Color shapeColor)
{
    for (int index = 0; index < static_cast<int>(_activeCatCells.size()); ++index)
        SetMeshColors(index, gridColor, shapeColor);
}

void NimbrelCatBar::SetMeshAlpha(int index, float alpha)
{
    // Starts from the scene's colours and not from those now shown, so repeated calls don't add
    // up. A colour with alpha 0.5 becomes 0.25 at 0.5 and is whole again at 1.
    SetMeshColors(
        index, gridCellColor.WithAlpha(gridCellColor.a * alpha), catShapeColor.WithAlpha(catShapeColor.a * alpha));
}

void NimbrelCatBar::SetAllMeshAlpha(float alpha)
{
    for (int index = 0; index < static_cast<int>(_activeCatCells.size()); ++index)
        SetMeshAlpha(index, alpha);
}
