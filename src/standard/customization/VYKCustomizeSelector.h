#pragma once

#include "engine/interface/Image.h"

/// The frame around what is chosen.
class VYKCustomizeSelector : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void TargetSelection(const UIRect& target);
    /// Around all from the one to the other.
    void TargetSelectionRow(const UIRect& start, const UIRect& end);

private:
    void Frame(const Bounds& place);

    SpritePtr standardSelector;
    Ref<Image> border;
    /// So much larger it is than what it frames.
    Vector2 selectorSizeIncrease{0};
};
