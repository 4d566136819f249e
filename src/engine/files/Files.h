#pragma once

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// Why a file could not be written or read.
enum class FileProblem
{
    AccessDenied,
    /// The system doesn't let this program do that.
    NotPermitted,
    MissingFolder,
    NoSpace,
    /// It was written, but may not have reached the disk.
    NotSynced,
    /// No plain file, or too large.
    Unfit,
    Other
};

class FileError : public std::runtime_error
{
public:
    FileError(FileProblem problem, const std::string& text) : std::runtime_error(text), _problem(problem) {}
    FileProblem problem() const { return _problem; }
    /// After a failed read: the file may be sound, and readable another time.
    bool MayPass() const { return _problem != FileProblem::Unfit && _problem != FileProblem::MissingFolder; }

private:
    FileProblem _problem;
};

/// Whole files at once. All may be called from any thread.
namespace Files
{
/// Writes beside the file, syncs and renames: whatever happens, the file holds either its old or its new content, and
/// once this returns it is the new one. A sync can take a tenth of a second. Throws `FileError`.
/// Others can't read the file, unless the permissions allow them to.
void Write(const std::filesystem::path& file, std::string_view content, unsigned permissions = 0600);
/// Nothing when there is no such file. Throws `FileError`, also for what is no plain file or larger than that.
std::optional<std::string> Read(const std::filesystem::path& file, std::size_t mostBytes = 256 << 20);
/// One that is missing is fine. Throws `FileError`.
void Rename(const std::filesystem::path& file, const std::filesystem::path& newName);
/// Also removes what a write that was cut off has left beside it. Throws when something stays.
void Remove(const std::filesystem::path& file);
}  // namespace Files

/// Where the game keeps what it writes: one folder for the player's things, which a clean-up never touches, and in it
/// one for what may be thrown away. Both exist once they were asked for.
namespace DataFolder
{
/// Throws when the settings name no package.
std::filesystem::path Path();
std::filesystem::path Cache();
void Set(std::filesystem::path folder);
/// While it is not, `Files::Write` drops whatever is meant for it: for a player whose data was deleted.
void SetWritable(bool isWritable);
/// Keeps the folder for this process until it ends. False when another one has it: two would undo each other's saves.
/// A folder that was deleted meanwhile is claimed again by the next `Files::Write`, which throws when that fails.
[[nodiscard]] bool Claim();
/// Whether that has failed, and another one saves there now.
bool IsTaken();
}  // namespace DataFolder
