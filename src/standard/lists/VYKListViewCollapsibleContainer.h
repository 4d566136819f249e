#pragma once

#include "engine/scene/Component.h"

class ScrollView;

/// Holds the rows of a list's section, and folds them away behind their header.
class VYKListViewCollapsibleContainer : public Component
{
public:
    /// Gives an empty object of a list all that it needs for that. The arrow turns while it folds.
    static VYKListViewCollapsibleContainer& AddTo(SceneObject& section, SceneObject& arrow, int indent);

    void Collapse(bool instant);
    void Expand(bool instant);
    bool isTweenInProgress() const { return _isTweenInProgress; }

private:
    void Fold(float from, float to, bool instant);
    void ShowOpenness(float openness, float fullHeight);
    void ComeToRest(bool isOpen);
    void GrowAwayFromTheMiddle();

    Ref<SceneObject> arrow;
    Ref<ScrollView> scrollView;
    bool _isTweenInProgress = false;
};
