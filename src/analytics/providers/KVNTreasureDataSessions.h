#pragma once

#include <string>

#include "core/time/KVNDateTime.h"

/// Remembers from run to run which sessions there were. Dates are local, and empty when there is none.
class KVNTreasureDataSessions
{
public:
    /// The one before becomes the previous one.
    void Begin(const std::string& id);

    const std::string& currentSessionID() const { return _currentSessionID; }
    const std::string& previousSessionID() const { return _previousSessionID; }
    KVNDateTime previousSessionDate() const { return _previousSessionDate; }
    KVNDateTime firstSessionDate() const { return _firstSessionDate; }

    // In the preferences
    void Load();
    /// Does something once a session.
    void Save();

private:
    std::string _currentSessionID, _previousSessionID;
    KVNDateTime _firstSessionDate, currentSessionDate, _previousSessionDate;
    bool isSaved = true;
};
