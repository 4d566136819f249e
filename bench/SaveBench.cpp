// What a save of 3,000 keys costs, step by step, beside the bare cipher and the bare file.

#include <benchmark/benchmark.h>

#include "core/save/KVNCipher.h"
#include "core/save/KVNPrefbook.h"
#include "core/save/KVNSaveChain.h"
#include "core/save/KVNSaveText.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"

namespace
{
constexpr int KEYS = 3000;
// DES takes a key of 64 bits, which is why this text has exactly eight characters.
constexpr const char* CIPHER_KEY = "8 bytes!";

/// Numbers, dates and short texts in equal parts, as the game keeps them.
void Fill(KVNIStorageWriter& writer)
{
    // Each pass writes three keys, so the index goes up by three and 1,000 passes make the 3,000
    // keys. Index 3 gives Statistics_3_count, Statistics_3_date and Statistics_3_name.
    for (int index = 0; index < KEYS; index += 3)
    {
        const std::string key = "Statistics_" + std::to_string(index);
        writer.SetInt(key + "_count", index);
        writer.SetLong(key + "_date", 638'000'000'000'000'000 + index);
        writer.SetString(key + "_name", "board " + std::to_string(index));
    }
}

const std::string& SaveText()
{
    // The lambda runs on the first call only. Later calls return the finished text, so loading,
    // the bare cipher and the bare file all work on the same content.
    static const std::string text = []
    {
        KVNDictionaryStorage storage;
        Fill(storage);
        return Serialize(storage.entries());
    }();
    return text;
}

/// What the frame pays; the worker does the rest.
void SaveOnMainThread(benchmark::State& state)
{
    KVNDictionaryStorage storage;
    for (auto _ : state)
    {
        // Emptied each time, so that all keys are inserted anew and not merely overwritten.
        storage = {};
        Fill(storage);
        benchmark::DoNotOptimize(Serialize(storage.entries()));
    }
}
BENCHMARK(SaveOnMainThread)->Unit(benchmark::kMicrosecond);

void SaveToDisk(benchmark::State& state)
{
    Engine engine;
    KVNPrefbook store(std::make_shared<KVNSaveChain>(DataFolder::Path(), CIPHER_KEY));
    int save = 0;
    for (auto _ : state)
    {
        store.BeginSave();
        Fill(store);
        // The number rises with each save, so no two saves in a row have the same content.
        store.SetInt("save", ++save);
        store.SavePrefs();
        // Waits for the file worker, so that the iteration includes the work done there and the
        // next save doesn't start on top of it.
        engine.fileWorker().Finish();
    }
}
BENCHMARK(SaveToDisk)->Unit(benchmark::kMicrosecond);

void BareFile(benchmark::State& state)
{
    // Encrypted ahead of the loop, which leaves only the writing to be timed. The file has the
    // size of an encrypted save.
    const std::string content = DESEncryptToBase64(SaveText(), CIPHER_KEY);
    for (auto _ : state)
        Files::Write(DataFolder::Path() / "bare", content);
}
BENCHMARK(BareFile)->Unit(benchmark::kMicrosecond);

void BareCipher(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(DESEncryptToBase64(SaveText(), CIPHER_KEY));
    // Counts the bytes of the plain text, not those of the longer Base64 that comes out.
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * SaveText().size()));
}
BENCHMARK(BareCipher)->Unit(benchmark::kMicrosecond);

void Load(benchmark::State& state)
{
    Engine engine;
    const auto chain = std::make_shared<KVNSaveChain>(DataFolder::Path(), CIPHER_KEY);
    // Puts a save in place for the loop to load.
    chain->Save(SaveText());
    for (auto _ : state)
        benchmark::DoNotOptimize(chain->Load());
}
BENCHMARK(Load)->Unit(benchmark::kMicrosecond);
}  // namespace
