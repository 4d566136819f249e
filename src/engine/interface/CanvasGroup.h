#pragma once

#include "engine/scene/ComponentClass.h"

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
    /// Controls need not look disabled: nobody wants a popup to turn grey on its way out.
    void SetInteractable(bool interactable, bool looksDisabled = true);

    /// What all groups on the object and above it make together.
    static bool IsInteractable(const SceneObject& object);
    static bool LooksDisabled(const SceneObject& object);

    void DoPrepareDrawing(Painter& painter) override;

private:
    void TellTree();

    float _alpha = 1;
    bool _isInteractable = true;
    bool _looksDisabled = true;
};
