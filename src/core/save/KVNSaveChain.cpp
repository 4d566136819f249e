/*
 * Writes saves in the background and finds the newest one again at the start. Save leaves a text
 * for the file worker, which numbers it, adds a checksum, enciphers it and writes it over the
 * older of two files, with a copy in the data folder; the preferences take it when no file can.
 * Load reads these places and takes the highest number, from which the next save counts on. The
 * mutex guards just the waiting text and the buffer; the worker's other state is unguarded, so
 * Load and DeleteAllFilesOnDisk first let it finish.
 */
#include "core/save/KVNSaveChain.h"

#include <zlib.h>

#include "core/flow/KVNLogger.h"
#include "core/save/KVNCipher.h"
#include "core/save/KVNSaveFailure.h"
#include "core/save/KVNSaveFiles.h"
#include "core/save/KVNSaveKeys.h"
#include "core/save/KVNSaveText.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"

namespace
{
constexpr const char* SAVE_NUMBER_KEY = "KVN_SaveNumber";
constexpr const char* CHECKSUM_KEY = "KVN_SaveDigest";
constexpr const char* NAME_ASIDE = "KVNPrefbookAside";

constexpr std::size_t KEY_LENGTH = 8;
// 16 << 20 is 16,777,216 bytes of enciphered text. Writing and reading share the limit, so that
// nothing is written that a later start would refuse.
constexpr std::size_t LARGEST_SAVE = 16 << 20;
// Numbers from here on count as none when read. A last number below 2^62 leaves about 4.6 * 10^18
// further steps before a 64-bit integer overflows.
constexpr std::int64_t HIGHEST_NUMBER = std::int64_t(1) << 62;
/// A fault that comes with every start must not fill the disk; the first files are the precious ones.
constexpr std::size_t MOST_FILES_ASIDE = 10;

std::uint32_t ChecksumOf(std::string_view text)
{
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size()));
}

void Append(std::string& text, const char* key, KVNDictionaryStorage::Value value)
{
    text += (text.empty() ? "" : " ; ") + Serialize({{key, std::move(value)}});
}

template <class T>
std::optional<T> Extract(KVNDictionaryStorage::Entries& entries, const char* key)
{
    // Takes the entry out whatever its type; one of the wrong type gives nothing. The value is
    // copied before the extracted node is freed.
    const auto entry = entries.extract(key);
    const T* value = entry ? std::get_if<T>(&entry.mapped()) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
}

struct Failure
{
    const char *type, *description;
};

Failure FailureOfWrite(FileProblem problem)
{
    switch (problem)
    {
    case FileProblem::AccessDenied:
        return {"FileSaveUnauthorizedAccessException",
            "Access to the save file path was denied. The save file path attempted to use was '{0}'"};
    case FileProblem::NotPermitted:
        return {"FileSaveSecurityException",
            "The user does not have the required permissions. The save file path attempted to use was '{0}'"};
    case FileProblem::MissingFolder:
        return {"FileSaveDirectoryNotFoundException",
            "The given path at '{0}' was not valid. The directory could not be found."};
    case FileProblem::NoSpace:
        return {"FileSaveWriteException", "Prefbook was not able to write the encrypted serialized output."};
    case FileProblem::NotSynced:
        return {"FileSaveFlushException", "Exception when closing save stream."};
    default:
        return {"FileSaveException",
            "KVNPrefbook.SavePrefs: There was an error with the file path provided. (File Path: {0})"};
    }
}
}  // namespace

KVNSaveChain::KVNSaveChain(std::filesystem::path directory, std::string key)
    : directory(std::move(directory)), key(std::move(key))
{
}

void KVNSaveChain::Save(std::string text)
{
    {
        std::lock_guard lock(mutex);
        // A newer text replaces one still waiting. After two quick saves the first job writes the
        // second text, and the second job finds nothing to do.
        waitingText = std::move(text);
    }
    Engine::instance().fileWorker().Do([chain = shared_from_this()] { chain->WriteWaitingText(); });
}

std::string KVNSaveChain::TakeBuffer()
{
    std::lock_guard lock(mutex);
    return std::exchange(buffer, {});
}

