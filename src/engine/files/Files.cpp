#include "engine/files/Files.h"

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <utility>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/files/Settings.h"

namespace
{
[[noreturn]] void Fail(const std::filesystem::path& file, const char* action)
{
    const int code = errno;
    FileProblem problem = FileProblem::Other;
    if (code == EACCES || code == EPERM || code == EROFS)
        problem = FileProblem::AccessDenied;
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
    OpenFile(const std::filesystem::path& file, int flags, const char* action)
        : file(file), descriptor(::open(file.c_str(), flags | O_CLOEXEC, 0600))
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
        while (!content.empty())
        {
            const ssize_t written = ::write(descriptor, content.data(), content.size());
            if (written >= 0)
                content.remove_prefix(static_cast<std::size_t>(written));
            else if (errno != EINTR)
                Fail(file, "write");
        }
    }

    std::string ReadAll() const
    {
        std::string content;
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
            Fail(file, "sync");
    }

    void Close()
    {
        if (::close(std::exchange(descriptor, -1)) != 0)
            Fail(file, "close");
    }

private:
    const std::filesystem::path& file;
    int descriptor;
};

struct Folder
{
    std::mutex mutex;
    std::filesystem::path path;
};

Folder& folder()
{
    static auto& instance = *new Folder;
    return instance;
}

std::filesystem::path UsualDataFolder()
{
    const std::string name = Settings::Text("packageName");
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/')
        return std::filesystem::path(data) / name;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : "/tmp") / ".local/share" / name;
}
}  // namespace

void Files::Write(const std::filesystem::path& file, std::string_view content)
{
    // Two threads that write the same file must not share the place beside it. The number stays low, so that what is
    // left behind when the program is ended here is soon written over.
    static std::atomic<int> threads = 0;
    thread_local const int number = ++threads;
    const std::filesystem::path beside = file.string() + ".new" + std::to_string(number);
    try
    {
        OpenFile output(beside, O_WRONLY | O_CREAT | O_TRUNC, "create");
        output.Write(content);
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
    OpenFile(file.has_parent_path() ? file.parent_path() : ".", O_RDONLY | O_DIRECTORY, "open").Sync();
}

std::optional<std::string> Files::Read(const std::filesystem::path& file)
{
    if (::access(file.c_str(), F_OK) != 0 && errno == ENOENT)
        return std::nullopt;
    return OpenFile(file, O_RDONLY, "open").ReadAll();
}

std::filesystem::path DataFolder::Path()
{
    std::lock_guard lock(folder().mutex);
    if (folder().path.empty())
        folder().path = UsualDataFolder();
    std::error_code ignored;  // whoever writes there tells of the trouble
    std::filesystem::create_directories(folder().path, ignored);
    return folder().path;
}

std::filesystem::path DataFolder::Cache()
{
    const std::filesystem::path cache = Path() / "cache";
    std::error_code ignored;
    std::filesystem::create_directories(cache, ignored);
    return cache;
}

void DataFolder::Set(std::filesystem::path newFolder)
{
    std::lock_guard lock(folder().mutex);
    folder().path = std::move(newFolder);
}
