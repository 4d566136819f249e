#pragma once

#include <vector>

#include "core/values/KVNDynamicKeyValuePair.h"
#include "device/services/Parameters.h"

/// A fact that support staff see beside a player's question. It is read when it is sent.
using KVNSupportMetaDataEntry = KVNDynamicKeyValuePair<std::string, ColumnValue>;
using KVNSupportMetaData = std::vector<KVNSupportMetaDataEntry>;

/// How flags are written for support.
inline std::string YesOrNo(bool flag)
{
    return flag ? "Yes" : "No";
}

// What every game tells.
KVNSupportMetaData GetHardwareMetaData();
KVNSupportMetaData GetOperatingSystemMetaData();
KVNSupportMetaData GetAppMetaData();
