#pragma once

#include <atomic>
#include <filesystem>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/save/KVNDictionaryStorage.h"

/// Brings saves to disk and finds the newest one again.
///
/// Two files are written in turn, so the save before the last one stays whatever happens to the last. When the files
/// can't be written the preferences take the save. A directory beside the data folder has its copy there. Each carries
/// a running number, by which the newest is known, and a checksum, by which a damaged one is.
///
/// A file that is there but can't be read is not written over: it is renamed aside, and every start tries it again.
/// Only when ten lie there already, the next one is lost.
class KVNSaveChain : public std::enable_shared_from_this<KVNSaveChain>
{
public:
    /// The key has 8 bytes.
    KVNSaveChain(std::filesystem::path directory, std::string key);

    /// Leaves the writing to the file worker and returns. A text that still waits is replaced, and one that equals the
    /// last one written is not written again.
    void Save(std::string text);
    /// An old text, in whose memory the next one can be written.
    std::string TakeBuffer();
    /// Whether the last attempt to write came to nothing.
    bool hasFailed() const { return _hasFailed; }

    /// Empty when there is nothing to be read, as on a fresh install. Throws when no whole save was found and a place
    /// that may hold one can't be opened: a game begun now would replace the player's. Try again later.
    KVNDictionaryStorage::Entries Load();
    /// Where the loaded save was found; empty when that was no file.
    const std::filesystem::path& loadedFile() const { return _loadedFile; }
    /// Puts a save aside that no other will replace. It counts as older than all others.
    void KeepCopy(std::string text);
    void DeleteAllFilesOnDisk();

private:
    struct FoundSave
    {
        std::int64_t number = 0;
        /// Empty when it comes from the preferences.
        std::filesystem::path file;
        KVNDictionaryStorage::Entries entries;
        /// What is wrong with it, if anything.
        std::vector<std::string> problems;
    };

    void WriteWaitingText();
    std::string Encipher(std::string text, std::int64_t number) const;
    bool Write(const std::string& enciphered);
    bool WriteFiles(const std::string& enciphered);
    bool WriteFile(const std::filesystem::path& file, const std::string& enciphered);
    void NoteLastSave(const std::filesystem::path& file) const;
    bool WritePreferences(const std::string& enciphered);
    void Report(const char* type, const std::string& description, const std::exception* problem = nullptr) const;

    /// Its own, and the data folder when that is another.
    std::set<std::filesystem::path> Folders() const;
    std::vector<std::filesystem::path> FilesElsewhere(bool isAnyFound) const;
    std::vector<std::filesystem::path> FilesAside() const;
    static std::filesystem::path FreePlaceAside(const std::filesystem::path& folder);

    std::optional<FoundSave> ReadFile(const std::filesystem::path& file);
    std::optional<FoundSave> ReadFileAside(const std::filesystem::path& file);
    std::optional<FoundSave> ReadPreferences() const;
    std::optional<FoundSave> Decipher(const std::string& enciphered) const;

    const std::filesystem::path directory;
    const std::string key;

    std::mutex mutex;
    std::optional<std::string> waitingText;
    std::string buffer;
    std::atomic<bool> _hasFailed = false;

    // Only the file worker touches these, or the main thread while the worker rests.
    std::optional<std::string> lastWrittenText;
    std::int64_t lastNumber = 0;
    bool isNewestInFileA = false;
    std::filesystem::path _loadedFile;
    std::set<std::filesystem::path> unreadableFiles;
    bool isAnyPlaceClosed = false;
};
