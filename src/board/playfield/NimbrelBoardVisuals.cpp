/*
 * Turns the grid of a board into pooled scene objects. A new rectangle or a new board leads to the
 * same full rebuild: pieces in use go back to their pools, cell size and start are worked out,
 * then the grid and a ring around it are walked spot by spot. A filled spot gets a cell, an empty
 * one gets the frame pieces and shadows that its filled neighbours call for. Meshes are measured
 * in cells and made once at creation, so a resize changes only the scale and position of objects.
 * BuildMeshes must run before any sizing, which needs the frame's thickness.
 */
#include "board/playfield/NimbrelBoardVisuals.h"

#include "board/playfield/NimbrelDepths.h"
#include "core/geometry/KVNQuadMesh.h"
#include "core/values/KVNTextFormat.h"
#include "engine/data/Fields.h"
#include "engine/scene/Layers.h"

REGISTER_COMPONENT(NimbrelBoardVisuals);

namespace
{
// What a piece is called while it waits for its next board.
constexpr auto BOARD_CELL_POOLED_NAME = "pooled_board_cell";
constexpr auto BOARD_BORDER_POOLED_NAME = "pooled_board_border";
constexpr auto SHADOW_POOLED_NAME = "pooled_board_shadow";

/// The part of its picture that a sprite shows, from 0 to 1.
Rect PictureAreaOf(const Sprite& sprite)
{
    const Vector2 size = sprite.texture->size();
    const Rect& area = sprite.textureRect;
    return {area.x / size.x, area.y / size.y, area.width / size.x, area.height / size.y};
}

/// How far the usual piece, made for the upper side, is turned for another one.
float DegreesFor(Vector2Int direction)
{
    // Up gives 0, right -90, left 90 and the upper right corner -45. The x is negated because
    // positive angles turn counterclockwise.
    return glm::degrees(std::atan2(-static_cast<float>(direction.x), static_cast<float>(direction.y)));
}

// Each side and corner has a number, as a part of its pieces' names.

int NumberOfSide(Vector2Int side)
{
    return side.x < 0 ? 1 : side.y < 0 ? 2 : side.x > 0 ? 4 : 8;
}

int NumberOfCorner(Vector2Int corner)
{
    // Upper right is 1, upper left 2, lower right 4 and lower left 8.
    return (corner.x > 0 ? 1 : 2) * (corner.y > 0 ? 1 : 4);
}

/// From the line that casts it to that line moved by the whole offset: a slanted strip, one cell long.
std::shared_ptr<Mesh> CreateShadowMesh(Vector2 line, Vector2 offset)
{
    auto mesh = KVNQuadMesh::Create();
    // Only the corner positions are replaced; the rest of the quad stays as created. The offset is
    // built into the mesh, so turning the object would also turn the way the shadow falls.
    mesh->vertices = {Vector3(-line / 2.0f, 0), Vector3(-line / 2.0f + offset, 0), Vector3(line / 2.0f, 0),
        Vector3(line / 2.0f + offset, 0)};
    return mesh;
}

template <class Visual>
Visual& CreateBoardMesh(SceneObject& parent, const char* name)
{
    SceneObject& piece = parent.AddChild(name);
    piece.SetActive(false);
    piece.layer = Layers::IndexOf("Board");
    piece.AddComponent<MeshRenderer>();
    // Only cells get a collider. It is added before the visual, as the renderer is.
    if constexpr (std::same_as<Visual, NimbrelBoardCell>)
        piece.AddComponent<BoxCollider>();
    return piece.AddComponent<Visual>();
}

template <class Surrounding>
Surrounding& CreateSurrounding(SceneObject& parent, const char* name, const char* meshName)
{
    // Two objects are needed: the outer one carries the spot's position and the scale, the inner
    // one the offset and the turn. Both start under the same parent until SetMesh takes the inner
    // one over.
    SceneObject& place = parent.AddChild(name);
    place.SetActive(false);
    Surrounding& surrounding = place.AddComponent<Surrounding>();
    surrounding.SetMesh(CreateBoardMesh<NimbrelSimpleMesh>(parent, meshName));
    return surrounding;
}
}  // namespace

