/*
 * Keeps daily board records in memory by key and carries them to and from an encrypted file. `Set`
 * and `Remove` change the slots and raise `hasChanged`; `WriteFile` turns the records into text at
 * once and leaves only the disk work to the file worker. `ReadFile` goes the other way but fills
 * no slots: the slot keys are not in the file, so its caller has to put the records back with
 * `Set`.
 */
#include "game/daily/NimbrelDailyChallengeServerResponseCache.h"

#include <utility>

#include <nlohmann/json.hpp>

#include "core/save/KVNCipher.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
constexpr const char* FILE_NAME = "NimbrelDailyChallengeCache.txt";
constexpr const char* RECORDS_KEY = "cachedChallengeStrings";
constexpr std::size_t LARGEST_FILE = 1 << 20;

/// A cache that can't be read, written or deleted costs a request, nothing more.
template <class Work>
void IgnoringFileErrors(Work work)
{
    try
    {
        work();
    }
    catch (const std::runtime_error&)
    {
    }
}

std::filesystem::path FilePath()
{
    return DataFolder::Cache() / FILE_NAME;
}

std::string ReadClearText()
{
    std::optional<std::string> text;
    // A write may still be waiting in the worker, and reading ahead of it would bring back the old
    // file.
    Engine::instance().fileWorker().Finish();
    IgnoringFileErrors([&] { text = Files::Read(FilePath(), LARGEST_FILE); });
    return text && !text->empty() ? DESDecryptFromBase64(*text, Settings::Text("saveKey")).value_or("") : "";
}

/// Behind the writes that are still waiting.
void ChangeFile(std::function<void(const std::filesystem::path& file)> change)
{
    IgnoringFileErrors(
        [&] {
            // The inner guard is needed as well, because the change may run on the worker after
            // the outer one has been left.
            Engine::instance().fileWorker().Do(
                [file = FilePath(), change] { IgnoringFileErrors([&] { change(file); }); });
        });
}
}  // namespace

const NimbrelDailyChallengeServerResponse* NimbrelDailyChallengeServerResponseCache::Find(const std::string& key) const
{
    const std::optional<std::size_t> slot = FindSlot(key);
    return slot ? &slots[*slot]->response : nullptr;
}

void NimbrelDailyChallengeServerResponseCache::Set(const std::string& key, Response response)
{
    std::optional<std::size_t> slot = FindSlot(key);
    if (!slot && !vacatedSlots.empty())
    {
        // The vacated slots are a stack. With A, B and C in slots 0 to 2, removing A and then C
        // makes D take slot 2 and E slot 0, so `Keys` gives E, B, D.
        slot = vacatedSlots.back();
        vacatedSlots.pop_back();
    }
    (slot ? slots[*slot] : slots.emplace_back()) = Entry{key, std::move(response)};
    hasChanged = true;
}

void NimbrelDailyChallengeServerResponseCache::Remove(const std::string& key)
{
    const std::optional<std::size_t> slot = FindSlot(key);
    if (!slot)
        return;
    // The slot is emptied, not erased, since erasing would shift the numbers in `vacatedSlots`.
    slots[*slot].reset();
    vacatedSlots.push_back(*slot);
    hasChanged = true;
}

std::vector<std::string> NimbrelDailyChallengeServerResponseCache::Keys() const
{
    std::vector<std::string> keys;
    for (const std::optional<Entry>& entry : slots)
        if (entry)
            keys.push_back(entry->key);
    return keys;
}

void NimbrelDailyChallengeServerResponseCache::Clear()
{
    *this = {};
    // Queued like the writes, so one that waits from before can't bring the file back.
    ChangeFile(Files::Remove);
}

std::optional<std::size_t> NimbrelDailyChallengeServerResponseCache::FindSlot(const std::string& key) const
{
    for (std::size_t slot = 0; slot < slots.size(); ++slot)
        if (slots[slot] && slots[slot]->key == key)
            return slot;
    return std::nullopt;
}

std::vector<NimbrelDailyChallengeServerResponse> NimbrelDailyChallengeServerResponseCache::ReadFile()
{
    // Text that is no JSON gives a discarded value here instead of an exception, and `find` on it
    // returns `end()`.
    const nlohmann::json file = nlohmann::json::parse(ReadClearText(), nullptr, /*allow_exceptions*/ false);
    const auto texts = file.find(RECORDS_KEY);
    if (texts == file.end() || !texts->is_array())
        return {};

    std::vector<Response> records;
    for (const nlohmann::json& text : *texts)
        if (auto record = text.is_string() ? Response::FromJson(text.get<std::string>()) : std::nullopt)
            records.push_back(std::move(*record));
    return records;
}

void NimbrelDailyChallengeServerResponseCache::WriteFile()
{
    if (!std::exchange(hasChanged, false))
        return;
    std::vector<std::string> texts;
    for (const std::optional<Entry>& entry : slots)
        if (entry)
            texts.push_back(entry->response.ToJson());
    const std::string text = DESEncryptToBase64(nlohmann::json{{RECORDS_KEY, texts}}.dump(), Settings::Text("saveKey"));
    ChangeFile([text](const std::filesystem::path& file) { Files::Write(file, text); });
}
