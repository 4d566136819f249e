#pragma once

#include <atomic>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <variant>

/// A few small values that outlive the program, readable before anything else runs. The player's progress is not kept
/// here. May be used from any thread.
class Preferences
{
public:
    explicit Preferences(std::filesystem::path file);

    /// Their file could not be opened. It may hold anything, so it is not written over in this run.
    bool isUnavailable() const { return _isUnavailable; }

    bool HasKey(const std::string& key) const;
    int GetInt(const std::string& key, int missing = 0) const { return Get(key, missing); }
    float GetFloat(const std::string& key, float missing = 0) const { return Get(key, missing); }
    std::string GetText(const std::string& key, std::string missing = {}) const { return Get(key, std::move(missing)); }
    void SetInt(const std::string& key, int value) { Set(key, value); }
    void SetFloat(const std::string& key, float value) { Set(key, value); }
    void SetText(const std::string& key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(const std::string& key);
    /// Also from the disk, at once. Throws when something stays there.
    void DeleteAll();

    /// Brings all changes to disk before it returns; does nothing when there are none. Throws `FileError`.
    void Flush();

private:
    using Value = std::variant<int, float, std::string>;

    void Load();
    /// The whole content if there is something new in it.
    std::optional<std::string> TakeChanges();
    template <class T>
    T Get(const std::string& key, T missing) const
    {
        std::lock_guard lock(mutex);
        const auto found = values.find(key);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : missing;
    }
    void Set(const std::string& key, Value value);

    std::filesystem::path file;
    std::mutex flushMutex;
    mutable std::mutex mutex;
    std::map<std::string, Value> values;
    bool hasChanged = false;
    std::atomic<bool> _isUnavailable = false;
};