void NimbrelBoardVisuals::DeclareFields(FieldList& fields)
{
    fields.Need("cellSprite", &NimbrelBoardVisuals::cellSprite);
    fields.Need("straightSprite", &NimbrelBoardVisuals::straightSprite);
    fields.Need("cornerSprite", &NimbrelBoardVisuals::cornerSprite);
    fields.Need("innerCornerSprite", &NimbrelBoardVisuals::innerCornerSprite);
    fields.Add("shadowColor", &NimbrelBoardVisuals::shadowColor);
    fields.Add("boardPadding", &NimbrelBoardVisuals::boardPadding);
    fields.Add("maxUnitSizeRatio", &NimbrelBoardVisuals::maxUnitSizeRatio);
    fields.Add("shadowDirection", &NimbrelBoardVisuals::shadowDirection);
    fields.Add("shadowLength", &NimbrelBoardVisuals::shadowLength);
}

void NimbrelBoardVisuals::DoCreate()
{
    BuildMeshes();
}

void NimbrelBoardVisuals::BuildMeshes()
{
    // The cell picture's size in pixels is the unit for the other sprites. With a cell of 100 x
    // 100 pixels, a straight piece of 100 x 20 becomes a mesh of 1 x 0.2, and frameThickness is
    // 0.2.
    const Vector2 cell = cellSprite->textureRect.size();
    const auto makePiece = [&](const Sprite& sprite)
    {
        const Vector2 size = sprite.textureRect.size() / cell;
        auto material = std::make_shared<Material>();
        material->mainTexture = sprite.texture;
        return Piece{KVNQuadMesh::Create(size.x, size.y, PictureAreaOf(sprite)), material};
    };
    cellPiece = makePiece(*cellSprite);
    straightPiece = makePiece(*straightSprite);
    cornerPiece = makePiece(*cornerSprite);
    innerCornerPiece = makePiece(*innerCornerSprite);
    frameThickness = straightPiece.mesh->bounds().size().y;
    cornerSize = cornerPiece.mesh->bounds().size().y;

    const float direction = glm::radians(shadowDirection);
    // With the default 225 degrees and length 0.35 this is about (-0.25, -0.25), so shadows fall
    // to the lower left.
    shadowOffset = shadowLength * Vector2(std::cos(direction), std::sin(direction));
    horizontalShadowMesh = CreateShadowMesh({1, 0}, shadowOffset);
    verticalShadowMesh = CreateShadowMesh({0, 1}, shadowOffset);
    shadowMaterial = std::make_shared<Material>(Look::Shadow);
    shadowMaterial->color = shadowColor;
}

void NimbrelBoardVisuals::ResizeWithRect(Rect rect)
{
    occupiedRect = WithoutMargins(rect, boardPadding);
    RefreshBoardVisuals();
}

void NimbrelBoardVisuals::RenderVisualsForBoard(const Board& board)
{
    // Keeps a copy, so that a later resize can draw the same board again without the caller.
    currentBoardData = board;
    RefreshBoardVisuals();
}

void NimbrelBoardVisuals::RefreshBoardVisuals()
{
    // Comes before the check for a board and before any fetching, so that the old pieces are
    // hidden and can serve again in this same pass.
    ReturnAllPooledPieces();
    if (!currentBoardData)
        return;

    // Has to precede the loop, since placing a piece reads both cellSize and start.
    CalculateBoardPieceSizes();
    const auto& shape = currentBoardData->shape;
    // The frame lies outside, so the ring of spots around the grid takes part.
    for (int x = -1; x <= shape.width(); ++x)
        for (int y = -1; y <= shape.height(); ++y)
        {
            const Spot spot{x, y};
            if (HasCellData(spot, {0, 0}))
            {
                AddCell(spot);
                continue;
            }
            AddFrame(spot);
            AddShadows(spot);
        }
}

