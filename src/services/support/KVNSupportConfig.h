/*
 * Loads the three account values for the support library and tells whether all of them are filled
 * in.
 */
#pragma once

#include "core/values/KVNPlatformSchemeStrings.h"

/// The maker's account with the customer-support service.
struct KVNSupportConfig
{
    /// From the settings.
    static KVNSupportConfig Load()
    {
        return {KVNPlatformSchemeStrings::Load("supportApiKey"), KVNPlatformSchemeStrings::Load("supportDomainName"),
            KVNPlatformSchemeStrings::Load("supportAppID")};
    }

    bool IsComplete() const { return !apiKey.value().empty() && !domainName.value().empty() && !appID.value().empty(); }

    // Load fills these by position, so their order must match the order there.
    KVNPlatformSchemeStrings apiKey, domainName, appID;
};
