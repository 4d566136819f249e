#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/interface/Layout.h"
#include "engine/scene/Component.h"
#include "engine/text/Font.h"

class Label;
class ScrollView;

/// A text of any length. It asks its layout group for the height that it needs. Given less, it shrinks as far as its
/// label may, and scrolls if that is not enough.
class ScrollingText : public Component, public HasLayoutSize
{
public:
    static void DeclareFields(FieldList& fields);

    /// The link under that pixel, unless it is scrolled out of view.
    std::optional<std::string> LinkAt(Vector2 pixel) const;
    void ResetToTop();

    LayoutSize MeasureAlong(int axis) override;
    void DoRectChanged() override { FitLabel(); }
    void DoFrame(float deltaTime) override;

private:
    void FitLabel();

    Ref<ScrollView> scrollView;
    /// The scroll view's content.
    Ref<Label> label;
    std::string fittedText;
    /// In another language's font the same text may be taller.
    std::vector<FontPtr> fittedFallbacks;
};