void NimbrelBoardVisuals::ReturnAllPooledPieces()
{
    const auto giveBack = [](auto& pieces, auto& pool, const char* pooledName)
    {
        // The list is emptied by the exchange while the loop runs over its old content, so no
        // piece stays listed as used once it is back in the pool.
        for (const auto& piece : std::exchange(pieces, {}))
        {
            piece->object().name = pooledName;
            piece->object().SetActive(false);
            pool.Return(piece);
        }
    };
    giveBack(boardCellsUsed, boardCellPool, BOARD_CELL_POOLED_NAME);
    giveBack(borderPiecesUsed, borderPool, BOARD_BORDER_POOLED_NAME);
    giveBack(shadowsUsed, shadowPool, SHADOW_POOLED_NAME);
}

float NimbrelBoardVisuals::CellSizeFor(const Board& board) const
{
    const Vector2 cells(board.shape.width(), board.shape.height());
    // The frame needs its thickness on both sides, hence twice. In a rectangle of 800 x 600 with a
    // thickness of 0.2, a 6 x 6 board allows 125 and 93.75, and a ratio of 0.2 allows 160 and 120,
    // so cells become 93. A 2 x 2 board would fit at 250 but is held at 120. The lower bound of 1
    // keeps the scale from reaching zero in a tiny rectangle.
    const Vector2 fitting = occupiedRect.size() / (cells + 2 * frameThickness);
    const Vector2 largest = occupiedRect.size() * maxUnitSizeRatio;
    // Cells of whole pixels keep the cats sharp.
    return std::max(std::floor(std::min({fitting.x, fitting.y, largest.x, largest.y})), 1.0f);
}

void NimbrelBoardVisuals::CalculateBoardPieceSizes()
{
    const Vector2 cells(currentBoardData->shape.width(), currentBoardData->shape.height());
    cellSize = CellSizeFor(*currentBoardData);
    // The upper left corner is half the board's width left of the centre and half its height above
    // it. Five cells of 93 around 0 would begin at -232.5; rounding puts the start, and with it
    // the cell edges, on whole units.
    start = glm::round(occupiedRect.center() + Vector2(-cells.x, cells.y) * cellSize / 2.0f);
}

bool NimbrelBoardVisuals::HasCellData(Spot spot, Direction neighbour) const
{
    // The y is subtracted because directions point up while rows count downwards: from spot (3,
    // 2), direction (0, 1) looks at cell (3, 1).
    return HasCellData(currentBoardData->shape, spot.x + neighbour.x, spot.y - neighbour.y);
}

bool NimbrelBoardVisuals::HasCellData(const KVN2DIntArray& shape, int x, int y)
{
    return shape.SafeGetOrDefault(x, y, Board::EMPTY_CELL_SENTINEL) != Board::EMPTY_CELL_SENTINEL;
}

void NimbrelBoardVisuals::AddCell(Spot spot)
{
    // Being listed as used is what brings the cell back to its pool at the next rebuild. A pooled
    // cell still has its earlier place and name, so these are set again before it is shown.
    const Ref<NimbrelBoardCell> cell = boardCellsUsed.emplace_back(boardCellPool.Fetch());
    cell->Show(cellPiece.mesh, cellPiece.material);
    cell->SetCoordinates(spot.x, spot.y);
    cell->object().name = FormatText("board_cell_{0}x{1}", spot.x, spot.y);
    cell->object().SetLocalPosition(GetLocalPositionForCell(spot.x, spot.y, NimbrelDepths::BOARD_CELL_Z_DEPTH));
    cell->object().SetLocalScale(boardScale());
    cell->object().SetActive(true);
}

void NimbrelBoardVisuals::AddFrame(Spot spot)
{
    // Each filled neighbour gets its own strip, so a hole of one spot inside the board receives
    // four.
    for (const Direction side : {Direction(0, 1), Direction(1, 0), Direction(0, -1), Direction(-1, 0)})
        if (HasCellData(spot, side))
            AddStraightPiece(spot, side);

    for (const Direction corner : {Direction(1, 1), Direction(-1, 1), Direction(1, -1), Direction(-1, -1)})
    {
        // Two filled sides that meet make a concave corner. A filled diagonal with both sides
        // empty makes a convex one: for a board of one cell, spot (-1, -1) sees only the cell to
        // its lower right. With just one side filled, the straight strip runs on and no corner is
        // needed.
        const bool besideCell = HasCellData(spot, {corner.x, 0}), aboveOrBelowCell = HasCellData(spot, {0, corner.y});
        if (besideCell && aboveOrBelowCell)
            AddCornerPiece(spot, corner, /*isConcave*/ true);
        else if (!besideCell && !aboveOrBelowCell && HasCellData(spot, corner))
            AddCornerPiece(spot, corner, /*isConcave*/ false);
    }
}

