#pragma once

#include <deque>
#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"

/// A folder of downloaded pictures. The save lists those that came whole; any other file there is not trusted.
///
/// A file is named by a digest of its whole address, so no address chooses a path and no two share a file.
/// Trouble with files is never thrown.
class KVNWebImageCache : public Referable, public KVNISaveable
{
public:
    explicit KVNWebImageCache(std::filesystem::path folder);

    /// Downloads it, unless it is there or under way. Only a few come at a time, and the others wait.
    void CacheImage(const std::string& url);
    /// Also when it is there, since its file has turned out to be damaged.
    void CacheImageAnew(const std::string& url);
    bool IsImageCached(std::string_view url) const;
    std::filesystem::path GetFilepathForUrl(std::string_view url) const;
    /// Calls back once: at once when nothing is under way.
    void WaitForAllDownloadsToComplete(std::function<void()> callback);

    /// Those that nobody has asked for in this run.
    void DeleteUnusedImages();
    void DeleteAll();
    std::vector<std::filesystem::path> GetAllLocalImageFilepaths() const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    struct WaitingDownload
    {
        std::string url;
        /// By the engine's clock.
        double deadline = 0;
    };

    void StartWaitingDownloads();
    void OnDownloadEnded(const std::string& name, bool success);
    bool IsInUse(const std::string& fileName) const;

    std::filesystem::path cacheFilepath;
    std::set<std::string> completedDownloads;
    std::set<std::string> imagesCachedThisSession;
    /// Those that wait included.
    std::set<std::string> imagesDownloading;
    std::deque<WaitingDownload> waitingDownloads;
    std::unique_ptr<KVNEvent<>> onAllDownloadsCompleted = std::make_unique<KVNEvent<>>();
};
