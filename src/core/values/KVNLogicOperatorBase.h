#pragma once

#include <array>

#include "engine/data/Fields.h"

/// A condition that a designer writes down, such as "at least 5".
template <class T>
struct KVNLogicOperatorBase
{
    enum class LogicalOperators
    {
        LessThan,
        LessThanOrEqual,
        Equal,
        NotEqual,
        GreaterThanOrEqual,
        GreaterThan
    };

    LogicalOperators logicOp = LogicalOperators::LessThan;
    T storedRhs{};

    static void DeclareFields(FieldList& fields)
    {
        fields.Add("logicOp", &KVNLogicOperatorBase::logicOp);
        fields.Add("storedRhs", &KVNLogicOperatorBase::storedRhs);
    }

    bool Evaluate(T value) const
    {
        const int order = Compare(value, storedRhs);
        switch (logicOp)
        {
        case LogicalOperators::LessThan:
            return order < 0;
        case LogicalOperators::LessThanOrEqual:
            return order <= 0;
        case LogicalOperators::Equal:
            return order == 0;
        case LogicalOperators::NotEqual:
            return order != 0;
        case LogicalOperators::GreaterThanOrEqual:
            return order >= 0;
        case LogicalOperators::GreaterThan:
            return order > 0;
        }
        return false;
    }

    friend constexpr auto NamesOf(LogicalOperators)
    {
        return std::to_array<EnumName<LogicalOperators>>({{LogicalOperators::LessThan, "LessThan"},
            {LogicalOperators::LessThanOrEqual, "LessThanOrEqual"}, {LogicalOperators::Equal, "Equal"},
            {LogicalOperators::NotEqual, "NotEqual"}, {LogicalOperators::GreaterThanOrEqual, "GreaterThanOrEqual"},
            {LogicalOperators::GreaterThan, "GreaterThan"}});
    }

private:
    /// What is no number lies below every number.
    static int Compare(T one, T other)
    {
        if (one < other || (one != one && other == other))
            return -1;
        return one > other || (other != other && one == one);
    }
};
