/*
 * Replaces, reads and removes whole files, and looks after the folder for the game's data. A write
 * first checks whether that folder may be written and is still the one this process has locked,
 * then fills a file beside the target and renames it. The folder's path and lock live in one
 * process-wide record, which the write path and the `DataFolder` functions share.
 */
#include "engine/files/Files.h"

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <utility>

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/files/Settings.h"

namespace
{
[[noreturn]] void Fail(const std::filesystem::path& file, const char* action, FileProblem problem = FileProblem::Other)
{
    // Taken before anything else, since building the message may change errno. The problem passed
    // in holds only for codes not listed here: a sync that fails with EIO stays NotSynced, one
    // with ENOSPC becomes NoSpace.
    const int code = errno;
    if (code == EACCES || code == EROFS)
        problem = FileProblem::AccessDenied;
    else if (code == EPERM)
        problem = FileProblem::NotPermitted;
    else if (code == ENOENT || code == ENOTDIR)
        problem = FileProblem::MissingFolder;
    else if (code == ENOSPC || code == EDQUOT || code == EFBIG)
        problem = FileProblem::NoSpace;
    throw FileError(problem, "Can't " + std::string(action) + " " + file.string() + ": " + std::strerror(code));
}

/// Closes the file when it goes; a caller for whom closing can fail closes it first.
class OpenFile
{
public:
    OpenFile(const std::filesystem::path& file, int flags, const char* action, unsigned permissions = 0)
        : file(file), descriptor(::open(file.c_str(), flags | O_CLOEXEC, permissions))
    {
        if (descriptor < 0)
            Fail(file, action);
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile()
    {
        if (descriptor >= 0)
            ::close(descriptor);
    }

    void Write(std::string_view content) const
    {
        // One call may take only a part: when 60 of 100 bytes are written, the other 40 go into
        // the next round. An interrupted call is repeated with the same rest.
        while (!content.empty())
        {
            const ssize_t written = ::write(descriptor, content.data(), content.size());
            if (written >= 0)
                content.remove_prefix(static_cast<std::size_t>(written));
            else if (errno != EINTR)
                Fail(file, "write");
        }
    }

    std::string ReadAll(std::size_t mostBytes) const
    {
        struct stat facts;
        if (::fstat(descriptor, &facts) != 0)
            Fail(file, "read");
        if (!S_ISREG(facts.st_mode) || static_cast<std::size_t>(facts.st_size) > mostBytes)
            throw FileError(FileProblem::Unfit, "Can't read " + file.string() + ": It is no plain file, or too large");

        std::string content;
        content.reserve(static_cast<std::size_t>(facts.st_size));
        char block[64 * 1024];
        for (;;)
        {
            const ssize_t count = ::read(descriptor, block, sizeof block);
            if (count > 0)
                content.append(block, static_cast<std::size_t>(count));
            else if (count == 0)
                return content;
            else if (errno != EINTR)
                Fail(file, "read");
        }
    }

    void Sync() const
    {
        if (::fsync(descriptor) != 0)
            Fail(file, "sync", FileProblem::NotSynced);
    }

    /// Some file systems can't do that, and say so.
    void SyncFolder() const
    {
        if (::fsync(descriptor) != 0 && errno != EINVAL)
            Fail(file, "sync", FileProblem::NotSynced);
    }

    void Close()
    {
        // The descriptor is forgotten before the result is known, so the destructor doesn't close
        // the number again after a failure; by then it could belong to another thread's file.
        if (::close(std::exchange(descriptor, -1)) != 0)
            Fail(file, "close", FileProblem::NotSynced);
    }

private:
    // Only a reference, so the path has to outlive this object. A temporary one lasts until the
    // end of the full expression, enough for a call chained to the constructor.
    const std::filesystem::path& file;
    int descriptor;
};

// The mutex guards the paths and the claim; the flags are atomic because they are read without it.
struct Folder
{
    std::mutex mutex;
    std::filesystem::path path;
    /// The lock goes with the descriptor, which stays open.
    std::filesystem::path claimedPath;
    int claim = -1;
    std::atomic<bool> isWritable = true, isTaken = false;
};

Folder& dataFolder()
{
    static auto& instance = *new Folder;
    return instance;
}

/// With the mutex held.
void GiveBackClaim()
{
    if (const int claim = std::exchange(dataFolder().claim, -1); claim >= 0)
        ::close(claim);
}

/// With the mutex held. A folder that can't be opened is the business of those who write there.
bool Lock(const std::filesystem::path& path)
{
    const int descriptor = ::open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0)
        return true;
    // The new descriptor is tried while the old claim stays open, so a refusal leaves that in
    // place and the next write to the folder tries again. Only EWOULDBLOCK means that somebody
    // else has it; after another error the folder counts as claimed.
    if (::flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
    {
        ::close(descriptor);
        return false;
    }
    GiveBackClaim();
    dataFolder().claim = descriptor;
    dataFolder().claimedPath = path;
    return true;
}

/// The folder of that name may be another one than that which was locked.
void KeepClaim(const std::filesystem::path& file)
{
    std::lock_guard lock(dataFolder().mutex);
    const std::filesystem::path& path = dataFolder().claimedPath;
    struct stat claimed, present;
    // The slash that the empty component adds keeps /data/cats2/a from passing for a file in
    // /data/cats. Without a claim, or when either folder can't be looked at, there is nothing to
    // compare.
    if (dataFolder().claim < 0 || !file.native().starts_with((path / "").native()) ||
        ::fstat(dataFolder().claim, &claimed) != 0 || ::stat(path.c_str(), &present) != 0)
        return;
    // Device and inode tell the locked folder from a new one under the same name. Only a different
    // one is locked anew.
    dataFolder().isTaken = (claimed.st_dev != present.st_dev || claimed.st_ino != present.st_ino) && !Lock(path);
    if (dataFolder().isTaken)
        throw FileError(FileProblem::AccessDenied, "Can't write " + file.string() + ": Another game has the folder");
}

bool IsInDataFolder(const std::filesystem::path& file)
{
    // Compared as text, without following links: seen from /d/cats, /d/cats/a gives a, and /d/b
    // gives ../b. Asking for the path takes the mutex, so the caller must not hold it.
    const std::filesystem::path way = file.lexically_relative(DataFolder::Path());
    return !way.empty() && *way.begin() != "..";
}

std::filesystem::path HomeFolder()
{
    if (const char* home = std::getenv("HOME"); home && *home == '/')
        return home;
    if (const passwd* user = ::getpwuid(::getuid()); user && *user->pw_dir == '/')
        return user->pw_dir;
    throw std::runtime_error("There is no home folder for the saves; name another with --data");
}

std::filesystem::path UsualDataFolder()
{
    // The name has to be a single path component, or the saves would land in another folder:
    // neither .. nor a/b gets through.
    const std::string name = Settings::Text("packageName");
    if (name.empty() || name.starts_with('.') || name.find('/') != std::string::npos)
        throw std::runtime_error("Without a proper packageName in assets/settings the game has no place for its saves");
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/')
        return std::filesystem::path(data) / name;
    return HomeFolder() / ".local/share" / name;
}
}  // namespace

void Files::Write(const std::filesystem::path& file, std::string_view content, unsigned permissions)
{
    if (!dataFolder().isWritable && IsInDataFolder(file))
        return;
    KeepClaim(file);

    // Two threads that write the same file must not share the place beside it. The number stays low, so that what is
    // left behind when the program is ended here is soon written over.
    static std::atomic<int> threads = 0;
    // Each thread gets its number once, at its first write that comes this far: the first thread
    // writes save.new1 for save, the second save.new2.
    thread_local const int number = ++threads;
    const std::filesystem::path beside = file.string() + ".new" + std::to_string(number);
    try
    {
        OpenFile output(beside, O_WRONLY | O_CREAT | O_TRUNC, "create", permissions);
        output.Write(content);
        // Has to come before the rename, or a power cut could leave the file's name on content
        // that never reached the disk.
        output.Sync();
        output.Close();
        if (::rename(beside.c_str(), file.c_str()) != 0)
            Fail(file, "replace");
    }
    catch (...)
    {
        ::unlink(beside.c_str());
        throw;
    }
    // The new name is on disk once its folder is.
    OpenFile(file.has_parent_path() ? file.parent_path() : ".", O_RDONLY | O_DIRECTORY, "open").SyncFolder();
}

std::optional<std::string> Files::Read(const std::filesystem::path& file, std::size_t mostBytes)
{
    // Only ENOENT means that there is no file. Other trouble is left to the opening, which throws
    // with its cause.
    if (::access(file.c_str(), F_OK) != 0 && errno == ENOENT)
        return std::nullopt;
    // Opening a pipe would wait for its other end.
    return OpenFile(file, O_RDONLY | O_NONBLOCK, "open").ReadAll(mostBytes);
}

void Files::Rename(const std::filesystem::path& file, const std::filesystem::path& newName)
{
    if (::rename(file.c_str(), newName.c_str()) != 0 && errno != ENOENT)
        Fail(file, "rename");
}

void Files::Remove(const std::filesystem::path& file)
{
    std::filesystem::remove(file);
    if (!std::filesystem::exists(file.parent_path()))
        return;
    // Matches what any thread may have left: for /d/save both /d/save.new1 and /d/save.new12.
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
        if (entry.path().string().starts_with(file.string() + ".new"))
            std::filesystem::remove(entry.path());
}

std::filesystem::path DataFolder::Path()
{
    std::lock_guard lock(dataFolder().mutex);
    if (dataFolder().path.empty())
        dataFolder().path = UsualDataFolder();
    std::error_code ignored;  // whoever writes there tells of the trouble
    // Done at each call, so a folder that was deleted meanwhile comes back.
    std::filesystem::create_directories(dataFolder().path, ignored);
    return dataFolder().path;
}

std::filesystem::path DataFolder::Cache()
{
    const std::filesystem::path cache = Path() / "cache";
    std::error_code ignored;
    if (dataFolder().isWritable)
        std::filesystem::create_directories(cache, ignored);
    return cache;
}

void DataFolder::Set(std::filesystem::path newFolder)
{
    std::lock_guard lock(dataFolder().mutex);
    // The lock belongs to the old folder; the new one has none until `Claim` is called.
    GiveBackClaim();
    dataFolder().path = std::move(newFolder);
}

void DataFolder::SetWritable(bool isWritable)
{
    dataFolder().isWritable = isWritable;
}

bool DataFolder::IsTaken()
{
    return dataFolder().isTaken;
}

bool DataFolder::Claim()
{
    // Asked for before locking: `Path` takes the same mutex, which one thread can't lock twice.
    const std::filesystem::path path = Path();
    std::lock_guard lock(dataFolder().mutex);
    GiveBackClaim();  // or it would be in the way of the new one
    return Lock(path);
}
