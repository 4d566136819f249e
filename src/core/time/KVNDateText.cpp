/*
 * Reads a date in one pass from left to right, with the year or the month first, an optional time
 * and an optional offset. The scanner keeps nothing but the unread rest, and its helpers take
 * characters off the front, so the order of the calls is the grammar. Whatever doesn't fit throws,
 * from any depth, and the function at the end turns that into an empty result.
 */
#include "core/time/KVNDateText.h"

#include <stdexcept>

#include "engine/basics/Text.h"

namespace
{
using namespace std::chrono;

/// Takes a date apart from left to right. Throws a `std::logic_error` at the first thing that doesn't fit.
class DateScanner
{
public:
    explicit DateScanner(std::string_view text) : rest(Trim(text)) {}

    KVNDateTime Read()
    {
        KVNDateTime date = rest.find('/') == rest.npos ? ReadYearFirst() : ReadMonthFirst();
        if (Skip('T') || Skip(' '))
            date = date + ReadTimeOfDay();
        Skip(' ');
        // Without an offset the date goes back as it was written, with no conversion.
        if (rest.empty())
            return date;
        const minutes offset = ReadOffset();
        Require(rest.empty());
        // The offset is taken off first to reach UTC: 10:00 at +02:00 is 08:00 there.
        return (date - offset).ToLocalTime();
    }

private:
    KVNDateTime ReadYearFirst()
    {
        const int year = ReadNumber(4, 9999, '-'), month = ReadNumber(2, 12, '-'), day = ReadNumber(2, 31);
        return KVNDateTime(year, month, day);
    }

    KVNDateTime ReadMonthFirst()
    {
        const int month = ReadNumber(2, 12, '/'), day = ReadNumber(2, 31, '/'), year = ReadNumber(4, 9999);
        return KVNDateTime(year, month, day);
    }

    KVNTicks ReadTimeOfDay()
    {
        KVNTicks time = hours(ReadNumber(2, 23, ':'));
        time += minutes(ReadNumber(2, 59));
        if (!Skip(':'))
            return time;
        time += seconds(ReadNumber(2, 59));
        // Each digit is worth a tenth of the one before, so ".25" adds 200 and then 50
        // milliseconds.
        if (Skip('.'))
            for (KVNTicks digitValue = milliseconds(100); IsAtDigit(); digitValue /= 10)
                time += digitValue * ReadNumber(1, 9);
        return time;
    }

    minutes ReadOffset()
    {
        if (Skip('Z'))
            return {};
        const bool isWest = Skip('-');
        // After a minus no plus is looked for, as the test stops early.
        Require(isWest || Skip('+'));
        minutes offset = hours(ReadNumber(2, 14));
        // Takes "+02:00", "+0200" and plain "+02".
        if (Skip(':') || IsAtDigit())
            offset += minutes(ReadNumber(2, 59));
        return isWest ? -offset : offset;
    }

    int ReadNumber(int mostDigits, int highest, char separator = 0)
    {
        // The digit count is an upper limit, so "3" and "03" both pass. A surplus digit stays in
        // the rest and fails at the next step.
        Require(IsAtDigit());
        int number = 0;
        for (; mostDigits > 0 && IsAtDigit(); --mostDigits, rest.remove_prefix(1))
            number = number * 10 + (rest.front() - '0');
        Require(number <= highest && (!separator || Skip(separator)));
        return number;
    }

    bool IsAtDigit() const { return !rest.empty() && rest.front() >= '0' && rest.front() <= '9'; }

    bool Skip(char sign)
    {
        const bool isThere = rest.starts_with(sign);
        rest.remove_prefix(isThere ? 1 : 0);
        return isThere;
    }

    static void Require(bool fits)
    {
        if (!fits)
            throw std::invalid_argument("This is no date");
    }

    std::string_view rest;
};
}  // namespace

std::optional<KVNDateTime> ParseDateTime(std::string_view text)
{
    try
    {
        return DateScanner(text).Read();
    }
    catch (const std::logic_error&)
    {
        // An empty text ends here too, since the first number is already missing.
        return std::nullopt;
    }
}
