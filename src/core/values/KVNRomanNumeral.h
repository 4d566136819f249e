#pragma once

#include <string>

/// "MCMXCIV" for 1994, nothing for 0.
std::string ToRomanNumeral(unsigned number);
/// "-IX" for -9.
std::string ToRomanNumeral(int number);
