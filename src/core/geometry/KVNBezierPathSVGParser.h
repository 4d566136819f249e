#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/geometry/KVNBezierPath.h"

/// Makes a path of the first `<path>` in a drawing, so that designers can draw ways. Up is up: the drawing's y is
/// turned round. Arcs are left out.
namespace KVNBezierPathSVGParser
{
/// Nothing, and an error in the log, when the text is no such drawing.
std::optional<KVNBezierPath> CreateBezierPathFromTextAsset(std::string_view text, float scaleFactor = 1);
/// Commands and numbers, each by itself: "M", "0", "0", "L", "10", "0".
KVNBezierPath CreateBezierPathFromPathPoints(const std::vector<std::string>& pathPoints, float scaleFactor = 1);
}  // namespace KVNBezierPathSVGParser
