/*
 * Pairs a key with a function that runs on every read, so nothing is cached and two reads may
 * differ.
 */
#pragma once

#include <functional>
#include <utility>

#include "core/values/KVNIKeyValuePair.h"

/// A name whose value is found anew whenever it is read.
template <class KeyType, class ValueType>
class KVNDynamicKeyValuePair : public KVNIKeyValuePair
{
public:
    KVNDynamicKeyValuePair() = default;
    KVNDynamicKeyValuePair(KeyType key, std::function<ValueType()> dynamicValueGetter)
        : key(std::move(key)), dynamicValueGetter(std::move(dynamicValueGetter))
    {
    }

    // Without a function the value is a default one.
    ValueType value() const { return dynamicValueGetter ? dynamicValueGetter() : ValueType(); }
    explicit operator std::pair<KeyType, ValueType>() const { return {key, value()}; }

    std::any GetKey() const override { return key; }
    // The std::any holds exactly a ValueType, and std::any_cast must name that type.
    std::any GetValue() const override { return value(); }

    KeyType key{};
    std::function<ValueType()> dynamicValueGetter;
};
