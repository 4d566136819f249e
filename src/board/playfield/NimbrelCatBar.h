#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "board/playfield/NimbrelCatBarBackground.h"
#include "board/playfield/NimbrelCatBarCell.h"
#include "core/collections/KVNPool.h"
#include "engine/pictures/Sprite.h"
#include "puzzle/Board.h"
#include "puzzle/CatDefinitionCollection.h"

/// The tray beside the board: one cell for each cat of the board, in two rows or, sideways, in two columns.
class NimbrelCatBar : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Once, before anything else.
    void InitializeCatBar(const CatDefinitionCollection& definitions);
    /// The answer is the part of the screen that its panel doesn't hide.
    Rect ResizeWithRect(Rect fullRect, Rect rectToFill);
    void RenderVisualsForBar(const Board& board);

    /// How large cats are while they wait here.
    Vector3 catBarCellScale() const { return {cellScale, cellScale, 1}; }
    /// The upper left corner of a cat that lies in its cell.
    Vector3 GetWorldPositionForCatInBarCell(int index, const CatDefinition& definition, float z) const;
    const std::vector<Ref<NimbrelCatBarCell>>& activeCatCells() const { return _activeCatCells; }

    /// Visible while the cat is away.
    void SetCatBarSilhouetteVisible(int index, bool visible);
    void SetMeshColors(int index, Color gridColor, Color shapeColor);
    void SetAllMeshColors(Color gridColor, Color shapeColor);
    /// The scene's colours, fainter.
    void SetMeshAlpha(int index, float alpha);
    void SetAllMeshAlpha(float alpha);
    void ResetAllMeshColors() { SetAllMeshColors(gridCellColor, catShapeColor); }

private:
    void RefreshBarVisuals();
    std::shared_ptr<Mesh> CreateGridMesh() const;
    std::shared_ptr<Mesh> CreateSilhouetteMesh(const KVN2DBoolArray& shape) const;
    Rect SquareAt(int column, int row) const;
    /// In the grid, from the upper left: shapes lie in its middle, rather low and to the left.
    Vector2Int OffsetOf(const KVN2DBoolArray& shape) const;
    Ref<NimbrelCatBarCell> CreateCell();

    // Set by the scene
    Ref<NimbrelCatBarBackground> background;
    Ref<SceneObject> catCellParent;
    SpritePtr squareSprite;
    Color gridCellColor = Color::white, catShapeColor = Color::white;
    /// Left free: left, top, right, bottom, as fractions of the bar's rectangle.
    Vector4 barPadding{0};
    /// The share of a cell's place that is left free.
    Vector2 minSpacingBetweenCatCells{0};

    /// The largest cat's width and height.
    Vector2Int gridDimensions{0};
    std::shared_ptr<Mesh> gridMesh;
    std::map<CatDefinition::CatType, std::shared_ptr<Mesh>> silhouetteMeshes;

    std::optional<Board> currentBoardData;
    Rect barRect;
    float cellScale = 1;
    std::vector<Ref<NimbrelCatBarCell>> _activeCatCells;
    KVNPool<Ref<NimbrelCatBarCell>> cellPool{[this] { return CreateCell(); }};
};
