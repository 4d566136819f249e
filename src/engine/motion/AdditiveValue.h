#pragma once

/// For motion that only leans on how something stands, while others may go on moving it: knows the value as somebody
/// else gave it last.
template <class Value>
class AdditiveValue
{
public:
    bool isUsed() const { return _isUsed; }

    /// The value to write now: `lean` makes it from the one at rest.
    template <class Lean>
    Value From(const Value& now, Lean lean)
    {
        if (!_isUsed || now != written)
            rest = now;
        _isUsed = true;
        return written = lean(rest);
    }

private:
    Value rest, written;
    bool _isUsed = false;
};
