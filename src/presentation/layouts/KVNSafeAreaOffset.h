#pragma once

#include <array>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Component.h"

struct KVNLayout;

/// Keeps what its rectangle holds clear of notches and system bars: moves the chosen edges in by as much as those take
/// of the screen. For rectangles that fill the canvas.
class KVNSafeAreaOffset : public Component
{
public:
    enum class OffsetOptions
    {
        Top = 1,
        Bottom = 2,
        Left = 4,
        Right = 8,
        All = 15
    };

    static void DeclareFields(FieldList& fields);

    void DoCreate() override;
    void DoEnable() override;
    void DoDisable() override;

private:
    void UpdateSafeArea(const KVNLayout& currentLayout);
    /// In a scene without a UI manager.
    void FollowScreen();
    void MoveEdgesIn(Vector2 lowerLeft, Vector2 upperRight);
    float InsetOf(OffsetOptions edge, float inset) const;

    OffsetOptions offsetOptions = OffsetOptions::All;
    /// As the designer set them.
    Vector2 startOffsetMin{0}, startOffsetMax{0};
};

constexpr KVNSafeAreaOffset::OffsetOptions operator|(
    KVNSafeAreaOffset::OffsetOptions a, KVNSafeAreaOffset::OffsetOptions b)
{
    return static_cast<KVNSafeAreaOffset::OffsetOptions>(static_cast<int>(a) | static_cast<int>(b));
}

constexpr auto NamesOf(KVNSafeAreaOffset::OffsetOptions)
{
    using enum KVNSafeAreaOffset::OffsetOptions;
    return std::to_array<EnumName<KVNSafeAreaOffset::OffsetOptions>>(
        {{Top, "Top"}, {Bottom, "Bottom"}, {Left, "Left"}, {Right, "Right"}, {All, "All"}});
}
