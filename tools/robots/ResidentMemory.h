#pragma once

#include <fstream>
#include <string>

/// Of this process, as the system counts it.
inline double ResidentMebibytes()
{
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "VmRSS:")
        {
            double kibibytes;
            status >> kibibytes;
            return kibibytes / 1024;
        }
    return 0;
}
