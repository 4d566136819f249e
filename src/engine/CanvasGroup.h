#pragma once

#include "engine/ComponentClass.h"

/// Fades a whole tree of the interface, or takes its controls out of use.
class CanvasGroup : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Multiplies down the tree.
    float alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// Off: no control below answers, though it still catches the finger.
    bool isInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);

    /// What all groups on the object and above it make together.
    static float AlphaOf(const SceneObject& object);
    static bool IsInteractable(const SceneObject& object);

    void DoPrepareDrawing(Painter& painter) override;

private:
    void TellTree();

    float _alpha = 1;
    bool _isInteractable = true;
};
