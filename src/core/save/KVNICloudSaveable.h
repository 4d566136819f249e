#pragma once

class KVNIStorageReader;

/// Can take in what the same player has saved on another device.
class KVNICloudSaveable
{
public:
    virtual ~KVNICloudSaveable() = default;

    /// The previous data is what the cloud held at the last merge.
    virtual void MergeNewDataFromCloud(KVNIStorageReader& newDataFromCloud, KVNIStorageReader& prevDataFromCloud) = 0;
};
