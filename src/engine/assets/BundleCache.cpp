#include "engine/assets/BundleCache.h"

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/net/FileDownload.h"
#include "engine/system/Files.h"

#include <algorithm>
#include <cstdio>
#include <fcntl.h>
#include <sys/stat.h>

static std::string Folder() { return Files::TemporaryFolder() + "/Bundles"; }

static std::string FolderOf(std::string_view urlOrName)
{
    std::string_view name = urlOrName.substr(0, urlOrName.find('?'));
    name.remove_prefix(name.rfind('/') + 1);
    return Folder() + "/" + (Files::IsPlainName(name) ? std::string(name) : Hex(Md5(name)));
}

std::string BundleCache::FileOf(std::string_view urlOrName, Hash128 hash) { return FolderOf(urlOrName) + "/" + hash.ToText(); }
bool BundleCache::IsCached(std::string_view urlOrName, Hash128 hash) { return Files::Exists(FileOf(urlOrName, hash)); }
bool BundleCache::IsDownloading(std::string_view urlOrName, Hash128 hash) { return FileDownload::IsRunning(FileOf(urlOrName, hash)); }

List<Hash128> BundleCache::Versions(std::string_view urlOrName)
{
    List<Hash128> versions;
    for (const std::string& file : Files::Find(FolderOf(urlOrName)))
        if (!file.ends_with(".part")) versions.Add(Hash128::Parse(file.substr(file.rfind('/') + 1)));
    return versions;
}

void BundleCache::RemoveOthers(std::string_view urlOrName, Hash128 keep)
{
    const std::string kept = FileOf(urlOrName, keep);
    for (const std::string& file : Files::Find(FolderOf(urlOrName)))
        if (!file.starts_with(kept)) std::remove(file.c_str());
}

void BundleCache::Clear()
{
    try {
        Files::DeleteFolder(Folder());
    } catch (const FileError& error) {
        LogWarning(error.what());
    }
}

void BundleCache::NoteUse(const std::string& file, uint64_t newBytes)
{
    utimensat(AT_FDCWD, file.c_str(), nullptr, 0);

    // Measuring walks thousands of files, so it is done with a run's first download, and then only now and then.
    static uint64_t unmeasured = maximumSize;
    unmeasured += newBytes;
    if (newBytes == 0 || unmeasured < maximumSize / 64) return;
    unmeasured = 0;
    Shrink(maximumSize);
}

void BundleCache::Shrink(uint64_t bytes)
{
    struct File {
        std::string path;
        uint64_t size;
        int64_t used;
    };
    List<File> files;
    uint64_t sum = 0;
    for (const std::string& path : Files::Find(Folder(), "*", Files::Depth::Below)) {
        struct stat about;
        if (stat(path.c_str(), &about) != 0) continue;
        files.Add({path, uint64_t(about.st_size), about.st_mtim.tv_sec * 1'000'000'000 + about.st_mtim.tv_nsec});
        sum += uint64_t(about.st_size);
    }
    std::sort(files.begin(), files.end(), [](const File& a, const File& b) { return a.used < b.used; });
    for (const File& file : files) {
        if (sum <= bytes) break;
        std::remove(file.path.c_str()); // an open one can still be read
        sum -= file.size;
    }
}
