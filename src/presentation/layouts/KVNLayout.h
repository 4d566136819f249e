#pragma once

#include <array>

#include "engine/data/EnumNames.h"

class FieldList;

enum class LayoutDevices
{
    Any = -1,
    Phone = 1,
    Tablet = 2
};

enum class LayoutOrientations
{
    Any = -1,
    Portrait = 1,
    Landscape = 2
};

/// Screens up to 4:3 and those that are longer.
enum class LayoutAspectRatios
{
    Any = -1,
    FourThree = 1,
    SixteenNine = 2
};

constexpr auto NamesOf(LayoutDevices)
{
    using enum LayoutDevices;
    return std::to_array<EnumName<LayoutDevices>>({{Any, "Any"}, {Phone, "Phone"}, {Tablet, "Tablet"}});
}

constexpr auto NamesOf(LayoutOrientations)
{
    using enum LayoutOrientations;
    return std::to_array<EnumName<LayoutOrientations>>(
        {{Any, "Any"}, {Portrait, "Portrait"}, {Landscape, "Landscape"}});
}

constexpr auto NamesOf(LayoutAspectRatios)
{
    using enum LayoutAspectRatios;
    return std::to_array<EnumName<LayoutAspectRatios>>(
        {{Any, "Any"}, {FourThree, "FourThree"}, {SixteenNine, "SixteenNine"}});
}

/// A kind of device and how it is held; or, of a screen's variant, those it is made for.
struct KVNLayout
{
    LayoutDevices device = LayoutDevices::Any;
    LayoutOrientations orientation = LayoutOrientations::Any;
    LayoutAspectRatios aspectRatio = LayoutAspectRatios::Any;

    static void DeclareFields(FieldList& fields);

    bool operator==(const KVNLayout&) const = default;

    /// The values are flags: they match when they share one, or when either stands for any.
    template <class Flags>
    static constexpr bool IsMatch(Flags a, Flags b)
    {
        const int left = static_cast<int>(a), right = static_cast<int>(b);
        return (left | right) < 0 || (left & right) > 0;
    }
    static constexpr bool IsMatch(const KVNLayout& a, const KVNLayout& b)
    {
        return a.IsDeviceMatch(b.device) && a.IsOrientationMatch(b.orientation) && a.IsAspectRatioMatch(b.aspectRatio);
    }

    constexpr bool IsDeviceMatch(LayoutDevices other) const { return IsMatch(device, other); }
    constexpr bool IsOrientationMatch(LayoutOrientations other) const { return IsMatch(orientation, other); }
    constexpr bool IsAspectRatioMatch(LayoutAspectRatios other) const { return IsMatch(aspectRatio, other); }
};
