#include "core/values/KVNRomanNumeral.h"

#include <array>

std::string ToRomanNumeral(unsigned number)
{
    static constexpr std::array<const char*, 10> HUNDREDS = {
        "", "C", "CC", "CCC", "CD", "D", "DC", "DCC", "DCCC", "CM"};
    static constexpr std::array<const char*, 10> TENS = {"", "X", "XX", "XXX", "XL", "L", "LX", "LXX", "LXXX", "XC"};
    static constexpr std::array<const char*, 10> ONES = {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};
    return std::string(number / 1000, 'M') + HUNDREDS[number / 100 % 10] + TENS[number / 10 % 10] + ONES[number % 10];
}

std::string ToRomanNumeral(int number)
{
    const auto bits = static_cast<unsigned>(number);
    return number < 0 ? "-" + ToRomanNumeral(0 - bits) : ToRomanNumeral(bits);
}
