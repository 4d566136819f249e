#include "core/values/KVNLogicOperatorInt.h"

void KVNLogicOperatorInt::DeclareFields(FieldList& fields)
{
    fields.Add("logicOp", &KVNLogicOperatorInt::logicOp);
    fields.Add("storedRhs", &KVNLogicOperatorInt::storedRhs);
}

bool KVNLogicOperatorInt::Evaluate(int value) const
{
    switch (logicOp)
    {
    case LogicalOperators::LessThan:
        return value < storedRhs;
    case LogicalOperators::LessThanOrEqual:
        return value <= storedRhs;
    case LogicalOperators::Equal:
        return value == storedRhs;
    case LogicalOperators::NotEqual:
        return value != storedRhs;
    case LogicalOperators::GreaterThanOrEqual:
        return value >= storedRhs;
    case LogicalOperators::GreaterThan:
        return value > storedRhs;
    }
    return false;
}