/// Inside the spot, along the side where the cell lies.
void NimbrelBoardVisuals::AddStraightPiece(Spot spot, Direction side)
{
    // With a thickness of 0.2 the strip's middle is 0.4 from the spot's middle, so it covers 0.3
    // to 0.5 and touches the cell. The half turn is there because the side points at the cell: a
    // spot above the board has its cell below, which gives -180 + 180 = 0, the unturned picture.
    AddBorder(FormatText("board_border_{0}x{1}_{2}", spot.x, spot.y, NumberOfSide(side)), spot,
        NimbrelDepths::BOARD_CELL_BORDER_Z_DEPTH, straightPiece, Vector2(side) * (0.5f - frameThickness / 2),
        DegreesFor(side) + 180);
    // AddBorder has just put this piece at the end of the list. The mesh is renamed because the
    // same pool serves corners too, and it may have been one before.
    borderPiecesUsed.back()->mesh().object().name = "board_border_components";
}

/// In the spot's quarter towards the corner. Both pictures bend around their lower left corner.
void NimbrelBoardVisuals::AddCornerPiece(Spot spot, Direction corner, bool isConcave)
{
    // The lower left corner, at 135 degrees, is the unturned case. The upper right one gives -45 -
    // 135 = -180. A concave piece gets another half turn, so that it bends the opposite way.
    const float towardsCorner = DegreesFor(corner) - DegreesFor({-1, -1});
    AddBorder(FormatText("board_corner_{0}x{1}_{2}", spot.x, spot.y, NumberOfCorner(corner)), spot,
        NimbrelDepths::BOARD_CELL_CORNER_Z_DEPTH, isConcave ? innerCornerPiece : cornerPiece,
        Vector2(corner) * (0.5f - cornerSize / 2), isConcave ? towardsCorner + 180 : towardsCorner);
    borderPiecesUsed.back()->mesh().object().name = "board_corner_components";
}

void NimbrelBoardVisuals::AddBorder(
    std::string name, Spot spot, float depth, const Piece& piece, Vector2 offset, float degrees)
{
    const Ref<NimbrelBoardBorder> border = borderPiecesUsed.emplace_back(borderPool.Fetch());
    border->mesh().Show(piece.mesh, piece.material);
    Place(*border, std::move(name), spot, depth, offset, degrees);
}

