#pragma once

#include <string_view>

#include <pugixml.hpp>

class UIRect;

// How a template says where a rectangle is: for each direction two of near side, far side and size, or its middle. What
// it doesn't say stays as it is.

bool IsPlacement(std::string_view attribute);
/// Throws a `FieldError` for what can't be understood.
void PlaceRect(UIRect& rect, pugi::xml_node element);
