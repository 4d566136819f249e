/*
 * Makes random UUIDs and keeps one under each preferences key it is asked for.
 */
#include "device/services/Uuid.h"

#include <random>

#include "engine/Engine.h"

std::string MakeUuid()
{
    std::random_device seed;
    std::seed_seq seeds{seed(), seed(), seed(), seed()};
    std::mt19937 random(seeds);
    // The fixed 4 is the version, the fixed 8 the variant.
    std::string id = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& digit : id)
        if (digit == 'x')
            digit = "0123456789abcdef"[random() % 16];
    return id;
}

std::string StoredUuid(const std::string& key)
{
    Preferences& preferences = Engine::instance().preferences();
    if (!preferences.HasKey(key))
    {
        preferences.SetText(key, MakeUuid());
        // The flush goes to the file worker, so the caller needn't wait for it.
        Engine::instance().fileWorker().Do([&preferences] { preferences.Flush(); });
    }
    return preferences.GetText(key);
}
