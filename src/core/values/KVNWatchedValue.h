#pragma once

#include <memory>

#include "core/flow/KVNEvent.h"

/// Tells everybody who subscribed whenever it is set, also to the same value. Copies share their listeners.
template <class Value>
class KVNWatchedValue
{
public:
    explicit KVNWatchedValue(Value value = {}) : _value(std::move(value)) {}

    const Value& value() const { return _value; }
    operator const Value&() const { return _value; }
    void SetValue(Value value)
    {
        _value = std::move(value);
        _onValueChanged->Trigger(_value);
    }
    KVNEvent<Value>& onValueChanged() { return *_onValueChanged; }

private:
    std::shared_ptr<KVNEvent<Value>> _onValueChanged = std::make_shared<KVNEvent<Value>>();
    Value _value;
};
