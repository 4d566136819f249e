#pragma once

#include "board/playfield/NimbrelInteractableVisual.h"
#include "engine/pictures/Sprite.h"
#include "engine/world/Mesh.h"
#include "puzzle/CatDefinition.h"

/// A cat's place in the bar: a small grid, and on it the cat's silhouette, which shows where the cat comes back to.
class NimbrelCatBarCell : public NimbrelInteractableVisual
{
public:
    /// The picture of one grid square; both meshes are painted with it.
    void SetPicture(const TexturePtr& square);
    void ConfigureCell(int catIndex, CatDefinition::CatType type, const std::shared_ptr<Mesh>& gridMesh,
        const std::shared_ptr<Mesh>& silhouetteMesh, Vector2 gridSize);

    /// The cat's index on the board.
    int catIndex() const { return _catIndex; }
    CatDefinition::CatType catType() const { return _catType; }

    bool isSilhouetteVisible() const { return silhouette->isEnabled(); }
    void SetSilhouetteVisible(bool visible) { silhouette->SetEnabled(visible); }
    void SetColors(Color gridColor, Color silhouetteColor);

    void DoCreate() override;

private:
    int _catIndex = 0;
    CatDefinition::CatType _catType{};
    Ref<MeshRenderer> grid, silhouette;
};
