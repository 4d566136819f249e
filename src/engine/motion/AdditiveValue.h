#pragma once

/// For additive animation, which adds to how something stands while others may go on moving it: knows the value as
/// somebody else gave it last.
template <class Value>
class AdditiveValue
{
public:
    bool isUsed() const { return _isUsed; }

    /// The value to write now: `add` makes it from the one at rest.
    template <class Add>
    Value From(const Value& now, Add add)
    {
        if (!_isUsed || now != written)
            rest = now;
        _isUsed = true;
        return written = add(rest);
    }

private:
    Value rest, written;
    bool _isUsed = false;
};
