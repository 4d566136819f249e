#pragma once

#include <functional>
#include <memory>

#include "device/services/Parameters.h"

/// The library of the service that keeps whole records in a table. It gathers them until it is told to upload.
class TreasureData
{
public:
    /// What the library does by itself.
    struct Options
    {
        bool autoAppendAppInformation = false;
        bool autoAppendRecordUUID = false;
        bool autoAppendUniqId = false;
        std::string serverSideUploadTimestampColumn;
        bool retryUploading = false;
        bool autoAppendModelInformation = false;
        bool autoAppendLocaleInformation = false;
    };
    struct Destination
    {
        std::string database, table;
    };

    /// Tell what has become of a record. Either may be missing.
    struct Callbacks
    {
        std::function<void()> onSuccess;
        std::function<void(const std::string& error)> onError;
    };

    /// Null when the library can't be used.
    static std::unique_ptr<TreasureData> Initialize(const std::string& apiKey);
    void Enable(const Options& options);
    void EnableAppLifecycleTracking();
    /// Of this installation.
    std::string GetUUID() const;

    void StartSession(const Destination& destination);
    void EndSession(const Destination& destination);
    const std::string& GetSessionId() const { return sessionId; }

    void AddEvent(const Destination& destination, Columns record, const Callbacks& callbacks = {});
    void UploadEvents();

private:
    std::string sessionId;
};
