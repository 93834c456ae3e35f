#include "engine/system/Files.h"

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

[[noreturn]] static void Fail(const char* action, const std::string& path, int error = errno)
{
    throw FileError("cannot " + std::string(action) + " " + path + ": " + std::strerror(error));
}

namespace {
struct Folders {
    std::string packaged, persistent, temporary, settings;

    Folders()
    {
        // The program stands somewhere below the folder that also holds "content".
        std::error_code ignored;
        for (fs::path folder = fs::read_symlink("/proc/self/exe", ignored); folder.has_relative_path(); folder = folder.parent_path())
            if (fs::is_directory(folder / "content", ignored)) {
                packaged = folder / "content";
                break;
            }
        persistent = Home("XDG_DATA_HOME", "/.local/share");
        temporary = Home("XDG_CACHE_HOME", "/.cache");
    }
    static std::string Home(const char* variable, const char* otherwise)
    {
        const char *given = std::getenv(variable), *home = std::getenv("HOME");
        return (given && *given ? std::string(given) : std::string(home && *home ? home : "/tmp") + otherwise) + "/larkspur";
    }
};

// Waits for nobody, whoever has put a pipe in its place.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags, mode_t mode = 0644) : OpenFile(path, flags, mode, path) {}
    OpenFile(const std::string& path, int flags, mode_t mode, const std::string& meant) // the file that an error names
        : m_path(meant), m_file(open(path.c_str(), flags | O_CLOEXEC | O_NONBLOCK, mode))
    {
    }
    ~OpenFile()
    {
        if (m_file >= 0) close(m_file);
    }
    bool IsOpen() const { return m_file >= 0; }
    int Handle() const { return m_file; }
    void Write(std::string_view content)
    {
        if (!IsOpen()) Fail("write", m_path);
        while (!content.empty()) {
            ssize_t written = write(m_file, content.data(), content.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) Fail("write", m_path);
            content.remove_prefix(size_t(written));
        }
        if (fsync(m_file)) Fail("write", m_path);
    }

private:
    const std::string& m_path;
    int m_file;
};
}

static Folders& TheFolders()
{
    static Folders folders;
    return folders;
}

const std::string& Files::PackagedFolder() { return TheFolders().packaged; }
const std::string& Files::PersistentFolder() { return TheFolders().persistent; }
const std::string& Files::TemporaryFolder() { return TheFolders().temporary; }

void Files::SetDataFolder(std::string_view folder)
{
    TheFolders().persistent = std::string(folder) + "/data";
    TheFolders().temporary = std::string(folder) + "/cache";
}

std::string Files::Packaged(std::string_view name)
{
    const std::string& settings = TheFolders().settings;
    const std::string file = "/" + std::string(name);
    return (!settings.empty() && Exists(settings + file) ? settings : PackagedFolder()) + file;
}

void Files::SetSettingsFolder(std::string_view folder) { TheFolders().settings = folder; }

int64_t Files::FreeMegabytes()
{
    std::error_code error;
    fs::path folder = PersistentFolder();
    while (!fs::exists(folder, error) && folder.has_relative_path()) folder = folder.parent_path();
    fs::space_info space = fs::space(folder, error);
    return error ? 0 : int64_t(space.available >> 20);
}

bool Files::IsPlainName(std::string_view name)
{
    return !name.empty() && name != "." && name.find("..") == name.npos && name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

std::string Files::Join(std::string_view folder, std::string_view name)
{
    if (!IsPlainName(name)) throw FileError("no file can be called '" + std::string(name) + "'");
    return std::string(folder) + "/" + std::string(name);
}

bool Files::Exists(const std::string& path)
{
    struct stat about;
    return stat(path.c_str(), &about) == 0 && S_ISREG(about.st_mode);
}

int64_t Files::Length(const std::string& path)
{
    struct stat about;
    if (stat(path.c_str(), &about)) Fail("read", path);
    return about.st_size;
}

bool Files::TryRead(const std::string& path, std::string& content)
{
    OpenFile file(path, O_RDONLY);
    struct stat about;
    if (!file.IsOpen() || fstat(file.Handle(), &about) || !S_ISREG(about.st_mode)) return false;
    content.resize(size_t(about.st_size));
    size_t filled = 0;
    while (filled < content.size()) {
        ssize_t count = read(file.Handle(), content.data() + filled, content.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return false;
        if (count == 0) break;
        filled += size_t(count);
    }
    content.resize(filled);
    return true;
}

std::string Files::Read(const std::string& path)
{
    std::string content;
    errno = 0;
    if (!TryRead(path, content)) Fail("read", path, errno ? errno : EISDIR);
    return content;
}

void Files::Write(const std::string& path, std::string_view content, Access access)
{
    static std::atomic<int> number;
    MakeFolder(fs::path(path).parent_path());
    const std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(number++) + ".new";
    try {
        OpenFile(beside, O_WRONLY | O_CREAT | O_EXCL, access == Access::OwnerOnly ? 0600 : 0644, path).Write(content);
        if (rename(beside.c_str(), path.c_str())) Fail("write", path);
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
}

void Files::Append(const std::string& path, std::string_view content)
{
    MakeFolder(fs::path(path).parent_path());
    OpenFile(path, O_WRONLY | O_CREAT | O_APPEND).Write(content);
}

void Files::Move(const std::string& from, const std::string& to)
{
    MakeFolder(fs::path(to).parent_path());
    if (rename(from.c_str(), to.c_str())) Fail("move", from);
}

void Files::Delete(const std::string& path)
{
    if (unlink(path.c_str()) && errno != ENOENT) Fail("delete", path);
}

void Files::DeleteFolder(const std::string& path)
{
    std::error_code error;
    fs::remove_all(path, error);
    if (error) Fail("delete", path, error.value());
}

void Files::MakeFolder(const std::string& path)
{
    std::error_code error;
    if (!path.empty()) fs::create_directories(path, error);
    if (error) Fail("make", path, error.value());
}

static bool Matches(std::string_view name, std::string_view pattern)
{
    size_t star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    if (name.substr(0, star) != pattern.substr(0, star)) return false;
    name.remove_prefix(star);
    pattern.remove_prefix(star + 1);
    if (pattern.find('*') == pattern.npos) return name.ends_with(pattern);
    for (;; name.remove_prefix(1)) {
        if (Matches(name, pattern)) return true;
        if (name.empty()) return false;
    }
}

List<std::string> Files::Find(const std::string& folder, std::string_view pattern, Depth depth)
{
    List<std::string> found;
    std::error_code ignored;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, ignored), end;
    for (; entry != end; entry.increment(ignored)) {
        if (depth == Depth::Folder) entry.disable_recursion_pending();
        if (entry->is_regular_file(ignored) && Matches(entry->path().filename().native(), pattern)) found.Add(entry->path());
    }
    std::sort(found.begin(), found.end());
    return found;
}
