#pragma once

#include "core/app/KVNTimeVals.h"
#include "core/collections/KVN2DArray.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Mesh.h"

/// The two shadows of the cat in the player's hand: the one that it casts, and the one on the cells where it would
/// land.
class NimbrelCatShadows : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The cast shadow moves out from under the cat, and follows it.
    void Lift(SceneObject& liftedCat, const KVN2DBoolArray& shape);
    /// It meets the cat again as that comes down.
    void Lower() { isLifted = false; }
    void ShowLandingShadow(Vector3 position, Vector3 scale);
    void HideLandingShadow() { landingShadow->object().SetActive(false); }
    void HideAtOnce();

    /// After the cat has moved.
    void DoUpdate(KVNTimeVals timeVals);

private:
    Ref<MeshRenderer> castShadow, landingShadow;
    Color castColor = Color::black, landingColor = Color::black;
    /// In cells, when the cat is all the way up.
    Vector2 castOffset{0};
    float secondsToRise = 0.14f;

    Ref<SceneObject> cat;
    bool isLifted = false;
    /// From 0 to 1.
    float height = 0;
};
