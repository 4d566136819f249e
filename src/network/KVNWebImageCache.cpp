/*
 * Keeps pictures from the web as files in one folder, named by a digest of their URL. CacheImage
 * queues a URL, StartWaitingDownloads sends a few at a time, and OnDownloadEnded notes the result,
 * starts the next and calls those who wait once nothing is left. imagesDownloading holds queued
 * and running downloads alike, so the running ones are its size less that of the queue. Only
 * completedDownloads is saved, and a picture counts as cached only when it is listed there and its
 * file exists.
 */
#include "network/KVNWebImageCache.h"

#include <algorithm>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNHash.h"
#include "engine/Engine.h"
#include "network/KVNNetworkingManager.h"

namespace
{
constexpr const char* PREFS_CACHE_COMPLETED_DOWNLOADS = "WEB_IMAGE_COMPLETED_DOWNLOADS";
constexpr const char* COMPLETED_DOWNLOAD_SEPARATOR = "\x02";
constexpr std::size_t MOST_DOWNLOADS_AT_ONCE = 4;

// The name is also the key in the sets and in the saved list; after a change here, earlier files
// and entries would no longer be found.
std::string NameOf(std::string_view url)
{
    // Escaped first, since the digest takes all letters beyond ASCII for the same.
    return CalcMD5(KVNNetworkingManager::UrlEncode(url));
}

bool TryToRemove(const std::filesystem::path& file)
{
    // With an error code a failure gives false instead of an exception, and so does a file that
    // isn't there.
    std::error_code problem;
    return std::filesystem::remove(file, problem);
}
}  // namespace

KVNWebImageCache::KVNWebImageCache(std::filesystem::path folder) : cacheFilepath(std::move(folder))
{
    std::error_code ignored;  // then every download fails
    std::filesystem::create_directories(cacheFilepath, ignored);
}

void KVNWebImageCache::CacheImage(const std::string& url)
{
    const std::string name = NameOf(url);
    // Comes before the early return, so that a picture which is cached already also counts as used
    // and outlives DeleteUnusedImages.
    imagesCachedThisSession.insert(name);
    if (imagesDownloading.contains(name) || IsImageCached(url))
        return;

    // Clears what may be left of a half-known picture: a file without an entry or an entry without
    // a file.
    TryToRemove(cacheFilepath / name);
    completedDownloads.erase(name);
    // Must go into the set as well as the queue. StartWaitingDownloads subtracts their sizes,
    // which are unsigned and would wrap if the queue were the longer one.
    imagesDownloading.insert(name);
    // Time in the queue counts: queued at 100, the deadline is 160, so a start at 130 leaves 30
    // seconds and one at 170 just the minimum of 1.
    waitingDownloads.push_back(
        {url, Engine::instance().clock().Now() + KVNNetworkingManager::DEFAULT_TIME_OUT_SECONDS});
    StartWaitingDownloads();
}

void KVNWebImageCache::StartWaitingDownloads()
{
    // With 6 in the set and 3 of them waiting, 3 are running, so one more starts; then 6 - 2 = 4
    // ends the loop.
    while (!waitingDownloads.empty() && imagesDownloading.size() - waitingDownloads.size() < MOST_DOWNLOADS_AT_ONCE)
    {
        const auto [url, deadline] = std::move(waitingDownloads.front());
        waitingDownloads.pop_front();
        // However many wait for a server that is silent, nobody waits for them much longer than for one.
        const int secondsLeft = std::max(static_cast<int>(deadline - Engine::instance().clock().Now()), 1);
        const std::string name = NameOf(url);
        KVNNetworkingManager::DownloadImageUrlToFile(url, cacheFilepath / name,
            WhileAlive(this, [this, name](bool success) { OnDownloadEnded(name, success); }), secondsLeft);
    }
}

void KVNWebImageCache::CacheImageAnew(const std::string& url)
{
    // Without its entry the picture no longer passes as cached, so CacheImage deletes the file and
    // fetches it again. A download of it that is already queued or running is left to finish
    // instead.
    completedDownloads.erase(NameOf(url));
    CacheImage(url);
}

