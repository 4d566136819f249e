/*
 * Connects the meshes of the board with their renderers and owners. A simple mesh finds its
 * renderer on creation, and `Show` relies on that.
 */
#include "board/playfield/NimbrelBoardPieces.h"

#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(NimbrelSimpleMesh);
REGISTER_COMPONENT(NimbrelBoardCell);
REGISTER_COMPONENT(NimbrelBoardBorder);
REGISTER_COMPONENT(NimbrelBoardShadow);

void NimbrelSimpleMesh::DoCreate()
{
    // A renderer that is already set stays.
    if (!meshRenderer)
        meshRenderer = GetComponent<MeshRenderer>();
}

void NimbrelSimpleMesh::Show(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material)
{
    meshRenderer->mesh = std::move(mesh);
    meshRenderer->materials = {std::move(material)};
}

void NimbrelBoardCell::DoCreate()
{
    // The override replaces the base's step, so it must be called here or the cell would have no
    // renderer.
    NimbrelSimpleMesh::DoCreate();
    cellCollider = GetComponent<BoxCollider>();
}

void NimbrelBoardCell::SetCoordinates(int x, int y)
{
    _xCoordinate = x;
    _yCoordinate = y;
}

void NimbrelBoardPiece::SetMesh(NimbrelSimpleMesh& mesh)
{
    _mesh = mesh;
    // Keeps the local placement, so the mesh moves along to its new parent.
    mesh.object().SetParent(object(), KeepPlacement::Local);
    mesh.object().SetActive(true);
}
