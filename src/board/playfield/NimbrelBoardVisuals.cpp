#include "board/playfield/NimbrelBoardVisuals.h"

#include "board/playfield/NimbrelDepths.h"
#include "core/geometry/KVNQuadMesh.h"
#include "core/values/KVNTextFormat.h"
#include "engine/data/Fields.h"
#include "engine/scene/Layers.h"

REGISTER_COMPONENT(NimbrelBoardVisuals);

namespace
{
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
    return glm::degrees(std::atan2(-static_cast<float>(direction.x), static_cast<float>(direction.y)));
}

/// From the line that casts it to that line moved by the whole offset: a slanted strip, one cell long.
std::shared_ptr<Mesh> CreateShadowMesh(Vector2 line, Vector2 offset)
{
    auto mesh = KVNQuadMesh::Create();
    mesh->vertices = {Vector3(-line / 2.0f, 0), Vector3(-line / 2.0f + offset, 0), Vector3(line / 2.0f, 0),
        Vector3(line / 2.0f + offset, 0)};
    return mesh;
}
}  // namespace

void NimbrelBoardVisuals::DeclareFields(FieldList& fields)
{
    fields.Need("cellSprite", &NimbrelBoardVisuals::cellSprite);
    fields.Need("straightSprite", &NimbrelBoardVisuals::straightSprite);
    fields.Need("cornerSprite", &NimbrelBoardVisuals::cornerSprite);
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
    frameThickness = straightPiece.mesh->bounds().size().y;
    cornerSize = cornerPiece.mesh->bounds().size().y;

    const float direction = glm::radians(shadowDirection);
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
    currentBoardData = board;
    RefreshBoardVisuals();
}

