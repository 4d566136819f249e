#pragma once

#include <string>
#include <string_view>
#include <vector>

// Lists of whole numbers as one text, "4 -2 ", in which they are stored.

std::string SerializeIntArrayToString(const std::vector<int>& numbers);
/// What is no number reads as 0.
std::vector<int> DeserializeStringToIntArray(std::string_view text);
