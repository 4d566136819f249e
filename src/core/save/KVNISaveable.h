#pragma once

class KVNIStorageReader;
class KVNIStorageWriter;

/// Keeps something between two runs. Each writes and reads only its own keys.
class KVNISaveable
{
public:
    virtual ~KVNISaveable() = default;

    virtual void SaveMyData(KVNIStorageWriter& writer) = 0;
    virtual void LoadMyData(KVNIStorageReader& reader) = 0;
};
