#include "core/save/KVNSaveChain.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNCipher.h"
#include "core/save/KVNSaveFailure.h"
#include "core/save/KVNSaveText.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/files/Files.h"

namespace
{
constexpr const char* FILENAME_A = "KVNPrefbookA.txt";
constexpr const char* FILENAME_B = "KVNPrefbookB.txt";
constexpr const char* PREFERENCES_KEY = "PrefbookStorage";
constexpr const char* SAVE_NUMBER_KEY = "KVN_SaveNumber";

const char* FailureTypeOf(FileProblem problem)
{
    switch (problem)
    {
    case FileProblem::AccessDenied:
        return "FileSaveUnauthorizedAccessException";
    case FileProblem::MissingFolder:
        return "FileSaveDirectoryNotFoundException";
    case FileProblem::NoSpace:
        return "FileSaveWriteException";
    case FileProblem::Other:
        break;
    }
    return "FileSaveException";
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
        waitingText = std::move(text);
    }
    Engine::instance().fileWorker().Do([chain = shared_from_this()] { chain->WriteWaitingText(); });
}

void KVNSaveChain::WriteWaitingText()
{
    std::optional<std::string> text;
    {
        std::lock_guard lock(mutex);
        text = std::exchange(waitingText, std::nullopt);
    }
    if (!text)
        return;

    const bool isSaved = text == lastWrittenText || Write(Encipher(*text));
    if (isSaved)
        lastWrittenText = std::move(text);
    _hasFailed = !isSaved;
}

std::string KVNSaveChain::Encipher(const std::string& text) const
{
    // The number stands at the end: a save that was cut off has none and counts as older than any other.
    const std::string number = Serialize({{SAVE_NUMBER_KEY, lastNumber + 1}});
    return DESEncryptToBase64(text.empty() ? number : text + " ; " + number, key);
}

bool KVNSaveChain::Write(const std::string& enciphered)
{
    if (enciphered.empty())
    {
        Report("SaveSerializationException", "Exception thrown when serializing data");
        return false;
    }
    if (!WriteFile(enciphered) && !WritePreferences(enciphered))
    {
        if (!_hasFailed)
            KVNLogger::LogError("All attempts to save have failed!");
        return false;
    }
    ++lastNumber;
    return true;
}

bool KVNSaveChain::WriteFile(const std::string& enciphered)
{
    const std::filesystem::path file = directory / (isNewestInFileA ? FILENAME_B : FILENAME_A);
    try
    {
        Files::Write(file, enciphered);
        isNewestInFileA = !isNewestInFileA;
        return true;
    }
    catch (const FileError& problem)
    {
        Report(FailureTypeOf(problem.problem()), "The save file could not be written: " + file.string(), &problem);
        return false;
    }
}

bool KVNSaveChain::WritePreferences(const std::string& enciphered)
{
    Preferences& preferences = Engine::instance().preferences();
    const std::string before = preferences.GetText(PREFERENCES_KEY);
    try
    {
        preferences.SetText(PREFERENCES_KEY, enciphered);
        preferences.Flush();
        return true;
    }
    catch (const FileError& problem)
    {
        // Left there, it would keep all other preferences from being written as well.
        if (before.empty())
            preferences.DeleteKey(PREFERENCES_KEY);
        else
            preferences.SetText(PREFERENCES_KEY, before);
        Report("PrefbookSaveException", "Unknown exception thrown when saving to Prefbook", &problem);
        return false;
    }
}

void KVNSaveChain::Report(const char* type, const std::string& description, const std::exception* problem) const
{
    // A full disk stays full for a while, and each further attempt would say the same.
    if (!_hasFailed)
        KVNSaveFailure::Log(type, description, problem);
}

KVNDictionaryStorage::Entries KVNSaveChain::Load()
{
    Engine::instance().fileWorker().Finish();

    std::optional<FoundSave> newest = ReadFile(directory / FILENAME_A);
    isNewestInFileA = newest.has_value();
    if (auto inFileB = ReadFile(directory / FILENAME_B); inFileB && (!newest || inFileB->number > newest->number))
    {
        newest = std::move(inFileB);
        isNewestInFileA = false;
    }
    if (auto inPreferences = ReadPreferences(); inPreferences && (!newest || inPreferences->number > newest->number))
        newest = std::move(inPreferences);

    if (!newest)
    {
        if (Engine::instance().preferences().HasKey(PREFERENCES_KEY))
            KVNSaveFailure::Log("FailedToLoadAll", "No file was loaded, and prefbook could not be loaded either.");
        newest.emplace();
    }
    lastNumber = newest->number;
    return std::move(newest->entries);
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::ReadFile(const std::filesystem::path& file) const
{
    const auto fail = [&](const char* type, const char* description, const std::exception* problem = nullptr)
    {
        KVNSaveFailure::Log(type, FormatText(description, file.string()), problem);
        return std::nullopt;
    };
    try
    {
        const std::optional<std::string> enciphered = Files::Read(file);
        if (!enciphered)
            return std::nullopt;
        std::optional<FoundSave> save = Decipher(*enciphered);
        return save ? save : fail("FileDecryptionFail", "Failed to decrypt the data stored in the file. File was: {0}");
    }
    catch (const FileError& problem)
    {
        return fail(
            "DirectoryException", "Unknown exception thrown when loading from directory. File was: [{0}]", &problem);
    }
    catch (const std::invalid_argument& problem)
    {
        return fail("FileDecryptionException", "Exception thrown when decrypting file data. File was: {0}", &problem);
    }
}

std::optional<KVNSaveChain::FoundSave> KVNSaveChain::ReadPreferences() const
{
    constexpr const char* description = "Unknown exception thrown when loading from Prefbook";
    const std::string enciphered = Engine::instance().preferences().GetText(PREFERENCES_KEY);
    if (enciphered.empty())
        return std::nullopt;
    try
    {
        std::optional<FoundSave> save = Decipher(enciphered);
        if (!save)
            KVNSaveFailure::Log("PrefbookLoadException", description);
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
    const std::string text = DESDecryptFromBase64(enciphered, key);
    if (text.empty())
        return std::nullopt;

    std::vector<std::string> problems;
    FoundSave save{0, Deserialize(text, problems)};
    for (const std::string& problem : problems)
        KVNSaveFailure::Log("DeserializeFail", problem);
    if (const auto number = save.entries.extract(SAVE_NUMBER_KEY))
        if (const auto* value = std::get_if<std::int64_t>(&number.mapped()))
            save.number = *value;
    return save;
}

void KVNSaveChain::DeleteAllFilesOnDisk()
{
    Engine::instance().fileWorker().Finish();

    // Also what a save left beside them when the program was ended in the middle of it.
    for (const auto& entry : std::filesystem::directory_iterator(directory))
        if (entry.path().filename().string().starts_with("KVNPrefbook"))
            Guarded("DeleteAllFilesOnDisk", [&] { std::filesystem::remove(entry.path()); });
}
