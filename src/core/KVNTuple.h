#pragma once

/// Two values under the names that data files give them.
template <class T1, class T2>
struct KVNTuple
{
    T1 item1{};
    T2 item2{};

    bool operator==(const KVNTuple&) const = default;
};

using KVNIntTuple = KVNTuple<int, int>;
