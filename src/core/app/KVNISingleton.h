#pragma once

/// Marks a class of which there is one object, reached through its static `instance()`.
class KVNISingleton
{
protected:
    ~KVNISingleton() = default;
};
