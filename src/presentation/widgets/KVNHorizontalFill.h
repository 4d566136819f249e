#pragma once

#include <array>

#include "engine/data/EnumNames.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/scene/ComponentClass.h"

enum class KVNHorizontalFillDirection
{
    LeftToRight,
    RightToLeft
};

constexpr auto NamesOf(KVNHorizontalFillDirection)
{
    using enum KVNHorizontalFillDirection;
    return std::to_array<EnumName<KVNHorizontalFillDirection>>(
        {{LeftToRight, "LeftToRight"}, {RightToLeft, "RightToLeft"}});
}

/// Lies on the bar of a gauge and makes it so long that it fills its parent to the amount.
class KVNHorizontalFill : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    float FillAmount() const { return fillAmount; }
    /// From 0 to 1; beyond, it stays full or empty.
    void SetFillAmount(float amount);
    void ApplyMaterialToBar(std::shared_ptr<Material> material);

    void DoCreate() override { UpdateBar(); }

private:
    void UpdateBar();

    KVNHorizontalFillDirection fillDirection = KVNHorizontalFillDirection::LeftToRight;
    float fillAmount = 0;
    /// So that a nearly empty bar keeps its round ends.
    float minimumWidth = 0;
    bool displayIfZero = false;
    /// Between the full bar and its parent.
    Padding padding;
};
