#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "board/playfield/NimbrelBoardPieces.h"
#include "core/collections/KVNPool.h"
#include "engine/pictures/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "puzzle/Board.h"

/// Draws a board's cells, the frame around them and the shadows that the frame casts, and knows where each cell lies.
///
/// Cells count from the upper left, y downwards. The pieces are built anew for every board and every screen size; a few
/// meshes serve them all.
class NimbrelBoardVisuals : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void ResizeWithRect(Rect rect);
    void RenderVisualsForBoard(const Board& board);
    /// Builds all pieces anew.
    void RefreshBoardVisuals();

    /// Whether the shape has a cell there. What lies outside has none.
    static bool HasCellData(const KVN2DIntArray& shape, int x, int y);

    /// How large its cells would be.
    float CellSizeFor(const Board& board) const;
    /// A cell's size in world units, as a scale.
    Vector3 boardScale() const { return {cellSize, cellSize, 1}; }
    /// The upper left corner of cell (0, 0), in this object's space.
    Vector3 cellStartingPosition() const { return {start, 0}; }
    /// The middle of a cell, in this object's space.
    Vector3 GetLocalPositionForCell(int x, int y, float z) const;
    /// Where a cat lies whose shape begins in that cell. The cell need not be on the board.
    Vector3 GetTopLeftWorldPositionForCell(int x, int y, float z) const;
    Vector2 GetBoardMidPoint() const { return occupiedRect.center(); }
    /// Undoes what the deal animations moved.
    void PositionBoardImmediately() { object().SetLocalPosition(Vector3(0)); }

    void DoCreate() override;

private:
    /// A place without a cell, beside or inside the board. Directions have x to the right and y up.
    struct Spot
    {
        int x, y;
    };
    using Direction = Vector2Int;
    struct Piece
    {
        std::shared_ptr<Mesh> mesh;
        std::shared_ptr<Material> material;
    };

    void BuildMeshes();
    void ReturnAllPooledPieces();
    void CalculateBoardPieceSizes();
    bool HasCellData(Spot spot, Direction neighbour) const;

    void AddCell(Spot spot);
    void AddFrame(Spot spot);
    void AddStraightPiece(Spot spot, Direction side);
    void AddCornerPiece(Spot spot, Direction corner, bool isConcave);
    void AddShadows(Spot spot);
    void AddShadow(std::string name, Spot spot, bool isHorizontal, Vector2 offset);

    void AddBorder(std::string name, Spot spot, float depth, const Piece& piece, Vector2 offset, float degrees);
    /// The offset is in cells from the spot's middle.
    void Place(NimbrelBoardPiece& place, std::string name, Spot spot, float depth, Vector2 offset, float degrees) const;
    Ref<NimbrelBoardCell> CreateBoardCell();
    Ref<NimbrelBoardBorder> CreateBorder();
    Ref<NimbrelBoardShadow> CreateShadow();

    // Set by the scene
    SpritePtr cellSprite, straightSprite, cornerSprite, innerCornerSprite;
    Color shadowColor{0, 0, 0, 0.2f};
    /// Left free: left, top, right, bottom, as fractions of the board's rectangle.
    Vector4 boardPadding{0};
    /// No cell is larger than this fraction of the width or height, so that small boards stay small.
    float maxUnitSizeRatio = 0.2f;
    /// Where shadows fall, in degrees.
    float shadowDirection = 225;
    /// In cells; 0 for a frame that casts none.
    float shadowLength = 0.35f;

    Piece cellPiece, straightPiece, cornerPiece, innerCornerPiece;
    std::shared_ptr<Mesh> horizontalShadowMesh, verticalShadowMesh;
    std::shared_ptr<Material> shadowMaterial;
    /// In cells.
    Vector2 shadowOffset{0};
    float frameThickness = 0, cornerSize = 0;

    std::optional<Board> currentBoardData;
    Rect occupiedRect;
    float cellSize = 1;
    Vector2 start{0};

    std::vector<Ref<NimbrelBoardCell>> boardCellsUsed;
    std::vector<Ref<NimbrelBoardBorder>> borderPiecesUsed;
    std::vector<Ref<NimbrelBoardShadow>> shadowsUsed;
    KVNPool<Ref<NimbrelBoardCell>> boardCellPool{[this] { return CreateBoardCell(); }};
    KVNPool<Ref<NimbrelBoardBorder>> borderPool{[this] { return CreateBorder(); }};
    KVNPool<Ref<NimbrelBoardShadow>> shadowPool{[this] { return CreateShadow(); }};
};
