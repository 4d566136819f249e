#pragma once

#include <functional>

/// A name whose value is found anew whenever it is read.
template <class KeyType, class ValueType>
struct KVNDynamicKeyValuePair
{
    ValueType value() const { return dynamicValueGetter ? dynamicValueGetter() : ValueType(); }

    KeyType key;
    std::function<ValueType()> dynamicValueGetter;
};