void NimbrelBoardVisuals::RefreshBoardVisuals()
{
    for (const Ref<MeshRenderer>& piece : piecesInUse)
    {
        piece->object().SetActive(false);
        piecePool.Return(piece);
    }
    piecesInUse.clear();
    if (!currentBoardData)
        return;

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

float NimbrelBoardVisuals::CellSizeFor(const Board& board) const
{
    const Vector2 cells(board.shape.width(), board.shape.height());
    const Vector2 fitting = occupiedRect.size() / (cells + 2 * frameThickness);
    const Vector2 largest = occupiedRect.size() * maxUnitSizeRatio;
    // Cells of whole pixels keep the cats sharp.
    return std::max(std::floor(std::min({fitting.x, fitting.y, largest.x, largest.y})), 1.0f);
}

void NimbrelBoardVisuals::CalculateBoardPieceSizes()
{
    const Vector2 cells(currentBoardData->shape.width(), currentBoardData->shape.height());
    cellSize = CellSizeFor(*currentBoardData);
    start = glm::round(occupiedRect.center() + Vector2(-cells.x, cells.y) * cellSize / 2.0f);
}

bool NimbrelBoardVisuals::HasCellData(Spot spot, Direction neighbour) const
{
    const auto& shape = currentBoardData->shape;
    return shape.SafeGetOrDefault(spot.x + neighbour.x, spot.y - neighbour.y, Board::EMPTY_CELL_SENTINEL) !=
           Board::EMPTY_CELL_SENTINEL;
}

void NimbrelBoardVisuals::AddCell(Spot spot)
{
    AddPiece("board_cell", spot, cellPiece.mesh, cellPiece.material,
        Vector3(CenterOf(spot), NimbrelDepths::BOARD_CELL_Z_DEPTH));
}

void NimbrelBoardVisuals::AddFrame(Spot spot)
{
    for (const Direction side : {Direction(0, 1), Direction(1, 0), Direction(0, -1), Direction(-1, 0)})
        if (HasCellData(spot, side))
            AddStraightPiece(spot, side);

    for (const Direction corner : {Direction(1, 1), Direction(-1, 1), Direction(1, -1), Direction(-1, -1)})
    {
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
    const Vector2 offset = Vector2(side) * (0.5f - frameThickness / 2);
    AddPiece("board_border", spot, straightPiece.mesh, straightPiece.material,
        Vector3(CenterOf(spot) + offset * cellSize, NimbrelDepths::BOARD_CELL_BORDER_Z_DEPTH), DegreesFor(side) + 180);
}

/// In the spot's quarter towards the corner. The picture bends around its lower left corner.
void NimbrelBoardVisuals::AddCornerPiece(Spot spot, Direction corner, bool isConcave)
{
    const Vector2 offset = Vector2(corner) * (0.5f - cornerSize / 2);
    const float towardsCorner = DegreesFor(corner) - DegreesFor({-1, -1});
    AddPiece("board_corner", spot, cornerPiece.mesh, cornerPiece.material,
        Vector3(CenterOf(spot) + offset * cellSize, NimbrelDepths::BOARD_CELL_CORNER_Z_DEPTH),
        isConcave ? towardsCorner + 180 : towardsCorner);
}

/// Each begins at the edge of the frame from which the light is gone: the outer one when it falls away from the board,
/// else the inner one.
void NimbrelBoardVisuals::AddShadows(Spot spot)
{
    const auto beginsAt = [&](float side, float offset)
    { return offset * side < 0 ? side * (0.5f - frameThickness) : side * 0.5f; };

    for (const int side : {1, -1})
    {
        if (HasCellData(spot, {0, side}))
            AddShadow(spot, /*isHorizontal*/ true, {0, beginsAt(static_cast<float>(side), shadowOffset.y)});
        if (HasCellData(spot, {side, 0}))
            AddShadow(spot, /*isHorizontal*/ false, {beginsAt(static_cast<float>(side), shadowOffset.x), 0});
    }

    for (const Direction corner : {Direction(1, 1), Direction(-1, 1), Direction(1, -1), Direction(-1, -1)})
    {
        if (HasCellData(spot, {corner.x, 0}) || HasCellData(spot, {0, corner.y}) || !HasCellData(spot, corner))
            continue;
        const Vector2 towards(corner);
        if (shadowOffset.y * towards.y < 0)
            AddShadow(spot, /*isHorizontal*/ true, towards * Vector2(1 - cornerSize, 0.5f - cornerSize));
        if (shadowOffset.x * towards.x < 0)
            AddShadow(spot, /*isHorizontal*/ false, towards * Vector2(0.5f - cornerSize, 1 - cornerSize));
    }
}

void NimbrelBoardVisuals::AddShadow(Spot spot, bool isHorizontal, Vector2 offset)
{
    AddPiece("board_shadow", spot, isHorizontal ? horizontalShadowMesh : verticalShadowMesh, shadowMaterial,
        Vector3(CenterOf(spot) + offset * cellSize, NimbrelDepths::BOARD_CELL_SHADOW_Z_DEPTH));
}

Vector2 NimbrelBoardVisuals::CenterOf(Spot spot) const
{
    return start + cellSize * Vector2(static_cast<float>(spot.x) + 0.5f, -static_cast<float>(spot.y) - 0.5f);
}

Vector3 NimbrelBoardVisuals::GetTopLeftWorldPositionForCell(int x, int y, float z) const
{
    const Vector2 local = start + cellSize * Vector2(x, -y);
    return Vector3(Vector2(object().TransformPoint(Vector3(local, 0))), z);
}

void NimbrelBoardVisuals::AddPiece(const char* kind, Spot spot, const std::shared_ptr<Mesh>& mesh,
    const std::shared_ptr<Material>& material, Vector3 position, float degrees)
{
    const Ref<MeshRenderer> piece = piecePool.Fetch();
    piecesInUse.push_back(piece);
    piece->mesh = mesh;
    piece->materials = {material};

    SceneObject& place = piece->object();
    place.name = FormatText("{0}_{1}x{2}", kind, spot.x, spot.y);
    place.SetLocalPosition(position);
    place.SetLocalEulerAngles({0, 0, degrees});
    place.SetLocalScale(boardScale());
    place.SetActive(true);
}

Ref<MeshRenderer> NimbrelBoardVisuals::CreatePiece()
{
    SceneObject& piece = object().AddChild("pooled_board_piece");
    piece.layer = Layers::IndexOf("Board");
    return piece.AddComponent<MeshRenderer>();
}