void KVNWebImageCache::OnDownloadEnded(const std::string& name, bool success)
{
    // Has to happen first, as it frees the place that StartWaitingDownloads fills below.
    imagesDownloading.erase(name);
    if (success)
        completedDownloads.insert(name);
    else
        TryToRemove(cacheFilepath / name);
    StartWaitingDownloads();

    // A listener may start the next download and wait again.
    if (imagesDownloading.empty())
        std::exchange(onAllDownloadsCompleted, std::make_unique<KVNEvent<>>())->Trigger();
}

bool KVNWebImageCache::IsImageCached(std::string_view url) const
{
    const std::string name = NameOf(url);
    std::error_code ignored;
    return !imagesDownloading.contains(name) && completedDownloads.contains(name) &&
           std::filesystem::is_regular_file(cacheFilepath / name, ignored);
}

std::filesystem::path KVNWebImageCache::GetFilepathForUrl(std::string_view url) const
{
    return cacheFilepath / NameOf(url);
}

void KVNWebImageCache::WaitForAllDownloadsToComplete(std::function<void()> callback)
{
    if (!callback)
        return;
    // With nothing under way the callback runs inside this call. Otherwise it runs once, after the
    // last download, whether that succeeded or not, because OnDownloadEnded replaces the event
    // before triggering it.
    if (imagesDownloading.empty())
        return callback();
    onAllDownloadsCompleted->AddListener(std::move(callback));
}

void KVNWebImageCache::DeleteUnusedImages()
{
    // The paths are collected before the first removal, so the folder isn't changed while it is
    // being read.
    for (const std::filesystem::path& file : GetAllLocalImageFilepaths())
        if (!IsInUse(file.filename()))
            TryToRemove(file);
    // Also those that a clean-up of the phone has taken.
    std::error_code ignored;
    std::erase_if(completedDownloads,
        [&](const std::string& name) { return !std::filesystem::exists(cacheFilepath / name, ignored); });
}

bool KVNWebImageCache::IsInUse(const std::string& fileName) const
{
    // While a picture is being written, its name has another ending.
    const auto isBeingWritten = [&](const std::string& name) { return fileName.starts_with(name + "."); };
    // While "ab12" is downloading, a file such as "ab12.part" is kept; the dot prevents a match
    // with a longer name that merely begins alike.
    return imagesCachedThisSession.contains(fileName) || std::ranges::any_of(imagesDownloading, isBeingWritten);
}

void KVNWebImageCache::DeleteAll()
{
    for (const std::filesystem::path& file : GetAllLocalImageFilepaths())
        TryToRemove(file);
    completedDownloads.clear();
    // Running downloads go on and will be listed when they succeed; only the queue is dropped. Its
    // names must leave the set too, or the set would never become empty and waiting callbacks
    // would never run.
    for (const WaitingDownload& download : std::exchange(waitingDownloads, {}))
        imagesDownloading.erase(NameOf(download.url));
}

std::vector<std::filesystem::path> KVNWebImageCache::GetAllLocalImageFilepaths() const
{
    std::vector<std::filesystem::path> files;
    std::error_code problem;
    // An error, such as a missing folder, turns the iterator into the end, so the list is then
    // short or empty and nothing is thrown.
    for (std::filesystem::directory_iterator entry(cacheFilepath, problem), end; entry != end; entry.increment(problem))
        if (entry->is_regular_file(problem))
            files.push_back(entry->path());
    return files;
}

void KVNWebImageCache::SaveMyData(KVNIStorageWriter& writer)
{
    std::string names;
    for (const std::string& name : completedDownloads)
        names += name + COMPLETED_DOWNLOAD_SEPARATOR;
    writer.SetString(PREFS_CACHE_COMPLETED_DOWNLOADS, names);
}

void KVNWebImageCache::LoadMyData(KVNIStorageReader& reader)
{
    const std::string names = reader.GetString(PREFS_CACHE_COMPLETED_DOWNLOADS, "");
    // The saved list replaces the present one. Its files aren't checked here, since IsImageCached
    // looks for the file each time.
    completedDownloads.clear();
    for (const std::string_view name : SplitText(names, COMPLETED_DOWNLOAD_SEPARATOR))
        completedDownloads.emplace(name);
}
