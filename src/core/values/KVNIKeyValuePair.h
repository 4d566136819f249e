#pragma once

#include <any>

/// A name and its value, for whoever needn't know their types.
class KVNIKeyValuePair
{
public:
    virtual ~KVNIKeyValuePair() = default;

    virtual std::any GetKey() const = 0;
    virtual std::any GetValue() const = 0;
};