// A text equal to the last one written counts as saved, without a write or a new number. After a
// failure that text is forgotten, so that the same one is tried again.
void KVNSaveChain::WriteWaitingText()
{
    std::optional<std::string> text;
    {
        std::lock_guard lock(mutex);
        text = std::exchange(waitingText, std::nullopt);
    }
    if (!text)
        return;

    // Each attempt has a number of its own: one that seemed to fail may have reached the disk.
    const bool isSaved = text == lastWrittenText || Write(Encipher(*text, ++lastNumber));
    // Set after the attempt: while it runs, the flag tells how the one before ended, and so a row
    // of failures is logged at its start alone.
    _hasFailed = !isSaved;
    std::swap(text, lastWrittenText);
    if (!isSaved)
        lastWrittenText.reset();
    std::lock_guard lock(mutex);
    buffer = std::move(text).value_or("");
}

// The result, before enciphering, is "entries ; number ; checksum". The checksum covers the number
// too but not itself, which is why it comes last.
std::string KVNSaveChain::Encipher(std::string text, std::int64_t number) const
{
    // The number stands behind the entries: a save that was cut off has none and counts as older than any other.
    Append(text, SAVE_NUMBER_KEY, number);
    text = ToValidUtf8(text);  // as it will be read
    Append(text, CHECKSUM_KEY, ChecksumOf(text));
    return DESEncryptToBase64(text, key);
}

bool KVNSaveChain::Write(const std::string& enciphered)
{
    // An empty result means that enciphering failed. The exception is built merely to carry its
    // text into the report; nothing is thrown.
    if (enciphered.empty() || enciphered.size() > LARGEST_SAVE)
    {
        const std::length_error problem(enciphered.empty()
                                            ? "It could not be enciphered"
                                            : FormatText("{0} bytes could not be read again", enciphered.size()));
        Report("SaveSerializationException", "Exception thrown when serializing data", &problem);
        return false;
    }
    if (!WriteFiles(enciphered) && !WritePreferences(enciphered))
    {
        if (!_hasFailed)
            KVNLogger::LogError("All attempts to save have failed!");
        return false;
    }
    return true;
}

bool KVNSaveChain::WriteFiles(const std::string& enciphered)
{
    // The older file is overwritten, so that the newest stays whole if the program ends halfway.
    // With the newest in A, this goes to B, and the flag turns once B is written; after a failure
    // the same file is tried again.
    const auto place = isNewestInFileA ? KVNSaveFiles::GetFilePathB : KVNSaveFiles::GetFilePathA;
    const std::filesystem::path file = place(directory), copy = place(DataFolder::Path());
    const bool isWritten = WriteFile(file, enciphered);
    if (isWritten)
        isNewestInFileA = !isNewestInFileA;
    // When the save folder is the data folder itself, both paths are equal and one write is
    // enough.
    const bool isCopied = copy != file && WriteFile(copy, enciphered);
    if (isWritten || isCopied)
        NoteLastSave(isWritten ? file : copy);
    return isWritten || isCopied;
}

bool KVNSaveChain::WriteFile(const std::filesystem::path& file, const std::string& enciphered)
{
    try
    {
        std::error_code toldByTheWrite;
        std::filesystem::create_directories(file.parent_path(), toldByTheWrite);
        // A file that couldn't be read, or was damaged, is moved aside first, until ten are there;
        // after that it is overwritten. If the move throws, the file stays marked and nothing is
        // written over it.
        if (unreadableFiles.contains(file) && FilesAside().size() < MOST_FILES_ASIDE)
            Files::Rename(file, FreePlaceAside(file.parent_path()));
        unreadableFiles.erase(file);
        Files::Write(file, enciphered);
        return true;
    }
    catch (const FileError& problem)
    {
        const Failure failure = FailureOfWrite(problem.problem());
        Report(failure.type, FormatText(failure.description, file.string()), &problem);
        return false;
    }
}

/// By this a start knows that a save is missing, and the end of an interrupted deletion where else to delete: copied
/// preferences must not name the original for long. Which save is the newest a start tells by their numbers, so a
/// change from one file to the other is not worth a second sync.
void KVNSaveChain::NoteLastSave(const std::filesystem::path& file) const
{
    Preferences& preferences = Engine::instance().preferences();
    const std::filesystem::path noted = preferences.GetText(LAST_SAVE_FILE_KEY);
    const bool isNews =
        preferences.GetText(LAST_SAVE_METHOD_KEY) != "FileSave" || noted.parent_path() != file.parent_path();
    preferences.SetText(LAST_SAVE_FILE_KEY, file.string());
    preferences.SetText(LAST_SAVE_METHOD_KEY, "FileSave");
    try
    {
        if (isNews)
            preferences.Flush();
    }
    catch (const FileError& problem)
    {
        // The save itself has been written, so a note that can't be flushed doesn't make it fail.
        Report("FilePrefbookException", "Failed to save to file location in Vessa Prefbook", &problem);
    }
}

