#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/text/Phrase.h"

/// What stands in a cell of the results: a text, or a number that counts up.
struct VYKIResultsValue
{
    virtual ~VYKIResultsValue() = default;
};

struct VYKResultsStaticValue : VYKIResultsValue
{
    explicit VYKResultsStaticValue(Phrase text) : text(std::move(text)) {}

    Phrase text;
};

struct VYKResultsTweenedValue : VYKIResultsValue
{
    using ValueFormatter = std::function<std::string(float value)>;

    VYKResultsTweenedValue(float targetValue, ValueFormatter valueFormatter)
        : targetValue(targetValue), valueFormatter(std::move(valueFormatter))
    {
    }

    float targetValue;
    /// Turns a number into the label's text.
    ValueFormatter valueFormatter;
};

/// The table of a results screen.
struct VYKResultsData
{
    struct VYKResultDataRow
    {
        using Value = std::shared_ptr<const VYKIResultsValue>;

        VYKResultDataRow(Phrase rowTitle, Value leftColumnValue, Value rightColumnValue, bool newPersonalRecord = false)
            : rowTitle(std::move(rowTitle)), leftColumnValue(std::move(leftColumnValue)),
              rightColumnValue(std::move(rightColumnValue)), newPersonalRecord(newPersonalRecord)
        {
        }
        VYKResultDataRow(Phrase rowTitle, Phrase leftText, Phrase rightText, bool newPersonalRecord = false)
            : VYKResultDataRow(std::move(rowTitle), std::make_shared<VYKResultsStaticValue>(std::move(leftText)),
                  std::make_shared<VYKResultsStaticValue>(std::move(rightText)), newPersonalRecord)
        {
        }

        Phrase rowTitle;
        /// Either may be missing.
        Value leftColumnValue, rightColumnValue;
        // For games that show them.
        bool newPersonalRecord = false;
        int leaderboardRank = 0;
    };

    Phrase leftColumnTitle, rightColumnTitle;
    std::vector<VYKResultDataRow> resultRows;
};
