#pragma once

#include <array>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Component.h"

struct KVNLayout;

/// Keeps what its rectangle holds clear of notches and system bars: moves the chosen edges in by as much as those take
/// of the screen. That suits a rectangle that fills the canvas; a smaller one needs `useOverlapMode`.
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

protected:
    virtual void UpdateSafeArea(const KVNLayout& currentLayout);
    /// From the middle of the canvas.
    virtual Rect GetSafeAreaRectInCanvasSpace() const;

private:
    /// In a scene without a UI manager.
    void FollowScreen();
    float ShiftOf(OffsetOptions edge, float inset) const;

    /// The object's own when data names none.
    Ref<UIRect> rectTransform;
    OffsetOptions offsetOptions = OffsetOptions::All;
    /// These move out instead.
    OffsetOptions invertOffset{};
    /// Each edge moves only as far as it lies outside the safe area.
    bool useOverlapMode = false;
    /// As the designer set them.
    Vector2 startOffsetMin{0}, startOffsetMax{0};
};

constexpr KVNSafeAreaOffset::OffsetOptions operator|(
    KVNSafeAreaOffset::OffsetOptions a, KVNSafeAreaOffset::OffsetOptions b)
{
    return static_cast<KVNSafeAreaOffset::OffsetOptions>(static_cast<int>(a) | static_cast<int>(b));
}

constexpr bool Has(KVNSafeAreaOffset::OffsetOptions options, KVNSafeAreaOffset::OffsetOptions edge)
{
    return (static_cast<int>(options) & static_cast<int>(edge)) != 0;
}

constexpr auto NamesOf(KVNSafeAreaOffset::OffsetOptions)
{
    using enum KVNSafeAreaOffset::OffsetOptions;
    return std::to_array<EnumName<KVNSafeAreaOffset::OffsetOptions>>(
        {{Top, "Top"}, {Bottom, "Bottom"}, {Left, "Left"}, {Right, "Right"}, {All, "All"}});
}