bool KVNSaveChain::WritePreferences(const std::string& enciphered)
{
    Preferences& preferences = Engine::instance().preferences();
    const std::string before = preferences.GetText(SAVE_IN_PREFERENCES_KEY);
    try
    {
        preferences.SetText(SAVE_IN_PREFERENCES_KEY, enciphered);
        preferences.SetText(LAST_SAVE_METHOD_KEY, "VessaPrefbookSave");
        preferences.Flush();
        return true;
    }
    catch (const FileError& problem)
    {
        // Left there, it would keep all other preferences from being written as well.
        if (before.empty())
            preferences.DeleteKey(SAVE_IN_PREFERENCES_KEY);
        else
            preferences.SetText(SAVE_IN_PREFERENCES_KEY, before);
        Report("PrefbookSaveException", "Unknown exception thrown when loading from Prefbook", &problem);
        return false;
    }
}

void KVNSaveChain::Report(const char* type, const std::string& description, const std::exception* problem) const
{
    // A full disk stays full for a while, and each further attempt would say the same.
    if (!_hasFailed)
        KVNSaveFailure::Log(type, description, problem);
}

void KVNSaveChain::KeepCopy(std::string text)
{
    if (FilesAside().size() >= MOST_FILES_ASIDE)
        return;
    Guarded("KeepCopy",
        [&]
        {
            std::filesystem::create_directories(directory);
            // With the number 0 the copy loses to a numbered save, and Load takes it just when
            // nothing was found before it.
            Files::Write(FreePlaceAside(directory), Encipher(std::move(text), 0));
        });
}

std::set<std::filesystem::path> KVNSaveChain::Folders() const
{
    return {directory, DataFolder::Path()};
}

std::vector<std::filesystem::path> KVNSaveChain::FilesAside() const
{
    std::vector<std::filesystem::path> files;
    // With an error code, a folder that can't be opened gives an empty loop rather than an
    // exception.
    std::error_code noFolder;
    for (const std::filesystem::path& folder : Folders())
        for (const auto& entry : std::filesystem::directory_iterator(folder, noFolder))
            if (entry.path().filename().string().starts_with(NAME_ASIDE))
                files.push_back(entry.path());
    return files;
}

std::filesystem::path KVNSaveChain::FreePlaceAside(const std::filesystem::path& folder)
{
    // Each is asked for by its name: a folder that can't be listed just now would seem empty.
    std::error_code toldByTheWrite;
    for (int number = 1;; ++number)
        if (auto place = folder / FormatText("{0}{1}.txt", NAME_ASIDE, number);
            !std::filesystem::exists(std::filesystem::symlink_status(place, toldByTheWrite)))
            return place;
}

