#pragma once

#include <string>

#include "engine/interface/CanvasGroup.h"
#include "engine/world/Mesh.h"

/// Lets an effect fade with a canvas group that it doesn't lie below. Those above it fade it anyway.
class KVNCanvasParticleSystem : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    // What the engine tells; for whoever moves things between frames too.
    void HandleOnCanvasGroupChanged();
    void HandleOnTransformParentChanged();

    void DoCreate() override { FindReferences(); }
    void DoFrame(float) override { HandleOnCanvasGroupChanged(); }
    void DoParentChanged() override { HandleOnTransformParentChanged(); }

private:
    void FindReferences();
    bool IsBelow(const CanvasGroup& group) const;

    std::string colorPropertyName = "_Color";
    Ref<CanvasGroup> canvasGroup;
    Ref<MeshRenderer> particleSystemRenderer;
    float defaultAlpha = 1;
};
