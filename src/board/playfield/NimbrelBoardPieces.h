#pragma once

#include "board/playfield/NimbrelInteractableVisual.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/Mesh.h"

/// Something of the playfield that is nothing but a mesh.
class NimbrelSimpleMesh : public NimbrelInteractableVisual
{
public:
    void Show(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material);

    void DoCreate() override;

private:
    Ref<MeshRenderer> meshRenderer;
};

class NimbrelBoardCell : public NimbrelSimpleMesh
{
public:
    /// From the board's upper left.
    void SetCoordinates(int x, int y);
    int xCoordinate() const { return _xCoordinate; }
    int yCoordinate() const { return _yCoordinate; }

    void DoCreate() override;

private:
    int _xCoordinate = 0, _yCoordinate = 0;
    Ref<BoxCollider> cellCollider;
};

/// A piece of what surrounds the cells: it lies in the middle of a spot, and its mesh beside that.
class NimbrelBoardPiece : public Component
{
public:
    /// Takes the mesh's object over.
    void SetMesh(NimbrelSimpleMesh& mesh);
    NimbrelSimpleMesh& mesh() const { return *_mesh; }

private:
    Ref<NimbrelSimpleMesh> _mesh;
};

/// A piece of the board's frame, straight or a corner.
class NimbrelBoardBorder : public NimbrelBoardPiece
{
};

class NimbrelBoardShadow : public NimbrelBoardPiece
{
};