KVNDictionaryStorage::Entries KVNSaveChain::Load()
{
    // Checked before reading: with a key of the wrong length the files would fail to decipher, be
    // marked unreadable and be moved aside by later saves.
    if (key.size() != KEY_LENGTH)
        throw std::runtime_error("Without its key no save can be opened: the setting saveKey must have 8 letters");
    // Waits for queued saves, so that the files are read as last written and the worker isn't
    // changing the same members.
    Engine::instance().fileWorker().Finish();

    const Preferences& preferences = Engine::instance().preferences();
    isAnyPlaceClosed = preferences.isUnavailable();

    std::optional<FoundSave> newest;
    const auto takeIfNewer = [&](std::optional<FoundSave> save)
    {
        // On equal numbers the earlier find stays, so the order of the calls below matters: the
        // usual two files, files elsewhere, the preferences, files put aside.
        const bool isNewer = save && (!newest || save->number > newest->number);
        if (isNewer)
            newest = std::move(save);
        return isNewer;
    };
    // With number 7 in A and 8 in B, B is taken and the flag ends false, so the next save goes
    // over A. Without a save in either, it is false too and A is written first.
    isNewestInFileA = takeIfNewer(ReadFile(KVNSaveFiles::GetFilePathA(directory)));
    if (takeIfNewer(ReadFile(KVNSaveFiles::GetFilePathB(directory))))
        isNewestInFileA = false;
    for (const std::filesystem::path& file : FilesElsewhere(/*isAnyFound*/ newest.has_value()))
        takeIfNewer(ReadFile(file));
    const bool isFileFound = newest.has_value();
    takeIfNewer(ReadPreferences());
    for (const std::filesystem::path& file : FilesAside())
        takeIfNewer(ReadFileAside(file));

    // A place that may open later could hold the whole save. Nothing, or a damaged save, is
    // therefore not accepted yet; a whole one is, even with a place closed.
    if (isAnyPlaceClosed && (!newest || !newest->problems.empty()))
        throw std::runtime_error("The save in " + directory.string() + " can't be opened");
    if (!isFileFound && preferences.HasKey(LAST_SAVE_FILE_KEY))
    {
        // The way there may hold a login name, even that of an earlier home.
        const std::filesystem::path noted = preferences.GetText(LAST_SAVE_FILE_KEY);
        KVNSaveFailure::Log("SavedFileNotFound", FormatText("File not found but expected. Expected location was: [{0}]",
                                                     (noted.parent_path().filename() / noted.filename()).string()));
    }
    if (!newest)
    {
        if (preferences.HasKey(SAVE_IN_PREFERENCES_KEY))
            KVNSaveFailure::Log("FailedToLoadAll", "No file was loaded, and prefbook could not be loaded either.");
        newest.emplace();
    }
    // The next save gets this number plus one: after 8 comes 9, which beats the saves read here.
    lastNumber = newest->number;
    _loadedFile = newest->file;
    return std::move(newest->entries);
}

