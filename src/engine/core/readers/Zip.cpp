#include "engine/core/readers/Zip.h"

#include "engine/core/Text.h"

#include <zip.h>

namespace {

// libzip reads and writes memory through a source, which counts its owners.
zip_source_t* Source(std::string_view bytes)
{
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    if (!source) throw std::bad_alloc();
    return source;
}

bool LeavesItsFolder(const std::string& name)
{
    const std::string path = "/" + ReplaceAll(name, "\\", "/") + "/";
    return path.starts_with("//") || path.find("/../") != path.npos;
}

// Real content of some size packs to a tenth or a twentieth.
bool IsBomb(const zip_stat_t& entry)
{
    constexpr uint64_t kHarmless = 16 << 20, kHighestRatio = 200;
    return entry.size > kHarmless && entry.size / kHighestRatio > entry.comp_size;
}

bool IsHostile(zip_t* archive)
{
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i) {
        zip_stat_t entry;
        if (zip_stat_index(archive, static_cast<zip_uint64_t>(i), 0, &entry) == 0 && (LeavesItsFolder(entry.name) || IsBomb(entry)))
            return true;
    }
    return false;
}

}

Ptr<ZipArchive> ZipArchive::Make(zip_t* archive, std::unique_ptr<std::string> bytes, const std::string& password)
{
    if (!archive) return nullptr;
    std::shared_ptr<ZipArchive> made(new ZipArchive);
    made->m_archive = archive;
    made->m_bytes = std::move(bytes);
    if (IsHostile(archive)) return nullptr;
    if (!password.empty()) zip_set_default_password(archive, password.c_str());
    return made;
}

Ptr<ZipArchive> ZipArchive::Open(const std::string& path, const std::string& password)
{
    return Make(zip_open(path.c_str(), ZIP_RDONLY, nullptr), {}, password);
}

Ptr<ZipArchive> ZipArchive::FromBytes(std::string bytes, const std::string& password)
{
    auto kept = std::make_unique<std::string>(std::move(bytes)); // short texts move their bytes with them
    zip_source_t* source = Source(*kept);
    zip_t* archive = zip_open_from_source(source, ZIP_RDONLY, nullptr);
    if (!archive) zip_source_free(source);
    return Make(archive, std::move(kept), password);
}

bool ZipArchive::IsWhole(const std::string& path)
{
    const Ptr<ZipArchive> archive = Open(path);
    return archive && !archive->Names().Any([&](const std::string& name) { return !archive->Read(name); });
}

ZipArchive::~ZipArchive() { zip_discard(m_archive); }

List<std::string> ZipArchive::Names() const
{
    const std::lock_guard lock(m_mutex);
    List<std::string> names;
    for (zip_int64_t i = 0; i < zip_get_num_entries(m_archive, 0); ++i) {
        if (const char* name = zip_get_name(m_archive, static_cast<zip_uint64_t>(i), 0)) names.push_back(name);
    }
    return names;
}

bool ZipArchive::Contains(const std::string& name) const
{
    const std::lock_guard lock(m_mutex);
    return zip_name_locate(m_archive, name.c_str(), 0) >= 0;
}

uint64_t ZipArchive::Fingerprint() const
{
    const std::lock_guard lock(m_mutex);
    uint64_t sum = 0xCBF29CE484222325;
    const auto add = [&](uint64_t number) { sum = (sum ^ number) * 0x100000001B3; };
    for (zip_int64_t i = 0; i < zip_get_num_entries(m_archive, 0); ++i) {
        zip_stat_t entry;
        if (zip_stat_index(m_archive, static_cast<zip_uint64_t>(i), 0, &entry) != 0) continue;
        for (const char* c = entry.name; *c; ++c) add(static_cast<unsigned char>(*c));
        add(entry.size);
        add(entry.crc);
    }
    return sum;
}

std::optional<std::string> ZipArchive::Read(const std::string& name, size_t limit) const
{
    const std::lock_guard lock(m_mutex);
    zip_stat_t entry;
    if (zip_stat(m_archive, name.c_str(), 0, &entry) != 0 || !(entry.valid & ZIP_STAT_SIZE) || entry.size > limit) return std::nullopt;
    zip_file_t* file = zip_fopen_index(m_archive, entry.index, 0);
    if (!file) return std::nullopt;

    // The stated size may be a lie, so memory grows with what really arrives.
    std::string bytes;
    zip_int64_t count = 0;
    do {
        const size_t size = bytes.size(), step = std::min<size_t>(entry.size - size, 16 << 20);
        bytes.resize(size + step);
        count = step ? zip_fread(file, bytes.data() + size, step) : 0;
        bytes.resize(size + static_cast<size_t>(std::max<zip_int64_t>(count, 0)));
    } while (count > 0);
    char more;
    const bool whole = count == 0 && bytes.size() == entry.size && zip_fread(file, &more, 1) == 0; // the last read checks the sum
    zip_fclose(file);
    return whole ? std::optional(std::move(bytes)) : std::nullopt;
}

std::string MakeZip(const List<std::pair<std::string, std::string>>& entries, const std::string& password)
{
    zip_source_t* target = Source({});
    zip_source_keep(target);
    zip_t* archive = zip_open_from_source(target, ZIP_TRUNCATE, nullptr);
    if (!archive) throw std::runtime_error("cannot make a zip archive");
    for (const auto& [name, bytes] : entries) {
        const zip_int64_t index = zip_file_add(archive, name.c_str(), Source(bytes), ZIP_FL_OVERWRITE | ZIP_FL_ENC_UTF_8);
        if (index >= 0 && !password.empty())
            zip_file_set_encryption(archive, static_cast<zip_uint64_t>(index), ZIP_EM_TRAD_PKWARE, password.c_str());
    }
    if (zip_close(archive) != 0) {
        const std::string reason = zip_strerror(archive);
        zip_discard(archive);
        zip_source_free(target);
        throw std::runtime_error("cannot make a zip archive: " + reason);
    }

    zip_stat_t stat;
    zip_source_stat(target, &stat);
    std::string packed(stat.size, '\0');
    zip_source_open(target);
    zip_source_read(target, packed.data(), packed.size());
    zip_source_close(target);
    zip_source_free(target);
    return packed;
}
