#pragma once

#include <string>

/// A base for enumerations whose members are objects: each has a number, by which they are ordered, and a name.
class KVNEnumeration
{
public:
    virtual ~KVNEnumeration() = default;

    const int id;
    const std::string name;

    const std::string& ToString() const { return name; }
    bool operator==(const KVNEnumeration& other) const { return id == other.id && name == other.name; }
    /// Below 0, 0 or above 0.
    int CompareTo(const KVNEnumeration& other) const { return id < other.id ? -1 : id > other.id; }

protected:
    KVNEnumeration(int id, std::string name) : id(id), name(std::move(name)) {}
};

template <>
struct std::hash<KVNEnumeration>
{
    std::size_t operator()(const KVNEnumeration& member) const
    {
        return std::hash<std::string>()(member.name) ^ std::hash<int>()(member.id);
    }
};