/// Saves beside the usual folder. The place noted last may belong to another installation whose preferences were
/// copied, so it counts only where nothing else is found.
std::vector<std::filesystem::path> KVNSaveChain::FilesElsewhere(bool isAnyFound) const
{
    std::vector<std::filesystem::path> files = KVNSaveFiles::GetPossibleFilePaths(directory, /*checkFileAFirst*/ true);
    const auto noted = KVNSaveFiles::GetLastFileSavedPath();
    // Drops the usual folder, which Load reads itself, and files that don't exist. The noted
    // folder goes as soon as a save was found, unless it is the data folder, where WriteFiles puts
    // its copies.
    std::erase_if(files,
        [&](const std::filesystem::path& file)
        {
            std::error_code unreachable;
            const bool isNoted = noted && file.parent_path() == noted->parent_path();
            return file.parent_path() == directory || !std::filesystem::exists(file, unreachable) ||
                   (isNoted && isAnyFound && file.parent_path() != DataFolder::Path());
        });
    return files;
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::ReadFile(const std::filesystem::path& file)
{
    // A start that waits for its save asks every frame, and tells of it once.
    const bool isTold = unreadableFiles.erase(file) > 0;
    // isTold holds whether an earlier attempt had marked the file. A failure marks it again, for
    // WriteFile to move aside, and is logged just the first time.
    const auto fail = [&](const char* type, const char* description, const std::exception* problem = nullptr)
    {
        unreadableFiles.insert(file);
        if (!isTold)
            KVNSaveFailure::Log(type, FormatText(description, file.string()), problem);
        return std::nullopt;
    };
    try
    {
        const std::optional<std::string> enciphered = Files::Read(file, LARGEST_SAVE);
        if (!enciphered)
            return std::nullopt;
        std::optional<FoundSave> save = Decipher(*enciphered);
        if (!save)
            return fail("FileDecryptionFail", "Failed to decrypt the data stored in the file. File was: {0}");
        // A save with problems is still returned, but its file is marked, so that a later write
        // moves it aside while there is room.
        for (const std::string& problem : save->problems)
        {
            unreadableFiles.insert(file);
            if (!isTold)
                KVNSaveFailure::Log("DeserializeFail", problem);
        }
        save->file = file;
        return save;
    }
    catch (const FileError& problem)
    {
        isAnyPlaceClosed |= problem.MayPass();
        if (problem.problem() == FileProblem::MissingFolder)
            return fail("DirectoryInaccessible", "Directory could not be accessed or found. File was: [{0}]", &problem);
        return fail(
            "DirectoryException", "Unknown exception thrown when loading from directory. File was: [{0}]", &problem);
    }
    catch (const std::invalid_argument& problem)
    {
        return fail("FileDecryptionException", "Exception thrown when decrypting file data. File was: {0}", &problem);
    }
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::ReadFileAside(const std::filesystem::path& file)
{
    try
    {
        const std::string enciphered = Files::Read(file, LARGEST_SAVE).value_or("");
        // CanDESDecrypt logs nothing, whereas DESDecryptFromBase64 would tell of the same broken
        // file at each start.
        return CanDESDecrypt(enciphered, key) ? Decipher(enciphered) : std::nullopt;
    }
    catch (const FileError& problem)
    {
        isAnyPlaceClosed |= problem.MayPass();
        return std::nullopt;
    }
    catch (const std::exception&)
    {
        return std::nullopt;  // that was told when it was put aside
    }
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::ReadPreferences() const
{
    constexpr const char* description = "Unknown exception thrown when loading from Prefbook";
    const std::string enciphered = Engine::instance().preferences().GetText(SAVE_IN_PREFERENCES_KEY);
    if (enciphered.empty())
        return std::nullopt;
    try
    {
        std::optional<FoundSave> save = Decipher(enciphered);
        if (!save)
            KVNSaveFailure::Log("PrefbookLoadException", description);
        else
            for (const std::string& problem : save->problems)
                KVNSaveFailure::Log("DeserializeFail", problem);
        return save;
    }
    catch (const std::invalid_argument& problem)
    {
        KVNSaveFailure::Log("PrefbookLoadException", description, &problem);
        return std::nullopt;
    }
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::Decipher(const std::string& enciphered) const
{
    // Text that is no Base64 and a key that doesn't fit both end up as empty text, and so as no
    // save.
    const std::string text = DESDecryptFromBase64(enciphered, key).value_or("");
    if (text.empty())
        return std::nullopt;

    FoundSave save;
    save.entries = Deserialize(text, save.problems);
    // Both bookkeeping entries leave the map, or the next save would carry them along with its
    // own.
    const std::int64_t number = Extract<std::int64_t>(save.entries, SAVE_NUMBER_KEY).value_or(0);
    // For "a ; n ; c" the last separator stands before c, so the checksum is compared with that of
    // "a ; n". Without a stored checksum nothing is compared, and the number counts as it is if it
    // lies in range.
    const std::optional<std::uint32_t> checksum = Extract<std::uint32_t>(save.entries, CHECKSUM_KEY);
    // A damaged save is still better than none, but older than any whole one.
    if (checksum && checksum != ChecksumOf(std::string_view(text).substr(0, text.rfind(" ; "))))
        save.problems.emplace_back("The save is damaged: its checksum doesn't fit");
    else if (number > 0 && number < HIGHEST_NUMBER)
        save.number = number;
    return save;
}

void KVNSaveChain::DeleteAllFilesOnDisk()
{
    // A save still queued is written before the deletion, not after it.
    Engine::instance().fileWorker().Finish();
    // Otherwise a later save with the same text would count as written and leave no file.
    lastWrittenText.reset();

    std::vector<std::filesystem::path> files = FilesElsewhere(/*isAnyFound*/ false);
    Engine::instance().preferences().DeleteKey(LAST_SAVE_FILE_KEY);
    bool areAllGone = true;
    // Also what a save left beside them when the program was ended in the middle of it.
    const auto findIn = [&](const std::filesystem::path& folder)
    {
        // The name start matches the files aside as well. Paths are collected first and removed
        // later, so this code changes no folder while listing it.
        if (std::filesystem::exists(folder))
            for (const auto& entry : std::filesystem::directory_iterator(folder))
                if (entry.path().filename().string().starts_with("KVNPrefbook"))
                    files.push_back(entry.path());
    };
    for (const std::filesystem::path& folder : Folders())
        areAllGone &= Guarded("DeleteAllFilesOnDisk", [&] { findIn(folder); });
    // Guarded one by one, so a file that resists doesn't keep the others. A path listed twice does
    // no harm: removing what is gone is no error.
    for (const std::filesystem::path& file : files)
        areAllGone &= Guarded("DeleteAllFilesOnDisk", [&] { std::filesystem::remove(file); });
    if (!areAllGone)
        throw std::runtime_error("A save could not be deleted");
}
