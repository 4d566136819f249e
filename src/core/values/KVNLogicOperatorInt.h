#pragma once

#include <array>

#include "engine/data/Fields.h"

/// A condition that a designer writes down, such as "at least 5".
struct KVNLogicOperatorInt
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
    int storedRhs = 0;

    static void DeclareFields(FieldList& fields);

    bool Evaluate(int value) const;
};

constexpr auto NamesOf(KVNLogicOperatorInt::LogicalOperators)
{
    using enum KVNLogicOperatorInt::LogicalOperators;
    return std::to_array<EnumName<KVNLogicOperatorInt::LogicalOperators>>(
        {{LessThan, "LessThan"}, {LessThanOrEqual, "LessThanOrEqual"}, {Equal, "Equal"}, {NotEqual, "NotEqual"},
            {GreaterThanOrEqual, "GreaterThanOrEqual"}, {GreaterThan, "GreaterThan"}});
}
