#pragma once

/// Ends the program after so many seconds, for developers who want to see how it comes back.
namespace KVNProcessKiller
{
void Start(int timeInSeconds, bool enableLogging);
}
