#include "engine/assets/BundleCache.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Hash.h"
#include "engine/system/Files.h"

#include <algorithm>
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
void BundleCache::Clear() { Files::DeleteFolder(Folder()); }

void BundleCache::RemoveOthers(std::string_view urlOrName, Hash128 keep)
{
    const std::string kept = FileOf(urlOrName, keep);
    for (const std::string& file : Files::Find(FolderOf(urlOrName)))
        if (file != kept) Files::Delete(file);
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
        Files::Delete(file.path); // an open one can still be read
        sum -= file.size;
    }
}

BundleRequest::BundleRequest(std::string_view url) : WebRequest("GET", url) {}

BundleRequest::BundleRequest(std::string_view url, Hash128 hash) : WebRequest("GET", url), m_file(BundleCache::FileOf(url, hash)) {}

BundleRequest::~BundleRequest()
{
    if (!m_file.empty()) Files::Delete(m_file + ".part");
}

bool BundleRequest::Begin()
{
    if (m_file.empty()) return true;
    if (Files::Exists(m_file)) {
        m_bundle = Bundle::Open(m_file, &m_problem);
        if (m_bundle || m_problem == Bundle::kAlreadyOpen) {
            utimensat(AT_FDCWD, m_file.c_str(), nullptr, 0); // used just now
            return false;
        }
        m_problem.clear();
        Files::Delete(m_file); // damaged
    }
    Files::MakeFolder(m_file.substr(0, m_file.rfind('/')));
    SaveTo(m_file + ".part");
    return true;
}

std::string BundleRequest::Complete()
{
    if (m_bundle || !m_problem.empty()) return m_problem;
    if (m_file.empty()) {
        m_bundle = Bundle::FromBytes(Data(), &m_problem);
        return m_problem;
    }
    Files::Move(m_file + ".part", m_file);
    m_bundle = Bundle::Open(m_file, &m_problem);
    if (!m_bundle && m_problem != Bundle::kAlreadyOpen) Files::Delete(m_file);
    BundleCache::Shrink();
    return m_problem;
}