/// Each begins at the edge of the frame from which the light is gone: the outer one when it falls away from the board,
/// else the inner one.
void NimbrelBoardVisuals::AddShadows(Spot spot)
{
    if (shadowLength == 0)
        return;  // the soft edges of one without a length would still be seen
    // An opposite sign means that the shadow falls away from the cell. With a thickness of 0.2 and
    // an offset of -0.25, a cell above starts the shadow at 0.3, the outer edge; a cell below
    // starts it at -0.5, where it falls over the cells.
    const auto beginsAt = [&](float side, float offset)
    { return offset * side < 0 ? side * (0.5f - frameThickness) : side * 0.5f; };

    for (const int side : {1, -1})
    {
        const auto nameOf = [&](Direction edge)
        { return FormatText("shadow_{0}x{1}_{2}", spot.x, spot.y, NumberOfSide(edge)); };
        if (const Direction edge(0, side); HasCellData(spot, edge))
            AddShadow(
                nameOf(edge), spot, /*isHorizontal*/ true, {0, beginsAt(static_cast<float>(side), shadowOffset.y)});
        if (const Direction edge(side, 0); HasCellData(spot, edge))
            AddShadow(
                nameOf(edge), spot, /*isHorizontal*/ false, {beginsAt(static_cast<float>(side), shadowOffset.x), 0});
    }

    for (const Direction corner : {Direction(1, 1), Direction(-1, 1), Direction(1, -1), Direction(-1, -1)})
    {
        // The same condition as for a convex corner in AddFrame; the two must stay alike, or
        // shadows and corner pieces no longer match.
        if (HasCellData(spot, {corner.x, 0}) || HasCellData(spot, {0, corner.y}) || !HasCellData(spot, corner))
            continue;
        const Vector2 towards(corner);
        const auto nameOf = [&](Direction edge) {
            return FormatText(
                "shadow_corner_{0}x{1}_{2}-{3}", spot.x, spot.y, NumberOfCorner(corner), NumberOfSide(edge));
        };
        // Only an outer edge from which the light falls away casts here. With a cornerSize of 0.3
        // the line's middle is 0.7 sideways and 0.2 up or down, so it runs from 0.2 to 1.2, from
        // the corner piece's outer edge into the next spot.
        if (shadowOffset.y * towards.y < 0)
            AddShadow(nameOf({0, -corner.y}), spot, /*isHorizontal*/ true,
                towards * Vector2(1 - cornerSize, 0.5f - cornerSize));
        if (shadowOffset.x * towards.x < 0)
            AddShadow(nameOf({-corner.x, 0}), spot, /*isHorizontal*/ false,
                towards * Vector2(0.5f - cornerSize, 1 - cornerSize));
    }
}

void NimbrelBoardVisuals::AddShadow(std::string name, Spot spot, bool isHorizontal, Vector2 offset)
{
    const Ref<NimbrelBoardShadow> shadow = shadowsUsed.emplace_back(shadowPool.Fetch());
    shadow->mesh().Show(isHorizontal ? horizontalShadowMesh : verticalShadowMesh, shadowMaterial);
    // The turn is 0 in both cases, as each of the two meshes already has its line and its offset
    // the right way round.
    Place(*shadow, std::move(name), spot, NimbrelDepths::BOARD_CELL_SHADOW_Z_DEPTH, offset, 0);
}

Vector3 NimbrelBoardVisuals::GetLocalPositionForCell(int x, int y, float z) const
{
    // The halves lead from a cell's corner to its middle. With start (-100, 100) and cells of 50,
    // cell (1, 0) lies at (-25, 75).
    return {start + cellSize * Vector2(static_cast<float>(x) + 0.5f, -static_cast<float>(y) - 0.5f), z};
}

Vector3 NimbrelBoardVisuals::GetTopLeftWorldPositionForCell(int x, int y, float z) const
{
    const Vector2 local = start + cellSize * Vector2(x, -y);
    // Only x and y come from the transformation; the depth asked for is used as it is.
    return Vector3(Vector2(object().TransformPoint(Vector3(local, 0))), z);
}

void NimbrelBoardVisuals::Place(
    NimbrelBoardPiece& place, std::string name, Spot spot, float depth, Vector2 offset, float degrees) const
{
    place.object().name = std::move(name);
    place.object().SetLocalPosition(GetLocalPositionForCell(spot.x, spot.y, depth));
    place.object().SetLocalScale(boardScale());
    place.object().SetActive(true);
    // The offset is set in the outer object's space, so the turn in the next step spins the mesh
    // about its own origin without moving it around the spot.
    place.mesh().object().SetLocalPosition(Vector3(offset, 0));
    place.mesh().object().SetLocalEulerAngles({0, 0, degrees});
}

Ref<NimbrelBoardCell> NimbrelBoardVisuals::CreateBoardCell()
{
    return CreateBoardMesh<NimbrelBoardCell>(object(), BOARD_CELL_POOLED_NAME);
}

Ref<NimbrelBoardBorder> NimbrelBoardVisuals::CreateBorder()
{
    return CreateSurrounding<NimbrelBoardBorder>(object(), BOARD_BORDER_POOLED_NAME, "board_border_components");
}

Ref<NimbrelBoardShadow> NimbrelBoardVisuals::CreateShadow()
{
    return CreateSurrounding<NimbrelBoardShadow>(object(), SHADOW_POOLED_NAME, "board_shadow_components");
}
