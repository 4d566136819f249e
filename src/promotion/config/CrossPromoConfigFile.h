#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

/// The last configuration that was downloaded, as it came. Its MD5 lies beside it as well as in the save, which may not
/// be written again before the program ends.
class CrossPromoConfigFile
{
public:
    CrossPromoConfigFile() = default;
    explicit CrossPromoConfigFile(std::filesystem::path file) : file(std::move(file)) {}

    /// On the file worker. Calls back in a later frame, without an MD5 when it has failed.
    void Write(std::string content, std::function<void(std::optional<std::string> md5)> onWritten) const;
    /// Nothing when it is missing, or neither MD5 fits. Throws `FileError`.
    std::optional<std::string> Read(const std::string& savedMD5) const;
    /// Throws when something stays.
    void Delete() const;

private:
    std::filesystem::path md5File() const { return file.string() + ".md5"; }
    std::optional<std::string> WriteNow(const std::string& content) const;

    std::filesystem::path file;
};
