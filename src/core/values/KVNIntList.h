#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Lists of whole numbers as one text, "4 -2 ", in which they are stored.

std::string SerializeIntArrayToString(const std::vector<int>& numbers);
/// What is no number reads as 0.
std::vector<int> DeserializeStringToIntArray(std::string_view text);
std::vector<std::int64_t> ParseListOfLongsFromString(std::string_view text, char delimiter);
/// Rows of that many numbers. None at all when the numbers don't fill the last one.
std::vector<std::vector<int>> ParseListOfIntArraysFromString(
    std::string_view text, int expectedArraySize, char delimiter);

// The same with a "1" or "0" for each yes or no, "101".
std::string SerializeBoolArrayToString(const std::vector<bool>& flags);
std::vector<bool> DeserializeStringToBoolArray(std::string_view text);
